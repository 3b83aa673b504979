/*
 * Takes the sample all the way from its sources to the screen: Packer makes releases, a server
 * offers them, and a client updates itself, logs in and is played by taps, swipes and typing. The
 * fixture Sample copies the sources for each of its tests, so they can be changed and spoilt, and
 * Start runs a Client on that copy. A second Start in the same test finds what the first has left
 * on disk, so the order within a test matters. Other tests use Packer, Sources, Protocol or single
 * Lua scripts without a client.
 */
#include <filesystem>
#include <set>
#include <string>

#include <gmock/gmock.h>

#include "Client.h"
#include "core/files/FileHelper.h"
#include "core/files/FileUtils.h"
#include "core/files/Md5Util.h"
#include "core/service/Provided.h"
#include "core/web/HttpUtils.h"
#include "data/table/ConvertUtil.h"
#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/host/Preferences.h"
#include "engine/log/Log.h"
#include "script/binder/LuaState.h"
#include "script/state/LuaEngineBridge.h"
#include "server/HarbourBook.h"

namespace sample {
namespace {

namespace fs = std::filesystem;

/// A copy of the game's sources that can be changed, and a folder for what is made of them.
class Sample : public testing::Test {
protected:
    // Clears before a test and not after it, so the files of a failed one can still be looked at.
    // The publisher's key, game.key, lies beside the folder game and survives this.
    Sample() {
        fs::remove_all("sources");
        fs::remove_all("game");
        fs::create_directory("sources");
        for (const char* folder : {"game", "release1"})
            fs::copy(std::string(Game::kSources) + "/" + folder, fs::path("sources") / folder,
                     fs::copy_options::recursive);
    }

    template <class Ready, class Body>
    void Start(Ready ready, Body body) {
        // ready gets the Game when its releases are packed but the client hasn't fetched anything
        // yet. That is the moment to spoil a pack or to begin listening.
        InOwnProcess([&] {
            Client client(fs::absolute("game"), fs::absolute("sources"), ready);
            body(client);
        });
    }
    template <class Body>
    void Start(Body body) {
        Start([](Game&) {}, body);
    }

    // Changes a file below sources/game. The old text has to be there, or a test would go on with
    // unchanged sources and prove nothing. ASSERT_NE leaves only this function; the failure is
    // noted, but the test itself runs on.
    static void Replace(const std::string& file, const std::string& old, const std::string& now) {
        const std::string path = "sources/game/" + file, text = engine::File::ReadText(path);
        ASSERT_NE(text.find(old), text.npos);
        engine::File::Write(path, data::ConvertUtil::Replace(text, old, now));
    }
    // Turns over the bits of the middle byte, so the length stays and only the contents are wrong.
    // A second call would undo the first, and an empty file has no byte to turn.
    static void Spoil(const std::string& path) {
        core::Bytes bytes = engine::File::ReadBytes(path);
        bytes[bytes.size() / 2] ^= 0xFF;
        engine::File::Write(path, bytes);
    }
};

/// The lamp's glass is dark in release 1.
bool IsLampLit(engine::Color32 glass) {
    // Lit glass is bright and warm: 220, 180, 90 passes. White fails, because its red isn't above
    // its blue.
    return glass.r > 150 && glass.g > 110 && glass.r > glass.b;
}

/// What the client asks of parts that it doesn't have. Whoever brings one takes it out; nobody adds any.
const std::set<std::string> kUnanswered = {"client::CrashReports"};

TEST_F(Sample, UpdatesItselfLogsInAndPlays) {
    Start([](Client& client) {
        ASSERT_TRUE(client.Enters());
        EXPECT_TRUE(client.UntilShows("Egret passes with tea for Lantern Bay, at 11.0 knots."));
        EXPECT_TRUE(Client::Shows("5 ships are due; 40 casks of oil are left."));
        EXPECT_TRUE(Client::Shows("RELEASE 1.0.0_0_2_2"));
        // A question that no part has answered is allowed only if it stands in the list above; the
        // message names any other.
        for (const std::string& question : core::UnansweredQuestions())
            EXPECT_TRUE(kUnanswered.contains(question)) << question;
        EXPECT_TRUE(client.Until([] { return IsLampLit(Client::Pixel(315, 450)); }));

        client.Tap("Ring the bell");
        EXPECT_TRUE(client.UntilShows("Strokes of the bell tonight: 1."));
        client.Tap("Put the lamp out");
        EXPECT_TRUE(client.UntilShows("Light the lamp"));
        EXPECT_TRUE(client.Until([] { return !IsLampLit(Client::Pixel(315, 450)); }));

        // The login has to be the very first message, before the bell and the lamp.
        const Protocol::Heard login = client.game.server->Heard().at(0);
        EXPECT_EQ(login.message, "Login");
        EXPECT_EQ(login.values, (engine::Value::List{1001, "t", 1}));
        // One visit for each address: none is missing, and nothing is fetched twice. Scripts and
        // resources come in packs of their own, and both lead from release 1 to 2.
        for (const char* address : {"ver.txt", "start_config.txt", "/LuaDiff64_1to2.zip", "/diff_1to2_0.zip",
                                    "/collect/device", "/collect/click?type=219999"})
            EXPECT_EQ(client.Visits(address), 1) << address;
        // A body of 100000 letters has to be taken like a short one.
        EXPECT_EQ(core::HttpUtils::PostWebRequest("http://198.51.100.4/collect/log", std::string(100000, '-')), "ok");

        EXPECT_EQ(core::FileHelper::ReadVersionConf().resVersion, 2);
        const std::string player = client.game.Packs().PlayerFolder() + "/data/",
                          server = client.game.Packs().ServerFolder();
        // The client fetched the step from 1 to 2. The scripts that it keeps afterwards have to be
        // the same, by their MD5, as those in the server's pack from 0 to 2.
        EXPECT_EQ(core::Md5Util::GetFileMd5(player + "origin_lua.zip"),
                  core::Md5Util::GetFileMd5(server + "/LuaDiff64_0to2.zip"));
        for (const char* file :
             {"tower/tower_lit_v2.assetbundle", "model/tower_lit_v2.kq", "model/tower_dark_v1.kq",
              "bytes/resinfo_v2.bytes", "pack_desc_v2.kq", "messageLua.json", "messagever.txt", "zrstg.a", "CLOG"})
            EXPECT_TRUE(fs::exists(player + file)) << file;
        // origin_lua.zip is the one that stays. A second zip would be a download that nobody has
        // cleared away.
        EXPECT_TRUE(core::FileUtils::FindFile(player, "*.zip").size() == 1);
    });

    // Buttons without pictures bring another start, which mends them.
    const std::string atlas = "game/player/data/ui/harbour_v2.assetbundle";
    core::Bytes pictures = engine::File::ReadBytes(atlas);
    // Overwrites 400 bytes from a third of the file on, which takes a file of at least 600. The
    // length stays the same, so the damage shows only in the contents.
    std::fill_n(pictures.begin() + static_cast<std::ptrdiff_t>(pictures.size() / 3), 400, 0x5A);
    engine::File::Write(atlas, pictures);
    Start([](Client& client) {
        using engine::Application::Ended, engine::Application::Ending;
        // The client can't mend this while it runs, so it has to end with the wish for a restart.
        EXPECT_TRUE(client.Until([] { return Ended() == Ending::Restart; }));
    });

    // Without room for a better window he waits, and keeps the rest.
    const std::string window = "game/player/data/ui/coast_v2.assetbundle";
    fs::rename(window, "coast");
    // The new file would be written to this name. A folder with something in it stands there,
    // which can't simply be removed or written over, so the repair has to fail.
    fs::create_directories(window + ".new/in the way");
    Start([](Client& client) { EXPECT_TRUE(client.UntilShows("Some files are damaged")); });
    // The obstacle goes and the good window comes back, so that the next start finds nothing to
    // mend.
    fs::remove_all(window + ".new");
    fs::rename("coast", window);

    // Nothing is new, and nothing is damaged, though he looks for it.
    engine::File::Write("game/player/data/repair.kq", std::string_view());
    std::string versions;
    // Listens from ready on, since the line with the versions comes while the client is still
    // starting.
    const auto listen = [&versions](Game&) {
        engine::Log::AddListener([&versions](const engine::Log::Message& message) {
            if (message.text.starts_with("CurProtoVersion")) versions += message.text;
        });
    };
    Start(listen, [&versions](Client& client) {
        EXPECT_TRUE(client.Enters());
        EXPECT_THAT(versions, testing::MatchesRegex("CurProtoVersion：[0-9A-F]+ .*")) << "from the start before";
        // Neither a pack of scripts, nor one of resources, nor a single file may have been
        // fetched.
        EXPECT_EQ(client.Visits("LuaDiff") + client.Visits("/diff_") + client.Visits("/StreamingAssets/"), 0);
        EXPECT_FALSE(fs::exists("game/player/data/repair.kq"));

        client.game.server->DropLines();
        EXPECT_TRUE(client.UntilShows("The line is lost."));
        EXPECT_TRUE(client.UntilShows("Old Barnabas keeps it tonight."));
        // One login is from the start and one from after the cut.
        EXPECT_EQ(client.Heard("Login"), 2);

        // He gives a server up that takes his login and says nothing.
        client.game.server->SetMute(true);
        client.game.server->DropLines();
        // The mute server hears this third login, but doesn't answer it.
        EXPECT_TRUE(client.Until([&] { return client.Heard("Login") == 3; }));
        // He still waits here and doesn't call the line lost. The server speaks again before the
        // next Pass, but the login that it swallowed stays without an answer, so he has to give up
        // and send a fourth.
        Client::Pass(15, 1);
        EXPECT_FALSE(Client::Shows("The line is lost."));
        client.game.server->SetMute(false);
        Client::Pass(10, 1);
        EXPECT_TRUE(client.UntilShows("Old Barnabas keeps it tonight."));
        EXPECT_EQ(client.Heard("Login"), 4);

        // A line can be dead long before the system says so.
        script::LuaEngineBridge::Instance->lua()->DoString("SocketManager.ReceiveSocketMessage = function() end");
        client.Tap("Ring the bell");
        EXPECT_TRUE(client.UntilShows("That has to wait until the line is back."));
    });
}

TEST_F(Sample, TheHarbourBookGlidesAndTakesAnEntry) {
    Start([](Client& client) {
        ASSERT_TRUE(client.Enters("Harbour book"));
        client.Run(0.5);
        client.Tap("Harbour book");
        ASSERT_TRUE(client.UntilShows("10000 entries"));
        ASSERT_TRUE(client.UntilShows("Sea Thrift came in with oranges; calm."));
        client.Run(0.5);  // it pops in
        Client::Fling({600, 550}, {600, 250});
        // PlaceOf has an x above 0 for a text that can be seen. The newest entry is number 10000,
        // so with 9989 the list has moved on by eleven.
        EXPECT_TRUE(client.Until([] { return Client::PlaceOf("9989").x > 0; })) << "it glides further than the finger";
        EXPECT_FALSE(Client::PlaceOf("10000").x > 0) << "and what has gone is used again";

        // The tap goes to the field for the text, so that what is typed lands there.
        engine::Input::PlayTap({600, 148});
        client.Run(0.3);
        // Chinese and Latin letters stand in one entry, which has to come through the field, the
        // line and the server unchanged.
        client.Type("雾散了 at last");
        client.Tap("Write it down");
        ASSERT_TRUE(client.UntilShows("Ink doesn't come off."));
        client.Run(0.5);
        client.Tap("Write it down");  // the question lies over it
        client.Run(0.3);
        client.Tap("No");
        client.Run(0.5);
        // Nothing has been sent so far: the question caught the second tap on the button, and the
        // answer to it was No.
        EXPECT_EQ(client.Heard("Write"), 0);
        client.Tap("Write it down");
        client.Run(0.5);
        client.Tap("Yes");
        EXPECT_TRUE(client.UntilShows("10001 entries"));
        // Pixels count from below and the field is at 148, so above 150 the entry is in the list
        // and no longer in the field.
        EXPECT_TRUE(client.Until([] { return Client::PlaceOf("Old Barnabas: 雾散了 at last").y > 150; }))
            << "it is the last line";
        // Another keeper logs in at the same server. He can know the entry only from there, not
        // from this client.
        OtherKeeper other(*client.game.server, 1002);
        EXPECT_TRUE(client.Until([&] { return other.Hears("雾散了 at last"); })) << "the server has kept it";
        // Labels would take [i] for a code. It has to be shown as the letters that were written.
        other.Send("Write", {"[i]It did here"});
        EXPECT_TRUE(client.Until([] { return Client::PlaceOf("Red Finn: [i]It did here").y > 150; }))
            << "nobody writes in codes";

        engine::Input::PlayTap({920, 666});  // closes it
        client.Run(1);
        // With the book closed the harbour has to take taps again.
        client.Tap("Ring the bell");
        EXPECT_TRUE(client.UntilShows("Strokes of the bell tonight: 1."));
    });
}

TEST_F(Sample, TheHarbourBookOutlivesTheServer) {
    // Each book lives only for its own line, so the third can know these entries from the file
    // alone.
    HarbourBook("game/book.txt").Write({"Keeper 1", "Fog\tand\nno wind"});
    HarbourBook("game/book.txt").Write({"Keeper 2", "晴夜"});
    const HarbourBook book("game/book.txt");
    ASSERT_EQ(book.Entries().size(), 2u);
    // A tab and a line break within a text become blanks, so that an entry stays one line.
    EXPECT_EQ(book.Entries()[0].text, "Fog and no wind");
    EXPECT_EQ(book.Entries()[1].keeper, "Keeper 2");
}

TEST_F(Sample, ACaskGoesIntoTheLampAndTheBellLearnsATune) {
    Start([](Client& client) {
        ASSERT_TRUE(client.Enters("Put the lamp out"));
        client.Run(0.5);
        const engine::Vector2 cask{54, 62}, lamp = Client::PlaceOf("Put the lamp out");
        // The first swipe ends beside the lamp and costs nothing, so the count stays at 40. Those
        // to the button and to the tower take one cask each: 39, then 38.
        Client::Swipe(cask, {600, 300});
        EXPECT_TRUE(client.UntilShows("Oil belongs in the lamp."));
        EXPECT_TRUE(Client::Shows("40"));
        Client::Swipe(cask, lamp);
        EXPECT_TRUE(client.Until([] { return Client::PlaceOf("39").x > 0; }));
        EXPECT_EQ(client.Heard("Pour"), 1);
        EXPECT_EQ(client.Heard("Turn"), 0) << "it was no tap";
        // This is the spot of the tower's glass that the other tests look at to see whether the
        // lamp burns.
        Client::Swipe(cask, {315, 450});
        EXPECT_TRUE(client.Until([] { return Client::PlaceOf("38").x > 0; })) << "the lamp in the tower takes it, too";

        engine::Input::PlayTap({1228, 674});
        ASSERT_TRUE(client.UntilShows("How the harbour sounds"));
        client.Run(0.5);
        client.Tap("One stroke");
        ASSERT_TRUE(client.UntilShows("Eight bells"));
        client.Run(0.5);
        client.Tap("Eight bells");
        // Homecoming is another entry of the list and can be seen only while that is open. The
        // chosen name stays, as the button shows it.
        EXPECT_TRUE(client.Until([] { return !Client::Shows("Homecoming"); })) << "the list has closed";
        EXPECT_TRUE(Client::Shows("Eight bells"));

        engine::Input::PlayTap({200, 60});  // beside the window
        client.Run(0.5);
        // The window is closed before the stored text is read; by then the choice has to be in it.
        EXPECT_THAT(engine::Preferences::GetText("sounds"), testing::HasSubstr("tune=2"))
            << "it stays so at the next start";
        client.Tap("Put the lamp out");
        EXPECT_TRUE(client.UntilShows("Light the lamp"));

        // A new login must not set things back to the beginning: 38 casks are left, and the lamp
        // is still out.
        client.game.server->DropLines();
        ASSERT_TRUE(client.UntilShows("The line is lost."));
        ASSERT_TRUE(client.UntilShows("Old Barnabas keeps it tonight."));
        EXPECT_TRUE(client.Until([] { return Client::PlaceOf("38").x > 0; })) << "he finds all as he has left it";
        EXPECT_TRUE(Client::Shows("Light the lamp"));
    });
}

TEST_F(Sample, ABrokenScriptIsToldWithItsPlace) {
    // Each call is a start of its own, with the scripts as they are by then.
    const auto tells = [this](const char* mistake) {
        Start([&](Client& client) {
            EXPECT_TRUE(client.UntilShows(mistake)) << "and no game without it";
            EXPECT_FALSE(fs::exists(client.game.Packs().PlayerFolder() + "/data/origin_lua.zip"))
                << "the next start gets them anew";
        });
    };
    Replace("scripts/Game/Login.lua", "InstOpenLogin()\n", "InstOpenLogin()\n    error('no door')\n");
    tells("Game/Login:48: no door");
    // The mistake in Login.lua stays in. This one is met before it, so it is the one that is told.
    Replace("scripts/Game/Texts.lua", "return {", "error('no oil')\nreturn {");
    tells("Game/Texts:3: no oil");
}

TEST_F(Sample, InstalledGamesKeepTheirPublisher) {
    InOwnProcess([] {
        int warnings = 0;
        engine::Log::AddListener([&](const engine::Log::Message& line) {
            warnings += line.text.find("begin anew with number 2") != line.text.npos;
        });
        // The fixture doesn't clear the key, and an old one would make the packer think that the
        // game has been given out before.
        fs::remove("game.key");
        Replace("art/bell.figure", "size=", "sise=");
        // This run fails before there is any release, so the next one has to count as the very
        // first and must not warn.
        EXPECT_THROW(Packer("sources/game", "sources/release1", "game").Run(), engine::DataError);
        Replace("art/bell.figure", "sise=", "size=");
        Packer("sources/game", "sources/release1", "game").Run();
        EXPECT_EQ(warnings, 0) << "nobody has this game yet";
        // What players have installed. It is compared again below, when later releases must not
        // have changed it.
        const std::string installed = engine::File::ReadText("game/package/buildconfig.txt");
        EXPECT_EQ(fs::status("game.key").permissions(), fs::perms::owner_read | fs::perms::owner_write);
        engine::File::Write("sources/game/scripts/Game/More.lua", std::string_view("return 0"));
        // The new script makes the next run release 3, and the folder stands where the list of its
        // sources would be written. The run breaks off there, and release 2 has to stay the one on
        // offer.
        fs::create_directories("game/releases/3_sources.txt/in the way");
        EXPECT_THROW(Packer("sources/game", "sources/release1", "game").Run(), engine::FileError);
        EXPECT_TRUE(fs::exists("game/server/version_list_2.txt")) << "nobody sees a release without a number";
        fs::remove_all("game/releases/3_sources.txt");
        Packer("sources/game", "sources/release1", "game").Run();

        // A newer packer, another editor and a run that was cut off cost no player his updates.
        fs::remove("game/releases/release1.txt");
        // Puts down the record with the older kind of sum. The packer has to know release 1 by
        // this sum too; otherwise it would begin anew and warn.
        engine::File::Write("game/releases/installed.txt", "3" + Sources("", "sources/release1").OlderByteSum(true));
        Packer("sources/game", "sources/release1", "game").Run();
        const std::string texts = "sources/release1/scripts/Game/Texts.lua", good = engine::File::ReadText(texts);
        // A byte order mark and Windows line ends change the bytes of the file, but not what it
        // says, so release 1 still counts as unchanged.
        engine::File::Write(texts, "\uFEFF" + data::ConvertUtil::Replace(good, "\n", "\r\n"));
        // Such a file is left behind when a run is cut off while writing. The next run has to
        // clear it away.
        engine::File::Write("game/package/buildconfig.txt.7-1.tmp", std::string_view("res"));
        Packer("sources/game", "sources/release1", "game").Run();
        EXPECT_EQ(warnings, 0);
        EXPECT_FALSE(fs::exists("game/package/buildconfig.txt.7-1.tmp"));

        engine::File::Write("game/player/settings", std::string_view("loud"));
        engine::File::Write("sources/release1/scripts/Game/More.lua", std::string_view("return 1"));
        // Release 1 itself is different now, so the old releases don't fit it any more: the
        // numbers begin anew, with one warning. The player's folder is put aside with them and
        // turns up again further down. The slash at the end of game must make no difference.
        Packer("sources/game", "sources/release1", "game/").Run();
        EXPECT_EQ(engine::File::ReadText("game/package/buildconfig.txt"), installed);
        EXPECT_EQ(warnings, 1);
        EXPECT_FALSE(fs::exists("game/player"));
        // This isn't Lua, so the run has to fail and leave the release on offer alone.
        engine::File::Write("sources/release1/scripts/Game/More.lua", std::string_view("return return"));
        EXPECT_THROW(Packer("sources/game", "sources/release1", "game").Run(), engine::DataError);
        EXPECT_TRUE(fs::exists("game/server/version_list_2.txt"));
        engine::File::Write("sources/release1/scripts/Game/More.lua", std::string_view("return 1"));
        Packer("sources/game", "sources/release1", "game").Run();
        EXPECT_EQ(warnings, 1) << "a slip that is mended changes nothing";
        // Nothing may have been put aside a second time for the sake of the failed run.
        EXPECT_FALSE(fs::exists("game/former2"));
        fs::remove_all("game/player");
        Packer("sources/game", "sources/release1", "game").Run();
        EXPECT_EQ(warnings, 1) << "a player may install it anew";
        // With this script gone release 1 is what it was at first. The releases that were put
        // aside come back, up to number 3 and with the player's settings, and there is no reason
        // to warn.
        fs::remove("sources/release1/scripts/Game/More.lua");
        Packer("sources/game", "sources/release1", "game").Run();
        EXPECT_EQ(engine::File::ReadText("game/releases/newest.txt"), "3") << "his releases go on";
        EXPECT_TRUE(fs::exists("game/player/settings"));
        EXPECT_EQ(warnings, 1);
        // All releases are lost, but the key beside them remains and tells that the game has been
        // given out. So the packer begins anew and warns a second time.
        fs::remove_all("game");
        Packer("sources/game", "sources/release1", "game").Run();
        EXPECT_EQ(warnings, 2);
        // The other way round: releases without their key. The packer has to stop, and must not
        // quietly make a new key.
        fs::remove("game.key");
        EXPECT_THROW(Packer("sources/game", "sources/release1", "game").Run(), engine::DataError);
        EXPECT_FALSE(fs::exists("game.key"));
    });
}

TEST(Scripts, AMisspeltFunctionIsToldWithItsLine) {
    script::LuaState lua;
    // Only these two scripts are loaded, into a state that knows nothing of the game. The @ marks
    // the name as that of a file, so Lua's messages give it as it stands and not a piece of the
    // code.
    for (const std::string name : {"Timers", "Callbacks"})
        lua.DoString(engine::File::ReadText(std::string(Game::kSources) + "/game/scripts/Core/" + name + ".lua"),
                     "@Core/" + name);
    // Coast doesn't exist in this state, so the argument is nil, just as with a misspelt function.
    // After has to refuse it at once, where the line of the caller is still known, and not when
    // the time is up. pcall hands the text back.
    const engine::Value told = lua.DoString(
        "local _, text = pcall(function()\n Timers.After(1, Coast and Coast.Opn) end)\n return text", "@Game/Stores");
    EXPECT_EQ(told.AsText(), "Game/Stores:2: a function is needed here, not nil");
}

TEST(Scripts, WhatFailsLeavesTheOthersTheirTurn) {
    script::LuaState lua;
    // Stands in for the game's log and keeps the text in told, where the second timer can add to
    // it.
    lua.DoString("luaBridge = { log = { BridgeDebuger = { LogError = function(text) told = text end } } }", "@Log");
    for (const std::string name : {"Timers", "Callbacks"})
        lua.DoString(engine::File::ReadText(std::string(Game::kSources) + "/game/scripts/Core/" + name + ".lua"),
                     "@Core/" + name);
    // Both timers are due after 1, and the update moves on by 1. The first fails and is logged;
    // the second adds its words to that very text, which shows that it still ran, and ran later.
    const engine::Value told = lua.DoString(
        "Timers.After(1, function() error 'no oil' end)\n"
        "Timers.After(1, function() told = told .. ', and on it goes' end)\n"
        "CallTimer.SingletonUpdate(1, 1)\n return told",
        "@Game/Stores");
    EXPECT_EQ(told.AsText(), "Game/Stores:1: no oil, and on it goes");
}

TEST(Sources, EditorsMayWriteTextsInTheirOwnWays) {
    // The byte order mark goes, and \r\n becomes \n. Each tab at the beginning of a line turns
    // into two blanks, so two tabs make four, while the tab between ball and size stays.
    engine::File::Write("texts/a.txt", std::string_view("\xEF\xBB\xBFhips\r\n\t\tball\tsize\r\n\r\n\tbox\r\n\t"));
    EXPECT_EQ(Sources("texts").ReadText("a.txt"), "hips\n    ball\tsize\n\n  box\n  ");
    // FF FE announces UTF-16 with the low byte first. The length is given because the text has
    // zeros in it, at which it would otherwise end. The literal is in two parts, since an a right
    // behind \xFE would be read as another digit of it.
    engine::File::Write("texts/b.txt", std::string_view("\xFF\xFE"
                                                        "a\0b\0",
                                                        6));
    EXPECT_EQ(Sources("texts").ReadText("b.txt"), "ab");
}

TEST(Sources, WhatEditorsPutBesideThemIsNoSource) {
    for (const char* path : {"a.txt", "a.txt~", "b/.a.txt.swp", ".vscode/settings.json", "Thumbs.db", ".well-known/a"})
        engine::File::Write(std::string("beside/") + path, std::string_view("a"));
    // Backup copies, swap files, an editor's folder and Thumbs.db are left out. A dot in front is
    // no reason by itself, as .well-known shows.
    EXPECT_THAT(Sources("beside").List(""), testing::ElementsAre(".well-known/a", "a.txt"));
    // The sum is written out, so a change to how it is made is seen here and not first in records
    // that no longer match.
    EXPECT_EQ(Sources("", "beside").OlderByteSum(true), "73CA0786BE5A3F1436161E49A5C713BE")
        << "as it stands in folders of publishers";
}

TEST(Scripts, AMessagesNumberIsItsOwn) {
    try {
        Protocol("// Harbour\n1 Ring\n1 Turn");
        ADD_FAILURE();
    } catch (const engine::DataError& error) {
        EXPECT_STREQ(error.what(), "messages.txt: line 3: there is another message 1 above");
    }
}

TEST_F(Sample, ThePackerNamesWhatIsWrong) {
    InOwnProcess([] {
        Packer packer("sources/game", "sources/release1", "game");
        // Run tells whether it has made something new: true for the first run, and false when
        // nothing has changed since.
        EXPECT_TRUE(packer.Run());
        EXPECT_FALSE(packer.Run());

        // The text replaces the whole file, given below sources/game; the message is the part of
        // the error that has to be there.
        struct Mistake {
            std::string file, text, message;
        };
        const std::string kTable = "控制列,window,resource\n,name,id\n,string,int\n,,\n";
        // Many of these are slips of a letter, for which the message names the place and often
        // what is allowed instead. Others can't be seen at all, such as a blank that is none, a
        // curly quote, another kind of minus or a letter without width; there the message has to
        // say what is hidden.
        for (const Mistake& mistake :
             {Mistake{"scripts/Game/Texts.lua", "return {\n title = ,\n}", "scripts/Game/Texts.lua:2:"},
              {"art/bell.tune", "E4 1\nH4 1", "art/bell.tune: line 2: there is no note H4"},
              {"art/bell.tune", "// later", "art/bell.tune: there is no note in it"},
              {"art/harbour.sounds", "bank harbour\n  bell Effects",
               "art/harbour.sounds: line 2: bell needs a bus and a file"},
              {"art/tower.obj", "v 0 0 0\nf 1 2 3", "line 2: there is no corner 2"},
              {"art/windows/log.tree", "log UIPanel\n  news UILable",
               "log.tree: line 2: there is no component UILable"},
              {"art/windows/log.tree", "log UISprite mAtlas=@harbour mSpriteName=oarr",
               "log.tree: line 1: the atlas harbour has no picture oarr"},
              {"art/windows/log.tree", "log UIAtlas mSprites=[{name=oar x=1 UILabel mText=ink]",
               "log.tree: line 1: a } is missing before UILabel"},
              {"art/windows/log.tree", "log UILabel mTxt=ink", "UILabel keeps no mTxt, only "},
              {"art/windows/log.tree", "log UISprite mAtlas=@harbour mSpriteName=lamp UIButton pressedSprite=oarr",
               "log.tree: line 1: the atlas harbour has no picture oarr"},
              {"art/floating.atlas", "oar art/tower.obj",
               "floating.atlas: line 1: art/tower.obj can't be read as a picture"},
              {"art/wreck.cut", "film 5\nrole a 0 5 figure=12\n  0 trun=9", "wreck.cut: line 3: 0 has no trun, only "},
              {"art/wreck.cut", "film 5\nrole a 0 5 figure=12\n  0 play=ring", "the figure 12 has no clip for ring"},
              {"art/wreck.cut", "film 5\nsound bell 0 5 in=1", "wreck.cut: line 2: in= needs loop=yes"},
              {"art/wreck.cut", "film 5\nrole a 0 5 figure=99",
               "wreck.cut: line 2: tables/client/displayconfig.csv has no"},
              {"art/bell.clips", "figure art/bell.figure\nclip ring lop",
               "bell.clips: line 2: clip can't be lop, only loop"},
              {"art/windows/log.tree", "log\n  all\n   news", "log.tree: line 3: this line or the one above"},
              {"art/windows/log.tree", "log UILabel mText=ink", "log.tree: line 1: a label needs a font"},
              {"art/windows/log.tree", "log UISprite mSpriteName=lamp", "log.tree: line 1: a picture needs mAtlas="},
              {"art/harbour.elements", "element 1 flare\n  Hide 0 1 Onsource=False",
               "harbour.elements: line 2: Hide has no Onsource, only "},
              {"scripts/Core/Main/LuaPreloadEnd.lua", "\nrequire \"Game.Lihgthouse\"",
               "LuaPreloadEnd.lua:2: there is no scripts/Game/Lihgthouse.lua"},
              {"art/keeper.figure", "material paint\nhips\n  box size=1,1",
               "keeper.figure: line 3: size wants 3 numbers: 1,1"},
              {"art/bell.clips", "figure art/bell.figure\nclip ring\n  rope at 0=0,0,0",
               "line 3: the figure has no bone rope"},
              {"art/tower_lit.model", "tower material=gold", "there is no material gold"},
              {"art/tower_lit.model", "tower mesh=art/tower.obj", "tower_lit.model: line 1: tower needs material="},
              {"art/harbour.concomitants", "bell ring sound=surf\nbell ring shake=1",
               "concomitants: line 2: there is another bell ring above"},
              {"art/tower_lit.material", "_Colour 1 1 1 1", "no shader with a property _Colour"},
              {"art/storm.film", "picture art/film/calm.jpg 4",
               "storm.film: line 1: picture needs a view to begin with"},
              {"art/keepers.scene", "keepers\n  old figure=nobody", "keepers.scene: line 2: "},
              {"art/room.figure", "material paint\nbox size=1,1,1 colour=#ffffff",
               ": art/room.figure: line 2: box has no colour, only "},
              {"art/leaning.clips", "clip left\n  turn 0=0,0,0",
               ": art/leaning.clips: line 2: nothing has turn, only "},
              {"resources.csv", "id,name", "resources.csv is no table"},
              {"tables/game/uiinfo.csv", kTable + ",title", "uiinfo.csv: line 5: 2 cells for 3 columns"},
              {"tables/game/uiinfo.csv", kTable + ",title,big",
               "uiinfo.csv: line 5: id should be a whole number, not big"},
              {"tables/game/uiinfo.csv", kTable + ",title,72\n,title,73",
               "uiinfo.csv: line 6: there is another title above"},
              {"tables/game/uiinfo.csv", kTable + ",,\n,title,72", "uiinfo.csv: line 5: there is nothing in this row"},
              {"tables/game/uiinfo.csv", "控制列,window,resource\n,name,id\n,string,integer\n,,\n,title,72",
               "uiinfo.csv: line 3: a column can't be integer, only "},
              {"tables/game/uiinfo.csv", kTable + ",\"title,72", "uiinfo.csv: line 5: a \" is missing"},
              {"tables/game/uiinfo.csv", kTable + ",title,501", "line 5: the resource 501 can't stand here"},
              {"tables/game/uiinfo.csv", kTable + ",title,\"7,2\"",
               "uiinfo.csv: line 5: id should be a whole number, not 7,2"},
              {"tables/game/uiinfo.csv", "控制列,window,resource\n,name,ids\n,string,int\n,,\n,title,72",
               "uiinfo.csv: line 2: id should stand where ids does; the columns are, each with a title, name, id"},
              {"tables/game/uiinfo.csv", "控制列,window,resource\n,name,id\n,string,string\n,,\n,title,72",
               "uiinfo.csv: line 3: id should be int"},
              {"tables/client/floatstring.csv", "控制列,kind,clip\n,name,clip\n,string,string\n,,\n,rise,rize",
               "floating.clips: there is no clip rize"},
              {"tables/client/virtualpoint.csv",
               "控制列,1,2,3,4,5,6,7\n,id,shoulder_l,shoulder_r,buff,effect1,effect2,ride\n"
               ",int,string,string,string,string,string,string\n,,,,,,,\n,5,0,0,0 2 0,0,0,0",
               "virtualpoint.csv: line 5: buff should be 2 numbers or more with _ between them, not 0 2 0"},
              {"art/wake.effect", "", "art/wake.effect: the file is empty"},
              {"server/start_config.txt", "skinVersion=0\nnatcode_code_v 0", "start_config.txt:2: a setting has one ="},
              {"server/start_config.txt", "skinVersion=new", "start_config.txt:1: this should be a whole number"},
              {"server/ver.txt", "", "server/ver.txt: the file is empty"},
              {"server/ver.txt", "1;2\n10.1", "server/ver.txt: the first line has versions"},
              {"art/keeper.figure", "material paint\nhips\n  box\u00A0size=1,1,1",
               "; what stands behind box only looks like a blank: type it anew"},
              {"art/windows/log.tree", "log at=0,\u22125", "line 1: these are no numbers: 0,−5; − only looks like -"},
              {"art/harbour.sounds", "bus Music\u00A0 volume=0.6",
               "line 1: Music\u00A0 has more in it than one sees; what"},
              {"tables/game/uiinfo.csv", kTable + ",title,72\u200B", "; something that can't be seen stands behind 72"},
              {"scripts/Game/Texts.lua", "return {\n title = “Harbour”,\n}", "Texts.lua:2: unexpected symbol; “ only"},
              {"art/bell.tune", std::string("E\0\x34\0 \0\x31\0", 8), "bell.tune: line 1: these letters can't be read"},
              {"art/tower_lit.material", "_Color 1, 1, 1, 1", "line 1: _Color wants blanks between its numbers"},
              {"art/windows/log.tree", "log\n  news UILabel mText=\"caf\xe9\"", "log.tree: line 2: these letters"},
              {"art/windows/log.tree", "log at=12.5 UILabel", "line 1: there should be several numbers"},
              {"art/harbour.sounds", "bus Music\nbank harbour\n  bell Musik art/bell.tune",
               "harbour.sounds: line 3: there is no bus Musik"},
              {"art/harbour.sounds", "// bank storm\nbus Effects\nbank storm\n  bang Effects art/bang.tune",
               "harbour.sounds: line 3: "},
              {"art/wreck.cut", "film 5\nrole a 0 5 figure=5\n  0 drop=bell",
               "line 3: to drop it, tables/client/feature"},
              {"art/wreck.cut", "film 5\nsound bel 0 5", "wreck.cut: line 2: there is no sound bel"},
              {"art/wreck.cut", "film 5\nskill 99 0 5 from=0,0,0 to=0,0,0", "line 2: there is no element 99"},
              {"tables/game/uiinfo.csv", kTable + ",title,7000",
               "uiinfo.csv: line 5: resources.csv has no resource 7000"}}) {
            // The good text is kept and written back after the run, so that each mistake is met
            // alone.
            const std::string path = "sources/game/" + mistake.file, good = engine::File::ReadText(path);
            engine::File::Write(path, mistake.text);
            try {
                packer.Run();
                ADD_FAILURE() << mistake.file;
            } catch (const engine::DataError& error) {
                EXPECT_THAT(error.what(), testing::HasSubstr(mistake.message));
            }
            engine::File::Write(path, good);
        }
        // All files are as they were, so there is nothing to pack. This also shows that none of
        // the failed runs has left a trace that counts as a change.
        EXPECT_FALSE(packer.Run());
        EXPECT_TRUE(fs::exists(packer.ServerFolder() + "/LuaDiff64_1to2.zip"));

        // What other programs put into files is no mistake, nor is what the client understands.
        fs::copy_file("sources/game/art/clear.png", "sources/game/art/all clear.png");
        // Each change from here on has to be taken without complaint: a blank in a file's name, a
        // colour of three numbers, smaller indents, a tab before =, a quote within a cell, a row
        // more, Windows line ends, a further setting and a $ that begins no name.
        Replace("resources.csv", "art/clear.png", "art/all clear.png");
        Replace("resources.csv", "art/wake.png", "art/wake.png $repeat");
        Replace("art/tower_lit.material", "_Color 1 1 1 1", "_Color 1 1 1");
        Replace("art/windows/question.tree", "  ", " ");
        Replace("art/keeper.figure", "$beard = ", "$beard\t= ");
        Replace("tables/client/displayconfig.csv", "The pier", "A 9\" pier");
        Replace("tables/client/animation.csv", ",6,open,1\n", ",6,open,1\n,7,wave,0\n");
        Replace("art/windows/log.tree", "\n", "\r\n");
        Replace("package/buildconfig.txt", "jinhua=true", "jinhua=true\ntag=spring");
        Replace("art/windows/notice.tree", "The X closes it.", "The X costs $0.");
        Replace("package/buildconfig.txt", "is_split_res=", "is_split_res = ");
        // Takes the last line its break. The packer adds lines of its own behind it, and these
        // must still begin on a new line.
        Replace("server/start_config.txt", "skinVersion=0\n", "skinVersion=0");
        // Only the first line has to hold versions. The rest is free text and is kept, with plain
        // line ends.
        engine::File::Write("sources/game/server/ver.txt", std::string_view("0;0\r\n\r\nAsk before you change it"));
        // A notice may be empty, unlike ver.txt, whose emptiness is a mistake in the list above.
        engine::File::Write("sources/game/server/notice.txt", std::string_view());
        // Empty rows at the end are passed over. In the list above an empty row was a mistake,
        // because another row stood below it.
        for (const char* table : {"resources.csv", "tables/game/map.csv", "tables/client/animation.csv"})
            engine::File::Write(std::string("sources/game/") + table,
                                engine::File::ReadText(std::string("sources/game/") + table) + ",,\r\n\r\n");
        // The changes are packed together as release 3, as luaVersion shows.
        EXPECT_TRUE(packer.Run());
        EXPECT_THAT(engine::File::ReadText(packer.ServerFolder() + "/start_config.txt"),
                    testing::HasSubstr("skinVersion=0\nluaVersion=3\n"));
        EXPECT_THAT(engine::File::ReadText(packer.ServerFolder() + "/ver.txt"), testing::StartsWith("0;0\n\nAsk"));
        // The blanks around = were allowed in the source, but are not passed on.
        EXPECT_THAT(engine::File::ReadText(packer.PackageFolder() + "/buildconfig.txt"),
                    testing::HasSubstr("\nis_split_res=false\n"));
    });
}

TEST_F(Sample, GetsOverBrokenPacksAndDeadServers) {
    // Brings the player to release 2, from which the next start has to go on.
    Start([](Client& client) { ASSERT_TRUE(client.Enters()); });

    // A changed line is all that it takes, also where its first way to the player fails.
    Replace("scripts/Game/Texts.lua", "keeps it tonight", "trims the wick");
    // The lit tower gets the picture of the dark one. The last check uses this to see that the new
    // picture has arrived.
    fs::copy_file("sources/game/art/tower_dark.png", "sources/game/art/tower_lit.png",
                  fs::copy_options::overwrite_existing);
    std::string resources;
    // Runs when release 3 is packed and before it is fetched. The path is kept outside, because
    // the body needs it to bring the good pack back.
    auto spoil = [&](Game& game) {
        resources = game.Packs().ServerFolder() + "/diff_2to3_0.zip";
        fs::copy_file(resources, resources + ".good");
        Spoil(resources);
        // Only the step from 2 to 3 is spoilt for the scripts, so the way from 0 to 3 stays open
        // to them. The resources have no other way and must fail until their pack is whole again.
        Spoil(game.Packs().ServerFolder() + "/LuaDiff64_2to3.zip");
    };
    Start(spoil, [&](Client& client) {
        // With the web gone the client has to ask for another try and must not give up. 重试 is its
        // button for that, and the web is back before it is tapped.
        client.game.web = nullptr;
        ASSERT_TRUE(client.UntilShows("由于网络异常，请检查网络后重试。"));
        client.game.StartWeb();
        client.Tap("重试");

        ASSERT_TRUE(client.UntilShows("资源更新失败"));
        // The scripts were tried by the short step first and then by the whole pack, once each.
        EXPECT_EQ(client.Visits("/LuaDiff64_2to3.zip"), 1);
        EXPECT_EQ(client.Visits("/LuaDiff64_0to3.zip"), 1);
        // Puts the good pack in the place of the spoilt one, so that the next try can succeed.
        fs::rename(resources + ".good", resources);
        client.Tap("重试");

        EXPECT_TRUE(client.Enters("Old Barnabas trims the wick."));
        EXPECT_TRUE(Client::Shows("RELEASE 1.0.0_0_3_3"));
        // The lamp burns, but its picture is now the dark one.
        EXPECT_TRUE(client.Until([] { return !IsLampLit(Client::Pixel(315, 450)); }));
    });
}

}  // namespace
}  // namespace sample
