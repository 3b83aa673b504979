#pragma once

#include "object/node/EffectObjectWrapper.h"
#include "scene/things/MeshMergeProcess.h"

namespace scene {

/// A thing of a 3D map that stands where the map says: no colours, no shaders, nothing to pick.
class SceneObject3D : public object::SceneObjectWrapper {
public:
    SceneObject3D(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info, object::DisplayCreateCallback onCreated);

protected:
    void ApplyInfo() override;
};

/// Many things in one mesh. Its resource is their texture, and its info's m_sceneKey names the mesh.
class MergedSceneObject : public SceneObject3D, public std::enable_shared_from_this<MergedSceneObject> {
public:
    using SceneObject3D::SceneObject3D;
    ~MergedSceneObject() override { Destroy(); }
    void Destroy() override;

protected:
    void MakeCopy(resource::ResourceItem& picture) override;
    void ReturnCopy(resource::ResourceItem&, const engine::Handle<engine::Node>&) override { GiveBack(); }
    void ApplyInfo() override;
    /// The mesh has its vertices where they belong.
    void ApplyPosition() override {}

private:
    void OnEntryBuilt(const MergedMeshPtr& entry);
    void GiveBack();

    std::weak_ptr<MeshMergeProcess> merges_ = MeshMergeProcess::GetCurrent();
    engine::AnyHandle texture_;
    MergedMeshPtr entry_;
};

/// Merged meshes go to the pool of their map; all other things sleep here for the next one with the same model.
class SceneObject3DFactory : public object::FastObjectFactory {
public:
    SceneObject3DFactory();

protected:
    std::shared_ptr<object::DisplayElement> NewObject(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info,
                                                      const object::DisplayCreateCallback& onCreated) override;
    bool CacheObject(const std::shared_ptr<object::DisplayElement>& element) override;
};

}  // namespace scene
