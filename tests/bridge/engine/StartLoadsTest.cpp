#include <set>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "bridge/engine/EngineBridge.h"
#include "bridge/engine/EngineServices.h"
#include "bridge/engine/StartLoads.h"
#include "client/config/BuildConfig.h"
#include "core/config/GameConfig.h"
#include "core/language/LanguageManager.h"
#include "core/language/PreloadTask.h"
#include "core/parallel/Waiting.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/text/Font.h"
#include "resource/kinds/FontLoaders.h"
#include "resource/registry/ResInfoResource.h"
#include "resource/registry/ResourceService.h"
#include "resource/registry/Types.h"
#include "resource/update/ResUpdateManager.h"

using namespace bridge;
using core::GameConfig;
using resource::ResInfo;
using resource::ResInfoPtr;
using resource::ResLoadedCallback;
using resource::ResourcePtr;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Resource : public resource::ResourceItem {
public:
    Resource(ResInfoPtr info, ResLoadedCallback onLoaded) : ResourceItem(info), onLoaded_(std::move(onLoaded)) {}
    bool IsLoaded() const override { return isLoaded_; }
    engine::Value Instantiate(core::CameraLayer) override { return content; }
    engine::Value content;
    void Finish() {
        isLoaded_ = true;
        OnLoadFinished();
        std::exchange(onLoaded_, {})(shared_from_this());
    }

private:
    ResLoadedCallback onLoaded_;
    bool isLoaded_ = false;
};

/// Notes what is asked for, and loads it when the test says so.
class Resources : public resource::ResourceService {
public:
    ResourcePtr LoadResourceById(const resource::ResRequest& request, const ResLoadedCallback& callback) override {
        asked.push_back(std::to_string(request.id) + ":" + std::to_string(request.priority));
        return Add(std::make_shared<ResInfo>("r", "", 0, resource::ResType::eCustom, 10, request.id), callback);
    }
    ResourcePtr HoldResource(const resource::ResRequest& request, const ResLoadedCallback& callback) override {
        ResourcePtr resource = LoadResourceById(request, callback);
        resource->SetLoadState(resource::ResLoadState::eLoading);
        return resource;
    }
    ResourcePtr LoadResInfoResource(const ResInfoPtr& info, const ResLoadedCallback& callback) override {
        asked.push_back("table");
        return Add(info, callback);
    }
    void UnloadResource(const ResourcePtr& resource, const ResLoadedCallback&) override {
        if (resource) returned.push_back(resource->ResID());
    }
    bool HasResource(int id) override { return !unknown.contains(id); }
    /// Two fonts, with their configurations.
    ResInfoPtr GetResInfo(int id) override {
        const bool isFont = id > 60 && id != 70;
        return (isFont ? id % 100 == 61 || id % 100 == 62 : HasResource(id)) ? std::make_shared<ResInfo>() : nullptr;
    }
    std::set<int> unknown = {6};  ///< elements

    ResourcePtr GetLoadedResource(int id) override {
        auto found = contents.find(id);
        if (found == contents.end()) return nullptr;
        auto resource = std::make_shared<Resource>(
            std::make_shared<ResInfo>("", "", 0, resource::ResType::eFont, 0, id), ResLoadedCallback());
        resource->content = found->second;
        return resource;
    }
    std::map<int, engine::Value> contents;

    std::vector<std::string> TakeAsked() { return std::exchange(asked, {}); }
    void FinishAll() {
        for (const std::shared_ptr<Resource>& resource : std::exchange(loading, {})) resource->Finish();
    }

    std::vector<std::string> asked;
    std::vector<int> returned;
    std::vector<std::shared_ptr<Resource>> loading;

private:
    ResourcePtr Add(const ResInfoPtr& info, const ResLoadedCallback& callback) {
        return loading.emplace_back(std::make_shared<Resource>(info, callback));
    }
};

class Loading : public testing::Test {
protected:
    Loading() {
        client::BuildConfig::isInnerNet = true;
        GameConfig::SetUseDevelop(false);
        EngineServices::SetFactory(core::ePackageManager, {});
        EngineServices::SetFactory(core::eResourceSingleton, [this](engine::Node&) -> std::shared_ptr<core::Singleton> {
            return resources_ = std::make_shared<Resources>();
        });
        Make();
    }
    ~Loading() override {
        resources_->FinishAll();
        resources_.reset();
        bridge_.reset();
        engine::Frame::Clear();
        EngineServices::SetFactory(core::eResourceSingleton, {});
        GameConfig::s_bUseLuaScript = false;
    }
    void Make() {
        if (resources_) resources_->FinishAll();
        bridge_ = std::make_shared<EngineBridge>(*engine::Create<engine::Node>(), [this] { ++starts_; });
    }

    std::shared_ptr<Resources> resources_;
    std::shared_ptr<EngineBridge> bridge_;
    int starts_ = 0;
};

TEST_F(Loading, StartsWhenAllIsThere) {
    core::LogLines log;
    bridge_->EndAddSingleton();
    EXPECT_THAT(resources_->TakeAsked(), IsEmpty());
    for (int i = 0; i < 3; ++i) bridge_->UpdateFrame();
    EXPECT_THAT(resources_->TakeAsked(), ElementsAre("table"));

    resources_->FinishAll();
    for (int i = 0; i < 3; ++i) bridge_->UpdateFrame();
    EXPECT_THAT(resources_->TakeAsked(),
                ElementsAre("2:0", "61:0", "62:0", "161:0", "162:0", "3:1", "13:1", "16:1", "34:2"));
    auto last = resources_->loading.back();
    resources_->loading.pop_back();
    const auto beside = std::ranges::find(resources_->loading, 13, &resource::ResourceItem::ResID);
    resources_->loading.erase(beside);  // nobody waits for it
    resources_->FinishAll();
    bridge_->UpdateFrame();
    EXPECT_EQ(starts_, 0);
    last->Finish();
    for (int i = 0; i < 3; ++i) bridge_->UpdateFrame();
    EXPECT_EQ(starts_, 1);
    EXPECT_TRUE(GameConfig::s_bEngineStarted);

    auto isState = [](const std::string& line) { return line.starts_with("Engine Initing "); };
    EXPECT_EQ(std::ranges::count_if(log.Take(), isState), 3);
}

TEST_F(Loading, TellsWhatItCantStartWithout) {
    resource::RegisterRegistryTypes();
    std::string broken;
    bridge_->onBroken = [&](const std::string& resource) { broken += resource; };
    bridge_->EndAddSingleton();
    for (int i = 0; i < 2; ++i) bridge_->UpdateFrame();
    EXPECT_EQ(broken, "");
    const auto table = std::make_shared<ResInfo>("resinfo", "bytes/", 1, resource::ResType::eResInfo, 0,
                                                 resource::ResInfoResource::kId);
    resources_->GetManager(resource::ResType::eResInfo)->LoadResource(table, {}, false)->OnLoadFinished();
    for (int i = 0; i < 3; ++i) bridge_->UpdateFrame();
    EXPECT_EQ(broken, "resinfo");
}

TEST_F(Loading, TakesOnlyWhatTheGameNeeds) {
    struct Case {
        bool scripts, develop;
        std::string language;
        std::vector<std::string> asked;
    };
    for (const Case& it : {
             Case{true, false, "", {"61:0", "62:0", "161:0", "162:0", "3:1", "13:1", "16:1", "34:2"}},
             Case{true, false, "en", {"3:1", "13:1", "16:1", "34:2"}},
             Case{false, true, "", {"2:0", "3:1", "13:1", "34:2"}},
         }) {
        GameConfig::s_bUseLuaScript = it.scripts;
        GameConfig::SetUseDevelop(it.develop);
        Make();
        core::LanguageManager::Instance->ParseLanguageList("en|English");
        core::LanguageManager::Instance->SetLanguage(it.language);
        StartLoads loads;
        loads.BeginResources();
        EXPECT_EQ(resources_->TakeAsked(), it.asked);
        EXPECT_FALSE(loads.Update());
    }
}

class Updates : public resource::ResUpdateManager {
public:
    void AddPreloadProcess(std::shared_ptr<core::PreloadTask> task) override { tasks.push_back(std::move(task)); }
    bool AreDone() const {
        return std::ranges::all_of(tasks, [](const auto& task) { return task->IsDone(); });
    }
    std::vector<std::shared_ptr<core::PreloadTask>> tasks;
};

TEST_F(Loading, AnUpdateLoadsWhatTheInstalledGameLacks) {
    const auto updates = std::make_shared<Updates>();
    EngineServices::SetFactory(core::eVersionManager, [&](engine::Node&) { return updates; });
    Make();
    resources_->unknown = {6, 17};
    StartLoads loads;
    loads.BeginResources();
    resources_->FinishAll();
    resources_->TakeAsked();
    EXPECT_TRUE(updates->AreDone()) << "an update that brings nothing for them ends";

    resources_->unknown = {};
    for (const auto& task : updates->tasks) task->OnResInfoUpdated();
    EXPECT_THAT(resources_->TakeAsked(), ElementsAre("6:1", "17:1")) << "whoever asks for them gets his answer at once";
    EXPECT_FALSE(updates->AreDone());
    resources_->FinishAll();
    EXPECT_TRUE(updates->AreDone());
    EngineServices::SetFactory(core::eVersionManager, {});
}

TEST_F(Loading, BringsTheTablesOnceTheyAreWanted) {
    std::vector<int> results;
    for (int i = 0; i < 2; ++i) {
        bridge_->LoadBaseData([&](int result) { results.push_back(result); });
        EXPECT_THAT(resources_->TakeAsked(), ElementsAre("2:1"));
        resources_->FinishAll();
    }
    EXPECT_THAT(results, ElementsAre(1, 1));
}

TEST_F(Loading, HasFontsDrawTheirCharacters) {
    auto wanted = std::make_shared<resource::FontCharRequest>();
    for (char each = 'A'; each <= 'z'; ++each) wanted->characters += each;
    wanted->fontSize = 100;
    engine::Font* fonts[4];
    for (int i = 0; i < 4; ++i) {
        fonts[i] = engine::Create<engine::Font>();
        resources_->contents[61 + i] = fonts[i];
        resources_->contents[161 + i] = engine::Value::List{wanted};
    }
    resources_->contents[163] = 5;
    const int emptyHeight = fonts[0]->MainTexture()->Height();
    StartLoads::PrepareFonts();
    for (int i = 0; i < 4; ++i) EXPECT_EQ(fonts[i]->MainTexture()->Height() > emptyHeight, i < 2) << i;
    EXPECT_THAT(resources_->returned, ElementsAre(61, 161, 62, 162, 63, 163));
}

TEST_F(Loading, TellsOnceWhenElementsAreThere) {
    bridge_->EndAddSingleton();
    std::vector<int> done;
    const PreloadDoneHandler onDone = [&](const engine::Value& data) {
        done.push_back(static_cast<int>(data.AsInteger()));
    };
    bridge_->PreloadResourceIds({}, false, onDone, 1);
    EXPECT_THAT(done, ElementsAre(1));

    const int first[] = {1001, 6}, second[] = {1002, 1003};
    bridge_->PreloadResourceIds(first, false, onDone, 2);
    bridge_->PreloadResourceIds(second, false, onDone, 3);
    EXPECT_THAT(resources_->returned, ElementsAre(1001));
    bridge_->UpdateFrame();
    EXPECT_THAT(done, ElementsAre(1));
    resources_->FinishAll();
    for (int i = 0; i < 2; ++i) bridge_->UpdateFrame();
    EXPECT_THAT(done, ElementsAre(1, 3));

    resources_->FinishAll();
    bridge_->PreloadResourceIds(second, false, onDone, 4);
    resources_->loading[0]->SetLoadState(resource::ResLoadState::eNoFile);
    resources_->loading[1]->Finish();
    bridge_->UpdateFrame();
    EXPECT_THAT(done, ElementsAre(1, 3, 4)) << "nobody waits for a missing file";
}

}  // namespace
