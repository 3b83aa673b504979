/*
 * Reads a texture from a stream of tokens, and writes such streams. HandleToken only gathers
 * header and pixels, in whichever order they come; the engine's texture is made by the first
 * GetTexture. That call also registers it, under the id with which Destroy releases it. An unknown
 * token or a failed build makes the loader invalid, and from then on nothing is built.
 */
#include "resource/kinds/TextureLoader.h"

#include "core/service/Provided.h"
#include "engine/graphics/Picture.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "resource/questions/TextureRegistry.h"

namespace resource {
namespace {

enum TextureToken { kPixels = 1200, kHeader = 1201, kTextureEnd = 1299 };
constexpr int kLargestSide = 1 << 16;

}  // namespace

ENGINE_DEFINE(TextureLoader, TokenStreamLoader, "Tessark.ResourceSystem.ResourceLoader.TextureLoader") {}

StoredTexture StoredTexture::Of(const engine::Texture2D& texture) {
    // The raw data is copied, so the result doesn't depend on the texture afterwards.
    return {.name = texture.name,
            .width = texture.Width(),
            .height = texture.Height(),
            .mipmaps = texture.HasMipmaps(),
            .wrap = texture.wrapMode,
            .filter = texture.filterMode,
            .format = texture.Format(),
            .anisoLevel = texture.anisoLevel,
            .pixels = core::Bytes(texture.RawData().begin(), texture.RawData().end())};
}

engine::Texture2D* StoredTexture::Build() const {
    engine::Texture2D* texture;
    // The zero format means that the pixels are an encoded picture. Its own size counts then, and
    // the stored width and height are ignored.
    if (format == engine::TextureFormat{}) {
        engine::Picture::Pixels picture;
        if (!engine::Picture::Decode(pixels, picture)) throw engine::DataError("it is no picture");
        texture =
            engine::Create<engine::Texture2D>(picture.width, picture.height, engine::TextureFormat::Rgba32, mipmaps);
        texture->SetPixels(picture.colors);
    } else {
        // Before there is room made for as much as the numbers say.
        const bool isPossible = width > 0 && height > 0 && width <= kLargestSide && height <= kLargestSide;
        // The sides are checked first, so RawSize is only asked about sizes from 1 to 65,536. A 64
        // by 64 Rgba32 texture needs 64 * 64 * 4 = 16,384 bytes; one fewer is refused, while more
        // are accepted.
        if (!isPossible || pixels.size() < engine::Texture2D::RawSize(width, height, format))
            throw engine::DataError(std::to_string(pixels.size()) + " bytes are no texture of " +
                                    std::to_string(width) + " by " + std::to_string(height));
        texture = engine::Create<engine::Texture2D>(width, height, format, mipmaps);
        texture->LoadRawData(pixels);
    }
    texture->Apply(true);
    texture->name = name;
    texture->anisoLevel = anisoLevel;
    texture->filterMode = filter;
    texture->wrapMode = wrap;
    return texture;
}

int TextureLoader::EndToken() const {
    return kTextureEnd;
}

void TextureLoader::HandleToken(int token) {
    switch (token) {
        case kPixels:
            // Sized before the read, which fills the room that is there.
            stored_.pixels.resize(static_cast<std::size_t>(ReadCount(1)));
            m_stream->Read(stored_.pixels, static_cast<int>(stored_.pixels.size()));
            return;
        case kHeader:
            // The order is that of Write; the two must change together.
            stored_.name = m_stream->ReadString();
            stored_.width = m_stream->ReadInt();
            stored_.height = m_stream->ReadInt();
            stored_.mipmaps = m_stream->ReadBool();
            stored_.wrap = WrapModeUtil::ToWrapMode(m_stream->ReadInt());
            stored_.filter = FilterModeUtil::ToFilterMode(m_stream->ReadInt());
            stored_.format = static_cast<engine::TextureFormat>(m_stream->ReadInt());
            stored_.anisoLevel = m_stream->ReadInt();
            return;
        default:
            // A token doesn't say how long its content is, so an unknown one can't be skipped.
            engine::Log::Error("未知Token" + std::to_string(token) + " 资源" + m_name);
            m_valid = false;
    }
}

engine::Handle<engine::Texture2D> TextureLoader::GetTexture() {
    // One texture for all calls. After a failure this returns without another try, so the error is
    // logged once.
    if (texture_ || !m_valid) return texture_;
    try {
        texture_ = stored_.Build();
        // The engine's texture has its own pixels by now, so these would only take up memory.
        stored_.pixels = core::Bytes();  // {} would keep the memory
        core::Ask<TextureRegistry>().RegisterTexture(texture_, textureId_, stored_.name);
    } catch (const std::exception& error) {
        engine::Log::Error(std::string("an error occur in loading texture :") + error.what());
        m_valid = false;
    }
    return texture_;
}

void TextureLoader::Destroy() {
    TokenStreamLoader::Destroy();
    // Only a texture that was built can have been registered, so without one there is nothing to
    // release.
    if (texture_) core::Ask<TextureRegistry>().ReleaseTexture(textureId_, texture_);
}

void TextureLoader::Write(core::QelmarStream& stream, const StoredTexture& texture) {
    stream.WriteInt(kHeader);
    stream.WriteString(texture.name);
    stream.WriteInt(texture.width);
    stream.WriteInt(texture.height);
    stream.WriteBool(texture.mipmaps);
    stream.WriteInt(static_cast<int>(texture.wrap));
    stream.WriteInt(static_cast<int>(texture.filter));
    stream.WriteInt(static_cast<int>(texture.format));
    stream.WriteInt(texture.anisoLevel);
    stream.WriteInt(kPixels);
    // The length goes ahead of the bytes, because HandleToken makes room by it.
    stream.WriteInt(static_cast<int>(texture.pixels.size()));
    stream.Write(texture.pixels);
    stream.WriteInt(kTextureEnd);
}

}  // namespace resource
