/*
 * Lets bars treat filled sprites and sprites of changing width alike: a share becomes an amount,
 * and `ValueMotion` carries an amount along in real time.
 */
#include "ui/bars/ValueBar.h"

#include <algorithm>
#include <cmath>

#include "core/device/CommonUtil.h"
#include "engine/scene/Node.h"
#include "engine/strings/Convert.h"
#include "ui/event/RealTime.h"
#include "ui/sprite/UISprite.h"

namespace ui {

bool ValueBar::IsFilled() const {
    return sprite_.spriteType() == SpriteType::eFilled;
}

float ValueBar::Amount() const {
    return IsFilled() ? sprite_.fillAmount() : static_cast<float>(sprite_.width());
}

float ValueBar::AmountFor(float share) const {
    // Widths are whole units, cut and not rounded: half of 75 gives 37.
    return IsFilled() ? share : std::trunc(share * static_cast<float>(fullWidth_));
}

void ValueBar::SetAmount(float amount) {
    if (IsFilled())
        sprite_.SetFillAmount(amount);
    else
        sprite_.SetWidth(engine::Saturate<int>(amount));
}

void ValueBar::Show(bool isShown) {
    sprite_.GetNode().SetActive(isShown);
}

void ValueBar::ShowShare(float share) {
    Show(share > 0);
    SetAmount(AmountFor(share));
}

void ValueMotion::Start(float from, float to, float seconds, float change) {
    constexpr float kShortest = 0.001f;
    now_ = from;
    to_ = to;
    // The speed is fixed here: a change of 80 in 0.8 seconds makes 100 a second, so 0.3 seconds
    // after starting at 20 it stands at 50.
    perSecond_ = change / std::max(seconds, kShortest);
    time_ = RealTime::time();
    isMoving_ = true;
}

float ValueMotion::Advance() {
    const double time = RealTime::time();
    now_ += perSecond_ * static_cast<float>(time - std::exchange(time_, time));
    // The sign of the speed tells on which side of the end the amount is still on its way.
    if (perSecond_ < 0 ? now_ > to_ : now_ < to_) return now_;
    isMoving_ = false;
    return now_ = to_;
}

std::string PercentText(double value, double max, int decimalDigits) {
    // A maximum of 0 gives 0%. Halves go to the even number: 1 of 8 with 2 digits is 12.5, so
    // "12%".
    const auto part = static_cast<double>(static_cast<float>(max == 0 ? 0 : value / max) *
                                          static_cast<float>(std::pow(10, decimalDigits)));
    return engine::ToText(core::CommonUtil::RoundHalfEven(part, 0)) + "%";
}

float ShareOf(double value, double max) {
    if (value <= 0) return 0;
    // Comparing first avoids a division by 0: a positive value with a maximum of 0 counts as full.
    return max <= value ? 1 : engine::Clamp01(static_cast<float>(value / max));
}

}  // namespace ui
