/*
 * Ties the life of a map's grass, triggers, touchable items and area effects together. The first
 * three are members, while the area effects belong to a shared manager that is told when the map
 * begins and ends.
 */
#include "scene/ground/MapGround.h"

#include "core/service/QualityLevel.h"
#include "scene/ground/TerrainAreaEffectManager.h"

namespace scene {

MapGround::MapGround(const MapInfo& map, const SceneDataFile3D& file, MapThings& things)
    : grass_(*file.plants, {static_cast<float>(map.width), static_cast<float>(map.height)}),
      triggers_(file, things),
      items_(*file.items) {
    // Sets the grass's visibility for the current quality before the first Tick.
    OnQualityLevelChanged();
    if (TerrainAreaEffectManager* areas = TerrainAreaEffectManager::Instance) areas->BeginMap(map, *file.areas);
}

MapGround::~MapGround() {
    // The manager can be gone already when the map ends.
    if (TerrainAreaEffectManager* areas = TerrainAreaEffectManager::Instance) areas->EndMap();
}

void MapGround::Tick(engine::Vector3 focus) {
    grass_.Update(focus.x, focus.z);
    triggers_.Update(focus.x, focus.z);
}

void MapGround::OnQualityLevelChanged() {
    grass_.SetVisible(core::QualityLevel::QLevel() > core::QualityLevel::eLowQuality);
}

}  // namespace scene
