#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "core/objects/TrackedObject.h"
#include "engine/graphics/Texture.h"

/// For code that was written for bitmaps of an older display. The engine's textures do their work: these hold nothing
/// and do nothing, but for the pair.
namespace render {

struct DisplayBitmap {};

/// A picture in two textures, for a format without alpha.
struct EtcTexture : core::TrackedObject {
    EtcTexture() : TrackedObject("etc tex") {}
    engine::Handle<engine::Texture2D> firstTexture, secondTexture;
};

struct TextureData {
    TextureData(std::span<const std::uint8_t> /*stream*/, std::string_view /*name*/) {}
};

namespace TextureCopyUtil {
inline void CopyBitmap(const DisplayBitmap&, engine::Texture*, DisplayBitmap&, int, int) {}
}  // namespace TextureCopyUtil

}  // namespace render
