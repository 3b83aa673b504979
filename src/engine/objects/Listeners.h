#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/log/Log.h"
#include "engine/objects/Delegate.h"
#include "engine/objects/Guard.h"

namespace engine {

/// Delegates that are told of something, by ascending order and then by age.
///
/// Each may add, remove or destroy anything, itself included. One that is removed isn't called any more, not
/// even by the call that runs. What it throws is logged. Main thread only.
template <class... A>
class Listeners {
public:
    /// The id is never used twice, not even by another list of the same kind.
    int Add(Delegate<void(A...)> listener, int order = 0) {
        MainThreadOnly();
        auto place = std::upper_bound(entries_.begin(), entries_.end(), order,
                                      [](int wanted, const Entry& entry) { return wanted < entry.order; });
        entries_.insert(place, {++s_lastId, order, std::move(listener)});
        return s_lastId;
    }
    void Remove(int id) {
        MainThreadOnly();
        std::erase_if(entries_, [id](const Entry& entry) { return entry.id == id; });
    }
    bool IsEmpty() const { return entries_.empty(); }
    /// `what` names them in the log.
    void Tell(const char* what, A... arguments) const {
        MainThreadOnly();
        const int newest = s_lastId;  // one that is added meanwhile waits for the next time
        for (auto entry = entries_.begin(); entry != entries_.end();) {
            const std::pair place(entry->order, entry->id);
            if (entry->id <= newest) Guard(what, [&] { entry->call(arguments...); });
            // The list may have changed, but not its order.
            entry = std::partition_point(entries_.begin(), entries_.end(),
                                         [&](const Entry& other) { return std::pair(other.order, other.id) <= place; });
        }
    }

private:
    struct Entry {
        int id, order;
        Delegate<void(A...)> call;
    };

    std::vector<Entry> entries_;
    static inline int s_lastId = 0;
};

}  // namespace engine
