// uses: scene/environment object/registry render/scenery resource/registry resource/components resource/template core/parallel

#include <chrono>
#include <thread>

#include <benchmark/benchmark.h>

#include "World.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Time.h"
#include "resource/components/ParticleSystemData.h"
#include "resource/components/Types.h"
#include "resource/template/TemplateWriter.h"
#include "scene/environment/WorldWeatherController.h"

namespace {

// ---- A frame of rain that follows the camera, and the same particles alone ----

constexpr int kRain = 470, kFrames = 500;
constexpr float kRate = 100;

/// Each frame takes a fiftieth of a second.
struct Clock {
    Clock() {
        // The time moves on by 0.02 each time it is read, not by itself, so frames don't depend on
        // how fast the machine is. A second reading in a frame would count as a second step.
        engine::Time::SetClock([this] { return now += 0.02; });
    }
    // The engine must not keep a clock that reads a destroyed object.
    ~Clock() { engine::Time::SetClock(nullptr); }
    double now = 0;
};

void LetItRain(benchmark::State& state) {
    bench::World world;
    resource::RegisterComponentTypes();
    resource::TemplateWriter writer;
    resource::ParticleSystemConstructor drops;
    writer.AddComponent(writer.AddNode({.name = "rain"}), drops);
    world.Add(kRain, resource::ResType::eEffect, 1, writer.Write());

    const auto rain = std::make_shared<scene::WorldWeatherRecord>();
    // Ties the weather to the template added to the world above.
    rain->effectId = kRain;
    rain->emissionRate = kRate;
    const scene::WorldEffectPositionsCallback nobody;
    scene::WorldWeatherController around(nobody);
    around.Apply(rain);
    // The time is set three seconds ahead and then stays as it is; from update to update only the
    // focus changes.
    scene::EnvironmentFrame frame{.focus = {}, .time = core::GameConfig::Time() + 3, .deltaTime = 0.02f};
    const auto update = [&] {
        // 0.1 units in each 0.02 seconds: the camera travels at 5 units a second.
        frame.focus.x += 0.1f;
        around.Update(frame);
    };
    // Waits until the effect is loaded and a particle system is active, giving other threads a
    // millisecond between tries. It gives up after 2,000 tries, and the check below then reports
    // it.
    for (int tries = 0; tries < 2000 && engine::FindActiveComponents<engine::ParticleSystem>().empty(); ++tries) {
        world.Frame();
        update();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // Set only after the wait, so the stepped time starts with the rain already there.
    const Clock clock;
    // 500 frames are ten seconds, so the particles have had time to gather before the measurement.
    for (int i = 0; i < kFrames; ++i) engine::Frame::Run();
    // With an error set before the loop, the loop below runs no iterations, so no return is needed
    // and the clean-up still takes place.
    if (engine::FindActiveComponents<engine::ParticleSystem>().size() != 4) state.SkipWithError("it doesn't rain");
    for (auto _ : state) {
        update();
        engine::Frame::Run();
    }
    // The effects are given up while the world they live in still exists.
    around.Clear();
}
BENCHMARK(LetItRain);

void LetParticlesFall(benchmark::State& state) {
    bench::World world;
    std::vector<engine::Handle<engine::Node>> nodes;
    // Four systems, the number LetItRain insists on, with the same rate, so the difference in time
    // is what following the camera costs.
    for (int i = 0; i < 4; ++i) {
        nodes.emplace_back(engine::Create<engine::Node>("rain"));
        nodes.back()->AddComponent<engine::ParticleSystem>()->emission.rateOverTime = kRate;
    }
    const Clock clock;
    for (int i = 0; i < kFrames; ++i) engine::Frame::Run();
    for (auto _ : state) engine::Frame::Run();
    // Removes them before the clock and the world go.
    for (const auto& node : nodes) engine::DestroyImmediate(node);
}
BENCHMARK(LetParticlesFall);

}  // namespace
