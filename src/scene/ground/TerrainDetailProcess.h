#pragma once

#include <optional>
#include <vector>

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Node.h"
#include "resource/items/LoadedAsset.h"
#include "resource/stored/Steps.h"
#include "scene/blocks/PlantData.h"

namespace scene {

/// The grass of an open map. It sways in the wind, and shows around the player only.
///
/// It grows once its textures are there, a few meshes in each frame; what can't be loaded is left out. Nothing of it
/// is left when it ends. Main thread only.
class TerrainDetailProcess {
public:
    /// The data outlives it. The size is the map's, in units of the world.
    TerrainDetailProcess(const PlantData& plants, engine::Vector2 mapSize);
    ~TerrainDetailProcess();
    TerrainDetailProcess(const TerrainDetailProcess&) = delete;
    TerrainDetailProcess& operator=(const TerrainDetailProcess&) = delete;

    /// Once a frame, with the player's place.
    void Update(float x, float z);
    /// All of it has grown, or there is none.
    bool IsReady() const { return !work_; }
    void SetVisible(bool visible) { root_->SetActive(visible); }

private:
    bool HasTextures() const;
    resource::Steps Grow();
    engine::Material& MakeMaterial(std::size_t layer);

    const TerrainDetailData& data_;
    const engine::Vector2 mapSize_;
    engine::Handle<engine::Node> root_;
    /// One for each layer, then that with the baked light.
    std::vector<resource::LoadedAsset<engine::Texture>> textures_;
    std::vector<engine::Handle<engine::Material>> materials_;
    std::vector<engine::Handle<engine::Mesh>> meshes_;
    std::optional<resource::Steps> work_;  ///< what is left of it
};

}  // namespace scene
