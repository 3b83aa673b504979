/*
 * Checks the vertex data of meshes that hold many quads, where the number of a quad or vertex is
 * written into the positions, and that a mesh ends with its wrapper.
 */
#include <gmock/gmock.h>

#include "engine/scene/Frame.h"
#include "render/graph/MeshWrapper.h"

namespace render {
namespace {

using engine::Vector3;
using engine::Vector4;
using testing::ElementsAre;

/// Lies on the ground and holds its number in y.
class GroundQuads : public ScreenCombineQuad {
public:
    explicit GroundQuads(int count)
        : ScreenCombineQuad(count, "ground",
                            {.corners = {{{-1, 0, 1}, {1, 0, 1}, {1, 0, -1}, {-1, 0, -1}}},
                             .next = {0, 1, 0},
                             .triangles = {0, 1, 2, 0, 2, 3},
                             .onlyPlaces = true}) {}
};

TEST(MeshWrapperTest, EachQuadCarriesItsNumberToTheShader) {
    ScreenCombineQuad quads(3, "quads");
    EXPECT_EQ(quads.Mesh()->VertexCount(), 12);
    // Vertex 8 is the first corner of quad 2, hence z is 2; the last index is 10, that is 8 plus
    // corner 2.
    EXPECT_EQ(quads.Mesh()->Vertices()[8], (Vector3{0, -1, 2}));
    EXPECT_EQ(quads.Mesh()->Triangles().size(), 18U);
    EXPECT_EQ(quads.Mesh()->Triangles()[17], 10);
    // Numbers outside 0 to 2 are ignored, so just the middle quad changes.
    for (int quad : {-1, 1, 3}) {
        quads.SetPosOffset(quad, {1, 2, 3, 4});
        quads.SetColor(quad, {1, 1, 1, 1});
    }
    EXPECT_THAT(quads.GetPosOffsets(), ElementsAre(Vector4{}, Vector4{1, 2, 3, 4}, Vector4{}));
    EXPECT_EQ(ScreenCombineQuad(0, "none").Mesh()->VertexCount(), 0);

    GroundQuads ground(2);
    // Vertex 5 is the second corner of quad 1: {1, 0, 1} plus once the step {0, 1, 0}.
    EXPECT_EQ(ground.Mesh()->Vertices()[5], (Vector3{1, 1, 1}));
    ground.SetColor(0, {1, 1, 1, 1});
    EXPECT_TRUE(ground.GetColors().empty());

    // Corners are cut down to whole quads: 7 gives 4 vertices and 3 gives none.
    for (auto [corners, vertices] : {std::pair{7, 4}, {3, 0}, {192, 192}})
        EXPECT_EQ(ScreenCombineWord(corners, "word").Mesh()->VertexCount(), vertices);
    EXPECT_EQ(ScreenCombineWord(8, "word").Mesh()->Vertices()[6], (Vector3{1, 0, 6}));
    engine::Frame::Clear();
}

TEST(MeshWrapperTest, AMeshEndsWithItsWrapper) {
    engine::Handle<engine::Mesh> mesh;
    {
        ScreenQuad quad;
        mesh = quad.Mesh();
        quad.SetSize(0.5f, 0.25f);
        EXPECT_EQ(quad.GetPosOffset(), (Vector4{0, 0, 0.5f, 0.25f}));
        EXPECT_EQ(mesh->VertexCount(), 4);
    }
    EXPECT_FALSE(mesh);
    engine::Frame::Clear();
}

}  // namespace
}  // namespace render
