#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "engine/text/CharacterInfo.h"

namespace engine {

/// A character's picture, lowest row first, and where it lies from the pen on; y grows upwards.
struct GlyphPicture {
    int advance = 0, left = 0, top = 0, width = 0, height = 0;
    std::vector<std::uint8_t> alphas{};
};

/// A font file. For the sources of this folder only.
class FontFace {
public:
    /// Both throw DataError where there is no font.
    explicit FontFace(std::vector<std::uint8_t> file);
    explicit FontFace(const std::filesystem::path& path);
    ~FontFace();

    /// Empty for a file in memory.
    const std::filesystem::path& Path() const { return path_; }
    std::string FamilyName() const;
    bool Has(char32_t character) const;

    GlyphPicture Draw(char32_t character, int size, FontStyle style) const;

    /// The first face that has the character, of those that stand in for all others: font files in the
    /// package's folder "fonts", then the system's. Null where none has it.
    static const FontFace* FindFallback(char32_t character);

private:
    struct Face;
    std::filesystem::path path_;
    std::vector<std::uint8_t> file_;
    std::unique_ptr<Face> face_;
};

}  // namespace engine
