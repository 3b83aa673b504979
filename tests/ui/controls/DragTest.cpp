/*
 * Drags items with simulated fingers between a bag, a box and a scrolling list, and checks where
 * they end up. A dragged item moves below UIDragDropRoot::root while the finger is down; on
 * release it goes into the container under the finger or back to its parent. The static
 * draggedItems list tells whether a drag is still open, so tests check that it empties again.
 * Restrictions decide whether a movement lifts the item or is left to the list, and a clone leaves
 * the original in place.
 */
#include "ui/Fingers.h"
#include "ui/controls/CommonDragDropItem.h"
#include "ui/controls/UIButton.h"
#include "ui/layout/UIGrid.h"
#include "ui/scroll/UIDragScrollView.h"
#include "ui/scroll/UIScrollView.h"

namespace ui {
namespace {

/// A red item in a bag on the left, and a box on the right.
class DragTest : public Fingers {
protected:
    DragTest() {
        frame = 0.1;
        // Adding the component fills the static root, which the next line reads. The root is then
        // moved on to a panel of depth 5, so that dragged items are drawn in front.
        AddNode("drag root", root->GetTransform())->AddComponent<UIDragDropRoot>();
        AddPanel("front", UIDragDropRoot::root->GetNode().GetTransform(), 5);
        UIDragDropRoot::root = &UIDragDropRoot::root->Child(0)->GetNode().GetTransform();
        bag = &AddNode("bag", panel->GetTransform())->GetTransform();
        // The box lies at depth -1, so an item dropped into it is seen on top.
        box = AddTouchable({.x = 25, .width = 20, .height = 20, .depth = -1});
        box->GetNode().AddComponent<UIDragDropContainer>();
    }
    template <class Item = UIDragDropItem>
    Item* AddItem() {
        Patch* patch = AddTouchable(*bag, {.x = -25, .width = 10, .height = 10, .color = kRed});
        return patch->GetNode().AddComponent<Item>();
    }
    engine::Transform* bag;
    Patch* box;
    static constexpr Vector2 kItem{-25, 0}, kBox{25, 0}, kNowhere{0, 25};
};

TEST_F(DragTest, AnItemStaysWhereItIsWelcome) {
    UIDragDropItem* item = AddItem();
    Wait();
    Down(kItem);
    Move({-10, 0});
    Move({0, 0});
    EXPECT_TRUE(item->isDragging());
    // A second finger touches and leaves the box during the drag. It must not drop the item there.
    Down(kBox, 1);
    Up(kBox, 1);
    EXPECT_EQ(See({{0, 0}, kItem}), "r.") << "it follows its own finger";
    EXPECT_EQ(item->GetTransform().Parent(), UIDragDropRoot::root.Get());
    // There is no container here, so the item returns to the bag as its parent but stays at the
    // place where it was let go. That is why the next swipe starts from kNowhere.
    Move(kNowhere);
    Up(kNowhere);
    Wait();
    EXPECT_EQ(item->GetTransform().Parent(), bag);
    EXPECT_EQ(UIDragDropItem::draggedItems.size(), 0u);

    Swipe(kNowhere, kBox, 2);
    Wait();
    EXPECT_EQ(item->GetTransform().Parent(), &box->GetTransform());
    EXPECT_EQ(See({kBox}), "r");
}

TEST_F(DragTest, AnyoneMayGoWhileItIsDragged) {
    for (int round = 0; round < 4; ++round) {
        // The handle turns false once its item is destroyed, so the rounds that end the item can
        // be told from those that spare it.
        engine::Handle<UIDragDropItem> item = AddItem();
        Wait();
        Down(kItem);
        Move({0, 0});
        Move(kNowhere);
        ASSERT_TRUE(item->isDragging());
        if (round == 0) engine::Destroy(&item->GetNode());
        // The bag is replaced before the old one goes. The item is below the drag root at that
        // moment and still ends with the bag it came from.
        if (round == 1)
            engine::Destroy(&std::exchange(bag, &AddNode("bag", panel->GetTransform())->GetTransform())->GetNode());
        if (round == 2) item->SetEnabled(false);
        // Switching the root off would hide the item along with it, so it has to be back in the
        // bag and active. The root stays off, which is why this round comes last.
        if (round == 3) UIDragDropRoot::root->GetNode().SetActive(false);
        Wait();
        Up(kNowhere);
        Wait();
        EXPECT_EQ(UIDragDropItem::draggedItems.size(), 0u) << round;
        // Rounds 0 and 1 destroy the item, 2 and 3 merely interrupt the drag.
        ASSERT_EQ(static_cast<bool>(item), round >= 2) << round;
        if (!item) continue;
        EXPECT_EQ(item->GetTransform().Parent(), bag);
        EXPECT_TRUE(item->GetNode().ActiveInHierarchy()) << "it isn't lost with what it travelled in";
        engine::DestroyImmediate(&item->GetNode());
    }
    EXPECT_EQ(logged, "");
}

TEST_F(DragTest, AHeldItemGoesAlongAfterAWhile) {
    UIDragDropItem* item = AddItem();
    item->restriction = DragRestriction::ePressAndHold;
    Wait();
    Down(kItem);
    // The finger rests: after 5 frames it is too early, after 12 the item is lifted without any
    // movement.
    Wait(5);
    EXPECT_FALSE(item->isDragging());
    Wait(7);
    EXPECT_TRUE(item->isDragging());
    Up(kItem);

    item->restriction = DragRestriction::eVertical;
    Wait(2);
    // The finger goes 25 across and 2 up, which a vertical restriction doesn't take for a drag.
    // The next swipe goes 2 across and 20 up and carries the item along.
    Swipe(kItem, {0, 2}, 2);
    Wait();
    EXPECT_EQ(item->GetTransform().LocalPosition().x, kItem.x) << "sideways it stays";
    Swipe(kItem, {-23, 20}, 2);
    Wait();
    EXPECT_NEAR(item->GetTransform().LocalPosition().y, 20, 1);
}

TEST_F(DragTest, ARowLeavesItsListSidewaysAndComesBack) {
    engine::Time::SetTimeScale(0);
    engine::Node* view = AddNode("view", root->GetTransform());
    // The view is built while inactive, so its parts start with their settings complete.
    view->SetActive(false);
    auto* clipped = view->AddComponent<UIPanel>();
    clipped->SetClipping(ClipMode::eSoftClip);
    // The view shows y -20 to 20. Eight rows of 10 starting at 15 reach down to -55, so there is
    // something to scroll.
    clipped->SetBaseClipRegion({0, 0, 40, 40});
    clipped->SetClipSoftness({});
    view->AddComponent<UIScrollView>()->scale = {0, 1, 0};
    auto* grid = AddNode("grid", view->GetTransform(), {-10, 15, 0})->AddComponent<UIGrid>();
    grid->cellHeight = grid->cellWidth = 10;
    grid->maxPerLine = 1;
    view->SetActive(true);
    std::vector<UIDragDropItem*> rows;
    for (int i = 0; i < 8; ++i) {
        Patch* patch = AddTouchable(grid->GetTransform(), {.width = 10, .height = 10, .color = i == 0 ? kRed : kGreen});
        patch->GetNode().AddComponent<UIDragScrollView>();
        rows.push_back(patch->GetNode().AddComponent<UIDragDropItem>());
        rows.back()->restriction = DragRestriction::eHorizontal;
    }
    grid->Reposition();
    Wait(2);
    constexpr Vector2 kFirst{-10, 15};
    EXPECT_EQ(See({kFirst}), "r");
    Down(kFirst);
    Move({0, 15});
    Move({10, 15});
    EXPECT_TRUE(rows[0]->isDragging());
    EXPECT_EQ(See({kFirst, {10, 15}}), "gr") << "the next one has its place";
    Move({10, -10});
    EXPECT_EQ(view->GetTransform().LocalPosition().y, 0) << "the list stays";
    Up({10, -10});
    Wait(3);
    EXPECT_EQ(grid->GetChild(7), &rows[0]->GetTransform()) << "back in the list, as its last row";
    // The last of eight places is seven cells of 10 below the grid's start.
    EXPECT_EQ(rows[0]->GetTransform().LocalPosition().y, -70);

    Swipe({-10, -10}, {-10, 10}, 4);
    EXPECT_GT(view->GetTransform().LocalPosition().y, 5) << "upwards it scrolls";
    // The row's own scroll part must be on after its trip, or the list couldn't be pulled by that
    // row.
    EXPECT_TRUE(rows[0]->GetNode().GetComponent<UIDragScrollView>()->IsEnabled());

    for (UIDragDropItem* row : rows) row->restriction = DragRestriction::ePressAndHold;
    Down({-10, 10});
    // Small steps of 1 go on for longer than a hold takes, but a finger that keeps moving scrolls
    // and doesn't lift the row.
    for (int y = 10; y > -10; --y) Move({-10, static_cast<float>(y)});
    EXPECT_EQ(UIDragDropItem::draggedItems.size(), 0u) << "a long way picks nothing up";
    Up({-10, -10});
}

TEST_F(DragTest, ScriptsHearWhereACopyWasDropped) {
    auto* item = AddItem<CommonDragDropItem>();
    std::string dropped;
    item->cloneOnDrag = true;
    item->LuaObjID = 7;
    AddTouchable(item->GetTransform(), {.y = 3, .width = 10, .height = 4, .depth = 3, .color = kRed});
    // The copy carries the LuaObjID of the item it was made from, so a drop on the box adds "7box
    // ".
    item->OnDragCloneEndCallBack = [&](CommonDragDropItem* copy, engine::Node* on) {
        dropped += std::to_string(copy->LuaObjID) + (on == &box->GetNode() ? "box " : "? ");
    };
    Wait();
    Down(kItem);
    Move({0, 0});
    Move({5, 0});
    EXPECT_EQ(See({kItem}), "r") << "the item stays";
    EXPECT_GT(SeeColor({5, 0}).r, 150) << "and the copy is where the finger is";
    Move(kBox);
    Up(kBox);
    Wait();
    EXPECT_EQ(dropped, "7box ");
    // The copy is gone after its drop and the original is left alone.
    EXPECT_EQ(engine::FindObjects<CommonDragDropItem>().size(), 1u);

    // With the manual trigger on, a swipe starts nothing and the note stays as it was.
    // StartDragManually starts the drag, but needs a finger that is pressing the item.
    item->SetManualTrigger(true);
    Swipe(kItem, kBox, 2);
    Wait();
    EXPECT_EQ(dropped, "7box ");
    Down(kItem);
    item->StartDragManually();
    Move({0, 0});
    Move(kBox);
    Up(kBox);
    EXPECT_EQ(dropped, "7box 7box ");
    item->StartDragManually();
    EXPECT_EQ(UIDragDropItem::draggedItems.size(), 0u) << "nobody presses it";
}

}  // namespace
}  // namespace ui
