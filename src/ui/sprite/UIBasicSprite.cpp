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
    type.Stored("mType", &UIBasicSprite::mType)
        .Stored("mFillDirection", &UIBasicSprite::mFillDirection)
        .Stored("mFillAmount", &UIBasicSprite::mFillAmount)
        .Stored("mInvert", &UIBasicSprite::mInvert)
        .Stored("mFlip", &UIBasicSprite::mFlip)
        .Stored("mApplyGradient", &UIBasicSprite::mApplyGradient)
        .Stored("mGradientTop", &UIBasicSprite::mGradientTop)
        .Stored("mGradientBottom", &UIBasicSprite::mGradientBottom)
        .Stored("mIconEquipName", &UIBasicSprite::mIconEquipName)
        .Stored("mbUseCustomFlowColor", &UIBasicSprite::mbUseCustomFlowColor)
        .Stored("mIconFlowColor1", &UIBasicSprite::mIconFlowColor1)
        .Stored("mIconFlowColor2", &UIBasicSprite::mIconFlowColor2)
        .Stored("mIconFlowColor3", &UIBasicSprite::mIconFlowColor3)
        .Stored("centerType", &UIBasicSprite::centerType)
        .Stored("leftType", &UIBasicSprite::leftType)
        .Stored("rightType", &UIBasicSprite::rightType)
        .Stored("bottomType", &UIBasicSprite::bottomType)
        .Stored("topType", &UIBasicSprite::topType)
        .Method("ClearIconFlowEffect", &UIBasicSprite::ClearIconFlowEffect);
}

// ---- Settings ----

void UIBasicSprite::SetSpriteType(SpriteType type) {
    if (mType == type) return;
    mType = type;
    MarkAsChanged();
}

void UIBasicSprite::SetFlip(FlipMode flip) {
    if (mFlip == flip) return;
    mFlip = flip;
    MarkAsChanged();
}

void UIBasicSprite::SetFillDirection(FillDirection direction) {
    if (mFillDirection == direction) return;
    mFillDirection = direction;
    mChanged = true;
}

void UIBasicSprite::SetFillAmount(float amount) {
    amount = engine::Clamp01(amount);
    if (mFillAmount == amount) return;
    mFillAmount = amount;
    mChanged = true;
}

void UIBasicSprite::SetInvert(bool invert) {
    if (mInvert == invert) return;
    mInvert = invert;
    mChanged = true;
}

void UIBasicSprite::SetApplyGradient(bool apply) {
    if (mApplyGradient == apply) return;
    mApplyGradient = apply;
    MarkAsChanged();
}

void UIBasicSprite::SetGradientTop(engine::Color color) {
    if (mGradientTop == color) return;
    mGradientTop = color;
    if (mApplyGradient) MarkAsChanged();
}

void UIBasicSprite::SetGradientBottom(engine::Color color) {
    if (mGradientBottom == color) return;
    mGradientBottom = color;
    if (mApplyGradient) MarkAsChanged();
}

void UIBasicSprite::SetFillCenter(bool fill) {
    if (fillCenter() == fill) return;
    centerType = fill ? AdvancedType::eAT_Sliced : AdvancedType::eAT_Invisible;
    MarkAsChanged();
}

void UIBasicSprite::SetIconEquipName(const std::string& name) {
    if (mIconEquipName == name) return;
    mbUseCustomFlowColor = false;
    mIconEquipName = name;
    mChanged = true;
}

void UIBasicSprite::SetIconFlowColor(int r1, int g1, int b1, int r2, int g2, int b2, int r3, int g3, int b3) {
    auto pack = [](int r, int g, int b) { return engine::Saturate<int>(std::int64_t{r} * 65536 + g * 256LL + b); };
    SetIconFlowColor(pack(r1, g1, b1), pack(r2, g2, b2), pack(r3, g3, b3));
}

void UIBasicSprite::SetIconFlowColor(int color1, int color2, int color3) {
    mbUseCustomFlowColor = true;
    mIconEquipName.clear();
    if (mIconFlowColor1 == color1 && mIconFlowColor2 == color2 && mIconFlowColor3 == color3) return;
    mIconFlowColor1 = color1;
    mIconFlowColor2 = color2;
    mIconFlowColor3 = color3;
    mChanged = true;
}

void UIBasicSprite::ClearIconFlowEffect() {
    mbUseCustomFlowColor = false;
    mIconEquipName.clear();
    mIconFlowColor1 = mIconFlowColor2 = mIconFlowColor3 = 0;
    mChanged = true;
}

void UIBasicSprite::ApplyImageLocalization() {
    if (core::LanguageManager::s_bImageLanguage) core::Ask<ImageLocalizer>().SetTargetImage(*this);
}

// ---- Size ----

int UIBasicSprite::MinSize(float border, int least) const {
    if (mType != SpriteType::eSliced && mType != SpriteType::eAdvanced) return least;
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

engine::Vector4 UIBasicSprite::DrawnRectangle(Padding padding, engine::Vector2 fullSize, engine::Vector2 border) const {
    using core::MathEx::Lerp;
    const float width = static_cast<float>(mWidth), height = static_cast<float>(mHeight);
    engine::Vector2 scale{1, 1};
    if (IsStretched() && fullSize.x >= 1 && fullSize.y >= 1) {
        // Pictures of an odd size have a further empty row or column, unless nothing would be left.
        if (fullSize.x > 1) padding.right += std::fmod(fullSize.x, 2.0f);
        if (fullSize.y > 1) padding.top += std::fmod(fullSize.y, 2.0f);
        scale = {width / fullSize.x, height / fullSize.y};
    }
    if (IsFlippedX()) std::swap(padding.left, padding.right);
    if (IsFlippedY()) std::swap(padding.bottom, padding.top);

    const engine::Vector2 pivot = pivotOffset();
    const float x0 = -pivot.x * width + padding.left * scale.x, x1 = width - pivot.x * width - padding.right * scale.x;
    const float y0 = -pivot.y * height + padding.bottom * scale.y;
    const float y1 = height - pivot.y * height - padding.top * scale.y;
    const engine::Vector4 region = mDrawRegion;
    return {Lerp(x0, x1 - border.x, region.x), Lerp(y0, y1 - border.y, region.y), Lerp(x0 + border.x, x1, region.z),
            Lerp(y0 + border.y, y1, region.w)};
}

void UIBasicSprite::KeepAspect(float aspect) {
    const float width = static_cast<float>(mWidth), height = static_cast<float>(mHeight);
    if (!(aspect > 0 && width > 0 && height > 0)) return;
    if (aspect < width / height) {
        const float margin = (width - aspect * height) / width / 2;
        SetDrawRegion({margin, 0, 1 - margin, 1});
    } else {
        const float margin = (height - width / aspect) / height / 2;
        SetDrawRegion({0, margin, 1, 1 - margin});
    }
}

void UIBasicSprite::TakeOwnSize(float width, float height) {
    if (mType == SpriteType::eTiled || (!IsStretched() && hasBorder())) return;
    auto even = [](float size) {
        const int whole = engine::Saturate<int>(std::nearbyint(size));
        return whole + (whole & 1);
    };
    SetWidth(even(width));
    SetHeight(even(height));
}

// ---- Filling ----

engine::Color UIBasicSprite::drawingColor() const {
    const engine::Color color{mColor.r, mColor.g, mColor.b, finalAlpha};
    return GetPremultipliedAlpha() ? UITools::ApplyPMA(color) : color;
}

bool UIBasicSprite::Recolor(std::vector<engine::Color>& colors) {
    if (mApplyGradient) return false;
    std::fill(colors.begin(), colors.end(), drawingColor());
    return true;
}

void UIBasicSprite::FillByType(UIGeometry& geometry, engine::Rect outer, engine::Rect inner) {
    const int first = static_cast<int>(geometry.verts.size());
    SpriteFiller(*this, geometry, outer, inner).Fill();
    RaisePostFill(first);
}

}  // namespace ui
