#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/maths/Geometry.h"

namespace scene {

class HeightsData;

/// Finds the ground of a hilly map under a point of the screen. Each height is a column as wide as a unit of the world.
class TerrainBoxTree {
public:
    explicit TerrainBoxTree(const HeightsData& ground);

    /// By the main camera. Gives zero where it sees no ground.
    bool PickGround(engine::Vector3 screen, engine::Vector3& ground) const;
    /// -1 for a miss.
    float Enter(const engine::Ray& ray) const;

private:
    /// Each cell is as high as the highest of the four below it.
    struct Level {
        int width, height;
        std::vector<float> heights;
    };
    float Enter(const engine::Ray& ray, std::size_t level, int x, int z) const;

    std::vector<Level> levels_;  ///< from the columns to a single cell
};

/// Ground between heights that stand in rows of equal length.
class TerrainHeightSampler {
public:
    /// Outside there is the default height.
    TerrainHeightSampler(int size, float defaultHeight, std::span<const float> heights)
        : size_(size), defaultHeight_(defaultHeight), heights_(heights.begin(), heights.end()) {}

    float GetHeight(float x, float z) const;
    /// Points up, and has any length.
    engine::Vector3 GetNormal(float x, float z) const;

private:
    struct Ground {
        float height;
        engine::Vector3 normal;
    };
    std::optional<Ground> Find(float x, float z) const;
    float At(int column, int row) const;

    int size_;
    float defaultHeight_;
    std::vector<float> heights_;
};

}  // namespace scene
