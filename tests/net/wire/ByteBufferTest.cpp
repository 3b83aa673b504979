#include <functional>
#include <limits>

#include <gmock/gmock.h>

#include "core/log/Errors.h"
#include "net/wire/ByteBuffer.h"
#include "net/wire/Hex.h"

namespace net {
namespace {

using testing::ElementsAre;
using testing::ElementsAreArray;

constexpr bool kBig = false, kLittle = true, kPacked = true, kRaw = false;

TEST(ByteBuffer, WritesEachFormAndReadsItBack) {
    constexpr std::int64_t kMost = (std::int64_t{1} << 62) - 1;
    struct Case {
        bool littleEndian, packed;
        std::function<void(ByteBuffer&)> write;
        const char* bytes;
        std::function<bool(ByteBuffer&)> isSame;
    };
    auto anInt = [](bool little, bool packed, std::int32_t value, const char* bytes) {
        return Case{little, packed, [=](ByteBuffer& b) { b.WriteInt(value); }, bytes,
                    [=](ByteBuffer& b) { return b.ReadInt() == value; }};
    };
    auto aLong = [](bool little, bool packed, std::int64_t value, const char* bytes) {
        return Case{little, packed, [=](ByteBuffer& b) { b.WriteLong(value); }, bytes,
                    [=](ByteBuffer& b) { return b.ReadLong() == value; }};
    };
    auto words = [](bool little, bool packed, std::uint32_t low, std::uint32_t high, const char* bytes) {
        return Case{little, packed, [=](ByteBuffer& b) { b.WriteQelmarLong(low, high); }, bytes,
                    [=](ByteBuffer& b) { return b.ReadQelmarLong() == core::LongValue(low, high); }};
    };
    const Case cases[] = {
        anInt(kBig, kPacked, 0, "00"),
        anInt(kBig, kPacked, 1, "02"),
        anInt(kBig, kPacked, -1, "01"),
        anInt(kBig, kPacked, 300, "D8 04"),
        anInt(kLittle, kPacked, -300, "D7 04"),
        anInt(kBig, kPacked, 2147483647, "FE FF FF FF 0F"),
        anInt(kBig, kPacked, std::numeric_limits<std::int32_t>::min(), "FF FF FF FF 0F"),
        anInt(kBig, kRaw, 1, "00 00 00 01"),
        anInt(kLittle, kRaw, 1, "01 00 00 00"),
        aLong(kBig, kPacked, kMost, "FE FF FF FF FF FF FF FF 7F"),
        aLong(kBig, kRaw, 0x0102030405060708, "01 02 03 04 05 06 07 08"),
        aLong(kLittle, kRaw, 0x0102030405060708, "08 07 06 05 04 03 02 01"),
        words(kBig, kPacked, 0, 1, "80 80 80 80 20"),
        words(kBig, kPacked, 0xFFFFFFFF, 0x3FFFFF, "FE FF FF FF FF FF FF 3F"),  // 2^54 - 1: no double holds it
        words(kBig, kRaw, 0, 1, "00 00 00 01 00 00 00 00"),
        words(kLittle, kRaw, 2, 1, "01 00 00 00 02 00 00 00"),
        {kBig, kPacked, [](ByteBuffer& b) { b.WriteShort(-2); }, "FF FE",
         [](ByteBuffer& b) { return b.ReadShort() == -2; }},
        {kBig, kPacked, [](ByteBuffer& b) { b.WriteFloat(1.5f); }, "3F C0 00 00",
         [](ByteBuffer& b) { return b.ReadFloat() == 1.5f; }},
        {kLittle, kPacked, [](ByteBuffer& b) { b.WriteDouble(1.5); }, "00 00 00 00 00 00 F8 3F",
         [](ByteBuffer& b) { return b.ReadDouble() == 1.5; }},
        {kBig, kPacked, [](ByteBuffer& b) { b.WriteBigString(""); }, "00",
         [](ByteBuffer& b) { return b.ReadBigString() == ""; }},
        {kBig, kPacked, [](ByteBuffer& b) { b.WriteBigString("中"); }, "06 E4 B8 AD",
         [](ByteBuffer& b) { return b.ReadBigString() == "中"; }},
        {kBig, kPacked, [](ByteBuffer& b) { b.WriteBigStringAsc("a中é"); }, "06 61 3F 3F",
         [](ByteBuffer& b) { return b.ReadBigStringAsc() == "a??"; }},
        {kBig, kPacked, [](ByteBuffer& b) { b.WriteString("ab"); }, "00 02 61 62",
         [](ByteBuffer& b) { return b.ReadString() == "ab"; }},
    };
    for (const Case& wanted : cases) {
        ByteBuffer buffer(wanted.littleEndian, wanted.packed);
        wanted.write(buffer);
        EXPECT_THAT(buffer.Bytes(), ElementsAreArray(Hex(wanted.bytes)));
        EXPECT_TRUE(wanted.isSame(buffer)) << wanted.bytes;
        EXPECT_EQ(buffer.Remaining(), 0) << wanted.bytes;
    }
}

template <class T>
void ExpectList(const std::vector<T>& list, const char* bytes) {
    ByteBuffer buffer(kBig, kPacked);
    buffer.WriteList(list);
    EXPECT_THAT(buffer.Bytes(), ElementsAreArray(Hex(bytes)));
    std::vector<T> read;
    buffer.ReadList(read);
    EXPECT_EQ(read, list);
}

TEST(ByteBuffer, ListsHaveA16BitCount) {
    ExpectList<bool>({true, false}, "00 02 01 00");
    ExpectList<std::uint8_t>({5}, "00 01 05");
    ExpectList<std::int16_t>({-1}, "00 01 FF FF");
    ExpectList<std::uint32_t>({1}, "00 01 00 00 00 01");
    ExpectList<std::int32_t>({1}, "00 01 02");
    ExpectList<std::uint64_t>({1}, "00 01 02");
    ExpectList<std::string>({"a", ""}, "00 02 00 01 61 00 00");

    ByteBuffer buffer(kBig, kPacked);
    EXPECT_THROW(buffer.WriteString(std::string(65536, 'x')), engine::ArgumentError);
    EXPECT_THROW(buffer.WriteList(std::vector<std::uint8_t>(65536)), engine::ArgumentError);
    EXPECT_EQ(buffer.Length(), 0);
}

TEST(ByteBuffer, ReadsNothingThatIsNotThere) {
    core::Bytes three = Hex("00 00 01");
    ByteReader raw(three, kBig, kRaw);
    EXPECT_EQ(raw.ReadRawInt(), 0u);
    EXPECT_EQ(raw.ReadFloat(), 0);
    EXPECT_THAT(raw.ReadBytes(4), testing::IsEmpty());
    EXPECT_EQ(raw.Position(), 0);
    EXPECT_THROW(raw.ReadBytes(-1), engine::ArgumentError);

    core::Bytes text = Hex("0A 61 62");
    ByteReader reader(text);
    EXPECT_EQ(reader.ReadBigString(), std::nullopt);
    EXPECT_EQ(reader.Position(), 1);

    core::Bytes endless = Hex("80 80");
    for (auto read : {+[](ByteReader& r) { r.ReadInt(); }, +[](ByteReader& r) { r.ReadLong(); },
                      +[](ByteReader& r) { r.SetPosition(2), r.ReadByte(); }}) {
        ByteReader broken(endless);
        EXPECT_THROW(read(broken), core::OutOfRangeError);
    }

    core::Bytes notUtf8 = Hex("04 61 FF");
    EXPECT_EQ(ByteReader(notUtf8).ReadBigString(), "a\uFFFD");
}

TEST(ByteBuffer, GrowsByPowersOfTwoAndKeepsItsStorage) {
    ByteBuffer buffer(kBig, kPacked);
    buffer.SetLength(5);
    EXPECT_EQ(buffer.Capacity(), 32);
    buffer.Reset();
    for (int i = 0; i < 33; ++i) buffer.WriteByte(static_cast<std::uint8_t>(i));
    EXPECT_EQ(buffer.Capacity(), 64);
    buffer.SetLength(100);
    EXPECT_EQ(buffer.Capacity(), 128);
    EXPECT_EQ(buffer.Bytes()[32], 32);
    buffer.Reset();
    EXPECT_EQ(buffer.Capacity(), 128);
    EXPECT_EQ(buffer.ReadByte(), 0);  // the storage's own, behind the end
}

}  // namespace
}  // namespace net
