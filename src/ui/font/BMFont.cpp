/*
 * Keeps the glyphs of bitmap fonts and the symbols drawn as atlas pictures, and reads both from a
 * binary stream in a fixed order. A font owns its glyphs in mSaved and finds them through byCode_,
 * plain pointers that are filled in at the first lookup, so code that replaces glyphs has to empty
 * byCode_ too. Symbols also keep derived data: their UTF-16 text follows the sequence by itself,
 * while their atlas values stay until MarkAsChanged.
 */
#include "ui/font/BMFont.h"

#include <algorithm>

#include "core/stream/QelmarStream.h"
#include "engine/graphics/Texture.h"
#include "engine/objects/Kinds.h"
#include "engine/strings/Utf8.h"
#include "resource/stored/TokenStreamLoader.h"
#include "ui/sprite/UIAtlas.h"
#include "ui/widget/UIMath.h"

namespace ui {

ENGINE_DEFINE(BMGlyph, core::UIDataObject, "Tessark.CommonSystem.UICommon.UI.BMGlyph") {
    type.Stored("index", &BMGlyph::index)
        .Stored("x", &BMGlyph::x)
        .Stored("y", &BMGlyph::y)
        .Stored("width", &BMGlyph::width)
        .Stored("height", &BMGlyph::height)
        .Stored("offsetX", &BMGlyph::offsetX)
        .Stored("offsetY", &BMGlyph::offsetY)
        .Stored("advance", &BMGlyph::advance)
        .Stored("channel", &BMGlyph::channel)
        .Stored("kerning", &BMGlyph::kerning);
}
ENGINE_DEFINE(BMFont, core::UIDataObject, "Tessark.CommonSystem.UICommon.UI.BMFont") {
    type.Stored("mSize", &BMFont::mSize)
        .Stored("mBase", &BMFont::mBase)
        .Stored("mWidth", &BMFont::mWidth)
        .Stored("mHeight", &BMFont::mHeight)
        .Stored("mSpriteName", &BMFont::mSpriteName)
        .Stored("mSaved", &BMFont::mSaved);
}
ENGINE_DEFINE(BMSymbol, core::UIDataObject, "Tessark.CommonSystem.UICommon.UI.BMSymbol") {
    type.Stored("sequence", &BMSymbol::sequence).Stored("spriteName", &BMSymbol::spriteName);
}

// ---- BMGlyph ----

int BMGlyph::GetKerning(int previousCode) const {
    // Code 0 stands for no character before. In the pairs 65, -1, 86, -2, the code 86 gives -2; a
    // single value left at the end is passed over.
    if (previousCode != 0)
        for (std::size_t i = 0; i + 1 < kerning.size(); i += 2)
            if (kerning[i] == previousCode) return kerning[i + 1];
    return 0;
}

// Overwrites the pair if the code has one, and appends it otherwise, so setting a code twice
// doesn't add a second pair.
void BMGlyph::SetKerning(int previousCode, int amount) {
    for (std::size_t i = 0; i + 1 < kerning.size(); i += 2)
        if (kerning[i] == previousCode) {
            kerning[i + 1] = amount;
            return;
        }
    kerning.insert(kerning.end(), {previousCode, amount});
}

void BMGlyph::Trim(int xMin, int yMin, int xMax, int yMax) {
    // Taken before x and y move, since the cuts at the far edges are measured from the old ones.
    // With x 10, width 20 and edges 15 and 25, x becomes 15, offsetX grows by 5 and the width ends
    // at 10. The advance stays, so the text keeps its spacing.
    int right = x + width, bottom = y + height;
    if (int cut = std::max(xMin - x, 0)) {
        x += cut;
        width -= cut;
        offsetX += cut;
    }
    if (int cut = std::max(yMin - y, 0)) {
        y += cut;
        height -= cut;
        offsetY += cut;
    }
    width -= std::max(right - xMax, 0);
    height -= std::max(bottom - yMax, 0);
}

bool BMGlyph::ReadFrom(core::QelmarStream& stream) {
    for (int* value : {&index, &x, &y, &width, &height, &offsetX, &offsetY, &advance, &channel})
        *value = stream.ReadInt();
    kerning.clear();
    // Counts single numbers, not pairs.
    for (int left = resource::ReadCount(stream, sizeof(std::int32_t)); left > 0; --left)
        kerning.push_back(stream.ReadInt());
    return true;
}

void BMGlyph::CopyTo(core::TrackedObject* target, bool deep) const {
    // Throws std::bad_cast for a target of another type. The kerning is copied by value, so even a
    // shallow copy has its own.
    dynamic_cast<BMGlyph&>(*target) = *this;
    UIDataObject::CopyTo(target, deep);
}

// ---- BMFont ----

BMGlyph* BMFont::GetGlyph(int code, bool createIfMissing) {
    // An empty index is built from mSaved. Glyphs put into mSaved directly after that are not
    // found until byCode_ is emptied.
    if (byCode_.empty())
        for (const auto& glyph : mSaved) byCode_[glyph->index] = glyph.get();
    if (auto found = byCode_.find(code); found != byCode_.end()) return found->second;
    if (!createIfMissing) return nullptr;
    auto glyph = std::make_shared<BMGlyph>();
    glyph->index = code;
    // mSaved owns the glyph. The list may move its shared pointers as it grows, but the glyphs
    // stay where they are, so the index remains valid.
    mSaved.push_back(glyph);
    return byCode_[code] = glyph.get();
}

// Both have to go together, as the index would otherwise point at freed glyphs. The same holds for
// pointers that GetGlyph gave out.
void BMFont::Clear() {
    mSaved.clear();
    byCode_.clear();
}

void BMFont::Trim(int xMin, int yMin, int xMax, int yMax) {
    for (const auto& glyph : mSaved) glyph->Trim(xMin, yMin, xMax, yMax);
}

bool BMFont::ReadFrom(core::QelmarStream& stream) {
    // Nine numbers and the kerning count: 40 bytes for a glyph without kerning.
    constexpr std::size_t kSmallestGlyph = 10 * sizeof(std::int32_t);
    for (int* value : {&mSize, &mBase, &mWidth, &mHeight}) *value = stream.ReadInt();
    mSpriteName = stream.ReadString();
    // Makes the next lookup build an index that includes the glyphs read below.
    byCode_.clear();
    for (int left = resource::ReadCount(stream, kSmallestGlyph); left > 0; --left) {
        mSaved.push_back(std::make_shared<BMGlyph>());
        mSaved.back()->ReadFrom(stream);
    }
    return true;
}

void BMFont::CopyTo(core::TrackedObject* target, bool deep) const {
    auto& other = dynamic_cast<BMFont&>(*target);
    // Copies shared pointers, so a shallow copy has the same glyphs as its source, and changing
    // one there changes both. A deep copy gets clones.
    other = *this;
    if (deep)
        for (auto& glyph : other.mSaved) glyph = std::static_pointer_cast<BMGlyph>(glyph->Clone());
    // The copied index still points at the source's glyphs; a deep copy would hand those out in
    // place of its own.
    other.byCode_.clear();
    UIDataObject::CopyTo(target, deep);
}

// ---- BMSymbol ----

const std::u16string& BMSymbol::Units() const {
    // Converts again only when the sequence differs from the one last converted, so it can be
    // assigned without telling anyone.
    if (unitsOf_ != sequence) {
        units_ = engine::ToUtf16(sequence);
        unitsOf_ = sequence;
    }
    return units_;
}

bool BMSymbol::Validate(UIAtlas* atlas) {
    if (!atlas) return false;
    // The atlas is not compared with the earlier one, so a symbol that moves to another atlas
    // needs MarkAsChanged first.
    if (isValid_) return true;
    std::shared_ptr<UISpriteData> sprite = atlas->GetSprite(spriteName);
    engine::Texture* texture = atlas->texture();
    // isValid_ stays false, so the next call tries again.
    if (!sprite || !texture) return false;
    uv_ = UIMath::PixelsToUV({static_cast<float>(sprite->x), static_cast<float>(sprite->y),
                              static_cast<float>(sprite->width), static_cast<float>(sprite->height)},
                             texture->Width(), texture->Height());
    offsetX_ = sprite->paddingLeft;
    offsetY_ = sprite->paddingTop;
    width_ = sprite->width;
    height_ = sprite->height;
    // The padding counts as part of the step: 2 on the left, 16 of picture and 1 on the right
    // advance by 19.
    advance_ = sprite->paddingLeft + sprite->width + sprite->paddingRight;
    return isValid_ = true;
}

bool BMSymbol::ReadFrom(core::QelmarStream& stream) {
    sequence = stream.ReadString();
    spriteName = stream.ReadString();
    return true;
}

void BMSymbol::CopyTo(core::TrackedObject* target, bool deep) const {
    auto& other = dynamic_cast<BMSymbol&>(*target);
    other = *this;
    // The assignment also copied isValid_; this makes the copy look up its own picture.
    other.MarkAsChanged();
    UIDataObject::CopyTo(target, deep);
}

}  // namespace ui
