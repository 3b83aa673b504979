/*
 * Prints a label through PrintThreeColor, after LoadSettings has handed the middle colour to
 * TextLayout. isRectRender is switched off at the start and again after the base has handled a
 * gradient change, so the base can't leave it on.
 */
#include "ui/label/UIComplexLabel.h"

namespace ui {

ENGINE_DEFINE(UIComplexLabel, UILabel, "Tessark.CommonSystem.UICommon.UI.UIComplexLabel") {
    type.Stored("mGradientMiddle", &UIComplexLabel::mGradientMiddle);
}

void UIComplexLabel::SetApplyGradient(bool on) {
    UILabel::SetApplyGradient(on);
    isRectRender = false;
}

void UIComplexLabel::OnStartRect() {
    isRectRender = false;
    UILabel::OnStartRect();
}

void UIComplexLabel::LoadSettings() {
    TextLayout::gradientMiddle = mGradientMiddle;
    UILabel::LoadSettings();
}

void UIComplexLabel::Print(std::u16string_view text, UIGeometry& geometry) {
    TextLayout::PrintThreeColor(text, {geometry.verts, &geometry.uvs, &geometry.colors}, multiplyColor_);
}

}  // namespace ui
