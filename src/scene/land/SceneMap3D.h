#pragma once

#include "scene/ground/MapGround.h"
#include "scene/land/MapPicture.h"
#include "scene/maps/SceneMap.h"
#include "scene/things/MapThings.h"

namespace scene {

/// What stands on a 3D map, put together from its package.
class SceneMap3D : public SceneMap {
public:
    SceneMap3D(std::shared_ptr<const MapInfo> map, const SceneDataFile3D& file);

    void Tick(engine::Vector3 focus, float deltaTime) override;
    void OnQualityLevelChanged() override { ground_.OnQualityLevelChanged(); }
    /// Games of type 3 have ground that rises and falls, where the package says how.
    float GetHeight(float x, float z) const override;
    std::vector<engine::Handle<engine::Node>> GetSceneObjects() const override { return stands_.GetSceneObjects(); }
    MapThings& Things() { return stands_; }

private:
    const SceneDataFile3D& file_;
    MapPicture picture_;
    MapThings stands_;
    MapGround ground_;
};

}  // namespace scene
