/*
 * Checks how points, circles and rays find colliders and shapes, using small scenes whose answers
 * can be worked out by hand. The fixture builds a node and puts one component on it; a test then
 * changes that component or its transform and asks again. The first tests go through
 * PhysicsQueryUtil, which searches the whole scene, so what one test makes must be gone before the
 * next. Later tests ask a shape directly, and the last ones cover trigger shapes, their stored
 * form and the logged Physics2DEx calls.
 */
#include <gmock/gmock.h>

#include "core/parallel/Waiting.h"
#include "core/stream/QelmarStream.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "render/picking/Collider2DEx.h"
#include "render/picking/ColliderEx.h"
#include "render/picking/ColliderShape.h"
#include "render/picking/Physics2DEx.h"
#include "render/picking/PhysicsQueryUtil.h"
#include "render/picking/PickShape.h"

namespace render {
namespace {

using engine::Ray;
using engine::Vector2;
using engine::Vector3;
using testing::ElementsAre;
using testing::HasSubstr;

class PickingTest : public testing::Test {
protected:
    // Tests compare complete result lists and hit counts, so a collider left over from an earlier
    // test would make them fail. Most tests destroy nothing themselves and rely on this.
    ~PickingTest() override { engine::Frame::Clear(); }

    // The scale defaults to kOne, since {} would be a scale of zero and leave a shape without
    // extent.
    engine::Node& MakeNode(Vector3 position = {}, Vector3 scale = engine::kOne, Vector3 euler = {}) {
        engine::Transform& place = engine::Create<engine::Node>()->GetTransform();
        place.SetPosition(position);
        place.SetLocalScale(scale);
        place.SetEulerAngles(euler);
        return place.GetNode();
    }
    template <class T>
    T* Make(Vector3 position = {}, Vector3 scale = engine::kOne, Vector3 euler = {}) {
        return MakeNode(position, scale, euler).AddComponent<T>();
    }
    // The buffer is cut down to the number of hits, so that ElementsAre sees no unused slots. More
    // than 50 hits would not fit.
    std::vector<Collider2DQuick*> At(Vector2 point) {
        std::vector<Collider2DQuick*> found(50);
        found.resize(PhysicsQueryUtil::OverlapPointAll(point, found));
        return found;
    }
};

// ---- Quick colliders ----

TEST_F(PickingTest, ATouchFindsBoxesWhereTheirNodesStand) {
    auto* box = Make<BoxCollider2DQuick>({10, 0, 0}, {2, 2, 1});
    // The offset is scaled with the node: the centre lies at 10 + 2 * 1 = 12 and the right edge at
    // 13. The touch at (13, 1) is exactly on the corner and still counts.
    box->offset = {1, 0};
    EXPECT_THAT(At({13, 1}), ElementsAre(box));
    EXPECT_THAT(At({13.01f, 1}), ElementsAre());
    box->GetTransform().SetEulerAngles({0, 180, 0});  // seen from behind, it stays where it was
    EXPECT_THAT(At({12.9f, 1}), ElementsAre(box));
    // The centre moves to (2, 5), so x = 3 is the right edge again. No call tells the collider
    // about the move.
    box->GetTransform().SetPosition({0, 5, 0});
    EXPECT_THAT(At({3, 5}), ElementsAre(box));
    box->GetNode().SetActive(false);
    EXPECT_THAT(At({3, 5}), ElementsAre());
}

// A hit stores the squared distance from the circle's centre to the box in colliderRadius, and a
// miss stores -1. From x = 0.8 it is 0.3 to the edge at 0.5, hence 0.09. A centre inside gives 0,
// even with no radius, but a zero radius on the edge is a miss.
TEST_F(PickingTest, ACircleTellsHowNearEachBoxIs) {
    auto* box = Make<BoxCollider2DQuick>();
    struct {
        Vector2 center;
        float radius, result;
    } const cases[] = {
        {{0, 0}, 0.2f, 0}, {{0.8f, 0}, 0.4f, 0.09f}, {{0.5f, 0}, 0, -1}, {{0, 0}, 0, 0}, {{2, 2}, 1, -1}};
    for (const auto& row : cases) {
        // Left uninitialised on purpose of the last check: after a miss found[0] must be null, so
        // the query itself has to write that null.
        Collider2DQuick* found[50];
        EXPECT_EQ(PhysicsQueryUtil::OverlapPointInRadiusAll(row.center, row.radius, found), row.result >= 0);
        EXPECT_NEAR(box->colliderRadius, row.result, 1e-6) << row.center.x << " " << row.radius;
        EXPECT_EQ(found[0], row.result >= 0 ? box : nullptr);
    }
}

TEST_F(PickingTest, TooManyBoxesUnderATouchAreLogged) {
    for (int i = 0; i < 60; ++i) Make<BoxCollider2DQuick>();
    core::LogLines log;
    std::vector<Collider2DQuick*> found(50);
    // Only 49 of the 50 slots are filled, which leaves one for the null that ends the list.
    // OverlapPointAll below fills its 7 slots completely.
    EXPECT_EQ(PhysicsQueryUtil::OverlapPointInRadiusAll({}, 1, found), 49);
    EXPECT_THAT(log.Take(), ElementsAre(HasSubstr("UI拾取包围kq盒过多")));
    EXPECT_EQ(PhysicsQueryUtil::OverlapPointAll({}, std::span(found).first(7)), 7) << "no more than there is room for";
}

TEST_F(PickingTest, ANewColliderOnANodeOutlivesTheOneThatItReplaces) {
    auto* old = Make<BoxCollider2DQuick>();
    auto* fresh = old->GetNode().AddComponent<BoxCollider2DQuick>();
    EXPECT_THAT(At({}), ElementsAre(fresh));
    // The old collider goes while the new one is in use. If it were taken out by its node instead
    // of by its own identity, the new one would vanish from the search too.
    engine::DestroyImmediate(old);
    EXPECT_THAT(At({}), ElementsAre(fresh));
    engine::DestroyImmediate(fresh);
    EXPECT_THAT(At({}), ElementsAre());
}

TEST_F(PickingTest, PolygonsHoldWhatLiesBetweenTheirSides) {
    auto* polygon = Make<PolygonCollider2DQuick>();
    // The first three rows copy the corners a new polygon starts with, so the table must be built
    // before the loop overwrites m_points. The six-cornered rows form an L: (50, 150) lies in its
    // upright arm, (150, 100.5) just above its foot. No corners means nothing is inside.
    struct {
        std::vector<Vector2> corners;
        Vector2 point;
        bool inside;
    } const cases[] = {
        {polygon->m_points, {0.5f, 0.2f}, true},
        {polygon->m_points, {0.8f, -0.5f}, false},
        {polygon->m_points, {0, 0.95f}, true},  // in its tip
        {{{-100, -100}, {100, -100}, {100, 100}, {-100, 100}}, {99, 99}, true},
        {{{-100, -100}, {100, -100}, {100, 100}, {-100, 100}}, {101, 0}, false},
        {{{0, 0}, {200, 0}, {200, 100}, {100, 100}, {100, 200}, {0, 200}}, {50, 150}, true},
        {{{0, 0}, {200, 0}, {200, 100}, {100, 100}, {100, 200}, {0, 200}}, {150, 100.5f}, false},
        {{}, {0, 0}, false},
    };
    for (const auto& row : cases) {
        polygon->m_points = row.corners;
        EXPECT_EQ(polygon->OverlapPoint(row.point), row.inside) << row.corners.size() << ": " << row.point.x;
    }
}

TEST_F(PickingTest, ARayFindsTheEnginesCollidersFirst) {
    auto* quick = Make<BoxCollider2DQuick>({0, 0, 5});
    Make<BoxCollider2DQuick>({9, 0, 0});
    auto* crate = Make<engine::BoxCollider>({0, 0, 20});
    RayHitEx hits[3];
    // The crate comes first although it is farther away, so the order goes by kind of collider and
    // not by distance. The box at x = 9 is missed, and the quick one is hit at z = 5, which is 15
    // from the origin at -10.
    ASSERT_EQ(PhysicsQueryUtil::RaycastNonAlloc({{0.2f, 0.1f, -10}, {0, 0, 1}}, hits, 100, -1), 2);
    EXPECT_EQ(hits[0].gameobject, &crate->GetNode());
    EXPECT_EQ(hits[1].gameobject, &quick->GetNode());
    EXPECT_EQ(hits[1].distance, 15);
    EXPECT_EQ(hits[1].point, (Vector3{0.2f, 0.1f, 5}));
    // A buffer without room gives 0 hits, even though this ray would meet both colliders.
    EXPECT_EQ(PhysicsQueryUtil::RaycastNonAlloc({{0, 0, -10}, {0, 0, 1}}, {}, 100, -1), 0);
    EXPECT_EQ(RayHeightUtil::Raycast(0, {{0, 10, 0}, {0, -1, 0}}), Vector3());
}

// ---- Shapes of stored objects ----

TEST_F(PickingTest, ABoxThatTurnsIsPlacedWhenItIsFirstAsked) {
    auto* box = Make<BoxCollider2DEx>({10, 20, 5}, engine::kOne, {0, 0, 90});
    // Turned by 90 degrees, the 2 by 4 box covers x from 8 to 12 and y from 19 to 21. Both points
    // below would get the opposite answer if the turn were ignored.
    box->SetSize({2, 4});
    EXPECT_TRUE(box->OverlapPoint({11.5f, 20.9f}));
    EXPECT_FALSE(box->OverlapPoint({10, 21.5f}));
    // The last two arguments are a range of z that includes its ends: the box at z = 5 is within 5
    // to 5, but not within 5.1 to 9.
    EXPECT_TRUE(box->_Physic2DOverlapPoint({10, 20}, 5, 5));
    EXPECT_FALSE(box->_Physic2DOverlapPoint({10, 20}, 5.1f, 9));
    // The box is fitted around the points without regard to z: x runs from -1 to 3 and y from 1 to
    // 5, giving centre (1, 3) and size (4, 4).
    box->AutoCalculate(std::vector<Vector3>{{3, 1, 0}, {1, 5, 0}, {-1, 2, 0}});
    EXPECT_EQ(box->center(), (Vector2{1, 3}));
    EXPECT_EQ(box->size(), (Vector2{4, 4}));

    auto* quick = Make<BoxCollider2DQuickEx>({100, 0, 0});
    quick->SetOffsetAndSize({5, 5}, {2, 2});
    EXPECT_TRUE(quick->OverlapPoint({105, 5}));
    EXPECT_FALSE(quick->OverlapPoint({5, 5}));
    EXPECT_TRUE(Make<PolygonCollider2DQuickEx>({9, 9, 0})->OverlapPoint({9, 9}));
}

TEST_F(PickingTest, RaysHitSolidShapesThatTheyEnter) {
    auto* box = Make<BoxColliderEx>();
    box->SetSize({2, 2, 2});
    auto* sphere = Make<SphereColliderEx>({}, {1, 3, 2});
    sphere->SetRadius(0.5f);
    RaycastHitEx hit;
    // A distance of -1 marks an expected miss. The box's front is at z = -1, so a ray from -5
    // travels 4, and its very edge counts. A ray that starts inside doesn't hit. The sphere takes
    // the largest scale: 0.5 * 3 = 1.5, hence 5 - 1.5 = 3.5.
    struct {
        ColliderEx* shape;
        Ray ray;
        float distance;
    } const cases[] = {
        {box, {{0, 0, -5}, {0, 0, 1}}, 4},        {box, {{1, 1, -5}, {0, 0, 1}}, 4},
        {box, {{0, 0, 0}, {0, 0, 1}}, -1},        {box, {{0, 0, -5}, {0, 0, -1}}, -1},
        {box, {{0, 1.1f, -5}, {0, 0, 1}}, -1},    {sphere, {{0, 0, -5}, {0, 0, 1}}, 3.5f},
        {sphere, {{0, 1.6f, -5}, {0, 0, 1}}, -1},
    };
    for (const auto& row : cases) {
        ASSERT_EQ(row.shape->Raycast(row.ray, hit, 10), row.distance >= 0) << row.ray.origin.z;
        if (row.distance < 0) continue;
        EXPECT_NEAR(hit.distance, row.distance, 1e-5);
        EXPECT_EQ(hit.collider, row.shape);
    }
    EXPECT_FALSE(box->Raycast(cases[0].ray, hit, 3.9f));
    box->GetTransform().SetEulerAngles({0, 45, 0});
    // Set after the turn, so that the bounds take it in: half a side of 1 at 45 degrees reaches
    // cos 45 + sin 45, the root of 2, along x.
    box->SetLocalBox({}, {2, 2, 2});
    EXPECT_NEAR(box->bounds().extents.x, std::sqrt(2), 1e-5);
}

TEST_F(PickingTest, PickShapesFollowTheirObject) {
    engine::Transform& place = MakeNode({0, 0, 10}, {1, 3, 2}).GetTransform();
    PickSphere sphere(place);
    // The radius is half a side, not half a diagonal, times the largest scale: 1 * 3 = 3. So 2.9
    // is a hit and 3.1 is not.
    sphere.FitBounds({-1, -1, -1}, {1, 1, 1});
    EXPECT_TRUE(sphere.HitTest({2.9f, 0, 0}, {0, 0, 1}));
    EXPECT_TRUE(sphere.HitTest({0, 0, 50}, {0, 0, 1})) << "also behind the ray";
    EXPECT_FALSE(sphere.HitTest({3.1f, 0, 0}, {0, 0, 1}));
    PickBox box(place);
    // Scaled by (1, 3, 2), the box covers x from 0 to 2 and y from 0 to 6. After the move below x
    // starts at 5, without fitting it again.
    box.FitBounds({0, 0, 0}, {2, 2, 2});
    EXPECT_TRUE(box.HitTest({1.9f, 3.9f, 0}, {0, 0, 1}));
    EXPECT_FALSE(box.HitTest({2.1f, 3.9f, 0}, {0, 0, 1}));
    place.SetPosition({5, 0, 10});
    EXPECT_FALSE(box.HitTest({1.9f, 3.9f, 0}, {0, 0, 1}));
    // The shape may outlive its object. It then answers false, even at (6, 1), which the moved box
    // covered. The reference place must not be used from here on.
    engine::DestroyImmediate(&place.GetNode());
    EXPECT_FALSE(box.HitTest({6, 1, 0}, {0, 0, 1}));
    EXPECT_TRUE(PosedBox({}, {2, 2, 2}, {}).HitTest({0.9f, 0, -5}, {0, 0, 1}));
}

TEST_F(PickingTest, TrianglesAreHitFromBothSides) {
    // The result is the distance along the ray, negative when the triangle lies behind its origin.
    // The point (0.75, 0.75) is past the slanted side, as 0.75 + 0.75 > 1, and the last ray runs
    // parallel to the triangle.
    const Vector3 a{0, 0, 0}, b{1, 0, 0}, c{0, 1, 0};
    EXPECT_EQ(RayTriangleUtil::Intersect({{0.25f, 0.25f, -1}, {0, 0, 1}}, a, b, c), 1);
    EXPECT_EQ(RayTriangleUtil::Intersect({{0.25f, 0.25f, 2}, {0, 0, 1}}, a, b, c), -2);
    EXPECT_EQ(RayTriangleUtil::Intersect({{0.25f, 0.25f, 2}, {0, 0, -1}}, a, b, c), 2);
    EXPECT_EQ(RayTriangleUtil::Intersect({{0.75f, 0.75f, -1}, {0, 0, 1}}, a, b, c), -1);
    EXPECT_EQ(RayTriangleUtil::Intersect({{0, 0, -1}, {1, 0, 0}}, a, b, c), -1);
}

TEST_F(PickingTest, TriggerShapesTouchCircles) {
    const TriangleShape triangle({0, 0}, {4, 0}, {0, 4});
    const SectorShape sector({0, 0}, 10, 1);
    const QuadShape quad({0, 0}, {2, 2});
    struct {
        // Held by reference, so the shapes above must outlive the table. The quad's corner (1, 1)
        // is 1.414 from (2, 2), between the radii 1.4 and 1.5. In the triangle, (1, 1) is 1 from
        // two sides, so a radius of 0.9 fits and 1.1 doesn't.
        const Shape& shape;
        CircleShape circle;
        bool touches, contains;
    } const cases[] = {
        {quad, {{0, 0}, 1}, true, true},        {quad, {{0, 0}, 1.1f}, true, false},
        {quad, {{2, 2}, 1.4f}, false, false},   {quad, {{2, 2}, 1.5f}, true, false},
        {triangle, {{1, 1}, 0.9f}, true, true}, {triangle, {{1, 1}, 1.1f}, true, false},
        {triangle, {{6, 0}, 1}, false, false},  {triangle, {{-1, 2}, 1}, true, false},
        {sector, {{0, 10.5f}, 1}, true, true},  {sector, {{0, -3}, 1}, false, true},
        {sector, {{9, 0}, 1}, false, true},
    };
    int row = 0;
    for (const auto& test : cases) {
        EXPECT_EQ(test.shape.IntersectsCircle(test.circle), test.touches) << row;
        EXPECT_EQ(test.shape.ContainsCircle(test.circle), test.contains) << row++;
    }
    std::vector<Vector2> points;
    // Crossings are added to the list without clearing it. A line that starts in the centre
    // crosses once, so its ends count and it isn't taken as endless.
    LineShape({-5, 0}, {5, 0}).CrossCircle({{0, 0}, 2}, points);
    LineShape({0, 0}, {5, 0}).CrossCircle({{0, 0}, 2}, points);
    EXPECT_THAT(points, ElementsAre(Vector2{-2, 0}, Vector2{2, 0}, Vector2{2, 0}));
}

TEST_F(PickingTest, StoredShapesComeBackAndStandWhereTheirOwnerDoes) {
    QuadShapeData stored;
    stored.offset = {1, 0};
    stored.size = {2, 4};
    core::QelmarStream out;
    stored.Save(out);
    // Has to be read before the next line, which detaches the stream's memory and hands it to the
    // reader.
    EXPECT_EQ(out.GetBytes().size(), 20u);
    core::QelmarStream in(out.DetachMemoryStream(), true);
    QuadShapeData read;
    read.Load(in);
    const auto clone = read.Clone();
    const auto shape = Shape::Create(*clone);
    // The offset is scaled, turned and then moved: (1, 0) becomes (2, 0), then (0, 2), then (10,
    // 2). The size is only scaled, to (4, 8).
    shape->PlaceInWorld(*clone, MakeNode({10, 0, 0}, {2, 2, 2}, {0, 0, 90}).GetTransform());
    const auto& quad = dynamic_cast<const QuadShape&>(*shape);
    EXPECT_NEAR(quad.Position.x, 10, 1e-5);
    EXPECT_NEAR(quad.Position.y, 2, 1e-5);
    EXPECT_EQ(quad.Size, (Vector2{4, 8}));
    // Turned, the quad reaches from x = 6 to 14, so a circle that starts at 6.1 fits. Unturned it
    // would begin at 8.
    EXPECT_TRUE(quad.ContainsCircle({{6.5f, 2}, 0.4f}));
}

TEST_F(PickingTest, AskingForPhysicsIsLogged) {
    core::LogLines log;
    EXPECT_EQ(Physics2DEx::gravity(), Vector2());
    EXPECT_EQ(Physics2DEx::RaycastNonAlloc(Vector2(), Vector2(), 1.0f), -1);
    Physics2DEx::IgnoreLayerCollision(1, 2, true);
    Physics2DEx::Set_velocityIterations(8);
    // One line for each call, in the order of the calls. The setter's text has two spaces after
    // the dash where the getter's has one, and both must match exactly.
    EXPECT_THAT(log.Take(), ElementsAre(HasSubstr("Physics2D - 使用了未实现的getter[gravity]"),
                                        HasSubstr("[RaycastNonAlloc]"), HasSubstr("功能[IgnoreLayerCollision]"),
                                        HasSubstr("Physics2D -  使用了未实现的setter[velocityIterations]")));
}

}  // namespace
}  // namespace render
