#pragma once

#include "ui/label/TextWidget.h"

namespace ui {

/// The label of most screens.
///
/// Beside what TextWidget does it has a shadow, an outline or a glow, a gradient, a gray state, and links that light up
/// below the pointer.
class UILabel : public TextWidget {
    ENGINE_TYPE(UILabel);

public:
    int m_nFontId = -1;
    /// For TextModifier::eCustom.
    RareCallback<TextModifierFunc> customModifier;

    static constexpr int s_LableLightSteps = 3;  ///< rings of a glow

    // ---- Look ----

    void SetText(const std::string& text) override;
    TextModifier modifier() const { return modifier_; }
    void SetModifier(TextModifier modifier);
    LabelEffect effectStyle() const { return effectStyle_; }
    void SetEffectStyle(LabelEffect style) { Change(effectStyle_, style, kProcess); }
    engine::Color effectColor() const { return effectColor_; }
    void SetEffectColor(engine::Color color);
    engine::Vector2 effectDistance() const { return effectDistance_; }
    void SetEffectDistance(engine::Vector2 distance) { Change(effectDistance_, distance, kProcess); }
    virtual bool applyGradient() const { return applyGradient_; }
    virtual void SetApplyGradient(bool on) { Change(applyGradient_, on, kRebuild); }
    engine::Color gradientTop() const { return gradientTop_; }
    void SetGradientTop(engine::Color color) { ChangeGradient(gradientTop_, color); }
    engine::Color gradientBottom() const { return gradientBottom_; }
    void SetGradientBottom(engine::Color color) { ChangeGradient(gradientBottom_, color); }
    /// Takes all colour out of the label, and gives it back.
    void SetGray(bool gray);
    /// How many quads stand for each character, but 1 for a glow.
    int quadsPerCharacter() const;
    /// The text and what its effect is made of, one copy behind the other in the geometry.
    int CopiesOfText() const;

    int overflowWidth() const { return overflowWidth_; }
    void SetOverflowWidth(int width) { Change(overflowWidth_, width, kRebuild); }
    bool shrinkToFit() const { return overflow_ == LabelOverflow::eShrinkContent; }
    void SetShrinkToFit(bool on);
    int lineWidth() const { return width(); }
    void SetLineWidth(int width) { SetWidth(width); }
    int lineHeight() const { return height(); }
    void SetLineHeight(int height) { SetHeight(height); }

    /// Prepares TextLayout, so that the caller can measure characters one by one and clear the fonts then. False for a
    /// label that shrinks its text or has no font of the engine's.
    bool PrepareTrueTypeMeasure(std::u16string_view text);

    /// The link under the pointer takes `overLinkColor_` while the pointer stays.
    void OnHover(bool isOver);

protected:
    LabelEffect effectStyle_ = LabelEffect::eNone;
    engine::Color effectColor_{0, 0, 0, 0.5f};
    /// Pixels. For a glow: its width, and how strong it is.
    engine::Vector2 effectDistance_{1, 1};
    bool applyGradient_ = false;
    engine::Color gradientTop_ = engine::kWhite, gradientBottom_{0.7f, 0.7f, 0.7f, 1};
    int overflowWidth_ = 0;  ///< how wide a text gets that resizes the label; 0 without a limit
    TextModifier modifier_ = TextModifier::eNone;
    bool overLinkEnable_ = false;
    engine::Color overLinkColor_{1, 0.84706f, 0.00784f, 1};
    /// Colours in the text are multiplied with the label's, not put in its place.
    bool multiplyColor_ = false;
    bool isGrayed_ = false;
    engine::Color oldColor_{0, 0, 0, 1};  ///< from before it was gray

    void BuildGeometry(UIGeometry& geometry) override;
    bool Recolor(std::vector<engine::Color>& colors) override;
    virtual void Print(std::u16string_view text, UIGeometry& geometry);
    void LoadSettings() override;
    bool IsHighDefinition() const override;
    int WidthLimit() const override { return overflowWidth_; }
    void MakePrintedText(std::u16string& printed) const override;
    void OnFrameUpdate() override;
    void ChangeGradient(engine::Color& field, engine::Color color);
    /// What a panel's alpha does to the label's colour.
    virtual float PrintedAlpha() const { return isGrayed_ ? 1 : finalAlpha; }

private:
    engine::Color TextColor() const { return Tint({color_.r, color_.g, color_.b, PrintedAlpha()}); }
    engine::Color DrawnEffectColor() const;
    int AddEffect(UIGeometry& geometry, int first);
    void AddCopy(UIGeometry& geometry, int& first, engine::Vector2 offset, float strength);
    std::u16string BuildHoverLinkText(int index);

    std::string textBeforeHover_;
    bool hasLink_ = false, linkIsLit_ = false, isHovered_ = false;
};

}  // namespace ui
