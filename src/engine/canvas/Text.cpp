#include "engine/canvas/Text.h"

#include <cmath>

#include "engine/base/Convert.h"
#include "engine/base/Kinds.h"
#include "engine/canvas/CanvasPainter.h"
#include "engine/scene/Transform.h"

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

/// One of the node's axes on the screen.
Vector2 Axis(const Matrix4x4& world, int column) {
    return {world(0, column), world(1, column)};
}

}  // namespace

Paragraph Text::MakeParagraph(float scale) const {
    return {font ? font : Handle<Font>(Font::Default()),
            Saturate<int>(std::round(static_cast<float>(fontSize) * scale)),
            fontStyle,
            anchor,
            lineSpacing,
            wraps};
}

float Text::BestWidth() const {
    return MakeParagraph(1).BestWidth(text);
}

void Text::Prepare() {
    Paragraph paragraph = MakeParagraph(Axis(GetTransform().LocalToWorldMatrix(), 1).Magnitude());
    paragraph.font->RequestCharacters(text, paragraph.size, paragraph.style);
}

void Text::Paint(CanvasPainter& painter, Color32 tint) {
    const Matrix4x4& world = GetTransform().LocalToWorldMatrix();
    Vector2 right = Axis(world, 0), up = Axis(world, 1);
    float wide = right.Magnitude(), high = up.Magnitude();
    Rect rect = GetRect();
    Vector3 corner = world.MultiplyPoint3x4({rect.x, rect.y, 0});
    right = right.Normalized();
    up = up.Normalized();
    if (up.x == 0) corner = {std::round(corner.x), std::round(corner.y), 0};  // pixel on pixel

    Paragraph paragraph = MakeParagraph(high);
    std::vector<QuadVertex> quads;
    for (const auto& [pen, info] : paragraph.Place(text, {rect.width * wide, rect.height * high})) {
        auto add = [&, pen = pen](int x, int y, Vector2 uv) {
            Vector2 at = right * (pen.x + static_cast<float>(x)) + up * (pen.y + static_cast<float>(y));
            quads.push_back({{corner.x + at.x, corner.y + at.y, 0}, uv, tint});
        };
        add(info.minX, info.minY, info.uvBottomLeft);
        add(info.minX, info.maxY, info.uvTopLeft);
        add(info.maxX, info.maxY, info.uvTopRight);
        add(info.maxX, info.minY, info.uvBottomRight);
    }
    painter.Add(quads, paragraph.font->MainTexture());
}

}  // namespace engine
