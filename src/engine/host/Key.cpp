/*
 * Finds a key's name by trying letters, single names and numbered rows in turn, and falls back to
 * the character that the number stands for.
 */
#include "engine/host/Key.h"

#include <iterator>
#include <utility>

namespace engine::Key {

std::string Name(int key) {
    static constexpr std::pair<int, const char*> kNames[] = {
        {Backspace, "Backspace"},
        {Tab, "Tab"},
        {Return, "Return"},
        {Escape, "Escape"},
        {Space, "Space"},
        {Delete, "Delete"},
        {KeypadPeriod, "KeypadPeriod"},
        {KeypadDivide, "KeypadDivide"},
        {KeypadMultiply, "KeypadMultiply"},
        {KeypadMinus, "KeypadMinus"},
        {KeypadPlus, "KeypadPlus"},
        {KeypadEnter, "KeypadEnter"},
        {KeypadEquals, "KeypadEquals"},
        {Up, "UpArrow"},
        {Down, "DownArrow"},
        {Right, "RightArrow"},
        {Left, "LeftArrow"},
        {Insert, "Insert"},
        {Home, "Home"},
        {End, "End"},
        {PageUp, "PageUp"},
        {PageDown, "PageDown"},
        {NumLock, "NumLock"},
        {CapsLock, "CapsLock"},
        {ScrollLock, "ScrollLock"},
        {RightShift, "RightShift"},
        {LeftShift, "LeftShift"},
        {RightControl, "RightControl"},
        {LeftControl, "LeftControl"},
        {RightAlt, "RightAlt"},
        {LeftAlt, "LeftAlt"},
    };
    // Both ends belong to the row, and `start` is the number in the first key's name: 284 in the
    // row of F1 gives 284 - 282 + 1, so "F3".
    static constexpr struct {
        int first, last;
        const char* name;
        int start;
    } kNumbered[] = {
        {Keypad0, Keypad0 + 9, "Keypad", 0},
        {F1, F15, "F", 1},
        {Mouse0, Mouse6, "Mouse", 0},
        {Joystick0, Joystick19, "JoystickButton", 0},
    };
    // Numbers 97 to 122 give capitals, as 99 - 97 + 'A' is 'C'. It has to come before the last
    // line, which would give the small letter.
    if (key >= A && key < A + 26) return std::string(1, static_cast<char>(key - A + 'A'));
    for (const auto& [number, name] : kNames)
        if (number == key) return name;
    for (const auto& row : kNumbered)
        if (key >= row.first && key <= row.last) return row.name + std::to_string(key - row.first + row.start);
    // Leaves 33 to 126, so 48 gives "0". Negative numbers and gaps in the numbering, such as 298,
    // give an empty text.
    return key > Space && key < Delete ? std::string(1, static_cast<char>(key)) : std::string();
}

}  // namespace engine::Key
