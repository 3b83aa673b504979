/*
 * Carries out what scripts ask of windows and their parts: flights, shakes, graying, effect order,
 * guides, and showing a part together with its former parent. A find-id and index become a node
 * through Find, which may give null, or Need, which throws; that choice decides whether a missing
 * part is passed over in silence. Flights hang nodes under the drag-drop root and clean up in
 * tween callbacks, which hold handles because a node can end before its tween does.
 */
#include "ui/scripting/UIUtilBridge.h"

#include "client/events/LogCatch.h"
#include "client/global/GameParts.h"
#include "core/service/Provided.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/strings/Utf8.h"
#include "render/picking/Collider2DQuick.h"
#include "ui/controls/UIDragDropItem.h"
#include "ui/effects/PanelEffects.h"
#include "ui/event/UITools.h"
#include "ui/label/UILabel.h"
#include "ui/layout/AutoLayout.h"
#include "ui/lists/UIActiveBinder.h"
#include "ui/panel/UIPanel.h"
#include "ui/scroll/UIScrollView.h"
#include "ui/show/UIShowFacade.h"
#include "ui/sprite/UIBasicSprite.h"
#include "ui/templates/UIResFacade.h"
#include "ui/templates/UITransformUtil.h"
#include "ui/text/TextLayout.h"
#include "ui/tween/Tweens.h"

namespace ui {
namespace {

using engine::Node;
using engine::Transform;
using engine::Vector3;
using Part = UIUtilBridge::Part;

constexpr int kGuideDepth = 50, kFunctionGuideDepth = -100;
constexpr int kMostParents = 51;  ///< that are looked at for a layer

Node* Find(Part part) {
    return UIResFacade::Instance->GetObjByFindIdAndComponentID(part.findId, part.index);
}

Node& Need(Part part) {
    Node* node = Find(part);
    if (!node) throw engine::NullReferenceError("Node");
    return *node;
}

template <class T>
T& NeedComponent(const Node& node) {
    T* component = node.GetComponent<T>();
    if (!component) throw engine::NullReferenceError(engine::TypeOf<T>().name);
    return *component;
}

/// Above the rest of the interface.
Transform& FlyingRoot() {
    return *UIDragDropRoot::root;
}

// Position is taken over in world space because the copy gets another parent; rotation and scale
// are local values, so scaling by the source's parents isn't carried over.
Node& CopyToFly(const Node& source) {
    Node* copy = UITools::AddChild(&FlyingRoot().GetNode(), source, FlyingRoot().GetNode().layer);
    Transform& place = copy->GetTransform();
    place.SetPosition(source.GetTransform().Position());
    place.SetLocalRotation(source.GetTransform().LocalRotation());
    place.SetLocalScale(source.GetTransform().LocalScale());
    return *copy;
}

template <class Tween>
Tween& Eased(Tween* tween, TweenMethod method, float delay = 0) {
    tween->method = method;
    tween->delay = delay;
    return *tween;
}

TweenPosition& Fly(Node& node, Vector3 target, float seconds, TweenMethod method, float delay = 0) {
    return Eased(TweenPosition::StartTween(node, seconds, target, true), method, delay);
}

void EndAfter(UITweener& tween, Node& node) {
    tween.SetOnFinished([ended = engine::Handle<Node>(&node)](int) { engine::Destroy(ended); });
}

/// The second half of the way of copies that have gathered in the middle.
void FlyOn(engine::Handle<Node> copy, engine::Handle<Node> target, float delay) {
    // Either node may have ended during the first leg. Without a target the copy is destroyed
    // here, since no later tween would do it.
    if (!copy) return;
    if (!target) return engine::Destroy(copy);
    // The flight lasts 1 second, the fade and shrink 0.9 with the same delay, so they are through
    // before the end of the flight destroys the copy.
    EndAfter(Fly(*copy, target->GetTransform().Position(), 1, TweenMethod::eEaseOut, delay), *copy);
    Eased(TweenAlpha::Begin(*copy, 0.9f, 0.1f), TweenMethod::eEaseOut, delay);
    Eased(TweenScale::Begin(*copy, 0.9f, {0.8f, 0.8f, 0.8f}), TweenMethod::eEaseOut, delay);
}

/// One above the other from the first depth on.
void StackPanels(const std::vector<UIPanel*>& panels, int depth) {
    // Three panels from depth 60 get 60, 61 and 62, and the flag is true for the last one alone.
    // With an empty list back() is never reached.
    for (UIPanel* panel : panels) panel->SetDepth(depth++, panel == panels.back());
}

// The node ends up active, even if it was inactive before.
void Restart(Node& node) {
    node.SetActive(false);
    node.SetActive(true);
}

void Attach(Node& node, Transform& parent) {
    node.GetTransform().SetParent(&parent);
    UITransformUtil::ResetTransform(node.GetTransform(), false);
}

}  // namespace

// ---- Animations ----

void UIUtilBridge::FlyToPosTween(int findId, int index, float x, float y) {
    Node& node = Need({findId, index});
    Attach(node, FlyingRoot());
    // The flight starts from the world origin, whatever place the part had in its window.
    node.GetTransform().SetPosition({});
    const engine::Handle<Node> flown(&node);
    Fly(node, {x, y, 0}, 0.8f, TweenMethod::eEaseInOut).SetOnFinished([findId, flown](int) {
        UIResFacade::Instance->DestroyObject(findId);
        engine::Destroy(flown);  // a part has left the window, and doesn't end with it
    });
}

void UIUtilBridge::FlyToPosTweenClone(Part source, Part target) {
    // Both parts are looked up before the copy is made, so a missing one throws without leaving a
    // copy behind.
    const Vector3 place = Need(target).GetTransform().Position();
    Node& copy = CopyToFly(Need(source));
    EndAfter(Fly(copy, place, 0.8f, TweenMethod::eEaseInOut), copy);
}

void UIUtilBridge::FlyToPosTweenArrClone(const std::vector<int>& sourceFindIds, const std::vector<int>& sourceIndexes,
                                         Part target) {
    const std::size_t count = sourceFindIds.size();
    if (sourceIndexes.size() < count) throw engine::ArgumentError("each find-id needs an index");
    if (count == 0) return;
    // Sources are resolved first, so that a missing one throws before a copy exists. The target
    // may be missing: FlyOn then destroys the copies in the middle.
    std::vector<const Node*> sources;
    for (std::size_t i = 0; i < count; ++i) sources.push_back(&Need({sourceFindIds[i], sourceIndexes[i]}));
    const engine::Handle<Node> end = Find(target);
    // Copy i arrives after 0.5 + 0.1 * i seconds and then waits this long. With 3 copies the delay
    // is 0.8: they arrive at 0.5, 0.6 and 0.7 and leave at 1.3, 1.4 and 1.5, so the first leaves
    // after the last has come.
    const float delay = 0.5f + 0.1f * static_cast<float>(count);
    float seconds = 0.5f;
    for (const Node* source : sources) {
        Node& copy = CopyToFly(*source);
        Fly(copy, {}, seconds, TweenMethod::eEaseIn)
            .SetOnFinished([flying = engine::Handle<Node>(&copy), end, delay](int) { FlyOn(flying, end, delay); });
        seconds += 0.1f;
    }
}

void UIUtilBridge::ShakeGo(int findId, int index, float duration) {
    Node* node = Find({findId, index});
    if (!node) return;
    // A fifth of the duration goes into growing and the rest into bouncing back: 0.5 gives 0.1 and
    // 0.4 seconds. The final scale is kOne, whatever scale the node had before.
    Eased(TweenScale::Begin(*node, 0.2f * duration, {1.3f, 1.3f, 1.3f}), TweenMethod::eLinear)
        .SetOnFinished([shaken = engine::Handle<Node>(node), duration](int) {
            if (shaken) Eased(TweenScale::Begin(*shaken, 0.8f * duration, engine::kOne), TweenMethod::eBounceIn);
        });
}

// ---- Looks and order ----

void UIUtilBridge::makeGoGray(int findId, int index, bool gray, bool childSprites, bool labels) {
    makeGoGrayByGO(Find({findId, index}), gray, childSprites, labels);
}

void UIUtilBridge::makeGoGrayByGO(Node* object, bool gray, bool childSprites, bool labels) {
    if (!object) return;
    // Labels are grayed throughout the subtree even when childSprites is off; that flag concerns
    // sprites alone.
    if (labels)
        for (UILabel* label : object->GetComponentsInChildren<UILabel>(true)) label->SetGray(gray);
    if (childSprites)
        for (UIBasicSprite* sprite : object->GetComponentsInChildren<UIBasicSprite>(true)) sprite->SetGrayState(gray);
    else if (auto* sprite = object->GetComponent<UIBasicSprite>())
        sprite->SetGrayState(gray);
}

void UIUtilBridge::SetChildsSpriteDepth(int findId, int index, int depth) {
    if (const Node* node = Find({findId, index}))
        for (UIWidget* widget : node->GetComponentsInChildren<UIWidget>()) widget->SetDepth(depth);
}

void UIUtilBridge::ResetParticleSystem(int findId, int index) {
    const Node* node = Find({findId, index});
    if (!node) return;
    for (auto* particles : node->GetComponentsInChildren<engine::ParticleSystem>(true)) {
        particles->Stop();
        particles->Play();
    }
}

std::vector<float> UIUtilBridge::GetBoxCollider2DSize(int findId, int index) {
    const auto* collider = Need({findId, index}).GetComponent<render::BoxCollider2DQuick>();
    // A missing part throws, but a part without a collider gives {0, 0}, so a returned list has
    // two values either way.
    return collider ? std::vector{collider->size.x, collider->size.y} : std::vector<float>(2);
}

void UIUtilBridge::AddUIEffectSortOrderBind(int findId, int index, bool isForce) {
    if (Node* node = Find({findId, index})) node->GetOrAddComponent<UIEffectSortOrderBind>()->isForce = isForce;
}

void UIUtilBridge::UIEffectSortOrderAddChild(Part parent, Part child) {
    Node *above = Find(parent), *below = Find(child);
    if (!above || !below) return;
    UITransformUtil::SetParentObject(*below, *above, true);
    // Must follow the reparenting, as the child's renderers lie below this node only from then on.
    if (auto* order = above->GetComponent<UIEffectSortOrderBind>()) order->RefreshRenderers();
}

void UIUtilBridge::UIEffectSortOrderUpdateRenderList(int findId, int index) {
    NeedComponent<UIEffectSortOrderBind>(Need({findId, index})).RefreshRenderers();
}

void UIUtilBridge::SetPanelOffsetByItem(Part panelPart, Part item, float offset) {
    Node& node = Need(panelPart);
    UIPanel& panel = NeedComponent<UIPanel>(node);
    Transform& place = node.GetTransform();
    // Clip offset and panel move equally far in opposite directions, so in an unscaled panel the
    // visible window stays put while the content slides beneath it. An item at local y -300 with
    // offset 0 lowers the clip offset by 300 and raises the panel by 300.
    const float way = place.InverseTransformPoint(Need(item).GetTransform().Position()).y + offset;
    panel.SetClipOffset(panel.clipOffset() + engine::Vector2{0, way});
    place.SetLocalPosition(place.LocalPosition() - Vector3{0, way, 0});
    if (auto* scroll = node.GetComponent<UIScrollView>())
        scroll->RestrictWithinBounds(true, scroll->canMoveHorizontally(), scroll->canMoveVertically());
}

int UIUtilBridge::CalculateTextValidLength(const std::string& text) {
    return TextLayout::CalculateTextValidLength(engine::ToUtf16(text));
}

// ---- Guides ----

UIPanel* UIUtilBridge::GetPanelInParent(Transform* transform) {
    return transform ? transform->GetNode().GetComponentInParent<UIPanel>(true) : nullptr;
}

Transform* UIUtilBridge::GetLayerParent(Transform& transform) {
    // The search begins at the parent, so a layer isn't found from itself, and it gives up after
    // 51 ancestors. The ending must be in lower case.
    Transform* parent = transform.Parent();
    for (int i = 0; parent && i < kMostParents; ++i, parent = parent->Parent())
        if (parent->Name().ends_with("layer")) return parent;
    return nullptr;
}

void UIUtilBridge::SetGuidePanelParent(Part guide, Part target, bool besidePanel) {
    Node &moved = Need(guide), &aim = Need(target);
    const UIPanel* panel = GetPanelInParent(&aim.GetTransform());
    if (!panel) return engine::Log::Error("SetPanelDepthAboveParentPanel 目标gameobject的父节点中找不到UIPanel组件");
    const std::vector<UIPanel*> panels = moved.GetComponentsInChildren<UIPanel>();
    const Transform* before = moved.GetTransform().Parent();
    // Beside the panel, the guide keeps out of the target's own subtree and just takes over its
    // world position. Otherwise, also when the panel has no parent, it becomes a child of the
    // target.
    if (besidePanel && panel->GetTransform().Parent()) {
        // A clipped panel would cut the guide off.
        Attach(moved, panel->hasClipping() ? *panel->GetTransform().Parent() : panel->GetTransform());
        moved.GetTransform().SetPosition(aim.GetTransform().Position());
    } else {
        Attach(moved, aim.GetTransform());
        moved.GetTransform().SetLocalPosition({});
    }
    StackPanels(panels, panel->depth() + kGuideDepth);
    // Sends the guide through disabling and enabling under its new parent; one that keeps its
    // parent is left undisturbed.
    if (moved.GetTransform().Parent() != before) Restart(moved);
    UITransformUtil::MatchLayer(moved, aim);
}

void UIUtilBridge::SetFunctionGuidePanelParent(Part guide, bool resetPosition, Part reference) {
    const UIShowFacade& show = *UIShowFacade::Instance;
    Node& moved = Need(guide);
    const std::vector<UIPanel*> panels = moved.GetComponentsInChildren<UIPanel>();
    // Attach goes through ResetTransform, so the world position is noted before the move and put
    // back afterwards.
    const Vector3 place = moved.GetTransform().Position();
    // A find-id of 0 stands for no reference. Then, as with one that can't be found, layer is -1
    // and the depth comes from entry 0. A target in layer 3 leads to entry 2, and the panels start
    // at its depth minus 100.
    const Node* aim = reference.findId != 0 ? Find(reference) : nullptr;
    // The layer above the one that it points into.
    const int layer = aim ? show.GetLayerByTf(GetLayerParent(aim->GetTransform())) - 1 : -1;

    Transform* parent = show.GetLayer(UIShowFacade::PhotoHide);
    if (!parent) throw engine::NullReferenceError("uiroot");
    Attach(moved, *parent);
    moved.GetTransform().SetPosition(place);
    UITransformUtil::MatchLayer(moved, parent->GetNode());
    StackPanels(panels, show.LayerDepth()->at(std::max(layer, 0)) + kFunctionGuideDepth);
    if (resetPosition) moved.GetTransform().SetLocalPosition({});
    Restart(moved);
}

void UIUtilBridge::SetGuideAutoPositionState(Part guide, Part target, bool follow) {
    Node& moved = Need(guide);
    auto* follower = moved.GetComponent<AutoUpdatePosition>();
    if (!follower) return;
    // Following is ended first in both cases, so the guide isn't placed while an old target is
    // still held. With follow off the new target isn't looked up and may be missing.
    follower->SetIsWorld(false);
    follower->SetTarget(nullptr);
    if (!follow) return;
    Transform& aim = Need(target).GetTransform();
    moved.GetTransform().SetPosition(aim.Position());
    follower->SetIsWorld(true);
    follower->SetTarget(&aim);
}

void UIUtilBridge::SetGuideFixedPositionState(int findId, int index, bool fixed) {
    if (auto* follower = Need({findId, index}).GetComponent<AutoUpdatePosition>()) follower->SetIsFixedPos(fixed);
}

// ---- Things that show and hide with their former parent ----

void UIUtilBridge::BindActiveAndChangeParent(Part part, Part parent, bool resetPosition) {
    Node *moved = Find(part), *above = Find(parent);
    if (!moved || !above || !moved->GetTransform().Parent()) return;
    // The binder sits on the former parent, so it must be fetched before the part moves. The
    // reference left on the part is how BindActiveSetValue gets back to it.
    auto* binder = moved->GetTransform().Parent()->GetNode().GetOrAddComponent<UIActiveBinderComponent>();
    UITransformUtil::SetParentObject(*moved, *above, resetPosition);
    binder->SetTarget(moved);
    moved->GetOrAddComponent<UIActiveBinderComponentRef>()->binder = binder;
}

void UIUtilBridge::BindActiveSetValue(int findId, int index, bool active) {
    const Node* node = Find({findId, index});
    if (const auto* reference = node ? node->GetComponent<UIActiveBinderComponentRef>() : nullptr)
        reference->binder->SetValue(active);
}

void UIUtilBridge::SetLogPlayerID(std::uint32_t low, std::uint32_t high) {
    // The high half is widened before the shift, as shifting a 32-bit value by 32 is undefined. A
    // high of 1 and a low of 2 give 4294967298.
    const std::string player = std::to_string(std::uint64_t{high} << 32 | low);
    if (client::LogCatch::Instance) client::LogCatch::Instance->SetPlayerID(player);
    core::Ask<client::CrashReports>().SetUserId(player);
}

}  // namespace ui
