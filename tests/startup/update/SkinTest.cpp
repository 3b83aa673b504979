/*
 * Checks how skins are looked up, fetched and kept, and how the start loads the table that lists
 * them. The table maps a game to a skin and each skin file to a version, and that version becomes
 * part of the file's name on the server and on the device. The first two tests write the table
 * straight into "w" and call init to read it, while the last lets SkinConfigStep load it from the
 * local server.
 */
#include "core/files/Signature.h"
#include "startup/update/ResSkinManager.h"
#include "startup/update/SkinConfigStep.h"
#include "startup/update/UpdateFixture.h"

namespace startup {
namespace {

namespace fs = std::filesystem;
using client::BuildConfig;
using client::StartConfig;
using testing::HasSubstr;

/// Two games with a skin each.
core::Bytes Table(int backgroundVersion) {
    // The second dragon entry climbs out of its folder, to show that being listed isn't enough for
    // a path to be accepted.
    return SkinVersionTable::Write({{"11", "dragon"}, {"12", "tiger"}},
                                   {{"dragon/login/bg.png", {"path", backgroundVersion}},
                                    {"dragon/../../evil.mp4", {"path", 1}},
                                    {"dragon/intro.mp4", {"path", 3}},
                                    {"tiger/login/bg.png", {"path", 9}}});
}

class SkinTest : public UpdateFixture {
protected:
    SkinTest() { engine::Create<engine::Node>("Game"); }
    ~SkinTest() override { engine::Frame::Clear(); }

    ResSkinManager& skins = *ResSkinManager::Instance;
};

TEST_F(SkinTest, AGameSeesItsOwnSkin) {
    engine::File::Write("w/skin.bytes", Table(5));
    skins.init("11");
    EXPECT_EQ(skins.GetSkinName(), "dragon");
    // The version goes before the extension: "login/bg.png" at version 5 becomes
    // "dragon/login/bg_5.png".
    EXPECT_EQ(skins.GetResSkinPath("login/bg.png"), "dragon/login/bg_5.png");
    EXPECT_EQ(skins.GetResVersion("login/bg.png"), 5);
    // Nothing is stored under "w" yet, so the answer is the address on the server.
    EXPECT_EQ(skins.GetResSkinPathLocalOrUrl("login/bg.png"), BuildConfig::CdnUrl + "/qdres/dragon/login/bg_5.png");
    EXPECT_EQ(skins.GetResSkinPath("login/none.png"), std::nullopt);
    EXPECT_EQ(skins.GetResSkinPath("../../evil.mp4"), std::nullopt);

    skins.init("13");
    EXPECT_EQ(skins.GetSkinName(), std::nullopt);
    EXPECT_FALSE(skins.LoadSkinTexture("login/bg.png", {}));
    EXPECT_THAT(log.Take(), testing::Contains("gid：13映射不到皮肤"));
}

TEST_F(SkinTest, FilesAreKeptUntilTheyAreOutdated) {
    engine::File::Write("w/skin.bytes", Table(5));
    engine::File::Write("server/qdres/dragon/intro_3.mp4", "movie");
    engine::File::Write("w/qdres/dragon/login/bg_5.png", "picture");
    skins.init("11");
    std::vector<std::string> fetched;
    auto note = [&](bool success, const std::string& path) { fetched.push_back((success ? "" : "no ") + path); };
    // The first round loads the movie from the server, where it is then removed. The second can
    // therefore only be served from the copy in "w".
    for (std::size_t i = 1; i <= 2; ++i) {
        EXPECT_TRUE(skins.FetchSkinVideo("intro.mp4", note));
        EXPECT_TRUE(core::Until([&] { return engine::Frame::Run(), fetched.size() == i; }));
        fs::remove("server/qdres/dragon/intro_3.mp4");
    }
    const std::string stored = fs::absolute("w/qdres/dragon/intro_3.mp4");
    EXPECT_THAT(fetched, testing::ElementsAre(stored, stored));

    // Raises the picture from 5 to 6 and leaves the movie at 3, so init must delete bg_5.png and
    // keep intro_3.mp4.
    engine::File::Write("w/skin.bytes", Table(6));
    skins.init("11");
    EXPECT_FALSE(fs::exists("w/qdres/dragon/login/bg_5.png"));
    EXPECT_TRUE(fs::exists(stored));
}

TEST_F(SkinTest, OnlyAGoodTableIsRecordedAndOnlyALostNetworkStopsTheStart) {
    const std::string path = "server/qdres/skin_7.bytes", secret = core::Signature::MakeKey();
    StartConfig::skinVersion = 7;
    const core::Bytes table = Table(5);
    // Covers the failures that don't stop the start: there is no question, the recorded version
    // stays 0, and so the next start tries again.
    auto start = [&] {
        Begin<SkinConfigStep>(220000);
        EXPECT_EQ(screen.alert, "");
        EXPECT_EQ(BuildConfig::skinVersion(), 0);
        return Take();
    };
    EXPECT_EQ(start(), "220001 220100 220300 229999 ") << "there is none";
    // The load itself succeeds with 50 bytes, so code 220200 appears, but the table is refused and
    // not recorded.
    engine::File::Write(path, std::span(table).first(50));
    EXPECT_EQ(start(), "220001 220100 220200 220300 229999 ");
    engine::File::Write(path, table);
    // A folder with content blocks the place of the table, so a good download can't be stored.
    fs::create_directories("w/skin.bytes/in the way");
    EXPECT_EQ(start(), "220001 220100 220200 220300 229999 ") << "it can't be stored";
    fs::remove_all("w/skin.bytes");
    BuildConfig::BuildArgs["updateKey"] = core::Signature::PublicKey(secret);
    EXPECT_EQ(start(), "220001 220100 220300 229999 ") << "it isn't signed";
    engine::File::Write(path + ".sig", core::Signature::Sign(secret, "skin_7.bytes", table));

    // Here the connection breaks in the middle of the file. The step waits with a question and
    // doesn't reach 229999 until the retry.
    engine::File::Write(path + ".cut", "");
    Begin<SkinConfigStep>(220000);
    EXPECT_EQ(Take(), "220001 220100 220300 ");
    fs::remove(path + ".cut");
    EXPECT_THAT(Retry(), HasSubstr("4003_1"));
    EXPECT_EQ(Take(), "220100 220200 229999 ");
    EXPECT_EQ(BuildConfig::skinVersion(), 7);
    BuildConfig::BuildArgs.clear();

    Begin<SkinConfigStep>(220000);
    // With version 7 recorded, the step finishes without loading anything.
    EXPECT_EQ(Take(), "220001 229999 ");
    StartConfig::skinVersion = BuildConfig::packSkinVersion = 0;
}

}  // namespace
}  // namespace startup
