/*
 * Measures its children, makes each column and row as large as its largest content, and moves the
 * children so that their contents meet the cells. Reposition collects, lays out, constrains and
 * then calls onReposition. LayoutVariableSize leaves the block's size in length_, which Constrain
 * hands on afterwards, so the two must run in this order. SetRepositionNow enables the component
 * for a single LateUpdate, which disables it again.
 */
#include "ui/layout/UITable.h"

#include <algorithm>

#include "core/math/MathEx.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"
#include "ui/event/UITools.h"
#include "ui/layout/ListLayout.h"
#include "ui/panel/UIPanel.h"
#include "ui/widget/UIMath.h"

namespace ui {

using engine::Bounds;
using engine::Vector2;
using engine::Vector3;

ENGINE_DEFINE(UITable, UIWidgetContainer, "Tessark.CommonSystem.UICommon.Interaction.UITable") {
    type.Stored("columns", &UITable::columns)
        .Stored("direction", &UITable::direction)
        .Stored("sorting", &UITable::sorting)
        .Stored("pivot", &UITable::pivot)
        .Stored("cellAlignment", &UITable::cellAlignment)
        .Stored("hideInactive", &UITable::hideInactive)
        .Stored("keepWithinPanel", &UITable::keepWithinPanel)
        .Stored("padding", &UITable::padding)
        .Method("Reposition", &UITable::Reposition);
}

// ---- Life ----

void UITable::Init() {
    hasInit_ = true;
    panel_ = GetNode().GetComponentInParent<UIPanel>();
}

void UITable::Start() {
    Init();
    Reposition();
    SetEnabled(false);
}

void UITable::LateUpdate() {
    // Reposition clears the mark, so a direct call after the request saves this second layout.
    // Being enabled alone doesn't cause one.
    if (isPending_) Reposition();
    SetEnabled(false);
}

void UITable::SetRepositionNow(bool value) {
    if (!value) return;
    isPending_ = true;
    SetEnabled(true);
}

// ---- Children ----

UITable::Children UITable::CollectChildren() {
    Children children;
    for (Transform* child : GetTransform().Children())
        if (TakesPart(*child) && (!hideInactive || UITools::IsActive(&child->GetNode()))) children.push_back(child);
    if (!ListLayout::Sort(children, sorting, onCustomSort)) Sort(children);
    return children;
}

void UITable::Sort(Children& children) {
    ListLayout::Sort(children, ChildSorting::eAlphabetic, {});
}

Bounds UITable::MeasureChild(const Transform& child) const {
    return UIMath::CalculateRelativeWidgetBoundsSelf(&child, !hideInactive);
}

// ---- Layout ----

void UITable::Reposition() {
    if (!hasInit_ && UITools::GetActive(this)) Init();
    isPending_ = false;
    const Children children = CollectChildren();
    // An empty table skips the layout, but its panel and its callback are still served.
    if (!children.empty()) LayoutVariableSize(children);
    Constrain();
    if (onReposition)
        engine::Guard(*this, "onReposition", [&] { onReposition(TakeUserID(s_DicReposition, GetNode())); });
}

void UITable::Constrain() {
    if (keepWithinPanel) ListLayout::Constrain(panel_.Get(), GetTransform());
    ListLayout::StayInSight(panel_.Get(), lastLength_, length_);
}

namespace {

/// How far an aligned child lies from the start of its cell, which is at least as large.
float AlignOffset(float child, float cell, float part) {
    // A child of 100 in a cell of 200 moves by 50 when the part is 0.5.
    return core::MathEx::LerpClamped(0.0f, cell - child, part);
}

struct TablePlace {
    std::size_t column, row;
};

// With 3 columns, index 5 gives column 2 and row 1. Below 1 column, the index is the column and
// the row stays 0.
TablePlace FindPlace(std::size_t index, int columns) {
    const auto width = static_cast<std::size_t>(columns);
    return columns < 1 ? TablePlace{index, 0} : TablePlace{index % width, index / width};
}

}  // namespace

Vector2 UITable::LayoutVariableSize(const Children& children) {
    // Columns and rows reach from the origin on.
    std::vector<Bounds> cells, wide, high;
    for (const Transform* child : children) {
        const Bounds own = MeasureChild(*child);
        // A point at the scaled minimum that grows to the scaled maximum gives a valid box even
        // where a negative scale swaps the two.
        Bounds cell{engine::Scale(own.Min(), child->LocalScale()), {}};
        cell.Encapsulate(engine::Scale(own.Max(), child->LocalScale()));
        const auto [column, row] = FindPlace(cells.size(), columns);
        wide.resize(std::max(wide.size(), column + 1));
        high.resize(std::max(high.size(), row + 1));
        wide[column].Encapsulate(cell);
        high[row].Encapsulate(cell);
        cells.push_back(cell);
    }

    const Vector2 align = UIMath::GetPivotOffset(cellAlignment);
    std::vector<Vector3> places;
    Bounds block;
    float x = 0, y = 0;
    for (std::size_t i = 0; i < cells.size(); ++i) {
        const auto [column, row] = FindPlace(i, columns);
        const Bounds& cell = cells[i];
        const Vector3 size = cell.Size(), room{wide[column].Size().x, high[row].Size().y, 0};
        // extents.x - center.x is minus the content's left edge. Content from -50 to 50 at x 0
        // with a padding of 10 gets place 60, so its left edge lies at 10.
        Vector3 place{x + padding.x + cell.extents.x - cell.center.x + AlignOffset(size.x, room.x, align.x), 0,
                      children[i]->LocalPosition().z};
        // Pivot parts count from the bottom, so the downward layout turns align.y around. y is the
        // height used so far, positive in both directions, and is negated here.
        if (direction == TableDirection::eDown)
            place.y = -y - padding.y - cell.extents.y - cell.center.y - AlignOffset(size.y, room.y, 1 - align.y);
        else
            place.y = y + padding.y + cell.extents.y - cell.center.y + AlignOffset(size.y, room.y, align.y);
        places.push_back(place);
        const Bounds placed{cell.center + place, cell.extents};
        // Starting from the first child keeps the origin out of the block, which a default Bounds
        // would include.
        if (i == 0) block = placed;
        block.Encapsulate(placed);

        x += room.x + 2 * padding.x;
        if (columns > 0 && column + 1 == static_cast<std::size_t>(columns)) x = 0, y += room.y + 2 * padding.y;
    }

    length_ = block.Size().x + block.Size().y;
    Vector3 offset;
    if (pivot != Pivot::eTopLeft) {
        const Vector2 part = UIMath::GetPivotOffset(pivot);
        // A block of 300 by 100 with parts of 0.5 gives (150, -50), which shifts the children left
        // by 150 and up by 50.
        offset = {block.Size().x * part.x, -block.Size().y * (1 - part.y), 0};
    }
    for (std::size_t i = 0; i < children.size(); ++i) ListLayout::Place(*children[i], places[i] - offset, false);
    return {x, y};
}

}  // namespace ui
