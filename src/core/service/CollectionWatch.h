#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/objects/OnDemand.h"

namespace core {

/// Keeps an eye on the sizes of lists and dictionaries, for those who look for leaks. Watching one
/// doesn't keep it alive. Main thread only.
class CollectionWatch {
public:
    static constexpr OnDemand<CollectionWatch> Instance{};

    template <class T>
    std::shared_ptr<std::vector<T>> NewWatchedList(const std::string& label) {
        auto list = std::make_shared<std::vector<T>>();
        WatchList(list, label);
        return list;
    }
    template <class Key, class T>
    std::shared_ptr<std::map<Key, T>> NewWatchedDictionary(const std::string& label) {
        auto dictionary = std::make_shared<std::map<Key, T>>();
        WatchDictionary(dictionary, label);
        return dictionary;
    }
    /// Both throw engine::Error for an empty label; a label that is in use is only logged.
    template <class List>
    void WatchList(const std::shared_ptr<List>& list, const std::string& label) {
        Watch(lists_, label, list, &Size<List>);
    }
    template <class Dictionary>
    void WatchDictionary(const std::shared_ptr<Dictionary>& dictionary, const std::string& label) {
        Watch(dictionaries_, label, dictionary, &Size<Dictionary>);
    }

    /// Counts the elements, and forgets the collections that are gone.
    void Refresh();
    /// As of the last Refresh, by label.
    std::map<std::string, std::size_t> ListCounts() const { return Counts(lists_); }
    std::map<std::string, std::size_t> DictionaryCounts() const { return Counts(dictionaries_); }

    /// Forgets them all.
    void Destroy();

private:
    struct Watched {
        std::weak_ptr<const void> collection;
        std::size_t (*size)(const void* collection);
        std::size_t count = 0;
    };
    using Group = std::map<std::string, Watched>;

    template <class Collection>
    static std::size_t Size(const void* collection) {
        return static_cast<const Collection*>(collection)->size();
    }
    static void Watch(Group& group, const std::string& label, std::weak_ptr<const void> collection,
                      std::size_t (*size)(const void*));
    static std::map<std::string, std::size_t> Counts(const Group& group);

    Group lists_, dictionaries_;
};

}  // namespace core
