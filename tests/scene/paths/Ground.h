#pragma once

#include <cctype>
#include <cmath>
#include <cstdint>
#include <ostream>
#include <random>
#include <string>
#include <vector>

#include "scene/paths/PathGrid.h"

namespace scene {

/// A map as a picture: # is a wall, and a letter belongs to something that scripts can close: a to record 0, b to 1.
/// Where the letter is a capital, there is a wall behind it.
/// Cells are one unit wide. The first row is that next to zero.
struct Ground {
    explicit Ground(const std::vector<std::string>& rows, bool isFlat = false)
        : grid({.mapId = 7,
                .width = static_cast<int>(rows[0].size()),
                .depth = static_cast<int>(rows.size()),
                .cellSize = {1, 1},
                .isFlat = isFlat,
                .isUpright = isFlat},
               CellsOf(rows), GatesOf(rows)) {}

    PathGrid grid;

private:
    static std::vector<std::uint8_t> CellsOf(const std::vector<std::string>& rows) {
        std::vector<std::uint8_t> cells;
        for (const std::string& row : rows)
            for (const char cell : row) cells.push_back(cell == '#' || std::isupper(cell) ? PathGrid::kWall : 0);
        return cells;
    }
    static std::vector<DynamicBlockRecord> GatesOf(const std::vector<std::string>& rows) {
        std::vector<DynamicBlockRecord> gates;
        int index = 0;
        for (const std::string& row : rows) {
            for (const char cell : row) {
                const int id = std::tolower(cell) - 'a';
                if (id >= 0 && id < 26) {
                    while (static_cast<int>(gates.size()) <= id) gates.push_back({static_cast<int>(gates.size()), {}});
                    gates[id].runs.push_back({index, index});
                }
                ++index;
            }
        }
        return gates;
    }
};

/// Each cell is a wall with that chance, in percent.
inline std::vector<std::string> RandomRows(std::mt19937& random, int width, int depth, unsigned walls) {
    std::vector<std::string> rows(depth, std::string(width, '.'));
    for (std::string& row : rows)
        for (char& cell : row)
            if (random() % 100 < walls) cell = '#';
    return rows;
}

inline float LengthOf(const PathPoints& path) {
    float length = 0;
    for (std::size_t i = 1; i < path.size(); ++i) length += engine::Distance(path[i - 1], path[i]);
    return length;
}

inline std::ostream& operator<<(std::ostream& out, GridCell cell) {
    return out << '(' << cell.x << ", " << cell.z << ')';
}

}  // namespace scene

namespace engine {
inline std::ostream& operator<<(std::ostream& out, Vector3 point) {
    return out << '(' << point.x << ", " << point.y << ", " << point.z << ')';
}
}  // namespace engine
