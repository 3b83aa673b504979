/*
 * Orders the children of a list, puts each in its place and keeps the panel around them in step.
 * Sort changes the sequence alone; the caller works out the places and hands them to Place.
 * Constrain and StayInSight then bring the scrolling in line with the content.
 */
#include "ui/layout/ListLayout.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Node.h"
#include "ui/base/UIQuestions.h"
#include "ui/panel/UIPanel.h"
#include "ui/sprite/UISpriteAnimation.h"
#include "ui/tween/SpringPosition.h"

namespace ui {

using engine::Transform;

namespace ListOrder {

int ByName(const Transform* a, const Transform* b) {
    return UISpriteAnimation::StrCompAB(a->GetNode().name, b->GetNode().name);
}
int ByX(const Transform* a, const Transform* b) {
    const float left = a->LocalPosition().x, right = b->LocalPosition().x;
    return left == right ? 0 : left > right ? 1 : -1;
}
int ByYDescending(const Transform* a, const Transform* b) {
    const float upper = a->LocalPosition().y, lower = b->LocalPosition().y;
    // The higher one comes first: y = 0 goes before y = -50.
    return upper == lower ? 0 : lower > upper ? 1 : -1;
}

}  // namespace ListOrder

namespace ListLayout {

bool Sort(UIGrid::Children& children, ChildSorting sorting, const TransformComparison& custom) {
    // Sorted by merging: an order that contradicts itself, as a script's may, leaves the children mixed, and all there.
    auto sort = [&](auto&& order) {
        // Children that compare as equal keep their sequence.
        std::ranges::stable_sort(children, [&](Transform* a, Transform* b) { return order(a, b) < 0; });
        return true;
    };
    switch (sorting) {
        case ChildSorting::eNone:
            return true;
        case ChildSorting::eAlphabetic:
            return sort(ListOrder::ByName);
        case ChildSorting::eHorizontal:
            return sort(ListOrder::ByX);
        case ChildSorting::eVertical:
            return sort(ListOrder::ByYDescending);
        case ChildSorting::eCustom:
            // False only here, where a custom order is wanted and none is given; the children are
            // left as they were.
            return custom && sort(custom);
    }
    return true;
}

void Place(Transform& child, engine::Vector3 place, bool isSmooth) {
    // Ways shorter than 0.01 aren't worth a spring.
    constexpr float kSmallestWay = 0.0001f;  ///< squared
    if (isSmooth && (child.LocalPosition() - place).SqrMagnitude() >= kSmallestWay) {
        SpringPosition* spring = SpringPosition::Begin(child.GetNode(), place, 15);
        spring->updateScrollView = spring->ignoreTimeScale = true;
        return;
    }
    // A spring still under way would pull the child off again, so it gets the new target instead.
    auto* spring = child.GetNode().GetComponent<SpringPosition>();
    if (spring && spring->IsEnabled())
        spring->target = place;
    else
        child.SetLocalPosition(place);
}

void Constrain(UIPanel* panel, Transform& list) {
    if (!panel) return;
    panel->ConstrainTargetToBounds(list, true);
    // After the move, so that the bars show where the content ended up.
    if (PanelScroll* scroll = PanelScroll::Find(*panel)) scroll->UpdateScrollbars(true);
}

void StayInSight(UIPanel* panel, float& last, float length) {
    // Goes on only when the list got shorter: 500 and then 300 does, 300 and then 500 only stores
    // the new length. Without a panel or a length, the last one is kept.
    if (!panel || length <= 0 || std::exchange(last, length) <= length) return;
    for (engine::Component* part : panel->GetNode().Components())  // also one that is hidden
        if (auto* scroll = dynamic_cast<PanelScroll*>(part)) scroll->StayWithContent();
}

}  // namespace ListLayout
}  // namespace ui
