/*
 * Pins down number conversions at their edges: out-of-range values stop at the type's limits, NaN
 * gives 0, and text that is not wholly one fitting number parses to nothing.
 */
#include <cmath>

#include <gtest/gtest.h>

#include "engine/log/Error.h"
#include "engine/strings/Convert.h"

namespace engine {
namespace {

TEST(Numbers, ConvertWithoutSurprises) {
    EXPECT_EQ(Saturate<int>(3e9), 2147483647);
    EXPECT_EQ(Saturate<int>(-3e9f), -2147483648);
    EXPECT_EQ(Saturate<std::uint8_t>(-1), 0);
    EXPECT_EQ(Saturate<int>(NAN), 0);
    EXPECT_EQ(ToText(0.1f), "0.1");
    EXPECT_EQ(ToText(100000.0), "100000");
    EXPECT_EQ(ToText(-3e6f), "-3000000");
    EXPECT_EQ(ToText(0.0001f), "0.0001");
    EXPECT_EQ(ToText(1e15), "1e+15");
    // As a double 1.005 is slightly less than written, yet it rounds up; -0.001 loses its sign
    // together with its digits.
    EXPECT_EQ(ToText(1.005, 2), "1.01");
    EXPECT_EQ(ToText(-2.5, 0), "-3");
    EXPECT_EQ(ToText(-0.001, 2), "0.00");
    EXPECT_EQ(ParseNumber<int>(" +12 "), 12);
    EXPECT_EQ(ParseNumber<int>("12a"), std::nullopt);
    EXPECT_EQ(ParseNumber<int>("99999999999"), std::nullopt);
    EXPECT_EQ(ParseNumber<float>("1.5e2"), 150.0f);
}

}  // namespace
}  // namespace engine
