/*
 * Adds letter case, gradient, grey, effects and lit links to the text widget. BuildGeometry prints
 * the text and AddEffect then copies it, so that shadows and outlines lie before the text in the
 * vertex arrays; Recolor counts on that order. Printing also tells whether the text has a link,
 * and only then does OnHover look for one under the pointer and swap in a text with that link
 * coloured.
 */
#include "ui/label/UILabel.h"

#include <algorithm>
#include <cmath>

#include "core/language/Localization.h"
#include "engine/log/Log.h"
#include "engine/objects/Value.h"
#include "engine/strings/Utf8.h"
#include "ui/base/UIConfig.h"
#include "ui/input/UICamera.h"
#include "ui/text/LetterCase.h"
#include "ui/text/Markup.h"
#include "ui/widget/UIMath.h"

namespace ui {

using engine::Color;
using engine::Vector2;

ENGINE_DEFINE(UILabel, TextWidget, "Tessark.CommonSystem.UICommon.UI.UILabel") {
    type.Stored("m_nFontId", &UILabel::m_nFontId)
        .Stored("mEffectStyle", &UILabel::effectStyle_, &UILabel::effectStyle, &UILabel::SetEffectStyle)
        .Stored("mEffectColor", &UILabel::effectColor_, &UILabel::effectColor, &UILabel::SetEffectColor)
        .Stored("mEffectDistance", &UILabel::effectDistance_, &UILabel::effectDistance, &UILabel::SetEffectDistance)
        .Stored("mApplyGradient", &UILabel::applyGradient_, &UILabel::applyGradient, &UILabel::SetApplyGradient)
        .Stored("mGradientTop", &UILabel::gradientTop_, &UILabel::gradientTop, &UILabel::SetGradientTop)
        .Stored("mGradientBottom", &UILabel::gradientBottom_, &UILabel::gradientBottom, &UILabel::SetGradientBottom)
        .Stored("mOverflowWidth", &UILabel::overflowWidth_, &UILabel::overflowWidth, &UILabel::SetOverflowWidth)
        .Stored("mModifier", &UILabel::modifier_, &UILabel::modifier, &UILabel::SetModifier)
        .Stored("mOverLinkEnable", &UILabel::overLinkEnable_)
        .Stored("mOverLinkColor", &UILabel::overLinkColor_)
        .Stored("mMultiplyColor", &UILabel::multiplyColor_)
        .Stored("mIsGray", &UILabel::isGrayed_)
        .Stored("mOldColor", &UILabel::oldColor_)
        .Method("OnHover", &UILabel::OnHover);
}

// ---- Text ----

void UILabel::SetText(const std::string& text) {
    // Another text ends the lit state, since textBeforeHover_ no longer belongs to it.
    if (text != text_) linkIsLit_ = false;
    TextWidget::SetText(text);
}

void UILabel::SetModifier(TextModifier modifier) {
    if (Change(modifier_, modifier, kRebuild)) ProcessText();
}

void UILabel::MakePrintedText(std::u16string& printed) const {
    // A custom modifier works on text_ alone and skips the base method; without a function set,
    // eCustom prints like no modifier.
    if (modifier_ == TextModifier::eCustom && customModifier) {
        printed = engine::ToUtf16(customModifier(text_));
        return;
    }
    TextWidget::MakePrintedText(printed);
    if (modifier_ == TextModifier::eToUppercase) ToUpper(printed);
    if (modifier_ == TextModifier::eToLowercase) ToLower(printed);
}

void UILabel::SetShrinkToFit(bool on) {
    // Switching it off leaves the overflow mode as it is.
    if (on) SetOverflowMethod(LabelOverflow::eShrinkContent);
}

// ---- Look ----

void UILabel::SetEffectColor(Color color) {
    if (effectColor_ == color) return;
    effectColor_ = color;
    if (effectStyle_ != LabelEffect::eNone) Apply(kProcess);
}

void UILabel::ChangeGradient(Color& field, Color color) {
    if (field == color) return;
    field = color;
    if (applyGradient_) MarkAsChanged();
}

void UILabel::SetGray(bool gray) {
    constexpr Color kGray{0.5f, 0.5f, 0.5f, 1};
    if (isGrayed_ == gray) return;
    isGrayed_ = gray;
    // Kept before SetColor overwrites it; a colour set while grey is lost when the grey ends.
    if (gray) oldColor_ = color_;
    SetColor(gray ? kGray : oldColor_);
}

int UILabel::quadsPerCharacter() const {
    switch (effectStyle_) {
        case LabelEffect::eShadow:
            return 2;
        case LabelEffect::eOutline:
            return 5;
        case LabelEffect::eOutline8:
            return 9;
        // eOutlight ends here as well: its number of copies depends on the steps and is counted in
        // CopiesOfText.
        default:
            return 1;
    }
}

int UILabel::CopiesOfText() const {
    // With 3 steps that is 1 + 3 * 8 = 25: the text and eight copies for each ring.
    return effectStyle_ == LabelEffect::eOutlight ? 1 + s_LableLightSteps * 8 : quadsPerCharacter();
}

bool UILabel::IsHighDefinition() const {
    return UIConfig::s_bHDLabel;
}

void UILabel::LoadSettings() {
    TextLayout::gradient = applyGradient_ && !HasPackedFont();
    TextLayout::gradientTop = gradientTop_;
    TextLayout::gradientBottom = gradientBottom_;
    TextWidget::LoadSettings();
}

bool UILabel::PrepareTrueTypeMeasure(std::u16string_view text) {
    if (overflow_ == LabelOverflow::eShrinkContent || !trueTypeFont_) {
        engine::Log::Error("非ttf文本Or动态适应文本框大kq小字号，无法获取字体宽高信息！");
        return false;
    }
    EnsureProcessed();
    // The settings stay loaded for the caller to measure with; ClearFonts isn't called here.
    UpdateLayoutSettings();
    TextLayout::Prepare(text);
    return true;
}

// ---- Geometry ----

void UILabel::BuildGeometry(UIGeometry& geometry) {
    if (!isValid()) return;
    const std::u16string& text = processedText();
    UpdateLayoutSettings();
    UseLines();
    TextLayout::tint = TextColor();
    // The arrays may hold other vertices already; pivot and effect start behind them.
    std::size_t first = geometry.verts.size();
    Print(text, geometry);
    ClearFonts();
    // Printing sets this, so it is read after Print.
    hasLink_ = TextLayout::parseLinkEnded;
    // Done before AddEffect, so that the copies take over the moved places.
    ApplyPivotOffset(geometry.verts, first);
    if (!HasPackedFont()) RaisePostFill(AddEffect(geometry, static_cast<int>(first)));
}

bool UILabel::Recolor(std::vector<Color>& colors) {
    // Else a copy of the text may have more than one colour.
    const bool isPlain = trueTypeFont() && !HasPackedFont() && !applyGradient_ &&
                         effectStyle_ != LabelEffect::eOutlight &&
                         !(encoding_ && printedText().find(u'[') != std::u16string::npos);
    if (!isPlain) return false;
    // With a shadow, 80 colours are 40 of the effect followed by 40 of the text.
    const auto text = colors.end() - std::ssize(colors) / quadsPerCharacter();
    std::fill(colors.begin(), text, DrawnEffectColor());
    std::fill(text, colors.end(), TextColor());
    return true;
}

void UILabel::Print(std::u16string_view text, UIGeometry& geometry) {
    TextLayout::Print(text, {geometry.verts, &geometry.uvs, &geometry.colors}, multiplyColor_);
}

/// Gives where the block starts that the last copy was made from.
int UILabel::AddEffect(UIGeometry& geometry, int first) {
    constexpr Vector2 kAround[] = {{1, -1}, {-1, 1}, {1, 1}, {-1, -1}, {-1, 0}, {1, 0}, {0, 1}, {0, -1}};
    constexpr Vector2 kRing[] = {{1, 1}, {-1, 1}, {-1, -1}, {1, -1}, {1, 0}, {-1, 0}, {0, 1}, {0, -1}};
    int last = first, next = first;
    auto add = [&](Vector2 way, Vector2 distance, float strength) {
        last = next;
        AddCopy(geometry, next, {way.x * distance.x, way.y * distance.y}, strength);
    };
    // A shadow uses the first direction, an outline the first four and eOutline8 all eight: a
    // distance of (2, 1) shifts the first by (2, -1).
    for (int i = 0; i + 1 < quadsPerCharacter(); ++i) add(kAround[i], effectDistance_, -1);
    if (effectStyle_ == LabelEffect::eOutlight)
        for (int ring = 1; ring <= s_LableLightSteps; ++ring) {
            // Here x is the reach and y the strength: an x of 6 in 3 steps gives rings at 2, 4 and
            // 6.
            float distance = std::abs(effectDistance_.x) / s_LableLightSteps * static_cast<float>(ring);
            for (Vector2 way : kRing) add(way, {distance, distance}, effectDistance_.y);
        }
    return last;
}

Color UILabel::DrawnEffectColor() const {
    return Tint({effectColor_.r, effectColor_.g, effectColor_.b, effectColor_.a * finalAlpha});
}

/// Puts a copy of the text on top, and makes an effect of what it was made from. `strength` below 0 leaves the
/// characters' own alpha out.
void UILabel::AddCopy(UIGeometry& geometry, int& first, Vector2 offset, float strength) {
    const Color color = DrawnEffectColor();
    // The end is fixed here, since the loop itself makes the arrays grow; indices stay valid when
    // a vector moves its memory.
    std::size_t begin = static_cast<std::size_t>(first), end = geometry.verts.size();
    for (std::size_t i = begin; i < end; ++i) {
        geometry.verts.push_back(geometry.verts[i]);
        geometry.uvs.push_back(geometry.uvs[i]);
        geometry.colors.push_back(geometry.colors[i]);
        geometry.verts[i] += {offset.x, offset.y, 0};
        // Needs the character's alpha, which the next line replaces.
        float alpha = strength < 0 ? color.a : color.a * geometry.colors[i].a * strength;
        geometry.colors[i] = {color.r, color.g, color.b, alpha};
    }
    // The new copy is the unshifted text, and the next call makes its effect of that one.
    first = static_cast<int>(end);
}

// ---- Links ----

void UILabel::OnFrameUpdate() {
    TextWidget::OnFrameUpdate();
    // The pointer can move onto or off a link without leaving the label, so each frame looks
    // again.
    if (isHovered_) OnHover(true);
}

void UILabel::OnHover(bool isOver) {
    if (!hasLink_ || !overLinkEnable_) return;
    isHovered_ = isOver;
    if (isOver) {
        int index = GetCharacterIndexAtPositionVec3(UICamera::lastWorldPosition, true);
        // While the pointer is over a link the lit text remains, also when it goes straight from
        // one link to another.
        if (linkIsLit_ && !FindLink(index).address.empty()) return;
        if (std::u16string lit = linkIsLit_ ? u"" : BuildHoverLinkText(index); !lit.empty()) {
            textBeforeHover_ = text_;
            TextWidget::SetText(engine::ToUtf8(lit));
            linkIsLit_ = true;
            return;
        }
    }
    // SetText also clears linkIsLit_, as the text differs from the lit one.
    if (linkIsLit_) SetText(textBeforeHover_);
}

/// Empty where the character belongs to no whole link.
std::u16string UILabel::BuildHoverLinkText(int index) {
    constexpr std::u16string_view kPop = u"[-]";
    Link link = FindLink(index);
    // An unclosed link has no end to put the colour's end before, so it isn't lit.
    if (link.address.empty() || link.end == std::u16string::npos) return {};
    const std::u16string& text = printedText();
    std::u16string body = text.substr(link.body, link.end - link.body);
    // Ends of colours inside the link go, so that the one added at the end closes the new colour.
    for (std::size_t at; (at = body.find(kPop)) != body.npos;) body.erase(at, kPop.size());
    for (std::size_t at = 0; (at = body.find(u'[', at)) != body.npos; ++at) {
        // Only the first colour code is dropped, since it would override the new one: `[ff0000]go`
        // becomes `go`. Codes of other kinds stay in the text.
        MarkupCode code = MarkupCode::Read(body, at);
        if (code.kind != MarkupCode::Kind::Color) continue;
        body.erase(at, static_cast<std::size_t>(code.length));
        break;
    }
    std::u16string color = engine::ToUtf16(TextLayout::EncodeColor(overLinkColor_));
    return text.substr(0, link.body) + u"[" + color + u"]" + body + std::u16string(kPop) + text.substr(link.end);
}

}  // namespace ui
