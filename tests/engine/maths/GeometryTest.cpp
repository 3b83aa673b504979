/*
 * Checks the turns, matrices, planes, boxes and rays of the geometry code with small cases that
 * can be worked out by hand. Results are compared by distance, because rounding makes exact
 * equality too strict for most of them.
 */
#include <gtest/gtest.h>

#include "engine/maths/Geometry.h"

namespace engine {
namespace {

void ExpectNear(Vector3 a, Vector3 b, float within = 1e-4f) {
    EXPECT_LT(Distance(a, b), within) << a.x << " " << a.y << " " << a.z << " is not " << b.x << " " << b.y << " "
                                      << b.z;
}

TEST(Geometry, TurnsTheLeftHandedWay) {
    ExpectNear(Quaternion::Euler({0, 90, 0}) * kForward, kRight);
    ExpectNear(Quaternion::Euler({90, 0, 0}) * kForward, -kUp);
    ExpectNear(Quaternion::Euler({0, 0, 90}) * kRight, kUp);
    // Angles come back between 0 and 360. The x angles keep away from 90, where turns about y and
    // z can't be told apart.
    for (Vector3 angles : {Vector3{30, 200, 50}, Vector3{340, 10, 300}, Vector3{0, 0, 0}, Vector3{80, 359, 1}})
        ExpectNear(Quaternion::Euler(angles).EulerAngles(), angles, 0.01f);
    for (Vector3 to : {Vector3{1, 2, 3}, Vector3{-1, 0, 0}, Vector3{0, 0, -1}, Vector3{0, 5, 0}, Vector3{0.2f, -3, -1}})
        ExpectNear(Quaternion::LookRotation(to) * kForward, to.Normalized());
    ExpectNear(Quaternion::LookRotation({-1, 0, -2}) * kUp, kUp);
    ExpectNear(Quaternion::Slerp({}, Quaternion::Euler({0, 90, 0}), 0.5f).EulerAngles(), {0, 45, 0}, 0.01f);
}

TEST(Geometry, MatricesMoveAndComeBack) {
    Matrix4x4 matrix = Matrix4x4::TRS({1, 2, 3}, Quaternion::Euler({10, 20, 30}), {2, 3, 4});
    ExpectNear(matrix.Inverse().MultiplyPoint3x4(matrix.MultiplyPoint3x4({5, 6, 7})), {5, 6, 7});
    // Scale comes first, then the turn, then the move: 5, 6, 7 times 2, 3, 4 is 10, 18, 28.
    ExpectNear(matrix.MultiplyPoint3x4({5, 6, 7}),
               Vector3{1, 2, 3} + Quaternion::Euler({10, 20, 30}) * Vector3{10, 18, 28});
    const Matrix4x4 seen = Matrix4x4::Perspective(60, 1.5f, 1, 100) * matrix;
    ExpectNear(seen.Inverse().MultiplyPoint(seen.MultiplyPoint({5, 6, 7})), {5, 6, 7}, 1e-3f);
    EXPECT_NEAR(matrix.Determinant(), 24, 1e-3);
    EXPECT_EQ((matrix * Matrix4x4().Inverse()), matrix);
    // A matrix that can't be inverted gives zeros instead of infinities.
    EXPECT_EQ(Matrix4x4{{}}.Inverse().m[15], 0);
    ExpectNear(Matrix4x4::TRS({}, {}, {}).Inverse().MultiplyPoint3x4({1, 1, 1}), {});

    float hit = 0;
    EXPECT_TRUE(Plane(kUp, Vector3{0, 1, 0}).Raycast({{0, 5, 0}, {0, -1, 0}}, hit));
    EXPECT_FLOAT_EQ(hit, 4);
    EXPECT_GT(Plane({0, 0, 0}, {0, 0, 1}, {1, 0, 0}).normal.y, 0);
    EXPECT_TRUE((Bounds{{}, kOne}.IntersectRay({{0, 0, -5}, {0, 0, 1}}, hit)));
    // The ray starts at z = -5 and hits after 4, at -1: kOne is half the size of the box.
    EXPECT_FLOAT_EQ(hit, 4);
    EXPECT_EQ(Vector3({0, 1e-6f, 0}).Normalized(), Vector3());
}

}  // namespace
}  // namespace engine
