/*
 * Plays the sample with scripted touches and judges it by the samples last played, not by what was
 * asked to play. Loudest boils them down to one peak for each side, and the checks built on it are
 * polled by Client::Until. The steps depend on their order: surf, silence, surf again, then the
 * horn without the surf.
 */
#include <filesystem>

#include "Client.h"
#include "engine/sound/Device.h"

namespace sample {
namespace {

/// The loudest moments of the last frame, left and right.
engine::Vector2 Loudest() {
    const std::span<const float> played = engine::SoundDevice::LastPlayed();
    engine::Vector2 loudest;
    // Samples lie in pairs, left then right; the bound i + 1 leaves out an odd last sample and
    // copes with an empty buffer.
    for (std::size_t i = 0; i + 1 < played.size(); i += 2)
        loudest = {std::max(loudest.x, std::abs(played[i])), std::max(loudest.y, std::abs(played[i + 1]))};
    return loudest;
}
bool IsHeardAtLeft() {
    const engine::Vector2 loudest = Loudest();
    // Left must be more than twice right: 0.05 against 0.02 passes, 0.05 against 0.03 doesn't.
    return loudest.x > 0.02f && loudest.x > 2 * loudest.y;
}
bool IsSilent() {
    // An empty buffer has no peaks either, so it must not count as silence.
    return !engine::SoundDevice::LastPlayed().empty() && Loudest().x < 0.001f;
}

TEST(HarbourSounds, SurfAndHornComeFromTheLeft) {
    std::filesystem::remove_all("sounds");
    InOwnProcess([] {
        constexpr engine::Vector2 kOtherKeeper{800, 360}, kSounds{1228, 674}, kLoud{824, 356}, kQuiet{600, 356};
        Client client(std::filesystem::absolute("sounds"), Game::kSources, [](Game&) {});
        ASSERT_TRUE(client.Until([] { return Client::PlaceOf("Go up").x > 0; }));
        engine::Input::PlayTap(kOtherKeeper);
        EXPECT_TRUE(client.Until([] { return Loudest().y > 0.1f; })) << "touches are heard from the beginning";
        ASSERT_TRUE(client.Enters("Put the lamp out"));
        EXPECT_TRUE(client.Until(IsHeardAtLeft)) << "the surf";

        client.Tap("Put the lamp out");  // ships blow their horns in the dark
        ASSERT_TRUE(client.UntilShows("Light the lamp"));
        engine::Input::PlayTap(kSounds);
        ASSERT_TRUE(client.UntilShows("How the harbour sounds"));
        client.Run(0.5);
        Client::Swipe(kLoud, kQuiet);
        EXPECT_TRUE(client.Until(IsSilent));
        client.Run(0.3);
        Client::Swipe(kQuiet + engine::Vector2{20, 0}, kLoud);
        EXPECT_TRUE(client.Until(IsHeardAtLeft));
        client.Run(0.3);
        client.Tap("Surf on the rocks");
        EXPECT_TRUE(client.Until(IsSilent));
        EXPECT_TRUE(client.Until(IsHeardAtLeft)) << "the horn";
    });
}

}  // namespace
}  // namespace sample
