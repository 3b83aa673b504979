#pragma once

#include <vector>

#include "engine/maths/Geometry.h"

namespace ui {

/// Where the geometry of many widgets comes together. Lists that are null get nothing.
struct UIBuffers {
    std::vector<engine::Vector3>& verts;
    std::vector<engine::Vector2>& uvs;
    std::vector<engine::Color>& cols;
    std::vector<engine::Vector3>* norms = nullptr;
    std::vector<engine::Vector4>* tans = nullptr;
    std::vector<engine::Vector4>* uv2 = nullptr;
};

/// The vertices of one widget, four to a quad: lower left, upper left, upper right, lower right.
///
/// The widget fills `verts`, `uvs` and `colors`, all of one length, in its own space. They are moved into the panel's
/// when the panel collects them, so a widget that moves isn't asked again.
class UIGeometry {
public:
    std::vector<engine::Vector3> verts;
    std::vector<engine::Vector2> uvs;
    std::vector<engine::Color> colors;
    /// A second channel for shaders that read one: for each vertex, or empty.
    std::vector<engine::Vector4> extraUVs;

    bool hasVertices() const { return !verts.empty(); }
    void Clear();
    void TransformToPanel(const engine::Matrix4x4& widgetToPanel) { toPanel_ = widgetToPanel; }
    void AppendToBuffers(const UIBuffers& buffers) const;
    /// Moves the texture coordinates by x and y of the offset; writes no second channel and no normals.
    void AppendToBuffersWithUVOffset(const UIBuffers& buffers, engine::Vector4 offset) const;

    /// The vertices alone.
    void AppendMoved(std::vector<engine::Vector3>& to) const;

private:
    engine::Matrix4x4 toPanel_;
};

}  // namespace ui
