/*
 * Follows the keeper through the running game by the yellow of his oilskin: IsYellow runs a frame,
 * captures it and looks along a strip of pixels, and the tests wait on that until he is at a place
 * or gone from it. The first test sends him to the pier and the bell, with a ride, a thrown cask
 * and a lost line on the way. The second changes his clothes at the chest and turns his portrait
 * with swipes. Both need a Client that has entered, on a folder cleared beforehand.
 */
#include <filesystem>

#include <gmock/gmock.h>

#include "Client.h"
#include "engine/log/Log.h"
#include "script/state/LuaEngineBridge.h"

namespace sample {
namespace {

/// A strip of the picture, upwards from this place. Pixels count from the lower left.
struct Strip {
    // One pixel unless a height is given. The strip goes from y to y + height - 1, so 400 with a
    // height of 60 ends at 459.
    int x, y, height = 1;
};

/// The keeper's oilskin is yellow and the signs that float up are, but nothing else there.
bool IsYellow(Strip strip) {
    bool isYellow = false;
    // The picture is taken in the last phase, when the frame has been drawn. The step writes to
    // locals by reference, so it has to be removed again before this function returns.
    const int step = engine::Frame::AddStep(engine::Phase::EndOfFrame, [&] {
        // Each call captures a picture of its own and destroys it in the same step; waits call
        // this over and over, and the pictures would pile up.
        engine::Handle<engine::Texture2D> picture = engine::Graphics::Capture();
        for (int i = 0; i < strip.height; ++i) {
            const engine::Color32 color = picture->GetPixel(strip.x, strip.y + i);
            // One yellow pixel makes the whole strip yellow. 200, 160, 40 passes, while white
            // fails by its blue, which has to be below 110.
            isYellow |= color.r > 150 && color.g > 110 && color.b < 110;
        }
        engine::DestroyImmediate(picture);
    });
    // Looking costs a frame, so a wait on this function also moves the game on.
    engine::Frame::Run();
    engine::Frame::RemoveStep(step);
    return isYellow;
}

TEST(Keeper, WalksRingsAndComesBack) {
    std::filesystem::remove_all("keeper");
    InOwnProcess([] {
        constexpr Strip kHome{596, 185}, kPier{890, 185}, kAtBell{463, 185};
        constexpr Strip kOverTheBell{516, 400, 60};  // and below the gulls, whose beaks are yellow
        std::vector<std::string> errors;
        const int listener = engine::Log::AddListener([&](const engine::Log::Message& line) {
            if (line.type == engine::LogType::Error || line.type == engine::LogType::Exception)
                errors.push_back(line.text);
        });
        Client client(std::filesystem::absolute("keeper"), Game::kSources, [](Game&) {});
        ASSERT_TRUE(client.Enters());
        // Home is yellow and the pier is not; after the tap on the pier both have to be the other
        // way round, which shows that he has walked.
        EXPECT_TRUE(client.Until([&] { return IsYellow(kHome); }));
        EXPECT_FALSE(IsYellow(kPier));

        const auto play = [](const char* call) { return script::LuaEngineBridge::Instance->lua()->DoString(call); };
        // The rider is sent towards 99 and then bound to the mount while still on his way.
        play(R"(
            mount, rider = World.Add(10, 1, 9), World.Add(5, 3, 9)
            rider:Go(99, 9, 1, function() hasArrived = true end)
            luaBridge.manager.DisplayBridgeManager.AddRefObject(mount.handle, rider.handle, 6, true))");
        // The mount was added at 1 and the rider at 3, so a first value of 1 from Place means that
        // he is where the mount is.
        EXPECT_TRUE(client.Until([&] { return play("return rider:Place() == 1").AsBool(); })) << "in the saddle";
        // The binding has to end his walk without calling it an arrival. Comparing with true turns
        // a flag that was never set, nil, into false.
        EXPECT_FALSE(play("mount:Remove() rider:Remove() return hasArrived == true").AsBool());

        constexpr engine::Vector2 kSignals{740, 675}, kCask{1228, 592};
        ASSERT_TRUE(client.UntilShows("Marigold passes"));
        engine::Input::PlayTap(kSignals);
        client.Run(1);
        // The lamp starts with 40 casks. The tap on the signals alone must not add one; only the
        // tap on the cask makes it 41.
        EXPECT_FALSE(Client::Shows("41"));
        engine::Input::PlayTap(kCask);
        EXPECT_TRUE(client.UntilShows("41")) << "a cask that a ship throws is one that he has";

        engine::Input::PlayTap({900, 115});
        EXPECT_TRUE(client.Until([&] { return IsYellow(kPier); }));
        EXPECT_FALSE(IsYellow(kHome));
        client.Tap("Ring the bell");
        // The sign moves, so 60 pixels above one another are watched and not a single spot.
        EXPECT_TRUE(client.Until([&] { return IsYellow(kOverTheBell); })) << "the sign floats up";

        // Without a line to the server he stays where he is.
        client.game.server->DropLines();
        ASSERT_TRUE(client.UntilShows("The line is lost."));
        ASSERT_TRUE(client.UntilShows("Old Barnabas keeps it tonight."));
        // The line went while he was at the bell, so he has to be there after the new login, and
        // not back at home.
        EXPECT_TRUE(client.Until([&] { return IsYellow(kAtBell); }));
        // The tap lands on the very pixel that has just been yellow, so it is he who answers.
        engine::Input::PlayTap({1.0f * kAtBell.x, 1.0f * kAtBell.y});
        EXPECT_TRUE(client.UntilShows("Old Barnabas, at your service."));

        // Messages that still wait are handed over first, or the list would be judged too early.
        engine::Log::Deliver();
        EXPECT_THAT(errors, testing::IsEmpty());
        engine::Log::RemoveListener(listener);
    });
}

TEST(Keeper, TakesHisOilskinOffAndOnAndTurnsInHisPortrait) {
    std::filesystem::remove_all("wardrobe");
    InOwnProcess([] {
        // kAtChest looks at him in the scene and the other two at his portrait: kPortrait tells
        // whether he wears the oilskin, kHisArm which way he faces.
        constexpr Strip kAtChest{688, 185, 12}, kPortrait{70, 185, 8}, kHisArm{52, 170, 20};
        constexpr engine::Vector2 kChest{780, 150};
        Client client(std::filesystem::absolute("wardrobe"), Game::kSources, [](Game&) {});
        ASSERT_TRUE(client.Enters());
        ASSERT_TRUE(client.Until([&] { return IsYellow(kPortrait) && IsYellow(kHisArm); }));
        // A swipe of 90 pixels turns him, and the same way back undoes it. He has to face the
        // front again, as the last check looks at his arm.
        client.Swipe({30, 190}, {120, 190});
        EXPECT_TRUE(client.Until([&] { return !IsYellow(kHisArm); })) << "he looks to the side";
        client.Run(0.3);
        client.Swipe({120, 190}, {30, 190});
        EXPECT_TRUE(client.Until([&] { return IsYellow(kHisArm); }));
        client.Run(0.3);

        ASSERT_TRUE(client.Until([] { return Client::Pixel(780, 165).r > 90; })) << "the chest is there";
        // One tap takes the oilskin off and the next puts it on. The man and his portrait have to
        // agree each time.
        engine::Input::PlayTap(kChest);
        EXPECT_TRUE(client.Until([&] { return !IsYellow(kPortrait); }));
        EXPECT_FALSE(IsYellow(kAtChest));
        engine::Input::PlayTap(kChest);
        EXPECT_TRUE(client.Until([&] { return IsYellow(kAtChest) && IsYellow(kPortrait); }));
        EXPECT_TRUE(client.Until([&] { return IsYellow(kHisArm); })) << "fingers elsewhere don't turn him";
    });
}

}  // namespace
}  // namespace sample
