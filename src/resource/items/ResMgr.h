#pragma once

#include <map>
#include <memory>
#include <string>

#include "resource/items/ResourceItem.h"

namespace resource {

/// True when the resource is disposed of already.
using ResPredicate = engine::Delegate<bool(const ResourcePtr&)>;
using ResourceMaker = ResourcePtr (*)(ResInfoPtr info);

/// Says which class stands for a kind. Each folder and floor does so for its own when its types are registered.
void RegisterResourceClass(ResType kind, ResourceMaker make);
template <class T>
void RegisterResourceClass(ResType kind) {
    RegisterResourceClass(kind, [](ResInfoPtr info) -> ResourcePtr { return std::make_shared<T>(std::move(info)); });
}

/// Keeps the live resources of one kind by their ids.
///
/// Each LoadResource and GetResource takes a reference, each ReleaseResource gives one back. A resource that
/// nobody needs any more waits for the end of its delay, and a request within that time gets it back as it
/// is. Main thread only.
class ResMgr {
public:
    ResMgr(ResType kind, std::string name, bool autoUnload = false, float unloadDelay = 30);
    virtual ~ResMgr() = default;

    ResType GetResType() const { return m_eResType; }
    const std::string& GetName() const { return m_strName; }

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
    void SetUnloadDelay(float seconds) { m_fUnloadDelay = seconds; }

    /// Each frame.
    void UpdateResources(float deltaTime);
    /// Ends the resources that wait, at once.
    void ClearWaitingResources();
    /// Ends all, and tells of instances that are still alive.
    void UnloadAll();

    int GetLoadedCount() const { return static_cast<int>(m_dicResources.size()); }
    int GetWaitingCount() const { return static_cast<int>(m_dicWaitToUnLoad.size()); }
    const std::map<int, ResourcePtr>& GetLoadedResources() const { return m_dicResources; }
    const std::map<int, ResourcePtr>& GetWaitingResources() const { return m_dicWaitToUnLoad; }

    /// Asked for each resource that nobody needs any more, before it waits.
    void SetReleaseFilter(ResPredicate filter) { m_releaseFilter = std::move(filter); }

protected:
    /// By the class that was registered for the kind. Throws without one.
    virtual ResourcePtr CreateResource(ResInfoPtr info);

private:
    void Retire(const ResourcePtr& resource);
    /// Ends a resource whose load hasn't begun. False for any other.
    bool Discard(const ResourcePtr& resource);

    ResType m_eResType;
    std::string m_strName;
    float m_fUnloadDelay;
    std::map<int, ResourcePtr> m_dicResources, m_dicWaitToUnLoad;
    ResPredicate m_releaseFilter;
};

}  // namespace resource
