/*
 * Checks the weather as the player meets it on a walk, and as text with mistakes in it. The first
 * test puts the keeper at chosen spots through Lua, waits until drops, gulls, darkness and camera
 * height follow, then leaves the island and expects none of it to come along. The second hands
 * faulty texts to MakeWeather and looks at what it throws. The helpers read the scene anew at each
 * call, so they can be polled.
 */
#include <filesystem>

#include <gmock/gmock.h>

#include "Client.h"
#include "engine/log/Error.h"
#include "engine/particles/ParticleSystem.h"
#include "packer/Weather.h"
#include "render/camera/RenderSystemManager.h"
#include "scene/environment/EnvironmentData.h"
#include "script/state/LuaEngineBridge.h"

namespace sample {
namespace {

// Keeper.Come holds the keeper as an upvalue, so debug.getupvalue has to fetch him, looking at up
// to 60 of them. Run this after the game has defined Keeper and before the first call to Walks.
constexpr const char* kWalks = R"(
    local function upvalue(call, name)
        for i = 1, 60 do
            local known, value = debug.getupvalue(call, i)
            if known == name then return value end
        end
    end
    Walks = { keeper = upvalue(Keeper.Come, "keeper") }
    function Walks.Row() Island.Open(Walks.keeper, Keeper.Return) end
    function Walks.Put(x, z) Walks.keeper:Put(x, 0, z) end)";

int CountDrops() {
    int drops = 0;
    // Rain is known by the name of the node right above the particle system. Zero means that no
    // such system is active or that its last drops are gone.
    for (engine::ParticleSystem* each : engine::FindActiveComponents<engine::ParticleSystem>())
        if (each->GetTransform().Parent()->GetNode().name == "rain")
            drops += static_cast<int>(each->Particles().size());
    return drops;
}

float CameraHeight() {
    return render::RenderSystemManager::Instance->GetMainCamera()->GetTransform().Position().y;
}

float CameraDepth() {
    return render::RenderSystemManager::Instance->GetMainCamera()->GetTransform().Position().z;
}

/// How high the highest gull of the island flies. Those of the harbour are far from it.
float GullHeight() {
    // A result of 0 also stands for no gull beyond x 44, which is why row waits for more than 0.
    float height = 0;
    for (const engine::Node* each : engine::FindObjects<engine::Node>())
        if (const engine::Vector3 place = each->GetTransform().Position();
            each->ActiveInHierarchy() && each->name == "trunk" && place.x > 44)
            height = std::max(height, place.y);
    return height;
}

TEST(GullIsland, HasWeatherThatStaysThere) {
    std::filesystem::remove_all("weather");
    InOwnProcess([] {
        Client client(std::filesystem::absolute("weather"), Game::kSources, [](Game&) {});
        ASSERT_TRUE(client.Enters());
        const auto play = [&](const std::string& call) { script::LuaEngineBridge::Instance->lua()->DoString(call); };
        const auto row = [&] {
            play("Walks.Row()");
            EXPECT_TRUE(client.UntilShows("Gull Island. The boat waits at the pier."));
            EXPECT_TRUE(client.Until([] { return GullHeight() > 0; })) << "only gulls that are there hear him come";
        };
        play(kWalks);

        // The second trip shows that the weather comes and goes again after the island has been
        // closed once.
        for (int trip = 0; trip < 2; ++trip) {
            const float harbour = CameraDepth();
            row();
            // The measure for this trip: under the trees the camera must rise by more than 2, and
            // away from them come back to less than 1 above it.
            const float usual = CameraHeight();
            EXPECT_EQ(CountDrops(), 0);
            EXPECT_LT(GullHeight(), 2);
            play("Walks.Put(45, 11)");  // at the beach
            EXPECT_TRUE(client.Until([] { return GullHeight() > 2.5f; }));
            play("Walks.Put(45, 22.5)");  // at the edge of the wood
            EXPECT_TRUE(client.Until([] { return GullHeight() < 2; }));
            EXPECT_TRUE(client.Until([] { return CountDrops() > 100; }));
            EXPECT_TRUE(client.Until([] { return engine::Node::Find("EnvironmentScreenRoot"); })) << "it gets dark";
            EXPECT_TRUE(client.Until([&] { return CameraHeight() > usual + 2; })) << "trees would hide him";
            play("Walks.Put(32, 20)");
            EXPECT_TRUE(client.Until([&] { return CameraHeight() < usual + 1; }));
            EXPECT_TRUE(client.Until([] { return CountDrops() == 0; }));

            play("Walks.Put(45, 22.5)");
            EXPECT_TRUE(client.Until([] { return CountDrops() > 100; }));
            // Gives the change of surroundings its full time, so that the island is closed in the
            // midst of its weather and not on the way there.
            client.Run(scene::EnvironmentRecord::kTransitionTime);
            play("Island.Close()");
            EXPECT_TRUE(client.Until([] { return CountDrops() == 0 && !engine::Node::Find("EnvironmentScreenRoot"); }));
            client.Run(0.2);
            EXPECT_NEAR(CameraDepth(), harbour, 0.1);
        }
    });
}

TEST(Weather, AMistakeIsToldWithItsLine) {
    const Sources sources(std::string(Game::kSources) + "/game");
    resource::ResKindUtil::Init();
    Numbers numbers;
    // Rain is the one effect known here: effect=snow fails at the lookup, while effect=rain gets
    // as far as its rate, where 200 is over 110.
    numbers.resources[{resource::ResType::eEffect, "rain"}] = 1;
    const struct {
        const char *text, *message;
    } cases[] = {
        {"snow", "line 1: the weather has no snow"},
        {"particles rain effect=snow", "line 1: there is no effect snow"},
        {"\nparticles rain effect=rain rate=200", "line 2: rate goes from 0 to 110"},
        {"view low angle=1 distance=1\nview low angle=2 distance=1", "line 2: there is another low above"},
        {"map 99", "line 1: tables/game/map.csv has no map 99"},
        {"map 2 shows=rain", "line 1: there is no rain above"},
        {"area from=1,1 to=2,2", "line 1: an area stands below its map"},
        {"map 2\narea from=5,1 to=2,2", "line 2: from is the lower left corner of an area, and to the other"},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.text);
        try {
            MakeWeather(sources, row.text, numbers);
            // Reached when MakeWeather accepts the text; without it such a case would pass
            // unnoticed.
            ADD_FAILURE() << "nothing was wrong";
        } catch (const engine::DataError& error) {
            EXPECT_THAT(error.what(), testing::HasSubstr(row.message));
        }
    }
}

}  // namespace
}  // namespace sample
