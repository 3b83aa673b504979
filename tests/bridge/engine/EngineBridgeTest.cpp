#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "bridge/engine/EngineBridge.h"
#include "bridge/engine/EngineServices.h"
#include "bridge/engine/FrameStatistics.h"
#include "client/config/BuildConfig.h"
#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/config/ServerConfig.h"
#include "core/parallel/Waiting.h"
#include "core/service/QualityLevel.h"
#include "engine/host/Application.h"
#include "engine/log/Error.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "resource/items/ResourceItem.h"
#include "script/state/LuaEngineBridge.h"

using namespace bridge;
using core::GameConfig;
using core::ServerConfig;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

std::vector<std::string> s_calls;

std::vector<std::string> TakeCalls() {
    return std::exchange(s_calls, {});
}

class Noted : public core::Singleton {
public:
    Noted(std::string name, int kind, std::string failsIn = "")
        : Singleton(true, kind, kind), name_(std::move(name)), failsIn_(std::move(failsIn)) {}

    void InitSingleton() override { Note("init"); }
    void UnInitSingleton() override { Note("end"); }
    void SingletonUpdate(float, float) override { Note("update"); }
    void PrepareRender() override { Note("render"); }
    void OnEngineInitedAndProLoadResLoaded() override { Note("started"); }
    void OnEngineQualityLevelChange(int level) override { Note("quality " + std::to_string(level)); }
    void PauseSingleton(bool paused) override { Note(paused ? "pause" : "resume"); }
    void FocusSingleton(bool) override { Note("focus"); }
    void OnDeviceReCreate(core::RenderContext*) override { Note("device"); }
    void OnLowMemoryCallback() override { Note("memory"); }

private:
    void Note(const std::string& what) {
        s_calls.push_back(name_ + " " + what);
        if (what == failsIn_) throw engine::Error("broken " + what);
    }
    std::string name_, failsIn_;
};

class Engine : public testing::Test {
protected:
    Engine() {
        client::BuildConfig::isInnerNet = true;
        GameConfig::SetUseDevelop(false);
        TakeCalls();
    }
    ~Engine() override {
        bridge_.reset();
        engine::Frame::Clear();
        GameConfig::s_nGameType = 2;
        GameConfig::s_bUseLuaScript = false;
    }

    EngineBridge& Make(EngineInitCallback onInited = {}, bool loadResources = false) {
        bridge_ = std::make_shared<EngineBridge>(*engine::Create<engine::Node>(), std::move(onInited), loadResources);
        return *bridge_;
    }
    /// With one service that notes its calls, and started.
    EngineBridge& Start() {
        Make().AddSingleton(std::make_shared<Noted>("a", 300));
        bridge_->EndAddSingleton();
        TakeCalls();
        return *bridge_;
    }

    std::shared_ptr<EngineBridge> bridge_;
};

TEST_F(Engine, StartsItsServicesThenTellsItsMaker) {
    Make([] { s_calls.push_back("inited"); });
    bridge_->BeginAddSingleton();
    EXPECT_TRUE(bridge_->AddSingleton(std::make_shared<Noted>("a", 300)));
    EXPECT_FALSE(bridge_->AddSingleton(std::make_shared<Noted>("b", 300)));
    EXPECT_FALSE(GameConfig::s_bEngineInited);
    bridge_->EndAddSingleton();
    EXPECT_THAT(TakeCalls(), ElementsAre("a init", "a started", "a quality 2", "inited"));
    EXPECT_TRUE(GameConfig::s_bEngineInited && GameConfig::s_bEngineStarted);
    EXPECT_EQ(bridge_->State(), EngineState::eInited);
}

TEST_F(Engine, MakesWhatTheGameNeeds) {
    EngineServices::SetFactory(core::eLightingSingleton, [](engine::Node&) -> std::shared_ptr<core::Singleton> {
        return std::make_shared<Noted>("light", core::eLightingSingleton);
    });
    for (bool big : {false, true}) {
        GameConfig::s_nGameType = big ? 2 : 0;
        GameConfig::s_bUseLuaScript = big;
        Make();
        for (auto kind : {core::eLightingSingleton, core::eLuaSingleton})
            EXPECT_EQ(bridge_->AddSingleton(std::make_shared<Noted>("mine", kind)), !big) << kind;
        EXPECT_FALSE(bridge_->AddSingleton(std::make_shared<Noted>("mine", core::eThreadPool)));
        EXPECT_EQ(script::LuaEngineBridge::Instance != nullptr, big);
        bridge_.reset();
    }
    EngineServices::SetFactory(core::eLightingSingleton, {});
    EXPECT_THROW(EngineServices::SetFactory(core::eXlsxSingleton, {}), engine::ArgumentError);
}

TEST_F(Engine, TakesTheFirstServer) {
    struct Case {
        std::vector<std::string> addresses, ports;
        std::string catalog, root;
        engine::RuntimePlatform platform = engine::RuntimePlatform::WindowsPlayer;
    };
    for (const Case& it : {
             Case{{}, {}, "", "http://10.0.0.1:81"},
             Case{{"cdn.example", "b"}, {"443", "80"}, "res/a", "https://cdn.example:443/res/a"},
             Case{{"::1"}, {"80"}, "", "http://::1:80"},
             Case{{"cdn.example"}, {"443"}, "", "Assets", engine::RuntimePlatform::WindowsEditor},
         }) {
        engine::Application::SetUp({.platform = it.platform});
        GameConfig::SetUseDevelop(true);
        ServerConfig::s_currentAddress = "10.0.0.1";
        ServerConfig::s_currentPort = "81";
        ServerConfig::s_cdnAddressList = it.addresses;
        ServerConfig::s_cdnPortList = it.ports;
        ServerConfig::s_cdnResCatalog = it.catalog;
        Make().EndAddSingleton();
        EXPECT_EQ(resource::ResourceItem::s_strResourceRoot, it.root);
        EXPECT_EQ(ServerConfig::s_cdnAddressList.front(), ServerConfig::s_currentAddress);
        EXPECT_EQ(ServerConfig::s_cdnPortList.front(), ServerConfig::s_currentPort);
    }
    ServerConfig::s_cdnResCatalog.clear();
    engine::Application::SetUp({});
}

TEST_F(Engine, FailuresReachNobodyElse) {
    Make();
    bridge_->AddSingleton(std::make_shared<Noted>("b", 301, "update"));
    bridge_->AddSingleton(std::make_shared<Noted>("c", 302, "end"));
    bridge_->AddSingleton(std::make_shared<Noted>("d", 300));
    bridge_->EndAddSingleton();
    TakeCalls();
    core::LogLines log;
    bridge_->UpdateFrame();
    bridge_->LateUpdateFrame();
    EXPECT_THAT(TakeCalls(), ElementsAre("d update", "b update", "c update", "d render", "b render", "c render"));
    EXPECT_THAT(log.Take(), ElementsAre(HasSubstr("broken update")));
    bridge_->Shutdown();
    EXPECT_THAT(TakeCalls(), ElementsAre("c end", "b end", "d end"));
}

TEST_F(Engine, RunsNothingWhereAServiceCantBegin) {
    core::LogLines log;
    EngineServices::SetFactory(core::eLightingSingleton, [](engine::Node&) -> std::shared_ptr<core::Singleton> {
        return std::make_shared<Noted>("twin", core::eThreadPool);
    });
    Make();
    EngineServices::SetFactory(core::eLightingSingleton, {});
    EXPECT_THAT(log.Take(), Contains(HasSubstr("another service is of its kind")));
    bridge_->AddSingleton(std::make_shared<Noted>("a", 302));
    bridge_->AddSingleton(std::make_shared<Noted>("b", 301, "init"));
    bridge_->AddSingleton(std::make_shared<Noted>("c", 300));
    EXPECT_THROW(bridge_->EndAddSingleton(), engine::Error);
    bridge_->UpdateFrame();
    bridge_->OnFocus(true);
    bridge_->Shutdown();
    EXPECT_THAT(TakeCalls(), ElementsAre("a init", "b init"));
}

TEST_F(Engine, HandsOnEventsUntilItsEnd) {
    Start();
    int freed = 0;
    GameConfig::OnFreeMemory = [&] { ++freed; };
    auto sendAll = [this] {
        bridge_->PauseSingleton(true);
        bridge_->OnFocus(true);
        bridge_->OnDeviceReCreate(nullptr);
        engine::Frame::Send(engine::Frame::Event::LowMemory);
        bridge_->UpdateFrame();
        bridge_->LateUpdateFrame();
        bridge_->UpdateRestTime();
    };
    sendAll();
    EXPECT_THAT(TakeCalls(), ElementsAre("a pause", "a focus", "a device", "a memory", "a update", "a render"));
    EXPECT_EQ(freed, 1);
    GameConfig::OnFreeMemory = {};
    bridge_->Shutdown();
    EXPECT_FALSE(GameConfig::s_bEngineInited || GameConfig::s_bEngineStarted);
    EXPECT_THAT(TakeCalls(), ElementsAre("a end"));

    sendAll();
    bridge_->Shutdown();
    bridge_->EndAddSingleton();
    bridge_->SetQualityLevel(1);
    bridge_->RemoveSingleton(nullptr);
    EXPECT_FALSE(bridge_->AddSingleton(std::make_shared<Noted>("late", 300)));
    EXPECT_THAT(TakeCalls(), IsEmpty());
    EXPECT_FALSE(GameConfig::s_bEngineStarted);
}

/// A service may find that the program has to end.
class Ender : public core::Singleton {
public:
    explicit Ender(EngineBridge& engine) : Singleton(true, 299, 299), engine_(engine) {}
    void InitSingleton() override {}
    void UnInitSingleton() override {}
    void SingletonUpdate(float, float) override { engine_.Shutdown(); }

private:
    EngineBridge& engine_;
};

TEST_F(Engine, CanEndInTheMiddleOfAFrame) {
    Start().AddSingleton(std::make_shared<Ender>(*bridge_));
    bridge_->UpdateFrame();
    bridge_->LateUpdateFrame();
    EXPECT_THAT(TakeCalls(), ElementsAre("a end"));
}

TEST_F(Engine, KeepsQualityWithinItsLevels) {
    struct Case {
        int asked, level, screen;
    };
    Start();
    for (auto [asked, level, screen] : {Case{5, 2, 2}, Case{-1, 0, 1}, Case{1, 1, 1}}) {
        bridge_->SetGameQuality(asked);
        EXPECT_EQ(core::QualityLevel::QLevel(), level);
        EXPECT_EQ(core::ScreenConfig::QualityLevel, screen);
        EXPECT_THAT(TakeCalls(), ElementsAre("a quality " + std::to_string(level)));
    }
}

TEST(FrameStatistics, ResetKeepsWhatCountsForLonger) {
    FrameStatistics::Counters.fill(3);
    FrameStatistics::Reset();
    EXPECT_EQ(FrameStatistics::Counters[7], 0);
    EXPECT_EQ(FrameStatistics::Counters[8], 3);
}

}  // namespace
