/*
 * Tests downloads against a local server whose paths each misbehave in their own way: slow, cut
 * short, wrong, endless or missing. The server answers while the test thread runs frames, so the
 * list of visits is guarded by a mutex, whereas callbacks are gathered without one. RunUntil
 * drives the frames and the socket manager until something has happened. Hosts are tried by
 * swapping a part of the url, and since the tests put the host's name in the path, the visits show
 * which host was asked and when.
 */
#include <chrono>
#include <filesystem>
#include <mutex>
#include <random>
#include <thread>

#include <gmock/gmock.h>

#include "client/config/BuildConfig.h"
#include "core/parallel/Waiting.h"
#include "core/web/HttpUtils.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/web/LocalServer.h"
#include "engine/web/Web.h"
#include "net/link/HttpBridge.h"
#include "net/link/HttpGetRequest.h"
#include "net/link/Listener.h"
#include "net/link/NetSocketManager.h"
#include "net/wire/Hex.h"
#include "net/wire/MessageParser.h"

namespace net {
namespace {

using testing::ElementsAre;

class HttpTest : public testing::Test {
protected:
    HttpTest() {
        std::filesystem::remove_all("http");
        std::filesystem::create_directory("http");
        scripts_.onCallback = [this](int id, const std::string& text) {
            callbacks_.push_back(std::to_string(id) + " " + text);
        };
        engine::Create<engine::Node>("Game");
    }
    ~HttpTest() override {
        manager_.UnInitSingleton();
        engine::Web::Stop();
        engine::Frame::Clear();
        // The list is shared by the whole program and some tests replace it.
        client::BuildConfig::cdnIpAddressList = hosts_;
    }

    template <class Condition>
    void RunUntil(Condition holds) {
        // The condition is looked at before each frame, so nothing runs if it already holds. A
        // failed assertion leaves only this function, and the caller goes on.
        ASSERT_TRUE(core::Until([&] {
            if (holds()) return true;
            engine::Frame::Run();
            manager_.SingletonUpdate(0, 0);
            return false;
        }));
    }
    static std::string Random(unsigned seed) {
        std::string bytes(100'000, ' ');
        // The standard fixes what this generator yields, so a seed gives the same 100,000 bytes in
        // each run.
        std::mt19937 random(seed);
        for (char& byte : bytes) byte = static_cast<char>(random());
        return bytes;
    }
    std::string NextCallback() {
        RunUntil([this] { return !callbacks_.empty(); });
        std::string first = callbacks_.front();
        callbacks_.erase(callbacks_.begin());
        return first;
    }

    /// The paths asked for since the last call.
    std::string Visits() {
        std::lock_guard lock(mutex_);
        return std::exchange(visits_, {});
    }

    /// Sends what is asked for, and hangs up after `most` bytes.
    static void Serve(const LocalServer::Visit& visit, const std::string& file, std::size_t most) {
        const std::string range = visit.Header("Range"), size = std::to_string(file.size());
        // Skips the 6 characters of "bytes=" and reads up to the dash: "bytes=30000-" gives 30000.
        const std::size_t from = range.empty() ? 0 : std::stoul(range.substr(6));
        if (from >= file.size()) return visit.Answer("", "416 Range Not Satisfiable");
        // The length promises all that is left, though at most `most` bytes follow, so the client
        // can tell that the line broke off. With 30,000 at a time the 100,000 bytes of `kFile`
        // take four visits: three full ones and one of 10,000.
        visit.Say((from == 0 ? "HTTP/1.1 200 OK"
                             : "HTTP/1.1 206 Partial Content\r\nContent-Range: bytes " + std::to_string(from) + "-" +
                                   std::to_string(file.size() - 1) + "/" + size) +
                  "\r\nContent-Length: " + std::to_string(file.size() - from) + "\r\n\r\n" + file.substr(from, most));
    }
    /// Gives the error, a blank and what has come.
    std::string Get(const std::string& url, int maxTry, std::optional<std::int64_t> bodyLimit = {}) {
        std::string result;
        const auto request = HttpGetRequest::Get(url, maxTry, 0);
        request->bodyLimit = bodyLimit;
        core::HttpUtils::Instance->StartRoutine(
            request->SendRequest([&result](std::shared_ptr<engine::WebRequest> answer) {
                // The blank is there even if both parts are empty, so `result` also tells that the
                // answer came. A success begins with that blank.
                result = answer->ErrorText() + " " + answer->Text();
            }));
        float progress = 0;
        RunUntil([&] {
            // Progress may never fall back, not even when another host takes over.
            EXPECT_GE(request->downloadProgress(), progress);
            progress = request->downloadProgress();
            return !result.empty();
        });
        return result;
    }

    // These, the mutex and the visits stand before the server, whose handler uses them, so they
    // outlive it.
    const std::string kFile = Random(1), kOther = Random(2);
    std::mutex mutex_;
    std::string visits_;
    LocalServer server_{[this](const LocalServer::Visit& visit) {
        {
            std::lock_guard lock(mutex_);
            visits_ += visit.Path() + " ";
        }
        // A byte order mark, one character and a byte that is not valid UTF-8. Scripts get the
        // text without the mark and with U+FFFD for the bad byte.
        if (visit.Path() == "/text") visit.Answer("\xEF\xBB\xBF中\xFF");
        // The length is given because the text holds zeros and would otherwise end after its first
        // byte.
        if (visit.Path() == "/messages") visit.Answer(std::string("\x06\0\0\x05\x08", 5));
        if (visit.Path() == "/slow") std::this_thread::sleep_for(std::chrono::milliseconds(1300));
        if (visit.Path() == "/slow") visit.Answer("late");
        if (visit.Path() == "/trickle") {
            visit.Say("HTTP/1.1 200 OK\r\nContent-Length: 16\r\n\r\n");
            // 16 bytes at 200 ms make 3.2 seconds in all, with never a long silence. The loop ends
            // early once the client is gone.
            for (int i = 0; i < 16 && visit.Say("x"); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(200));
        }
        if (visit.Path() == "/crumbs") Serve(visit, kFile, 30'000);
        if (visit.Path() == "/stranger") Serve(visit, kOther, 30'000);
        // An error page with a body as long as `kFile`, which must not be mistaken for a piece of
        // the file.
        if (visit.Path() == "/page") visit.Say("HTTP/1.1 404 Not Found\r\nContent-Length: 300000\r\n\r\n" + kOther);
        // A success by its status, but a web page and not the file.
        if (visit.Path() == "/login") visit.Answer("log in", "200 OK", "Content-Type: text/html\r\n");
        // 17 MiB, more than a text may have here.
        if (visit.Path() == "/endless") visit.Answer(std::string(17 << 20, 'x'));
        if (visit.Path() == "/missing" || visit.Path().starts_with("/host")) visit.Answer("", "404 Not Found");
    }};
    Listener scripts_;
    NetSocketManager& manager_ = *NetSocketManager::Instance;
    std::vector<std::string> callbacks_;
    const std::vector<std::string> hosts_ = client::BuildConfig::cdnIpAddressList;
};

TEST_F(HttpTest, ScriptsHearHowTheirDownloadEnded) {
    std::string text = server_.Url("/text"), missing = server_.Url("/missing");
    HttpBridge::DownloadFile(text, "http/a", 1, false, false);
    EXPECT_EQ(NextCallback(), "1 ok");
    // The file is there from the first download and the flag after the id is false, so nothing is
    // fetched: the visits show a single "/text".
    HttpBridge::DownloadFile(text, "http/a", 2, false, false);
    EXPECT_EQ(NextCallback(), "2 exist");
    EXPECT_EQ(Visits(), "/text ");
    // The url leads nowhere, but the text comes from the file on disk.
    HttpBridge::DownloadStringFile(missing, "http/a", 3, false, false);
    EXPECT_EQ(NextCallback(), "3 中\uFFFD");
    HttpBridge::DownloadStringFile(text, "http/a", 4, true, false);
    EXPECT_EQ(NextCallback(), "4 中\uFFFD");
    HttpBridge::DownloadStringFile(missing, "http/b", 5, false, true);
    EXPECT_EQ(NextCallback(), "5 ERROR");
    HttpBridge::DownloadByteFile(missing, "http/b", 6, false, false, false);
    EXPECT_EQ(NextCallback(), "6 networkerror");
    // "http/a" is a file, so nothing can be saved below it, and this is told like a failure of the
    // network.
    HttpBridge::DownloadFile(text, "http/a/in-a-file", 7, true, false);
    EXPECT_EQ(NextCallback(), "7 networkerror");
    EXPECT_FALSE(std::filesystem::exists("http/b"));
    HttpBridge::DownloadStringFile(server_.Url("/endless"), "http/b", 8, true, false);
    // Compared inside EXPECT_TRUE, so that a failure doesn't print megabytes.
    EXPECT_TRUE(NextCallback() == "8 ERROR");
    // Without a url and without a file, no callback comes at all.
    HttpBridge::DownloadFile("", "http/b", 9, true, false);
    for (int i = 0; i < 5; ++i) engine::Frame::Run();
    EXPECT_THAT(callbacks_, testing::IsEmpty());
}

TEST_F(HttpTest, MessageFilesReachTheScriptsLikeServerMessages) {
    MessageParser::SetTable(
        std::make_shared<PoolFirstTypeCC>(std::vector<PoolFirstTypeCCAttr>{{5, {{"", PoolTypeCodes::Int}}}}));
    std::vector<std::int32_t> ints;
    scripts_.onMessages = [&ints](MessageData& data) {
        ints.insert(ints.end(), data.IntValues.begin(), data.IntValues.end());
    };
    HttpBridge::UnPackBytes({}, false, 1);
    HttpBridge::UnPackBytes(Hex("06 00 00 05 02"), false, 1);
    HttpBridge::DownloadByteFile(server_.Url("/messages"), "http/m", 2, false, false, false);
    RunUntil([&ints] { return ints.size() == 4; });
    HttpBridge::DownloadByteFile("", "http/m", 3, false, false, false);
    RunUntil([&ints] { return ints.size() == 6; });
    // Each message gives two ints. The first pair was handed over directly, the second was
    // downloaded, and the third came from the saved file without a url. The empty bytes gave
    // nothing.
    EXPECT_THAT(ints, ElementsAre(5, 1, 5, 4, 5, 4));
    EXPECT_THAT(callbacks_, testing::IsEmpty());
    MessageParser::SetTable(nullptr);
}

TEST_F(HttpTest, AGetGoesThroughTheHosts) {
    core::HttpUtils* owner = &*core::HttpUtils::Instance;
    int calls = 0;
    auto count = [&calls](std::shared_ptr<engine::WebRequest> request) {
        // A failure counts 1 and a success 10, so the sum tells both apart: 11 is one of each.
        calls += request->ErrorText().empty() ? 10 : 1;
    };
    client::BuildConfig::cdnIpAddressList = {"host1", "host2"};
    std::shared_ptr<HttpGetRequest> request = HttpGetRequest::Get(server_.Url("/host1"), 2, 5);
    // A request that was never sent counts as done.
    EXPECT_TRUE(request->IsDone());
    EXPECT_EQ(request->downloadProgress(), 0);
    owner->StartRoutine(request->SendRequest(count));
    EXPECT_FALSE(request->IsDone());
    RunUntil([&calls] { return calls > 0; });
    EXPECT_EQ(calls, 1);
    // Two tries on top of the first make three visits, and after the last host it begins again
    // with the first. The callback still comes only once.
    EXPECT_EQ(Visits(), "/host1 /host2 /host1 ");

    client::BuildConfig::cdnIpAddressList = {"host1", "text"};
    request = HttpGetRequest::Get(server_.Url("/host1"), 6, 5);
    owner->StartRoutine(request->SendRequest(count));
    RunUntil([&calls] { return calls > 1; });
    EXPECT_EQ(calls, 11);
    // The second host answers, so the tries that are left stay unused.
    EXPECT_EQ(Visits(), "/host1 /text ");

    request = HttpGetRequest::Get(server_.Url("/text"), 6, 5);
    owner->StartRoutine(request->SendRequest(count));
    // Given up before its answer, the request must stay silent: the sum is still 11 after 50
    // frames.
    request->Dispose();
    for (int i = 0; i < 50; ++i) {
        engine::Frame::Run();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(calls, 11);
}

TEST_F(HttpTest, AGetGoesOnWhereTheLineBrokeOff) {
    for (const char* other : {"crumbs", "stranger", "page", "login"}) {
        client::BuildConfig::cdnIpAddressList = {"crumbs", other};
        // Four visits are needed where a limit of 2 allows three, so a try that brings new bytes
        // must not count against the limit. The second host may also offer other bytes, an error
        // or a page, and none of that may get into the file.
        EXPECT_TRUE(Get(server_.Url("/crumbs"), 2) == " " + kFile) << other;
    }
    client::BuildConfig::cdnIpAddressList = {"crumbs", "missing"};
    int questions = 0;
    while (Get(server_.Url("/crumbs"), 0) != " " + kFile && questions < 20) ++questions;
    EXPECT_THAT(questions, testing::AllOf(testing::Gt(0), testing::Lt(20))) << "so it does when the player tries again";
}

TEST_F(HttpTest, AGetOutlivesAChangeOfTheNetwork) {
    using Clock = std::chrono::steady_clock;
    std::atomic<Clock::time_point> back{};
    LocalServer server([&](const LocalServer::Visit& visit) {
        // A time point of zero means that nobody has called yet. The first visit breaks off after
        // 30,000 bytes, those within the next second get no answer, and later ones get all the
        // rest.
        if (back.load() == Clock::time_point()) {
            back = Clock::now() + std::chrono::seconds(1);
            Serve(visit, kFile, 30'000);
        } else if (Clock::now() > back.load()) {
            Serve(visit, kFile, kFile.size());
        }
    });
    // One more try is allowed, so the second of silence has to be outlasted by waiting and not by
    // counting.
    EXPECT_TRUE(Get(server.Url("/file"), 1) == " " + kFile);
}

TEST_F(HttpTest, AGetNeverMixesTwoFiles) {
    const std::string same(3'000, ' ');
    struct Case {
        std::string before, now;
        bool hasRanges = true;
    };
    for (const Case& c : std::vector<Case>{
             {"1" + same + "1", "2" + same + "2"}, {kFile + kFile, kOther}, {kFile + kFile, kFile + kFile, false}}) {
        std::atomic<int> visits = 0;
        LocalServer server([&](const LocalServer::Visit& visit) {
            // The first visit stops 500 bytes short; from the second on the server has the new
            // file.
            if (++visits == 1) return Serve(visit, c.before, c.before.size() - 500);
            c.hasRanges ? Serve(visit, c.now, c.now.size()) : visit.Answer(c.now);
        });
        // The limit of 250,000 holds one whole file of 200,000 but not the 199,500 bytes from
        // before on top of it, so the old bytes have to be dropped and not just counted on.
        EXPECT_TRUE(Get(server.Url("/file"), 3, 250'000) == " " + c.now) << c.now.size();
    }
}

TEST_F(HttpTest, AGetIsPatientWithSlowLinesButNotWithEndlessTexts) {
    core::HttpUtils* owner = &*core::HttpUtils::Instance;
    std::string result;
    auto keep = [&result](std::shared_ptr<engine::WebRequest> request) {
        result = request->ErrorText().empty() ? request->Text() : "failed";
    };
    owner->StartRoutine(HttpGetRequest::Get(server_.Url("/slow"), 2, 1)->SendRequest(keep));
    RunUntil([&result] { return !result.empty(); });
    EXPECT_EQ(result, "late");

    owner->StartRoutine(HttpGetRequest::Get(server_.Url("/trickle"), 3, 1)->SendRequest(keep));
    // Clearing after the start relies on the answer coming only in the frames that RunUntil runs.
    result.clear();
    RunUntil([&result] { return !result.empty(); });
    EXPECT_EQ(result, std::string(16, 'x'));

    owner->StartRoutine(HttpGetRequest::Get(server_.Url("/endless"), 0, 5)->SendRequest(keep));
    result.clear();
    RunUntil([&result] { return !result.empty(); });
    EXPECT_EQ(result, "failed");

    // Nobody is expected to listen on port 1, and a million tries would take far too long to use
    // up.
    owner->StartRoutine(HttpGetRequest::Get("http://127.0.0.1:1/", 1'000'000, 1)->SendRequest(keep));
    result.clear();
    // The clock jumps after the start, so to the request a very long time has gone by, and it
    // gives up for that reason.
    engine::Time::SetClock([] { return 1e6; });
    RunUntil([&result] { return !result.empty(); });
    EXPECT_EQ(result, "failed") << "where all hosts are silent, it doesn't use up its tries";
    // The clock is shared, so later tests need the usual one back.
    engine::Time::SetClock(nullptr);
}

}  // namespace
}  // namespace net
