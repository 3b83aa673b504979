/*
 * Keeps a few items spread around the middle of the panel's rectangle by moving them by whole
 * lengths of the list. Start sorts the children, places them from zero and hooks the panel's clip
 * movement, so that later shifts run WrapItems and, through it, WrapItem for each item. An item's
 * index isn't stored: it follows from its local position, and goes to onInitializeItem when the
 * item is placed or moved. Each pass also decides whether the view is held to its content.
 */
#include "ui/scroll/UIWrapContent.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"
#include "ui/input/UICamera.h"
#include "ui/layout/UIGrid.h"
#include "ui/panel/UIPanel.h"
#include "ui/scroll/UIScrollView.h"
#include "ui/widget/UIMath.h"

namespace ui {

using engine::Transform;
using engine::Vector3;

ENGINE_DEFINE(UIWrapContent, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Interaction.UIWrapContent") {
    type.Stored("itemSize", &UIWrapContent::itemSize)
        .Stored("cullContent", &UIWrapContent::cullContent)
        .Stored("minIndex", &UIWrapContent::minIndex)
        .Stored("maxIndex", &UIWrapContent::maxIndex)
        .Stored("hideInactive", &UIWrapContent::hideInactive)
        .Method("SortByScrollAxis", &UIWrapContent::SortByScrollAxis)
        .Method("SortAlphabetically", &UIWrapContent::SortAlphabetically)
        .Method("WrapItems", &UIWrapContent::WrapItems);
}

void UIWrapContent::Start() {
    // Reversed limits end up equal, and so count as none: 0 and -5 become 0 and 0. A vertical list
    // of ten needs -9 and 0.
    maxIndex = std::max(maxIndex, minIndex);
    // Sorting also finds the panel and the view, which the lines below rely on.
    SortByScrollAxis();
    WrapItems();
    if (scrollView_ && panel_) panel_->onClipMove = {this, &UIWrapContent::OnPanelMoved};
    // Falls only after the first pass, which also tells items that stay where they are.
    isFirstWrap_ = false;
}

void UIWrapContent::OnPanelMoved(UIPanel* /*panel*/) {
    WrapItems();
}

// ---- Items ----

bool UIWrapContent::FindScrollView() {
    panel_ = GetNode().GetComponentInParent<UIPanel>();
    scrollView_ = panel_ ? panel_->GetNode().GetComponent<UIScrollView>() : nullptr;
    if (!scrollView_) return false;
    isHorizontal_ = scrollView_->movement == ScrollMovement::eHorizontal;
    return isHorizontal_ || scrollView_->movement == ScrollMovement::eVertical;
}

template <class Order>
void UIWrapContent::Sort(Order&& order) {
    if (!FindScrollView()) return;
    Items children = GetTransform().Children();
    if (hideInactive)
        std::erase_if(children, [](const Transform* child) { return !child->GetNode().ActiveInHierarchy(); });
    // Children that compare equal keep their order under the node.
    std::ranges::stable_sort(children, [&](const Transform* a, const Transform* b) { return order(a, b) < 0; });
    items_.assign(children.begin(), children.end());
    PlaceItemsFromStart();
}

void UIWrapContent::SortByScrollAxis() {
    Sort([this](const Transform* a, const Transform* b) {
        return isHorizontal_ ? ListOrder::ByX(a, b) : ListOrder::ByYDescending(a, b);
    });
}

void UIWrapContent::SortAlphabetically() {
    Sort(ListOrder::ByName);
}

// With an itemSize of 100 the third item lands at x 200 with index 2, or at y -200 with index -2.
// The other two coordinates become 0.
void UIWrapContent::PlaceItemsFromStart() {
    for (std::size_t i = 0; i < items_.size(); ++i) {
        Transform* item = items_[i].Get();
        // An empty handle keeps its slot, so the numbers of the others don't shift.
        if (!item) continue;
        const float place = static_cast<float>(i) * static_cast<float>(itemSize);
        item->SetLocalPosition(isHorizontal_ ? Vector3{place, 0, 0} : Vector3{0, -place, 0});
        NotifyItem(*item, static_cast<int>(i));
    }
}

int UIWrapContent::IndexAt(float place) const {
    // Rounding absorbs small errors in the position: 199.98 at a size of 100 is still index 2.
    return itemSize == 0 ? 0 : UIMath::RoundToEven(place / static_cast<float>(itemSize));
}

bool UIWrapContent::IsAllowed(float place) const {
    const int index = IndexAt(place);
    return minIndex == maxIndex || (minIndex <= index && index <= maxIndex);
}

// The index is read from where the item lies now, so it has to be moved before this call.
void UIWrapContent::NotifyItem(Transform& item, int slot) {
    if (!onInitializeItem) return;
    engine::Guard(*this, "onInitializeItem",
                  [&] { onInitializeItem(&item.GetNode(), slot, IndexAt(Along(item.LocalPosition()))); });
}

// ---- Following the view ----

void UIWrapContent::WrapItems() {
    if (!panel_ || itemSize <= 0) return;
    const engine::Matrix4x4 toLocal = GetTransform().WorldToLocalMatrix();
    const FourPoints corners = panel_->GetWorldCorners();
    // In the items' own space, so the range travels with the panel; culling needs `from` to be the
    // smaller one.
    const float from = Along(toLocal.MultiplyPoint3x4(corners[0])), to = Along(toLocal.MultiplyPoint3x4(corners[2]));
    bool isWithinRange = true;
    // Those who are told may change the list.
    for (std::size_t i = 0; i < items_.size(); ++i) {
        Transform* item = items_[i].Get();
        if (!item) continue;
        const int slot = static_cast<int>(i);
        const bool isAllowed = WrapItem(*item, slot, (from + to) / 2);
        isWithinRange &= isAllowed;
        // An item under a finger is switched neither on nor off.
        if (!cullContent || UICamera::IsObjectPressed(&item->GetNode())) continue;
        const float place = Along(item->LocalPosition()), margin = static_cast<float>(itemSize);
        // One at the end of a limited list belongs to the content that springs back.
        item->GetNode().SetActive(!isAllowed || (place > from - margin && place < to + margin));
    }
    if (!scrollView_) return;
    // While all items can follow, the list has no end to spring back to. Once a limit holds one,
    // the view is restricted again.
    scrollView_->restrictWithinPanel = !isWithinRange;
    // The view measures its content once, and items may just have moved or been switched.
    scrollView_->InvalidateBounds();
}

// Five items of 100 make a span of 500. With the centre at 320, an item at 0 is 320 away, more
// than 250, and jumps to 500, index 5. With limits 0 and 4 it stays at 0, and the result is false.
bool UIWrapContent::WrapItem(Transform& item, int slot, float center) {
    const float span = static_cast<float>(itemSize) * static_cast<float>(items_.size());
    const Vector3 before = item.LocalPosition();
    const float start = Along(before);
    float place = start;
    bool isWithinRange = true;
    while (std::abs(place - center) > span / 2) {
        const float next = place + (place < center ? span : -span);
        isWithinRange = IsAllowed(next);
        // A place so large that adding the span no longer changes the float would otherwise loop
        // for ever.
        if (!isWithinRange || next == place) break;
        place = next;
    }
    if (place != start)
        item.SetLocalPosition(isHorizontal_ ? Vector3{place, before.y, before.z} : Vector3{before.x, place, before.z});
    if (place != start || (isFirstWrap_ && isWithinRange)) NotifyItem(item, slot);
    return isWithinRange;
}

}  // namespace ui
