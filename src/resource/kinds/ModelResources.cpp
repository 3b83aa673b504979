/*
 * Gives out what model resources share: bone trees, meshes and animation clips. Bones and meshes
 * come from a loader that a worker has parsed and the main thread then takes over. A clip either
 * arrives ready as an asset or is built at the end of loading from data that a worker read.
 * Animation lengths need no clip: they are taken from the record and remembered by id.
 */
#include "resource/kinds/ModelResources.h"

#include <unordered_map>

#include "core/animation/AnimationClipBuilder.h"
#include "core/config/GameConfig.h"
#include "engine/graphics/Mesh.h"
#include "engine/motion/AnimationClip.h"
#include "resource/items/ResourceManager.h"
#include "resource/kinds/AnimationCsv.h"

namespace resource {
namespace {

constexpr float kEndless = 10'000'000;

int AnimTypeOf(int resExr) {
    // Without the unsigned cast, a first byte of 0x80 or more would come out negative, 0xFF as -1
    // and not 255.
    return static_cast<int>(static_cast<std::uint32_t>(resExr) >> 24);
}

float LengthOf(int id, int resExr, bool asLoop) {
    // Never deleted, so that it can still be asked while other statics are being destroyed.
    static std::unordered_map<int, float>& lengths = *new std::unordered_map<int, float>;
    // Zero isn't remembered: an id asked for before there is a manager gets its real length later.
    if (resExr == 0) return 0;
    if (auto known = lengths.find(id); known != lengths.end()) return known->second;
    const bool isEndless = asLoop && AnimationCsv::GetAnimFlag(AnimTypeOf(resExr));
    // 0x050007D0 is animation 5 with 0x7D0 = 2000 milliseconds, so 2 seconds.
    return lengths[id] = isEndless ? kEndless : static_cast<float>(resExr & 0xFFFFFF) * 0.001f;
}

int ResExrOf(int id) {
    return ResourceManager::Instance ? ResourceManager::Instance->GetResExr(id) : 0;
}

}  // namespace

ENGINE_DEFINE(BoneResource, ResourceItem, "Tessark.ResourceSystem.BoneResource") {}
ENGINE_DEFINE(MeshResource, ResourceItem, "Tessark.ResourceSystem.MeshResource") {}
ENGINE_DEFINE(AnimResource, ResourceItem, "Tessark.ResourceSystem.AnimResource") {}

engine::Value BoneResource::Instantiate(core::CameraLayer) {
    return loader_ ? engine::Value(loader_->GetBoneTree()) : engine::Value();
}

bool MeshResource::Take(MeshLoader& loader) {
    loader.BuildMesh();
    return static_cast<bool>(loader.GetMesh());
}

engine::Value MeshResource::Instantiate(core::CameraLayer layer) {
    ResourceItem::Instantiate(layer);
    return loader_ ? engine::Value(loader_->GetMesh()) : engine::Value();
}

AnimResource::AnimResource(ResInfoPtr info) : ResourceItem(std::move(info)), AnimType(AnimTypeOf(m_resInfo->m_ResExr)) {
    LengthOf(ResID(), m_resInfo->m_ResExr, true);
    if (m_resInfo->m_ResExr != 0 && m_resInfo->m_userData.IsNumber())
        m_dependencies.AddDependencyId(static_cast<int>(m_resInfo->m_userData.AsInteger()));
}

AnimResource::~AnimResource() = default;

float AnimResource::GetAnimLength(int id) {
    return LengthOf(id, ResExrOf(id), true);
}

float AnimResource::GetRawAnimLength(int id) {
    return LengthOf(id, ResExrOf(id), false);
}

ResFormat AnimResource::Format() const {
    return ResFormat::Asset(core::GameConfig::UseDevelop() ? ResFormat::eAtOnce : ResFormat::eInWorker);
}

void AnimResource::OnAssetLoaded(engine::Object* asset) {
    // The first clip wins; later ones and assets of other types are passed over.
    if (!clip_ && asset->GetType().Is(engine::TypeOf<engine::AnimationClip>()))
        clip_ = static_cast<engine::AnimationClip*>(asset);
}

void AnimResource::ParseInWorker() {
    if (!m_dataStream) return;
    // Read into a local first, so that data_ stays null if Read throws.
    auto data = std::make_unique<core::AnimClipData>();
    data->Read(*m_dataStream);
    data_ = std::move(data);
}

void AnimResource::OnLoadFinished() {
    // A clip that came as an asset goes before the data, which is dropped either way.
    if (data_ && !clip_) clip_ = core::AnimationClipBuilder::BuildClip(*data_);
    data_ = nullptr;
    ResourceItem::OnLoadFinished();
}

engine::Value AnimResource::CreateInstance(core::CameraLayer) {
    return clip_;
}

void AnimResource::ReleaseAssets() {
    DestroyAsset(clip_);
    clip_ = nullptr;
}

}  // namespace resource
