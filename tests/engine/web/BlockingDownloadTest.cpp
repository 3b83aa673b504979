/*
 * Runs BlockingDownload against a LocalServer on this machine, whose handler chooses a proper
 * answer, a false one or silence by the request's path. The tests cover going on with a partly
 * saved file, the reason given for a failure, the two timeouts, aborting, proxies and file
 * addresses. Settings such as call.from and the timeouts are made before the download is opened or
 * read.
 */
#include <thread>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/files/File.h"
#include "engine/web/BlockingDownload.h"
#include "engine/web/LocalServer.h"

namespace engine {
namespace {

using namespace std::chrono_literals;
using Reason = WebError::Reason;

const std::string kFile = "0123456789";

void ServeDownloads(const LocalServer::Visit& visit) {
    // A path that no line below matches, such as "/close", gets no answer at all: the connection
    // just closes when this function returns.
    std::string path = visit.Path(), range = visit.Header("Range");
    // Skips the six characters of "bytes=", and stoul stops at the dash: "bytes=4-" gives 4.
    std::size_t from = range.empty() ? 0 : std::stoul(range.substr(6));
    const std::string head = "HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\n";
    if (path == "/file" && range.empty()) visit.Answer(kFile);
    if (path == "/file" && from >= kFile.size()) visit.Answer("", "416 Range Not Satisfiable");
    if (path == "/file" && !range.empty())
        visit.Answer(kFile.substr(from), "206 Partial Content",
                     "Content-Range: bytes " + std::to_string(from) + "-9/10\r\n");
    // A client sends the whole address in the first line when it talks to a proxy, so this path
    // shows that the proxy was used.
    if (path == "http://far.invalid/file") visit.Answer("by proxy");
    if (path == "/whole") visit.Answer(kFile);
    // Claims to start at byte 2 whatever was asked for.
    if (path == "/liar") visit.Answer(kFile, "206 Partial Content", "Content-Range: bytes 2-9/10\r\n");
    if (path == "/missing") visit.Answer("page", "404 Not Found");
    // Promises 10 bytes and sends 4, after which the connection closes.
    if (path == "/short") visit.Say(head + "0123");
    if (path == "/silent") visit.Stall();
    if (path == "/halfway") visit.Say(head + "0123"), visit.Stall();
    // Ten waits of 120 ms make 1.2 seconds in all, longer than the read timeout in its test,
    // though each wait is far shorter.
    if (path == "/slow")
        for (visit.Say(head); char c : kFile) {
            std::this_thread::sleep_for(120ms);
            visit.Say(std::string(1, c));
        }
}

class BlockingDownloadTest : public testing::Test {
protected:
    /// Why a call fails.
    template <class Work>
    static Reason Catch(Work work) {
        try {
            work();
        } catch (const WebError& error) {
            EXPECT_STRNE(error.what(), "");
            return error.reason;
        }
        // Reached only if nothing was thrown; the reason returned next just completes the
        // function. Exceptions other than WebError pass through to the test.
        ADD_FAILURE() << "nothing was thrown";
        return Reason::Network;
    }
    LocalServer server_{ServeDownloads};
};

TEST_F(BlockingDownloadTest, GoesOnWithAFileWhateverTheServerMakesOfTheRange) {
    struct Case {
        std::string path, before;
        int from;
        std::string after;
    };
    for (const Case& c : std::vector<Case>{
             {"/file", "", 0, kFile},
             {"/file", "old content", 0, kFile},
             {"/file", "0123", 4, kFile},
             {"/file", "0123????????", 4, kFile},
             {"/whole", "0123", 4, kFile},
         }) {
        SCOPED_TRACE(c.path + " after " + c.before);
        File::Write("download/part", c.before);
        BlockingDownload download(server_.Url(c.path));
        download.call.from = c.from;
        download.Open();
        // Holds whether the server heeds the range, 4 + 6, or sends everything, 0 + 10.
        EXPECT_EQ(download.BodyStart() + download.ContentLength(), 10);
        EXPECT_EQ(download.FileLength(), 10);
        download.SaveTo("download/part");
        EXPECT_EQ(File::ReadText("download/part"), c.after);
    }
    File::Write("download/part", "0123");
    BlockingDownload liar(server_.Url("/liar")), beyond(server_.Url("/file")), gap(server_.Url("/file"));
    liar.call.from = 4;
    EXPECT_EQ(Catch([&] { liar.SaveTo("download/part"); }), Reason::Network);
    beyond.call.from = 10;
    EXPECT_EQ(Catch([&] { beyond.SaveTo("download/part"); }), Reason::Status);
    gap.call.from = 6;
    // Going on at 6 in a file of 4 bytes would leave a hole. This is a FileError and no WebError,
    // so Catch can't be used. None of the three failures may touch the file.
    EXPECT_THROW(gap.SaveTo("download/part"), FileError);
    EXPECT_EQ(File::ReadText("download/part"), "0123");
}

TEST_F(BlockingDownloadTest, EveryFailureIsThrownWithItsReason) {
    struct Case {
        std::string path;
        Reason reason;
        // What came before the failure stays in the file, so that a later download can go on from
        // there.
        std::string saved;
    };
    for (const Case& c : std::vector<Case>{
             {"/missing", Reason::Status, ""},
             {"/short", Reason::CutShort, "0123"},
             {"/silent", Reason::Timeout, ""},
             {"/halfway", Reason::Timeout, "0123"},
             {"/close", Reason::Network, ""},
         }) {
        SCOPED_TRACE(c.path);
        File::Write("failed", "");
        BlockingDownload download(server_.Url(c.path));
        (c.path == "/silent" ? download.responseTimeout : download.readTimeout) = 500ms;
        EXPECT_EQ(Catch([&] { download.SaveTo("failed"); }), c.reason);
        EXPECT_EQ(File::ReadText("failed"), c.saved);
    }
}

TEST_F(BlockingDownloadTest, ReadTimeoutsCountEachWaitAlone) {
    BlockingDownload download(server_.Url("/slow"));
    download.readTimeout = 1000ms;
    std::string text;
    download.ReadAll([&](std::span<const std::uint8_t> piece) {
        // Longer than the timeout, to show that time spent by the receiver of a piece doesn't
        // count as waiting for the server.
        if (text.empty()) std::this_thread::sleep_for(1100ms);
        text.append(piece.begin(), piece.end());
    });
    EXPECT_EQ(text, kFile);
}

TEST_F(BlockingDownloadTest, AnotherThreadAborts) {
    BlockingDownload download(server_.Url("/halfway"));
    std::thread other([&] {
        std::this_thread::sleep_for(50ms);
        download.Abort();
    });
    EXPECT_EQ(Catch([&] { download.ReadText(); }), Reason::Aborted);
    other.join();
    // The abort lasts: a second read fails for the same reason without another call of Abort.
    EXPECT_EQ(Catch([&] { download.ReadText(); }), Reason::Aborted);
}

TEST_F(BlockingDownloadTest, GoesThroughTheProxyUnlessToldNotTo) {
    setenv("http_proxy", server_.Url("").c_str(), 1);
    BlockingDownload through("http://far.invalid/file"), around("http://far.invalid/file"), near(server_.Url("/file"));
    EXPECT_EQ(through.ReadText(), "by proxy");
    // Without the proxy the name has to be looked up, and names under .invalid never exist.
    around.call.useProxy = false;
    EXPECT_EQ(Catch([&] { around.ReadText(); }), Reason::Network);
    // Shows that local addresses skip the proxy: through it the path would be the whole address,
    // which the handler doesn't answer.
    EXPECT_EQ(near.ReadText(), kFile);
    // The environment belongs to the whole process, so later tests would go through the proxy too.
    unsetenv("http_proxy");
}

TEST_F(BlockingDownloadTest, ReadsFilesFromAnyPlace) {
    File::Write("local file", kFile);
    BlockingDownload download("file://" + (std::filesystem::current_path() / "local file").string());
    download.call.from = 7;
    // Only the rest from byte 7 is read, while FileLength still tells the whole 10.
    EXPECT_EQ(download.ReadText(), "789");
    EXPECT_EQ(download.BodyStart(), 7);
    EXPECT_EQ(download.FileLength(), 10);
}

}  // namespace
}  // namespace engine
