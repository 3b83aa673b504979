/*
 * Asks the engine for the type of each font class.
 */
#include "ui/font/Types.h"

#include "ui/font/UIFont.h"

namespace ui {

void RegisterFontTypes() {
    engine::TypeOf<BMGlyph>();
    engine::TypeOf<BMFont>();
    engine::TypeOf<BMSymbol>();
    engine::TypeOf<UIFont>();
}

}  // namespace ui
