/*
 * Joins the meshes of a record's instances into one set of arrays and makes an engine mesh of
 * them. BuildArrays walks the groups and has Add append one instance after the other; CreateMesh
 * only reads the arrays, so it comes second. Nothing clears them between calls.
 */
#include "scene/things/MeshMergeSource.h"

#include "engine/graphics/Mesh.h"

namespace scene {
namespace {

using engine::Vector2;

/// A place in a picture of which the thing has a part.
Vector2 InPart(Vector2 uv, engine::Vector4 part) {
    return {uv.x * part.x + part.z, uv.y * part.y + part.w};
}

}  // namespace

void MeshMergeSource::BuildArrays() {
    const std::size_t count = record_->counts.vertices;
    positions_.reserve(count);
    normals_.reserve(count);
    uv_.reserve(count);
    uv2_.reserve(count);
    indices_.reserve(record_->counts.indices);
    // Runs on across the groups, so it is the instance's place in the whole record.
    int number = 0;
    for (const MergeRecord::Group& group : record_->groups)
        for (const MergeInstance& instance : group.instances)
            Add(data_->meshes[static_cast<std::size_t>(group.meshIndex)], instance, number++);
}

void MeshMergeSource::Add(const MergeMesh& mesh, const MergeInstance& instance, int number) {
    // A mesh counts its indices from its own first vertex. With 100 vertices already here, its
    // index 3 becomes 103.
    const int first = static_cast<int>(positions_.size());
    const engine::Matrix4x4 matrix = instance.Matrix();
    const Vector2 asUv{static_cast<float>(number), static_cast<float>(number)};
    for (std::size_t i = 0; i < mesh.vertices.size(); ++i) {
        const MergeMesh::Vertex& vertex = mesh.vertices[i];
        positions_.push_back(matrix.MultiplyPoint3x4(vertex.position));
        if (record_->counts.normals > 0)
            normals_.push_back(instance.rotation * engine::Scale(vertex.normal, instance.scale));
        uv_.push_back(isLit_ ? vertex.uv : InPart(vertex.uv, instance.uvTransform));
        // A mesh may have fewer second coordinates than vertices; the rest get zero, which keeps
        // all arrays in step.
        const Vector2 uv2 = i < mesh.uv2.size() ? mesh.uv2[i] : Vector2();
        uv2_.push_back(isLit_ ? asUv : InPart(uv2, instance.uv2Transform));
    }
    for (int index : mesh.indices) indices_.push_back(first + index);
}

engine::Mesh* MeshMergeSource::CreateMesh() const {
    auto* mesh = engine::Create<engine::Mesh>();
    mesh->SetVertices(positions_);
    mesh->SetTriangles(indices_);
    if (!normals_.empty()) mesh->SetNormals(normals_);
    mesh->SetUV(0, uv_);
    mesh->SetUV(1, uv2_);
    mesh->bounds = record_->bounds;
    mesh->Upload(true);
    return mesh;
}

}  // namespace scene
