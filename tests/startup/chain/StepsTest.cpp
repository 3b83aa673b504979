#include "client/Fakes.h"
#include "core/config/ServerConfig.h"
#include "engine/files/File.h"
#include "engine/host/Plugins.h"
#include "engine/log/Error.h"
#include "startup/chain/ExtraResUpdater.h"
#include "startup/chain/FakeScreen.h"
#include "startup/chain/FakeUpdates.h"
#include "startup/chain/RecheckStep.h"
#include "startup/chain/ResDebugger.h"
#include "startup/chain/SourceTextStep.h"

namespace startup {
namespace {

using client::BuildConfig;
using client::StartConfig;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class StepsTest : public StepsFixture {
protected:
    ~StepsTest() override { core::ServerConfig::s_sourceAddress.reset(); }

    template <class Step>
    void Run(int type) {
        struct Done : InitStep {
            using InitStep::InitStep;
            void Start() override { Finish(); }
        };
        queue.Clear();
        const auto step = std::make_shared<Step>();
        for (int id : step->dependsOn) queue.Add("", std::make_shared<Done>(id), InitStep::kSilent);
        queue.Add("step", step, type);
        queue.Run();
    }
    void Answer(const std::string& text) {
        engine::File::Write("w/answer", text);
        screen.Answer("w/answer");
    }
};

TEST_F(StepsTest, VersionsAndAddressesTellOfReviewsAndTests) {
    BuildConfig::LocalIP = "10.1.5.7";
    const struct {
        const char *version, *text, *flags;
    } cases[] = {
        {"1.0.6", "1.0.5|1.0.6;2.0.0", "review"},
        {"2.0.0", "1.0.5|1.0.6;2.0.0;2.0.0", "test"},
        {"1.0.6", " 1.0.5 | 1.0.6 ;", "review"},
        {"1.0.6", "1.0.6\r\n", ""},
        {"1.0.6", "1.0.6;2.0.0\n", "review"},
        {"3", "1;2\n10.1.5;10.1.*.*", "test"},
        {"3", "1;2\n10.2.*.*|*.*.*.7;9.9.9.9\nmore", "review"},
        {"1", "1;2\n10.1.*.*", "broken"},
        {"1", "", "broken"},
        {"1", "\r\n\r\n<html>Log in to this network</html>", "broken"},
        {"1", "1;2\r\n\r\n<-- ask before you change this", "review"},
    };
    for (const auto& [version, text, expected] : cases) {
        BuildConfig::appVersionStr = version;
        BuildConfig::StartConfigKaoShi = BuildConfig::StartConfigCeshi = false;
        std::string flags;
        try {
            VerConfigStep::ParseConfig(text);
        } catch (const engine::DataError&) {
            flags = "broken";
        }
        if (BuildConfig::StartConfigKaoShi) flags += "review";
        if (BuildConfig::StartConfigCeshi) flags += "test";
        EXPECT_EQ(flags, expected) << text;
    }
    BuildConfig::appVersionStr = "1";
    BuildConfig::StartConfigKaoShi = BuildConfig::StartConfigCeshi = false;
}

TEST_F(StepsTest, OneGoodSourceIsEnough) {
    core::ServerConfig::s_sourceAddress = {"http://a", "http://b", "http://c"};
    Run<VerConfigStep>(130000);
    EXPECT_THAT(screen.urls, ElementsAre("http://a/ver.txt", "http://b/ver.txt", "http://c/ver.txt"));
    screen.Answer("missing");
    Answer("");
    EXPECT_EQ(screen.alert, "");
    Answer("0;0");
    EXPECT_EQ(completed, 1);
    EXPECT_THAT(screen.urls, IsEmpty());
    EXPECT_EQ(Take(), "130001 139999 All Complete  ");

    Run<VerConfigStep>(130000);
    Answer("");
    screen.Answer("missing");
    EXPECT_EQ(screen.alert, "");
    Answer("");
    EXPECT_THAT(screen.PressOk(), HasSubstr("错误码：1001.1"));
    for (int i = 0; i < 3; ++i) screen.Answer("missing");
    EXPECT_THAT(screen.alert, testing::EndsWith("错误码：1001"));
    EXPECT_FALSE(screen.onCancel);
}

TEST_F(StepsTest, TheStartConfigurationIsAskedForUntilItIsGood) {
    StartConfig::loadedConfig = false;
    Run<StartConfigStep>(140000);
    screen.Answer("missing");
    EXPECT_EQ(screen.shown, "start_config.txt下载失败，请您检查一下网络是否顺畅");
    EXPECT_THAT(screen.PressOk(), HasSubstr("1002"));
    for (const char* bad : {"codeVersion=3\ngarbage", "luaVersion=abc", "\n"}) {
        Answer(bad);
        EXPECT_THAT(screen.PressOk(), HasSubstr("1003")) << bad;
        EXPECT_FALSE(StartConfig::loadedConfig);
    }
    Answer("luaVersion=7");
    EXPECT_TRUE(StartConfig::loadedConfig);
    EXPECT_EQ(StartConfig::luaVersion, 7);
    EXPECT_EQ(completed, 1);

    core::ServerConfig::s_sourceAddress = {"http://a", "http://b"};
    StartConfig::codeVersion = 1;
    Run<StartConfigStep>(140000);
    Answer("codeVersion=3\ngarbage");
    EXPECT_EQ(screen.alert, "") << "the other one may be good";
    Answer("luaVersion=8");
    EXPECT_EQ(completed, 2);
    EXPECT_EQ(StartConfig::codeVersion, 1) << "nothing counts of a broken one";

    BuildConfig::fuhua = false;
    Run<StartConfigStep>(140000);
    EXPECT_THAT(screen.urls, IsEmpty());
    EXPECT_EQ(completed, 3);
}

TEST_F(StepsTest, NewsOnTheServersEndInARestart) {
    client::FakeDevice phone;
    StartConfig::codeVersion = BuildConfig::codeVersion();
    StartConfig::natcodeVersion = BuildConfig::natcodeVersion() + 1;
    StartConfig::resVersion = BuildConfig::resVersion();
    StartConfig::luaVersion = BuildConfig::luaVersion() + 1;

    Run<ReCheckResStep>(1150000);
    EXPECT_EQ(Take(), "1150001 1159999 All Complete  ");
    Run<ReCheckLuaStep>(1160000);
    EXPECT_THAT(screen.PressOk(), HasSubstr("发现了新的更新内容"));
    EXPECT_EQ(Take(), "1160001 1160100 1160200 ");
    BuildConfig::isNatcpp = false;
    Run<ReCheckCodeStep>(1140000);
    EXPECT_EQ(Take(), "1140001 1149999 All Complete  ") << "this build can't get it";
    BuildConfig::isNatcpp = true;
    Run<ReCheckCodeStep>(1140000);
    EXPECT_EQ(Take(), "1140001 1149999 All Complete  ") << "nor this one, without the loader";
    engine::Plugins::Register("bootstrap", "get_arch_abi", [](auto&) { return "x86"; });
    Run<ReCheckCodeStep>(1140000);
    engine::Plugins::Clear();
    screen.PressOk();
    EXPECT_EQ(Take(), "1140001 1140100 ");
    EXPECT_EQ(phone.restarts, 0);
    ASSERT_EQ(screen.routines.size(), 2u);
    const double start = engine::Time::Now();
    while (!screen.routines[1].IsDone()) {
        engine::Frame::Run();
        screen.routines[1].Resume(false);
    }
    EXPECT_GE(engine::Time::Now() - start, 1);
    EXPECT_EQ(phone.restarts, 1);
    EXPECT_EQ(Take(), "1140300 ");

    BuildConfig::fuhua = false;
    Run<ReCheckCodeStep>(1140000);
    EXPECT_EQ(completed, 4);
    StartConfig::luaVersion = StartConfig::natcodeVersion = 0;
}

TEST_F(StepsTest, TheExtensionPackIsLookedForWhereThereIsOne) {
    FakeUpdates updates;
    updates.extraSizeKB = 5000, updates.downloadedKB = 70;
    StartConfig::resVersion = 12;
    ExtraResUpdater::needExtraUpdate = true;
    Run<ExtPackCheckStep>(200000);
    EXPECT_FALSE(ExtraResUpdater::needExtraUpdate);
    EXPECT_EQ(Take(), "200001 209999 All Complete  ");

    BuildConfig::is_split_res = true;
    Run<ExtPackCheckStep>(200000);
    EXPECT_EQ(Take(), "200001 200100 200200 209999 All Complete  ");
    EXPECT_EQ(ExtraResUpdater::extraPackVersion, 12);
    EXPECT_EQ(ExtraResUpdater::downloadedSize, 70);
    EXPECT_FALSE(ExtraResUpdater::isDone());

    BuildConfig::fuhua = false;
    ExtraResUpdater::needExtraUpdate = true;
    Run<ExtPackCheckStep>(200000);
    EXPECT_TRUE(ExtraResUpdater::needExtraUpdate) << "nobody has looked";
    BuildConfig::is_split_res = false;
    EXPECT_TRUE(ExtraResUpdater::isDone());
    StartConfig::resVersion = 0;
}

TEST(ResDebugRecordTest, ReadsWhatItWrites) {
    const ResDebugRecord record("77\t\teShader\tfog\t3\n");
    EXPECT_EQ(record.id, 77);
    EXPECT_EQ(record.kind, resource::ResType::eShader);
    EXPECT_EQ(record.ToString(), "77\teShader\tfog\t3");
    for (const char* bad : {"77\teShader\tfog", "x\teShader\tfog\t3", "77\teNothing\tfog\t3"})
        EXPECT_THROW(ResDebugRecord{bad}, engine::DataError) << bad;
}

}  // namespace
}  // namespace startup
