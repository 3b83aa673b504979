/*
 * Checks how grids and tables place their children, by writing the local positions into one text
 * and comparing it with the expected one. Children are patches of a known size, so the places can
 * be worked out by hand. A layout runs either at once through Reposition or, when it is only asked
 * for, while Picture draws a frame. The rows of a case table run on the same list, so what one row
 * leaves is where the next one starts.
 */
#include <sstream>

#include "ui/Interface.h"
#include "ui/base/UIQuestions.h"
#include "ui/layout/Types.h"
#include "ui/layout/UITable.h"
#include "ui/tween/Tweens.h"

namespace ui {
namespace {

class LayoutTest : public Interface {
protected:
    // Names run from "a" in the order of making, which gives the sorting tests a known start.
    // Letters last for 26 children.
    engine::Transform* AddChildren(int count, engine::Node& list, int width = 100, int height = 40) {
        for (int i = 0; i < count; ++i)
            AddPatch(list.GetTransform(), {.width = width, .height = height})->GetNode().name =
                std::string(1, char('a' + i));
        return &list.GetTransform();
    }
    // The order is that of the siblings, whatever order the list sorts them into, so a sorted list
    // shows in the numbers and not in their sequence. A blank follows each pair, also the last
    // one.
    static std::string Places(const engine::Node& list) {
        std::ostringstream places;
        for (const engine::Transform* child : list.GetTransform().Children())
            places << child->LocalPosition().x << "," << child->LocalPosition().y << " ";
        return places.str();
    }
    template <class List>
    List* Add() {
        return AddNode("list", panel->GetTransform())->AddComponent<List>();
    }
};

TEST_F(LayoutTest, AGridPlacesItsChildrenInCells) {
    using enum GridArrangement;
    // With three in a line, five cells of 100 by 50 span 200 by 50 between their first and last
    // places, so a pivot in the middle shifts them by -100 and 25. A line length of 0 means no
    // limit. Snapping keeps the places that the row before has left, since they lie on cells
    // already.
    const struct {
        GridArrangement arrangement;
        int maxPerLine;
        Pivot pivot;
        const char* places;
    } cases[] = {
        {eHorizontal, 3, Pivot::eTopLeft, "0,0 100,0 200,0 0,-50 100,-50 "},
        {eHorizontal, 3, Pivot::eCenter, "-100,25 0,25 100,25 -100,-25 0,-25 "},
        {eVertical, 2, Pivot::eTopLeft, "0,0 0,-50 100,0 100,-50 200,0 "},
        {eHorizontal, 0, Pivot::eTopRight, "-400,0 -300,0 -200,0 -100,0 0,0 "},
        {eCellSnap, 0, Pivot::eCenter, "-400,0 -300,0 -200,0 -100,0 0,0 "},
    };
    auto* grid = Add<UIGrid>();
    AddChildren(5, grid->GetNode());
    grid->cellWidth = 100;
    grid->cellHeight = 50;
    for (const auto& c : cases) {
        grid->arrangement = c.arrangement;
        grid->maxPerLine = c.maxPerLine;
        grid->pivot = c.pivot;
        // A second run finds a shift for the pivot that would be added to the one before.
        for (int times = 0; times < 2; ++times) {
            grid->SetRepositionNow(true);
            Picture();
            EXPECT_EQ(Places(grid->GetNode()), c.places);
        }
        // The grid turns itself off once it has placed its children, so it costs nothing until it
        // is asked again.
        EXPECT_FALSE(grid->IsEnabled());
    }
}

TEST_F(LayoutTest, NamesAreSortedAsPeopleDo) {
    auto* grid = Add<UIGrid>();
    AddChildren(3, grid->GetNode());
    // By plain character codes "B" would come before "a" and the places would begin with 10.
    // Without regard to case the order is a, B, c.
    grid->GetTransform().Child(1)->GetNode().name = "B";
    grid->cellWidth = 10;
    grid->sorting = ChildSorting::eAlphabetic;
    grid->Reposition();
    EXPECT_EQ(Places(grid->GetNode()), "0,0 10,0 20,0 ");
}

TEST_F(LayoutTest, WhatIsLeftOutStaysAndTheOthersAreInOrder) {
    auto* grid = Add<UIGrid>();
    AddChildren(3, grid->GetNode());
    grid->hideInactive = true;
    grid->pivot = Pivot::eCenter;
    grid->cellWidth = 10;
    grid->sorting = ChildSorting::eCustom;
    // The arguments are swapped, so the order is reversed: "c" comes first and gets -5, "a" gets
    // 5. The hidden "b" takes no cell and stays at 0.
    grid->onCustomSort = [](engine::Transform* a, engine::Transform* b) { return UIGrid::CompareByName(b, a); };
    grid->GetTransform().Child(1)->GetNode().SetActive(false);
    int told = 0;
    // What the callback throws must not get out of Reposition, nor keep the next call from
    // running.
    grid->onReposition = [&](int) {
        ++told;
        throw engine::ArgumentError("oh");
    };
    for (int i = 0; i < 3; ++i) grid->Reposition();
    EXPECT_EQ(Places(grid->GetNode()), "5,0 0,0 -5,0 ");
    EXPECT_EQ(told, 3);
    // Indices count the children that take part, so with one hidden there is no third.
    EXPECT_EQ(grid->IndexOfChild(grid->GetChild(1)), 1);
    EXPECT_EQ(grid->GetChild(2), nullptr);
}

TEST_F(LayoutTest, ATableFollowsTheSizesOfItsChildren) {
    // A child lies by its middle, so 100 by 40 in the first cell gives 50, -20. A padding of 5 on
    // both sides makes cells of 110, hence 55, 165 and 275. Two columns and two lines are 200 by
    // 80, so the pivot in the middle shifts them by -100 and 40.
    const struct {
        int columns;
        TableDirection direction;
        Pivot pivot, alignment;
        engine::Vector2 padding;
        const char* places;
    } cases[] = {
        {2, TableDirection::eDown, Pivot::eTopLeft, Pivot::eTopLeft, {}, "50,-20 150,-20 50,-60 "},
        {2, TableDirection::eUp, Pivot::eTopLeft, Pivot::eTopLeft, {}, "50,20 150,20 50,60 "},
        {0, TableDirection::eDown, Pivot::eTopLeft, Pivot::eTopLeft, {5, 1}, "55,-21 165,-21 275,-21 "},
        {2, TableDirection::eDown, Pivot::eCenter, Pivot::eTopLeft, {}, "-50,20 50,20 -50,-20 "},
    };
    auto* table = Add<UITable>();
    AddChildren(3, table->GetNode());
    for (const auto& c : cases) {
        table->columns = c.columns;
        table->direction = c.direction;
        table->pivot = c.pivot;
        table->cellAlignment = c.alignment;
        table->padding = c.padding;
        table->Reposition();
        EXPECT_EQ(Places(table->GetNode()), c.places);
    }
    // A small one lies where its cell's alignment says.
    table->pivot = Pivot::eTopLeft;
    // The fourth cell reaches from 100 to 200 and from -40 to -80, so a patch of 20 in its lower
    // right corner has its middle at 190, -70.
    table->cellAlignment = Pivot::eBottomRight;
    AddPatch(table->GetTransform(), {.width = 20, .height = 20});
    table->Reposition();
    EXPECT_EQ(Places(table->GetNode()), "50,-20 150,-20 50,-60 190,-70 ");
}

TEST_F(LayoutTest, ATweenMovesTheTableAlong) {
    RegisterLayoutTypes();
    auto* table = Add<UITable>();
    AddChildren(2, table->GetNode());
    Picture();
    auto* first = table->GetTransform().Child(0)->GetNode().GetComponent<UIWidget>();
    // At a width of 60 the first child has its middle at 30, and the second begins at 60 and has
    // its own at 110.
    TweenWidth::Begin(*first, 0, 60)->updateTable = true;
    first->SetWidth(60);
    EXPECT_TRUE(core::Ask<Tables>().Reposition(first->GetNode()));
    Picture();
    EXPECT_EQ(Places(table->GetNode()), "30,-20 110,-20 ");
}

}  // namespace
}  // namespace ui
