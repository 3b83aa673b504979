/*
 * Checks two ways in which meshes change hands: a part of one figure replaced by that of another,
 * and a piece of scenery copied into arrays ready to be merged. For the first, MakeFigure builds
 * two small figures whose parts are collected and exchanged. For the second, a scaled and shifted
 * quad shows which values are turned into world space or moved by an offset.
 */
#include <gmock/gmock.h>

#include "engine/graphics/Primitives.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Frame.h"
#include "object/model/MergeMeshInfo.h"
#include "object/model/SceneObjectUtil.h"
#include "render/option/GameObjectOption.h"

namespace object::SceneObjectUtil {
namespace {

using core::eBoneName;
using engine::Create;
using engine::Material;
using engine::Node;
using engine::SkinnedMeshRenderer;
using engine::Transform;
using engine::Vector3;
using testing::ElementsAre;

constexpr engine::Color kRed{1, 0, 0, 1}, kBlue{0, 0, 1, 1};
constexpr auto kLeg = static_cast<std::size_t>(eBoneName::ePart_leg);

class ModelTest : public testing::Test {
protected:
    ~ModelTest() override { engine::Frame::Clear(); }

    static Node& Add(Node& parent, const std::string& name) {
        Node& node = *Create<Node>(name);
        ParentNode(parent, node, false);
        return node;
    }
    /// A figure with a bone and trousers, which follow the bone and one more that only they know.
    static Node& MakeFigure(const std::string& name, engine::Color color, engine::Primitive shape) {
        // Both figures have a bone called "knee", but the "knot" bears the name of its figure and
        // so has no counterpart in the other one.
        Node& figure = *Create<Node>(name);
        Node& bone = Add(figure, "knee");
        Node& own = Add(figure, name + " knot");
        Node& leg = Add(figure, std::string(core::ModelPartUtil::GetPartName(static_cast<int>(eBoneName::ePart_leg))));
        auto* skin = leg.AddComponent<SkinnedMeshRenderer>();
        skin->SetSharedMesh(engine::SharedPrimitive(shape));
        // The empty place in the middle is on purpose: it must survive the exchange as an empty
        // place.
        skin->SetBones({&bone.GetTransform(), nullptr, &own.GetTransform()});
        auto* material = Create<Material>(engine::Shader::Find("Unlit/Color"));
        material->SetMainColor(color);
        skin->SetSharedMaterial(material);
        EnsureOption(figure)._op->AddPart(*skin);
        return figure;
    }
};

TEST_F(ModelTest, TrousersChangeAndFollowTheirNewOwner) {
    Node& keeper = MakeFigure("keeper", kRed, engine::Primitive::Cube);
    Node& clothes = MakeFigure("clothes", kBlue, engine::Primitive::Sphere);
    PartNodes own, suit;
    ASSERT_TRUE(CollectSuitParts(keeper, own));
    ASSERT_TRUE(CollectSuitParts(clothes, suit));
    EXPECT_FALSE(CollectSuitParts(*Create<Node>("bare"), suit));
    // Collected anew, because the failed call before was given the same suit.
    CollectSuitParts(clothes, suit);

    ASSERT_TRUE(ReplacePartMesh(suit, own, eBoneName::ePart_leg, keeper, CollectBoneNodes(keeper), true));
    auto* skin = own[kLeg]->GetComponent<SkinnedMeshRenderer>();
    EXPECT_EQ(skin->SharedMesh(), engine::SharedPrimitive(engine::Primitive::Sphere));
    EXPECT_EQ(skin->SharedMaterial()->MainColor(), kRed) << "its own colour stays";
    // Bones are matched by name. The sphere brings knee, nothing and "clothes knot"; the keeper
    // has only the first, so the result is its own knee and two empty places. The list must keep
    // its length, since the vertices of a skinned mesh refer to bones by index.
    const engine::Handle<Transform> none, knee = keeper.GetTransform().Find("knee");
    EXPECT_THAT(skin->Bones(), ElementsAre(knee, none, none)) << "the others keep their places";
    // Neither figure has a hand, so there is nothing to replace.
    EXPECT_FALSE(ReplacePartMesh(suit, own, eBoneName::ePart_hand, keeper, {}, true));
}

TEST_F(ModelTest, PiecesOfSceneryStandInTheWorldWhenTheyBecomeOne) {
    Node& stone = *Create<Node>("stone");
    stone.GetTransform().SetPosition({10, 0, 0});
    stone.GetTransform().SetLocalScale({2, 2, 2});
    // The stone has no mesh yet, which must give an empty piece and no failure.
    MergeMeshInfo empty(stone, {}, false, false);
    EXPECT_EQ(empty.VertexCount(), 0);
    const engine::Mesh& quad = *engine::SharedPrimitive(engine::Primitive::Quad);
    stone.AddComponent<engine::MeshFilter>()->SetSharedMesh(engine::SharedPrimitive(engine::Primitive::Quad));
    stone.AddComponent<engine::MeshRenderer>()->lightmapScaleOffset = {0.5f, 0.5f, 0.25f, 0};

    // This piece is number 3 in the merge and comes after 100 vertices of others.
    const MergeMeshInfo piece(stone, {.index = 3, .vertexBase = 100}, false, true);
    ASSERT_EQ(piece.VertexCount(), 4);
    // Scale 2 and the shift by 10 are applied to the vertices: (0.5, 0.5, 0) would become (11, 1,
    // 0).
    EXPECT_EQ(piece.vertices[0], quad.Vertices()[0] * 2 + Vector3(10, 0, 0));
    // Indices move on by the vertex base, so a local 2 becomes 102. Without this the triangles
    // would point at the vertices of earlier pieces.
    EXPECT_EQ(piece.triangles[0], quad.Triangles()[0] + 100);
    EXPECT_EQ(piece.mergeIndexUV[3], (engine::Vector2{3, 3}));
    EXPECT_EQ(piece.lightmapUV.size(), 4u);

    const EffectMergeMeshInfo effect(stone, {}, {});
    // For an effect the vertices stay as they are in the mesh, although the stone is scaled and
    // shifted.
    EXPECT_EQ(effect.vertices, quad.Vertices());
    EXPECT_TRUE(effect.visible);
}

}  // namespace
}  // namespace object::SceneObjectUtil
