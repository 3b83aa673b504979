/*
 * Lays out text as textured quads at its size in pixels and keeps them until something they depend
 * on changes. Describe gathers all of that into a Painted value, which Prepare and Paint compare
 * with the last one. Prepare asks the font for the characters, and Paint calls Layout if needed
 * and hands the quads to the painter. RemoveTags splits the colour tags from the characters before
 * measuring, requesting and placing.
 */
#include "engine/canvas/Text.h"

#include <charconv>
#include <cmath>
#include <optional>

#include "engine/canvas/CanvasPainter.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Transform.h"
#include "engine/strings/Convert.h"
#include "engine/strings/Utf8.h"

namespace engine {

ENGINE_DEFINE(Text, Widget, "Text") {
    type.Stored("text", &Text::text)
        .Stored("font", &Text::font)
        .Stored("fontSize", &Text::fontSize)
        .Stored("fontStyle", &Text::fontStyle)
        .Stored("anchor", &Text::anchor)
        .Stored("lineSpacing", &Text::lineSpacing)
        .Stored("wraps", &Text::wraps);
}

namespace {

/// A text without its tags.
struct Plain {
    std::string text;
    /// From which character on which colour holds; none is the widget's own.
    std::vector<std::pair<std::size_t, std::optional<Color32>>> colors;

    // The last entry at or before the character wins. A closing tag therefore leads back to the
    // widget's colour, not to that of an enclosing tag.
    Color32 ColorOf(std::size_t character, Color32 own) const {
        std::optional<Color32> color;
        for (const auto& [begin, value] : colors)
            if (begin <= character) color = value;
        // The widget's alpha is kept, so tagged parts fade along with the rest.
        if (color) color->a = own.a;
        return color.value_or(own);
    }
};

std::optional<Color32> ReadColor(std::string_view hex) {
    std::uint32_t value = 0;
    const auto read = std::from_chars(hex.data(), hex.data() + hex.size(), value, 16);
    // Needs exactly six digits, all of them read: "ff8000" gives 255, 128, 0, while "ff80" or
    // "ff80zz" gives none.
    if (hex.size() != 6 || read.ptr != hex.data() + hex.size()) return std::nullopt;
    auto channel = [value](int shift) { return static_cast<std::uint8_t>(value >> shift); };
    return Color32(channel(16), channel(8), channel(0), 255);
}

Plain RemoveTags(std::string_view text) {
    constexpr std::string_view kBegin = "<color=#", kEnd = "</color>";
    Plain plain;
    for (std::size_t i = 0, characters = 0; i < text.size();) {
        const std::string_view rest = text.substr(i);
        const auto color = rest.starts_with(kBegin) ? ReadColor(rest.substr(kBegin.size(), 6)) : std::nullopt;
        // A tag that is malformed or not closed by '>' falls through and stays in the text as
        // plain characters.
        if (color && rest.substr(kBegin.size() + 6).starts_with('>')) {
            plain.colors.emplace_back(characters, color);
            i += kBegin.size() + 7;
        } else if (rest.starts_with(kEnd)) {
            plain.colors.emplace_back(characters, std::nullopt);
            i += kEnd.size();
        } else {
            const std::size_t begin = i;
            NextCharacter(text, i);
            plain.text += text.substr(begin, i - begin);
            // Counts characters, not bytes, because ColorOf is asked with the character index that
            // Place returns.
            ++characters;
        }
    }
    return plain;
}

/// One of the node's axes on the screen.
Vector2 Axis(const Matrix4x4& world, int column) {
    return {world(0, column), world(1, column)};
}

}  // namespace

Paragraph Text::MakeParagraph(float scale) const {
    // A font size of 24 at 1.5 pixels a unit asks for characters of 36 pixels.
    return {font ? font : Handle<Font>(Font::Default()),
            Saturate<int>(std::round(static_cast<float>(fontSize) * scale)),
            fontStyle,
            anchor,
            lineSpacing,
            wraps};
}

float Text::BestWidth() const {
    // At scale 1 the width comes out in the canvas's units, not in pixels.
    return MakeParagraph(1).BestWidth(RemoveTags(text).text);
}

Text::Painted Text::Describe(Color32 tint) const {
    const Matrix4x4& world = GetTransform().LocalToWorldMatrix();
    Paragraph paragraph = MakeParagraph(Axis(world, 1).Magnitude());
    const int revision = paragraph.font->Revision();
    return {text, std::move(paragraph), revision, world, GetRect(), tint};
}

void Text::Prepare() {
    // The tint isn't known until Paint, so the last one stands in, and a change of colour alone
    // requests nothing.
    const Painted wanted = Describe(painted_.tint);
    if (wanted != painted_)
        wanted.paragraph.font->RequestCharacters(RemoveTags(text).text, wanted.paragraph.size, wanted.paragraph.style);
}

void Text::Paint(CanvasPainter& painter, Color32 tint) {
    if (Painted wanted = Describe(tint); wanted != painted_) {
        quads_ = Layout(wanted);
        painted_ = std::move(wanted);
        // Read again after Layout: if placing the text raised the revision, the older number would
        // make the next Paint lay it out once more.
        painted_.revision = painted_.paragraph.font->Revision();
    }
    painter.Add(quads_, painted_.paragraph.font->MainTexture());
}

std::vector<QuadVertex> Text::Layout(const Painted& wanted) const {
    const auto& [shown, paragraph, revision, world, rect, tint] = wanted;
    Vector2 right = Axis(world, 0), up = Axis(world, 1);
    float wide = right.Magnitude(), high = up.Magnitude();
    Vector3 corner = world.MultiplyPoint3x4({rect.x, rect.y, 0});
    // Pen positions and glyph sizes are in pixels already, so the axes only give directions; their
    // lengths went into the font size and the rectangle.
    right = right.Normalized();
    up = up.Normalized();
    // Only upright text is rounded to whole pixels.
    if (up.x == 0) corner = {std::round(corner.x), std::round(corner.y), 0};  // pixel on pixel

    const Plain plain = RemoveTags(shown);
    std::vector<QuadVertex> quads;
    for (const auto& [pen, info, index] : paragraph.Place(plain.text, {rect.width * wide, rect.height * high})) {
        const Color32 color = plain.ColorOf(index, wanted.tint);
        auto add = [&, pen = pen](int x, int y, Vector2 uv) {
            Vector2 at = right * (pen.x + static_cast<float>(x)) + up * (pen.y + static_cast<float>(y));
            quads.push_back({{corner.x + at.x, corner.y + at.y, 0}, uv, color});
        };
        add(info.minX, info.minY, info.uvBottomLeft);
        add(info.minX, info.maxY, info.uvTopLeft);
        add(info.maxX, info.maxY, info.uvTopRight);
        add(info.maxX, info.minY, info.uvBottomRight);
    }
    return quads;
}

}  // namespace engine
