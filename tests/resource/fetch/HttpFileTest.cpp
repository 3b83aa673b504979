/*
 * Runs the file loader against a local server that behaves differently on each path, and checks
 * the finished file, its md5, the error text and the part file. Most tests go through Download,
 * which clears the counters, loads kPlace from the given paths and runs frames until the loader is
 * done, while Serve answers and counts. A download grows in kPart and ends in kPlace, so tests
 * prepare or measure the part to see how a load goes on. The last test kills real processes in the
 * middle of their downloads.
 */
#include <csignal>
#include <random>

#include <gmock/gmock.h>
#include <spawn.h>
#include <sys/wait.h>

#include "core/files/Md5Util.h"
#include "engine/web/LocalServer.h"
#include "resource/fetch/Fetching.h"
#include "resource/items/ResourceConfig.h"

namespace resource {
namespace {

using engine::File::ReadText;
using namespace std::chrono_literals;

const std::string kPlace = "data/pack.zip", kPart = HttpFileLoader::PartPath(kPlace);

/// The same in every process.
const std::string& File() {
    // The C++ standard fixes the numbers that mt19937 gives for a seed, so seed 1 is enough to get
    // equal bytes everywhere. Being random, they also show when a piece lands at a wrong offset.
    static const std::string file = [] {
        std::string bytes(2'000'000, ' ');
        std::mt19937 random(1);
        for (char& byte : bytes) byte = static_cast<char>(random());
        return bytes;
    }();
    return file;
}

// Skips the six characters of "bytes=", and stoul stops at the dash: "bytes=1500000-" gives
// 1500000. Without the header the whole file is wanted.
std::size_t RangeStart(const LocalServer::Visit& visit) {
    const std::string range = visit.Header("Range");
    return range.empty() ? 0 : std::stoul(range.substr(6));
}
// The end is exclusive here but inclusive in the header: from 1,500,000 to 2,000,000 gives a
// length of 500000 and "bytes 1500000-1999999/2000000".
std::string RangeHead(std::size_t from, std::size_t end, std::size_t size) {
    return "HTTP/1.1 206 Partial Content\r\nContent-Length: " + std::to_string(end - from) +
           "\r\nContent-Range: bytes " + std::to_string(from) + "-" + std::to_string(end - 1) + "/" +
           std::to_string(size) + "\r\n\r\n";
}

/// Serves the file in many ways, and counts what it had to send.
class HttpFileTest : public Fetching {
protected:
    HttpFileTest() { std::filesystem::remove_all("data"); }
    ~HttpFileTest() override { ResourceConfig::s_nDownloadSpeed = 0; }

    void Serve(const LocalServer::Visit& visit) {
        const std::string path = visit.Path(), &file = File();
        // The visit keeps its own number, since the counter may move on while it is being
        // answered.
        const std::size_t from = RangeStart(visit), visits = ++visits_;
        if (path == "/none") visit.Answer("a page", "404 Not Found");
        if (path == "/busy" && visits < 4) return visit.Answer("a page", "503 Service Unavailable");
        if (path == "/crowded" && visits < 4) return visit.Answer("a page", "429 Too Many Requests");
        if (path == "/endless") visit.Say("HTTP/1.1 200 OK\r\n\r\n" + file);
        // Stands before the range check because this path ignores the range and always gives the
        // whole file.
        if (path == "/whole") return Send(visit, 0, file.size());
        if (path == "/empty") visit.Answer("");
        if (path == "/page") visit.Answer("log in", "200 OK", "Content-Type: text/html\r\n");
        if (from >= file.size()) return visit.Answer("", "416 Range Not Satisfiable");
        if (path == "/file" || path == "/busy" || path == "/crowded") Send(visit, from, file.size());
        if (path == "/short") {
            visit.Say(RangeHead(from, file.size(), file.size()));
            visit.Say(file.substr(from, 500'000));
        }
        if (path == "/crumbs") visit.Say(RangeHead(from, file.size(), file.size()) + file.substr(from, 48'000));
        if (path == "/pieces") {
            const std::size_t end = std::min(from + 500'000, file.size());
            visit.Say(RangeHead(from, end, file.size()) + file.substr(from, end - from));
        }
        // Announces a total of 2,000,000 bytes but sends on until Say fails, so it ends only when
        // the loader breaks off the connection.
        if (path == "/flood")
            for (visit.Say(RangeHead(from, 1'000 * file.size(), file.size())); visit.Say(file.substr(0, 100'000));)
                sent_ += 100'000;
        // For a continued load the head names a start one byte later than the bytes really have.
        // Only a load from 0 gets an honest answer.
        if (path == "/liar")
            visit.Say(RangeHead(from > 0 ? from + 1 : 0, file.size(), file.size()) + file.substr(from));
        if (path == "/stalls") {
            visit.Say(RangeHead(from, file.size(), file.size()) + file.substr(from, 500'000));
            if (visits == 1) visit.Stall();
        }
        if (path == "/silent") visit.Stall();
        if (path == "/damaged") visit.Answer(std::string(file.size(), 'x'));
    }
    void Send(const LocalServer::Visit& visit, std::size_t from, std::size_t end) {
        // Counted before sending, so bytes that the loader didn't wait for count too. The end has
        // to be that of the file, as both answers below run up to it.
        sent_ += end - from;
        if (from == 0) return visit.Answer(File());
        visit.Say(RangeHead(from, end, File().size()) + File().substr(from));
    }

    /// Gives the error.
    std::string Download(std::vector<std::string> paths, int first = 0) {
        for (std::string& path : paths) path = server.Url(path);
        // Cleared for each download, so the counts that a test reads are those of its last one.
        visits_ = sent_ = 0;
        loader->Load({.path = kPlace, .addresses = paths, .md5 = md5, .longest = longest, .patience = patience}, first);
        EXPECT_TRUE(FramesUntil([&] { return loader->isDone(); }));
        return loader->error();
    }

    std::string md5;
    std::int64_t longest = 3'000'000;
    std::chrono::milliseconds patience{0};
    std::atomic<std::size_t> visits_ = 0, sent_ = 0;
    // Declared behind the counters, so the server is gone before they are. The loader comes last
    // and goes first. It can be asked for here because the base constructor has already registered
    // the fetch types.
    LocalServer server{[this](const LocalServer::Visit& visit) { Serve(visit); }};
    std::unique_ptr<HttpFileLoader> loader = core::Ask<LoaderFactory>().MakeHttpFileLoader();
};

TEST_F(HttpFileTest, GoesOnWithWhatIsThereIfItIsTheSameFile) {
    const std::string &file = File(), start = file.substr(0, 1'500'000);
    struct Case {
        std::string server, part;
        std::size_t mostSent;
    };
    // A good part of 1,500,000 bytes leaves 500,000 to send, and 100,000 more are allowed for
    // comparing the part's end with the server's file. A wrong part may cost that attempt and then
    // the whole file: 600,000 + 2,000,000. A server without ranges sends everything once, or twice
    // if the part was wrong. The limit is 0 for paths that don't go through Send, where nothing is
    // counted.
    for (const Case& c : std::vector<Case>{
             {"/file", "", file.size()},
             {"/file", start, 600'000},
             {"/file", file, 100'000},
             {"/file", std::string(1'500'000, 'x'), 2'600'000},
             {"/file", file + "more", 2'100'000},
             {"/file", file + file, 2'100'000},
             {"/whole", start, file.size()},
             {"/whole", std::string(1'500'000, 'x'), 2 * file.size()},
             {"/liar", start, 0},
             {"/pieces", start, 0},
             {"/short", start, 0},
             {"/crumbs", start, 0},
             {"/stalls", start.substr(0, 100'000), 0},
         }) {
        SCOPED_TRACE(c.server + " " + std::to_string(c.part.size()));
        std::filesystem::remove(kPlace);
        engine::File::Write(kPart, c.part);
        EXPECT_EQ(Download({c.server}), "");
        EXPECT_TRUE(ReadText(kPlace) == file);
        EXPECT_EQ(loader->fileMd5(), core::Md5Util::GetBytesMd5(ToBytes(file)));
        EXPECT_FLOAT_EQ(loader->progress(), 1.01f);
        EXPECT_LE(sent_, c.mostSent);
        EXPECT_FALSE(std::filesystem::exists(kPart));
    }
}

TEST_F(HttpFileTest, EndsWhereNoServerHasTheFile) {
    EXPECT_EQ(Download({}), "http url is null");
    EXPECT_FALSE(std::filesystem::exists(kPart));
    engine::File::Write(kPlace, "old");
    // The answer of /endless has no length, so its end can't be told from a broken connection, and
    // it isn't taken as a file.
    for (const char* path : {"/none", "/endless"}) EXPECT_EQ(Download({path, "/none"}), "http error");
    EXPECT_EQ(ReadText(kPlace), "old");
    EXPECT_EQ(loader->fileMd5(), "");
    // The start index 5 is beyond the three addresses and has to work all the same. Three visits
    // at least fail before the fourth or a later one gets the file, so the loader must come back
    // to an address that was busy.
    for (const char* later : {"/busy", "/crowded"}) EXPECT_EQ(Download({"/none", later, "/none"}, 5), "") << later;
    EXPECT_EQ(loader->AddressInUse(), 1);
    EXPECT_TRUE(ReadText(kPlace) == File());
    EXPECT_EQ(Download({"/file"}), "") << "it is there";
    EXPECT_EQ(Download({"/empty"}), "");
    EXPECT_EQ(ReadText(kPlace), "");
    std::filesystem::remove(kPlace);
    // A directory that isn't empty can't be replaced by the finished file, so the load fails at
    // its very last step.
    std::filesystem::create_directories(kPlace + "/in the way");
    EXPECT_THAT(Download({"/file"}), testing::HasSubstr("can't finish"));
    EXPECT_TRUE(loader->isDiskError());
}

TEST_F(HttpFileTest, PatienceEndsWhereNothingNewComes) {
    patience = 1500ms;
    EXPECT_EQ(Download({"/silent", "/silent"}), "http timeout");
    EXPECT_TRUE(loader->isGivenUp());
    // At this speed 2,000,000 bytes take about 2.5 seconds, longer than the patience of 1.5, which
    // therefore can't be a limit for the whole load.
    ResourceConfig::s_nDownloadSpeed = 800'000;
    EXPECT_EQ(Download({"/pieces"}), "") << "slow, but it comes";
    EXPECT_FALSE(loader->isGivenUp());
}

TEST_F(HttpFileTest, ADamagedCopyIsPassedOverForAGoodOne) {
    md5 = core::Md5Util::GetBytesMd5({reinterpret_cast<const std::uint8_t*>(File().data()), File().size()});
    EXPECT_EQ(Download({"/damaged", "/file"}), "");
    EXPECT_EQ(loader->fileMd5(), md5);
    EXPECT_EQ(engine::File::ReadText(kPlace), File());
    std::filesystem::remove_all("data");
    // A wrong md5 is no error for the loader. It asks each address once and leaves the comparison
    // of fileMd5 to the caller.
    EXPECT_EQ(Download({"/damaged", "/damaged"}), "");
    EXPECT_NE(loader->fileMd5(), md5) << "its owner says what that means";
    EXPECT_EQ(visits_, 2u);
}

TEST_F(HttpFileTest, WhatHasComeStaysWhereOthersHaveSomethingElse) {
    md5 = core::Md5Util::GetBytesMd5(ToBytes(File()));
    // At 48,000 bytes a visit the file takes at least 42 visits to /crumbs, as 41 give just
    // 1,968,000. Fewer than 90 in all leaves at most 47 for the other address.
    for (const char* other : {"/damaged", "/liar", "/page", "/none"}) {
        std::filesystem::remove_all("data");
        EXPECT_EQ(Download({"/crumbs", other}), "") << other;
        EXPECT_EQ(loader->fileMd5(), md5) << other;
        EXPECT_LT(visits_, 90u) << other << " is passed over";
    }
    std::filesystem::remove(kPlace);
    engine::File::Write(kPart, std::string(1'000'000, '\0'));  // as a device leaves it whose battery was empty
    EXPECT_EQ(Download({"/none", "/file"}), "") << "a part that nobody goes on with begins anew";
    std::filesystem::remove(kPlace);
    engine::File::Write(kPart, File().substr(0, 1'000'000));
    EXPECT_EQ(Download({"/page", "/page"}), "http error") << "the network wants a login";
    EXPECT_EQ(std::filesystem::file_size(kPart), 1'000'000u);
    // The page that was refused beside a part of 1,000,000 bytes is taken as the file when the
    // part has only 20,000.
    engine::File::Write(kPart, File().substr(0, 20'000));
    EXPECT_EQ(Download({"/page"}), "") << "some servers call every file a page, and the part may be one";
}

TEST_F(HttpFileTest, TakesNothingThatIsTooLong) {
    // One byte less than the file has, so the announced length alone is too much, and not even a
    // part may stay.
    longest = static_cast<std::int64_t>(File().size()) - 1;
    EXPECT_EQ(Download({"/file"}), "http error");
    EXPECT_FALSE(loader->isDiskError());
    EXPECT_FALSE(std::filesystem::exists(kPlace) || std::filesystem::exists(kPart));
    longest = 3'000'000;
    EXPECT_EQ(Download({"/flood"}), "http error") << "more comes than was announced";
    EXPECT_LE(std::filesystem::file_size(kPart), File().size());
}

TEST_F(HttpFileTest, PausesAndKeepsToItsSpeed) {
    ResourceConfig::s_nDownloadSpeed = 500'000;
    HttpFile file{.path = kPlace, .addresses = {server.Url("/file")}};
    loader->Load(file);
    const auto start = std::chrono::steady_clock::now();
    // 0.2 of the file is about 400,000 bytes, which take some 0.8 seconds at 500,000 a second. The
    // 700 ms below leave a little room.
    ASSERT_TRUE(FramesUntil([&] { return loader->progress() > 0.2f; }));
    EXPECT_GT(std::chrono::steady_clock::now() - start, 700ms);
    *file.stop = true;
    ASSERT_TRUE(FramesUntil([&] { return loader->isDone(); }));
    EXPECT_EQ(loader->error(), "http stop");
    EXPECT_FALSE(std::filesystem::exists(kPlace));
    EXPECT_GT(std::filesystem::file_size(kPart), 300'000u);

    // Another load takes the place of one that waits for a server.
    ResourceConfig::s_nDownloadSpeed = 0;
    loader->Load({.path = kPlace, .addresses = {server.Url("/stalls")}});
    ASSERT_TRUE(FramesUntil([&] { return loader->progress() > 0.3f; }));
    EXPECT_EQ(Download({"/file"}), "");
    EXPECT_TRUE(ReadText(kPlace) == File());
}

TEST_F(HttpFileTest, FilesMayBeLargerThan2GiB) {
    constexpr std::size_t kSize = (std::size_t{1} << 31) + 300'000;
    LocalServer large([](const LocalServer::Visit& visit) {
        const std::size_t from = RangeStart(visit);
        visit.Say(RangeHead(from, kSize, kSize) + std::string(kSize - from, '\0'));
    });
    // resize_file needs an existing file and fills it with zeros, which match what the server
    // sends. The part then has 2,147,583,648 bytes, already more than a signed 32-bit offset can
    // hold, while only the last 200,000 are missing.
    engine::File::Write(kPart, "");
    std::filesystem::resize_file(kPart, kSize - 200'000);
    loader->Load({.path = kPlace, .addresses = {large.Url("/")}});
    ASSERT_TRUE(FramesUntil([&] { return loader->isDone(); }));
    EXPECT_EQ(loader->error(), "");
    EXPECT_EQ(std::filesystem::file_size(kPlace), kSize);
    std::filesystem::remove(kPlace);
}

/// What the processes do that the next test kills.
class KilledDownload : public Fetching {};
// The prefix keeps it out of normal runs, as it needs FETCH_URL from its parent. Its fixture
// doesn't remove the data folder, so each process goes on with the part that the killed one before
// it left.
TEST_F(KilledDownload, DISABLED_Runs) {
    auto loader = core::Ask<LoaderFactory>().MakeHttpFileLoader();
    loader->Load({.path = kPlace, .addresses = {std::getenv("FETCH_URL")}});
    ASSERT_TRUE(FramesUntil([&] { return loader->isDone(); }));
    EXPECT_EQ(loader->error(), "");
}

/// None of them lives long enough for the whole file.
TEST_F(HttpFileTest, AKillAtAnyMomentLeavesNoBadFileAndCostsLittle) {
    std::atomic<std::size_t> quota = 0;
    std::atomic<bool> isServed = false;
    LocalServer slow([&](const LocalServer::Visit& visit) {
        const std::size_t from = RangeStart(visit), end = std::min(from + quota, File().size());
        // The head promises the whole rest, but only the quota comes before the server falls
        // silent. A process can finish only when its quota reaches the end of the file.
        visit.Say(RangeHead(from, File().size(), File().size()));
        for (std::size_t place = from; place < end; place += 16'384) {
            visit.Say(File().substr(place, std::min<std::size_t>(16'384, end - place)));
            std::this_thread::sleep_for(100us);
        }
        isServed = true;
        visit.Stall();
    });
    setenv("FETCH_URL", slow.Url("/").c_str(), 1);
    std::mt19937 random(7);
    int whole = 0;
    for (int kills = 0; kills < 40 || (whole < 2 && kills < 200); ++kills) {
        // Below 500,000 bytes for each visit, so a file of 2,000,000 needs at least five.
        quota = 100'000 + random() % 400'000;
        isServed = false;
        char self[] = "/proc/self/exe", filter[] = "--gtest_filter=KilledDownload.*",
             disabled[] = "--gtest_also_run_disabled_tests";
        char* arguments[] = {self, filter, disabled, nullptr};
        pid_t child;
        ASSERT_EQ(posix_spawn(&child, self, nullptr, nullptr, arguments, environ), 0);
        siginfo_t end = {};
        // Waits until the quota is sent or the process has ended by itself. With WNOHANG si_pid
        // stays 0 while the process runs, and WNOWAIT leaves an ended one to be collected by
        // waitpid below, so its id can't pass to another process before the kill.
        while (!isServed && waitid(P_PID, child, &end, WEXITED | WNOHANG | WNOWAIT) == 0 && end.si_pid == 0)
            std::this_thread::sleep_for(100us);
        // Later ones live longer, since a busy machine needs more time for the same.
        std::this_thread::sleep_for(std::chrono::microseconds(random() % (20'000 + kills * 1'000)));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        if (!std::filesystem::exists(kPlace)) continue;
        EXPECT_TRUE(ReadText(kPlace) == File());
        // The next process has to start a new file instead of finding this one.
        std::filesystem::remove(kPlace);
        ++whole;
    }
    EXPECT_GE(whole, 2);
    // Whatever part the last kill left, a normal load must be able to finish from it.
    EXPECT_EQ(Download({"/file"}), "");
    EXPECT_TRUE(ReadText(kPlace) == File());
}

}  // namespace
}  // namespace resource
