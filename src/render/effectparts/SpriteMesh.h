#pragma once

#include <string>

#include "engine/render/MeshRenderer.h"
#include "render/effectparts/EffectControl.h"
#include "render/effectparts/SpriteFrames.h"
#include "render/option/ShownWithObject.h"

namespace render {

/// Sprites show a part of a texture on the mesh that their node has. Areas and animations derive from them and say
/// which part. There are three kinds:
///
/// - `_n` moves the texture of the node's own material;
/// - `_o` rewrites the node's own mesh, so that many can share a material, and can be scaled;
/// - `_s` does too, but takes the original from another node's mesh, and hides itself while it is clear.
///
/// Each writes only what has changed. Clips may move the fields. Awake lets it begin anew, when its effect is
/// used again.
class SpriteMesh_n : public BaseEffect {
    ENGINE_TYPE(SpriteMesh_n);

public:
    bool m_RectEnable = true;  ///< off, the texture shows as a whole
    engine::Color m_Color = engine::kWhite;
    engine::Vector2 m_UvScale{1, 1}, m_UvOffset;
    engine::Handle<engine::Material> m_Mat;  ///< the node's own, if it has one
    std::string m_MainTexName = "_MainTex", m_ColorName = "_TintColor";

    /// What kind of sprite it is: 1 an area, 2 an animation.
    virtual int F_GetType() const = 0;

    engine::Color V_Color() const { return m_Color; }
    void SetV_Color(engine::Color color) { m_Color = color, UpdateColor(); }
    engine::Vector2 V_UvScale() const { return m_UvScale; }
    void SetV_UvScale(engine::Vector2 scale) { m_UvScale = scale, UpdateUvScale(); }
    engine::Vector2 V_UvOffset() const { return m_UvOffset; }
    void SetV_UvOffset(engine::Vector2 offset) { m_UvOffset = offset, UpdateUvOffset(); }
    engine::Vector4 V_UvRect() const { return part_; }
    void SetV_UvRect(engine::Vector4 part) { UpdateUvRect(part); }

protected:
    /// Its material looks as at first.
    void Forget() { part_ = {}, oldColor_ = engine::kWhite, oldScale_ = {1, 1}, oldOffset_ = {}; }
    void F_InitSprite();
    void UpdateUvRect(engine::Vector4 part);
    void UpdateColor();
    /// Leaves the texture's offset as it is.
    void UpdateUvScale();
    void UpdateUvOffset();

private:
    engine::Vector2 Scale() const;
    engine::Vector2 Offset() const;

    engine::Vector4 part_;
    engine::Color oldColor_ = engine::kWhite;
    engine::Vector2 oldScale_{1, 1}, oldOffset_;
};

/// What a sprite starts from: its mesh as it was.
struct SpriteSource {
    std::vector<engine::Vector3> m_vVertex;
    std::vector<engine::Vector2> m_vUv;
    std::vector<engine::Color> m_vColor;

    SpriteSource() = default;
    explicit SpriteSource(const engine::Mesh& mesh);
    void WriteVertices(engine::Mesh& mesh, engine::Vector3 size) const;
    void WriteUvs(engine::Mesh& mesh, engine::Vector4 part, engine::Vector4 scaleOffset) const;
    void WriteColors(engine::Mesh& mesh, engine::Color color) const;
};

/// Keeps the originals of many sprites together, and what is alike in them only once.
class SpriteMeshRender_o : public engine::Component {
    ENGINE_TYPE(SpriteMeshRender_o);

public:
    /// The values of one mesh, by their places in the lists of all.
    class SpriteMeshData_o : public engine::Record {
        ENGINE_TYPE(SpriteMeshData_o);

    public:
        std::vector<int> v_vVertex, v_vUv, v_vColor;
        friend bool operator==(const SpriteMeshData_o& a, const SpriteMeshData_o& b) {
            return a.v_vVertex == b.v_vVertex && a.v_vUv == b.v_vUv && a.v_vColor == b.v_vColor;
        }
    };
    std::vector<engine::Vector3> v_VertexPoint;
    std::vector<engine::Vector2> v_UvPoint;
    std::vector<engine::Color> v_ColorPoint;
    std::vector<std::shared_ptr<SpriteMeshData_o>> v_MeshDataList;

    /// Its number. One that is there already, to within 0.001, isn't added again.
    int F_AddMesh(const SpriteSource& source);
    /// Empty for an unknown number.
    SpriteSource F_GetMesh(int index) const;
};

/// Its original is stored in it, since the mesh itself changes.
class SpriteMesh_o : public BaseEffect, public SpriteSource {
    ENGINE_TYPE(SpriteMesh_o);

public:
    bool v_SizeEnable = true, v_ColorEnable = true;
    bool v_UvRectEnable = true, v_UvOffsetEnable = false;  ///< either lets texture coordinates change
    engine::Vector3 v_Size{1, 1, 1};
    engine::Color v_Color = engine::kWhite;
    engine::Vector4 v_UvOffset{1, 1, 0, 0};  ///< scale, then offset
    engine::Vector4 v_UvRect{0, 0, 1, 1};
    /// Where its original is kept; -1 keeps it here.
    int v_bDataIndex = -1;
    engine::Handle<SpriteMeshRender_o> v_MeshRender;

    engine::Vector3 V_Size() const { return v_Size; }
    void SetV_Size(engine::Vector3 size) { v_Size = size, UpdateSize(); }
    engine::Color V_Color() const { return v_Color; }
    void SetV_Color(engine::Color color) { v_Color = color, UpdateColor(); }
    engine::Vector4 V_UvOffset() const { return v_UvOffset; }
    void SetV_UvOffset(engine::Vector4 scaleOffset) { v_UvOffset = scaleOffset, UpdateUv(); }
    void F_SetEnable(bool size, bool color, bool uvRect, bool uvOffset);
    void UpdateSize();
    void UpdateColor();
    void UpdateUv();

    /// Takes the mesh that its node shows as the original.
    void F_RecordMesh();
    /// Takes the original of another sprite on its node, which has changed the mesh since.
    void TakeSource(const SpriteMesh_o& other);
    void F_AddToRender(SpriteMeshRender_o* render);
    /// The part of the texture that the mesh covers. Only once it was added to a render.
    virtual engine::Vector4 F_GetUvBounds();
    const std::string& F_GetName() const { return Name(); }

protected:
    /// Puts the mesh back that it rewrote.
    void Forget();
    void F_InitMesh();
    bool HasMesh() const { return static_cast<bool>(mesh_); }

private:
    engine::Handle<engine::Mesh> mesh_;
    engine::Vector3 oldSize_;
    engine::Color oldColor_;
    engine::Vector4 oldUvRect_, oldUvOffset_;
};

class SpriteMesh_s : public BaseEffect, public ShownWithObject {
    ENGINE_TYPE(SpriteMesh_s);

public:
    bool m_RectEnable = true;  ///< off, the texture shows as a whole
    engine::Color m_Color = engine::kWhite;
    engine::Vector4 m_UvOffset{1, 1, 0, 0};           ///< scale, then offset
    engine::Handle<engine::MeshFilter> m_MeshFilter;  ///< of the original

    engine::Color V_Color() const { return m_Color; }
    void SetV_Color(engine::Color color) { m_Color = color, UpdateColor(); }
    engine::Vector4 V_UvOffset() const { return m_UvOffset; }
    void SetV_UvOffset(engine::Vector4 scaleOffset) { m_UvOffset = scaleOffset, UpdateUv(); }
    engine::Vector4 V_UvRect() const { return part_; }
    void SetV_UvRect(engine::Vector4 part) { SetUvRect(part); }

    void SetObjectShown(bool shown) override { isObjectShown_ = shown; }

protected:
    virtual void F_InitMesh();
    void SetUvRect(engine::Vector4 part) { part_ = part, UpdateUv(); }
    /// Once a frame.
    void F_UpdateMesh();

private:
    void UpdateUv();
    void UpdateColor();

    SpriteSource source_;
    engine::Handle<engine::Mesh> mesh_;
    engine::Handle<engine::MeshRenderer> renderer_;
    engine::Vector4 part_{0, 0, 1, 1}, oldUvOffset_{1, 1, 0, 0};
    engine::Color oldColor_ = engine::kWhite;
    bool isFirstFrame_ = true, isObjectShown_ = true;
};

/// Scales the vertices of its node's mesh, as they were when it was made.
class MeshSize : public engine::Component {
    ENGINE_TYPE(MeshSize);

public:
    engine::Vector3 v_Size{1, 1, 1};
    std::vector<engine::Vector3> m_vVertex;

    engine::Vector3 V_Size() const { return v_Size; }
    void SetV_Size(engine::Vector3 size) { v_Size = size, UpdateSize(); }
    void UpdateSize();
    void F_InitMesh();
    /// From the mesh that its node shows now.
    void F_RecordMesh();
    void Awake() override { oldSize_ = {}, F_InitMesh(); }

private:
    engine::Handle<engine::Mesh> mesh_;
    engine::Vector3 oldSize_;
};

/// The names of a node and all above it: "effect/body/glow".
std::string GetObjectPath(const engine::Node& node);

}  // namespace render
