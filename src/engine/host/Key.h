#pragma once

#include <string>

/// The numbers of keys, which templates and scripts store. A key that writes a character has the number
/// of that character, a letter that of the small one.
namespace engine::Key {

enum : int {
    None = 0,
    Backspace = 8,
    Tab = 9,
    Return = 13,
    Escape = 27,
    Space = 32,
    Digit0 = 48,
    A = 97,
    Delete = 127,
    Keypad0 = 256,
    KeypadPeriod = 266,
    KeypadDivide,
    KeypadMultiply,
    KeypadMinus,
    KeypadPlus,
    KeypadEnter,
    KeypadEquals,
    Up = 273,
    Down,
    Right,
    Left,
    Insert,
    Home,
    End,
    PageUp,
    PageDown,
    F1 = 282,
    F15 = 296,
    NumLock = 300,
    CapsLock,
    ScrollLock,
    RightShift,
    LeftShift,
    RightControl,
    LeftControl,
    RightAlt,
    LeftAlt,
    Mouse0 = 323,  ///< the left button; the right one and the middle one follow
    Mouse6 = 329,
    Joystick0 = 330,  ///< every number from here on is a button of a game controller
    Joystick19 = 349,
    Count
};

/// Such as "F1", "LeftShift" or "A"; empty for a number without a key.
std::string Name(int key);

}  // namespace engine::Key
