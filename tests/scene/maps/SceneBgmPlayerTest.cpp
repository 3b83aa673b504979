#include "scene/maps/SceneBgmPlayer.h"

#include <set>

#include <gtest/gtest.h>

namespace scene {
namespace {

TEST(SceneBgmPlayer, PlaysOneOfItsSoundsAtATime) {
    SceneBgmPlayer player({7, 8, 9}, 40, 2);
    EXPECT_EQ(player.Update(1.5f), 0);
    EXPECT_EQ(player.Update(0.5f), 0);
    std::set<int> played{player.Update(0.1f)};
    EXPECT_EQ(player.Update(100), 0) << "it still plays";
    for (int i = 0; i < 100; ++i) {
        player.OnSoundFinished();
        EXPECT_EQ(player.Update(0), 0);
        played.insert(player.Update(40));
    }
    EXPECT_EQ(played, (std::set{7, 8, 9}));
    player.Stop();
    EXPECT_EQ(player.Update(1), 0);
}

}  // namespace
}  // namespace scene
