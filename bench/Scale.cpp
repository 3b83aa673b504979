// uses: resource/registry resource/fetch core/files script/calls engine/canvas engine/render engine/scene data/table
//
// How costs grow with the number of things. Each case runs with several sizes; items_per_second should stay the same.
#include <filesystem>
#include <fstream>
#include <thread>

#include <benchmark/benchmark.h>
#include <malloc.h>

#include "core/config/GameConfig.h"
#include "core/config/PlatformHolder.h"
#include "core/parallel/CallTimer.h"
#include "core/parallel/ThreadPool.h"
#include "core/stream/QelmarStream.h"
#include "data/table/CsvTableRegistry.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Text.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Transform.h"
#include "engine/window/Window.h"
#include "resource/fetch/Types.h"
#include "resource/registry/DownloadManager.h"
#include "resource/registry/ResourceService.h"
#include "resource/registry/Types.h"
#include "script/binder/LuaState.h"
#include "script/calls/LuaSceneBehaviour.h"

namespace {

using namespace engine;

// Builds scenes, scripts, timers, texts and resources of a given size and measures one operation
// on them in the library's loop. Setup stands outside the loop, or between pauses of the clock,
// unless making things is itself the cost. Cases that leave nodes behind clear the scene before
// they return, since the library calls a function once for each size and may repeat it to find its
// iteration count. The resource cases share Loads, which starts the services over a temporary
// folder and moves them on only when its Frame is called. This helper turns iterations times the
// size into the item count.
void Items(benchmark::State& state) {
    state.SetItemsProcessed(state.iterations() * state.range(0));
}

// ---- Nodes ----

/// As many nodes, each ten below a root of its own branch.
Node* MakeDeep(int count) {
    Node* top = Create<Node>("top");
    Node* last = top;
    for (int i = 0; i < count; ++i) {
        Node* node = Create<Node>();
        // Every tenth node starts a new branch at the top and the others hang below the node made
        // just before. With a count of 25, nodes 0, 10 and 20 are children of the top, and the
        // last branch has five nodes. The top itself comes on top of the count.
        node->GetTransform().SetParent(i % 10 ? &last->GetTransform() : &top->GetTransform(), false);
        last = node;
    }
    return top;
}

void MakeAndDestroyDeep(benchmark::State& state) {
    for (auto _ : state) {
        DestroyImmediate(MakeDeep(static_cast<int>(state.range(0))));
        // The frame's end is inside the loop, so what the store does there for destroyed nodes
        // counts in the time.
        ObjectStore::EndFrame(0);
    }
    Items(state);
}
BENCHMARK(MakeAndDestroyDeep)->Arg(100)->Arg(1000)->Arg(10000)->Unit(benchmark::kMicrosecond);

/// All children of one node.
void MakeAndDestroyFlat(benchmark::State& state) {
    for (auto _ : state) {
        Node* top = Create<Node>();
        for (int i = 0; i < state.range(0); ++i) Create<Node>()->GetTransform().SetParent(&top->GetTransform(), false);
        DestroyImmediate(top);
        ObjectStore::EndFrame(0);
    }
    Items(state);
}
BENCHMARK(MakeAndDestroyFlat)->Arg(100)->Arg(1000)->Arg(10000)->Unit(benchmark::kMicrosecond);

/// All at the top, ended from the first to the last, as owners that go do it.
void MakeAndDestroyRoots(benchmark::State& state) {
    // Allocated once and refilled in each iteration before it is read, so no pointer to a
    // destroyed node is used again.
    std::vector<Node*> nodes(static_cast<std::size_t>(state.range(0)));
    for (auto _ : state) {
        for (Node*& node : nodes) node = Create<Node>();
        for (Node* node : nodes) DestroyImmediate(node);
        ObjectStore::EndFrame(0);
    }
    Items(state);
}
BENCHMARK(MakeAndDestroyRoots)->Arg(100)->Arg(1000)->Arg(10000)->Unit(benchmark::kMicrosecond);

void MoveTopAndReadAll(benchmark::State& state) {
    Node* top = MakeDeep(static_cast<int>(state.range(0)));
    // Collected before the loop, so the search through the tree is not part of the time.
    const std::vector<Transform*> all = top->GetComponentsInChildren<Transform>(true);
    float x = 0;
    for (auto _ : state) {
        // The top moves on by one each time, so every position read below depends on a value
        // changed since the last read.
        top->GetTransform().SetLocalPosition({x += 1, 0, 0});
        for (Transform* each : all) benchmark::DoNotOptimize(each->Position());
    }
    Items(state);
    // The nodes outlive the loop here, and left in place they would add to the next run's scene.
    Frame::Clear();
}
BENCHMARK(MoveTopAndReadAll)->Arg(100)->Arg(1000)->Arg(10000)->Unit(benchmark::kMicrosecond);

// ---- Scripts ----

void ScriptComponents(benchmark::State& state) {
    // Must outlive the components, which are given tables that belong to it. The scene is
    // therefore cleared at the end of the function, while this state still exists.
    script::LuaState lua;
    lua.DoString(R"(
        function New() return { n = 0, Update = function() sum = (sum or 0) + 1 end } end)");
    // Called once for each node, so each component gets its own table and its own Update closure,
    // while all of them add to the one global sum.
    const auto make = lua.Globals().Get<script::ScriptFn>("New");
    for (int i = 0; i < state.range(0); ++i)
        Create<Node>()->AddComponent<script::LuaSceneBehaviour>()->SetLuaObj(make.Call<script::ScriptTable>());
    // One frame ahead of the loop keeps the first-frame work of new components out of the time.
    Frame::Run();
    for (auto _ : state) Frame::Run();
    Items(state);
    Frame::Clear();
}
BENCHMARK(ScriptComponents)->Arg(100)->Arg(1000)->Arg(10000)->Unit(benchmark::kMicrosecond);

/// The same functions, called by one loop of the scripts.
void ScriptComponentsInOneLoop(benchmark::State& state) {
    script::LuaState lua;
    // The size is pasted into the script, so 1000 gives "for i = 1, 1000 do all[i] = New() end".
    // That part runs during DoString, before the clock counts, and only Run is measured.
    lua.DoString(
        "function New() return { n = 0, Update = function() sum = (sum or 0) + 1 end } end all = {} for i = 1, " +
        std::to_string(state.range(0)) +
        " do all[i] = New() end function Run() for i = 1, #all do all[i].Update() end end");
    const auto run = lua.Globals().Get<script::ScriptFn>("Run");
    // One call from C++ into the script for each iteration; the calls of the Update functions stay
    // within Lua. The difference from ScriptComponents is thus the price of going through nodes
    // and frames.
    for (auto _ : state) run.Call<void>();
    Items(state);
}
// 1000 is also one of the sizes of ScriptComponents, so the two results can be set side by side.
BENCHMARK(ScriptComponentsInOneLoop)->Arg(1000)->Unit(benchmark::kMicrosecond);

// ---- Timers ----

void PendingTimers(benchmark::State& state) {
    core::CallTimer timer;
    // The interval is huge beside the steps of 0.001 below, so the loop measures timers that wait,
    // not callbacks that run.
    for (int i = 0; i < state.range(0); ++i) timer.AddTimer([] {}, 1'000'000'000, 1);
    // Work that the first update has with newly added timers is done here, ahead of the loop.
    timer.SingletonUpdate(1);
    for (auto _ : state) timer.SingletonUpdate(0.001);
    Items(state);
}
BENCHMARK(PendingTimers)->Arg(100)->Arg(1000)->Arg(10000)->Unit(benchmark::kMicrosecond);

/// Calls that start anew with each request, one for each of so many callbacks.
void DelayedCalls(benchmark::State& state) {
    // The callbacks are made once, so the loop pays for booking and dropping them, not for
    // building them.
    std::vector<core::TimerCallback> callbacks;
    for (int i = 0; i < state.range(0); ++i) callbacks.emplace_back([i] { benchmark::DoNotOptimize(i); });
    for (auto _ : state) {
        core::DelayedCallTable table;
        for (const auto& callback : callbacks) table.Invoke(callback, 1'000'000);
        // Dropped long before the delay of 1,000,000 is over, so the callbacks do not run. The
        // update that follows puts any tidying of the shared timer into the same iteration.
        table.Clear();
        core::CallTimer::Instance->SingletonUpdate(1);
    }
    Items(state);
}
BENCHMARK(DelayedCalls)->Arg(10)->Arg(100)->Arg(1000)->Unit(benchmark::kMicrosecond);

// ---- Texts on the screen ----

void Texts(benchmark::State& state) {
    // The window comes before the graphics, and the end goes the other way: first the scene, then
    // the graphics, then the window.
    Window::Open({.headless = true});
    Graphics::Start();
    Node* canvas = Create<Node>();
    canvas->AddComponent<Canvas>();
    for (int i = 0; i < state.range(0); ++i) {
        Node* node = Create<Node>();
        node->GetTransform().SetParent(&canvas->GetTransform(), false);
        auto* text = node->AddComponent<Text>();
        text->text = "The lamp is lit again.";
        text->fontSize = 12;
    }
    // Five frames take the first-time work on the texts out of the measure. Nothing changes the
    // texts afterwards, so the loop shows what unchanged ones cost.
    for (int i = 0; i < 5; ++i) Frame::Run();
    for (auto _ : state) Frame::Run();
    Items(state);
    Frame::Clear();
    Graphics::Stop();
    Window::Close();
}
BENCHMARK(Texts)->Arg(10)->Arg(100)->Arg(1000)->Unit(benchmark::kMicrosecond);

// ---- Resources ----

class Plain : public resource::ResourceItem {
public:
    using ResourceItem::ResourceItem;
    // Must agree with MakeFiles, which writes plain bytes without compression.
    resource::ResFormat Format() const override { return {.file = resource::ResFormat::eBytes, .isCompressed = false}; }
    // Stores the result and returns it in one step. A missing or empty stream gives false, so a
    // file needs at least one byte to count as loaded.
    bool Parse() override { return isLoaded = Stream() && Stream()->Length() > 0; }
    bool IsLoaded() const override { return isLoaded; }
    void ReleaseAssets() override { isLoaded = false; }
    bool isLoaded = false;
};

// A small resource system on disk, with records numbered from 1000. The constructor makes records
// only; MakeFiles must write their files before LoadAll asks for them.
class Loads {
public:
    explicit Loads(int records) : folder_(std::filesystem::temp_directory_path() / "bench_scale") {
        using namespace resource;
        // Clears what an earlier run may have left under the same folder name.
        std::filesystem::remove_all(folder_);
        std::filesystem::create_directories(folder_ + "/package");
        core::GameConfig::SetUseDevelop(false);
        core::PlatformHolder::SetEngineRuntimePlatform(core::PlatformType::eWindows);
        // These roots are static and so shared by the whole process. They are set before the
        // services start and before any record is asked for its full path.
        ResInfo::s_writableRoot = folder_ + "/data/";
        ResInfo::s_packageRoot = folder_ + "/package/";
        ResKindUtil::Init();
        RegisterFetchTypes();
        RegisterRegistryTypes();
        // With a delay of 0 nothing keeps an unreferenced resource around for a while, which is
        // why LoadAll stores its results in a member.
        RegisterKind<Plain>({.kind = ResType::eCustom, .unloadDelay = 0});
        threads.InitSingleton();
        resources->InitSingleton();
        downloads->InitSingleton();
        table = std::make_shared<ResInfoTable>();
        // The cast is unchecked and relies on the registered types making a ResInfoResource for
        // eResInfo, so the registration above has to come first.
        auto bundle = std::static_pointer_cast<ResInfoResource>(
            resources->LoadResource(std::make_shared<ResInfo>("resinfo", "bytes/", 0, ResType::eResInfo, 0, 1), {}));
        bundle->SetTable(table);
        Frame();
        // Record i gets the id 1000 + i, so the first is 1000 and, of 100, the last is 1099.
        // MakeFiles, LoadAll and FindRecord count on this.
        for (int i = 0; i < records; ++i)
            table->AddResInfo(
                std::make_shared<ResInfo>("r" + std::to_string(i), "", 0, ResType::eCustom, 10, 1000 + i));
    }
    ~Loads() {
        // The reverse of the order in which they started; the folder goes last, when the services
        // that read from it have shut down.
        downloads->UnInitSingleton();
        resources->UnInitSingleton();
        threads.UnInitSingleton();
        core::WorkerGroup::JoinAbandoned(10);
        std::filesystem::remove_all(folder_);
    }
    // The count must not exceed the number of records, because each look-up result is
    // dereferenced. Each stream is a temporary, so its file is closed before the next one is
    // opened.
    void MakeFiles(int count) {
        const std::string bytes(20'000, 'a');
        for (int i = 0; i < count; ++i)
            std::ofstream(table->GetResInfo(1000 + i)->GetFullUrl(), std::ios::binary) << bytes;
    }
    /// Until all are loaded. The number of frames.
    int LoadAll(int count) {
        std::vector<resource::ResourcePtr> held;
        // The callbacks count here through a reference, including those that run within the load
        // call itself. The count says that a load has reported back, not that it succeeded.
        int done = 0, frames = 0;
        for (int i = 0; i < count; ++i)
            held.push_back(resources->LoadResourceById(1000 + i, [&done](const resource::ResourcePtr&) { ++done; }));
        // The limit keeps a load that never reports from hanging the run, so a result of 3000 can
        // mean that not all were done. The sleep gives the workers time and uses hardly any
        // processor time on this thread.
        for (; done < count && frames < 3000; ++frames) {
            Frame();
            std::this_thread::sleep_for(std::chrono::microseconds(500));
        }
        // Keeps the resources referenced after the return, so that IdleWithLoaded really has them
        // loaded.
        all.insert(all.end(), held.begin(), held.end());
        return frames;
    }
    void Frame() {
        // Written out in full, because inside this class Frame means the method itself.
        engine::Frame::Run();
        threads.UpdateForCreate(0, 0.016f);
        resources->SingletonUpdate(0, 0.016f);
        resources->UpdateForDestroy(0, 0.016f);
        downloads->UpdateForDestroy(0, 0.016f);
    }
    core::ThreadPoolManager threads;
    data::CsvTableRegistry tables;
    std::unique_ptr<resource::ResourceService> resources = std::make_unique<resource::ResourceService>();
    std::unique_ptr<resource::DownloadManager> downloads = std::make_unique<resource::DownloadManager>();
    std::shared_ptr<resource::ResInfoTable> table;
    std::vector<resource::ResourcePtr> all;

private:
    std::string folder_;
};

/// The frames while so many resources load at once; the time is the main thread's own.
void LoadAtOnce(benchmark::State& state) {
    int frames = 0;
    for (auto _ : state) {
        // Only LoadAll is timed. The inner block ends while the clock is paused, so the shutdown
        // of the services and the removal of the files are left out too.
        state.PauseTiming();
        {
            Loads loads(static_cast<int>(state.range(0)));
            loads.MakeFiles(static_cast<int>(state.range(0)));
            state.ResumeTiming();
            frames = loads.LoadAll(static_cast<int>(state.range(0)));
            state.PauseTiming();
        }
        state.ResumeTiming();
    }
    // Holds the frames of the last iteration, not a sum or a mean.
    state.counters["frames"] = frames;
    Items(state);
}
// A fixed number of iterations, since each one writes all its files anew outside the measured
// time.
BENCHMARK(LoadAtOnce)->Arg(10)->Arg(100)->Arg(1000)->Arg(5000)->Unit(benchmark::kMillisecond)->Iterations(2);

/// A frame in which nothing happens to the resources that are loaded.
void IdleWithLoaded(benchmark::State& state) {
    Loads loads(static_cast<int>(state.range(0)));
    loads.MakeFiles(static_cast<int>(state.range(0)));
    // Adds the bytes in use on the heap and those in blocks mapped on their own, as large
    // allocations may be in either.
    auto used = [] { return mallinfo2().uordblks + mallinfo2().hblkhd; };
    // Taken after the records and files exist, so the figure covers loading alone. A growth of
    // 2,000,000 bytes over 1000 resources would show as 2000.
    const std::size_t before = used();
    loads.LoadAll(static_cast<int>(state.range(0)));
    state.counters["bytes a resource"] = static_cast<double>(used() - before) / static_cast<double>(state.range(0));
    for (auto _ : state) loads.Frame();
    Items(state);
}
BENCHMARK(IdleWithLoaded)->Arg(10)->Arg(1000)->Arg(5000)->Unit(benchmark::kMicrosecond);

/// Finding a record by its id among so many.
void FindRecord(benchmark::State& state) {
    Loads loads(static_cast<int>(state.range(0)));
    // With 1000 records the first ids asked for are 1919, 1838 and 1757, so neighbours are not
    // read one after another. No files are written, as only records are looked up.
    int id = 0;
    for (auto _ : state)
        benchmark::DoNotOptimize(loads.resources->GetResInfo(1000 + (id += 7919) % static_cast<int>(state.range(0))));
    // One look-up for each iteration whatever the number of records, so Items would be wrong here.
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(FindRecord)->Arg(1000)->Arg(10000)->Arg(100000);

}  // namespace
