/*
 * Answers whether a pointer is the interface's or the world's, from static state that all cameras
 * share. Pressed and hovered nodes in the pointer states give one half of the answer, the flags in
 * isFingerOverUI_ the other. A finger that has lifted waits in released_ and keeps its flag until
 * ForgetReleased runs at the start of the next handling, so scripts can still ask about it in the
 * frame of its release.
 */
#include "ui/input/Pointers.h"

#include <algorithm>

#include "core/input/TouchManager.h"
#include "ui/event/RealTime.h"
#include "ui/input/UICamera.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIRoot.h"
#include "ui/widget/UIView.h"

namespace ui {

// ---- Is a finger the interface's or the world's? ----

template <class F>
int Pointers::Count(F&& test) {
    auto count = [&](const TouchPtr& touch) { return test(*touch) ? 1 : 0; };
    int sum = count(controller);
    for (const TouchPtr& mouse : mouse_) sum += count(mouse);
    for (const ActiveTouch& active : active_) sum += count(active.state);
    return sum;
}

// A press that hits nothing lands on fallThrough, which may be a UIRoot itself, so that node is
// taken out to leave such presses to the world.
bool Pointers::IsPartOfUI(const engine::Node* object) {
    return object && UICamera::fallThrough != object && object->GetComponentInParent<UIRoot>(true);
}

bool TouchState::isOverUI() const {
    return Pointers::IsPartOfUI(current.Get());
}

float TouchState::deltaTime() const {
    return static_cast<float>(RealTime::time() - pressStartTime);
}

bool Pointers::isOverUI() {
    // While an event is told, its own pointer decides alone, whatever the others hold.
    if (currentTouch) return currentTouch->isOverUI();
    if (isOverUI_) return true;
    return HoldsAnything();
}

bool Pointers::uiHasFocus() {
    if (Focus::inputHasFocus()) return true;
    // Leaves out isOverUI_, so a finger's flag alone gives no focus.
    return currentTouch ? currentTouch->isOverUI() : HoldsAnything();
}

bool Pointers::HoldsAnything() {
    // A mouse button counts by hovering alone; fingers and the controller must be pressing a node
    // of the interface.
    return std::ranges::any_of(mouse_, [](const TouchPtr& mouse) { return mouse->isOverUI(); }) ||
           Count([](const TouchState& touch) { return touch.isPressing && IsPartOfUI(touch.pressedObject.Get()); }) > 0;
}

bool Pointers::IsOverUIFinger(int fingerId) {
    // Keeps the index within the eight flags.
    if (fingerId < 0 || fingerId >= kFingers) return false;
    if (isFingerOverUI_[static_cast<std::size_t>(fingerId)]) return true;
    return std::ranges::any_of(active_, [&](const ActiveTouch& active) {
        return active.state->fingerId == fingerId && IsPartOfUI(active.state->pressedObject.Get());
    });
}

int Pointers::touchCount() {
    return Count([](const TouchState& touch) { return static_cast<bool>(touch.pressedObject); });
}

int Pointers::dragCount() {
    return Count([](const TouchState& touch) { return static_cast<bool>(touch.draggedObject); });
}

bool Pointers::IsObjectPressed(const engine::Node* object) {
    return object && Count([&](const TouchState& touch) { return touch.pressedObject == object; }) > 0;
}

// ---- All pointers ----

TouchPtr Pointers::GetMouseState(int button) {
    return button >= 0 && button < 3 ? mouse_[static_cast<std::size_t>(button)] : nullptr;
}

TouchPtr Pointers::GetTouch(int id, bool createIfMissing) {
    // Turns -1, -2 and -3 into buttons 0, 1 and 2. kNoPointer becomes 99 and so gives null.
    if (id < 0) return GetMouseState(-id - 1);
    const auto found = std::ranges::find(active_, id, &ActiveTouch::id);
    if (found != active_.end()) return found->state;
    if (!createIfMissing) return nullptr;
    auto state = std::make_shared<TouchState>();
    state->pressStartTime = RealTime::time();
    active_.push_back({id, state});
    return state;
}

void Pointers::RemoveTouch(int id) {
    const auto found = std::ranges::find(active_, id, &ActiveTouch::id);
    // Drops the list's share of the state; a TouchPtr held elsewhere stays valid. Don't call it
    // while looping over active_, since erasing moves the entries.
    if (found != active_.end()) active_.erase(found);
}

engine::Vector2 Pointers::lastEventPosition() {
    // A controller has no position of its own, so the centre of the hovered widget stands in for
    // it.
    const engine::Node* hovered =
        Keys::currentScheme() == ControlScheme::eController ? Focus::hoveredObject() : nullptr;
    const engine::Camera* camera = hovered ? UITools::FindCameraForLayer(hovered->layer) : nullptr;
    if (!camera) return lastEventPosition_;
    const engine::Vector3 place =
        camera->WorldToScreenPoint(UIMath::CalculateWorldWidgetBounds(&hovered->GetTransform()).center);
    return {place.x, place.y};
}

engine::Ray Pointers::currentRay() {
    const engine::Handle<engine::Camera> camera = UICamera::currentCamera;
    if (!camera || !currentTouch) return {{}, {}};
    return camera->ScreenPointToRay({currentTouch->pos.x, currentTouch->pos.y, 0});
}

void Pointers::ForgetReleased() {
    if (released_.empty()) return;
    const core::TouchManager* touches = core::TouchManager::Instance;
    // With no touch left at all, flags of fingers that never reached released_ go too.
    if (touches && !touches->IsAnyTouchDown())
        isFingerOverUI_.fill(false);
    else
        for (int finger : released_) isFingerOverUI_[static_cast<std::size_t>(finger)] = false;
    isOverUI_ = std::ranges::count(isFingerOverUI_, true) != 0;
    released_.clear();
}

}  // namespace ui
