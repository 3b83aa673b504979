#pragma once

#include <string_view>

#include "ui/base/UIEnums.h"

namespace ui {

/// What a text field makes of a character that comes behind `text`, or at `position` in it: the character, another
/// one, or 0 to leave it out.
char32_t ValidateCharacter(InputValidation rule, std::u16string_view text, int position, char32_t character);

}  // namespace ui
