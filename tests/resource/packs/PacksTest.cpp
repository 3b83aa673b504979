/*
 * Runs the pack service, the check of local files and the update of single resources against real
 * folders, with a local server for downloads. The fixture lays out a package whose table, pack
 * description and packs are made from the same rows, and each test then starts a Device and
 * damages, removes or replaces files. Work ends in callbacks that arrive while Device::Until runs
 * frames, so tests set a flag there and wait for it. Ids, versions and paths hang together:
 * resource 1002 with version 2 is unpacked to data/art/b_v2.kq.
 */
#include <gmock/gmock.h>

#include "client/config/BuildConfig.h"
#include "core/files/FileHelper.h"
#include "resource/items/ResourceConfig.h"
#include "resource/packs/Device.h"
#include "resource/packs/LiteCheck.h"
#include "resource/packs/PackDescription.h"
#include "resource/packs/PackFile.h"
#include "resource/packs/SingleResUpdateTask.h"
#include "resource/packs/UnpackChannel.h"

namespace resource {
namespace {

namespace fs = std::filesystem;
using core::GameConfig;
using engine::File::ReadText;
using testing::HasSubstr;

/// A package with resources of all sorts.
class PacksTest : public testing::Test {
protected:
    PacksTest() {
        // The members are built before this body, so the Device already exists, but it reads
        // nothing from these folders until Start. The package must be complete by then.
        fs::remove_all("data");
        fs::remove_all("package");
        engine::File::Write("package/bytes/resinfo.bytes", TableFile(rows));
        engine::File::Write("package/art/loose.kq", "loose");
        // 1002 is in two packs, 1007 is said to be missing, and 1008 is in no pack. 1000 is not
        // listed because its file lies openly in the package.
        const PackDescription description{
            .packs = {{"p0", {1001, 1002}}, {"p1", {1002, 1003}}, {"p2", {1004}}, {"bad", {1005}}, {"none", {1006}}},
            .missing = std::vector<int>{1007},
            .hasExtensionPack = true};
        engine::File::Write("package/pack_desc.kq", description.Write());
        // Only p0 to p2 get a file. "bad" and "none" are known from the description alone, until a
        // test writes one of them.
        for (std::size_t i = 0; i < 3; ++i) {
            PackWriter pack("package/p" + std::to_string(i) + ".zip", PACK_HEAD);
            for (int id : description.packs[i].resources) {
                // The id serves as an index, so the rows must run from 1000 upwards without a gap.
                const Row& row = rows[static_cast<std::size_t>(id - 1000)];
                pack.Add(row.folder + row.name, row.version, ResType::eCustom, ToBytes(row.content));
            }
            pack.Finish();
        }
        // These are global and would otherwise carry over from the test before.
        GameConfig::s_dicSingleResVersion.reset();
        UnpackManager::s_localFileError = false;
        UnpackManager::s_localFileErrorMes.clear();
    }
    ~PacksTest() override { GameConfig::s_dicSingleResVersion.reset(); }

    // The resource must be in the table, and the Device must have been started.
    static ResInfo& Info(int id) { return *ResourceManager::Instance->GetResInfo(id); }
    /// Asks for the resource until its pack has ended.
    bool Unpack(int id) {
        bool hasEnded = false;
        // A refused request returns false at once, without waiting. True means only that the
        // attempt has ended: it is also the result for a pack whose file does not exist.
        return device.packs->TryLoadFromPack(Info(id), [&] { hasEnded = true; }) &&
               device.Until([&] { return hasEnded; });
    }

    std::vector<Row> rows = {
        {1000, 1, "loose", "loose"}, {1001, 1, "a", "first"},     {1002, 2, "b", "second"},
        {1003, 1, "c", "third"},     {1004, 1, "d", "fourth"},    {1005, 1, "e", "fifth"},
        {1006, 1, "f", "sixth"},     {1007, 1, "g", "extension"}, {1008, 1, "h", "fetched before"}};
    // Must stay above the device, which asks it for its port.
    ContentServer server;
    Device device{server.Port()};
};

TEST_F(PacksTest, ResourcesComeOutOfPacks) {
    device.Start();
    EXPECT_TRUE(ResourceConfig::s_bHasExtraPack);
    // Not in any pack, so there is nothing to request.
    EXPECT_FALSE(device.packs->TryLoadFromPack(Info(1000)));
    EXPECT_FALSE(device.packs->IsResourceAvailable(Info(1007)));
    EXPECT_TRUE(device.packs->IsResourceAvailable(Info(1001)));

    // All at once: there are three channels, and one line to read files.
    int ended = 0;
    // Five requests fall on three packs and 1001 is asked for twice, yet each request must get its
    // own call back.
    for (int id : {1001, 1002, 1003, 1004, 1001})
        EXPECT_TRUE(device.packs->TryLoadFromPack(Info(id), [&] { ++ended; })) << id;
    EXPECT_TRUE(device.Until([&] { return ended == 5; }));
    EXPECT_EQ(ReadText("data/art/a_v1.kq"), "first");
    EXPECT_EQ(ReadText("data/art/b_v2.kq"), "second");
    EXPECT_EQ(ReadText("data/art/c_v1.kq"), "third");
    EXPECT_EQ(ReadText("data/art/d_v1.kq"), "fourth");
    // Once the file is out, another request is turned down.
    EXPECT_FALSE(device.packs->TryLoadFromPack(Info(1001)));
    EXPECT_TRUE(device.packs->CheckPackFilesExist("p0"));
    EXPECT_FALSE(UnpackManager::s_localFileError);
    // The working folder for unpacking must be empty again at the end.
    EXPECT_TRUE(fs::is_empty("data/unpacking"));
}

TEST_F(PacksTest, BadPacksLeaveNothingBehind) {
    using data::Int;
    using data::Text;
    auto file = [](std::string_view name, std::string_view content) {
        return Text(name) + Int(1) + Int(34) + Int(static_cast<std::uint32_t>(content.size())) + ToBytes(content);
    };
    // The first file is good in every case. It can therefore show whether a fault further back in
    // the pack keeps all of it from being put in place.
    const core::Bytes head = Text("tsk_pack") + Int(2), files = file("art/e", "fifth") + file("art/x", "other"),
                      sums = data::Bytes({0, 0}) + Int(0);
    const std::string good = core::Md5Util::GetBytesMd5(ToBytes("fifth"));
    struct Case {
        core::Bytes pack;
        std::string left;  ///< at the place of the first file
    };
    // The first five must change nothing: a wrong second sum, three sums for two files, an end
    // right after the entries, a foreign head, and a name that leads out of the folder. The last
    // two carry no sums and are accepted.
    for (const Case& c : std::vector<Case>{
             {head + files + sums + Int(2) + Text(good) + Text("00"), "old"},
             {head + files + sums + Int(3) + Text(good) + Text("") + Text(""), "old"},
             {head + files, "old"},
             {Text("tsk") + Int(2) + files, "old"},
             {head + file("art/e", "fifth") + file("../x", "other") + data::Bytes({1, 0}), "old"},
             {head + files + data::Bytes({1, 0}), "fifth"},
             {head + files + sums + Int(0), "fifth"},
         }) {
        // Each case starts with an empty data folder and services of its own, so nothing is
        // remembered from the case before.
        fs::remove_all("data");
        engine::File::Write("package/bad.zip", c.pack);
        Device fresh;
        fresh.Start();
        // An older file at the same place shows whether the pack has replaced it.
        engine::File::Write("data/art/e_v1.kq", "old");
        bool hasEnded = false;
        fresh.packs->RequestUnpack("bad", [&] { hasEnded = true; });
        ASSERT_TRUE(fresh.Until([&] { return hasEnded; }));
        EXPECT_EQ(ReadText("data/art/e_v1.kq"), c.left);
        // The second file must appear exactly when the first one was replaced.
        EXPECT_EQ(fs::exists("data/art/x_v1.kq"), c.left == "fifth");
    }
}

TEST_F(PacksTest, AMissingPackIsToldOf) {
    device.Start();
    // The first attempt is accepted and ends, although the pack has no file. Only the next request
    // is refused, and that one sets the flag and names both the resource and the pack.
    EXPECT_TRUE(Unpack(1006));
    UnpackManager::s_localFileError = false;
    EXPECT_FALSE(device.packs->TryLoadFromPack(Info(1006)));
    EXPECT_TRUE(UnpackManager::s_localFileError);
    EXPECT_THAT(UnpackManager::s_localFileErrorMes, HasSubstr("art/f_v1.kq none"));
    EXPECT_FALSE(device.packs->CheckPackFilesExist("none"));
}

TEST_F(PacksTest, ExtensionsTellWhatIsStillMissing) {
    device.Start();
    PackDescription description;
    // This list replaces the one from the package: 1001 becomes unavailable and 1007, missing
    // until now, becomes available.
    description.missing = {1001};
    engine::File::Write("data/pack_desc_v2.kq", description.Write());
    engine::File::Write("data/broken.kq", "tsk");
    device.packs->LoadPackDesc("data/pack_desc_v2.kq");
    // A path without a file and a file that is cut short must both leave the loaded list as it is.
    for (const char* path : {"data/none.kq", "data/broken.kq"}) device.packs->LoadPackDesc(path);
    EXPECT_FALSE(device.packs->IsResourceAvailable(Info(1001)));
    EXPECT_TRUE(device.packs->IsResourceAvailable(Info(1007)));

    client::BuildConfig::isMicroend = true;
    EXPECT_FALSE(device.packs->IsResourceAvailable(Info(1007)));
    EXPECT_TRUE(device.packs->IsResourceAvailable(ResInfo("x", "bytes/")));
    EXPECT_FALSE(device.packs->TryLoadFromPack(Info(1002)));
    // The flag is global, so it has to be put back for the tests that follow.
    client::BuildConfig::isMicroend = false;
}

TEST_F(PacksTest, ScriptsAreUnpackedOnce) {
    using data::Int;
    using data::Text;
    device.Start();
    auto prepare = [&] {
        // Stays empty until the call back, which keeps "no answer yet" apart from the answer
        // false.
        std::optional<bool> result;
        device.packs->PrepareLuaScripts(true, [&](bool ok) { result = ok; });
        EXPECT_TRUE(device.Until([&] { return result.has_value(); }));
        return *result;
    };
    // There is no archive in the package yet.
    EXPECT_FALSE(prepare());
    core::QelmarStream archive;
    archive.Write(Text("tsk") + Int(2) + Text("Vakre/hostlib.lua") + Int(1) + ToBytes("1") + Text("a/b.lua") + Int(1) +
                  ToBytes("2"));
    archive.Compress();
    engine::File::Write("package/lua64.zip", archive.GetBytes());
    EXPECT_TRUE(prepare());
    EXPECT_EQ(ReadText("data/a/b.lua"), "2");
    // With the archive gone, success can only come from what was unpacked before.
    fs::remove("package/lua64.zip");
    EXPECT_TRUE(prepare());
}

/// What the check is to leave alone differs from its record too.
TEST_F(PacksTest, TheCheckFetchesBadFilesAgain) {
    device.Start();
    // The pack of 1003 is used up first, so the damage done to c below cannot be mended from it.
    ASSERT_TRUE(Unpack(1003));
    engine::File::Write("data/art/loose_v1.kq", "damaged, but the package has it");
    engine::File::Write("data/art/a_v1.kq", "so does a pack");
    engine::File::Write("data/art/h_v1.kq", "damaged");
    engine::File::Write("data/art/d_v7.kq", "newer than its record");
    engine::File::Write("data/art/c_v1.kq", "damaged");
    // The record names version 7 for 1004, whose file exists, and version 9 for 1008, whose file
    // does not. The first must be kept, and the second dropped in favour of the version in the
    // table.
    GameConfig::s_dicSingleResVersion = std::map<int, int>{{1004, 7}, {1008, 9}};  // the second one's file is gone
    Info(1002).m_Version = 5;                                                      // and its pack has version 2
    auto sum = [](const std::string& text) {
        const std::string md5 = core::Md5Util::GetBytesMd5(ToBytes(text));
        // File names on the server carry the first four and the last four of the 32 digits of the
        // MD5 sum.
        return "_" + md5.substr(0, 4) + md5.substr(28);
    };
    server.Put("StreamingAssets/art/h" + sum("fetched before") + ".kq", ToBytes("fetched before"));
    server.Put("StreamingAssets/art/c" + sum("third") + ".kq", ToBytes("not what the record says"));
    server.Put("StreamingAssets/art/b" + sum("second") + ".kq", ToBytes("second"));
    server.Put("StreamingAssets/art/f" + sum("sixth") + ".kq", ToBytes("sixth"));
    ContentServer first;
    first.Put("StreamingAssets/art/f" + sum("sixth") + ".kq", ToBytes("wrong"));
    // The two lists belong together by position. The first server has only a wrong f, so the right
    // one must come from the second.
    core::ServerConfig::s_cdnAddressList = {"127.0.0.1", "127.0.0.1"};
    core::ServerConfig::s_cdnPortList = {std::to_string(first.Port()), std::to_string(server.Port())};

    LiteCheck check;
    int done = 0, last = 0;
    auto table = static_cast<ResInfoResMgr*>(ResourceManager::Instance->GetManager(ResType::eResInfo))->GetTable();
    check.StartCheck(
        *table, [&] { ++done; },
        [&](int step, float progress, int, int) {
            // Steps may repeat but never go back.
            EXPECT_GE(step, last);
            EXPECT_LE(progress, 1);
            last = step;
        },
        [](const std::string& error) { ADD_FAILURE() << error; });
    ASSERT_TRUE(device.Until([&] {
        check.Update();
        return done > 0;
    }));
    // One more update after the end must not report the end again.
    check.Update();
    EXPECT_EQ(done, 1);
    EXPECT_EQ(last, 4);
    // Files that the package or a pack can supply are deleted, not downloaded.
    EXPECT_FALSE(fs::exists("data/art/loose_v1.kq"));
    EXPECT_FALSE(fs::exists("data/art/a_v1.kq"));
    EXPECT_EQ(ReadText("data/art/h_v1.kq"), "fetched before");
    EXPECT_EQ(ReadText("data/art/c_v1.kq"), "damaged") << "there is nothing better";
    EXPECT_TRUE(fs::exists("data/art/d_v7.kq"));
    EXPECT_EQ(Info(1008).GetPackFilePath(), "data/art/h_v1.kq");
    EXPECT_EQ(ReadText("data/art/b_v5.kq"), "second");
    EXPECT_EQ(ReadText("data/art/f_v1.kq"), "sixth") << "its pack is missing";
    // Names are counted, not requests. Only four files were put there, so at least one of the five
    // names got a 404.
    EXPECT_EQ(server.TakeAsked().size(), 5u);
    // Emptying the record and loading it from disk shows that the change was saved and not just
    // made in memory.
    GameConfig::s_dicSingleResVersion.reset();
    core::FileHelper::LoadResVersion(ResInfo::VersionRecordPath());
    EXPECT_EQ(GameConfig::s_dicSingleResVersion, (std::map<int, int>{{1004, 7}})) << "also at the next start";
}

TEST_F(PacksTest, TheCheckFetchesWhatADamagedPackKeepsBack) {
    const std::string good = ReadText("package/p0.zip"), md5 = core::Md5Util::GetBytesMd5(ToBytes("first"));
    server.Put("StreamingAssets/art/a_" + md5.substr(0, 4) + md5.substr(28) + ".kq", ToBytes("first"));
    // The offset right behind the last content of the pack, since "second" has six letters and is
    // the last file in p0.
    const std::size_t sums = good.find("second") + 6;
    std::string wrongFile = good, wrongCount = good;
    // Damages the first letter of the second file, so its sum no longer fits.
    wrongFile[sums - 6] = 'X';
    // Two bytes and a number of four bytes come first, so offset 6 hits the count of the sums.
    wrongCount[sums + 6] = 'X';
    // The third variant ends with the last content and has nothing behind it.
    for (const std::string& pack : {wrongFile, wrongCount, good.substr(0, sums)}) {
        fs::remove_all("data");
        engine::File::Write("package/p0.zip", pack);
        Device fresh(server.Port());
        fresh.Start();
        bool hasEnded = false, isDone = false;
        fresh.packs->RequestUnpack("p0", [&] { hasEnded = true; });
        ASSERT_TRUE(fresh.Until([&] { return hasEnded; }));
        // The file a is itself undamaged, but its pack was refused as a whole.
        ASSERT_FALSE(fs::exists("data/art/a_v1.kq"));
        fresh.packs->ForgetUnpacked();  // as in the next start

        LiteCheck check;
        check.m_checkMd5 = true;
        auto table = static_cast<ResInfoResMgr*>(ResourceManager::Instance->GetManager(ResType::eResInfo))->GetTable();
        // Progress and errors are left without a callback, which the check has to accept.
        check.StartCheck(*table, [&] { isDone = true; }, {}, {});
        ASSERT_TRUE(fresh.Until([&] {
            check.Update();
            return isDone;
        }));
        EXPECT_EQ(ReadText("data/art/a_v1.kq"), "first");
    }
}

TEST_F(PacksTest, SingleResourcesGetVersionsOfTheirOwn) {
    device.Start();
    server.Put("art/a_9.kq", ToBytes("ninth"));
    server.Put("art/b.kq", ToBytes("plain"));
    SingleResUpdateTask task;
    auto run = [&](std::vector<std::string> names) {
        task.Init(names);
        // A list that cannot be read fails in Init already, so nothing is started.
        if (task.HasError()) return false;
        task.StartUpdate();
        EXPECT_TRUE(device.Until([&] {
            // Called on each look, so a download that fails gets further chances while the test
            // waits.
            task.Retry();
            return task.IsDone() || task.HasError();
        }));
        return task.IsDone();
    };
    // The wanted version is on disk already, and the server is asked for it all the same.
    engine::File::Write("data/art/a_v9.kq", "ninth");
    // "1001_9" asks for art/a_9.kq and is stored as a_v9.kq. "1002" has no version, so art/b.kq is
    // fetched, stored under the table's version 2 and reported as 0. The unknown id 4711 is passed
    // over.
    EXPECT_TRUE(run({"1001_9", "4711_2", "1002"}));
    EXPECT_EQ(task.GetResVersions(), (std::map<int, int>{{1001, 9}, {1002, 0}}));
    EXPECT_EQ(server.TakeAsked().size(), 2u) << "the first one also where it is there";
    EXPECT_EQ(ReadText("data/art/a_v9.kq"), "ninth");
    EXPECT_EQ(ReadText("data/art/b_v2.kq"), "plain");

    EXPECT_FALSE(run({"1003_2"}));
    EXPECT_THAT(task.GetError(), HasSubstr("art/c_2.kq"));
    // One bad entry spoils the whole list, even with a good one beside it.
    for (const char* text : {"1001_x", "x_9"}) EXPECT_FALSE(run({text, "1002"}));
    EXPECT_FALSE(task.NeedUpdate());
}

TEST_F(PacksTest, AGoodPackFollowsManyBadOnes) {
    device.Start();
    std::string told;
    // The callback is static and refers to a local string, so it is cleared again below.
    UnpackChannel::OnFailure = [&](const std::string& text) { told += text; };
    // With equal length, only a look at the content can tell the two apart.
    engine::File::Write("data/art/a_v1.kq", "fIrst");  // damaged, and as long as the good one
    // Four failures are more than the three channels, so p0 comes out only if a channel can work
    // again after a failure.
    for (const std::string name : {"bad0", "bad1", "bad2", "bad3", "p0"}) {
        // Nine files are announced and none follows.
        if (name != "p0") engine::File::Write("package/" + name + ".zip", data::Text("tsk_pack") + data::Int(9));
        bool hasEnded = false;
        device.packs->RequestUnpack(name, [&] { hasEnded = true; });
        ASSERT_TRUE(device.Until([&] { return hasEnded; })) << name;
    }
    UnpackChannel::OnFailure = {};
    EXPECT_NE(told, "");
    EXPECT_EQ(ReadText("data/art/a_v1.kq"), "first");
}

}  // namespace
}  // namespace resource
