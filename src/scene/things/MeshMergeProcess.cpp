/*
 * Makes merged meshes from the map's data, by key. CreateMergeSource looks in the pool first;
 * otherwise a worker fills the arrays and Finish then builds mesh, material and node from them.
 * BuildMergedMesh takes the same two steps within one call and leaves the pool alone. Keys are
 * resolved by FindRecord, whose null for an unknown one becomes a null mesh or the id 0. The
 * process is held weakly as the current one, so the caller of Create has to keep it alive.
 */
#include "scene/things/MeshMergeProcess.h"

#include "core/config/GameConfig.h"
#include "core/parallel/ThreadPool.h"
#include "core/service/Provided.h"
#include "engine/render/MeshRenderer.h"
#include "resource/questions/ShaderRegistry.h"
#include "scene/things/LightMapLoader.h"
#include "scene/things/MeshMergeSource.h"

namespace scene {

using engine::Handle;
using engine::Texture;

namespace {

/// A mesh that is shown alone, as if it were many.
std::shared_ptr<const MergeRecord> AsRecord(const MergeDataSet& data, const PlacedMesh& placed) {
    const MergeInstance instance{.position = placed.position, .scale = placed.scale, .rotation = placed.rotation};
    auto record = std::make_shared<MergeRecord>();
    record->textureIndex = placed.textureIndex;
    record->shaderIndex = placed.shaderIndex;
    // One group with one instance lets a single mesh take the same path as a merged one. It has to
    // be set before the record is counted.
    record->groups = {{placed.meshIndex, {instance}}};
    record->counts = data.Count(*record);
    record->bounds = data.meshes[static_cast<std::size_t>(placed.meshIndex)].bounds.Transformed(instance.Matrix());
    return record;
}

/// How the lights of the map fall on each part, for the shader.
void SetLights(engine::Material& material, const std::vector<MergeRecord::Light>& lights) {
    // The five arrays run in parallel: index i in each of them belongs to light i.
    std::vector<engine::Vector4> colors, shadowColors, rotations;
    std::vector<float> shadowIntensities, ambientIntensities;
    for (const MergeRecord::Light& light : lights) {
        colors.push_back(light.color);
        shadowColors.push_back(light.shadowColor);
        rotations.push_back({light.rotationX.x, light.rotationX.y, light.rotationX.z, 0});
        shadowIntensities.push_back(light.shadowIntensity);
        ambientIntensities.push_back(light.ambientIntensity);
    }
    material.SetVectorArray("_lightingColorArr", colors);
    material.SetVectorArray("_shadowColorArr", shadowColors);
    material.SetVectorArray("_rotXArr", rotations);
    material.SetFloatArray("_shadowColorIntensityArr", shadowIntensities);
    material.SetFloatArray("_ambientColorIntensityArr", ambientIntensities);
}

}  // namespace

MeshMergeProcess::MeshMergeProcess(std::shared_ptr<const MergeDataSet> data,
                                   std::shared_ptr<const LightMapLoader> lightMaps)
    : data_(data ? std::move(data) : std::make_shared<const MergeDataSet>()),
      lightMaps_(std::move(lightMaps)),
      pool_(MergePool::GetBudget(core::GameConfig::GetDeviceLevel())) {}

std::shared_ptr<MeshMergeProcess> MeshMergeProcess::Create(std::shared_ptr<const MergeDataSet> data,
                                                           std::shared_ptr<const LightMapLoader> lightMaps) {
    // The constructor is private, which rules out make_shared. A shared_ptr has to own the
    // process, or weak_from_this would give an empty pointer later.
    std::shared_ptr<MeshMergeProcess> process(new MeshMergeProcess(std::move(data), std::move(lightMaps)));
    s_current = process;
    return process;
}

std::shared_ptr<const MergeRecord> MeshMergeProcess::FindRecord(MergeKey key) const {
    const auto has = [&](const auto& list) { return key.record >= 0 && std::cmp_less(key.record, list.size()); };
    // A negative record wraps to a huge index here, which does no harm because has() is asked
    // before the index is used.
    const auto index = static_cast<std::size_t>(key.record);
    if (key.kind == MergeKey::ePlaced)
        return has(data_->placedMeshes) ? AsRecord(*data_, data_->placedMeshes[index]) : nullptr;
    if (key.kind != MergeKey::eLightMapped && key.kind != MergeKey::eLit) return nullptr;
    const std::vector<MergeRecord>& list = key.kind == MergeKey::eLit ? data_->litRecords : data_->records;
    // Points into the list but shares ownership of the whole data set, so the record is not copied
    // and stays valid as long as someone holds it.
    return has(list) ? std::shared_ptr<const MergeRecord>(data_, &list[index]) : nullptr;
}

int MeshMergeProcess::GetTextureResId(MergeKey key) const {
    const std::shared_ptr<const MergeRecord> record = FindRecord(key);
    return record ? data_->textures[static_cast<std::size_t>(record->textureIndex)].resourceId : 0;
}

std::shared_ptr<MeshMergeSource> MeshMergeProcess::MakeSource(MergeKey key) const {
    const std::shared_ptr<const MergeRecord> record = FindRecord(key);
    return record ? std::make_shared<MeshMergeSource>(data_, record, key.kind == MergeKey::eLit) : nullptr;
}

void MeshMergeProcess::CreateMergeSource(MergeKey key, Handle<Texture> texture, MergedMeshCallback onMade) {
    // Take removes the entry from the pool, so the receiver is now its holder and has to put it
    // back for later use.
    if (const MergedMeshPtr entry = pool_.Take(key)) {
        // The pooled material still has the texture of its last use, so it gets the one that the
        // caller holds now.
        entry->material->SetMainTexture(texture);
        return onMade(entry);
    }
    const std::shared_ptr<MeshMergeSource> source = MakeSource(key);
    if (!source) return onMade(nullptr);
    // The worker gets the source alone, not the process, so the process may end while the arrays
    // are being built.
    auto work = [source](const engine::Value&) { source->BuildArrays(); };
    auto finish = [=, process = weak_from_this()](int) {
        // If the process has ended by now, onMade isn't called at all, not even with null.
        if (const auto alive = process.lock()) onMade(alive->Finish(*source, key, texture));
    };
    core::ThreadPoolManager* threads = core::ThreadPoolManager::Instance;
    // Without a pool of threads, or if it refuses the work, the mesh is built here, and onMade
    // runs before this call returns.
    if (!threads || !threads->QueueWork(work, finish, core::eWorkerLogic, {}, "MeshMerge"))
        onMade(BuildMergedMesh(key, texture));
}

MergedMeshPtr MeshMergeProcess::BuildMergedMesh(MergeKey key, Handle<Texture> texture) const {
    const std::shared_ptr<MeshMergeSource> source = MakeSource(key);
    if (!source) return nullptr;
    source->BuildArrays();
    return Finish(*source, key, texture);
}

MergedMeshPtr MeshMergeProcess::Finish(const MeshMergeSource& source, MergeKey key, Handle<Texture> texture) const {
    const MergeRecord& record = source.GetRecord();
    const int shaderId = data_->shaderIds[static_cast<std::size_t>(record.shaderIndex)];
    auto entry = std::make_shared<MergedMeshEntry>();
    entry->key = key;
    // The pool measures the entry by this size, so it has to be set before the entry is put there.
    entry->size = record.Size();
    entry->mesh = source.CreateMesh();
    entry->material = engine::Create<engine::Material>(core::Ask<resource::ShaderRegistry>().GetShader(shaderId).Get());
    entry->material->SetMainTexture(texture);
    // A record may have no light map, and the process may have been created without a loader; the
    // material then keeps its shader's defaults.
    if (record.lightMapIndex != MergeRecord::kNoLightMap && lightMaps_) {
        entry->material->SetFloat("_DecodeConst", 2);
        entry->material->SetTexture("_LightMap", lightMaps_->GetTexture(record.lightMapIndex));
    }
    if (!record.lights.empty()) SetLights(*entry->material, record.lights);

    entry->node = engine::Create<engine::Node>();
    // Node, material and mesh belong to the entry, whose destructor ends them, so they mustn't be
    // used beyond its life.
    entry->node->AddComponent<engine::MeshFilter>()->SetSharedMesh(entry->mesh);
    entry->node->AddComponent<engine::MeshRenderer>()->SetSharedMaterial(entry->material);
    return entry;
}

}  // namespace scene
