/*
 * Checks that scrambled bundles read back as their plain content. The first test feeds bytes
 * straight to the descrambling, while the fixture sets a package key, writes scrambled files and
 * opens them as ABFileStream. For each file the stream, the decoding in memory and the copy to a
 * file have to give the same content.
 */
#include "engine/log/Error.h"
#include "resource/fetch/ABFileStream.h"
#include "resource/fetch/Fetching.h"
#include "resource/fetch/Scrambling.h"

namespace resource {
namespace {

using client::BuildConfig;

core::Bytes Descrambled(core::Bytes bytes, const core::Bytes& key) {
    Scrambling::DescrambleStream(bytes, key);
    return bytes;
}

// The two FF bytes go, the rest moves to the front and two zeros fill the end, so the length
// stays. Payload bytes 0, 6 and so on are XORed with the key bytes in turn: 10 ^ 1 = 11, then 20 ^
// 2 = 22.
TEST(Scrambling, TouchesEverySixthByteBehindTheMark) {
    const core::Bytes key = {1, 2};
    EXPECT_EQ(Descrambled({0xFF, 0xFF, 10, 11, 12, 13, 14, 15}, key), (core::Bytes{11, 11, 12, 13, 14, 15, 0, 0}));
    EXPECT_EQ(Descrambled({0xFF, 0xFF, 10, 11, 12, 13, 14, 15, 20}, key),
              (core::Bytes{11, 11, 12, 13, 14, 15, 22, 0, 0}));
    for (const core::Bytes& plain : {core::Bytes{}, core::Bytes{0xFF}, core::Bytes{0xFF, 0xFE, 10, 11}})
        EXPECT_EQ(Descrambled(plain, key), plain);
    EXPECT_EQ(Descrambled({0xFF, 0xFF, 10}, {}), (core::Bytes{0xFF, 0xFF, 10}));

    // Only the first 100,000 such places change, the last at 99,999 * 6 = 599,994, though the
    // payload goes on behind it.
    core::Bytes large(1'000'000, 0xFF), expected(999'998, 0xFF);
    for (std::size_t i = 0; i < 100'000; ++i) expected[i * 6] ^= key[i % 2];
    expected.resize(1'000'000);
    EXPECT_EQ(Descrambled(large, key), expected);
}

/// Of an own package, whose key has a character of more than a byte: U+4E2D counts as 2D.
class BundleStreamTest : public Fetching {
protected:
    BundleStreamTest() { BuildConfig::splite_packreskey = "k中3"; }

    static std::string Scrambled(std::string text, std::string head) {
        // The literal is split because \x2D3 would be read as one hex escape.
        for (std::size_t i = 0; i < text.size(); ++i)
            text[i] ^=
                "k\x2D"
                "3"[i % 3];
        return head + text;
    }
    static std::string Read(ABFileStream& stream, std::size_t count) {
        std::string text(count, '?');
        text.resize(stream.Read({reinterpret_cast<std::uint8_t*>(text.data()), count}));
        return text;
    }
    const std::string bundle = "0123456789abcdefghij";
};

TEST_F(BundleStreamTest, ReadsAsThePlainBundle) {
    struct Case {
        std::string file, content;
        bool isScrambled;
    };
    // The third head byte counts further bytes to skip, like the 4 before "more". In the last file
    // it says 255, more than there is, so nothing is left to read.
    for (const Case& c : std::vector<Case>{
             {bundle, bundle, false},
             {Scrambled(bundle, std::string("\xFF\x01\0", 3)), bundle, true},
             {Scrambled(bundle, "\x01\xFF\x04more"), bundle, true},
             {"\xFF\xFF", "\xFF\xFF", false},
             {"\xFF\xFF\xFFtoo short", "", true},
         }) {
        engine::File::Write("stored", c.file);
        ABFileStream stream("stored");
        EXPECT_EQ(stream.NeedDecode(), c.isScrambled);
        EXPECT_EQ(stream.Length(), static_cast<std::int64_t>(c.content.size()));
        EXPECT_EQ(Read(stream, 4) + Read(stream, 100), c.content);
        // After a seek to 7 the key has to go on at 7 % 3 = 1. 1000 lies behind the end, where a
        // read gives nothing.
        for (std::int64_t place : {7, 0, 1000}) {
            stream.Seek(place);
            EXPECT_EQ(Read(stream, 5), c.content.substr(std::min(c.content.size(), std::size_t(place)), 5));
        }
        core::Bytes inMemory = ToBytes(c.file);
        ABFileStream::Decode(inMemory, Scrambling::PackKey());
        EXPECT_EQ(inMemory, ToBytes(c.content));
        stream.CopyToFile("stored");
        EXPECT_EQ(engine::File::ReadText("stored"), c.content);
    }
}

TEST_F(BundleStreamTest, RefusesWhatItCannotRead) {
    EXPECT_THROW(ABFileStream("none"), engine::FileError);
    engine::File::Write("stored", Scrambled(bundle, std::string("\xFF\xFF\0", 3)));
    BuildConfig::splite_packreskey.clear();
    EXPECT_THROW(ABFileStream("stored"), engine::DataError);
}

}  // namespace
}  // namespace resource
