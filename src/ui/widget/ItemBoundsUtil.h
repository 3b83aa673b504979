#pragma once

#include "engine/maths/Geometry.h"

namespace engine {
class Transform;
}

namespace ui {

/// A component that makes its node an item of a list or tree derives from this too. The item's own widget is all that
/// counts of it.
class ListItem {
protected:
    virtual ~ListItem() = default;
};

/// The box that the content of a list covers, in the space of another transform. An empty box at the origin where
/// there is nothing. What lies below a clipping panel counts as that panel's rectangle.
class ItemBoundsUtil {
public:
    /// Of items, and of the two nodes by which a list marks corners that have no rows yet.
    static engine::Bounds CalculateRelativeItemBounds(const engine::Transform* relativeTo,
                                                      const engine::Transform* content, bool considerInactive);
    /// Of all widgets. Depth 0 is the content's own, 1 also those of its children.
    static engine::Bounds CalculateRelativeWidgetBoundsToDepth(const engine::Transform* relativeTo,
                                                               const engine::Transform* content, bool considerInactive,
                                                               int depth);

    static constexpr const char *kLowerCorner = "_leftBomSign", *kUpperCorner = "_rightTopSign";
};

}  // namespace ui
