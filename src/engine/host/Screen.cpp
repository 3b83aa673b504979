/*
 * Tells the size, display and orientation of the picture, from the window while one is open and
 * from s_state otherwise. The setters for size and full screen remember the wish in s_state before
 * they turn to the window. DesktopWindow decides whether there is a display apart from the
 * picture; without one the display's size is the picture's. Safe area, orientation, rotation flags
 * and brightness live in s_state alone.
 */
#include "engine/host/Screen.h"

#include <algorithm>

#include <SDL.h>

#include "engine/host/Application.h"
#include "engine/window/Window.h"

namespace engine::Screen {
namespace {

struct State {
    int width = 1280, height = 720;  ///< while no window is open
    bool fullScreen = false;
    std::optional<Rect> safeArea;
    ScreenOrientation orientation = ScreenOrientation::AutoRotation;
    // Indexed by the values of ScreenOrientation, so its order counts here: the four real
    // orientations start out allowed, Unknown and AutoRotation don't.
    bool rotations[6] = {false, true, true, true, true, false};
    float brightness = 1;
};
State s_state;

/// Null where the window doesn't stand on a display of its own size.
SDL_Window* DesktopWindow() {
    bool shown = Window::IsOpen() && !Window::IsHeadless() && !Application::IsPhone();
    return shown ? SDL_GL_GetCurrentWindow() : nullptr;
}

// The pointer to member picks the side to read, w or h. The size in whole is the answer where
// there is no desktop window or SDL can't tell the mode.
int DisplaySize(int SDL_DisplayMode::*side, int whole) {
    SDL_DisplayMode mode;
    SDL_Window* window = DesktopWindow();
    return window && SDL_GetDesktopDisplayMode(SDL_GetWindowDisplayIndex(window), &mode) == 0 ? mode.*side : whole;
}

}  // namespace

int Width() {
    return Window::IsOpen() ? Window::Width() : s_state.width;
}
int Height() {
    return Window::IsOpen() ? Window::Height() : s_state.height;
}

float Dpi() {
    float dpi = 0;
    // Unlike DesktopWindow this lets phones through, whose displays have a density as well.
    SDL_Window* window = Window::IsOpen() && !Window::IsHeadless() ? SDL_GL_GetCurrentWindow() : nullptr;
    return window && SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window), &dpi, nullptr, nullptr) == 0 ? dpi : 0;
}

int DisplayWidth() {
    return DisplaySize(&SDL_DisplayMode::w, Width());
}
int DisplayHeight() {
    return DisplaySize(&SDL_DisplayMode::h, Height());
}

void SetResolution(int width, int height, bool fullScreen) {
    // A size of 0 or less becomes 1, so the remembered picture is never empty.
    s_state.width = std::max(width, 1);
    s_state.height = std::max(height, 1);
    SetFullScreen(fullScreen);
    Window::SetSize(s_state.width, s_state.height);
}

void SetFullScreen(bool fullScreen) {
    s_state.fullScreen = fullScreen;
    if (DesktopWindow()) Window::SetFullScreen(fullScreen);
}
bool IsFullScreen() {
    return DesktopWindow() ? Window::IsFullScreen() : s_state.fullScreen;
}

Rect SafeArea() {
    // Worked out at each call, so that without an area of its own it follows the window's size.
    Rect whole{0, 0, static_cast<float>(Width()), static_cast<float>(Height())};
    return s_state.safeArea.value_or(whole);
}
void SetSafeArea(std::optional<Rect> area) {
    s_state.safeArea = area;
}

// A fixed orientation is returned as it is. Otherwise the shape picks the pair, a square counting
// as landscape, and the flags pick within it: 1280 × 720 gives LandscapeLeft, or LandscapeRight if
// that alone of the two is allowed. With neither allowed it is LandscapeLeft again, since the
// picture has that shape anyway.
ScreenOrientation Orientation() {
    using enum ScreenOrientation;
    if (s_state.orientation != AutoRotation) return s_state.orientation;
    if (Width() >= Height())
        return IsAutoRotation(LandscapeLeft) || !IsAutoRotation(LandscapeRight) ? LandscapeLeft : LandscapeRight;
    return IsAutoRotation(Portrait) || !IsAutoRotation(PortraitUpsideDown) ? Portrait : PortraitUpsideDown;
}
void SetOrientation(ScreenOrientation orientation) {
    s_state.orientation = orientation;
}

std::string_view OrientationName(ScreenOrientation orientation) {
    // In the order of ScreenOrientation. A new value there needs its name at the same place here,
    // and room in State::rotations.
    static constexpr std::string_view kNames[] = {"Unknown",       "Portrait",       "PortraitUpsideDown",
                                                  "LandscapeLeft", "LandscapeRight", "AutoRotation"};
    return kNames[static_cast<int>(orientation)];
}

void SetAutoRotation(ScreenOrientation orientation, bool allowed) {
    s_state.rotations[static_cast<int>(orientation)] = allowed;
}
bool IsAutoRotation(ScreenOrientation orientation) {
    return s_state.rotations[static_cast<int>(orientation)];
}

float Brightness() {
    return s_state.brightness;
}
void SetBrightness(float brightness) {
    s_state.brightness = std::clamp(brightness, 0.0f, 1.0f);
}

// Acts on SDL at once and remembers nothing, so it has an effect only while a window with a
// display is open.
void SetNeverSleeps(bool neverSleeps) {
    if (!Window::IsOpen() || Window::IsHeadless()) return;
    if (neverSleeps)
        SDL_DisableScreenSaver();
    else
        SDL_EnableScreenSaver();
}

}  // namespace engine::Screen
