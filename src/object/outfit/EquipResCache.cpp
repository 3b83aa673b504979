/*
 * Keeps one hidden instance for each clothes resource, filed by resource id together with its part
 * nodes. Obtain returns a known copy or creates one and hands it to Add, which first makes room.
 * Eviction, replacement and Clear all remove entries through End, which gives the instance back to
 * its resource.
 */
#include "object/outfit/EquipResCache.h"

#include <algorithm>

#include "engine/scene/Node.h"
#include "object/info/DisplayObjectManager.h"
#include "object/info/ObjectConfig.h"

namespace object {

EquipResCache& EquipResCache::Shared() {
    static EquipResCache cache;
    static const int listener = DisplayObjectManager::WhenReleased.Add([] { Shared().Clear(); });
    static_cast<void>(listener);
    return cache;
}

engine::Node* EquipResCache::GetObject(int resId) {
    const auto entry = entries_.find(resId);
    if (entry == entries_.end()) return nullptr;
    ++entry->second.callTimes;
    return entry->second.obj.Get();
}

std::string EquipResCache::GetName(int resId) {
    // The lookup counts as a call, and it comes first so that operator[] can't file an empty entry
    // for an unknown id.
    return GetObject(resId) ? entries_[resId].res->GetOrgName() : "";
}

engine::Node* EquipResCache::Obtain(resource::ResourceItem& clothes) {
    if (engine::Node* known = GetObject(clothes.ResID())) return known;
    if (!clothes.IsLoaded()) return nullptr;
    const engine::Value copy = clothes.CreateInstance();
    engine::Object* object = copy.AsObject().Peek();
    if (!object || !object->GetType().Is(engine::TypeOf<engine::Node>())) {
        clothes.ReleaseInstance(copy);
        return nullptr;
    }
    auto& node = static_cast<engine::Node&>(*object);
    node.SetActive(false);
    Add(clothes, node);
    return &node;
}

void EquipResCache::Add(resource::ResourceItem& clothes, engine::Node& copy) {
    const int resId = clothes.ResID();
    // Checked before the insert, so a limit of 20 lets the map reach 21 entries.
    if (Count() > ObjectConfig::s_nEquipResCacheMax) EvictMostUsed();
    const auto known = entries_.find(resId);
    if (known != entries_.end()) {
        ++known->second.callTimes;
        if (known->second.obj.Get() == &copy) return;
        End(known);
    }
    Entry& entry = entries_[resId];
    entry.res.Load({.id = resId});
    entry.obj = &copy;
    SceneObjectUtil::CollectSuitParts(copy, entry.parts);
    entry.order = nextOrder_++;
}

void EquipResCache::End(std::map<int, Entry>::iterator entry) {
    // The entry leaves the map before its copy is released, and `old` keeps the resource reference
    // until that is done.
    const Entry old = std::move(entry->second);
    entries_.erase(entry);
    if (old.res.Get()) old.res->ReleaseInstance(old.obj);
}

void EquipResCache::EvictMostUsed() {
    // With equal counts the lowest id goes: ids 10, 11 and 12 with 3, 5 and 5 calls lose 11.
    const auto most = std::ranges::max_element(entries_, {}, [](const auto& entry) { return entry.second.callTimes; });
    if (most != entries_.end()) End(most);
}

void EquipResCache::EvictOldest() {
    const auto oldest = std::ranges::min_element(entries_, {}, [](const auto& entry) { return entry.second.order; });
    if (oldest != entries_.end()) End(oldest);
}

void EquipResCache::Clear() {
    while (!entries_.empty()) End(entries_.begin());
}

}  // namespace object
