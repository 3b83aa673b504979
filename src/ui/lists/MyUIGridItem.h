#pragma once

#include "ui/base/StreamDataBehaviour.h"
#include "ui/widget/ItemBoundsUtil.h"

namespace ui {

/// Marks a row of a list that scripts fill, and says which one it is.
class MyUIGridItem : public StreamDataBehaviour, public ListItem {
    ENGINE_TYPE(MyUIGridItem);

public:
    int findId = 0;       ///< by which the scripts know the row; 0 for one that the list didn't make
    int sortIndex = 0;    ///< of the data that it shows
    bool isFree = false;  ///< it shows nothing and waits to be used again

    /// The node's, made when it is missing.
    static MyUIGridItem& Of(engine::Transform& row);
    static int CompareBySortIndex(engine::Transform* a, engine::Transform* b);

    virtual void SetData(const engine::Value& /*data*/) {}
    /// Of its widgets, in its own space.
    virtual engine::Bounds GetBounds(bool considerInactive) const;
    /// Called before the row shows other data, or none.
    virtual void Clear() {}

    /// A row that ends with its window is no longer known by its find-id.
    void OnDestroy() override;
};

}  // namespace ui
