/*
 * Checks the plain calculations of UIMath with fixed numbers and without a scene: indices, angles,
 * texts, colours, texture parts, springs and the placing of content in an area. Many cases sit at
 * an edge, such as a count of zero or a strength far too large.
 */
#include <gtest/gtest.h>

#include "ui/widget/UIMath.h"

namespace ui {
namespace {

using engine::Vector2;

TEST(UIMath, IndicesAnglesAndTexts) {
    EXPECT_EQ(UIMath::WrapIndex(-1, 5), 4);
    EXPECT_EQ(UIMath::WrapIndex(7, 5), 2);
    // An empty list gives 0 instead of a division by zero.
    EXPECT_EQ(UIMath::WrapIndex(3, 0), 0);
    EXPECT_EQ(UIMath::ClampToCount(9, 5), 4);
    EXPECT_EQ(UIMath::NormalizeAngle(540), 180);
    EXPECT_EQ(UIMath::NormalizeAngle(-190), 170);
    // Goes the short way across 180, 20 degrees in all, not back through 0.
    EXPECT_EQ(UIMath::StepAngle(170, -170, 5), 175);
    EXPECT_EQ(UIMath::HexToDecimal('e'), 14);
    EXPECT_EQ(UIMath::HexToDecimal('F'), 15);
    // A space goes before each full group of eight bits, hence also at the very front.
    EXPECT_EQ(UIMath::ToBinaryText(5, 8), " 00000101");
    EXPECT_EQ(UIMath::ToBinaryText(5, 10), "00 00000101");
    // Red comes first and alpha last; 0.5 * 255 = 127.5 rounds up to 80.
    EXPECT_EQ(UIMath::ToHex8(UIMath::PackColor({1, 0.5f, 0, 1})), "FF8000FF");
    EXPECT_EQ(UIMath::PackColor(UIMath::UnpackColor(0x12FE5680)), 0x12FE5680);
    for (int pivot = 0; pivot < 9; ++pivot)
        EXPECT_EQ(UIMath::GetPivot(UIMath::GetPivotOffset(PivotUtil::FromInt(pivot))), PivotUtil::FromInt(pivot));
}

TEST(UIMath, PartsOfTextures) {
    engine::Rect pixels{10, 20, 30, 40};
    engine::Rect uv = UIMath::PixelsToUV(pixels, 100, 200);
    // Pixels count from the top and UV from the bottom: 1 - (20 + 40) / 200 = 0.7.
    EXPECT_NEAR(uv.y, 0.7f, 1e-6f);
    EXPECT_NEAR(uv.height, 0.2f, 1e-6f);
    // Rounding to whole pixels lets the next line compare exactly.
    engine::Rect back = UIMath::UVToPixels(uv, 100, 200, true);
    EXPECT_EQ(back, pixels);
    EXPECT_EQ(UIMath::PixelsToUV(pixels, 0, 200), pixels);
}

TEST(UIMath, SpringsStayFinite) {
    Vector2 velocity{100, 0};
    UIMath::DampenVelocity(velocity, 9, 1 / 60.0f);
    // The time counts in whole milliseconds, 17 for a sixtieth of a second, each keeping 1 - 9 *
    // 0.001 = 0.991.
    EXPECT_NEAR(velocity.x, 100 * std::pow(0.991f, 17), 0.01f);
    // By that formula the factor would be 1, 0 and -4, values for which a closed sum of powers can
    // break down.
    for (float strength : {0.0f, 1000.0f, 5000.0f}) {
        velocity = {100, 0};
        EXPECT_TRUE(std::isfinite(UIMath::DampenVelocity(velocity, strength, 0.016f).x)) << strength;
        EXPECT_TRUE(std::isfinite(velocity.x)) << strength;
    }
    // 0.4 milliseconds round to none, times above one second count as one, and the factor stops at
    // 1.
    EXPECT_EQ(UIMath::SpringFactor(10, 0.0004f), 0);
    EXPECT_EQ(UIMath::SpringFactor(10, 7), UIMath::SpringFactor(10, 1));
    EXPECT_EQ(UIMath::SpringFactor(2000, 0.5f), 1);
}

TEST(UIMath, ContentIsKeptInItsArea) {
    EXPECT_EQ(UIMath::ComputeConstrainOffset({-50, 0}, {50, 10}, {0, 0}, {300, 200}), (Vector2{50, 0}));
    EXPECT_EQ(UIMath::ComputeConstrainOffset({250, 195}, {350, 205}, {0, 0}, {300, 200}), (Vector2{-50, -5}));
    // Content larger than the area may lie anywhere while it covers it.
    EXPECT_EQ(UIMath::ComputeConstrainOffset({-50, 0}, {310, 10}, {0, 0}, {300, 200}), (Vector2{0, 0}));
    const Vector2 quad[] = {{0, 0}, {0, 10}, {10, 10}, {10, 0}};
    EXPECT_EQ(UIMath::DistanceToQuad(quad, {5, 5}), 0);
    // The nearest point is the corner at 10, 10, so the sides are 3 and 4.
    EXPECT_EQ(UIMath::DistanceToQuad(quad, {13, 14}), 5);
}

}  // namespace
}  // namespace ui
