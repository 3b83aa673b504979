#pragma once

#include "engine/motion/Curve.h"

/// Points between keys and on curves, by a part from 0 to 1.
namespace core::AnimCurveMath {

using engine::Hermite;
inline constexpr auto& Evaluate = Hermite;

constexpr float QuadBezier(float p0, float p1, float p2, float part) {
    const float rest = 1 - part;
    return rest * rest * p0 + 2 * part * rest * p1 + part * part * p2;
}

}  // namespace core::AnimCurveMath
