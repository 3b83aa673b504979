#pragma once

#include "engine/maths/Geometry.h"
#include "ui/layout/UIGrid.h"

namespace ui {

/// Places children of different sizes in columns and rows, each as wide and high as its largest child. It does so at
/// its start, when it is told to, and once at the end of the frame after `SetRepositionNow(true)`.
class UITable : public UIWidgetContainer {
    ENGINE_TYPE(UITable);

public:
    using Transform = engine::Transform;
    using Children = std::vector<Transform*>;

    int columns = 0;  ///< 0 for a single row
    TableDirection direction = TableDirection::eDown;
    ChildSorting sorting = ChildSorting::eNone;
    Pivot pivot = Pivot::eTopLeft;          ///< of the whole block, where the table's node stands
    Pivot cellAlignment = Pivot::eTopLeft;  ///< of each child in its cell
    bool hideInactive = true;               ///< what isn't active gets no cell
    bool keepWithinPanel = false;
    engine::Vector2 padding;  ///< on each side of a cell

    RepositionCallback onReposition;
    TransformComparison onCustomSort;  ///< for eCustom

    /// Those that get a cell, in their order.
    Children CollectChildren();
    void SetRepositionNow(bool value);
    virtual void Init();
    virtual void Reposition();

    void Start() override;
    void LateUpdate() override;

protected:
    /// Whether a child belongs to the table at all.
    virtual bool TakesPart(const Transform& /*child*/) const { return true; }
    /// For eCustom without `onCustomSort`: by name.
    virtual void Sort(Children& children);
    /// Of a child, in its own space.
    virtual engine::Bounds MeasureChild(const Transform& child) const;
    /// Gives what the last row reached, and the height of those before it.
    engine::Vector2 LayoutVariableSize(const Children& children);
    /// After a layout: keeps it in its panel, where it shall be, or in sight.
    void Constrain();

    engine::Handle<UIPanel> panel_;
    bool hasInit_ = false, isPending_ = false;

private:
    float length_ = 0, lastLength_ = 0;  ///< of both sides together; children change their size, too
};

}  // namespace ui
