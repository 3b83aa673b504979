#pragma once

#include "engine/scene/Node.h"

namespace ui {

/// What the input camera asks those who have popup lists and move from control to control by keys.
/// `core::Ask<Controls>()`.
class Controls {
public:
    using Node = engine::Node;

    virtual ~Controls() = default;
    struct Popup {
        Node *list = nullptr, *source = nullptr;  ///< the open list and what it was opened from; null while none is
    };
    virtual Popup OpenPopup() const = 0;
    /// What is typed goes there.
    virtual bool IsTextField(const Node& node) const = 0;
    /// Keys can reach it.
    virtual bool IsNavigable(const Node& node) const = 0;
    /// Where keys begin: the first control that is marked for it, or else the first of all. Null where there is none.
    virtual Node* FirstNavigable(bool isMarked) const = 0;

    static Controls& Nobody();
};

}  // namespace ui
