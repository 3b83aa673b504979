/*
 * Declares the one object that requests for resources go through. It owns a manager for each
 * registered kind, a schedule that orders the loads, and two separate loads for single files. The
 * managers and the download hooks call back into the schedule, so the service has to stay in place
 * between InitSingleton and UnInitSingleton.
 */
#pragma once

#include <array>
#include <limits>
#include <list>
#include <memory>

#include "resource/items/ResourceManager.h"
#include "resource/registry/DynamicResource.h"
#include "resource/registry/LoadSchedule.h"
#include "resource/registry/ResInfoResource.h"

namespace engine {
class Node;
class Texture;
}  // namespace engine

namespace resource {

class UIDataSource;

/// The resource manager itself.
class ResourceService : public ResourceManager {
public:
    /// A request for a missing file looks for it again after so many seconds. Until then it gives none.
    static inline float s_fRetryDelay = 5;

    using ResourceManager::LoadResourceById;
    // Gives none or the default resource for a missing file.
    ResourcePtr LoadResourceById(const ResRequest& request, const ResLoadedCallback& callback = {}) override;
    // Gives the resource even when its file is missing, so that the holder can look at its state.
    ResourcePtr HoldResource(const ResRequest& request, const ResLoadedCallback& callback = {}) override;
    // For a record that the caller supplies; its dependencies aren't requested here.
    ResourcePtr LoadResource(const ResInfoPtr& info, const ResLoadedCallback& callback) override;
    // Calls back for a table that is loaded already too, since it is then read anew.
    ResourcePtr LoadResInfoResource(const ResInfoPtr& info, const ResLoadedCallback& callback) override;
    ResourcePtr GetLoadedResource(int id) override;
    // Pass the same callback as for the load, or it stays registered.
    void UnloadResource(const ResourcePtr& resource, const ResLoadedCallback& callback = {}) override;
    // The counterpart of a request with `locked` set.
    void UnLockResource(int id) override;
    void RemovePendingParse(const ResourcePtr& resource) override { schedule_.RemovePendingParse(resource); }
    void CleanUpAllManagers() override;

    bool LoadDynamicFile(const std::string& label, const std::string& path, const StreamReadyCallback& callback,
                         int priority, bool pop) override;
    bool LoadHttpFile(const HttpFile& file, const StreamReadyCallback& callback, int priority) override;
    std::shared_ptr<DynamicResource> CurrentHttpRequest() const override { return httpLoad_.Running(); }

    bool HasResource(int id) override;
    ResInfoPtr GetResInfo(int id) override;
    int GetResExr(int id) override;
    std::int64_t GetResSize(int id) override;
    ResType GetResType(int id) override;
    std::optional<std::string> GetExtString(int id) override;
    std::string GetResName(int id) override;
    int GetResIdByName(const std::string& name) override;
    int GetResIDByAttachName(const std::string& name) override;
    void SetResInfoTable(std::shared_ptr<ResInfoTable> table) override;

    void RegisterManager(std::unique_ptr<ResMgr> manager) override;
    void UnregisterManager(ResType kind) override;
    ResMgr* GetManager(ResType kind) override;

    bool IsUIDataLoaded() override;
    float GetUIDataLoadProgress() override;
    bool TryGetUIData(int id, UIDataEntry& entry) override;
    ResourcePtr StartupResource() const override { return startup_.Shared(); }
    engine::Transform* UIAtlasRoot() const override;
    engine::Transform* UIFontsRoot() const override;

    void InitSingleton() override;
    void UnInitSingleton() override;
    void SingletonUpdate(float time, float deltaTime) override;
    void UpdateForDestroy(float time, float deltaTime) override;
    void OnEngineInitedAndProLoadResLoaded() override;
    // Low memory has the same effect as reaching memoryLimit_.
    void OnLowMemoryCallback() override { CleanUpAllManagers(); }

private:
    // Null without a manager for eResInfo, so callers bring their own fallback.
    std::shared_ptr<ResInfoTable> InfoTable();
    /// The resource of the record, or none, which is logged.
    ResourcePtr Take(const ResInfoPtr& info, const ResLoadedCallback& callback, bool locked);
    // Requests dependencies first, then the resource itself.
    void BeginLoad(const ResourcePtr& resource);
    void LoadStartupResources();
    /// `use` gets the texture once it is there.
    void LoadBuiltin(int id, void (*use)(engine::Handle<engine::Texture>));
    UIDataSource* UIData() const;

    // The kind's number is the index. An empty slot is a kind that nobody registered or that was
    // unregistered.
    std::array<std::unique_ptr<ResMgr>, static_cast<std::size_t>(ResType::eMaxResTypeNum)> managers_;
    // Download hooks and each manager's release filter hold its address.
    LoadSchedule schedule_;
    DynamicLoad dynamicLoad_, httpLoad_;

    // root_ is the parent of the other two.
    engine::Handle<engine::Node> root_, atlasRoot_, fontsRoot_;
    // A list, because load callbacks keep references to its elements.
    std::list<ResourceRef> builtin_;  ///< held until the end
    ResourceRef uiData_, startup_;
    float untilStartup_ = -1;  ///< seconds; negative when nothing waits
    /// With so many bytes loaded, nothing stays for its delay.
    std::int64_t memoryLimit_ = std::numeric_limits<std::int64_t>::max();
};

}  // namespace resource
