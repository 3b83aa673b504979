#include "ui/text/GlyphCache.h"

namespace ui {

void GlyphCache::Ask(engine::Font& font, char32_t character, int size, engine::FontStyle style,
                     engine::CharacterInfo& info) {
    constexpr char32_t kMissing = U'口';
    info = {};
    if (!font.GetCharacterInfo(character, info, size, style)) font.GetCharacterInfo(kMissing, info, size, style);
}

}  // namespace ui
