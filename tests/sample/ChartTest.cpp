/*
 * Plays the chart in a forked process and steers the pilot by taps, judging the game by his path,
 * the text on screen, the sound and the scene's nodes. The stages build on one another: he crosses
 * the gap, a closed boom then sends him round, and opening it changes his way again. A failed
 * check reaches the test through the process's exit status.
 */
#include <filesystem>

#include "Client.h"
#include "engine/log/Log.h"
#include "engine/sound/Device.h"
#include "object/display/DisplayObject.h"
#include "object/registry/DisplayObjectService.h"

namespace sample {
namespace {

using engine::Vector3;

std::shared_ptr<object::DisplayObject> Pilot() {
    const auto* objects = object::DisplayObjectService::Instance;
    return objects->GetDisplayObject(objects->GetVIPObject());
}

/// A tap on a place that can be seen.
void TapSea(float x, float y) {
    const Vector3 place = engine::Camera::Main()->WorldToScreenPoint({x, y, 0});
    engine::Input::PlayTap({place.x, place.y});
}

/// The surf alone comes from the left.
bool HearsWaterAlongTheBoat() {
    // Samples lie in pairs, left then right, and the loudest of each side counts. With left 0.05
    // the right needs more than 0.03; an empty buffer gives false.
    float left = 0, right = 0;
    const std::span<const float> played = engine::SoundDevice::LastPlayed();
    for (std::size_t i = 0; i + 1 < played.size(); i += 2) {
        left = std::max(left, std::abs(played[i]));
        right = std::max(right, std::abs(played[i + 1]));
    }
    return right > 0.01f && right > 0.6f * left;
}

std::size_t CountIslands() {
    const engine::Node* terrain = engine::Node::Find("SceneObjects/Terrain");
    return terrain ? terrain->GetTransform().Children().size() : 0;
}

TEST(Chart, ThePilotFindsHisWayRoundWhatIsClosed) {
    std::filesystem::remove_all("chart");
    InOwnProcess([] {
        std::vector<std::string> errors;
        const int listener = engine::Log::AddListener([&](const engine::Log::Message& line) {
            if (line.type == engine::LogType::Error || line.type == engine::LogType::Exception)
                errors.push_back(line.text);
        });
        Client client(std::filesystem::absolute("chart"), Game::kSources, [](Game& game) { game.isChart = true; });
        ASSERT_TRUE(client.UntilShows("The strait's chart"));
        client.Run(0.5);  // the view comes to rest
        const std::size_t islandsAtStart = CountIslands();
        EXPECT_GT(islandsAtStart, 0u);

        // Returns a copy of the path even when the wait fails; it is then empty, which satisfies
        // none_of but not any_of.
        const auto wayTo = [&](float x, float y) {
            Pilot()->StopMove();
            TapSea(x, y);
            EXPECT_TRUE(client.Until([] { return !Pilot()->GetMovePath().empty(); })) << "there is no way";
            return Pilot()->GetMovePath();
        };
        const auto isWest = [](Vector3 point) { return point.x < 8; };
        EXPECT_TRUE(std::ranges::none_of(wayTo(43, 21.7f), isWest)) << "through the gap";
        // Waits until he is nearly at the tapped 21.7, so that the next way, down to 18, has to
        // come back past the boom.
        EXPECT_TRUE(client.Until([] {
            Vector3 place;
            Pilot()->GetPosValue(place);
            return place.y > 21.6f;
        }));
        client.Tap("Close the boom");
        ASSERT_TRUE(client.UntilShows("Open the boom"));
        EXPECT_TRUE(std::ranges::any_of(wayTo(43, 18), isWest)) << "by the other entrance";
        EXPECT_TRUE(client.Until(HearsWaterAlongTheBoat));
        client.Tap("Open the boom");
        // Without a new tap, the way he is already on has to change. An empty path is ruled out
        // because none_of holds for it.
        EXPECT_TRUE(client.Until([&] {
            const auto& way = Pilot()->GetMovePath();
            return !way.empty() && std::ranges::none_of(way, isWest);
        })) << "he turns round";

        Pilot()->StopMove();
        Pilot()->SetPosXYZ({38, 20.5f, 0});
        client.Tap("Close the boom");
        ASSERT_TRUE(client.UntilShows("It closes once the pilot is through."));
        client.Run(0.5);
        wayTo(38, 18);
        EXPECT_TRUE(client.UntilShows("Tap the water")) << "it has closed behind him";
        Pilot()->StopMove();
        // Until would accept a single quiet frame, so silence is checked after two seconds
        // instead.
        client.Run(2);
        EXPECT_FALSE(HearsWaterAlongTheBoat());

        // The view ends with the chart, and islands come and go with it.
        Pilot()->StopMove();
        Pilot()->SetPosXYZ({63, 1, 0});
        const engine::Camera& camera = *engine::Camera::Main();
        const auto corner = [&] { return camera.ViewportToWorldPoint({1, 0, 1}); };
        // Viewport (1, 0) is the lower right corner. It has to come to rest at (64, 0), though the
        // pilot stands just one unit from either edge.
        EXPECT_TRUE(client.Until([&] { return std::abs(corner().x - 64) < 0.01f && std::abs(corner().y) < 0.01f; }));
        EXPECT_TRUE(client.Until([&] { return CountIslands() != islandsAtStart; }));
        engine::Log::RemoveListener(listener);
        EXPECT_TRUE(errors.empty()) << errors[0];
    });
}

}  // namespace
}  // namespace sample
