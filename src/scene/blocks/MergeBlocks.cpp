/*
 * Stores the meshes that are baked together, and checks that a set fits together. Records and
 * placed meshes name textures, shaders and meshes by their place in the set's lists, so those
 * lists come first in the file. Once all of it has passed through the stream, the check compares
 * each index with its list and each record's counts with what its instances add up to. Code that
 * bakes from a set that was read can therefore use the indices and counts as they are.
 */
#include "scene/blocks/MergeBlocks.h"

#include <algorithm>

#include "scene/blocks/StoredValues.h"

namespace scene {
namespace {

// A vertex is 12 + 12 + 8 bytes. An instance is 12 + 12 + 16, without the 32 of the two transforms
// that only records with baked light have.
constexpr std::size_t kVertexBytes = 32, kInstanceBytes = 40;

/// Whole numbers that are stored in 16 bits.
template <class... Numbers>
void TransferShorts(QelmarStream& stream, Numbers&... numbers) {
    // The number takes the stored value when writing too. What was read lies between 0 and 65535,
    // and a larger number wraps: 65536 becomes 0.
    const auto transfer = [&](int& number) {
        auto stored = static_cast<std::uint16_t>(number);
        Transfer(stream, stored);
        number = stored;
    };
    (transfer(numbers), ...);
}

// Looks only at the upper end. Indices that came through TransferShorts can't be negative.
template <class List>
void CheckIndex(const char* what, int index, const List& list) {
    if (std::cmp_greater_equal(index, list.size()))
        throw engine::DataError("there is no " + std::string(what) + " " + std::to_string(index));
}

}  // namespace

void MergeMesh::Vertex::Transfer(QelmarStream& stream) {
    TransferAll(stream, position, normal, uv);
}

void MergeMesh::Transfer(QelmarStream& stream) {
    TransferShortRecords(stream, vertices, kVertexBytes);
    TransferShortRecords(stream, uv2, 8);
    TransferShortRecords(stream, indices, 2);
    TransferAll(stream, bounds);
}

void MergeRecord::Light::Transfer(QelmarStream& stream) {
    TransferAll(stream, color, shadowColor, rotationX, shadowIntensity, ambientIntensity);
}

// Counts 32 for each number: three in a vertex or normal, four in a uv, one in an index. With 100
// vertices, normals and uvs, 150 indices and no lights that is (600 + 400 + 150) * 32 = 36800.
// Even full 16-bit counts stay far below the limit of an int.
int MergeRecord::Size() const {
    const int baked = (counts.vertices + counts.normals) * 3 + counts.uvs * 4 + counts.indices;
    return baked * 32 + static_cast<int>(lights.size()) * 448;
}

void PlacedMesh::Transfer(QelmarStream& stream) {
    TransferShorts(stream, meshIndex, textureIndex, shaderIndex);
    TransferAll(stream, position, scale, rotation);
}

void MergeDataSet::Texture::Transfer(QelmarStream& stream) {
    TransferAll(stream, resourceId, name);
}

void MergeDataSet::Transfer(QelmarStream& stream) {
    TransferShortRecords(stream, textures, 6);
    TransferShortRecords(stream, shaderIds, 2);
    TransferShortRecords(stream, meshes, 30);
    // The records with baked light come first, then the lit ones. Their layouts differ, so
    // TransferRecord has to know which list it is in.
    for (const bool isLit : {false, true}) {
        std::vector<MergeRecord>& list = isLit ? litRecords : records;
        std::size_t count = list.size();
        TransferShortCount(stream, count, 40);
        list.resize(count);
        for (MergeRecord& record : list) TransferRecord(stream, record, isLit);
    }
    TransferShortRecords(stream, placedMeshes, 46);
    // Also runs after writing, when an exception comes too late to keep the data out of the
    // stream.
    Check();
}

void MergeDataSet::TransferRecord(QelmarStream& stream, MergeRecord& record, bool isLit) {
    TransferShorts(stream, record.recordId, record.textureIndex, record.shaderIndex);
    if (!isLit) TransferShorts(stream, record.lightMapIndex);
    TransferAll(stream, record.counts.vertices, record.counts.indices, record.counts.normals, record.counts.uvs,
                record.bounds);

    std::size_t groupCount = record.groups.size();
    TransferShortCount(stream, groupCount, 4);
    record.groups.resize(groupCount);
    for (MergeRecord::Group& group : record.groups) {
        // The number of instances stands before the mesh index in the file, so the list can't be
        // transferred in one go.
        std::size_t count = group.instances.size();
        TransferShortCount(stream, count, kInstanceBytes);
        group.instances.resize(count);
        TransferShorts(stream, group.meshIndex);
        for (MergeInstance& instance : group.instances) {
            TransferAll(stream, instance.position, instance.scale, instance.rotation);
            if (!isLit) TransferAll(stream, instance.uv2Transform, instance.uvTransform);
        }
    }
    if (isLit) TransferShortRecords(stream, record.lights, 52);
    TransferAll(stream, record.materials);
}

// Multiplies each mesh by its instances: 10 instances of a mesh with 24 vertices and 36 indices
// need 240 and 360. The sums are kept wide until the limit is checked, since 3000 such instances
// have 72000 vertices, which would wrap in 16 bits.
MergeCounts MergeDataSet::Count(const MergeRecord& record) const {
    std::size_t vertices = 0, indices = 0, uvs = 0;
    for (const MergeRecord::Group& group : record.groups) {
        CheckIndex("mesh", group.meshIndex, meshes);
        const MergeMesh& mesh = meshes[group.meshIndex];
        vertices += mesh.vertices.size() * group.instances.size();
        indices += mesh.indices.size() * group.instances.size();
        // A mesh may have more uv2 than vertices, and then the longer list decides.
        uvs += std::max(mesh.vertices.size(), mesh.uv2.size()) * group.instances.size();
    }
    constexpr std::size_t kMost = 0xFFFF;
    if (std::max({vertices, indices, uvs}) > kMost)
        throw engine::DataError("the merged mesh " + std::to_string(record.recordId) + " is too large");
    const auto to16 = [](std::size_t count) { return static_cast<std::uint16_t>(count); };
    return {to16(vertices), to16(indices), to16(vertices), to16(uvs)};
}

void MergeDataSet::Check() const {
    // The largest index stands for all of them. A mesh without indices has no largest one and is
    // skipped.
    for (const MergeMesh& mesh : meshes)
        if (!mesh.indices.empty()) CheckIndex("vertex", std::ranges::max(mesh.indices), mesh.vertices);
    for (const std::vector<MergeRecord>* list : {&records, &litRecords}) {
        for (const MergeRecord& record : *list) {
            CheckIndex("texture", record.textureIndex, textures);
            CheckIndex("shader", record.shaderIndex, shaderIds);
            const MergeCounts needed = Count(record), &given = record.counts;
            // Vertices and indices must match exactly, while more uvs than needed are allowed.
            // Normals are either left out altogether or there is one for each vertex.
            if (given.vertices != needed.vertices || given.indices != needed.indices || given.uvs < needed.uvs ||
                (given.normals != 0 && given.normals != needed.normals))
                throw engine::DataError("the merged mesh " + std::to_string(record.recordId) +
                                        " isn't as large as what it is made of");
        }
    }
    for (const PlacedMesh& placed : placedMeshes) {
        CheckIndex("mesh", placed.meshIndex, meshes);
        CheckIndex("texture", placed.textureIndex, textures);
        CheckIndex("shader", placed.shaderIndex, shaderIds);
    }
}

void SceneMergeData::Transfer(QelmarStream& stream, int) {
    bool isThere = set != nullptr;
    TransferAll(stream, isThere);
    if (!isThere) return;
    // A new set for each reading, so that whoever still shares the old one doesn't see it change.
    if (stream.IsRead()) set = std::make_shared<MergeDataSet>();
    TransferAll(stream, *set);
}

}  // namespace scene
