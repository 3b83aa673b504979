#include <gmock/gmock.h>

#include "core/parallel/Waiting.h"
#include "engine/log/Error.h"
#include "net/wire/Hex.h"
#include "net/wire/MessageInbox.h"
#include "net/wire/MessageParser.h"
#include "net/wire/MessageRegistry.h"
#include "net/wire/Messages.h"
#include "net/wire/NetShared.h"
#include "net/wire/ThreadedMessageParser.h"

namespace net {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// One field each. 1 holds an int and may lie in others, 2 holds itself, 3 has no fields.
std::shared_ptr<const PoolFirstTypeCC> Table() {
    auto field = [](int type, int kt = 0, int vt = 0) { return PoolFirstTypeCCAttrEx{"", type, kt, vt}; };
    return std::make_shared<PoolFirstTypeCC>(std::vector<PoolFirstTypeCCAttr>{
        {1, {field(-6)}},
        {2, {field(2)}},
        {3, {}},
        {9, {field(-6), field(-18)}},
        {10, {field(-2), field(-3), field(-4), field(-5), field(-7), field(-9), field(-8)}},
        {20, {field(-10, 0, -6)}},
        {21, {field(-10, 0, 1)}},
        {22, {field(-11, 0, -18)}},
        {23, {field(-11, 0, 1)}},
        {24, {field(-12, -6, -18)}},
        {25, {field(-12, -18, 1)}},
        {30, {field(1), field(-6)}},
    });
}

std::unique_ptr<ReceivedMessage> Parse(int id, const char* body, MessageData& values) {
    core::Bytes bytes = Hex(body);
    ByteReader reader(bytes);
    return MessageParser::Parse(reader, id, Table().get(), values);
}

TEST(MessageParser, WalksTheFieldsOfAMessage) {
    struct Case {
        int id;
        const char* body;
        std::vector<int> ints;  ///< behind the id
        std::vector<std::string> strings;
    };
    const Case cases[] = {
        {9, "05 04 41 42", {-3}, {"AB"}},
        {8, "05 04 41 42", {}, {}},  // not in the table
        {20, "04 02 04", {2, 1, 2}, {}},
        {20, "00", {0}, {}},
        {21, "04 00 01 0A FF FF", {2, 1, 5, -1}, {}},
        {22, "FF FF", {-1}, {}},
        {22, "FF E8 00", {-24, 0}, {}},
        {22, "FF E8 04 01 FF EE 02 61 00", {-24, 2, 1, -18}, {"a", ""}},
        {23, "FF E8 04 01 00 01 0A 0C", {-24, 2, 1, 1, 5, 6}, {}},
        {23, "FF E8 04 00 00 01 0A 00 01 0C", {-24, 2, 0, 1, 5, 1, 6}, {}},
        {23, "FF E8 C0 B8 02 01 00 03", {-24, 20000, 1, 3}, {}},  // none of them takes a byte
        {24, "FF FF", {-1}, {}},
        {24, "FF DF 02 03 FF FA FF EE 02 02 61", {-33, 1, 3, -6, -18, 1}, {"a"}},
        {24, "FF DF 02 00 FF FA 02 FF EE 02 61", {-33, 1, 0, -6, 1, -18}, {"a"}},
        {25,
         "FF DF 06 01 FF EE 02 61 00 01 0A 02 62 F9 B5 02 63 FF FF",
         {-33, 3, 1, -18, 1, 5, -1611, -1},
         {"a", "b", "c"}},
        {30, "FF FF 0A", {-1, 5}, {}},
        {30, "00 01 0A 0C", {1, 5, 6}, {}},
    };
    for (const Case& message : cases) {
        MessageData values;
        EXPECT_EQ(Parse(message.id, message.body, values), nullptr);
        std::vector<int> ints = message.ints;
        ints.insert(ints.begin(), message.id);
        EXPECT_EQ(values.IntValues, ints) << message.id << ": " << message.body;
        EXPECT_EQ(values.StringValues, message.strings) << message.id << ": " << message.body;
        EXPECT_THAT(values.TypeDataLengths, ElementsAre(ints.size(), 0, message.strings.size(), 0));
    }
}

TEST(MessageParser, PutsEachKindWhereTheSwitchesSay) {
    const char* body = "01 FF FF FE 01 80 80 80 80 20 3F C0 00 00";
    MessageData values;
    Parse(10, body, values);
    Parse(9, "02 04 41 42", values);
    EXPECT_THAT(values.IntValues, ElementsAre(10, 1, 255, -2, 9, 1));
    EXPECT_THAT(values.UIntValues, ElementsAre(0xFFFFFFFF, 0xFFFFFFFF, 1, 0));
    EXPECT_THAT(values.FloatValues, ElementsAre(1.5f));
    EXPECT_THAT(values.TypeDataLengths, ElementsAre(4, 1, 0, 4, 2, 0, 1, 0));

    MessageData whole;
    whole.UseLongByte = whole.UseProtoStringByteBuff = true;
    Parse(10, body, whole);
    Parse(9, "02 04 41 42", whole);
    Parse(9, "02 02 43", whole);
    EXPECT_THAT(whole.LongValues, ElementsAre(-1, std::int64_t{1} << 32));
    EXPECT_EQ(whole.StringBuffer, "ABC");
    EXPECT_THAT(whole.StringSpans, ElementsAre(0, 2, 2, 1));
    EXPECT_THAT(whole.TypeDataLengths, ElementsAre(4, 1, 0, 2, 2, 0, 1, 0, 2, 0, 1, 0));
    EXPECT_THAT(whole.StringValues, IsEmpty());
}

TEST(MessageParser, RefusesWhatCanNotBeTrue) {
    std::string endless;
    for (int i = 0; i < 1000; ++i) endless += "00 02 ";
    const std::tuple<int, std::string, const char*> cases[] = {
        {9, "05", ""},
        {9, "05 04 41", "2 expected"},
        {9, "05 03", "-2 expected"},
        {10, "01 FF FF", "2 expected"},
        {20, "01", "a count of -1"},
        {20, "C2 B8 02 00", "数组长度超过20000,检查下是不是协议不匹配了 正在解析 20"},
        {2, endless, "too deeply"},
    };
    for (const auto& [id, body, reason] : cases) {
        MessageData values;
        try {
            Parse(id, body.c_str(), values);
            ADD_FAILURE() << id << ": " << body;
        } catch (const engine::Error& error) {
            EXPECT_THAT(error.what(), HasSubstr(reason));
        }
    }
}

TEST(PoolFirstTypeCC, ReadsTheServersText) {
    std::shared_ptr<const PoolFirstTypeCC> table = PoolFirstTypeCC::FromJson(
        R"({"poolFirstTypeCCAttrs":[{"mid":5,"attr":[]},{"mid":5,"attr":[{"name":"","type":-12,"kt":-6,"vt":-18}]}]})");
    ASSERT_TRUE(table && table->Find(5));
    ASSERT_EQ(table->Find(5)->size(), 1u);
    const PoolFirstTypeCCAttrEx& field = table->Find(5)->front();
    EXPECT_THAT((std::array{field.type, field.kt, field.vt}), ElementsAre(-12, -6, -18));
    EXPECT_TRUE(PoolFirstTypeCC::FromJson(R"({"poolFirstTypeCCAttrs":[]})"));
    EXPECT_TRUE(PoolFirstTypeCC::FromJson(
        R"({"poolFirstTypeCCAttrs":[{"mid":5,"attr":[{"name":null,"type":-6,"kt":null,"vt":null}]}]})"));
    for (const char* text :
         {"", "[]", R"({"mid":5})", R"({"poolFirstTypeCCAttrs":[5]})", R"({"poolFirstTypeCCAttrs":[{"mid":"five"}]})"})
        EXPECT_EQ(PoolFirstTypeCC::FromJson(text), nullptr) << text;
}

TEST(MessageInbox, HoldsBackAtItsLimitAndKeepsBatchesPure) {
    MessageInbox inbox;
    auto message = [&inbox](int id, int count) {
        MessageData values;
        inbox.CopySwitches(values);
        for (int i = 0; i < count; ++i) values.AddInt(id);
        values.AddString(std::to_string(id));
        values.EndMessage();
        return values;
    };
    MessageData one = message(1, 2000), two = message(2, 1001), three = message(3, 1), batch;
    EXPECT_TRUE(inbox.Add(one));
    EXPECT_TRUE(inbox.Add(two));
    EXPECT_FALSE(inbox.Add(three));
    EXPECT_EQ(three.IntCount(), 1);
    inbox.Take(batch);
    EXPECT_EQ(batch.IntCount(), 3001);
    EXPECT_THAT(batch.StringValues, ElementsAre("1", "2"));
    EXPECT_THAT(batch.TypeDataLengths, ElementsAre(2000, 0, 1, 0, 1001, 0, 1, 0));

    EXPECT_TRUE(inbox.Add(three));
    inbox.SetSwitches(true, true);
    MessageData four = message(4, 1), five = message(5, 1);
    EXPECT_FALSE(inbox.Add(four));
    batch.Reset();
    inbox.Take(batch);
    EXPECT_FALSE(batch.UseProtoStringByteBuff);
    batch.Reset();
    EXPECT_TRUE(inbox.Add(four));
    EXPECT_TRUE(inbox.Add(five));
    inbox.Take(batch);
    EXPECT_TRUE(batch.UseProtoStringByteBuff);
    EXPECT_THAT(batch.StringSpans, ElementsAre(0, 1, 1, 1));
    EXPECT_EQ(batch.StringBuffer, "45");
}

TEST(ThreadedMessageParser, DecodesFilesInTurnAndDropsABrokenOne) {
    MessageRegistry::Instance->RegisterType<IdMessage>(IdMessage::kId);
    MessageParser::SetTable(Table());
    ThreadedMessageParser::Enqueue(Hex("06 00 00 09 02 02 61  06 00 FB 8B 06  00 00 00 01 0A"), false, 1);
    ThreadedMessageParser::Enqueue(Hex("06 00 00 09 02 02 61  06 00 00"), false, 2);
    ThreadedMessageParser::Enqueue(Hex("06 00 00 00"), false, 3);
    ThreadedMessageParser::Enqueue(Hex("06 00 01 00 0C"), true, 4);

    HttpMessageData& batch = NetShared::HttpData;
    auto next = [&] {
        core::Until([&] { return batch.ready || (ThreadedMessageParser::SingletonUpdate(), false); });
        return batch.callbackId;
    };
    EXPECT_EQ(next(), 1);
    for (int i = 0; i < 20; ++i) {  // the next file waits until somebody has taken this one
        ThreadedMessageParser::SingletonUpdate();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_THAT(batch.values.IntValues, ElementsAre(9, 1, 1, 5));
    EXPECT_THAT(batch.values.StringValues, ElementsAre("a"));
    EXPECT_EQ(batch.messages.size(), 1u);
    batch.Reset();
    EXPECT_EQ(next(), 4);
    EXPECT_THAT(batch.values.IntValues, ElementsAre(1, 6));
    EXPECT_THAT(batch.values.TypeDataLengths, ElementsAre(2, 0, 0, 0));
    EXPECT_THAT(batch.messages, IsEmpty());
    ThreadedMessageParser::Stop();
    MessageParser::SetTable(nullptr);
    MessageRegistry::Instance->Unregister(IdMessage::kId);
}

}  // namespace
}  // namespace net
