#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/scene/Node.h"
#include "ui/base/StreamDataBehaviour.h"

namespace ui {

/// Who wants to hear of one event of a node: each once, in the order of registering.
///
/// Handlers may register and remove others, and themselves. A call goes on with those that it began with, and takes
/// no memory. What a handler throws ends the call.
template <class... A>
class EventHandlers {
public:
    using Handler = engine::Delegate<void(engine::Node* node, A..., int id)>;

    void Add(const Handler& handler) {
        if (!handler || (handlers_ && std::ranges::find(*handlers_, handler) != handlers_->end())) return;
        Own().push_back(handler);
    }
    /// None removes all.
    void Remove(const Handler& handler) {
        if (!handlers_) return;
        if (!handler) return handlers_.reset();
        const auto found = std::ranges::find(*handlers_, handler);
        const auto index = found - handlers_->begin();
        if (found != handlers_->end()) Own().erase(handlers_->begin() + index);
    }
    void Clear() { handlers_.reset(); }

    /// `ids` has the number that the scripts gave for the node.
    void Call(const CallbackIds& ids, engine::Node* node, A... arguments) const {
        if (!handlers_) return;
        const std::shared_ptr<const std::vector<Handler>> handlers = handlers_;
        const int id = node ? StreamDataBehaviour::TakeUserID(ids, *node) : 0;
        for (const Handler& handler : *handlers) handler(node, arguments..., id);
    }

private:
    /// A list that no call reads.
    std::vector<Handler>& Own() {
        if (!handlers_ || handlers_.use_count() > 1)
            handlers_ = handlers_ ? std::make_shared<std::vector<Handler>>(*handlers_)
                                  : std::make_shared<std::vector<Handler>>();
        return *handlers_;
    }

    std::shared_ptr<std::vector<Handler>> handlers_;
};

}  // namespace ui
