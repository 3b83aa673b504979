/*
 * Turns the blade counts of one grass layer into meshes of limited size. FindNextBlade walks
 * through the cells and remembers its place between calls, so each MakeMesh goes on where the last
 * one stopped. AddBlade places a quad in the current cell, using the height and normal samples of
 * the terrain, and appends its corners to lists that become the mesh at the end.
 */
#include "scene/ground/GrassSower.h"

#include <algorithm>
#include <cmath>

#include "core/math/MathEx.h"
#include "engine/graphics/Mesh.h"
#include "engine/log/Log.h"

namespace scene {

using core::MathEx::RandomRange;
using engine::Vector2;
using engine::Vector3;

// The lists grow together: each blade adds four entries to every one of them, but six to
// triangles.
struct GrassSower::Corners {
    std::vector<Vector3> positions;
    std::vector<Vector2> uv, onMap, sway;
    std::vector<engine::Color> colors;
    std::vector<int> triangles;
};

GrassSower::GrassSower(const TerrainDetailData& data, std::size_t layer, Vector2 mapSize)
    : data_(data),
      blades_(layer < data.maps.size() && !data.maps[layer].blades.empty() ? &data.maps[layer] : nullptr),
      look_(data.terrain.layers.at(layer)),
      mapSize_(mapSize),
      resolution_(static_cast<int>(std::sqrt(static_cast<double>(data.samples.size())))) {
    if (resolution_ == 0)
        engine::Log::Warning("Grass level and vertice data is empty! please check data!");  // it stands on flat ground
    // Rows are counted along x and columns along the map's other side. A map 100 wide with 50 rows
    // has cells 2 wide.
    if (blades_)
        cellSize_ = {mapSize.x / static_cast<float>(blades_->rows), mapSize.y / static_cast<float>(blades_->columns)};
}

engine::Mesh* GrassSower::MakeMesh() {
    Corners corners;
    // The limit is tested first. The other way round, FindNextBlade would count a blade that never
    // gets placed, and one would be missing at each full mesh.
    for (int i = 0; i < kMostBlades && FindNextBlade(); ++i) AddBlade(corners);
    if (corners.positions.empty()) return nullptr;
    auto* mesh = engine::Create<engine::Mesh>();
    mesh->SetVertices(corners.positions);
    mesh->SetTriangles(corners.triangles);
    mesh->SetUV(0, corners.uv);
    mesh->SetUV(1, corners.onMap);
    mesh->SetUV(2, corners.sway);
    mesh->SetColors(corners.colors);
    mesh->Upload(true);
    return mesh;
}

bool GrassSower::FindNextBlade() {
    while (blades_ && cell_ < blades_->blades.size()) {
        // With counts of 2, 0 and 1 this succeeds twice on cell 0, passes over cell 1 and succeeds
        // once on cell 2. The count also rises on the failing test, which is why it is reset
        // before the next cell.
        if (sown_++ < blades_->blades[cell_]) return true;
        sown_ = 0;
        ++cell_;
    }
    return false;
}

void GrassSower::AddBlade(Corners& corners) {
    const auto columns = static_cast<std::size_t>(blades_->columns);
    // Cells are stored row by row. With 5 columns, cell 13 is row 2 and column 3, so its corner is
    // 2 cells along x and 3 along the other side.
    const Vector2 corner{static_cast<float>(cell_ / columns) * cellSize_.x,
                         static_cast<float>(cell_ % columns) * cellSize_.y};
    const Vector2 place =
        corner +
        (data_.isCentered ? cellSize_ * 0.5f : Vector2{RandomRange(0, cellSize_.x), RandomRange(0, cellSize_.y)});
    const float width = look_.GetWidth(), height = look_.GetHeight();
    const Vector2 side =
        (data_.facesAnywhere ? Vector2{RandomRange(-1, 1), RandomRange(-1, 1)} : data_.direction).Normalized() *
        (width / 2);

    // Its lower edge lies along the slope.
    const auto onGround = [this](Vector2 at) { return Vector3{at.x, SampleHeight(at), at.y}; };
    // The height is taken at the cell's corner, so all blades of a cell start at the same height
    // wherever they stand in it.
    const Vector3 foot{place.x, SampleHeight(corner), place.y};
    // Normalizing after the heights are in keeps the lower edge at full width on a steep slope,
    // where it would otherwise get longer.
    const Vector3 half = (onGround(place + side) - onGround(place - side)).Normalized() * (width / 2);
    const Vector3 left = foot - half, right = foot + half;
    // The samples' normals point down into the ground, so subtracting one lifts the upper corners.
    // The order is upper left, upper right, lower right, lower left, and the triangles, texture
    // coordinates and sway below depend on it.
    const Vector3 blade[] = {left - SampleNormal({left.x, left.z}) * height,
                             right - SampleNormal({right.x, right.z}) * height, right, left};

    const int first = static_cast<int>(corners.positions.size());
    // For the third blade first is 8, which gives the triangles 8, 9, 10 and 8, 10, 11.
    for (int index : {0, 1, 2, 0, 2, 3}) corners.triangles.push_back(first + index);
    constexpr Vector2 kUv[] = {{1, 1}, {0, 1}, {0, 0}, {1, 0}};
    corners.uv.insert(corners.uv.end(), std::begin(kUv), std::end(kUv));
    corners.colors.insert(corners.colors.end(), 4, look_.GetColor());
    for (int i = 0; i < 4; ++i) {
        corners.positions.push_back(blade[i]);
        corners.onMap.push_back({blade[i].x / mapSize_.x, blade[i].z / mapSize_.y});
        corners.sway.push_back({i < 2 ? 1.0f : 0.0f, 0});
    }
}

const TerrainDetailData::Sample* GrassSower::SampleAt(Vector2 place) const {
    if (resolution_ == 0) return nullptr;
    // Samples lie one unit apart and fractions are cut off. Blades can reach over the map's edge,
    // so with 256 in a row 300 becomes 255 and -3 becomes 0.
    const auto number = [this](float value) { return std::clamp(static_cast<int>(value), 0, resolution_ - 1); };
    return &data_.samples[static_cast<std::size_t>(number(place.x) + number(place.y) * resolution_)];
}

float GrassSower::SampleHeight(Vector2 place) const {
    const TerrainDetailData::Sample* sample = SampleAt(place);
    return (sample ? sample->height : 0) + data_.baseHeight;
}

Vector3 GrassSower::SampleNormal(Vector2 place) const {
    const TerrainDetailData::Sample* sample = SampleAt(place);
    // Without samples this is straight down, so blades stand upright.
    return sample ? sample->normal : Vector3{0, -1, 0};
}

}  // namespace scene
