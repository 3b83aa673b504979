#pragma once

#include "ui/base/StreamDataBehaviour.h"

namespace ui {

/// The base of all that people use, and of all that lays out others: bars, buttons, toggles, popup lists, grids.
class UIWidgetContainer : public StreamDataBehaviour {
    ENGINE_TYPE(UIWidgetContainer);

protected:
    /// By which fingers find the node: the client's own light collider where it uses these, or else the engine's.
    /// Null where there is none.
    static engine::Component* FindCollider(const engine::Node* node);
};

}  // namespace ui
