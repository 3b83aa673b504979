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
            return gradientMax.Evaluate(random);
        default:
            return colorMax;
    }
}

ShapeModule::Start ShapeModule::Pick() const {
    if (!enabled) return {};
    float turn = RandomValue() * arc * kDegToRad, x = std::cos(turn), y = std::sin(turn);
    float outwards = 1 - Clamp01(radiusThickness) * RandomValue();
    switch (shapeType) {
        case Sphere:
        case Hemisphere: {
            float z = shapeType == Sphere ? 1 - 2 * RandomValue() : RandomValue();
            float around = 2 * kPi * RandomValue(), side = std::sqrt(1 - z * z);
            Vector3 direction{side * std::cos(around), side * std::sin(around), z};
            return {direction * (radius * outwards), direction};
        }
        case Cone:
        case ConeVolume: {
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
            return {Scale(shapeScale, {RandomValue() - 0.5f, RandomValue() - 0.5f, RandomValue() - 0.5f}), kForward};
        case Edge:
            return {{radius * (2 * RandomValue() - 1), 0, 0}, kUp};
        default:
            return {};
    }
}

}  // namespace engine
