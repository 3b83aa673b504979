#pragma once

#include <cstdint>
#include <limits>
#include <memory>
#include <vector>

#include "core/enums/WorldTypes.h"
#include "engine/maths/Geometry.h"
#include "engine/objects/Value.h"

namespace object {

/// What a pick can find. Whoever can be picked owns one.
struct PickResultItem {
    engine::Value PickResultObj;  ///< the caller's, given to whoever picks
    std::uint32_t m_uPickId = 0;  ///< the display handle; 0 for none
    int PickWeight = 20;          ///< the highest wins
};

/// What one ray has hit.
class PickResult {
public:
    void Reset(core::WorldType world, const engine::Ray& ray);
    /// Of equal weights the first one stays the best.
    void Add(const std::shared_ptr<PickResultItem>& item);

    core::WorldType m_eWorldType = core::WorldType::eTrueWorld;
    engine::Ray m_ray;
    std::shared_ptr<PickResultItem> m_best;
    std::vector<std::shared_ptr<PickResultItem>> m_items;  ///< in the order of the hits, each once
};

}  // namespace object
