/*
 * Runs the two steps that renew the client's code, one for a folder of native libraries and one
 * for a single managed library, against releases laid out in a local folder. Begin starts a step
 * with a base number, the recording screen keeps loads, alerts and routines, and Take gives the
 * numbers reported on the way. A step that changed code ends in a restart routine and doesn't
 * count as completed; one with nothing to do completes. Versions and plugins are static, so each
 * fixture puts them back.
 */
#include "engine/host/Plugins.h"
#include "script/state/ScriptPackFile.h"
#include "startup/update/CodeSteps.h"
#include "startup/update/UpdateFixture.h"

namespace startup {
namespace {

namespace fs = std::filesystem;
using client::BuildConfig;
using client::StartConfig;
using engine::File::ReadText;
using engine::File::Write;
using testing::HasSubstr;

// ---- Native code

class NativeCodeTest : public UpdateFixture {
protected:
    NativeCodeTest() {
        // The server offers 4 while the client was packed with 3, so there is one update to do.
        StartConfig::natcodeVersion = 4;
        BuildConfig::packNatcppVersion = 3;
        engine::Plugins::Register("bootstrap", "get_arch_abi", [](auto&) { return "x86"; });
        // The answer is the loader's error text, and an empty one means success. The lambda writes
        // into this fixture, so the destructor clears the plugins.
        engine::Plugins::Register("bootstrap", "use_data_dir", [this](const engine::Value::List& arguments) {
            usedFolder = arguments[0].AsText();
            return loaderError;
        });
        Write("old/libgame.so", "3");
        // The same in both versions, so the difference from 3 to 4 needs to hold libgame.so only.
        Write("old/libsame.so", "1");
        script::ScriptPackFile::Pack("old", "3.zip");
        Write("new/libgame.so", "4");
        Write("new/libsame.so", "1");
        script::ScriptPackFile::Pack("new", "4.zip");
        PackRelease::NativeCode(4, "x86").Publish("server", "4.zip", {{3, "3.zip"}});
    }
    ~NativeCodeTest() override {
        engine::Plugins::Clear();
        StartConfig::natcodeVersion = BuildConfig::packNatcppVersion = 0;
    }

    std::string usedFolder, loaderError;
};

TEST_F(NativeCodeTest, TheFolderChangesAsAWhole) {
    Begin<NatcppDiffJinHuaStep>(150000);
    // The client is at its packed version 3, yet this first update loads the whole pack, 0to4.
    EXPECT_EQ(screen.TakeLoaded(), "version_list_4_x86.txt natcodeDiff_0to4_x86.zip ");
    EXPECT_EQ(Take(), "150001 150100 150200 150300 ");
    EXPECT_EQ(ReadText("w/natcode_raw/libgame.so"), "4");
    EXPECT_EQ(usedFolder, fs::absolute("w/natcode_raw/").string());
    EXPECT_EQ(BuildConfig::natcodeVersion(), 4);
    EXPECT_EQ(screen.routines.size(), 1u) << "it restarts";
    EXPECT_EQ(completed, 0);
    EXPECT_FALSE(fs::exists("w/natcodeDiff_0to4_x86.zip"));

    screen.routines.clear();
    Write("w/natcode_raw/libgame.so", "3");
    // What a broken-off update left in the folder for the next version must not end up in the new
    // code.
    Write("w/natcode_raw_next/libgame.so", "of an update that was killed");
    BuildConfig::CacheNewNatcodeViersion(3);
    Begin<NatcppDiffJinHuaStep>(150000);
    EXPECT_THAT(screen.TakeLoaded(), HasSubstr("natcodeDiff_3to4_x86.zip"));
    EXPECT_EQ(ReadText("w/natcode_raw/libgame.so"), "4");
    // This library isn't in the difference and has to be carried over from the current folder.
    EXPECT_EQ(ReadText("w/natcode_raw/libsame.so"), "1");

    screen.routines.clear();
    // At version 4 already, the step completes without a single load.
    Begin<NatcppDiffJinHuaStep>(150000);
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(screen.TakeLoaded(), "");
}

TEST_F(NativeCodeTest, ABadPackageLeavesTheCodeAlone) {
    const std::string full = ReadText("server/natcodeDiff_0to4_x86.zip");
    Write("server/natcodeDiff_0to4_x86.zip", "odd");
    Begin<NatcppDiffJinHuaStep>(150000);
    // Retry gives the text of the alert that is up and then presses on, so the file is mended
    // first and the answer still tells of the bad package.
    Write("server/natcodeDiff_0to4_x86.zip", full);
    loaderError = "no luck";
    EXPECT_THAT(Retry(), HasSubstr("4002"));
    // The files were unpacked this time, but the loader refused them, so the version is not
    // written down.
    EXPECT_EQ(BuildConfig::natcodeVersion(), 3);
    EXPECT_EQ(Retry(), "patch失败，请重启游戏！no luck");
    EXPECT_EQ(screen.routines.size(), 1u);

    screen.routines.clear();
    // The folder "/.." would put the file beside natcode_raw, at w/libgame.so. The step has to
    // refuse the pack and keep the libraries it has.
    const script::PackEntry outside{.folder = "/..", .name = "libgame.so"};
    script::ScriptPackWriter writer("4.zip", 1);
    writer.Add(outside, {});
    writer.Finish();
    PackRelease::NativeCode(4, "x86").Publish("server", "4.zip", {{3, "3.zip"}});
    Begin<NatcppDiffJinHuaStep>(150000);
    EXPECT_THAT(screen.alert, HasSubstr("解压文件失败"));
    EXPECT_EQ(ReadText("w/natcode_raw/libgame.so"), "4");
    EXPECT_FALSE(fs::exists("w/libgame.so"));
}

TEST_F(NativeCodeTest, ADeviceWithoutTheLoaderGoesOn) {
    engine::Plugins::Clear();
    Begin<NatcppDiffJinHuaStep>(150000);
    // Without plugins there is nothing to hand a folder to, so the step completes and the start
    // isn't held up.
    EXPECT_EQ(completed, 1);
}

// ---- Managed code

class ManagedCodeTest : public UpdateFixture {
protected:
    ManagedCodeTest() {
        SetPlatform(engine::RuntimePlatform::WindowsPlayer);
        StartConfig::codeVersion = 9;
        BuildConfig::isNatcpp = false;
    }
    ~ManagedCodeTest() override {
        StartConfig::codeVersion = BuildConfig::packCodeVersion = 0;
        BuildConfig::isNatcpp = true;
    }
};

TEST_F(ManagedCodeTest, TheLibraryIsReplaced) {
    Begin<DllFuHuaStep>(150000);
    Write("server/Game-Code_9.dll", "library");
    // With this file beside the library the download fails in another way, with 1002 in place of
    // the 1001 for a missing library.
    Write("server/Game-Code_9.dll.cut", "");
    EXPECT_THAT(Retry(), HasSubstr("1001"));
    fs::remove("server/Game-Code_9.dll.cut");
    EXPECT_THAT(Retry(), HasSubstr("1002"));
    EXPECT_EQ(ReadText(BuildConfig::GetDllPath()), "library");
    EXPECT_EQ(BuildConfig::codeVersion(), 9);
    EXPECT_EQ(screen.routines.size(), 1u);
    // Two failures and a success still give one row of numbers; the retries report nothing twice.
    EXPECT_EQ(Take(), "150001 150100 150200 ");
}

TEST_F(ManagedCodeTest, ClientsWithNativeCodeHaveNone) {
    BuildConfig::isNatcpp = true;
    Begin<DllFuHuaStep>(150000);
    // The step goes straight to its last number, without the 150100 and 150200 of a real update.
    EXPECT_EQ(Take(), "150001 159999 ");
}

}  // namespace
}  // namespace startup
