/*
 * Runs resources from request to release. A request finds its record in the table of resources,
 * Take hands the record to the manager of its kind, and what still has to be loaded goes to the
 * load schedule. SingletonUpdate drives the schedule and then the managers, while UpdateForDestroy
 * lets go of waiting resources once too many bytes are loaded. InitSingleton has to come first, as
 * it registers the managers that the lookups go through. OnEngineInitedAndProLoadResLoaded then
 * makes the scene roots and loads the built-in textures, and UnInitSingleton takes it all down
 * again.
 */
#include "resource/registry/ResourceService.h"

#include <utility>

#include "client/config/BuildConfig.h"
#include "core/config/ConfigNames.h"
#include "core/config/GameConfig.h"
#include "core/service/Provided.h"
#include "core/service/QualityLevel.h"
#include "core/text/RuntimeUtil.h"
#include "data/table/CsvTableRegistry.h"
#include "engine/graphics/Texture.h"
#include "engine/host/Device.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "resource/items/ResourceConfig.h"
#include "resource/questions/FeatureTable.h"
#include "resource/questions/TextureRegistry.h"
#include "resource/questions/URLLoaderBase.h"
#include "resource/questions/UnpackManager.h"
#include "resource/registry/DownloadManager.h"
#include "resource/registry/LanguageResources.h"
#include "resource/stored/TemplateData.h"

namespace resource {

using core::GameConfig;

namespace {

/// After the start, for devices that have enough to do with it.
constexpr float kStartupDelay = 4.5f;
constexpr int kUIData = 18;

// Without an UnpackManager each resource counts as available. HasResource is stricter and asks for
// the manager itself as well.
bool IsAvailable(const ResInfo& info) {
    return !UnpackManager::Instance || UnpackManager::Instance->IsResourceAvailable(info);
}

// The name is a template argument, so each use is a plain function without captures, which fits
// the function pointer that LoadBuiltin takes.
template <std::string_view const& name>
void UseAs(engine::Handle<engine::Texture> texture) {
    core::Ask<BuiltinTextures>().SetBuiltinTexture(std::string(name), texture);
}

}  // namespace

// ---- Life ----

void ResourceService::InitSingleton() {
    ResKindUtil::Init();
    // A memory of 4096 gives 1024 and so a limit of 1,024,000,000 bytes. The widening comes before
    // the multiplication, which would overflow a 32-bit int from 8592 on. For 0 or less the limit
    // stays at its maximum.
    if (int memory = engine::Device::SystemMemory(); memory > 0) memoryLimit_ = std::int64_t{memory} / 4 * 1'000'000;
    if (GameConfig::s_nRunMode == 0 && data::CsvTableRegistry::Instance)
        for (const ResourceTable& table : s_resourceTables)
            data::CsvTableRegistry::Instance->RegisterKind(static_cast<int>(table.kind), table.name, table.make);
    RegisterKindManagers(*this);
    // This only empties a slot that is filled by now, so it has to follow RegisterKindManagers.
    if (ResourceConfig::s_bSkipCsvList) UnregisterManager(ResType::eCsvList);
    // Both hooks point into schedule_, so UnInitSingleton has to clear them before the service
    // goes.
    DownloadManager::OnDownloaded = {&schedule_, &LoadSchedule::OnDownloaded};
    DownloadManager::OnWorkersFree = {&schedule_, &LoadSchedule::Dispatch};
    ServeLanguages();
}

void ResourceService::OnEngineInitedAndProLoadResLoaded() {
    if (!GameConfig::UseDevelop() && IsWebPlatform()) uiData_.Load({.id = kUIData, .priority = 0});
    auto makeRoot = [](const char* name, engine::Node* parent) {
        auto* node = engine::Create<engine::Node>(name);
        if (parent) node->GetTransform().SetParent(&parent->GetTransform());
        return node;
    };
    root_ = makeRoot("ResourceRoot", nullptr);
    atlasRoot_ = makeRoot("UIAtlasRoot", root_.Get());
    fontsRoot_ = makeRoot("UIFontsRoot", root_.Get());
    // This texture is requested at once in either case. The others may wait for the countdown in
    // SingletonUpdate.
    LoadBuiltin(9, &UseAs<core::ConfigNames::kPink>);
    if (ResourceConfig::s_bSkipPreloadAtStart)
        untilStartup_ = kStartupDelay;
    else
        LoadStartupResources();
}

void ResourceService::LoadStartupResources() {
    LoadBuiltin(14, &UseAs<core::ConfigNames::kTransparent>);
    LoadBuiltin(7, &UseAs<core::ConfigNames::kBlack>);
    if (ResourceConfig::s_bLoadKind4AtStart) {
        LoadBuiltin(4, nullptr);
        LoadBuiltin(15, &UseAs<core::ConfigNames::kWhite>);
    }
    if (s_startupResId != 0) startup_.Load({.id = s_startupResId});
    if (core::QualityLevel::DistortionOn) {
        LoadBuiltin(
            11, +[](engine::Handle<engine::Texture> texture) {
                core::Ask<TextureRegistry>().SetDistortionTexture(texture);
            });
        LoadBuiltin(
            12, +[](engine::Handle<engine::Texture> texture) {
                core::Ask<TextureRegistry>().SetDistortionAlphaTexture(texture);
            });
    }
}

// The callback keeps a reference to the new element. That works because builtin_ is a list, whose
// elements stay where they are when more are added; a vector would move them.
void ResourceService::LoadBuiltin(int id, void (*use)(engine::Handle<engine::Texture>)) {
    ResourceRef& resource = builtin_.emplace_back();
    resource.Load({.id = id}, [&resource, use] {
        // Without a `use` the resource is merely held. One that failed to load is passed over, and
        // so is an instance that is no texture, as the cast below relies on the type check.
        if (!use || !resource.IsThere()) return;
        engine::Object* texture = resource->CreateInstance().AsObject().Peek();
        if (texture && texture->GetType().Is(engine::TypeOf<engine::Texture>()))
            use(static_cast<engine::Texture*>(texture));
    });
}

void ResourceService::SingletonUpdate(float, float deltaTime) {
    s_fFrameTime = core::RuntimeUtil::RealTimer();
    schedule_.Update();
    for (const std::unique_ptr<ResMgr>& manager : managers_)
        if (manager) manager->UpdateResources(deltaTime);
    // Negative means that nothing waits. With frames of 0.5 seconds, 4.5 is down to 0 after nine,
    // which isn't below zero yet; the tenth gives -0.5 and loads. The value then stays negative,
    // so this happens once.
    if (untilStartup_ < 0) return;
    untilStartup_ -= GameConfig::DTime();
    if (untilStartup_ < 0) LoadStartupResources();
}

void ResourceService::UpdateForDestroy(float, float) {
    // At the limit, resources that wait for their unload delay go at once. Those in use stay, so
    // the count may remain above the limit.
    if (ResourceItem::s_uLoadedBytes >= memoryLimit_) CleanUpAllManagers();
    dynamicLoad_.ReleaseFinished();
    httpLoad_.ReleaseFinished();
}

// Goes over the managers until a whole pass finds nothing waiting. If clearing the manager in slot
// 5 sets free something of slot 3, the second pass clears that and the third ends the loop.
// ClearWaitingResources has to bring the counts down to zero in the end, or this never returns.
void ResourceService::CleanUpAllManagers() {
    // What they needed waits in its turn then, maybe at a manager that had nothing to do before.
    for (bool goesOn = true; std::exchange(goesOn, false);)
        for (const std::unique_ptr<ResMgr>& manager : managers_) {
            if (!manager || manager->GetWaitingCount() == 0) continue;
            manager->ClearWaitingResources();
            goesOn = true;
        }
}

// The hooks are cut first, so that no download reaches a schedule that is being cleared. The
// references held here are dropped while the managers still exist, and the countdown is stopped so
// that a later update can't start the startup loads.
void ResourceService::UnInitSingleton() {
    StopServingLanguages();
    DownloadManager::OnDownloaded = nullptr;
    DownloadManager::OnWorkersFree = nullptr;
    core::Ask<TextureRegistry>().SetDistortionTexture({});
    core::Ask<TextureRegistry>().SetDistortionAlphaTexture({});
    builtin_.clear();
    uiData_.Reset();
    startup_.Reset();
    untilStartup_ = -1;
    dynamicLoad_ = {};
    httpLoad_ = {};
    schedule_.Clear();
    for (const std::unique_ptr<ResMgr>& manager : managers_)
        if (manager) manager->UnloadAll();
    managers_ = {};
    if (root_) engine::Destroy(root_);
}

// ---- Managers ----

void ResourceService::RegisterManager(std::unique_ptr<ResMgr> manager) {
    // The kind is read before the manager is moved from. A kind outside the array makes at()
    // throw.
    const ResType kind = manager->GetResType();
    std::unique_ptr<ResMgr>& slot = managers_.at(static_cast<std::size_t>(kind));
    // The first manager of a kind stays; the second is destroyed with the parameter.
    if (slot) return engine::Log::Error("RegManager duplicate " + ResTypeName(kind));
    manager->SetReleaseFilter({&schedule_, &LoadSchedule::ReleaseFromQueues});
    slot = std::move(manager);
}

// Destroys the manager at once. Take then logs an error for that kind and gives none.
void ResourceService::UnregisterManager(ResType kind) {
    managers_.at(static_cast<std::size_t>(kind)) = nullptr;
}

ResMgr* ResourceService::GetManager(ResType kind) {
    // A negative kind turns into a huge unsigned number here, so the one comparison catches both
    // ends of the range.
    const auto number = static_cast<std::size_t>(kind);
    return number < managers_.size() ? managers_[number].get() : nullptr;
}

// ---- Loading ----

ResourcePtr ResourceService::Take(const ResInfoPtr& info, const ResLoadedCallback& callback, bool locked) {
    // Worked out anew for each request, and before the manager sees the record.
    info->m_bIsFirstRes = IsAvailable(*info);
    ResMgr* manager = GetManager(info->m_Type);
    if (!manager) {
        engine::Log::Error("resMgr 不存在 " + ResTypeName(info->m_Type));
        return nullptr;
    }
    // An exception derived from std::exception ends here as a logged null, so callers have just
    // one kind of failure to check for.
    try {
        return manager->LoadResource(info, callback, locked);
    } catch (const std::exception& error) {
        engine::Log::Exception(error, "making " + info->name());
        engine::Log::Error("resMgr.LoadResource is null " + std::to_string(info->m_ResID));
        return nullptr;
    }
}

// Differs from HoldResource in what it does with a missing file: the caller gets the default
// resource or none, not the failed one.
ResourcePtr ResourceService::LoadResourceById(const ResRequest& request, const ResLoadedCallback& callback) {
    ResourcePtr resource = HoldResource(request, callback);
    if (!resource) return nullptr;
    if (resource->IsLoaded() || resource->LoadState() != ResLoadState::eNoFile) {
        // Leaves a mark that UnLockResource later takes back with one release more.
        if (request.locked) resource->AddPreload();
        return resource;
    }
    // Gives back what HoldResource took and removes the callback. The manager looked up next is
    // there, or Take would have failed already.
    UnloadResource(resource, callback);
    if (ResourceConfig::s_bMissingFileFallback) return GetManager(GetResType(request.id))->GetDefaultResource();
    engine::Log::Error("resState == eResourceState.eNoFile res:" + std::to_string(request.id));
    return nullptr;
}

ResourcePtr ResourceService::HoldResource(const ResRequest& request, const ResLoadedCallback& callback) {
    ResInfoPtr info = GetResInfo(request.id);
    if (!info) {
        engine::Log::Error("错误的资源ID,资源不存在--" + std::to_string(request.id));
        return nullptr;
    }
    // An absent resExr or userData leaves the record's own value in place, while the priority is
    // overwritten each time.
    if (request.resExr) info->m_ResExr = *request.resExr;
    if (!request.userData.IsNone()) info->m_userData = request.userData;
    info->m_nPriority = request.priority;
    ResourcePtr resource = Take(info, callback, request.locked);
    if (!resource) return nullptr;
    // A state below eLoaded counts as under way, so the load isn't requested a second time.
    if (resource->IsLoaded() || resource->LoadState() < ResLoadState::eLoaded) return resource;
    // With a delay of 5, a failure 3 seconds ago is handed back as it is, and one 6 seconds ago is
    // tried again. Exactly 5 still counts as just failed.
    const bool hasJustFailed =
        resource->LoadState() == ResLoadState::eNoFile && resource->TimeSinceFailure() <= s_fRetryDelay;
    if (!hasJustFailed) BeginLoad(resource);
    return resource;
}

// Goes depth first: if A needs B and B needs C, the schedule gets C, then B, then A. Dependencies
// must not lead back to their start, since nothing here notes what was visited. The state is set
// before the request, so the schedule finds it in place.
void ResourceService::BeginLoad(const ResourcePtr& resource) {
    for (const ResourcePtr& needed : resource->Dependencies().Resources())
        if (needed->TimeSinceFailure() > s_fRetryDelay) BeginLoad(needed);
    resource->SetLoadState(resource->HasDependencies() ? ResLoadState::eWaitNeedResources : ResLoadState::eLoading);
    schedule_.Request(resource);
}

ResourcePtr ResourceService::LoadResource(const ResInfoPtr& info, const ResLoadedCallback& callback) {
    // The caller brings the record, so the table isn't asked. A file that failed before isn't
    // tried again here, whatever the time since.
    ResourcePtr resource = Take(info, callback, false);
    if (!resource || resource->IsLoaded()) return resource;
    if (resource->LoadState() == ResLoadState::eNoFile) {
        UnloadResource(resource, callback);
        return ResourceConfig::s_bMissingFileFallback ? GetManager(info->m_Type)->GetDefaultResource() : nullptr;
    }
    // Only a fresh resource is queued for parsing. In other states it is returned as it stands.
    if (resource->LoadState() == ResLoadState::eNone) {
        resource->SetLoadState(ResLoadState::eLoading);
        schedule_.AddPendingParse(resource);
    }
    return resource;
}

ResourcePtr ResourceService::LoadResInfoResource(const ResInfoPtr& info, const ResLoadedCallback& callback) {
    // Take gets no callback, as it is added below in any case. A record of another kind fails the
    // cast and gives none.
    auto resource = std::dynamic_pointer_cast<ResInfoResource>(Take(info, {}, false));
    if (!resource) return nullptr;
    // Also one that is loaded calls back: for the new tables.
    resource->AddEvent(callback);
    // A load under way isn't disturbed, and its end serves this callback too. Otherwise the loaded
    // table is read again from the new record.
    if (resource->LoadState() < ResLoadState::eLoaded) return resource;
    resource->BeginReload(info);
    resource->SetLoadState(ResLoadState::eLoading);
    schedule_.Enqueue(resource);
    return resource;
}

ResourcePtr ResourceService::GetLoadedResource(int id) {
    // Starts no load. An unknown id or a kind without a manager gives null.
    ResInfoPtr info = GetResInfo(id);
    ResMgr* manager = info ? GetManager(info->m_Type) : nullptr;
    return manager ? manager->GetResource(*info) : nullptr;
}

// The record leads to the manager, so a resource without one is left alone. The callback is
// removed before the release.
void ResourceService::UnloadResource(const ResourcePtr& resource, const ResLoadedCallback& callback) {
    if (!resource || !resource->Info()) return;
    if (callback) resource->RemoveEvent(callback);
    if (ResMgr* manager = GetManager(resource->Info()->m_Type)) manager->ReleaseResource(resource);
}

// The lock comes off before the releases. A preload mark, set by a locked LoadResourceById, costs
// a release of its own, so such a resource is released twice.
void ResourceService::UnLockResource(int id) {
    ResourcePtr resource = GetLoadedResource(id);
    if (!resource) return;
    resource->SetLocked(false);
    if (resource->TakePreload()) UnloadResource(resource);
    UnloadResource(resource);
}

bool ResourceService::LoadDynamicFile(const std::string& label, const std::string& path,
                                      const StreamReadyCallback& callback, int priority, bool pop) {
    auto source = std::make_shared<DynamicSource>();
    source->path = path;
    return dynamicLoad_.Start(label, std::move(source), callback, priority, pop);
}

// Uses a DynamicLoad apart from that of LoadDynamicFile, with the path as label, and fills
// `download` where the other fills `path`.
bool ResourceService::LoadHttpFile(const HttpFile& file, const StreamReadyCallback& callback, int priority) {
    auto source = std::make_shared<DynamicSource>();
    source->download = file;
    return httpLoad_.Start(file.path, std::move(source), callback, priority, false);
}

// ---- What is known ----

ResInfoPtr ResourceService::GetResInfo(int id) {
    // The cast is unchecked: it relies on eResInfo being registered with a ResInfoResMgr, as
    // RegisterRegistryTypes does.
    if (auto* manager = static_cast<ResInfoResMgr*>(GetManager(ResType::eResInfo))) return manager->GetResInfo(id);
    engine::Log::Error("MapResMgr is null, u sister,game exit");
    return nullptr;
}

std::shared_ptr<ResInfoTable> ResourceService::InfoTable() {
    auto* manager = static_cast<ResInfoResMgr*>(GetManager(ResType::eResInfo));
    return manager ? manager->GetTable() : nullptr;
}

bool ResourceService::HasResource(int id) {
    if (!ResourceConfig::s_bHasExtraPack || client::BuildConfig::isMicroend || GameConfig::s_bExtraPackDownloaded)
        return true;
    std::shared_ptr<ResInfoTable> table = InfoTable();
    ResInfoPtr info = table ? table->GetResInfo(id) : nullptr;
    // IsAvailable would say yes without an UnpackManager, so its presence is asked for first.
    return info && UnpackManager::Instance && IsAvailable(*info);
}

int ResourceService::GetResExr(int id) {
    ResInfoPtr info = GetResInfo(id);
    return info ? info->m_ResExr : 0;
}

std::int64_t ResourceService::GetResSize(int id) {
    ResInfoPtr info = GetResInfo(id);
    return info ? info->m_Size : 0;
}

ResType ResourceService::GetResType(int id) {
    ResInfoPtr info = GetResInfo(id);
    return info ? info->m_Type : ResType::eUnDefine;
}

std::optional<std::string> ResourceService::GetExtString(int id) {
    ResInfoPtr info = GetResInfo(id);
    // An empty optional means an unknown id; an empty string means a record without such text.
    return info ? std::optional(info->m_ExtString) : std::nullopt;
}

std::string ResourceService::GetResName(int id) {
    std::shared_ptr<ResInfoTable> table = InfoTable();
    // The fixed name stands for a missing table only. What an unknown id gives is up to the table.
    return table ? table->GetResNameById(id) : "nullres";
}

int ResourceService::GetResIdByName(const std::string& name) {
    std::shared_ptr<ResInfoTable> table = InfoTable();
    return table ? table->GetIdByName(name) : 0;
}

int ResourceService::GetResIDByAttachName(const std::string& name) {
    return core::Ask<FeatureTable>().GetFeatureResId(name);
}

void ResourceService::SetResInfoTable(std::shared_ptr<ResInfoTable> table) {
    auto* manager = static_cast<ResInfoResMgr*>(GetManager(ResType::eResInfo));
    // The table is exchanged before the clean-up, which runs even where there is no manager to
    // take the table.
    if (auto resource = manager ? manager->GetResInfoResource() : nullptr) resource->SetTable(std::move(table));
    // What only waits was made of the old files.
    CleanUpAllManagers();
}

// ---- What it holds ----

UIDataSource* ResourceService::UIData() const {
    // Gives null before the load was started, and also for a resource that is no UIDataSource.
    return dynamic_cast<UIDataSource*>(uiData_.Get());
}

// With UseDevelop the UI data is never requested, so it has to count as loaded, and its progress
// as 1, or callers would wait forever.
bool ResourceService::IsUIDataLoaded() {
    return GameConfig::UseDevelop() || (uiData_.Get() && uiData_->IsLoaded());
}

float ResourceService::GetUIDataLoadProgress() {
    if (GameConfig::UseDevelop()) return 1;
    return UIData() ? UIData()->UIDataLoadProgress() : 0;
}

bool ResourceService::TryGetUIData(int id, UIDataEntry& entry) {
    return UIData() && UIData()->TryGetUIData(id, entry);
}

engine::Transform* ResourceService::UIAtlasRoot() const {
    // Null until OnEngineInitedAndProLoadResLoaded has made the nodes.
    return atlasRoot_ ? &atlasRoot_->GetTransform() : nullptr;
}

engine::Transform* ResourceService::UIFontsRoot() const {
    return fontsRoot_ ? &fontsRoot_->GetTransform() : nullptr;
}

}  // namespace resource
