#pragma once

#include "scene/blocks/PlantData.h"

namespace engine {
class Mesh;
}

namespace scene {

/// Puts one kind of grass of a map into meshes. Each blade is an upright quad that stands on the slope.
///
///     GrassSower sower(plants.detail, 0, mapSize);
///     while (engine::Mesh* mesh = sower.MakeMesh()) Show(mesh);
///
/// Its corners have a second texture coordinate, the place on the map from 0 to 1, and a third, which is 1 at the top
/// and 0 below.
class GrassSower {
public:
    static constexpr int kMostBlades = 2500;  ///< in one mesh

    /// The data outlives it. Lengths are units of the world.
    GrassSower(const TerrainDetailData& data, std::size_t layer, engine::Vector2 mapSize);

    /// The next mesh, which is the caller's; null after the last one.
    engine::Mesh* MakeMesh();

private:
    struct Corners;
    bool FindNextBlade();
    void AddBlade(Corners& corners);
    float SampleHeight(engine::Vector2 place) const;
    engine::Vector3 SampleNormal(engine::Vector2 place) const;
    /// Of the nearest sample; null without samples.
    const TerrainDetailData::Sample* SampleAt(engine::Vector2 place) const;

    const TerrainDetailData& data_;
    const DetailLayerMap* blades_;  ///< null where the layer has none
    TerrainGrassLayer look_;
    engine::Vector2 mapSize_, cellSize_;
    int resolution_;  ///< samples in a row
    std::size_t cell_ = 0;
    int sown_ = 0;  ///< blades on that cell
};

}  // namespace scene
