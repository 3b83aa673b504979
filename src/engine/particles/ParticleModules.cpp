/*
 * Turns settings into numbers for one particle: values that follow a mode, and a place with a
 * direction picked on a shape. Pick calls PickPlace for the shape itself and then bends the
 * direction, both in the shape's own space. No shape remembers its last place, so whatever moves
 * along an arc is worked out from the seconds passed in.
 */
#include "engine/particles/ParticleModules.h"

#include <cmath>

#include "engine/maths/Random.h"

namespace engine {

float CurveValue::Evaluate(float time, float random) const {
    switch (mode) {
        case Constant:
            return constantMax;
        case OneCurve:
            return curveMax.Evaluate(time) * curveMultiplier;
        case TwoCurves:
            // At random 0.5, curves at 1 and 3 with a multiplier of 2 give 4. Constants are not
            // multiplied.
            return Lerp(curveMin.Evaluate(time), curveMax.Evaluate(time), random) * curveMultiplier;
        case TwoConstants:
            return Lerp(constantMin, constantMax, random);
        default:
            return 0;
    }
}

Color ColorValue::Evaluate(float time, float random) const {
    switch (mode) {
        case OneGradient:
            return gradientMax.Evaluate(time);
        case TwoColors:
            return Lerp(colorMin, colorMax, random);
        case TwoGradients:
            return Lerp(gradientMin.Evaluate(time), gradientMax.Evaluate(time), random);
        case RandomColor:
            // Random stands in for time, so the gradient serves as a palette.
            return gradientMax.Evaluate(random);
        default:
            return colorMax;
    }
}

namespace {

Vector3 PickDirection() {
    // An even z and an even turn about it spread directions evenly over a sphere; two even angles
    // would crowd them at the poles.
    const float z = 1 - 2 * RandomValue(), around = 2 * kPi * RandomValue(), side = std::sqrt(1 - z * z);
    return {side * std::cos(around), side * std::sin(around), z};
}

/// A place on an arc or edge, from 0 to 1.
float PickAlong(int order, const CurveValue& speed, float spread, float seconds, float part) {
    const float rounds = speed.Evaluate(0, 0.5f) * seconds;
    float at = RandomValue();
    if (order == ShapeModule::Loop) at = rounds - std::floor(rounds);
    // There and back in two rounds: 0.25 gives 0.25, 1 gives 1, 1.5 gives 0.5, 2 gives 0.
    if (order == ShapeModule::PingPong) at = std::abs(2 * std::round(rounds / 2) - rounds);
    if (order == ShapeModule::Evenly) at = part;
    return spread > 0 ? std::round(at / spread) * spread : at;
}

/// In a box of one unit, on its sides, or on its edges.
Vector3 PickInBox(int type) {
    float at[3];
    for (float& each : at) each = RandomValue() - 0.5f;
    // One axis is chosen: a shell pushes it alone out to a side, an edge pushes out the other two.
    // The remainder keeps a draw of exactly 1 within range.
    const int axis = static_cast<int>(RandomValue() * 3) % 3;
    for (int i = 0; i < 3; ++i)
        if (type == ShapeModule::BoxEdge ? i != axis : type == ShapeModule::BoxShell && i == axis)
            at[i] = std::copysign(0.5f, at[i]);
    return {at[0], at[1], at[2]};
}

}  // namespace

ShapeModule::Start ShapeModule::Pick(float seconds, float part) const {
    if (!enabled) return {};
    Start start = PickPlace(seconds, part);
    if (randomDirectionAmount > 0)
        start.direction = Lerp(start.direction, PickDirection(), Clamp01(randomDirectionAmount)).Normalized();
    // A place in the very middle has no outward direction.
    if (sphericalDirectionAmount > 0 && start.position != Vector3())
        start.direction =
            Lerp(start.direction, start.position.Normalized(), Clamp01(sphericalDirectionAmount)).Normalized();
    return start;
}

ShapeModule::Start ShapeModule::PickPlace(float seconds, float part) const {
    const float turn = PickAlong(arcMode, arcSpeed, arcSpread, seconds, part) * arc * kDegToRad;
    const float x = std::cos(turn), y = std::sin(turn);
    // A thickness of 0.2 gives 0.8 to 1 of the radius, and 0 gives the rim alone.
    float outwards = 1 - Clamp01(radiusThickness) * RandomValue();
    switch (shapeType) {
        case Sphere:
        case Hemisphere: {
            Vector3 direction = PickDirection();
            if (shapeType == Hemisphere) direction.z = std::abs(direction.z);
            return {direction * (radius * outwards), direction};
        }
        case Cone:
        case ConeVolume: {
            // Particles nearer the axis lean less: half way out, 25 degrees become 12.5.
            float lean = angle * kDegToRad * outwards;
            Vector3 direction{x * std::sin(lean), y * std::sin(lean), std::cos(lean)};
            float along = shapeType == ConeVolume ? length * RandomValue() : 0;
            return {Vector3{x, y, 0} * (radius * outwards) + direction * along, direction};
        }
        case Circle:
            return {Vector3{x, y, 0} * (radius * outwards), {x, y, 0}};
        case Box:
        case BoxShell:
        case BoxEdge:
            return {Scale(shapeScale, PickInBox(shapeType)), kForward};
        case Edge:
            return {{radius * (2 * PickAlong(radiusMode, radiusSpeed, radiusSpread, seconds, part) - 1), 0, 0}, kUp};
        default:
            return {};
    }
}

}  // namespace engine
