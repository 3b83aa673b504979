/*
 * Checks that several BorrowedNumber objects can hold one float at once: the one made last decides
 * its value, and when all have ended it is back at its first value unless it was written from
 * elsewhere.
 */
#include <memory>

#include <gtest/gtest.h>

#include "scene/maps/BorrowedNumber.h"

namespace scene {
namespace {

TEST(BorrowedNumber, IsAsBeforeWhoeverEndsFirst) {
    for (const bool isFirstOver : {false, true}) {
        for (const bool isSetByOthers : {false, true}) {
            float number = 1;
            auto first = std::make_unique<BorrowedNumber>(number), second = std::make_unique<BorrowedNumber>(number);
            second->Set(second->Before() + 10);
            first->Set(2);
            EXPECT_EQ(number, 11) << "the latest one counts";
            // Before() now gives 2, which first has set below, so the same sum yields 12.
            second->Set(second->Before() + 10);
            EXPECT_EQ(number, 12);
            if (isSetByOthers) number = 7;
            (isFirstOver ? first : second).reset();
            EXPECT_EQ(number, isSetByOthers ? 7 : isFirstOver ? 12 : 2);
            first.reset();
            second.reset();
            EXPECT_EQ(number, isSetByOthers ? 7 : 1);
        }
    }
}

TEST(BorrowedNumber, KeepsWhatAScriptWantsThoughItIsSoAlready) {
    float number = 1;
    auto first = std::make_unique<BorrowedNumber>(number), second = std::make_unique<BorrowedNumber>(number);
    first->Set(2);
    // The number is 2 already, so comparing values would show no change; still 2 has to stay, not
    // the 1 from before.
    BorrowedNumber::SetForGood(number, 2);
    second.reset();
    first.reset();
    EXPECT_EQ(number, 2);
}

}  // namespace
}  // namespace scene
