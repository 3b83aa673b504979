#pragma once

#include <utility>

#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"
#include "ui/base/StreamDataBehaviour.h"

/// How the input camera calls others.
namespace ui {

/// Holds a value for as long as a block runs, however that ends, and puts back what was there.
template <class T>
class Scoped {
public:
    Scoped(T& place, T value) : place_(place), before_(std::exchange(place, std::move(value))) {}
    ~Scoped() { place_ = std::move(before_); }
    Scoped(const Scoped&) = delete;

private:
    T& place_;
    T before_;
};

/// Calls the hook with the scripts' number for the node, unless that is gone. What the hook throws is logged.
template <class Hook, class... A>
void Tell(const Hook& hook, const CallbackIds& ids, const engine::Node* node, A... arguments) {
    if (!hook || !node) return;
    const int id = StreamDataBehaviour::TakeUserID(ids, *node);
    engine::Guard("an event hook of the interface", [&] { hook(arguments..., id); });
}

}  // namespace ui
