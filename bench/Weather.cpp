// uses: scene/environment object/registry render/scenery resource/registry resource/template core/parallel

#include <benchmark/benchmark.h>

#include "World.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/MeshRenderer.h"
#include "render/graph/MeshWrapper.h"
#include "resource/components/ParticleSystemData.h"
#include "resource/components/Types.h"
#include "resource/template/TemplateWriter.h"
#include "scene/environment/ScreenWeatherController.h"
#include "scene/environment/WorldWeatherController.h"

namespace {

// ---- A frame of rain that follows the camera, with a picture over it, and the same particles and quad alone ----

constexpr int kRain = 470, kFrames = 100;
constexpr float kRate = 100;

void Settle() {
    for (int frame = 0; frame < kFrames; ++frame) engine::Frame::Run();
}

void LetItRain(benchmark::State& state) {
    bench::World world;
    resource::RegisterComponentTypes();
    resource::TemplateWriter writer;
    resource::ParticleSystemConstructor drops;
    writer.AddComponent(writer.AddNode({.name = "rain"}), drops);
    world.Add(kRain, resource::ResType::eEffect, 1, writer.Write());

    const auto rain = std::make_shared<scene::WorldWeatherRecord>();
    rain->effectId = kRain;
    rain->emissionRate = kRate;
    const auto picture = std::make_shared<scene::ScreenWeatherRecord>();
    picture->animation = scene::EnvironmentAnimType::eScroll;
    picture->scrolls = true;
    const scene::WorldEffectPositionsCallback nobody;
    scene::WorldWeatherController around(nobody);
    scene::ScreenWeatherController over;
    around.Apply(rain);
    over.Apply(picture);
    scene::EnvironmentFrame frame{.time = core::GameConfig::Time() + 3, .deltaTime = 0.02f};
    const auto update = [&] {
        frame.focus.x += 0.1f;
        around.Update(frame);
        over.Update(frame);
    };
    for (int i = 0; i < kFrames; ++i) {
        world.Frame();
        update();
    }
    if (engine::FindActiveComponents<engine::ParticleSystem>().size() != 4) state.SkipWithError("it doesn't rain");
    for (auto _ : state) {
        update();
        engine::Frame::Run();
    }
    around.Clear();
    over.Clear();
}
BENCHMARK(LetItRain);

void LetParticlesFall(benchmark::State& state) {
    bench::World world;
    std::vector<engine::Handle<engine::Node>> nodes;
    for (int i = 0; i < 4; ++i) {
        nodes.emplace_back(engine::Create<engine::Node>("rain"));
        nodes.back()->AddComponent<engine::ParticleSystem>()->emission.rateOverTime = kRate;
    }
    const render::ScreenQuad quad;
    nodes.emplace_back(engine::Create<engine::Node>("picture"));
    nodes.back()->AddComponent<engine::MeshFilter>()->SetSharedMesh(quad.Mesh());
    nodes.back()->AddComponent<engine::MeshRenderer>();
    Settle();
    for (auto _ : state) engine::Frame::Run();
    for (const auto& node : nodes) engine::DestroyImmediate(node);
}
BENCHMARK(LetParticlesFall);

}  // namespace
