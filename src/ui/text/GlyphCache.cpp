/*
 * Refills a cache slot from the font when the lookup finds another key or an outdated revision
 * there.
 */
#include "ui/text/GlyphCache.h"

namespace ui {

const engine::CharacterInfo& GlyphCache::Ask(engine::Font& font, char32_t character, int size, engine::FontStyle style,
                                             Entry& entry, std::uint64_t key) {
    constexpr char32_t kMissing = U'口';
    entry.info = {};
    if (!font.GetCharacterInfo(character, entry.info, size, style))
        font.GetCharacterInfo(kMissing, entry.info, size, style);
    entry.key = key;
    entry.revision = font.Revision();
    return entry.info;
}

}  // namespace ui
