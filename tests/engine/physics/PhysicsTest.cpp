/*
 * Checks what rays, circles and points find among colliders, and the bounds that a box collider
 * gives. Tests place colliders through Make, one on a node of its own, and then ask Physics or the
 * collider itself. The fixture clears the frame afterwards, so counts of hits depend on one test's
 * colliders alone.
 */
#include <gtest/gtest.h>

#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

class Crate : public Renderer {
    ENGINE_TYPE(Crate);

public:
    Bounds LocalBounds() const override { return {{0, 1, 0}, {3, 1, 2}}; }
};
ENGINE_DEFINE(Crate, Renderer, "Test.Physics.Crate") {}

class PhysicsTest : public testing::Test {
protected:
    ~PhysicsTest() override { Frame::Clear(); }
    template <class T>
    T* Make(Vector3 position, Vector3 euler = {}, Vector3 scale = kOne) {
        Transform& place = Create<Node>()->GetTransform();
        place.SetPosition(position);
        place.SetEulerAngles(euler);
        place.SetLocalScale(scale);
        return place.GetNode().AddComponent<T>();
    }
};

TEST_F(PhysicsTest, ARayFindsTheNearestEnabledBoxes) {
    BoxCollider* far = Make<BoxCollider>({0, 0, 20}, {}, {4, 4, -4});
    BoxCollider* turned = Make<BoxCollider>({0, 0, 10}, {0, 45, 0}, {2, 2, 0});
    turned->center = {1, 0, 0};  // on the right, an edge away from the turned plate's middle
    turned->isTrigger = true;
    BoxCollider* around = Make<BoxCollider>({0, 0, 0}, {}, {5, 5, 5});
    BoxCollider* off = Make<BoxCollider>({0, 0, 5});
    off->SetEnabled(false);
    BoxCollider* layered = Make<BoxCollider>({0, 0, 6});
    layered->GetNode().layer = 5;

    Physics::Hit hits[50];
    Ray ray{{0.8f, 0, 0}, {0, 0, 1}};
    // The ray starts inside the big box around the origin, which therefore gives no hit.
    ASSERT_EQ(Physics::Raycast(ray, hits, 100, ~(1 << 5)), 2);
    EXPECT_EQ(hits[0].collider, turned);
    // The plate's middle lies 2 along its turned x axis, so the plate begins 1 from the node, at x
    // 0.71. At x 0.8 it has come 0.8 nearer, to z 9.2.
    EXPECT_NEAR(hits[0].distance, 9.2f, 1e-4f);
    EXPECT_EQ(hits[1].collider, far);
    EXPECT_LT(Distance(hits[1].point, {0.8f, 0, 18}), 1e-4f);
    EXPECT_EQ(Physics::Raycast(ray, hits, 12), 1);
    EXPECT_EQ(Physics::Raycast(ray, std::span(hits, 1), 100), 1);
    // At x 0 the ray misses the plate and ignores the disabled box. It meets the big box from
    // outside, then the one on layer 5, which no mask leaves out here, then the far one.
    EXPECT_EQ(Physics::Raycast({{0, 0, -9}, {0, 0, 1}}, hits, 100), 3);
    EXPECT_EQ(hits[0].collider, around);
    DestroyImmediate(&far->GetNode());
    EXPECT_EQ(Physics::Raycast(ray, hits, 100, 1), 1);
}

TEST_F(PhysicsTest, BoundsHoldTheTurnedBox) {
    BoxCollider* box = Make<BoxCollider>({1, 2, 3}, {0, 0, 90}, {2, 1, 1});
    box->center = {1, 0, 0};
    box->size = {3, 1, 5};
    Bounds bounds = box->GetBounds();
    // The scale makes the centre 2 instead of 1, and the quarter turn points it up: 2 + 2 = 4. The
    // size 3 becomes 6 and moves from x to y.
    EXPECT_LT(Distance(bounds.center, {1, 4, 3}), 1e-4f);
    EXPECT_LT(Distance(bounds.Size(), {1, 6, 5}), 1e-4f);

    // A box collider added beside a renderer takes on the renderer's local bounds, so the crate
    // must be there first.
    Node& crate = Make<Crate>({})->GetNode();
    EXPECT_EQ(crate.AddComponent<BoxCollider>()->GetBounds(), (Bounds{{0, 1, 0}, {3, 1, 2}}));
}

TEST_F(PhysicsTest, FlatShapesAnswerPointsCirclesAndRays) {
    BoxCollider2D* box = Make<BoxCollider2D>({10, 0, 0}, {0, 0, 45});
    box->size = {2, 2};
    // The radius follows the larger scale: 0.5 * 4 = 2 around (20, 4), so the circle begins at y
    // 2.
    CircleCollider2D* circle = Make<CircleCollider2D>({20, 0, 0}, {}, {2, 4, 1});
    circle->offset = {0, 1};
    PolygonCollider2D* triangle = Make<PolygonCollider2D>({30, 0, 0});
    triangle->points = {{-1, -1}, {1, -1}, {0, 1}};
    Make<PolygonCollider2D>({0, 0, 0});

    struct {
        Collider2D* shape;
        Vector2 inside, outside;  // the second is less than 0.3 away
    } cases[] = {
        {box, {11.3f, 0}, {10.9f, 0.9f}}, {circle, {20, 2.1f}, {20, 1.9f}}, {triangle, {30, 0.9f}, {30.5f, 0.2f}}};
    for (const auto& each : cases) {
        EXPECT_TRUE(each.shape->OverlapPoint(each.inside));
        EXPECT_FALSE(each.shape->OverlapPoint(each.outside));
        ASSERT_EQ(Physics::OverlapCircle2D(each.outside, 0.3f).size(), 1u);
        EXPECT_EQ(Physics::OverlapCircle2D(each.outside, 0.3f)[0], each.shape);
    }
    Physics::Hit2D hits[50];
    // The direction is not of length 1, yet distances come out in world units. The polygon without
    // points at the origin gives no hit.
    EXPECT_EQ(Physics::Raycast2D({0, 0}, {3, 0}, hits), 2);
    EXPECT_NEAR(hits[0].distance, 10 - std::sqrt(2.0f), 1e-4f);
    EXPECT_NEAR(hits[1].distance, 29.5f, 1e-4f);
    EXPECT_EQ(Physics::Raycast2D({20, 10}, {0, -1}, hits), 1);
    EXPECT_NEAR(hits[0].distance, 4, 1e-4f);
    EXPECT_EQ(Physics::Raycast2D({20, 10}, {0, 1}, hits), 0);
    // A flat ray that starts inside a shape does hit it, at distance 0, unlike the ray among boxes
    // above.
    EXPECT_EQ(Physics::Raycast2D({10, 0}, {-1, 0}, hits), 1);
    EXPECT_EQ(hits[0].distance, 0);
}

}  // namespace
}  // namespace engine
