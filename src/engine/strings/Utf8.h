#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace engine {

/// What stands for a character that can't be read.
inline constexpr char32_t kNoCharacter = 0xFFFD;

bool IsUtf8(std::string_view bytes);
/// The character at `index`, which moves past it. A byte that belongs to none gives `kNoCharacter`.
char32_t NextCharacter(std::string_view text, std::size_t& index);
/// Half of a pair that stands alone gives itself.
char32_t NextCharacter(std::u16string_view units, std::size_t& index);
void AppendCharacter(std::string& text, char32_t character);
/// Halves of a pair may come one by one.
void AppendCharacter(std::u16string& units, char32_t character);

/// Changes A to Z only.
std::string ToLower(std::string_view text);

/// For what counts in UTF-16 units. Halves of a pair that stand alone become `kNoCharacter`.
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view units);

}  // namespace engine
