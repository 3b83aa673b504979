#pragma once

#include <array>
#include <cstdint>

#include "render/depth/MapMask.h"
#include "resource/items/LoadedAsset.h"

namespace scene {

class TerrainTypeData;

/// Which areas of a map are open, a bit for each.
struct TerrainAreaStates {
    static constexpr int kAreas = 128;
    std::array<std::uint32_t, 4> words{~0u, ~0u, ~0u, ~0u};

    /// True for an area that there can't be.
    bool IsOpen(int area) const;
    void Set(int area, bool isOpen);
    bool operator==(const TerrainAreaStates&) const = default;
};

/// The textures of the fog on a map's closed areas, and the mask that says where it lies.
class TerrainAreaData {
public:
    /// Asks for the textures. Where one is missing, which is logged, they never are all there.
    TerrainAreaData();
    ~TerrainAreaData();
    TerrainAreaData(const TerrainAreaData&) = delete;
    TerrainAreaData& operator=(const TerrainAreaData&) = delete;

    bool AllTexLoaded() const;
    render::MapAreas::Textures GetTextures() const;
    /// For the ground as it is now. The mask also marks an area whose fog vanishes; 0 for none.
    void BuildMask(const TerrainTypeData& ground, const TerrainAreaStates& states, int vanishing);

private:
    resource::LoadedAsset<engine::Texture> noise_, cloud_, terrain_;
    engine::Handle<engine::Texture2D> mask_;
};

}  // namespace scene
