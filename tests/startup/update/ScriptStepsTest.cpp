/*
 * Plays whole client starts with real packs, a local content server and a device folder "w", and
 * checks how the script steps bring the device from version 3 to version 4. A start runs the
 * unpacking step and then an update step, and what it leaves in "w" and in the settings is the
 * input of the next start. Tests damage, cut, remove or swap files between starts, then look at
 * the step codes, the question on the screen, the names of the loaded files and the resulting
 * pack. Those that need a fresh device remove "w" first.
 */
#include <regex>

#include <sys/wait.h>
#include <unistd.h>

#include "client/global/CPUUseManager.h"
#include "core/files/Signature.h"
#include "engine/web/Web.h"
#include "script/state/LuaFileUtils.h"
#include "script/state/ScriptPackFile.h"
#include "startup/update/ScriptSteps.h"
#include "startup/update/UpdateFixture.h"

namespace startup {
namespace {

namespace fs = std::filesystem;
using client::BuildConfig;
using client::StartConfig;
using engine::File::ReadText;
using testing::HasSubstr;

/// The package has the scripts of version 3, and the server those of version 4.
class ScriptStepsTest : public UpdateFixture {
protected:
    ScriptStepsTest() {
        BuildConfig::_luaVersion = 3;
        StartConfig::luaVersion = 4;
        // The names stand for the four cases a difference pack has to cover: "same" is unchanged,
        // "other" changes from 3 to 4, "gone" is dropped and "added" is new.
        Pack({{"Scripts/same.lua", "1"}, {"Scripts/other.lua", "3"}, {"Scripts/gone.lua", "3"}}, kPackaged);
        Pack({{"Scripts/same.lua", "1"}, {"Scripts/other.lua", "4"}, {"Scripts/added.lua", "4"}}, "4.zip");
        // Must follow both calls of Pack, since the release is built from the two archives: the
        // full pack, the difference from version 3 and the lists.
        PackRelease::Scripts(4, true).Publish("server", "4.zip", {{3, kPackaged}});
    }
    ~ScriptStepsTest() override { StartConfig::luaVersion = 0; }

    static void Pack(const std::map<std::string, std::string>& files, const std::string& path) {
        // Without this, files of the pack before would slip into the next one, and "gone.lua"
        // would turn up in 4.zip.
        fs::remove_all("scripts");
        for (const auto& [name, text] : files) engine::File::Write("scripts/" + name, text);
        script::ScriptPackFile::Pack("scripts", path);
    }

    /// What a start of the client does with its scripts.
    template <class Update = LuaDiffJinHuaExStep>
    void StartClient() {
        // A new process would hold no settings in memory, so they are dropped here and the steps
        // have to work with what was really stored.
        client::SettingBridge::Forget();
        BuildConfig::_luaVersion = 3;
        Begin<LuaFirstUnPackStep>(170000);
        // Runs even if the first step ended with a question. Begin clears the alert and the count,
        // so both tell of the update step alone afterwards, while the codes of both steps add up
        // until Take.
        Begin<Update>(160000);
    }
    void ExpectVersion4() {
        EXPECT_EQ(completed, 1) << screen.alert;
        // Makes the version below come from the stored settings, not from what the step left in
        // memory.
        client::SettingBridge::Forget();
        EXPECT_EQ(BuildConfig::luaVersion(), 4);
        // The device's pack must equal the server's byte for byte, even when it was merged from
        // the old pack and a difference. EXPECT_TRUE keeps the binary contents out of the failure
        // message, where EXPECT_EQ would print them.
        EXPECT_TRUE(ReadText("w/origin_lua.zip") == ReadText("4.zip"));
        EXPECT_FALSE(fs::exists("w/diff_lua.zip") || fs::exists("w/patch_lua.zip"));
    }

    static constexpr const char *kPackaged = "package/origin_lua64.zip", *kDifference = "server/LuaDiff64_3to4.zip",
                                *kFull = "server/LuaDiff64_0to4.zip", *kList = "server/version_list_64_4.txt",
                                *kFileList = "server/LuaDiff64_0to4.txt";
};

TEST_F(ScriptStepsTest, ThePackagesScriptsAreInstalledOnce) {
    StartConfig::luaVersion = 3;
    StartClient();
    EXPECT_EQ(Take(), "170001 170100 170200 170300 179999 160001 160400 161500 169999 ");
    EXPECT_EQ(ReadText("w/origin_lua.zip"), ReadText(kPackaged));
    EXPECT_TRUE(script::LuaFileUtils::ReadFile("gone"));

    // With the package's pack gone, the second start can only succeed with the copy in "w". The
    // codes 170200 and 170300 of the installation no longer appear.
    fs::remove(kPackaged);
    StartClient();
    EXPECT_EQ(Take(), "170001 170100 179999 160001 160400 161500 169999 ");

    BuildConfig::fuhua = false;
    StartClient();
    EXPECT_EQ(Take(), "170001 170100 179999 160001 162000 162100 169999 ");
    EXPECT_EQ(screen.TakeLoaded(), "");
}

TEST_F(ScriptStepsTest, ABrokenPackIsReplacedAtTheNextStart) {
    BuildConfig::fuhua = false;
    StartClient();
    // Spoils the installed pack. The next start reports it and must leave the device in a state
    // from which the start after it can complete.
    engine::File::Write("w/origin_lua.zip", "odd");
    StartClient();
    EXPECT_EQ(screen.alert, "解压文件失败，请重新运行游戏");
    StartClient();
    EXPECT_EQ(completed, 1);
}

TEST_F(ScriptStepsTest, ThePackagesDamagedScriptsAreFetchedOnce) {
    StartConfig::luaVersion = 3;
    const std::string good = ReadText(kPackaged);
    // Published while the package's pack is still good, because the release is made from that
    // file. Only then is the package damaged, so the server has the one good copy.
    PackRelease::Scripts(3, true).Publish("server", kPackaged, {});
    engine::File::Write(kPackaged, "damaged");
    StartClient();
    EXPECT_EQ(completed, 1) << screen.alert;
    EXPECT_TRUE(ReadText("w/origin_lua.zip") == good);
    screen.TakeLoaded();
    StartClient();
    EXPECT_EQ(screen.TakeLoaded(), "");
}

TEST_F(ScriptStepsTest, DevelopersAlwaysBeginWithThePackagesScripts) {
    SetPlatform(engine::RuntimePlatform::WindowsPlayer);
    StartClient();
    screen.TakeLoaded();
    StartClient();
    // The first start already reached version 4. That the difference from 3 is loaded once more
    // shows that this platform went back to the package's scripts.
    EXPECT_THAT(screen.TakeLoaded(), HasSubstr("LuaDiff64_3to4.zip"));
    ExpectVersion4();
}

TEST_F(ScriptStepsTest, ADifferencePackLeadsToTheServersVersion) {
    StartClient();
    // The order matters: the list comes first, then the list of files, and the pack last.
    EXPECT_EQ(screen.TakeLoaded(), "version_list_64_4.txt LuaDiff64_0to4.txt LuaDiff64_3to4.zip ");
    EXPECT_THAT(Take(), HasSubstr("160100 160800 161000 161200 161400 161500 169999"));
    ExpectVersion4();
    EXPECT_TRUE(script::LuaFileUtils::ReadFile("added"));

    StartClient();
    EXPECT_EQ(screen.TakeLoaded(), "") << "there is nothing to update";
    EXPECT_THAT(Take(), HasSubstr("160001 160200 160400 161500"));
}

TEST_F(ScriptStepsTest, WhatDoesNotComeIsLoadedAgain) {
    const struct { const char *file, *code; } cases[] = {{kList, "4001"}, {kFileList, "4003"}, {kDifference, "4002"}};
    for (const auto& [file, code] : cases) {
        fs::remove_all("w");
        const std::string cut = std::string(file) + ".cut";
        // The mere presence of this file makes the server send half of the other one and hang up.
        engine::File::Write(cut, "");
        StartClient();
        // Retry returns the question that was already open and then tries again. The first call
        // thus returns that of the start, the second that of another cut load, and the third that
        // of the missing file, after which the load succeeds.
        EXPECT_THAT(Retry(), HasSubstr("errorCode：" + std::string(code)));
        fs::remove(cut);
        fs::rename(file, "missing");
        EXPECT_THAT(Retry(), HasSubstr(code));
        fs::rename("missing", file);
        EXPECT_THAT(Retry(), HasSubstr(code));
        ExpectVersion4();
    }
}

TEST_F(ScriptStepsTest, TheFullPackReplacesOneThatIsNotTheServers) {
    // One byte at offset 60 is replaced, so the damaged pack has the same length as the good one
    // and only its content gives it away.
    const std::string difference = ReadText(kDifference), damaged = ReadText(kPackaged).replace(60, 1, "!");
    const struct {
        const char *file, *what;
        std::string text;
    } cases[] = {
        {kDifference, "no pack", "odd"},
        {kDifference, "another pack", ReadText(kPackaged)},
        {"w/origin_lua.zip", "no pack", "odd"},
        {"w/origin_lua.zip", "another pack", difference},
    };
    for (const auto& [file, what, text] : cases) {
        fs::remove_all("w");
        // With the server at version 3 as well, this start only installs the package's scripts.
        // The update falls due when the version is set to 4 below, after the file under test can
        // be spoilt.
        StartConfig::luaVersion = 3;
        StartClient();
        StartConfig::luaVersion = 4;
        screen.TakeLoaded();
        engine::File::Write(file, text);
        StartClient();
        // The full pack has to be the last load, whether the difference or the installed pack was
        // the unusable half of the merge.
        EXPECT_THAT(screen.TakeLoaded(), testing::EndsWith("LuaDiff64_0to4.zip ")) << file << " is " << what;
        ExpectVersion4();
        // Puts the good difference back, since the next case may spoil the other file.
        engine::File::Write(kDifference, difference);
    }
    engine::File::Write("w/origin_lua.zip", damaged);
    StartClient();
    EXPECT_THAT(Take(), HasSubstr("160200 160300 160800"));
    ExpectVersion4();
}

TEST_F(ScriptStepsTest, AWrongFullPackIsNotUsed) {
    const std::string full = ReadText(kFull), list = ReadText(kList);
    // Without the package's scripts there is nothing to merge a difference into, so the update
    // depends on the full pack.
    fs::remove(kPackaged);
    engine::Create<engine::Node>("Game");
    // A readable pack with the wrong content: it must be refused and nothing may be installed,
    // which leaves the version at 0.
    engine::File::Write(kFull, ReadText(kDifference));
    StartClient();
    EXPECT_EQ(BuildConfig::luaVersion(), 0);
    EXPECT_FALSE(fs::exists("w/origin_lua.zip"));
    // The list may have been the wrong one.
    engine::File::Write(kFull, full);
    engine::File::Write(kList, "3 4 1 ab\n");
    // Now the good pack fails against the wrong list. The following retry passes only because the
    // list is loaded again too, instead of being kept from the try before.
    EXPECT_THAT(Retry(), HasSubstr("4002"));
    engine::File::Write(kList, list);
    EXPECT_THAT(Retry(), HasSubstr("4002"));
    ExpectVersion4();

    // Keeps the former hosts for the end of the test, as the list is static. Requests by the name
    // "localhost" get the good pack from that folder, those by the address get the wrong one.
    const auto hosts = std::exchange(BuildConfig::cdnIpAddressList, {"127.0.0.1", "localhost"});
    fs::remove_all("w");
    engine::File::Write(kFull, ReadText(kDifference));
    engine::File::Write("localhost/LuaDiff64_0to4.zip", full);
    StartClient();
    ExpectVersion4();  // nobody is asked where another server has a good one
    BuildConfig::cdnIpAddressList = hosts;
    engine::Frame::Clear();
}

TEST_F(ScriptStepsTest, TheRecordedVersionIsTheScriptsOwn) {
    StartClient();
    ExpectVersion4();
    // The settings are damaged, and name a version that never came.
    PackRelease::Scripts(5, true).Publish("server", kPackaged, {});
    StartConfig::luaVersion = 5;
    // Setting and server now both say 5 while the pack in "w" holds version 4. Comparing the
    // numbers alone would find nothing to do.
    BuildConfig::CacheNewLuaCodeViersion(5);
    StartClient();
    EXPECT_EQ(ReadText("w/origin_lua.zip"), ReadText(kPackaged));
}

TEST_F(ScriptStepsTest, ServersMayWriteAnyTargetIntoTheirLists) {
    const std::string list = ReadText(kList);
    for (const char* target : {" 0 ", " 99 ", " - "}) {
        // Rewrites the target column of each row, so the list no longer names version 4 there. The
        // client must still arrive at 4 and recognise on the next start that it has.
        const std::string odd = std::regex_replace(list, std::regex(" 4 "), target);
        fs::remove_all("w");
        engine::File::Write(kList, odd);
        StartClient();
        ExpectVersion4();
        screen.TakeLoaded();
        StartClient();
        EXPECT_EQ(screen.TakeLoaded(), "") << "the next start has nothing to load, after" << target;

        engine::File::Write("w/version_list_lua.txt", odd);  // as an older client kept it
        StartClient();
        ExpectVersion4();
    }
}

TEST_F(ScriptStepsTest, ThePackagesOldScriptsDontPassForNewOnes) {
    BuildConfig::fuhua = false;
    StartClient();
    BuildConfig::fuhua = true;
    // The setting names the server's version although no such pack was stored, so the content of
    // the pack has to decide.
    BuildConfig::CacheNewLuaCodeViersion(4);
    StartClient();
    ExpectVersion4();
}

TEST_F(ScriptStepsTest, APackageWithAKeyTakesOnlyASignedList) {
    const std::string secret = core::Signature::MakeKey(), list = ReadText(kList);
    BuildConfig::BuildArgs["updateKey"] = core::Signature::PublicKey(secret);
    const auto hosts = std::exchange(BuildConfig::cdnIpAddressList, {"127.0.0.1", "localhost"});
    engine::File::Write(std::string(kList) + ".sig", "somebody else's");
    StartClient();
    EXPECT_THAT(screen.alert, HasSubstr("4001"));
    // A refused list must not stay on the device, where a later start could take it for a good
    // one.
    EXPECT_FALSE(fs::exists("w/version_list_lua.txt"));
    const std::string good = "localhost/version_list_64_4.txt.sig";
    // The signature covers the file's name together with its bytes, so the key's holder signs this
    // list under this name only. It lies only in the folder of the second host.
    engine::File::Write(good, core::Signature::Sign(secret, fs::path(kList).filename(),
                                                    std::vector<std::uint8_t>(list.begin(), list.end())));
    BuildConfig::CdnUrl = BuildConfig::ReplaceNextResUrl(BuildConfig::CdnUrl);
    Retry();
    ExpectVersion4();

    fs::remove_all("w");
    fs::rename(good, std::string(kList) + ".sig");
    // Loads addressed to this host are turned to the other one and counted. A count of 1 means
    // that only the first load had to find out.
    screen.silentHost = "localhost";
    StartClient();
    ExpectVersion4();
    EXPECT_EQ(screen.silences, 1) << "the other files are asked of the host that had the first one";
    BuildConfig::cdnIpAddressList = hosts;
    BuildConfig::BuildArgs.clear();
}

TEST_F(ScriptStepsTest, WithoutRoomTheClientCanOnlyQuit) {
    // A folder with something in it can't be replaced by a file, so storing the download fails as
    // it would on a full disk. The installed pack and its version must stay as they were.
    fs::create_directories("w/diff_lua.zip/room");
    StartClient();
    EXPECT_THAT(screen.alert, HasSubstr("缓存文件到本地失败"));
    EXPECT_TRUE(screen.onCancel);
    EXPECT_EQ(ReadText("w/origin_lua.zip"), ReadText(kPackaged));
    EXPECT_EQ(BuildConfig::luaVersion(), 3);
}

/// Ends the process with the n-th line of the log.
void DieAtLine(int n) {
    // Static, so that the listener can count without capturing anything. SIGKILL can't be caught,
    // so no destructor or flush tidies up behind the killed start.
    static int s_left;
    s_left = n;
    engine::Log::AddListener([](const engine::Log::Message&) {
        if (--s_left == 0) kill(getpid(), SIGKILL);
    });
}

TEST_F(ScriptStepsTest, AStartSurvivesThatTheOneBeforeWasKilled) {
    int kills = 0;
    // Each round kills the child one log line later than the round before, until a child gets
    // through alive. The parent then starts on whatever files the child left and must reach
    // version 4 with the other settings intact.
    for (bool isKilled = true; isKilled; ++kills) {
        fs::remove_all("w");
        client::SettingBridge::Forget();
        client::SettingBridge::SetValue("volume", "7");
        engine::Web::Stop();  // its thread would be missing in the child
        const pid_t child = fork();
        if (child == 0) {
            DieAtLine(kills + 1);
            StartClient();
            // Leaves without the destructors and exit handlers copied from the parent, which would
            // otherwise remove or report things twice.
            _exit(0);
        }
        int status = 0;
        waitpid(child, &status, 0);
        isKilled = WIFSIGNALED(status);
        ASSERT_TRUE(isKilled || WEXITSTATUS(status) == 0);
        StartClient();
        ExpectVersion4();
        EXPECT_EQ(client::SettingBridge::ReadValue("volume"), "7") << "killed at line " << kills;
    }
    // Guards against a loop that ends too early. The round that survives is counted too, so 21
    // means 20 killed starts.
    EXPECT_GT(kills, 20);
}

TEST_F(ScriptStepsTest, InLowMemoryModeScriptsLieInAFolder) {
    SetPlatform(engine::RuntimePlatform::LinuxEditor);
    engine::Create<engine::Node>("Game")->AddComponent<client::CPUUseManager>()->StartRun();
    StartClient<LuaDiffJinHuaStep>();
    // Unlike the merge of packs, this step doesn't load the list of files. The difference is laid
    // over the package's scripts in the folder: "same" stays 1 and "other" becomes 4.
    EXPECT_EQ(screen.TakeLoaded(), "version_list_64_4.txt LuaDiff64_3to4.zip ");
    EXPECT_EQ(ReadText("w/64/Scripts/same.lua"), "1");
    EXPECT_EQ(ReadText("w/64/Scripts/other.lua"), "4");
    EXPECT_EQ(BuildConfig::luaVersion(), 4);
    EXPECT_FALSE(fs::exists("w/LuaDiff64_3to4.zip"));

    StartClient<LuaDiffJinHuaStep>();
    EXPECT_EQ(screen.TakeLoaded(), "");

    fs::remove_all("w/64");
    // The server offers a difference from version 3 only, so a device at 2 needs the full pack.
    BuildConfig::CacheNewLuaCodeViersion(2);
    BuildConfig::SetLuaCodeUnPackStatus("0");
    engine::File::Write("wrong", ReadText(kFull));
    engine::File::Write(kFull, "odd");
    // Begins the update alone, because StartClient would run the unpacking step and set the
    // version back to 3. The unusable pack must not leave a folder behind.
    Begin<LuaDiffJinHuaStep>(160000);
    EXPECT_FALSE(fs::exists("w/64"));
    fs::rename("wrong", kFull);
    EXPECT_THAT(Retry(), HasSubstr("4002"));
    EXPECT_EQ(ReadText("w/64/Scripts/added.lua"), "4");
    EXPECT_TRUE(BuildConfig::IsLuaCodeUnpack()) << "the next start goes on with them";
    engine::Frame::Clear();
}

TEST_F(ScriptStepsTest, WithoutRoomForTheMergedPackTheVersionStays) {
    // Blocks the place of the merged pack, so the update fails after the difference has arrived.
    // The version must not run ahead of the installed pack.
    fs::create_directories("w/patch_lua.zip/in the way");
    StartClient();
    EXPECT_THAT(screen.alert, HasSubstr("4003"));
    EXPECT_EQ(BuildConfig::luaVersion(), 3);
}

}  // namespace
}  // namespace startup
