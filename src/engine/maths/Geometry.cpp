/*
 * Works out rotations, matrices and the tests on planes and boxes, in plain floats and without
 * shared state, so each call stands alone. Angles come in and go out as degrees and are turned
 * into radians only around the trigonometry. Input without a direction gets a fixed answer, such
 * as no rotation or a zero vector, and callers here compare with that zero to choose another way.
 * Euler, EulerAngles, LookRotation and TRS must agree on one left-handed convention and on the
 * order in which a product turns things; changing one means changing the others.
 */
#include "engine/maths/Geometry.h"

#include <algorithm>
#include <cstring>
#include <limits>

namespace engine {
namespace {

// Vectors and quaternions up to this length count as having no direction.
constexpr float kShortest = 0.00001f;

// Brings an angle into 0 up to 360. fmod keeps the sign, so -450 becomes -90 and then 270. A tiny
// negative angle plus 360 rounds to 360 itself, which the last line turns into 0.
float FullTurn(float degrees) {
    float turned = std::fmod(degrees, 360.0f);
    if (turned < 0) turned += 360;
    return turned < 360 ? turned : 0;
}

}  // namespace

Vector2 Vector2::Normalized() const {
    float length = Magnitude();
    return length > kShortest ? *this / length : Vector2();
}

Vector3 Vector3::Normalized() const {
    float length = Magnitude();
    return length > kShortest ? *this / length : Vector3();
}

float Angle(Vector3 from, Vector3 to) {
    float lengths = std::sqrt(from.SqrMagnitude() * to.SqrMagnitude());
    // Written as a negation so that NaN gives 0 as well.
    if (!(lengths > 1e-15f)) return 0;
    // Rounding can push the cosine of parallel vectors just past 1, where acos gives NaN.
    return std::acos(std::clamp(Dot(from, to) / lengths, -1.0f, 1.0f)) * kRadToDeg;
}

// The cast cuts off the fraction, so adding a half rounds: 0.5 gives 127.5 + 0.5 = 128. Full
// brightness gives 255.5, cut to 255, and so still fits the byte.
Color32::Color32(Color color)
    : r(static_cast<std::uint8_t>(Clamp01(color.r) * 255 + 0.5f)),
      g(static_cast<std::uint8_t>(Clamp01(color.g) * 255 + 0.5f)),
      b(static_cast<std::uint8_t>(Clamp01(color.b) * 255 + 0.5f)),
      a(static_cast<std::uint8_t>(Clamp01(color.a) * 255 + 0.5f)) {}

// The product turns by b first and then by a, as with matrices; swapping the two gives another
// rotation.
Quaternion operator*(Quaternion a, Quaternion b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

// The product q * p * inverse(q), multiplied out for a q of length 1. With 90 degrees about y,
// forward (0, 0, 1) gets (1, 0, 0) and (0, 0, -1) added and ends as right, (1, 0, 0).
Vector3 operator*(Quaternion q, Vector3 p) {
    Vector3 axis{q.x, q.y, q.z};
    Vector3 twice = Cross(axis, p) * 2;
    return p + twice * q.w + Cross(axis, twice);
}

Quaternion Quaternion::AngleAxis(float degrees, Vector3 axis) {
    Vector3 direction = axis.Normalized() * std::sin(degrees * kDegToRad / 2);
    // Without an axis only the cosine would be left, which isn't a quaternion of length 1.
    if (axis.Magnitude() <= kShortest) return {};
    return {direction.x, direction.y, direction.z, std::cos(degrees * kDegToRad / 2)};
}

// The rightmost factor acts first: z, then x, then y. EulerAngles undoes exactly this order.
Quaternion Quaternion::Euler(Vector3 degrees) {
    const Vector3 half = degrees * kDegToRad / 2;
    return Quaternion{0, std::sin(half.y), 0, std::cos(half.y)} * Quaternion{std::sin(half.x), 0, 0, std::cos(half.x)} *
           Quaternion{0, 0, std::sin(half.z), std::cos(half.z)};
}

Vector3 Quaternion::EulerAngles() const {
    // The rotation's matrix is Ry * Rx * Rz.
    float sinX = std::clamp(2 * (w * x - y * z), -1.0f, 1.0f);
    Vector3 angles;
    angles.x = std::asin(sinX);
    if (std::abs(sinX) > 0.99999f) {  // looks straight up or down: y and z turn about the same axis
        // Here the usual terms for y both come close to 0 and say nothing. z stays 0 and y takes
        // the whole turn. The limit lies about 0.26 degrees from the vertical.
        angles.y = std::atan2(2 * (w * y - x * z), 1 - 2 * (y * y + z * z));
    } else {
        angles.y = std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y));
        angles.z = std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z));
    }
    return {FullTurn(angles.x * kRadToDeg), FullTurn(angles.y * kRadToDeg), FullTurn(angles.z * kRadToDeg)};
}

// The angle runs from 0 to 360, as acos gives half of it. No rotation has no axis, so kRight
// stands in and the caller gets one of length 1 in any case.
void Quaternion::ToAngleAxis(float& degrees, Vector3& axis) const {
    Quaternion q = Normalized();
    degrees = 2 * std::acos(std::clamp(q.w, -1.0f, 1.0f)) * kRadToDeg;
    axis = Vector3{q.x, q.y, q.z}.Normalized();
    if (axis == Vector3()) axis = kRight;
}

// Dividing by the squared length makes this right for quaternions of other lengths too; one of
// length 1 just has its axis turned round.
Quaternion Quaternion::Inverse() const {
    float square = Dot(*this, *this);
    if (square <= 0) return {};
    return {-x / square, -y / square, -z / square, w / square};
}

Quaternion Quaternion::Normalized() const {
    float length = std::sqrt(Dot(*this, *this));
    if (length <= kShortest) return {};
    return {x / length, y / length, z / length, w / length};
}

// Builds three axes at right angles: r from up and forward, then u from f and r. u needs no
// normalizing, since f and r are already perpendicular and of length 1.
Quaternion Quaternion::LookRotation(Vector3 forward, Vector3 up) {
    Vector3 f = forward.Normalized();
    if (f == Vector3()) return {};
    Vector3 r = Cross(up, f).Normalized();
    // `up` runs along forward or has no length, so there is no right axis to build on; the
    // shortest turn from kForward serves instead.
    if (r == Vector3()) return FromToRotation(kForward, f);
    Vector3 u = Cross(f, r);
    // From the matrix with the columns r, u, f: start at its largest diagonal, which never divides by little.
    float trace = r.x + u.y + f.z;
    if (trace > 0) {
        // s is four times w here, and in the branches below four times x, y or z. Without rotation
        // the trace is 3, so s = 4 and w = 1.
        float s = std::sqrt(trace + 1) * 2;
        return {(u.z - f.y) / s, (f.x - r.z) / s, (r.y - u.x) / s, s / 4};
    }
    if (r.x > u.y && r.x > f.z) {
        float s = std::sqrt(1 + r.x - u.y - f.z) * 2;
        return {s / 4, (u.x + r.y) / s, (f.x + r.z) / s, (u.z - f.y) / s};
    }
    if (u.y > f.z) {
        // Looking backwards gives r.x = -1, u.y = 1 and f.z = -1: s = 4 and the result is (0, 1,
        // 0, 0), half a turn about y.
        float s = std::sqrt(1 + u.y - r.x - f.z) * 2;
        return {(u.x + r.y) / s, s / 4, (f.y + u.z) / s, (f.x - r.z) / s};
    }
    float s = std::sqrt(1 + f.z - r.x - u.y) * 2;
    return {(f.x + r.z) / s, (f.y + u.z) / s, s / 4, (r.y - u.x) / s};
}

Quaternion Quaternion::FromToRotation(Vector3 from, Vector3 to) {
    Vector3 axis = Cross(from, to);
    if (axis.Normalized() == Vector3()) {
        // The vectors point the same way, or one has no length, which makes the dot product 0.
        if (Dot(from, to) >= 0) return {};
        axis = Cross(from, kUp).Normalized();  // opposite: any axis across will do
        // `from` is vertical itself, so kUp gave no axis.
        if (axis == Vector3()) axis = kRight;
    }
    return AngleAxis(Angle(from, to), axis);
}

Quaternion Quaternion::Slerp(Quaternion from, Quaternion to, float part) {
    part = Clamp01(part);
    float cosine = Dot(from, to);
    if (cosine < 0) {  // the short way round
        // A quaternion and its negative are the same rotation, but blending towards the farther
        // one would take the long way.
        to = {-to.x, -to.y, -to.z, -to.w};
        cosine = -cosine;
    }
    float a = 1 - part, b = part;
    // Close together the sine nears 0, so the plain mix is kept and normalized at the end. This
    // also keeps a cosine rounded above 1 away from acos. Halfway through a quarter turn, both
    // shares are sin(22.5) / sin(45) = 0.54.
    if (cosine < 0.9995f) {
        float angle = std::acos(cosine), sine = std::sin(angle);
        a = std::sin(a * angle) / sine;
        b = std::sin(b * angle) / sine;
    }
    return Quaternion{from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b, from.w * a + to.w * b}
        .Normalized();
}

// Ignoring the sign of the dot product treats q and -q as equal, so the result never exceeds 180.
float Angle(Quaternion a, Quaternion b) {
    return 2 * std::acos(std::min(std::abs(Dot(a, b)), 1.0f)) * kRadToDeg;
}

namespace {
/// A column of a matrix. What is written as a whole can be read as a whole at once.
using Four [[gnu::vector_size(16)]] = float;
}  // namespace

// Each column of the result is a mix of a's columns, weighted by the matching column of b. The
// copies are needed because a float array need not have the alignment that Four asks for.
Matrix4x4 operator*(const Matrix4x4& a, const Matrix4x4& b) {
    Four columns[4];
    std::memcpy(columns, a.m, sizeof columns);
    Matrix4x4 result;
    for (int i = 0; i < 16; i += 4) {
        const Four column =
            columns[0] * b.m[i] + columns[1] * b.m[i + 1] + columns[2] * b.m[i + 2] + columns[3] * b.m[i + 3];
        std::memcpy(result.m + i, &column, sizeof column);
    }
    return result;
}

Vector4 operator*(const Matrix4x4& a, Vector4 v) {
    return {Dot(a.Row(0), v), Dot(a.Row(1), v), Dot(a.Row(2), v), Dot(a.Row(3), v)};
}

Vector4 Matrix4x4::Column(int i) const {
    return {m[i * 4], m[i * 4 + 1], m[i * 4 + 2], m[i * 4 + 3]};
}
Vector4 Matrix4x4::Row(int i) const {
    return {m[i], m[i + 4], m[i + 8], m[i + 12]};
}

// Scales first, then turns, then moves. The three columns are the turned axes times their scale,
// which holds only for a q of length 1.
Matrix4x4 Matrix4x4::TRS(Vector3 position, Quaternion q, Vector3 scale) {
    const float x = q.x * 2, y = q.y * 2, z = q.z * 2;
    const float xx = q.x * x, yy = q.y * y, zz = q.z * z, xy = q.x * y, xz = q.x * z, yz = q.y * z;
    const float wx = q.w * x, wy = q.w * y, wz = q.w * z;
    const Vector3 a = Vector3{1 - yy - zz, xy + wz, xz - wy} * scale.x;
    const Vector3 b = Vector3{xy - wz, 1 - xx - zz, yz + wx} * scale.y;
    const Vector3 c = Vector3{xz + wy, yz - wx, 1 - xx - yy} * scale.z;
    // Lanes left out are 0, which makes the last row 0, 0, 0, 1.
    const Four columns[] = {{a.x, a.y, a.z}, {b.x, b.y, b.z}, {c.x, c.y, c.z}, {position.x, position.y, position.z, 1}};
    Matrix4x4 result;
    std::memcpy(result.m, columns, sizeof columns);
    return result;
}

Matrix4x4 Matrix4x4::Translate(Vector3 offset) {
    return TRS(offset, {}, kOne);
}

// Looks along -z, unlike kForward: -near lands on -1 and -far on 1 after the division by w, so the
// view matrix has to flip z. At 90 degrees `scale` is 1.
Matrix4x4 Matrix4x4::Perspective(float fieldOfView, float aspect, float near, float far) {
    float scale = 1 / std::tan(fieldOfView * kDegToRad / 2);
    Matrix4x4 result;
    result(0, 0) = scale / aspect;
    result(1, 1) = scale;
    result(2, 2) = -(far + near) / (far - near);
    result(2, 3) = -2 * far * near / (far - near);
    result(3, 2) = -1;
    // A new matrix is the identity; its 1 here would spoil w = -z.
    result(3, 3) = 0;
    return result;
}

// Maps the box to -1..1 and leaves w at 1. With left 0 and right 800, x = 400 lands on 0. Like
// Perspective it looks along -z.
Matrix4x4 Matrix4x4::Ortho(float left, float right, float bottom, float top, float near, float far) {
    Matrix4x4 result;
    result(0, 0) = 2 / (right - left);
    result(1, 1) = 2 / (top - bottom);
    result(2, 2) = -2 / (far - near);
    result(0, 3) = -(right + left) / (right - left);
    result(1, 3) = -(top + bottom) / (top - bottom);
    result(2, 3) = -(far + near) / (far - near);
    return result;
}

Matrix4x4 Matrix4x4::Transpose() const {
    Matrix4x4 result;
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column) result(column, row) = (*this)(row, column);
    return result;
}

namespace {
/// The columns without their last row, and what a determinant and an inverse have in common.
struct Columns {
    explicit Columns(const float* m)
        : a{m[0], m[1], m[2]}, b{m[4], m[5], m[6]}, c{m[8], m[9], m[10]}, d{m[12], m[13], m[14]} {
        ab = Cross(a, b), abLast = a * m[7] - b * m[3];
        cd = Cross(c, d), cdLast = c * m[15] - d * m[11];
    }
    // Inverse unpacks these by position, so their order matters.
    Vector3 a, b, c, d, ab, cd, abLast, cdLast;
};
}  // namespace

// Pairs the first two columns with the last two. With a last row of 0, 0, 0, 1, abLast is 0 and
// cdLast is c, which leaves Dot(Cross(a, b), c).
float Matrix4x4::Determinant() const {
    const Columns of(m);
    return Dot(of.ab, of.cdLast) + Dot(of.cd, of.abLast);
}

Matrix4x4 Matrix4x4::Inverse() const {
    const float determinant = Determinant();
    // Catches 0, NaN and values so small that their reciprocal overflows. The inner braces zero
    // the array; a plain {} would return the identity.
    if (!std::isfinite(1 / determinant)) return {{}};
    const auto [a, b, c, d, ab, cd, abLast, cdLast] = Columns(m);
    const Vector3 rows[] = {Cross(b, cdLast) + cd * m[7], Cross(cdLast, a) - cd * m[3], Cross(d, abLast) + ab * m[15],
                            Cross(abLast, c) - ab * m[11]};
    const float last[] = {-Dot(b, cd), Dot(a, cd), -Dot(d, ab), Dot(c, ab)};
    Matrix4x4 result;
    for (int i = 0; i < 4; ++i) {
        result(i, 0) = rows[i].x, result(i, 1) = rows[i].y, result(i, 2) = rows[i].z;
        result(i, 3) = last[i];
    }
    // Up to here the result is the inverse times the determinant.
    for (float& value : result.m) value /= determinant;
    return result;
}

Vector3 Matrix4x4::MultiplyPoint3x4(Vector3 p) const {
    return {m[0] * p.x + m[4] * p.y + m[8] * p.z + m[12], m[1] * p.x + m[5] * p.y + m[9] * p.z + m[13],
            m[2] * p.x + m[6] * p.y + m[10] * p.z + m[14]};
}

Vector3 Matrix4x4::MultiplyPoint(Vector3 p) const {
    float w = m[3] * p.x + m[7] * p.y + m[11] * p.z + m[15];
    // Under Perspective, w is 0 for points level with the eye, which have no place in the picture.
    return w != 0 ? MultiplyPoint3x4(p) / w : Vector3();
}

Vector3 Matrix4x4::MultiplyVector(Vector3 d) const {
    return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z,
            m[2] * d.x + m[6] * d.y + m[10] * d.z};
}

// Works from both sides of the plane. From height 5 straight down onto y = 0, it is -5 / -1 = 5. A
// start on the plane itself counts as a miss.
bool Plane::Raycast(const Ray& ray, float& hit) const {
    float towards = Dot(normal, ray.direction);
    hit = std::abs(towards) > 1e-7f ? -GetDistanceToPoint(ray.origin) / towards : 0;
    return hit > 0;
}

// A default box already holds the origin, so start from a box around the first point.
void Bounds::Encapsulate(Vector3 p) {
    Vector3 min = Min(), max = Max();
    *this = FromMinMax({std::min(min.x, p.x), std::min(min.y, p.y), std::min(min.z, p.z)},
                       {std::max(max.x, p.x), std::max(max.y, p.y), std::max(max.z, p.z)});
}

bool Bounds::Contains(Vector3 p) const {
    Vector3 d = p - center;
    return std::abs(d.x) <= extents.x && std::abs(d.y) <= extents.y && std::abs(d.z) <= extents.z;
}

// Boxes that merely touch count as meeting, just as Contains includes the faces.
bool Bounds::Intersects(const Bounds& other) const {
    Vector3 d = other.center - center, reach = extents + other.extents;
    return std::abs(d.x) <= reach.x && std::abs(d.y) <= reach.y && std::abs(d.z) <= reach.z;
}

// Narrows the stretch of the ray that lies between each pair of faces; if something remains, it
// hits. `enter` starts at 0, so boxes behind the origin miss. Use `hit` only after true, as an
// early return leaves it unset.
bool Bounds::IntersectRay(const Ray& ray, float& hit) const {
    float enter = 0, leave = std::numeric_limits<float>::max();
    Vector3 min = Min(), max = Max();
    const float from[] = {ray.origin.x, ray.origin.y, ray.origin.z};
    const float along[] = {ray.direction.x, ray.direction.y, ray.direction.z};
    const float low[] = {min.x, min.y, min.z}, high[] = {max.x, max.y, max.z};
    for (int i = 0; i < 3; ++i) {
        // Parallel to these faces, a division could give 0 / 0, so the start alone decides.
        if (along[i] == 0) {
            if (from[i] < low[i] || from[i] > high[i]) return false;
            continue;
        }
        float a = (low[i] - from[i]) / along[i], b = (high[i] - from[i]) / along[i];
        enter = std::max(enter, std::min(a, b));
        leave = std::min(leave, std::max(a, b));
    }
    hit = enter;
    return enter <= leave;
}

// Absolute values add up the farthest reach along each axis. A cube with extents 1, turned 45
// degrees about y, reaches 0.71 + 0.71 = 1.41 in x. Repeated use keeps growing the box, so start
// from the untouched one.
Bounds Bounds::Transformed(const Matrix4x4& matrix) const {
    Vector3 reach;
    for (int i = 0; i < 3; ++i) {
        const float e = i == 0 ? extents.x : i == 1 ? extents.y : extents.z;
        Vector4 c = matrix.Column(i);
        reach += Vector3{std::abs(c.x), std::abs(c.y), std::abs(c.z)} * e;
    }
    return {matrix.MultiplyPoint3x4(center), reach};
}

}  // namespace engine
