/*
 * Shows a value against a maximum on one sprite, with a label, a cursor and an effect that follow
 * its end. F_SetValue lets Change pick by m_Dir between a jump and a motion, and Update carries
 * the motion on. Unlike the bar, curVal_, maxVal_ and the label take the new value at once, so
 * during a motion they are ahead of the picture. Without m_FG, setting a value does nothing and is
 * not remembered.
 */
#include "ui/bars/MyUISlider.h"

#include "core/device/CommonUtil.h"
#include "engine/scene/Node.h"
#include "engine/strings/Convert.h"
#include "ui/label/UILabel.h"
#include "ui/sprite/UISprite.h"

namespace ui {

using engine::Saturate;

ENGINE_DEFINE(MyUISlider, StreamDataBehaviour, "UIExtend.List.MyUISlider") {
    type.Stored("progressType", &MyUISlider::progressType)
        .Stored("decimalDigits", &MyUISlider::decimalDigits)
        .Stored("m_FG", &MyUISlider::m_FG)
        .Stored("m_BG", &MyUISlider::m_BG)
        .Stored("m_Dir", &MyUISlider::m_Dir)
        .Stored("m_lblText", &MyUISlider::m_lblText)
        .Stored("effectTrans", &MyUISlider::effectTrans)
        .Stored("effectTransStartX", &MyUISlider::effectTransStartX)
        .Stored("m_GrowTime", &MyUISlider::m_GrowTime)
        .Stored("cursor", &MyUISlider::cursor)
        .Stored("cursor_offset", &MyUISlider::cursor_offset)
        .Stored("isAutoClear", &MyUISlider::isAutoClear)
        .Stored("m_ImgBaseWidth", &MyUISlider::m_ImgBaseWidth)
        .Method("SetFull", &MyUISlider::SetFull)
        .Method("ClearInfo", &MyUISlider::ClearInfo)
        .Method("ClearData", &MyUISlider::ClearData);
}

// ---- Values ----

void MyUISlider::F_SetValueEx(double value, double max) {
    if (!m_FG) return;
    motion_.Stop();
    Bar().ShowShare(ShareOf(value, max));
    maxVal_ = max;
    curVal_ = value;
    ShowValue();
}

void MyUISlider::F_SetValue(double value, double max) {
    if (!m_FG) return;
    // curVal_ and maxVal_ already hold the target of the running motion, so this jumps to its end
    // before the next one starts.
    if (motion_.IsMoving()) F_SetValueEx(curVal_, maxVal_);
    if (maxVal_ != 0 && max == maxVal_ && value == curVal_) return;
    m_W1 = Saturate<int>(max == 0 ? 0 : V_ImgBaseWidth() * value / max);
    // With no maximum known, as after ClearInfo, there is nothing to grow from and the bar jumps.
    if (maxVal_ == 0)
        Bar().ShowShare(ShareOf(value, max));
    else
        Change(value, max);
    // Set after Change, which compares the new pair with the old one.
    maxVal_ = max;
    curVal_ = value;
    ShowValue();
}

// Mode 0 jumps, 1 moves both ways and hides the bar below zero, 2 fills up and starts over when
// the maximum rises, 3 moves both ways. Another mode leaves the bar as it is, while the label
// still changes.
void MyUISlider::Change(double value, double max) {
    ValueBar bar = Bar();
    const float amount = bar.AmountFor(ShareOf(value, max));
    const bool isLower = value <= curVal_;
    switch (m_Dir) {
        case 0:
            return bar.ShowShare(ShareOf(value, max));
        case 1:
            bar.Show(value >= 0);
            if (value >= 0) MoveTo(bar, amount);
            return;
        case 2:
            if (max > maxVal_) return MoveToFull(bar, amount);
            if (amount <= 0) return bar.ShowShare(0);
            bar.Show(true);
            return CatchUp(bar, amount);
        case 3:
            bar.Show(true);
            return isLower ? MoveTo(bar, amount) : CatchUp(bar, amount);
        default:
            return;
    }
}

// ---- Growing ----

void MyUISlider::MoveTo(ValueBar bar, float amount) {
    // A motion to full that F_SetValueEx has stopped leaves its refill_ behind; without this line
    // it would run after the new motion.
    refill_ = -1;
    const float from = bar.Amount();
    // A filled bar only grows, and at a speed that would take it there from nothing.
    motion_.Start(from, amount, m_GrowTime, bar.IsFilled() ? amount : amount - from);
}

void MyUISlider::CatchUp(ValueBar bar, float amount) {
    // A drop is shown at once; only a rise is animated.
    if (bar.Amount() > amount) return bar.SetAmount(amount);
    MoveTo(bar, amount);
}

// For a level gained: from 90 of 100 to 30 of 200 the bar grows to its end, empties, then grows to
// 0.15. The halves add up to m_GrowTime.
void MyUISlider::MoveToFull(ValueBar bar, float amount) {
    refill_ = amount;
    motion_.Start(bar.Amount(), bar.Full(), m_GrowTime / 2);
}

void MyUISlider::Update() {
    if (!motion_.IsMoving() || !m_FG) return;
    ValueBar bar = Bar();
    bar.SetAmount(motion_.Advance());
    // Comes before PlaceMarks, since it can empty the bar and the marks have to follow.
    if (!motion_.IsMoving()) FinishMotion(bar);
    PlaceMarks();
}

void MyUISlider::FinishMotion(ValueBar bar) {
    // Negative means that no second part waits; 0 can't serve for that, as it is a real amount to
    // refill to.
    if (refill_ < 0) {
        if (isAutoClear && !bar.IsFilled() && bar.Amount() == bar.Full()) bar.SetAmount(0);
        return;
    }
    // Taken out here, so that the end of the second part counts as a plain end.
    const float amount = std::exchange(refill_, -1.0f);
    bar.SetAmount(0);
    bar.Show(amount > 0);
    if (amount > 0) motion_.Start(0, amount, m_GrowTime / 2);
}

// ---- What goes with the bar ----

void MyUISlider::ShowValue() {
    if (m_lblText && progressType == 1) m_lblText->SetText(PercentText(curVal_, maxVal_, decimalDigits));
    if (m_lblText && progressType == 0)
        m_lblText->SetText(core::CommonUtil::FormatLargeNumber(curVal_, 1, true) + "/" +
                           core::CommonUtil::FormatLargeNumber(maxVal_, 1, true));
    PlaceMarks();
}

// Uses m_FG unchecked: those who lead here have tested it.
void MyUISlider::PlaceMarks() {
    const engine::Vector3 place = m_FG->GetTransform().LocalPosition();
    if (cursor)
        cursor->GetTransform().SetLocalPosition(
            {place.x + static_cast<float>(m_FG->width() + cursor_offset), place.y, place.z});
    if (!effectTrans) return;
    engine::Vector3 effect = effectTrans->LocalPosition();
    // Kept from the first call, before the effect is moved; measuring later would add each shift
    // to the last. An effect that starts at 0 is read again.
    if (effectTransStartX == 0) effectTransStartX = effect.x;
    const ValueBar bar = Bar();
    // A filled bar's amount is a share, another's is a width: start 20 gives 70 for 0.25 of 200 as
    // well as for 50.
    effect.x = effectTransStartX + bar.Amount() * (bar.IsFilled() ? static_cast<float>(V_ImgBaseWidth()) : 1);
    effectTrans->SetLocalPosition(effect);
}

int MyUISlider::V_ImgBaseWidth() {
    if (m_ImgBaseWidth == 0 && m_FG) m_ImgBaseWidth = Saturate<int>(m_FG->GetLocalSize().x);
    return m_ImgBaseWidth;
}

void MyUISlider::SetV_ImgBaseWidth(int width) {
    m_ImgBaseWidth = width;
    F_SetValueEx(curVal_, maxVal_);  // F_SetValue leaves a value that it knows
}

float MyUISlider::GetFillVal() const {
    return m_FG && m_FG->spriteType() == SpriteType::eFilled ? m_FG->fillAmount() : 1;
}

// Leaves curVal_, maxVal_ and the label as they are.
void MyUISlider::SetFull() {
    if (!m_FG) return;
    motion_.Stop();
    m_FG->SetWidth(V_ImgBaseWidth());
    Bar().Show(true);
}

void MyUISlider::ClearInfo() {
    motion_.Stop();
    // Makes the next F_SetValue draw even a pair that it already knows.
    maxVal_ = 0;
    if (m_FG) Bar().Show(false);
}

namespace {
// A missing sprite has size zero, and SetSize skips it.
engine::Vector2 SizeOf(const UISprite* sprite) {
    return sprite ? engine::Vector2{static_cast<float>(sprite->width()), static_cast<float>(sprite->height())}
                  : engine::Vector2{};
}
void SetSize(UISprite* sprite, float width, float height) {
    if (!sprite) return;
    sprite->SetWidth(Saturate<int>(width));
    sprite->SetHeight(Saturate<int>(height));
}
}  // namespace

engine::Vector2 MyUISlider::GetFgSize() const {
    return SizeOf(m_FG.Get());
}
engine::Vector2 MyUISlider::GetBgSize() const {
    return SizeOf(m_BG.Get());
}
// Sets the sprite alone; the base width from which shares are reckoned stays.
void MyUISlider::SetFgSize(float width, float height) {
    SetSize(m_FG.Get(), width, height);
}
void MyUISlider::SetBgSize(float width, float height) {
    SetSize(m_BG.Get(), width, height);
}

}  // namespace ui
