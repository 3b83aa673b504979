/*
 * Checks the ways in which objects turn towards a camera: BillBoardBehaviour with the camera of
 * its world, CombinedBillBoard for many squares in one mesh, and small components for single
 * parts. The turning happens while a frame runs, so tests change a camera or a layer, run a frame
 * and then compare directions or drawn pixels. The fixture replaces the engine's clock with its
 * own, which Step moves on by a tenth of a second.
 */
#include <gmock/gmock.h>

#include "core/enums/TableTypes.h"
#include "core/log/Errors.h"
#include "core/parallel/Waiting.h"
#include "engine/render/Stage.h"
#include "render/billboards/BillBoardBehaviour.h"
#include "render/billboards/CombinedBillBoard.h"
#include "render/billboards/FacingParts.h"
#include "render/camera/RenderSystemManager.h"

namespace render {
namespace {

using engine::Node;
using engine::Vector3;

MATCHER_P(Near, point, "") {
    return Distance(arg, point) < 1e-4f;
}

class BillboardsTest : public engine::Stage {
protected:
    BillboardsTest() {
        // The clock reads a member of this fixture, which is why the destructor has to remove it
        // before the fixture is gone.
        engine::Time::SetClock([this] { return now; });
        engine::Frame::Run();
    }
    ~BillboardsTest() override { engine::Time::SetClock(nullptr); }
    void Step() {
        now += 0.1;
        engine::Frame::Run();
    }
    static Node& AddNode(const char* name) { return *engine::Create<Node>(name); }
    double now = 0;
};

TEST_F(BillboardsTest, BillboardsFaceTheCameraOfTheirWorld) {
    // Stage brings its own camera. It is switched off so that the one made by the render system is
    // the camera in use.
    camera->SetEnabled(false);
    RenderSystemManager system;
    system.InitSingleton();
    system.OnEngineInitedAndProLoadResLoaded();
    const engine::Handle<engine::Camera> main = system.GetMainCamera();
    main->GetTransform().SetEulerAngles({30, 90, 0});
    auto* board = engine::Create<Node>()->AddComponent<BillBoardBehaviour>();
    engine::Frame::Run();
    // Facing means the opposite direction: the board looks along the reversed view of the camera,
    // tilt included.
    EXPECT_THAT(board->GetTransform().Forward(), Near(-main->GetTransform().Forward()));
    board->m_uRotAxis = core::BillboardAxis::eAxisY;
    engine::Frame::Run();
    // About the Y axis the tilt is dropped. The camera looks along (0.87, -0.5, 0); reversed,
    // flattened and brought to length 1, this is (-1, 0, 0).
    EXPECT_THAT(board->GetTransform().Forward(), Near(Vector3{-1, 0, 0}));

    const auto film = CameraPipeline::Open<CameraPipeline>(core::WorldType::eCutSceneWorld);
    system.SetPipeline(film);
    // The layer selects the world and with it the camera. The new one has not been turned and
    // looks along +z, so the board must look along -z.
    board->GetNode().layer = static_cast<int>(core::LayerId::eCL_CutSceneWorld);
    engine::Frame::Run();
    EXPECT_THAT(board->GetTransform().Forward(), Near(Vector3{0, 0, -1}));
    board->SetBillboardCamera(main, true);
    board->GetNode().layer = 0;
    core::LogLines log;
    board->GetNode().layer = static_cast<int>(core::LayerId::eCL_UICutScene);
    engine::Frame::Run();
    EXPECT_THAT(board->GetTransform().Forward(), Near(Vector3{-1, 0, 0})) << "a fixed camera stays";
    // Enabling again makes the board look for a camera by its layer. None exists for this one, and
    // the log has to say so.
    board->SetEnabled(false);
    board->SetEnabled(true);
    EXPECT_THAT(log.Take(), testing::Contains(testing::HasSubstr("公告板脚kq本异常")));
    system.UnInitSingleton();
}

// The second drawing comes from a camera a quarter turn away. Squares that kept their direction
// would be seen from the edge and vanish, so the same letters show that they turned.
TEST_F(BillboardsTest, ManyBillboardsTurnWithOneCamera) {
    engine::Mesh* mesh = engine::Create<engine::Mesh>();
    std::vector<Vector3> corners;
    std::vector<engine::Vector2> numbers;
    // Both squares have the same corners around the origin. What tells them apart is the number in
    // the UV channel, which picks their entry in m_arrPos.
    for (float number : {0.0f, 1.0f}) {
        for (Vector3 corner : {Vector3{-0.4f, -0.4f, 0}, {-0.4f, 0.4f, 0}, {0.4f, 0.4f, 0}, {0.4f, -0.4f, 0}}) {
            corners.push_back(corner);
            numbers.push_back({number, 0});
        }
    }
    mesh->SetVertices(corners);
    mesh->SetUV(2, numbers);
    mesh->SetTriangles(std::vector{0, 1, 2, 0, 2, 3, 4, 5, 6, 4, 6, 7});
    // The node stands at (5, 5, 5), yet the squares are expected around the origin: their places
    // come from m_arrPos and are not shifted by the node.
    engine::MeshRenderer* renderer = AddSquare({5, 5, 5}, Paint("tessark/effect/billboards"));
    renderer->GetNode().GetComponent<engine::MeshFilter>()->SetSharedMesh(mesh);
    renderer->GetNode().AddComponent<CombinedBillBoard>()->m_arrPos = {{-1, 0, -1}, {1, 0, 1}};
    Step();
    // A square reaches 0.4 to either side of its place, so the left one covers -1.4 to -0.6. That
    // makes -0.7 white and leaves the middle black.
    EXPECT_EQ(Draw({{-1, 0}, {1, 0}, {0, 0}, {-0.7f, 0}}), "wwkw");
    camera->GetTransform().SetPosition({-10, 0, 0});
    camera->GetTransform().LookAt({});
    Step();
    EXPECT_EQ(Draw({{-1, 0}, {1, 0}, {0, 0}, {-0.7f, 0}}), "wwkw");
}

TEST_F(BillboardsTest, PartsFaceTheCamera) {
    camera->GetTransform().SetPosition({-5, 5, 0});
    camera->GetTransform().LookAt({});
    // The camera's component is added and given a step before the parts exist that turn with the
    // camera.
    camera->GetNode().AddComponent<CameraRotation>();
    Step();
    engine::Transform& face = AddNode("face").AddComponent<FaceCamera>()->GetTransform();
    engine::Transform& upright = AddNode("upright").AddComponent<PlatCamera>()->GetTransform();
    engine::Transform& beam = AddNode("beam").AddComponent<RotCamera>()->GetTransform();
    Step();
    EXPECT_NEAR(Dot(face.Forward(), camera->GetTransform().Forward()), -1, 0.001f);
    EXPECT_NEAR(Dot(face.Up(), camera->GetTransform().Up()), 1, 0.001f);
    // This part turns about the vertical alone: although the camera looks down at 45 degrees, up
    // stays up and the direction stays level.
    EXPECT_NEAR(upright.Up().y, 1, 0.001f);
    EXPECT_NEAR(upright.Forward().x, -1, 0.001f);
    // The beam is given three more steps before it is checked, unlike the other two parts.
    for (int i = 0; i < 3; ++i) Step();
    EXPECT_NEAR(beam.Forward().z, 1, 0.001f) << "it turns about its own length";
    // The sign is left open, because the flat side may face the camera from either side of the
    // beam.
    EXPECT_NEAR(std::abs(Dot(beam.Up(), camera->GetTransform().Forward())), 1, 0.001f);
}

}  // namespace
}  // namespace render
