/*
 * Loads the interface's root once, collects the nodes that the rest works with, and then moves
 * parts of windows between layers and covers the whole screen. InitRoot starts the loading and
 * OnRootLoaded does the setup, which ends with uirootComponent being set and the scripts' callback
 * being queued. Methods that need a layer or an edge group rely on that setup. Those that use
 * FindPart do nothing if the part is missing.
 */
#include "ui/show/UIShowFacade.h"

#include <cmath>

#include "engine/host/Screen.h"
#include "engine/log/Error.h"
#include "render/picking/Collider2DQuick.h"
#include "script/calls/LuaCallbackQueue.h"
#include "ui/input/UICamera.h"
#include "ui/layout/AutoLayout.h"
#include "ui/panel/UIPanel.h"
#include "ui/templates/PartRules.h"
#include "ui/templates/UIResManager.h"
#include "ui/templates/UITransformUtil.h"
#include "ui/tween/Tweens.h"

namespace ui {
namespace {

using engine::Transform;
using engine::Vector3;
using script::LuaCallbackQueue;

// Just below 1000, the lowest base depth in the layer table apart from the 0 of PhotoHide.
constexpr int kJoystickDepth = 999;

template <class T>
T& NeedComponent(const Transform& transform) {
    T* found = transform.GetNode().GetComponent<T>();
    if (!found) throw engine::DataError("uiroot's node " + transform.Name() + " has no " + engine::TypeOf<T>().name);
    return *found;
}

}  // namespace

// ---- The interface ----

void UIShowFacade::InitRoot(int callback) {
    rootCallback_ = callback;
    // The interface is there already, so the callback is queued at once and nothing is loaded
    // again.
    if (uirootComponent) return LuaCallbackQueue::AddIntArrayCallback(callback, {callback});
    UIResManager* manager = UIResManager::Instance;
    if (!manager) throw engine::NullReferenceError("UIResManager");
    const auto loaded = [this](const engine::Value& made, int, const engine::Value&) {
        engine::Object* object = made.AsObject().Peek();
        const bool isNode = object && object->GetType().Is(engine::TypeOf<Node>());
        // The node can arrive through this callback or as the return value below. Both ways test
        // uirootComponent, so the setup isn't repeated when both deliver it. An object that isn't
        // a node is passed on as null, which makes OnRootLoaded throw.
        if (!uirootComponent) OnRootLoaded(isNode ? static_cast<Node*>(object) : nullptr);
    };
    Node* root = manager->CreateUIByName("uiroot", {.callback = loaded});
    if (root && !uirootComponent) OnRootLoaded(root);
}

void UIShowFacade::OnRootLoaded(Node* root) {
    if (!root) throw engine::NullReferenceError("uiroot");
    root->SetActive(true);
    Transform& top = root->GetTransform();
    UIRoot& component = NeedComponent<UIRoot>(top);
    // Fills the layer map, which the NeedLayer calls and the edge animator below depend on.
    FindLayers(top);
    ForgetWindows();
    joystickLayer_ = &Need(top, "joysticklayer").GetNode();
    if (auto* panel = joystickLayer_->GetComponent<UIPanel>()) panel->SetDepth(kJoystickDepth);
    Transform& mask = Need(top, "reduceDWLayer");
    maskPanel_ = &NeedComponent<UIPanel>(mask);
    if (mask.ChildCount() == 0) throw engine::DataError("uiroot's node reduceDWLayer has no sprite");
    maskSprite_ = &NeedComponent<UISprite>(*mask.Child(0));
    maskSprite_->GetNode().SetActive(false);

    Transform& photoHide = NeedLayer(PhotoHide);
    GatherForPhotos();
    mask.SetParent(&photoHide);
    screenTween = &Need(NeedLayer(Effect), "screenTween").GetNode();
    globalCollider = &Need(NeedLayer(Effect), "globalCollider").GetNode();
    globalCollider->SetActive(false);
    // The animator keeps a reference to layerNodes_, not a copy, so the map must stay alive as
    // long as panelTween is used.
    panelTween = std::make_shared<UIEdgeAnimator>(layerNodes_);
    // Looked up below PhotoHide after the gathering, so the search also covers the layers that
    // were moved there.
    leftAdaptNode = &Need(photoHide, "leftAdaptNode").GetNode();
    rightAdaptNode = &Need(photoHide, "rightAdaptNode").GetNode();
    SetUpEventLayer();

    // Set only once all required nodes are found. If one is missing the exception comes first, and
    // the interface still counts as not loaded.
    uirootComponent = &component;
    ApplyPixelAdapt();
    if (UICamera* camera = UICamera::first())
        camera->touchFoucsRadius = std::trunc(static_cast<float>(engine::Screen::Width()) / 1280 * 5 * 1.5f);
    LuaCallbackQueue::AddIntArrayCallback(rootCallback_, {rootCallback_});
    MoveAnchors();
}

void UIShowFacade::SetUpEventLayer() {
    Transform& layer = Need(NeedLayer(Alert), "eventLayer");
    eventLayer_ = &layer.GetNode();
    eventCollider_ = &NeedComponent<UIWidget>(Need(layer, "coliderWidget"));
    // Touches are told to the node with the collider.
    const bool isLayerTouched = eventLayer_->GetComponent<render::Collider2DQuick>();
    // A collider on the layer node itself takes precedence; without one the listener goes on the
    // widget's node.
    eventListener_ = &UIEventListener::Get(isLayerTouched ? *eventLayer_ : eventCollider_->GetNode());
    eventLayer_->SetActive(false);
}

void UIShowFacade::SetUICameraLocalPosition(Vector3 position) {
    engine::Camera* camera = UICamera::mainCamera();
    if (!camera) throw engine::NullReferenceError("UICamera");
    camera->GetTransform().SetLocalPosition(position);
}

// Works only after the root is loaded, since joystickLayer_ isn't tested here.
void UIShowFacade::SetRockerVisible(bool visible) {
    joystickLayer_->SetActive(visible);
}

// ---- Things on layers ----

void UIShowFacade::SetHeadPanelParent(int findId, bool hidden) {
    UITransformUtil::SetParent(NeedPart(findId, 0, PartRules::kHidden).GetTransform(),
                               NeedLayer(hidden ? HidePool : Head), true);
}

void UIShowFacade::SetParentToLayer(int findId, int index, int layer) {
    // Looked up before the part, so an unknown layer throws even if there is no part to move.
    Transform& target = NeedLayer(layer);
    if (Node* object = FindPart(findId, index, PartRules::kOnLayer))
        UITransformUtil::SetParent(object->GetTransform(), target, false);
}

// Here the part is looked up first, so a missing one ends the call before the slot is examined. A
// direction without an edge group on that layer puts the part on the layer's own node.
void UIShowFacade::SetParentTran(int findId, int index, const Slot& slot) {
    Node* object = FindPart(findId, index, PartRules::kInSlot);
    if (!object) return;
    Transform& target = Edges().GetGroupNode(slot.layer, slot.direction);
    if (slot.layer == DefaultUI && slot.refresh)
        NeedLayer(DefaultUI).GetNode().GetOrAddComponent<UIPanel>()->SetDepth(slot.depth);
    // Read before the parent changes, so that keepPosition can restore the same local position
    // below the new one.
    const Vector3 place = object->GetTransform().LocalPosition();
    UITransformUtil::SetParent(object->GetTransform(), target, false);
    if (slot.keepPosition) object->GetTransform().SetLocalPosition(place);
    // A part that is switched off must stay off, so only an active one goes off and on again to
    // refresh it.
    if (!slot.refresh || !object->ActiveSelf()) return;
    object->SetActive(false);
    object->SetActive(true);
}

void UIShowFacade::HideGameObject(int findId, int index) {
    UITransformUtil::SetParent(NeedPart(findId, index, PartRules::kHidden).GetTransform(), NeedLayer(HidePool), true);
}

void UIShowFacade::SetBoxColliderThrough(int findId, int index, bool through) {
    Node* object = FindPart(findId, index, PartRules::kTouchable);
    if (!object) return;
    // A part may have either component or both, and each has its own setting, so both are tried.
    if (auto* automatic = object->GetComponent<AutoBoxCollider>()) automatic->SetIsThrough(through);
    if (auto* collider = object->GetComponent<render::BoxCollider2DQuick>()) collider->isThrough = through;
}

void UIShowFacade::SetFullScreenColliderMask(int findId, int index, bool shown) {
    const Node& object = NeedPart(findId, index, PartRules::kHidden);
    if (auto* automatic = object.GetComponent<AutoBoxCollider>()) automatic->SetMaskVisible(shown);
}

// ---- The whole screen ----

void UIShowFacade::Fade(float from, float to, float seconds) {
    if (!screenTween) return;
    TweenAlpha* tween = TweenAlpha::Begin(*screenTween, seconds, to);
    // Set after Begin, which is given only the end value. For a time of 0 or less the jump to the
    // start is left out, so that the end value isn't overwritten.
    tween->from = from;
    if (seconds > 0) tween->SetCurrentValueToStart();
}

// What fades in is the screenTween node, from 0 to 1; ScreenFadeOut takes it away again.
void UIShowFacade::ScreenFadeIn(float seconds) {
    Fade(0, 1, seconds);
}
void UIShowFacade::ScreenFadeOut(float seconds) {
    Fade(1, 0, seconds);
}

// Calls aren't counted: one HideGlobalCollider ends any number of these. Before the root is loaded
// both do nothing.
void UIShowFacade::ShowGlobalCollider() {
    if (globalCollider) globalCollider->SetActive(true);
}
void UIShowFacade::HideGlobalCollider() {
    if (globalCollider) globalCollider->SetActive(false);
}

}  // namespace ui
