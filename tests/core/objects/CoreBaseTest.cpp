/*
 * Checks the small building blocks of the core: the 64-bit value made of two words, the log filter
 * and the base classes for singletons and tracked objects. The tests are independent of each
 * other, but the log filter and its listeners are shared by the whole process, so the test that
 * changes them has to put them back.
 */
#include <gtest/gtest.h>

#include "core/log/Errors.h"
#include "core/log/FrameworkLog.h"
#include "core/math/LongValue.h"
#include "core/objects/Singleton.h"
#include "core/objects/TrackedObject.h"
#include "engine/log/Log.h"

namespace core {
namespace {

TEST(LongValue, WritesTheUnsignedValueInAnyRadix) {
    EXPECT_EQ(LongValue(5).ToStringByRadix(2), "101");
    EXPECT_EQ(LongValue(0, 1).ToStringByRadix(16), "100000000");
    EXPECT_EQ(LongValue(~0u, ~0u).ToStringByRadix(), "18446744073709551615");
    EXPECT_EQ(LongValue(~0u, ~0u).ToLong(), -1);
    EXPECT_EQ(LongValue::Combine(1, 2), 0x200000001);
    EXPECT_EQ(LongValue().ToStringByRadix(36), "0");
    EXPECT_EQ(LongValue(1).ToStringByRadix(37), "");
    // The text must follow the current words: after low is changed, a string kept from the first
    // call would be out of date.
    LongValue written(7);
    written.ToStringByRadix();
    written.low = 8;
    EXPECT_EQ(written.ToStringByRadix(), "8");
}

TEST(LongValue, KeepsTheLow64Bits) {
    EXPECT_EQ(LongValue::FromDouble(-128).ToLong(), -128);
    EXPECT_EQ(LongValue::FromDouble(4294967297.5).ToLong(), 4294967297);
    LongValue value(~0u, 0);
    // The sum overflows the low word and has to carry into the high one, giving 2^32. Times 3 and
    // halved, that is 3 * 2^31; Div() changes the value itself and returns the remainder.
    value.AddWord(1);
    EXPECT_EQ(value, LongValue(0, 1));
    value.Mul(3);
    EXPECT_EQ(value.Div(2), 0u);
    EXPECT_EQ(value.ToLong(), 3LL << 31);
    EXPECT_THROW(value.Div(0), OutOfRangeError);
}

TEST(FrameworkLog, DropsWhatIsNotAboveThePassLevel) {
    std::vector<std::string> lines;
    int id = engine::Log::AddListener([&](const engine::Log::Message& message) { lines.push_back(message.text); });
    FrameworkLog::Log("level 0");
    FrameworkLog::Log("level 5", 5);
    FrameworkLog::LogPassLevel = 1;
    FrameworkLog::Warning("warning");
    // Goes to the engine's log directly, so the pass level doesn't hold it back.
    engine::Log::Error("error");
    FrameworkLog::LogPassLevel = -1;
    FrameworkLog::Log("all");
    FrameworkLog::LogPassLevel = 0;
    // The listener refers to the local lines, so it must be gone before the test returns.
    engine::Log::RemoveListener(id);
    EXPECT_EQ(lines, (std::vector<std::string>{"level 5", "error", "all"}));
}

TEST(Singleton, RunsAtTheRateOfItsOrder) {
    struct Case {
        int order;
        bool autoUpdate, force, runs;
    };
    // The cases sit on both sides of the borders 50 and 200, between which an object is skipped
    // unless forced. Force doesn't help when automatic updates are off.
    for (Case c : {Case{49, true, false, true}, Case{50, true, false, false}, Case{199, true, false, false},
                   Case{199, true, true, true}, Case{200, true, false, true}, Case{4, false, true, false}})
        EXPECT_EQ(PlainSingleton(c.autoUpdate, c.order, 1).IsAutoUpdate(c.force), c.runs) << c.order;
    EXPECT_THROW(PlainSingleton(true, 1, 1).InitSingleton(), AbstractMethodError);
}

TEST(TrackedObject, MarksItsCopies) {
    TrackedObject source("lamp"), copy;
    EXPECT_EQ(copy.name(), "none");
    source.CopyTo(nullptr, false);
    source.CopyTo(&copy, false);
    EXPECT_TRUE(copy.bClone());
    EXPECT_FALSE(source.bClone());
    EXPECT_EQ(copy.name(), "lamp");
    EXPECT_THROW(source.Clone(), AbstractMethodError);
}

}  // namespace
}  // namespace core
