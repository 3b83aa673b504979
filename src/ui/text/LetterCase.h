#pragma once

#include <string>

namespace ui {

/// Latin, Greek and Cyrillic letters, outside of codes in brackets. The length stays.
void ToUpper(std::u16string& text);
void ToLower(std::u16string& text);

}  // namespace ui
