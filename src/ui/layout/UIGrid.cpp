/*
 * Gives each child that takes part a cell by its place in the list, or snaps it to a cell near its
 * own position. Reposition collects and sorts the children, lets ResetPosition place them, then
 * sees to the panel and calls onReposition. The component's enabled state serves as the request:
 * SetRepositionNow switches it on, and Update does one layout and switches it off again.
 * AppendChild and ExcludeChild go straight to ResetPosition, without panel or callback.
 */
#include "ui/layout/UIGrid.h"

#include <algorithm>

#include "core/math/MathEx.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"
#include "ui/base/UIQuestions.h"
#include "ui/event/UITools.h"
#include "ui/layout/ListLayout.h"
#include "ui/panel/UIPanel.h"
#include "ui/tween/SpringPosition.h"
#include "ui/widget/UIMath.h"

namespace ui {

using engine::Vector3;

ENGINE_DEFINE(UIGrid, UIWidgetContainer, "Tessark.CommonSystem.UICommon.Interaction.UIGrid") {
    type.Stored("arrangement", &UIGrid::arrangement)
        .Stored("sorting", &UIGrid::sorting)
        .Stored("pivot", &UIGrid::pivot)
        .Stored("maxPerLine", &UIGrid::maxPerLine)
        .Stored("cellWidth", &UIGrid::cellWidth)
        .Stored("cellHeight", &UIGrid::cellHeight)
        .Stored("animateSmoothly", &UIGrid::animateSmoothly)
        .Stored("hideInactive", &UIGrid::hideInactive)
        .Stored("keepWithinPanel", &UIGrid::keepWithinPanel)
        .Stored("sorted", &UIGrid::sorted)
        .Method("Reposition", &UIGrid::Reposition);
}

// ---- Life ----

void UIGrid::Init() {
    hasInit_ = true;
    panel_ = GetNode().GetComponentInParent<UIPanel>();
}

void UIGrid::Start() {
    if (!hasInit_) Init();
    // The first layout jumps into place; the setting is put back for later ones.
    const bool isSmooth = std::exchange(animateSmoothly, false);
    Reposition();
    animateSmoothly = isSmooth;
    SetEnabled(false);
}

void UIGrid::Update() {
    Reposition();
    SetEnabled(false);
}

void UIGrid::SetRepositionNow(bool value) {
    if (value) SetEnabled(true);
}

// ---- Children ----

UIGrid::Children UIGrid::CollectChildren() {
    Children children;
    for (Transform* child : GetTransform().Children())
        if (TakesPart(*child) && (!hideInactive || child->GetNode().ActiveSelf())) children.push_back(child);
    // Snapping goes by each child's own position, so the order makes no difference to the layout.
    if (arrangement == GridArrangement::eCellSnap) return children;
    if (!ListLayout::Sort(children, sorting, onCustomSort)) Sort(children);
    return children;
}

UIGrid::Transform* UIGrid::GetChild(int index) {
    const Children children = CollectChildren();
    return index >= 0 && index < std::ssize(children) ? children[static_cast<std::size_t>(index)] : nullptr;
}

int UIGrid::IndexOfChild(const Transform* child) {
    const Children children = CollectChildren();
    const auto found = std::ranges::find(children, child);
    return found == children.end() ? -1 : static_cast<int>(found - children.begin());
}

void UIGrid::AppendChild(Transform* child, bool /*sort*/) {
    if (!child) return;
    child->SetParent(&GetTransform());
    ResetPosition(CollectChildren());
}

bool UIGrid::ExcludeChild(const Transform* child) {
    Children children = CollectChildren();
    // The child leaves this list but not the node, so the next Reposition gives it a cell again
    // unless it has been moved away or no longer takes part.
    if (std::erase(children, child) == 0) return false;
    ResetPosition(children);
    return true;
}

// ---- Layout ----

void UIGrid::Reposition() {
    if (!hasInit_ && GetNode().ActiveInHierarchy()) Init();
    // The old flag is used up here once, and yields to a sorting that was chosen.
    if (std::exchange(sorted, false) && sorting == ChildSorting::eNone) sorting = ChildSorting::eAlphabetic;
    const Children children = CollectChildren();
    ResetPosition(children);
    if (keepWithinPanel) ConstrainWithinPanel();
    ListLayout::StayInSight(panel_.Get(), lastCount_, static_cast<float>(children.size()));
    if (onReposition)
        engine::Guard(*this, "onReposition", [&] { onReposition(TakeUserID(s_DicReposition, GetNode())); });
}

void UIGrid::ResetPosition(const Children& children) {
    // With cells of 200, 380 becomes 1.9, then 2, then 400. A size of 0 or less leaves the
    // coordinate alone and avoids the division.
    auto snap = [](float place, float cell) {
        return cell > 0 ? static_cast<float>(UIMath::RoundToEven(place / cell)) * cell : place;
    };
    // x counts within a line and y counts lines. Places are gathered first, since the pivot's
    // offset needs the largest of both before any child moves.
    int x = 0, y = 0, maxX = 0, maxY = 0;
    std::vector<Vector3> places;
    places.reserve(children.size());
    for (const Transform* child : children) {
        Vector3 place = child->LocalPosition();
        const int column = arrangement == GridArrangement::eHorizontal ? x : y;
        const int row = arrangement == GridArrangement::eHorizontal ? y : x;
        if (arrangement == GridArrangement::eCellSnap)
            place = {snap(place.x, cellWidth), snap(place.y, cellHeight), place.z};
        else
            place = {cellWidth * static_cast<float>(column), 0 - cellHeight * static_cast<float>(row), place.z};
        places.push_back(place);
        maxX = std::max(maxX, x);
        maxY = std::max(maxY, y);
        // With maxPerLine 3 the fourth child gets x 0 and y 1, which is (0, -200) in a horizontal
        // grid with cells of 200, before the pivot's offset.
        if (++x >= maxPerLine && maxPerLine > 0) x = 0, ++y;
    }

    // What was snapped to a cell stays there.
    Vector3 offset;
    if (pivot != Pivot::eTopLeft && arrangement != GridArrangement::eCellSnap) {
        const engine::Vector2 part = UIMath::GetPivotOffset(pivot);
        const bool isHorizontal = arrangement == GridArrangement::eHorizontal;
        // maxX and maxY are indices, so this spans from the first cell's origin to the last one's.
        // Three cells of 200 in a row with a pivot part of 0.5 give 2 * 200 * 0.5 = 200, and the
        // children stand at -200, 0 and 200.
        offset = {cellWidth * static_cast<float>(isHorizontal ? maxX : maxY) * part.x,
                  -cellHeight * static_cast<float>(isHorizontal ? maxY : maxX) * (1 - part.y), 0};
    }
    for (std::size_t i = 0; i < children.size(); ++i)
        ListLayout::Place(*children[i], places[i] - offset, animateSmoothly);
}

void UIGrid::ConstrainWithinPanel() {
    ListLayout::Constrain(panel_.Get(), GetTransform());
}

}  // namespace ui
