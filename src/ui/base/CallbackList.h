#pragma once

#include "engine/objects/Delegate.h"
#include "engine/objects/Guard.h"
#include "ui/base/HandlerList.h"

namespace ui {

/// Handlers of one event of a bar or a scroll view. One that fails is logged, under the event's name, and costs no
/// other.
template <class... A>
class CallbackList : public HandlerList<engine::Delegate<void(A...)>> {
public:
    void Call(const engine::Object& widget, const char* event, A... arguments) const {
        this->ForEach([&](const auto& callback) { engine::Guard(widget, event, [&] { callback(arguments...); }); });
    }
};

}  // namespace ui
