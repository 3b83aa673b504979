#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/render/Renderer.h"

namespace engine {

/// Holds the mesh that the MeshRenderer of the same node draws.
class MeshFilter : public Component {
    ENGINE_TYPE(MeshFilter);

public:
    Mesh* SharedMesh() const { return mesh_.Get(); }
    void SetSharedMesh(Handle<Mesh> mesh);
    /// Makes a private copy of a shared mesh, once; it ends as a renderer's private material does. A mesh
    /// from SetMesh is private already and stays the caller's.
    Mesh* GetMesh();
    void SetMesh(Handle<Mesh> mesh);

protected:
    void OnDismantle() override;

private:
    Handle<Mesh> mesh_, copy_;
    bool private_ = false;
};

class MeshRenderer : public Renderer {
    ENGINE_TYPE(MeshRenderer);

public:
    Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

private:
    Mesh* FindMesh() const;
    mutable Handle<MeshFilter> filter_;
};

/// A mesh whose vertices follow bones. They are moved on the processor, so any number of bones will do.
class SkinnedMeshRenderer : public Renderer {
    ENGINE_TYPE(SkinnedMeshRenderer);

public:
    Mesh* SharedMesh() const { return mesh_.Get(); }
    void SetSharedMesh(Handle<Mesh> mesh);

    /// One for each bind pose of the mesh. Vertices of an empty slot follow the renderer's own node.
    const std::vector<Handle<Transform>>& Bones() const { return bones_; }
    void SetBones(std::vector<Handle<Transform>> bones) { bones_ = std::move(bones); }
    Handle<Transform> rootBone;
    /// Around the root bone, or the node itself without one. The mesh's own until it is set.
    Bounds LocalBounds() const override { return {boundsCenter_, boundsExtents_}; }
    void SetLocalBounds(Bounds bounds) { boundsCenter_ = bounds.center, boundsExtents_ = bounds.extents; }

    bool updateWhenOffscreen = false;
    int quality = 0;

    /// Writes the present pose into the mesh, in the node's space without its scale.
    void BakeMesh(Mesh& pose);

    void Draw(DrawList& list) override;

protected:
    void OnDismantle() override;
    Matrix4x4 LocalToWorld() const override;

private:
    /// How each bone moves a vertex into that space, and at the end how the node itself does.
    void FindMoves(const Mesh& mesh, const Matrix4x4& space, std::vector<Matrix4x4>& moves) const;

    Handle<Mesh> mesh_;
    std::vector<Handle<Transform>> bones_;
    Vector3 boundsCenter_, boundsExtents_;

    Handle<Mesh> pose_, posedFrom_;  ///< what was drawn last
    std::vector<Matrix4x4> posedBy_;
};

}  // namespace engine
