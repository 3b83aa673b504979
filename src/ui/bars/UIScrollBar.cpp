/*
 * Gives a slider a handle whose length is `mSize`, and keeps that handle within the track. Drawing
 * shortens the way of the handle's middle by half its length at each end, and touches are read
 * back over the same way, so the two calculations must stay in step.
 */
#include "ui/bars/UIScrollBar.h"

#include "core/math/MathEx.h"
#include "engine/scene/Node.h"
#include "ui/event/UIEventListener.h"
#include "ui/event/UITools.h"
#include "ui/widget/UIWidget.h"

namespace ui {

using core::MathEx::LerpClamped;

ENGINE_DEFINE(UIScrollBar, UISlider, "Tessark.CommonSystem.UICommon.Interaction.UIScrollBar") {
    type.Stored("mSize", &UIScrollBar::mSize)
        .Stored("mScroll", &UIScrollBar::mScroll)
        .Stored("mDir", &UIScrollBar::mDir);
}

void UIScrollBar::UpgradeLegacySettings() {
    if (mDir == ScrollBarDirection::eUpgraded) return;
    using enum ProgressFillDirection;
    value_ = mScroll;
    if (mDir == ScrollBarDirection::eHorizontal)
        fill_ = mInverted ? eRightToLeft : eLeftToRight;
    else
        fill_ = mInverted ? eBottomToTop : eTopToBottom;
    mDir = ScrollBarDirection::eUpgraded;
}

void UIScrollBar::AfterStart() {
    UISlider::AfterStart();
    if (!foreground_ || &foreground_->GetNode() == &GetNode() || !FindCollider(&foreground_->GetNode())) return;
    handle_ = ListenToThumb(foreground_->GetNode());
    foreground_->autoResizeBoxCollider = true;
}

void UIScrollBar::OnDestroy() {
    UISlider::OnDestroy();
    StopListening(handle_.Get());
}

void UIScrollBar::SetBarSize(float size) {
    size = engine::Clamp01(size);
    if (size == mSize) return;
    // Marked before telling, so that an inactive bar, which returns below, is drawn by its next
    // `Update`.
    SetDirty();
    mSize = size;
    if (!UITools::GetActive(this) || (!current && !TellOfChange())) return;
    ForceUpdate();
}

float UIScrollBar::LocalPointToValue(Vector2 point) const {
    if (!foreground_) return UISlider::LocalPointToValue(point);
    const FourPoints corners = foreground_->GetLocalCorners();
    const float first = isHorizontal() ? corners[0].x : corners[0].y;
    const float last = isHorizontal() ? corners[2].x : corners[2].y;
    // With corners at 0 and 100 and a size of 0.2, the middle runs from 10 to 90. A point at 30
    // gives 20 / 80, so 0.25.
    const float half = engine::Clamp01(mSize) / 2;
    const float from = LerpClamped(first, last, half), to = LerpClamped(first, last, 1 - half);
    // A handle of size 1 has no way to go, so the value stays.
    if (to == from) return Value();
    const float place = isHorizontal() ? point.x : point.y;
    return (isInverted() ? to - place : place - from) / (to - from);
}

void UIScrollBar::ForceUpdate() {
    if (!foreground_) return UISlider::ForceUpdate();
    SetDirty(false);
    // With a size of 0.2, a value of 0.25 puts the middle at 0.3 and draws 0.2 to 0.4, or 0.6 to
    // 0.8 when inverted.
    const float half = engine::Clamp01(mSize) / 2, middle = LerpClamped(half, 1 - half, Value());
    const float from = isInverted() ? 1 - (middle + half) : middle - half;
    const float to = isInverted() ? 1 - (middle - half) : middle + half;
    foreground_->SetDrawRegion(isHorizontal() ? engine::Vector4{from, 0, to, 1} : engine::Vector4{0, from, 1, to});
    if (!thumb) return;
    const engine::Vector4 drawn = foreground_->GetDrawingDimensions();
    PlaceThumb(foreground_->GetTransform().TransformPoint({(drawn.x + drawn.z) / 2, (drawn.y + drawn.w) / 2, 0}));
}

}  // namespace ui
