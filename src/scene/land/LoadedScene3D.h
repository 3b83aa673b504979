#pragma once

#include <optional>

#include "engine/graphics/Texture.h"
#include "resource/items/LoadedAsset.h"
#include "scene/maps/LoadedScene.h"

namespace scene {

class SceneDataFile3D;

/// A map in 3D.
class LoadedScene3D : public LoadedScene {
public:
    /// Where the ray from the camera meets the ground's plane; false for the sky.
    bool RayMap(float screenX, float screenY, engine::Vector3& point) const override;
    int GetTerrainAreaCount() const override;
    engine::Handle<engine::Texture> GetHeightMapTexture() override;
    void ApplySceneLight(object::DisplayObject& figure, bool isOn) const override;

protected:
    std::shared_ptr<SceneDataFile> MakeFile(const MapInfo& map) const override;
    std::unique_ptr<SceneMap> Open(std::shared_ptr<const MapInfo> map, const SceneDataFile& file) override;

private:
    const SceneDataFile3D* file_ = nullptr;                            ///< the base's; null until the map is loaded
    std::optional<resource::LoadedAsset<engine::Texture>> heightMap_;  ///< once somebody has asked for it
};

}  // namespace scene
