#pragma once

#include <map>
#include <memory>
#include <string>

#include "resource/items/ResourceItem.h"

namespace resource {

class ResourceManager;

/// True when the resource is disposed of already.
using ResPredicate = engine::Delegate<bool(const ResourcePtr&)>;
/// Keeps the live resources of one kind by their ids.
///
/// Each LoadResource and GetResource takes a reference, each ReleaseResource gives one back. A resource that
/// nobody needs any more waits for the end of its delay, and a request within that time gets it back as it
/// is. Main thread only.
class ResMgr {
public:
    /// Released resources stay that long, in seconds. With this delay they stay until the end.
    static constexpr float kForGood = 9'999'999;

    ResMgr(ResType kind, std::string name, float unloadDelay = 30);
    virtual ~ResMgr() = default;

    ResType GetResType() const { return kind_; }
    const std::string& GetName() const { return name_; }

    /// The callback isn't called for a resource that is loaded already. `locked` counts for new ones only.
    ResourcePtr LoadResource(const ResInfoPtr& info, const ResLoadedCallback& callback, bool locked);
    /// None where it isn't live.
    ResourcePtr GetResource(const ResInfo& info);
    /// False for none and for one that is being loaded; that one waits for its delay once it is. A load that hasn't
    /// begun never does when nobody needs it any more.
    bool ReleaseResource(const ResourcePtr& resource);
    /// What stands in for a missing file. Always none.
    ResourcePtr GetDefaultResource() const { return nullptr; }

    /// Off, released resources stay until the end.
    bool m_bAutoUnload;
    /// Seconds, for resources that are made or asked for again from now on.
    void SetUnloadDelay(float seconds) { unloadDelay_ = seconds; }

    /// Each frame.
    void UpdateResources(float deltaTime);
    /// Ends the resources that wait, at once.
    void ClearWaitingResources();
    /// Ends all, and tells of instances that are still alive.
    void UnloadAll();

    int GetLoadedCount() const { return static_cast<int>(resources_.size()); }
    int GetWaitingCount() const { return static_cast<int>(waiting_.size()); }
    const std::map<int, ResourcePtr>& GetLoadedResources() const { return resources_; }
    const std::map<int, ResourcePtr>& GetWaitingResources() const { return waiting_; }

    /// Asked for each resource that nobody needs any more, before it waits.
    void SetReleaseFilter(ResPredicate filter) { releaseFilter_ = std::move(filter); }

protected:
    /// Of the class that was registered for the kind. Throws without one.
    virtual ResourcePtr CreateResource(ResInfoPtr info);

private:
    void Retire(const ResourcePtr& resource);
    /// Ends a resource whose load hasn't begun. False for any other.
    bool Discard(const ResourcePtr& resource);

    ResType kind_;
    std::string name_;
    float unloadDelay_;
    std::map<int, ResourcePtr> resources_, waiting_;
    ResPredicate releaseFilter_;
};

/// How the resources of a kind are kept.
struct KindSetup {
    ResType kind;
    float unloadDelay = 30;          ///< of its manager
    const bool* isCached = nullptr;  ///< off when the resources start, released ones go at once
    std::string manager = {};        ///< what logs call its manager, where that isn't the kind's name
};
using ResourceMaker = ResourcePtr (*)(ResInfoPtr info);
using ManagerMaker = std::unique_ptr<ResMgr> (*)(ResType kind, std::string name, float unloadDelay);

template <class Manager>
std::unique_ptr<ResMgr> MakeManager(ResType kind, std::string name, float unloadDelay) {
    return std::make_unique<Manager>(kind, std::move(name), unloadDelay);
}

/// Brings a kind's class, and with it its manager. The Types.cpp of the folder that has the class does so:
///
///     RegisterKind<MeshResource>({.kind = ResType::eMesh, .manager = "nfm"});
///
/// What the kind and its files are called, and which ids it has, stands in ResKind.cpp.
void RegisterKind(const KindSetup& setup, ResourceMaker make, ManagerMaker makeManager = MakeManager<ResMgr>);
template <class Resource, class Manager = ResMgr>
void RegisterKind(const KindSetup& setup) {
    RegisterKind(
        setup, [](ResInfoPtr info) -> ResourcePtr { return std::make_shared<Resource>(std::move(info)); },
        MakeManager<Manager>);
}
/// Makes those that are missing.
void RegisterKindManagers(ResourceManager& resources);

}  // namespace resource
