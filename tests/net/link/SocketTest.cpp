/*
 * Runs the socket manager against real servers on this machine and checks what reaches the
 * scripts, the event handlers and the server. A Visitor is the server's end of a connection: what
 * it says comes out of scripts_ as message data and ends up in numbers_, while connects and losses
 * end up in events_. Both are handed over while SingletonUpdate runs, so a test has to run frames,
 * mostly through RunUntil or NextEvents, before it looks. The manager, the message table and the
 * switches are shared by the whole process, so what a test changes there has to be put back.
 */
#include <algorithm>
#include <chrono>
#include <functional>
#include <map>
#include <optional>
#include <thread>

#include <dirent.h>
#include <gmock/gmock.h>

#include "client/config/BuildConfig.h"
#include "client/global/GlobalEvent.h"
#include "core/parallel/Waiting.h"
#include "engine/host/Application.h"
#include "engine/host/Device.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/objects/Value.h"
#include "net/link/GameServer.h"
#include "net/link/Listener.h"
#include "net/link/NetSocketManager.h"
#include "net/link/ProtoBridge.h"
#include "net/link/ServerLine.h"
#include "net/link/SocketBridge.h"
#include "net/wire/FrameReader.h"
#include "net/wire/Hex.h"
#include "net/wire/MessageParser.h"
#include "net/wire/Messages.h"
#include "net/wire/NetShared.h"

namespace net {
namespace {

using client::GlobalEventManager;
using client::GlobalEventName;
using testing::AnyOf;
using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;

/// Message 5 holds an int, message 6 a string.
class SocketTest : public testing::Test {
protected:
    SocketTest() {
        engine::Application::SetUp({.persistentFolder = "persistent"});
        engine::Device::Pretend("hasNetwork", true);
        MessageParser::SetTable(std::make_shared<PoolFirstTypeCC>(
            std::vector<PoolFirstTypeCCAttr>{{5, {{"", PoolTypeCodes::Int}}}, {6, {{"", PoolTypeCodes::String}}}}));
        scripts_.onMessages = [this](MessageData& data) { Receive(data); };
        GlobalEventManager::Instance = std::make_shared<GlobalEventManager>();
        for (const char* name : {GlobalEventName::SocketConnect, GlobalEventName::SocketError,
                                 GlobalEventName::CrossServerConnect, GlobalEventName::CrossServerConnectError})
            GlobalEventManager::Instance->AddEventHandler(name, [this, name](const engine::Value& argument) {
                // An event without an argument is kept as its bare name, one with a code as
                // "SocketError 10101". The tests compare these texts.
                events_.push_back(name + (argument.IsNone() ? "" : " " + std::to_string(argument.AsInteger())));
                if (onEvent_) onEvent_();
            });
    }
    // The manager goes down first, while the event manager and the message table it may use are
    // still there. The rest is global and would leak into the next test.
    ~SocketTest() override {
        manager_.UnInitSingleton();
        GlobalEventManager::Instance = nullptr;
        client::BuildConfig::UseProtoStringByteBuff = false;
        MessageParser::SetTable(nullptr);
        engine::Device::Pretend("hasNetwork", {});
    }

    // Reads the ints as pairs of id and number: from 5, 1, 5, 2 it keeps 1 and 2. This fits only
    // messages that hold exactly one int; a test with others sets its own onMessages.
    virtual void Receive(MessageData& data) {
        largestBatch_ = std::max(largestBatch_, data.IntCount());
        for (int i = 0; i < data.IntCount(); i += 2)
            numbers_.push_back(data.IntValues[static_cast<std::size_t>(i) + 1]);
    }

    // Asks the condition before each frame, so no further frame runs once it holds. The comma
    // makes a frame count as "not yet".
    template <class Condition>
    ::testing::AssertionResult RunUntil(Condition holds) {
        if (core::Until([&] { return holds() || (manager_.SingletonUpdate(0, 0), false); }))
            return testing::AssertionSuccess();
        return testing::AssertionFailure() << "nothing came";
    }
    /// The events of the frames up to the first one that has some.
    std::vector<std::string> NextEvents() {
        EXPECT_TRUE(RunUntil([this] { return !events_.empty(); }));
        // Leaves the list empty, so the next check sees only what came after this one.
        return std::exchange(events_, {});
    }
    // With isMain false it opens the cross-server connection, which stands beside the main one and
    // raises events of its own.
    void Connect(const GameServer& server, bool isMain = true) {
        manager_.F_Connect("127.0.0.1", server.Port(), false, false, isMain);
    }

    static core::Bytes Number(int value) {
        ByteBuffer body(false, true);
        body.WriteInt(value);
        return MakeFrame(5, body.Bytes());
    }

    GameServer server_;
    Listener scripts_;
    NetSocketManager& manager_ = *NetSocketManager::Instance;
    std::vector<std::string> events_;
    // Runs inside the event, right after it is recorded, so a test can call the manager back from
    // there.
    std::function<void()> onEvent_;
    std::vector<int> numbers_;
    // The most ints that came in a single call, ids included.
    int largestBatch_ = 0;
};

// The address families of localhost in the order of the lookup. Which of them a machine has, and
// which comes first, decides what two of the tests can check.
std::vector<int> FamiliesOfLocalhost() {
    const auto lookup = HostLookup::Start("localhost", 0);
    EXPECT_TRUE(core::Until([&] { return lookup->done.IsRaised(); }));
    std::vector<int> families;
    for (const HostAddress& each : lookup->places) families.push_back(each.place.ss_family);
    return families;
}

TEST_F(SocketTest, TalksOverBothFamiliesAndByName) {
    std::map<std::string, const GameServer*> places = {{"127.0.0.1", &server_}};
    std::optional<GameServer> server6;
    try {
        // The right side of an assignment runs first, so if the server can't be made, neither key
        // gets into the map and the loop below meets no null server.
        places["::1"] = places["[::1]"] = &server6.emplace(AF_INET6);
    } catch (const std::runtime_error&) {  // a machine without IPv6
    }
    // Where its first address is that of IPv6, nobody listens there.
    if (std::ranges::count(FamiliesOfLocalhost(), AF_INET) > 0) places["localhost"] = &server_;
    for (const auto& [host, server] : places) {
        EXPECT_FALSE(manager_.IsCreateThread());
        manager_.F_Connect(host, server->Port());
        // On one machine the connecting may be through before this line, so either state will do.
        EXPECT_TRUE(manager_.IsCreateThread() || manager_.IsConnected());
        Visitor visitor = server->Accept();
        EXPECT_THAT(NextEvents(), ElementsAre("SocketConnect"));
        EXPECT_TRUE(manager_.IsConnected() && manager_.F_ConnectState()) << host;

        manager_.ResetWriteProtoStreamBuffer();
        EXPECT_TRUE(manager_.F_Send(-2));
        ProtoBridge::WriteOneByte(0x1FF);
        EXPECT_TRUE(manager_.F_Send(0x0102, false));  // there is no cross-server connection
        EXPECT_TRUE(manager_.GetConnection(true)->SendBytes({7, 8}));
        // Three sends in a row. 06 is a length of 3, as lengths are doubled for their sign: 00 and
        // the id FF FE, which is -2. 08 is 4: 00, the id 01 02 and FF, the low byte of 0x1FF. 07
        // 08 went out raw, without a frame.
        EXPECT_THAT(visitor.Hear(11), ElementsAreArray(Hex("06 00 FF FE  08 00 01 02 FF  07 08")));
        manager_.F_Close(false);
        EXPECT_THAT(visitor.Hear(1), IsEmpty());
        EXPECT_FALSE(manager_.IsConnected() || manager_.F_ConnectState());
        EXPECT_FALSE(manager_.GetConnection(true)->SendBytes({7}));
    }
    // Closing with false is silent: one more frame brings no event for any of the connections
    // closed above.
    manager_.SingletonUpdate(0, 0);
    EXPECT_THAT(events_, IsEmpty());
}

TEST_F(SocketTest, KeepsOrderThroughBrokenMessagesWholeAndInSingleBytes) {
    Connect(server_);
    Visitor visitor = server_.Accept();
    core::Bytes stream;
    // The broken messages below have a correct length, so the reader can skip each one and find
    // the next frame. A wrong length would end the connection, as the endings in the next test
    // show.
    auto add = [&stream](const core::Bytes& frame) { stream.insert(stream.end(), frame.begin(), frame.end()); };
    std::vector<int> wanted;
    for (int i = -3; i < 70; ++i) {
        add(Number(i));
        // A set top bit says that another byte follows, but the message is over after 80.
        if (i % 9 == 0) add(Hex("08 00 00 05 80"));       // an int that doesn't end
        // 0A announces 5 bytes of text and only one is there.
        if (i % 9 == 1) add(MakeFrame(6, Hex("0A 41")));  // a text that is longer than its message
        // The length is 3, but 80 runs on into the next byte, which leaves one byte where the id
        // takes two.
        if (i % 9 == 2) add(Hex("06 80 00 00"));          // no id
        wanted.push_back(i);
    }
    visitor.Say(stream);
    for (std::uint8_t byte : stream) visitor.Say({&byte, 1});
    // Everything was said twice, first in one go and then byte by byte, so the 73 numbers are due
    // twice, in the same order.
    wanted.insert(wanted.end(), wanted.begin(), wanted.end());
    EXPECT_TRUE(RunUntil([&] { return numbers_.size() >= wanted.size(); }));
    EXPECT_EQ(numbers_, wanted);
    EXPECT_THAT(events_, ElementsAre("SocketConnect"));
}

TEST_F(SocketTest, EveryEndRaisesItsEventAndTheNextConnectWorksAtOnce) {
    struct Ending {
        const char* what;
        std::function<void(Visitor&)> act;
        const char* event;
    };
    // The returned function keeps just the pointer, which is fine for string literals as they live
    // as long as the program.
    auto say = [](const char* bytes) { return [bytes](Visitor& visitor) { visitor.Say(Hex(bytes)); }; };
    // The codes are those of Winsock, such as 10054 for a reset, though the sockets here are not.
    // 14 promises 10 bytes and 4 come; 05 is the length -3; 04 is 2, too short for the 00 and the
    // two bytes of an id; in FF FF FF FF each byte promises another.
    const Ending endings[] = {
        {"closes", [](Visitor& v) { v.HangUp(); }, "SocketError 10101"},
        {"resets", [](Visitor& v) { v.Reset(); }, "SocketError 10054"},
        {"closes in a frame", [](Visitor& v) { v.Say(Hex("14 00 00 05 01")), v.HangUp(); }, "SocketError 10101"},
        {"negative length", say("05 00 00 05"), "SocketError 10040"},
        {"no room for an id", say("04 00 00 05"), "SocketError 10040"},
        {"endless length", say("FF FF FF FF"), "SocketError 10040"},
        {"stalls in a frame", [this](Visitor& v) { v.Say(Hex("14 00 00 05 01")), manager_.F_Close(true); },
         "SocketError 0"},
    };
    // This cross-server connection stays open through all the endings. Each round checks at its
    // end that the loss of the main one didn't touch it.
    Connect(server_, false);
    Visitor other = server_.Accept();
    EXPECT_THAT(NextEvents(), ElementsAre("CrossServerConnect"));

    for (const Ending& ending : endings) {
        Connect(server_);
        Visitor visitor = server_.Accept();
        EXPECT_THAT(NextEvents(), ElementsAre("SocketConnect"));
        visitor.Say(Number(1));
        ending.act(visitor);
        onEvent_ = [&] {
            onEvent_ = nullptr;
            Connect(server_);
        };
        EXPECT_THAT(NextEvents(), ElementsAre(ending.event)) << ending.what;
        Visitor next = server_.Accept();
        next.Say(Number(2));
        EXPECT_TRUE(RunUntil([this] { return !numbers_.empty() && numbers_.back() == 2; })) << ending.what;
        // In that case the client closes before a frame has run since the 1 was said, so the 1 may
        // or may not have got through. In the others it must come before the loss.
        if (ending.event != std::string("SocketError 0")) {
            EXPECT_THAT(numbers_, ElementsAre(1, 2)) << ending.what;
        }
        // The connect made inside the event has to be the only thing that followed; a second
        // report of the old loss would show up here.
        EXPECT_THAT(std::exchange(events_, {}), ElementsAre("SocketConnect")) << ending.what;
        manager_.F_Close(false);

        numbers_.clear();
        other.Say(Number(3));
        EXPECT_TRUE(RunUntil([this] { return !numbers_.empty(); }));
        EXPECT_THAT(std::exchange(numbers_, {}), ElementsAre(3)) << ending.what;
    }
}

TEST_F(SocketTest, FailuresToConnectAndToSendBecomeEvents) {
    // The server is a temporary and gone at the end of this line, so its port is one where nobody
    // listens.
    int deadPort = GameServer().Port();
    manager_.F_Connect("127.0.0.1", deadPort);
    EXPECT_THAT(NextEvents(), ElementsAre("SocketError 10061"));
    // This name can't be found: .invalid is reserved for that, and 70 letters are more than the 63
    // that DNS allows between dots. A failed lookup gives the same code as a refused connect.
    manager_.F_Connect(std::string(70, 'a') + ".invalid", 80);
    EXPECT_THAT(NextEvents(), ElementsAre("SocketError 10061"));
    EXPECT_FALSE(manager_.F_Send(1));
    EXPECT_THAT(NextEvents(), ElementsAre("SocketError 10051"));

    Connect(server_);
    Connect(server_);  // while the first one is under way, or just through
    Visitor visitor = server_.Accept();
    // If the first connect is still under way, the second is turned down with 10051; if it is
    // through, the second one replaces it, as it does further below.
    EXPECT_THAT(NextEvents(), testing::AnyOf(ElementsAre("SocketError 10051"), ElementsAre("SocketConnect")));
    manager_.F_Close(false);
    // Nobody accepts this one or the next. The system completes the handshake for visitors that
    // wait in the server's queue, so the client counts as connected all the same.
    Connect(server_);
    EXPECT_THAT(NextEvents(), ElementsAre("SocketConnect"));
    Connect(server_);
    EXPECT_THAT(NextEvents(), ElementsAre("SocketConnect"));
    // The connection itself still stands; the missing network alone makes the send fail.
    engine::Device::Pretend("hasNetwork", false);
    EXPECT_FALSE(manager_.F_Send(1));
    EXPECT_THAT(NextEvents(), ElementsAre("SocketError 10051"));
}

/// More visitors than the server lets wait: the last one gets no answer.
std::vector<std::unique_ptr<SocketConnection>> Queue(const char* host, const GameServer& busy) {
    std::vector<std::unique_ptr<SocketConnection>> queue;
    do {
        // How many may wait is up to the system, so the loop tries until one gets stuck and gives
        // up at 50.
        if (queue.size() == 50) throw std::runtime_error("the server lets everybody wait");
        queue.push_back(std::make_unique<SocketConnection>(true));
        queue.back()->F_Connect(host, busy.Port(), false, false);
        // Time enough for a connect within one machine. Whoever is still connecting after it found
        // the queue full.
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    } while (!queue.back()->IsConnecting());
    // The caller has to keep all of them: they hold the places that leave the last one, and
    // whoever comes later, without an answer.
    return queue;
}

TEST_F(SocketTest, ASilentAddressOfAServerGivesWayToTheNext) {
    const std::vector<int> families = FamiliesOfLocalhost();
    // The test needs a first address that can be silent and a later one of the other family that
    // answers.
    if (families.empty() || families[0] != AF_INET6 || std::ranges::count(families, AF_INET) == 0)
        GTEST_SKIP() << "localhost has one family here";
    std::optional<GameServer> silent, other;
    while (!other) try {
            silent.emplace(AF_INET6, 0);
            // Both servers need the same port, as the client gets one port for all the addresses
            // of a name. If it is taken here, the loop starts over with a new one.
            other.emplace(AF_INET, 64, silent->Port());
        } catch (const std::runtime_error&) {  // somebody has that port
            // An empty silent means that the first server itself couldn't be made. Trying again
            // might go on for ever, so the test ends.
            ASSERT_TRUE(silent);
        }
    const auto queue = Queue("::1", *silent);
    manager_.F_Connect("localhost", silent->Port());
    const Visitor visitor = other->Accept();
    EXPECT_THAT(NextEvents(), ElementsAre("SocketConnect"));
}

TEST_F(SocketTest, ClosingWhileItConnectsLeavesNothing) {
    const GameServer busy(AF_INET, 0);
    const auto queue = Queue("127.0.0.1", busy);
    auto start = std::chrono::steady_clock::now();
    // The last one in the queue is still connecting, and its server won't answer. Closing has to
    // break that off and not sit it out.
    queue.back()->F_Close(false);
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(10)) << "it waits for the server";
    // A late event of the connection that was broken off would come out in this frame.
    queue.back()->SingletonUpdate();
    EXPECT_FALSE(queue.back()->IsConnecting() || queue.back()->IsConnected());
    EXPECT_THAT(events_, IsEmpty());
}

TEST_F(SocketTest, AFloodWaitsForTheScriptsAndRequestsStillGoOut) {
    constexpr int kCount = 200'000;
    Connect(server_);
    Visitor visitor = server_.Accept();
    EXPECT_THAT(NextEvents(), ElementsAre("SocketConnect"));
    std::thread flood([&visitor] {
        core::Bytes block;
        for (int i = 0; i < kCount; ++i) {
            core::Bytes frame = Number(i);
            block.insert(block.end(), frame.begin(), frame.end());
            // Blocks of about 10,000 bytes save a call for each frame. The last number sends what
            // is left, however small.
            if (block.size() > 10'000 || i == kCount - 1) visitor.Say(std::exchange(block, {}));
        }
    });
    // No frame runs meanwhile, so what arrives piles up. The request below must get out even so.
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    EXPECT_TRUE(manager_.F_Send(7));
    EXPECT_EQ(visitor.Hear(4).size(), 4u);
    EXPECT_TRUE(RunUntil([this] { return numbers_.size() >= kCount; }));
    // Joining has to wait until the frames above have run: with nobody taking the messages, the
    // flood can hang in Say and would never end.
    flood.join();
    std::vector<int> wanted(kCount);
    for (int i = 0; i < kCount; ++i) wanted[static_cast<std::size_t>(i)] = i;
    EXPECT_EQ(numbers_, wanted);
    // Each message brings two ints, its id and its number, so one call may hand over 1501 messages
    // at most.
    EXPECT_LE(largestBatch_, 3002);
}

TEST_F(SocketTest, FailingScriptsLoseNothingAndStopNothing) {
    int failures = 0;
    scripts_.onMessages = [&](MessageData& data) {
        // The first three calls fail with the data untouched, so the same message has to be
        // offered again until it is taken.
        if (++failures <= 3) throw engine::Error("the scripts' tables aren't there yet");
        Receive(data);
        // Marks the data as taken. Since the error comes after it, the numbers must not be
        // delivered a second time.
        data.Reset();
        throw engine::Error("a script failed");
    };
    Connect(server_);
    Visitor visitor = server_.Accept();
    visitor.Say(Number(1));
    EXPECT_THAT(NextEvents(), ElementsAre("SocketConnect"));
    visitor.Say(Number(2));
    EXPECT_TRUE(RunUntil([this] { return numbers_.size() >= 2; }));
    EXPECT_THAT(numbers_, ElementsAre(1, 2));
}

TEST_F(SocketTest, FiltersMessagesUntilTheServerEndsIt) {
    std::vector<int> ids;
    scripts_.onMessages = [&ids](MessageData& data) {
        // Each message has four lengths, the first of which counts its ints, with the id in front.
        // Message 5 has two, so if it stands at 0 the next id is at 2.
        for (std::size_t i = 0, at = 0; i < data.TypeDataLengths.size(); i += 4) {
            ids.push_back(data.IntValues[at]);
            at += static_cast<std::size_t>(data.TypeDataLengths[i]);
        }
    };
    // The round brackets make a list of one element, the 5, and not of 1 and 5.
    SocketBridge::setReadMsg(std::make_shared<std::vector<int>>(1, 5));
    Connect(server_);
    Visitor visitor = server_.Accept();
    // The first 7 is filtered out. -1107 gets through and ends the filter, so the last 7 arrives
    // too: four ids out of five messages.
    for (int id : {5, 7, 5, -1107, 7}) visitor.Say(MakeFrame(id, Hex("02")));
    EXPECT_TRUE(RunUntil([&ids] { return ids.size() >= 4; }));
    EXPECT_THAT(ids, ElementsAre(5, 5, -1107, 7));
}

TEST_F(SocketTest, TheServersTableIsUsedAndItsLoginFollows) {
    // [{"mid":9,"attr":[{"name":"","type":-6}]}], as gzip packs it.
    core::Bytes content =
        Hex("1F8B08000000000002038BAE56CACD4C51B2B2D4514A2C292952B28AAE56CA4BCC4D55B25252D2512AA92C00B274CD6A"
            "636B630137B176A92A000000");
    // A greeting is the version, the size of the packed table and its bytes.
    ByteBuffer body(false, true);
    body.WriteBigString("v1");
    body.WriteInt(static_cast<int>(content.size()));
    body.WriteBytes(content);
    std::string logins;
    scripts_.onLogin = [&logins] {
        logins += ProtoBridge::ReadBigString().value();  // of the message that is being handled
        // The error must not keep the new table from being used, nor the second greeting from
        // being handled.
        throw engine::Error("a script failed");
    };
    Connect(server_);
    Visitor visitor = server_.Accept();
    visitor.Say(MakeFrame(MessageVersion::kId, body.Bytes()));
    visitor.Say(MakeFrame(MessageVersion::kId, body.Bytes()));
    EXPECT_TRUE(RunUntil([&logins] { return logins.size() >= 4; }));
    EXPECT_EQ(logins, "v1v1");
    // The fixture's table doesn't know message 9, so its number can only be read with the table
    // from the greeting. 54 is 84, half of which is 42.
    visitor.Say(MakeFrame(9, Hex("54")));
    EXPECT_TRUE(RunUntil([this] { return !numbers_.empty(); }));
    EXPECT_THAT(numbers_, ElementsAre(42));
}

TEST_F(SocketTest, AServerThatGreetsAndHangsUpIsLostOnce) {
    ByteBuffer body(false, true);
    body.WriteBigString("v1");
    body.WriteInt(6);
    body.WriteBytes(Hex("1F8B0800FFFF"));  // a table that can't be unpacked doesn't keep the login
    int logins = 0;
    scripts_.onLogin = [&] { ++logins, manager_.F_Send(1); };
    Connect(server_);
    {
        Visitor visitor = server_.Accept();
        visitor.Say(MakeFrame(MessageVersion::kId, body.Bytes()));
    }
    // Lets the greeting and the hang-up both arrive before the first frame, so the login handler
    // sends its request into a connection that is already lost.
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
    EXPECT_TRUE(RunUntil([this] { return events_.size() > 1; }));
    // Some more frames, in case the loss is reported again, once for the hang-up and once for the
    // failed request.
    for (int i = 0; i < 20; ++i)
        manager_.SingletonUpdate(0, 0), std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_EQ(logins, 1);
    // The second code is that of the request, where a busy machine learns of the end only then.
    EXPECT_THAT(events_, ElementsAre("SocketConnect", AnyOf("SocketError 10101", "SocketError 10051")));
}

TEST_F(SocketTest, AServerWithoutAGreetingIsGivenUp) {
    // A static that holds for all connections, so the last line puts it back.
    SocketConnection::s_greetingLimit = std::chrono::milliseconds(200);
    Connect(server_);
    Visitor visitor = server_.Accept();
    EXPECT_THAT(NextEvents(), ElementsAre("SocketConnect"));
    EXPECT_THAT(NextEvents(), ElementsAre("SocketError 10060"));

    Connect(server_);
    Visitor second = server_.Accept();
    second.Say(Number(1));
    EXPECT_THAT(NextEvents(), ElementsAre("SocketConnect"));
    // Longer than the limit of 200, but the limit is only for the first message, and that has
    // come.
    std::this_thread::sleep_for(std::chrono::milliseconds(300));
    manager_.SingletonUpdate(0, 0);
    EXPECT_TRUE(manager_.F_ConnectState());
    manager_.F_Close(false);

    SocketConnection::s_greetingLimit = std::chrono::milliseconds(2000);
    Connect(server_);
    Visitor slow = server_.Accept();
    // Five bytes with 600 ms after each take 3000 ms, more than the limit of 2000. The connection
    // lives because each piece that comes starts the wait anew.
    for (std::uint8_t byte : Number(1)) {
        slow.Say({&byte, 1});
        std::this_thread::sleep_for(std::chrono::milliseconds(600));
    }
    manager_.SingletonUpdate(0, 0);
    EXPECT_TRUE(manager_.F_ConnectState()) << "over a slow line it comes in pieces";
    SocketConnection::s_greetingLimit = std::chrono::milliseconds(20'000);
}

TEST_F(SocketTest, SwitchesHoldFromTheFirstMessageOn) {
    std::string text;
    // Has to be on before the first message is read; the text then comes in StringBuffer. The
    // fixture turns it off again.
    client::BuildConfig::UseProtoStringByteBuff = true;
    scripts_.onMessages = [&text](MessageData& data) { text += data.StringBuffer; };
    Connect(server_);
    Visitor visitor = server_.Accept();
    visitor.Say(MakeFrame(6, Hex("04 41 42")));
    EXPECT_TRUE(RunUntil([&text] { return !text.empty(); }));
    EXPECT_EQ(text, "AB");
}

// Counts "." and ".." too, and in /proc/self/fd the descriptor that reads the folder. They are in
// every count, so comparing two counts is still right.
int CountEntries(const char* folder) {
    DIR* entries = opendir(folder);
    int count = 0;
    while (readdir(entries)) ++count;
    closedir(entries);
    return count;
}

TEST_F(SocketTest, HundredsOfReconnectsLeaveNothing) {
    constexpr int kAtOnce = 50;  // they would take long one after the other
    engine::Log::SetEnabled(false);
    Connect(server_);  // opens the log file too
    server_.Accept();
    manager_.F_Close(false);
    std::vector<std::unique_ptr<SocketConnection>> connections;
    while (connections.size() < kAtOnce) connections.push_back(std::make_unique<SocketConnection>(true));
    // Taken after a first connect and with all the connections made, so that what is opened once
    // and kept doesn't look like a leak.
    int descriptors = CountEntries("/proc/self/fd"), threads = CountEntries("/proc/self/task");
    for (int round = 0; round < 400 / kAtOnce; ++round) {
        for (auto& connection : connections) connection->F_Connect("127.0.0.1", server_.Port(), false, false);
        std::vector<Visitor> visitors;
        while (visitors.size() < kAtOnce) visitors.push_back(server_.Accept());
        // Half of the 8 rounds end with the client closing, the other half with the server's
        // reset, as the two clean up in different ways.
        bool endsHere = round % 2 == 0;
        if (endsHere)
            for (auto& connection : connections) connection->F_Close(false);
        for (Visitor& visitor : visitors) visitor.Reset();
        if (endsHere) continue;
        ASSERT_TRUE(RunUntil([&] {
            // These connections don't belong to the manager, so its frames in RunUntil don't reach
            // them.
            for (auto& connection : connections) connection->SingletonUpdate();
            return std::ranges::count_if(events_, [](const auto& e) { return e != "SocketConnect"; }) >= kAtOnce;
        }));
        events_.clear();
    }
    // A thread that asked for the host may still be on its way out.
    EXPECT_TRUE(core::Until([&] { return CountEntries("/proc/self/task") <= threads; }));
    EXPECT_EQ(CountEntries("/proc/self/fd"), descriptors);
    engine::Log::SetEnabled(true);
}

TEST_F(SocketTest, AVisitToAnotherServerMayEndInItsOwnEvent) {
    GameServer elsewhere;
    Connect(server_);
    Visitor home = server_.Accept();
    EXPECT_THAT(NextEvents(), ElementsAre("SocketConnect"));
    // The second false picks the cross-server connection, which is closed here while its own
    // connect event is being raised.
    onEvent_ = [this] { manager_.F_Close(false, false); };
    Connect(elsewhere, false);
    EXPECT_THAT(NextEvents(), ElementsAre("CrossServerConnect"));
    onEvent_ = nullptr;
    manager_.ResetWriteProtoStreamBuffer();
    EXPECT_TRUE(manager_.F_Send(7, false));
    EXPECT_EQ(home.Hear(4).size(), 4u) << "it goes to the main server again";
    manager_.F_Close(false);

    Connect(server_);
    // Waits without running frames: the connection stands, but its event is still to come when it
    // is closed.
    ASSERT_TRUE(core::Until([this] { return manager_.F_ConnectState(); }));
    manager_.F_Close(false);
    manager_.SingletonUpdate(0, 0);
    EXPECT_THAT(events_, IsEmpty()) << "nobody hears of a connection that is closed already";
}

TEST_F(SocketTest, LastWordsArriveOnBothSides) {
    // Closing right after sending is a race that may go well by luck, hence the repeats.
    for (int i = 0; i < 20; ++i) {
        Connect(server_);
        Visitor visitor = server_.Accept();
        EXPECT_THAT(NextEvents(), ElementsAre("SocketConnect"));
        manager_.ResetWriteProtoStreamBuffer();
        EXPECT_TRUE(manager_.F_Send(7));
        manager_.F_Close(false);
        ASSERT_EQ(visitor.Hear(4).size(), 4u) << i;
    }

    Connect(server_);
    Visitor visitor = server_.Accept();
    EXPECT_THAT(NextEvents(), ElementsAre("SocketConnect"));
    scripts_.onMessages = [&](MessageData& data) {
        Receive(data);
        if (numbers_.size() > 1) return;
        visitor.Say(Number(2));
        visitor.HangUp();
        // Keeps the script busy until the 2 and the hang-up are both there, so the next frames
        // find a message and a loss together. The message has to come first.
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    };
    std::size_t heard = 0;
    onEvent_ = [&] { heard = numbers_.size(); };
    visitor.Say(Number(1));
    EXPECT_THAT(NextEvents(), ElementsAre("SocketError 10101"));
    EXPECT_EQ(heard, 2u) << "why it hung up comes before the event";
    // It writes to a local variable that is gone when the fixture is taken down.
    onEvent_ = nullptr;
}

TEST_F(SocketTest, AConnectionThatIsGoneWhenItIsClosedIsTold) {
    std::atomic<bool> isHeldBack = false;
    // The function turns down the message it is offered by returning false, so the line holds it
    // back and stops reading. The flag tells the test when that point is reached.
    auto line = std::make_unique<ServerLine>("127.0.0.1", server_.Port(), [&](auto) { return !(isHeldBack = true); });
    Visitor visitor = server_.Accept();
    visitor.Say(Number(1));
    ASSERT_TRUE(core::Until([&] { return isHeldBack.load(); }));
    visitor.Reset();  // which it can't notice now
    core::LogLines log;
    line.reset();
    EXPECT_THAT(log.Take(), ElementsAre(testing::HasSubstr("关闭socket出错")));
}

TEST_F(SocketTest, ALongMessageGoesOutInPieces) {
    Connect(server_);
    Visitor visitor = server_.Accept();
    EXPECT_THAT(NextEvents(), ElementsAre("SocketConnect"));
    manager_.ResetWriteProtoStreamBuffer();
    // Far more than a socket takes in one go, so the rest has to wait for room.
    NetShared::WriteBuffer.WriteBytes(core::Bytes(8'000'000, 7));
    core::Bytes wanted = MakeFrame(7, NetShared::WriteBuffer.Bytes());
    EXPECT_TRUE(manager_.F_Send(7));
    // The buffer is emptied and used again while the long message may still be on its way, so the
    // line must not depend on it any more.
    manager_.ResetWriteProtoStreamBuffer();
    EXPECT_TRUE(manager_.F_Send(9));
    for (std::uint8_t byte : MakeFrame(9, {})) wanted.push_back(byte);
    // The server doesn't read yet, so the way to it fills up and the sending gets stuck halfway.
    // The 9 must then follow the long message and not break into it.
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    EXPECT_TRUE(visitor.Hear(wanted.size()) == wanted);
}

}  // namespace
}  // namespace net
