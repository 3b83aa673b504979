#pragma once

#include "core/stream/Bytes.h"
#include "engine/graphics/Texture.h"
#include "resource/stored/TokenStreamLoader.h"

namespace resource {

/// How stored textures number it: 0, and all others.
namespace WrapModeUtil {
constexpr engine::WrapMode ToWrapMode(int stored) {
    return stored == 0 ? engine::WrapMode::Repeat : engine::WrapMode::Clamp;
}
constexpr const char* WrapModeName(int stored) {
    return stored == 0 ? "repeat" : "clamp";
}
}  // namespace WrapModeUtil
namespace FilterModeUtil {
constexpr engine::FilterMode ToFilterMode(int stored) {
    return stored == 0 ? engine::FilterMode::Point : engine::FilterMode::Bilinear;
}
}  // namespace FilterModeUtil

/// A texture as it is stored.
struct StoredTexture {
    std::string name{};
    int width = 0, height = 0;
    bool mipmaps = false;
    engine::WrapMode wrap = engine::WrapMode::Clamp;           ///< or Repeat
    engine::FilterMode filter = engine::FilterMode::Bilinear;  ///< or Point
    engine::TextureFormat format{};                            ///< 0 for none
    int anisoLevel = 0;
    /// As the format has them, the smaller levels behind them or not. Without a format a PNG or JPEG file, whose
    /// size counts.
    core::Bytes pixels{};

    /// A texture that still has its pixels.
    static StoredTexture Of(const engine::Texture2D& texture);
    /// Main thread. Once it was drawn, only the graphics memory has its pixels. Throws where something is wrong with
    /// it.
    engine::Texture2D* Build() const;
};

/// Reads one texture, makes it, and registers it under an id.
///
/// Any thread may run ParseStep; GetTexture and Destroy belong to the main one.
class TextureLoader : public TokenStreamLoader {
    ENGINE_TYPE(TextureLoader);

public:
    TextureLoader(std::string name, std::shared_ptr<core::QelmarStream> stream, int textureId)
        : TokenStreamLoader(std::move(name), std::move(stream)), textureId_(textureId) {}

    /// Makes the texture at the first call. None where it can't be made, which is logged and leaves the loader
    /// invalid.
    engine::Handle<engine::Texture2D> GetTexture();
    /// What was read, until the texture is made.
    const StoredTexture& Stored() const { return stored_; }
    /// Ends the texture too.
    void Destroy() override;

    static void Write(core::QelmarStream& stream, const StoredTexture& texture);

protected:
    int EndToken() const override;
    bool ParseAtOnce() const override { return true; }
    void HandleToken(int token) override;

private:
    int textureId_;
    StoredTexture stored_;
    engine::Handle<engine::Texture2D> texture_;
};

}  // namespace resource
