/*
 * Checks the scalar, vector, quaternion and matrix helpers against results that can be worked out
 * by hand. Each test feeds small literal inputs to one family of functions, with stress on
 * borders, degenerate input and the order in which transforms apply. Results that suffer from
 * rounding go through the Near matcher, and quaternions are first turned into vectors so that they
 * can use it too. Some functions take degrees and others radians, so kQuarter and 90 both stand
 * for a quarter turn.
 */
#include <gmock/gmock.h>

#include "core/log/Errors.h"
#include "core/math/MathUtil.h"
#include "core/math/Matrix3x3.h"
#include "core/math/MatrixEx.h"

namespace engine {
// GoogleTest finds PrintTo by argument-dependent lookup, so these overloads have to live in the
// namespace of the vectors. Elsewhere a failed comparison would not print the components this way.
void PrintTo(Vector3 v, std::ostream* out) {
    *out << v.x << " " << v.y << " " << v.z;
}
void PrintTo(Vector4 v, std::ostream* out) {
    *out << v.x << " " << v.y << " " << v.z << " " << v.w;
}
}  // namespace engine

namespace core {
namespace {

using engine::Matrix4x4;
using engine::Quaternion;
using engine::Vector2;
using engine::Vector3;
using engine::Vector4;
constexpr float kQuarter = engine::kPi / 2, kHalfRoot = 0.70710678f;

// Relies on the overloads of NearlyEquals, so one matcher serves Vector3 and Vector4; both sides
// must have the same type.
MATCHER_P(Near, expected, "") {
    return VectorUtil::NearlyEquals(arg, expected, 1e-4f);
}
Vector4 Parts(Quaternion q) {
    return {q.x, q.y, q.z, q.w};
}

TEST(MathEx, InterpolatesWithinTheEnds) {
    EXPECT_EQ(MathEx::LerpClamped(1.0f, 3.0f, -0.5f), 1);
    EXPECT_EQ(MathEx::LerpClamped(1.0f, 3.0f, 0.5f), 2);
    // The factor 2 is clamped to 1 here, which yields the end point, whereas MathUtil::Lerp below
    // goes on past it: 1 + (3 - 1) * 2 = 5.
    EXPECT_EQ(MathEx::LerpVector3({0.1f, 0, 0}, {0.7f, 1, 2}, 2), (Vector3{0.7f, 1, 2}));
    EXPECT_EQ(MathEx::LerpUInt(10, 5, 0.5f), 7.5f);
    EXPECT_EQ(MathUtil::Lerp(1, 3, 2), 5);
    // Direction and length are interpolated separately: halfway between lengths 2 and 4 is 3,
    // along the diagonal. The next case has an angle of 0, where the usual division by its sine is
    // impossible.
    EXPECT_THAT(MathEx::SlerpVector3({2, 0, 0}, {0, 4, 0}, 0.5f), Near(Vector3{1, 1, 0} * (3 * kHalfRoot)));
    EXPECT_THAT(MathEx::SlerpVector3({2, 0, 0}, {4, 0, 0}, 0.5f), Near(Vector3{3, 0, 0}));
    EXPECT_EQ(MathEx::SmoothStep(0, 2, 1), 0.5f);
    const float heights[] = {0, 1, 2, 3};
    // Coordinates span the distance between the first and last sample: a quarter of the way along
    // both axes gives 0.25 * 1 + 0.25 * 2 = 0.75.
    EXPECT_EQ(MathEx::BilinearSample(0.25f, 0.25f, 2, 2, heights), 0.75f);
    EXPECT_EQ(MathEx::BilinearSample(0.75f, 0.75f, 2, 2, heights), 2.25f);
    // The far edge already counts as outside: the result is 0, although the sample at that corner
    // is greater.
    EXPECT_EQ(MathEx::BilinearSample(1, 0, 2, 2, heights), 0);
    EXPECT_EQ(MathEx::BilinearSample(0, 0, 3, 3, heights), 0);
}

TEST(MathEx, RoundsAndFindsPowersOfTwo) {
    struct Rounding {
        float value;
        int nearest, up;
    };
    // Halves round away from zero, so -2.5 becomes -3. Rounding up forgives a tiny excess, which
    // keeps 2.000001 at 2, and values too large for an int end at INT32_MAX.
    for (Rounding c : {Rounding{-2.5f, -3, -2}, Rounding{2.5f, 3, 3}, Rounding{2.3f, 2, 3}, Rounding{-2.3f, -2, -2},
                       Rounding{2, 2, 2}, Rounding{2.000001f, 2, 2}, Rounding{1e20f, INT32_MAX, INT32_MAX}}) {
        EXPECT_EQ(MathEx::RoundToInt(c.value), c.nearest) << c.value;
        EXPECT_EQ(MathEx::CeilToInt(c.value), c.up) << c.value;
    }
    struct Power {
        int n, floor, ceil, next, below;
    };
    // The value -1 means no answer: the floor gives up from 32768 on, the ceiling only above it.
    // Both functions in the last two columns look for the power below n, so 4 gives 2, but they
    // differ at 0 and for large n.
    for (Power c : {Power{0, -1, -1, 1, -1}, Power{1, 1, 2, 1, 1}, Power{3, 2, 4, 2, 2}, Power{4, 4, 4, 2, 2},
                    Power{5, 4, 8, 4, 4}, Power{32768, -1, 32768, 16384, 16384}, Power{40000, -1, -1, 32768, -1},
                    Power{INT32_MAX, -1, -1, 1 << 30, -1}}) {
        EXPECT_EQ(MathEx::FloorPowerOfTwo(c.n), c.floor) << c.n;
        EXPECT_EQ(MathEx::CeilPowerOfTwo(c.n), c.ceil) << c.n;
        EXPECT_EQ(MathEx::NextPowerOfTwo(c.n), c.next) << c.n;
        EXPECT_EQ(MathUtil::PowerOfTwoBelow(c.n), c.below) << c.n;
    }
    // The common test n & (n - 1) alone would accept 0.
    EXPECT_FALSE(MathEx::IsPowerOfTwo(0));
    EXPECT_FALSE(MathUtil::IsTextureSize(8192));
    // The remainder in C++ keeps the sign of the dividend, -1 % 5 being -1, so a negative index
    // needs a correction. A count of 0 yields 0 instead of dividing by it.
    EXPECT_EQ(MathEx::WrapIndex(-1, 5), 4);
    EXPECT_EQ(MathEx::WrapIndex(-5, 5), 0);
    EXPECT_EQ(MathEx::WrapIndex(3, 0), 0);
    EXPECT_FLOAT_EQ(MathEx::WrapIntoInterval(-190, -180, 180), 170);
}

TEST(MathEx, MeasuresAngles) {
    const Vector3 origin;
    // The second angle is shifted by whole turns until it is closest to the first: 350 is 340 away
    // from 10, but -10 only 20.
    EXPECT_EQ(MathEx::NearestAngle(10, 350), -10);
    EXPECT_EQ(MathUtil::UnwrapAngle(170, -20), -20 + 360);
    // The 7 lies on the axis that each function ignores. The same offset along x gives opposite
    // signs in the two planes.
    EXPECT_NEAR(MathEx::SignedAngleXZ({-3, 7, 0}, origin), -kQuarter, 1e-5);
    EXPECT_NEAR(MathEx::SignedAngleXY({-3, 0, 7}, origin), kQuarter, 1e-5);
    EXPECT_NEAR(MathUtil::AngleToTargetXZ({0, 0, 2}, origin, true), -kQuarter, 1e-5);
    EXPECT_NEAR(MathUtil::AngleToTargetXY({1, 1, 0}, origin), kQuarter / 2, 1e-5);
    // The four numbers are two points, (1, 1) and (1, 0), and the angle is that of the line
    // between them. Swapping the points flips the sign.
    EXPECT_NEAR(MathUtil::SignedAngleXZ(1, 1, 1, 0), kQuarter, 1e-5);
    EXPECT_NEAR(MathUtil::SignedAngleXZ(1, 0, 1, 1), -kQuarter, 1e-5);
    EXPECT_EQ(MathEx::Direction({1, 1, 1}, {1, 1, 1}), Vector3());
    EXPECT_THAT(MathEx::YawToDirection(90), Near(Vector3{0, 0, -1}));
    // Seen from the first point, the result lies 45 degrees off the line to the second: 2 ahead
    // and 2 aside. The height is dropped. Points that coincide give no direction, hence no offset
    // below.
    EXPECT_THAT(MathEx::OffsetSideways({0, 5, 0}, {2, 5, 0}, 45), Near(Vector3{2, 0, 2}));
    EXPECT_EQ(MathEx::OffsetSideways({1, 5, 1}, {1, 5, 1}, 45), (Vector3{1, 0, 1}));
    EXPECT_TRUE(MathUtil::IsNaN(INFINITY));
}

TEST(MathEx, TestsSegmentsTrianglesAndPlanes) {
    // Heights don't matter, and an end that just touches the other segment at (1, 1) counts as
    // crossing. Parallel segments don't count, even when they overlap as in the third case.
    EXPECT_TRUE(MathEx::SegmentsCrossXZ({0, 9, 0}, {2, 0, 2}, {0, 0, 2}, {1, 5, 1}));
    EXPECT_FALSE(MathEx::SegmentsCrossXZ({0, 0, 0}, {2, 0, 2}, {0, 0, 2}, {0.9f, 0, 1.1f}));
    EXPECT_FALSE(MathEx::SegmentsCrossXZ({0, 0, 0}, {2, 0, 2}, {0, 0, 0}, {1, 0, 1}));
    const Vector3 flat[] = {{0, 0, 0}, {4, 0, 0}, {0, 0, 4}};
    // The slanted edge is x + z = 4, so (2, 2) lies right on it and counts as inside, while (2.1,
    // 2) is outside. Mind the different argument orders.
    EXPECT_TRUE(MathEx::PointInTriangle({2, 0, 2}, flat[0], flat[1], flat[2]));
    EXPECT_FALSE(MathUtil::PointInTriangle(flat[0], flat[1], flat[2], {2.1f, 0, 2}));
    // The second argument is a direction, not an end point: from (0, -5, 0) along (1, 5, 1) the
    // ray meets the plane at (1, 0, 1), inside, but along (3, 5, 3) at (3, 0, 3), outside. The two
    // signs of y approach from either side.
    for (float y : {5.0f, -5.0f}) {
        EXPECT_TRUE(MathUtil::RayHitsTriangle({0, -y, 0}, {1, y, 1}, flat[0], flat[1], flat[2]));
        EXPECT_FALSE(MathUtil::RayHitsTriangle({0, -y, 0}, {3, y, 3}, flat[0], flat[1], flat[2]));
    }
    struct Case {
        Vector3 at;
        bool hit;
    };
    for (Case c :
         {Case{{1, 0, 1}, true}, Case{{1, 2, 1}, false}, Case{{2.5f, 0, 2.5f}, false}, Case{{-2, 0, 0}, false}}) {
        // This one stands across the plane y = 0, while the next lies parallel to it. At height 0
        // that makes the second pair coplanar, a case that a test of crossing planes can't decide.
        const Vector3 upright[] = {c.at, c.at + Vector3{1, 1, 0}, c.at + Vector3{1, -1, 0}};
        const Vector3 beside[] = {c.at, c.at + Vector3{1, 0, 0}, c.at + Vector3{0, 0, 1}};
        EXPECT_EQ(MathEx::TriangleIntersects(flat, upright), c.hit) << c.at.x;
        EXPECT_EQ(MathEx::TriangleIntersects(beside, flat), c.hit) << c.at.x;
    }
    engine::Plane plane({0, 1, 0}, Vector3{0, 2, 0});
    EXPECT_EQ(MathEx::RayPlaneDistance(plane, {0, 5, 0}, {0, -1, 0}), 3);
    EXPECT_EQ(MathEx::RayPlaneDistance(plane, {0, 5, 0}, {1, 0, 0}), -1);
    // The matrix casts a point onto the plane. With w = 0 the vector is a direction: (3, 6, 4)
    // sinks by 4 to y = 2 and moves 4 along x. With w = 1 it is a source at (0, 10, 0), whose line
    // through (1, 6, 0) arrives at (2, 2, 0).
    EXPECT_THAT(MathEx::ReflectionMatrix(plane, {1, -1, 0, 0}).MultiplyPoint({3, 6, 4}), Near(Vector3{7, 2, 4}));
    EXPECT_THAT(MathEx::ReflectionMatrix(plane, {0, 10, 0, 1}).MultiplyPoint({1, 6, 0}), Near(Vector3{2, 2, 0}));
    EXPECT_THAT(MatrixEx::Reflection(plane).MultiplyPoint({3, 6, 4}), Near(Vector3{3, -2, 4}));
}

TEST(MathEx, DrawsRandomValuesWithinTheirRange) {
    // The start values lie outside the range on the wrong sides, so the first draw replaces both.
    // Each end zone takes a twentieth of the range, which makes missing it in 1000 even draws
    // practically impossible.
    float low = 9, high = 0;
    for (int i = 0; i < 1000; ++i) {
        float value = MathEx::RandomRange(2, 4);
        low = std::min(low, value), high = std::max(high, value);
    }
    EXPECT_TRUE(low >= 2 && low < 2.1f && high > 3.9f && high <= 4) << low << " " << high;
}

TEST(VectorUtil, ComparesAndMeasures) {
    const Vector3 a{1, 1, 1}, b{1.05f, 1, 1};
    struct Case {
        float tolerance;
        bool equal;
    };
    // Only the size of the tolerance matters, not its sign. The comparison is strict, so with
    // tolerance 0 a vector doesn't even equal itself, as the check after the loop shows.
    for (Case c : {Case{0.1f, true}, Case{-0.1f, true}, Case{0.04f, false}})
        EXPECT_EQ(VectorUtil::NearlyEquals(a, b, c.tolerance), c.equal);
    EXPECT_FALSE(VectorUtil::NearlyEquals(a, a, 0));
    EXPECT_NEAR(VectorUtil::AngleBetween(Vector3{1, 0, 0}, Vector3{0, 2, 0}), kQuarter, 1e-6);
    // A zero vector has no direction; its cosine is taken as 0, which gives a quarter turn.
    EXPECT_NEAR(VectorUtil::AngleBetween(Vector3(), a), kQuarter, 1e-6);
    EXPECT_EQ(VectorUtil::AngleBetween(Vector3{1, 1, 1}, Vector3{3, 3, 3}), 0);  // the rounded cosine exceeds 1
    Vector2 tiny{0.00005f, 0};
    Vector2Util::Normalize(tiny);
    EXPECT_EQ(tiny, (Vector2{0.00005f, 0}));
    // Only x, y and z are divided by w. Since w itself stays 2, projecting the same vector again
    // would divide once more.
    Vector4 point{2, 4, 6, 2};
    Vector4Util::Project(point);
    EXPECT_EQ(point, (Vector4{1, 2, 3, 2}));
    EXPECT_EQ(ColorUtil::Subtract(engine::Color{1, 1, 1, 1}, engine::Color{0, 0.5f, 2, 1}),
              (engine::Color{1, 0.5f, -1, 0}));
}

TEST(QuaternionUtil, ConvertsAngles) {
    // The axis has length 2 on purpose: unless it is normalized first, the result is no unit
    // quaternion.
    EXPECT_THAT(Parts(QuaternionUtil::FromAxisAngle({0, 2, 0}, kQuarter)), Near(Vector4{0, kHalfRoot, 0, kHalfRoot}));
    for (Vector3 angles : {Vector3{0.3f, -0.5f, 1.1f}, Vector3{-2, 0.4f, 0}, Vector3{kQuarter, 0, 0}})
        EXPECT_THAT(QuaternionUtil::ToEulerAngles(QuaternionUtil::FromEulerAngles(angles.x, angles.y, angles.z)),
                    Near(angles));
    // Rounding takes the sine beyond 1 on either side.
    for (float side : {1.0f, -1.0f})
        EXPECT_NEAR(QuaternionUtil::ToEulerAngles({0, side * 0.7071069f, 0, 0.7071069f}).y, side * kQuarter, 1e-3);
    // Here x * y + z * w is 0.5, which puts one angle at its limit of a quarter turn. The other
    // two then turn about the same axis, so one of them is given as 0.
    EXPECT_THAT(QuaternionUtil::ToHeadingAttitudeBank({0.5f, 0.5f, 0.5f, 0.5f}), Near(Vector3{0, kQuarter, kQuarter}));
    EXPECT_THAT(RotationUtil::QuaternionToEuler(QuaternionUtil::FromAxisAngle({1, 0, 0}, 0.3f)),
                Near(Vector3{0, 0, 0.3f}));
    EXPECT_EQ(Parts(QuaternionUtil::Normalize({0, 0, 0, 0})), Vector4());
    EXPECT_EQ(QuaternionUtil::ToString({1, 2, 3, 4.5f}), "{x : 1 y : 2 z : 3 w : 4.5}");
}

TEST(QuaternionUtil, TurnsTheRightAxisAnywhere) {
    // Opposite directions such as (-1, 0, 0) leave the turning axis open, because their cross
    // product is zero. The second argument supplies it, as the half turn about z after the loop
    // shows.
    for (Vector3 to : {Vector3{1, 0, 0}, Vector3{0, 0, 3}, Vector3{-1, 0, 0}, Vector3{-1, 2, -2}})
        EXPECT_THAT(QuaternionUtil::FromRightAxisTo(to, engine::kUp) * engine::kRight, Near(to.Normalized()));
    EXPECT_THAT(Parts(QuaternionUtil::FromRightAxisTo({-1, 0, 0}, {0, 0, 1})), Near(Vector4{0, 0, 1, 0}));
}

TEST(QuaternionUtil, MatchesItsMatrix) {
    Quaternion q = QuaternionUtil::FromEulerDegrees({20, 130, -50});
    Vector4 back = Parts(QuaternionUtil::FromMatrix(QuaternionUtil::ToMatrix(q)));
    // q and -q are the same rotation, and the way through the matrix may return either, so the
    // signs are aligned before comparing.
    EXPECT_THAT(back * (back.w * q.w < 0 ? -1.0f : 1.0f), Near(Parts(q)));
    // The filler 9 reveals which entries are written: the last row stays untouched, yet the vector
    // must still have room for all 16.
    std::vector<double> data(16, 9);
    QuaternionUtil::ToRawData(QuaternionUtil::FromAxisAngle({0, 0, 1}, kQuarter), data, true);
    EXPECT_NEAR(data[1], -1, 1e-6);
    EXPECT_NEAR(data[4], 1, 1e-6);
    EXPECT_EQ(data[12], 9);
    data.resize(15);
    EXPECT_THROW(QuaternionUtil::ToRawData(q, data, false), OutOfRangeError);
}

TEST(MatrixUtil, JoinsInTheRightOrder) {
    // An appended step acts after what the matrix already does, a prepended one before it. So the
    // scale doubles the appended translation to 2 but leaves the prepended one at 1.
    Matrix4x4 appended, prepended;
    MatrixUtil::AppendTranslation(appended, 1, 0, 0);
    MatrixUtil::AppendScale(appended, 2, 2, 2);
    EXPECT_EQ(MatrixUtil::GetTranslation(appended), (Vector3{2, 0, 0}));
    MatrixUtil::PrependTranslation(prepended, 1, 0, 0);
    MatrixUtil::PrependScale(prepended, 2, 2, 2);
    EXPECT_EQ(MatrixUtil::Position(prepended), (Vector3{1, 0, 0}));
    appended = prepended = {};
    MatrixUtil::AppendRotation(appended, 90, {0, 0, 1}, {1, 0, 0});
    MatrixUtil::PrependRotation(prepended, 90, {0, 0, 1}, {1, 0, 0});
    // Appending takes the origin to (1, 0, 0), turns it to (0, 1, 0) and then shifts it by -1
    // along x. Prepending shifts by -1 first, turns to (0, -1, 0) and shifts back.
    EXPECT_THAT(MatrixUtil::GetTranslation(appended), Near(Vector3{-1, 1, 0}));
    EXPECT_THAT(MatrixUtil::GetTranslation(prepended), Near(Vector3{1, -1, 0}));
}

TEST(MatrixUtil, CopiesAndInverts) {
    float numbers[16];
    for (int i = 0; i < 16; ++i) numbers[i] = static_cast<float>(i);
    Matrix4x4 m;
    // The copy starts at entry 4 on both sides, so the first column keeps its identity values.
    // With true, ToArray writes row by row, which puts the 4 from the top of the second column at
    // index 1.
    MatrixUtil::FromArray(m, numbers, 4);
    EXPECT_EQ(m.Column(0), (Vector4{1, 0, 0, 0}));
    EXPECT_EQ(m.Column(1), (Vector4{4, 5, 6, 7}));
    MatrixUtil::ToArray(m, numbers, 0, true);
    EXPECT_EQ(numbers[1], 4);
    EXPECT_THROW(MatrixUtil::FromArray(m, std::span(numbers, 15)), OutOfRangeError);
    Matrix4x4 singular = MatrixUtil::ScaleMatrix(1, 0, 1), before = singular;
    EXPECT_FALSE(MatrixUtil::Invert(singular));
    EXPECT_EQ(singular, before);
    m = MatrixUtil::TranslationMatrix(1, 2, 3);
    EXPECT_TRUE(MatrixUtil::Invert(m));
    const Vector3 points[] = {{1, 2, 3}};
    Vector3 moved[1];
    MatrixUtil::TransformVectors(m, points, moved);
    EXPECT_EQ(moved[0], Vector3());
    EXPECT_THROW(MatrixUtil::TransformVectors(m, points, {}), OutOfRangeError);
}

TEST(MatrixUtil, TakesApartAndPutsTogether) {
    Matrix4x4 m = Matrix4x4::TRS({1, 2, 3}, Quaternion::Euler({30, 40, 50}), {2, 3, 4});
    for (std::string_view style :
         {MatrixUtil::StyleEulerAngles, MatrixUtil::StyleAxisAngle, MatrixUtil::StyleQuaternion}) {
        MatrixUtil::Components parts = MatrixUtil::Decompose(m, style);
        EXPECT_THAT(parts[0], Near(Vector4{1, 2, 3, 1}));
        EXPECT_THAT(parts[2], Near(Vector4{2, 3, 4, 0}));
        Matrix4x4 again = MatrixUtil::Recompose(parts, style);
        for (int i = 0; i < 16; ++i) EXPECT_NEAR(again.m[i], m.m[i], 1e-4) << style;
    }
    EXPECT_EQ(MatrixUtil::Decompose({}, MatrixUtil::StyleQuaternion)[1], (Vector4{0, 0, 0, 1}));
}

TEST(MatrixUtil, TakesApartMatricesInRows) {
    // At a middle angle of 90 degrees the other two angles are not unique, so the test compares
    // the rebuilt rotations instead of the angles. The absolute dot product is 1 for q as well as
    // for -q.
    for (Vector3 angles : {Vector3{20, 40, 60}, Vector3{20, 90, 0}, Vector3{-100, -30, 170}}) {
        Quaternion turn = QuaternionUtil::FromEulerDegrees(angles);
        Matrix4x4 rows = Matrix4x4::TRS({1, 2, 3}, turn, {2, 3, -4}).Transpose();
        MatrixUtil::Components parts = MatrixDecomposeUtil::DecomposeRows(rows, MatrixUtil::StyleEulerAngles);
        EXPECT_THAT(parts[0], Near(Vector4{1, 2, 3, 0}));
        EXPECT_THAT(parts[2], Near(Vector4{2, 3, -4, 0}));
        Quaternion again = QuaternionUtil::FromEulerAngles(parts[1].x, parts[1].y, parts[1].z);
        EXPECT_NEAR(std::abs(engine::Dot(again, turn)), 1, 1e-5) << angles.y;
    }
    EXPECT_EQ(MatrixDecomposeUtil::DecomposeRows({}, "")[1], (Vector4{0, 0, 0, 1}));
}

TEST(MatrixEx, TurnsWithoutMoving) {
    Matrix4x4 m = MatrixUtil::TranslationMatrix(5, 0, 0);
    MatrixEx::AxisAngleRotation(m, {0, 0, 2}, kQuarter);
    EXPECT_THAT(MatrixEx::TransformPoint(m, {1, 0, 0}), Near(Vector3{5, 1, 0}));
    EXPECT_THAT(MatrixEx::TransformDirection(m, {1, 0, 0}), Near(Vector3{0, 1, 0}));
    EXPECT_THAT(MatrixEx::GetUpAxis(m), Near(Vector3{-1, 0, 0}));
    EXPECT_NEAR(MatrixEx::GetUpAxis4(m).x, -1, 1e-5f);
    // Two directions are packed into six numbers, and source and target are the same array, so a
    // direction has to be read in full before its result is written.
    float directions[] = {1, 0, 0, 0, 1, 0};
    MatrixEx::RotateDirections(m, directions, directions);
    EXPECT_NEAR(directions[3], -1, 1e-6);
    EXPECT_THROW(MatrixEx::RotateDirections(m, std::span(directions, 4), directions), OutOfRangeError);
    EXPECT_EQ(RotationUtil::SubdividePoints({}, {4, 0, 0}, 4),
              (std::vector<Vector3>{{1, 0, 0}, {2, 0, 0}, {3, 0, 0}, {4, 0, 0}}));
    EXPECT_EQ(RotationUtil::SubdividePoints({}, {4, 0, 0}, 0).size(), 1u);
}

TEST(Matrix3x3, AppliesTheLeftFactorFirst) {
    // Points are row vectors with the translation in row 2: the origin moves to (1, 0) and is then
    // scaled to (2, 0). In the opposite order it would end at (1, 0).
    Matrix3x3 move = Matrix3x3::identity();
    move.SetRow(2, {1, 0, 1});
    EXPECT_EQ((move * Matrix3x3::Scale({2, 2, 1})).ApplyToPoint({0, 0, 1}), (Vector3{2, 0, 1}));
    Matrix3x3 placed = Matrix3x3::TRS({5, 7}, Quaternion::AngleAxis(90, engine::kForward), {1, 1});
    EXPECT_THAT(placed * Vector3({1, 0, 1}), Near(Vector3{5, 6, 1}));
    EXPECT_EQ(placed * placed.inverse(), Matrix3x3::identity());
    EXPECT_EQ(Matrix3x3::Scale({2, 2, 2}).inverse(), Matrix3x3::Scale({4, 4, 4}));
    EXPECT_FALSE(Matrix3x3().isIdentity());
    // Comparison tolerates tiny differences, so the hash must not tell such neighbours apart.
    EXPECT_EQ(Matrix3x3::Scale({1.0000001f, 1, 1}).GetHashCode(), Matrix3x3::identity().GetHashCode());
    EXPECT_NE(Matrix3x3().GetHashCode(), Matrix3x3::identity().GetHashCode());
}

TEST(Matrix3x3, IgnoresWhatLiesOutside) {
    Matrix3x3 m = Matrix3x3::identity();
    m.Set(3, 0, 5);
    m.Set(9, 5);
    m.SetColumn(-1, {5, 5, 5});
    // Unlike the calls above, this one does write, but the difference is within the tolerance of
    // isIdentity().
    m.Set(0, 1.000001f);
    EXPECT_TRUE(m.isIdentity());
    EXPECT_EQ(m.Get(9), 0);
    EXPECT_EQ(m.GetRow(3), Vector3());
    EXPECT_EQ(Matrix3x3::identity().ToString(), "1,0,0,0,1,0,0,0,1");
}

}  // namespace
}  // namespace core
