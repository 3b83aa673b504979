/*
 * Checks a watcher that is polled and calls back when all its conditions hold. The conditions read
 * local flags, so a test moves the watcher along by changing a flag and polling again. Only Poll()
 * fires the callback; IsTrue() just evaluates.
 */
#include <gtest/gtest.h>

#include "core/parallel/ConditionWatcher.h"

namespace core {
namespace {

TEST(ConditionWatcher, FiresOnceWhenAllConditionsHold) {
    ConditionWatcher watcher;
    int fired = 0, asked = 0;
    bool loaded = false;
    ConditionFunc isLoaded = [&] { return loaded; }, ask = [&] { return ++asked > 0; };
    watcher.SetCallback([&](bool all) { fired += all; });
    watcher.Poll();
    watcher.Poll();
    EXPECT_EQ(fired, 1) << "without conditions";

    watcher.AddCondition(isLoaded);
    watcher.AddCondition(ask);
    watcher.Poll();
    EXPECT_FALSE(watcher.IsTrue());
    // Conditions are asked in the order they were added, and the first that fails ends the round.
    EXPECT_EQ(asked, 0) << "behind one that doesn't hold";
    loaded = true;
    EXPECT_TRUE(watcher.IsTrue());
    EXPECT_EQ(fired, 1);
    watcher.Poll();
    watcher.Poll();
    EXPECT_EQ(fired, 2);

    loaded = false;
    watcher.Reset();
    watcher.Poll();
    EXPECT_EQ(fired, 2);
    watcher.RemoveCondition(isLoaded);
    watcher.Poll();
    EXPECT_EQ(fired, 3);
}

TEST(ConditionWatcher, CopiesItsConditionsAndCallback) {
    ConditionWatcher watcher, copy;
    int fired = 0;
    bool loaded = false;
    watcher.AddCondition([&] { return loaded; });
    watcher.SetCallback([&](bool) { ++fired; });
    // The copy has already seen a poll without conditions; that must not keep it from firing with
    // those it receives next.
    copy.Poll();
    watcher.CopyTo(&copy, false);
    watcher.Destroy();
    copy.Poll();
    EXPECT_EQ(fired, 0);
    loaded = true;
    copy.Poll();
    watcher.Poll();
    EXPECT_EQ(fired, 1);
}

}  // namespace
}  // namespace core
