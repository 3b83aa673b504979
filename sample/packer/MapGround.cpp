/*
 * Keeps a map's ground as one colour key per cell and turns it into blocked cells, terrain and
 * road point tables. LoadPicture sets the size of the grid and clears the walls, so it goes before
 * AddWall and whatever else looks up cells. AddKind may come before or after it, but a colour
 * needs its kind by the time KindOf meets it. Cells are counted row by row, as row * columns_ +
 * column, in colors_, walls_ and the tables alike. Fill comes last and puts all of it into the
 * scene file.
 */
#include "packer/MapGround.h"

#include <algorithm>
#include <cstdio>
#include <deque>

#include "engine/graphics/Picture.h"
#include "engine/log/Error.h"
#include "packer/Names.h"
#include "scene/blocks/GroundBlocks.h"

namespace sample {

using engine::DataError;
using engine::Vector2;

namespace {

// Alpha is left out, so colours that differ only in it are the same key.
std::uint32_t ToKey(engine::Color32 color) {
    return static_cast<std::uint32_t>(color.r << 16 | color.g << 8 | color.b);
}

std::string ToHex(std::uint32_t key) {
    // Room for "#", six digits and the closing zero, which is enough as keys from ToKey stay
    // within 24 bits.
    char text[8];
    std::snprintf(text, sizeof text, "#%06x", key);
    return text;
}

}  // namespace

scene::TerrainTypeId ReadTerrainType(const std::string& name) {
    // The place in this list becomes the enum's value, "grass" being 1, so the order has to follow
    // scene::TerrainTypeId.
    constexpr const char* kNames[] = {"none", "grass", "dirt",   "stone", "metal", "wood",
                                      "snow", "sand",  "carpet", "water", "leaf"};
    const auto found = std::ranges::find(kNames, name);
    if (found == std::end(kNames))
        throw DataError("there is no ground " + name + Only({std::begin(kNames), std::end(kNames)}));
    return static_cast<scene::TerrainTypeId>(found - kNames);
}

void MapGround::LoadPicture(const Sources& sources, const std::string& file) {
    engine::Picture::Pixels pixels;
    if (!engine::Picture::Decode(sources.Read(file), pixels)) throw DataError(file + kNoPicture);
    // Parts of a cell are dropped: a width of 100 with cells of 0.5 makes 200 columns. The picture
    // must match exactly, since its pixels are later found by cell number alone.
    columns_ = static_cast<int>(static_cast<float>(map_.width) / map_.cellWidth);
    rows_ = static_cast<int>(static_cast<float>(map_.height) / map_.cellDepth);
    if (pixels.width != columns_ || pixels.height != rows_)
        throw DataError(file + " is " + std::to_string(pixels.width) + " x " + std::to_string(pixels.height) +
                        " pixels large, and the map's grid " + std::to_string(columns_) + " x " +
                        std::to_string(rows_));
    file_ = file;
    colors_.clear();
    for (engine::Color32 color : pixels.colors) colors_.push_back(ToKey(color));
    walls_.assign(colors_.size(), false);
}

void MapGround::AddKind(Line& line) {
    // Braces evaluate from left to right, which matters here: Name has to use up the kind's name
    // before Is looks for "wall" behind it.
    const Kind kind{ReadTerrainType(line.Name()), line.Is("wall"), line.Number<int>("area", 0)};
    if (kind.area < 0 || kind.area > 127) throw DataError("areas have numbers up to 127");
    if (!kinds_.emplace(ToKey(engine::Color32(ReadColor(line.Word()))), kind).second)
        throw DataError("there is another " + line.Word() + " above");
}

int MapGround::AreaCount() const {
    int highest = 0;
    for (const auto& [color, kind] : kinds_) highest = std::max(highest, kind.area);
    // Area 0 counts as well once there are others: a highest area of 2 gives 3.
    return highest == 0 ? 0 : highest + 1;
}

int MapGround::ColumnOf(float x) const {
    // Places beyond the edge fall into the outermost cell. With cells 0.5 wide, an x of 3.2 is in
    // column 6 and an x of -1 in column 0.
    return std::clamp(static_cast<int>(x / map_.cellWidth), 0, columns_ - 1);
}
int MapGround::RowOf(float z) const {
    return std::clamp(static_cast<int>(z / map_.cellDepth), 0, rows_ - 1);
}

const MapGround::Kind& MapGround::KindOf(int column, int row) const {
    if (colors_.empty()) throw DataError("the ground comes first");
    const std::uint32_t color = colors_[static_cast<std::size_t>(row * columns_ + column)];
    const auto kind = kinds_.find(color);
    // The message counts the row from above, as picture editors do: in a grid of 200 rows, row 0
    // is pixel row 199.
    if (kind == kinds_.end())
        throw DataError("nobody says what " + ToHex(color) + " stands for, which " + file_ + " has at pixel " +
                        std::to_string(column) + ", " + std::to_string(rows_ - 1 - row));
    return kind->second;
}

const MapGround::Kind& MapGround::At(Vector2 place) const {
    return KindOf(ColumnOf(place.x), RowOf(place.y));
}

void MapGround::AddWall(Vector2 place, float radius) {
    const auto wallAt = [&](int column, int row) {
        walls_.at(static_cast<std::size_t>(row * columns_ + column)) = true;
    };
    wallAt(ColumnOf(place.x), RowOf(place.y));  // however small it is
    // Goes through the square around the circle and keeps the cells whose middles are nearer than
    // the radius. With cells of 1, a radius of 1 around 2, 2 closes the four cells whose middles
    // are at 1.5 and 2.5.
    for (int row = RowOf(place.y - radius); row <= RowOf(place.y + radius); ++row) {
        for (int column = ColumnOf(place.x - radius); column <= ColumnOf(place.x + radius); ++column) {
            const Vector2 middle{(static_cast<float>(column) + 0.5f) * map_.cellWidth,
                                 (static_cast<float>(row) + 0.5f) * map_.cellDepth};
            if (engine::Distance(middle, place) < radius) wallAt(column, row);
        }
    }
}

std::vector<scene::DynamicBlockRecord::Run> MapGround::CellsBetween(Vector2 from, Vector2 to) const {
    std::vector<scene::DynamicBlockRecord::Run> runs;
    // The braces matter: std::minmax of a list returns values, while the form with two arguments
    // would return references to results that are gone after this line.
    const auto [bottom, top] = std::minmax({RowOf(from.y), RowOf(to.y)});
    const auto [left, right] = std::minmax({ColumnOf(from.x), ColumnOf(to.x)});
    // Each run ends with its last cell, not one behind it: columns 2 to 4 of row 1 in a grid 10
    // wide are 12 to 14.
    for (int row = bottom; row <= top; ++row) runs.push_back({row * columns_ + left, row * columns_ + right});
    return runs;
}

void MapGround::Fill(scene::SceneDataFile& file) const {
    for (int row = 0; row < rows_; ++row)
        for (int column = 0; column < columns_; ++column)
            file.blocked->SetBlocked(
                column, row, KindOf(column, row).isWall || walls_[static_cast<std::size_t>(row * columns_ + column)]);

    // Terrain has one entry per unit of the map and not per cell, so the middle of each unit
    // decides: with cells of 0.5, unit 3 takes column 7.
    for (int z = 0; z < map_.height; ++z) {
        for (int x = 0; x < map_.width; ++x) {
            const Kind& kind = At({static_cast<float>(x) + 0.5f, static_cast<float>(z) + 0.5f});
            file.terrain->SetTerrainType(x, z, kind.type);
            file.terrain->SetTerrainAreaIndex(x, z, kind.area);
        }
    }
    // Has to follow the first loop, as it reads the blocked cells written there.
    FillRoadPoints(file);
}

void MapGround::FillRoadPoints(scene::SceneDataFile& file) const {
    const std::vector<scene::RoadPoint>& points = file.roads->points;
    file.roadPointOfCell->hasTable = !points.empty();
    if (points.empty()) return;
    // A search in breadth from all points at once: each cell goes to the point whose wave arrives
    // first, in steps to the four sides, and on a tie to the one queued earlier. Cells that no
    // wave reaches keep kNone.
    std::vector<int> owners(colors_.size(), scene::BlockLevelMap::kNone);
    std::deque<int> next;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const int cell = RowOf(points[i].place.y) * columns_ + ColumnOf(points[i].place.x);
        // Of several points in one cell, the first keeps it.
        if (owners[static_cast<std::size_t>(cell)] != scene::BlockLevelMap::kNone) continue;
        owners[static_cast<std::size_t>(cell)] = static_cast<int>(i);
        next.push_back(cell);
    }
    for (; !next.empty(); next.pop_front()) {
        const int x = next.front() % columns_, z = next.front() / columns_;
        for (const auto& [nextX, nextZ] : {std::pair(x - 1, z), {x + 1, z}, {x, z - 1}, {x, z + 1}}) {
            const int cell = scene::CellIndex(nextX, nextZ, columns_, rows_);
            if (cell < 0 || file.blocked->IsBlocked(nextX, nextZ)) continue;
            if (owners[static_cast<std::size_t>(cell)] != scene::BlockLevelMap::kNone) continue;
            owners[static_cast<std::size_t>(cell)] = owners[static_cast<std::size_t>(next.front())];
            next.push_back(cell);
        }
    }
    std::vector<scene::BlockLevelMap::Run> runs;
    for (int cell = 0; cell < static_cast<int>(owners.size()); ++cell) {
        const int owner = owners[static_cast<std::size_t>(cell)];
        // Neighbouring cells with the same owner share a run, even across the end of a row. Here
        // the end is one behind the last cell: owners 0, 0, 1 give cells 0 to 2 for point 0 and 2
        // to 3 for point 1.
        if (runs.empty() || runs.back().level != owner) runs.push_back({owner, cell, cell});
        runs.back().end = cell + 1;
    }
    file.roadPointOfCell->table.BuildFromRuns(runs);
}

}  // namespace sample
