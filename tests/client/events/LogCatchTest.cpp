#include <filesystem>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/config/BuildConfig.h"
#include "client/events/LogCatch.h"
#include "client/global/GlobalEvent.h"
#include "client/log/CLog.h"
#include "core/parallel/Waiting.h"
#include "engine/files/File.h"
#include "engine/host/Host.h"
#include "engine/host/Input.h"
#include "engine/log/Error.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/web/LocalServer.h"
#include "engine/web/Web.h"

namespace client {
namespace {

using engine::Log::Error;
using engine::Log::Warning;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

class LogCatchTest : public testing::Test {
protected:
    LogCatchTest() {
        CLogSettings::RootPath = "w";
        CLog::Pause freshFile;
        std::filesystem::remove_all("w/CLOG");
        LogCatch::logEnabled = true;
        GlobalEventManager::Instance = std::make_shared<GlobalEventManager>();
    }
    ~LogCatchTest() override {
        engine::Web::Stop();
        engine::Frame::Clear();
        engine::Log::SetEnabled(true);
        LogCatch::ReportFirstError = {};
        LogCatch::OpenUpLoadLogView = {};
        LogCatch::isFocus = true;
        GlobalEventManager::Instance = nullptr;
    }
    static std::string File() { return engine::File::ReadText(CLog::GetLogFiles().back()); }

    LogCatch& catch_ = *engine::Create<engine::Node>("Game")->AddComponent<LogCatch>();
};

TEST_F(LogCatchTest, AFloodEndsTheCapture) {
    const auto text = [](int i) { return "text " + std::to_string(i); };
    const struct {
        const char* what;
        std::function<void(int)> log;
        int last;  ///< the message, from 1, that is one too many
        int perFrame = 1 << 30;
    } cases[] = {
        {"one error again and again", [&](int) { Error("same"); }, 32},
        {"however slowly", [&](int) { Error("same"); }, 32, 1},
        {"three errors in turn", [&](int i) { Error(text(i % 3)); }, 34},
        {"four errors in turn", [&](int i) { Error(text(i % 4)); }, 101},
        {"errors", [&](int i) { Error(text(i)); }, 101},
        {"warnings", [&](int) { Warning("same"); }, 2001},
    };
    for (const auto& flood : cases) {
        engine::Frame::Clear();
        engine::Log::SetEnabled(true);
        LogCatch::logEnabled = true;
        engine::Create<engine::Node>("Game")->AddComponent<LogCatch>();
        int count = 0;
        while (LogCatch::logEnabled && count < 3000) {
            flood.log(++count);
            if (count % flood.perFrame == 0) engine::Frame::Run();
        }
        EXPECT_EQ(count, flood.last) << flood.what;
        EXPECT_FALSE(engine::Log::IsEnabled()) << flood.what;
    }
    Error("unheard");
    EXPECT_THAT(File(), testing::AllOf(HasSubstr("现屏蔽输出"), testing::Not(HasSubstr("unheard"))));
}

TEST_F(LogCatchTest, AWindowOfElevenFramesForgets) {
    for (int i = 0; i < 300; ++i) {
        Error("text " + std::to_string(i));
        if (i % 9 == 0) engine::Frame::Run();
    }
    EXPECT_TRUE(LogCatch::logEnabled);
}

TEST_F(LogCatchTest, TheFirstErrorsAreReportedAndThoseOfTheReportAreNot) {
    std::vector<std::string> reports;
    LogCatch::ReportFirstError = [&](const std::string& text, int ordinal) {
        reports.push_back(std::to_string(ordinal) + text);
        Warning("reporting");
    };
    // Without care, what this one logs would come back to the capture while it works.
    const int echo = engine::Log::AddListener([](const engine::Log::Message& message) {
        if (message.text == "reporting") Error("failed to report");
    });
    LogCatch::isFocus = false;
    Error("away");
    LogCatch::isFocus = true;
    engine::Log::Exception(engine::Error("broken"), "here");
    for (const char* text : {"third", "fourth"}) Error(text);
    engine::Log::RemoveListener(echo);
    EXPECT_THAT(reports, ElementsAre(StartsWith("2here: broken strackTrace:  at "), "3third strackTrace:"));
    EXPECT_THAT(File(), testing::AllOf(HasSubstr("] away\n"), HasSubstr("] fourth"), HasSubstr("[Error]")));
}

TEST_F(LogCatchTest, ThreePressesOfAllCornersWithinTwoSecondsOpenTheView) {
    engine::Host::Start();
    double now = 100;
    engine::Time::SetClock([&] { return now; });
    std::vector<std::string> paths;
    int opened = 0;
    LogCatch::OpenUpLoadLogView = [&](const std::vector<std::string>& files) { ++opened, paths = files; };
    const auto press = [&](double at, float x = 1279) {
        now = at;
        const engine::Vector2 corners[] = {{0, 0}, {0, 719}, {x, 0}, {x, 719}};
        for (int i = 0; i < 4; ++i) engine::Input::Play({engine::InputEvent::FingerDown, i, corners[i]});
        for (int i = 0; i < 4; ++i) engine::Input::Play({engine::InputEvent::FingerUp, i, corners[i]}, 4);
        for (int frame = 0; frame < 8; ++frame) engine::Frame::Run();
    };
    for (double at : {100.0, 101.0, 101.9}) press(at);
    EXPECT_EQ(opened, 1);
    EXPECT_EQ(paths, CLog::GetLogFiles());
    for (double at : {110.0, 111.0, 112.0, 113.0, 114.0}) press(at);  // the third one is late and doesn't count
    EXPECT_EQ(opened, 1);
    press(114.9);
    EXPECT_EQ(opened, 2);
    for (double at : {120.0, 120.1, 120.2}) press(at, 900);
    EXPECT_EQ(opened, 2);
    engine::Time::SetClock({});
    engine::Host::Stop();
}

TEST_F(LogCatchTest, UploadsTellWhenTheyEndAndWhetherTheyFailed) {
    std::vector<std::string> bodies, ended, console;
    LocalServer server([&](const LocalServer::Visit& visit) {
        bodies.push_back(visit.Body());
        visit.Answer("", bodies.size() == 2 ? "500 Full" : "200 OK");
    });
    BuildConfig::uploadLogUrl = server.Url("/");
    GlobalEventManager::Instance->AddEventHandler("SendPlayerLogEnd",
                                                  [&](const engine::Value& tag) { ended.push_back(tag.AsText()); });
    const int listener = engine::Log::AddListener([&](const auto& message) {
        if (message.text.starts_with("SendPlayerLog ")) console.push_back(message.text.substr(14, 2));
    });
    const auto wait = [&](std::size_t count) {
        core::Until([&] { return ended.size() >= count || (engine::Frame::Run(), false); });
    };
    catch_.SendLog("早");
    wait(1);
    catch_.SetPlayerID("77");
    catch_.SendLog("a&b");
    wait(2);
    catch_.SetPlayerName("me");
    engine::File::Write("w/a.b.txt", "content");
    catch_.SendPlayerLog("w/a.b.txt");
    wait(3);
    EXPECT_THROW(catch_.SendPlayerLog("w/none"), engine::FileError);
    CLog::Info("still open");

    engine::Log::RemoveListener(listener);
    EXPECT_THAT(bodies, ElementsAre(testing::MatchesRegex("gid=[0-9]+&key2=%E6%97%A9"), "gid=77&key2=a%26b",
                                    testing::MatchesRegex("gid=_me_77_a_[0-9]&Log=content")));
    EXPECT_THAT(ended, ElementsAre("SendLog", "SendLog", "w/a.b.txt"));
    EXPECT_THAT(console, ElementsAre("OK", "Er", "ht", "OK", "ht"));
    EXPECT_THAT(File(), HasSubstr("still open"));
}

}  // namespace
}  // namespace client
