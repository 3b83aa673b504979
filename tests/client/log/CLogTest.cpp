/*
 * Checks the log files written below w/CLOG, both by single CLogger objects and through the shared
 * CLog functions. The fixture clears the folder, points CLogSettings::RootPath at it before a test
 * makes its logger, and gathers in `console_` what the engine's log is told. The settings are
 * global, so the destructor puts back those that tests change. The last test lets a child process
 * crash and reads the note it leaves.
 */
#include <chrono>
#include <filesystem>
#include <thread>

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include "client/config/BuildConfig.h"
#include "client/global/GameGlobal.h"
#include "client/log/CLog.h"
#include "client/log/CLogger.h"
#include "client/log/CrashLog.h"
#include "client/log/LocalTime.h"
#include "core/parallel/Waiting.h"
#include "engine/files/File.h"
#include "engine/log/Log.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/web/LocalServer.h"
#include "engine/web/Web.h"

namespace client {
namespace {

namespace fs = std::filesystem;
using namespace std::chrono_literals;
using engine::File::ReadText;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::MatchesRegex;
using testing::Not;

std::string Today(int n) {
    return "w/CLOG/clog_" + LocalTime("%Y%m%d") + "_" + std::to_string(n) + ".txt";
}
// Counts without overlap, because the search goes on behind each hit. The part must not be empty,
// or `at` would never advance.
std::size_t Count(const std::string& text, const std::string& part) {
    std::size_t count = 0;
    for (std::size_t at = 0; (at = text.find(part, at)) != text.npos; at += part.size()) ++count;
    return count;
}

class CLogTest : public testing::Test {
protected:
    CLogTest() {
        fs::remove_all("w");
        CLogSettings::RootPath = "w";
        GameGlobal::EarlyLogText.clear();
    }
    ~CLogTest() override {
        // The listener holds a pointer to this fixture, so it has to go before the fixture does.
        engine::Log::RemoveListener(listener_);
        GameGlobal::SetHasEnterSelectServer(false);
        CLogSettings::MaxFileSize = 10 * 1024 * 1024;
    }
    std::string AllFiles() {
        std::string text;
        for (const fs::directory_entry& entry : fs::directory_iterator("w/CLOG")) text += ReadText(entry.path());
        return text;
    }

    std::vector<std::string> console_;
    // Declared after console_, since members are built in this order and the listener writes there
    // as soon as it is registered.
    int listener_ = engine::Log::AddListener([this](const auto& message) { console_.push_back(message.text); });
};

TEST_F(CLogTest, EveryOpeningAndEveryLineBeginsWithItsTime) {
    CLogger logger("clog");
    logger.Log(CLog::LevelInfo, "一", false);
    logger.Log(CLog::LevelError, "x", true);
    logger.Close();
    // A line logged between Close and Reopen is dropped; the expected text below has no trace of
    // it.
    logger.Log(CLog::LevelInfo, "lost", false);
    logger.Reopen();
    logger.Log(CLog::LevelWarn, "back", false);
    // Line breaks stand before each line and not after it, so the file ends right behind "back".
    // Each opening writes its own start line, and the flag true adds the " at " part behind the
    // text.
    const std::string start = "\n\\[start_time\\][0-9]+:[0-9]+:[0-9]+\\.[0-9][0-9][0-9]",
                      time = " \\[[0-9]+:[0-9]+:[0-9]+\\] ";
    EXPECT_THAT(ReadText(Today(0)), MatchesRegex(start + "\n\\[Info\\]" + time + "一\n\\[Error\\]" + time +
                                                 "x  at .*\n" + start + "\n\\[Warn\\]" + time + "back"));
}

TEST_F(CLogTest, AStartKeepsTheFilesThatWereMadeLast) {
    for (int i = 11; i >= 0; --i) {  // the names say the opposite of the times
        engine::File::Write("w/CLOG/" + std::to_string(i + 10) + ".txt", "");
        // The pause keeps the times of the files apart, so their order is certain.
        std::this_thread::sleep_for(10ms);
    }
    // A late write time doesn't save a file: 21.txt was made first and is still removed.
    fs::last_write_time("w/CLOG/21.txt", fs::file_time_type::clock::now() + 1h);
    CLogger logger("clog");
    const std::vector<std::string> files = logger.GetLogFiles();
    // Of the twelve files, the two made first, 21 and 20, are gone. Ten stay, beginning with 19,
    // and the logger's own file is the eleventh.
    EXPECT_EQ(files.size(), 11u);
    EXPECT_EQ(files.front(), "w/CLOG/19.txt");
    EXPECT_EQ(files.back(), Today(0));
}

TEST_F(CLogTest, AFullFileMakesRoomForANewOneAndNoLineIsLost) {
    CLogSettings::MaxFileSize = 100;
    CLogger logger("clog");
    for (int i = 0; i < 20; ++i) logger.Log(CLog::LevelDebug, "line " + std::to_string(i) + ";", false);
    const std::string all = AllFiles();
    for (int i = 0; i < 20; ++i) EXPECT_EQ(Count(all, "] line " + std::to_string(i) + ";"), 1u) << i;
    const std::vector<std::string> files = logger.GetLogFiles();
    EXPECT_GE(files.size(), 5u);
    EXPECT_THAT(files.front(), MatchesRegex("w/CLOG/clog_[0-9]+_[0-9]+\\.txt"));
    // A file may pass the limit of 100 a little, since a line is never split; the bound leaves
    // room for one line of about 28 characters.
    for (const std::string& file : files) EXPECT_LT(fs::file_size(file), 150u);
}

TEST_F(CLogTest, AFolderOrFileThatCannotBeUsedIsToldOnTheConsole) {
    // A folder with the name of the first log file makes that file impossible to open, so the
    // logger moves on to the next number.
    fs::create_directories(Today(0));
    CLogger blocked("clog");
    blocked.Log(CLog::LevelInfo, "x", false);
    EXPECT_THAT(ReadText(Today(1)), HasSubstr("] x"));
    EXPECT_THAT(console_, ElementsAre(HasSubstr("clog error"), "CLogger InitFile " + Today(1)));

    console_.clear();
    // The root is now a file, so no folder can be made below it. The failure is told once,
    // although two lines and a Reopen follow.
    CLogSettings::RootPath = Today(1);
    CLogger homeless("clog");
    for (int i = 0; i < 2; ++i) homeless.Log(CLog::LevelInfo, "x", false);
    homeless.Reopen();
    EXPECT_THAT(console_, ElementsAre(HasSubstr("CLogger Create Error ")));
}

TEST_F(CLogTest, TheFirstLinesStayInMemoryUntilTheServersAreThere) {
    CLogger logger("clog");
    logger.Log(CLog::LevelInfo, "one", false);
    EXPECT_EQ(logger.EarlyLogText(), "\n[Info]\none\n");
    // Six lines of one MiB each, filled with '0' to '5', exceed what is kept. Text is dropped from
    // the front, so the rest still starts at a line break and holds the newest line.
    for (int i = 0; i < 6; ++i) logger.Log(CLog::LevelInfo, std::string(1 << 20, static_cast<char>(48 + i)), false);
    logger.Log(CLog::LevelInfo, "last", false);
    // From here on lines no longer go to the early text, which is why "late" is missing and "last"
    // ends it.
    GameGlobal::SetHasEnterSelectServer(true);
    logger.Log(CLog::LevelInfo, "late", false);
    const std::string text = logger.EarlyLogText();
    EXPECT_LT(text.size(), 5u << 20);
    EXPECT_TRUE(text.starts_with("\n"));
    EXPECT_TRUE(text.ends_with("\nlast\n"));
}

TEST_F(CLogTest, ThreadsAndListenersOfTheConsoleMayLogAtAnyMoment) {
    CLogSettings::MaxFileSize = 20'000;
    CLogger logger("clog");
    // The logger tells the console which file it opens, and that calls this listener, which logs
    // to the same logger again. A lock held during that message and needed by Log would block here
    // for good.
    const int id = engine::Log::AddListener([&](const auto&) { logger.Log(CLog::LevelInfo, "heard", false); });
    std::vector<std::thread> threads;
    for (int t = 0; t < 4; ++t)
        threads.emplace_back([&logger, t] {
            for (int i = 0; i < 300; ++i)
                logger.Log(CLog::LevelDebug, std::string(50, static_cast<char>('a' + t)), false);
        });
    // Reopens while the threads write; a line that met a closed file would be missing from the
    // counts below.
    for (int i = 0; i < 20; ++i) logger.Reopen();
    for (std::thread& thread : threads) thread.join();
    engine::Log::RemoveListener(id);
    const std::string all = AllFiles();
    // Each thread has its own letter, so 300 hits per letter prove that its lines were neither
    // lost, doubled nor mixed with others.
    for (char c : {'a', 'b', 'c', 'd'}) EXPECT_EQ(Count(all, "] " + std::string(50, c)), 300u) << c;
    EXPECT_THAT(all, HasSubstr("] heard"));
}

TEST_F(CLogTest, InfoAlsoGoesToTheConsoleButNotUnderReview) {
    CLog::InfoNoLog("quiet");
    console_.clear();
    CLog::Info("a");
    CLog::Dispose();
    // Logging after Dispose works and still reaches the console.
    CLog::InfoU("b");
    // The flag is static, so it is put back right after the one call that needs it. While it is
    // set, "c" stays off the console.
    BuildConfig::InKaoShiTime = true;
    CLog::Info("c");
    BuildConfig::InKaoShiTime = false;
    CLog::Error("d");
    EXPECT_THAT(console_, ElementsAre("a", "b"));
}

TEST_F(CLogTest, AnUploadEndsWithItsFirstFailureAndTheLogGoesOn) {
    std::mutex mutex;
    std::vector<std::string> bodies;
    std::size_t good = 0;
    LocalServer server([&](const LocalServer::Visit& visit) {
        // The answers may come from another thread than the test's, so the bodies are guarded.
        std::lock_guard lock(mutex);
        bodies.push_back(visit.Body());
        visit.Answer("", bodies.size() <= good ? "200 OK" : "500 Full");
    });
    auto* node = engine::Create<engine::Node>("Game")->AddComponent<engine::Component>();
    { CLog::Pause pause; }
    const std::string folder = fs::path(CLog::GetLogFiles().front()).parent_path();
    engine::File::Write(folder + "/second.txt", "second");
    CLog::Info("before");
    for (const std::string expected : {"fail", "success"}) {
        std::string outcome;
        bodies.clear();
        // The number of visits answered with 200: with 1 the second file meets a 500 and the
        // upload fails, with 2 both files go through.
        good = expected == "fail" ? 1 : 2;
        node->StartRoutine(CLog::UploadFiles(
            server.Url("/"), "me", [&] { outcome += "success"; }, [&] { outcome += "fail"; }));
        // Logged while the upload is under way, and absent from the file at the end. The "after"
        // lines are there, so a failed upload must let the log go on just as a finished one does.
        CLog::Info("meanwhile");
        // While there is no outcome, the comma expression runs one frame, which moves the routine
        // on, and then yields false so that the waiting continues.
        core::Until([&] { return !outcome.empty() || (engine::Frame::Run(), false); });
        EXPECT_EQ(outcome, expected);
        CLog::Info("after " + expected);
        EXPECT_EQ(bodies.size(), 2u);
        EXPECT_THAT(bodies.front(),
                    testing::AllOf(HasSubstr("name=\"file_name\""), HasSubstr("me_clog_"),
                                   HasSubstr("name=\"file\"; filename=\"clog_"), HasSubstr("] before")));
        EXPECT_THAT(bodies.back(), HasSubstr("me_second.txt"));
    }
    const std::string log = ReadText(CLog::GetLogFiles().front());
    EXPECT_THAT(log, testing::AllOf(HasSubstr("after fail"), HasSubstr("after success"), Not(HasSubstr("meanwhile"))));
    engine::Web::Stop();
    engine::Frame::Clear();
}

TEST_F(CLogTest, ACrashLeavesItsReasonThere) {
    CLog::Dispose();
    fs::create_directories("w/CLOG");
    engine::File::Write(Today(0), "up");
    // Only the child aborts; the test process waits for it and then reads the file both share.
    const pid_t child = fork();
    if (child == 0) {
        CrashLog crashes;
        crashes.Start("game");
        crashes.SetUserId("1001");
        std::abort();
    }
    int status = 0;
    waitpid(child, &status, 0);
    EXPECT_TRUE(WIFSIGNALED(status));
    // SIGABRT is number 6, written with two digits.
    EXPECT_THAT(ReadText(Today(0)), HasSubstr("crashed: signal 06, application game, player 1001"));
}

}  // namespace
}  // namespace client
