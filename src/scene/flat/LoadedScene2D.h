#pragma once

#include "scene/maps/LoadedScene.h"

namespace scene {

class SceneConfig2D;
class SceneLayerRoots;

/// A flat map, which one sees from straight ahead. Places on it are x and y.
///
/// What the picture follows stays so far inside that one never sees beyond the map's edge; on a map that is narrower
/// than the view, it stays in the middle.
class LoadedScene2D : public LoadedScene {
public:
    void SetFocus(engine::Vector3 focus) override;
    void ClampFocus(float x, float y, engine::Vector3& focus) const override;
    bool RayMap(float screenX, float screenY, engine::Vector3& point) const override;

    /// Whether somebody who stands there is seen through what is before him. x and y are numbers of the map's cells.
    bool GetTransparency(float x, float y) const;
    void SetTransparency(float x, float y, bool isTransparent);
    /// Null until the map is loaded.
    SceneLayerRoots* Layer() const;

protected:
    std::shared_ptr<SceneDataFile> MakeFile(const MapInfo& map) const override;
    std::unique_ptr<SceneMap> Open(std::shared_ptr<const MapInfo> map, const SceneDataFile& file) override;

private:
    const SceneConfig2D* file_ = nullptr;  ///< the base's; null until the map is loaded
};

}  // namespace scene
