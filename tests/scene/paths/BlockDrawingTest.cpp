/*
 * Counts the quads in the meshes that the drawing puts into named nodes, after showing, repeated
 * calls and hiding. A name without a node counts as 0.
 */
#include <gtest/gtest.h>

#include "engine/render/MeshRenderer.h"
#include "scene/paths/BlockDrawing.h"
#include "scene/paths/Ground.h"

namespace scene {
namespace {

int QuadsOf(const char* name) {
    const engine::Node* node = engine::Node::Find(name);
    return node ? node->GetComponent<engine::MeshFilter>()->SharedMesh()->VertexCount() / 4 : 0;
}

TEST(BlockDrawing, ShowsWhatIsBlockedUntilItIsToggledAgain) {
    Ground ground({"##..#", "aa.b."});
    ground.grid.UseDynamicBlock(0);
    // Counted once the map exists but before the drawing does, so the comparison after the inner
    // block fails if the drawing's destructor leaves any object behind.
    const std::size_t before = engine::FindObjects<engine::Object>().size();
    {
        BlockDrawing drawing(ground.grid);
        drawing.ToggleDrawBlock();
        drawing.ToggleDrawDynamicBlock();
        drawing.DrawDynamicBlockById(1);
        drawing.DrawDynamicBlockById(1);
        EXPECT_EQ(QuadsOf("block"), 3);
        EXPECT_EQ(QuadsOf("blockDy"), 1);
        EXPECT_EQ(QuadsOf("dynamic block 1"), 1);
        drawing.HideDrawBlock();
        drawing.HideDrawBlock();
        EXPECT_EQ(QuadsOf("block"), 0);
    }
    EXPECT_EQ(engine::FindObjects<engine::Object>().size(), before);
}

}  // namespace
}  // namespace scene
