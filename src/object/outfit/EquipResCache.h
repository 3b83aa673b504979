#pragma once

#include <map>
#include <string>

#include "object/model/SceneObjectUtil.h"
#include "resource/items/ResourceRef.h"

namespace object {

/// Hidden copies of clothes, from which figures take meshes, materials and bones. All figures share them, so that what
/// was worn once is put on at once.
///
/// Whoever wears something refers to its resource: the copy alone may go at any time. Main thread only.
class EquipResCache {
public:
    /// The registry of figures empties it when it lets everything go.
    static EquipResCache& Shared();
    ~EquipResCache() { Clear(); }

    bool Contains(int resId) const { return entries_.contains(resId); }
    /// These count how often a copy was asked for. Null and empty where there is none.
    engine::Node* GetObject(int resId);
    std::string GetName(int resId);
    /// The copy's pieces. Only for what is there.
    const SceneObjectUtil::PartNodes& PartsOf(int resId) const { return entries_.at(resId).parts; }
    /// Makes the copy where there is none. Null for what gives no copies, or isn't loaded.
    engine::Node* Obtain(resource::ResourceItem& clothes);
    /// In the place of another copy of the same clothes. Beyond the limit the most used one ends first.
    void Add(resource::ResourceItem& clothes, engine::Node& copy);

    void EvictMostUsed();
    void EvictOldest();
    void Clear();
    int Count() const { return static_cast<int>(entries_.size()); }

private:
    struct Entry {
        resource::ResourceRef res;
        engine::Handle<engine::Node> obj;
        SceneObjectUtil::PartNodes parts;
        int order = 0;
        int callTimes = 0;
    };
    void End(std::map<int, Entry>::iterator entry);

    std::map<int, Entry> entries_;
    int nextOrder_ = 0;
};

}  // namespace object
