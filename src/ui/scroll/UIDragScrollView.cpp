/*
 * Hands the presses, drags, wheel turns and pans of a node on to a scroll view. Start finds the
 * view, OnPress may settle on another, and the other messages pass only where MayScroll allows it.
 * scrollView is the view in use and driven_ the one adopted last; a difference between them shows
 * that somebody has set a new one. Disabling can close a press that is still open, through
 * Release.
 */
#include "ui/scroll/UIDragScrollView.h"

#include "engine/scene/Node.h"
#include "ui/event/UITools.h"
#include "ui/scroll/UIScrollView.h"
#include "ui/scroll/UIWrapContent.h"

namespace ui {
namespace {

template <class T>
void DescribeDragger(engine::Describe<T>& type) {
    type.Stored("scrollView", &T::scrollView)
        .Stored("draggablePanel", &T::draggablePanel)
        .Method("OnPress", &T::OnPress)
        .Method("OnDrag", &T::OnDrag)
        .Method("OnScroll", &T::OnScroll)
        .Method("OnPan", &T::OnPan);
}

}  // namespace

ENGINE_DEFINE(UIDragScrollView, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Interaction.UIDragScrollView") {
    DescribeDragger(type);
}
ENGINE_DEFINE(MyUIDragScrollView, StreamDataBehaviour, "UIExtend.List.MyUIDragScrollView") {
    DescribeDragger(type);
}

// ---- Finding the view ----

void ScrollDragger::Start() {
    AdoptLegacyPanel();
    mStarted = true;
    LocateScrollView();
}

void ScrollDragger::AdoptLegacyPanel() {
    // A view that is already set wins. The old field is emptied, so a later call changes nothing.
    if (!scrollView && draggablePanel) scrollView = std::exchange(draggablePanel, nullptr);
}

void ScrollDragger::LocateScrollView() {
    const engine::Handle<UIScrollView> above = GetNode().GetComponentInParent<UIScrollView>();
    // A set view that is also the nearest one above counts as found, and is looked for again after
    // presses. Any other set view stays.
    if (!scrollView || mAutoFind || scrollView == above) {
        scrollView = above;
        mAutoFind = true;
    }
    driven_ = scrollView;
}

// ---- Input ----

void ScrollDragger::OnPress(bool isPressed) {
    isPressed_ = isPressed;
    // Somebody has set another view since the last search, so it is taken over and the searching
    // ends.
    if (mAutoFind && driven_ != scrollView) {
        driven_ = scrollView;
        mAutoFind = false;
    }
    if (!scrollView || !UITools::GetActive(this)) return;
    scrollView->Press(isPressed);
    // Searched only after the release was passed on, so that the view that got the press also gets
    // its end.
    if (!isPressed && mAutoFind) driven_ = scrollView = GetNode().GetComponentInParent<UIScrollView>();
}

void ScrollDragger::OnDrag(engine::Vector2 /*delta*/) {
    if (scrollView && MayScroll()) scrollView->Drag();
}

void ScrollDragger::OnScroll(float delta) {
    if (scrollView && MayScroll()) scrollView->Scroll(delta);
}

void ScrollDragger::OnPan(engine::Vector2 delta) {
    if (scrollView && MayScroll()) scrollView->OnPan(delta);
}

void ScrollDragger::Release() {
    // After an ordinary release the flag is down already, and the view isn't told twice.
    if (!std::exchange(isPressed_, false) || !driven_) return;
    driven_->Press(false);
    driven_ = nullptr;
}

// ---- The two kinds ----

void UIDragScrollView::OnEnable() {
    AdoptLegacyPanel();
    // Before Start there is nothing to do, as Start searches by itself.
    if (mStarted && (mAutoFind || !driven_)) LocateScrollView();
}

void UIDragScrollView::OnDisable() {
    // The items of an endless list come and go while it is dragged.
    if (driven_ && !driven_->GetNode().GetComponentInChildren<UIWrapContent>()) Release();
}

bool UIDragScrollView::MayScroll() const {
    return UITools::GetActive(this);
}

bool MyUIDragScrollView::MayScroll() const {
    return UITools::IsActive(&GetNode());
}

}  // namespace ui
