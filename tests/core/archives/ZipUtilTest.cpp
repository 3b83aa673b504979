/*
 * Packs and unpacks archives in the scratch folder "z", which the fixture empties before a test,
 * and compares the result with the files on disk. Entry names are read back with libzip directly,
 * so the packing isn't judged by ZipUtil's own reading. Besides the way there and back, the tests
 * fix what happens to files that already exist, to entry names that lead out of the target folder
 * and to damaged archives.
 */
#include <filesystem>

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <zip.h>

#include "core/archives/ZipUtil.h"
#include "core/files/Text.h"
#include "engine/files/File.h"
#include "engine/log/Error.h"

namespace core {
namespace {

namespace fs = std::filesystem;
using engine::File::ReadText;
using engine::File::Write;
using namespace ZipUtil;

// Gives the names in the order of the archive. With ZIP_FL_ENC_STRICT a name counts as UTF-8 only
// if the archive marks it so, hence "图/b" proves that the mark was set.
std::vector<std::string> Names(const std::string& archive) {
    zip_t* zip = zip_open(archive.c_str(), ZIP_RDONLY, nullptr);
    std::vector<std::string> names;
    for (int i = 0; i < zip_get_num_entries(zip, 0); ++i)
        names.emplace_back(zip_get_name(zip, static_cast<zip_uint64_t>(i), ZIP_FL_ENC_STRICT));
    zip_discard(zip);
    return names;
}

class ZipUtilTest : public testing::Test {
protected:
    ZipUtilTest() {
        fs::remove_all("z");
        fs::create_directory("z");
    }
};

TEST_F(ZipUtilTest, FoldersComeBackAsTheyWere) {
    const std::string large(300'000, 'x');
    Write("z/in/a.txt", large);
    Write("z/in/图/b", "b");
    Write("z/in/x.meta", "");
    Write("z/in/x.META", "");
    Write("z/in/folder.meta/c", "");
    std::vector<std::string> told;
    // The endings are compared with their case and only against file names, so x.META and the file
    // inside folder.meta are packed while x.meta is left out.
    ZipDirectory("z/in", "z/new/a.zip", [&](const std::string& name) { told.push_back(name); }, {".meta", ".manifest"});
    EXPECT_THAT(Names("z/new/a.zip"), testing::UnorderedElementsAre("a.txt", "图/b", "x.META", "folder.meta/c"));
    EXPECT_EQ(told, Names("z/new/a.zip"));
    EXPECT_LT(fs::file_size("z/new/a.zip"), 2000u);

    std::vector<float> progress;
    Write("z/out/a.txt", "old");
    // With false, a file that is already there keeps its content, but the other entries are still
    // unpacked.
    UnzipFile("z/new/a.zip", "z/out", false, [&](float part) { progress.push_back(part); });
    EXPECT_EQ(ReadText("z/out/a.txt"), "old");
    EXPECT_EQ(ReadText("z/out/图/b"), "b");
    // Four entries give five reports, the last of which is 1.
    EXPECT_EQ(progress.size(), 5u);
    EXPECT_TRUE(std::ranges::is_sorted(progress));
    EXPECT_EQ(progress.back(), 1.0f);
    UnzipStream(engine::File::ReadBytes("z/new/a.zip"), "z/out/", true);
    EXPECT_EQ(ReadText("z/out/a.txt"), large);
}

TEST_F(ZipUtilTest, EmptyAndSingleFileArchives) {
    fs::create_directory("z/none");
    ZipDirectory("z/none", "z/none.zip");
    // An archive without entries is valid and unpacks without an error.
    UnzipFile("z/none.zip", "z/out", true);
    Write("z/deep/in/c.txt", std::string(1000, 'c'));
    ZipFile("z/deep/in/c.txt", "z/c.zip");
    EXPECT_THAT(Names("z/c.zip"), testing::ElementsAre("c.txt"));
    ZipFile("z/deep/in/c.txt", "z/stored.zip", 0);
    // Level 0 stores the content as it is, so the archive is larger than the 1000 bytes in it.
    EXPECT_GT(fs::file_size("z/stored.zip"), 1000u);
    try {
        ZipFile("z/gone", "z/c.zip");
        // Reached only if nothing was thrown. The plain try block is there because the exact
        // message is compared.
        FAIL();
    } catch (const engine::FileError& error) {
        EXPECT_STREQ(error.what(), "指定要压缩的文件: z/gone 不存在!");
    }
    EXPECT_THROW(UnzipFile("z/gone.zip", "z/out", true), engine::FileError);
}

TEST_F(ZipUtilTest, EntriesNeverLeaveTheFolder) {
    // Names that start at the root or climb out through "..", with either kind of slash, are
    // skipped without an error. The last entry shows that the rest is still unpacked and that a
    // backslash separates folders.
    ZipEntries("z/evil.zip", {{"../up", ToBytes("1")},
                              {"/tmp/absolute", ToBytes("2")},
                              {"a\\..\\..\\up", ToBytes("3")},
                              {"a/../../up", ToBytes("4")},
                              {"good\\in", ToBytes("5")}});
    UnzipFile("z/evil.zip", "z/out", true);
    EXPECT_EQ(ReadText("z/out/good/in"), "5");
    EXPECT_FALSE(fs::exists("z/up"));
    // Just the folder "good" and the file in it.
    EXPECT_EQ(std::distance(fs::recursive_directory_iterator("z/out"), {}), 2);
}

TEST_F(ZipUtilTest, BrokenArchivesLeaveWhatWasThere) {
    ZipEntries("z/a.zip", {{"a", ToBytes("the content of the file")}}, 0);
    Bytes good = engine::File::ReadBytes("z/a.zip"), changed = good;
    // Flips one bit of the content, which level 0 leaves uncompressed, so the structure stays
    // readable and only the checksum fails.
    changed[40] ^= 1;
    Write("z/out/a", "old");
    EXPECT_THROW(UnzipStream(changed, "z/out", true), engine::DataError) << "the sum doesn't fit";
    // A zip archive keeps its directory at the end, so without the last bytes it can't be opened.
    EXPECT_THROW(UnzipStream(std::span(good).first(good.size() - 10), "z/out", true), engine::DataError);
    Write("z/empty.zip", "");
    EXPECT_THROW(UnzipFile("z/empty.zip", "z/out", true), engine::DataError);
    // Overwriting was allowed each time, yet the old file is whole: it may be replaced only after
    // the new content proved right. The count below shows that no partial file stays behind
    // either.
    EXPECT_EQ(ReadText("z/out/a"), "old");
    EXPECT_EQ(std::distance(fs::directory_iterator("z/out"), {}), 1);
}

}  // namespace
}  // namespace core
