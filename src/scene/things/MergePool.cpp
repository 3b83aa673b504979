/*
 * Holds merged meshes by order of arrival, with used_ as the sum of the sizes in pooled_. What
 * exceeds the budget moves to evicted_, oldest first, where Tick drops one per call to spread the
 * cost.
 */
#include "scene/things/MergePool.h"

#include <algorithm>

namespace scene {

MergedMeshEntry::~MergedMeshEntry() {
    engine::DestroyImmediate(node);
    engine::DestroyImmediate(material);
    engine::DestroyImmediate(mesh);
}

int MergePool::GetBudget(int deviceLevel) {
    constexpr int kMega = 1 << 20;
    if (deviceLevel == 1) return 64 * kMega;
    return deviceLevel == 2 ? 128 * kMega : 16 * kMega;
}

void MergePool::Put(MergedMeshPtr entry) {
    // Drops an older entry with this key and its size, so that keys stay unique.
    Take(entry->key);
    used_ += entry->size;
    pooled_.push_back(std::move(entry));
    // An entry larger than the whole budget pushes out even itself.
    while (used_ > budget_) {
        used_ -= pooled_.front()->size;
        evicted_.push_back(std::move(pooled_.front()));
        pooled_.erase(pooled_.begin());
    }
}

MergedMeshPtr MergePool::Take(MergeKey key) {
    const auto found = std::ranges::find(pooled_, key, &MergedMeshEntry::key);
    if (found == pooled_.end()) return nullptr;
    MergedMeshPtr entry = std::move(*found);
    pooled_.erase(found);
    used_ -= entry->size;
    return entry;
}

void MergePool::Tick() {
    if (!evicted_.empty()) evicted_.pop_back();
}

void MergePool::Clear() {
    pooled_.clear();
    evicted_.clear();
    used_ = 0;
}

}  // namespace scene
