/*
 * Gives scripts two classes of functions on the nodes of UI templates, found by find-id and index.
 * Most of the first class runs through OnNode, which looks the node up and calls a small function
 * on it, or returns a default value when the node is missing. The second class deals with
 * hierarchy, tint, clicks and paths, and there a missing part leads to an exception in some
 * functions and to an empty result in others. BindGameObjects registers the first class and has
 * BindUtil register the second.
 */
#include <limits>
#include <optional>

#include "bindings/ui/UIBindings.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/ScrollRect.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/physics/Collider2D.h"
#include "engine/strings/Convert.h"
#include "render/picking/Collider2DQuick.h"
#include "script/binder/Binder.h"
#include "ui/event/UIEventListener.h"
#include "ui/templates/PartRules.h"
#include "ui/templates/PrefabBinderUtil.h"
#include "ui/templates/UIResFacade.h"
#include "ui/templates/UITransformUtil.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIWidget.h"

namespace bindings {
namespace {

using engine::Node;
using engine::Transform;
using ui::PrefabBinderUtil;
using ui::UIResFacade;

constexpr int kSeenLayer = 5, kUnseenLayer = 21;

// ---- GameObjectBridge: says in the log what is missing, and does nothing then ----

struct GameObjectBridge {};

// May return null. The log flag only chooses the rule for the lookup, and with it whether a
// missing part is reported.
Node* GetGameObject(int findId, int index, bool log) {
    return ui::FindPart(findId, index, log ? ui::PartRules::kObject : ui::PartRules::kObjectIfThere);
}

// Only the specialization below is defined. It takes the signature of a function apart and puts
// find-id and index in place of the node: SetActive(Node&, bool) becomes Do(int, int, bool). A
// function whose first parameter isn't Node& therefore doesn't compile here.
template <auto function>
struct IfThere;
template <class R, class... A, R (*function)(Node&, A...)>
struct IfThere<function> {
    static R Do(int findId, int index, A... arguments) {
        Node* object = GetGameObject(findId, index, true);
        // R() is the answer for a missing node: false for a bool and an empty optional for a name.
        // It is valid for void as well, where it does nothing.
        return object ? function(*object, arguments...) : R();
    }
};
template <auto function>
constexpr auto OnNode = &IfThere<function>::Do;

// The optional keeps a missing node apart from a node with an empty name; with a plain string,
// both would give an empty one.
std::optional<std::string> GetName(Node& object) {
    return object.name;
}
void SetName(Node& object, const std::string& name) {
    object.name = name;
}
bool IsActiveInHierarchy(Node& object) {
    return object.ActiveInHierarchy();
}
bool IsActiveSelf(Node& object) {
    return object.ActiveSelf();
}
void SetActive(Node& object, bool active) {
    // Compares with the node's own flag, not with its state in the hierarchy. An active node under
    // an inactive parent thus counts as active already, and SetActive(true) does nothing to it.
    if (object.ActiveSelf() != active) object.SetActive(active);
}
engine::Vector3 GetBoundsSize(Node& object) {
    return ui::UIMath::CalculateWidgetBounds(&object.GetTransform()).Size();
}
// Moves the node to another layer and doesn't deactivate it.
void ShowInCamera(Node& object, bool shown) {
    ui::UITransformUtil::SetLayer(&object, shown ? kSeenLayer : kUnseenLayer);
}

void SetActiveByFindByPath(const std::string& path, bool active) {
    if (Node* object = Node::Find(path)) object->SetActive(active);
}

/// Keeps what the depth has beyond whole steps of the rule, and starts from one step.
void SetRuleDepth(int findId, int /*index*/, int rule) {
    const Node* root = UIResFacade::Instance->GetObjByFindId(findId);
    auto* widget = root ? root->GetComponent<ui::UIWidget>() : nullptr;
    // A rule of 0 has to end here, since the remainder below would divide by it.
    if (!widget || rule == 0) return;
    // With 64 bits the sum can't overflow before Saturate brings it into the range of int. Depth
    // 250 with rule 100 becomes 100 + 50 = 150, and a second call leaves it at 150. The remainder
    // takes the sign of the depth, so -30 becomes 100 - 30 = 70.
    const std::int64_t depth = widget->depth();
    widget->SetDepth(engine::Saturate<int>(rule + depth % rule));
}

// ---- GameObjectUtilBridge: most of it throws where something is missing ----

struct GameObjectUtilBridge {};

Node& Need(int findId, int index) {
    return ui::NeedPart(findId, index, ui::PartRules::kUtil);
}

// Tells whether the second part is an ancestor of the first, looking at no more than the given
// number of parents. With 21 steps, an ancestor 21 levels up is found and one 22 levels up isn't.
bool IsAbove(int findId, int index, int otherFindId, int otherIndex, bool sameIsParent, int steps) {
    // Answered before any lookup, so it is true even if the part doesn't exist. With sameIsParent
    // false the walk starts at the parent, and a part is not its own ancestor.
    if (findId == otherFindId && index == otherIndex && sameIsParent) return true;
    const Transform* sought = &Need(otherFindId, otherIndex).GetTransform();
    const Transform* at = Need(findId, index).GetTransform().Parent();
    for (; at && steps > 0; at = at->Parent(), --steps)
        if (at == sought) return true;
    return false;
}

bool IsParentLua(int findId, int index, int otherFindId, int otherIndex, bool sameIsParent) {
    // The largest int serves as no limit, so the walk ends at the top of the hierarchy.
    return IsAbove(findId, index, otherFindId, otherIndex, sameIsParent, std::numeric_limits<int>::max());
}
bool IsParentCheckSafe(int findId, int index, int otherFindId, int otherIndex, bool sameIsParent) {
    return IsAbove(findId, index, otherFindId, otherIndex, sameIsParent, 21);
}

void TintImage(const Node& object, engine::Color color) {
    auto* image = object.GetComponent<engine::Image>();
    // The image is the condition for everything that follows: a button on a node without one keeps
    // its colors.
    if (!image) return;
    image->color = color;
    auto* button = object.GetComponent<engine::Button>();
    if (!button) return;
    // All four states take the color, so that hovering or pressing doesn't bring back another one.
    button->normalColor = button->highlightedColor = button->pressedColor = button->disabledColor = color;
    button->colorMultiplier = button->fadeDuration = 0;
}

void MakeGoGray(int findId, int index, bool gray, bool recursive, bool /*withText*/) {
    const Node* object = PrefabBinderUtil::GetGameObject(findId, index);
    // The earlier color isn't remembered. Turning gray off makes images and button states white,
    // whatever they were before.
    const engine::Color color = gray ? engine::Color{0, 0, 0, 0.009f} : engine::kWhite;
    if (object && recursive)
        for (const engine::Image* image : object->GetComponentsInChildren<engine::Image>(true))
            TintImage(image->GetNode(), color);
    else if (object)
        TintImage(*object, color);
}

void ResetPositionScrollView(int findId, int index) {
    const auto* transform = PrefabBinderUtil::GetComponent<Transform>(findId, index);
    if (!transform) throw engine::NullReferenceError("Transform");
    // The part may be anything inside a scroll view, since the search goes up through its parents.
    // Where there is no scroll view nothing happens, whereas a missing part throws.
    if (auto* scroll = transform->GetNode().GetComponentInParent<engine::ScrollRect>(true))
        scroll->normalizedPosition = {};
}

void SetParentToOtherObj(int findId, int index, int otherFindId, int otherIndex) {
    const Node* object = PrefabBinderUtil::GetComponent<Node>(findId, index);
    const Node* moved = PrefabBinderUtil::GetComponent<Node>(otherFindId, otherIndex);
    if (!object || !moved) throw engine::NullReferenceError("Node");
    // The second part is the one that moves. It becomes a sibling of the first, not its child.
    moved->GetTransform().SetParent(object->GetTransform().Parent());
}

bool CanBeClicked(const Node& object) {
    const auto* collider = object.GetComponent<engine::Collider2D>();
    const auto* quick = object.GetComponent<render::Collider2DQuick>();
    // One enabled collider of either kind is enough, but the node and its parents must all be
    // active.
    return object.ActiveInHierarchy() && ((collider && collider->IsEnabled()) || (quick && quick->IsEnabled()));
}

void CallClickToBtn(int findId, int index, bool onlyWhenClickable) {
    // Held by a handle because the listener's click can run code that destroys the node; the
    // handle is tested again before the button is looked up.
    const engine::Handle<Node> object = &Need(findId, index);
    if (onlyWhenClickable && !CanBeClicked(*object)) return;
    // A node that has both a listener and a button gets both clicks, the listener's first.
    if (auto* listener = object->GetComponent<ui::UIEventListener>()) listener->OnClick();
    if (auto* button = object ? object->GetComponent<engine::Button>() : nullptr) button->onClick();
}

/// The find-id of the instance that the part lies in; 0 where there is none.
int GetComponentInParentPrefabBinder(int findId, int index, bool /*flag*/, bool includeSelf) {
    if (!PrefabBinderUtil::GetBinderByFindId(findId, 0, true)) return 0;
    const Node* object = PrefabBinderUtil::GetGameObject(findId, index);
    const Transform* start = object ? &object->GetTransform() : nullptr;
    // Without includeSelf the search starts one level higher, so a part that carries a binder
    // itself gives the find-id of the instance around it.
    if (start && !includeSelf) start = start->Parent();
    const auto* binder = start ? start->GetNode().GetComponentInParent<ui::PrefabBinder>(true) : nullptr;
    return binder ? UIResFacade::Instance->FindIdOf(binder->GetTransform()) : 0;
}

void BindUtil(script::Binder& binder) {
    auto c = binder.cls<GameObjectUtilBridge>("luaBridge.UIBridge.GameObjectUtilBridge");
    c.fn("GetGameObjectName", [](int findId, int index) {
        const Node* object = PrefabBinderUtil::GetGameObject(findId, index);
        // A missing node gives no value, which scripts can tell from an empty name.
        return object ? std::optional(object->name) : std::nullopt;
    });
    c.fn("GetComponentInParentPrefabBinder", &GetComponentInParentPrefabBinder);
    c.fn("IsParentCheckSafe", &IsParentCheckSafe, true);
    c.fn("IsParentLua", &IsParentLua, true);
    c.fn("makeGoGray", &MakeGoGray, false, false);
    c.fn("ResetPositionScrollView", &ResetPositionScrollView);
    c.fn("GetPathLua", [](int findId, int index) {
        const Node* object = PrefabBinderUtil::GetGameObject(findId, index);
        return object ? std::optional(ui::UITransformUtil::GetPath(object->GetTransform())) : std::nullopt;
    });
    c.fn("SetParentToOtherObj", &SetParentToOtherObj);
    c.fn("CallClickToBtn", &CallClickToBtn);
    c.ctor();
}

}  // namespace

void BindGameObjects(script::Binder& binder) {
    auto c = binder.cls<GameObjectBridge>("luaBridge.UIBridge.GameObjectBridge", script::kNilIsFalse);
    c.fn("SetActiveByFindByPath", &SetActiveByFindByPath);
    c.fn("name", OnNode<&GetName>);
    // Bound without OnNode because the node itself is the result, and null is an ordinary answer.
    c.fn("GetGameObject", &GetGameObject, true);
    c.fn("nameSet", OnNode<&SetName>);
    c.fn("activeInHierarchy", OnNode<&IsActiveInHierarchy>);
    c.fn("activeSelf", OnNode<&IsActiveSelf>);
    c.fn("SetActive", OnNode<&SetActive>);
    // Also bound directly: it works on the root of the instance, whatever index the script passes.
    c.fn("SetRuleDepth", &SetRuleDepth);
    c.fn("GetBoundsSize", OnNode<&GetBoundsSize>);
    c.fn("LayerIsShowInCamera", OnNode<&ShowInCamera>);
    c.ctor();
    BindUtil(binder);
}

}  // namespace bindings
