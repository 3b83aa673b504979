/*
 * Sets up a fixture that builds window templates in memory and loads them through the global
 * facade and manager. AddWindow writes a node tree into a bundle and files its bytes under the URL
 * of a new resource row. Open asks the facade for a path, runs frames until BundleLoader has
 * turned the bytes into a bundle, and returns a find-id. Time comes from `now`, which Run and Pass
 * move on. Facade, manager and clock outlive a test, so the destructor resets them.
 */
#pragma once

#include <functional>
#include <string>

#include "core/parallel/Waiting.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/bundle/BundleWriter.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Time.h"
#include "resource/kinds/AssetKinds.h"
#include "resource/kinds/StoredTree.h"
#include "resource/registry/Loads.h"
#include "resource/template/Types.h"
#include "resource/template/UIWidgetResource.h"
#include "ui/binding/Types.h"
#include "ui/templates/Types.h"
#include "ui/templates/UIResFacade.h"
#include "ui/templates/UIResManager.h"

namespace ui {

class BundleLoader : public resource::FakeLoader {
public:
    engine::AssetBundle* assetBundle() override { return engine::AssetBundle::LoadFromMemory(TakeBytes()); }
};

/// Templates of windows that are loaded as the client does it, each from a file of its own. Seconds pass when `now`
/// is changed.
class Windows : public resource::Loads {
protected:
    Windows() {
        // The clock reads `now` through this fixture, so the destructor has to take it away before
        // the object is gone.
        engine::Time::SetClock([this] { return now; });
        resource::RegisterAssetKinds();
        resource::RegisterTemplateTypes();
        RegisterBindingTypes();
        RegisterTemplateTypes();
        engine::TypeOf<engine::Transform>();
        UIResFacade::inst = std::make_shared<UIResFacade>();
        manager->InitSingleton();
        engine::Frame::Run();  // the first one takes no time
        // Drops what the setup has logged, so that a test finds just its own lines.
        log.Take();
    }
    ~Windows() override {
        UIResFacade::inst = std::make_shared<UIResFacade>();
        manager->UnInitSingleton();
        engine::Frame::Clear();
        engine::Time::SetClock({});
    }

    /// Its builder gets the top node, below which nothing wakes.
    void AddWindow(const std::string& name, const std::function<void(engine::Node&)>& build) {
        auto* top = engine::Create<engine::Node>(name);
        top->GetTransform().SetParent(&engine::TemplateRoot(), false);
        top->layer = 5;
        build(*top);
        engine::BundleWriter bundle;
        // The tree has to be written before the node is destroyed; after that the window exists
        // only as bytes.
        bundle.Add(name, "tree", resource::StoredTree::Write(*top));
        engine::DestroyImmediate(top);
        // The counter is static, so ids differ between the tests of one process too: 100000001,
        // then 100000002.
        const int id = 100'000'001 + static_cast<int>(s_windows++);
        resource::s_files[AddRow(name, id)->GetFullUrl()] = bundle.Bytes();
    }
    /// A window whose file is missing.
    resource::ResInfoPtr AddRow(const std::string& name, int id) {
        const auto info =
            std::make_shared<resource::ResInfo>(name, "ui/", 0, resource::ResType::eUIPanelResource, 10, id);
        table->AddResInfo(info);
        Names().AddRow({name, id});
        return info;
    }
    UIInfoTable& Names() { return *std::static_pointer_cast<UIInfoTable>(tables.GetHolder(11)); }

    static engine::Node& AddNode(engine::Node& parent, const char* name) {
        auto* node = engine::Create<engine::Node>(name);
        node->GetTransform().SetParent(&parent.GetTransform(), false);
        // Takes over the parent's layer, so the 5 that AddWindow gives the top node reaches the
        // nodes added below it.
        node->layer = parent.layer;
        return *node;
    }
    static void Bind(PrefabBinder& binder, int id, engine::Node& node, const std::string& type) {
        auto variable = std::make_shared<PrefabVariable>();
        variable->Id = id;
        variable->gObj = &node;
        variable->TypeName = type;
        binder.Variables.push_back(std::move(variable));
    }

    /// Frames of the whole client.
    void Run(int frames = 1) {
        for (; frames > 0; --frames) {
            now += 0.01;
            Frame(0.01f);
            manager->SingletonUpdate(0, 0.01f);
            engine::Frame::Run();
        }
    }
    void Pass(double seconds) {
        // The clock jumps, but the loads and the manager are still told 0.01 for each frame.
        // Pass(5) moves `now` by 5.02 in all.
        now += seconds;
        Run(2);
    }
    /// Loads a window and gives the find-id of a new instance.
    int Open(const std::string& path) {
        UIResFacade& facade = *UIResFacade::Instance;
        if (!facade.IsResLoaded(path)) {
            facade.ShapeLoad({path}, [](int) {});
            EXPECT_TRUE(FramesUntil([&] { return facade.IsResLoaded(path); })) << path;
        }
        return facade.GetNewFindId(path);
    }

    resource::FakeLoaders<BundleLoader> bundles;
    double now = 1000;
    core::LogLines log;
    std::unique_ptr<UIResManager> manager = std::make_unique<UIResManager>();

private:
    static inline unsigned s_windows = 0;
};

}  // namespace ui
