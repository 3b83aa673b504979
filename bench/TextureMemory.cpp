// uses: resource/kinds engine/render
//
// What a loaded texture keeps in the processor's memory once the graphics memory has it.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/Texture.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/window/Window.h"
#include "resource/kinds/TextureLoader.h"

namespace {

void LoadedTexture(benchmark::State& state) {
    using namespace engine;
    Window::Open({.headless = true});
    Graphics::Start();
    constexpr int kSide = 1024, kCount = 8;
    // One set of pixels, 1024 * 1024 * 4 = 4,194,304 bytes, from which all textures are built.
    const resource::StoredTexture stored{.width = kSide,
                                         .height = kSide,
                                         .mipmaps = false,
                                         .format = TextureFormat::Rgba32,
                                         .pixels = core::Bytes(kSide * kSide * 4, 7)};
    std::size_t kept = 0;
    // The target is tiny, so drawing to it adds little to the time.
    auto* target = Create<RenderTexture>(16, 16);
    for (auto _ : state) {
        // Starts over in each iteration, so the counter at the end tells of the last eight
        // textures and not of a sum over all iterations.
        kept = 0;
        for (int i = 0; i < kCount; ++i) {
            Texture2D* texture = stored.Build();
            Graphics::Blit(texture, target, nullptr, -1);  // brings it to the graphics memory
            // Must come after the Blit: the question is what is left once the texture has been
            // used for drawing.
            kept += texture->RawData().size();
        }
        // Otherwise eight more textures would pile up with each iteration.
        for (Texture2D* texture : FindObjects<Texture2D>()) DestroyImmediate(texture);
        Frame::Run();
    }
    // Objects go while the graphics still run, and the graphics stop before their window closes.
    Frame::Clear();
    state.counters["bytes kept a texture"] = static_cast<double>(kept) / kCount;
    // The full size, to be read beside the bytes kept.
    state.counters["bytes of its pixels"] = kSide * kSide * 4;
    Graphics::Stop();
    Window::Close();
}
BENCHMARK(LoadedTexture)->Unit(benchmark::kMillisecond)->Iterations(3);

}  // namespace
