/*
 * Translates SDL's events into InputEvents and application events. ReadSystemEvents empties SDL's
 * queue once per call, and Read sorts each event by its type: input goes to the take callback in
 * the order it came, while quitting, memory, focus and pause go to Application, Frame and
 * SetFocused. Positions are turned into pixels that count from the lower left. Between calls it
 * remembers the numbers given to fingers, whether a pause was sent and whether controllers were
 * opened.
 */
#include <algorithm>
#include <cmath>
#include <vector>

#include <SDL.h>

#include "engine/host/Application.h"
#include "engine/host/Preferences.h"
#include "engine/host/Steps.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Frame.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

using Take = void (*)(InputEvent);

constexpr float kStickRest = 0.2f;  ///< sticks that nobody touches tell less than this

// Characters up to delete keep their code. For the others a row maps a run of count neighbouring
// SDL codes to as many neighbouring keys: SDLK_F3 is 2 past SDLK_F1 and becomes Key::F1 + 2. Codes
// outside of every row give Key::None.
int KeyNumber(SDL_Keycode code) {
    static constexpr struct {
        SDL_Keycode first;
        int count, key;
    } kKeys[] = {
        {SDLK_KP_1, 9, Key::Keypad0 + 1},
        {SDLK_KP_0, 1, Key::Keypad0},
        {SDLK_KP_PERIOD, 1, Key::KeypadPeriod},
        {SDLK_KP_DIVIDE, 5, Key::KeypadDivide},
        {SDLK_KP_EQUALS, 1, Key::KeypadEquals},
        {SDLK_UP, 1, Key::Up},
        {SDLK_DOWN, 1, Key::Down},
        {SDLK_RIGHT, 1, Key::Right},
        {SDLK_LEFT, 1, Key::Left},
        {SDLK_INSERT, 1, Key::Insert},
        {SDLK_HOME, 1, Key::Home},
        {SDLK_END, 1, Key::End},
        {SDLK_PAGEUP, 1, Key::PageUp},
        {SDLK_PAGEDOWN, 1, Key::PageDown},
        {SDLK_F1, 12, Key::F1},
        {SDLK_F13, 3, Key::F1 + 12},
        {SDLK_NUMLOCKCLEAR, 1, Key::NumLock},
        {SDLK_CAPSLOCK, 1, Key::CapsLock},
        {SDLK_SCROLLLOCK, 1, Key::ScrollLock},
        {SDLK_RSHIFT, 1, Key::RightShift},
        {SDLK_LSHIFT, 1, Key::LeftShift},
        {SDLK_RCTRL, 1, Key::RightControl},
        {SDLK_LCTRL, 1, Key::LeftControl},
        {SDLK_RALT, 1, Key::RightAlt},
        {SDLK_LALT, 1, Key::LeftAlt},
        {SDLK_AC_BACK, 1, Key::Escape},
    };
    if (code > 0 && code <= SDLK_DELETE) return code;
    // A row may span just what SDL numbers without a gap. It places keypad 0 after 9, and F13
    // doesn't follow F12, hence their separate rows.
    for (const auto& row : kKeys)
        if (code >= row.first && code < row.first + row.count) return row.key + code - row.first;
    return Key::None;
}

// SDL counts left 1, middle 2, right 3, whereas here right comes before middle. Further buttons
// follow on, 4 becoming Mouse0 + 3, and those past the last share Mouse6.
int ButtonNumber(int button) {
    if (button == SDL_BUTTON_RIGHT) return Key::Mouse0 + 1;
    if (button == SDL_BUTTON_MIDDLE) return Key::Mouse0 + 2;
    return std::min<int>(Key::Mouse0 + button - SDL_BUTTON_LEFT, Key::Mouse6);
}

/// From the window's own units, which count from the upper left and may be larger than pixels.
Vector2 ToPixels(Uint32 windowId, float x, float y) {
    int width = 0, height = 0;
    if (SDL_Window* window = SDL_GetWindowFromID(windowId)) SDL_GetWindowSize(window, &width, &height);
    // The window may be gone or have no size; dividing by that must not happen, so the position
    // stays as it came.
    if (width <= 0 || height <= 0) return {x, y};
    float scaleX = static_cast<float>(Window::Width()) / static_cast<float>(width);
    float scaleY = static_cast<float>(Window::Height()) / static_cast<float>(height);
    // In a window 100 units high with 200 pixels, the top row, y 0, becomes 99 × 2 = 198 and the
    // bottom row, y 99, becomes 0.
    return {x * scaleX, (static_cast<float>(height) - 1 - y) * scaleY};
}

/// The system's fingers have numbers of any size; ours are small and used again.
int FingerNumber(SDL_FingerID finger, bool leaves) {
    constexpr SDL_FingerID kFree = -1;
    static std::vector<SDL_FingerID>& fingers = *new std::vector<SDL_FingerID>;
    // A finger keeps its place while it touches; a new one takes the first free place, or a new
    // one at the end. If fingers A and B hold 0 and 1 and A leaves, the next finger gets 0 and B
    // stays 1.
    auto place = std::find(fingers.begin(), fingers.end(), finger);
    if (place == fingers.end()) place = std::find(fingers.begin(), fingers.end(), kFree);
    // Growing may move the vector's contents, so place has to be taken anew from insert.
    if (place == fingers.end()) place = fingers.insert(place, kFree);
    *place = leaves ? kFree : finger;
    return static_cast<int>(place - fingers.begin());
}

void ReadFinger(const SDL_TouchFingerEvent& finger, Take take) {
    SDL_TouchDeviceType device = SDL_GetTouchDeviceType(finger.touchId);
    // Touches on a pad apart from the screen don't point at a place in the picture.
    if (device == SDL_TOUCH_DEVICE_INDIRECT_ABSOLUTE || device == SDL_TOUCH_DEVICE_INDIRECT_RELATIVE) return;
    bool leaves = finger.type == SDL_FINGERUP;
    int number = FingerNumber(finger.fingerId, leaves);
    // SDL gives fingers as fractions from 0 to 1 of the window, counted from the upper left, so no
    // window units are involved here.
    Vector2 position{finger.x * static_cast<float>(Window::Width()),
                     (1 - finger.y) * static_cast<float>(Window::Height())};
    // A finger that leaves first moves to its last position, then goes up there.
    take({finger.type == SDL_FINGERDOWN ? InputEvent::FingerDown : InputEvent::FingerMove, number, position});
    if (leaves) take({InputEvent::FingerUp, number, position});
}

// Sends changes alone: hiding and minimising can both be reported for one pause. On a desktop a
// program that runs in the background isn't paused, and as s_paused then stays false, no resume is
// sent either.
void SendPause(bool paused) {
    static bool s_paused = false;
    if (paused == s_paused || (paused && Application::RunsInBackground() && !Application::IsPhone())) return;
    s_paused = paused;
    Frame::Send(Frame::Event::Pause, paused);
    if (paused) Guard("the preferences", &Preferences::Save);  // phones end paused programs without a word
}

void ReadWindow(const SDL_WindowEvent& window, Take take) {
    SDL_Window* source = SDL_GetWindowFromID(window.windowID);
    if (!source) return;  // the last words of a window that is gone
    // Read from the window itself at each of its events, so it doesn't depend on which event tells
    // of the change.
    Frame::SetHidden((SDL_GetWindowFlags(source) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED)) != 0);
    switch (window.event) {
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            SetFocused(true);
            break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            // Without the focus the window doesn't hear when keys are let go, and they would seem
            // held down.
            take({InputEvent::ReleaseAll});
            SetFocused(false);
            break;
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_HIDDEN:
            SendPause(true);
            break;
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_SHOWN:
            SendPause(false);
            break;
    }
}

bool s_controllersOpen = false;

// Called at each read, but works once, as soon as a window is open. The flag is set whatever SDL
// answers, so a failure isn't tried again until CloseControllers resets it.
void OpenControllers() {
    if (s_controllersOpen || !Window::IsOpen() || Window::IsHeadless()) return;
    s_controllersOpen = true;
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);  // each one found is reported as an event
}

void Press(bool down, int key, Take take) {
    take({down ? InputEvent::KeyDown : InputEvent::KeyUp, key});
}

void MoveMouse(Uint32 windowId, int x, int y, Take take) {
    take({InputEvent::MouseMove, 0, ToPixels(windowId, static_cast<float>(x), static_cast<float>(y))});
}

void Read(const SDL_Event& event, Take take) {
    switch (event.type) {
        case SDL_QUIT:
            Application::Quit();
            break;
        case SDL_APP_LOWMEMORY:
            Frame::Send(Frame::Event::LowMemory);
            break;
        case SDL_WINDOWEVENT:
            ReadWindow(event.window, take);
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            // SDL repeats the key-down event while a key is held, and the repeats are passed on
            // like the first.
            Press(event.type == SDL_KEYDOWN, KeyNumber(event.key.keysym.sym), take);
            break;
        case SDL_TEXTINPUT:
            take({InputEvent::Text, 0, {}, event.text.text});
            break;
        case SDL_TEXTEDITING:
            take({InputEvent::Composition, 0, {}, event.edit.text});
            break;
        case SDL_MOUSEMOTION:
            // SDL also makes mouse events out of touches. ReadFinger reports those already, so
            // they are skipped here and at the buttons.
            if (event.motion.which != SDL_TOUCH_MOUSEID)
                MoveMouse(event.motion.windowID, event.motion.x, event.motion.y, take);
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.which == SDL_TOUCH_MOUSEID) break;
            // The position comes before the press, so that the click lands where it happened even
            // if no motion was reported.
            MoveMouse(event.button.windowID, event.button.x, event.button.y, take);
            Press(event.type == SDL_MOUSEBUTTONDOWN, ButtonNumber(event.button.button), take);
            break;
        case SDL_MOUSEWHEEL: {
            float turned = event.wheel.preciseY;
            // A flipped wheel reports the opposite sign; turning it back gives both settings the
            // same meaning.
            take({InputEvent::Wheel, 0, {0, event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -turned : turned}});
            break;
        }
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            ReadFinger(event.tfinger, take);
            break;
        case SDL_CONTROLLERDEVICEADDED:
            // A controller sends its buttons and axes once it is opened. Here which is a device
            // index, but at removal it is an instance id, so closing looks the controller up by
            // that.
            SDL_GameControllerOpen(event.cdevice.which);
            break;
        case SDL_CONTROLLERDEVICEREMOVED:
            if (SDL_GameController* gone = SDL_GameControllerFromInstanceID(event.cdevice.which))
                SDL_GameControllerClose(gone);
            break;
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
            Press(event.type == SDL_CONTROLLERBUTTONDOWN,
                  std::min<int>(Key::Joystick0 + event.cbutton.button, Key::Joystick19), take);
            break;
        case SDL_CONTROLLERAXISMOTION: {
            // The range -32768 to 32767 becomes -1 to just under 1. A reading of 6000 is about
            // 0.18, below kStickRest, and counts as 0; 16384 gives 0.5.
            float value = static_cast<float>(event.caxis.value) / 32768;
            if (std::abs(value) < kStickRest) value = 0;
            if (event.caxis.axis == SDL_CONTROLLER_AXIS_LEFTX) take({InputEvent::Axis, 0, {value, 0}, "Horizontal"});
            // SDL's vertical axis grows downwards; the minus makes up positive.
            if (event.caxis.axis == SDL_CONTROLLER_AXIS_LEFTY) take({InputEvent::Axis, 0, {-value, 0}, "Vertical"});
            break;
        }
    }
}

}  // namespace

void ReadSystemEvents(Take take) {
    // Before SDL's video part is started there is no queue to read.
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    OpenControllers();
    SDL_Event event;
    while (SDL_PollEvent(&event)) Read(event, take);
}

// Resets the flag as well, so that a later read with an open window starts the controllers again.
void CloseControllers() {
    if (s_controllersOpen) SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
    s_controllersOpen = false;
}

namespace Input {
void SetCompositionCursor(Vector2 position) {
    // SDL counts the rectangle from the top, the position given here from the bottom.
    SDL_Rect place{static_cast<int>(position.x), Window::Height() - static_cast<int>(position.y), 1, 1};
    if (Window::IsOpen()) SDL_SetTextInputRect(&place);
}

void SetCursorVisible(bool visible) {
    if (Window::IsOpen()) SDL_ShowCursor(visible ? SDL_ENABLE : SDL_DISABLE);
}
void SetCursorLocked(bool) {}

}  // namespace Input
}  // namespace engine
