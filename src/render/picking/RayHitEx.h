#pragma once

#include "engine/maths/Geometry.h"
#include "engine/objects/Handle.h"

namespace engine {
class Node;
}

namespace render {

/// Where a ray met something that can be picked. Callers keep their records and use them again.
struct RayHitEx {
    engine::Handle<engine::Node> gameobject;
    float distance = 0;  ///< in lengths of the ray's direction; negative behind its origin
    engine::Vector3 point;
};

}  // namespace render
