#pragma once

#include "ui/label/TextWidget.h"

namespace ui {

/// A label with stronger effects: shadow and outline are whole grids of copies, a gradient can have a third colour at
/// any height, and letters can lean both ways. It follows the style that the language has for its place.
class UILabelExt : public TextWidget {
    ENGINE_TYPE(UILabelExt);

public:
    engine::Handle<engine::Transform> prefab_root;  ///< the top of the template that it came with

    static constexpr int s_LableLightSteps = 3;  ///< rings of a glow

    // ---- Text ----

    void SetText(const std::string& text) override;
    /// A text was set since the label was made, not counting while it was locked.
    bool isTextChange() const { return textChanged_; }
    void SetIsLockTextChange(bool locked) { textChangeLocked_ = locked; }
    /// Without its codes; empty where there is none.
    std::string GetWordAtCharacterIndex(int index);
    std::string GetWordAtPosition(engine::Vector3 worldPos);
    std::string GetWordAtPosition(engine::Vector2 localPos);

    // ---- Look ----

    bool Bold() const { return bold_; }
    void SetBold(bool on) { Change(bold_, on, kRefresh); }

    bool EffectShadow() const { return effectShadow_; }
    void SetEffectShadow(bool on) { Change(effectShadow_, on, kRebuild); }
    engine::Color EffectShaodwColor() const { return effectShadowColor_; }
    void SetEffectShaodwColor(engine::Color color) { Change(effectShadowColor_, color, kProcess); }
    engine::Vector2 EffectShadowSize() const { return effectShadowSize_; }
    void SetEffectShadowSize(engine::Vector2 size) { Change(effectShadowSize_, size, kRebuild); }
    engine::Vector2 EffectShadowDistance() const { return effectShadowDistance_; }
    void SetEffectShadowDistance(engine::Vector2 distance) { Change(effectShadowDistance_, distance, kRebuild); }
    int EffectShadowDensityX() const { return effectShadowDensityX_; }
    void SetEffectShadowDensityX(int density) { Change(effectShadowDensityX_, density, kRebuild); }
    int EffectShadowDensityY() const { return effectShadowDensityY_; }
    void SetEffectShadowDensityY(int density) { Change(effectShadowDensityY_, density, kRebuild); }

    bool EffectOutline() const { return effectOutline_; }
    void SetEffectOutline(bool on) { Change(effectOutline_, on, kRebuild); }
    engine::Color EffectOutlineColor() const { return effectOutlineColor_; }
    void SetEffectOutlineColor(engine::Color color) { Change(effectOutlineColor_, color, kRebuild); }
    engine::Vector2 EffectOutlineSize() const { return effectOutlineSize_; }
    void SetEffectOutlineSize(engine::Vector2 size) { Change(effectOutlineSize_, size, kRebuild); }
    int EffectOutlineDensityX() const { return effectOutlineDensityX_; }
    void SetEffectOutlineDensityX(int density) { Change(effectOutlineDensityX_, density, kRebuild); }
    int EffectOutlineDensityY() const { return effectOutlineDensityY_; }
    void SetEffectOutlineDensityY(int density) { Change(effectOutlineDensityY_, density, kRebuild); }

    bool EffectOutLight() const { return effectOutlight_; }
    void SetEffectOutLight(bool on) { Change(effectOutlight_, on, kRebuild); }
    engine::Color EffectOutlightColor() const { return effectOutlightColor_; }
    void SetEffectOutlightColor(engine::Color color) { Change(effectOutlightColor_, color, kRebuild); }
    float EffectOutlightStrength() const { return effectOutlightStrength_; }
    void SetEffectOutlightStrength(float strength) { Change(effectOutlightStrength_, strength, kRebuild); }

    bool EffectGradient() const { return effectGradient_; }
    void SetEffectGradient(bool on) { Change(effectGradient_, on, kRebuild); }
    engine::Color EffectGradientColorUp() const { return effectGradientColorUp_; }
    void SetEffectGradientColorUp(engine::Color color) { Change(effectGradientColorUp_, color, kRebuild); }
    engine::Color EffectGradientColorDown() const { return effectGradientColorDown_; }
    void SetEffectGradientColorDown(engine::Color color) { Change(effectGradientColorDown_, color, kRebuild); }
    bool EffectCenter() const { return effectCenter_; }
    void SetEffectCenter(bool on) { Change(effectCenter_, on, kRebuild); }
    engine::Color EffectGradientColorCenter() const { return effectGradientColorCenter_; }
    void SetEffectGradientColorCenter(engine::Color color) { Change(effectGradientColorCenter_, color, kRebuild); }
    float EffectCenterPos() const { return effectCenterPos_; }
    void SetEffectCenterPos(float height) { Change(effectCenterPos_, height, kRebuild); }

    engine::Material* material() const override;
    void Awake() override;
    /// Set by ui/style, which puts the label's style on.
    static inline engine::Delegate<void(UILabelExt&)> WhenAwake;

protected:
    engine::Handle<engine::Material> ownMaterial_;  ///< in place of the font's
    bool keepCharCount_ = true;                     ///< off, broken lines get line ends of their own

    bool effectShadow_ = false;
    engine::Color effectShadowColor_ = engine::kBlack;
    engine::Vector2 effectShadowSize_{1, 1}, effectShadowDistance_{1, -1};
    int effectShadowDensityX_ = 1, effectShadowDensityY_ = 1;  ///< 1 to 8
    bool effectOutline_ = false;
    engine::Color effectOutlineColor_ = engine::kBlack;
    engine::Vector2 effectOutlineSize_{1, 1};
    int effectOutlineDensityX_ = 2, effectOutlineDensityY_ = 2;  ///< 2 to 8
    bool effectOutlight_ = false;
    engine::Color effectOutlightColor_ = engine::kBlack;
    float effectOutlightStrength_ = 1;  ///< how far the glow reaches

    bool effectGradient_ = false, effectCenter_ = false;
    float effectCenterPos_ = 0.5f;  ///< 0 is the foot of a line, 1 its top
    engine::Color effectGradientColorUp_ = engine::kWhite, effectGradientColorCenter_ = engine::kWhite,
                  effectGradientColorDown_ = engine::kWhite;

    /// Kept for templates; nothing draws it.
    bool effectOuterglow_ = false;
    engine::Color effectOuterglowColor_ = engine::kBlack;
    float effectOuterglowSize_ = 1, effectOuterglowBlurry_ = 0;

    bool bold_ = false, italic_ = false, reverseItalic_ = false;

    void BuildGeometry(UIGeometry& geometry) override;
    void LoadSettings() override;
    bool KeepsCharCount() const override { return keepCharCount_; }

private:
    class Layers;
    void AddShadow(Layers& layers);
    void AddOutline(Layers& layers);
    void AddGlow(Layers& layers);

    bool textChanged_ = false, textChangeLocked_ = false;
};

}  // namespace ui
