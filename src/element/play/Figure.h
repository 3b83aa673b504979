#pragma once

#include <memory>

#include "object/display/DisplayObject.h"

namespace element {

/// A figure that may end at any time. Its handle can then belong to another one at once, so this knows the figure
/// itself.
///
///     if (const auto figure = TrackFigure().GetReady()) figure->SetShow(false);
///
/// Ask anew in each step, and keep nothing of it.
class Figure {
public:
    Figure() = default;
    /// The one that has the handle now. 0 means nobody.
    explicit Figure(std::uint32_t handle);

    /// As it was asked for, whether or not the figure is still there.
    std::uint32_t Handle() const { return handle_; }
    /// None where there is none, and from the moment on in which it is deleted.
    std::shared_ptr<object::DisplayObject> Get() const;
    /// None also until its model is there, and once that has ended itself, as effects can.
    std::shared_ptr<object::DisplayObject> GetReady() const;
    /// The same as Get, and quicker, for a look during which nobody else is called.
    object::DisplayObject* Peek() const { return object_.expired() || plain_->bWillDestroy() ? nullptr : plain_; }

private:
    std::uint32_t handle_ = 0;
    std::weak_ptr<object::DisplayObject> object_;
    object::DisplayObject* plain_ = nullptr;  ///< valid as long as object_ is
};

}  // namespace element
