#pragma once

#include <cstdint>
#include <span>

#include "engine/objects/Object.h"
#include "engine/objects/Type.h"

namespace engine {

namespace Picture {
struct Bytes;
}

/// The numbers that texture files hold.
enum class TextureFormat {
    Alpha8 = 1,  ///< white with an alpha
    Rgb24 = 3,
    Rgba32 = 4,
    Argb32 = 5,
    Rgb565 = 7,
    Rgba4444 = 13,
    R8 = 63,  ///< red alone
    Etc2Rgb = 45,
    Etc2Rgba8 = 47,
    Astc4x4 = 48,
    Astc6x6 = 50,
    Astc8x8 = 51
};
enum class FilterMode { Point = 0, Bilinear = 1, Trilinear = 2 };
enum class WrapMode { Repeat = 0, Clamp = 1, Mirror = 2 };

/// A picture that shaders read. Its first row is the lowest.
class Texture : public Object {
    ENGINE_TYPE(Texture);

public:
    FilterMode filterMode = FilterMode::Bilinear;
    WrapMode wrapMode = WrapMode::Repeat;
    int anisoLevel = 1;

    int Width() const { return width_; }
    int Height() const { return height_; }

protected:
    Texture(int width, int height);
    int width_, height_;
    bool mipmaps_ = false;
    int sampling_ = -1;  ///< what the context was last told about filter, wrap and anisotropy

private:
    friend class Gpu;
    /// The drawing context's name of the texture, brought up to date. 0 where there is none.
    virtual unsigned Ready() = 0;
};

/// A picture with pixels that the client can read and write.
///
/// Writes show after Apply. Pixels count from the lower left.
class Texture2D : public Texture {
    ENGINE_TYPE(Texture2D);

public:
    Texture2D() : Texture2D(1, 1) {}
    /// Files say `linear`, which changes nothing: colours are used as they are stored.
    Texture2D(int width, int height, TextureFormat format = TextureFormat::Rgba32, bool mipmaps = false,
              bool linear = false);
    ~Texture2D() override;

    TextureFormat Format() const { return format_; }
    bool HasMipmaps() const { return mipmaps_; }
    static bool IsFormatSupported(TextureFormat format);
    /// The bytes of the picture without its smaller levels. Throws DataError for an unknown format.
    static std::size_t RawSize(int width, int height, TextureFormat format);

    /// Takes size and pixels of a PNG or JPEG file. False, and nothing changes, where it is neither.
    bool LoadPicture(std::span<const std::uint8_t> file);
    /// The same with a picture that another thread has decoded.
    void Show(Picture::Bytes picture);
    /// The pixels as the format stores them, followed by those of the smaller levels, or without them.
    /// Throws DataError when there are too few.
    void LoadRawData(std::span<const std::uint8_t> bytes);
    std::span<const std::uint8_t> RawData() const { return bytes_; }

    /// Positions outside read the nearest pixel and write nothing.
    Color32 GetPixel(int x, int y) const;
    void SetPixel(int x, int y, Color32 color);
    /// Row by row. Throw ArgumentError where the rectangle leaves the picture or the format is compressed.
    std::vector<Color32> GetPixels() const { return GetPixels(0, 0, width_, height_); }
    std::vector<Color32> GetPixels(int x, int y, int width, int height) const;
    void SetPixels(std::span<const Color32> pixels) { SetPixels(0, 0, width_, height_, pixels); }
    void SetPixels(int x, int y, int width, int height, std::span<const Color32> pixels);
    /// Shows what was written. `dropCopy` frees the client's copy once the graphics memory has it.
    void Apply(bool dropCopy = false);
    /// They and the constructor throw ArgumentError where a side is longer than 16384.
    void Resize(int width, int height);
    void Resize(int width, int height, TextureFormat format, bool mipmaps);

    std::vector<std::uint8_t> EncodePng() const;
    std::vector<std::uint8_t> EncodeJpeg(int quality = 75) const;

private:
    struct Rows {
        int from = 0, to = 0;
        void Add(Rows other);
    };
    unsigned Ready() override;
    void Upload();
    /// The bytes of a pixel, once it is sure that the rectangle can be reached.
    std::size_t CheckRectangle(int x, int y, int width, int height) const;

    TextureFormat format_;
    bool dropCopy_ = false;
    std::vector<std::uint8_t> bytes_;
    Rows written_, applied_;  ///< since Apply; since the graphics memory has them
    bool hasRoom_ = false;    ///< the graphics memory has a texture of this size and format
    unsigned name_ = 0;
    int context_ = 0;
};

}  // namespace engine
