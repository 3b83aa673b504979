// uses: bindings/ui core/config core/parallel data/table engine/program resource/kinds resource/registry
// What opening windows costs, and finding their parts. Ratios count, not times: each name says beside what.
#include <array>

#include <benchmark/benchmark.h>

#include "Files.h"
#include "bindings/ui/Component.h"
#include "core/config/GameConfig.h"
#include "core/config/PlatformHolder.h"
#include "core/parallel/ThreadPool.h"
#include "data/table/CsvTableRegistry.h"
#include "engine/bundle/BundleWriter.h"
#include "engine/render/Camera.h"
#include "engine/scene/Frame.h"
#include "engine/window/Window.h"
#include "resource/items/ResTables.h"
#include "resource/kinds/AssetKinds.h"
#include "resource/kinds/StoredTree.h"
#include "resource/registry/DownloadManager.h"
#include "resource/registry/ResInfoResource.h"
#include "resource/registry/ResourceService.h"
#include "resource/registry/Types.h"
#include "resource/template/Types.h"
#include "script/binder/LuaState.h"
#include "ui/binding/Types.h"
#include "ui/controls/UIDragDropItem.h"
#include "ui/panel/UIPanel.h"
#include "ui/show/Types.h"
#include "ui/show/UIShowFacade.h"
#include "ui/templates/Types.h"
#include "ui/templates/UIResFacade.h"
#include "ui/templates/UIResManager.h"
#include "ui/triggers/UIPlayTween.h"

namespace ui {
namespace {

using engine::Node;

/// An interface without pictures, and the template "shop": ten lists with ten nodes each, of which two are panels.
struct Screen {
    // Builds a working interface in memory. Types are registered before the managers start, and
    // both windows are stored before anything asks for them.
    Screen() {
        core::GameConfig::SetUseDevelop(false);
        core::PlatformHolder::SetEngineRuntimePlatform(core::PlatformType::eWindows);
        resource::RegisterRegistryTypes();
        resource::RegisterAssetKinds();
        resource::RegisterTemplateTypes();
        RegisterBindingTypes();
        RegisterTemplateTypes();
        RegisterShowTypes();
        threads.InitSingleton();
        resources->InitSingleton();
        downloads->InitSingleton();
        manager->InitSingleton();
        auto bundle = std::static_pointer_cast<resource::ResInfoResource>(resources->LoadResource(
            std::make_shared<resource::ResInfo>("resinfo", "bytes/", 0, resource::ResType::eResInfo, 0, 1), {}));
        // The resource shares this table, so the windows added next become known through it.
        bundle->SetTable(table);
        AddWindow("uiroot", 100'000'001, &BuildRoot);
        AddWindow("shop", 100'000'002, &BuildShop);
        UIShowFacade::Instance->InitRoot(0);
        UIResFacade::Instance->ShapeLoad({"shop"}, [](int) {});
        // Loading goes on only while the managers are updated, and no frames run yet, so they are
        // driven by hand until the root and the shop are both there.
        while (!UIShowFacade::Instance->uirootComponent || !UIResFacade::Instance->IsResLoaded("shop")) {
            threads.UpdateForCreate(0, 0.1f);
            resources->SingletonUpdate(0, 0.1f);
            downloads->UpdateForDestroy(0, 0.1f);
        }
        engine::Frame::Run();
    }

    // Builds a tree of nodes, stores it as a bundle and enters it in both tables, so a window is
    // later loaded like any other resource and not handed over directly.
    void AddWindow(const std::string& name, int id, void (*build)(Node&)) {
        auto* top = engine::Create<Node>(name);
        top->GetTransform().SetParent(&engine::TemplateRoot(), false);
        build(*top);
        engine::BundleWriter bundle;
        bundle.Add(name, "tree", resource::StoredTree::Write(*top));
        // The nodes were needed only for writing; the bundle now holds their bytes.
        engine::DestroyImmediate(top);
        auto info = std::make_shared<resource::ResInfo>(name, "ui/", 0, resource::ResType::eUIPanelResource, 10, id);
        table->AddResInfo(info);
        // Stored under the full address that the resource info itself gives, as that is what a
        // request for this resource leads to.
        bench::s_files[info->GetFullUrl()] = bundle.Bytes();
        // The cast isn't checked, so holder 11 has to be a UIInfoTable, which depends on the types
        // registered in the constructor.
        std::static_pointer_cast<UIInfoTable>(tables.GetHolder(11))->AddRow({name, id});
    }
    static Node& Add(Node& parent, const char* name) {
        auto* node = engine::Create<Node>(name);
        node->GetTransform().SetParent(&parent.GetTransform(), false);
        return *node;
    }
    static void BuildRoot(Node& root) {
        root.AddComponent<UIRoot>();
        // Makes a layer with a panel and a node with a UIPlayTween for each name. It returns the
        // layer, so that further nodes can be hung below it.
        const auto parts = [&](const char* layer, std::initializer_list<const char*> names) -> Node& {
            Node& node = Add(root, layer);
            node.AddComponent<UIPanel>();
            for (const char* name : names) Add(node, name).AddComponent<UIPlayTween>();
            return node;
        };
        for (const char* layer : {"upalertlayer", "msglayer", "tiplayer", "storylayer", "photographlayer", "headlayer",
                                  "miracleuieffectlayer", "hidelayer", "joysticklayer", "dragdroplayer"})
            parts(layer, {});
        parts("mainlayer", {"leftTran", "rightTran", "upTran", "downTran", "downTran2"});
        parts("defaultlayer", {"leftTran", "rightTran", "rightTran2", "rightTran3", "upTran", "downTran", "downTran2",
                               "downTran3", "expbarTran"});
        parts("npctalklayer", {"rightTran"});
        // From the inside out: the layer, a node in it, and in that one the node that gets the
        // widget.
        Add(Add(parts("alertlayer", {}), "eventLayer"), "coliderWidget").AddComponent<UIWidget>();
        parts("effectlayer", {"screenTween", "globalCollider"});
        parts("photohidelayer", {"leftAdaptNode", "rightAdaptNode"});
        Add(parts("reduceDWLayer", {}), "sprite").AddComponent<UISprite>();
    }
    static void BuildShop(Node& top) {
        auto* binder = top.AddComponent<PrefabBinder>();
        for (int i = 1; i <= 10; ++i) {
            // The first list is the top node itself and the other nine hang below it. With ten
            // rows in each list the window has 1 + 9 + 100 = 110 nodes.
            Node& list = i == 1 ? top : Add(top, "list");
            // Lists 1 and 2 are the panels, at depths 1 and 2.
            if (i <= 2) list.AddComponent<UIPanel>()->SetDepth(i);
            for (int row = 0; row < 10; ++row) Add(list, "row");
            auto variable = std::make_shared<PrefabVariable>();
            // The number by which a part is looked up later, from 1 to 10. ReadFromLua asks with
            // the number 2, and that list has a panel.
            variable->Id = i;
            variable->gObj = &list;
            variable->TypeName = i <= 2 ? "Tessark.CommonSystem.UICommon.UI.UIPanel" : BindTypeNames::GameObject;
            binder->Variables.push_back(variable);
        }
    }

    // Opens one more window from the same template. Each call takes a new id, so many can be open
    // at once, and the caller has to destroy the object with the id returned.
    int OpenShop(int layer = UIShowFacade::Tip) const {
        const int findId = UIResFacade::Instance->GetNewFindId("shop");
        UIShowFacade::Instance->OpenView(findId, findId, {.layer = layer, .useMask = true});
        return findId;
    }

    bench::MemoryLoaders loaders;
    core::ThreadPoolManager threads;
    data::CsvTableRegistry tables;
    std::unique_ptr<resource::ResourceService> resources = std::make_unique<resource::ResourceService>();
    std::unique_ptr<resource::DownloadManager> downloads = std::make_unique<resource::DownloadManager>();
    std::unique_ptr<UIResManager> manager = std::make_unique<UIResManager>();
    // Shared with the resource that the constructor loads; AddWindow fills it.
    std::shared_ptr<resource::ResInfoTable> table = std::make_shared<resource::ResInfoTable>();
};

// Built at the first call and never destroyed, so the order in which static objects go at the end
// of the program doesn't matter. Benchmarks call it ahead of their loops to keep the building out
// of their times.
Screen& TheScreen() {
    static Screen& screen = *new Screen;
    return screen;
}

/// Windows that stand open meanwhile.
struct OpenWindows {
    explicit OpenWindows(int count, int layer = UIShowFacade::Tip) {
        for (; count > 0; --count) findIds.push_back(TheScreen().OpenShop(layer));
        // A few frames, so that the work of opening is over before the measurement begins.
        for (int i = 0; i < 3; ++i) engine::Frame::Run();
    }
    ~OpenWindows() {
        for (int findId : findIds) UIResFacade::Instance->DestroyObject(findId);
        // Lets a frame pass after the windows are destroyed, so that the next benchmark starts
        // without them.
        engine::Frame::Run();
    }
    std::vector<int> findIds;
};

// ---- The 40th window of a layer: at most 1.3 times the first, while the other 39 are open on another one ----

void OpenWindow(benchmark::State& state, int layerOfOthers) {
    TheScreen();
    // 39 other windows are open in both variants, so the engine has the same amount to carry. Only
    // their layer differs: on Story they leave the measured window the first on Tip, on Tip they
    // make it the fortieth.
    OpenWindows others(39, layerOfOthers);
    for (auto _ : state) {
        const int findId = TheScreen().OpenShop();
        engine::Frame::Run();
        state.PauseTiming();
        // Closing isn't timed, and it brings the number of windows back to 39 for the next
        // iteration.
        UIResFacade::Instance->DestroyObject(findId);
        engine::Frame::Run();
        state.ResumeTiming();
    }
}
BENCHMARK_CAPTURE(OpenWindow, First, UIShowFacade::Story);
BENCHMARK_CAPTURE(OpenWindow, Fortieth, UIShowFacade::Tip);

// ---- A window that is loaded, opened and closed: at most 1.3 times its tree, copied and destroyed ----

void CopyTree(benchmark::State& state) {
    const int findId = TheScreen().OpenShop();
    // Takes a copy of the nodes of an opened window and then gives up the window, so what remains
    // is a tree that the interface doesn't manage.
    Node* tree = UIResFacade::Instance->GetObjByFindId(findId)->Clone(&engine::TemplateRoot());
    UIResFacade::Instance->DestroyObject(findId);
    for (auto _ : state) {
        // The same parent layer as OpenShop uses by default, so both benchmarks attach their nodes
        // at the same place.
        Node* copy = tree->Clone(UIShowFacade::Instance->GetLayer(UIShowFacade::Tip));
        copy->SetActive(true);
        engine::Destroy(copy);
        // Destroy leaves the removal to the frame, so the frame belongs to the measured work, as
        // in OpenAndDestroyWindow.
        engine::Frame::Run();
    }
    engine::DestroyImmediate(tree);
}
BENCHMARK(CopyTree);

void OpenAndDestroyWindow(benchmark::State& state) {
    TheScreen();
    // Lets leftovers of earlier benchmarks go before the objects are counted.
    engine::Frame::Run();
    const std::size_t before = engine::ObjectStore::Count();
    for (auto _ : state) {
        UIResFacade::Instance->DestroyObject(TheScreen().OpenShop());
        engine::Frame::Run();
    }
    // Both counts become doubles before the subtraction, as an unsigned difference would wrap: 500
    // after 502 gives -2 and not a huge number. Zero means that opening and closing left nothing
    // behind.
    state.counters["left"] = static_cast<double>(engine::ObjectStore::Count()) - static_cast<double>(before);
}
BENCHMARK(OpenAndDestroyWindow);

// ---- An idle frame with 100 open windows: at most 1.02 times the same panels alone ----

void IdleFrameOfPanels(benchmark::State& state) {
    OpenWindows windows(100);
    // Removes the component of each window, so the same nodes and panels are left with nothing
    // managing them. This is the figure IdleFrameOfWindows is compared with.
    for (int findId : windows.findIds) UIShowFacade::Instance->DestoryComp(findId);  // their nodes stay
    for (auto _ : state) engine::Frame::Run();
}
BENCHMARK(IdleFrameOfPanels);

void IdleFrameOfWindows(benchmark::State& state) {
    OpenWindows windows(100);
    for (auto _ : state) engine::Frame::Run();
}
BENCHMARK(IdleFrameOfWindows);

// ---- A script reads a part's value: at most 1.5 times the same without looking it up ----

engine::Handle<UIPanel> s_panel;

void ReadFromLua(benchmark::State& state, const char* call) {
    OpenWindows windows(100);
    // Kept outside the function because "Known" must become a plain function pointer and so can't
    // capture it. It is set anew in each run, since the windows are new each time.
    s_panel = UIResFacade::Instance->GetBinderByFindId(windows.findIds[50])->GetNode().GetComponent<UIPanel>();
    script::Binder binder;
    using Panel = bindings::Component<UIPanel>;
    auto c = binder.cls<Panel>("bench.Panel");
    c.fn("Found", Panel::Get<&UIPanel::startingRenderQueue>);
    // The plus turns the lambda into a function pointer. It takes two numbers and ignores them, so
    // that scripts call it exactly like "Found" and only the lookup differs.
    c.fn(
        "Known", +[](int, int) { return s_panel->startingRenderQueue; });
    script::LuaState lua;
    // Comes after the functions are bound, so that the script finds them.
    lua.AddClasses();
    const std::string id = std::to_string(windows.findIds[50]);
    // The function is fetched once into a local, so the thousand reads don't each look up its
    // name. Both variants compile and run the same text apart from that name.
    const std::string loop =
        "local read = bench.Panel." + std::string(call) + " for i = 1, 1000 do read(" + id + ", 2) end";
    // One iteration is a thousand reads plus compiling the loop once.
    for (auto _ : state) lua.DoString(loop);
}
BENCHMARK_CAPTURE(ReadFromLua, Known, "Known");
BENCHMARK_CAPTURE(ReadFromLua, Found, "Found");

}  // namespace
}  // namespace ui
