// uses: cutscene/data cutscene/keys
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "core/stream/QelmarStream.h"
#include "cutscene/data/CutSceneData.h"
#include "cutscene/keys/KeyCallBack.h"

namespace {

using namespace cutscene;
using engine::Vector3;
using enum CutSceneKeyType;

// Both frame benchmarks work on kRoles figures, and both read benchmarks parse a file of kKeys
// keys. Each pair has to share its number, or its two times can't be compared.
constexpr int kRoles = 200, kKeys = 10'000;

// The y starts again after seven steps, so a path bends instead of following one line: 6 gives (6,
// 6, 1) and 7 gives (7, 0, 1).
Vector3 PlaceOf(int i) {
    return {static_cast<float>(i), static_cast<float>(i % 7), 1};
}

/// From one place to the next in a second.
std::unique_ptr<ObjectCutSceneData> MakeRole(int number) {
    auto role = std::make_unique<ObjectCutSceneData>();
    role->RoleEditID = number + 1;
    auto& places = role->Keys<CutScenePositionKey>(ePosition);
    auto& angles = role->Keys<CutSceneRotateKey>(eRotation);
    auto& sizes = role->Keys<CutSceneScaleKey>(eScale);
    places.resize(2);
    angles.resize(2);
    sizes.resize(2);
    // Three points in the first key and one in the second make four, number to number + 3. They
    // are the same four that PlainPlaces weighs by hand.
    places[0].Points = {PlaceOf(number), PlaceOf(number + 1), PlaceOf(number + 2)};
    places[1].Points = {PlaceOf(number + 3)};
    // Only the second keys are filled in, the first keep their defaults. PlainPlaces turns from 0
    // to 90 degrees and grows from 1 to 2 in the same second.
    angles[1].EulerAngles = {0, 90, 0};
    sizes[1].Scale = {2, 2, 2};
    role->Link();
    return role;
}

void FrameOfRoles(benchmark::State& state) {
    CutSceneData film;
    std::vector<std::unique_ptr<KeyedItem>> items;
    std::vector<std::unique_ptr<KeyCallBack>> tracks;
    for (int i = 0; i < kRoles; ++i) {
        film.Add(MakeRole(i));
        // Each KeyedItem lies on the heap by itself, so its address stays the same while the
        // vector grows and callbacks have already been made from it.
        items.push_back(std::make_unique<KeyedItem>(KeyedItem{
            .data = *film.items.back(), .roles = film.RoleManager, .gameObject = engine::Create<engine::Node>()}));
        for (CutSceneKeyType type : {ePosition, eRotation, eScale}) {
            tracks.push_back(CreateKeyCallBack(type, *items.back()));
            // Each track enters its head key here, before the loop sends it any KeyUpdate. With
            // three tracks for each of 200 roles, one iteration makes 600 updates.
            tracks.back()->KeyEnter(*film.items.back()->GetHeadKey(type));
        }
    }
    float time = 0;
    // Taken after the setup, so that only allocations of the loop are shown.
    const std::size_t before = bench::s_allocations;
    for (auto _ : state) {
        // The test comes before the step, so time can pass 1 by less than a hundredth before it
        // goes back to 0.
        time = time < 1 ? time + 0.01f : 0;
        for (const auto& track : tracks) track->KeyUpdate(time, time);
    }
    bench::ShowAllocations(state, before);
    for (const auto& item : items) engine::DestroyImmediate(item->gameObject);
}
BENCHMARK(FrameOfRoles)->Unit(benchmark::kMicrosecond);

void PlainPlaces(benchmark::State& state) {
    std::vector<engine::Transform*> nodes;
    for (int i = 0; i < kRoles; ++i) nodes.push_back(&engine::Create<engine::Node>()->GetTransform());
    float t = 0;
    for (auto _ : state) {
        t = t < 1 ? t + 0.01f : 0;
        const float s = 1 - t;
        for (int i = 0; i < kRoles; ++i) {
            engine::Transform& node = *nodes[static_cast<std::size_t>(i)];
            // The weights of a cubic Bezier curve, which add up to 1: at t = 0.5 they are 0.125,
            // 0.375, 0.375 and 0.125.
            node.SetPosition(PlaceOf(i) * (s * s * s) + PlaceOf(i + 1) * (3 * t * s * s) +
                             PlaceOf(i + 2) * (3 * t * t * s) + PlaceOf(i + 3) * (t * t * t));
            node.SetEulerAngles({0, 90 * t, 0});
            node.SetLocalScale(engine::kOne * (1 + t));
        }
    }
    for (engine::Transform* node : nodes) engine::DestroyImmediate(&node->GetNode());
}
BENCHMARK(PlainPlaces)->Unit(benchmark::kMicrosecond);

core::Bytes MakeFile() {
    CutSceneData film;
    auto role = std::make_unique<ObjectCutSceneData>();
    role->RoleEditID = 1;
    auto& places = role->Keys<CutScenePositionKey>(ePosition);
    places.resize(kKeys);
    for (int i = 0; i < kKeys; ++i) places[static_cast<std::size_t>(i)].Points = {PlaceOf(i)};
    film.Add(std::move(role));
    core::QelmarStream stream;
    film.Write(stream);
    return *stream.GetMemoryStream();
}

void ReadKeys(benchmark::State& state) {
    // Written once, before the timing. Each iteration only lays a new stream over the same bytes.
    const auto file = std::make_shared<core::Bytes>(MakeFile());
    for (auto _ : state) {
        core::QelmarStream stream(file, true);
        benchmark::DoNotOptimize(CutSceneData::Load(stream));
    }
}
BENCHMARK(ReadKeys)->Unit(benchmark::kMicrosecond);

/// The same values, into plain records.
void ReadValues(benchmark::State& state) {
    struct Key {
        float time, speed;
        std::vector<Vector3> points;
        int mode, stops;
        float stopTime;
    };
    const auto file = std::make_shared<core::Bytes>(MakeFile());
    for (auto _ : state) {
        core::QelmarStream stream(file, true);
        // Made anew in each iteration, so the time includes allocating the records and their
        // points, as a real load would.
        std::vector<Key> keys(kKeys);
        for (Key& key : keys) {
            key.time = stream.ReadFloat();
            key.speed = stream.ReadFloat();
            // The remainder keeps the count at one or two whatever the short holds: an even value
            // gives one point, an odd one two.
            key.points.resize(1 + static_cast<std::size_t>(stream.ReadShort()) % 2);
            for (Vector3& point : key.points) point = stream.ReadVector3();
            key.mode = stream.ReadShort();
            key.stops = stream.ReadShort();
            key.stopTime = stream.ReadFloat();
        }
        benchmark::DoNotOptimize(keys);
    }
}
BENCHMARK(ReadValues)->Unit(benchmark::kMicrosecond);

}  // namespace
