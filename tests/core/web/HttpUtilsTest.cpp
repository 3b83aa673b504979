/*
 * Runs HttpUtils against a small local server whose pages each provoke one kind of reply: an echo,
 * foreign encoding, a picture, too much data, an error status or silence. Callbacks count
 * themselves in calls_, and Wait runs engine frames until the expected number has arrived, because
 * replies are delivered while frames run. The blocking calls need no frames. The last test queues
 * callbacks from another thread and checks what the following frames run.
 */
#include <filesystem>
#include <thread>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/files/ClientLog.h"
#include "core/parallel/Waiting.h"
#include "core/web/HttpUtils.h"
#include "engine/files/File.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Texture.h"
#include "engine/log/Error.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/sound/AudioClip.h"
#include "engine/web/LocalServer.h"
#include "engine/web/Web.h"

namespace core {
namespace {

using engine::File::ReadText;
using Request = HttpUtils::Request;

// Two pixels, red and then blue, so a test can tell by the second one that the picture was really
// decoded.
std::string PictureFile() {
    const engine::Color32 colors[] = {{255, 0, 0, 255}, {0, 0, 255, 255}};
    std::vector<std::uint8_t> file = engine::Picture::EncodePng(2, 1, colors);
    return {file.begin(), file.end()};
}

void Serve(const LocalServer::Visit& visit) {
    const std::string path = visit.Path();
    if (path == "/echo") visit.Answer(visit.Header("Content-Type") + "|" + visit.Body());
    // The GBK bytes of 协议, which are not valid UTF-8.
    if (path == "/gbk") visit.Answer("\xD0\xAD\xD2\xE9");
    if (path == "/picture") visit.Answer(PictureFile());
    // 17 MiB, more than a text reply may have.
    if (path == "/endless") visit.Answer(std::string(17 << 20, 'x'));
    if (path == "/missing") visit.Answer("no such page", "404 Not Found");
    if (path == "/silent") visit.Stall();
}

class HttpUtilsTest : public testing::Test {
protected:
    HttpUtilsTest() {
        std::filesystem::remove_all("w");
        std::filesystem::create_directory("w");
    }
    // Requests and frame work are stopped first, since their callbacks refer to locals of the test
    // that has just ended. DeviceId is static and would change the bodies sent by later tests.
    ~HttpUtilsTest() override {
        engine::Web::Stop();
        engine::Frame::Clear();
        HttpUtils::DeviceId = {};
    }
    void Wait(int calls) {
        // The comma expression runs one frame and yields false, so the waiting goes on until the
        // count is reached.
        core::Until([&] { return calls_ >= calls || (engine::Frame::Run(), false); });
        // Catches callbacks that came too often, and the reset lets a test wait several times.
        EXPECT_EQ(calls_, calls);
        calls_ = 0;
    }

    LocalServer server_{Serve};
    engine::Node* game_ = engine::Create<engine::Node>("Game");
    HttpUtils& http_ = *HttpUtils::Instance;
    int calls_ = 0;
};

TEST_F(HttpUtilsTest, ADownloadIsAWholeFileOrAFailure) {
    std::vector<std::string> outcomes;
    engine::File::Write("w/old", "old");
    // The first path needs a directory that does not exist yet, the second must keep its old
    // content after a 404, and the third cannot be created because its parent is a file.
    for (auto [page, path] :
         {std::pair{"/picture", "w/new/a"}, {"/missing", "w/old"}, {"/picture", "w/old/below-a-file"}}) {
        http_.DownloadFile(
            server_.Url(page), path,
            [&](Request request) {
                outcomes.push_back(request->HasHttpError() ? "status" : request->HasNetworkError() ? "failed" : "done");
                EXPECT_EQ(request->ErrorText().empty(), outcomes.back() == "done");
                ++calls_;
            },
            true);
        Wait(1);
    }
    EXPECT_THAT(outcomes, testing::ElementsAre("done", "status", "failed"));
    EXPECT_EQ(ReadText("w/new/a"), PictureFile());
    EXPECT_EQ(ReadText("w/old"), "old");
}

TEST_F(HttpUtilsTest, ATextHasALongestSize) {
    const auto check = [&](Request request) {
        // An oversized reply counts as a network error, although the server answered with a good
        // status.
        EXPECT_TRUE(request->HasNetworkError());
        ++calls_;
    };
    http_.Get(server_.Url("/endless"), check);
    http_.PostForm(server_.Url("/endless"), {}, check);
    Wait(2);
}

TEST_F(HttpUtilsTest, AssetsComeOrNone) {
    const std::string good = server_.Url("/picture"), noPicture = server_.Url("/gbk"),
                      missing = server_.Url("/missing");
    // The second page arrives with a good status but is no picture, so it must end with a null
    // texture just like the missing one.
    for (const std::string& url : {good, noPicture, missing}) {
        auto check = [&](const std::string& from, engine::Texture2D* texture) {
            EXPECT_EQ(from, url);
            EXPECT_EQ(texture != nullptr, url == good);
            if (texture) {
                EXPECT_EQ(texture->GetPixel(1, 0), engine::Color32(0, 0, 255, 255));
            }
            ++calls_;
        };
        http_.DownloadTexture(url, check, "w/picture");
        Wait(1);
    }
    // All three rounds used this path, so the two failures left the good picture in place.
    EXPECT_EQ(ReadText("w/picture"), PictureFile());

    const std::size_t pictures = engine::FindObjects<engine::Texture2D>().size();
    http_.DownloadTexture(good, {}, "w/late");
    // Without a callback there is nothing to count, so the file itself shows that the download is
    // over.
    core::Until([] { return std::filesystem::exists("w/late") || (engine::Frame::Run(), false); });
    EXPECT_EQ(engine::FindObjects<engine::Texture2D>().size(), pictures) << "nobody takes it";

    // The failure conventions differ: the audio callback is not called, the bundle callback gets
    // null and the upload callback gets false. That makes two calls to wait for.
    http_.GetAudioClip(missing, [&](engine::AudioClip*) { ADD_FAILURE() << "not called after a failure"; });
    http_.DownloadAssetBundle(good, [&](engine::AssetBundle* bundle) { calls_ += !bundle; });
    http_.UploadBytes(
        missing, {}, [&](bool isDone) { calls_ += !isDone; }, "text/plain");
    Wait(2);
}

TEST_F(HttpUtilsTest, PostsTextInAnyEncoding) {
    std::vector<std::string> replies;
    // Joins reply and error, so an unexpected error would show up in the comparison below.
    auto keep = [&](const std::string& reply, const std::string& error) {
        replies.push_back(reply + error);
        ++calls_;
    };
    http_.PostWebRequestAsync(server_.Url("/echo"), "协议", keep);
    Wait(1);
    // The last two arguments are the encodings of the request and of the reply. The echo returns
    // GBK bytes, which must be decoded again to match.
    http_.PostWebRequestAsync(server_.Url("/echo"), "协议", keep, "text/plain", "GBK", "GBK");
    Wait(1);
    http_.PostWebRequestAsync(server_.Url("/gbk"), "", keep, "", "utf-8", "gbk");
    Wait(1);
    // Nothing is expected to listen on this port. The error text names the address, but with the
    // token masked.
    http_.PostWebRequestAsync("http://127.0.0.1:1/?token=t1", "", keep);
    Wait(1);
    // An unknown reply encoding is reported through the callback, whereas an unknown request
    // encoding throws from the call itself.
    http_.PostWebRequestAsync(server_.Url("/echo"), "", keep, "", "utf-8", "no such encoding");
    Wait(1);
    using testing::StartsWith;
    EXPECT_THAT(replies,
                testing::ElementsAre("application/x-www-form-urlencoded;charset=utf-8|协议", "text/plain|协议", "协议",
                                     StartsWith("url:http://127.0.0.1:1/?token=*** error:"), StartsWith("url:")));
    EXPECT_THROW(http_.PostWebRequestAsync("", "", keep, "", "no such encoding"), engine::ArgumentError);
}

TEST_F(HttpUtilsTest, BlockingCallsNeverThrow) {
    const std::string type = "application/x-www-form-urlencoded;charset=UTF-8|";
    EXPECT_EQ(HttpUtils::PostWebRequest(server_.Url("/echo"), "text"), type + "text");
    HttpUtils::DeviceId = [] { return std::string("7"); };
    // A device id is put on a line of its own before the body.
    EXPECT_EQ(HttpUtils::PostWebRequest(server_.Url("/echo"), "text"), type + "IMEI:7\ntext");
    EXPECT_EQ(HttpUtils::PostWebRequest(server_.Url("/missing"), "text"), "");
    // The length is in bytes: two characters of two bytes each in GBK.
    EXPECT_EQ(HttpUtils::GetRemoteContentLength(server_.Url("/gbk")), 4);
    EXPECT_EQ(HttpUtils::GetRemoteContentLength(server_.Url("/missing")), 0);
    // The server does not answer here, so the call has to give up by itself.
    EXPECT_EQ(HttpUtils::GetRemoteContentLength(server_.Url("/silent")), 0);
    EXPECT_TRUE(HttpUtils::CreateHttpWebRequest("HTTPS://x").isHttp10);
}

TEST_F(HttpUtilsTest, RequestsEndWithTheComponent) {
    http_.Get(server_.Url("/silent"), [&](Request) { ADD_FAILURE(); });
    http_.Get(server_.Url("/gbk"), [&](Request) { ADD_FAILURE(); });
    // Ends both pending requests without their callbacks. From here on http_ dangles, so the next
    // request goes through Instance, which provides a new component.
    engine::DestroyImmediate(&http_);
    HttpUtils::Instance->Get(server_.Url("/gbk"), [&](Request) { ++calls_; });
    Wait(1);
}

TEST_F(HttpUtilsTest, OtherThreadsReachTheNextUpdate) {
    std::string order;
    engine::Delegate<void()> twice = [&] { order += 'a'; };
    engine::Delegate<void()> removed = [&] { order += 'x'; };
    // The thread is joined before the first frame, so everything is queued by then. The empty
    // callback is ignored, and the second copy of twice adds no second run.
    std::thread([&] {
        HttpUtils::AddUpdateCallback(twice);
        HttpUtils::AddUpdateCallback({});
        HttpUtils::AddUpdateCallback(twice);
        HttpUtils::AddUpdateCallback([&] {
            order += 'b';
            // Removed by an earlier callback of the same frame, this one must not run any more.
            HttpUtils::RemoveUpdateCallback(removed);
            HttpUtils::AddUpdateCallback(twice);
            // The exception ends this callback alone; c still has to follow.
            throw engine::Error("costs only this one");
        });
        HttpUtils::AddUpdateCallback(removed);
        HttpUtils::AddUpdateCallback([&] { order += 'c'; });
    }).join();
    engine::Frame::Run();
    EXPECT_THAT(order, testing::AnyOf("abc", "abca")) << "what was added meanwhile may still come";
    engine::Frame::Run();
    engine::Frame::Run();
    // Two more frames add nothing beyond the one late a: a callback runs once for each time it was
    // accepted.
    EXPECT_EQ(order, "abca");
}

}  // namespace
}  // namespace core
