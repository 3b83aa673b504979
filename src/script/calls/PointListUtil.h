#pragma once

#include <span>

#include "core/containers/BetterList.h"
#include "engine/maths/Vector.h"

namespace script::PointListUtil {

/// The points in the one list that all share: use it before the next call.
inline core::BetterList<engine::Vector3>& ToPointList(std::span<const engine::Vector3> points) {
    static core::BetterList<engine::Vector3> shared;
    shared.Clear();
    for (const engine::Vector3& point : points) shared.Add(point);
    return shared;
}

}  // namespace script::PointListUtil
