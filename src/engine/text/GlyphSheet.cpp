/*
 * Packs pictures into a texture on shelves, rows of similar height filled from left to right and
 * stacked upwards. Add picks or opens a shelf and writes the pixels; when it fails, the caller may
 * Grow or Clear and try again.
 */
#include "engine/text/GlyphSheet.h"

#include <algorithm>

namespace engine {
namespace {
constexpr int kFirstSheetSize = 512, kLargestSheetSize = 4096;
constexpr int kGap = 1;  ///< so that smoothing never meets a neighbour
}  // namespace

GlyphSheet::GlyphSheet() : texture_(Create<Texture2D>(kFirstSheetSize, kFirstSheetSize, TextureFormat::Alpha8)) {
    texture_->wrapMode = WrapMode::Clamp;
}

// A shelf takes pictures of at least three quarters of its height. Height 18 opens a shelf of 20,
// which then takes 15 to 20. The pointer holds only until the next shelf is added.
GlyphSheet::Shelf* GlyphSheet::FindShelf(int width, int height) {
    for (Shelf& shelf : shelves_)
        if (height <= shelf.height && height * 4 >= shelf.height * 3 && shelf.used + width <= texture_->Width())
            return &shelf;
    int rounded = (height + 3) / 4 * 4;
    if (top_ + rounded > texture_->Height() || width > texture_->Width()) return nullptr;
    shelves_.push_back({top_, rounded, 0});
    top_ += rounded;
    return &shelves_.back();
}

bool GlyphSheet::Add(int width, int height, std::span<const std::uint8_t> alphas, Place& place) {
    Shelf* shelf = FindShelf(width + kGap, height + kGap);
    if (!shelf) return false;
    place = {shelf->used, shelf->y};
    shelf->used += width + kGap;
    std::vector<Color32> colors;
    for (std::uint8_t alpha : alphas) colors.emplace_back(255, 255, 255, alpha);
    texture_->SetPixels(place.x, place.y, width, height, colors);
    texture_->Apply();
    return true;
}

bool GlyphSheet::Grow() {
    int size = texture_->Width();
    if (size >= kLargestSheetSize) return false;
    // Copied out before the resize and written back at the same coordinates, so shelves and places
    // stay right.
    std::vector<Color32> pixels = texture_->GetPixels();
    texture_->Resize(size * 2, size * 2);
    texture_->SetPixels(0, 0, size, size, pixels);
    texture_->Apply();
    return true;
}

// The grown size is kept. Earlier places no longer hold, so the caller must forget them too.
void GlyphSheet::Clear() {
    texture_->Resize(texture_->Width(), texture_->Height());
    texture_->Apply();
    shelves_.clear();
    top_ = 0;
}

}  // namespace engine
