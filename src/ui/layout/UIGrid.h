#pragma once

#include "engine/objects/Delegate.h"
#include "ui/base/UIEnums.h"
#include "ui/base/UIWidgetContainer.h"

namespace ui {

class UIPanel;

/// With the number under which the scripts know their callback for the node, or 0.
using RepositionCallback = engine::Delegate<void(int id)>;
/// Below 0 where `a` comes first.
using TransformComparison = engine::Delegate<int(engine::Transform* a, engine::Transform* b)>;

/// The orders in which lists sort their children.
namespace ListOrder {
int ByName(const engine::Transform* a, const engine::Transform* b);
int ByX(const engine::Transform* a, const engine::Transform* b);            ///< from left to right
int ByYDescending(const engine::Transform* a, const engine::Transform* b);  ///< from the top down
}  // namespace ListOrder

/// Places its children in cells of one size. It does so at its start, when it is told to, and once in the frame after
/// `SetRepositionNow(true)`.
class UIGrid : public UIWidgetContainer {
    ENGINE_TYPE(UIGrid);

public:
    using Transform = engine::Transform;
    using Children = std::vector<Transform*>;

    GridArrangement arrangement = GridArrangement::eHorizontal;  ///< along which lines are filled
    ChildSorting sorting = ChildSorting::eNone;
    Pivot pivot = Pivot::eTopLeft;  ///< of the whole block, where the grid's node stands
    int maxPerLine = 0;             ///< 0 for one line
    float cellWidth = 200, cellHeight = 200;
    bool animateSmoothly = false;  ///< children glide to their cells
    bool hideInactive = false;     ///< what is switched off itself gets no cell
    bool keepWithinPanel = false;
    bool sorted = false;  ///< of older templates: sorts by name

    RepositionCallback onReposition;
    TransformComparison onCustomSort;  ///< for eCustom

    /// Those that get a cell, in their order.
    Children CollectChildren();
    /// Null, or -1, where there is none.
    Transform* GetChild(int index);
    int IndexOfChild(const Transform* child);
    /// At the end, and places all.
    void AppendChild(Transform* child, bool sort = true);
    /// Places all others; the child stays below the grid. False where it isn't one of them.
    bool ExcludeChild(const Transform* child);

    void SetRepositionNow(bool value);
    virtual void Init();
    virtual void Reposition();
    virtual void ResetPosition(const Children& children);
    void ConstrainWithinPanel();

    static int CompareByName(Transform* a, Transform* b) { return ListOrder::ByName(a, b); }
    static int CompareByX(Transform* a, Transform* b) { return ListOrder::ByX(a, b); }
    static int CompareByYDescending(Transform* a, Transform* b) { return ListOrder::ByYDescending(a, b); }

    void Start() override;
    void Update() override;

protected:
    /// Whether a child belongs to the list at all.
    virtual bool TakesPart(const Transform& /*child*/) const { return true; }
    /// For eCustom without `onCustomSort`.
    virtual void Sort(Children& /*children*/) {}

    engine::Handle<UIPanel> panel_;
    bool hasInit_ = false;

private:
    float lastCount_ = 0;  ///< of children that showed
};

}  // namespace ui
