/*
 * Adds a middle colour to a label's gradient; SetGradientMiddle goes through ChangeGradient and so
 * redraws where the gradient is on, while writing to the public field alone redraws nothing.
 */
#pragma once

#include "ui/label/UILabel.h"

namespace ui {

/// A label with a gradient of three colours.
class UIComplexLabel : public UILabel {
    ENGINE_TYPE(UIComplexLabel);

public:
    engine::Color mGradientMiddle{0.35f, 0.35f, 0.35f, 1};

    engine::Color gradientMiddle() const { return mGradientMiddle; }
    void SetGradientMiddle(engine::Color color) { ChangeGradient(mGradientMiddle, color); }
    void SetApplyGradient(bool on) override;

protected:
    void Print(std::u16string_view text, UIGeometry& geometry) override;
    void LoadSettings() override;
    void OnStartRect() override;
    float PrintedAlpha() const override { return finalAlpha; }
};

}  // namespace ui
