#pragma once

#include <map>
#include <vector>

#include "engine/maths/Vector.h"

/// Places of a 3D map from which one is taken to others. Nothing fills these yet, and their calls do nothing.
namespace scene {

class SceneDataFile3D;

struct TransportPoint {
    int id = 0;
    bool flagA = false, flagB = false;

    void Place(float /*x*/, float /*z*/) {}
};

struct TransportPointSet {
    std::map<int, TransportPoint> points{};

    void Add(int /*id*/) {}
    void Remove(int /*id*/) {}
    void Read(const SceneDataFile3D& /*map*/) {}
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
