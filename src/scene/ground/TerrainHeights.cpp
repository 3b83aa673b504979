/*
 * Answers two questions about hilly ground: where a ray from the screen meets it, and how high it
 * is at a point. For the first, a pyramid of boxes is searched from a single cell down to the
 * columns, passing over boxes that the ray misses. For the second, a ray falls straight down on
 * two triangles between four stored heights.
 */
#include "scene/ground/TerrainHeights.h"

#include <algorithm>
#include <cmath>

#include "engine/log/Log.h"
#include "engine/strings/Convert.h"
#include "object/model/SceneObjectUtil.h"
#include "render/picking/Intersections.h"
#include "scene/blocks/GroundBlocks.h"

namespace scene {

using engine::Vector3;

// ---- The ground under a point of the screen ----

TerrainBoxTree::TerrainBoxTree(const HeightsData& ground) {
    if (ground.heights.empty()) return;
    levels_.push_back({ground.width, ground.height, ground.heights});
    // Halves each side, rounded up, until one cell is left: 5 by 3 becomes 3 by 2, 2 by 1, 1 by 1.
    // The heights have to fill width times height, or this would stop at the wrong size.
    while (levels_.back().heights.size() > 1) {
        const Level& below = levels_.back();
        Level level{(below.width + 1) / 2, (below.height + 1) / 2, {}};
        level.heights.resize(static_cast<std::size_t>(level.width * level.height));
        for (int i = 0; i < below.width * below.height; ++i) {
            // In a width of 5, cell 13 is column 3 of row 2 and goes to x 1, z 1, which is cell 4
            // of the level above. Heights below 0 count as 0 there.
            const int x = i % below.width / 2, z = i / below.width / 2;
            float& highest = level.heights[static_cast<std::size_t>(x + z * level.width)];
            highest = std::max(highest, below.heights[static_cast<std::size_t>(i)]);
        }
        levels_.push_back(std::move(level));
    }
}

bool TerrainBoxTree::PickGround(Vector3 screen, Vector3& ground) const {
    const engine::Ray ray = object::SceneObjectUtil::ScreenPointToRay(screen, core::WorldType::eTrueWorld);
    const float distance = Enter(ray);
    ground = distance < 0 ? Vector3() : ray.GetPoint(distance);
    return distance >= 0;
}

float TerrainBoxTree::Enter(const engine::Ray& ray) const {
    return levels_.empty() ? -1 : Enter(ray, levels_.size() - 1, 0, 0);
}

float TerrainBoxTree::Enter(const engine::Ray& ray, std::size_t level, int x, int z) const {
    constexpr float kFarthest = 1024;
    const Level& cells = levels_[level];
    // Where a side is odd, the last cell has children beyond the border.
    if (x >= cells.width || z >= cells.height) return -1;
    // A cell of level 3 is 8 wide, so half is 4, and x 1 has its middle at 12 and reaches from 8
    // to 16.
    const float half = std::ldexp(0.5f, static_cast<int>(level));
    const float height = std::max(cells.heights[static_cast<std::size_t>(x + z * cells.width)], 0.0f);
    const engine::Bounds box{
        {(static_cast<float>(x) * 2 + 1) * half, height / 2, (static_cast<float>(z) * 2 + 1) * half},
        {half, height / 2, half}};
    const float distance = render::RayBoxUtil::IntersectBox(ray, box.center, box.extents, kFarthest);
    // A ray that starts inside the box may still meet a column in it, so a negative distance alone
    // doesn't rule it out.
    if (level == 0 || (distance < 0 && !box.Contains(ray.origin))) return distance;
    float nearest = -1;
    // The children aren't in the order of the ray, so all four are asked and the nearest wins.
    for (int i = 0; i < 4; ++i) {
        const float child = Enter(ray, level - 1, 2 * x + i % 2, 2 * z + i / 2);
        if (child >= 0 && (nearest < 0 || child < nearest)) nearest = child;
    }
    return nearest;
}

// ---- Heights in between ----

float TerrainHeightSampler::At(int column, int row) const {
    const auto index = static_cast<std::size_t>(column + row * size_);
    // A column past the end has to be caught by itself, since its index would land in the next
    // row.
    return column < 0 || row < 0 || column >= size_ || index >= heights_.size() ? defaultHeight_ : heights_[index];
}

std::optional<TerrainHeightSampler::Ground> TerrainHeightSampler::Find(float x, float z) const {
    constexpr float kAbove = 128;
    const int column = static_cast<int>(x), row = static_cast<int>(z);
    const auto corner = [&](int right, int up) {
        // Heights are stored one step off: the corner at 3, 5 takes column 2 of row 4.
        return Vector3{static_cast<float>(column + right), At(column + right - 1, row + up - 1),
                       static_cast<float>(row + up)};
    };
    const Vector3 first = corner(0, 0), last = corner(1, 1);
    for (const Vector3 between : {corner(1, 0), corner(0, 1)}) {
        const float distance = render::RayTriangleUtil::Intersect({{x, kAbove, z}, {0, -1, 0}}, first, between, last);
        const Vector3 normal = engine::Cross(between - first, last - first);
        // A distance of 125.5 means a height of 2.5; ground must lie below 128 to be hit. The two
        // triangles turn opposite ways, so one normal points down and is flipped.
        if (distance > 0) return Ground{kAbove - distance, normal.y < 0 ? -normal : normal};
    }
    return std::nullopt;
}

float TerrainHeightSampler::GetHeight(float x, float z) const {
    if (const auto ground = Find(x, z)) return ground->height;
    engine::Log::Error("地形高kq度拾取错误 请kq联系引擎部 参数坐标" + engine::ToText(x) + " " + engine::ToText(z));
    return defaultHeight_;
}

Vector3 TerrainHeightSampler::GetNormal(float x, float z) const {
    if (const auto ground = Find(x, z)) return ground->normal;
    engine::Log::Error("地形高度kq拾取错误 请联系kq引擎部 参数坐标" + engine::ToText(x) + " " + engine::ToText(z));
    return engine::kUp;
}

}  // namespace scene
