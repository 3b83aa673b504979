/*
 * Tracks collection sizes through weak pointers, each stored with a function that knows the real
 * type. Counts stay 0 until Refresh, which measures the living collections and removes the others.
 * Until then the label of a collection that is gone stays taken.
 */
#include "core/service/CollectionWatch.h"

#include "engine/log/Error.h"
#include "engine/log/Log.h"

namespace core {

void CollectionWatch::Watch(Group& group, const std::string& label, std::weak_ptr<const void> collection,
                            std::size_t (*size)(const void*)) {
    if (label.empty()) throw engine::Error("Debug info can not be null");
    // On a repeated label the first entry stays, and the new collection is not watched.
    if (!group.try_emplace(label, Watched{std::move(collection), size}).second) engine::Log::Error("Repeated keywords");
}

void CollectionWatch::Refresh() {
    for (Group* group : {&lists_, &dictionaries_})
        for (auto entry = group->begin(); entry != group->end();) {
            Watched& watched = entry->second;
            // Holds the collection alive while it is measured.
            if (auto collection = watched.collection.lock()) {
                watched.count = watched.size(collection.get());
                ++entry;
            } else {
                entry = group->erase(entry);
            }
        }
}

std::map<std::string, std::size_t> CollectionWatch::Counts(const Group& group) {
    std::map<std::string, std::size_t> counts;
    for (const auto& [label, watched] : group) counts[label] = watched.count;
    return counts;
}

void CollectionWatch::Destroy() {
    *this = {};
}

}  // namespace core
