// uses: engine/window engine/scene engine/render render/posteffect
#include <benchmark/benchmark.h>

#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/window/Window.h"
#include "render/posteffect/ScreenEffects.h"

namespace {

using engine::RenderTexture;
using engine::Texture2D;
using engine::Graphics::Blit;

// Times a camera with bloom, blur and grey on it against a run of plain copies at the same sizes,
// so that the cost of the effects can be told from that of moving pixels. Screen starts the engine
// at 1280 by 720 and owns its shutdown. Each iteration renders the camera and ends with Finish,
// without which the loop could time the issuing of commands and not the drawing.
struct Screen {
    Screen() {
        engine::Window::Open({.width = 1280, .height = 720, .headless = true});
        engine::Graphics::Start();
        camera = engine::Create<engine::Node>()->AddComponent<engine::Camera>();
    }
    ~Screen() {
        engine::Frame::Clear();
        engine::Graphics::Stop();
        engine::Window::Close();
    }
    /// Waits until all is drawn.
    static void Finish() {
        static engine::Handle<Texture2D> pixel;
        if (!pixel) pixel = engine::Create<Texture2D>(1, 1);
        // One pixel is enough to force the wait and keeps the transfer itself small.
        engine::Graphics::ReadPixels(*pixel, {0, 0, 1, 1});
    }
    engine::Camera* camera;
};

void BloomBlurAndGrey(benchmark::State& state) {
    Screen screen;
    screen.camera->GetNode().AddComponent<render::BloomPlus>();
    screen.camera->GetNode().AddComponent<render::GaussianBlur>();
    screen.camera->GetNode().AddComponent<render::Gray>();
    screen.camera->Render();  // the driver compiles what it hasn't kept
    for (auto _ : state) {
        screen.camera->Render();
        Screen::Finish();
    }
}
BENCHMARK(BloomBlurAndGrey)->Unit(benchmark::kMillisecond);

/// As many pictures of the same sizes, only copied.
void PlainCopies(benchmark::State& state) {
    Screen screen;
    RenderTexture* levels[5];
    // Each level halves the one before: 1280x720, 640x360, 320x180, 160x90 and 80x45.
    for (int i = 0; i < 5; ++i) levels[i] = engine::Create<RenderTexture>(1280 >> i, 720 >> i);
    RenderTexture* other = engine::Create<RenderTexture>(1280, 720);
    for (auto _ : state) {
        screen.camera->Render();
        Blit(other, levels[0]);
        for (int i = 0; i < 4; ++i) Blit(levels[i], levels[i + 1]);
        // Stops at levels[1], because the next copy goes from there straight to full size. With
        // those around it the iteration makes 13 copies: one in, four down, three up and five to
        // finish.
        for (int i = 4; i > 1; --i) Blit(levels[i], levels[i - 1]);
        Blit(levels[1], other);
        Blit(other, levels[1]);
        Blit(levels[1], levels[0]);
        Blit(levels[0], other);
        Blit(other, nullptr);
        Screen::Finish();
    }
}
BENCHMARK(PlainCopies)->Unit(benchmark::kMillisecond);

}  // namespace
