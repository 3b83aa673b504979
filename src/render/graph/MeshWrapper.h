#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/objects/TrackedObject.h"
#include "engine/graphics/Mesh.h"

namespace render {

/// Owns a mesh that the client builds in code. Whoever shows it keeps the wrapper for as long.
///
/// A kind of its own fills `Mesh()` in its constructor.
class MeshWrapper : public core::TrackedObject {
public:
    ~MeshWrapper() override { MeshWrapper::Destroy(); }
    /// Ends the mesh at once.
    void Destroy() override;

    engine::Mesh* Mesh() const { return mesh_.Get(); }
    /// Whether a ray hits it, for kinds that can tell.
    virtual bool PickTest(engine::Vector3 /*origin*/, engine::Vector3 /*direction*/) const { return false; }

protected:
    explicit MeshWrapper(std::string label = {});
    /// Four corners and two triangles for each quad.
    void SetQuads(std::span<const engine::Vector3> corners, std::span<const engine::Vector2> uvs,
                  std::array<int, 6> triangles);

private:
    engine::Handle<engine::Mesh> mesh_;
};

/// Many quads in one mesh, for shaders that place, cut out and colour each by its number:
///
///     quads.SetPosOffset(3, {x, y, width, height});
///     material->SetVectorArray("_PosOffset", quads.GetPosOffsets());
///
/// Moving a quad never touches the mesh. One with zeros in all lists isn't seen.
class ScreenCombineQuad : public MeshWrapper {
public:
    ScreenCombineQuad(int count, std::string label);

    int QuadCount() const { return static_cast<int>(posOffsets_.size()); }
    /// Numbers outside the quads are passed over.
    void SetPosOffset(int quad, engine::Vector4 value) { Set(posOffsets_, quad, value); }
    void SetUVOffset(int quad, engine::Vector4 value) { Set(uvOffsets_, quad, value); }
    void SetColor(int quad, engine::Vector4 value) { Set(colors_, quad, value); }

    /// For "_PosOffset", "_UVOffset" and "_Color".
    const std::vector<engine::Vector4>& GetPosOffsets() const { return posOffsets_; }
    const std::vector<engine::Vector4>& GetUVOffsets() const { return uvOffsets_; }
    const std::vector<engine::Vector4>& GetColors() const { return colors_; }

protected:
    /// For quads that stand otherwise.
    struct Shape {
        std::array<engine::Vector3, 4> corners;
        engine::Vector3 next;  ///< added for each quad: it tells the shader its number
        std::array<int, 6> triangles;
        bool onlyPlaces = false;  ///< the lists for texture and colour stay empty, and can't be set
    };
    ScreenCombineQuad(int count, std::string label, const Shape& shape);

private:
    static void Set(std::vector<engine::Vector4>& values, int quad, engine::Vector4 value) {
        if (quad >= 0 && quad < std::ssize(values)) values[static_cast<std::size_t>(quad)] = value;
    }
    std::vector<engine::Vector4> posOffsets_, uvOffsets_, colors_;
};

/// The same for texts: the shader's lists have an entry for each corner, four of which are a letter.
class ScreenCombineWord : public MeshWrapper {
public:
    ScreenCombineWord(int corners, std::string label);
};

/// One quad with its place, the part of the texture that it shows, and its colour.
class ScreenQuad : public MeshWrapper {
public:
    ScreenQuad();

    void Init(float x, float y, float width, float height) { posOffset_ = {x, y, width, height}; }
    void SetPosition(float x, float y) { posOffset_.x = x, posOffset_.y = y; }
    /// As parts of the screen.
    void SetSize(float width, float height) { posOffset_.z = width, posOffset_.w = height; }
    engine::Vector4 GetRect() const { return posOffset_; }

    /// For "_PosOffset", "_UVOffset" and "_Color".
    engine::Vector4 GetPosOffset() const { return posOffset_; }
    engine::Vector4 GetUVOffset() const { return uvOffset_; }
    engine::Vector4 GetColor() const { return color_; }
    void SetPosOffset(engine::Vector4 value) { posOffset_ = value; }
    void SetUVOffset(engine::Vector4 value) { uvOffset_ = value; }
    void SetColor(engine::Vector4 value) { color_ = value; }

private:
    engine::Vector4 posOffset_{0, 0, 1, 1}, uvOffset_{0, 0, 1, 1}, color_{1, 1, 1, 1};
};

/// What a mesh shall be like. All but the box are kept for those who ask.
struct MeshDefine {
    int IntParam = 0;
};
struct CenteredSizeDefine : MeshDefine {
    engine::Vector3 center;
    float width = 0, height = 0;
};
/// x, y and z are width, height and length.
struct BoxDefine : MeshDefine {
    float height = 0, width = 0, length = 0;
};
struct HeightDefine : MeshDefine {
    float height = 0, size = 0;
};
struct PairDefine : MeshDefine {
    float first = 0, second = 0;
};

}  // namespace render
