/*
 * Draws a chain of two strands between two points on a clock that the test moves by hand. Step
 * adds seconds and runs one frame; Draw then gives one letter per sampled point. Later the node is
 * switched off and on, copied, given another layer and left without a camera.
 */
#include "engine/render/Stage.h"
#include "render/ribbons/ChainBehaviour.h"

namespace render {
namespace {

using engine::Node;

class ChainTest : public engine::Stage {
protected:
    ChainTest() {
        engine::Time::SetClock([this] { return now; });
        engine::Frame::Run();
    }
    ~ChainTest() override { engine::Time::SetClock(nullptr); }
    void Step(double seconds) {
        now += seconds;
        engine::Frame::Run();
    }
    double now = 0;
};

TEST_F(ChainTest, AChainGrowsFromItsSourceAndFacesTheCamera) {
    Node* node = engine::Create<Node>("chain");
    node->SetActive(false);
    auto* chain = node->AddComponent<ChainBehaviour>();
    chain->mMaterial[0] = chain->mMaterial[1] = Paint(engine::kClearPaint, engine::kRed);
    chain->mSubChainNum = 2;
    chain->srcPos = {-1.5f, 0, 0};
    chain->destPos = {1.5f, 0, 0};
    node->SetActive(true);
    Step(0.15);
    EXPECT_EQ(Draw({{-1, 0}, {-0.2f, 0}, {0.2f, 0}, {-1, 0.4f}, {-1, 0.6f}}), "rrkrk");
    // After 0.15 s the tip was between -0.2 and 0.2; after 0.35 s it has reached 1.5 and goes no
    // further, so 1.6 stays black.
    Step(0.2);
    EXPECT_EQ(Draw({{1.4f, 0}, {1.6f, 0}}), "rk");

    node->SetActive(false);
    node->SetActive(true);
    Step(0.15);
    EXPECT_EQ(Draw({{-0.2f, 0}, {0.2f, 0}}), "rk") << "it grows anew";
    EXPECT_EQ(node->GetTransform().ChildCount(), 2);
    EXPECT_EQ(node->Clone()->GetTransform().ChildCount(), 2);
    node->layer = 9;
    Step(0.1);
    EXPECT_EQ(node->GetTransform().Child(1)->GetNode().layer, 9) << "as when its object moves to a photo stage";
    engine::DestroyImmediate(&camera->GetNode());
    Step(0.1);
    EXPECT_EQ(logged, "");
}

}  // namespace
}  // namespace render
