/*
 * Maps values to a bar through stages of unequal weight and animates one or two sprites to the
 * result. F_SetValue stores a target and starts the first bar; when that arrives, Update starts
 * the second, and when that arrives too, Commit makes the target the current value. The label and
 * m_CurVal therefore change at the end of the motion. Both bars share one ValueMotion, with
 * movesSecond_ telling whose turn it is.
 */
#include "ui/bars/MyUIIrregularSlider.h"

#include <cmath>

#include "engine/scene/Node.h"
#include "engine/strings/Convert.h"
#include "ui/label/UILabel.h"
#include "ui/sprite/UISprite.h"

namespace ui {

ENGINE_DEFINE(MyUIIrregularSlider, StreamDataBehaviour, "UIExtend.List.MyUIIrregularSlider") {
    type.Stored("progressType", &MyUIIrregularSlider::progressType)
        .Stored("firstBG", &MyUIIrregularSlider::firstBG)
        .Stored("secondBG", &MyUIIrregularSlider::secondBG)
        .Stored("m_lblText", &MyUIIrregularSlider::m_lblText)
        .Stored("m_GrowTime", &MyUIIrregularSlider::m_GrowTime)
        .Stored("cursor", &MyUIIrregularSlider::cursor)
        .Stored("cursor_offset", &MyUIIrregularSlider::cursor_offset)
        .Stored("isNeedSecondBg", &MyUIIrregularSlider::isNeedSecondBg)
        .Stored("decimalDigits", &MyUIIrregularSlider::decimalDigits)
        .Stored("isAutoClear", &MyUIIrregularSlider::isAutoClear)
        .Stored("m_ImgBaseWidth", &MyUIIrregularSlider::m_ImgBaseWidth)
        .Stored("m_SecondImgBaseWidth", &MyUIIrregularSlider::m_SecondImgBaseWidth);
}

// ---- Stages ----

void MyUIIrregularSlider::SetStageNum(std::vector<double> stageValues, std::vector<double> stageRatios, double maxVal) {
    // The last stage has to end at the maximum: {100} with a maximum of 300 becomes {100, 300}.
    if (stageValues.empty() || stageValues.back() != maxVal) stageValues.push_back(maxVal);
    if (stageRatios.empty()) stageRatios.push_back(1);
    stageValues_ = std::move(stageValues);
    stageRatios_ = std::move(stageRatios);
    maxVal_ = maxVal;
}

// With stages {100, 300} and parts {0.5, 0.5}, 200 gives 0.5 + 0.5 * 100 / 200 = 0.75. The
// division is never by zero, as end > value >= begin. Before SetStageNum the result is 0.
float MyUIIrregularSlider::ValueToFill(double value) const {
    if (value <= 0) return 0;
    double fill = 0, begin = 0;
    for (std::size_t i = 0; i < stageValues_.size() && i < stageRatios_.size(); ++i) {
        const double end = stageValues_[i];
        if (end > value) {
            fill += stageRatios_[i] * (value - begin) / (end - begin);
            break;
        }
        fill += stageRatios_[i];
        begin = end;
    }
    return engine::Clamp01(static_cast<float>(fill));
}

// ---- Values ----

void MyUIIrregularSlider::F_SetValueEx(double value, double extra) {
    motion_.Stop();
    if (firstBG) First().ShowShare(ValueToFill(value));
    if (HasSecondBar(extra))
        Second().ShowShare(PlaceSecondBar(value, extra));
    else if (secondBG)
        Second().Show(false);
    m_CurVal = value;
    extraVal_ = extra;
    ShowValue();
}

void MyUIIrregularSlider::F_SetValue(double value, double extra) {
    // m_CurVal is still the value before the running change, so the bar goes back there, with the
    // new extra shown at once, and the new change starts from it.
    if (motion_.IsMoving()) F_SetValueEx(m_CurVal, extra);
    if (!firstBG || maxVal_ == 0) return F_SetValueEx(value, extra);
    if (value == m_CurVal && extra == extraVal_) return;
    targetVal_ = value;
    targetExtra_ = extra;
    value == m_CurVal ? MoveSecondBar() : MoveFirstBar();
}

void MyUIIrregularSlider::MoveFirstBar() {
    ValueBar bar = First();
    const float amount = bar.AmountFor(ValueToFill(targetVal_));
    // A filled bar starts again from empty, and the second one is emptied with it. Half the time
    // for each of two filled bars adds up to m_GrowTime.
    if (bar.IsFilled()) {
        bar.SetAmount(0);
        if (secondBG) Second().SetAmount(0);
    }
    bar.Show(true);
    movesSecond_ = false;
    motion_.Start(bar.Amount(), amount, bar.IsFilled() ? m_GrowTime / 2 : m_GrowTime);
}

void MyUIIrregularSlider::MoveSecondBar() {
    if (!HasSecondBar(targetExtra_)) return Commit();
    ValueBar bar = Second();
    const float amount = bar.AmountFor(PlaceSecondBar(targetVal_, targetExtra_));
    // One that wasn't there yet grows from nothing.
    if (bar.IsFilled() || extraVal_ == 0) bar.SetAmount(0);
    bar.Show(true);
    movesSecond_ = true;
    motion_.Start(bar.Amount(), amount, bar.IsFilled() ? m_GrowTime / 2 : m_GrowTime);
}

// Moves the sprite and needs secondBG, so callers ask HasSecondBar first.
float MyUIIrregularSlider::PlaceSecondBar(double value, double extra) {
    const float first = ValueToFill(value);
    engine::Transform& transform = secondBG->GetTransform();
    engine::Vector3 place = transform.LocalPosition();
    const float start = firstBG ? firstBG->GetTransform().LocalPosition().x : 0;
    // Start 10, share 0.75 and width 201 give 160.75, cut to 160, then 159: one unit back from the
    // cut end.
    place.x = std::trunc(start + first * static_cast<float>(V_ImgBaseWidth())) - 1;
    transform.SetLocalPosition(place);
    // The difference of two fills, so that an extra that crosses a stage end is weighted right:
    // 200 and 50 in the stages above give 0.875 - 0.75 = 0.125. A negative extra gives 0.
    return engine::Clamp01(ValueToFill(value + extra) - first);
}

void MyUIIrregularSlider::Update() {
    if (!motion_.IsMoving()) return;
    const float amount = motion_.Advance();
    if (UISprite* sprite = movesSecond_ ? secondBG.Get() : firstBG.Get()) ValueBar(*sprite, 0).SetAmount(amount);
    // MoveSecondBar commits by itself when there is no second bar to move.
    if (!motion_.IsMoving()) movesSecond_ ? Commit() : MoveSecondBar();
}

void MyUIIrregularSlider::Commit() {
    F_SetValueEx(targetVal_, targetExtra_);
    // Empties the sprites and leaves m_CurVal and the label at the value reached.
    if (!isAutoClear) return;
    auto clear = [](ValueBar bar) {
        if (!bar.IsFilled() && bar.Amount() == bar.Full()) bar.SetAmount(0);
    };
    if (firstBG) clear(First());
    if (secondBG) clear(Second());
}

void MyUIIrregularSlider::ShowValue() {
    if (!m_lblText) return;
    const double value = m_CurVal + extraVal_;
    if (progressType == 1) m_lblText->SetText(PercentText(value, maxVal_, decimalDigits));
    if (progressType == 0) m_lblText->SetText(engine::ToText(value) + "/" + engine::ToText(maxVal_));
}

int MyUIIrregularSlider::V_ImgBaseWidth() {
    // 0 stands for not measured yet. First() asks for the width before the bar is resized, so the
    // full width is what gets kept.
    if (m_ImgBaseWidth == 0 && firstBG) m_ImgBaseWidth = engine::Saturate<int>(firstBG->GetLocalSize().x);
    return m_ImgBaseWidth;
}

int MyUIIrregularSlider::V_SecondImgBaseWidth() {
    if (m_SecondImgBaseWidth == 0 && secondBG) m_SecondImgBaseWidth = engine::Saturate<int>(secondBG->GetLocalSize().x);
    return m_SecondImgBaseWidth;
}

}  // namespace ui
