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
    // ---- Settings. What changes them shall go through the setters below. ----

    int m_nFontId = -1;
    LabelEffect mEffectStyle = LabelEffect::eNone;
    engine::Color mEffectColor{0, 0, 0, 0.5f};
    /// Pixels. For a glow: its width, and how strong it is.
    engine::Vector2 mEffectDistance{1, 1};
    bool mApplyGradient = false;
    engine::Color mGradientTop = engine::kWhite, mGradientBottom{0.7f, 0.7f, 0.7f, 1};
    int mOverflowWidth = 0;  ///< how wide a text gets that resizes the label; 0 without a limit
    TextModifier mModifier = TextModifier::eNone;
    bool mOverLinkEnable = false;
    engine::Color mOverLinkColor{1, 0.84706f, 0.00784f, 1};
    /// Colours in the text are multiplied with the label's, not put in its place.
    bool mMultiplyColor = false;
    bool mIsGray = false;
    engine::Color mOldColor{0, 0, 0, 1};  ///< from before it was gray
    /// For TextModifier::eCustom.
    RareCallback<TextModifierFunc> customModifier;

    static constexpr int s_LableLightSteps = 3;  ///< rings of a glow

    // ---- Look ----

    void SetText(const std::string& text) override;
    TextModifier modifier() const { return mModifier; }
    void SetModifier(TextModifier modifier);
    LabelEffect effectStyle() const { return mEffectStyle; }
    void SetEffectStyle(LabelEffect style) { Change(mEffectStyle, style, kProcess); }
    engine::Color effectColor() const { return mEffectColor; }
    void SetEffectColor(engine::Color color);
    engine::Vector2 effectDistance() const { return mEffectDistance; }
    void SetEffectDistance(engine::Vector2 distance) { Change(mEffectDistance, distance, kProcess); }
    virtual bool applyGradient() const { return mApplyGradient; }
    virtual void SetApplyGradient(bool on) { Change(mApplyGradient, on, kRebuild); }
    engine::Color gradientTop() const { return mGradientTop; }
    void SetGradientTop(engine::Color color) { ChangeGradient(mGradientTop, color); }
    engine::Color gradientBottom() const { return mGradientBottom; }
    void SetGradientBottom(engine::Color color) { ChangeGradient(mGradientBottom, color); }
    /// Takes all colour out of the label, and gives it back.
    void SetGray(bool gray);
    /// How many quads stand for each character, but 1 for a glow.
    int quadsPerCharacter() const;
    /// The text and what its effect is made of, one copy behind the other in the geometry.
    int CopiesOfText() const;

    int overflowWidth() const { return mOverflowWidth; }
    void SetOverflowWidth(int width) { Change(mOverflowWidth, width, kRebuild); }
    bool shrinkToFit() const { return mOverflow == LabelOverflow::eShrinkContent; }
    void SetShrinkToFit(bool on);
    int lineWidth() const { return width(); }
    void SetLineWidth(int width) { SetWidth(width); }
    int lineHeight() const { return height(); }
    void SetLineHeight(int height) { SetHeight(height); }

    /// Prepares TextLayout, so that the caller can measure characters one by one and clear the fonts then. False for a
    /// label that shrinks its text or has no font of the engine's.
    bool PrepareTrueTypeMeasure(std::u16string_view text);

    /// The link under the pointer takes `mOverLinkColor` while the pointer stays.
    void OnHover(bool isOver);

protected:
    void BuildGeometry(UIGeometry& geometry) override;
    bool Recolor(std::vector<engine::Color>& colors) override;
    virtual void Print(std::u16string_view text, UIGeometry& geometry);
    void LoadSettings() override;
    bool IsHighDefinition() const override;
    int WidthLimit() const override { return mOverflowWidth; }
    void MakePrintedText(std::u16string& printed) const override;
    void OnFrameUpdate() override;
    void ChangeGradient(engine::Color& field, engine::Color color);
    /// What a panel's alpha does to the label's colour.
    virtual float PrintedAlpha() const { return mIsGray ? 1 : finalAlpha; }

private:
    engine::Color TextColor() const { return Tint({mColor.r, mColor.g, mColor.b, PrintedAlpha()}); }
    engine::Color DrawnEffectColor() const;
    int AddEffect(UIGeometry& geometry, int first);
    void AddCopy(UIGeometry& geometry, int& first, engine::Vector2 offset, float strength);
    std::u16string BuildHoverLinkText(int index);

    std::string textBeforeHover_;
    bool hasLink_ = false, linkIsLit_ = false, isHovered_ = false;
};

}  // namespace ui
