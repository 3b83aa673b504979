/*
 * Checks how a widget gets its place and size from its anchors, from a resize and from a change of
 * pivot, and how bounds are gathered from widgets. Most tests build patches under the fixture, tie
 * the sides of one to another, change the target, run a frame and compare the text that Where
 * gives. An anchor with eOnUpdate takes up a changed target when a frame runs, so a check after
 * such a change has to come after Frame::Run. SetAnchor and SetScreenRect place the widget at once
 * and are checked without a frame.
 */
#include "render/picking/Collider2DQuick.h"
#include "ui/Interface.h"
#include "ui/event/UITools.h"
#include "ui/widget/UIMath.h"
#include "ui/widget/UIView.h"

namespace ui {

ENGINE_DEFINE(Patch, UIWidget, "Test.Patch") {}

namespace {

using engine::Vector3;

// Adds the one-line form of a widget's place and size, so that a failed comparison shows all four
// numbers together.
class Anchors : public Interface {
protected:
    /// "x,y width x height" of a widget in its parent.
    static std::string Where(const UIWidget& widget) {
        // The place is that of the pivot, not of a corner. The casts cut toward zero, so a
        // fraction of a unit doesn't show: 5.5 reads as 5.
        Vector3 place = widget.GetTransform().LocalPosition();
        return std::to_string(static_cast<int>(place.x)) + "," + std::to_string(static_cast<int>(place.y)) + " " +
               std::to_string(widget.width()) + "x" + std::to_string(widget.height());
    }
};

TEST_F(Anchors, SidesFollowTheirTarget) {
    Patch* target = AddPatch({.x = 5, .width = 60, .height = 40});
    Patch* patch = AddPatch({});
    // The offsets go left, bottom, right, top. The target spans -25 to 35, so the patch spans -15
    // to 25: 40 wide around 5. Its height runs from -15 to 15.
    patch->SetAnchor(&target->GetNode(), 10, 5, -10, -5);
    EXPECT_EQ(Where(*patch), "5,0 40x30");
    patch->updateAnchors = AnchorUpdate::eOnUpdate;
    // The target now spans -15 to 25, which leaves -5 to 15 for the patch.
    target->SetWidth(40);
    engine::Frame::Run();
    EXPECT_EQ(Where(*patch), "5,0 20x30");

    // Only once after it was enabled.
    patch->updateAnchors = AnchorUpdate::eOnEnable;
    target->SetWidth(60);
    engine::Frame::Run();
    EXPECT_EQ(Where(*patch), "5,0 20x30");
    // Only switching it off and on again lets the patch catch up with the width of 60 set above.
    patch->SetEnabled(false);
    patch->SetEnabled(true);
    engine::Frame::Run();
    EXPECT_EQ(Where(*patch), "5,0 40x30");

    // None also drops the targets, so the sides have to be given anew afterwards. Without offsets
    // they then lie exactly on those of the target.
    patch->SetAnchorType(AnchorType::None);
    EXPECT_FALSE(patch->isAnchored());
    EXPECT_FALSE(patch->leftAnchor->target);
    patch->SetAnchor(&target->GetNode());
    EXPECT_EQ(Where(*patch), "5,0 60x40");
}

TEST_F(Anchors, AChainSettlesWithinOneFrame) {
    // The last one was made first, so it is asked first.
    std::vector<Patch*> chain;
    for (int i = 0; i < 4; ++i) chain.push_back(AddPatch({.width = 60, .height = 40}));
    for (std::size_t i = 0; i + 1 < chain.size(); ++i) {
        chain[i]->updateAnchors = AnchorUpdate::eOnUpdate;
        chain[i]->SetAnchor(&chain[i + 1]->GetNode(), 2, 0, 0, 0);
    }
    engine::Frame::Run();
    // The last link shrinks to -20 to 20. Each link before it starts 2 further right, so the first
    // one spans -14 to 20: 34 wide around 3. If links were settled in the order of their making,
    // the first would still see old sides after one frame.
    chain[3]->SetWidth(40);
    engine::Frame::Run();
    EXPECT_EQ(Where(*chain[0]), "3,0 34x40");

    chain[3]->updateAnchors = AnchorUpdate::eOnUpdate;  // a ring must not hang
    chain[3]->SetAnchor(&chain[0]->GetNode(), 0, 0, 0, 0);
    engine::Frame::Run();

    // A target goes along with the window that it lies in.
    Patch *mark = AddPatch({}), *window = AddPatch({}), *screen = AddPatch({.width = 60, .height = 40});
    // The button is no anchored widget itself but moves with its parent. Window has to follow
    // screen to 7 before mark reads the button at 7 + 10 = 17, although mark was made before both.
    Patch* button = AddPatch(window->GetTransform(), {.x = 10, .width = 10, .height = 10});
    mark->updateAnchors = window->updateAnchors = AnchorUpdate::eOnUpdate;
    mark->SetAnchor(&button->GetNode(), 0, 0, 0, 0);
    window->SetAnchor(&screen->GetNode(), 0, 0, 0, 0);
    screen->GetTransform().SetLocalPosition({7, 0, 0});
    engine::Frame::Run();
    EXPECT_EQ(Where(*mark), "17,0 10x10");
}

TEST_F(Anchors, CountFromTheScreenToo) {
    engine::Frame::Run();
    Patch* corner = AddPatch({});
    corner->updateAnchors = AnchorUpdate::eOnUpdate;
    // Counted from the upper left corner of the screen, with y going down. On a screen of 80 by 60
    // around the origin the centre is -40 + 3 + 10 = -27 and 30 - 4 - 5 = 21. The bottom side
    // hangs on the upper edge too, at -(4 + 10) = -14, so a resized screen moves the widget but
    // keeps its size.
    corner->SetScreenRect(3, 4, 20, 10);
    EXPECT_EQ(Where(*corner), "-27,21 20x10");
    EXPECT_EQ(corner->bottomAnchor->absolute, -14);
    engine::Window::SetSize(160, 100);
    engine::Frame::Run();
    EXPECT_EQ(Where(*corner), "-67,41 20x10");

    // A camera is a target as well, and so is a node without any size.
    corner->SetAnchor(&camera->GetNode(), UIRect::Sides{.left = 1, .leftOffset = -20, .topOffset = 0});
    EXPECT_EQ(Where(*corner), "70,0 20x100");
    engine::Node* pin = AddNode("pin", panel->GetTransform(), {12, -8, 0});
    corner->SetAnchor(pin, -5, -5, 5, 5);
    EXPECT_EQ(Where(*corner), "12,-8 10x10");

    // A name over somebody's head, who steps behind the camera and comes back.
    corner->hideIfOffScreen = true;
    // The last step back to 5 matters: a widget hidden for being off screen must still be updated,
    // or it would never show again.
    for (const float z : {5.0f, -5.0f, 5.0f}) {
        pin->GetTransform().SetLocalPosition({12, -8, z});
        EXPECT_EQ(See({{12, -8}}), z < 0 ? "." : "w");
    }
}

TEST_F(Anchors, AClippedPanelFollowsThem) {
    Patch* frame = AddPatch({.x = 10, .width = 40, .height = 30});
    UIPanel* list = AddPanel("list", panel->GetTransform(), 1);
    list->GetTransform().SetLocalPosition({5, 0, 0});
    list->SetClipping(ClipMode::eSoftClip);
    list->updateAnchors = AnchorUpdate::eOnUpdate;
    list->SetAnchorType(AnchorType::Advanced);
    // The frame spans -10 to 30, so the clipped area runs from -8 to 28: 36 wide around 10. The
    // region counts from the panel, which stands at 5, hence a centre of 5.
    list->leftAnchor->Set(&frame->GetTransform(), 0, 2);
    list->rightAnchor->Set(&frame->GetTransform(), 1, -2);
    list->ResetAndUpdateAnchors();
    // Several frames, since an area that is added to its own offset again on each update would
    // drift only with time.
    for (int i = 0; i < 3; ++i) engine::Frame::Run();
    EXPECT_EQ(list->baseClipRegion(), (engine::Vector4{5, 0, 36, 200}));
    // What has no target stays where it is, also for a panel that stands elsewhere.
    list->GetTransform().SetLocalPosition({5, 7, 0});
    for (int i = 0; i < 3; ++i) engine::Frame::Run();
    EXPECT_EQ(list->baseClipRegion(), (engine::Vector4{5, 0, 36, 200}));

    list->SetAnchorType(AnchorType::None);
    list->SetRect(-10, -20, 31.4f, 20);
    // The width of 31.4 ends as an even 30. The corner may shift by a part of a unit through this,
    // so it is compared with a tolerance of 1.
    EXPECT_EQ(list->finalClipRegion().z, 30);
    Vector3 corner = list->GetTransform().LocalPosition() + list->GetLocalCorners()[0];
    EXPECT_NEAR(corner.x, -10, 1);
    EXPECT_NEAR(corner.y, -20, 1);
}

// A side with a target holds its edge when the width changes. With only the left one held at -10,
// a width of 30 reaches to 20 and the centre moves to 5. With both held and a centred pivot, each
// side takes half the difference, rounded down: 23 gives 1 per side and 22 in all, 17 gives -2 per
// side and 16.
TEST_F(Anchors, SizesKeepTheirRules) {
    struct Case {
        const char* what;
        Pivot pivot;
        bool left, right;
        int width;
        const char* expected;  ///< of a widget with 20 units around its pivot at 0
    };
    const Case cases[] = {
        {"free", Pivot::eCenter, false, false, 31, "0,0 31x20"},
        {"too small", Pivot::eCenter, false, false, 1, "0,0 2x20"},
        {"both sides", Pivot::eCenter, true, true, 23, "0,0 22x20"},
        {"both sides, smaller", Pivot::eCenter, true, true, 17, "0,0 16x20"},
        {"both sides, by one", Pivot::eCenter, true, true, 21, "0,0 20x20"},
        {"left side", Pivot::eCenter, true, false, 30, "5,0 30x20"},
        {"right side", Pivot::eCenter, false, true, 30, "-5,0 30x20"},
        {"pivot at the left", Pivot::eLeft, true, true, 25, "0,0 25x20"},
        {"pivot at the right", Pivot::eRight, true, true, 25, "0,0 25x20"},
    };
    Patch* target = AddPatch({.width = 40, .height = 40});
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        Patch* patch = AddPatch({});
        patch->SetRawPivot(c.pivot);
        patch->SetAnchorType(AnchorType::Advanced);
        if (c.left) patch->leftAnchor->target = &target->GetTransform();
        if (c.right) patch->rightAnchor->target = &target->GetTransform();
        patch->ResetAnchors();
        // Puts 20 units around the pivot, so that the pivot itself lies at 0 in every case: a
        // centred one starts at -10, a left one at 0, a right one at -20.
        patch->AnchorTo(-20 * patch->pivotOffset().x, -10, 20, 20);
        patch->SetWidth(c.width);
        EXPECT_EQ(Where(*patch), c.expected);
        // Working the place out again from the anchors must give the same result, or the widget
        // would creep with each update.
        patch->ResetAndUpdateAnchors();
        EXPECT_EQ(Where(*patch), c.expected);
    }
    target->keepAspectRatio = AspectRatioSource::eBasedOnWidth;
    target->aspectRatio = 2;
    // The side that the ratio is based on wins over the other argument: 100 / 2 = 50 here, and 10
    // * 2 = 20 below.
    target->SetDimensions(100, 10);
    EXPECT_EQ(target->height(), 50);
    target->keepAspectRatio = AspectRatioSource::eBasedOnHeight;
    target->SetDimensions(100, 10);
    EXPECT_EQ(target->width(), 20);
}

TEST_F(Anchors, DraggedEdgesLeaveTheOppositeOnesInPlace) {
    for (int pivot = 0; pivot < 9; ++pivot) {
        for (int dragged = 0; dragged < 9; ++dragged) {
            // 4 is the centre, which has no edge to drag.
            if (dragged == 4) continue;
            SCOPED_TRACE(std::to_string(pivot) + " " + std::to_string(dragged));
            Patch* patch = AddPatch({});
            patch->SetRawPivot(PivotUtil::FromInt(pivot));
            patch->GetTransform().SetLocalEulerAngles({0, 0, 90});
            FourPoints before = patch->GetSides(&panel->GetTransform());
            // The drag of 6, 4 is in the parent's axes. For a patch turned by 90 degrees it means
            // 4 along its width and -6 along its height. The left edge thus narrows it to 16, the
            // right one would give 24 but stops at 22, the top one gives 14 and the bottom one 26.
            UIMath::ResizeFromPivot(*patch, PivotUtil::FromInt(dragged), 6, 4, {.maxWidth = 22});
            FourPoints after = patch->GetSides(&panel->GetTransform());
            // Turned by 90 degrees, its left side lies below.
            int column = dragged % 3, row = dragged / 3;
            float width = after[2].y - after[0].y, height = after[3].x - after[1].x;
            EXPECT_NEAR(width, column == 0 ? 16 : column == 2 ? 22 : 20, 0.01f);
            EXPECT_NEAR(height, row == 2 ? 26 : row == 0 ? 14 : 20, 0.01f);
            // When the left edge is dragged the right one must stay, otherwise the left one. The
            // next line does the same for bottom and top.
            EXPECT_NEAR(column == 0 ? after[2].y : after[0].y, column == 0 ? before[2].y : before[0].y, 0.01f);
            EXPECT_NEAR(row == 0 ? after[3].x : after[1].x, row == 0 ? before[3].x : before[1].x, 0.01f);
            engine::DestroyImmediate(&patch->GetNode());
        }
    }
}

TEST_F(Anchors, ANewPivotLeavesTheWidgetWhereItShows) {
    Patch* patch = AddPatch({.x = 5, .y = 5, .width = 30, .height = 10});
    FourPoints before = patch->GetWorldCorners();
    // The patch spans -10 to 20 and 0 to 10, so its position moves to the corner at 20, 10 while
    // the corners stay.
    patch->SetPivot(Pivot::eTopRight);
    EXPECT_NEAR(engine::Distance(patch->GetWorldCorners()[0], before[0]), 0, 1e-5f);
    EXPECT_EQ(Where(*patch), "20,10 30x10");

    UITools::AddWidgetCollider(patch->GetNode());
    patch->autoResizeBoxCollider = true;
    // The offset counts from the pivot: from the left edge the middle is half of 30 away.
    patch->SetPivot(Pivot::eLeft);
    EXPECT_EQ(patch->GetNode().GetComponent<render::BoxCollider2DQuick>()->offset, (engine::Vector2{15, 0}))
        << "fingers find it there, too";
}

TEST_F(Anchors, BoundsHoldWhatShows) {
    // With no widgets the bounds are empty rather than endless.
    EXPECT_EQ(UIMath::CalculateWidgetBounds(&panel->GetTransform()).extents, Vector3());
    AddPatch({.x = 10});
    AddPatch({.x = -30})->needCalculateBound = false;
    AddPatch({.x = 50})->GetNode().SetActive(false);
    AddPatch({.x = 60})->SetEnabled(false);
    UIPanel* list = AddPanel("list", panel->GetTransform(), 1);
    list->SetClipping(ClipMode::eSoftClip);
    list->SetBaseClipRegion({0, 0, 10, 100});
    // A clipping panel counts with its region, not with its content: this wide patch adds only -5
    // to 5 and -50 to 50. The upper x of 20 comes from the patch at 10, and the three others after
    // it are left out.
    AddPatch(list->GetTransform(), {.width = 1000});
    engine::Bounds bounds = UIMath::CalculateWidgetBounds(&panel->GetTransform());
    EXPECT_EQ(bounds.Min(), (Vector3{-5, -50, 0}));
    EXPECT_EQ(bounds.Max(), (Vector3{20, 50, 0}));

    Patch* disabled = AddPatch(root->GetTransform(), {.x = 10});
    disabled->SetEnabled(false);
    // A disabled widget has no bounds to show, so its position stands in as the centre.
    EXPECT_EQ(UIMath::CalculateWorldWidgetBounds(&disabled->GetTransform()).center,
              disabled->GetTransform().Position());
}

}  // namespace
}  // namespace ui
