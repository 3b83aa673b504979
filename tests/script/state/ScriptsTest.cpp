#include <filesystem>

#include <gmock/gmock.h>

#include "client/Fakes.h"
#include "client/config/BuildConfig.h"
#include "client/events/TimerManager.h"
#include "core/files/CipherUtil.h"
#include "core/parallel/Waiting.h"
#include "core/service/ScriptFrame.h"
#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/scene/Time.h"
#include "script/binder/LuaConst.h"
#include "script/state/LuaCodeUnpacker.h"
#include "script/state/LuaEngineBridge.h"
#include "script/state/LuaFileUtils.h"
#include "script/state/ScriptPackFile.h"
#include "script/state/StringCacheBridge.h"

namespace script {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
namespace fs = std::filesystem;
namespace File = engine::File;

/// As packs hold scripts.
core::Bytes Scrambled(const std::string& text) {
    core::Bytes bytes(text.begin(), text.end());
    core::CipherUtil::XorEncrypt(bytes);
    return bytes;
}

class ScriptsTest : public testing::Test {
protected:
    ScriptsTest() {
        fs::remove_all("scripts");
        SetUp(engine::RuntimePlatform::WindowsPlayer);
    }
    ~ScriptsTest() override { SetUp(engine::RuntimePlatform::WindowsPlayer); }

    static void SetUp(engine::RuntimePlatform platform) {
        engine::Application::SetUp(
            {.platform = platform, .dataFolder = "scripts/data", .persistentFolder = "scripts/write"});
    }
    static std::string Read(const std::string& name) {
        const auto script = LuaFileUtils::ReadFile(name);
        return script ? script->bytes : "none";
    }

    core::LogLines log;
};

TEST_F(ScriptsTest, ScriptsAreFoundAndReadPlain) {
    LuaFileUtils::Serve();
    File::Write("scripts/data/resources/Lua/ui/shop.lua", Scrambled("return 'shop'"));
    File::Write("scripts/data/resources/Lua/memory.lua", Scrambled("return 'hidden'"));
    LuaFileUtils::AddLuaFile("memory", Scrambled("return 'odd'"));
    LuaFileUtils::AddLuaFile("memory", Scrambled("the first one stays"));
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(Read("memory"), "return 'odd'");
        EXPECT_EQ(Read("memory.lua"), "return 'odd'");
        EXPECT_EQ(Read("ui/shop"), "return 'shop'");
        EXPECT_EQ(Read("ui/shop.lua"), "return 'shop'");
        EXPECT_EQ(Read(fs::absolute("scripts/data/resources/Lua/ui/shop")), "return 'shop'");
    }
    EXPECT_EQ(Read("ui/none"), "none");
    LuaFileUtils::searchPaths = {"mods/?.lua"};
    EXPECT_THAT(
        LuaFileUtils::FindFileError("ui/none.lua"),
        testing::AllOf(testing::StartsWith("\n\tno file 'mods/ui/none.lua'\n\tno file './Resources/ui/none.lua'"),
                       testing::EndsWith("/Scripts/ui/none.lua'")));
}

TEST_F(ScriptsTest, DevelopersHavePlainFiles) {
    using client::BuildConfig;
    File::Write(LuaConst::downloadScriptDir() + "/ui/old.lua", "return 'old'");
    for (const std::string project : {"scripts/data", "scripts/project"}) {
        // In an editor they lie beside the program, on a developer's machine where a file says.
        const bool inEditor = project == "scripts/data";
        SetUp(inEditor ? engine::RuntimePlatform::WindowsEditor : engine::RuntimePlatform::WindowsPlayer);
        File::Write("scripts/write/PathToAssets.txt", fs::absolute("scripts/project/").string() + "\r\n");
        BuildConfig::isInnerNet = true;
        BuildConfig::pcUseLocalLua = -1;
        File::Write(project + "/Scripts/sourcelua/ui/bag.lua", "\xEF\xBB\xBFreturn '" + project + "'");
        File::Write(project + "/Scripts/sourcelua/x.lua", "x");
        LuaFileUtils::Serve();
        EXPECT_EQ(Read("ui/bag"), "return '" + project + "'");
        EXPECT_EQ(Read("x"), "x");
        EXPECT_EQ(Read("ui/old"), "return 'old'");
    }
    BuildConfig::isInnerNet = false;
}

TEST_F(ScriptsTest, TheBridgeDrivesTheScripts) {
    LuaFileUtils::AddLuaFile("Tessark/LuaEngineBridge", Scrambled(R"(
        calls = {}
        LuaEngineBridge = setmetatable({}, {__index = function(_, name)
            return function(...) calls[#calls + 1] = name .. select('#', ...) if name == 'End' then error('at end') end end
        end}))"));
    LuaFileUtils::AddLuaFile("Core/Main/LuaPreloadBegin", Scrambled("calls[1] = 'preload' .. tostring(os.is64)"));
    LuaFileUtils::AddLuaFile("Core/Main/LuaPreloadEnd", Scrambled("calls[1] = calls[1] .. ' end'"));

    auto bridge = LuaEngineBridge::Instance = std::make_shared<LuaEngineBridge>();
    bridge->EndAddSingleton();  // nothing runs yet
    bridge->PrepareRender();
    EXPECT_FALSE(bridge->IsAutoUpdate(true));
    auto state = std::make_shared<LuaState>();
    bridge->BeginAddSingleton(state);
    EXPECT_EQ(bridge->lua(), state);
    bridge->EndAddSingleton();
    core::Ask<core::ScriptFrame>().UpdatePre();
    bridge->SingletonUpdate(0, 0);
    core::Ask<core::ScriptFrame>().Update();
    bridge->PrepareRender();
    bridge->CallEnd();
    EXPECT_THAT(log.Take(), Contains(HasSubstr("at end"))) << "and the services end all the same";
    EXPECT_EQ(state->DoString("return table.concat(calls, ',')").AsText(),
              "preloadtrue end,BeginAddSingleton0,EndAddSingleton0,UpdatePre3,Update3,PrepareRender0,End0");

    state.reset();
    bridge->UnInitSingleton();
    EXPECT_FALSE(bridge->lua());
    core::Ask<core::ScriptFrame>().Update();
    bridge->PrepareRender();
    bridge->CallEnd();
    LuaEngineBridge::Instance.reset();
}

TEST_F(ScriptsTest, TheUnpackerInstallsAndRemovesScripts) {
    using client::BuildConfig;
    File::Write("scripts/in/Scripts/game/Main.lua", Scrambled("return 'main'"));
    File::Write("scripts/in/Vakre/host.lua", Scrambled("return 'host'"));
    File::Write("scripts/in/top.lua", Scrambled("return 'top'"));
    EXPECT_FALSE(LuaCodeUnpacker::UnpackSync("diff.zip", 7));
    EXPECT_THAT(log.Take(), Contains(HasSubstr("UnPackDiff is failed！origin_lua")));
    EXPECT_NE(BuildConfig::luaVersion(), 7);

    ScriptPackFile::Pack("scripts/in", "scripts/write/origin_lua.zip");
    EXPECT_TRUE(LuaCodeUnpacker::UnpackSync("origin_lua.zip", 7));
    EXPECT_EQ(BuildConfig::luaVersion(), 7);
    EXPECT_EQ(Read("game/Main") + Read("host") + Read("top"), "return 'main'return 'host'return 'top'");

    std::string content;
    LuaCodeUnpacker::AlertButtonHandler restart;
    LuaCodeUnpacker::ShowAlert = [&](const std::string& text, const auto& onOk, const auto& onCancel, const auto&,
                                     const auto&, const auto&) {
        EXPECT_FALSE(onCancel);
        content = text, restart = onOk;
    };
    client::FakeDevice phone;
    File::Write("scripts/write/64/Scripts/old.lua", "old");
    LuaCodeUnpacker::ClearLuaCache();
    EXPECT_FALSE(fs::exists("scripts/write/origin_lua.zip"));
    EXPECT_TRUE(fs::is_empty("scripts/write/64"));
    EXPECT_EQ(BuildConfig::luaVersion(), 0);
    EXPECT_THAT(content, HasSubstr("修复完毕"));
    restart();
    EXPECT_EQ(phone.restarts, 0) << "a second later";
}

TEST_F(ScriptsTest, TextsHaveNumbers) {
    using Cache = StringCacheBridge;
    Cache::AddString(3, "three");
    Cache::AddStringToArr(9, "nine");
    EXPECT_THROW(Cache::AddStringToArr(2'000'000'000, "too far"), engine::ArgumentError);
    EXPECT_THROW(Cache::AddString(-1, "below"), engine::ArgumentError);
    EXPECT_EQ(Cache::s_cacheStrArr->size(), 16u);
    EXPECT_EQ(Cache::GetString(3), "three");
    EXPECT_EQ(Cache::GetString(-1), std::nullopt);

    Cache::useStringArr = false;
    EXPECT_EQ(Cache::GetString(3), std::nullopt);
    Cache::AddString(3, "drei");
    EXPECT_THAT(log.Take(), ElementsAre());
    Cache::AddStringToId(3, "trois");
    EXPECT_THAT(log.Take(), ElementsAre("StringCacheBridge  AddString Error1 drei trois"));
    EXPECT_EQ(Cache::GetString(3), "drei");
    EXPECT_EQ(Cache::GetStringId("drei"), 3);
    Cache::RemoveStringToId(3);
    EXPECT_EQ(Cache::GetStringId("drei"), -1);
    EXPECT_EQ(Cache::GetString(3), std::nullopt);
    Cache::useStringArr = true;
}

}  // namespace
}  // namespace script
