#include "engine/graphics/Texture.h"

#include <algorithm>

#include <GLES3/gl3.h>

#include "engine/graphics/Picture.h"
#include "engine/log/Error.h"
#include "engine/objects/Kinds.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

/// Where the drawing context finds the colour of a format in what it was given.
enum class Order { Rgba, WhiteAlpha, Argb };

struct FormatFacts {
    TextureFormat format;
    GLenum internal, layout, type;
    int bytes;      ///< of a block
    int block = 1;  ///< its width and height; above 1 the format is compressed
    Order order = Order::Rgba;
    const char* extension = nullptr;  ///< without one every context has it
};
constexpr int kLongestSide = 16384;  // what graphics cards take
constexpr const char* kAstc = "GL_KHR_texture_compression_astc_ldr";
constexpr FormatFacts kFormats[] = {
    {TextureFormat::Alpha8, GL_R8, GL_RED, GL_UNSIGNED_BYTE, 1, 1, Order::WhiteAlpha},
    {TextureFormat::R8, GL_R8, GL_RED, GL_UNSIGNED_BYTE, 1},
    {TextureFormat::Rgb24, GL_RGB8, GL_RGB, GL_UNSIGNED_BYTE, 3},
    {TextureFormat::Rgba32, GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE, 4},
    {TextureFormat::Argb32, GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE, 4, 1, Order::Argb},
    {TextureFormat::Rgb565, GL_RGB565, GL_RGB, GL_UNSIGNED_SHORT_5_6_5, 2},
    {TextureFormat::Rgba4444, GL_RGBA4, GL_RGBA, GL_UNSIGNED_SHORT_4_4_4_4, 2},
    {TextureFormat::Etc2Rgb, GL_COMPRESSED_RGB8_ETC2, 0, 0, 8, 4},
    {TextureFormat::Etc2Rgba8, GL_COMPRESSED_RGBA8_ETC2_EAC, 0, 0, 16, 4},
    {TextureFormat::Astc4x4, 0x93B0, 0, 0, 16, 4, Order::Rgba, kAstc},
    {TextureFormat::Astc6x6, 0x93B4, 0, 0, 16, 6, Order::Rgba, kAstc},
    {TextureFormat::Astc8x8, 0x93B7, 0, 0, 16, 8, Order::Rgba, kAstc},
};

const FormatFacts* FindFacts(TextureFormat format) {
    for (const FormatFacts& facts : kFormats)
        if (facts.format == format) return &facts;
    return nullptr;
}
const FormatFacts& Facts(TextureFormat format) {
    return *FindFacts(format);
}

std::size_t LevelSize(const FormatFacts& facts, int width, int height) {
    auto blocks = [&](int pixels) { return static_cast<std::size_t>((pixels + facts.block - 1) / facts.block); };
    return blocks(width) * blocks(height) * static_cast<std::size_t>(facts.bytes);
}

std::size_t AllLevelsSize(const FormatFacts& facts, int width, int height) {
    std::size_t size = LevelSize(facts, width, height);
    while (width > 1 || height > 1) {
        width = std::max(width / 2, 1);
        height = std::max(height / 2, 1);
        size += LevelSize(facts, width, height);
    }
    return size;
}

std::uint8_t Widen(int value, int bits) {
    return static_cast<std::uint8_t>(value * 255 / ((1 << bits) - 1));
}
int Narrow(std::uint8_t value, int bits) {
    return (value * ((1 << bits) - 1) + 127) / 255;
}

Color32 ReadColor(TextureFormat format, const std::uint8_t* p) {
    int word = p[0];
    if (format == TextureFormat::Rgb565 || format == TextureFormat::Rgba4444) word |= p[1] << 8;
    switch (format) {
        case TextureFormat::Alpha8:
            return {255, 255, 255, p[0]};
        case TextureFormat::R8:
            return {p[0], 0, 0, 255};
        case TextureFormat::Rgb24:
            return {p[0], p[1], p[2], 255};
        case TextureFormat::Argb32:
            return {p[1], p[2], p[3], p[0]};
        case TextureFormat::Rgb565:
            return {Widen(word >> 11, 5), Widen(word >> 5 & 63, 6), Widen(word & 31, 5), 255};
        case TextureFormat::Rgba4444:
            return {Widen(word >> 12, 4), Widen(word >> 8 & 15, 4), Widen(word >> 4 & 15, 4), Widen(word & 15, 4)};
        default:
            return {p[0], p[1], p[2], p[3]};
    }
}

void WriteColor(TextureFormat format, std::uint8_t* p, Color32 c) {
    auto put = [p](std::initializer_list<int> bytes) {
        std::uint8_t* to = p;
        for (int byte : bytes) *to++ = static_cast<std::uint8_t>(byte);
    };
    switch (format) {
        case TextureFormat::Alpha8:
            return put({c.a});
        case TextureFormat::R8:
            return put({c.r});
        case TextureFormat::Rgb24:
            return put({c.r, c.g, c.b});
        case TextureFormat::Argb32:
            return put({c.a, c.r, c.g, c.b});
        case TextureFormat::Rgb565: {
            int word = Narrow(c.r, 5) << 11 | Narrow(c.g, 6) << 5 | Narrow(c.b, 5);
            return put({word & 255, word >> 8});
        }
        case TextureFormat::Rgba4444: {
            int word = Narrow(c.r, 4) << 12 | Narrow(c.g, 4) << 8 | Narrow(c.b, 4) << 4 | Narrow(c.a, 4);
            return put({word & 255, word >> 8});
        }
        default:
            return put({c.r, c.g, c.b, c.a});
    }
}

}  // namespace

ENGINE_DEFINE(Texture, Object, "Texture") {
    type.Member("filterMode", &Texture::filterMode)
        .Member("wrapMode", &Texture::wrapMode)
        .Member("anisoLevel", &Texture::anisoLevel);
}
ENGINE_DEFINE(Texture2D, Texture, "Texture2D") {}

Texture::Texture(int width, int height) : width_(std::max(width, 1)), height_(std::max(height, 1)) {}

Texture2D::Texture2D(int width, int height, TextureFormat format, bool mipmaps, bool) : Texture(width, height) {
    Resize(width, height, format, mipmaps);
    Apply();
}

Texture2D::~Texture2D() {
    if (name_ && context_ == Window::Context()) glDeleteTextures(1, &name_);
}

bool Texture2D::IsFormatSupported(TextureFormat format) {
    const FormatFacts* facts = FindFacts(format);
    if (!facts || !facts->extension) return facts;
    if (!Window::Context()) return false;
    GLint count = 0;
    glGetIntegerv(GL_NUM_EXTENSIONS, &count);
    for (GLint i = 0; i < count; ++i) {
        auto* name = reinterpret_cast<const char*>(glGetStringi(GL_EXTENSIONS, static_cast<GLuint>(i)));
        if (std::string_view(name) == facts->extension) return true;
    }
    return false;
}

std::size_t Texture2D::RawSize(int width, int height, TextureFormat format) {
    const FormatFacts* facts = FindFacts(format);
    if (!facts) throw DataError("there is no texture format " + std::to_string(static_cast<int>(format)));
    return LevelSize(*facts, width, height);
}

void Texture2D::Rows::Add(Rows other) {
    if (other.from >= other.to) return;
    from = from < to ? std::min(from, other.from) : other.from;
    to = std::max(to, other.to);
}

void Texture2D::Resize(int width, int height) {
    Resize(width, height, format_, mipmaps_);
}

void Texture2D::Resize(int width, int height, TextureFormat format, bool mipmaps) {
    width = std::max(width, 1);
    height = std::max(height, 1);
    if (std::max(width, height) > kLongestSide)
        throw ArgumentError("no texture is " + std::to_string(width) + " x " + std::to_string(height));
    bytes_.assign(RawSize(width, height, format), 0);
    width_ = width;
    height_ = height;
    format_ = format;
    mipmaps_ = mipmaps;
    written_ = applied_ = {0, height_};
    hasRoom_ = false;
}

bool Texture2D::LoadPicture(std::span<const std::uint8_t> file) {
    Picture::Bytes picture;
    if (!Picture::Decode(file, picture)) return false;
    Show(std::move(picture));
    return true;
}

void Texture2D::Show(Picture::Bytes picture) {
    Resize(1, 1, TextureFormat::Rgba32, mipmaps_);
    width_ = picture.width;
    height_ = picture.height;
    bytes_ = std::move(picture.rgba);
    written_ = {0, height_};
    Apply();
}

void Texture2D::LoadRawData(std::span<const std::uint8_t> bytes) {
    const FormatFacts& facts = Facts(format_);
    std::size_t size = mipmaps_ ? AllLevelsSize(facts, width_, height_) : 0;
    if (bytes.size() < size || !mipmaps_) size = LevelSize(facts, width_, height_);
    if (bytes.size() < size)
        throw DataError("a texture of " + std::to_string(size) + " bytes has only " + std::to_string(bytes.size()));
    bytes_.assign(bytes.begin(), bytes.begin() + static_cast<std::ptrdiff_t>(size));
    written_ = {0, height_};
}

Color32 Texture2D::GetPixel(int x, int y) const {
    return GetPixels(std::clamp(x, 0, width_ - 1), std::clamp(y, 0, height_ - 1), 1, 1)[0];
}

void Texture2D::SetPixel(int x, int y, Color32 color) {
    if (x >= 0 && y >= 0 && x < width_ && y < height_) SetPixels(x, y, 1, 1, std::span(&color, 1));
}

std::size_t Texture2D::CheckRectangle(int x, int y, int width, int height) const {
    const FormatFacts& facts = Facts(format_);
    if (facts.block > 1 || bytes_.empty()) throw ArgumentError("the pixels of texture " + name + " can't be reached");
    if (x < 0 || y < 0 || width < 0 || height < 0 || width > width_ - x || height > height_ - y)
        throw ArgumentError("the rectangle leaves texture " + name);
    return static_cast<std::size_t>(facts.bytes);
}

std::vector<Color32> Texture2D::GetPixels(int x, int y, int width, int height) const {
    std::size_t size = CheckRectangle(x, y, width, height);
    std::vector<Color32> pixels;
    pixels.reserve(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
    for (int row = y; row < y + height; ++row) {
        const std::uint8_t* from =
            bytes_.data() +
            (static_cast<std::size_t>(row) * static_cast<std::size_t>(width_) + static_cast<std::size_t>(x)) * size;
        for (int column = 0; column < width; ++column, from += size) pixels.push_back(ReadColor(format_, from));
    }
    return pixels;
}

void Texture2D::SetPixels(int x, int y, int width, int height, std::span<const Color32> pixels) {
    std::size_t size = CheckRectangle(x, y, width, height);
    if (pixels.size() < static_cast<std::size_t>(width) * static_cast<std::size_t>(height))
        throw ArgumentError("too few pixels for texture " + name);
    bytes_.resize(LevelSize(Facts(format_), width_, height_));  // smaller levels are made anew
    const Color32* color = pixels.data();
    for (int row = y; row < y + height; ++row) {
        std::uint8_t* to =
            bytes_.data() +
            (static_cast<std::size_t>(row) * static_cast<std::size_t>(width_) + static_cast<std::size_t>(x)) * size;
        for (int column = 0; column < width; ++column, to += size) WriteColor(format_, to, *color++);
    }
    written_.Add({y, y + height});
}

void Texture2D::Apply(bool dropCopy) {
    applied_.Add(written_);
    written_ = {};
    dropCopy_ = dropCopy;
}

unsigned Texture2D::Ready() {
    int context = Window::Context();
    if (context != context_) {
        context_ = context;
        name_ = 0;
        hasRoom_ = false;
        applied_ = {0, height_};
    }
    if (context && applied_.from < applied_.to) Upload();
    return name_;
}

void Texture2D::Upload() {
    const FormatFacts& facts = Facts(format_);
    if (!name_) {
        glGenTextures(1, &name_);
        sampling_ = -1;
    }
    glBindTexture(GL_TEXTURE_2D, name_);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    auto rowSize = static_cast<std::ptrdiff_t>(bytes_.size() / static_cast<std::size_t>(height_));
    bool allLevels = mipmaps_ && bytes_.size() > LevelSize(facts, width_, height_);
    if (facts.block == 1 && hasRoom_ && !allLevels) {
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, applied_.from, width_, applied_.to - applied_.from, facts.layout,
                        facts.type, bytes_.data() + applied_.from * rowSize);
    } else {
        const std::uint8_t* data = bytes_.empty() ? nullptr : bytes_.data();
        for (int level = 0, width = width_, height = height_;; ++level) {
            std::size_t size = LevelSize(facts, width, height);
            if (facts.block == 1)
                glTexImage2D(GL_TEXTURE_2D, level, static_cast<GLint>(facts.internal), width, height, 0, facts.layout,
                             facts.type, data);
            else if (data)
                glCompressedTexImage2D(GL_TEXTURE_2D, level, facts.internal, width, height, 0,
                                       static_cast<GLsizei>(size), data);
            if (!allLevels || (width == 1 && height == 1)) break;
            data += size;
            width = std::max(width / 2, 1);
            height = std::max(height / 2, 1);
        }
        if (facts.order != Order::Rgba) {
            constexpr GLint kWhiteAlpha[] = {GL_ONE, GL_ONE, GL_ONE, GL_RED},
                            kArgb[] = {GL_GREEN, GL_BLUE, GL_ALPHA, GL_RED};
            const GLint* order = facts.order == Order::Argb ? kArgb : kWhiteAlpha;
            for (GLenum i = 0; i < 4; ++i) glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_R + i, order[i]);
        }
        hasRoom_ = true;
    }
    if (mipmaps_ && !allLevels && facts.block == 1) glGenerateMipmap(GL_TEXTURE_2D);
    applied_ = {};
    if (std::exchange(dropCopy_, false)) bytes_ = std::vector<std::uint8_t>();  // {} would keep the memory
}

std::vector<std::uint8_t> Texture2D::EncodePng() const {
    return Picture::EncodePng(width_, height_, GetPixels());
}
std::vector<std::uint8_t> Texture2D::EncodeJpeg(int quality) const {
    return Picture::EncodeJpeg(width_, height_, GetPixels(), quality);
}

}  // namespace engine
