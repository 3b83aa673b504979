/*
 * Writes, copies and reads real files below a "files" folder in the working directory, then checks
 * which relative names File accepts and that a missing module is an error.
 */
#include <gtest/gtest.h>

#include "engine/files/File.h"
#include "engine/files/Module.h"
#include "engine/log/Error.h"

namespace engine {
namespace {

TEST(Files, AreReplacedWholeOrNotAtAll) {
    // Leftovers of an earlier run would spoil the count of entries at the end.
    std::filesystem::remove_all("files");
    File::Write("files/deep/a.txt", "one");
    File::Write("files/deep/a.txt", "two");
    EXPECT_EQ(File::ReadText("files/deep/a.txt"), "two");
    std::filesystem::create_directories("files/folder/inside");
    EXPECT_THROW(File::Write("files/folder", "x"), FileError);
    EXPECT_THROW(File::ReadBytes("files/none"), FileError);
    File::Write("files/empty", "");
    EXPECT_TRUE(File::ReadBytes("files/empty").empty());
    // Files under /proc give their size as zero, so reading has to go on until the end and not
    // stop at the reported size.
    EXPECT_FALSE(File::ReadText("/proc/self/status").empty()) << "a file that doesn't tell its size";
    File::Copy("files/deep/a.txt", "files/copy");
    EXPECT_EQ(File::ReadText("files/copy"), "two");
    File::Writer("files/copy").Write(File::ReadBytes("files/deep/a.txt"));
    EXPECT_EQ(File::ReadText("files/copy"), "two") << "what isn't finished changes nothing";
    int entries = 0;
    for ([[maybe_unused]] auto& entry : std::filesystem::recursive_directory_iterator("files")) ++entries;
    // The six are deep, deep/a.txt, folder, folder/inside, empty and copy.
    EXPECT_EQ(entries, 6) << "nothing temporary stays";
}

TEST(Files, NamesFromOutsideStayInTheirFolder) {
    // Two dots matter only when they are a whole part of the path, so "a..b" and "..." are plain
    // names.
    for (const char* good : {"a", "a/b.txt", "a..b/c", ".hidden", "...", "./a"})
        EXPECT_TRUE(File::StaysInside(good)) << good;
    // Backslashes and drive letters are refused on this platform too, and so is the empty name.
    for (const char* bad : {"", "..", "a/../../b", "/etc", "\\x", "c:\\x", "a\\..\\b"})
        EXPECT_FALSE(File::StaysInside(bad)) << bad;
}

TEST(Modules, ThatCannotBeOpenedAreErrors) {
    EXPECT_THROW(Module::Find("none", "Function"), FileError);
}

}  // namespace
}  // namespace engine
