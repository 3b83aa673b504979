#pragma once

#include <map>
#include <vector>

#include "engine/maths/Vector.h"

/// Places of a map from which one is taken to others. Nothing fills these yet.
namespace scene {

struct TransportPoint {
    int id = 0;
    bool flagA = false, flagB = false;
};

struct TransportPointSet {
    std::map<int, TransportPoint> points{};
};

struct TransportInfo {
    int id = 0;
    std::vector<std::vector<int>> lists{};
    std::vector<engine::Vector2> flatPlaces{};
    std::vector<engine::Vector3> places{};
    engine::Vector3 position{};
    bool enabled = true;
};

}  // namespace scene
