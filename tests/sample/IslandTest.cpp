/*
 * Plays whole crossings between the harbour and Gull Island by taps on fixed places of the
 * picture, and tells where it is by texts, single pixels and values read from Lua. Each test
 * clears a folder of its own and starts a Client there inside InOwnProcess; Enters has to succeed
 * before the first tap. The first test goes over and back twice and loses its line on the island.
 * The second puts the lamp out, lights the beacon over there and looks at what the harbour makes
 * of it after the way home.
 */
#include <algorithm>
#include <array>
#include <filesystem>

#include <gmock/gmock.h>

#include "Client.h"
#include "engine/log/Log.h"
#include "script/state/LuaEngineBridge.h"

namespace sample {
namespace {

/// Behind the beach. Stones and bare ground lie there too.
bool HasGrass() {
    // One green spot of the five is enough, so a stone under some of them does no harm. Green has
    // to lead red by more than 10 and blue by more than 30: 80, 100, 60 passes, and a grey of 90,
    // 90, 90 doesn't.
    return std::ranges::any_of(std::array{820, 860, 900, 940, 980}, [](int x) {
        const engine::Color32 color = Client::Pixel(x, 455);
        return color.g > color.r + 10 && color.g > color.b + 30;
    });
}

/// The boat is there.
bool IsWood(engine::Vector2 place) {
    // Pixel takes whole numbers, so the place is cut down to them. Red has to lead blue by more
    // than 30: 120, 90, 60 is wood, while grey and blue spots are not.
    const engine::Color32 color = Client::Pixel(static_cast<int>(place.x), static_cast<int>(place.y));
    return color.r > color.b + 30;
}

TEST(Island, TheBoatGoesThereAndBackAgain) {
    std::filesystem::remove_all("island");
    InOwnProcess([] {
        constexpr engine::Vector2 kBoat{900, 190}, kBoatThere{870, 185};
        std::vector<std::string> errors;
        // The texts are kept and not just counted, so that the check at the end prints what went
        // wrong.
        const int listener = engine::Log::AddListener([&](const engine::Log::Message& line) {
            if (line.type == engine::LogType::Error || line.type == engine::LogType::Exception)
                errors.push_back(line.text);
        });
        Client client(std::filesystem::absolute("island"), Game::kSources, [](Game&) {});
        ASSERT_TRUE(client.Enters());
        // The second round starts from the harbour that the first has come back to, so it fails if
        // a crossing leaves something behind that hinders the next.
        for (int crossing = 0; crossing < 2; ++crossing) {
            SCOPED_TRACE(crossing);
            // Without the boat in the picture the tap would miss, and the test would fail later
            // with a less telling text; hence ASSERT.
            ASSERT_TRUE(client.Until([&] { return IsWood(kBoat); }));
            engine::Input::PlayTap(kBoat);
            ASSERT_TRUE(client.UntilShows("Gull Island. The boat waits at the pier."));
            EXPECT_TRUE(client.Until(HasGrass));
            EXPECT_LT(Client::Pixel(640, 700).r, 100) << "the night of the harbour";
            EXPECT_GT(Client::Pixel(560, 580).r, 55) << "fog before the sea";
            // The line is cut while he is on the island. After the new login he has to be there
            // still, which is seen by the harbour's bell button staying away.
            client.game.server->DropLines();
            ASSERT_TRUE(client.UntilShows("The line is lost."));
            ASSERT_TRUE(client.UntilShows("Old Barnabas keeps it tonight."));
            EXPECT_FALSE(Client::Shows("Ring the bell")) << "he stays there";

            ASSERT_TRUE(client.Until([&] { return IsWood(kBoatThere); }));
            engine::Input::PlayTap(kBoatThere);
            ASSERT_TRUE(client.UntilShows("Ring the bell"));
            // Back at the harbour neither node may be found any more; the name in the message
            // tells which of them was left.
            for (const char* name : {"SceneModels", "GrassModels"}) EXPECT_FALSE(engine::Node::Find(name)) << name;
        }
        // Deliver comes before the check and the listener goes last, so an error from the final
        // moments still counts.
        engine::Log::Deliver();
        EXPECT_THAT(errors, testing::IsEmpty());
        engine::Log::RemoveListener(listener);
    });
}

TEST(Island, ABurningBeaconBringsTheKeeperHome) {
    std::filesystem::remove_all("beacon");
    InOwnProcess([] {
        constexpr engine::Vector3 kArrow{16.6f, 3.9f, 44.6f};  // over the beacon
        Client client(std::filesystem::absolute("beacon"), Game::kSources, [](Game&) {});
        ASSERT_TRUE(client.Enters());
        ASSERT_TRUE(client.UntilShows("No beacon burns on Gull Island."));
        // The lamp has to be dark before he leaves, as the end of the test is about coming home to
        // a dark one.
        client.Tap("Put the lamp out");
        ASSERT_TRUE(client.UntilShows("Light the lamp"));
        // Runs in the Lua state of the game itself, so a call sees and changes what the scripts
        // use, and its return value comes back.
        const auto play = [](const char* call) { return script::LuaEngineBridge::Instance->lua()->DoString(call); };
        // The main camera is asked at the moment of the tap, so a place in the world is hit
        // wherever the camera stands by then.
        const auto tap = [](engine::Vector3 at) {
            const engine::Vector3 place = engine::Camera::Main()->WorldToScreenPoint(at);
            engine::Input::PlayTap({place.x, place.y});
        };
        // The scripts hold the keeper in a local. The loop looks for it by name among the upvalues
        // of Keeper.Come and makes it a global, which the later calls rely on. Past the last
        // upvalue getupvalue gives nothing, so a bound above their number does no harm.
        play(R"(
            for i = 1, 60 do
                local name, value = debug.getupvalue(Keeper.Come, i)
                if name == "keeper" then keeper = value end
            end
            keeper:Put(4.15, 0, -0.6)
            Signals.Give(4))");  // the storm's wave, which throws him about, stays behind
        engine::Input::PlayTap({900, 190});
        ASSERT_TRUE(client.UntilShows("Light the old beacon"));
        tap({20, 0, 120});
        // select(2, ...) drops the first value of Place, and the comparison takes the next one.
        // Passing 9 is enough, as he can't arrive at a place beyond the map.
        EXPECT_TRUE(client.Until([&] { return play("return select(2, keeper:Place()) > 9").AsBool(); }))
            << "he goes towards what lies beyond the map";
        // Stop comes before Put, so that the walk begun by the tap has ended when he is set down
        // elsewhere.
        play("keeper:Stop() keeper:Put(18, 0, 40)");  // it is a long walk
        client.Run(1);
        // The second walk replaces the first before that could end, and leads to where he has just
        // been put. Its callback has to run, and that of the dropped walk must not.
        play(R"(
            keeper:Walk(18, 30, 30, function() isThere = true end)
            keeper:Walk(18, 40, 30, function() isHere = true end))");
        client.Run(1);
        EXPECT_TRUE(play("return isHere and not isThere").AsBool()) << "he changes his mind, and stays";
        tap(kArrow);
        EXPECT_TRUE(client.UntilShows("It burns!"));
        ASSERT_TRUE(client.UntilShows("Row home?"));
        client.Tap("Yes");
        EXPECT_TRUE(client.UntilShows("but your lamp is dark."));
        play("for i = 1, 3 do Ships.Pass(1) end");  // as many as there can be
        // The greeting is swapped for a flag before the lamp is lit, since it may be called as
        // soon as the light is back.
        play("Signals.Greet = function() isGreeted = true end");
        client.Tap("Light the lamp");
        EXPECT_TRUE(client.UntilShows("the Kittiwake comes home safe."));
        EXPECT_TRUE(client.Until([&] { return play("return isGreeted == true").AsBool(); }));
        client.Tap("Put the lamp out");
        EXPECT_TRUE(client.UntilShows("but your lamp is dark."));
    });
}

}  // namespace
}  // namespace sample
