/*
 * Checks the making, applying and publishing of differences between script packs. A difference
 * holds only new or altered entries, while a separate list names the files of the new pack, so
 * that removed files can be left out when old pack and difference are merged. The merged pack must
 * equal the new one byte for byte.
 */
#include <filesystem>

#include <gmock/gmock.h>

#include "engine/files/File.h"
#include "engine/log/Error.h"
#include "script/state/ScriptPackFile.h"
#include "startup/update/PackDiff.h"
#include "startup/update/PackRelease.h"

namespace startup {
namespace {

using engine::File::ReadText;
using Files = std::map<std::string, std::string>;

// The folder is emptied first, or files of the previous case would be packed as well. It is
// created by hand because a case without files writes nothing that would create it.
void Pack(const Files& files, const std::string& path) {
    std::filesystem::remove_all("files");
    std::filesystem::create_directory("files");
    for (const auto& [name, text] : files) engine::File::Write("files/" + name, text);
    script::ScriptPackFile::Pack("files", path);
}

// The same bytes on each run, and hard to compress, so a big file stays big in the pack. The
// unsigned state wraps around by design, and the top byte is taken.
std::string Noise(std::size_t size) {
    std::string noise(size, ' ');
    unsigned state = 1;
    for (char& c : noise) c = static_cast<char>((state = state * 1664525 + 1013904223) >> 24);
    return noise;
}

TEST(PackDiffTest, AnOldPackAndItsDifferenceGiveTheNewPack) {
    const Files old = {{"a.lua", "a"}, {"Core/b.lua", "b"}, {"Core/Main/c.lua", "c"}, {"z.lua", ""}};
    const struct {
        Files files;
        // Counts new and altered files, not removed ones: leaving only c.lua gives 0, while adding
        // 0.lua, Core/b and zz.lua gives 3.
        int changed;
    } cases[] = {
        {old, 0},
        {{{"a.lua", "A"}, {"Core/b.lua", "b"}, {"Core/Main/c.lua", "c"}, {"z.lua", "z"}}, 2},
        {{{"Core/Main/c.lua", "c"}}, 0},
        {{{"0.lua", "0"}, {"a.lua", "a"}, {"Core/b", "b"}, {"Core/b.lua", "b"}, {"zz.lua", "z"}}, 3},
        {{{"a.lua", "a"}, {"big.lua", Noise(4 << 20)}}, 1},
        {{}, 0},
    };
    Pack(old, "old.zip");
    for (const auto& [files, changed] : cases) {
        Pack(files, "new.zip");
        PackDiff::Make("old.zip", "new.zip", "diff.zip");
        EXPECT_EQ(script::ScriptPackReader("diff.zip").Entries().size(), static_cast<std::size_t>(changed));
        // The list goes through its text form and back, so writing and parsing it are tested along
        // the way.
        PackDiff::Apply("old.zip", "diff.zip", PackDiff::ParseFileList(PackDiff::WriteFileList("new.zip")),
                        "merged.zip");
        // Compared as a plain truth value, so that a failure doesn't print packs of 4 MiB.
        EXPECT_TRUE(ReadText("merged.zip") == ReadText("new.zip")) << testing::PrintToString(files).substr(0, 200);
    }
    // The first 30 bytes are no complete pack. Apply must throw and leave no half-made result
    // behind.
    engine::File::Write("diff.zip", ReadText("old.zip").substr(0, 30));
    EXPECT_THROW(PackDiff::Apply("old.zip", "diff.zip", {}, "broken.zip"), engine::DataError);
    EXPECT_FALSE(std::filesystem::exists("broken.zip"));
}

TEST(PackReleaseTest, PublishesWhatClientsAskFor) {
    const PackRelease release = PackRelease::Scripts(7, true);
    EXPECT_EQ(PackRelease::Scripts(7, false).PackName(5), "LuaDiff32_5to7.zip");
    EXPECT_EQ(PackRelease::NativeCode(7, "arm64-v8a").PackName(5), "natcodeDiff_5to7_arm64-v8a.zip");
    EXPECT_EQ(PackRelease::NativeCode(7, "arm64-v8a").VersionListName(), "version_list_7_arm64-v8a.txt");

    Pack({{"Core/b.lua", "b"}}, "old.zip");
    Pack({{"Core/b.lua", "b"}, {"a.lua", "a"}}, "new.zip");
    release.Publish("published", "new.zip", {{5, "old.zip"}});
    // The whole pack is published as a difference from version 0, for clients with nothing to
    // build on. With the one from 5 that makes the two entries of the version list.
    EXPECT_EQ(ReadText("published/LuaDiff64_0to7.zip"), ReadText("new.zip"));
    EXPECT_EQ(ReadText("published/LuaDiff64_0to7.txt"), "Core/b.lua\na.lua\n");
    const VersionList list = ParseVersionList(ReadText("published/version_list_64_7.txt"));
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list.at(5).size, static_cast<int>(std::filesystem::file_size("published/LuaDiff64_5to7.zip")));
    EXPECT_THAT(list.at(0).md5, testing::MatchesRegex("[0-9a-f]{32}"));
}

TEST(PackReleaseTest, LeavesBrokenLinesOut) {
    const VersionList list = ParseVersionList("3 7 10 AB\r\n\n4 7 10\n5 7 x cd\n6 7 10  ef\n9 7 12 cd");
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list.at(3).md5, "ab");
    EXPECT_EQ(list.at(9).size, 12);
}

}  // namespace
}  // namespace startup
