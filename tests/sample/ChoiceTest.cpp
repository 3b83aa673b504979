/*
 * Drives the client by taps and a simulated voice, and checks what it shows, renders and sends to
 * the server. The first test starts the client twice on one folder, cleared only before the first
 * start, so what the second shows untouched must have been kept. The second test lets a bare
 * connection stand in for another keeper and waits for a recorded call to reach it.
 */
#include <filesystem>

#include <gmock/gmock.h>

#include "Client.h"
#include "engine/log/Log.h"
#include "engine/render/RenderSettings.h"
#include "engine/sound/Microphone.h"

namespace sample {
namespace {

TEST(Choice, FollowsTheFilmAndIsRemembered) {
    std::filesystem::remove_all("choice");
    // The client's constructor sets isWatched to false before it calls this function, so the value
    // given here wins, and does so before the game starts.
    const auto start = [](bool isWatched, auto body) {
        InOwnProcess([&] {
            std::vector<std::string> errors;
            const int listener = engine::Log::AddListener([&](const engine::Log::Message& line) {
                if (line.type == engine::LogType::Error || line.type == engine::LogType::Exception)
                    errors.push_back(line.text);
            });
            Client client(std::filesystem::absolute("choice"), Game::kSources,
                          [&](Game& game) { game.isWatched = isWatched; });
            body(client);
            engine::Log::Deliver();
            EXPECT_THAT(errors, testing::IsEmpty());
            engine::Log::RemoveListener(listener);
        });
    };
    constexpr engine::Vector2 kSounds{1228, 674}, kBeside{200, 30};
    // Green has to lead red by more than 30 and blue by more than 15: (80, 120, 100) passes, (80,
    // 120, 105) does not. Pixel runs a frame for each look.
    const auto hasGreenCoat = [] {
        const engine::Color32 color = Client::Pixel(596, 185);
        return color.g > color.r + 30 && color.g > color.b + 15;
    };
    start(true, [&](Client& client) {
        ASSERT_TRUE(client.UntilShows("»"));
        const auto isEvening = [] { return Client::Pixel(640, 420).r > 120; };
        EXPECT_TRUE(client.Until(isEvening));
        client.Tap("»");
        ASSERT_TRUE(client.UntilShows("Red Finn"));
        // Time enough for an unasked entry to show itself, as the second start expects one.
        client.Run(2.5);
        ASSERT_TRUE(Client::Shows("Red Finn")) << "nobody goes up by himself the first time";
        engine::Input::PlayTap({800, 360});
        client.Run(1);
        ASSERT_TRUE(client.Enters("Red Finn keeps it tonight."));
        EXPECT_TRUE(client.Until(hasGreenCoat));
        const auto hasSky = [] { return static_cast<bool>(engine::RenderSettings::Get().skybox); };
        EXPECT_TRUE(client.Until(hasSky));
        // Clears the sky by hand, so the next wait passes only if the game sets it again.
        engine::RenderSettings::Get().skybox = {};
        EXPECT_TRUE(client.Until(hasSky)) << "the scene of the choice may take it along";
        // The same three values OtherKeeper sends to log in, here with account 1001. Had the
        // server heard nothing, at() would throw, which InOwnProcess counts as a failure.
        EXPECT_EQ(client.game.server->Heard().at(0).values, (engine::Value::List{1001, "t", 2}));
        engine::Input::PlayTap(kSounds);
        ASSERT_TRUE(client.UntilShows("One stroke"));
        client.Run(0.8);
        client.Tap("One stroke");
        ASSERT_TRUE(client.UntilShows("Eight bells"));
        client.Run(0.5);
        client.Tap("Eight bells");
        client.Run(0.5);
        engine::Input::PlayTap(kBeside);
        client.Run(0.5);
    });
    start(true, [&](Client& client) {
        ASSERT_TRUE(client.UntilShows("Red Finn keeps it tonight.")) << "he goes up by himself";
        EXPECT_TRUE(client.Until(hasGreenCoat));
        // In the first start this tap brought up "One stroke", and "Eight bells" was awaited only
        // after a further tap.
        engine::Input::PlayTap(kSounds);
        EXPECT_TRUE(client.UntilShows("Eight bells")) << "the bell sounds as it did";
    });
}

TEST(Choice, KeepersCallEachOther) {
    std::filesystem::remove_all("calls");
    InOwnProcess([] {
        constexpr engine::Vector2 kTrumpet{190, 54};
        Client client(std::filesystem::absolute("calls"), Game::kSources, [](Game&) {});
        ASSERT_TRUE(client.Enters());
        client.Run(0.5);
        engine::Microphone::SetVoice([](std::span<float> samples) { std::ranges::fill(samples, 0.5f); });
        OtherKeeper other(*client.game.server, 1002);
        engine::Input::Play({engine::InputEvent::FingerDown, 0, kTrumpet});
        EXPECT_TRUE(client.UntilShows("Speak now..."));
        // The finger stays down meanwhile; a little over a second is shown as "(1 s)".
        client.Run(1.3);
        engine::Input::Play({engine::InputEvent::FingerUp, 0, kTrumpet});
        EXPECT_TRUE(client.UntilShows("Old Barnabas calls\n(1 s)"));
        EXPECT_TRUE(client.Until([&] { return other.Hears("Old Barnabas"); }));
        // Tap needs the whole text, line break included, whereas Shows is content with a piece.
        client.Tap("Old Barnabas calls\n(1 s)");
        EXPECT_TRUE(client.Until([] { return !Client::Shows("Old Barnabas calls"); }));
        engine::Microphone::SetVoice(nullptr);
    });
}

}  // namespace
}  // namespace sample
