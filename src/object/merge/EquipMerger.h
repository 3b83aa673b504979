#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/scene/Transform.h"
#include "object/merge/PlayerColorScript.h"
#include "object/model/SceneObjectUtil.h"

namespace object {

/// What merging needs of a mesh, for any thread to read.
struct EquipPartMesh {
    std::vector<engine::Vector3> vertices, normals;
    std::vector<engine::Vector2> uv, uv1;
    std::vector<int> triangles;
    std::vector<engine::BoneWeight> boneWeights;
    std::vector<engine::Matrix4x4> bindPoses;

    /// Reads it once for all who merge the same mesh.
    static std::shared_ptr<const EquipPartMesh> Of(engine::Mesh& mesh);
};

/// One character's merge: five skinned pieces become one mesh with one material.
///
///     EquipMerger merge(pieces, bones, EquipMerger::eStandard);    // main thread: reads all that it needs
///     merge.MergeGeometry();                                       // any thread
///     engine::Node* merged = merge.Finish();                       // main thread
///
/// It owns its data, so what happens to the character meanwhile doesn't matter. Each vertex carries the number of its
/// piece, by which the material finds the piece's picture and values.
class EquipMerger {
public:
    static constexpr int kPartCount = 5;
    using Parts = std::array<engine::Handle<engine::Node>, kPartCount>;
    /// How the pictures of the pieces lie in the common one. Some models have larger bodies.
    enum Layout { eStandard, eAlternate };

    EquipMerger(const Parts& parts, const SceneObjectUtil::BoneNodes& bones, Layout layout);
    /// False for pieces that can't become one: they lack a mesh, or have another shader than that of equipment. The log
    /// says why.
    bool CanCombine() const { return canCombine_; }
    void MergeGeometry();
    /// A node "MergerEquip", which owns its mesh, material and pictures. Null where something is missing.
    engine::Node* Finish();

private:
    struct Part {
        std::shared_ptr<const EquipPartMesh> mesh;
        engine::Handle<engine::Texture> mainTexture, thirdTexture;
        EquipPartColor colors;
    };
    struct Geometry {
        std::vector<engine::Vector3> vertices, normals;
        std::vector<engine::Vector2> uv, uv1, uv2;
        std::vector<int> triangles;
        std::vector<engine::BoneWeight> boneWeights;
        std::vector<engine::Matrix4x4> bindPoses;
    };
    bool Read(const Parts& parts, const SceneObjectUtil::BoneNodes& bones);
    void ReadLook(const engine::Material& look, int place);
    void ReadBounds(const engine::SkinnedMeshRenderer& piece);
    engine::RenderTexture* MakeAtlas(engine::Handle<engine::Texture> Part::*texture) const;
    engine::Material* MakeMaterial() const;

    Layout layout_;
    std::array<Part, kPartCount> parts_;
    std::array<std::array<engine::Vector4, kPartCount>, 10> flowLight_{};  ///< by property, then by piece
    std::vector<engine::Handle<engine::Transform>> bones_;
    engine::Handle<engine::Transform> rootBone_;
    engine::Bounds bounds_;                              ///< around the root bone
    engine::Handle<engine::SkinnedMeshRenderer> first_;  ///< lends all that the pieces have in common
    Geometry geometry_;
    bool canCombine_ = false;
};

}  // namespace object
