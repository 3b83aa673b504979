#pragma once

#include "engine/maths/Vector.h"

namespace bridge {

/// The things that lie on the ground, by numbers that scripts choose. See object::DropMergeManager. Main thread only.
class DPItemBridgeManager {
public:
    /// A number that is in use keeps its thing. What fails is logged.
    static void CreateItem(int id);
    /// These throw for a number that isn't in use.
    static void Release(int id);
    static void SetPos(int id, engine::Vector3 position);
};

}  // namespace bridge
