#pragma once

#include "scene/ground/EventTriggerProcess.h"
#include "scene/ground/InteractivePicker.h"
#include "scene/ground/TerrainDetailProcess.h"

namespace scene {

/// What belongs to the ground of an open 3D map: grass, fog on its closed areas, places where things happen, and items
/// that can be tapped.
///
///     MapGround ground_;                 // in the map, after its things: MapGround(info, file, things_)
///     ground_.Tick(focus);               // once a frame
///
/// Nothing of it is left when it ends. Main thread only.
class MapGround {
public:
    /// All of them outlive it.
    MapGround(const MapInfo& map, const SceneDataFile3D& file, MapThings& things);
    ~MapGround();
    MapGround(const MapGround&) = delete;
    MapGround& operator=(const MapGround&) = delete;

    void Tick(engine::Vector3 focus);
    /// The lowest quality has no grass.
    void OnQualityLevelChanged();
    /// Its grass has grown.
    bool IsReady() const { return grass_.IsReady(); }

private:
    TerrainDetailProcess grass_;
    EventTriggerProcess triggers_;
    InteractivePicker items_;
};

}  // namespace scene
