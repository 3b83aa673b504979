#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/base/Delegate.h"
#include "engine/base/Guard.h"

namespace ui {

/// Those who want to hear of one event of a widget. Each is there once, and may add, remove or destroy anything while
/// it is told.
template <class... A>
class CallbackList {
public:
    using Callback = engine::Delegate<void(A...)>;

    void Add(const Callback& callback) {
        if (callback && (!callbacks_ || std::ranges::find(*callbacks_, callback) == callbacks_->end()))
            Own().push_back(callback);
    }
    /// None removes all.
    void Remove(const Callback& callback) {
        if (!callbacks_) return;
        if (!callback) return callbacks_.reset();
        auto index = std::ranges::find(*callbacks_, callback) - callbacks_->begin();
        if (index < std::ssize(*callbacks_)) Own().erase(callbacks_->begin() + index);
    }
    int Count() const { return callbacks_ ? static_cast<int>(callbacks_->size()) : 0; }
    /// One that fails is logged, under the event's name, and costs no other.
    void Call(const engine::Object& widget, const char* event, A... arguments) const {
        const std::shared_ptr<const std::vector<Callback>> callbacks = callbacks_;
        if (!callbacks) return;
        for (const Callback& callback : *callbacks) engine::Guard(widget, event, [&] { callback(arguments...); });
    }

private:
    /// A list that no call reads.
    std::vector<Callback>& Own() {
        if (!callbacks_ || callbacks_.use_count() > 1)
            callbacks_ = callbacks_ ? std::make_shared<std::vector<Callback>>(*callbacks_)
                                    : std::make_shared<std::vector<Callback>>();
        return *callbacks_;
    }

    std::shared_ptr<std::vector<Callback>> callbacks_;
};

}  // namespace ui
