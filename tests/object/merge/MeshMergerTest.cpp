/*
 * Checks which squares under a list of root nodes MeshMerger joins, and that the joined meshes are
 * drawn like the pieces they came from. AddPiece builds the input and Sizes turns a result into
 * the number of pieces in each merged mesh. A result also names the roots of which nothing was
 * merged and the nodes that are left over, and both lists are checked together with their order.
 */
#include <gmock/gmock.h>

#include "engine/motion/Animator.h"
#include "engine/render/Stage.h"
#include "object/merge/MeshMerger.h"

namespace object {
namespace {

using engine::Color;
using engine::Material;
using engine::Node;
using engine::Vector3;
using testing::ElementsAre;

constexpr const char* kPlain = "Mobile/Diffuse";
constexpr const char* kPainted = "tessark/3d/normal/opaque/texture";

class MeshMergerTest : public engine::Stage {
protected:
    static Node* Root(Vector3 place = {}) {
        Node* node = engine::Create<Node>("root");
        node->GetTransform().SetPosition(place);
        return node;
    }
    /// Seen from the front, half a unit wide.
    Node* AddPiece(Node& root, Vector3 place, Color color, const char* shader = kPainted, int lightmap = -1) {
        // The texture is plain white, so what is seen is the colour of the material alone.
        engine::MeshRenderer* square = AddSquare({}, Paint(shader, color));
        square->SharedMaterial()->SetMainTexture(white);
        square->lightmapIndex = lightmap;
        square->GetTransform().SetParent(&root.GetTransform(), false);
        // Place and scale are set after the parent and are therefore relative to the root.
        square->GetTransform().SetLocalPosition(place);
        square->GetTransform().SetLocalScale({0.5f, 0.5f, 1});
        return &square->GetNode();
    }
    /// How many triangles each merged mesh has, by their pieces.
    static std::vector<int> Sizes(const MeshMerger::Result& result) {
        // A square has four vertices, so a merged mesh with 40 of them holds 10 pieces.
        std::vector<int> sizes;
        for (const auto& node : result.mergedObjects)
            sizes.push_back(node->GetComponent<engine::MeshFilter>()->SharedMesh()->VertexCount() / 4);
        return sizes;
    }
    engine::Texture2D* white = Filled({255, 255, 255, 255});
};

TEST_F(MeshMergerTest, AMergedSceneLooksTheSame) {
    Node *left = Root({-1, 0, 0}), *right = Root({1, 0, 0});
    AddPiece(*left, {0, 0.5f, 0}, engine::kRed);
    AddPiece(*left, {0, -0.5f, 0}, engine::kGreen);
    AddPiece(*right, {0, 0.5f, 0}, engine::kBlue);
    // Three points lie in the middle of a square. The last one, (0, 0), lies in the gap between
    // the roots and must stay black, the "k" in the expected text.
    const std::initializer_list<engine::Vector2> points = {{-1, 0.5f}, {-1, -0.5f}, {1, 0.5f}, {0, 0}};
    const std::string before = Draw(points);
    const MeshMerger::Result result = MeshMerger::Merge({left, right});
    EXPECT_THAT(Sizes(result), ElementsAre(3));
    EXPECT_TRUE(result.unmergedRoots.empty());
    EXPECT_THAT(result.leftoverObjects, ElementsAre(left, right));
    // The sources are hidden, so the second drawing shows the merged meshes only.
    left->SetActive(false);
    right->SetActive(false);
    EXPECT_EQ(Draw(points), before);
    EXPECT_EQ(before, "rgbk");
}

TEST_F(MeshMergerTest, OnlyWhatBelongsTogetherIsMerged) {
    Node* many = Root();
    // Eleven pieces of this shader do not fit into one mesh: ten go into the first and one into a
    // second.
    for (int i = 0; i < 11; ++i) AddPiece(*many, {}, engine::kWhite, kPlain);
    EXPECT_THAT(Sizes(MeshMerger::Merge({many})), ElementsAre(10, 1));

    Node* lit = Root();
    // Pieces are joined only if they share a lightmap. The two with 2 make a pair, which comes
    // first in the result although the piece with 1 was added earlier.
    for (int lightmap : {1, 2, -1, 2}) AddPiece(*lit, {}, engine::kWhite, "tessark/surface/diffuse", lightmap);
    EXPECT_THAT(Sizes(MeshMerger::Merge({lit})), ElementsAre(2, 1, 1));

    // None of these four roots gives a merged mesh: one has an animated piece, one mixes in
    // another shader, one has a single piece, and one has none. The empty root is left over but
    // does not count as unmerged.
    Node* moving = Root();
    AddPiece(*moving, {}, engine::kWhite)->AddComponent<engine::Animator>();
    Node* odd = Root();
    AddPiece(*odd, {}, engine::kWhite);
    Node* strange = AddPiece(*odd, {}, engine::kWhite, engine::kClearPaint);
    Node* alone = Root();
    AddPiece(*alone, {}, engine::kWhite);
    Node* empty = Root();
    const MeshMerger::Result result = MeshMerger::Merge({moving, odd, alone, empty});
    EXPECT_TRUE(result.mergedObjects.empty());
    EXPECT_THAT(result.unmergedRoots, ElementsAre(moving, odd, alone));
    EXPECT_THAT(result.leftoverObjects, ElementsAre(odd, testing::_, strange, alone, empty));

    // Particles belong together by their names.
    Node* sparks = Root();
    for (const char* name : {"a", "b", "a"}) {
        // The first letter also serves as lightmap index, 97 for "a" and 98 for "b", so the two
        // pieces called "a" agree in both.
        Node* spark =
            AddPiece(*sparks, {}, engine::kWhite, "tessark/particle/particle_uv_add", static_cast<int>(name[0]));
        spark->name = name;
    }
    EXPECT_THAT(Sizes(MeshMerger::Merge({sparks})), ElementsAre(2, 1));
    EXPECT_TRUE(MeshMerger::Merge({}).mergedObjects.empty());
}

}  // namespace
}  // namespace object
