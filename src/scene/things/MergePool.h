#pragma once

#include <compare>
#include <memory>
#include <vector>

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/scene/Node.h"

namespace scene {

/// Names a merged mesh of a map.
struct MergeKey {
    enum Kind { ePlaced, eLightMapped, eLit };  ///< in which list of MergeDataSet; the numbers are stored
    int kind = ePlaced;
    int record = -1;

    friend bool operator==(const MergeKey&, const MergeKey&) = default;
};

/// A merged mesh with all that shows it. One holder at a time; its objects end with it.
struct MergedMeshEntry {
    MergeKey key{};
    int size = 0;  ///< by which pools measure it
    engine::Handle<engine::Mesh> mesh{};
    engine::Handle<engine::Material> material{};
    engine::Handle<engine::Node> node{};

    MergedMeshEntry() = default;
    ~MergedMeshEntry();
    MergedMeshEntry(const MergedMeshEntry&) = delete;
    MergedMeshEntry& operator=(const MergedMeshEntry&) = delete;
};
using MergedMeshPtr = std::shared_ptr<MergedMeshEntry>;

/// Keeps merged meshes that went out of view, until there are too many. Main thread only.
class MergePool {
public:
    explicit MergePool(int budget) : budget_(budget) {}
    /// For a device of that strength, see core::GameConfig::GetDeviceLevel.
    static int GetBudget(int deviceLevel);

    /// One with the same key ends.
    void Put(MergedMeshPtr entry);
    /// Null where there is none.
    MergedMeshPtr Take(MergeKey key);
    /// Once a frame: ends one of those that were too many.
    void Tick();
    void Clear();

private:
    int budget_, used_ = 0;
    std::vector<MergedMeshPtr> pooled_, evicted_;  ///< the oldest first
};

}  // namespace scene
