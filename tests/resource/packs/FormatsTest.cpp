/*
 * Pins down the byte layouts of streams, packs and pack descriptions by writing them out by hand
 * and looking at what the readers make of them. The first test compares FileByteStream with the
 * helpers for bytes in memory, and the later ones build their input from the same helpers. Damaged
 * packs must end in an exception, while a pack description of a foreign or newer form just gives
 * no result. The tests leave their files in the working folder, apart from the very large one.
 */
#include <limits>

#include "core/log/Errors.h"
#include "engine/log/Error.h"
#include "resource/packs/Device.h"
#include "resource/packs/PackDescription.h"
#include "resource/packs/PackFile.h"

namespace resource {
namespace {

using data::Bytes;
using data::Int;
using data::Text;

TEST(FileByteStream, HasTheLayoutsOfTheStreamInMemory) {
    {
        FileByteStream file("values", FileByteStream::Mode::Create);
        file.WriteInt(1);
        file.WriteString("中😀");
        file.WriteIntList(std::vector<int>{7, -8});
        file.WriteStringList(std::vector<std::string>{"a", ""});
        file.WriteBigString(std::string(3000, 'b'));
        file.WriteVector3({1, 2, 3});
        file.WriteBool(true);
        file.Seek(0);
        EXPECT_EQ(file.ReadInt(), 1);
        // Overwriting the first number must leave the rest alone. The string is then read with no
        // Seek after the write, so the position has to carry over from writing to reading.
        file.Seek(0);
        file.WriteInt(2);
        EXPECT_EQ(file.ReadString(), "中😀");
    }
    // Both lists have a count of two bytes, while the big string has a length of four. The vector
    // is three floats as bit patterns, with 0x3F800000 for 1.
    const core::Bytes expected = Int(2) + Text("中😀") + Bytes({2, 0}) + Int(7) + Int(-8u) + Bytes({2, 0}) + Text("a") +
                                 Text("") + Int(3000) + core::Bytes(3000, 'b') + Int(0x3F800000) + Int(0x40000000) +
                                 Int(0x40400000) + Bytes({1});
    EXPECT_EQ(engine::File::ReadBytes("values"), expected);

    FileByteStream file("values");
    EXPECT_EQ(file.ReadInt(), 2);
    EXPECT_EQ(file.ReadString(), "中😀");
    EXPECT_EQ(file.ReadIntList(), (std::vector<int>{7, -8}));
    EXPECT_EQ(file.ReadStringList(), (std::vector<std::string>{"a", ""}));
    EXPECT_EQ(file.ReadBigString(), std::string(3000, 'b'));
    EXPECT_EQ(file.ReadVector3().y, 2);
    // The failed read must not use up the byte, because ReadBool still needs it.
    EXPECT_THROW(file.ReadShort(), core::OutOfRangeError) << "one byte is left";
    EXPECT_TRUE(file.ReadBool());
    // One past the end counts as nothing left, not as -1.
    file.Seek(file.Length() + 1);
    EXPECT_EQ(file.GetRemaining(), 0);
    file.Close();
    // After Close, reads give -1 or an empty string and do not throw.
    EXPECT_EQ(file.ReadInt(), -1);
    EXPECT_EQ(file.ReadString(), "");
    EXPECT_THROW(FileByteStream("none"), engine::FileError);

    // With true as the third argument the high byte comes first.
    FileByteStream big("big", FileByteStream::Mode::Create, true);
    big.WriteInt(1);
    big.Close();
    EXPECT_EQ(engine::File::ReadBytes("big"), Bytes({0, 0, 0, 1}));
}

// The type number in the hand-made entries; paths of this type end in ".kq".
constexpr std::uint32_t kCustom = 34;

// One entry of a pack, always with version 3: File("a/b", "one") is read back as a/b_v3.kq with
// length 3.
core::Bytes File(std::string_view name, std::string_view content) {
    return Text(name) + Int(3) + Int(kCustom) + Int(static_cast<std::uint32_t>(content.size())) + ToBytes(content);
}

TEST(Packs, AreReadWithoutTheirBytes) {
    ResKindUtil::Init();
    // Behind the entries come two bytes and a number, then a count with the MD5 sums and a count
    // with the ids. Both lists follow the order of the entries.
    core::QelmarStream pack(Text("tsk") + Int(2) + File("a/b", "one") + File("c", "") + Bytes({0, 0}) + Int(0) +
                            Int(2) + Text("AB") + Text("") + Int(2) + Int(361) + Int(5));
    PackContent content = ReadPack(pack, VERSION_DIFF_TAG);
    ASSERT_EQ(content.files.size(), 2u);
    EXPECT_EQ(content.files[0].Path(), "a/b_v3.kq");
    EXPECT_EQ(content.files[0].Path(true), "a/b.kq");
    // The sum is only carried along: "AB" is not the MD5 of "one", and reading does not object.
    EXPECT_EQ(content.files[0].md5, "AB");
    EXPECT_EQ(content.files[0].id, 361);
    EXPECT_EQ(content.files[0].length, 3);
    // The position is an offset from the start of the stream to the first byte of the content.
    EXPECT_EQ(pack.GetBytes()[static_cast<std::size_t>(content.files[0].position)], 'o');
    // The same stream can be read a second time, and the head that was found is handed back.
    EXPECT_EQ(ReadPack(pack, PACK_HEAD).head, "tsk");
}

TEST(Packs, ThatLieAreRefused) {
    ResKindUtil::Init();
    const core::Bytes head = Text("tsk_pack") + Int(1);
    // In order: no entry at all, impossible counts, names that are empty or lead out of the
    // folder, a length of -1, a length one byte too long, an unknown type, and a sum that is
    // announced but not there.
    for (const core::Bytes& bytes : {
             head,
             Text("tsk_pack") + Int(-1u) + File("a", "b"),
             Text("tsk_pack") + Int(1'000'000) + File("a", "b"),
             head + File("../a", "b"),
             head + File("/a", "b"),
             head + File("a/../../b", "b"),
             head + File("C:\\a", "b"),
             head + File("", "b"),
             head + Text("a") + Int(3) + Int(kCustom) + Int(-1u) + ToBytes("b"),
             head + Text("a") + Int(3) + Int(kCustom) + Int(2) + ToBytes("b"),
             head + Text("a") + Int(3) + Int(40) + Int(1) + ToBytes("b"),
             head + File("a", "b") + Bytes({0, 0}) + Int(0) + Int(1),
         }) {
        core::QelmarStream pack(core::Bytes{bytes});
        EXPECT_THROW(ReadPack(pack, PACK_HEAD), engine::Error) << testing::PrintToString(bytes);
    }
}

/// Nobody has such a pack in memory, so only its ends are written.
TEST(Packs, MayBeLargerThan2GiB) {
    ResKindUtil::Init();
    constexpr std::int64_t kLength = std::numeric_limits<std::int32_t>::max();
    {
        FileByteStream file("large", FileByteStream::Mode::Create);
        file.WriteString(VERSION_DIFF_TAG);
        file.WriteInt(2);
        // The entry claims 2147483647 bytes of content, none of which is written here.
        file.Write(Text("a") + Int(1) + Int(kCustom) + Int(kLength));
    }
    // The header plus the claimed length is where the second entry must begin, an offset that no
    // longer fits into 32 signed bits. Resizing fills the gap with zeros.
    const std::int64_t second = static_cast<std::int64_t>(std::filesystem::file_size("large")) + kLength;
    std::filesystem::resize_file("large", static_cast<std::uintmax_t>(second));
    {
        // Append mode puts the second entry exactly at the new end.
        std::FILE* file = std::fopen("large", "ab");
        const core::Bytes bytes = File("b", "the second");
        std::fwrite(bytes.data(), 1, bytes.size(), file);
        std::fclose(file);
    }
    FileByteStream file("large");
    const PackContent content = ReadPack(file, VERSION_DIFF_TAG);
    file.Seek(content.files.at(1).position);
    core::Bytes bytes(10);
    file.ReadBytes(bytes, 10);
    EXPECT_EQ(bytes, ToBytes("the second"));
    EXPECT_EQ(content.files[0].length, kLength);
    std::filesystem::remove("large");
}

TEST(PackDescriptions, AreReadInBothForms) {
    const core::Bytes packs = Int(2) + Text("p0") + Int(2) + Int(7) + Int(8) + Text("p1") + Int(1) + Int(8);
    // Form 2 has the list of packs right after the number, and therefore leaves the missing
    // resources unset, which is not the same as an empty list.
    core::QelmarStream old(Text("tsk_pack_desc") + Int(2) + packs);
    std::optional<PackDescription> description = PackDescription::Read(old);
    ASSERT_TRUE(description);
    EXPECT_EQ(description->packs[1].name, "p1");
    EXPECT_EQ(description->packs[0].resources, (std::vector<int>{7, 8}));
    EXPECT_FALSE(description->missing);
    EXPECT_FALSE(description->hasExtensionPack);

    // Form 3 puts more fields before the same list of packs, and the missing resources after it.
    core::QelmarStream full(Text("tsk_pack_desc") + Int(3) + Bytes({1, 1, 1}) + Int(99) + Int(2) + Int(1) +
                            Text("sum") + Int(4) + packs + Int(1) + Int(12));
    description = PackDescription::Read(full);
    ASSERT_TRUE(description);
    EXPECT_EQ(description->packs.size(), 2u);
    EXPECT_EQ(description->missing, std::vector<int>{12});
    EXPECT_EQ(description->hasExtensionPack, true);

    // The bytes are compared after a round trip, which covers the fields not looked at one by one.
    core::QelmarStream again(description->Write());
    EXPECT_EQ(PackDescription::Read(again)->Write(), description->Write());
    EXPECT_EQ(PackDescription::Read(again = core::QelmarStream(description->Write()))->missing, std::vector<int>{12});

    // A different head and a newer form are no errors but give an empty result. The third has a
    // valid start and then claims a billion ids, which must throw.
    core::QelmarStream other(Text("tsk") + Int(3)), newer(Text("tsk_pack_desc") + Int(4)),
        cut(Text("tsk_pack_desc") + Int(2) + Int(1) + Text("p") + Int(1'000'000'000));
    EXPECT_FALSE(PackDescription::Read(other));
    EXPECT_FALSE(PackDescription::Read(newer));
    EXPECT_THROW(PackDescription::Read(cut), engine::DataError);
}

}  // namespace
}  // namespace resource
