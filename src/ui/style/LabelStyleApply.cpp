/*
 * Carries styles to labels in the scene and back. The two public methods at the end look for a
 * UILabel or a UILabelExt on the node and pass it to the overload for its kind, which handles its
 * own effects and shares the helpers for place, font, text and widget. Capture notes the kind in
 * eType, and Apply touches only a label of that kind. Sizes that follow from the text are not
 * applied, and are captured as a fixed number.
 */
#include "core/language/LanguageManager.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "ui/font/UIFont.h"
#include "ui/label/UILabel.h"
#include "ui/label/UILabelExt.h"
#include "ui/style/LabelStyle.h"

/// Writes styles to labels, and takes them from labels.
namespace ui {

using engine::Log::Error;

namespace {

using Data = UILabelStylePropData;

void ApplyPlace(const Data& data, TextWidget& label) {
    label.GetTransform().SetLocalPosition(data.mPos);
    label.GetTransform().SetLocalRotation(data.mRot);
}

/// False where the style wants a font that styles can't set.
bool ApplyFont(const Data& data, TextWidget& label) {
    // No name means no font, whatever mTrueFont says, as CaptureText doesn't set that flag for a
    // label without a font.
    if (data.mFontName.empty()) {
        label.SetTrueTypeFont(nullptr);
        return true;
    }
    if (!data.mTrueFont) return false;
    core::LanguageManager* languages = core::LanguageManager::Instance;
    engine::AnyHandle found = languages ? languages->GetFont(data.mFontName) : engine::AnyHandle();
    // If the font isn't found, the label keeps its present one. The result is still true, so the
    // rest of the style gets applied.
    if (auto* font = dynamic_cast<engine::Font*>(found.Peek()))
        label.SetTrueTypeFont(font);
    else
        Error("the font of a label's style wasn't found: " + data.mFontName);
    return true;
}

void ApplyText(const Data& data, TextWidget& label) {
    label.SetFontSize(data.fontSize);
    label.SetAlignment(data.alignment);
    label.SetOverflowMethod(data.overflowMethod);
    label.SetSpacingX(data.spacingX);
    label.SetSpacingY(data.spacingY);
    label.SetUseFloatSpacing(data.useFloatSpacing);
    label.SetFloatSpacingX(data.floatSpacingX);
    label.SetFloatSpacingY(data.floatSpacingY);
    label.SetOverflowEllipsis(data.overflowEllipsis);
}

void ApplyWidget(const Data& data, TextWidget& label) {
    label.SetColor(data.color);
    label.SetGrayState(data.grayState);
    label.SetRawPivot(data.pivot);
    label.SetDepth(data.depth);
    label.autoResizeBoxCollider = data.autoResizeBoxCollider;
    // Under eResizeFreely width, height and aspectRatio stay untouched, under eResizeHeight only
    // the height. So the large numbers that CaptureText stores for these methods don't reach the
    // label. The style's own method decides, which ApplyText has already set on the label.
    if (data.overflowMethod == LabelOverflow::eResizeFreely) return;
    label.SetWidth(data.width);
    if (data.overflowMethod != LabelOverflow::eResizeHeight) label.SetHeight(data.height);
    label.aspectRatio = data.aspectRatio;
}

void Apply(const Data& data, UILabel& label) {
    ApplyPlace(data, label);
    // A bitmap font is only reported here: effects, text and size still follow, and the label's
    // font stays as it was.
    if (!ApplyFont(data, label)) Error("不支持修改BMFont！！" + data.mFontName);
    label.SetEffectStyle(data.effectStyle);
    label.SetEffectColor(data.effectColor);
    label.SetEffectDistance(data.effectDistance);
    label.SetApplyGradient(data.applyGradient);
    label.SetGradientTop(data.gradientTop);
    label.SetGradientBottom(data.gradientBottom);
    label.SetOverflowWidth(data.overflowWidth);
    ApplyText(data, label);
    ApplyWidget(data, label);
}

void Apply(const Data& data, UILabelExt& label) {
    ApplyPlace(data, label);
    // Stops after the place: position and rotation are already set, while effects, text and size
    // stay as they were.
    if (!ApplyFont(data, label)) return Error("刷入UILabel样式信息失败，找不到对应的字体资源文件！！" + data.mFontName);
    label.SetEffectShadow(data.EffectShadow);
    label.SetEffectShaodwColor(data.EffectShaodwColor);
    label.SetEffectShadowDensityX(data.EffectShadowDensityX);
    label.SetEffectShadowDensityY(data.EffectShadowDensityY);
    label.SetEffectShadowDistance(data.EffectShadowDistance);
    label.SetEffectShadowSize(data.EffectShadowSize);
    label.SetEffectOutline(data.EffectOutline);
    label.SetEffectOutlineColor(data.EffectOutlineColor);
    label.SetEffectOutlineDensityX(data.EffectOutlineDensityX);
    label.SetEffectOutlineDensityY(data.EffectOutlineDensityY);
    label.SetEffectOutlineSize(data.EffectOutlineSize);
    label.SetEffectGradient(data.EffectGradient);
    label.SetEffectGradientColorUp(data.EffectGradientColorUp);
    // False for a style read from the binary form into a new record, since Transfer leaves this
    // field out.
    label.SetEffectCenter(data.EffectCenter);
    label.SetEffectGradientColorCenter(data.EffectGradientColorCenter);
    label.SetEffectCenterPos(data.EffectCenterPos);
    label.SetEffectGradientColorDown(data.EffectGradientColorDown);
    ApplyText(data, label);
    ApplyWidget(data, label);
}

void CaptureText(Data& data, const TextWidget& label) {
    constexpr int kPlenty = 100000;
    data.mPos = label.GetTransform().LocalPosition();
    data.mRot = label.GetTransform().LocalRotation();
    const engine::Font* font = label.trueTypeFont();
    const UIFont* bitmapFont = label.bitmapFont();
    // A bitmap font gives false here and the name of its node below, and ApplyFont later refuses
    // such a style. If the label has both, the engine's font wins.
    if (font || bitmapFont) data.mTrueFont = font != nullptr;
    data.mFontName = font ? font->name : bitmapFont ? bitmapFont->GetNode().name : "";
    data.fontSize = label.fontSize();
    data.alignment = label.alignment();
    data.overflowMethod = label.overflowMethod();
    data.spacingX = label.spacingX();
    data.spacingY = label.spacingY();
    data.useFloatSpacing = label.useFloatSpacing();
    data.floatSpacingX = label.floatSpacingX();
    data.floatSpacingY = label.floatSpacingY();
    data.overflowEllipsis = label.overflowEllipsis();
    data.color = label.color();
    data.grayState = label.grayState();
    data.pivot = label.pivot();
    data.width = label.width();
    data.height = label.height();
    data.depth = label.depth();
    data.autoResizeBoxCollider = label.autoResizeBoxCollider;
    data.aspectRatio = label.aspectRatio;
    // Has to come after the plain copies above, which it overwrites, so that styles taken with
    // different texts don't differ in these sizes. A label of 200 by 64 is stored as 100000 by
    // 100000 with ratio 1 under eResizeFreely, and as 200 by 100000 with its own ratio under
    // eResizeHeight.
    if (data.overflowMethod == LabelOverflow::eResizeFreely) {
        data.width = kPlenty;
        data.aspectRatio = 1;
    }
    if (data.overflowMethod == LabelOverflow::eResizeFreely || data.overflowMethod == LabelOverflow::eResizeHeight)
        data.height = kPlenty;
}

void Capture(Data& data, const UILabel& label) {
    // Decides which kind of label Apply will accept later. Fields for the other kind aren't reset,
    // so a record used again still holds their old values, and CollectDiffs compares those too.
    data.eType = LabelStyleTargetType::eLable;
    CaptureText(data, label);
    data.effectStyle = label.effectStyle();
    data.effectColor = label.effectColor();
    data.effectDistance = label.effectDistance();
    data.applyGradient = label.applyGradient();
    data.gradientTop = label.gradientTop();
    data.gradientBottom = label.gradientBottom();
    data.overflowWidth = label.overflowWidth();
}

void Capture(Data& data, const UILabelExt& label) {
    data.eType = LabelStyleTargetType::eLabelEx;
    CaptureText(data, label);
    data.EffectShadow = label.EffectShadow();
    data.EffectShaodwColor = label.EffectShaodwColor();
    data.EffectShadowDensityX = label.EffectShadowDensityX();
    data.EffectShadowDensityY = label.EffectShadowDensityY();
    data.EffectShadowDistance = label.EffectShadowDistance();
    data.EffectShadowSize = label.EffectShadowSize();
    data.EffectOutline = label.EffectOutline();
    data.EffectOutlineColor = label.EffectOutlineColor();
    data.EffectOutlineDensityX = label.EffectOutlineDensityX();
    data.EffectOutlineDensityY = label.EffectOutlineDensityY();
    data.EffectOutlineSize = label.EffectOutlineSize();
    data.EffectGradient = label.EffectGradient();
    data.EffectGradientColorUp = label.EffectGradientColorUp();
    data.EffectCenter = label.EffectCenter();
    data.EffectGradientColorCenter = label.EffectGradientColorCenter();
    data.EffectCenterPos = label.EffectCenterPos();
    data.EffectGradientColorDown = label.EffectGradientColorDown();
}

}  // namespace

bool UILabelStylePropData::Apply(engine::Transform& transform) const {
    engine::Node& node = transform.GetNode();
    // A style for the other kind changes nothing, and the result is true all the same. The free
    // functions need ui:: because the member of the same name hides them.
    if (auto* label = node.GetComponent<UILabel>(); label && eType == LabelStyleTargetType::eLable)
        ui::Apply(*this, *label);
    if (auto* label = node.GetComponent<UILabelExt>(); label && eType == LabelStyleTargetType::eLabelEx)
        ui::Apply(*this, *label);
    return true;
}

bool UILabelStylePropData::Capture(engine::Transform& transform) {
    engine::Node& node = transform.GetNode();
    // The label found sets the kind, not the earlier eType, and a UILabel is taken first. With
    // neither on the node the record stays unchanged.
    if (auto* label = node.GetComponent<UILabel>())
        ui::Capture(*this, *label);
    else if (auto* extended = node.GetComponent<UILabelExt>())
        ui::Capture(*this, *extended);
    return true;
}

}  // namespace ui
