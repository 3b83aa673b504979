/*
 * Takes one resource through its life: bytes or an asset bundle come in, are turned into assets,
 * callers are told, instances are counted, and everything is given back. Bytes enter through
 * SetStream; a bundle enters through SetAssetBundle and waits in ProcessAssetBundle until the
 * dependencies are loaded. A bundle with one text asset feeds its bytes back into SetStream, so
 * both ways meet there. OnLoadFinished then sets the state and drops the bytes. Static totals of
 * resources, bytes and instances are shared by all items, so each change here has to be undone on
 * the way out.
 */
#include "resource/items/ResourceItem.h"

#include <algorithm>
#include <utility>

#include "core/config/GameConfig.h"
#include "core/config/PlatformHolder.h"
#include "core/log/Errors.h"
#include "core/log/FrameworkLog.h"
#include "core/stream/QelmarStream.h"
#include "core/text/RuntimeUtil.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/bundle/TextAsset.h"
#include "engine/log/Log.h"
#include "resource/items/BundleReading.h"
#include "resource/items/ResourceConfig.h"
#include "resource/items/ResourceManager.h"

namespace resource {

using core::FrameworkLog;
using core::PlatformType;

ENGINE_DEFINE(ResourceItem, core::LayerObjectBase, "Tessark.ResourceSystem.ResourceItem") {}

void DestroyAsset(engine::AnyHandle asset) {
    if (asset && !core::GameConfig::UseDevelop()) engine::DestroyImmediate(asset);
}

// Needs a record that isn't null. The name is read from m_resInfo, not from info, which has been
// moved from by then; this relies on m_resInfo being declared before m_dependencies.
ResourceItem::ResourceItem(ResInfoPtr info) : m_resInfo(std::move(info)), m_dependencies(m_resInfo->name()) {
    SetName(m_resInfo->name());
    ++s_nResourceCount;
}

ResourceItem::~ResourceItem() {
    // Destroy has already taken the item out of the totals, and a second time would make them too
    // small.
    if (isDestroyed_) return;
    --s_nResourceCount;
    CountBytes(0);
}

const std::string& ResourceItem::FullUrl() {
    // Built on first use and kept. After Destroy there is no record to build it from, so only a
    // URL that was asked for earlier can still be given.
    if (m_strFullUrl.empty() && m_resInfo) m_strFullUrl = m_resInfo->GetLoadUrl();
    return m_strFullUrl;
}

std::string ResourceItem::ToString() {
    return "resinfo:" + (m_resInfo ? m_resInfo->ToString() : "") + " m_strFullUrl:" + m_strFullUrl +
           " m_bDestroy:" + (isDestroyed_ ? "True" : "False");
}

ResFormat ResFormat::Data(Parsing parsing) {
    switch (core::PlatformHolder::EngineRuntimePlatform()) {
        case PlatformType::eWebGLWindows:
        case PlatformType::eWebGLAndroid:
        case PlatformType::eWebGLIOS:
            return {eBytes, false, parsing};
        case PlatformType::eWebGLEngine:
            return {eBytesInBundle, false, parsing};
        default:
            return {eBytes, true, parsing};
    }
}

bool ResFormat::CompressesTemplates() {
    const PlatformType platform = core::PlatformHolder::EngineRuntimePlatform();
    return platform == PlatformType::eFlash || platform == PlatformType::eErrorPlatform;
}

ResFormat ResFormat::Asset(Parsing parsing) {
    ResFormat format = Data(parsing);
    // Only eWebGLEngine yields eBytesInBundle, so development runs change nothing on the other
    // platforms.
    if (core::GameConfig::UseDevelop() && format.file == eBytesInBundle) format.file = eBundle;
    return format;
}

void ResourceItem::SetStream(StreamPtr stream) {
    if (m_dataStream) m_dataStream->Close();
    m_dataStream = nullptr;
    // Dropping the stream leaves dataLength_ as it was: the bytes stay in the totals until
    // Destroy, or until another stream replaces them.
    if (!stream || isDestroyed_) return;
    if (!SkipCompressOnSetStream && Compress() && !stream->Uncompress())
        throw engine::DataError("the compressed data was cut off");
    CountBytes(static_cast<std::int64_t>(stream->Length()));
    m_dataStream = std::move(stream);
}

void ResourceItem::CountBytes(std::int64_t length) {
    // Adds the difference only, so repeated calls don't add up: going from 100 to 250 bytes adds
    // 150, and a later 0 takes 250 away.
    s_uLoadedBytes += length - std::exchange(dataLength_, length);
    if (isLocked_) CountLocked(length);
}

void ResourceItem::CountLocked(std::int64_t length) {
    s_uLockedBytes += length - std::exchange(lockedLength_, length);
}

void ResourceItem::SetLocked(bool locked) {
    if (std::exchange(isLocked_, locked) == locked) return;
    // A resource locked before its bytes arrive adds nothing yet; CountBytes adds them when they
    // come, as isLocked_ is set by then. Unlocking brings its share back to 0.
    if (!locked || IsLoaded()) CountLocked(locked ? dataLength_ : 0);
    m_dependencies.SetLocked(locked);
}

void ResourceItem::SetAssetBundle(engine::AssetBundle* bundle) {
    // An earlier bundle goes together with the objects loaded from it. Setting the same bundle
    // again must not unload it, but makes it pending once more.
    if (engine::AssetBundle* earlier = m_assetBundle.Get(); earlier && earlier != bundle) earlier->Unload(true);
    m_assetBundle = bundle;
    isBundlePending_ = bundle != nullptr;
}

void ResourceItem::ProcessAssetBundle() {
    engine::AssetBundle* bundle = m_assetBundle.Get();
    if (!isBundlePending_ || !bundle || !AreDependenciesLoaded()) return;
    // Cleared before the work, so that a bundle whose reading throws isn't taken a second time.
    isBundlePending_ = false;
    isBundleHeld_ = !Format().keepsBundle;
    bundleTime_ = core::RuntimeUtil::RealTimer();
    if (!IsSingleAssetBundle()) {
        std::vector<BundleReading::Need> needs;
        for (const ResourcePtr& each : m_dependencies.Resources()) needs.push_back({each, each->m_assetBundle.Get()});
        // Has to live until LoadAllAssets has returned, which is why it is a named local and not a
        // temporary.
        const BundleReading reading(*bundle, std::move(needs));
        return LoadAllAssets(*bundle);
    }

    engine::Object* asset = bundle->AssetNames().empty() ? nullptr : bundle->LoadAsset(bundle->AssetNames()[0]);
    SetProgress(asset ? 0.6f : 0);
    if (!asset) return engine::Log::Error("资源加载失败" + FullUrl());
    // A video gets the bundle itself, not the asset in it, and no stream is set.
    if (m_resInfo->m_Type == ResType::eVideo) return OnAssetLoaded(bundle);
    if (!asset->GetType().Is(engine::TypeOf<engine::TextAsset>())) throw engine::DataError("the bundle holds no data");
    if (Compress()) FrameworkLog::Warning("ab use compress " + FullUrl());
    SetStream(std::make_shared<core::QelmarStream>(core::Bytes(static_cast<engine::TextAsset*>(asset)->bytes)));
}

void ResourceItem::LoadAllAssets(engine::AssetBundle& bundle) {
    std::vector<engine::Object*> assets = bundle.LoadAllAssets();
    // With 5 names in the bundle and 4 objects made, the flag is set, yet the 4 are still handed
    // on.
    hasBrokenAssets_ = assets.size() < bundle.AssetNames().size();
    if (assets.empty()) engine::Log::Error("资源加载失败" + FullUrl());
    for (engine::Object* asset : assets) OnAssetLoaded(asset);
}

void ResourceItem::OnAssetLoaded(engine::Object*) {
    throw core::AbstractMethodError();
}

bool ResourceItem::IsBundleUnloadDue() const {
    // Objects taken at 10.0 with a delay of 2 make the file due once the frame time is past 12.0.
    // Kinds that keep their bundle never set isBundleHeld_.
    return isBundleHeld_ && s_fBundleUnloadDelay < ResourceManager::s_fFrameTime - bundleTime_;
}

void ResourceItem::UnloadBundleFile() {
    engine::AssetBundle* bundle = m_assetBundle.Get();
    if (!isBundleHeld_ || !bundle || !AreDependenciesLoaded()) return;
    isBundleHeld_ = false;
    bundle->Unload(false);
}

bool ResourceItem::Parse() {
    // Kinds made for a worker can also be parsed on the calling thread this way. The others must
    // override Parse, or end up here with an error.
    if (Format().parsing != ResFormat::eInWorker) throw core::AbstractMethodError();
    ParseInWorker();
    return true;
}

bool ResourceItem::ParseStep(double, float) {
    throw core::AbstractMethodError();
}

void ResourceItem::OnLoadFinished() {
    if (isDestroyed_) return;
    SetProgress(1);
    const bool ok = IsLoadSucceeded();
    loadState_ = ok ? ResLoadState::eLoaded : ResLoadState::eNoFile;
    failureTime_ = ok ? 0 : core::RuntimeUtil::RealTimer();
    // The list is moved out before both are emptied, so whatever a callback registers lands in a
    // fresh list and isn't called in this round.
    std::vector<ResLoadedCallback> callbacks = std::move(ok ? onLoaded_ : onFailed_);
    RemoveEvent(nullptr);
    // They may read the bytes, give the resource back, or ask for it again.
    ResourcePtr self = shared_from_this();
    // self keeps the item alive even if a callback gives back the last other reference. An
    // exception from one callback is logged, and the next ones still run.
    for (const ResLoadedCallback& callback : callbacks) {
        try {
            callback(self);
        } catch (const std::exception& error) {
            engine::Log::Exception(error, "a callback of " + name());
        }
    }
    // Named with its class to get past the overrides, which would start a loader. It also runs
    // where a callback has destroyed the item.
    ResourceItem::SetStream(nullptr);
}

double ResourceItem::TimeSinceFailure() const {
    return failureTime_ == 0 ? 0 : core::RuntimeUtil::RealTimer() - failureTime_;
}

void ResourceItem::SetLoadState(ResLoadState state) {
    if (state == ResLoadState::eNoFile) engine::Log::Error(FullUrl() + "文件不存在请检查！");
    loadState_ = state;
    // Only OnLoadFinished starts the clock of TimeSinceFailure; a state set here, eNoFile
    // included, leaves it at 0.
    failureTime_ = 0;
}

float ResourceItem::Progress() const {
    // Both checks are needed: while a loaded resource is on its way again, IsLoaded may still
    // hold, but the state is below eLoaded and the real progress is shown.
    return IsLoaded() && loadState_ >= ResLoadState::eLoaded ? 1.000001f : progress_;
}

void ResourceItem::AddEvent(ResLoadedCallback callback) {
    if (callback) onLoaded_.push_back(std::move(callback));
}

void ResourceItem::AddFailedEvent(ResLoadedCallback callback) {
    if (callback) onFailed_.push_back(std::move(callback));
}

void ResourceItem::RemoveEvent(const ResLoadedCallback& callback) {
    for (std::vector<ResLoadedCallback>* callbacks : {&onLoaded_, &onFailed_})
        std::erase_if(*callbacks, [&](const ResLoadedCallback& each) { return !callback || each == callback; });
}

engine::Value ResourceItem::CreateInstance(core::CameraLayer layer) {
    if (isDestroyed_) return {};
    engine::Value instance = Instantiate(layer);
    ++ResourceConfig::s_nRenderObjectCount;
    return instance;
}

engine::Value ResourceItem::Instantiate(core::CameraLayer) {
    s_instanceCounts[ResID()] = ++m_nInstanceCount;
    return {};
}

void ResourceItem::ReleaseInstance(const engine::Value& instance) {
    // One that its holder has ended already counts as well.
    if (instance.IsNone() && !instance.AsObject().WasSet()) return;
    --ResourceConfig::s_nRenderObjectCount;
    // After Destroy the count is 0, so an instance that comes back late neither makes it negative
    // nor puts an entry back into the map.
    if (m_nInstanceCount > 0) s_instanceCounts[ResID()] = --m_nInstanceCount;
}

bool ResourceItem::TickUnloadDelay(float deltaTime) {
    if (isLocked_ || !IsLoaded()) return false;
    // Runs down only while unlocked and loaded. From 30 in steps of 0.5, the 60th call reaches
    // exactly 0 and still gives false; the 61st gives true.
    unloadDelay_ -= deltaTime;
    return unloadDelay_ < 0;
}

std::vector<int> ResourceItem::GetDependencyIds() {
    return m_dependencies.GetDependencyIds(ResID());
}

void ResourceItem::ResolveDependencies(int priority) {
    const std::vector<int> ids = GetDependencyIds();
    if (ids.empty() || !ResourceManager::Instance) return;
    ResourceManager& manager = *ResourceManager::Instance;

    // Each request resolves what that resource needs in turn.
    static std::vector<int> s_asking;
    // Takes the id off again on any way out, also when a request throws; a leftover id would later
    // look like a circle.
    struct Asking {
        explicit Asking(int id) { s_asking.push_back(id); }
        ~Asking() { s_asking.pop_back(); }
    } asking(ResID());
    for (int id : ids) {
        // If A needs B and B needs A, the request for B runs while A is still in s_asking. B then
        // finds A there, logs it and leaves it out, which ends the recursion.
        if (std::ranges::find(s_asking, id) != s_asking.end()) {
            engine::Log::Error(m_resInfo->m_OrgName + " and " + manager.GetResName(id) + " need each other");
        } else if (manager.HasResource(id)) {
            // Also one that can't be loaded: whoever parses this resource finds it, and nobody waits for it.
            m_dependencies.AddDependency(manager.HoldResource({.id = id, .priority = priority, .locked = isLocked_}));
        } else {
            engine::Log::Error("[ " + std::to_string(ResourceConfig::s_nLastCreatedObjectKind) + "] 资源" +
                               m_resInfo->m_OrgName + "所属资源类型（resinfo表）：" +
                               ResKindUtil::GetKindName(m_resInfo->m_Type) + "所依赖的资源" + manager.GetResName(id) +
                               "(resID=" + std::to_string(id) + ")不存在, 请检查是否配在A包!");
        }
    }
}

void ResourceItem::EndWork() {
    // Has to be cleared first, or Destroy would only put itself off again.
    isInWorker_ = false;
    if (endsAfterWork_) Destroy();
}

void ResourceItem::Destroy() {
    // The worker may still be using the data, so the wish is just noted, and EndWork carries it
    // out.
    if (isInWorker_) endsAfterWork_ = true;
    if (isInWorker_ || std::exchange(isDestroyed_, true)) return;
    --s_nResourceCount;
    // Needs the id, so it must come before the record is dropped; ResID gives 0 from then on.
    s_instanceCounts.erase(ResID());
    m_nInstanceCount = 0;
    ReleaseAssets();
    isBundleHeld_ = isBundlePending_ = false;
    if (engine::AssetBundle* bundle = m_assetBundle.Get()) bundle->Unload(true);
    m_dependencies.Unload();
    ResourceItem::SetStream(nullptr);
    // SetStream with nothing doesn't touch the totals, so the bytes are taken out here, along with
    // the locked share.
    CountBytes(0);
    m_resInfo = nullptr;
    failureTime_ = 0;
    RemoveEvent(nullptr);
}

}  // namespace resource
