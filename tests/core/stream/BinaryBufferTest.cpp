/*
 * Pins the bytes that BinaryBuffer and VarintBinaryBuffer write and how they act at the end of
 * their data. One buffer serves both directions: writes append, while reads move a position of
 * their own, so values come back in the order in which they went in. The last test shows where
 * QelmarStream_Unuse behaves differently from QelmarStream.
 */
#include <limits>

#include <gtest/gtest.h>

#include "core/log/Errors.h"
#include "core/parallel/Waiting.h"
#include "core/stream/BinaryBuffer.h"
#include "core/stream/QelmarStream_Unuse.h"

namespace core {
namespace {

TEST(BinaryBuffer, WritesInItsOrder) {
    for (bool littleEndian : {true, false}) {
        BinaryBuffer buffer(littleEndian);
        buffer.WriteInt(1);
        buffer.WriteString("ab");
        buffer.WriteULong(2);
        // The count of a list takes two bytes, like the length of a text. The byte order turns
        // these numbers round, but not the characters.
        buffer.WriteList(std::vector<std::string>{"", "c"}, &BinaryBuffer::WriteString);
        EXPECT_EQ(buffer.GetBuffer(),
                  littleEndian ? (Bytes{1, 0, 0, 0, 2, 0, 'a', 'b', 2, 0, 0, 0, 0, 0, 0, 0, 2, 0, 0, 0, 1, 0, 'c'})
                               : (Bytes{0, 0, 0, 1, 0, 2, 'a', 'b', 0, 0, 0, 0, 0, 0, 0, 2, 0, 2, 0, 0, 0, 1, 'c'}));
        EXPECT_EQ(buffer.ReadInt(), 1);
        EXPECT_EQ(buffer.ReadString(), "ab");
        EXPECT_EQ(buffer.ReadULong(), 2u);
        std::vector<std::string> list{"first"};
        // Adds to the list, so a caller who wants just the new elements must empty it first.
        buffer.ReadList(list, &BinaryBuffer::ReadString);
        EXPECT_EQ(list, (std::vector<std::string>{"first", "", "c"}));
    }
}

TEST(BinaryBuffer, StopsAtItsEnd) {
    BinaryBuffer buffer({1, 2, 3}, false);
    // With too few bytes left, this gives 0 and leaves the position alone, so the single bytes can
    // still be read below.
    EXPECT_EQ(buffer.ReadInt(), 0);
    EXPECT_EQ(buffer.ReadBytes(4), Bytes());
    EXPECT_TRUE(buffer.ReadBool());
    // The byte here is 2, which doesn't count as true.
    EXPECT_FALSE(buffer.ReadBool());
    EXPECT_EQ(buffer.ReadByte(), 3);
    EXPECT_THROW(buffer.ReadByte(), OutOfRangeError);
    buffer.Seek(0);
    // In a big-endian buffer, runs of raw bytes are turned round as well.
    EXPECT_EQ(buffer.ReadBytes(3), (Bytes{3, 2, 1}));
    // From here, position plus 8 would wrap round to a small number, so a check for the end by
    // such a sum would pass.
    buffer.Seek(std::numeric_limits<std::size_t>::max());
    EXPECT_EQ(buffer.ReadDouble(), 0);
    EXPECT_THROW(buffer.WriteString(std::string(65536, 'x')), OutOfRangeError);
    EXPECT_THROW(VarintBinaryBuffer().ReadInt(), OutOfRangeError);
}

TEST(BinaryBuffer, ComesEmptyOutOfItsPool) {
    auto buffer = BinaryBuffer::Get(true);
    buffer->WriteInt(1);
    std::uint8_t bytes[4], more[5];
    EXPECT_FALSE(buffer->ReadBytesInto(more));
    EXPECT_TRUE(buffer->ReadBytesInto(bytes));
    EXPECT_EQ(bytes[0], 1);
    const BinaryBuffer* first = buffer.get();
    BinaryBuffer::Release(std::move(buffer));
    buffer = BinaryBuffer::Get(false);
    EXPECT_EQ(buffer.get(), first);
    EXPECT_EQ(buffer->Length() + buffer->Position(), 0u);
    EXPECT_FALSE(buffer->littleEndian);
}

TEST(VarintBinaryBuffer, KeepsSmallNumbersShort) {
    struct Case {
        std::int64_t value;
        Bytes bytes;
        bool isLong = false;
    };
    // The sign moves into the lowest bit: 64 becomes 128 and -65 becomes 129. Seven bits go into a
    // byte, the low ones first, and 0x80 marks that more follow, so 128 is written as 0x80, 1.
    for (const Case& c : {Case{0, {0}}, Case{-1, {1}}, Case{63, {0x7E}}, Case{64, {0x80, 1}}, Case{-65, {0x81, 1}},
                          Case{std::numeric_limits<std::int32_t>::max(), {0xFE, 0xFF, 0xFF, 0xFF, 0x0F}},
                          Case{std::numeric_limits<std::int32_t>::min(), {0xFF, 0xFF, 0xFF, 0xFF, 0x0F}},
                          Case{std::numeric_limits<std::int64_t>::max(),
                               {0xFE, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 1},
                               true}}) {
        VarintBinaryBuffer buffer;
        if (!c.isLong) {
            buffer.WriteInt(static_cast<std::int32_t>(c.value));
            EXPECT_EQ(buffer.ReadInt(), c.value);
            buffer.Reset();
        }
        buffer.WriteLong(c.value);
        EXPECT_EQ(buffer.GetBuffer(), c.bytes);
        EXPECT_EQ(buffer.ReadLong(), c.value);
    }
    VarintBinaryBuffer buffer;
    buffer.WriteBigString("abc");
    buffer.WriteShort(1);
    // 6 is the length 3 in that form, while a short stays two plain bytes, here the high one
    // first.
    EXPECT_EQ(buffer.GetBuffer(), (Bytes{6, 'a', 'b', 'c', 0, 1}));
}

TEST(QelmarStream_Unuse, DiffersFromTheStream) {
    QelmarStream_Unuse writer;
    writer.WriteUTF8Chars("01234567890123456789");
    writer.Compress();
    writer.Uncompress();
    writer.Seek(2);
    EXPECT_EQ(writer.GetPosition(), 2u);

    QelmarStream_Unuse reader(writer.GetMemoryStream(), true);
    Bytes buffer(4);
    reader.ReadUTF8Text(10);
    // Gives the position after reading, 10 + 4, and not the number of bytes read.
    EXPECT_EQ(reader.Read(buffer), 14);
    // In a reader Seek has no effect, though it moved the writer above.
    reader.Seek(0);
    EXPECT_EQ(reader.GetPosition(), 14u);
    EXPECT_THROW(reader.Uncompress(), StreamReadOnlyError);
    EXPECT_THROW(reader.Compress(), StreamReadOnlyError);

    LogLines log;
    // Nothing can be created below something that isn't a directory, so saving fails here whatever
    // rights the test has.
    EXPECT_FALSE(reader.SaveTo("/dev/null/file"));
    EXPECT_EQ(log.Take().at(0), "QelmarStream_Unuse write file error @ SaveTo()");
}

}  // namespace
}  // namespace core
