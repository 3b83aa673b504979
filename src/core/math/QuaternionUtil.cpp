/*
 * Converts rotations between quaternions, angles, matrices and text. In products the right factor
 * turns first, which fixes the order of the Euler angles. FromEulerDegrees and ToEulerAngles use
 * the same order but differ in unit: degrees go in, radians come out.
 */
#include "core/math/QuaternionUtil.h"

#include <algorithm>

#include "core/log/Errors.h"
#include "core/math/MatrixUtil.h"
#include "engine/strings/Convert.h"

namespace core {

using engine::Quaternion;
using engine::Vector3;

namespace {
float ArcSin(float sine) {
    // Rounding can push a sine slightly past 1, for which asin would give NaN.
    return std::asin(std::clamp(sine, -1.0f, 1.0f));
}
}  // namespace

Quaternion QuaternionUtil::Normalize(Quaternion q, float length) {
    float magnitude = Magnitude(q);
    if (magnitude == 0) return q;
    float factor = length / magnitude;
    return {q.x * factor, q.y * factor, q.z * factor, q.w * factor};
}

Quaternion QuaternionUtil::FromEulerDegrees(Vector3 degrees) {
    return Quaternion::AngleAxis(degrees.z, engine::kForward) * Quaternion::AngleAxis(degrees.y, engine::kUp) *
           Quaternion::AngleAxis(degrees.x, engine::kRight);
}

Vector3 QuaternionUtil::ToEulerAngles(Quaternion q) {
    return {std::atan2(2 * (q.y * q.z + q.x * q.w), 1 - 2 * (q.x * q.x + q.y * q.y)),
            ArcSin(2 * (q.y * q.w - q.x * q.z)),
            std::atan2(2 * (q.x * q.y + q.z * q.w), 1 - 2 * (q.y * q.y + q.z * q.z))};
}

Vector3 QuaternionUtil::ToHeadingAttitudeBank(Quaternion q, float pole) {
    // Half the sine of the attitude, so it runs from -0.5 to 0.5 for a quaternion of length 1. A
    // pole of 0.499 means a sine of 0.998, about 86.4 degrees.
    float test = q.x * q.y + q.z * q.w;
    // Near the pole both arguments of each atan2 below shrink towards 0 and the angles turn
    // unstable. Bank is set to 0 and heading takes the whole turn.
    if (std::abs(test) > pole) {
        float side = test > 0 ? 1.0f : -1.0f;
        return {0, side * 2 * std::atan2(q.x, q.w), side * engine::kPi / 2};
    }
    return {std::atan2(2 * (q.x * q.w - q.y * q.z), 1 - 2 * (q.x * q.x + q.z * q.z)),
            std::atan2(2 * (q.y * q.w - q.x * q.z), 1 - 2 * (q.y * q.y + q.z * q.z)), ArcSin(2 * test)};
}

Quaternion QuaternionUtil::FromMatrix(const Matrix4x4& matrix) {
    return MatrixUtil::GetRotation(matrix);
}

void QuaternionUtil::ToRawData(Quaternion q, std::span<double> data, bool excludeFourthRow) {
    std::size_t count = excludeFourthRow ? 12 : 16;
    if (data.size() < count) throw OutOfRangeError();
    // Matrices are stored column by column, so the transposed one yields rows, and its first 12
    // elements are the upper three.
    std::copy_n(ToMatrix(q).Transpose().m, count, data.begin());
}

Quaternion QuaternionUtil::FromRightAxisTo(Vector3 direction, Vector3 fallbackAxis) {
    // Opposite directions have no single axis between them, so a half turn about the fallback is
    // used. That axis must be at right angles to x for the result to point along `direction`.
    if (direction.Normalized().x < -0.999999f) return FromAxisAngle(fallbackAxis, engine::kPi);
    return Quaternion::FromToRotation(engine::kRight, direction);
}

std::string QuaternionUtil::ToString(Quaternion q) {
    return "{x : " + engine::ToText(q.x) + " y : " + engine::ToText(q.y) + " z : " + engine::ToText(q.z) +
           " w : " + engine::ToText(q.w) + "}";
}

}  // namespace core
