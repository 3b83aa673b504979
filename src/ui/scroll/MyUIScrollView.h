#pragma once

#include "ui/scroll/UIScrollView.h"

namespace ui {

class UIGrid;

/// The scroll view of the game's own lists. Its bars keep their value while the content fits.
class MyUIScrollView : public UIScrollView {
    ENGINE_TYPE(MyUIScrollView);

public:
    using SectionCallback = engine::Delegate<void(int id)>;

    bool CalcCellSize = false;  ///< a section is as high as its items lie apart, not as the grid's cells
    bool springBack = true;     ///< allows SpringToPivot
    /// The content is as large as its widgets. Off, only items of lists count, see ItemBoundsUtil.
    bool PixelFix = true;

    /// Calls with the id whenever a drag ends while the view shows the end of the grid: more rows may be wanted.
    void RegiestGetSection(UIGrid* grid, SectionCallback callback, int id);
    void RemoveGetSection();
    /// How many times the view's height the content has.
    float GetVerticalBoundPanelRatio();
    /// The wheel, also while the node is inactive.
    void ScrollIgnoringActive(float delta);
    /// Lets content that fits glide to its place, as `contentPivot` says.
    void SpringToPivot();
    /// Lets the view glide to a place, or, along the one axis of a list, so far on.
    void StartSpringPanel(float x, float y);
    void RemoveSpringPanel();

    engine::Bounds bounds() override;

protected:
    void UpdateOneScrollbar(UIProgressBar& bar, const Extent& extent, bool isInverted) override;

private:
    void OnDragFinishedCheckSection(int id);
    /// None where an item has no widget.
    std::optional<float> MeasureSection(const std::vector<engine::Transform*>& items) const;

    engine::Handle<UIGrid> grid_;
    SectionCallback getSection_;
    int callbackId_ = 0;
};

}  // namespace ui
