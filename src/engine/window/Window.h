#pragma once

#include <string>

namespace engine {

/// The one window with its OpenGL ES 3 context, or a picture without a window when there is no display.
/// Main thread only.
namespace Window {

struct Options {
    std::string title = "client";
    int width = 1280, height = 720;
    bool headless = false;  ///< draws off-screen, on any machine
};

/// Without a display it goes on off-screen. Throws Error where no picture can be drawn at all.
void Open(const Options& options);
void Close();
bool IsOpen();
bool IsHeadless();
/// Another number for each drawing context, 0 while there is none. What was made in one context is lost
/// with it.
int Context();

/// In pixels of the picture, which may differ from those of the desktop.
int Width();
int Height();
void SetSize(int width, int height);
void SetFullScreen(bool fullScreen);
bool IsFullScreen();

/// Shows what was drawn since the last call.
void Show();

}  // namespace Window
}  // namespace engine
