#include <filesystem>
#include <map>
#include <mutex>
#include <optional>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "bridge/engine/EngineBridge.h"
#include "bridge/engine/EngineServices.h"
#include "client/config/BuildConfig.h"
#include "client/config/SettingBridge.h"
#include "client/config/StartConfig.h"
#include "client/events/LogCatch.h"
#include "client/global/GameGlobal.h"
#include "client/global/GameParts.h"
#include "core/files/CipherUtil.h"
#include "core/parallel/Waiting.h"
#include "core/stream/Bytes.h"
#include "engine/canvas/Button.h"
#include "engine/files/File.h"
#include "engine/host/Screen.h"
#include "engine/program/Program.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/web/LocalServer.h"
#include "engine/web/Web.h"
#include "platform/phone/InterfaceAnchors.h"
#include "platform/phone/PhoneHelper.h"
#include "script/binder/LuaState.h"
#include "script/state/LuaEngineBridge.h"
#include "script/state/ScriptPackFile.h"
#include "startup/chain/ExtraResUpdater.h"
#include "startup/chain/FakeUpdates.h"
#include "startup/first/FirstAlert.h"
#include "startup/first/FirstMeet.h"
#include "startup/first/Game.h"
#include "startup/first/StartClient.h"

namespace startup {
namespace {

using client::GameGlobal;
using testing::HasSubstr;

/// Scripts that only note what is called.
constexpr const char* kScripts = R"(
    local notes = {}
    function TakeNotes() local text = table.concat(notes, ' ') notes = {} return text end
    local function Noting(name)
        return setmetatable({}, {__index = function(self, key)
            if key:find('Buffer') then self[key] = {} return self[key] end
            return function(value)
                if name:find('Timer') or name:find('Engine') and not key:find('Singleton') then return end
                notes[#notes + 1] = name .. '.' .. key .. (type(value) == 'boolean' and tostring(value) or '')
            end
        end})
    end
    for name in ('LuaEngineBridge LuaGlobal UIShowMgr LoginManager LuaOffLineReconnect SocketManager LuaEventMgr ' ..
                 'LuaCallBackMgr CallTimer MainViewMgr LuaExtraPackageLoaderController UpLoadLogControl'):gmatch('%w+') do
        _G[name] = Noting(name)
    end)";

// Scripts are stored encrypted in the pack, so the text is encrypted before it is written. It must
// be added before the pack is made.
void AddScript(const std::string& name, const std::string& text) {
    core::Bytes bytes(text.begin(), text.end());
    core::CipherUtil::XorEncrypt(bytes);
    engine::File::Write("w/pack/Scripts/" + name + ".lua", bytes);
}

/// The whole client but for its resources, from the root node on, with a content server on this machine.
class StartTest : public testing::Test {
protected:
    // Files, addresses and factories have to be in place before StartClient, which sets the start
    // going. The server is a member and already has its port when this body runs.
    StartTest() {
        std::filesystem::remove_all("w");
        engine::File::Write("w/data/resources/buildconfig.txt",
                            "isInnerNet=true\njinhua=true\nresZLUrl=10.0.0.1\ncdnIpAddress=10.0.0.2\napp_str_v=1.5");
        // The app_str_v above, 1.5, is among the versions in ver.txt, which leads the client to
        // the _ceshi config. Only that config is served, so a tag of 3 later proves which one was
        // read.
        files_ = {{"/ver.txt", "1.4;1.5"}, {"/start_config_ceshi.txt", "tag=3\nlanguage=cn|中文;en|English"}};
        engine::Web::MapAddress("*", 0, server_.Port());
        AddScript("Tessark/LuaEngineBridge", kScripts);
        AddScript("Core/Main/LuaPreloadBegin", "");
        AddScript("Core/Main/LuaPreloadEnd", "");
        script::ScriptPackFile::Pack("w/pack", "w/package/origin_lua64.zip");
        // Empty factories leave these two managers out of the start.
        for (core::SingletonId kind : {core::eResourceSingleton, core::eVersionManager})
            bridge::EngineServices::SetFactory(kind, {});

        engine::Program::Start({.application = {.dataFolder = std::filesystem::absolute("w/data"),
                                                .packageFolder = std::filesystem::absolute("w/package"),
                                                .persistentFolder = std::filesystem::absolute("w/persistent"),
                                                .cacheFolder = std::filesystem::absolute("w/cache")},
                                .window = {.width = 320, .height = 180, .headless = true}});
        engine::Time::SetClock([this] { return clock_; });
        // Settings and versions are static and survive a test, so they are reset before the client
        // starts.
        client::SettingBridge::Forget();
        client::StartConfig::luaVersion = 0;
        client::BuildConfig::isInnerNet = true;
        StartClient();
    }
    // The program stops first, while the clock and the server it may use still exist. The clock
    // refers to this fixture and the addresses to its server, so both are cleared before the
    // members go.
    ~StartTest() override {
        engine::Program::Stop();
        engine::Time::SetClock(nullptr);
        engine::Web::ClearAddresses();
    }

    // The condition is checked before the first frame, so nothing moves if it already holds.
    // Otherwise each turn is 0.02 s on the test's clock and about a millisecond of real time, in
    // which the server can answer.
    bool RunUntil(const std::function<bool()>& isDone) {
        return core::Until([&] {
            if (isDone()) return true;
            clock_ += 0.02;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            engine::Frame::Run();
            return false;
        });
    }
    // Taking the notes clears them in Lua. Without a running Lua state the answer is "none", which
    // can't be mistaken for an empty list.
    static std::string Notes() {
        const auto scripts = script::LuaEngineBridge::Instance;
        return scripts && scripts->lua() ? scripts->lua()->DoString("return TakeNotes()").AsText() : "none";
    }
    // Runs frames until a first batch of notes turns up. They are collected in the condition
    // itself, because reading them a second time would find nothing; if none come, the result is
    // empty.
    std::string NextNotes() {
        std::string notes;
        RunUntil([&] { return (notes += Notes()) != ""; });
        return notes;
    }
    static bool HasAlert() { return bool(FirstAlert::Instance); }

    double clock_ = 1;
    std::mutex mutex_;
    std::map<std::string, std::string> files_;
    core::LogLines log_;
    // Declared after mutex_ and files_, so it is destroyed before them and its handler doesn't
    // outlive what it uses. The query is cut off before the lookup: "/ver.txt?x=1" finds
    // "/ver.txt", and a path without a question mark stays whole.
    LocalServer server_{[this](const LocalServer::Visit& visit) {
        std::lock_guard lock(mutex_);
        const std::string path = visit.Path();
        const auto file = files_.find(path.substr(0, path.find('?')));
        if (file == files_.end())
            visit.Answer("", "404 Not Found");
        else
            visit.Answer(file->second);
    }};
};

TEST_F(StartTest, TheClientComesUpLooksForUpdatesAndEnds) {
    // Focus can arrive before the scripts are up, and the start has to cope with it.
    engine::Frame::Send(engine::Frame::Event::Focus);
    // The scripts are quick to remove the screen: the start isn't quite over.
    struct Login final : client::SceneSettings {
        void UseLogicCheck(bool) override { FirstMeet::Unload(); }
        void AttachCustomDepthTexture() override {}
        core::Provided<client::SceneSettings> provided_{*this};
    };
    std::optional<Login> login;  // answers in place of the engine's own scenes
    ASSERT_TRUE(RunUntil([&] {
        const auto engine = client::GameGlobal::Engine;
        // Comes in only once the engine is initialised, and just once, since a second emplace
        // would replace the object.
        if (!login && engine && engine->State() == bridge::EngineState::eInited) login.emplace();
        return Game::EngineStart;
    }));
    // The order matters: singletons are added between Begin and End, the tables and the engine are
    // reported before the components, and the login comes last.
    EXPECT_EQ(Notes(),
              "LuaEngineBridge.BeginAddSingleton LuaGlobal.init LuaEngineBridge.EndAddSingleton "
              "LuaGlobal.SetCSVInitedtrue LuaGlobal.SetEngineInittrue LuaGlobal.initComponnent "
              "UIShowMgr.InstOpenLogin LuaGlobal.SetShouldLockMsgfalse LoginManager.AllFirstMeetComplete");
    // The end of the start must not bring back the screen that Login unloaded on the way.
    EXPECT_FALSE(FirstMeet::HasInstance());
    EXPECT_EQ(client::StartConfig::tag, 3) << "this version is in a test";
    client::LogCatch::OpenUpLoadLogView({"a log"});
    EXPECT_EQ(Notes(), "UpLoadLogControl.OpenUpLoadLogView");

    engine::Frame::Send(engine::Frame::Event::Focus, false);
    // Other notes may surround these two, so only this part is compared.
    EXPECT_THAT(Notes(), HasSubstr("LuaOffLineReconnect.SetFocusfalse LuaOffLineReconnect.SetPreFocusTimeVal"));

    struct : platform::InterfaceAnchors {
        bool isReady = false;
        int moves = 0, refreshes = 0;
        bool CanOpAnchors() const override { return isReady; }
        void MoveAnchors() override { ++moves; }
        void ResetScreenInitInfo() override {}
        void UpdateAnchorsWhenFocus() override { ++refreshes; }
        core::Provided<platform::InterfaceAnchors> provided_{*this};
    } anchors;
    // Two changes of focus and two different sizes, 400 and 401 wide, come while the anchors can't
    // be moved.
    for (int i = 0; i < 2; ++i) {
        engine::Frame::Send(engine::Frame::Event::Focus);
        engine::Screen::SetResolution(400 + i, 300, false);
        engine::Frame::Run();
    }
    EXPECT_EQ(anchors.moves + anchors.refreshes, 0) << "the interface isn't ready";
    // Drops what the focus changes have noted, so that the next comparison starts from nothing.
    Notes();
    anchors.isReady = true;
    // The changes made too early were kept and are now made up for, but merged: one move and one
    // refresh, with nothing more in the later frames.
    for (int i = 0; i < 3; ++i) engine::Frame::Run();
    EXPECT_EQ(anchors.moves, 1);
    EXPECT_EQ(anchors.refreshes, 1);
    EXPECT_EQ(Notes(), "MainViewMgr.UpdateAnchors");

    FakeUpdates updates;
    updates.tellProgress = [](const resource::ResUpdateProgressHandler& onProgress) {
        // The third value, 1000, is what downloadedSize must show afterwards.
        onProgress(1, 0.9995f, 1000, 3);
    };
    ExtraResUpdater::Instance->StartExtraUpdate(5, 6);
    EXPECT_EQ(ExtraResUpdater::downloadedSize, 1000);
    // Progress reaches the scripts during the call itself, while the end needs further frames,
    // hence NextNotes below.
    EXPECT_EQ(Notes(), "LuaExtraPackageLoaderController.OnResUpdateProgressHandler");
    EXPECT_EQ(NextNotes(), "LuaCallBackMgr.CallOnFinishedDic");

    FirstMeet::Instance->ReCheckJinHua();
    // Two calls in a row lead to one CheckFinishOnLogin in the notes.
    FirstMeet::Instance->ReCheckJinHua();  // the player is impatient
    EXPECT_EQ(NextNotes(), "LoginManager.CheckFinishOnLogin");
    {
        std::lock_guard lock(mutex_);
        // Each check reads the config again. A luaVersion of 999 is above the client's own, so
        // this time the check ends in an alert instead of a note to the scripts.
        files_["/start_config_ceshi.txt"] = "luaVersion=999";
    }
    FirstMeet::Instance->ReCheckJinHua();
    ASSERT_TRUE(RunUntil(HasAlert));
    EXPECT_THAT(FirstAlert::Instance->lab_content->text, HasSubstr("发现了新的更新内容"));

    // The root node takes the engine and the Lua state with it at once, without a frame.
    engine::DestroyImmediate(&Game::Instance->GetNode());
    EXPECT_FALSE(GameGlobal::Engine);
    EXPECT_EQ(Notes(), "none");
}

TEST_F(StartTest, AStartWithoutServersGoesOnWhenTheyAreBack) {
    std::map<std::string, std::string> gone;
    {
        std::lock_guard lock(mutex_);
        // With an empty map each request gets a 404. The lock ends with the block, since the
        // handler needs it to answer while frames run.
        gone.swap(files_);
    }
    ASSERT_TRUE(RunUntil(HasAlert));
    EXPECT_THAT(FirstAlert::Instance->lab_content->text, HasSubstr("错误码：1001"));
    {
        std::lock_guard lock(mutex_);
        gone.swap(files_);
    }
    // The button closes the alert and tries again; the files are back before it is pressed.
    FirstAlert::Instance->btn_ok->onClick();
    EXPECT_FALSE(HasAlert());
    EXPECT_TRUE(RunUntil([] { return Game::EngineStart; }));
}

TEST_F(StartTest, APhoneWhoseSdkFailsIsAskedAgain) {
    struct Phone : platform::DefaultPhoneInterface {
        explicit Phone(int& tries) : tries(tries) {}
        void InitSdk() override { ++tries; }
        bool GetKQSDKInitStatus() override { return tries > 0; }
        // The count lives in the test, because the helper owns the phone and the test can't look
        // into it.
        int& tries;
    };
    int tries = 0;
    platform::PhoneHelper::SetPhoneInterface(std::make_unique<Phone>(tries));
    // The flag is off only while the message is handled, so that the status is acted upon; the
    // rest of the start runs as on the inner net.
    client::BuildConfig::isInnerNet = false;
    engine::Node::Find("Game")->SendMessage("OnReceiveSdkInitStatus", "0");
    client::BuildConfig::isInnerNet = true;
    EXPECT_TRUE(RunUntil([] { return FirstMeet::HasInstance(); }));
    EXPECT_EQ(tries, 1);
    // The phone refers to the local count, so it is taken out before the count goes.
    platform::PhoneHelper::SetPhoneInterface(nullptr);
}

TEST_F(StartTest, WhatTheEngineCantStartWithoutIsFetchedAgain) {
    ASSERT_TRUE(RunUntil([] { return bool(GameGlobal::Engine); }));
    FakeUpdates updates;
    // All of what follows happens within this call, as no frame is run in between: the files are
    // checked, the update ends as done, and the alert asks for a restart and names the broken
    // element.
    GameGlobal::Engine->onBroken("element");
    EXPECT_EQ(updates.checks, "files ");
    EXPECT_EQ(updates.State(), resource::ResUpdateState::eDone) << "or the manager refuses";
    EXPECT_FALSE(resource::UnpackManager::NeedsRepair()) << "or each start would look at all files";
    EXPECT_THAT(FirstAlert::Instance->lab_content->text, HasSubstr("请重启游戏！\nelement"));
}

}  // namespace
}  // namespace startup
