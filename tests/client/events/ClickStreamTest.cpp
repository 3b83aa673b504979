#include <chrono>
#include <filesystem>
#include <mutex>
#include <thread>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/Fakes.h"
#include "client/config/BuildConfig.h"
#include "client/config/SettingBridge.h"
#include "client/config/StartConfig.h"
#include "client/events/ClickStreamMgr.h"
#include "client/events/ClickStreamType.h"
#include "client/log/CLog.h"
#include "core/files/Md5Util.h"
#include "core/parallel/Waiting.h"
#include "core/web/HttpUtils.h"
#include "engine/host/Preferences.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/strings/Utf8.h"
#include "engine/web/LocalServer.h"
#include "engine/web/Web.h"

namespace client {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::MatchesRegex;

class ClickStreamTest : public testing::Test {
protected:
    ClickStreamTest() {
        std::filesystem::remove_all("w");
        SetPlatform(engine::RuntimePlatform::Android);
        CLogSettings::RootPath = std::filesystem::absolute("w");
        SettingBridge::Forget();
        engine::Create<engine::Node>("Game");
        core::HttpUtils::DeviceId = [this] { return device_; };
        BuildConfig::Pid = BuildConfig::Gid = "";
        phone_.gid = "9";
        SplitPackageConst::CLICK_URL = server_.Url("/click");
        SplitPackageConst::BSD_URL = server_.Url("/vemra-client");
        SplitPackageConst::IMEI_URL = server_.Url("/device");
    }
    ~ClickStreamTest() override {
        engine::Web::Stop();
        engine::Frame::Clear();
        core::HttpUtils::DeviceId = {};
        BuildConfig::isInnerNet = false;
        StartConfig::reviewState = -1;
    }
    static void SetPlatform(engine::RuntimePlatform platform) {
        engine::Application::SetUp({.platform = platform, .persistentFolder = std::filesystem::absolute("w")});
    }
    /// Runs frames until so many requests have come, and a little longer.
    std::vector<std::string> Requests(std::size_t count) {
        int left = 20;
        core::Until([&] {
            engine::Frame::Run();
            std::this_thread::sleep_for(1ms);
            std::lock_guard lock(mutex_);
            return requests_.size() >= count && --left == 0;
        });
        std::lock_guard lock(mutex_);
        return std::exchange(requests_, {});
    }

    FakeDevice phone_;
    std::mutex mutex_;
    std::vector<std::string> requests_;
    std::string device_, status_ = "200 OK";
    LocalServer server_{[this](const LocalServer::Visit& visit) {
        std::lock_guard lock(mutex_);
        requests_.push_back(visit.Path() + visit.Body());
        visit.Answer("", status_);
    }};
};

TEST_F(ClickStreamTest, AStepGoesToTheServiceAndToTheSdk) {
    ClickStreamMgr::SendClickStream(1140001);
    ClickStreamMgr::SendClickStream(0);
    EXPECT_THAT(Requests(2), testing::UnorderedElementsAre(
                                 MatchesRegex("/click\\?type=1140001&time=[0-9]+&plat=mainland&sid=0&pid=0&gid=9&"
                                              "account=0&traceId=-2&appVersionStr=1&codeVersion=0&natcodeVersion=0&"
                                              "resVersion=0"),
                                 HasSubstr("type=0&")));
    EXPECT_EQ(phone_.events, "500 500075\n500 0\n");
}

TEST_F(ClickStreamTest, EditorCompanyAndReviewersAreNotCounted) {
    const std::function<void()> cases[] = {
        [] { SetPlatform(engine::RuntimePlatform::WindowsEditor); },
        [] { BuildConfig::isInnerNet = true; },
        [] { StartConfig::reviewState = 1; },
    };
    for (const auto& begin : cases) {
        begin();
        ClickStreamMgr::SendClickStream(200);
        ClickStreamMgr::FlushBatchToBSD();
        EXPECT_THAT(Requests(0), ElementsAre());
        SetPlatform(engine::RuntimePlatform::Android);
        BuildConfig::isInnerNet = false;
        StartConfig::reviewState = 0;
    }
}

TEST_F(ClickStreamTest, TheRunIsSentWhenItEnds) {
    device_ = "dev";
    ClickStreamMgr::SetIsSend2BSD(false);
    ClickStreamMgr::AppedClickStream(77);
    ClickStreamMgr::FlushBatchToBSD();
    ClickStreamMgr::SetIsSend2BSD(true);
    for (int code : {200, 0, 403}) ClickStreamMgr::AppedClickStream(code);
    ClickStreamMgr::AppedClickStreamStr("an error");
    ClickStreamMgr::FlushBatchToBSD();
    const std::string time = "[0-9]+-[0-9]+ [0-9]+:[0-9]+:[0-9]+:[0-9][0-9][0-9][0-9]";
    EXPECT_THAT(Requests(1),
                ElementsAre(MatchesRegex("/vemra-clientIMEI:dev\n.*\\{id:200, time:" + time +
                                         "\\},\\{id:403, time:" + time + "\\},\n\\{id:an error,time:" + time +
                                         "\\},\\{\nid:vemra,account:0,pid:0,gid:9,imei:dev,device:.*," +
                                         "net:(WIFI|NONE),serverId:0,appVersionStr:1,codeVersion:0,.*,startTime:" +
                                         time + ",ids:\\[\\{id:游戏退出, time:" + time + "\\}\\]\n\\}")));
}

TEST_F(ClickStreamTest, ADeviceIsReportedUntilThatHasSucceeded) {
    device_ = "dev";
    SplitPackageConst::IMEI_KEY = "key";
    ClickStreamMgr::signaturePieces = "12abc";
    status_ = "500 Full";
    ClickStreamMgr::SendDeviceReport();
    EXPECT_EQ(Requests(1).size(), 1u);
    status_ = "200 OK";
    ClickStreamMgr::SendDeviceReport();
    const std::string url = Requests(1).at(0);
    ClickStreamMgr::SendDeviceReport();
    EXPECT_THAT(Requests(0), ElementsAre());

    const std::size_t start = url.find("&time=") + 6, end = url.find("&sign=");
    const std::string plain = "vemra12abcdev" + url.substr(start, end - start) + "key";
    EXPECT_EQ(url.substr(0, start), "/device?game=vemra&plat=mainland&pid=0&gid=9&imei=dev&time=");
    EXPECT_EQ(url.substr(end + 6),
              engine::ToLower(core::Md5Util::GetBytesMd5(std::vector<std::uint8_t>(plain.begin(), plain.end()))));
}

TEST(ClickStreamType, StepsAndSdkIds) {
    EXPECT_EQ(ClickStreamType::Steps().size(), 124u);
    for (auto [name, code] : {std::pair{"Step_1", 1}, {"Step_000403", 403}, {"Step_1150999", 1159999}})
        EXPECT_TRUE(std::ranges::any_of(ClickStreamType::Steps(), [&](const auto& step) {
            return std::string_view(step.name) == name && step.code == code;
        })) << name;
    EXPECT_EQ(ClickStreamType::ToSdkId->size(), 117u);
    for (auto [code, id] : {std::pair{1, 500001}, {101040, 500117}}) EXPECT_EQ(ClickStreamType::ToSdkId->at(code), id);
}

TEST(ClickStreamMgr, ChannelsFollowThePackage) {
    for (auto [package, channel] :
         {std::pair{"", "mainland"}, {"com.vietnam.x", "tlx"}, {"com.vietnam.hanguo", "kr_dorvik"}}) {
        BuildConfig::hw_packageName = package;
        EXPECT_EQ(ClickStreamMgr::GetChannelName(), channel);
    }
    BuildConfig::hw_packageName = "";
}

}  // namespace
}  // namespace client
