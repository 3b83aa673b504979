/*
 * Joins a 3D map's picture, things and ground, built from one package file that has to outlive
 * them. Tick moves things and ground on and gathers their progress.
 */
#include "scene/land/SceneMap3D.h"

#include "core/config/GameConfig.h"
#include "core/math/MathUtil.h"

namespace scene {

// The ground is given stands_, which is therefore declared, and so built, before it.
SceneMap3D::SceneMap3D(std::shared_ptr<const MapInfo> map, const SceneDataFile3D& file)
    : SceneMap(map), file_(file), picture_(*map, file), stands_(map, file), ground_(*map, file, stands_) {}

void SceneMap3D::Tick(engine::Vector3 focus, float) {
    stands_.Tick();
    ground_.Tick(focus);
    const MapThings::Count things = stands_.CountThings(), steps = stands_.CountSteps();
    things_ = {things.loaded, things.total};
    // The ground counts as one more step: 3 of 5 with the ground ready makes 4 of 6.
    steps_ = {steps.loaded + ground_.IsReady(), steps.total + 1};
}

float SceneMap3D::GetHeight(float x, float z) const {
    const HeightsData& ground = *file_.heights;
    if (core::GameConfig::GameType() != core::eTerrainGame3D || ground.heights.empty())
        return SceneMap::GetHeight(x, z);
    // Ground below 0 counts as 0.
    return std::max(0.0f, core::MathUtil::SampleGrid(x, z, ground.width, ground.height, ground.heights));
}

}  // namespace scene
