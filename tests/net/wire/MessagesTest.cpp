#include <gmock/gmock.h>

#include "core/service/Provided.h"
#include "engine/log/Error.h"
#include "net/wire/FrameReader.h"
#include "net/wire/Hex.h"
#include "net/wire/MessageRegistry.h"
#include "net/wire/MessageSender.h"
#include "net/wire/Messages.h"
#include "net/wire/ProtoStream.h"

namespace net {
namespace {

using testing::ElementsAre;
using testing::ElementsAreArray;

using IntMap = std::map<std::int32_t, std::int32_t>;

template <class Write>
void ExpectWritten(Write write, const char* bytes) {
    NetShared::WriteBuffer.Reset();
    ProtoStream stream;
    write(stream);
    EXPECT_THAT(NetShared::WriteBuffer.Bytes(), ElementsAreArray(Hex(bytes)));
}

/// Reads with a stream over the bytes, and expects that all of them are taken.
template <class Read>
auto From(const char* bytes, Read read) {
    core::Bytes body = Hex(bytes);
    ByteReader reader(body);
    ProtoStream stream(reader);
    auto result = read(stream);
    EXPECT_EQ(reader.Remaining(), 0) << bytes;
    return result;
}

IntMap ReadIntMap(ProtoStream& stream) {
    IntMap map = {{1, 1}};
    stream.ReadMap(map);
    return map;
}

class MessagesTest : public testing::Test {
protected:
    void SetUp() override { MessageRegistry::Instance->RegisterType<IdMessage>(IdMessage::kId); }
    void TearDown() override { MessageRegistry::Instance->Unregister(IdMessage::kId); }
};

TEST_F(MessagesTest, WritesCollections) {
    IntMap empty, one = {{5, 7}};
    std::map<std::string, std::string> texts = {{"a", "b"}};
    ExpectWritten([](ProtoStream& s) { s.WriteMap<int, int>(nullptr); }, "FF FF");
    ExpectWritten([&](ProtoStream& s) { s.WriteMap(&empty); }, "FF DF 00");
    ExpectWritten([&](ProtoStream& s) { s.WriteMap(&one); }, "FF DF 02 03 FF FA FF FA 0A 0E");
    ExpectWritten([&](ProtoStream& s) { s.WriteMap(&texts); }, "FF DF 02 03 FF EE FF EE 02 61 02 62");
    ExpectWritten([](ProtoStream& s) { s.WriteTypedList(std::vector<core::LongValue>()); }, "FF FF");
    ExpectWritten([](ProtoStream& s) { s.WriteTypedList(std::vector{core::LongValue(1)}); }, "FF E8 02 01 FF F1 02");
    ExpectWritten([](ProtoStream& s) { s.WriteArray(std::vector<std::uint8_t>{}); }, "00");

    auto message = std::make_shared<IdMessage>();
    message->id = 3;
    std::vector<std::shared_ptr<IdMessage>> messages = {message, nullptr};
    ExpectWritten([&](ProtoStream& s) { s.WriteArray(messages); }, "04 FB 8B 06 FF FF");
    ExpectWritten([&](ProtoStream& s) { s.WriteTypedList(messages); }, "FF E8 04 00 FB 8B 06 FF FF");
    messages.pop_back();
    ExpectWritten([&](ProtoStream& s) { s.WriteTypedList(messages); }, "FF E8 02 01 FB 8B 06");
}

TEST_F(MessagesTest, ReadsCollections) {
    auto ints = [](ProtoStream& s) { return s.ReadTypedList<std::int32_t>(); };
    EXPECT_EQ(From("FF FF", ints), std::nullopt);
    EXPECT_EQ(From("FF E8 00", ints), std::vector<std::int32_t>());
    EXPECT_EQ(From("FF E8 04 01 FF FA 02 04", ints), (std::vector<std::int32_t>{1, 2}));
    EXPECT_THAT(From("01", [](ProtoStream& s) { return s.ReadList<std::int32_t>(); }), ElementsAre());

    EXPECT_EQ(From("FF FF", ReadIntMap), (IntMap{{1, 1}}));
    EXPECT_EQ(From("FF DF 04 03 FF FA FF FA 0A 0E 0A 10", ReadIntMap), (IntMap{{1, 1}, {5, 8}}));
    EXPECT_EQ(From("FF DF 02 00 FF FA 0A FF FA 0E", ReadIntMap), (IntMap{{1, 1}, {5, 7}}));

    auto messages = [](ProtoStream& s) {
        std::map<std::string, std::shared_ptr<IdMessage>> map;
        s.ReadMap(map);
        return map;
    };
    auto map = From("FF DF 04 01 FF EE 02 61 FB 8B 06 02 62 F9 B5", messages);
    EXPECT_EQ(map.at("a")->id, 3);
    EXPECT_EQ(map.at("b"), nullptr);
    auto list = From("FF E8 04 00 FB 8B 06 FB 8B 08",
                     [](ProtoStream& s) { return s.ReadTypedList<std::shared_ptr<NetMessage>>().value(); });
    EXPECT_EQ(dynamic_cast<IdMessage&>(*list.at(1)).id, 4);

    EXPECT_TRUE(From("02", [](ProtoStream& s) {
        bool value;
        s.Read(value);
        return value;
    }));
}

TEST_F(MessagesTest, GivesUpWhereTheRestWouldBeOutOfStep) {
    struct Case {
        const char* bytes;
        const char* reason;
        std::function<void(ProtoStream&)> read;
    };
    auto array = [](ProtoStream& s) { s.ReadArray<std::string>(); };
    auto message = [](ProtoStream& s) {
        std::shared_ptr<NetMessage> nested;
        s.Read(nested);
    };
    const Case cases[] = {
        {"01", "-1 expected", array},
        {"FE FF FF FF 0F 00", "2147483647 expected", array},
        {"02 0A 61", "longer than its message", array},
        {"00 07", "Message7没有注册，导致无法读取", message},
        {"FF DF C2 9A 0C 03 FF FA FF FA", "长度超过限制，两端协议有可能不匹配，消息-6被忽略", ReadIntMap},
    };
    for (const Case& broken : cases) {
        core::Bytes body = Hex(broken.bytes);
        ByteReader reader(body);
        ProtoStream stream(reader);
        try {
            broken.read(stream);
            ADD_FAILURE() << broken.bytes;
        } catch (const engine::DataError& error) {
            EXPECT_THAT(error.what(), testing::HasSubstr(broken.reason));
        }
    }
}

TEST_F(MessagesTest, SendHandsTheBodyOver) {
    struct Line : MessageSender {
        bool Send(int id) override { return sentId = id, true; }
        int sentId = 0;
        core::Provided<MessageSender> provided{*this};
    } line;
    NetShared::WriteBuffer.WriteInt(99);  // left by someone
    ChatMessage message;
    message.requestTag = 1;
    message.durationSeconds = 2;
    message.voiceUrl = "u";
    message.requestId = {0, 1};
    message.requestExtra = -1;
    message.Send();
    EXPECT_EQ(line.sentId, -2113);
    EXPECT_THAT(NetShared::WriteBuffer.Bytes(), ElementsAreArray(Hex("02 04 02 75 00 80 80 80 80 20 01")));

    ChatMessage read;
    ProtoStream stream(NetShared::WriteBuffer);
    read.Read(stream);
    EXPECT_EQ(read.voiceUrl, "u");
    EXPECT_EQ(read.requestId, core::LongValue(0, 1));
    EXPECT_EQ(read.requestExtra, -1);
}

TEST(MessageRegistry, FirstRegistrationWins) {
    MessageRegistry registry;
    std::string calls;
    registry.Register<ChatMessage>(5, [&calls](NetMessage&) { calls += "first "; });
    registry.Register<IdMessage>(5, [&calls](NetMessage&) { calls += "second "; });
    registry.RegisterType<ChatMessage>(7);
    registry.Register<IdMessage>(7, [&calls](NetMessage&) { calls += "third "; });
    std::unique_ptr<NetMessage> message = registry.CreateMessage(7);
    EXPECT_TRUE(dynamic_cast<ChatMessage*>(message.get()));
    registry.Dispatch(5, *message);
    registry.Dispatch(7, *message);
    registry.Dispatch(8, *message);
    EXPECT_EQ(calls, "first third ");
    registry.Unregister(5);
    EXPECT_FALSE(registry.IsRegistered(5));
    EXPECT_EQ(registry.CreateMessage(5), nullptr);
}

TEST(FrameReader, TakesWhatFitsIntoAHead) {
    for (const std::size_t size : {std::size_t{0}, std::size_t{20} << 20}) {
        const core::Bytes frame = MakeFrame(5, core::Bytes(size, 7));
        FrameReader frames;
        for (std::size_t sent = 0; sent < frame.size();) {
            const std::span<std::uint8_t> space = frames.Space();
            const std::size_t count = std::min(space.size(), frame.size() - sent);
            std::copy_n(frame.begin() + static_cast<std::ptrdiff_t>(sent), count, space.begin());
            frames.Add(count);
            sent += count;
        }
        const auto content = frames.Next();
        ASSERT_TRUE(content);
        EXPECT_EQ(content->size(), size + 3);
    }
}

TEST(FrameReader, TakesAFrameWithItsLastByte) {
    core::Bytes stream;
    for (int size : {0, 1, 2})
        for (std::uint8_t byte : MakeFrame(5, core::Bytes(static_cast<std::size_t>(size), 7))) stream.push_back(byte);
    FrameReader frames;
    std::vector<int> ends;
    for (int i = 0; i < std::ssize(stream); ++i) {
        frames.Space()[0] = stream[static_cast<std::size_t>(i)];
        frames.Add(1);
        for (; frames.Next(); frames.Drop()) ends.push_back(i + 1);
    }
    EXPECT_THAT(ends, ElementsAre(4, 9, 15));
}

}  // namespace
}  // namespace net
