#pragma once

#include <algorithm>
#include <memory>
#include <vector>

namespace ui {

/// Who wants to hear of one event: each once, in the order of registering.
///
/// Handlers may register and remove others, and themselves. A call goes on with those that it began with, and takes
/// no memory.
template <class Handler>
class HandlerList {
public:
    void Add(const Handler& handler) {
        if (handler && (IsEmpty() || std::ranges::find(*handlers_, handler) == handlers_->end()))
            Own().push_back(handler);
    }
    /// None removes all.
    void Remove(const Handler& handler) {
        if (IsEmpty()) return;
        if (!handler) return Clear();
        const auto index = std::ranges::find(*handlers_, handler) - handlers_->begin();
        if (index < std::ssize(*handlers_)) Own().erase(handlers_->begin() + index);
    }
    void Clear() { handlers_.reset(); }
    bool IsEmpty() const { return !handlers_ || handlers_->empty(); }
    template <class F>
    void ForEach(F&& call) const {
        const std::shared_ptr<const std::vector<Handler>> handlers = handlers_;
        if (!handlers) return;
        for (const Handler& handler : *handlers) call(handler);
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
