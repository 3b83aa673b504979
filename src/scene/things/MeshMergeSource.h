#pragma once

#include <memory>
#include <vector>

#include "engine/maths/Geometry.h"
#include "scene/blocks/MergeBlocks.h"

namespace engine {
class Mesh;
}

namespace scene {

/// The vertices of one merged mesh, on their way from the map's data to the engine.
class MeshMergeSource {
public:
    /// The record is one of the data. Parts of a lit one look up their light by their number.
    MeshMergeSource(std::shared_ptr<const MergeDataSet> data, std::shared_ptr<const MergeRecord> record, bool isLit)
        : data_(std::move(data)), record_(std::move(record)), isLit_(isLit) {}

    /// Puts the copies of all instances behind each other. Any thread.
    void BuildArrays();
    /// Main thread.
    engine::Mesh* CreateMesh() const;
    const MergeRecord& GetRecord() const { return *record_; }

private:
    void Add(const MergeMesh& mesh, const MergeInstance& instance, int number);

    std::shared_ptr<const MergeDataSet> data_;
    std::shared_ptr<const MergeRecord> record_;
    bool isLit_;
    std::vector<engine::Vector3> positions_, normals_;
    std::vector<engine::Vector2> uv_, uv2_;
    std::vector<int> indices_;
};

}  // namespace scene
