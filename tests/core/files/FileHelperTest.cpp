/*
 * Exercises the version record, the script archive and the folder helpers on real files below the
 * folder h. A version record is two ints and a flag, which a count and pairs of ints for the
 * single resources may follow. Loading it fills static fields of GameConfig and saving takes the
 * values from there; these fields outlive a test, whereas the folder is removed before each one.
 */
#include <filesystem>

#include <gtest/gtest.h>

#include "core/config/GameConfig.h"
#include "core/files/FileHelper.h"
#include "core/stream/QelmarStream.h"
#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/log/Error.h"

namespace core {
namespace {

namespace fs = std::filesystem;
using namespace FileHelper;
using engine::File::ReadBytes;
using engine::File::Write;

// GoogleTest constructs the fixture anew for each test. The persistent folder has to be h, because
// ReadVersionConf and WriteVersionConf take no path and look for res_version.kq there.
class FileHelperTest : public testing::Test {
protected:
    FileHelperTest() {
        fs::remove_all("h");
        engine::Application::SetUp({.persistentFolder = "h"});
    }
};

// Version 7, extra pack -2 as a little-endian int, flag 1: nine bytes and no count of single
// resources.
const Bytes kShort = {7, 0, 0, 0, 0xFE, 0xFF, 0xFF, 0xFF, 1};
// The same nine bytes, then the count 2 and the pairs 5 to 1 and 5 to 2: 9 + 4 + 16 = 29 bytes.
const Bytes kLong = {7, 0, 0, 0, 0xFE, 0xFF, 0xFF, 0xFF, 1, 2, 0, 0, 0, 5, 0, 0, 0, 1, 0, 0, 0, 5, 0, 0, 0, 2, 0, 0, 0};

TEST_F(FileHelperTest, VersionRecordsAreReadAsTheyLie) {
    EXPECT_EQ(ReadVersionConf(), VersionConf());
    GameConfig::s_dicSingleResVersion = std::map<int, int>{{1, 1}};
    EXPECT_EQ(LoadResVersion("h/res_version.kq"), 1);
    EXPECT_EQ(GameConfig::s_dicSingleResVersion->size(), 1u) << "untouched where there is no record";

    Write("h/res_version.kq", kLong);
    EXPECT_EQ(ReadVersionConf(), (VersionConf{7, -2, true}));
    EXPECT_EQ(LoadResVersion("h/res_version.kq"), 7);
    EXPECT_EQ(GameConfig::s_nExtraPackVersion, -2);
    EXPECT_TRUE(GameConfig::s_bExtraPackDownloaded);
    EXPECT_EQ(GameConfig::s_dicSingleResVersion, (std::map<int, int>{{5, 1}})) << "the first of two counts";

    SaveVersion("h/copy", std::nullopt);
    const Bytes written = ReadBytes("h/copy");
    EXPECT_TRUE(std::ranges::equal(std::span(written).first(kShort.size()), kShort));
    // Saving without single resources still writes a count of 0, so loading gives an empty map;
    // kShort has no count and gives nullopt.
    EXPECT_TRUE(std::ranges::equal(std::span(written).subspan(kShort.size(), 4), Bytes(4)))
        << "earlier clients would take what follows for pairs";
    LoadResVersion("h/copy");
    EXPECT_EQ(GameConfig::s_dicSingleResVersion, (std::map<int, int>()));
}

TEST_F(FileHelperTest, RewritingAVersionRecordKeepsTheSingleResources) {
    const VersionConf next{8, 3, false};
    EXPECT_EQ(WriteVersionConf(next), 0);
    Write("h/res_version.kq", kLong);
    EXPECT_EQ(WriteVersionConf(next), 1);
    EXPECT_EQ(ReadVersionConf(), next);
    // 9 bytes of head, 4 of count, 8 for the one pair left of the two with key 5, and 4 more at
    // the end.
    EXPECT_EQ(ReadBytes("h/res_version.kq").size(), 25u);
    Write("h/res_version.kq", kShort);
    EXPECT_EQ(LoadResVersion("h/res_version.kq"), 7);
    EXPECT_EQ(GameConfig::s_dicSingleResVersion, std::nullopt);
}

TEST_F(FileHelperTest, BrokenVersionRecordsCountAsMissing) {
    // The cuts fall inside the version, before the flag, inside the count, inside the first pair
    // and one byte before the end. 9 is not among them, since that length is the valid short form.
    for (std::size_t length : {3u, 8u, 11u, 20u, 28u}) {
        Write("h/res_version.kq", std::span(kLong).first(length));
        EXPECT_EQ(LoadResVersion("h/res_version.kq"), 1) << length;
        EXPECT_FALSE(GameConfig::s_bExtraPackDownloaded);
        EXPECT_EQ(WriteVersionConf({8, 3, false}), -1);
        EXPECT_EQ(ReadBytes("h/res_version.kq").size(), length);
    }
}

TEST_F(FileHelperTest, OneWrongBitSpoilsAVersionRecord) {
    for (const auto& single : {std::optional<std::map<int, int>>(), {{{5, 1}}}}) {
        GameConfig::s_nResVersion = 7;
        GameConfig::s_bExtraPackDownloaded = false;
        SaveVersion("h/res_version.kq", single);
        const Bytes good = ReadBytes("h/res_version.kq");
        for (std::size_t bit = 0; bit < good.size() * 8; ++bit) {
            Bytes bad = good;
            // Bit 13, for instance, is bit 5 of byte 1.
            bad[bit / 8] ^= static_cast<std::uint8_t>(1 << bit % 8);
            Write("h/res_version.kq", bad);
            EXPECT_EQ(ReadVersionConf(), VersionConf()) << bit;
        }
    }
}

// length follows the real size of content unless it is given, which lets a test declare 9 or -1
// bytes for the three of "cut".
struct PackedFile {
    std::string name, content;
    int length = static_cast<int>(content.size());
};

Bytes Pack(const std::vector<PackedFile>& files, const std::string& magic = "tsk") {
    QelmarStream stream;
    stream.WriteString(magic);
    stream.WriteInt(static_cast<int>(files.size()));
    for (const PackedFile& file : files) {
        stream.WriteString(file.name);
        stream.WriteInt(file.length);
        stream.WriteUTF8Chars(file.content);
    }
    stream.Compress();
    return *stream.GetMemoryStream();
}

TEST_F(FileHelperTest, ScriptArchivesUnpackIntoTheirFolder) {
    Write("h/pack", Pack({{"main.lua", "print()"}, {"/ui\\bag/View.lua", ""}}));
    EXPECT_TRUE(UnpackLuaFile("h/pack", "h/lua"));
    EXPECT_EQ(engine::File::ReadText("h/lua/main.lua"), "print()");
    EXPECT_TRUE(fs::exists("h/lua/ui/bag/View.lua"));
    EXPECT_TRUE(UnpackLuaStream(Pack({}), "h/lua/"));

    EXPECT_FALSE(UnpackLuaFile("h/none", "h/lua"));
    EXPECT_FALSE(UnpackLuaStream(Pack({{"x", "x"}}, "zip"), "h/lua"));
    EXPECT_FALSE(UnpackLuaStream({1, 2, 3}, "h/lua"));
    // The first file is already written when the second turns out to hold 3 of its 9 bytes, so a
    // refused archive can leave files behind.
    EXPECT_FALSE(UnpackLuaStream(Pack({{"first", "1"}, {"main.lua", "cut", 9}}), "h/lua"));
    EXPECT_FALSE(UnpackLuaStream(Pack({{"main.lua", "cut", -1}}), "h/lua"));
    EXPECT_FALSE(UnpackLuaStream(Pack({{"../up", "x"}}), "h/lua"));
    Bytes cut = Pack({{"main.lua", "cut"}});
    cut.resize(cut.size() - 8);
    EXPECT_FALSE(UnpackLuaStream(cut, "h/lua"));
    EXPECT_TRUE(fs::exists("h/lua/first"));
    EXPECT_FALSE(fs::exists("h/up"));
    EXPECT_EQ(engine::File::ReadText("h/lua/main.lua"), "print()") << "what was there stays";
}

TEST_F(FileHelperTest, SweepsFolders) {
    for (const char* name : {"a_1.zip", "a_2.txt", "b_1.zip", "deep/er/a_1.zip"}) Write(fs::path("h") / name, "");
    DeleteFiles("h", "a_", "");
    DeleteFiles("h/none", "a_", ".zip");
    DeleteFiles("h", "a_", ".zip");
    EXPECT_FALSE(fs::exists("h/a_1.zip"));
    // Left are a_2.txt, b_1.zip, deep, deep/er and deep/er/a_1.zip: prefix and ending both have to
    // match, and subfolders are not searched.
    EXPECT_EQ(std::distance(fs::recursive_directory_iterator("h"), {}), 5);
    ClearDirectory("h");
    EXPECT_TRUE(fs::is_empty("h"));
    CreateParentDirectories("h/new/er/file");
    EXPECT_TRUE(fs::is_empty("h/new/er"));
}

}  // namespace
}  // namespace core
