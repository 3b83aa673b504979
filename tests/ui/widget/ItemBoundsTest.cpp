/*
 * Checks which widgets make up the bounds of a list. Item bounds take the widgets of list items
 * and of specially named markers, while the variant with a depth takes widgets down to a number of
 * levels.
 */
#include "ui/Interface.h"
#include "ui/widget/ItemBoundsUtil.h"

namespace ui {
namespace {

// An item without any behaviour of its own, so that a node can count as part of the list.
class Row : public StreamDataBehaviour, public ListItem {
    ENGINE_TYPE(Row);
};
ENGINE_DEFINE(Row, StreamDataBehaviour, "Test.Row") {}

TEST_F(Interface, ItemsMakeTheBoundsOfAList) {
    auto box = [&](bool considerInactive = false) {
        const engine::Transform* list = &panel->GetTransform();
        engine::Bounds bounds = ItemBoundsUtil::CalculateRelativeItemBounds(list, list, considerInactive);
        return std::vector{bounds.Min().x, bounds.Min().y, bounds.Max().x, bounds.Max().y};
    };
    Patch* row = AddPatch({.x = 10, .y = 0, .width = 20, .height = 10});
    EXPECT_EQ(box(), (std::vector<float>{0, 0, 0, 0})) << "no items";
    row->GetNode().AddComponent<Row>();
    // Spans 50 to 70 in the list, yet the item bounds must end at 20.
    AddPatch(row->GetTransform(), {.x = 50});  // hangs out of its item
    EXPECT_EQ(box(), (std::vector<float>{0, -5, 20, 5}));
    Patch* sign = AddPatch({.x = -30, .y = -30, .width = 2, .height = 2});
    // The name alone makes it count; it has no Row.
    sign->GetNode().name = ItemBoundsUtil::kLowerCorner;
    EXPECT_EQ(box(), (std::vector<float>{-31, -31, 20, 5}));
    sign->GetNode().SetActive(false);
    EXPECT_EQ(box(), (std::vector<float>{0, -5, 20, 5}));
    EXPECT_EQ(box(true)[0], -31);

    const engine::Transform* list = &panel->GetTransform();
    // Depth 1 ends at the row, depth 2 takes in its child, which reaches to 10 + 50 + 10 = 70.
    EXPECT_EQ(ItemBoundsUtil::CalculateRelativeWidgetBoundsToDepth(list, list, false, 1).Max().x, 20);
    EXPECT_EQ(ItemBoundsUtil::CalculateRelativeWidgetBoundsToDepth(list, list, false, 2).Max().x, 70);
}

}  // namespace
}  // namespace ui
