/*
 * Drives the resource update step against a fake updater instead of a server, and checks which
 * versions it records, which texts it shows and when it asks the player. The fixture announces
 * version 12 with a size of 100, and each test changes these values between one Begin and the
 * next. The versions live in static fields, so what one Begin records decides what the following
 * one checks.
 */
#include "resource/items/ResInfo.h"
#include "resource/questions/UnpackManager.h"
#include "startup/chain/FakeUpdates.h"
#include "startup/update/ResJinHuaStep.h"
#include "startup/update/UpdateFixture.h"

namespace startup {
namespace {

using client::BuildConfig;
using client::StartConfig;
using client::SettingBridge::ReadValue;

class ResJinHuaStepTest : public UpdateFixture {
protected:
    ResJinHuaStepTest() {
        StartConfig::resVersion = 12;
        updates.sizeKB = 100;
        updates.tellProgress = [this](const resource::ResUpdateProgressHandler& onProgress) {
            for (auto [state, speed] : {std::pair(0, 82.5f), {1, 0.f}, {2, 0.f}}) {
                onProgress(state, 1, 0, speed);
                // The text is copied after each report because the next state replaces it on the
                // screen. A speed of 82.5 is shown as 82KB/s.
                shown.push_back(screen.shown);
            }
        };
    }
    ~ResJinHuaStepTest() override {
        // These fields are static and outlive the fixture, so a value left here would reach the
        // next test.
        StartConfig::resVersion = StartConfig::csvVersion = BuildConfig::cachedResVersion = 0;
        BuildConfig::fujiaResA = false;
    }

    FakeUpdates updates;
    std::vector<std::string> shown;
};

TEST_F(ResJinHuaStepTest, TheVersionsAreRecordedWithTheUpdate) {
    StartConfig::csvVersion = 5;
    BuildConfig::fujiaResA = true;
    updates.error = "no server";
    Begin<ResJinHuaStep>(190000);
    // The failed try must leave the recorded version at 0, otherwise the next start would take the
    // update for done.
    EXPECT_EQ(BuildConfig::resVersion(), 0);
    updates.error.clear();
    EXPECT_EQ(Retry(), "您的网络好像出现问题，资源更新失败：no server");
    EXPECT_EQ(Take(), "190001 190100 190200 190100 190300 199999 ");
    EXPECT_EQ(BuildConfig::resVersion(), 12);
    EXPECT_EQ(BuildConfig::csv(), 5);
    shown.resize(3);
    EXPECT_THAT(shown, testing::ElementsAre("正在更新资源，请勿关闭游戏：82KB/s", "正在解压文件中", "正在更新配置中"));

    updates.sizeKB = 0;
    StartConfig::resVersion = 13;
    Begin<ResJinHuaStep>(190000);
    EXPECT_EQ(Take(), "190001 199999 ");
    // The failed try and its retry both ask for "all". Once version 12 is recorded, the check for
    // 13 asks for "new".
    EXPECT_EQ(updates.checks, "12 all 12 all 13 new ");
    EXPECT_EQ(BuildConfig::resVersion(), 13) << "or each new line to the server would ask for a restart";
}

TEST_F(ResJinHuaStepTest, DamagedFilesAreLookedForAtTheNextStartUntilThatGoesWell) {
    updates.sizeKB = 0;
    resource::ResInfo::s_writableRoot = "w/";
    resource::UnpackManager::SetLocalFileError("a window is broken");
    // The first start fails and still goes on. The second looks for the files again and succeeds,
    // so the third checks without "files".
    for (const char* error : {"no server", "", ""}) {
        updates.error = error;
        Begin<ResJinHuaStep>(190000);
        EXPECT_EQ(completed, 1);
    }
    EXPECT_EQ(updates.checks, "12 new files 12 new files 12 new ");
}

TEST_F(ResJinHuaStepTest, ALargeUpdateIsAskedFor) {
    client::BuildConfig::DOWNLOAD_NO_ALERT_SIZE = 50 * 1024;
    BuildConfig::hw_packageName = "hanguo";  // there they are asked on Wi-Fi too
    Begin<ResJinHuaStep>(190000);
    EXPECT_THAT(Retry(), testing::HasSubstr(">0.10M<"));
    EXPECT_EQ(completed, 1);
    BuildConfig::hw_packageName.clear();
}

}  // namespace
}  // namespace startup
