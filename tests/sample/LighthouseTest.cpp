/*
 * Tries the server's Lighthouse by itself, without a client or a line: messages go in through
 * Hear, and its answers go to callbacks that drop or count them. A login has to come first, as it
 * puts Keeper 1 into the lights, whose casks both tests look at.
 */
#include <gtest/gtest.h>

#include "server/Lighthouse.h"

namespace sample {
namespace {

TEST(Lighthouse, GetsOneCaskFromEachShip) {
    HarbourBook book;
    std::map<std::string, Lighthouse::Light> lights;
    const auto say = [](const std::string&, const engine::Value::List&) {};
    Lighthouse lighthouse({book, lights, say, say});
    lighthouse.Hear({"Login", {1, "t", 1}});
    // A reference into the map, so it shows each change; std::map keeps it valid when other
    // keepers are added.
    const int& casks = lights.at("Keeper 1").casks;
    const int before = casks;
    const auto hail = [&] { lighthouse.Hear({"Hail", {}}); };

    hail();
    EXPECT_EQ(casks, before) << "no ship is there";
    const auto now = std::chrono::steady_clock::now();
    for (int ship = 1; ship <= 2; ++ship) {
        // The time is handed over, so no test waits for a ship. Each ship is hailed twice and
        // gives once: before + 1, then before + 2.
        lighthouse.Pass(now + std::chrono::hours(ship));
        hail();
        hail();
        EXPECT_EQ(casks, before + ship);
    }
}

TEST(Lighthouse, AnswersWhoHasNoCaskLeft) {
    HarbourBook book;
    std::map<std::string, Lighthouse::Light> lights;
    int answers = 0;
    const auto say = [&](const std::string&, const engine::Value::List&) { ++answers; };
    Lighthouse lighthouse({book, lights, say, say});
    lighthouse.Hear({"Login", {1, "t", 1}});
    lights.at("Keeper 1").casks = 0;
    // The login may have been answered as well, so the count begins anew and holds just what Pour
    // brings.
    answers = 0;
    lighthouse.Hear({"Pour", {}});
    EXPECT_EQ(answers, 1) << "the game takes silence for a dead line";
}

}  // namespace
}  // namespace sample
