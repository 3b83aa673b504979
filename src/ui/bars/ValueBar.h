#pragma once

#include <string>

namespace ui {

class UISprite;

/// A sprite that shows a part of a value: by its fill where it is a filled one, or else by its width.
class ValueBar {
public:
    /// Borrows the sprite. `fullWidth` is that of the whole value.
    ValueBar(UISprite& sprite, int fullWidth) : sprite_(sprite), fullWidth_(fullWidth) {}

    bool IsFilled() const;
    /// What it shows, and what it would show for a share from 0 to 1: a part of 1, or whole units.
    float Amount() const;
    float AmountFor(float share) const;
    float Full() const { return AmountFor(1); }
    void SetAmount(float amount);
    void Show(bool isShown);
    /// A share of 0 hides it.
    void ShowShare(float share);

private:
    UISprite& sprite_;
    int fullWidth_;
};

/// An amount on its way to another one, while the game may stand still.
class ValueMotion {
public:
    void Start(float from, float to, float seconds) { Start(from, to, seconds, to - from); }
    /// So much in that time, up to the end.
    void Start(float from, float to, float seconds, float change);
    void Stop() { isMoving_ = false; }
    bool IsMoving() const { return isMoving_; }
    /// By the time since the last call. Gives where it is now.
    float Advance();

private:
    float now_ = 0, to_ = 0, perSecond_ = 0;
    double time_ = 0;
    bool isMoving_ = false;
};

/// "40%" from a value and its maximum, with the percentage's power of ten.
std::string PercentText(double value, double max, int decimalDigits);
/// 0 to 1; a value of 0 has no part in any maximum.
float ShareOf(double value, double max);

}  // namespace ui
