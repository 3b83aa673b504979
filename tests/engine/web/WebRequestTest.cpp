/*
 * Runs web requests against small local servers and checks what the main thread sees of them.
 * Serve() picks an answer by path, some whole and some cut off, endless or stuck. A request is
 * sent, its transfer goes on beside the main thread, and its completion and pieces of data arrive
 * while Frame::Run() runs, which RunUntil() repeats. The state in Web is static, so the fixture
 * resets it after each test.
 */
#include <chrono>
#include <thread>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/parallel/Waiting.h"
#include "engine/files/File.h"
#include "engine/log/Log.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/web/LocalServer.h"
#include "engine/web/SecureServer.h"
#include "engine/web/Web.h"
#include "engine/web/WebRequest.h"

namespace engine {
namespace {

using testing::HasSubstr;
using namespace std::chrono_literals;
using Request = std::shared_ptr<WebRequest>;

// Compares the path with one case after another; a path that fits none of them, such as "/close",
// gets no answer from here.
void Serve(const LocalServer::Visit& visit) {
    std::string path = visit.Path();
    const std::string head = "HTTP/1.1 200 OK\r\n";
    if (path == "/hello") visit.Answer("hello", "200 OK", "Content-Type: text/plain\r\n");
    if (path.starts_with("/echo")) visit.Answer(visit.request);
    if (path == "/moved") visit.Answer("gone", "302 Found", "Location: /hello\r\n");
    if (path == "/missing") visit.Answer("no such page", "404 Not Found");
    // Five bytes of the promised hundred, so the end of the connection comes too early.
    if (path == "/short") visit.Say(head + "Content-Length: 100\r\n\r\n12345");
    if (path == "/boast") visit.Say(head + "Content-Length: 9000000000000000000\r\n\r\n12345");
    if (path == "/chunks") visit.Say(head + "Transfer-Encoding: chunked\r\n\r\n5\r\n12345\r\n");
    if (path == "/garbage") visit.Say("\x01\x02 what?\r\n\r\n");
    if (path == "/silent") visit.Stall();
    if (path == "/halfway") visit.Say(head + "Content-Length: 100\r\n\r\n12345"), visit.Stall();
    // Without a Content-Length the body lasts until the connection ends. Say() returns false once
    // it can no longer send, which ends the loop when the client has hung up.
    if (path == "/flood")
        for (visit.Say(head + "\r\n"); visit.Say(std::string(65536, 'x'));) {
        }
    if (path == "/headers")
        for (visit.Say(head); visit.Say("X: " + std::string(60000, 'x') + "\r\n");) {
        }
    if (path == "/big") {
        std::string body;
        // Four bytes for each of 5'000'000 counters make 20'000'000 bytes, and a lost, doubled or
        // swapped piece shows in the numbers.
        for (int i = 0; i < 5'000'000; ++i) body.append(reinterpret_cast<const char*>(&i), 4);
        visit.Answer(body);
    }
}

class WebRequestTest : public testing::Test {
protected:
    // This body runs before server_ is destroyed, so Web stops its transfers while the server
    // still exists.
    ~WebRequestTest() override {
        Web::Stop();
        Web::ClearAddresses();
        Web::SetAuthorityFile("");
        Frame::Clear();
    }
    template <class Ready>
    static void RunUntil(Ready ready) {
        // Asks first and runs a frame only if the answer is no, so no frame follows once the
        // condition holds. A failed ASSERT leaves this function alone; the calling test goes on.
        ASSERT_TRUE(core::Until([&] { return ready() || (Frame::Run(), false); }));
    }
    Request Get(const std::string& path) { return std::make_shared<WebRequest>(server_.Url(path)); }
    static Request Finish(Request request) {
        request->Send();
        RunUntil([&] { return request->IsDone(); });
        return request;
    }

    LocalServer server_{Serve};
};

TEST_F(WebRequestTest, CompletionComesInALaterFrameAndMayStartTheNext) {
    Request first = Get("/hello"), second = Get("/moved");
    std::string order;
    int startedIn = 0;
    first->Send([&](Request done) {
        EXPECT_TRUE(done->IsDone());
        EXPECT_EQ(done->Text(), "hello");
        order += "1";
        startedIn = Time::FrameCount();
        second->Send([&](Request) {
            EXPECT_GT(Time::FrameCount(), startedIn);
            order += "2";
        });
        // Thrown after the second request was sent: the error must neither stop the frames nor
        // keep that request from completing.
        throw Error("a callback broke");
    });
    // The answer has time to arrive, but no frame runs, so IsDone() has to stay false.
    std::this_thread::sleep_for(50ms);
    EXPECT_FALSE(first->IsDone());
    EXPECT_EQ(order, "");
    RunUntil([&] { return order == "12"; });
    EXPECT_EQ(second->Text(), "hello");
    EXPECT_EQ(second->Status(), 200);
    EXPECT_EQ(second->ContentType(), "text/plain");
    EXPECT_EQ(second->Progress(), 1);
    EXPECT_EQ(second->ErrorText(), "");
}

TEST_F(WebRequestTest, EveryFailureHasItsFlagAndAText) {
    struct Case {
        std::string url;
        bool isHttpError;
        // A part of the expected error text; empty where the wording is left open, though some
        // text is still required.
        std::string text;
        int timeout = 0, stallLimit = 0, answerLimit = 0;
    };
    std::string unused;
    {
        LocalServer closed(Serve);
        unused = closed.Url("/");
    }
    std::vector<Case> cases = {
        {server_.Url("/missing"), true, "404 Not Found"},
        {server_.Url("/short"), false, ""},
        {server_.Url("/boast"), false, ""},
        {server_.Url("/chunks"), false, ""},
        {server_.Url("/garbage"), false, ""},
        {server_.Url("/close"), false, ""},
        {server_.Url("/headers"), false, ""},
        {server_.Url("/flood"), false, "longer than allowed"},
        {server_.Url("/silent"), false, "not done after 1 seconds", 1},
        {server_.Url("/silent"), false, "nothing came for 1 seconds", 0, 1},
        {server_.Url("/silent"), false, "no answer within 1 seconds", 0, 0, 1},
        {server_.Url("/halfway"), false, "nothing came for 1 seconds", 0, 1},
        {unused, false, ""},
        {"http://no-such-host.invalid/", false, ""},
        {"", false, ""},
        {"ftp://127.0.0.1/x", false, ""},
        {"file:///no/such/file", false, ""},
        {"/tmp", false, "folder"},
    };
    std::vector<Request> requests;
    // Sent together and awaited afterwards, so the limits of one second run side by side instead
    // of adding up.
    for (const Case& c : cases) {
        Request request = std::make_shared<WebRequest>(c.url);
        request->timeout = c.timeout;
        request->stallLimit = c.stallLimit;
        request->answerLimit = c.answerLimit;
        // Ends /flood: 152 pieces of 65536 bytes are 9'961'472 bytes, and the next one passes the
        // limit.
        request->bodyLimit = 10'000'000;
        request->Send();
        requests.push_back(request);
    }
    for (std::size_t i = 0; i < cases.size(); ++i) {
        SCOPED_TRACE(cases[i].url);
        RunUntil([&] { return requests[i]->IsDone(); });
        EXPECT_EQ(requests[i]->HasHttpError(), cases[i].isHttpError);
        // Exactly one of the two flags is set: a 404 is an answer, so it counts as an HTTP error
        // and not as a network error.
        EXPECT_EQ(requests[i]->HasNetworkError(), !cases[i].isHttpError);
        EXPECT_NE(requests[i]->ErrorText(), "");
        EXPECT_THAT(requests[i]->ErrorText(), HasSubstr(cases[i].text));
    }
    EXPECT_EQ(requests[0]->Text(), "no such page");
}

TEST_F(WebRequestTest, SendsWhatItIsTold) {
    auto echo = [&](WebCall call) { return Finish(std::make_shared<WebRequest>(std::move(call)))->Text(); };
    std::string url = server_.Url("/echo");

    std::string text = echo(WebCall::Post(url, "IMEI:1\n文", "text/plain"));
    EXPECT_TRUE(text.starts_with("POST /echo HTTP/1.1\r\n")) << text;
    EXPECT_THAT(text, HasSubstr("\r\nContent-Type: text/plain\r\n"));
    EXPECT_TRUE(text.ends_with("\r\n\r\nIMEI:1\n文")) << text;

    text = echo(WebCall::PostForm(url, {{"a b", "1&2"}, {"名", "x=y"}}));
    EXPECT_TRUE(text.ends_with("\r\n\r\na%20b=1%262&%E5%90%8D=x%3Dy")) << text;

    WebCall upload(url);
    upload.method = "PUT";
    // The length is given because the text begins with a zero byte, which would otherwise end it.
    // The 8 further down is the blank line of 4 bytes plus these 4.
    upload.body = std::string("\0\xFF\r\n", 4);
    upload.headers = {{"X-Token", "7"}};
    upload.isHttp10 = true;
    text = echo(upload);
    EXPECT_TRUE(text.starts_with("PUT /echo HTTP/1.0\r\n")) << text;
    EXPECT_THAT(text, HasSubstr("\r\nX-Token: 7\r\n"));
    EXPECT_TRUE(text.ends_with(std::string("\r\n\r\n\0\xFF\r\n", 8)));

    WebCall form(url);
    // No method is set, yet parts turn the request into a POST. The first part has no file name
    // and no type, and neither appears in its header.
    form.parts = {{"field", "value", "", ""}, {"file", std::string("\0\1", 2), "a.png", "image/png"}};
    text = echo(form);
    EXPECT_TRUE(text.starts_with("POST ")) << text;
    EXPECT_THAT(text, HasSubstr("name=\"field\"\r\n\r\nvalue\r\n"));
    EXPECT_THAT(text, HasSubstr("name=\"file\"; filename=\"a.png\"\r\nContent-Type: image/png\r\n\r\n" +
                                std::string("\0\1\r\n", 4)));

    // The line break becomes %0D%0A and stays inside the request line instead of starting a
    // header.
    EXPECT_THAT(echo(server_.Url("/echo") + "?t=a b\r\nX-Evil: 1"),
                HasSubstr("GET /echo?t=a%20b%0D%0AX-Evil:%201 HTTP"));
    WebCall evil(url);
    evil.headers = {{"X-Token", "7\r\nX-Evil: 1"}};
    EXPECT_EQ(echo(evil), "");

    WebCall head(server_.Url("/hello"));
    head.method = "HEAD";
    Request length = Finish(std::make_shared<WebRequest>(head));
    // The answer to HEAD names a length of 5 but brings no body, which must not count as cut
    // short.
    EXPECT_EQ(length->ContentLength(), 5);
    EXPECT_EQ(length->ErrorText(), "");
}

TEST_F(WebRequestTest, ADisposedRequestNeverCallsBack) {
    int calls = 0;
    auto count = [&](Request) { ++calls; };
    Request running = Get("/halfway"), finished = Get("/hello"), inPiece = Get("/big"), unsent = Get("/hello");
    running->Send(count);
    finished->Send(count);
    inPiece->onData = [&](std::span<const std::uint8_t>) { inPiece->Dispose(); };
    inPiece->Send(count);
    unsent->Dispose();
    std::this_thread::sleep_for(50ms);
    running->Dispose();
    // By now its answer may have come, but no frame has run to deliver it, so the callback is
    // still owed and must be dropped.
    finished->Dispose();
    RunUntil([&] { return inPiece->IsDone(); });
    for (int i = 0; i < 5; ++i) Frame::Run();
    EXPECT_EQ(calls, 0);
    EXPECT_TRUE(running->IsDone() && running->HasNetworkError());
    EXPECT_THROW(unsent->Send(), Error);

    Request read = Finish(Get("/hello"));
    read->Dispose();
    // Disposing after completion drops the text and adds no error, unlike the running request
    // above, which was cut off.
    EXPECT_EQ(read->Text(), "");
    EXPECT_EQ(read->ErrorText(), "");
}

TEST_F(WebRequestTest, PiecesArriveWholeAndWaitForTheMainThread) {
    Request request = Get("/big");
    std::vector<std::uint8_t> all;
    std::size_t largest = 0;
    request->onData = [&](std::span<const std::uint8_t> piece) {
        EXPECT_EQ(request->ContentLength(), 20'000'000);
        all.insert(all.end(), piece.begin(), piece.end());
        largest = std::max(largest, piece.size());
    };
    request->Send();
    std::this_thread::sleep_for(300ms);
    // No frame has taken a piece yet, so the transfer has to wait below half of the body rather
    // than collect it all.
    EXPECT_LT(request->Progress(), 0.5f);
    RunUntil([&] { return request->IsDone(); });
    EXPECT_EQ(request->ErrorText(), "");
    EXPECT_LT(largest, 6'000'000u);
    ASSERT_EQ(all.size(), 20'000'000u);
    bool isOrdered = true;
    for (int i = 0; i < 5'000'000; ++i) isOrdered &= std::memcmp(&all[i * 4], &i, 4) == 0;
    EXPECT_TRUE(isOrdered);

    Request broken = Get("/big");
    // What onData throws ends the request with that text as a network error; it doesn't reach the
    // caller of Frame::Run().
    broken->onData = [](std::span<const std::uint8_t>) { throw Error("disk full"); };
    EXPECT_THAT(Finish(broken)->ErrorText(), HasSubstr("disk full"));
    EXPECT_TRUE(broken->HasNetworkError());
}

TEST_F(WebRequestTest, ReadsFiles) {
    std::string folder = std::filesystem::current_path() / "web files";
    File::Write(folder + "/100%25 图#1?.txt", "local");
    File::Write(folder + "/empty", "");
    struct Case {
        std::string url, text;
    };
    // The first two spell the name as it is on disk, with %25 as plain characters. The third is
    // escaped, so %2525 stands for %25, %23 for # and %3F for ?.
    for (const Case& c : std::vector<Case>{
             {folder + "/100%25 图#1?.txt", "local"},
             {"file://" + folder + "/100%25 图#1?.txt", "local"},
             {"FILE://localhost" + folder + "/100%2525%20%E5%9B%BE%231%3F.txt", "local"},
             {folder + "/empty", ""},
         }) {
        Request request = Finish(std::make_shared<WebRequest>(c.url));
        EXPECT_EQ(request->Text(), c.text) << c.url;
        EXPECT_EQ(request->ErrorText(), "") << c.url;
        EXPECT_EQ(request->ContentLength(), static_cast<std::int64_t>(c.text.size())) << c.url;
    }
}

class Loader : public Component {
    ENGINE_TYPE(Loader);

public:
    Routine LoadBoth(Request first, Request second, std::string* out) {
        first->Send();
        second->Send();
        // Both are already under way, so the second may be done before the routine gets to wait
        // for it; that wait then has to end too.
        co_await first;
        *out += first->Text() + "1";
        co_await second;
        *out += second->Text() + "2";
    }
};
ENGINE_DEFINE(Loader, Component, "Test.Loader") {}

TEST_F(WebRequestTest, RoutinesWaitForRequests) {
    Node* node = Create<Node>();
    std::string out, never;
    node->AddComponent<Loader>()->StartRoutine(
        node->GetComponent<Loader>()->LoadBoth(Get("/hello"), Get("/moved"), &out));
    Node* gone = Create<Node>();
    Request request = Get("/hello");
    gone->AddComponent<Loader>()->StartRoutine(gone->GetComponent<Loader>()->LoadBoth(request, Get("/moved"), &never));
    // The routine goes with its node while the request runs on to its end, so nothing may be
    // written to never.
    DestroyImmediate(gone);
    RunUntil([&] { return out == "hello1hello2" && request->IsDone(); });
    EXPECT_EQ(never, "");
}

TEST_F(WebRequestTest, ChecksCertificatesAlsoOfMappedAddresses) {
    SecureServer server("game.example", "authority.pem");
    Web::MapAddress("game.example", 443, server.Port());
    Web::MapAddress("*", 0, server.Port());
    auto get = [](std::string url) { return Finish(std::make_shared<WebRequest>(url)); };
    EXPECT_THAT(get("https://game.example/")->ErrorText(), HasSubstr("certificate"));
    Web::SetAuthorityFile("authority.pem");
    EXPECT_EQ(get("https://game.example/")->Text(), "secret");
    // The authority is known by now, but the certificate names game.example alone, so the mapping
    // must not hide the name that was asked for.
    Request other = get("https://other.example:8443/");
    EXPECT_THAT(other->ErrorText(), HasSubstr("other.example"));
    EXPECT_EQ(other->Text(), "");
}

TEST_F(WebRequestTest, StopFailsWhatRunsAndALaterRequestStartsAnew) {
    Request running = Get("/silent");
    running->Send();
    std::this_thread::sleep_for(20ms);
    Web::Stop();
    RunUntil([&] { return running->IsDone(); });
    EXPECT_TRUE(running->HasNetworkError());
    EXPECT_NE(running->ErrorText(), "");
    EXPECT_EQ(Finish(Get("/hello"))->Text(), "hello");
}

}  // namespace
}  // namespace engine
