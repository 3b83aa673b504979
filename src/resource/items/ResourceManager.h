#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/enums/ServiceTypes.h"
#include "core/objects/Service.h"
#include "core/stream/Bytes.h"
#include "resource/items/HttpFile.h"
#include "resource/items/ResMgr.h"
#include "resource/items/ResourceRef.h"

namespace engine {
class Transform;
}

namespace resource {

class DynamicResource;
class ResInfoTable;
class UIDataEntry;

/// The bytes of a file that isn't in the table of resources. None where there is no such file.
using StreamReadyCallback = engine::Delegate<void(const StreamPtr&)>;

/// Through it, everyone gets resources by id. ResourceRef is the easy way to do so.
///
/// Each ResourcePtr that it hands out is a reference, which goes back with UnloadResource. Loads end in later
/// frames. Main thread only.
class ResourceManager : public core::Service<ResourceManager> {
    ENGINE_TYPE(ResourceManager);

public:
    /// The real time at which this frame's update began.
    static inline double s_fFrameTime = 0;
    /// Ids for textures that loaders make inside other resources. They take one and add one.
    static inline int m_nNextInnerTexId = 50'000'000;
    /// A resource that is loaded with the built-in ones and stays. 0 for none.
    static inline int s_startupResId = 0;

    // ---- Loading ----

    /// None for an unknown id, and for a file that was just found missing. The callback comes when the
    /// resource is loaded, and never for one that is already.
    virtual ResourcePtr LoadResourceById(const ResRequest& request, const ResLoadedCallback& callback = {}) = 0;
    ResourcePtr LoadResourceById(int id, const ResLoadedCallback& callback = {}, int priority = 2) {
        return LoadResourceById(ResRequest{.id = id, .priority = priority}, callback);
    }
    /// Gives the resource also where its file was just found missing: its state tells so.
    virtual ResourcePtr HoldResource(const ResRequest& request, const ResLoadedCallback& callback = {}) = 0;
    /// For a resource that needs no file: parses it right away.
    virtual ResourcePtr LoadResource(const ResInfoPtr& info, const ResLoadedCallback& callback) = 0;
    /// Loads the bundle of tables, also when there is one already.
    virtual ResourcePtr LoadResInfoResource(const ResInfoPtr& info, const ResLoadedCallback& callback) = 0;
    /// With a reference; none where it isn't live.
    virtual ResourcePtr GetLoadedResource(int id) = 0;
    /// Gives a reference back. The callback is removed first.
    virtual void UnloadResource(const ResourcePtr& resource, const ResLoadedCallback& callback = {}) = 0;
    /// The resource may go when nobody needs it. Gives one reference of a locked load or a preload back, where any is
    /// left.
    virtual void UnLockResource(int id) = 0;
    /// It is no longer parsed, where it only waits for its turn.
    virtual void RemovePendingParse(const ResourcePtr& resource) = 0;
    /// Ends everything that only waits for its delay.
    virtual void CleanUpAllManagers() = 0;

    // ---- Files without a record ----

    /// Reads a file of the package or the disk. False while another one is read, and without a callback.
    /// `label` stands in logs. With `pop` the receiver keeps the stream, else it ends with the callback.
    virtual bool LoadDynamicFile(const std::string& label, const std::string& path, const StreamReadyCallback& callback,
                                 int priority, bool pop) = 0;
    /// Goes on where an earlier download of the file ended. False while another one runs. The bytes are in the
    /// file: the callback's stream is empty, or none where it hasn't come.
    virtual bool LoadHttpFile(const HttpFile& file, const StreamReadyCallback& callback, int priority) = 0;
    /// None when none runs. Whoever wants the file's sum holds it until the callback.
    virtual std::shared_ptr<DynamicResource> CurrentHttpRequest() const = 0;

    // ---- What is known ----

    /// It could be loaded now, without the extension pack.
    virtual bool HasResource(int id) = 0;
    /// None for an unknown id.
    virtual ResInfoPtr GetResInfo(int id) = 0;
    /// These give 0, eUnDefine, none and "nullres" for an unknown id.
    virtual int GetResExr(int id) = 0;
    virtual std::int64_t GetResSize(int id) = 0;
    virtual ResType GetResType(int id) = 0;
    virtual std::optional<std::string> GetExtString(int id) = 0;
    virtual std::string GetResName(int id) = 0;
    /// 0 where there is none.
    virtual int GetResIdByName(const std::string& name) = 0;
    /// By the table of features.
    virtual int GetResIDByAttachName(const std::string& name) = 0;
    /// Replaces the table of records, after an update, and ends what waits for its delay.
    virtual void SetResInfoTable(std::shared_ptr<ResInfoTable> table) = 0;

    // ---- The managers of the kinds ----

    /// The first manager of a kind stays.
    virtual void RegisterManager(std::unique_ptr<ResMgr> manager) = 0;
    virtual void UnregisterManager(ResType kind) = 0;
    virtual ResMgr* GetManager(ResType kind) = 0;

    // ---- Resources that it holds itself ----

    /// All interface templates in one, on web platforms; others answer false and 0.
    virtual bool IsUIDataLoaded() = 0;
    virtual float GetUIDataLoadProgress() = 0;
    virtual bool TryGetUIData(int id, UIDataEntry& entry) = 0;
    virtual ResourcePtr StartupResource() const = 0;
    /// Where atlases and fonts live. Null before the engine has started.
    virtual engine::Transform* UIAtlasRoot() const = 0;
    virtual engine::Transform* UIFontsRoot() const = 0;

protected:
    ResourceManager() : Service(true, core::SingletonUpdateType::eResourceSingleton, core::eResourceSingleton) {}
};

}  // namespace resource
