// uses: object/registry render/scenery resource/registry resource/template core/parallel core/animation engine/bundle

#include <benchmark/benchmark.h>
#include <malloc.h>

#include "World.h"
#include "core/animation/AnimRecords.h"
#include "core/stream/Zlib.h"
#include "engine/graphics/Primitives.h"
#include "engine/scene/Node.h"
#include "resource/template/TemplateWriter.h"

namespace {

using object::DisplayRequest;
using resource::ResType;

// kFigures is shared by VirtualCalls and IdleFigures, whose times for one item are meant to be
// compared.
constexpr int kModel = 401, kStand = 421, kFigures = 1000, kNodes = 50;

/// A figure of 50 nodes that stands and breathes.
class World : public bench::World {
public:
    World() {
        // Four rows of headings, then one animation: id 1, named "stand", looped. Unseen plays it
        // by that id.
        tables.GetHolder(static_cast<int>(core::CsvKind::eAnimation))
            ->LoadFromText("控制列,number,title,round\n,id,name,loop\n,int,string,bool\n,,,\n,1,stand,1\n");
        AddFiles();
        auto row = std::make_shared<object::ModelResInfo>();
        row->displayId = 1;
        row->modelResId = kModel;
        object::TableOf<object::DisplayConfigTable>()->AddInfo(row);
        // kStand is at index 1 of the list, the same number as the id of "stand" in the table
        // above.
        object::TableOf<object::ObjectAnimResTable>()->AddInfo(
            {.modelResId = kModel, .desc = "", .animResIds = {0, kStand}});
    }

    // Only asks for the figure and returns its id. MakeElements is the one that waits until it is
    // loaded.
    std::uint32_t MakeElement() {
        return objects.CreateFrameworkObject({}, objects.BuildModelInfo(kModel, {.world = core::WorldType::eUIWorld}));
    }
    // The cast isn't checked, so the id has to be one that MakeElement gave.
    std::shared_ptr<object::AnimObjectWrapper> Find(std::uint32_t id) {
        return std::static_pointer_cast<object::AnimObjectWrapper>(objects.GetFrameworkObject(id));
    }
    /// All loaded, and standing.
    std::vector<std::uint32_t> MakeElements(int count) {
        std::vector<std::uint32_t> ids;
        // All are asked for before the first is waited for, so that their loading can overlap.
        for (int i = 0; i < count; ++i) ids.push_back(MakeElement());
        for (std::uint32_t id : ids)
            while (!Find(id)->IsStarted()) Frame();
        // A few frames more, so that what follows the start doesn't fall into the measurement.
        for (int i = 0; i < 3; ++i) Frame();
        return ids;
    }
    // Ask for it only after a figure has been loaded, as FreshCopies does with MakeElements(1).
    resource::ResourcePtr Model() { return resources.GetLoadedResource(kModel); }

private:
    void AddFiles() {
        resource::TemplateWriter writer;
        std::vector<int> nodes;
        for (int i = 0; i < kNodes; ++i) {
            // Every node has up to three children: 1, 2 and 3 hang on node 0, and 4, 5 and 6 on
            // node 1. AddFiles uses the same (i - 1) / 3 for the paths of the clip, and the two
            // must agree or the curves would name nodes that don't exist.
            nodes.push_back(
                writer.AddNode({.name = "n" + std::to_string(i), .parent = i == 0 ? -1 : nodes[(i - 1) / 3]}));
            // Nodes 1, 6, 11 and so on up to 46 get a cube, which is 10 of the 50.
            if (i % 5 == 1) writer.AddRenderer(nodes.back(), {.primitive = engine::Primitive::Cube});
        }
        writer.AddAnimation(nodes[0], false, std::vector<int>());
        Add(kModel, ResType::eModel, 0, writer.Write());

        core::AnimClipData clip;
        clip.name = "stand";
        clip.wrapMode = engine::MotionWrap::Loop;
        std::vector<std::string> paths(kNodes);
        // Paths start below the root, whose own path stays empty, so its children get no slash: 1
        // gives "n1", 4 gives "n1/n4" and 13 gives "n1/n4/n13". The root isn't animated. The other
        // 49 nodes have a curve for each axis, 147 in all.
        for (std::size_t i = 1; i < kNodes; ++i) {
            const std::string& above = paths[(i - 1) / 3];
            paths[i] = (above.empty() ? "" : above + "/") + "n" + std::to_string(i);
            for (const char* axis : {"x", "y", "z"}) {
                core::AnimCurveData curve;
                curve.path = paths[i];
                curve.typeName = "Transform";
                curve.targetKind = core::AnimTargetKind::eTransform;
                curve.propertyName = std::string("localPosition.") + axis;
                curve.keys = {{0, 0}, {1, 1}};
                clip.curves.push_back(curve);
            }
        }
        core::QelmarStream stream;
        clip.Write(stream);
        Add(kStand, ResType::eAnim, 1 << 24 | 1000, core::ZlibUtil::CompressBuffer(*stream.GetMemoryStream()));
    }
};

// ---- A frame of 1,000 loaded figures that have nothing to do, and as many plain virtual calls ----

struct Thing {
    virtual ~Thing() = default;
    virtual void Frame(float) { ++frames; }
    std::int64_t frames = 0;
    char rest[400] = {};  // as large as an element
};

void VirtualCalls(benchmark::State& state) {
    std::vector<std::unique_ptr<Thing>> things;
    for (int i = 0; i < kFigures; ++i) things.push_back(std::make_unique<Thing>());
    for (auto _ : state)
        for (const auto& thing : things) {
            thing->Frame(0.1f);
            // Makes the compiler write the counter to memory after each call, so it can't fold the
            // calls into one sum.
            benchmark::ClobberMemory();
        }
    state.SetItemsProcessed(state.iterations() * kFigures);
}
BENCHMARK(VirtualCalls);

void IdleFigures(benchmark::State& state) {
    World world;
    world.MakeElements(kFigures);
    // The figures are loaded and standing by now, so only the manager's walk over them is timed.
    for (auto _ : state) world.objects.SingletonUpdate(0, 0.1f);
    state.SetItemsProcessed(state.iterations() * kFigures);
}
BENCHMARK(IdleFigures);

// ---- Figures out of the cache, and fresh copies of their template ----

constexpr int kBatch = 50;

void FreshCopies(benchmark::State& state) {
    World world;
    // This one figure only serves to get the template loaded.
    world.MakeElements(1);
    const resource::ResourcePtr model = world.Model();
    std::vector<engine::Value> copies(kBatch);
    for (auto _ : state) {
        for (engine::Value& copy : copies) copy = model->CreateInstance();
        // Giving back the copies, and the frame after it, stay out of the time. They have to be
        // given back before the next round overwrites the list.
        state.PauseTiming();
        for (const engine::Value& copy : copies) model->ReleaseInstance(copy);
        engine::Frame::Run();
        state.ResumeTiming();
    }
    state.SetItemsProcessed(state.iterations() * kBatch);
}
BENCHMARK(FreshCopies)->Unit(benchmark::kMicrosecond);

void CachedFigures(benchmark::State& state) {
    World world;
    std::vector<std::uint32_t> ids = world.MakeElements(kBatch);
    for (auto _ : state) {
        // The figures are released off the clock, and then just as many are asked for again. Only
        // that second part is timed.
        state.PauseTiming();
        for (std::uint32_t id : ids) world.objects.ReleaseFrameworkObject(id);
        world.Frame();
        state.ResumeTiming();
        for (std::uint32_t& id : ids) id = world.MakeElement();
        world.objects.SingletonUpdate(0, 0.1f);
        // Figures out of the cache are ready after one update. If the last one isn't, it was
        // loaded afresh and the time would mean something else.
        if (!world.Find(ids.back())->IsInited()) state.SkipWithError("they weren't there at once");
    }
    state.SetItemsProcessed(state.iterations() * kBatch);
}
BENCHMARK(CachedFigures)->Unit(benchmark::kMicrosecond);

// ---- 80 that nobody sees: all the same, and with their poses left out ----

void Unseen(benchmark::State& state, bool isAlwaysAnimated) {
    World world;
    for (std::uint32_t id : world.MakeElements(80)) {
        world.Find(id)->SetAlwaysAnimated(isAlwaysAnimated);
        world.Find(id)->PlayAnimation(1, 0, true, 0);
    }
    // Lets the animation get going before the timing starts.
    for (int i = 0; i < 3; ++i) world.Frame();
    for (auto _ : state) world.Frame();
}
void AnimatedFigures(benchmark::State& state) {
    Unseen(state, true);
}
void CulledFigures(benchmark::State& state) {
    Unseen(state, false);
}
BENCHMARK(AnimatedFigures)->Unit(benchmark::kMicrosecond);
BENCHMARK(CulledFigures)->Unit(benchmark::kMicrosecond);

// ---- Memory after many lives, against that after a few ----

void MemoryAfterLives(benchmark::State& state) {
    World world;
    // One life is a figure that is made, shown for a frame, given a property of its own and
    // deleted, with another frame to clear it away.
    auto live = [&](int count) {
        for (int i = 0; i < count; ++i) {
            DisplayRequest request;
            request.m_nDisplayId = 1;
            const std::uint32_t handle = world.objects.CreateDisplayObject(request);
            world.Frame();
            world.objects.GetDisplayObject(handle)->SetPropertyValue("_FlashCol", 0.5f);
            world.objects.DeleteDisplayObject(handle);
            world.Frame();
        }
        // The bytes that malloc has given out and that haven't been freed.
        return static_cast<double>(mallinfo2().uordblks);
    };
    for (auto _ : state) {
        // The left one is worked out first, so few is the memory after 1,000 lives and many that
        // after 10,000 in all. A ratio near 1 means that lives leave nothing behind.
        const double few = live(1000), many = live(9000);
        state.counters["ratio"] = many / few;
    }
}
// Just one iteration, since a second would start in a world that has already seen 10,000 lives.
BENCHMARK(MemoryAfterLives)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
