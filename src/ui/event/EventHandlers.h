#pragma once

#include "engine/scene/Node.h"
#include "ui/base/HandlerList.h"
#include "ui/base/StreamDataBehaviour.h"

namespace ui {

/// Handlers of one event of a node. What one of them throws ends the call.
template <class... A>
class EventHandlers : public HandlerList<engine::Delegate<void(engine::Node* node, A..., int id)>> {
public:
    /// `ids` has the number that the scripts gave for the node.
    void Call(const CallbackIds& ids, engine::Node* node, A... arguments) const {
        if (this->IsEmpty()) return;
        const int id = node ? StreamDataBehaviour::TakeUserID(ids, *node) : 0;
        this->ForEach([&](const auto& handler) { handler(node, arguments..., id); });
    }
};

}  // namespace ui
