/*
 * Collects the hits of one ray: Reset empties the result, then Add updates the best item and the
 * list.
 */
#include "object/info/PickResult.h"

#include <algorithm>

namespace object {

void PickResult::Reset(core::WorldType world, const engine::Ray& ray) {
    m_eWorldType = world;
    m_ray = ray;
    m_best = nullptr;
    m_items.clear();
}

void PickResult::Add(const std::shared_ptr<PickResultItem>& item) {
    // Weights 20, 30, 30 leave the second item best.
    if (!m_best || item->PickWeight > m_best->PickWeight) m_best = item;
    if (std::ranges::find(m_items, item) == m_items.end()) m_items.push_back(item);
}

}  // namespace object
