/*
 * Opens a headless window twice over, draws into it with OpenGL and reads single pixels back, also
 * after a change of size.
 */
#include <cstdlib>

#include <GLES3/gl3.h>
#include <gtest/gtest.h>

#include "engine/window/Window.h"

namespace engine {
namespace {

TEST(Window, DrawsWithoutADisplay) {
    setenv("SDL_VIDEODRIVER", "x11", 1);
    for (int round = 0; round < 2; ++round) {
        Window::Open({.width = 64, .height = 32, .headless = true});
        EXPECT_EQ(Window::Width(), 64);
        EXPECT_EQ(Window::Height(), 32);
        glClearColor(1, 0.5f, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        unsigned char pixel[4] = {};
        glReadPixels(10, 10, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
        EXPECT_EQ(pixel[0], 255);
        // Half of 255 is 127.5, which may be rounded to either side.
        EXPECT_NEAR(pixel[1], 128, 1);
        Window::SetSize(100, 50);
        EXPECT_EQ(Window::Width(), 100);
        glViewport(0, 0, 100, 50);
        glClear(GL_COLOR_BUFFER_BIT);
        // This corner lies outside the first 64 by 32 pixels, so it shows that the drawing surface
        // grew too.
        glReadPixels(99, 49, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
        EXPECT_EQ(pixel[0], 255);
        Window::Show();
        Window::Close();
        EXPECT_FALSE(Window::IsOpen());
    }
}

}  // namespace
}  // namespace engine
