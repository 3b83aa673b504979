#pragma once

#include <vector>

#include "ui/sprite/UISprite.h"

namespace ui {

/// One widget that shows several pictures of its atlas in a grid, each in a cell of its own.
class SplitSprite : public UISprite {
    ENGINE_TYPE(SplitSprite);

public:
    /// Row by row, from the upper left. With fewer names than cells nothing is drawn; a name that the atlas lacks
    /// leaves its cell empty.
    std::vector<std::string> allSpriteNames;
    std::vector<FlipMode> allFlipType;  ///< may be shorter
    int gridX = 1, gridY = 2;
    /// Less than a pixel is cut off each picture, so that no neighbour shines through. At the grid's outer sides that
    /// happens only when it is asked for.
    bool cutPixelLeft = false, cutPixelTop = false, cutPixelRight = false, cutPixelBottom = false;

protected:
    void BuildGeometry(UIGeometry& geometry) override;

private:
    void AddCell(UIGeometry& geometry, const UISpriteData& sprite, int column, int row) const;
};

}  // namespace ui
