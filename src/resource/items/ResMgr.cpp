/*
 * Moves the resources of a kind between two maps, live and waiting, as their reference counts rise
 * and fall. A load or a request brings a waiting one back to life. A release, or the next update,
 * retires a loaded one that has no outside user, and the update counts down its delay before
 * ending it. The functions that make resources come from a static array, which registration fills
 * and each creation reads.
 */
#include "resource/items/ResMgr.h"

#include <algorithm>
#include <array>
#include <cassert>
#include <utility>
#include <vector>

#include "core/log/FrameworkLog.h"
#include "data/table/CsvTableRegistry.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "resource/items/ResTables.h"
#include "resource/items/ResourceManager.h"

namespace resource {
namespace {

struct ManagedKind {
    KindSetup setup;
    ResourceMaker make = nullptr;
    ManagerMaker makeManager = nullptr;

    // Both orders work: a kind registered before the resource manager exists gets its manager from
    // RegisterKindManagers, a later one adds it itself. An entry without a maker and a kind that
    // has its manager already are passed over.
    void AddManager(ResourceManager& resources) const {
        if (!make || resources.GetManager(setup.kind)) return;
        // The flag is read once, here; a later change doesn't reach the manager. No flag counts as
        // on.
        const bool stays = !setup.isCached || *setup.isCached;
        resources.RegisterManager(
            makeManager(setup.kind, setup.manager.empty() ? ResKindUtil::GetKindName(setup.kind) : setup.manager,
                        stays ? setup.unloadDelay : 0));
    }
};
std::array<ManagedKind, static_cast<std::size_t>(ResType::eMaxResTypeNum)> s_managedKinds;

/// One resource that can't be ended well must not keep the others.
void End(const ResourcePtr& resource) {
    try {
        resource->Destroy();
    } catch (const std::exception& error) {
        engine::Log::Exception(error, "ending " + resource->name());
    }
}

#ifndef NDEBUG
/// Each resource is live or waits, under its own id, and only live ones are held.
void CheckBooks(const ResMgr& manager) {
    for (const auto& [id, resource] : manager.GetLoadedResources()) {
        assert(resource->ResID() == id && resource->RefCount() > 0 && !resource->IsInWaitUnLoad);
        assert(!manager.GetWaitingResources().contains(id));
    }
    for (const auto& [id, resource] : manager.GetWaitingResources())
        assert(resource->ResID() == id && resource->RefCount() <= 1 && resource->IsInWaitUnLoad);
}
#endif

}  // namespace

// Registering a kind again swaps its maker at once, as CreateResource looks it up on each call,
// but a manager that exists already stays.
void RegisterKind(const KindSetup& setup, ResourceMaker make, ManagerMaker makeManager) {
    ManagedKind& kind = s_managedKinds.at(static_cast<std::size_t>(setup.kind));
    kind = {setup, make, makeManager};
    if (ResourceManager::Instance) kind.AddManager(*ResourceManager::Instance);
}

void RegisterKindManagers(ResourceManager& resources) {
    for (const ManagedKind& kind : s_managedKinds) kind.AddManager(resources);
}

ResMgr::ResMgr(ResType kind, std::string name, float unloadDelay)
    : m_bAutoUnload(unloadDelay < kForGood), kind_(kind), name_(std::move(name)), unloadDelay_(unloadDelay) {}

ResourcePtr ResMgr::CreateResource(ResInfoPtr info) {
    ResourceMaker make = s_managedKinds.at(static_cast<std::size_t>(kind_)).make;
    if (!make) throw engine::Error("子类必须重载实现");
    return make(std::move(info));
}

ResourcePtr ResMgr::LoadResource(const ResInfoPtr& info, const ResLoadedCallback& callback, bool locked) {
    ResourcePtr resource = GetResource(*info);
    // One that has failed doesn't know the files that an update has brought.
    if (resource && resource->TimeSinceFailure() > 0 && !resource->IsLoaded() && resource->Info() != info) {
        // GetResource has put it among the live ones, even if it was waiting, so it is erased
        // there. The exchange empties `resource`, which sends the request on to a new one.
        resources_.erase(info->m_ResID);
        End(std::exchange(resource, nullptr));
    }
    if (resource) {
        if (!resource->IsLoaded()) resource->AddEvent(callback);
        return resource;
    }
    resource = CreateResource(info);
    resource->SetLocked(locked);
    resource->AddEvent(callback);
    // Entered before its dependencies are resolved, so that a request for this id in the meantime
    // finds this resource and makes no second one.
    resources_[info->m_ResID] = resource;
    resource->SetUnloadDelay(unloadDelay_);
    // This changes the shared record: a priority of 9 is 5 from here on, and -1 is 0.
    info->m_nPriority = std::clamp(info->m_nPriority, 0, 5);
    resource->AddRef();
    resource->ResolveDependencies(info->m_nPriority);
    return resource;
}

ResourcePtr ResMgr::GetResource(const ResInfo& info) {
    if (auto loaded = resources_.find(info.m_ResID); loaded != resources_.end()) {
        loaded->second->AddRef();
        return loaded->second;
    }
    auto waiting = waiting_.extract(info.m_ResID);
    if (!waiting) return nullptr;
    ResourcePtr resource = waiting.mapped();
    resources_.insert(std::move(waiting));
    resource->IsInWaitUnLoad = false;
    resource->SetUnloadDelay(unloadDelay_);
    resource->AddRef();
    return resource;
}

// With a count of 3, DecRef leaves 2 and another user remains. With 2 it leaves 1 and the resource
// can go. A count of 1 isn't lowered any further.
bool ResMgr::ReleaseResource(const ResourcePtr& resource) {
    if (!resource) return false;
    // The last reference is the manager's own.
    if (resource->RefCount() > 1 && resource->DecRef() > 1) return true;
    if (!m_bAutoUnload) return true;
    if (resource->LoadState() >= ResLoadState::eLoaded) {
        Retire(resource);
        return true;
    }
    // Nobody has begun to fetch what only waits for its turn.
    return Discard(resource);
}

bool ResMgr::Discard(const ResourcePtr& resource) {
    const auto found = resources_.find(resource->ResID());
    if (found == resources_.end() || found->second != resource || !releaseFilter_) return false;
    // Taken out before the filter is asked, and put back when the filter hasn't disposed of it.
    auto entry = resources_.extract(found);
    if (releaseFilter_(entry.mapped())) return true;
    resources_.insert(std::move(entry));
    return false;
}

void ResMgr::Retire(const ResourcePtr& resource) {
    auto loaded = resources_.find(resource->ResID());
    if (loaded == resources_.end() || loaded->second != resource) return;
    // The argument may be the map's own entry, which the erase destroys; this copy keeps the
    // resource alive.
    ResourcePtr keep = resource;
    resources_.erase(loaded);
    if (releaseFilter_ && releaseFilter_(keep)) return;
    keep->IsInWaitUnLoad = true;
    waiting_[keep->ResID()] = keep;
}

void ResMgr::UpdateResources(float deltaTime) {
    if (!m_bAutoUnload) return;
    // What happens to the resources may change the maps.
    std::vector<ResourcePtr> due;
    for (const auto& [id, resource] : resources_) {
        // Also finds what was released during its load and has finished since; ReleaseResource had
        // left it live.
        bool isForgotten = resource->RefCount() <= 1 && resource->LoadState() >= ResLoadState::eLoaded;
        if (isForgotten || resource->IsBundleUnloadDue()) due.push_back(resource);
    }
    for (const ResourcePtr& resource : due) {
        // A bundle can be due while its resource is still in use. Then only the bundle goes, and
        // the count decides about the rest.
        if (resource->IsBundleUnloadDue()) resource->UnloadBundleFile();
        if (resource->RefCount() <= 1) Retire(resource);
    }
    due.clear();
    for (const auto& [id, resource] : waiting_)
        if (resource->TickUnloadDelay(deltaTime)) due.push_back(resource);
    // They leave the map before they end; `due` still holds them.
    for (const ResourcePtr& resource : due) waiting_.erase(resource->ResID());
    for (const ResourcePtr& resource : due) End(resource);
#ifndef NDEBUG
    CheckBooks(*this);
#endif
}

void ResMgr::ClearWaitingResources() {
    for (const auto& [id, resource] : std::exchange(waiting_, {})) End(resource);
}

void ResMgr::UnloadAll() {
    core::FrameworkLog::Log("Unload All--" + name_ + " Resources");
    data::CsvTableRegistry* tables = data::CsvTableRegistry::Instance;
    auto table = std::dynamic_pointer_cast<ResInfoTable>(
        tables ? tables->GetHolder(static_cast<int>(core::CsvKind::eResinfo)) : nullptr);
    for (const auto& [id, count] : ResourceItem::InstanceCounts())
        if (ResInfoPtr info = table && count >= 2 ? table->GetResInfo(id) : nullptr)
            engine::Log::Error("The game is exit but there are still objects not released!" + info->name());
    // The map is emptied first, so a release made while these end finds no live entry and moves
    // nothing to the waiting ones.
    for (const auto& [id, resource] : std::exchange(resources_, {})) End(resource);
    ClearWaitingResources();
}

}  // namespace resource
