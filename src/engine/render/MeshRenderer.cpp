/*
 * Gives a camera's draw list one entry per material for plain and for skinned meshes. A
 * MeshRenderer takes its mesh from the MeshFilter on the same node. A SkinnedMeshRenderer has its
 * own: FindMoves works out the matrices, Skin blends them for each vertex, and the result goes
 * into a posed copy whose vertices already lie in the world. That copy is kept between draws and
 * skinned again when the source mesh or the matrices change.
 */
#include "engine/render/MeshRenderer.h"

#include <algorithm>

#include "engine/objects/Kinds.h"
#include "engine/render/DrawList.h"
#include "engine/render/PrivateCopies.h"
#include "engine/scene/Node.h"

namespace engine {

ENGINE_DEFINE(MeshFilter, Component, "MeshFilter") {
    type.Stored("mesh", &MeshFilter::mesh_);
}
ENGINE_DEFINE(MeshRenderer, Renderer, "MeshRenderer") {}
ENGINE_DEFINE(SkinnedMeshRenderer, Renderer, "SkinnedMeshRenderer") {
    type.Stored("mesh", &SkinnedMeshRenderer::mesh_)
        .Stored("bones", &SkinnedMeshRenderer::bones_)
        .Stored("rootBone", &SkinnedMeshRenderer::rootBone)
        .Stored("localBoundsCenter", &SkinnedMeshRenderer::boundsCenter_)
        .Stored("localBoundsExtents", &SkinnedMeshRenderer::boundsExtents_);
}

void MeshFilter::SetSharedMesh(Handle<Mesh> mesh) {
    mesh_ = mesh;
    // The next GetMesh has to copy again, even if it made a copy of an earlier mesh.
    private_ = false;
}
void MeshFilter::SetMesh(Handle<Mesh> mesh) {
    mesh_ = mesh;
    private_ = true;
}

Mesh* MeshFilter::GetMesh() {
    if (mesh_ && !private_) {
        // An earlier copy exists if SetSharedMesh came after a GetMesh. It is handed over before
        // copy_ is overwritten, or nothing here would know it any more.
        PrivateCopies::Leave(copy_);
        mesh_ = copy_ = mesh_->Copy();
        private_ = true;
    }
    return mesh_.Get();
}

void MeshFilter::OnDismantle() {
    Component::OnDismantle();
    PrivateCopies::Leave(copy_);
}

namespace {
void DrawWithAll(const Renderer& renderer, Mesh& mesh, const Matrix4x4& world, DrawList& list) {
    // An empty slot draws nothing.
    for (const Handle<Material>& material : renderer.SharedMaterials())
        if (material) list.AddMesh(mesh, world, *material);
}
}  // namespace

Mesh* MeshRenderer::FindMesh() const {
    // Looked up again as long as the handle is empty, so a filter that is added later is still
    // found.
    if (!filter_) filter_ = GetNode().GetComponent<MeshFilter>();
    const MeshFilter* filter = filter_.Get();
    return filter ? filter->SharedMesh() : nullptr;
}

Bounds MeshRenderer::LocalBounds() const {
    const Mesh* mesh = FindMesh();
    return mesh ? mesh->bounds : Bounds();
}

void MeshRenderer::Draw(DrawList& list) {
    if (Mesh* mesh = FindMesh()) DrawWithAll(*this, *mesh, GetTransform().LocalToWorldMatrix(), list);
}

void SkinnedMeshRenderer::SetSharedMesh(Handle<Mesh> mesh) {
    mesh_ = mesh;
    // Extents of zero count as not set. Bounds from a file or from SetLocalBounds therefore
    // outlive a change of mesh.
    if (mesh && boundsExtents_ == Vector3()) SetLocalBounds(mesh->bounds);
}

Matrix4x4 SkinnedMeshRenderer::LocalToWorld() const {
    return (rootBone ? *rootBone : GetTransform()).LocalToWorldMatrix();
}

void SkinnedMeshRenderer::FindMoves(const Mesh& mesh, const Matrix4x4& space, std::vector<Matrix4x4>& moves) const {
    const std::vector<Matrix4x4>& poses = mesh.BindPoses();
    // Each entry starts as the node's own movement, so a slot without a bone needs no further
    // care. With 3 poses and 2 bones there are 4 matrices: 0 and 1 come from the bones, 2 and 3
    // from the node.
    moves.assign(poses.size() + 1, space * GetTransform().LocalToWorldMatrix());
    // Read from the right: the bind pose takes a vertex from the mesh to the bone, the bone takes
    // it into the world, and space from there to where the caller wants it.
    for (std::size_t i = 0; i < std::min(poses.size(), bones_.size()); ++i)
        if (const Transform* bone = bones_[i].Get()) moves[i] = space * bone->LocalToWorldMatrix() * poses[i];
}

namespace {

// Moves each vertex by the weighted sum of up to four matrices. With weights 0.75 and 0.25 the sum
// is three quarters of the first matrix and one quarter of the second. Weights are used as they
// are, so those of one vertex should add up to 1. A mesh without a weight for each vertex moves as
// a whole by the last matrix, which must be there.
void Skin(const Mesh& mesh, const std::vector<Matrix4x4>& moves, Mesh& pose) {
    const std::vector<Vector3>&vertices = mesh.Vertices(), &normals = mesh.Normals();
    const std::vector<BoneWeight>& weights = mesh.BoneWeights();
    bool hasWeights = weights.size() == vertices.size(), hasNormals = normals.size() == vertices.size();
    static std::vector<Vector3> newVertices, newNormals;  // their memory is used again
    newVertices.resize(vertices.size());
    newNormals.resize(hasNormals ? vertices.size() : 0);
    Matrix4x4 move = moves.back();
    for (std::size_t v = 0; v < vertices.size(); ++v) {
        if (hasWeights) {
            // The sum of the vertex before is still in it.
            std::fill_n(move.m, 16, 0.0f);
            for (int i = 0; i < 4; ++i) {
                float weight = weights[v].weight[i];
                if (weight == 0) continue;
                // A negative index counts as bone 0; one past the end falls back to the node's own
                // matrix.
                auto bone = static_cast<std::size_t>(std::max(weights[v].boneIndex[i], 0));
                const Matrix4x4& by = bone < moves.size() ? moves[bone] : moves.back();
                for (int k = 0; k < 16; ++k) move.m[k] += by.m[k] * weight;
            }
        }
        newVertices[v] = move.MultiplyPoint3x4(vertices[v]);
        if (hasNormals) newNormals[v] = move.MultiplyVector(normals[v]);
    }
    pose.SetVertices(newVertices);
    pose.SetNormals(newNormals);
}

// Fills in what Skin leaves alone. The vertices go in before the triangles that refer to them, and
// Skin then replaces them.
void CopyWhatStays(const Mesh& mesh, Mesh& pose) {
    pose.Clear();
    pose.name = mesh.name;
    pose.SetVertices(mesh.Vertices());
    pose.SetTriangles(mesh.Triangles());
    pose.SetColors(mesh.Colors());
    for (int channel = 0; channel < 4; ++channel) pose.SetUV(channel, mesh.UV4(channel));
}

}  // namespace

void SkinnedMeshRenderer::BakeMesh(Mesh& pose) {
    // Comes before the test, so that without a mesh the caller gets an empty one and not an old
    // pose.
    pose.Clear();
    if (!mesh_) return;
    CopyWhatStays(*mesh_, pose);
    // The scale is left out of the space, so it ends up in the vertices: on a node scaled by 2, a
    // vertex at 1 that follows the node is written at 2.
    Matrix4x4 place = Matrix4x4::TRS(GetTransform().Position(), GetTransform().Rotation(), kOne);
    std::vector<Matrix4x4> moves;
    FindMoves(*mesh_, place.Inverse(), moves);
    Skin(*mesh_, moves, pose);
    pose.RecalculateBounds();
}

void SkinnedMeshRenderer::Draw(DrawList& list) {
    if (!mesh_) return;
    const Mesh& mesh = *mesh_;
    if (!pose_) {
        pose_ = Create<Mesh>();
        pose_->MarkDynamic();
        // Makes isNew true below, since the fresh mesh has no triangles yet.
        posedFrom_ = nullptr;
    }
    static std::vector<Matrix4x4> moves;
    FindMoves(mesh, {}, moves);
    // The count also notices a mesh that was given more or fewer vertices under the same handle.
    bool isNew = posedFrom_ != mesh_ || pose_->VertexCount() != mesh.VertexCount();
    if (isNew) CopyWhatStays(mesh, *pose_);
    // A renderer whose bones and node stand still is not skinned again.
    if (isNew || moves != posedBy_) {
        Skin(mesh, moves, *pose_);
        posedBy_ = moves;
    }
    posedFrom_ = mesh_;
    DrawWithAll(*this, *pose_, {}, list);
}

void SkinnedMeshRenderer::OnDismantle() {
    Renderer::OnDismantle();
    // No one else is given the posed mesh, so it can end at once and need not go through
    // PrivateCopies.
    DestroyImmediate(pose_);
}

}  // namespace engine
