// uses: engine/render
#include <benchmark/benchmark.h>

#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

// With four corners to a quad, the vertex lists below hold 40,000 entries.
constexpr int kQuads = 10000;

/// One camera over an open window; with a target of one pixel only the client's own work counts.
class Scene {
public:
    Scene() {
        Window::Open({.headless = true});
        Graphics::Start();
        Camera* camera = Create<Node>()->AddComponent<Camera>();
        camera->orthographic = true;
        camera->orthographicSize = 100;
        camera->GetTransform().SetPosition({0, 0, -10});
        camera->SetTargetTexture(Create<RenderTexture>(1, 1));
    }
    // Takes down in the reverse order of the constructor: the scene first, while graphics still
    // run, and the window last.
    ~Scene() {
        Frame::Clear();
        Graphics::Stop();
        Window::Close();
    }
};

// Both x and y stay between -50 and 50. The division is one of floats, so y also rises by a
// hundredth within a row: 250 gives (0, -47.5, 0).
Vector3 Place(int i) {
    return {static_cast<float>(i % 100) - 50, static_cast<float>(i) / 100 - 50, 0};
}

// The part of SubmittedQuads that is the caller's own work. All four corners of a quad get the
// same place, since i / 4 is the same for them.
void CornersInAPlainLoop(benchmark::State& state) {
    std::vector<QuadVertex> corners(kQuads * 4);
    for (auto _ : state) {
        for (int i = 0; i < kQuads * 4; ++i) corners[static_cast<std::size_t>(i)] = {Place(i / 4), {0, 0}};
        benchmark::DoNotOptimize(corners.data());
    }
}
BENCHMARK(CornersInAPlainLoop)->Unit(benchmark::kMicrosecond);

// What a frame costs with a camera and nothing to draw, to be taken off the two benchmarks below.
void IdleFrame(benchmark::State& state) {
    Scene scene;
    for (auto _ : state) Frame::Run();
}
BENCHMARK(IdleFrame)->Unit(benchmark::kMicrosecond);

void SubmittedQuads(benchmark::State& state) {
    Scene scene;
    Material* material = Create<Material>(Shader::Find("tessark/2d/sprite"));
    Texture2D* texture = Create<Texture2D>(64, 64);
    std::vector<QuadVertex> corners(kQuads * 4);
    for (auto _ : state) {
        // Filled again for every frame, like quads that change all the time.
        for (int i = 0; i < kQuads * 4; ++i) corners[static_cast<std::size_t>(i)] = {Place(i / 4), {0, 0}};
        Graphics::DrawQuads(corners, material, texture);
        Frame::Run();
    }
    state.counters["calls"] = Frame::Costs().drawCalls;
}
BENCHMARK(SubmittedQuads)->Unit(benchmark::kMicrosecond);

void Sprites(benchmark::State& state) {
    Scene scene;
    Sprite* sprite = Create<Sprite>(Create<Texture2D>(64, 64), Rect{0, 0, 64, 64});
    for (int i = 0; i < kQuads; ++i) {
        SpriteRenderer* renderer = Create<Node>()->AddComponent<SpriteRenderer>();
        renderer->sprite = sprite;
        renderer->GetTransform().SetPosition(Place(i));
    }
    // Nodes and renderers are made once and stay where they are, so the loop measures frames over
    // a still scene.
    for (auto _ : state) Frame::Run();
    state.counters["calls"] = Frame::Costs().drawCalls;
}
BENCHMARK(Sprites)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
