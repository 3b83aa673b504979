#include "ui/Fingers.h"
#include "ui/controls/CommonDragDropItem.h"
#include "ui/controls/UIButton.h"

namespace ui {
namespace {

/// A red item in a bag on the left, and a box on the right.
class DragTest : public Fingers {
protected:
    DragTest() {
        AddNode("drag root", root->GetTransform())->AddComponent<UIDragDropRoot>();
        AddPanel("front", UIDragDropRoot::root->GetNode().GetTransform(), 5);
        UIDragDropRoot::root = &UIDragDropRoot::root->Child(0)->GetNode().GetTransform();
        bag = &AddNode("bag", panel->GetTransform())->GetTransform();
        box = AddTouchable({.x = 25, .width = 20, .height = 20, .depth = -1});
        box->GetNode().AddComponent<UIDragDropContainer>();
    }
    template <class Item = UIDragDropItem>
    Item* AddItem() {
        return AddTouchable(*bag, {.x = -25, .width = 10, .height = 10, .color = kRed})->GetNode().AddComponent<Item>();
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
    EXPECT_EQ(See({{0, 0}, kItem}), "r.") << "it follows the finger";
    EXPECT_EQ(item->GetTransform().Parent(), UIDragDropRoot::root.Get());
    Move(kNowhere);
    Up(kNowhere);
    Wait();
    EXPECT_EQ(item->GetTransform().Parent(), bag);
    EXPECT_EQ(UIDragDropItem::draggedItems.size(), 0u);

    Drag(kNowhere, kBox);
    EXPECT_EQ(item->GetTransform().Parent(), &box->GetTransform());
    EXPECT_EQ(See({kBox}), "r");
}

TEST_F(DragTest, AnyoneMayGoWhileItIsDragged) {
    for (int round = 0; round < 4; ++round) {
        engine::Handle<UIDragDropItem> item = AddItem();
        Wait();
        Down(kItem);
        Move({0, 0});
        Move(round == 3 ? kBox : kNowhere);
        ASSERT_TRUE(item->isDragging());
        if (round == 0) engine::Destroy(&item->GetNode());
        if (round == 1) engine::Destroy(&std::exchange(bag, &AddNode("bag", panel->GetTransform())->GetTransform())->GetNode());
        if (round == 2) item->SetEnabled(false);
        if (round == 3) UIDragDropRoot::root->GetNode().SetActive(false);
        Wait();
        Up(kNowhere);
        Wait();
        EXPECT_EQ(UIDragDropItem::draggedItems.size(), 0u) << round;
        if (round < 2) EXPECT_FALSE(item) << round;
        if (round == 2) EXPECT_EQ(item->GetTransform().Parent(), bag);
        if (round == 3) EXPECT_TRUE(item->GetNode().ActiveInHierarchy()) << "it isn't lost with what it travelled in";
        if (item) engine::DestroyImmediate(&item->GetNode());
    }
    EXPECT_EQ(logged, "");
}

TEST_F(DragTest, AHeldItemGoesAlongAfterAWhile) {
    UIDragDropItem* item = AddItem();
    item->restriction = DragRestriction::ePressAndHold;
    Wait();
    Down(kItem);
    Wait(5);
    EXPECT_FALSE(item->isDragging());
    Wait(7);
    EXPECT_TRUE(item->isDragging());
    Up(kItem);

    item->restriction = DragRestriction::eVertical;
    Wait(2);
    Drag(kItem, {0, 2});
    EXPECT_EQ(item->GetTransform().LocalPosition().x, kItem.x) << "sideways it stays";
    Drag(kItem, {-23, 20});
    EXPECT_NEAR(item->GetTransform().LocalPosition().y, 20, 1);
}

TEST_F(DragTest, ScriptsHearWhereACopyWasDropped) {
    auto* item = AddItem<CommonDragDropItem>();
    std::string dropped;
    item->cloneOnDrag = true;
    item->LuaObjID = 7;
    item->OnDragCloneEndCallBack = [&](CommonDragDropItem* copy, engine::Node* on) {
        dropped += std::to_string(copy->LuaObjID) + (on == &box->GetNode() ? "box " : "? ");
    };
    Wait();
    Down(kItem);
    Move({0, 0});
    Move({5, 0});
    EXPECT_EQ(See({kItem}), "r") << "the item stays";
    EXPECT_EQ(SeeColor({5, 0}).r, 255) << "and the copy is where the finger is";
    Move(kBox);
    Up(kBox);
    Wait();
    EXPECT_EQ(dropped, "7box ");
    EXPECT_EQ(engine::FindObjects<CommonDragDropItem>().size(), 1u);

    item->SetManualTrigger(true);
    Drag(kItem, kBox);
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
