#include <algorithm>
#include <array>
#include <filesystem>

#include <gmock/gmock.h>

#include "Client.h"
#include "engine/log/Log.h"

namespace sample {
namespace {

/// Behind the beach. Stones and bare ground lie there too.
bool HasGrass() {
    return std::ranges::any_of(std::array{820, 860, 900, 940, 980}, [](int x) {
        const engine::Color32 color = Client::Pixel(x, 455);
        return color.g > color.r + 10 && color.g > color.b + 30;
    });
}

/// The boat is there.
bool IsWood(engine::Vector2 place) {
    const engine::Color32 color = Client::Pixel(static_cast<int>(place.x), static_cast<int>(place.y));
    return color.r > color.b + 30;
}

TEST(Island, TheBoatGoesThereAndBackAgain) {
    std::filesystem::remove_all("island");
    InOwnProcess([] {
        constexpr engine::Vector2 kBoat{900, 190}, kBoatThere{870, 220};
        std::vector<std::string> errors;
        const int listener = engine::Log::AddListener([&](const engine::Log::Message& line) {
            if (line.type == engine::LogType::Error || line.type == engine::LogType::Exception)
                errors.push_back(line.text);
        });
        Client client(std::filesystem::absolute("island"), Game::kSources, [](Game&) {});
        ASSERT_TRUE(client.Enters());
        for (int crossing = 0; crossing < 2; ++crossing) {
            SCOPED_TRACE(crossing);
            ASSERT_TRUE(client.Until([&] { return IsWood(kBoat); }));
            engine::Input::PlayTap(kBoat);
            ASSERT_TRUE(client.UntilShows("Gull Island. The boat waits at the pier."));
            EXPECT_TRUE(client.Until(HasGrass));
            EXPECT_GT(Client::Pixel(640, 700).r, 150) << "the evening sky";
            EXPECT_GT(Client::Pixel(560, 580).r, 150) << "fog before the sea";
            EXPECT_FALSE(Client::Shows("Ring the bell"));

            ASSERT_TRUE(client.Until([&] { return IsWood(kBoatThere); }));
            engine::Input::PlayTap(kBoatThere);
            ASSERT_TRUE(client.UntilShows("Ring the bell"));
            EXPECT_TRUE(client.Until([] { return Client::Pixel(640, 700).r < 100; }));
            for (const char* name : {"SceneModels", "GrassModels"}) EXPECT_FALSE(engine::Node::Find(name)) << name;
        }
        engine::Log::Deliver();
        EXPECT_THAT(errors, testing::IsEmpty());
        engine::Log::RemoveListener(listener);
    });
}

}  // namespace
}  // namespace sample
