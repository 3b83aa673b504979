/*
 * Runs Lua snippets against the bound client classes and compares the results, joined by commas,
 * and the log with what is expected. The fixture empties the working folder, sets the application
 * up, binds the classes and gives three of them short global names. Within a test the steps build
 * on each other: a script assigns, Check reads back through the bindings, and in places C++ looks
 * at the same static data directly.
 */
#include <filesystem>

#include "bindings/BindingsFixture.h"
#include "bindings/client/ClientBindings.h"
#include "client/config/BuildConfig.h"
#include "client/config/SettingBridge.h"
#include "client/config/StartConfig.h"
#include "client/events/LogCatch.h"
#include "client/log/CLog.h"
#include "core/parallel/Waiting.h"
#include "engine/files/File.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/web/LocalServer.h"
#include "engine/web/Web.h"

namespace bindings {
namespace {

using client::BuildConfig;

class ClientBindingsTest : public BindingsFixture {
protected:
    ClientBindingsTest() {
        client::CLogSettings::RootPath = "logs";
        // Files and static values outlive a test, so the folder is emptied before SetUp names its
        // parts, and settings held in memory are dropped before the first script runs.
        std::filesystem::remove_all("c");
        engine::Application::SetUp({.dataFolder = "c/data", .persistentFolder = "c/write", .cacheFolder = "c/cache"});
        BuildConfig::StaticInit();
        client::SettingBridge::Forget();
        Bind({BindBuildConfig, BindSplitPackage, BindStart, BindSettings, BindFiles, BindLogs, BindLogCatch});
        // These are Lua globals, so later snippets and Check cases can use them too.
        state->DoString("B, P, S = CCore.Config.BuildConfig, CCore.Config.SplitPackageConst, CCore.Config.StartConfig");
    }
};

TEST_F(ClientBindingsTest, TheBuildConfigurationIsReadAndChanged) {
    // A whole-number parameter drops the fraction: 12.9 is read back as 12.
    state->DoString("B.CacheNewResVersion(12.9) B.sdkType = '2' B.CacheNewSkinViersion(7)");
    Check({{"B.resVersion, B.skinVersion, B.sdkType, B.CSVersion", "12,7,2,33"},
           {"B.Pid, B.ZLUrl, B.CdnUrl, B.GetArgsValue('none')", "nil,nil,,nil"},
           {"B.ReadVersionConf()[1], B.ReadVersionConf().Length", "-1,3", "resVersion cache"},
           {"B.cdnIpAddressList[0], B.BuildArgs == B.BuildArgs, B.BuildArgs.Count", "192.168.0.1,true,0"},
           {"B.new(1)", "", "invalid arguments to ctor method: CCore.Config.BuildConfig.New"}});
    // The refused constructor call above left its message in the log.
    log.clear();
    // A refused assignment is logged and the chunk goes on: neither the wrong type nor the
    // read-only field keeps the list's first entry from being changed.
    state->DoString("B.isInnerNet = 1 B.resVersion = 5 B.cdnIpAddressList[0] = 'a.example'");
    EXPECT_THAT(log, testing::AllOf(testing::HasSubstr("boolean expected, got number"),
                                    testing::HasSubstr("resVersion is read-only")));
    EXPECT_THAT(BuildConfig::cdnIpAddressList, testing::ElementsAre("a.example"));
    // Both the list and the text can be nil. Below, a plain table of two texts is accepted as a
    // list of Length 2.
    state->DoString("B.cdnIpAddressList = nil B.Pid = 'p'");
    Check({{"B.resVersion, B.cdnIpAddressList, B.Pid", "12,nil,p"}});
    state->DoString("B.cdnIpAddressList, B.Pid = {'x', 'y'}, nil");
    Check({{"B.cdnIpAddressList.Length, B.Pid", "2,nil"}});
}

TEST_F(ClientBindingsTest, ThePackagesConstantsKeepTheirTypes) {
    Check({{"P.PACKAGE_NAME, P.PACKAGE_KEY, P.IsMyMiniGame", "vemra,,0"},
           {"os.date('!%Y-%m-%d', P.KaoShiEndTime), P.LOADING_STRING.Length", "1949-10-01,0"}});
    // STRKEY holds one byte, so 300 wraps to 300 - 256 = 44. The time counts seconds from 1970 and
    // can be negative, as the date above shows.
    state->DoString("P.STRKEY = 300 P.LOADING_STRING = {'a', 'b', 'c'} P.KaoShiEndTime = 86400");
    Check({{"P.STRKEY, P.LOADING_STRING[2], P.KaoShiEndTime", "44,c,86400"}});
    // STRKEY is static and is left at 0. Assigning to the two texts changes nothing.
    state->DoString("P.STRKEY = 0 P.PACKAGE_NAME = 'x' P.IMEI_KEY = 'x'");
    Check({{"P.PACKAGE_NAME, P.IMEI_KEY", "vemra,"}});
}

TEST_F(ClientBindingsTest, TheStartConfigurationHasNilTexts) {
    client::StartConfig::reviewState = 0;
    // The number -2.7 is cut towards zero and reads back as -2.
    state->DoString("S.tag, S.appVersionStr, S.loadedConfig = -2.7, nil, true S.loadedConfig = 1");
    // White space does not count when versions are compared, but upper and lower case do. A nil
    // version is refused rather than taken as different.
    Check({{"S.tag, S.appVersionStr, S.minAppVersion, S.IsKaoShiDefault()", "-2,nil,,false"},
           {"S.CompareServerVersion('1 .2\\n', '1.\\t2'), S.CompareServerVersion('a', 'A')", "true,false"},
           {"S.CompareServerVersion('a', nil)", "", "none was used"}});
    // With reviewState still 0, clearing loadedConfig alone turns the answer from false to true.
    state->DoString("S.loadedConfig = nil");
    Check({{"S.IsKaoShiDefault()", "true"}});
}

TEST_F(ClientBindingsTest, FilesAreWrittenAndRead) {
    state->DoString("F, U, L = CCore.Util.FileUtils, luaBridge.utils.FileUtilBridge, CCore.Login.LoginBridge");
    // The zero byte must survive: 'ab', zero and 'cd' make 5 bytes, and index 3, counted from 0,
    // is 'c', which is 99. The cases run in order: FindFile searches subfolders and counts one
    // text file only because g/h/a.txt is written later.
    Check({{"F.CreateFile('c/f/', 'a.txt', 'ab\\0'), U.AppendFile('c/f/', 'a.txt', 'cd')", "true,true"},
           {"F.ReadFile('c/f/a.txt').Length, U.ReadFile('c/f/a.txt')[3], F.ReadFile('c/f/b.txt')", "5,99,nil"},
           {"#U.ReadAllText('c/f/a.txt'), F.FindFile('c', '*.txt').Count", "5,1"},
           {"F.ReadFileToBase64('c/f/a.txt'), F.BytesToBase64String(F.Base64StringToBytes('YWI='))", "YWIAY2Q=,YWI="},
           {"U.CreateFile('c/', 'g/h/a.txt', 'x'), U.CreateFile('c_new/', 'a.txt', 'x')", "true,true"},
           {"F.CreateFile('c/f/', 'b.txt', nil)", "", "none was used"},
           {"F.Base64StringToBytes('?')", "", "\n"},
           {"F.CopyFile('a', 'b')", "", "no overload for method takes '2' arguments"},
           {"F.CombinePath('a\\\\b/', '/c'), U.CombinePath('a', 'b'), U.GetTimeUrl('')", "a/b/c,a/b,"},
           {"#U.GetFileMd5('c/f/a.txt')", "32"}});
    state->DoString("L.SaveInfo('who', 'x') L.AppendInfo('who', 'y')");
    Check({{"L.LoadSavedInfo('who'), L.LoadSavedInfo('nobody')", "xy,nil"}});
}

TEST_F(ClientBindingsTest, SettingsAndChatsStayOnTheDevice) {
    state->DoString("V, C = luaBridge.utils.SettingBridge, CCore.ChatCacheUtil V.SetValue('key', 'value')");
    // Drops the values in memory, so the read below depends on what was stored.
    client::SettingBridge::Forget();
    // The first channel case reads the cache before adding to it; the next one finds the three
    // added numbers. An id of one word is refused.
    Check({{"V.ReadValue('key'), V.ReadValue('other')", "value,"},
           {"V.SetValue(nil, 'x')", "", "none was used"},
           {"V.SetValue('a\\tb', 'x')", "", "保存本地变量"},
           {"C.GetChannelCache({7, 0}), C.AddChannelCache({7, 0}, 1, 2, 3)", "31,15,6"},
           {"C.GetChannelCache({7, 0}), C.CacheLineMax, C.CachePath", "1,2,3,50,/cc/"},
           {"C.GetChannelCache({7})", "", "an id has two words"},
           {"C.EecodeStr('abc'), C.DecodeStr('97,98')", "97,98,99,ab"},
           {"C.DecodeStr('')", "", "\n"}});
}

TEST_F(ClientBindingsTest, LogsAreWrittenCapturedAndSent) {
    LocalServer server([](const LocalServer::Visit& visit) { visit.Answer(""); });
    state->DoString("G, D = CCore.Log.CLogLib.CLog, luaBridge.log.BridgeDebuger");
    state->DoString("G.SWarn('from a script') D.Log('quiet', true) D.LogError('loud')");
    // Compared as a whole: neither the warning nor the quiet line may show up here, though the
    // warning has to be in the newest log file.
    EXPECT_EQ(log, "loud\n");
    EXPECT_THAT(engine::File::ReadText(client::CLog::GetLogFiles().back()), testing::HasSubstr("from a script"));
    Check({{"G.GetLogFiles().Count > 0, G.logger == G.logger", "true,true"},
           {"G.GetLogFiles()[0].FullName == tostring(G.GetLogFiles()[0]), G.GetLogFiles()[0].Length > 0", "true,true"},
           {"G.UploadFiles('url')", "", "invalid arguments to method: CCore.Log.CLogLib.CLog.UploadFiles"}});

    // The server's address is known only at run time, so it is handed over as a global.
    state->Globals().Set("url", server.Url("/"));
    state->DoString("upload = G.UploadFiles(url, 'p', function() sent = true end)");
    Check({{"sent, G.InfoNoLog('before the upload')", "nil"}});
    // Each round resumes the upload once. While that answers true, the comma expression runs a
    // frame and yields false, so the waiting goes on.
    core::Until([&] { return Eval("upload:Resume()") != "true" || (engine::Frame::Run(), false); });
    EXPECT_EQ(Eval("sent"), "true");
    // Web work ends before the local server goes out of scope.
    engine::Web::Stop();

    // Has to come before the component is created, as Instance is nil only until then.
    Check({{"CCore.Log.LogCatch.Instance", "nil"},
           {"CCore.Log.LogCatch.OnHttpBack(nil, '')", "", "none was used as a WebRequest"}});
    engine::Create<engine::Node>("Game")->AddComponent<client::LogCatch>();
    state->DoString("catch = CCore.Log.LogCatch.Instance catch.maxSameLogNum = 2.9 catch:SetPlayerID('7')");
    Check({{"catch.maxSameLogNum, catch.checkLogFrameCount, catch == CCore.Log.LogCatch.Instance", "2,10,true"},
           {"CCore.ClickStream.ClickStreamType.Step_1150999, CCore.ClickStream.ClickStreamType.ToSdkId[200]",
            "1159999,500002"}});
    // Clears the scene, so the node with its LogCatch is not left to later tests.
    engine::Frame::Clear();
}

}  // namespace
}  // namespace bindings
