/*
 * Keeps the settings of a textured widget and turns them into a rectangle, a colour and quads. A
 * setter returns early when its value is already there, and otherwise flags the widget as changed
 * so that it is built again. DrawnRectangle works out where the picture lies, from its padding,
 * its border, the flip and the draw region. A derived class hands the parts of its texture to
 * FillByType, where SpriteFiller reads the settings and adds the vertices.
 */
#include "ui/sprite/UIBasicSprite.h"

#include <cmath>

#include "core/language/LanguageManager.h"
#include "core/math/MathEx.h"
#include "engine/strings/Convert.h"
#include "ui/base/UIQuestions.h"
#include "ui/event/UITools.h"
#include "ui/sprite/SpriteFiller.h"

namespace ui {

ENGINE_DEFINE(UIBasicSprite, UIWidget, "Tessark.CommonSystem.UICommon.UI.UIBasicSprite") {
    type.Stored("mType", &UIBasicSprite::type_, &UIBasicSprite::spriteType, &UIBasicSprite::SetSpriteType)
        .Stored("mFillDirection", &UIBasicSprite::fillDirection_, &UIBasicSprite::fillDirection,
                &UIBasicSprite::SetFillDirection)
        .Stored("mFillAmount", &UIBasicSprite::fillAmount_, &UIBasicSprite::fillAmount, &UIBasicSprite::SetFillAmount)
        .Stored("mInvert", &UIBasicSprite::invert_, &UIBasicSprite::invert, &UIBasicSprite::SetInvert)
        .Stored("mFlip", &UIBasicSprite::flip_, &UIBasicSprite::flip, &UIBasicSprite::SetFlip)
        .Stored("mApplyGradient", &UIBasicSprite::applyGradient_, &UIBasicSprite::applyGradient,
                &UIBasicSprite::SetApplyGradient)
        .Stored("mGradientTop", &UIBasicSprite::gradientTop_, &UIBasicSprite::gradientTop,
                &UIBasicSprite::SetGradientTop)
        .Stored("mGradientBottom", &UIBasicSprite::gradientBottom_, &UIBasicSprite::gradientBottom,
                &UIBasicSprite::SetGradientBottom)
        .Stored("mIconEquipName", &UIBasicSprite::iconEquipName_)
        .Stored("mbUseCustomFlowColor", &UIBasicSprite::usesOwnFlowColors_)
        .Stored("mIconFlowColor1", &UIBasicSprite::iconFlowColor1_)
        .Stored("mIconFlowColor2", &UIBasicSprite::iconFlowColor2_)
        .Stored("mIconFlowColor3", &UIBasicSprite::iconFlowColor3_)
        .Stored("centerType", &UIBasicSprite::centerType)
        .Stored("leftType", &UIBasicSprite::leftType)
        .Stored("rightType", &UIBasicSprite::rightType)
        .Stored("bottomType", &UIBasicSprite::bottomType)
        .Stored("topType", &UIBasicSprite::topType)
        .Method("ClearIconFlowEffect", &UIBasicSprite::ClearIconFlowEffect);
}

// ---- Settings ----

void UIBasicSprite::SetSpriteType(SpriteType type) {
    if (type_ == type) return;
    type_ = type;
    MarkAsChanged();
}

void UIBasicSprite::SetFlip(FlipMode flip) {
    if (flip_ == flip) return;
    flip_ = flip;
    MarkAsChanged();
}

void UIBasicSprite::SetFillDirection(FillDirection direction) {
    if (fillDirection_ == direction) return;
    fillDirection_ = direction;
    mChanged = true;
}

void UIBasicSprite::SetFillAmount(float amount) {
    // Clamping comes before the comparison, so 1.5 on a sprite that is already full becomes 1 and
    // causes no new build.
    amount = engine::Clamp01(amount);
    if (fillAmount_ == amount) return;
    fillAmount_ = amount;
    mChanged = true;
}

void UIBasicSprite::SetInvert(bool invert) {
    if (invert_ == invert) return;
    invert_ = invert;
    mChanged = true;
}

void UIBasicSprite::SetApplyGradient(bool apply) {
    if (applyGradient_ == apply) return;
    applyGradient_ = apply;
    MarkAsChanged();
}

void UIBasicSprite::SetGradientTop(engine::Color color) {
    if (gradientTop_ == color) return;
    gradientTop_ = color;
    // With the gradient off the colour is only kept; SetApplyGradient marks the change once it is
    // switched on.
    if (applyGradient_) MarkAsChanged();
}

void UIBasicSprite::SetGradientBottom(engine::Color color) {
    if (gradientBottom_ == color) return;
    gradientBottom_ = color;
    if (applyGradient_) MarkAsChanged();
}

void UIBasicSprite::SetFillCenter(bool fill) {
    if (fillCenter() == fill) return;
    // There is no separate flag, as fillCenter() reads `centerType`. A centre in some other
    // visible mode already counts as filled and stays so, but hiding it and showing it again makes
    // it sliced.
    centerType = fill ? AdvancedType::eAT_Sliced : AdvancedType::eAT_Invisible;
    MarkAsChanged();
}

void UIBasicSprite::SetIconEquipName(const std::string& name) {
    if (iconEquipName_ == name) return;
    // A name and own colours exclude each other: a new name switches the own colours off, though
    // their numbers stay stored.
    usesOwnFlowColors_ = false;
    iconEquipName_ = name;
    mChanged = true;
}

void UIBasicSprite::SetIconFlowColor(int r1, int g1, int b1, int r2, int g2, int b2, int r3, int g3, int b3) {
    // The sum is made in 64 bits, so large channels cannot overflow before Saturate cuts it to an
    // int. 255, 128, 0 gives 16711680 + 32768 = 16744448. Channels are not clamped one by one: a
    // green of 256 adds 65536, the same as one step of red.
    auto pack = [](int r, int g, int b) { return engine::Saturate<int>(std::int64_t{r} * 65536 + g * 256LL + b); };
    SetIconFlowColor(pack(r1, g1, b1), pack(r2, g2, b2), pack(r3, g3, b3));
}

void UIBasicSprite::SetIconFlowColor(int color1, int color2, int color3) {
    usesOwnFlowColors_ = true;
    iconEquipName_.clear();
    if (iconFlowColor1_ == color1 && iconFlowColor2_ == color2 && iconFlowColor3_ == color3) return;
    iconFlowColor1_ = color1;
    iconFlowColor2_ = color2;
    iconFlowColor3_ = color3;
    mChanged = true;
}

void UIBasicSprite::ClearIconFlowEffect() {
    usesOwnFlowColors_ = false;
    iconEquipName_.clear();
    iconFlowColor1_ = iconFlowColor2_ = iconFlowColor3_ = 0;
    mChanged = true;
}

void UIBasicSprite::ApplyImageLocalization() {
    if (core::LanguageManager::s_bImageLanguage) core::Ask<ImageLocalizer>().SetTargetImage(*this);
}

// ---- Size ----

int UIBasicSprite::MinSize(float border, int least) const {
    // Only these two types keep their border at a fixed size, so only they need room for it; the
    // rest get `least` back.
    if (type_ != SpriteType::eSliced && type_ != SpriteType::eAdvanced) return least;
    // Rounds to whole units and then up to an even number: borders of 7 and 8 at a pixel size of 1
    // make 15, hence 16.
    const int size = engine::Saturate<int>(std::nearbyint(border * GetPixelSize()));
    return std::max(least, size + (size & 1));
}

int UIBasicSprite::GetMinWidth() const {
    const engine::Vector4 border = GetBorder();
    return MinSize(border.x + border.z, UIWidget::GetMinWidth());
}

int UIBasicSprite::GetMinHeight() const {
    const engine::Vector4 border = GetBorder();
    return MinSize(border.y + border.w, UIWidget::GetMinHeight());
}

// The result holds left, bottom, right and top in interface units, measured from the pivot. The
// order of steps matters: the odd row or column first, then the flip, then the edges, then the
// region.
engine::Vector4 UIBasicSprite::DrawnRectangle(Padding padding, engine::Vector2 fullSize, engine::Vector2 border) const {
    using core::MathEx::LerpClamped;
    const float width = static_cast<float>(width_), height = static_cast<float>(height_);
    engine::Vector2 scale{1, 1};
    // Only stretched pictures have their padding scaled from pixels to the widget's size; for the
    // others it must come in interface units, as `scale` stays 1. The size check also keeps zero
    // out of the divisions. A picture 33 pixels wide on a widget of 66 gets one more pixel at the
    // right, which at a scale of 2 takes 2 units.
    if (IsStretched() && fullSize.x >= 1 && fullSize.y >= 1) {
        // Pictures of an odd size have a further empty row or column, unless nothing would be left.
        if (fullSize.x > 1) padding.right += std::fmod(fullSize.x, 2.0f);
        if (fullSize.y > 1) padding.top += std::fmod(fullSize.y, 2.0f);
        scale = {width / fullSize.x, height / fullSize.y};
    }
    // Padding belongs to the picture and changes sides with it. Swapping after the odd row or
    // column was added moves that one too.
    if (IsFlippedX()) std::swap(padding.left, padding.right);
    if (IsFlippedY()) std::swap(padding.bottom, padding.top);

    const engine::Vector2 pivot = pivotOffset();
    // With a pivot of 0.5, a width of 100 and 10 units of padding at the left, x0 is -40 and x1 is
    // 50.
    const float x0 = -pivot.x * width + padding.left * scale.x, x1 = width - pivot.x * width - padding.right * scale.x;
    const float y0 = -pivot.y * height + padding.bottom * scale.y;
    const float y1 = height - pivot.y * height - padding.top * scale.y;
    const engine::Vector4 region = drawRegion_;
    // Each edge stops short of the opposite one by the border. From 0 to 100 with a border of 20,
    // a region from 0.5 to 0.5 puts the edges at 40 and 60, so the 20 units remain.
    return {LerpClamped(x0, x1 - border.x, region.x), LerpClamped(y0, y1 - border.y, region.y),
            LerpClamped(x0 + border.x, x1, region.z), LerpClamped(y0 + border.y, y1, region.w)};
}

void UIBasicSprite::KeepAspect(float aspect) {
    const float width = static_cast<float>(width_), height = static_cast<float>(height_);
    // Written as a negation so that NaN is turned away along with zero and negative sizes.
    if (!(aspect > 0 && width > 0 && height > 0)) return;
    if (aspect < width / height) {
        // The widget is too wide, so the sides are cut: 200 by 100 with an aspect of 1 gives a
        // margin of 0.25 and a region from 0.25 to 0.75.
        const float margin = (width - aspect * height) / width / 2;
        SetDrawRegion({margin, 0, 1 - margin, 1});
    } else {
        // The widget is too high, or just right with a margin of 0: 200 by 100 with an aspect of 4
        // needs a height of 50, which again gives 0.25.
        const float margin = (height - width / aspect) / height / 2;
        SetDrawRegion({0, margin, 1, 1 - margin});
    }
}

void UIBasicSprite::TakeOwnSize(float width, float height) {
    // Tiled sprites, and sliced or advanced ones with a border, are meant for other sizes than the
    // picture's and keep theirs. A sliced one without a border is resized like a plain one.
    if (type_ == SpriteType::eTiled || (!IsStretched() && hasBorder())) return;
    auto even = [](float size) {
        const int whole = engine::Saturate<int>(std::nearbyint(size));
        return whole + (whole & 1);
    };
    SetWidth(even(width));
    SetHeight(even(height));
}

// ---- Filling ----

engine::Color UIBasicSprite::drawingColor() const {
    // `finalAlpha` takes the place of the colour's own alpha.
    const engine::Color color{color_.r, color_.g, color_.b, finalAlpha};
    return GetPremultipliedAlpha() ? UITools::ApplyPMA(color) : color;
}

bool UIBasicSprite::Recolor(std::vector<engine::Color>& colors) {
    // One colour for all vertices would wipe out the gradient, so nothing is touched and the
    // caller learns it by false.
    if (applyGradient_) return false;
    std::fill(colors.begin(), colors.end(), drawingColor());
    return true;
}

void UIBasicSprite::FillByType(UIGeometry& geometry, engine::Rect outer, engine::Rect inner) {
    // Read before Fill adds to the list, so that RaisePostFill learns where this sprite's own
    // vertices start: 8 if 8 were there already.
    const int first = static_cast<int>(geometry.verts.size());
    SpriteFiller(*this, geometry, outer, inner).Fill();
    RaisePostFill(first);
}

}  // namespace ui
