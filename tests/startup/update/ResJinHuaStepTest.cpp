#include "startup/chain/StartupHooks.h"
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
        StartupHooks::CheckResUpdate = [this](int version, bool force, StartupHooks::ResUpdateHandler onChecked,
                                              Error) {
            checks += std::to_string(version) + (force ? " all " : " new ");
            onChecked(sizeKB > 0, version, sizeKB);
        };
        StartupHooks::StartResUpdate = [this](engine::Delegate<void()> onSuccess,
                                              StartupHooks::UpdateProgressHandler onProgress, Error onError) {
            for (auto [state, speed] : {std::pair(0, 82.5f), {1, 0.f}, {2, 0.f}}) {
                onProgress(state, 1, 0, speed);
                shown.push_back(screen.shown);
            }
            isServerGone ? onError("no server") : onSuccess();
        };
    }
    ~ResJinHuaStepTest() override {
        StartupHooks::CheckResUpdate = check;
        StartupHooks::StartResUpdate = start;
        StartConfig::resVersion = StartConfig::csvVersion = BuildConfig::cachedResVersion = 0;
        BuildConfig::fujiaResA = false;
    }

    using Error = engine::Delegate<void(const std::string&)>;
    const decltype(StartupHooks::CheckResUpdate) check = StartupHooks::CheckResUpdate;
    const decltype(StartupHooks::StartResUpdate) start = StartupHooks::StartResUpdate;
    int sizeKB = 100;
    bool isServerGone = false;
    std::string checks;
    std::vector<std::string> shown;
};

TEST_F(ResJinHuaStepTest, TheVersionsAreRecordedWithTheUpdate) {
    StartConfig::csvVersion = 5;
    BuildConfig::fujiaResA = isServerGone = true;
    Begin<ResJinHuaStep>(190000);
    EXPECT_EQ(BuildConfig::resVersion(), 0);
    isServerGone = false;
    EXPECT_EQ(Retry(), "您的网络好像出现问题，资源更新失败：no server");
    EXPECT_EQ(Take(), "190001 190100 190200 190100 190300 199999 ");
    EXPECT_EQ(BuildConfig::resVersion(), 12);
    EXPECT_EQ(BuildConfig::csv(), 5);
    shown.resize(3);
    EXPECT_THAT(shown, testing::ElementsAre("正在更新资源，请勿关闭游戏：82KB/s", "正在解压文件中", "正在更新配置中"));

    sizeKB = 0;
    Begin<ResJinHuaStep>(190000);
    EXPECT_EQ(Take(), "190001 199999 ");
    EXPECT_EQ(checks, "12 all 12 all 12 new ");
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
