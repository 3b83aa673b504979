#pragma once

#include <memory>

#include "engine/objects/Delegate.h"
#include "scene/blocks/MergeBlocks.h"
#include "scene/things/MergePool.h"

namespace engine {
class Texture;
}

namespace scene {

class LightMapLoader;
class MeshMergeSource;

/// Makes the merged meshes of the open map, each of which shows many things with one texture.
///
/// Logic workers put the vertices together. They share the map's data, so that the map may go meanwhile. Main thread
/// only.
class MeshMergeProcess : public std::enable_shared_from_this<MeshMergeProcess> {
public:
    using MergedMeshCallback = engine::Delegate<void(const MergedMeshPtr&)>;

    /// The current one until it ends. Without data it knows no meshes.
    static std::shared_ptr<MeshMergeProcess> Create(std::shared_ptr<const MergeDataSet> data,
                                                    std::shared_ptr<const LightMapLoader> lightMaps);
    /// Null without an open map.
    static std::shared_ptr<MeshMergeProcess> GetCurrent() { return s_current.lock(); }

    /// Of a merged mesh; 0 where there is no such mesh.
    int GetTextureResId(MergeKey key) const;
    /// One from the pool is there at once, a new one some frames later, but not where the map has gone by then. Null
    /// says that there is no such mesh.
    void CreateMergeSource(MergeKey key, engine::Handle<engine::Texture> texture, MergedMeshCallback onMade);
    /// A new one, within the call.
    MergedMeshPtr BuildMergedMesh(MergeKey key, engine::Handle<engine::Texture> texture) const;
    MergePool& Pool() { return pool_; }

private:
    MeshMergeProcess(std::shared_ptr<const MergeDataSet> data, std::shared_ptr<const LightMapLoader> lightMaps);
    std::shared_ptr<const MergeRecord> FindRecord(MergeKey key) const;
    std::shared_ptr<MeshMergeSource> MakeSource(MergeKey key) const;
    MergedMeshPtr Finish(const MeshMergeSource& source, MergeKey key, engine::Handle<engine::Texture> texture) const;

    static inline std::weak_ptr<MeshMergeProcess> s_current;
    std::shared_ptr<const MergeDataSet> data_;
    std::shared_ptr<const LightMapLoader> lightMaps_;
    MergePool pool_;
};

}  // namespace scene
