/*
 * Runs the file, path, Base64 and address helpers of FileUtils and compares what they return with
 * what is on disk. The fixture gives its tests a fresh folder f, which must exist because
 * CreateFile and EnsureDirectory refuse to make the outermost folder of a path. Within a file test
 * the steps build on each other, as files left by one call are the input of the next. The path,
 * Base64 and address tests work on text alone.
 */
#include <filesystem>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/files/FileUtils.h"
#include "core/files/Text.h"
#include "engine/files/File.h"
#include "engine/log/Error.h"

namespace core {
namespace {

namespace fs = std::filesystem;
using namespace FileUtils;
using testing::ElementsAre;

std::string Read(const fs::path& path) {
    return engine::File::ReadText(path);
}

class FileUtilsTest : public testing::Test {
protected:
    FileUtilsTest() {
        fs::remove_all("f");
        fs::create_directory("f");
    }
};

TEST_F(FileUtilsTest, FilesAreWrittenWholeAndAppendedTo) {
    EXPECT_TRUE(CreateFile("f/a/", "x.txt", ToBytes("longer")));
    EXPECT_TRUE(CreateFile("f/a/x.txt", "", ToBytes("one")));
    EXPECT_TRUE(AppendFile("f/a/", "x.txt", ToBytes("two")));
    EXPECT_EQ(Read("f/a/x.txt"), "onetwo");
    EXPECT_TRUE(AppendFile("f/b", "x", ToBytes("no separator"))) << "the folder and the name are put together";
    EXPECT_EQ(Read("f/bx"), "no separator");

    EXPECT_FALSE(CreateFile("", "", {}));
    EXPECT_FALSE(CreateFile("outermost/", "x", {}));
    EXPECT_FALSE(fs::exists("outermost"));
    EXPECT_FALSE(CreateFile("f/a", "", ToBytes("a folder is there")));
    EXPECT_FALSE(AppendFile("f/a", "", ToBytes("a folder is there")));

    EXPECT_EQ(ReadFileToBase64("f/a/x.txt"), "b25ldHdv");
    EXPECT_EQ(ReadFile("f/none"), std::nullopt);
    EXPECT_EQ(ReadFileToBase64("f/none"), std::nullopt);
}

TEST_F(FileUtilsTest, FoldersAreMadeBelowTheOutermost) {
    // The last part counts as a file name, so only f/a and f/a/b are made.
    EXPECT_TRUE(EnsureDirectory("f/a/b/c.txt"));
    EXPECT_TRUE(fs::is_directory("f/a/b"));
    EXPECT_FALSE(fs::exists("f/a/b/c.txt"));
    for (const char* path : {"abc", "/x", "abc/", "abc/d/e", "/nowhere-at-all/x"})
        EXPECT_FALSE(EnsureDirectory(path)) << path;
    EXPECT_FALSE(fs::exists("abc"));
}

TEST_F(FileUtilsTest, CopiesAndMovesReplaceFiles) {
    engine::File::Write("f/from/d/g", "g");
    engine::File::Write("f/from/f", "new");
    engine::File::Write("f/to/f", "old");
    EXPECT_FALSE(CopyFile("f/from/f", "f/to/f", false));
    EXPECT_EQ(Read("f/to/f"), "old");
    // A folder is merged into the target: f/to/f is replaced and f/to/d/g added, without a level
    // named "from". A single file instead goes into the target taken as a folder, as f/flat/g
    // below.
    CopyFileOrDirectory("f/from", "f/to");
    EXPECT_EQ(Read("f/to/f") + Read("f/to/d/g"), "newg");
    CopyFileOrDirectory("f/from/d/g", "f/flat");
    EXPECT_EQ(Read("f/flat/g"), "g");
    EXPECT_TRUE(CopyFile("f/from/d/g", "f/more/h", false));
    EXPECT_FALSE(CopyFile("f/none", "f/more/h", true));
    EXPECT_EQ(Read("f/more/h"), "g");

    EXPECT_THROW(CopyFileOrDirectory("f/from", "f/from/d/deeper"), engine::ArgumentError) << "would never end";
    EXPECT_FALSE(fs::exists("f/from/d/deeper"));

    ReName("f/from/f", "f/moved/here/x");
    // Replaces the file that the call before put there; the missing source of the next call then
    // leaves it as it is.
    ReName("f/from/d/g", "f/moved/here/x");
    ReName("f/none", "f/moved/here/x");
    EXPECT_EQ(Read("f/moved/here/x"), "g");
    EXPECT_FALSE(fs::exists("f/from/f"));
}

TEST_F(FileUtilsTest, DeletingStopsAtLinks) {
    engine::File::Write("f/kept/x", "x");
    engine::File::Write("f/d/y", "y");
    engine::File::Write("f/d/e/f/z", "z");
    // The link's target is absolute, since a relative one would be looked up from f/d, where the
    // link lies.
    fs::create_directory_symlink(fs::absolute("f/kept"), "f/d/link");
    // Removes only the files directly in the folder. DeletePath also takes the subfolders but
    // keeps the folder itself, and DeletePathAndCurr removes that too. On a missing path those two
    // do nothing, while this one throws.
    DeletePathFiles("f/d");
    EXPECT_FALSE(fs::exists("f/d/y"));
    EXPECT_TRUE(fs::exists("f/d/e/f/z"));
    DeletePath("f/d");
    EXPECT_TRUE(fs::is_empty("f/d"));
    EXPECT_TRUE(fs::exists("f/kept/x"));
    CreateEmptyPath("f/d/new");
    DeletePathAndCurr("f/d");
    EXPECT_FALSE(fs::exists("f/d"));
    DeletePath("f/d");
    DeletePathAndCurr("f/d");
    DeleteFile("f/d");
    EXPECT_ANY_THROW(DeletePathFiles("f/d"));
}

TEST_F(FileUtilsTest, FindsFilesByPattern) {
    for (const char* name : {"f/a.lua", "f/b/c.lua", "f/b/c.txt", "f/ab"}) engine::File::Write(name, "");
    // Points back to f, so a search that followed links would go round in circles.
    fs::create_directory_symlink(fs::absolute("f"), "f/b/loop");
    const std::string root = fs::absolute("f").string();
    // Files of subfolders come before the folder's own, and the paths are absolute even for a
    // relative start.
    EXPECT_THAT(FindFile("f", "*.lua"), ElementsAre(root + "/b/c.lua", root + "/a.lua"));
    EXPECT_THAT(FindFile("f", "*.lua", false), ElementsAre(root + "/a.lua"));
    struct Case {
        const char* pattern;
        std::size_t found;
    };
    // "*.*" also finds ab, which has no dot. "*a*a*" finds only a.lua, whose name has two, and "c"
    // finds nothing because a pattern has to cover the whole name.
    for (auto [pattern, found] : {Case{"*", 4}, {"*.*", 4}, {"?.???", 3}, {"a*b*", 1}, {"*a*a*", 1}, {"", 0}, {"c", 0}})
        EXPECT_EQ(FindFile("f", pattern).size(), found) << pattern;
    EXPECT_ANY_THROW(FindFile("f/none", "*"));
    // The length 3 keeps the zero byte in the path; cut off there, it would be f/, which exists.
    EXPECT_ANY_THROW(FindFile({"f/\0", 3}, "*"));
}

TEST(PathTexts, AreJoinedWithOneSlash) {
    EXPECT_EQ(CombinePath("x\\y", "/z"), "x/y/z");
    EXPECT_EQ(CombinePath("", "z"), "/z");
    // One slash is taken from each side of the joint and one put in, so x and /z give x//z.
    EXPECT_EQ(CombinePath("x/", "//z"), "x//z");
    EXPECT_EQ(CombinePath({"a:", "/x/", "/y"}), "a:/x/y");
    EXPECT_EQ(CombinePath({"a", "", "b"}), "a//b");
    EXPECT_EQ(CombinePath({"a\\", "\\b"}), "a/b");
}

TEST(Base64, ReadsWhatItWritesAndNothingElse) {
    for (auto [plain, coded] :
         {std::pair{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xff\xfe\xfd", "//79"}}) {
        EXPECT_EQ(BytesToBase64String(ToBytes(plain)), coded);
        EXPECT_EQ(Base64StringToBytes(coded), ToBytes(plain));
    }
    EXPECT_EQ(Base64StringToBytes("Zm\r\n9v "), ToBytes("foo"));
    for (const char* bad : {"Z", "Zg=", "Zg", "Z===", "====", "=Zg=", "Zg=v", "Zg*=", "Zm9vZ"})
        EXPECT_THROW(Base64StringToBytes(bad), engine::DataError) << bad;
}

TEST(TimeUrl, AddsTheTimeOnce) {
    EXPECT_EQ(GetTimeUrl(""), "");
    EXPECT_EQ(GetTimeUrl("u?time=5"), "u?time=5");
    EXPECT_THAT(GetTimeUrl("u"), testing::MatchesRegex("u\\?time=[0-9]{13}"));
    // The ?time= here is not at the first question mark and does not count as a time already
    // there, so another one follows, joined with &.
    EXPECT_THAT(GetTimeUrl("u?a=1?time=5"), testing::MatchesRegex("u\\?a=1\\?time=5&time=[0-9]{13}"));
}

}  // namespace
}  // namespace core
