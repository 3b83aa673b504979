/*
 * Derives two answers about the ground from the scene's own height, walkability and line checks.
 */
#include "core/questions/SceneProxy.h"

#include "core/math/MathEx.h"

namespace core {

bool SceneProxy::IsAreaFree(float x, float z, float radius) const {
    if (!IsWalkable(x, z)) return false;
    engine::Vector3 blocked;
    // Probes eight directions, from 0 to 315 degrees; the first blocked one settles it.
    for (int degrees = 0; degrees < 360; degrees += 45) {
        const engine::Vector3 edge = MathEx::YawToDirection(static_cast<float>(degrees)) * radius;
        if (!ProbeLine(x, z, x + edge.x, z + edge.z, blocked)) return false;
    }
    return true;
}

engine::Vector3 SceneProxy::GetGroundNormal(float x, float z) const {
    const auto height = [&](float dx, float dz) { return GetHeight(WorldType::eTrueWorld, x + dx, z + dz); };
    // Height differences over a distance of 1: ground that rises by 0.5 along x gives x = -0.5, so
    // the normal leans downhill.
    return engine::Vector3{height(-0.5f, 0) - height(0.5f, 0), 1, height(0, -0.5f) - height(0, 0.5f)}.Normalized();
}

}  // namespace core
