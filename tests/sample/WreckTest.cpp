/*
 * Plays one cutscene three times in a single client and checks that it ends, and hands back to the
 * game, however it is left. Script calls start and stop it, and the client runs until an expected
 * text shows or cutscene mode is over. The passes build on each other: each starts from where the
 * one before it ended. Errors and exceptions logged on the way are gathered and must be none at
 * the end.
 */
#include <algorithm>
#include <cmath>
#include <filesystem>

#include <gmock/gmock.h>

#include "Client.h"
#include "cutscene/play/CutScenesSingleton.h"
#include "engine/log/Log.h"
#include "engine/sound/Device.h"
#include "script/state/LuaEngineBridge.h"

namespace sample {
namespace {

// Compares magnitudes, so -0.02 counts as sound as much as 0.02 does, while 0.005 passes for
// silence. With no samples the answer is false.
bool IsHeard() {
    return std::ranges::any_of(engine::SoundDevice::LastPlayed(), [](float each) { return std::abs(each) > 0.01f; });
}

TEST(Wreck, IsSeenAndLeavesNothingBehind) {
    std::filesystem::remove_all("wreck");
    InOwnProcess([] {
        std::vector<std::string> errors;
        // The lambda holds a reference to errors, so the listener is removed before that vector
        // goes out of scope.
        const int listener = engine::Log::AddListener([&](const engine::Log::Message& line) {
            if (line.type == engine::LogType::Error || line.type == engine::LogType::Exception)
                errors.push_back(line.text);
        });
        Client client(std::filesystem::absolute("wreck"), Game::kSources, [](Game&) {});
        const auto play = [&](const std::string& call) { script::LuaEngineBridge::Instance->lua()->DoString(call); };
        const auto isOver = [] { return !cutscene::CutScenesSingleton::Instance->IsInCutSceneMode(); };

        client.game.server->SetMute(true);
        ASSERT_TRUE(client.Enters("Rowing"));
        play("Wreck.Play()");
        EXPECT_TRUE(client.UntilShows("The light burned, as it did every night."));
        play("luaBridge.manager.CutSceneBridgeManager.StopCutScene(false)");
        EXPECT_TRUE(client.Until(isOver)) << "the alarm waits for a keeper";
        client.game.server->SetMute(false);
        client.game.server->DropLines();
        ASSERT_TRUE(client.UntilShows("Old Barnabas keeps it tonight."));

        play("Wreck.Play()");
        EXPECT_TRUE(client.UntilShows("The light burned, as it did every night."));
        client.Tap("Skip");
        EXPECT_TRUE(client.Until(isOver));
        EXPECT_TRUE(client.UntilShows("Ring the bell"));

        play("Wreck.Play()");
        EXPECT_TRUE(client.UntilShows("The light burned, as it did every night."));
        client.Run(1.5);  // the harbour fades
        const auto isTold = [] { return Client::Shows("The light burned, as it did every night."); };
        // The wait ends with the first sound or when the text goes. The second isTold() then
        // demands that the text still stands, so a sound that comes after it doesn't count.
        EXPECT_TRUE(client.Until([&] { return IsHeard() || !isTold(); }) && isTold()) << "its own sounds are left on";
        play("luaBridge.manager.CutSceneBridgeManager.StopCutScene(false)");
        EXPECT_TRUE(client.UntilShows("And the bell called the whole harbour."));
        EXPECT_TRUE(client.Until(isOver));

        constexpr engine::Vector2 kKeeper{596, 185};
        client.Run(0.5);
        engine::Input::PlayTap(kKeeper);
        EXPECT_TRUE(client.UntilShows("Old Barnabas, at your service."));
        // Runs while the listener is still there, so that what it delivers counts in the check
        // below.
        engine::Log::Deliver();
        EXPECT_THAT(errors, testing::IsEmpty());
        engine::Log::RemoveListener(listener);
    });
}

}  // namespace
}  // namespace sample
