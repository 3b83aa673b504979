/*
 * Fills a widget with a grid of atlas pictures, one quad for each cell. BuildGeometry checks that
 * the grid can be drawn and looks up each name, and AddCell turns the picture found into texture
 * coordinates and four vertices.
 */
#include "ui/sprite/SplitSprite.h"

#include "engine/graphics/Texture.h"
#include "engine/objects/Kinds.h"
#include "ui/widget/UIMath.h"

namespace ui {

ENGINE_DEFINE(SplitSprite, UISprite, "UIExtend.List.SplitSprite") {
    type.Stored("allSpriteNames", &SplitSprite::allSpriteNames)
        .Stored("allFlipType", &SplitSprite::allFlipType)
        .Stored("gridX", &SplitSprite::gridX)
        .Stored("gridY", &SplitSprite::gridY)
        .Stored("cutPixelLeft", &SplitSprite::cutPixelLeft)
        .Stored("cutPixelTop", &SplitSprite::cutPixelTop)
        .Stored("cutPixelRight", &SplitSprite::cutPixelRight)
        .Stored("cutPixelBottom", &SplitSprite::cutPixelBottom);
}

void SplitSprite::BuildGeometry(UIGeometry& geometry) {
    if (!mainTexture() || !mAtlas || gridX < 1 || gridY < 1) return;
    // Dividing avoids the overflow that gridX * gridY could run into, and the check keeps every
    // index below within the list. With 5 names for 2 by 3 cells, 5 / 2 = 2 is less than 3 and
    // nothing is drawn.
    if (std::ssize(allSpriteNames) / gridX < gridY) return;
    const int first = static_cast<int>(geometry.verts.size());
    for (int column = 0; column < gridX; ++column)
        for (int row = 0; row < gridY; ++row)
            if (const auto sprite = mAtlas->GetSprite(allSpriteNames[static_cast<std::size_t>(column + gridX * row)]))
                AddCell(geometry, *sprite, column, row);
    RaisePostFill(first);
}

void SplitSprite::AddCell(UIGeometry& geometry, const UISpriteData& sprite, int column, int row) const {
    constexpr float kCut = 0.65f;  ///< pixels
    const engine::Texture* texture = mainTexture();
    // The picture's borders are left out; only what lies inside them is shown.
    const engine::Rect part = UIMath::PixelsToUV(
        {static_cast<float>(sprite.x + sprite.borderLeft), static_cast<float>(sprite.y + sprite.borderTop),
         static_cast<float>(sprite.width - sprite.borderLeft - sprite.borderRight),
         static_cast<float>(sprite.height - sprite.borderTop - sprite.borderBottom)},
        texture->Width(), texture->Height());
    float left = part.x, right = part.x + part.width, bottom = part.y, top = part.y + part.height;

    const std::size_t cell = static_cast<std::size_t>(column + gridX * row);
    const FlipMode flip = cell < allFlipType.size() ? allFlipType[cell] : FlipMode::eNothing;
    float cutX = kCut / static_cast<float>(texture->Width()), cutY = cutX;
    // A flip swaps the two ends and turns the sign of the cut, so that the cuts below still go
    // inwards. With 0.2 to 0.4 flipped, left is 0.4 and becomes smaller, right is 0.2 and becomes
    // larger.
    if (flip == FlipMode::eHorizontally || flip == FlipMode::eBoth) std::swap(left, right), cutX = -cutX;
    if (flip == FlipMode::eVertically || flip == FlipMode::eBoth) std::swap(bottom, top), cutY = -cutY;
    // Sides that touch another cell are always cut. Row 0 is the uppermost, hence the top is cut
    // for the rows after it.
    if (column > 0 || cutPixelLeft) left += cutX;
    if (column < gridX - 1 || cutPixelRight) right -= cutX;
    if (row > 0 || cutPixelTop) top -= cutY;
    if (row < gridY - 1 || cutPixelBottom) bottom += cutY;
    const float gray = grayState() ? GrayAddUVVal : 0;

    const engine::Vector4 drawn = GetDrawingDimensions();
    const float width = (drawn.z - drawn.x) / static_cast<float>(gridX);
    const float height = (drawn.w - drawn.y) / static_cast<float>(gridY);
    // Rows count downwards from the upper edge: with a height of 90 from 0 and three rows, row 1
    // has its top at 60.
    const float x = drawn.x + width * static_cast<float>(column), y = drawn.w - height * static_cast<float>(row);
    const engine::Color color = drawingColor();
    auto add = [&](float cornerX, float cornerY, float u, float v) {
        geometry.verts.push_back({cornerX, cornerY, 0});
        geometry.uvs.push_back({u, v + gray});
        geometry.colors.push_back(color);
    };
    add(x, y - height, left, bottom);
    add(x, y, left, top);
    add(x + width, y, right, top);
    add(x + width, y - height, right, bottom);
}

}  // namespace ui
