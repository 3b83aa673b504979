/*
 * Checks which state a set gives for a key: none when it is empty, otherwise a stored or blended
 * one.
 */
#include <gtest/gtest.h>

#include "ui/widget/WidgetState.h"

namespace ui {
namespace {

TEST(WidgetStateSet, FindsTheStateForASize) {
    WidgetStateSet set;
    EXPECT_FALSE(set.FindState(1));
    set.Add({.key = 10, .size = 1, .fontSize = 12});
    set.Add({.key = 20, .size = 3, .interpolate = false});
    set.Add({.key = 30, .size = 9});
    EXPECT_EQ(set.FindState(5)->size, 1);
    // Halfway from 10 to 20, so size is halfway from 1 to 3.
    EXPECT_EQ(set.FindState(15)->size, 2);
    EXPECT_EQ(set.FindState(15)->fontSize, 12);
    // The state at 20 doesn't interpolate, so its 3 holds instead of 6.
    EXPECT_EQ(set.FindState(25)->size, 3);
    EXPECT_EQ(set.FindState(99)->size, 9);
}

}  // namespace
}  // namespace ui
