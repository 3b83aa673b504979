// uses: scene/package
#include <benchmark/benchmark.h>

#include "core/stream/QelmarStream.h"
#include "render/graph/LightmapInfo.h"
#include "render/info/DisplayInfo.h"
#include "scene/package/SceneDataFile3D.h"
#include "scene/tables/MapTable.h"

namespace {

// Times the reading of a map with 20,000 things against the reading of the same kinds of values
// into plain structs, which shows what the scene's own objects add. Package writes the map once
// into memory and ReadMap reads it back again and again. ReadPlainValues writes and reads its own
// stream through PlainThing::Visit. Both take names from NameOf and ResourceOf, so the strings
// match.
constexpr int kThings = 20000;

std::string NameOf(int thing) {
    return "rock" + std::to_string(thing);
}
std::string ResourceOf(int thing) {
    // Only 90 different resources occur, so things share them: thing 95 uses rock_5. The names
    // from NameOf are all different.
    return "island/things/rock_" + std::to_string(thing % 90);
}

/// Small, so that its things count, not its cells.
scene::MapInfo Map() {
    scene::MapInfo map;
    map.width = map.height = 64;
    return map;
}

const core::SharedBytes& Package() {
    // Built on the first call and kept, so later calls hand out the same bytes and the writing
    // happens once.
    static const core::SharedBytes bytes = [] {
        const scene::MapInfo map = Map();
        scene::SceneDataFile3D file(map);
        std::vector<engine::Bounds> boxes;
        for (int i = 0; i < kThings; ++i) {
            auto thing = std::make_shared<render::DisplayInfo>();
            thing->m_strResName = ResourceOf(i);
            thing->m_strName = NameOf(i);
            // Integer division spreads the things over 0 to 499 in both directions: thing 1234
            // stands at x 234, z 30.
            thing->m_pos = {static_cast<float>(i % 500), 0, static_cast<float>(i / 40)};
            file.entities->objects.push_back(thing);
            boxes.push_back({thing->m_pos, {1, 1, 1}});
        }
        file.staticInfo->near.resize(kThings);
        // Needs the finished list of boxes, which has one for each object in the same order.
        file.tree->root = scene::BlockTreeNode::Build(boxes);
        core::QelmarStream stream;
        file.Write(stream);
        return stream.DetachMemoryStream();
    }();
    return bytes;
}

/// The map goes again outside of what is measured, here and below.
void ReadMap(benchmark::State& state) {
    const scene::MapInfo map = Map();
    for (auto _ : state) {
        core::QelmarStream stream(Package(), true);
        auto file = std::make_unique<scene::SceneDataFile3D>(map);
        // Stops a failed or short read from passing as a fast one.
        if (!file->Initialize(stream) || file->entities->objects.size() != kThings) state.SkipWithError("not read");
        state.PauseTiming();
        file.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(ReadMap)->Unit(benchmark::kMillisecond);

/// The values of a thing, and no more.
struct PlainThing {
    engine::Vector3 vectors[5];
    int numbers[16];
    bool flags[7], extra[3];
    std::string resource, name;
    int leaf;

    // One order of fields serves writing and reading, so the two can't drift apart. The callers'
    // lambdas take values to write and references to read into.
    template <class Number, class Vector, class Flag, class Text>
    void Visit(Number number, Vector vector, Flag flag, Text text) {
        for (engine::Vector3& each : vectors) vector(each);
        for (int& each : numbers) number(each);
        for (bool& each : flags) flag(each);
        for (bool& each : extra) flag(each);
        text(resource);
        text(name);
        number(leaf);
    }
};

void ReadPlainValues(benchmark::State& state) {
    core::QelmarStream written;
    for (int i = 0; i < kThings; ++i) {
        // The braces set the numbers, flags and vectors to zero, so no undefined value is written.
        PlainThing thing{};
        thing.resource = ResourceOf(i);
        thing.name = NameOf(i);
        thing.Visit([&](int value) { written.WriteInt(value); },
                    [&](engine::Vector3 value) { written.WriteVector3(value); },
                    [&](bool value) { written.WriteBool(value); },
                    [&](const std::string& value) { written.WriteString(value); });
    }
    const core::SharedBytes bytes = written.DetachMemoryStream();
    for (auto _ : state) {
        core::QelmarStream stream(bytes, true);
        // Made inside the timed part, because ReadMap too pays for creating its objects.
        std::vector<PlainThing> things(kThings);
        for (PlainThing& thing : things)
            thing.Visit([&](int& value) { value = stream.ReadInt(); },
                        [&](engine::Vector3& value) { value = stream.ReadVector3(); },
                        [&](bool& value) { value = stream.ReadBool(); },
                        [&](std::string& value) { value = stream.ReadString(); });
        benchmark::DoNotOptimize(things.data());
        state.PauseTiming();
        // Destroys the things and their strings while the timer is stopped, as ReadMap does with
        // its file.
        things = {};
        state.ResumeTiming();
    }
}
BENCHMARK(ReadPlainValues)->Unit(benchmark::kMillisecond);

}  // namespace
