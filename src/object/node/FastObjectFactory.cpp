/*
 * Keeps the elements of one kind in a list sorted by id, and gives frames only to those in a
 * second sorted list, the awake ones. A new or woken element leaves its id in woken_, and the next
 * outermost walk takes it over. During a walk nothing is added to or erased from the awake list:
 * ended entries are only marked, and Sweep erases them afterwards. Released elements go to a cache
 * by resource or are destroyed, and CreateObject asks that cache before it makes a new one.
 */
#include "object/node/FastObjectFactory.h"

#include <algorithm>

#include "core/config/GameConfig.h"
#include "engine/host/Device.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "object/info/ObjectConfig.h"
#include "object/node/ObjectWrapper.h"

namespace object {

using core::GameConfig;
using render::DisplayInfo;

namespace {

constexpr double kTrimInterval = 20'000, kKeepTime = 180'000;  // milliseconds

// Made at first use, so registering works from static initialisers in whatever order they run. It
// is never deleted and so stays usable while the program exits.
std::map<core::ObjectType, ObjectFactoryMaker>& Makers() {
    static std::map<core::ObjectType, ObjectFactoryMaker>& makers = *new std::map<core::ObjectType, ObjectFactoryMaker>;
    return makers;
}

}  // namespace

void RegisterObjectFactory(core::ObjectType kind, ObjectFactoryMaker make) {
    Makers()[kind] = make;
}
const std::map<core::ObjectType, ObjectFactoryMaker>& GetObjectFactoryMakers() {
    return Makers();
}

// ---- Those that sleep ----

void ObjectCacheList::AddLast(std::shared_ptr<DisplayElement> element) {
    // Appending with the present time keeps the oldest in front, which RemoveExpired relies on.
    entries_.push_back({GameConfig::Time_Ms(), std::move(element)});
}

std::shared_ptr<DisplayElement> ObjectCacheList::PopLast() {
    if (entries_.empty()) return nullptr;
    std::shared_ptr<DisplayElement> element = std::move(entries_.back().element);
    entries_.pop_back();
    return element;
}

bool ObjectCacheList::RemoveExpired(double time) {
    if (entries_.empty() || entries_.front().time > time) return false;
    // Taken out of the list before Destroy, so that the list is in order whatever Destroy sets
    // off.
    const std::shared_ptr<DisplayElement> oldest = std::move(entries_.front().element);
    entries_.erase(entries_.begin());
    oldest->Destroy();
    return true;
}

void ObjectCacheList::Clear() {
    for (const Entry& entry : std::exchange(entries_, {})) entry.element->Destroy();
}

// ---- Those that live ----

FastObjectFactory::FastObjectFactory(core::ObjectType kind, std::string name) : kind_(kind), name_(std::move(name)) {}
FastObjectFactory::~FastObjectFactory() = default;

// Needs a list sorted by id. An entry that is over counts as absent, even before Sweep has erased
// it.
FastObjectFactory::Live* FastObjectFactory::FindIn(LiveList& list, std::uint32_t id) {
    const auto place = std::ranges::lower_bound(list, id, {}, &Live::id);
    return place != list.end() && place->id == id && !place->isOver ? &*place : nullptr;
}

std::shared_ptr<DisplayElement> FastObjectFactory::Find(std::uint32_t id) const {
    const Live* live = FindIn(const_cast<LiveList&>(live_), id);
    return live ? live->element : nullptr;
}

int FastObjectFactory::GetObjectCount() const {
    return static_cast<int>(std::ranges::count(live_, false, &Live::isOver));
}

std::shared_ptr<DisplayElement> FastObjectFactory::CreateObject(std::uint32_t id,
                                                                const std::shared_ptr<DisplayInfo>& info,
                                                                const DisplayCreateCallback& onCreated) {
    // A missing info or the id 0 gives nothing, without a log entry.
    if (!info || id == 0) return nullptr;
    std::shared_ptr<DisplayElement> element = TakeFromCache(id, info, onCreated);
    if (!element) element = NewObject(id, info, onCreated);
    if (!element) {
        engine::Log::Error("object1 createfaild" + info->m_strName);
        return nullptr;
    }
    // Inserting is possible during a walk, because walks go over awake_ and not over live_.
    live_.insert(std::ranges::upper_bound(live_, id, {}, &Live::id), {.id = id, .element = element});
    // The element shares the list of ids, so it can report that it woke without knowing the
    // factory.
    element->SetWakeList(woken_);
    woken_->push_back(id);
    return element;
}

bool FastObjectFactory::ReleaseObject(std::uint32_t id, bool toCache) {
    Live* live = FindIn(live_, id);
    if (!live) return false;
    // This pointer keeps the element alive when Sweep erases its entries.
    const std::shared_ptr<DisplayElement> element = live->element;
    live->isOver = hasEnded_ = true;
    // The awake list holds copies of the entries, so the mark has to be set in both.
    if (Live* awake = FindIn(awake_, id)) awake->isOver = true;
    // Sweeping comes before the listeners are told; either way Find no longer gives the element to
    // them.
    Sweep();
    element->RaiseDestroy();
    if (!toCache || !CacheObject(element)) element->Destroy();
    return true;
}

void FastObjectFactory::Walk(const char* what, auto&& visit) {
    GatherWoken();
    // Walks may be nested, so they are counted. The count has to return to 0, or GatherWoken and
    // Sweep would do nothing from then on.
    ++walks_;
    for (Live& live : awake_)
        if (!live.isOver) engine::Guard(what, [&] { visit(live); });
    --walks_;
    Sweep();
}

void FastObjectFactory::GatherWoken() {
    if (walks_ > 0 || woken_->empty()) return;
    const auto count = static_cast<LiveList::difference_type>(awake_.size());
    // Ids whose elements have ended since they woke are skipped.
    for (std::uint32_t id : std::exchange(*woken_, {}))
        if (const Live* live = FindIn(live_, id)) awake_.push_back(*live);
    // Only the new tail is sorted, then merged. Awake 2, 7, 9 and woken 8, 3 give 2, 7, 9, 3, 8
    // and then 2, 3, 7, 8, 9.
    std::ranges::sort(awake_.begin() + count, awake_.end(), {}, &Live::id);
    std::ranges::inplace_merge(awake_, awake_.begin() + count, {}, &Live::id);
}

void FastObjectFactory::Sweep() {
    // The flag is reset only when no walk runs, so an end during a walk is remembered until the
    // outermost one is done.
    if (walks_ > 0 || !std::exchange(hasEnded_, false)) return;
    for (LiveList* list : {&live_, &awake_}) std::erase_if(*list, [](const Live& live) { return live.isOver; });
}

void FastObjectFactory::UpdateObjects(float time, float deltaTime) {
    Walk("the frame of an object", [&](Live& live) {
        if (live.element->IsUpdateEnabled() && MayUpdate(*live.element)) live.element->FrameUpdate(time, deltaTime);
    });
}

void FastObjectFactory::PostUpdateObjects(float time, float deltaTime) {
    Walk("the end of an object's frame", [&](Live& live) {
        if (live.element->IsUpdateEnabled()) live.element->LateFrameUpdate(time, deltaTime);
        // The late frame may have released the element, which marks this very entry.
        if (live.isOver) return;
        live.element->Settle();
        // Only the awake entry is over. The one in live_ stays, so Find still gives the element
        // and its id can bring it back.
        if (!live.element->IsAwake()) live.isOver = hasEnded_ = true;
    });
}

void FastObjectFactory::ClearObjects() {
    // Goes over a copy, because ReleaseObject erases from live_.
    for (const Live& each : LiveList(live_)) ReleaseObject(each.id, false);
}

// ---- The cache ----

void FastObjectFactory::SetCacheMax(int count) {
    cacheMax_ = std::max(count, 0);
    if (static_cast<float>(engine::Device::SystemMemory()) >= ObjectConfig::s_fBigMemoryMB) cacheMax_ *= 2;
    // About 15 percent and one more, so that a small cache can be trimmed too: 60 gives 10, and
    // 120 gives 19.
    trimmedAtOnce_ = cacheMax_ == 0 ? 0 : static_cast<int>(static_cast<float>(cacheMax_) * 0.15f) + 1;
}

bool FastObjectFactory::CacheObject(const std::shared_ptr<DisplayElement>& element) {
    if (!GameConfig::s_bEngineInited || cacheMax_ == 0) return false;
    auto* wrapper = dynamic_cast<ObjectWrapper*>(element.get());
    if (!wrapper || !wrapper->IsInited()) return false;
    const int resource = wrapper->GetResId();
    // A full cache takes a newcomer only if trimming ended somebody. All these checks come before
    // Release, which strips the element for its sleep.
    if (cached_ >= cacheMax_ && !TrimCache(resource)) return false;
    if (!wrapper->Release()) return false;
    caches_[resource].AddLast(element);
    ++cached_;
    return true;
}

std::shared_ptr<DisplayElement> FastObjectFactory::TakeFromCache(std::uint32_t id,
                                                                 const std::shared_ptr<DisplayInfo>& info,
                                                                 const DisplayCreateCallback& onCreated) {
    const auto cache = caches_.find(info->m_uResID);
    while (cache != caches_.end() && cache->second.Count() > 0) {
        const std::shared_ptr<DisplayElement> element = cache->second.PopLast();
        --cached_;
        // The cast holds because CacheObject lets only ObjectWrappers in.
        auto& wrapper = static_cast<ObjectWrapper&>(*element);
        if (wrapper.GetNode()) {
            wrapper.Reuse(id, info, onCreated);
            return element;
        }
        element->Destroy();  // somebody has ended its copy
    }
    return nullptr;
}

/// Now and then a few old ones make room, at most one of each resource.
bool FastObjectFactory::TrimCache(int exceptResource) {
    const double now = GameConfig::Time_Ms();
    // The time is noted even if nothing is found, so a full cache is searched at most every 20
    // seconds. After a search at 400,000 one at 415,000 is refused; one at 425,000 ends elements
    // that went to sleep by 245,000.
    if (now <= lastTrim_ + kTrimInterval) return false;
    lastTrim_ = now;
    int trimmed = 0;
    for (auto& [resource, list] : caches_) {
        if (trimmed == trimmedAtOnce_) break;
        if (resource != exceptResource && list.RemoveExpired(now - kKeepTime)) ++trimmed;
    }
    std::erase_if(caches_, [](const auto& cache) { return cache.second.Count() == 0; });
    cached_ -= trimmed;
    return trimmed > 0;
}

void FastObjectFactory::ClearCache() {
    // Count and lists are emptied first, then the elements are destroyed.
    cached_ = 0;
    for (auto& [resource, list] : std::exchange(caches_, {})) list.Clear();
}

}  // namespace object
