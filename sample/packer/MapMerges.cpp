/*
 * Turns copies of meshes into the records of one MergeDataSet, and into the things that a map
 * shows for them. Add only sorts copies into batches by look and square, and AddSingle keeps them
 * apart; both look up mesh, texture and shader at once. Make comes last: it cuts each batch into
 * pieces within the limits, and Bake writes a record and a thing for each piece. Records refer to
 * meshes, textures and shaders by their place in the lists of set_, so entries there must not be
 * removed or reordered.
 */
#include "packer/MapMerges.h"

#include <algorithm>

#include "engine/graphics/Mesh.h"
#include "engine/log/Error.h"
#include "packer/Obj.h"

namespace sample {

using scene::MergeInstance;
using scene::MergeMesh;
using scene::MergeRecord;

namespace {

/// Copies within such a square become one mesh.
constexpr float kRegion = 16;
/// The client has lights for so many copies in one mesh.
constexpr std::size_t kMostCopies = 50;
/// Of all triangles in one mesh.
constexpr std::size_t kMostCorners = 0xFFFF;

/// The number of an entry with that name, which is added where it is missing.
template <class T, class Name, class Make>
int FindOrAdd(std::vector<T>& list, const Name& name, Name T::*field, Make make) {
    // A linear search. The place stays right later on because entries are only added at the end.
    const auto found = std::ranges::find(list, name, field);
    if (found != list.end()) return static_cast<int>(found - list.begin());
    list.push_back(make());
    return static_cast<int>(list.size()) - 1;
}

engine::Bounds BoundsOf(const MergeMesh& mesh, const MergeInstance& instance) {
    return mesh.bounds.Transformed(instance.Matrix());
}

}  // namespace

void MapMerges::Add(const MergedLook& look, const MergeInstance& instance) {
    numbers_.Resource(resource::ResType::eTex, look.texture);  // so that its line is named
    numbers_.Shader(look.shader);
    AddMesh(look.mesh);
    // The square counts in steps of kRegion: x 20 and z 40 give 1 and 2, and a copy at x 31 and z
    // 33 joins them. The look is part of the key, so copies with another texture, shader or light
    // never share a batch.
    Batch& batch = batches_[{look, static_cast<int>(instance.position.x / kRegion),
                             static_cast<int>(instance.position.z / kRegion)}];
    batch.look = look;
    batch.instances.push_back(instance);
}

void MapMerges::AddSingle(const MergedLook& look, const MergeInstance& instance) {
    numbers_.Resource(resource::ResType::eTex, look.texture);
    numbers_.Shader(look.shader);
    AddMesh(look.mesh);
    singles_.push_back({look, {instance}});
}

// Of the mesh at scale 1, so the caller multiplies by the size of its copy. A file that wasn't
// read yet is read here and stays in the set.
float MapMerges::HalfWidth(const std::string& mesh) {
    return set_->meshes[static_cast<std::size_t>(AddMesh(mesh))].bounds.Size().x / 2;
}

// Reads each file once. Entry i of meshFiles_ names the file of entry i in the set's meshes, so
// both lists must grow together.
int MapMerges::AddMesh(const std::string& file) {
    const auto known = std::ranges::find(meshFiles_, file);
    if (known != meshFiles_.end()) return static_cast<int>(known - meshFiles_.begin());
    engine::Handle<engine::Mesh> source = ReadObj(sources_, file);
    MergeMesh mesh;
    mesh.uv2 = source->UV(0);
    for (std::size_t i = 0; i < source->Vertices().size(); ++i)
        mesh.vertices.push_back({source->Vertices()[i], source->Normals()[i], mesh.uv2[i]});
    for (int index : source->Triangles()) mesh.indices.push_back(static_cast<std::uint16_t>(index));
    mesh.bounds = source->bounds;
    // Destroyed before the check below, so that a mesh with too many triangles isn't left behind
    // by the throw.
    engine::DestroyImmediate(source);
    // 65535 corners make 21845 triangles. Make relies on this limit: one copy of a mesh always
    // fits into a merged one.
    if (mesh.indices.size() > kMostCorners)
        throw engine::DataError(file + " has " + std::to_string(mesh.indices.size() / 3) +
                                " triangles, and a mesh on a map can have " + std::to_string(kMostCorners / 3));
    meshFiles_.push_back(file);
    set_->meshes.push_back(std::move(mesh));
    return static_cast<int>(meshFiles_.size()) - 1;
}

int MapMerges::AddTexture(const std::string& name) {
    return FindOrAdd(set_->textures, name, &scene::MergeDataSet::Texture::name, [&] {
        return scene::MergeDataSet::Texture{numbers_.Resource(resource::ResType::eTex, name), name};
    });
}

int MapMerges::AddShader(const std::string& name) {
    // Looked up by number, not by name, so names with the same number share an entry.
    const auto id = static_cast<std::uint16_t>(numbers_.Shader(name));
    const auto known = std::ranges::find(set_->shaderIds, id);
    if (known != set_->shaderIds.end()) return static_cast<int>(known - set_->shaderIds.begin());
    set_->shaderIds.push_back(id);
    return static_cast<int>(set_->shaderIds.size()) - 1;
}

void MapMerges::Bake(const Batch& batch, std::vector<Thing>& things) {
    std::vector<MergeRecord>& records = batch.look.isLit ? set_->litRecords : set_->records;
    MergeRecord record;
    // The place in its own list. Lit and other records both count from 0, so the number means
    // something only together with mergeKind, 2 or 1, below.
    record.recordId = static_cast<int>(records.size());
    record.textureIndex = AddTexture(batch.look.texture);
    record.shaderIndex = AddShader(batch.look.shader);
    record.groups = {{AddMesh(batch.look.mesh), batch.instances}};
    const MergeMesh& mesh = set_->meshes[static_cast<std::size_t>(record.groups[0].meshIndex)];
    // Starts from the box of the first copy, so that nothing but copies stretches it. This needs a
    // batch with one copy at least, which Make ensures.
    record.bounds = BoundsOf(mesh, batch.instances[0]);
    for (const MergeInstance& instance : batch.instances) {
        record.bounds.Encapsulate(BoundsOf(mesh, instance));
        if (!batch.look.isLit) continue;
        // No two of them are quite as bright.
        const float light = 0.65f + 0.15f * static_cast<float>(record.lights.size() % 4) / 3;
        // One light for each copy, in the order of the copies. The brightness runs through 0.65,
        // 0.70, 0.75 and 0.80, and the fifth copy begins again at 0.65.
        record.lights.push_back({.color = {light, light, light, 1},
                                 .shadowColor = {0.5f, 0.55f, 0.65f, 1},
                                 .shadowIntensity = 0.4f,
                                 .ambientIntensity = 0.4f});
    }
    record.counts = set_->Count(record);
    record.materials.center = record.bounds.center;
    things.push_back({.record = {.hasMerge = true, .mergeId = record.recordId, .mergeKind = batch.look.isLit ? 2 : 1},
                      .bounds = record.bounds,
                      .texture = batch.look.texture});
    records.push_back(std::move(record));
}

// Call it once, after the last copy: the batches are kept, so another call would append all
// records again.
std::shared_ptr<scene::MergeDataSet> MapMerges::Make(std::vector<Thing>& things) {
    for (const auto& [place, batch] : batches_) {
        const MergeMesh& mesh = set_->meshes[static_cast<std::size_t>(AddMesh(batch.look.mesh))];
        // With 3000 corners in a mesh, 65535 / 3000 lets 21 copies into one, so a batch of 50
        // becomes 21, 21 and 8. A mesh without corners counts as 1 here to avoid dividing by zero.
        // The result is never 0, or the loop below would not advance.
        const std::size_t most = std::min(kMostCopies, kMostCorners / std::max<std::size_t>(mesh.indices.size(), 1));
        for (std::size_t first = 0; first < batch.instances.size(); first += most) {
            const auto begin = batch.instances.begin() + static_cast<std::ptrdiff_t>(first);
            const std::size_t count = std::min(most, batch.instances.size() - first);
            Bake({batch.look, {begin, begin + static_cast<std::ptrdiff_t>(count)}}, things);
        }
    }
    for (const Batch& single : singles_) {
        const MergeInstance& copy = single.instances[0];
        // The number is taken before the entry is added, so it is the entry's own place in
        // placedMeshes.
        const int mesh = AddMesh(single.look.mesh), record = static_cast<int>(set_->placedMeshes.size());
        set_->placedMeshes.push_back({.meshIndex = mesh,
                                      .textureIndex = AddTexture(single.look.texture),
                                      .shaderIndex = AddShader(single.look.shader),
                                      .position = copy.position,
                                      .scale = copy.scale,
                                      .rotation = copy.rotation});
        things.push_back({.record = {.hasMerge = true, .mergeId = record, .mergeKind = 0},
                          .bounds = BoundsOf(set_->meshes[static_cast<std::size_t>(mesh)], copy),
                          .texture = single.look.texture});
    }
    return set_->meshes.empty() ? nullptr : set_;
}

}  // namespace sample
