#pragma once

#include <vector>

#include "engine/objects/Delegate.h"
#include "ui/base/StreamDataBehaviour.h"

namespace ui {

class UIPanel;
class UIScrollView;

/// Stands on the content of a scroll view, and makes a few items look like a long or endless list: what leaves the
/// view on one side comes back on the other, with other data.
///
/// The view moves along one axis. Items lie side by side, `itemSize` apart; those of a vertical list have the indices
/// 0, -1, -2 and so on, from the top.
class UIWrapContent : public StreamDataBehaviour {
    ENGINE_TYPE(UIWrapContent);

public:
    /// `slot` is the item's place among all, `index` that of the data which it is to show.
    using InitializeItemCallback = engine::Delegate<void(engine::Node* item, int slot, int index)>;

    int itemSize = 100;
    bool cullContent = true;         ///< what is out of sight is switched off
    int minIndex = 0, maxIndex = 0;  ///< equal ones are no limits
    bool hideInactive = false;       ///< what is switched off when the items are sorted is none of them
    InitializeItemCallback onInitializeItem;

    /// Both take the children anew, and place them from the start.
    virtual void SortByScrollAxis();
    virtual void SortAlphabetically();
    virtual void PlaceItemsFromStart();
    /// Brings all items to where the panel shows them.
    virtual void WrapItems();
    virtual void NotifyItem(engine::Transform& item, int slot);
    virtual void OnPanelMoved(UIPanel* panel);

    void Start() override;

private:
    using Items = std::vector<engine::Transform*>;

    bool FindScrollView();
    template <class Order>
    void Sort(Order&& order);
    float Along(engine::Vector3 place) const { return isHorizontal_ ? place.x : place.y; }
    int IndexAt(float place) const;
    bool IsAllowed(float place) const;
    /// False where a limit kept the item from following the view.
    bool WrapItem(engine::Transform& item, int slot, float center);

    engine::Handle<UIPanel> panel_;
    engine::Handle<UIScrollView> scrollView_;
    std::vector<engine::Handle<engine::Transform>> items_;
    bool isHorizontal_ = false, isFirstWrap_ = true;
};

}  // namespace ui
