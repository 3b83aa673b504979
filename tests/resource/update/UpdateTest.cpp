/*
 * Plays whole updates against local servers: the main resources, the extension, single files and
 * repairs, with lists, packs, disk or network spoilt on purpose. Each test starts from a fresh
 * package of version 1 and a server of version 3, changes what the server has or what lies in the
 * data folder, and drives the player by a check followed by an update. Afterwards it compares the
 * version in use, the record on disk and the files themselves. Settings of the client are static
 * and outlive a player, so tests that change them have to mind the next one.
 */
#include <gmock/gmock.h>

#include "client/config/LoginBridge.h"
#include "core/files/FileHelper.h"
#include "core/files/Signature.h"
#include "core/language/PreloadTask.h"
#include "engine/log/Error.h"
#include "resource/items/ResourceConfig.h"
#include "resource/packs/FileDownload.h"
#include "resource/update/Game.h"

namespace resource {
namespace {

namespace fs = std::filesystem;
using core::GameConfig;
using engine::File::ReadText;
using testing::HasSubstr;
using testing::StartsWith;

TEST(VersionLists, NameThePacksForAVersion) {
    // A line holds source, destination, size and number of parts, then a sum and a size for each
    // part. The broken ones announce two parts and bring one, have no number at the start, or give
    // a negative size.
    const std::string list =
        "5 7 2048 1 AA 2048\n"
        "5 9 5000000000 2 BB 4999999999 cc 1\r\n"
        "5 9 1 1 DD 1\n"
        "3 9 1 1 EE 1\n"
        "8 9 1 2 FF 1\n"
        "x 9 1 0\n"
        "8 9 1 1 FF -1\n"
        "\n";
    // Two lines lead from 5 to 9 and the earlier one wins; the line to 7 loses although it comes
    // first.
    std::optional<VersionItem> item = VersionItem::Choose(list, 5);
    ASSERT_TRUE(item);
    EXPECT_EQ(item->m_destVersion, 9);
    // 5,000,000,000 / 1024 is 4,882,812.5, rounded down. The size in bytes doesn't fit in 32 bits.
    EXPECT_EQ(item->SizeKB(), 4'882'812);
    ASSERT_EQ(item->parts.size(), 2u);
    // The list has this sum in small letters, so case doesn't count. A part beyond the last, as
    // below, is a plain no.
    EXPECT_TRUE(item->CheckMD5(1, "CC"));
    EXPECT_FALSE(item->CheckMD5(0, "CC"));
    EXPECT_FALSE(item->CheckMD5(2, "CC"));
    // Both lines from 8 are broken, so the choice falls back to one from an older version.
    EXPECT_EQ(VersionItem::Choose(list, 8)->m_srcVersion, 3) << "its own line is broken";
    EXPECT_FALSE(VersionItem::Choose("no list", 8));
    EXPECT_EQ(VersionItem::Parse(item->Write())->Write(), item->Write());
}

class UpdateTest : public testing::Test {
protected:
    UpdateTest() {
        fs::remove_all("data");
        // This is static, so the single versions of an earlier test would otherwise count here
        // too.
        GameConfig::s_dicSingleResVersion.reset();
        game::MakePackage();
        game::PutAll(server);
        Restart();
    }
    // Stands for closing the client and starting it again: the data folder stays, while the
    // player's own fields, such as serverVersion, return to their defaults. The old player is gone
    // before the new one is built. Requests made during the start are dropped, so TakeAsked()
    // later tells of the test's own.
    void Restart() {
        player.reset();
        player.emplace(server.Port());
        player->device.Start();
        server.TakeAsked();
    }
    // Looks at one folder without those inside it, and leaves out the folders themselves. It
    // throws if the folder doesn't exist.
    static std::set<std::string> Files(const std::string& folder) {
        std::set<std::string> files;
        for (const fs::directory_entry& entry : fs::directory_iterator(folder))
            if (entry.is_regular_file()) files.insert(entry.path().filename().string());
        return files;
    }

    ContentServer server;
    std::optional<Player> player;
};

/// Stays loaded, and is read again when an update brings a new file.
class TextResource : public ResourceItem {
public:
    using ResourceItem::ResourceItem;
    ResFormat Format() const override { return {.file = ResFormat::eBytes, .isCompressed = false}; }
    bool Parse() override {
        // Throws before the text is touched, so a failed reload keeps the old text and the
        // resource still counts as loaded.
        if (m_bReloading && ResID() == 1005) throw engine::DataError("bad data");
        text.assign(Stream()->GetBytes().begin(), Stream()->GetBytes().end());
        return true;
    }
    // The contents made by the game are never empty, so text means that a file has been read.
    bool IsLoaded() const override { return !text.empty(); }
    std::string text;
};

// A task that needs some time once the tables have changed. After OnResInfoUpdated() the first
// five calls of IsDone() give false and the sixth gives true, leaving -1. An update that ended
// without waiting for it would leave 0 or more.
class ReloadedTask : public core::PreloadTask {
public:
    void OnResInfoUpdated() override { left = 5; }
    bool IsDone() override { return --left < 0; }
    float Progress() override { return 0.5f; }
    int left = 0;
};

TEST_F(UpdateTest, BringsTheNewestVersion) {
    auto task = std::make_shared<ReloadedTask>();
    player->updates->AddPreloadProcess(task);
    RegisterKind<TextResource>({.kind = ResType::eCustom});
    // 1001 is on the list without being loaded, and 1005 will throw when it is read again. Neither
    // may keep the update from ending.
    for (int id : {1001, 1002, 1003, 1005}) player->updates->AddReloadResource(id);
    auto changed = std::dynamic_pointer_cast<TextResource>(ResourceManager::Instance->LoadResourceById(1002));
    auto same = std::dynamic_pointer_cast<TextResource>(ResourceManager::Instance->LoadResourceById(1003));
    ResourcePtr broken = ResourceManager::Instance->LoadResourceById(1005);
    ASSERT_TRUE(player->device.Until([&] { return changed->IsLoaded() && same->IsLoaded() && broken->IsLoaded(); }));
    for (const char* left : {"data/r1.kq.1-2.tmp", "data/r2.kq.new.part"}) {
        engine::File::Write(left, "x");
        // Dates the leftovers a second back, so that they are older than anything the coming
        // update writes.
        fs::last_write_time(left, fs::file_time_type::clock::now() - std::chrono::seconds(1));
    }
    EXPECT_EQ(player->Check(), "update to 3");
    EXPECT_EQ(GameConfig::s_nResVersion, 1) << "nothing has changed yet";
    EXPECT_EQ(player->Update(), "done");
    // Below 0 only if the update has asked the task until it was done.
    EXPECT_LT(task->left, 0);
    // FileVersion() counts down from 3 until id and version leave the same remainder by 3. 1002
    // leaves 0, so it has a new file of version 3; 1003 leaves 1 and goes back to version 1, the
    // file it already had.
    EXPECT_TRUE(changed->text == game::Content(1002, game::FileVersion(1002, 3)));
    EXPECT_TRUE(same->text == game::Content(1003, game::FileVersion(1003, 3)));
    EXPECT_TRUE(player->kinds.contains(2));
    EXPECT_EQ(Player::Missing(), "");
    EXPECT_EQ(ResUpdateManager::TableVersion(), 3);
    // The description in the update lists this id as missing, which the one in the package
    // doesn't.
    EXPECT_FALSE(player->device.packs->IsResIdAvailable(game::kNewExtra)) << "by the new description";
    EXPECT_EQ(core::FileHelper::LoadResVersion("data/res_version.kq"), 3);
    const std::set<std::string> kept = {"pack_desc_v3.kq", "res_version.kq", "version_list_a.txt"};
    // The tidying may go on after the update has reported its end, so this waits for it. The packs
    // and the list's leftovers must be gone as well.
    EXPECT_TRUE(player->device.Until([&] { return Files("data") == kept; }))
        << "what a killed client has left goes too";
    // An update uses up its check: a second one without a new version is refused with this
    // message.
    EXPECT_EQ(player->Update(), "最新版本,无需更新! the newest version! ");

    Restart();
    EXPECT_EQ(ResUpdateManager::TableVersion(), 3);
    EXPECT_EQ(Player::Missing(), "");
    EXPECT_EQ(player->Check(), "newest is 3, empty");
}

TEST_F(UpdateTest, OldFilesGoWhenNobodyNeedsThemAnyMore) {
    // From 1 to 2 the packs bring new files for 1001 and 1004 alone, the ids that leave the
    // remainder 2.
    const core::Bytes list = ToBytes(game::PutPacks(server, "diff_a_", 1, 2, game::kFirst));
    server.Put("version_list_a_3.txt", list);
    EXPECT_EQ(player->Check(), "update to 2") << "version 3 has brought nothing for the main list";
    EXPECT_EQ(player->Update(), "done");
    EXPECT_TRUE(fs::exists("data/art/r1001_v2.kq") && fs::exists("data/art/r1004_v2.kq"));
    game::PutAll(server);
    player->serverVersion = 3;
    EXPECT_EQ(player->Check(), "update to 3");
    EXPECT_EQ(player->Update(), "done");
    EXPECT_EQ(Player::Missing(), "");

    // A version that its table still has stays.
    server.Put("version_list_a_3.txt", ToBytes(game::PutPacks(server, "diff_a_", 3, 5, game::kFirst)));
    // Version 5 has a file 5 for 1001, which used file 2 up to now. That file is needed by no
    // table in use any more and has to go. The list's own line decides on 5, though the server
    // still announces 3.
    EXPECT_EQ(player->Check(), "update to 5");
    EXPECT_EQ(player->Update(), "done");
    EXPECT_EQ(Player::Missing(), "");
    EXPECT_FALSE(fs::exists("data/art/r1001_v2.kq"));
    EXPECT_TRUE(fs::exists("data/bytes/resinfo_v2.bytes")) << "the client's own tables stay";
}

TEST_F(UpdateTest, ANewPackageLeavesNothingOfEarlierDownloads) {
    EXPECT_EQ(player->Check(), "update to 3");
    EXPECT_EQ(player->Update(), "done");
    engine::File::Write("data/art/stranger_v1.kq", "whose?");
    engine::File::Write("data/art/r1002_v1.bytes", "another kind's");
    std::set<std::string> kept = Files("data/art");
    // 1003 and 1006 have no new file in version 3, so nothing was downloaded for them.
    EXPECT_EQ(kept, (std::set<std::string>{"r1001_v2.kq", "r1002_v1.bytes", "r1002_v3.kq", "r1004_v2.kq", "r1005_v3.kq",
                                           "stranger_v1.kq"}));

    // Imitates an installation over the old one: the package's tables and the record now say 5,
    // while the data folder still holds the downloads for version 3.
    engine::File::Write("package/bytes/resinfo.bytes", TableFile(game::Rows(5)));
    GameConfig::s_nResVersion = 5;
    player->updates->SaveVersionRecord();
    Restart();
    // Has to follow Restart(), since a new player announces 3 again.
    player->serverVersion = 5;
    server.Put("version_list_a_5.txt", ToBytes("5 5 0 0\n"));
    EXPECT_EQ(player->Check(), "newest is 5, empty");
    // Version 5 has newer files for 1001 and 1004 but still names file 3 for 1002 and 1005, so
    // those two stay. So do the files that can't be matched to a resource of the table by name and
    // kind.
    for (const char* outdated : {"r1001_v2.kq", "r1004_v2.kq"}) kept.erase(outdated);
    EXPECT_TRUE(player->device.Until([&] { return Files("data/art") == kept; }));
    EXPECT_TRUE(fs::exists("data/bytes/resinfo_v3.bytes"));
}

TEST_F(UpdateTest, WithoutANetworkNobodyWaitsForEver) {
    player->Check();
    EXPECT_EQ(player->Update(), "done");
    for (const char* file : {"data/art/r1002_v3.kq", "data/art/r1005_v3.kq"}) engine::File::Write(file, "damaged");
    // Shortens the static patience so that the test needn't sit through the usual one; the last
    // line puts it back for the other tests.
    const auto patience = std::exchange(FileDownload::Patience, std::chrono::milliseconds(300));
    core::ServerConfig::s_cdnPortList = {"1"};  // where nobody listens
    std::string heard;
    // Errors are appended, so a handler called once for each of the two damaged files would show
    // in the text.
    player->updates->LiteCheck([&] { heard = "done"; }, {}, [&](const std::string& error) { heard += error; });
    EXPECT_TRUE(player->device.Until([&] { return !heard.empty(); }));
    EXPECT_EQ(heard, "no server answers");
    // Without an answer from a server the check offers the version that the caller has passed in,
    // 2, instead of 3.
    EXPECT_EQ(player->CheckExtra(), "update to 2");
    GameConfig::s_bExtraPackDownloaded = true;
    // The main resources are up to date, but an installed extension needs its list too, so the
    // failure must be reported.
    EXPECT_THAT(player->Check(), HasSubstr("version_list"));
    FileDownload::Patience = patience;
}

TEST_F(UpdateTest, StaysWithTheServerThatHasTheFiles) {
    ContentServer other;
    // The same address twice with two ports makes two servers, of which the empty one is asked
    // first.
    core::ServerConfig::s_cdnAddressList = {"127.0.0.1", "127.0.0.1"};
    core::ServerConfig::s_cdnPortList = {std::to_string(other.Port()), std::to_string(server.Port())};
    core::ServerConfig::s_nCurUseHttpUrl = 0;
    EXPECT_EQ(player->Check(), "update to 3") << "the other has nothing";
    other.Put("version_list_a_3.txt", ToBytes("<html>Welcome!</html>"));
    // Goes back to the first server, since the check before has moved on to the second.
    core::ServerConfig::s_nCurUseHttpUrl = 0;
    EXPECT_EQ(player->Check(), "update to 3") << "the other has pages";
    EXPECT_EQ(player->Update(), "done");
    EXPECT_EQ(player->Check(), "newest is 3, empty");
    // The first server was asked for the list and for no pack: the update stays with the server
    // whose list was good.
    EXPECT_EQ(other.TakeAsked(), std::set<std::string>{"version_list_a_3.txt"});
}

TEST_F(UpdateTest, GoesOnAfterAFailure) {
    server.Remove("version_list_a_3.txt");
    const std::string noList = "整包的version_list下载失败，请检查cdn配置";
    EXPECT_EQ(player->Check(), noList);
    // Version 3 is announced, so none of these says that there is nothing new.
    for (const char* list : {"", "<html>Welcome to our Wi-Fi!</html>", "\x8F\n 3 4"}) {
        // A server may answer such a request with an empty body or with a page. Taking either for
        // a list without news would leave the player on the old version without a word.
        server.Put("version_list_a_3.txt", ToBytes(list));
        EXPECT_EQ(player->Check(), noList) << list;
    }
    game::PutAll(server);
    // The first part is still good; only the sum of the second no longer fits the list. The
    // version must not change for half of an update.
    server.Put("diff_a_1to3_1.zip", ToBytes("another file"));
    EXPECT_EQ(player->Check(), "update to 3");
    EXPECT_THAT(player->Update(), HasSubstr("diff_a_1to3_1.zip下载尚未成功"));
    EXPECT_EQ(ResUpdateManager::TableVersion(), 1);
    EXPECT_EQ(Player::Missing(), "");

    game::PutAll(server);
    Restart();
    fs::remove("data/version_list_a.txt");
    // A folder that isn't empty can't be overwritten or simply removed, so the downloaded list has
    // nowhere to go. The error has to name the disk, although the download itself went well.
    fs::create_directories("data/version_list_a.txt/in the way");
    EXPECT_THAT(player->Check(), StartsWith(kDiskErrorStart)) << "the network isn't to blame";
    fs::remove_all("data/version_list_a.txt");
    // Here a plain file takes the name that the unpacking needs. Once it is gone, a new check and
    // update succeed without a restart.
    engine::File::Write("data/unpacking", "in the way");
    EXPECT_EQ(player->Check(), "update to 3");
    EXPECT_THAT(player->Update(), StartsWith(kDiskErrorStart));
    fs::remove("data/unpacking");
    EXPECT_EQ(player->Check(), "update to 3");
    EXPECT_EQ(player->Update(), "done");
    EXPECT_EQ(Player::Missing(), "");
}

TEST_F(UpdateTest, WhoAsksAgainWhileItUnpacksBeginsAnew) {
    player->Check();
    std::string heard;
    const auto askAgain = [&](int kind, float, int, float) {
        constexpr int kUnpacks = 1;
        // For other kinds the first half already returns and leaves the text alone. The first call
        // while unpacking finds it empty and goes on; later ones find it filled and don't ask
        // again.
        if (kind != kUnpacks || !std::exchange(heard, "asked").empty()) return;
        player->updates->CheckResUpdate([&](bool, int, int) { heard = "answered"; }, {}, 3, false, {});
    };
    player->updates->StartResUpdate([&] { heard = "done"; }, askAgain, {});
    EXPECT_TRUE(player->device.Until([&] { return heard == "answered"; }));
    // The interrupted unpacking must leave nothing behind that hinders a complete update after the
    // new check.
    EXPECT_EQ(player->Update(), "done");
    EXPECT_EQ(Player::Missing(), "");
}

/// All is there but the tables, which the packs should have brought.
TEST_F(UpdateTest, WithoutGoodTablesTheOldVersionStays) {
    const core::Bytes good = TableFile(game::Rows(3));
    // The empty text stands for a pack without any table, the other for a table that can't be
    // read. Each has its own error.
    for (const char* broken : {"", "no tables"}) {
        PackWriter pack("made.zip", VERSION_DIFF_TAG);
        if (*broken) pack.Add("bytes/resinfo", 3, ResType::eResInfo, ToBytes(broken), 1);
        pack.Finish();
        const core::Bytes bytes = engine::File::ReadBytes("made.zip");
        // Both rounds use the same pack name with different sums, so the pack kept from the first
        // round can't pass for that of the second.
        const VersionItem item{1, 3, std::ssize(bytes), {{core::Md5Util::GetBytesMd5(bytes), std::ssize(bytes)}}};
        server.Put("diff_a_1to3_0.zip", bytes);
        server.Put("version_list_a_3.txt", ToBytes(item.Write()));
        // The tiny pack is less than a kilobyte, so its size rounds down to 0 although there is an
        // update.
        EXPECT_EQ(player->Check(), "update to 3, empty");
        EXPECT_THAT(player->Update(), HasSubstr(*broken ? "刷新配置异常" : "找不到resinfo配置"));
        EXPECT_EQ(ResUpdateManager::TableVersion(), 1);
        EXPECT_EQ(GameConfig::s_nResVersion, 1);
        EXPECT_TRUE(fs::exists("data/diff_a_1to3_0.zip")) << "it needn't come again";
    }
}

TEST_F(UpdateTest, WithoutARecordNothingCountsAsInstalled) {
    // Brings the client to version 2 first, so that there is a downloaded version to fall back on,
    // and not just the package.
    server.Put("version_list_a_2.txt", ToBytes(game::PutPacks(server, "diff_a_", 1, 2, game::kFirst)));
    player->serverVersion = 2;
    player->Check();
    EXPECT_EQ(player->Update(), "done");
    server.Put("version_list_a_3.txt", ToBytes(game::PutPacks(server, "diff_a_", 2, 5, game::kFirst)));
    player->serverVersion = 3;
    // Moves the record out of the way and blocks its place with a folder, so that no new record
    // can be written.
    fs::rename("data/res_version.kq", "record");
    fs::create_directories("data/res_version.kq/in the way");

    EXPECT_EQ(player->Check(), "update to 5");
    // The packs are good, but without a record the next start wouldn't know of version 5. The
    // update therefore has to fail, and the files of version 2 must stay until a record replaces
    // theirs.
    EXPECT_THAT(player->Update(), HasSubstr("刷新配置异常"));
    player->Check();
    player->CheckExtra();
    // The same holds for the extension: unpacked files without a record don't make it installed,
    // and the next check offers it again.
    EXPECT_THAT(player->UpdateExtra(), HasSubstr("更新失败"));
    EXPECT_EQ(player->CheckExtra(), "update to 3") << "it isn't there yet";

    fs::remove_all("data/res_version.kq");
    fs::rename("record", "data/res_version.kq");
    Restart();
    EXPECT_EQ(ResUpdateManager::TableVersion(), 2);
    EXPECT_EQ(Player::Missing(), "") << "the files of the version on record are still there";
}

TEST_F(UpdateTest, SingleResourcesComeAlong) {
    // A line from 1 to 1 without parts: the main resources have nothing new, so what follows comes
    // from the single file alone.
    server.Put("version_list_a_1.txt", ToBytes("1 1 0 0"));
    player->serverVersion = 1;
    server.Put("art/r1001_9.kq", ToBytes(std::string(5000, 'n')));
    // The name is id and version. The server has the file as r1001_9.kq, and the device stores it
    // as r1001_v9.kq.
    EXPECT_EQ(player->Check({"1001_9"}), "update to 1");
    EXPECT_EQ(player->Update(), "done");
    EXPECT_EQ(ResourceManager::Instance->GetResInfo(1001)->GetPackFilePath(), "data/art/r1001_v9.kq");
    Restart();
    // Checked again after a restart, since the package's table still says version 1 and the choice
    // has to be remembered elsewhere.
    EXPECT_EQ(ResourceManager::Instance->GetResInfo(1001)->GetPackFilePath(), "data/art/r1001_v9.kq");
    EXPECT_EQ(ReadText("data/art/r1001_v9.kq"), std::string(5000, 'n'));

    player->serverVersion = 3;
    EXPECT_EQ(player->Check(), "update to 3");
    EXPECT_EQ(player->Update(), "done");
    // Kept for comparison rather than expected to be empty: the single file holds 5000 letters,
    // not what Content() would give for it.
    const std::string newer = Player::Missing();
    server.Put("art/r1002_1.kq", ToBytes("old"));
    EXPECT_EQ(player->Check({"1002_1"}), "newest is 3, empty") << "the device has a newer one";
    EXPECT_EQ(Player::Missing(), newer);
}

TEST_F(UpdateTest, AnInstalledExtensionIsUpdatedWhateverThePackageSays) {
    // The device has an extension of version 2 while the package claims that there is none. The
    // installed one decides, so the list for it is still read.
    GameConfig::s_bExtraPackDownloaded = true;
    GameConfig::s_nExtraPackVersion = 2;
    ResourceConfig::s_bHasExtraPack = false;
    EXPECT_EQ(player->Check(), "update to 3");
    EXPECT_EQ(player->Update(), "done");
    EXPECT_EQ(GameConfig::s_nExtraPackVersion, 3);
    // The package may be right, and the extension that of an earlier one.
    server.Remove("version_list_b_3.txt");
    // Where the package knows of no extension, a missing list for it is no error, or the player
    // could never get past the check.
    EXPECT_EQ(player->Check(), "newest is 3, empty");
}

TEST_F(UpdateTest, APackageWithAKeyTakesOnlyWhatIsSigned) {
    const std::string secret = core::Signature::MakeKey(), list = "version_list_a_3.txt";
    // From here on a list needs a signature beside it, in a file with .sig added to its name. The
    // arguments are static and are cleared at the end for the other tests.
    client::BuildConfig::BuildArgs["updateKey"] = core::Signature::PublicKey(secret);
    const core::Bytes bytes = ToBytes(game::PutPacks(server, "diff_a_", 1, 3, game::kFirst));
    server.Put(list, bytes);
    EXPECT_THAT(player->Check(), HasSubstr("version_list"));
    // The name is signed together with the bytes, so a signature can't be carried over from the
    // list of another version.
    server.Put(list + ".sig", ToBytes(core::Signature::Sign(secret, "version_list_a_2.txt", bytes)));
    EXPECT_THAT(player->Check(), HasSubstr("version_list")) << "it is another list's";
    // The line break at the end is accepted, as a tool or an editor may add one.
    server.Put(list + ".sig", ToBytes(core::Signature::Sign(secret, list, bytes) + "\n"));
    ContentServer stranger;
    stranger.Put(list, bytes);
    // This server has the right list, but neither a fitting signature nor a good pack. The client
    // has to pass it by for both.
    stranger.Put(list + ".sig", ToBytes("his own"));
    stranger.Put("diff_a_1to3_0.zip", ToBytes("damaged"));
    Restart();
    core::ServerConfig::s_cdnAddressList = {"127.0.0.1", "127.0.0.1"};
    core::ServerConfig::s_cdnPortList = {std::to_string(stranger.Port()), std::to_string(server.Port())};
    EXPECT_EQ(player->Check(), "update to 3") << "the next server has a good list";
    EXPECT_EQ(player->Update(), "done");
    client::BuildConfig::BuildArgs.clear();
}

TEST_F(UpdateTest, TheExtensionPackPausesAndGoesOn) {
    std::string error;
    EXPECT_FALSE(player->updates->PauseExtraUpdate(error));
    EXPECT_EQ(error, "暂停失败,资源扩展包不在下载中, state=eNone");
    EXPECT_EQ(player->CheckExtra(), "update to 3");
    // Six files of 20,000 random bytes hardly shrink in a pack, and alone they make about 117 KB.
    EXPECT_GT(player->extraKB, 100);
    EXPECT_EQ(player->downloadedKB, 0);
    // Slows the download down, so that it is still running when the first progress arrives; the
    // handler lifts the limit once it has paused and gone on.
    ResourceConfig::s_nDownloadSpeed = 200'000;
    bool wasPaused = false;
    player->onProgress = [&] {
        // Pausing happens once, at the first call. Asking twice for the same state has to fail
        // each time, and the error names the state.
        if (std::exchange(wasPaused, true)) return;
        EXPECT_TRUE(player->updates->PauseExtraUpdate(error)) << error;
        EXPECT_FALSE(player->updates->PauseExtraUpdate(error));
        EXPECT_THAT(error, HasSubstr("ePauseExtra"));
        EXPECT_TRUE(player->updates->RestartExtraUpdate(error)) << error;
        EXPECT_FALSE(player->updates->RestartExtraUpdate(error));
        ResourceConfig::s_nDownloadSpeed = 0;
    };
    EXPECT_EQ(player->UpdateExtra(), "done");
    EXPECT_TRUE(GameConfig::s_bExtraPackDownloaded);
    EXPECT_EQ(GameConfig::s_nExtraPackVersion, 3);
    // With the extension installed, the answer falls back to the version that CheckExtra() passes
    // in.
    EXPECT_EQ(player->CheckExtra(), "newest is 2");
    EXPECT_FALSE(fs::exists("data/diff_b_0to2_0.zip"));
    EXPECT_FALSE(fs::exists("data/diff_b_2to3_0.zip"));

    Restart();
    EXPECT_TRUE(GameConfig::s_bExtraPackDownloaded);
    // This 3 is for the main resources, which are still those of the package; the extension came
    // first and on its own.
    EXPECT_EQ(player->Check(), "update to 3");
    EXPECT_EQ(player->Update(), "done");
    EXPECT_EQ(Player::Missing(game::kFirstExtra), "");

    // Updates of the extension alone leave the rest as it is, and the files that its table names.
    server.Put("version_list_b_3.txt", ToBytes(game::PutPacks(server, "diff_b_", 3, 5, game::kFirstExtra)));
    EXPECT_EQ(player->Check(), "update to 3");
    EXPECT_EQ(player->Update(), "done");
    EXPECT_EQ(GameConfig::s_nExtraPackVersion, 5);
    EXPECT_EQ(core::FileHelper::LoadResVersion("data/res_version.kq"), 3);
    // The main table stays at 3 and still names file 2 for 2003, although the packs have just
    // brought file 5. The older file must not be tidied away.
    EXPECT_EQ(Player::Missing(game::kFirstExtra), "");
}

TEST_F(UpdateTest, AnExtensionWithoutAListIsAnError) {
    server.Remove("version_list_b_2.txt");
    EXPECT_EQ(player->CheckExtra(), "update to 3");
    EXPECT_EQ(player->UpdateExtra(), "weibao的version_list下载失败，请检查cdn配置");
    // It needs no new check once the list is there.
    server.Put("version_list_b_2.txt", ToBytes("0 2 100 1 00 100"));
    // The list's sum doesn't fit the real pack on the server. The download is thrown away, so that
    // the next try doesn't start from it.
    EXPECT_EQ(player->UpdateExtra(), "扩展包MD5验证不通过, 请检测下载地址!");
    EXPECT_FALSE(fs::exists("data/diff_b_0to2_0.zip"));
    server.Remove("diff_b_0to2_0.zip");
    EXPECT_EQ(player->UpdateExtra(), "扩展包下载失败, 请检查网络和CDN配置!");
}

TEST_F(UpdateTest, RepairsFollowAFinishedUpdate) {
    std::set<int> steps;
    // Takes either repair as a pointer to a member. The shared pointer has no such operator, hence
    // get(). The handler for progress is replaced by one that notes the steps.
    auto repair = [&](auto method) {
        return player->End([&](auto onDone, auto, auto onError) {
            (player->updates.get()->*method)(
                onDone, [&](int step, float, int, int) { steps.insert(step); }, onError);
        });
    };
    // Before an update has finished there is nothing to compare the files with, so both repairs
    // refuse.
    EXPECT_THAT(repair(&ResUpdateManager::LiteCheck), HasSubstr("不能进行修复"));
    EXPECT_THAT(repair(&ResUpdateManager::DeepCheck), HasSubstr("不能进行修复"));
    player->CheckExtra();
    EXPECT_EQ(player->UpdateExtra(), "done");
    player->Check();
    EXPECT_EQ(player->Update(), "done");

    engine::File::Write("data/art/r1002_v3.kq", "damaged");
    const std::string packaged = game::Content(1003, 1);
    // Replaces the first seven bytes and keeps the length, so that the size alone can't give the
    // damage away.
    engine::File::Write("package/art/r1003.kq", "damaged" + packaged.substr(7));  // as long as before
    for (auto [id, version] : {std::pair(1002, 3), {1003, 1}}) {
        const core::Bytes file = ToBytes(game::Content(id, version));
        const std::string sum = core::Md5Util::GetBytesMd5(file);
        // The server names these files by id and by the first and last four of the 32 digits of
        // the sum. The repair has to build the same name from what it expects, not from the
        // damaged file.
        server.Put("StreamingAssets/art/r" + std::to_string(id) + "_" + sum.substr(0, 4) + sum.substr(28) + ".kq",
                   file);
    }
    EXPECT_EQ(repair(&ResUpdateManager::LiteCheck), "done");
    EXPECT_EQ(Player::Missing(), "");
    engine::File::Write("package/art/r1003.kq", packaged);

    // Without a server nothing is lost.
    server.Remove("version_list_a_3.txt");
    // The deep repair has to get its lists before it removes anything, or a player without a
    // network would end with less than before.
    EXPECT_THAT(repair(&ResUpdateManager::DeepCheck), HasSubstr("检查资源更新失败"));
    EXPECT_EQ(Player::Missing() + Player::Missing(game::kFirstExtra), "");
    game::PutAll(server);
    steps.clear();
    engine::File::Write("data/art/r1002_v3.kq", "damaged");
    client::BuildConfig::oriResVersion = "2";
    // Nor does a repair wait for ever where settings can't be written.
    client::StartConfig::csvVersion = client::BuildConfig::csv() + 1;
    // A folder in place of the settings file makes writing it fail. It lies outside the data
    // folder, so it is removed again below.
    const fs::path settings = client::LoginBridge::SettingFolder() + "zrstg.a";
    fs::remove(settings);
    fs::create_directories(settings);
    ResourceConfig::s_bHasExtraPack = false;  // the one that is there comes again all the same
    client::StartConfig::resVersion = 4;      // has nothing for the resources
    // The lists are those of version 4, but their lines end at 3. So the client's version becomes
    // 4 while the tables stay at 3, as both are checked below.
    server.Put("version_list_a_4.txt", ToBytes(game::PutPacks(server, "diff_a_", 1, 3, game::kFirst)));
    server.Put("version_list_b_4.txt", ToBytes(game::PutPacks(server, "diff_b_", 2, 3, game::kFirstExtra)));
    EXPECT_EQ(repair(&ResUpdateManager::DeepCheck), "done");
    EXPECT_EQ(client::BuildConfig::resVersion(), 4);
    fs::remove(settings);
    EXPECT_EQ(Player::Missing() + Player::Missing(game::kFirstExtra), "");
    EXPECT_THAT(steps, testing::IsSupersetOf({1, 2, 3, 4}));
    EXPECT_EQ(ResUpdateManager::TableVersion(), 3);
    // What the repair has brought must also be on record, not just known to the running client.
    Restart();
    EXPECT_EQ(Player::Missing() + Player::Missing(game::kFirstExtra), "");
}

TEST_F(UpdateTest, AnExtensionThatCanNotBeUnpackedIsNotThere) {
    // File 1 of 2001 comes with the packs from 0 to 2, since 2001 has no new file in version 2.
    // The folder in its place makes that step fail.
    fs::create_directories("data/art/r2001_v1.kq/in the way");
    EXPECT_EQ(player->CheckExtra(), "update to 3");
    EXPECT_NE(player->UpdateExtra(), "done");
    EXPECT_FALSE(GameConfig::s_bExtraPackDownloaded);
    Restart();
    player->CheckExtra();
    // Part of the packs is still on the disk after the failure and counts as downloaded, so the
    // next try needn't fetch everything again.
    EXPECT_GT(player->downloadedKB, 0);
    EXPECT_LT(player->downloadedKB, player->extraKB);
    fs::remove_all("data/art/r2001_v1.kq");
    EXPECT_EQ(player->UpdateExtra(), "done");
    EXPECT_TRUE(GameConfig::s_bExtraPackDownloaded);
}

}  // namespace
}  // namespace resource
