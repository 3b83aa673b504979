// uses: object/registry object/display object/features object/motion object/node object/tables render/scenery resource/registry resource/template resource/kinds core/parallel core/service core/animation engine/scene engine/bundle

#include <malloc.h>

#include <benchmark/benchmark.h>

#include "core/animation/AnimRecords.h"
#include "core/config/GameConfig.h"
#include "core/parallel/ThreadPool.h"
#include "core/proxy/PlatformHolder.h"
#include "core/service/Provided.h"
#include "core/service/QualityLevel.h"
#include "core/stream/Zlib.h"
#include "data/table/CsvTableRegistry.h"
#include "engine/graphics/Primitives.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "object/display/Types.h"
#include "object/features/Types.h"
#include "object/motion/Types.h"
#include "object/node/Types.h"
#include "object/registry/DisplayObjectService.h"
#include "object/tables/Types.h"
#include "render/scenery/Types.h"
#include "resource/base/URLLoaderBase.h"
#include "resource/kinds/Types.h"
#include "resource/registry/DownloadManager.h"
#include "resource/registry/ResourceService.h"
#include "resource/registry/Types.h"
#include "resource/template/TemplateWriter.h"

namespace {

using object::DisplayRequest;
using resource::ResType;

constexpr int kModel = 401, kStand = 421, kFigures = 1000, kNodes = 50;

std::map<std::string, core::Bytes> s_files;

class MemoryLoader : public resource::URLLoaderBase {
public:
    void Load(const std::string& url, const resource::ResourcePtr&, bool) override { bytes_ = s_files[url]; }
    float progress() const override { return 1; }
    bool isDone() const override { return true; }
    const std::string& error() const override { return error_; }
    core::Bytes TakeBytes() override { return std::move(bytes_); }
    void Reset() override {}

private:
    std::string error_;
    core::Bytes bytes_;
};

class MemoryLoaders : public resource::LoaderFactory {
public:
    std::unique_ptr<resource::URLLoaderBase> MakeLoader(resource::URLLoaderKind) override {
        return std::make_unique<MemoryLoader>();
    }
    std::unique_ptr<resource::HttpFileLoader> MakeHttpFileLoader() override { return nullptr; }

private:
    core::Provided<resource::LoaderFactory> provided_{*this};
};

/// A figure of 50 nodes that stands and breathes, and the services that show it.
class World {
public:
    World() {
        core::GameConfig::SetUseDevelop(false);
        core::PlatformHolder::SetEngineRuntimePlatform(core::PlatformType::eWindows);
        core::GameConfig::s_bEngineInited = true;
        core::QualityLevel::InstantiationBudget = core::QualityLevel::DisplayWorkBudget = kFigures + 2;
        resource::RegisterRegistryTypes();
        resource::RegisterKindTypes();
        render::RegisterSceneryTypes();
        object::RegisterTableTypes();
        object::RegisterNodeTypes();
        object::RegisterMotionTypes();
        object::RegisterFeatureTypes();
        object::RegisterDisplayTypes();
        threads_.InitSingleton();
        resources_.InitSingleton();
        downloads_.InitSingleton();
        objects.InitSingleton();
        auto bundle = std::static_pointer_cast<resource::ResInfoResource>(resources_.LoadResource(
            std::make_shared<resource::ResInfo>("resinfo", "bytes/", 0, ResType::eResInfo, 0, 1), {}));
        table_ = std::make_shared<resource::ResInfoTable>();
        bundle->SetTable(table_);
        tables_.GetHolder(static_cast<int>(core::CsvKind::eAnimation))
            ->LoadFromText("控制列,number,title,round\n,id,name,loop\n,int,string,bool\n,,,\n,1,stand,1\n");
        AddFiles();
        auto row = std::make_shared<object::ModelResInfo>();
        row->displayId = 1;
        row->modelResId = kModel;
        object::TableOf<object::DisplayConfigTable>()->AddInfo(row);
        object::TableOf<object::ObjectAnimResTable>()->AddInfo(
            {.modelResId = kModel, .desc = "", .animResIds = {0, kStand}});
    }
    ~World() {
        objects.UnInitSingleton();
        downloads_.UnInitSingleton();
        resources_.UnInitSingleton();
        threads_.UnInitSingleton();
        engine::Frame::Clear();
    }

    void Frame() {
        core::GameConfig::UpdateFrameClock();
        threads_.UpdateForCreate(0, 0.1f);
        resources_.SingletonUpdate(0, 0.1f);
        downloads_.UpdateForDestroy(0, 0.1f);
        objects.SingletonUpdate(0, 0.1f);
        objects.UpdateForDestroy(0, 0.1f);
        objects.PrepareRender();
        engine::Frame::Run();
    }
    std::uint32_t MakeElement() {
        return objects.CreateFrameworkObject({}, objects.BuildModelInfo(kModel, {.world = core::WorldType::eUIWorld}));
    }
    std::shared_ptr<object::AnimObjectWrapper> Find(std::uint32_t id) {
        return std::static_pointer_cast<object::AnimObjectWrapper>(objects.GetFrameworkObject(id));
    }
    /// All loaded, and standing.
    std::vector<std::uint32_t> MakeElements(int count) {
        std::vector<std::uint32_t> ids;
        for (int i = 0; i < count; ++i) ids.push_back(MakeElement());
        for (std::uint32_t id : ids)
            while (!Find(id)->IsStarted()) Frame();
        for (int i = 0; i < 3; ++i) Frame();
        return ids;
    }
    resource::ResourcePtr Model() { return resources_.GetLoadedResource(kModel); }

    object::DisplayObjectService objects;

private:
    void Add(int id, ResType kind, int extra, core::Bytes bytes) {
        auto info = std::make_shared<resource::ResInfo>("r" + std::to_string(id), "", 0, kind, 10, id);
        info->m_ResExr = extra;
        table_->AddResInfo(info);
        s_files[info->GetFullUrl()] = std::move(bytes);
    }
    void AddFiles() {
        resource::TemplateWriter writer;
        std::vector<int> nodes;
        for (int i = 0; i < kNodes; ++i) {
            nodes.push_back(writer.AddNode({.name = "n" + std::to_string(i), .parent = i == 0 ? -1 : nodes[(i - 1) / 3]}));
            if (i % 5 == 1) writer.AddRenderer(nodes.back(), {.primitive = engine::Primitive::Cube});
        }
        writer.AddAnimation(nodes[0], false, std::vector<int>());
        Add(kModel, ResType::eModel, 0, writer.Write());

        core::AnimClipData clip;
        clip.name = "stand";
        clip.wrapMode = engine::MotionWrap::Loop;
        std::vector<std::string> paths(kNodes);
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

    MemoryLoaders loaders_;
    core::ThreadPoolManager threads_;
    data::CsvTableRegistry tables_;
    resource::ResourceService resources_;
    resource::DownloadManager downloads_;
    std::shared_ptr<resource::ResInfoTable> table_;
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
            benchmark::ClobberMemory();
        }
    state.SetItemsProcessed(state.iterations() * kFigures);
}
BENCHMARK(VirtualCalls);

void IdleFigures(benchmark::State& state) {
    World world;
    world.MakeElements(kFigures);
    for (auto _ : state) world.objects.SingletonUpdate(0, 0.1f);
    state.SetItemsProcessed(state.iterations() * kFigures);
}
BENCHMARK(IdleFigures);

// ---- Figures out of the cache, and fresh copies of their template ----

constexpr int kBatch = 50;

void FreshCopies(benchmark::State& state) {
    World world;
    world.MakeElements(1);
    const resource::ResourcePtr model = world.Model();
    std::vector<engine::Value> copies(kBatch);
    for (auto _ : state) {
        for (engine::Value& copy : copies) copy = model->CreateInstance();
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
        state.PauseTiming();
        for (std::uint32_t id : ids) world.objects.ReleaseFrameworkObject(id);
        world.Frame();
        state.ResumeTiming();
        for (std::uint32_t& id : ids) id = world.MakeElement();
        world.objects.SingletonUpdate(0, 0.1f);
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
    for (int i = 0; i < 3; ++i) world.Frame();
    for (auto _ : state) world.Frame();
}
void AnimatedFigures(benchmark::State& state) { Unseen(state, true); }
void CulledFigures(benchmark::State& state) { Unseen(state, false); }
BENCHMARK(AnimatedFigures)->Unit(benchmark::kMicrosecond);
BENCHMARK(CulledFigures)->Unit(benchmark::kMicrosecond);

// ---- Memory after many lives, against that after a few ----

void MemoryAfterLives(benchmark::State& state) {
    World world;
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
        return static_cast<double>(mallinfo2().uordblks);
    };
    for (auto _ : state) {
        const double few = live(1000), many = live(9000);
        state.counters["ratio"] = many / few;
    }
}
BENCHMARK(MemoryAfterLives)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
