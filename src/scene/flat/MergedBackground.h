#pragma once

#include <array>
#include <deque>
#include <memory>
#include <vector>

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/scene/Node.h"

namespace scene {

class MergedBackground;

/// The corners of a piece of a merged mesh: lower left, upper right, lower right, upper left.
std::array<engine::Vector2, 4> CornersOf(const engine::Rect& box);
/// How the four make two triangles.
inline constexpr std::array<int, 6> kQuadTriangles = {0, 1, 2, 1, 0, 3};

/// A picture on a merged background: a part of its texture at a place.
class MergedQuad {
public:
    MergedQuad(int index, MergedBackground& owner) : index_(index), owner_(owner) {}
    virtual ~MergedQuad() = default;

    int Index() const { return index_; }
    /// False once it was given back.
    bool Enable() const { return isEnabled_; }
    void SetAlpha(float alpha);
    void SetPosition(engine::Vector2 position);
    void SetScale(engine::Vector2 scale);
    void SetRotation(engine::Quaternion rotation);
    /// In pixels of the texture.
    virtual void SetTextureRect(const engine::Rect& part);
    /// As if it weren't turned.
    engine::Bounds GetBounds() const;
    /// Back to its background.
    void Destroy();

private:
    friend class MergedBackground;
    void Setup(const engine::Rect& part);
    void Clear();
    void UpdateVertices();

    const int index_;
    MergedBackground& owner_;
    bool isEnabled_ = false;
    engine::Vector2 halfSize_, position_, scale_;
    engine::Quaternion rotation_;
};

/// Makes what a merged background consists of. Callers with quads or a look of their own derive one.
class MergedQuadFactory {
public:
    virtual ~MergedQuadFactory() = default;
    virtual std::unique_ptr<MergedQuad> CreateQuad(int index, MergedBackground& owner);
    virtual engine::Material* CreateMaterial();
};

/// Many pictures from one texture, drawn as one mesh. Changes are seen after UploadMesh, once a frame.
class MergedBackground {
public:
    /// Of the map that it covers.
    MergedBackground(int width, int height, std::shared_ptr<MergedQuadFactory> factory = nullptr);
    ~MergedBackground();
    MergedBackground(const MergedBackground&) = delete;
    MergedBackground& operator=(const MergedBackground&) = delete;

    void SetTexture(engine::Texture* texture);
    /// A part of the texture, in its pixels. There is always room for one more.
    MergedQuad& AddQuad(const engine::Rect& part);
    /// By its index, which another one gets later. One that is gone already stays so.
    void DestroyObject(int quad);
    void Clear();
    void UploadMesh();
    /// Another one of the factory's, with the same texture.
    void RecreateMaterial();
    engine::Node& GetNode() const { return *node_; }
    const engine::Mesh& GetMesh() const { return *mesh_; }

private:
    friend class MergedQuad;
    void Grow();

    const engine::Bounds bounds_;
    std::shared_ptr<MergedQuadFactory> factory_;
    engine::Handle<engine::Node> node_;
    engine::Handle<engine::Mesh> mesh_;
    engine::Handle<engine::Material> material_;
    engine::Handle<engine::Texture> texture_;
    std::vector<engine::Vector3> vertices_;  ///< four for each quad, as are the next two
    std::vector<engine::Vector2> uvs_, alphas_;
    std::vector<std::unique_ptr<MergedQuad>> quads_;
    std::deque<int> free_;
};

}  // namespace scene
