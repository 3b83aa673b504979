#include <filesystem>

#include <gmock/gmock.h>

#include "client/Fakes.h"
#include "client/config/BuildConfig.h"
#include "client/config/SettingBridge.h"
#include "client/config/StartConfig.h"
#include "client/config/TextScrambler.h"
#include "core/config/ElementConfig.h"
#include "core/config/GameConfig.h"
#include "core/config/ServerConfig.h"
#include "core/files/FileHelper.h"
#include "core/parallel/Waiting.h"
#include "engine/files/File.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"

namespace client {
namespace {

namespace fs = std::filesystem;
using B = BuildConfig;
using core::ServerConfig;
using engine::RuntimePlatform;
using engine::File::Write;
using testing::ElementsAre;

class BuildConfigTest : public testing::Test {
protected:
    BuildConfigTest() {
        fs::remove_all("b");
        SetPlatform(RuntimePlatform::WindowsPlayer);
        B::isInnerNet = true;  // nothing is reported
        B::fujiaResA = B::Is64Changed = false;
    }

    void SetPlatform(RuntimePlatform platform) {
        engine::Application::SetUp({.platform = platform,
                                    .dataFolder = "b/data",
                                    .packageFolder = "b/package",
                                    .persistentFolder = "b/write",
                                    .cacheFolder = "b/cache"});
        B::StaticInit();
        SettingBridge::Forget();
    }
    /// As a start of the client does, with these settings from earlier runs.
    void Load(const std::string& text, const std::map<std::string, std::string>& settings = {}) {
        Write("b/package/buildconfig.txt", text);
        SettingBridge::Forget();
        for (const auto& [key, value] : settings) SettingBridge::SetValue(key, value);
        B::LoadConfig([this] { ++loads; });
    }

    int loads = 0;
    FakeDevice phone;
};

TEST_F(BuildConfigTest, FieldsComeFromTheFile) {
    Load(
        "app_str_v=1.2=3\r\n"
        "no separator\n"
        "\r\n"
        "is_gm=TRUE\r\n"
        "isNatcpp=1\n"
        "hotload=false\njinhua=True\n"
        "sdkType=x\ncsv=12\n"
        "mine=a b \n"
        "is_split_res=true\nappVersion=7\nappVersion=8");
    EXPECT_EQ(loads, 1);
    EXPECT_EQ(B::appVersionStr, "1.2");
    EXPECT_TRUE(B::is_gm);
    EXPECT_FALSE(B::isNatcpp);
    EXPECT_TRUE(B::fuhua);
    EXPECT_EQ(B::sdkType, 1) << "a broken number changes nothing";
    EXPECT_EQ(B::csv(), 12);
    EXPECT_EQ(B::appVersion, "8");
    EXPECT_EQ(B::GetArgsValue("mine"), "a b ");
    EXPECT_EQ(B::GetArgsValue("Mine"), std::nullopt);
    EXPECT_TRUE(core::GameConfig::s_bSplitABRes);
    EXPECT_TRUE(fs::exists("b/write/buildconfig.txt"));

    B::CacheNewCSVViersion(20);
    EXPECT_EQ(B::csv(), 20);
    Load("csv=21", {{"_luacodeVersion_", "broken"}});
    EXPECT_EQ(B::csv(), 21);
    B::_luaVersion = 5;
    EXPECT_EQ(B::luaVersion(), 5);
}

TEST_F(BuildConfigTest, ServersAreTheSameAfterEveryReading) {
    const std::string servers = "cdnIpAddress=10.1.2.3|cdn.example\ncdnIpPort=81|82\nresZLUrl=main.example\n";
    for (int i = 0; i < 2; ++i) {
        Load(servers + "isInnerNet=false\ncdnIpResCatalog=res\n");
        EXPECT_THAT(ServerConfig::s_cdnAddressList, ElementsAre("10.1.2.3", "cdn.example", "main.example"));
        EXPECT_THAT(ServerConfig::s_cdnPortList, ElementsAre("80", "443", "443"));
        EXPECT_EQ(ServerConfig::s_currentAddress + ServerConfig::s_currentPort, "10.1.2.380");
        EXPECT_EQ(B::CdnUrl, "http://10.1.2.3:80/res");
        EXPECT_EQ(B::ZLUrl, "https://main.example:443/res");
        EXPECT_THAT(StartConfig::Urls(), ElementsAre("https://main.example:443/res/start_config.txt"));
    }
    EXPECT_FALSE(core::ElementConfig::s_bElementLogMissing) << "that is for developers";
    for (int i = 0; i < 2; ++i) {
        Load(servers + "isInnerNet=true\ncdnIpResCatalog=\nsourceAddress=10.0.0.9|s.example");
        EXPECT_THAT(ServerConfig::s_cdnPortList, ElementsAre("81", "82", "443"));
        EXPECT_EQ(B::ZLUrl, "https://main.example:443");
        EXPECT_THAT(StartConfig::Urls(),
                    ElementsAre("http://10.0.0.9:80/start_config.txt", "https://s.example:443/start_config.txt"));
    }
    EXPECT_EQ(B::ReplaceNextResUrl("http://cdn.example/a?cdn.example"), "http://main.example/a?main.example");
    EXPECT_EQ(B::ReplaceNextResUrl("http://main.example/a"), "http://10.1.2.3/a");
    EXPECT_EQ(B::ReplaceNextResUrl("http://other/a"), "http://other/a");
    EXPECT_EQ(B::ReplaceNextResUrl("http://10.1.2.34/a"), "http://10.1.2.34/a") << "another host";

    Load("cdnIpAddress=10.1.2.3|cdn.example\nresZLUrl=");
    EXPECT_EQ(B::ReplaceNextResUrl("http://cdn.example/a"), "http://10.1.2.3/a") << "there is no main server";

    Load("cdnIpAddress=fd00::1|[fd00::2]\nresZLUrl=fd00::3\ncdnIpResCatalog=");
    EXPECT_EQ(B::CdnUrl, "http://[fd00::1]:80");
    EXPECT_EQ(B::ReplaceNextResUrl(B::CdnUrl), "http://[fd00::2]:80");
    EXPECT_EQ(B::ZLUrl, "http://[fd00::3]:80");
}

TEST_F(BuildConfigTest, OlderCodeThanThePackagesIsRemovedWithOneRestart) {
    Write("b/write/Game-Code.dll", "");
    Load("codeVersion=5", {{"_codeVersion_", "4"}});
    EXPECT_FALSE(fs::exists("b/write/Game-Code.dll"));
    EXPECT_EQ(B::codeVersion(), 5);
    Load("codeVersion=5");
    EXPECT_EQ(phone.restarts, 1);
    EXPECT_EQ(loads, 2);

    Write("b/write/Game-Code.dll", "");
    Load("codeVersion=5", {{"_codeVersion_", "9"}});
    EXPECT_EQ(B::codeVersion(), 9);
    fs::remove("b/write/Game-Code.dll");
    Load("codeVersion=5");
    EXPECT_EQ(B::codeVersion(), 5) << "what was downloaded is gone";
    EXPECT_EQ(phone.restarts, 1);
}

TEST_F(BuildConfigTest, OlderScriptsThanThePackagesAreUnpackedAnew) {
    struct Case {
        const char *installed, *text;
        bool isReset;
    };
    for (auto [installed, text, isReset] :
         {Case{"", "luaVersion=3", true}, Case{"2", "luaVersion=3", true}, Case{"3", "luaVersion=3", false},
          Case{"-1", "luaVersion=3", false}, Case{"2", "luaVersion=3\ndownloadARes=true", false}}) {
        Write("b/write/origin_lua.zip", "");
        Load(text, {{"_luacodeVersion_", installed}, {"_luacodeVersion_unpack_", "1"}});
        EXPECT_EQ(B::IsLuaCodeUnpack(), !isReset) << installed << text;
        EXPECT_EQ(fs::exists("b/write/origin_lua.zip"), !isReset);
        EXPECT_EQ(SettingBridge::ReadValue("_luacodeVersion_"), isReset ? "3" : installed);
        B::fujiaResA = false;
    }
}

TEST_F(BuildConfigTest, ResourcesCountByTheRecordUnlessThePackageIsNewer) {
    Load("resVersion=8");
    EXPECT_EQ(B::resVersion(), 8);
    Write("b/write/res_version.kq", std::string("\x09\0\0\0\x02\0\0\0\x01", 9));
    Load("resVersion=8");
    EXPECT_EQ(B::resVersion(), 9);
    EXPECT_TRUE(B::DoneB);
    Load("resVersion=10\ndownloadARes=true");
    EXPECT_EQ(B::resVersion(), 9);
    Load("resVersion=10\ndownloadARes=false");
    EXPECT_EQ(B::resVersion(), 10);
    EXPECT_EQ(core::FileHelper::ReadVersionConf(), (core::FileHelper::VersionConf{10, 2, true}));

    B::appVersionStr = "1.0", B::_luaVersion = 4, B::packNatcppVersion = 3;
    B::UpdateVersionStr();
    EXPECT_EQ(B::versionStr, "1.0_3_4_10");
}

TEST_F(BuildConfigTest, ThePhoneNoticesAnotherPointerSize) {
    SetPlatform(RuntimePlatform::Android);
    Load("");
    EXPECT_FALSE(B::Is64Changed) << "the first run";
    EXPECT_EQ(B::Is64Cache(), "64");
    Load("luaVersion=3", {{"Is64Cache", ""}, {"_luacodeVersion_", "3"}, {"_luacodeVersion_unpack_", "1"}});
    EXPECT_TRUE(B::Is64Changed) << "the last run stored no size";
    EXPECT_FALSE(B::IsLuaCodeUnpack());
    Load("");
    EXPECT_FALSE(B::Is64Changed);
}

TEST_F(BuildConfigTest, StaleNativeCodeEndsInOneRestart) {
    Load("natcode_code_v=5", {{"_natcodeVersion_", "4"}});
    EXPECT_EQ(phone.restarts, 0) << "only phones have such code";

    SetPlatform(RuntimePlatform::Android);
    Write("b/write/natcode_raw/lib", "");
    Write("b/write/user.db", "");
    Load("natcode_code_v=4");
    EXPECT_EQ(B::natcodeVersion(), 4);
    EXPECT_EQ(phone.restarts, 0);
    Load("natcode_code_v=5");
    EXPECT_EQ(phone.restarts, 1);
    EXPECT_EQ(loads, 2) << "the restart comes instead";
    EXPECT_FALSE(fs::exists("b/write/natcode_raw"));
    Load("natcode_code_v=5");
    EXPECT_EQ(B::natcodeVersion(), 5);

    fs::create_directory("b/elsewhere");
    fs::create_directory_symlink("../elsewhere", "b/write/natcode_raw");  // can't be removed as a folder
    Load("natcode_code_v=5");
    EXPECT_EQ(phone.restarts, 1);
    EXPECT_EQ(loads, 4);
}

TEST_F(BuildConfigTest, APackageWithoutTheFileStartsWithTheProgramsOwn) {
    Write("b/data/resources/buildconfig.txt", "app_str_v=fallback");
    auto* game = engine::Create<engine::Node>("Game");
    B::LoadConfig([this] { ++loads; });
    core::Until([this] { return loads > 0 || (engine::Frame::Run(), false); });
    EXPECT_EQ(loads, 1);
    EXPECT_EQ(B::appVersionStr, "fallback");
    engine::DestroyImmediate(game);
}

TEST_F(BuildConfigTest, DevelopersMayUseLooseScripts) {
    B::CachePersistentDataPath = "b/update/write";
    Write("b/write/PathToAssets.txt", "d:/work");
    for (auto [isInnerNet, expected] : {std::pair(false, false), std::pair(true, true)}) {
        B::pcUseLocalLua = -1;
        B::isInnerNet = isInnerNet;
        EXPECT_EQ(B::IsInnerNetWindowsUseLocalLua(), expected);
    }
    B::pcUseLocalLua = -1;
}

TEST_F(BuildConfigTest, OnlyDevelopersRunInLowMemory) {
    for (auto [platform, expected] :
         {std::pair(RuntimePlatform::Android, false), std::pair(RuntimePlatform::WindowsEditor, true)}) {
        SetPlatform(platform);
        EXPECT_EQ(BuildConfig::LowMemMode(), expected);
    }
}

TEST_F(BuildConfigTest, LargeDownloadsAskFirstUnlessThereIsWifi) {
    B::DOWNLOAD_NO_ALERT_SIZE = 100;
    struct Case {
        NetType net;
        const char* package;
        int size;
        bool asks;
    };
    for (auto [net, package, size, asks] :
         {Case{NetType::_4G, "", 100, false}, Case{NetType::_4G, "", 101, true}, Case{NetType::WIFI, "", 101, false},
          Case{NetType::WIFI, "x.hanguo", 101, true}}) {
        phone.net = net;
        B::hw_packageName = package;
        EXPECT_EQ(B::IsAlertJinHua(size), asks) << package << size;
    }
    B::hw_packageName = "";
}

TEST_F(BuildConfigTest, AddressesOfFiles) {
    EXPECT_EQ(B::ToFilePath("file:///a/b"), "/a/b");
    EXPECT_EQ(B::ToFilePath("https://a/b"), "https://a/b");
    EXPECT_EQ(B::ToUrlPath("/a/b"), "file:///a/b");
    EXPECT_EQ(B::ToUrlPath("file:///a/b"), "file:///a/b");
    EXPECT_EQ(B::ToUrlPath("http://a"), "http://a");
}

TEST_F(BuildConfigTest, NothingCountsOfABrokenStartConfiguration) {
    StartConfig::loadedConfig = false;
    StartConfig::codeVersion = 0;
    EXPECT_EQ(StartConfig::Parse("codeVersion=TRUE\nserverVersion=1.2=3\ngarbage\ntag=4"), 2);
    EXPECT_EQ(StartConfig::codeVersion, 0);
    EXPECT_EQ(StartConfig::Parse("luaVersion=abc"), 0);
    EXPECT_EQ(StartConfig::Parse("<html><a href=login>Log in to this network</a></html>"), 0);
    EXPECT_TRUE(StartConfig::IsKaoShiDefault());

    EXPECT_EQ(
        StartConfig::Parse("csvVersion=abc\r\n\r\nluaVersion= 12 \r\ndownload_no_alert_size=9\nlanguage=\nlater=1\n"
                           "codeVersion=TRUE\nserverVersion=1.2=3"),
        std::nullopt);
    EXPECT_EQ(StartConfig::codeVersion, 1);
    EXPECT_EQ(StartConfig::serverVersion, "1.2");
    EXPECT_EQ(StartConfig::csvVersion, 0);
    EXPECT_EQ(StartConfig::luaVersion, 12);
    EXPECT_EQ(B::DOWNLOAD_NO_ALERT_SIZE, 9);
    EXPECT_FALSE(StartConfig::IsKaoShiDefault());
    EXPECT_TRUE(StartConfig::CompareServerVersion(" 1.0\n", "1.0\t"));
    EXPECT_FALSE(StartConfig::CompareServerVersion("1.0", "1.1"));

    B::splitePackKey = "other", B::StartConfigKaoShi = true;
    EXPECT_EQ(StartConfig::FileName(), "vemra_start_config_pass.txt");
    B::splitePackKey = "vemra", B::StartConfigKaoShi = false;
}

TEST_F(BuildConfigTest, TheReviewIsDecidedOnce) {
    const auto end = SplitPackageConst::KaoShiEndTime;
    StartConfig::reviewState = -1;
    SplitPackageConst::KaoShiEndTime = std::chrono::sys_days(std::chrono::year(2200) / 1 / 1);
    EXPECT_TRUE(StartConfig::InKaoShiTime());
    SplitPackageConst::KaoShiEndTime = end;
    EXPECT_TRUE(StartConfig::InKaoShiTime());
    StartConfig::reviewState = -1;
    EXPECT_FALSE(StartConfig::InKaoShiTime());
}

TEST_F(BuildConfigTest, ScrambledTextsAndFiles) {
    EXPECT_EQ(TextScrambler::Encode("abc"), "abc");
    SplitPackageConst::STRKEY = 1;
    EXPECT_EQ(TextScrambler::Encode("abc"), "YGJi") << "every second byte, from the first on";
    TextScrambler::texts = {TextScrambler::Encode("加载")};
    EXPECT_EQ(TextScrambler::DecodeAt(0), "加载");
    SplitPackageConst::STRKEY = 0;
    EXPECT_EQ(TextScrambler::DecodeAt(0), "加载");
    EXPECT_EQ(TextScrambler::DecodeAt(1), std::nullopt);

    TextScrambler::fileKey = "\x01\x02";
    Write("b/file", "abc");
    TextScrambler::ScrambleFile("b/file");
    EXPECT_EQ(engine::File::ReadText("b/file"), "``b");
    TextScrambler::ScrambleFile("b/none");

    SetPlatform(RuntimePlatform::IPhonePlayer);
    B::splitePackKey = "other";
    std::string text = "app_str_v=ios";
    TextScrambler::ScrambleBytes({reinterpret_cast<std::uint8_t*>(text.data()), text.size()});
    Load(text);
    EXPECT_EQ(B::appVersionStr, "ios");
    B::splitePackKey = "vemra", TextScrambler::fileKey = "";
}

}  // namespace
}  // namespace client
