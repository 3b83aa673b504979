#pragma once

#include "ui/label/TextWidget.h"

namespace ui {

/// A label with stronger effects: shadow and outline are whole grids of copies, a gradient can have a third colour at
/// any height, and letters can lean both ways. It follows the style that the language has for its place.
class UILabelExt : public TextWidget {
    ENGINE_TYPE(UILabelExt);

public:
    // ---- Settings. What changes them shall go through the setters below. ----

    engine::Handle<engine::Transform> prefab_root;  ///< the top of the template that it came with
    engine::Handle<engine::Material> mMaterial;     ///< in place of the font's
    bool mKeepCharCount = true;                     ///< off, broken lines get line ends of their own

    bool mEffectShadow = false;
    engine::Color mEffectShadowColor = engine::kBlack;
    engine::Vector2 mEffectShadowSize{1, 1}, mEffectShadowDistance{1, -1};
    int mEffectShadowDensityX = 1, mEffectShadowDensityY = 1;  ///< 1 to 8
    bool mEffectOutline = false;
    engine::Color mEffectOutlineColor = engine::kBlack;
    engine::Vector2 mEffectOutlineSize{1, 1};
    int mEffectOutlineDensityX = 2, mEffectOutlineDensityY = 2;  ///< 2 to 8
    bool mEffectOutlight = false;
    engine::Color mEffectOutlightColor = engine::kBlack;
    float mEffectOutlightStrength = 1;  ///< how far the glow reaches

    bool mEffectGradient = false, mEffectCenter = false;
    float mEffectCenterPos = 0.5f;  ///< 0 is the foot of a line, 1 its top
    engine::Color mEffectGradientColorUp = engine::kWhite, mEffectGradientColorCenter = engine::kWhite,
                  mEffectGradientColorDown = engine::kWhite;

    /// Kept for templates; nothing draws it.
    bool mEffectOuterglow = false;
    engine::Color mEffectOuterglowColor = engine::kBlack;
    float mEffectOuterglowSize = 1, mEffectOuterglowBlurry = 0;

    bool mBold = false, mItalic = false, mReverseItalic = false;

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

    bool Bold() const { return mBold; }
    void SetBold(bool on) { Change(mBold, on, kRefresh); }

    bool EffectShadow() const { return mEffectShadow; }
    void SetEffectShadow(bool on) { Change(mEffectShadow, on, kRebuild); }
    engine::Color EffectShaodwColor() const { return mEffectShadowColor; }
    void SetEffectShaodwColor(engine::Color color) { Change(mEffectShadowColor, color, kProcess); }
    engine::Vector2 EffectShadowSize() const { return mEffectShadowSize; }
    void SetEffectShadowSize(engine::Vector2 size) { Change(mEffectShadowSize, size, kRebuild); }
    engine::Vector2 EffectShadowDistance() const { return mEffectShadowDistance; }
    void SetEffectShadowDistance(engine::Vector2 distance) { Change(mEffectShadowDistance, distance, kRebuild); }
    int EffectShadowDensityX() const { return mEffectShadowDensityX; }
    void SetEffectShadowDensityX(int density) { Change(mEffectShadowDensityX, density, kRebuild); }
    int EffectShadowDensityY() const { return mEffectShadowDensityY; }
    void SetEffectShadowDensityY(int density) { Change(mEffectShadowDensityY, density, kRebuild); }

    bool EffectOutline() const { return mEffectOutline; }
    void SetEffectOutline(bool on) { Change(mEffectOutline, on, kRebuild); }
    engine::Color EffectOutlineColor() const { return mEffectOutlineColor; }
    void SetEffectOutlineColor(engine::Color color) { Change(mEffectOutlineColor, color, kRebuild); }
    engine::Vector2 EffectOutlineSize() const { return mEffectOutlineSize; }
    void SetEffectOutlineSize(engine::Vector2 size) { Change(mEffectOutlineSize, size, kRebuild); }
    int EffectOutlineDensityX() const { return mEffectOutlineDensityX; }
    void SetEffectOutlineDensityX(int density) { Change(mEffectOutlineDensityX, density, kRebuild); }
    int EffectOutlineDensityY() const { return mEffectOutlineDensityY; }
    void SetEffectOutlineDensityY(int density) { Change(mEffectOutlineDensityY, density, kRebuild); }

    bool EffectOutLight() const { return mEffectOutlight; }
    void SetEffectOutLight(bool on) { Change(mEffectOutlight, on, kRebuild); }
    engine::Color EffectOutlightColor() const { return mEffectOutlightColor; }
    void SetEffectOutlightColor(engine::Color color) { Change(mEffectOutlightColor, color, kRebuild); }
    float EffectOutlightStrength() const { return mEffectOutlightStrength; }
    void SetEffectOutlightStrength(float strength) { Change(mEffectOutlightStrength, strength, kRebuild); }

    bool EffectGradient() const { return mEffectGradient; }
    void SetEffectGradient(bool on) { Change(mEffectGradient, on, kRebuild); }
    engine::Color EffectGradientColorUp() const { return mEffectGradientColorUp; }
    void SetEffectGradientColorUp(engine::Color color) { Change(mEffectGradientColorUp, color, kRebuild); }
    engine::Color EffectGradientColorDown() const { return mEffectGradientColorDown; }
    void SetEffectGradientColorDown(engine::Color color) { Change(mEffectGradientColorDown, color, kRebuild); }
    bool EffectCenter() const { return mEffectCenter; }
    void SetEffectCenter(bool on) { Change(mEffectCenter, on, kRebuild); }
    engine::Color EffectGradientColorCenter() const { return mEffectGradientColorCenter; }
    void SetEffectGradientColorCenter(engine::Color color) { Change(mEffectGradientColorCenter, color, kRebuild); }
    float EffectCenterPos() const { return mEffectCenterPos; }
    void SetEffectCenterPos(float height) { Change(mEffectCenterPos, height, kRebuild); }

    engine::Material* material() const override;
    void Awake() override;
    /// Set by ui/style, which puts the label's style on.
    static inline engine::Delegate<void(UILabelExt&)> WhenAwake;

protected:
    void BuildGeometry(UIGeometry& geometry) override;
    void LoadSettings() override;
    bool KeepsCharCount() const override { return mKeepCharCount; }

private:
    class Layers;
    void AddShadow(Layers& layers);
    void AddOutline(Layers& layers);
    void AddGlow(Layers& layers);

    bool textChanged_ = false, textChangeLocked_ = false;
};

}  // namespace ui
