#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "core/objects/UIDataObject.h"
#include "ui/sprite/UISpriteData.h"

namespace ui {

class UIAtlas;

/// A character of a bitmap font, in pixels of the font's picture. Rows count from the top.
class BMGlyph : public core::UIDataObject {
    ENGINE_TYPE(BMGlyph);

public:
    int index = 0;  ///< the character
    int x = 0, y = 0, width = 0, height = 0;
    int offsetX = 0, offsetY = 0;  ///< from the pen to the upper left corner
    int advance = 0;
    int channel = 0;           ///< the channels that hold it, as bits; 0 and 15 mean all
    std::vector<int> kerning;  ///< pairs of the character before and what is added to the advance

    int GetKerning(int previousCode) const;
    void SetKerning(int previousCode, int amount);
    /// Cuts off what lies outside of these edges.
    void Trim(int xMin, int yMin, int xMax, int yMax);

    bool ReadFrom(core::QelmarStream& stream) override;
    std::shared_ptr<core::TrackedObject> NewInstance() const override { return std::make_shared<BMGlyph>(); }
    void CopyTo(core::TrackedObject* target, bool deep) const override;
};

/// The characters of one bitmap font.
class BMFont : public core::UIDataObject {
    ENGINE_TYPE(BMFont);

public:
    using Glyphs = std::vector<std::shared_ptr<BMGlyph>>;

    int mSize = 16, mBase = 0;
    int mWidth = 0, mHeight = 0;  ///< of the font's whole picture
    std::string mSpriteName;      ///< the picture in its atlas
    Glyphs mSaved;

    bool isValid() const { return !mSaved.empty(); }
    int glyphCount() const { return static_cast<int>(mSaved.size()); }
    /// Null where there is none, unless it is to be made. Of several for one character, the last.
    BMGlyph* GetGlyph(int code, bool createIfMissing);
    void Clear();
    void Trim(int xMin, int yMin, int xMax, int yMax);

    bool ReadFrom(core::QelmarStream& stream) override;
    std::shared_ptr<core::TrackedObject> NewInstance() const override { return std::make_shared<BMFont>(); }
    void CopyTo(core::TrackedObject* target, bool deep) const override;

private:
    std::unordered_map<int, BMGlyph*> byCode_;  ///< filled when a glyph is looked for
};

/// Characters that are drawn as one picture of the font's atlas, such as ":)".
class BMSymbol : public core::UIDataObject {
    ENGINE_TYPE(BMSymbol);

public:
    std::string sequence, spriteName;

    const std::u16string& Units() const;
    int length() const { return static_cast<int>(Units().size()); }

    /// Looks the picture up, unless it is known. False where the atlas lacks it.
    bool Validate(UIAtlas* atlas);
    void MarkAsChanged() { isValid_ = false; }
    // As of the last Validate, in pixels.
    int offsetX() const { return offsetX_; }
    int offsetY() const { return offsetY_; }
    int width() const { return width_; }
    int height() const { return height_; }
    int advance() const { return advance_; }
    engine::Rect uvRect() const { return uv_; }

    bool ReadFrom(core::QelmarStream& stream) override;
    std::shared_ptr<core::TrackedObject> NewInstance() const override { return std::make_shared<BMSymbol>(); }
    void CopyTo(core::TrackedObject* target, bool deep) const override;

private:
    mutable std::u16string units_;
    mutable std::string unitsOf_;  ///< the sequence that they were made from
    bool isValid_ = false;
    int offsetX_ = 0, offsetY_ = 0, width_ = 0, height_ = 0, advance_ = 0;
    engine::Rect uv_;
};

}  // namespace ui
