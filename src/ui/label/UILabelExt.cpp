/*
 * Draws a label whose shadow, outline and glow are extra copies of the printed text. BuildGeometry
 * prints the text once through TextLayout, moves it to its pivot and then lets Layers multiply it,
 * effect by effect; each new copy goes to the end of the geometry, so the shadow lies lowest, the
 * outline above it, the glow next and the text on top. The gradient isn't a copy but part of the
 * print, with its outer colours left in TextLayout by LoadSettings. Density and centre fields are
 * clamped while building, not when set.
 */
#include "ui/label/UILabelExt.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/scene/Node.h"
#include "engine/strings/Utf8.h"

namespace ui {

using engine::Color;
using engine::Vector2;

ENGINE_DEFINE(UILabelExt, TextWidget, "UILabelExt") {
    // The strings are names of their own and needn't follow the C++ ones: mEffectOutlight goes
    // with effectOutlight_ and EffectOutLight. Entries that give just a field, such as mItalic or
    // mMaterial, have no setter, so nothing written through them passes Change().
    type.Stored("prefab_root", &UILabelExt::prefab_root)
        .Stored("mMaterial", &UILabelExt::ownMaterial_)
        .Stored("mKeepCharCount", &UILabelExt::keepCharCount_)
        .Stored("mEffectShadow", &UILabelExt::effectShadow_, &UILabelExt::EffectShadow, &UILabelExt::SetEffectShadow)
        .Stored("mEffectShadowColor", &UILabelExt::effectShadowColor_, &UILabelExt::EffectShaodwColor,
                &UILabelExt::SetEffectShaodwColor)
        .Stored("mEffectShadowSize", &UILabelExt::effectShadowSize_, &UILabelExt::EffectShadowSize,
                &UILabelExt::SetEffectShadowSize)
        .Stored("mEffectShadowDistance", &UILabelExt::effectShadowDistance_, &UILabelExt::EffectShadowDistance,
                &UILabelExt::SetEffectShadowDistance)
        .Stored("mEffectShadowDensityX", &UILabelExt::effectShadowDensityX_, &UILabelExt::EffectShadowDensityX,
                &UILabelExt::SetEffectShadowDensityX)
        .Stored("mEffectShadowDensityY", &UILabelExt::effectShadowDensityY_, &UILabelExt::EffectShadowDensityY,
                &UILabelExt::SetEffectShadowDensityY)
        .Stored("mEffectOutline", &UILabelExt::effectOutline_, &UILabelExt::EffectOutline,
                &UILabelExt::SetEffectOutline)
        .Stored("mEffectOutlineColor", &UILabelExt::effectOutlineColor_, &UILabelExt::EffectOutlineColor,
                &UILabelExt::SetEffectOutlineColor)
        .Stored("mEffectOutlineSize", &UILabelExt::effectOutlineSize_, &UILabelExt::EffectOutlineSize,
                &UILabelExt::SetEffectOutlineSize)
        .Stored("mEffectOutlineDensityX", &UILabelExt::effectOutlineDensityX_, &UILabelExt::EffectOutlineDensityX,
                &UILabelExt::SetEffectOutlineDensityX)
        .Stored("mEffectOutlineDensityY", &UILabelExt::effectOutlineDensityY_, &UILabelExt::EffectOutlineDensityY,
                &UILabelExt::SetEffectOutlineDensityY)
        .Stored("mEffectOutlight", &UILabelExt::effectOutlight_, &UILabelExt::EffectOutLight,
                &UILabelExt::SetEffectOutLight)
        .Stored("mEffectOutlightColor", &UILabelExt::effectOutlightColor_, &UILabelExt::EffectOutlightColor,
                &UILabelExt::SetEffectOutlightColor)
        .Stored("mEffectOutlightStrength", &UILabelExt::effectOutlightStrength_, &UILabelExt::EffectOutlightStrength,
                &UILabelExt::SetEffectOutlightStrength)
        .Stored("mEffectGradient", &UILabelExt::effectGradient_, &UILabelExt::EffectGradient,
                &UILabelExt::SetEffectGradient)
        .Stored("mEffectCenter", &UILabelExt::effectCenter_, &UILabelExt::EffectCenter, &UILabelExt::SetEffectCenter)
        .Stored("mEffectCenterPos", &UILabelExt::effectCenterPos_, &UILabelExt::EffectCenterPos,
                &UILabelExt::SetEffectCenterPos)
        .Stored("mEffectGradientColorUp", &UILabelExt::effectGradientColorUp_, &UILabelExt::EffectGradientColorUp,
                &UILabelExt::SetEffectGradientColorUp)
        .Stored("mEffectGradientColorCenter", &UILabelExt::effectGradientColorCenter_,
                &UILabelExt::EffectGradientColorCenter, &UILabelExt::SetEffectGradientColorCenter)
        .Stored("mEffectGradientColorDown", &UILabelExt::effectGradientColorDown_, &UILabelExt::EffectGradientColorDown,
                &UILabelExt::SetEffectGradientColorDown)
        .Stored("mEffectOuterglow", &UILabelExt::effectOuterglow_)
        .Stored("mEffectOuterglowColor", &UILabelExt::effectOuterglowColor_)
        .Stored("mEffectOuterglowSize", &UILabelExt::effectOuterglowSize_)
        .Stored("mEffectOuterglowBlurry", &UILabelExt::effectOuterglowBlurry_)
        .Stored("mBold", &UILabelExt::bold_, &UILabelExt::Bold, &UILabelExt::SetBold)
        .Stored("mItalic", &UILabelExt::italic_)
        .Stored("mReverseItalic", &UILabelExt::reverseItalic_);
}

// TextWidget wakes first, so that the delegate puts its style on a label whose base is ready.
// There is one WhenAwake for all labels of this class.
void UILabelExt::Awake() {
    TextWidget::Awake();
    WhenAwake(*this);
}

// The flag only ever goes up: a text set while locked neither raises nor clears it, and setting an
// equal text counts too.
void UILabelExt::SetText(const std::string& text) {
    textChanged_ |= !textChangeLocked_;
    TextWidget::SetText(text);
}

// The index counts in the printed text, codes included, and the codes go only after the word is
// cut out. Commas and dots end a word but don't begin one: in "Hi, you" index 2, the comma, gives
// "Hi". On a space, start lands behind end and the result is empty, as it is for an index out of
// range.
std::string UILabelExt::GetWordAtCharacterIndex(int index) {
    std::u16string_view text = printedText();
    std::size_t at = static_cast<std::size_t>(index);
    if (index < 0 || at >= text.size()) return {};
    std::size_t start = text.find_last_of(u" \n", at) + 1;  // 0 where there is none
    std::size_t end = std::min(text.find_first_of(u" \n,.", at), text.size());
    return start < end ? engine::ToUtf8(TextLayout::StripSymbols(text.substr(start, end - start))) : "";
}
std::string UILabelExt::GetWordAtPosition(engine::Vector3 worldPos) {
    return GetWordAtCharacterIndex(GetCharacterIndexAtPositionVec3(worldPos, true));
}
std::string UILabelExt::GetWordAtPosition(Vector2 localPos) {
    return GetWordAtCharacterIndex(GetCharacterIndexAtPositionVec2(localPos, true));
}

engine::Material* UILabelExt::material() const {
    return ownMaterial_ ? ownMaterial_.Get() : TextWidget::material();
}

// PrintExtCentered is handed just the middle colour and its height, so the outer two must be here
// even for a gradient of three colours.
void UILabelExt::LoadSettings() {
    TextLayout::gradient = effectGradient_ && !HasPackedFont();
    TextLayout::gradientTop = effectGradientColorUp_;
    TextLayout::gradientBottom = effectGradientColorDown_;
    TextWidget::LoadSettings();
}

/// Copies of the text below each other. The topmost one is always the text itself.
class UILabelExt::Layers {
public:
    // The geometry must hold this one text from vertex 0 on, with a UV and a colour for each
    // vertex, since Add walks all three lists by one index.
    Layers(UILabelExt& label, UIGeometry& geometry) : label_(label), geometry_(geometry) {}

    // The index of the first vertex of the text itself, not a count of layers. It moves with each
    // Add.
    int Top() const { return static_cast<int>(top_); }
    /// The layer right below.
    int BelowTop() const { return static_cast<int>(below_); }

    /// Makes a layer of the topmost copy, and puts another one on top.
    void Add(Vector2 offset, Color color) {
        color.a *= label_.finalAlpha;
        // Rounded to 8 bits a channel by way of Color32, once for the whole layer, and used for
        // vertices whose alpha is exactly 1.
        const Color whole = Color(engine::Color32(label_.Tint(color)));
        // Fixed before the loop, which makes the lists longer as it goes. Indexes are used because
        // growing may move the storage.
        std::size_t end = geometry_.verts.size();
        // The untouched vertex is copied to the end before the old one is shifted and coloured;
        // the other way round, the text on top would take the effect's look. A vertex that isn't
        // opaque scales the effect's alpha by its own.
        for (std::size_t i = top_; i < end; ++i) {
            float alpha = geometry_.colors[i].a;
            geometry_.verts.push_back(geometry_.verts[i]);
            geometry_.uvs.push_back(geometry_.uvs[i]);
            geometry_.colors.push_back(geometry_.colors[i]);
            geometry_.verts[i] += {offset.x, offset.y, 0};
            geometry_.colors[i] = alpha == 1 ? whole : label_.Tint({color.r, color.g, color.b, color.a * alpha});
        }
        // With a text of 40 vertices, the first Add leaves below at 0 and top at 40, the second 40
        // and 80.
        below_ = std::exchange(top_, end);
    }

    /// So many copies side by side along one axis: 1 stands in the middle.
    struct Row {
        int count = 1;
        float start = 0, step = 0;
        float At(int i) const { return start + step * static_cast<float>(i); }
    };
    // A density of n gives n + 1 places centred on 0: size 1 and density 2 stand at -0.5, 0 and
    // 0.5. Without a size, or with a density below 2, one place at 0 is left, so the other axis
    // can still spread.
    static Row Spread(float size, int density) {
        if (density < 2 || size <= 0) return {};
        return {density + 1, size * -0.5f, size / static_cast<float>(density)};
    }
    // Costs x.count times y.count whole copies of the text; two axes of density 8 make 81.
    void AddGrid(Row x, Row y, Vector2 offset, Color color) {
        for (int i = 0; i < x.count; ++i)
            for (int j = 0; j < y.count; ++j) Add(offset + Vector2{x.At(i), y.At(j)}, color);
    }

private:
    UILabelExt& label_;
    UIGeometry& geometry_;
    // Both stay 0 until the first Add, so BelowTop() means the text itself as long as there is no
    // layer.
    std::size_t top_ = 0, below_ = 0;
};

void UILabelExt::BuildGeometry(UIGeometry& geometry) {
    if (!isValid()) return;
    const std::u16string& text = processedText();
    // From here to ClearFonts TextLayout holds this label's settings, so a return in between would
    // skip the release of the fonts.
    UpdateLayoutSettings();
    UseLines();
    TextLayout::tint = Tint({color_.r, color_.g, color_.b, finalAlpha});
    PrintLists lists{geometry.verts, &geometry.uvs, &geometry.colors};
    TextLayout::ExtStyle style{bold_, italic_, reverseItalic_};
    if (effectGradient_ && effectCenter_) {
        // Written straight to the field, since the setter would ask for another rebuild in the
        // middle of this one. The limits keep a part of the line on both sides of the centre
        // colour.
        effectCenterPos_ = std::clamp(effectCenterPos_, 0.01f, 0.99f);
        TextLayout::PrintExtCentered(text, lists, effectGradientColorCenter_, effectCenterPos_, style);
    } else {
        TextLayout::PrintExt(text, lists, style);
    }
    ClearFonts();
    // Has to come before the layers, whose copies take over the moved positions.
    ApplyPivotOffset(geometry.verts, 0);
    // A text from a packed font gets none of the layers, and RaisePostFill isn't called for it.
    if (HasPackedFont()) return;

    Layers layers(*this, geometry);
    if (effectShadow_) AddShadow(layers);
    if (effectOutline_) AddOutline(layers);
    if (effectOutlight_) AddGlow(layers);
    // With a glow the index is that of its last copy, right below the text: 40 vertices and a glow
    // alone give 920, while the text starts at 960.
    RaisePostFill(effectOutlight_ ? layers.BelowTop() : layers.Top());
}

// One copy at the full distance is made in any case, and the grid comes on top of it. Densities 2
// and 1 thus make 1 + 3 copies.
void UILabelExt::AddShadow(Layers& layers) {
    int& densityX = effectShadowDensityX_ = std::clamp(effectShadowDensityX_, 1, 8);
    int& densityY = effectShadowDensityY_ = std::clamp(effectShadowDensityY_, 1, 8);
    layers.Add(effectShadowDistance_, effectShadowColor_);
    if (densityX < 2 && densityY < 2) return;
    layers.AddGrid(Layers::Spread(effectShadowSize_.x, densityX), Layers::Spread(effectShadowSize_.y, densityY),
                   effectShadowDistance_, effectShadowColor_);
}

// One axis without a size is enough to go on: a size of (2, 0) spreads copies sideways only.
void UILabelExt::AddOutline(Layers& layers) {
    effectOutlineDensityX_ = std::clamp(effectOutlineDensityX_, 2, 8);
    effectOutlineDensityY_ = std::clamp(effectOutlineDensityY_, 2, 8);
    Vector2 size = effectOutlineSize_;
    if (size.x <= 0 && size.y <= 0) return;
    layers.AddGrid(Layers::Spread(size.x, effectOutlineDensityX_), Layers::Spread(size.y, effectOutlineDensityY_), {},
                   effectOutlineColor_);
}

// Makes 24 copies, eight ways for each ring, all in the same colour. A strength of 1 puts the
// rings at 1/3, 2/3 and 1, the corners about 1.41 times as far out; the sign of the strength
// doesn't matter.
void UILabelExt::AddGlow(Layers& layers) {
    constexpr Vector2 kRing[] = {{1, 1}, {-1, 1}, {-1, -1}, {1, -1}, {1, 0}, {-1, 0}, {0, 1}, {0, -1}};
    for (int ring = 1; ring <= s_LableLightSteps; ++ring) {
        float distance = std::abs(effectOutlightStrength_) / s_LableLightSteps * static_cast<float>(ring);
        for (Vector2 way : kRing) layers.Add(way * distance, effectOutlightColor_);
    }
}

}  // namespace ui
