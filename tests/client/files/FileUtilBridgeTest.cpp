/*
 * Checks path and folder helpers against real files. The fixture empties the scratch folder "w" in
 * the working directory before a test, the test writes files with engine::File::Write, calls the
 * static functions of FileUtilBridge and compares their answers with the disk. The last test also
 * relies on state that lives between calls: sourceFolder, and the memory of which scripts were
 * already reported.
 */
#include <chrono>
#include <filesystem>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/files/FileUtilBridge.h"
#include "engine/files/File.h"
#include "engine/log/Error.h"

namespace client {
namespace {

namespace fs = std::filesystem;
using engine::File::Write;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

class FileUtilBridgeTest : public testing::Test {
protected:
    FileUtilBridgeTest() {
        fs::remove_all("w");
        fs::create_directory("w");
    }
};

TEST_F(FileUtilBridgeTest, ADotInTheLastNameMakesItAFile) {
    for (auto [path, folder] : {std::pair{"w/x/y/z.txt", "w/x/y"},
                                {"w/x/v1.2", "w/x"},
                                {"w/com.vemra.game/files", "w/com.vemra.game/files"},
                                {"w/x/new/", "w/x/new/"}}) {
        // Only a dot in the last segment cuts that segment off: "w/x/v1.2" gives "w/x", while a
        // dot in an earlier segment leaves the path whole. A closing slash is kept.
        EXPECT_EQ(FileUtilBridge::EnsureDir(path), folder);
        EXPECT_TRUE(fs::is_directory(folder)) << folder;
        // The path itself exists just when it is the folder; for a file name the parent is made,
        // but no file.
        EXPECT_EQ(fs::exists(path), path == std::string(folder)) << path;
    }
}

TEST_F(FileUtilBridgeTest, FoldersAreEmptiedAndOnlyThoseThatExist) {
    Write("w/a/b/c", "");
    Write("w/a/d", "");
    FileUtilBridge::CreateEmptyPath("w/a");
    EXPECT_TRUE(fs::is_empty("w/a"));
    FileUtilBridge::CreateEmptyPath("w/new/deep");
    FileUtilBridge::DeletePathAndCurr("w/new");
    EXPECT_FALSE(fs::exists("w/new"));
    // Deleting a folder that is already gone passes quietly here, whereas DeletePath throws.
    FileUtilBridge::DeletePathAndCurr("w/new");
    EXPECT_THROW(FileUtilBridge::DeletePath("w/new"), std::exception);
}

TEST_F(FileUtilBridgeTest, TextsListsAndPaths) {
    Write("w/bom", "\xEF\xBB\xBF早");
    EXPECT_EQ(FileUtilBridge::ReadAllText("w/bom"), "早");
    EXPECT_THROW(FileUtilBridge::ReadAllText("w/none"), engine::FileError);
    Write("w/s/1.txt", "");
    Write("w/s/t/2.txt", "");
    const std::string folder = fs::absolute("w/s");
    // The last argument picks the depth: 0 stays in the folder, 1 also finds t/2.txt, and 2 is
    // refused.
    EXPECT_THAT(FileUtilBridge::FindFileLua("w/s", "*.txt", 0), ElementsAre(folder + "/1.txt"));
    EXPECT_EQ(FileUtilBridge::FindFileLua("w/s", "*.txt", 1).size(), 2u);
    EXPECT_THROW(FileUtilBridge::FindFileLua("w/s", "*.txt", 2), engine::ArgumentError);
    // Backslashes turn into slashes. One leading slash of the second part is absorbed at the
    // joint, so "a/" and "//c" give "a//c", not "a/c".
    for (auto [first, second, path] : {std::tuple{"a\\b", "/c", "a/b/c"}, {"a/", "//c", "a//c"}})
        EXPECT_EQ(FileUtilBridge::CombinePath(first, second), path);
}

TEST_F(FileUtilBridgeTest, ChangedScriptsAreNamedOnce) {
    // Mixed separators and a closing backslash must still yield names relative to this folder,
    // with dots between the segments.
    FileUtilBridge::sourceFolder = fs::absolute("w").string() + "\\scripts\\";
    Write("w/scripts/ui/bag/BagView.lua", "abc");
    // Only the last ".lua" is cut from a name, so this script is called "x.lua".
    Write("w/scripts/x.lua.lua", "");
    Write("w/scripts/readme.txt", "");
    // The list is flat: a name, then its MD5 in upper-case hex.
    EXPECT_THAT(FileUtilBridge::GetAllLuaMD5(),
                UnorderedElementsAre("ui.bag.BagView", "900150983CD24FB0D6963F7D28E17F72", "x.lua",
                                     "D41D8CD98F00B204E9800998ECF8427E"));
    EXPECT_THAT(FileUtilBridge::GetChangedLuaFile(), UnorderedElementsAre("ui.bag.BagView", "x.lua"));
    // The call before remembered both scripts, so without a change nothing is left to name.
    EXPECT_THAT(FileUtilBridge::GetChangedLuaFile(), ElementsAre());
    // The scripts' editor writes later, and the disk's clock is coarse.
    fs::last_write_time("w/scripts/x.lua.lua", fs::file_time_type::clock::now() + std::chrono::seconds(1));
    EXPECT_THAT(FileUtilBridge::GetChangedLuaFile(), ElementsAre("x.lua"));
    // The folder is static and would otherwise still be set for later tests.
    FileUtilBridge::sourceFolder.clear();
}

}  // namespace
}  // namespace client
