#pragma once

#include "ui/widget/UIWidget.h"

namespace ui {

/// A widget that shows a part of a texture: plain, in nine slices, tiled, mirrored, or filled up to an amount.
///
/// A kind of its own overrides BuildGeometry, and calls FillByType with the part of its texture.
class UIBasicSprite : public UIWidget {
    ENGINE_TYPE(UIBasicSprite);

public:
    /// What the centre of a sliced sprite does; the others count for eAdvanced alone.
    AdvancedType centerType = AdvancedType::eAT_Sliced, leftType = AdvancedType::eAT_Sliced,
                 rightType = AdvancedType::eAT_Sliced, bottomType = AdvancedType::eAT_Sliced,
                 topType = AdvancedType::eAT_Sliced;

    /// Grey widgets are told from others by their texture coordinates: this is added to v, and shaders take what lies
    /// above UIPanelCheckAddUVVal for grey.
    static constexpr int GrayAddUVVal = 20, UIPanelCheckAddUVVal = 10;

    SpriteType spriteType() const { return type_; }
    void SetSpriteType(SpriteType type);
    FlipMode flip() const { return flip_; }
    void SetFlip(FlipMode flip);
    FillDirection fillDirection() const { return fillDirection_; }
    void SetFillDirection(FillDirection direction);
    float fillAmount() const { return fillAmount_; }
    void SetFillAmount(float amount);
    bool invert() const { return invert_; }
    void SetInvert(bool invert);
    bool applyGradient() const { return applyGradient_; }
    void SetApplyGradient(bool apply);
    const engine::Color& gradientTop() const { return gradientTop_; }
    void SetGradientTop(engine::Color color);
    const engine::Color& gradientBottom() const { return gradientBottom_; }
    void SetGradientBottom(engine::Color color);
    bool fillCenter() const { return centerType != AdvancedType::eAT_Invisible; }
    void SetFillCenter(bool fill);

    void SetIconEquipName(const std::string& name);
    /// Channels from 0 to 255.
    void SetIconFlowColor(int r1, int g1, int b1, int r2, int g2, int b2, int r3, int g3, int b3);
    void SetIconFlowColor(int color1, int color2, int color3);
    void ClearIconFlowEffect();

    bool hasBorder() const { return GetBorder() != engine::Vector4{}; }
    int GetMinWidth() const override;
    int GetMinHeight() const override;
    virtual bool GetPremultipliedAlpha() const { return false; }
    /// Interface units for each pixel of the texture.
    virtual float GetPixelSize() const { return 1; }

protected:
    SpriteType type_ = SpriteType::eSimple;
    FillDirection fillDirection_ = FillDirection::eRadial360;
    float fillAmount_ = 1;  ///< 0 to 1, of a sprite with the type eFilled
    bool invert_ = false;   ///< fills from the other side
    FlipMode flip_ = FlipMode::eNothing;
    bool applyGradient_ = false;
    engine::Color gradientTop_ = engine::kWhite, gradientBottom_{0.7f, 0.7f, 0.7f, 1};

    /// The light that flows over an icon: that of an equipment, or three colours of its own, each as
    /// red * 65536 + green * 256 + blue.
    std::string iconEquipName_;
    bool usesOwnFlowColors_ = false;
    int iconFlowColor1_ = 0, iconFlowColor2_ = 0, iconFlowColor3_ = 0;

    bool Recolor(std::vector<engine::Color>& colors) override;
    /// Adds the quads for both parts of the main texture, from 0 to 1; `inner` is what lies within the border.
    void FillByType(UIGeometry& geometry, engine::Rect outer, engine::Rect inner);
    /// The texts that a language lays over its picture.
    void ApplyImageLocalization();

    /// What the picture lacks of the rectangle that it was made for.
    struct Padding {
        float left = 0, bottom = 0, right = 0, top = 0;
    };
    /// The widget's rectangle without the padding, cut to the draw region. `fullSize` is that of the whole picture in
    /// pixels, by which plain ones are stretched. The border keeps its room whatever the region.
    engine::Vector4 DrawnRectangle(Padding padding, engine::Vector2 fullSize, engine::Vector2 border) const;
    /// With `finalAlpha`, and premultiplied where the texture is.
    engine::Color drawingColor() const;
    /// Shrinks the draw region to that shape, width by height.
    void KeepAspect(float aspect);
    /// The size that the picture has by itself, made even; not for pictures that are sliced or tiled.
    void TakeOwnSize(float width, float height);
    /// Plain and filled pictures are stretched as a whole.
    bool IsStretched() const { return type_ == SpriteType::eSimple || type_ == SpriteType::eFilled; }

    bool IsFlippedX() const { return flip_ == FlipMode::eHorizontally || flip_ == FlipMode::eBoth; }
    bool IsFlippedY() const { return flip_ == FlipMode::eVertically || flip_ == FlipMode::eBoth; }

private:
    friend class SpriteFiller;
    int MinSize(float border, int least) const;
};

}  // namespace ui
