/*
 * Makes the objects for things of a 3D map: plain ones with a model, and merged ones that share
 * one mesh. A merged one gets its texture in MakeCopy, asks the map's MeshMergeProcess for the
 * mesh, and is bound in OnEntryBuilt. GiveBack returns the mesh to that process's pool, and
 * Destroy returns the texture to its resource. The factory chooses between the two by the info's
 * key.
 */
#include "scene/things/SceneObject3D.h"

#include "engine/graphics/Texture.h"
#include "engine/scene/Node.h"

namespace scene {

using core::ObjectType;
using object::DisplayCreateCallback;
using object::DisplayElement;
using render::DisplayInfo;

// ---- Things with a model ----

SceneObject3D::SceneObject3D(std::uint32_t id, std::shared_ptr<DisplayInfo> info, DisplayCreateCallback onCreated)
    : SceneObjectWrapper(id, std::move(info), ObjectType::eSceneObject3D, std::move(onCreated)) {
    isSimple_ = true;
}

void SceneObject3D::ApplyInfo() {
    SceneObjectWrapper::ApplyInfo();
    GetNode()->name = m_ObjectInfo->m_strName;
}

// ---- Merged things ----

void MergedSceneObject::MakeCopy(resource::ResourceItem& picture) {
    texture_ = picture.CreateInstance().AsObject();
    auto* texture = dynamic_cast<engine::Texture*>(texture_.Peek());
    const std::shared_ptr<MeshMergeProcess> merges = merges_.lock();
    // The process is held weakly, so it can be gone by now. Binding null ends the wait without a
    // node.
    if (!merges || !texture) return Bind(nullptr);
    const render::SceneResKey& key = *m_ObjectInfo->m_sceneKey;
    merges->CreateMergeSource({.kind = key.blockValue, .record = key.index}, texture,
                              {shared_from_this(), &MergedSceneObject::OnEntryBuilt});
}

void MergedSceneObject::OnEntryBuilt(const MergedMeshPtr& entry) {
    entry_ = entry;
    // The mesh can arrive after Destroy; it then goes straight to the pool instead of being bound.
    if (IsDestroyed()) return GiveBack();
    Bind(entry ? entry->node.Get() : nullptr);
}

/// To whoever wants it next.
void MergedSceneObject::GiveBack() {
    const std::shared_ptr<MeshMergeProcess> merges = merges_.lock();
    if (merges && entry_ && entry_->node) {
        // Switched off and taken from its parent before it is pooled, so that it neither shows nor
        // depends on that parent while it waits.
        entry_->node->SetActive(false);
        entry_->node->GetTransform().SetParent(nullptr, false);
        merges->Pool().Put(entry_);
    }
    entry_ = nullptr;
}

void MergedSceneObject::Destroy() {
    // The destructor calls this too, so a second call has to do nothing; otherwise the texture
    // would be released twice.
    if (IsDestroyed()) return;
    if (GetResource() && texture_.WasSet()) GetResource()->ReleaseInstance(texture_);
    SceneObject3D::Destroy();
}

void MergedSceneObject::ApplyInfo() {
    SetCameraLayer(core::CameraLayer::eCL_SceneModel);
    constexpr std::string_view kEndings[] = {"_msm", "_ngm", "_fgm"};
    // Kind 1 with record 42 gives "42_ngm". The kind is used as an index and has to be 0 to 2.
    GetNode()->name = std::to_string(entry_->key.record).append(kEndings[entry_->key.kind]);
    ApplyActive();
}

// ---- Both ----

SceneObject3DFactory::SceneObject3DFactory() : FastObjectFactory(ObjectType::eSceneObject3D, "sceneobj3d") {
    constexpr int kCached = 128;
    SetCacheMax(kCached);
}

std::shared_ptr<DisplayElement> SceneObject3DFactory::NewObject(std::uint32_t id, std::shared_ptr<DisplayInfo> info,
                                                                const DisplayCreateCallback& onCreated) {
    // Without a key, or with its flag off, it is a plain thing with a model of its own.
    if (info->m_sceneKey && info->m_sceneKey->flag)
        return std::make_shared<MergedSceneObject>(id, std::move(info), onCreated);
    return std::make_shared<SceneObject3D>(id, std::move(info), onCreated);
}

bool SceneObject3DFactory::CacheObject(const std::shared_ptr<DisplayElement>& element) {
    // A merged one is refused here, as its mesh has the pool of its own map to go to.
    return !dynamic_cast<MergedSceneObject*>(element.get()) && FastObjectFactory::CacheObject(element);
}

}  // namespace scene
