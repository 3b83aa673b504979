/*
 * Checks the byte layout of QelmarStream, its behaviour on short, oversized or broken data, its
 * compression and its saving, and then the zlib stream class by itself. A stream is either a
 * writer or a reader. The rows of kLayouts drive the main test: a value is written, compared with
 * its bytes in both orders, read back, read from cut data and finally used in the wrong direction.
 * Where a stream is made from bytes alone it is a reader, and without arguments it is a writer.
 */
#include <filesystem>
#include <fstream>
#include <functional>

#include <gtest/gtest.h>

#include "core/log/Errors.h"
#include "core/stream/QelmarStream.h"
#include "core/stream/Zlib.h"

namespace core {
namespace {

using namespace std::string_literals;

Bytes Of(std::string_view text) {
    return Bytes(text.begin(), text.end());
}
Bytes ContentOf(const QelmarStream& stream) {
    return Bytes(stream.GetBytes().begin(), stream.GetBytes().end());
}

struct Layout {
    const char* name;
    std::function<void(QelmarStream&)> write;
    std::string little, big;
    std::function<bool(QelmarStream&)> read;
};

// The `s` suffix keeps the zero bytes, at which a plain literal would end. Texts count bytes, so
// "é" has the length 2; ASCII text puts one "?" in place of a foreign character, so "a中b" has the
// length 3.
const Layout kLayouts[] = {
    {"byte", [](auto& s) { s.WriteOneByteByInt(0x1FE); }, "\xFE", "\xFE",
     [](auto& s) { return s.ReadOneByte() == 0xFE; }},
    {"bool", [](auto& s) { s.WriteBool(true); }, "\1", "\1", [](auto& s) { return s.ReadBool(); }},
    {"short", [](auto& s) { s.WriteShort(-2); }, "\xFE\xFF", "\xFF\xFE", [](auto& s) { return s.ReadShort() == -2; }},
    {"int", [](auto& s) { s.WriteInt(1); }, "\1\0\0\0"s, "\0\0\0\1"s, [](auto& s) { return s.ReadInt() == 1; }},
    {"double", [](auto& s) { s.WriteDouble(1); }, "\0\0\0\0\0\0\xF0\x3F"s, "\x3F\xF0\0\0\0\0\0\0"s,
     [](auto& s) { return s.ReadDouble() == 1; }},
    {"packed long",
     [](auto& s) {
         // The second part goes first in both orders; the order just turns the bytes within each
         // part.
         s.WriteQelmarLong({2, 1});
     },
     "\1\0\0\0\2\0\0\0"s, "\0\0\0\1\0\0\0\2"s, [](auto& s) { return s.ReadQelmarLong() == LongValue(2, 1); }},
    {"vector",
     [](auto& s) {
         s.WriteVector3({1, 2, -1});
     },
     "\0\0\x80\x3F\0\0\0\x40\0\0\x80\xBF"s, "\x3F\x80\0\0\x40\0\0\0\xBF\x80\0\0"s,
     [](auto& s) {
         return s.ReadVector3() == engine::Vector3{1, 2, -1};
     }},
    {"rect",
     [](auto& s) {
         s.WriteRect({1, 0, 2, 0});
     },
     "\0\0\x80\x3F\0\0\0\0\0\0\0\x40\0\0\0\0"s, "\x3F\x80\0\0\0\0\0\0\x40\0\0\0\0\0\0\0"s,
     [](auto& s) {
         return s.ReadRect() == engine::Rect{1, 0, 2, 0};
     }},
    {"no text", [](auto& s) { s.WriteString(""); }, "\0\0"s, "\0\0"s, [](auto& s) { return s.ReadString().empty(); }},
    {"text", [](auto& s) { s.WriteString("é"); }, "\2\0\xC3\xA9"s, "\0\2\xC3\xA9"s,
     [](auto& s) { return s.ReadString() == "é"; }},
    {"big text", [](auto& s) { s.WriteBigString("ab"); }, "\2\0\0\0ab"s, "\0\0\0\2ab"s,
     [](auto& s) { return s.ReadBigString() == "ab"; }},
    {"ASCII text", [](auto& s) { s.WriteASCIIString("a中b"); }, "\3\0a?b"s, "\0\3a?b"s,
     [](auto& s) { return s.ReadASCIIString() == "a?b"; }},
    {"ints",
     [](auto& s) {
         s.WriteIntArray(std::vector{1, -1});
     },
     "\2\0\1\0\0\0\xFF\xFF\xFF\xFF"s, "\0\2\0\0\0\1\xFF\xFF\xFF\xFF"s,
     [](auto& s) {
         return s.ReadIntArray() == std::vector{1, -1};
     }},
    {"points",
     [](auto& s) {
         s.WriteVector2Array(std::vector<engine::Vector2>{{1, 2}});
     },
     "\1\0\0\0\x80\x3F\0\0\0\x40"s, "\0\1\x3F\x80\0\0\x40\0\0\0"s,
     [](auto& s) {
         return s.ReadVector2Array() == std::vector<engine::Vector2>{{1, 2}};
     }},
    {"texts",
     [](auto& s) {
         s.WriteStringList(std::vector{"a"s, ""s});
     },
     "\2\0\1\0a\0\0"s, "\0\2\0\1a\0\0"s,
     [](auto& s) {
         return s.ReadStringList() == std::vector{"a"s, ""s};
     }},
};

TEST(QelmarStream, KeepsTheLayoutOfEachValueInBothOrders) {
    for (const Layout& layout : kLayouts) {
        for (const char* order : {"littleEndian", "bigEndian", "BigEndian"}) {
            SCOPED_TRACE(layout.name + " "s + order);
            // The name is compared exactly, so "BigEndian" with a capital letter falls back to
            // little endian.
            const std::string& bytes = order == "bigEndian"s ? layout.big : layout.little;
            QelmarStream writer(nullptr, false, order);
            layout.write(writer);
            EXPECT_EQ(ContentOf(writer), Of(bytes));

            QelmarStream reader(std::make_shared<Bytes>(Of(bytes)), true, order);
            EXPECT_TRUE(layout.read(reader));
            EXPECT_EQ(reader.GetRemaining(), 0u);

            // Tries each shorter length, so the data also ends within a count or within an
            // element. Half a value must not be returned.
            for (std::size_t cut = 0; cut < bytes.size(); ++cut) {
                QelmarStream part(std::make_shared<Bytes>(Of(bytes.substr(0, cut))), true, order);
                EXPECT_THROW(layout.read(part), OutOfRangeError) << cut;
            }
            EXPECT_THROW(layout.read(writer), StreamWriteOnlyError);
            EXPECT_THROW(layout.write(reader), StreamReadOnlyError);
        }
    }
}

TEST(QelmarStream, ReadsTextsOfOlderWriters) {
    struct Case {
        std::string bytes, text;
    };
    // A lone byte is taken as the character of that number, so 0xA9 gives ©. Two surrogates of
    // three bytes each are joined into one character, and the overlong 0xC1 0x81 gives 1 * 64 + 1
    // = 65, "A". A sequence that breaks off and the old form of six bytes each become one U+FFFD.
    // The long text shows that a bad byte is also found far behind the start.
    for (const Case& c :
         {Case{"\xF0\x9F\x98\x80", "😀"}, Case{"a\xA9", "a©"}, Case{"\xED\xA0\xBD\xED\xB8\x80", "😀"},
          Case{"\xC1\x81", "A"}, Case{"中\xE4\xB8", "中\uFFFD"}, Case{"\xFD\xBF\xBF\xBF\xBF\xBF", "\uFFFD"},
          Case{std::string(5000, 'x') + "\x80", std::string(5000, 'x') + "\u0080"}})
        EXPECT_EQ(QelmarStream::DecodeUTF8(c.bytes), c.text);
}

TEST(QelmarStream, RefusesCountsThatAreNotThere) {
    // The second literal is in two pieces because a, b and c are hex digits and would be read as
    // part of the escape.
    for (const std::string& bytes : {"\5\0abc"s,
                                     "\xFF\xFF"
                                     "abc"s}) {
        EXPECT_THROW(QelmarStream(Of(bytes)).ReadString(), OutOfRangeError);
        EXPECT_THROW(QelmarStream(Of(bytes)).ReadASCIIString(), OutOfRangeError);
    }
    // As little-endian ints these are -1, 2147483647 and 2, with a single byte behind them.
    for (const std::string& length : {"\xFF\xFF\xFF\xFF"s, "\xFF\xFF\xFF\x7F"s, "\2\0\0\0"s}) {
        EXPECT_THROW(QelmarStream(Of(length + "a")).ReadBigString(), OutOfRangeError);
        EXPECT_THROW(QelmarStream(Of(length + "a")).ReadSubStream(), OutOfRangeError);
        EXPECT_THROW(QelmarStream(Of(length + "a")).ReadSubStreamFixed(), OutOfRangeError);
    }
    // Unlike for a text, a count of -1 is accepted for a list and means no elements.
    EXPECT_TRUE(QelmarStream(Of("\xFF\xFF")).ReadIntList().empty());
}

TEST(QelmarStream, RefusesWhatItsCountCannotHold) {
    QelmarStream stream;
    // The two-byte count is signed and ends at 32767. A refused write must leave nothing behind:
    // in the list of texts the count comes before the text that is too long, yet the length below
    // is still 0.
    EXPECT_THROW(stream.WriteString(std::string(32768, 'x')), OutOfRangeError);
    EXPECT_THROW(stream.WriteIntList(std::vector<int>(32768)), OutOfRangeError);
    EXPECT_THROW(stream.WriteStringList(std::vector{std::string(32768, 'x')}), OutOfRangeError);
    EXPECT_THROW(stream.WriteBytes(Of("ab"), 3), OutOfRangeError);
    EXPECT_EQ(stream.Length(), 0u);
    stream.WriteString(std::string(32767, 'x'));
    EXPECT_EQ(stream.Length(), QelmarStream::StringByteSize(std::string(32767, 'x')));
}

TEST(QelmarStream, IsHarmlessWhenClosed) {
    for (bool isRead : {true, false}) {
        QelmarStream stream(std::make_shared<Bytes>(Of("abcdef")), isRead);
        EXPECT_EQ(*stream.DetachMemoryStream(), Of("abcdef"));
        EXPECT_TRUE(stream.IsClosed());
        EXPECT_EQ(stream.Length() + stream.GetPosition() + stream.GetRemaining() + stream.GetBytes().size(), 0u);
        if (!isRead) {
            stream.WriteInt(1);
            stream.CopyTo(stream);
            stream.WriteStringList(std::vector{"a"s});
            EXPECT_EQ(stream.Length(), 0u);
            continue;
        }
        // -1 may just as well be a stored value, so a caller who needs to know has to ask
        // IsClosed.
        EXPECT_EQ(stream.ReadInt(), -1);
        EXPECT_EQ(stream.ReadFloat(), -1);
        EXPECT_EQ(stream.ReadColor(), (engine::Color{-1, -1, -1, -1}));
        EXPECT_EQ(stream.ReadUInt(), 0u);
        EXPECT_EQ(stream.ReadString() + stream.ReadBigString() + stream.ReadASCIIString(), "");
        EXPECT_FALSE(stream.ReadLine());
        EXPECT_TRUE(stream.ReadIntList().empty() && stream.ReadStringList().empty());
        // On a closed stream the one gives an open, usable stream, the other a closed one.
        EXPECT_FALSE(stream.ReadSubStream().IsClosed());
        EXPECT_TRUE(stream.ReadSubStreamFixed().IsClosed());
        Bytes buffer(4);
        EXPECT_EQ(stream.Read(buffer, 4), -1);
        EXPECT_EQ(stream.ReadBytes(buffer, 4), -1);
    }
}

TEST(QelmarStream, ReadsRawBytes) {
    QelmarStream stream(Of("abcdef"));
    Bytes buffer(4);
    EXPECT_EQ(stream.Read({}, 1), -1);
    // For Read a count of 0 is an error, for ReadBytes it isn't. A negative count asks for as much
    // as the buffer and the remaining bytes allow, which gives 4 and later 2.
    EXPECT_EQ(stream.Read(buffer, 0), -1);
    EXPECT_EQ(stream.ReadBytes(buffer, 0), 0);
    EXPECT_EQ(stream.ReadBytes(buffer, 5), -1);
    EXPECT_EQ(stream.Read(buffer, -2), 4);
    // Two bytes are left. The refusal doesn't use them up, as the next Read shows; they replace
    // the front of the buffer, and "cd" stays from the read before.
    EXPECT_THROW(stream.Read(buffer, 3), OutOfRangeError);
    EXPECT_EQ(stream.Read(buffer, -2), 2);
    EXPECT_EQ(buffer, Of("efcd"));
    stream.Seek(7);
    EXPECT_EQ(stream.GetPosition(), 6u);
    stream.Seek(5);
    EXPECT_EQ(stream.ReadOneByte(), 'f');
}

TEST(QelmarStream, NestsStreams) {
    QelmarStream inner, outer;
    inner.WriteUTF8Chars("0123456789");
    inner.Seek(3);
    // Both ways of nesting write the whole content, although the position is 3. WriteSubStream
    // leaves that position alone, while WriteStream moves it to the end.
    outer.WriteSubStream(inner);
    EXPECT_EQ(inner.GetPosition(), 3u);
    outer.WriteStream(inner);
    EXPECT_EQ(inner.GetPosition(), 10u);
    // Source and target are the same, so the amount has to be settled before the content begins to
    // grow.
    inner.CopyTo(inner);
    EXPECT_EQ(ContentOf(inner), Of("01234567890123456789"));
    outer.WriteSubStream(QelmarStream());
    outer.Seek(4);
    // Position 4 lies just behind the four bytes of the first length, so this replaces the "0"
    // there and keeps what follows.
    outer.WriteOneByte('x');

    QelmarStream reader(outer.DetachMemoryStream(), true);
    EXPECT_EQ(reader.ReadSubStream().ReadUTF8Text(10), "x123456789");
    EXPECT_EQ(reader.ReadSubStreamFixed().ReadUTF8Text(10), "0123456789");
    EXPECT_EQ(reader.ReadSubStream().Length(), 0u);
    EXPECT_EQ(reader.GetRemaining(), 0u);
}

TEST(QelmarStream, CompressesItsContent) {
    std::string text;
    for (int i = 0; i < 20000; ++i) text += std::to_string(i * i);
    for (const char* method : {"zlib", "deflate"}) {
        QelmarStream stream;
        stream.WriteUTF8Chars(text);
        stream.Compress(method);
        EXPECT_LT(stream.Length(), text.size() / 2);
        Bytes packed = ContentOf(stream);
        EXPECT_TRUE(stream.Uncompress(method));
        EXPECT_EQ(stream.GetPosition(), 0u);
        EXPECT_EQ(ContentOf(stream), Of(text));

        packed.resize(packed.size() / 2);
        QelmarStream cut(packed);
        // Data that breaks off gives false, but what could be unpacked stays in the stream. It
        // consists of digits, so the cut can't split a character.
        EXPECT_FALSE(cut.Uncompress(method));
        EXPECT_GT(cut.Length(), text.size() / 4);
        EXPECT_TRUE(text.starts_with(cut.ReadUTF8Text(cut.Length())));
    }
    // "abc" as other programs pack it
    EXPECT_EQ(ZlibUtil::UncompressBytes(Of("\x78\xDA\x4B\x4C\x4A\x06\x00\x02\x4D\x01\x27"s)), Of("abc"));
    QelmarStream plain(Of("abc"));
    try {
        plain.UncompressZlib();
        FAIL();
    } catch (const ZlibError& error) {
        // zlib wants the first two bytes to be a multiple of 31, and "ab" is 24930, which isn't.
        // Wrong data throws, unlike data that breaks off, and leaves the content as it was.
        EXPECT_STREQ(error.what(), "inflating:  rc=-3  msg=incorrect header check");
    }
    EXPECT_EQ(ContentOf(plain), Of("abc"));
}

TEST(QelmarStream, SavesWholeFilesOrNone) {
    namespace fs = std::filesystem;
    fs::remove_all("saved");
    QelmarStream stream(Of("new"));
    // The second argument skips the saving but still reports success.
    EXPECT_TRUE(stream.SaveTo("saved/skipped", true));
    EXPECT_FALSE(fs::exists("saved"));
    EXPECT_TRUE(stream.SaveTo("saved/a/file"));
    EXPECT_EQ(fs::file_size("saved/a/file"), 3u);
    EXPECT_FALSE(stream.SaveTo("saved/a"));
    EXPECT_FALSE(stream.SaveTo("saved/a/file/below"));
    // The same obstacle makes SaveTo return false, but throws here.
    EXPECT_THROW(stream.SaveCompressedTo("saved/a"), engine::FileError);
    stream.SaveCompressedTo("saved/a/file");
    EXPECT_EQ(fs::file_size("saved/a/file"), stream.Length());
    // The folder `a` and its file are the two entries, so the failed attempts have left no
    // temporary file.
    EXPECT_EQ(std::distance(fs::recursive_directory_iterator("saved"), {}), 2);
}

TEST(ZlibBaseStreamNew, WorksOneWayOnly) {
    std::stringbuf file;
    ZlibBaseStreamNew writer(file, CompressionMode::Compress, 9);
    Bytes text = Of(std::string(100000, 'a') + "end"), buffer(30000);
    writer.Write(text);
    EXPECT_THROW(writer.Read(buffer), ZlibError);
    writer.Finish();

    ZlibBaseStreamNew reader(file, CompressionMode::Decompress);
    // An empty buffer also gives 0, which doesn't mean that the data has ended.
    EXPECT_EQ(reader.Read({}), 0u);
    Bytes all;
    while (std::size_t count = reader.Read(buffer)) all.insert(all.end(), buffer.begin(), buffer.begin() + count);
    EXPECT_EQ(all, text);
    EXPECT_EQ(reader.Read(buffer), 0u);
    EXPECT_FALSE(reader.IsIncomplete());
    // The first use settles whether a stream is read or written; the mode just says what happens
    // to the bytes. So the inflater below unpacks while it is being written to.
    EXPECT_THROW(reader.Write(text), ZlibError);
    // The reader has used up the file, so there is no gzip header to be found.
    EXPECT_THROW(ZlibBaseStreamNew(file, CompressionMode::Decompress, -1, ZlibStreamFlavor::GZIP).Read(buffer),
                 ZlibError);

    std::stringbuf plain;
    ZlibBaseStreamNew inflater(plain, CompressionMode::Decompress);
    inflater.Write(ZlibUtil::CompressBuffer(text));
    EXPECT_EQ(plain.str().size(), text.size());
}

}  // namespace
}  // namespace core
