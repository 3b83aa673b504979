// uses: scene/paths
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <queue>
#include <random>
#include <string>
#include <vector>

#include "Allocations.h"
#include "scene/paths/AStarSearch.h"

namespace {

using scene::GridCell;
using scene::PathGrid;

// Compares the path search of the scene with a plain exact A* on four large generated maps. Maps
// builds them once with twenty ways each, whose ends are known to be joined. FindWays and
// FindByTextbook look for the same ways, and FindWays also tells how much longer its paths are
// than the shortest. The other works time a flood fill, searches for a goal that can't be reached,
// and blocking and freeing cells. Each work is registered for each map at the end.
constexpr int kSize = 1024;
constexpr std::uint8_t kFree = 0;

/// Maps of the kinds that research compares path finders on.
struct Map {
    std::string name;
    // A map starts as solid wall, and the builders cut free cells out of it.
    std::vector<std::uint8_t> cells = std::vector<std::uint8_t>(kSize * kSize, PathGrid::kWall);
    std::vector<std::pair<GridCell, GridCell>> ways{};  ///< between cells that are joined

    // Cells lie row by row, so x 3, z 2 is 2,051. Nothing checks the range, and an x of 1,024
    // would land in the next row.
    std::uint8_t& At(int x, int z) { return cells[z * kSize + x]; }
    // What reaches past the far edges is cut off, but x and z themselves mustn't be negative.
    void Fill(int x, int z, int width, int depth, std::uint8_t value) {
        for (int row = z; row < std::min(z + depth, kSize); ++row)
            for (int column = x; column < std::min(x + width, kSize); ++column) At(column, row) = value;
    }
};

using Random = std::mt19937;
// Gives 0 to end - 1, so end has to be above 0.
int Below(Random& random, int end) {
    return static_cast<int>(random() % static_cast<unsigned>(end));
}

/// Blocks of houses with yards, between streets.
void BuildCity(Map& map, Random& random) {
    map.Fill(0, 0, kSize, kSize, kFree);
    for (int z = 6; z < kSize; z += 32) {
        for (int x = 6; x < kSize; x += 32) {
            // A house is 14 to 25 cells wide and the next begins 32 further on, so a street has at
            // least 7.
            map.Fill(x, z, 14 + Below(random, 12), 14 + Below(random, 12), PathGrid::kWall);
            // The yard takes cells 4 to 9 of the house, which leaves at least 4 cells of wall even
            // around the smallest.
            map.Fill(x + 4, z + 4, 6, 6, kFree);
            // Half the houses get a passage two cells wide. It runs from the street through rows 0
            // to 5, and so into the yard, which starts at row 4.
            if (Below(random, 2)) map.Fill(x + 6, z, 2, 6, kFree);
        }
    }
}

/// Corridors of one cell, each place reached in one way only.
void BuildMaze(Map& map, Random& random) {
    // Serves as a stack: the last cell is the one being dug from, and those below it are the way
    // back.
    std::vector<GridCell> open{{1, 1}};
    map.At(1, 1) = kFree;
    while (!open.empty()) {
        const GridCell at = open.back();
        int sides[] = {0, 1, 2, 3};
        std::shuffle(std::begin(sides), std::end(sides), random);
        const auto side = std::find_if(std::begin(sides), std::end(sides), [&](int way) {
            // Ways 0 and 1 go two cells left or right, 2 and 3 two cells back or forth: way 3
            // gives 3 * 4 - 10 = 2.
            const int x = at.x + (way < 2 ? way * 4 - 2 : 0), z = at.z + (way < 2 ? 0 : way * 4 - 10);
            if (x < 1 || z < 1 || x >= kSize - 1 || z >= kSize - 1 || map.At(x, z) == kFree) return false;
            // The wall between is opened too: from 1, 1 to 3, 1 that is 2, 1. As the target was
            // still wall, no second way to a place can arise.
            map.At(x, z) = map.At((x + at.x) / 2, (z + at.z) / 2) = kFree;
            open.push_back({x, z});
            // The test itself does the digging, so it matters that find_if stops at the first side
            // that works.
            return true;
        });
        // A dead end: go back one place and try its other sides.
        if (side == std::end(sides)) open.pop_back();
    }
}

// Each square of 16 cells has a wall along its first row and column and a room of 15 by 15 behind
// them. Each of the two walls gets a door of one cell in three cases out of four, so some rooms
// may be cut off.
void BuildRooms(Map& map, Random& random) {
    constexpr int kRoom = 16;
    for (int z = 0; z < kSize; z += kRoom) {
        for (int x = 0; x < kSize; x += kRoom) {
            map.Fill(x + 1, z + 1, kRoom - 1, kRoom - 1, kFree);
            if (Below(random, 4)) map.At(x, z + 1 + Below(random, kRoom - 1)) = kFree;
            if (Below(random, 4)) map.At(x + 1 + Below(random, kRoom - 1), z) = kFree;
        }
    }
}

// About one cell in three becomes wall, each drawn by itself.
void BuildObstacles(Map& map, Random& random) {
    for (std::uint8_t& cell : map.cells) cell = Below(random, 3) ? kFree : PathGrid::kWall;
}

const std::vector<Map>& Maps() {
    static const std::vector<Map> maps = [] {
        std::vector<Map> made;
        // One generator serves the maps in turn, so a change to one builder also changes the maps
        // and ways that come after it.
        Random random(7);
        const std::pair<const char*, void (*)(Map&, Random&)> kinds[] = {
            {"City", BuildCity}, {"Maze", BuildMaze}, {"Rooms", BuildRooms}, {"Obstacles", BuildObstacles}};
        for (const auto& [name, build] : kinds) {
            Map& map = made.emplace_back(Map{.name = name});
            build(map, random);
            PathGrid grid({.width = kSize, .depth = kSize}, map.cells);
            while (map.ways.size() < 20) {
                const GridCell from{Below(random, kSize), Below(random, kSize)},
                    to{Below(random, kSize), Below(random, kSize)};
                // Pairs are drawn until twenty fit. A start in a wall or two places that aren't
                // joined would make a search with no way to find.
                if (!grid.IsBlocked(from) && grid.AreConnected(from, to)) map.ways.push_back({from, to});
            }
        }
        return made;
    }();
    return maps;
}

/// A* as textbooks have it: exact, with arrays and a priority queue.
class Textbook {
public:
    // The map is held by reference and has to outlive this. The arrays have one entry for each
    // cell and are used again by each Find.
    explicit Textbook(const Map& map) : map_(map), lengths_(map.cells.size()), origins_(map.cells.size()) {}

    /// The way's length, 0 where there is none.
    float Find(GridCell from, GridCell to) {
        std::fill(lengths_.begin(), lengths_.end(), INFINITY);
        // With std::greater the smallest estimate is on top, where the default would put the
        // largest.
        std::priority_queue<Entry, std::vector<Entry>, std::greater<>> open;
        const int start = from.z * kSize + from.x, goal = to.z * kSize + to.x;
        lengths_[start] = 0;
        open.push({Estimate(start, to), start});
        while (!open.empty()) {
            const auto [estimate, cell] = open.top();
            open.pop();
            // The estimate is never more than the real rest of the way, so once the goal comes to
            // the top no shorter way is left.
            if (cell == goal) return lengths_[goal];
            // A queue can't change an entry, so a cell is pushed again when a shorter way to it
            // turns up. The older entry then has a larger estimate than the cell's present length
            // gives and is passed over. The small margin allows for rounding.
            if (estimate > lengths_[cell] + Estimate(cell, to) + 1e-3f) continue;
            const int x = cell % kSize, z = cell / kSize;
            for (int dz = -1; dz <= 1; ++dz) {
                for (int dx = -1; dx <= 1; ++dx) {
                    // A diagonal step needs both cells beside it free, so no path cuts a corner.
                    // The range is checked on x and z, before an index is made that could wrap
                    // into the next row.
                    if ((!dx && !dz) || !IsFree(x + dx, z + dz) || !IsFree(x + dx, z) || !IsFree(x, z + dz)) continue;
                    const float length = lengths_[cell] + (dx && dz ? 1.41421356f : 1.0f);
                    const int next = cell + dz * kSize + dx;
                    if (length >= lengths_[next]) continue;
                    lengths_[next] = length;
                    origins_[next] = cell;
                    open.push({length + Estimate(next, to), next});
                }
            }
        }
        return 0;
    }

private:
    using Entry = std::pair<float, int>;
    // Diagonal steps as far as they go, then straight ones: 3 across and 5 along is 5 + 0.414 * 3
    // = 6.24, the same as 3 diagonals and 2 straight steps.
    static float Estimate(int cell, GridCell to) {
        const int x = std::abs(cell % kSize - to.x), z = std::abs(cell / kSize - to.z);
        return std::max(x, z) + 0.41421356f * std::min(x, z);
    }
    bool IsFree(int x, int z) const {
        return x >= 0 && z >= 0 && x < kSize && z < kSize && map_.cells[z * kSize + x] == kFree;
    }

    const Map& map_;
    std::vector<float> lengths_;
    std::vector<int> origins_;
};

float LengthOf(const scene::PathPoints& path) {
    float length = 0;
    for (std::size_t i = 1; i < path.size(); ++i) length += engine::Distance(path[i - 1], path[i]);
    return length;
}

void FindWays(benchmark::State& state, const Map& map) {
    // With cells of size 1 the path's length is in the same unit as the textbook's, which counts
    // in cells.
    PathGrid grid({.width = kSize, .depth = kSize, .cellSize = {1, 1}}, map.cells);
    scene::AStarSearch search(grid);
    Textbook textbook(map);
    scene::PathPoints path;
    float length = 0, shortest = 0;
    for (const auto& [from, to] : map.ways) {
        path.clear();
        search.FindPath(grid.PlaceOf(from), grid.PlaceOf(to), search.kNoLimit, path);
        length += LengthOf(path);
        shortest += textbook.Find(from, to);
    }
    // Room for as many points as there are cells, taken before the count starts, so that a growing
    // path doesn't show up among the allocations.
    path.reserve(kSize * kSize);
    const std::size_t before = bench::s_allocations;
    for (auto _ : state) {
        for (const auto& [from, to] : map.ways) {
            path.clear();
            benchmark::DoNotOptimize(search.FindPath(grid.PlaceOf(from), grid.PlaceOf(to), search.kNoLimit, path));
        }
    }
    bench::ShowAllocations(state, before);
    // 1 means as short as possible, and 1.05 would be 5 percent longer over the twenty ways
    // together.
    state.counters["besideShortest"] = length / shortest;
}

void FindByTextbook(benchmark::State& state, const Map& map) {
    Textbook textbook(map);
    for (auto _ : state)
        for (const auto& [from, to] : map.ways) benchmark::DoNotOptimize(textbook.Find(from, to));
}

/// Every cell that can be reached from each way's start.
void FloodFill(benchmark::State& state, const Map& map) {
    std::vector<std::uint8_t> cells;
    std::vector<int> reached;
    for (auto _ : state) {
        for (const auto& [from, to] : map.ways) {
            // The fill marks cells by turning them into walls, so it needs a new copy for each
            // way.
            cells = map.cells;
            reached.assign(1, from.z * kSize + from.x);
            cells[reached[0]] = PathGrid::kWall;
            // The list is queue and result in one: the loop reads on while cells are added at its
            // end.
            for (std::size_t i = 0; i < reached.size(); ++i) {
                const int x = reached[i] % kSize, z = reached[i] / kSize;
                for (const GridCell next : {GridCell{x, z - 1}, {x, z + 1}, {x - 1, z}, {x + 1, z}}) {
                    if (next.x < 0 || next.z < 0 || next.x >= kSize || next.z >= kSize) continue;
                    std::uint8_t& cell = cells[next.z * kSize + next.x];
                    if (cell == PathGrid::kWall) continue;
                    // Marked when added and not when visited, so no cell gets into the list twice.
                    cell = PathGrid::kWall;
                    reached.push_back(next.z * kSize + next.x);
                }
            }
            benchmark::DoNotOptimize(reached.size());
        }
    }
}

/// Into a yard without a door.
void RefuseWays(benchmark::State& state, const Map& map) {
    Map walled = map;
    // Walls from 200 to 208 with a hole from 202 to 206 make a ring two cells thick. The goal of
    // 204, 204 is in the middle of the hole.
    walled.Fill(200, 200, 9, 9, PathGrid::kWall);
    walled.Fill(202, 202, 5, 5, kFree);
    PathGrid grid({.width = kSize, .depth = kSize, .cellSize = {1, 1}}, walled.cells);
    scene::AStarSearch search(grid);
    scene::PathPoints path;
    for (auto _ : state)
        for (const auto& [from, to] : map.ways)
            benchmark::DoNotOptimize(search.FindPath(grid.PlaceOf(from), {204, 204}, search.kNoLimit, path));
}

/// With a look at whether the first way is still free.
void CloseAndOpenAGate(benchmark::State& state, const Map& map) {
    // The index of the cell at x 100, z 100, which is 102,500.
    constexpr int kGate = kSize * 100 + 100;
    PathGrid grid({.width = kSize, .depth = kSize, .cellSize = {1, 1}}, map.cells, {{1, {{kGate, kGate + 5}}}});
    for (auto _ : state) {
        grid.UseDynamicBlock(1);
        benchmark::DoNotOptimize(grid.AreConnected(map.ways[0].first, map.ways[0].second));
        // The block is taken away again, so that each round starts from the same grid.
        grid.ClearDynamicBlock();
    }
}

// Setting this constant registers the twenty benchmarks, five works on four maps, before main
// runs. The maps are therefore built at the start, even if a filter then leaves these out.
const bool kAreKnown = [] {
    const std::pair<const char*, void (*)(benchmark::State&, const Map&)> works[] = {
        {"FindWays/", FindWays},
        {"FindByTextbook/", FindByTextbook},
        {"FloodFill/", FloodFill},
        {"RefuseWays/", RefuseWays},
        {"CloseAndOpenAGate/", CloseAndOpenAGate}};
    for (const Map& map : Maps())
        for (const auto& [name, work] : works)
            benchmark::RegisterBenchmark((name + map.name).c_str(), work, map)->Unit(benchmark::kMicrosecond);
    return true;
}();

}  // namespace
