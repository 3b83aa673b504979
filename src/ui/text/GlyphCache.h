#pragma once

#include <array>

#include "engine/text/Font.h"

namespace ui {

/// Remembers what dynamic fonts said of the characters that were asked for last, since a text is walked several times
/// before it is drawn. For the sources of this folder only.
class GlyphCache {
public:
    /// 口 stands in where no font has the character. All 0 where even that is missing.
    static const engine::CharacterInfo& Find(engine::Font& font, char32_t character, int size,
                                             engine::FontStyle style) {
        std::uint64_t drawing = static_cast<std::uint64_t>(size & 0x7FF) << 2 | static_cast<std::uint64_t>(style);
        std::uint64_t key = static_cast<std::uint64_t>(font.GetInstanceID()) << 34 | drawing << 21 | character;
        Entry& entry = s_entries[(character + static_cast<std::uint64_t>(size) * 131) % s_entries.size()];
        const bool isKnown = entry.key == key && entry.revision == font.Revision();
        return isKnown ? entry.info : Ask(font, character, size, style, entry, key);
    }

private:
    struct Entry {
        std::uint64_t key;  ///< 0 for none
        int revision;
        engine::CharacterInfo info;
    };
    [[gnu::cold]] static const engine::CharacterInfo& Ask(engine::Font& font, char32_t character, int size,
                                                          engine::FontStyle style, Entry& entry, std::uint64_t key);

    static inline std::array<Entry, 1024> s_entries{};
};

}  // namespace ui
