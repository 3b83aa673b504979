/*
 * Plays finger gestures on things that can be dragged and compares where they end up. Positions
 * count in the same units as the finger's way. Each check comes after the gesture and, where
 * something glides or springs, after enough frames for it to settle.
 */
#include "ui/Fingers.h"
#include "ui/scroll/UIDragObject.h"
#include "ui/tween/Types.h"

namespace ui {
namespace {

class DragObjectTest : public Fingers {
protected:
    DragObjectTest() { RegisterTweenTypes(); }

    Patch* patch = AddTouchable({.width = 20, .height = 10});
    const Vector3& Place() {
        place = patch->GetTransform().LocalPosition();
        return place;
    }
    Vector3 place;
};

TEST_F(DragObjectTest, ThingsGoWithTheFinger) {
    auto* drag = patch->GetNode().AddComponent<UIDragObject>();
    drag->dragEffect = DragEffect::eNone;
    Swipe({0, 0}, {20, 10}, 5);
    Wait(30);
    EXPECT_NEAR(Place().x, 20, 0.01f);
    EXPECT_NEAR(Place().y, 10, 0.01f);

    drag->dragEffect = DragEffect::eMomentum;
    Swipe({20, 10}, {10, 10}, 5);
    Wait(60);
    const float rest = Place().x;
    EXPECT_LT(rest, 5) << "it glides on";
    Wait(10);
    EXPECT_EQ(Place().x, rest);

    drag->dragEffect = DragEffect::eMomentumAndSpring;
    // The patch is 20 wide, so with its middle at 30 its right side lies on the edge at 40; the
    // finger pulls it 5 further.
    Swipe({rest, 10}, {35, 10}, 5);
    Wait(120);
    EXPECT_NEAR(Place().x, 30, 0.1f) << "back at the screen's edge";
}

TEST_F(DragObjectTest, ACameraShowsWhatTheFingerPulls) {
    AddPatch({.width = 160, .height = 60});
    auto* drag = camera->GetNode().AddComponent<UIDraggableCamera>();
    drag->content = &panel->GetTransform();
    UICamera::fallThrough = &camera->GetNode();
    const auto eyeAt = [this] { return camera->GetTransform().LocalPosition().x; };
    drag->dragEffect = DragEffect::eNone;
    Swipe({20, 20}, {0, 20}, 5);
    EXPECT_NEAR(eyeAt(), 20, 0.01f);
    drag->dragEffect = DragEffect::eMomentumAndSpring;
    // The content reaches to x = 80 and the eye sees 40 to each side, so it has to stop at 80 - 40
    // = 40.
    for (int i = 0; i < 3; ++i) Swipe({30, 20}, {-30, 20}, 5);
    Wait(120);
    EXPECT_NEAR(eyeAt(), 40, 0.1f) << "at the content's end";
    // This is static and would outlive the camera.
    UICamera::fallThrough = nullptr;
}

TEST_F(DragObjectTest, ACornerGoesWithTheFinger) {
    // The corner starts at (-10, 5), the opposite one stays at (10, -5). The size follows from the
    // whole way since the press: at x = 25 that is 34, and 20 - 34 ends at the least width, 2.
    patch->GetNode().AddComponent<UIDragResize>()->pivot = Pivot::eTopLeft;
    Down({-9, 4});
    Move({-19, 14});
    EXPECT_EQ(patch->width(), 30);
    EXPECT_EQ(patch->height(), 20);
    Move({25, 14});
    EXPECT_EQ(patch->width(), 2);
    Move({1, 14});
    EXPECT_EQ(patch->width(), 10) << "where the finger was beyond the other side, the corner waits for it";
    Up({1, 14});
    EXPECT_EQ(Place(), (Vector3{5, 5, 0}));
}

}  // namespace
}  // namespace ui
