/*
 * Lays text labels over a picture: the picture is turned into a key, Localization is asked for the
 * texts under it, and each label gets its text and look. Both components go from LocalizeSprite or
 * LocalizeTexture through KeyOf to their own ShowTexts, where an empty key or an empty answer
 * hides the labels. One makes further labels when the texts outnumber them, the other collects
 * numbered children in Start and takes only as many texts as it found labels. Text i belongs to
 * label i, so the order of the list matters.
 */
#include "ui/scripting/ImageLocalization.h"

#include <cmath>

#include "core/language/LanguageManager.h"
#include "core/language/Localization.h"
#include "core/log/FrameworkLog.h"
#include "engine/log/Log.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"
#include "engine/text/Font.h"
#include "ui/label/UILabelExt.h"
#include "ui/sprite/UISprite.h"
#include "ui/sprite/UITexture.h"
#include "ui/style/LabelLocalization.h"
#include "ui/style/UILabelMark.h"

namespace ui {
namespace {

using core::FrameworkLog;
using core::ImageText;
using core::ImageTextStyle;
using engine::Vector2;

// The highest byte becomes the first component and the lowest the last, each scaled from 0..255 to
// 0..1: 0xFF000080 gives (1, 0, 0, 0.502).
engine::Color ColorOf(std::uint32_t rgba) {
    const auto part = [&](int shift) { return static_cast<float>(rgba >> shift & 255) / 255; };
    return {part(24), part(16), part(8), part(0)};
}

/// As many whole parts as fit.
int Whole(float size, float part) {
    // A size of 100 with parts of 30 gives trunc(3.33) * 30 = 90. A part below 1 leaves the size
    // as it is, which also keeps zero out of the division.
    return static_cast<int>(part >= 1 ? std::trunc(size / part) * part : size);
}

// Cuts the fraction off toward zero, so 1.9 becomes 1.
int Round(float number) {
    return static_cast<int>(number);
}

// A font that isn't found leaves the label with the one it has, while the size is set either way.
// LanguageManager::Instance is used untested here, so the caller has to check it first.
void SetFont(UILabelExt& label, const ImageTextStyle& style) {
    const engine::AnyHandle font = core::LanguageManager::Instance->GetFont(style.fontName);
    if (font)
        label.SetTrueTypeFont(engine::Handle<engine::Font>::Cast(font).Get());
    else
        FrameworkLog::Warning("图集字替换功能，获取字体异常！" + style.fontName);
    label.SetFontSize(style.fontSize);
}

}  // namespace

// ---- What both have in common ----

void ImageTexts::SetLabelsActive(bool active) {
    for (const auto& label : labels)
        if (label) label->GetNode().SetActive(active);
}

// Atlas "common" with sprite "title" gives "common-title".
std::string ImageTexts::KeyOf(const UISprite& sprite) {
    return sprite.atlas() ? sprite.atlas()->Name() + "-" + sprite.spriteName() : "";
}

// A texture has no atlas, so its key starts with the hyphen. Each "_rgb" is cut out of the name
// first: "icon_rgb" is looked up as "-icon".
std::string ImageTexts::KeyOf(const UITexture& texture) {
    const engine::Texture* shown = texture.mainTexture();
    if (!shown) return "";
    std::string name = shown->name;
    constexpr std::string_view kMark = "_rgb";
    for (std::size_t at; (at = name.find(kMark)) != name.npos;) name.erase(at, kMark.size());
    return "-" + name;
}

void ImageTexts::Dress(UILabelExt& label, const UIWidget& image, const ImageTextStyle& style) {
    const Vector2 size{static_cast<float>(image.width()), static_cast<float>(image.height())};
    // The style's position counts from the picture's centre, so the way from pivot to centre is
    // added. With a pivot offset of (0, 0) on a 200 by 100 picture, subtracting (-100, -50) moves
    // the label by (100, 50).
    const Vector2 pivot = image.pivotOffset() - Vector2{0.5f, 0.5f};
    label.GetTransform().SetLocalEulerAngles(style.rotation);
    label.GetTransform().SetLocalPosition(style.position - engine::Vector3{pivot.x * size.x, pivot.y * size.y, 0});
    // style.size is a step, not the label's size: a picture 200 wide with a step of 30 gets a
    // label 180 wide.
    label.SetDimensions(Whole(size.x, style.size.x), Whole(size.y, style.size.y));

    label.SetAlignment(TextAlignmentUtil::FromInt(style.alignment));
    label.SetOverflowMethod(LabelOverflowUtil::FromInt(style.overflow));
    label.SetSpacingX(style.spacingX);
    label.SetSpacingY(style.spacingY);
    label.SetColor(ColorOf(style.color));
    label.SetEffectGradient(style.gradient);
    label.SetEffectGradientColorUp(ColorOf(style.gradientTop));
    label.SetEffectGradientColorDown(ColorOf(style.gradientBottom));
    label.SetEffectCenter(style.centerGradient);
    label.SetEffectGradientColorCenter(ColorOf(style.gradientCenter));
    label.SetEffectCenterPos(style.centerPosition);
    label.SetEffectOutline(style.outline);
    label.SetEffectOutlineColor(ColorOf(style.outlineColor));
    label.SetEffectOutlineDensityX(Round(style.outlineDensityX));
    label.SetEffectOutlineDensityY(Round(style.outlineDensityY));
    label.SetEffectOutlineSize({style.outlineSize, style.outlineSize});
    label.SetEffectShadow(style.shadow);
    label.SetEffectShaodwColor(ColorOf(style.shadowColor));
    label.SetEffectShadowDensityX(Round(style.shadowDensityX));
    label.SetEffectShadowDensityY(Round(style.shadowDensityY));
    // One number serves both axes, with y negated: a distance of 2 gives (2, -2).
    label.SetEffectShadowDistance({style.shadowDistance, -style.shadowDistance});
    label.SetEffectShadowSize({style.shadowSize, style.shadowSize});
}

// ---- As many labels as it needs ----

ENGINE_DEFINE(ImageLocalizationEx, StreamDataBehaviour, "CCore.Localization.ImageLocalizationEx") {
    // targetImage isn't among the stored fields, and ShowTexts hides the labels as long as it is
    // empty.
    type.Stored("labels", &ImageLocalizationEx::labels).Stored("root", &ImageLocalizationEx::root);
}

// The target is set before the texts are looked up because ShowTexts takes depth, size and pivot
// from it. Null fails both casts and so hides the labels too.
void ImageLocalizationEx::SetTargetImage(UIWidget* image) {
    targetImage = image;
    if (auto* sprite = dynamic_cast<UISprite*>(image))
        LocalizeSprite(*sprite);
    else if (auto* texture = dynamic_cast<UITexture*>(image))
        LocalizeTexture(*texture);
    else
        SetLabelsActive(false);
}

void ImageLocalizationEx::LocalizeSprite(UISprite& sprite) {
    ShowTexts(sprite.spriteName().empty() ? "" : KeyOf(sprite));
}

void ImageLocalizationEx::LocalizeTexture(UITexture& texture) {
    ShowTexts(KeyOf(texture));
}

void ImageLocalizationEx::ShowTexts(const std::string& key) {
    const std::vector<ImageText> texts =
        key.empty() ? std::vector<ImageText>() : core::Localization::Instance->GetTexts(key);
    // SetFont needs the language manager, so without one the labels are hidden even if texts were
    // found.
    const bool hasLanguages = core::LanguageManager::Instance;
    if (!texts.empty() && !hasLanguages) FrameworkLog::Warning("请先启动引擎，才可使用图集字替换功能！");
    if (texts.empty() || !targetImage || !hasLanguages) return SetLabelsActive(false);

    EnsureLabelCount(texts.size());
    SetLabelsActive(true);
    for (std::size_t i = 0; i < texts.size(); ++i) {
        UILabelExt* label = labels[i].Get();
        if (!label) continue;
        // One above the picture, so that the text is drawn over it within the panel.
        label->SetDepth(targetImage->depth() + 1);
        label->SetText(LabelLocalization::UnescapeLineEnds(texts[i].text));
        if (!texts[i].style) return label->MarkAsChanged();
        const ImageTextStyle& style = *texts[i].style;
        SetFont(*label, style);
        Dress(*label, *targetImage, style);
        label->SetEffectOutLight(style.outerLight);
        label->SetEffectOutlightColor(ColorOf(style.outerLightColor));
        label->SetEffectOutlightStrength(style.outerLightStrength);
        if (auto* mark = label->GetNode().GetComponent<UILabelMark>()) mark->Apply();
        label->MarkAsChanged();
    }
}

// Labels are kept for reuse, never removed. With three labels and two texts the third is only
// disabled, since SetLabelsActive switches the nodes of all of them on afterwards.
void ImageLocalizationEx::EnsureLabelCount(std::size_t count) {
    for (std::size_t i = 0; i < labels.size(); ++i)
        if (labels[i]) labels[i]->SetEnabled(i < count);
    while (labels.size() < count) {
        auto* node = engine::Create<engine::Node>("textex" + std::to_string(labels.size()));
        // The node stays inactive until layer, parent and prefab_root are set, so the label
        // doesn't become active half set up.
        node->SetActive(false);
        node->layer = GetNode().layer;
        node->GetTransform().SetParent(&GetTransform(), false);
        UILabelExt* label = node->AddComponent<UILabelExt>();
        label->prefab_root = root;
        node->SetActive(true);
        labels.push_back(label);
    }
}

// ---- Labels of the template ----

ENGINE_DEFINE(ImageLocalization, StreamDataBehaviour, "CCore.Localization.ImageLocalization") {
    type.Stored("labels", &ImageLocalization::labels)
        .Stored("uiTexture", &ImageLocalization::uiTexture)
        .Stored("uiSprite", &ImageLocalization::uiSprite);
}

void ImageLocalization::Start() {
    // The list's size is also the number of the next child to look for, so it has to start at
    // zero.
    labels.clear();
    // Stops at the first missing number: with "text0", "text1" and "text3" only two are taken. A
    // child without a UILabelExt still fills its place, which keeps the later labels in step with
    // their texts.
    while (const engine::Transform* child = GetTransform().Find("text" + std::to_string(labels.size())))
        labels.push_back(child->GetNode().GetComponent<UILabelExt>());
    uiTexture = GetNode().GetComponent<UITexture>();
    uiSprite = GetNode().GetComponent<UISprite>();
}

void ImageLocalization::LocalizeSprite(UISprite* sprite) {
    if (!sprite) sprite = uiSprite.Get();
    ShowTexts(sprite ? KeyOf(*sprite) : "");
}

// With neither an argument nor a texture of its own it leaves the labels as they are, where
// LocalizeSprite would hide them.
void ImageLocalization::LocalizeTexture(UITexture* texture) {
    if (!texture) texture = uiTexture.Get();
    if (texture) ShowTexts(KeyOf(*texture));
}

void ImageLocalization::ShowTexts(const std::string& key) {
    const std::vector<ImageText> texts =
        key.empty() ? std::vector<ImageText>() : core::Localization::Instance->GetTexts(key);
    // Labels are laid out by the component's own picture, the sprite before the texture, even when
    // the key came from another one.
    const UIWidget* image = uiSprite.Get();
    if (!image) image = uiTexture.Get();
    if (texts.empty() || !image) return SetLabelsActive(false);
    // The labels are fixed by the template, so another number of texts can't be matched to them
    // and none is shown.
    if (texts.size() != labels.size()) {
        engine::Log::Error("图片文本更新，更改的图片与原图片字符串种类不一致！");
        return SetLabelsActive(false);
    }
    SetLabelsActive(true);
    for (std::size_t i = 0; i < texts.size(); ++i) {
        UILabelExt* label = labels[i].Get();
        if (!label) continue;
        label->SetText(texts[i].text);
        if (!texts[i].style) return label->MarkAsChanged();
        // Font, font size and depth aren't touched here and stay as the label has them.
        Dress(*label, *image, *texts[i].style);
        label->MarkAsChanged();
    }
}

}  // namespace ui
