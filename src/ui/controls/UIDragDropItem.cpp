/*
 * Carries an item from press to drop. OnPress remembers the touch, and the drag begins in
 * OnDragStart if the movement fits the restriction, or in Update after a long enough hold.
 * BeginDrag takes the item itself or hands the touch to a copy, and OnDragBegun moves what is
 * dragged below the drag root. The end of the drag, disabling and a lost focus all meet in
 * EndDrag, from where OnDropped picks the parent and has grids and tables laid out again.
 */
#include "ui/controls/UIDragDropItem.h"

#include <algorithm>

#include "engine/physics/Collider.h"
#include "engine/physics/Collider2D.h"
#include "render/picking/Collider2DQuick.h"
#include "ui/base/UIConfig.h"
#include "ui/controls/UIButton.h"
#include "ui/event/RealTime.h"
#include "ui/event/UITools.h"
#include "ui/input/EventCalls.h"
#include "ui/input/UICamera.h"
#include "ui/layout/UIGrid.h"
#include "ui/layout/UITable.h"
#include "ui/scroll/UIDragScrollView.h"
#include "ui/tween/SpringPosition.h"
#include "ui/tween/Tweens.h"
#include "ui/widget/UIRoot.h"

namespace ui {

using engine::Transform;

ENGINE_DEFINE(UIDragDropItem, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Interaction.UIDragDropItem") {
    type.Stored("restriction", &UIDragDropItem::restriction)
        .Stored("cloneOnDrag", &UIDragDropItem::cloneOnDrag)
        .Stored("pressAndHoldDelay", &UIDragDropItem::pressAndHoldDelay)
        .Stored("interactable", &UIDragDropItem::interactable)
        .Method("OnPress", &UIDragDropItem::OnPress)
        .Method("OnDragStart", &UIDragDropItem::OnDragStart)
        .Method("OnDrag", &UIDragDropItem::OnDrag)
        .Method("OnDragEnd", &UIDragDropItem::OnDragEnd)
        .Method("EnableDragScrollView", &UIDragDropItem::EnableDragScrollView);
}

// ---- Life ----

void UIDragDropItem::Awake() {
    // The first kind found is the one that SetTouchable switches when there is no button.
    const Node& node = GetNode();
    collider_ = node.GetComponent<engine::Collider>();
    if (!collider_) collider_ = node.GetComponent<engine::Collider2D>();
    if (!collider_ && UIConfig::s_bUseColliderProxy) collider_ = node.GetComponent<render::Collider2DQuick>();
}

// HandOver calls this as well: a fresh copy needs both handles before its OnDragBegun, earlier
// than the engine would start it.
void UIDragDropItem::Start() {
    itemButton_ = GetNode().GetComponent<UIButton>();
    itemDragScrollView_ = GetNode().GetComponent<UIDragScrollView>();
}

void UIDragDropItem::OnDisable() {
    EndDrag(UICamera::hoveredObject());
    // Its release won't be heard.
    isPressed_ = false;
    pressTouch_ = nullptr;
}

void UIDragDropItem::OnApplicationFocus(bool focused) {
    // Null sends the item home, whatever lies below the pointer.
    if (!focused) EndDrag(nullptr);
}

// ---- Presses ----

void UIDragDropItem::OnPress(bool isPressed) {
    if (!interactable || UICamera::currentTouchID == -2 || UICamera::currentTouchID == -3) return;
    if (isPressed) {
        // While one finger holds the item a second one can't take it over. A remembered touch that
        // no longer presses this node doesn't count, so a missed release doesn't block the next
        // press.
        const bool isHeld = isPressed_ && pressTouch_ && pressTouch_->pressedObject == &GetNode();
        if (isHeld && pressTouch_ != UICamera::currentTouch) return;
        pressTouch_ = UICamera::currentTouch;
        holdUntil_ = RealTime::time() + pressAndHoldDelay;
        isPressed_ = true;
    } else if (isPressed_ && pressTouch_ == UICamera::currentTouch) {
        // Only the finger that pressed can release.
        pressTouch_ = nullptr;
        isPressed_ = false;
    }
}

bool UIDragDropItem::IsHeldLongEnough() const {
    // Pressed at second 10 with a delay of 1, this turns true in the first frame after second 11.
    // Once the drag runs it is false again, or Update would begin it anew.
    return restriction == DragRestriction::ePressAndHold && isPressed_ && !isDragging_ && holdUntil_ < RealTime::time();
}

void UIDragDropItem::Update() {
    if (IsHeldLongEnough()) BeginDrag();
}

bool UIDragDropItem::IsDraggedByCurrentTouch() const {
    // Compares the touches themselves, so the drag messages of another finger are ignored.
    return interactable && IsEnabled() && pressTouch_ && pressTouch_ == UICamera::currentTouch;
}

// ---- The drag ----

void UIDragDropItem::OnDragStart() {
    if (!IsDraggedByCurrentTouch()) return;
    // A movement of (12, -5) fits eHorizontal and not eVertical; equal amounts fit both. With
    // ePressAndHold nothing begins here, as that is left to Update.
    const float x = std::abs(pressTouch_->totalMove.x), y = std::abs(pressTouch_->totalMove.y);
    if (restriction == DragRestriction::eNone || (restriction == DragRestriction::eHorizontal && x >= y) ||
        (restriction == DragRestriction::eVertical && x <= y))
        BeginDrag();
    // A finger that scrolls the list shall not pick the item up after a while.
    if (restriction == DragRestriction::ePressAndHold && itemDragScrollView_ && RealTime::time() < holdUntil_)
        isPressed_ = false;
}

void UIDragDropItem::BeginDrag() {
    if (!interactable || isDragging_) return;
    if (!cloneOnDrag) {
        isDragging_ = true;
        return OnDragBegun();
    }
    // The copy gets the item's parent and local placement, so it appears exactly over the item.
    const Transform& own = GetTransform();
    Node* copy = UITools::AddChild(own.Parent() ? &own.Parent()->GetNode() : nullptr, GetNode());
    copy->GetTransform().SetLocalPosition(own.LocalPosition());
    copy->GetTransform().SetLocalRotation(own.LocalRotation());
    copy->GetTransform().SetLocalScale(own.LocalScale());
    HandOver(*copy->GetComponent<UIDragDropItem>());
}

void UIDragDropItem::HandOver(UIDragDropItem& copy) {
    // A handle, because the hooks called below may destroy this item.
    const engine::Handle<Node> self = &GetNode();
    // Cleared before any message goes out: from here on this item ignores the touch, and the hold
    // can't begin a second drag.
    const TouchPtr touch = std::exchange(pressTouch_, nullptr);
    isPressed_ = false;
    auto *colors = GetNode().GetComponent<UIButtonColor>(), *copied = copy.GetNode().GetComponent<UIButtonColor>();
    // The item is copied while it is pressed, so its present colour may be the pressed one. The
    // copy must not take that for its normal colour.
    if (colors && copied) copied->SetDefaultColor(colors->defaultColor());
    // Points the running touch at the copy, so that its further drag messages go there. A touch
    // that meanwhile presses something else is left alone.
    if (touch && touch->pressedObject == self)
        touch->current = touch->pressedObject = touch->draggedObject = touch->lastObject = &copy.GetNode();

    // The copy never heard a press, so its state is set by hand. IsDraggedByCurrentTouch needs the
    // touch, and EndDrag needs isDragging_.
    copy.isPressed_ = copy.isDragging_ = true;
    copy.pressTouch_ = touch;
    copy.Start();
    copy.OnCloned(GetNode());
    copy.OnDragBegun();
    // What lies on it would cover the place below the finger.
    auto switchOff = [](const auto& colliders) {
        for (engine::Component* collider : colliders) collider->SetEnabled(false);
    };
    switchOff(copy.GetNode().GetComponentsInChildren<engine::Collider>());
    switchOff(copy.GetNode().GetComponentsInChildren<engine::Collider2D>());
    switchOff(copy.GetNode().GetComponentsInChildren<render::Collider2DQuick>());

    // A drag begun in Update may have no current touch. The messages then go out under the touch
    // that drags.
    const Scoped pointer(UICamera::currentTouch, UICamera::currentTouch ? UICamera::currentTouch : touch);
    // For the other components on the node, such as a button that would stay pressed. OnPress of
    // this item changes nothing any more, as isPressed_ is already false.
    UICamera::NotifyObject(self.Get(), "OnPress", false);
    UICamera::NotifyObject(self.Get(), "OnHover", false);
}

void UIDragDropItem::OnDragBegun() {
    const engine::Handle<UIDragDropItem> self = this;
    // An item is listed once, even if this runs again before the drag has finished.
    if (std::ranges::find(draggedItems, self) == draggedItems.end()) draggedItems.push_back(self);
    if (itemDragScrollView_) itemDragScrollView_->SetEnabled(false);
    SetTouchable(false);

    Transform& own = GetTransform();
    // Parent, grid, table and root are looked up before SetParent. Afterwards the search would
    // start from the drag root and miss the list that the item came from.
    homeParent_ = own.Parent();
    FindHome();
    root_ = GetNode().GetComponentInParent<UIRoot>(true);
    if (UIDragDropRoot::root) own.SetParent(UIDragDropRoot::root.Get());
    const engine::Vector3 place = own.LocalPosition();
    own.SetLocalPosition({place.x, place.y, 0});
    // A movement still running would pull the item away from the finger.
    if (auto* tween = GetNode().GetComponent<TweenPosition>()) tween->SetEnabled(false);
    if (auto* spring = GetNode().GetComponent<SpringPosition>()) spring->SetEnabled(false);
    UITools::MarkParentAsChanged(&GetNode());
    // Lets the items left behind close the gap.
    LayOutHome();
}

void UIDragDropItem::OnDrag(engine::Vector2 delta) {
    if (!isDragging_ || !IsDraggedByCurrentTouch()) return;
    // Turns screen pixels into interface units: with an adjustment of 1.5 a movement of (10, 0)
    // becomes (15, 0). Without a root the pixels count as they are.
    OnDragMoved(root_ ? delta * root_->pixelSizeAdjustment() : delta);
}

void UIDragDropItem::OnDragMoved(engine::Vector2 delta) {
    Transform& own = GetTransform();
    own.SetLocalPosition(own.LocalPosition() + own.InverseTransformDirection({delta.x, delta.y, 0}));
}

void UIDragDropItem::OnDragEnd() {
    if (IsDraggedByCurrentTouch()) EndDrag(UICamera::hoveredObject());
}

void UIDragDropItem::EndDrag(Node* surface) {
    // The flag falls before OnDropped runs. If destroying or moving the item disables it, the
    // EndDrag in OnDisable finds nothing left to do.
    if (std::exchange(isDragging_, false)) OnDropped(surface);
}

// ---- The drop ----

engine::Transform* UIDragDropItem::FindNewHome(Node* surface) const {
    // Climbs from what was hit, so a drop on an item inside a container finds that container. A
    // null surface gives no home.
    for (Transform* above = surface ? &surface->GetTransform() : nullptr; above; above = above->Parent()) {
        const auto* container = above->GetNode().GetComponent<UIDragDropContainer>();
        if (!container) continue;
        Transform* home = container->reparentTarget ? container->reparentTarget.Get() : above;
        // A home inside the dragged item would make it its own ancestor, so the climb goes on past
        // it.
        if (!home->IsChildOf(GetTransform())) return home;
    }
    return nullptr;
}

void UIDragDropItem::OnDropped(Node* surface) {
    Transform& own = GetTransform();
    Transform* newHome = cloneOnDrag ? nullptr : FindNewHome(surface);
    // True only if there was a parent and it has been destroyed during the drag. An item that
    // never had one isn't homeless and goes back to the top level.
    const bool isHomeless = !newHome && homeParent_.WasSet() && !homeParent_;
    if (cloneOnDrag || isHomeless) {
        UITools::Destroy(&GetNode());
        return OnDragFinished();
    }
    // These still name the list that the item came from, and it may now lie in another.
    for (auto* scroller : GetNode().GetComponentsInChildren<UIDragScrollView>(true)) scroller->scrollView = nullptr;
    SetTouchable(true);
    own.SetParent(newHome ? newHome : homeParent_.Get());
    if (newHome) own.SetLocalPosition({own.LocalPosition().x, own.LocalPosition().y, 0});
    // FindHome reads homeParent_, so this comes first. The layout below then reaches the new grid
    // or table.
    homeParent_ = own.Parent();
    FindHome();
    // The finger's last events shall not scroll yet.
    if (itemDragScrollView_) StartRoutine(ScrollAgain());
    UITools::MarkParentAsChanged(&GetNode());
    LayOutHome();
    OnDragFinished();
}

engine::Routine UIDragDropItem::ScrollAgain() {
    co_await engine::NextFrame();
    EnableDragScrollView();
}

void UIDragDropItem::EnableDragScrollView() {
    if (itemDragScrollView_) itemDragScrollView_->SetEnabled(true);
}

void UIDragDropItem::OnDragFinished() {
    std::erase(draggedItems, engine::Handle<UIDragDropItem>(this));
}

void UIDragDropItem::SetTouchable(bool touchable) {
    // A button goes first and decides itself what being disabled means; the collider is switched
    // only without one.
    if (itemButton_)
        itemButton_->SetIsEnabled(touchable);
    else if (collider_)
        collider_->SetEnabled(touchable);
}

void UIDragDropItem::FindHome() {
    // Without a parent both handles become null, and LayOutHome does nothing.
    const Node* home = homeParent_ ? &homeParent_->GetNode() : nullptr;
    parentGrid_ = home ? home->GetComponentInParent<UIGrid>() : nullptr;
    parentTable_ = home ? home->GetComponentInParent<UITable>() : nullptr;
}

void UIDragDropItem::LayOutHome() {
    if (parentTable_) parentTable_->SetRepositionNow(true);
    if (parentGrid_) parentGrid_->SetRepositionNow(true);
}

// ---- Where things are dropped, and where they travel ----

ENGINE_DEFINE(UIDragDropContainer, StreamDataBehaviour,
              "Tessark.CommonSystem.UICommon.Interaction.UIDragDropContainer") {
    type.Stored("reparentTarget", &UIDragDropContainer::reparentTarget);
}

void UIDragDropContainer::Start() {
    // FindNewHome falls back to the same transform, so a drop before Start ends in the same place.
    if (!reparentTarget) reparentTarget = &GetTransform();
}

ENGINE_DEFINE(UIDragDropRoot, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Interaction.UIDragDropRoot") {}

void UIDragDropRoot::OnEnable() {
    // The root enabled last is the one in use.
    root = &GetTransform();
}

void UIDragDropRoot::OnDisable() {
    // If A and then B were enabled, disabling A leaves B in place.
    if (root == &GetTransform()) root = nullptr;
}

}  // namespace ui
