#include "engine/window/Window.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include <GLES3/gl3.h>
#include <SDL.h>

#include "engine/log/Error.h"
#include "engine/log/Log.h"

namespace engine::Window {
namespace {

SDL_Window* s_window = nullptr;
SDL_GLContext s_context = nullptr;
bool s_headless = false;
int s_contexts = 0;
GLsync s_drawn = nullptr;  ///< off-screen: when the latest picture is done

SDL_Window* CreateWindow(const char* title, int width, int height) {
    return SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, std::max(width, 1),
                            std::max(height, 1), SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
}

bool TryOpen(const Options& options, bool headless) {
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    if (headless)  // whatever the player's SDL_VIDEODRIVER asks for
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    else if (!std::getenv("XDG_RUNTIME_DIR"))  // without a folder to run in, Wayland complains on the terminal
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11");
    if (SDL_WasInit(SDL_INIT_VIDEO) && headless != s_headless) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    s_headless = headless;
    bool first = !SDL_WasInit(SDL_INIT_VIDEO);
    if (first && SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    if (first) SDL_GL_LoadLibrary(nullptr);  // keeps the driver loaded between windows
    s_window = CreateWindow(options.title.c_str(), options.width, options.height);
    s_context = s_window ? SDL_GL_CreateContext(s_window) : nullptr;
    if (s_context) {
        ++s_contexts;
        SDL_GL_SetSwapInterval(headless ? 0 : 1);
        return true;
    }
    Close();
    return false;
}

}  // namespace

void Open(const Options& options) {
    if (s_window) throw ArgumentError("the window is open");
    if (!options.headless && TryOpen(options, false)) return;
    std::string reason = SDL_GetError();
    if (!options.headless) Log::Info("No display here (" + reason + "): drawing off-screen.");
    if (!TryOpen(options, true)) throw Error(std::string("no picture can be drawn: ") + SDL_GetError());
}

void Close() {
    if (s_context) SDL_GL_DeleteContext(s_context);
    s_drawn = nullptr;  // the context's
    if (s_window) SDL_DestroyWindow(s_window);
    s_context = nullptr;
    s_window = nullptr;  // the video subsystem stays: the next window opens faster
}

bool IsOpen() {
    return s_window;
}
bool IsHeadless() {
    return s_headless;
}
int Context() {
    return s_context ? s_contexts : 0;
}

namespace {
int Size(bool height) {
    int size[2] = {0, 0};
    if (s_window) SDL_GL_GetDrawableSize(s_window, &size[0], &size[1]);
    return size[height];
}
}  // namespace

int Width() {
    return Size(false);
}
int Height() {
    return Size(true);
}

void SetSize(int width, int height) {
    if (!s_window) return;
    if (!s_headless) return SDL_SetWindowSize(s_window, std::max(width, 1), std::max(height, 1));
    // An off-screen picture can't change its size: the context moves to a new one.
    SDL_Window* old = s_window;
    SDL_Window* next = CreateWindow(SDL_GetWindowTitle(old), width, height);
    if (!next || SDL_GL_MakeCurrent(next, s_context) != 0) {
        Log::Error(std::string("the picture can't be resized: ") + SDL_GetError());
        if (next) SDL_DestroyWindow(next);
        return;
    }
    s_window = next;
    SDL_DestroyWindow(old);
}

void SetFullScreen(bool fullScreen) {
    if (s_window) SDL_SetWindowFullscreen(s_window, fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

bool IsFullScreen() {
    return s_window && (SDL_GetWindowFlags(s_window) & SDL_WINDOW_FULLSCREEN_DESKTOP) != 0;
}

namespace {
/// Nothing else makes the driver draw off-screen, nor keeps pictures from piling up in it: one is drawn while the next
/// one is made.
void Pace() {
    constexpr GLuint64 kLongest = 1'000'000'000;  // nanoseconds
    const GLsync before = std::exchange(s_drawn, glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0));
    glFlush();
    if (!before) return;
    glClientWaitSync(before, 0, kLongest);
    glDeleteSync(before);
}
}  // namespace

void Show() {
    if (!s_window) return;
    SDL_GL_SwapWindow(s_window);
    if (s_headless) Pace();
}

}  // namespace engine::Window
