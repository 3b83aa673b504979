#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/objects/LayerObjectBase.h"
#include "engine/objects/Delegate.h"
#include "resource/items/ResDependencies.h"
#include "resource/items/ResInfo.h"

namespace core {
class QelmarStream;
}
namespace engine {
class AssetBundle;
class Node;
}  // namespace engine

namespace resource {

/// Main thread.
using ResLoadedCallback = engine::Delegate<void(const ResourcePtr&)>;
using StreamPtr = std::shared_ptr<core::QelmarStream>;

/// Destroys it at once, but never in development runs, where assets belong to the editor.
void DestroyAsset(engine::AnyHandle asset);

/// In this order: what is below eLoaded is on its way.
enum class ResLoadState : int {
    eLoading = 0,
    eWaitNeedResources = 1,  ///< on its way, and so are others that it needs
    eLoaded = 2,
    eNone = 3,    ///< not asked for yet
    eNoFile = 4,  ///< there is no file, or it is broken
};

/// How the files of a kind look, and how they are parsed.
struct ResFormat {
    enum File {
        eBytes,
        eBytesInBundle,  ///< an asset bundle of the engine with one text asset
        eBundle,         ///< one with objects
    };
    enum Parsing {
        eAtOnce,    ///< by Parse
        eInSteps,   ///< by ParseStep, a little each frame
        eInWorker,  ///< by ParseInWorker
    };

    File file;
    bool isCompressed;  ///< with zlib
    Parsing parsing = eAtOnce;
    bool keepsBundle = false;  ///< its bundle's file stays open as long as the resource

    /// The framework's own data, as the platform has it.
    static ResFormat Data(Parsing parsing = eAtOnce);
    /// The same, but objects of the engine in development runs.
    static ResFormat Asset(Parsing parsing);
    /// Materials and templates are compressed on few platforms.
    static bool CompressesTemplates();
};

/// One resource, from the request to the last instance. Each kind derives a class from it:
///
///     class Mesh : public ResourceItem {
///         ResFormat Format() const override;     // unless it is plain data, parsed at once
///         bool Parse() override;                 // of Stream(); OnAssetLoaded gets the objects of a bundle
///         bool IsLoaded() const override;
///         engine::Value Instantiate(core::CameraLayer) override;
///         void ReleaseAssets() override;
///     };
///
/// The manager of its kind makes it and ends it with Destroy. Others may hold it longer: after Destroy it
/// has no record, isn't loaded, and gives nothing.
///
/// On its way it gets its bytes with SetStream, or an asset bundle with SetAssetBundle, and is then parsed.
/// OnLoadFinished follows in any case. What a kind throws meanwhile ends the load as failed.
///
/// Main thread only, but for ParseInWorker.
class ResourceItem : public core::InstantiableObject, public std::enable_shared_from_this<ResourceItem> {
    ENGINE_TYPE(ResourceItem);

public:
    explicit ResourceItem(ResInfoPtr info);
    ~ResourceItem() override;

    /// None after Destroy.
    const ResInfoPtr& Info() const { return m_resInfo; }
    int ResID() const { return m_resInfo ? m_resInfo->m_ResID : 0; }
    std::string GetOrgName() const { return m_resInfo ? m_resInfo->m_OrgName : ""; }
    /// Where it is loaded from.
    virtual const std::string& FullUrl();
    std::string ToString();

    // ---- What a kind says of itself ----

    virtual ResFormat Format() const { return ResFormat::Data(); }
    bool Compress() const { return Format().isCompressed; }
    bool IsAssetBundle() const { return Format().file != ResFormat::eBytes; }
    bool IsSingleAssetBundle() const { return Format().file == ResFormat::eBytesInBundle; }
    /// It is a file without a record of its own: a DynamicResource.
    bool IsDynamic() const { return m_resInfo && m_resInfo->m_Type == ResType::eDynamic; }

    /// Off for what is made of another resource: nothing is fetched, and ParseStep makes it.
    virtual bool HasFile() const { return true; }

    // ---- Data and parsing ----

    /// Takes the bytes, inflates them where the kind is compressed, and throws where they are broken. None
    /// drops them. Kinds call this first, then start their loader.
    virtual void SetStream(StreamPtr stream);
    const StreamPtr& Stream() const { return m_dataStream; }
    /// The next SetStream gets bytes that are inflated already.
    bool SkipCompressOnSetStream = false;

    void SetAssetBundle(engine::AssetBundle* bundle);
    bool HasPendingAssetBundle() const { return isBundlePending_; }
    /// Takes what the bundle holds, once the dependencies are loaded.
    void ProcessAssetBundle();
    virtual void LoadAllAssets(engine::AssetBundle& bundle);
    /// For each object of a bundle, in its order.
    virtual void OnAssetLoaded(engine::Object* asset);
    /// The bundle holds more than could be made of it.
    bool HasBrokenAssets() const { return hasBrokenAssets_; }
    /// No bundle came. The kind may take something else in its place.
    virtual void OnAssetBundleFailed() {}
    /// A bundle's file is closed a little after its objects were taken; they stay.
    bool IsBundleUnloadDue() const;
    void UnloadBundleFile();

    /// False for broken data. Kinds that are parsed in steps need it too, for development runs.
    virtual bool Parse();
    /// Goes on where the last step ended. True when it is done, well or not. `start` is the real time at
    /// which the step began, `budget` the seconds it may take.
    virtual bool ParseStep(double start, float budget);
    /// On a worker. Touches the resource's own data only, and nothing that IsLoaded reads: OnLoadFinished takes
    /// over what it has made.
    virtual void ParseInWorker() {}
    /// Ends the load: sets the state, tells those who wait, and drops the bytes.
    virtual void OnLoadFinished();

    // ---- State ----

    /// There is something to give instances of.
    virtual bool IsLoaded() const = 0;
    virtual bool IsLoadSucceeded() const { return IsLoaded(); }
    ResLoadState LoadState() const { return loadState_; }
    /// eNoFile is logged.
    void SetLoadState(ResLoadState state);
    /// Seconds since the load ended without success; 0 while it hasn't.
    double TimeSinceFailure() const;
    /// 0 to 1; 1.000001 when it is loaded.
    float Progress() const;
    void SetProgress(float progress) { progress_ = progress; }
    /// While a loaded resource is parsed again, after an update.
    virtual void SetReloading(bool reloading) { m_bReloading = reloading; }
    bool IsDestroyed() const { return isDestroyed_; }

    /// Called once, when it is loaded; a failure drops them. One that is loaded already calls nobody.
    void AddEvent(ResLoadedCallback callback);
    /// Called once, when the load has failed.
    void AddFailedEvent(ResLoadedCallback callback);
    /// From both lists. None removes all.
    void RemoveEvent(const ResLoadedCallback& callback);

    // ---- Instances ----

    /// What the resource stands for: an object of its own for each caller, or one that all share.
    engine::Value CreateInstance(core::CameraLayer layer = core::CameraLayer::eCL_Default) override;
    /// Also of one that was destroyed meanwhile.
    virtual void ReleaseInstance(const engine::Value& instance);
    /// Kinds call this first, which counts the instance, and give their object.
    virtual engine::Value Instantiate(core::CameraLayer layer);
    int InstanceCount() const { return m_nInstanceCount; }
    /// Live instances by the id of their resource.
    static const std::map<int, int>& InstanceCounts() { return s_instanceCounts; }

    // ---- Life, for the managers ----

    int AddRef() { return ++uses_; }
    int DecRef() { return --uses_; }
    int RefCount() const { return uses_; }
    /// References that UnLockResource gives back, unless their owner has done so before.
    void AddPreload() { ++preloads_; }
    /// False where none is left.
    bool TakePreload() { return preloads_ > 0 && preloads_-- > 0; }
    /// Locked resources stay, however long nobody needs them. Their dependencies are locked too.
    bool IsLocked() const { return isLocked_; }
    void SetLocked(bool locked);
    void SetUnloadDelay(float seconds) { unloadDelay_ = seconds; }
    /// Counts the delay down. True when it is over.
    bool TickUnloadDelay(float deltaTime);
    /// Released, and waiting for the end of its delay.
    bool IsInWaitUnLoad = false;

    virtual std::vector<int> GetDependencyIds();
    /// Asks for all resources that this one needs.
    void ResolveDependencies(int priority);
    ResDependencies& Dependencies() { return m_dependencies; }
    bool HasDependencyInfo() const { return m_dependencies.HasDependencyInfo(); }
    bool HasDependencies() const { return m_dependencies.HasDependencies(); }
    bool AreDependenciesLoaded() const { return m_dependencies.AreDependenciesLoaded(); }

    /// Gives everything back: assets, bundle, dependencies, bytes, record. While a worker parses the resource,
    /// that waits for EndWork.
    void Destroy() override;
    void BeginWork() { isInWorker_ = true; }
    void EndWork();

    /// The remote file server's address.
    static inline std::string s_strResourceRoot;
    static inline int s_nResourceCount = 0;
    /// The bytes of all resources that were not destroyed yet, and those of the locked ones.
    static inline std::int64_t s_uLoadedBytes = 0, s_uLockedBytes = 0;
    static inline float s_fBundleUnloadDelay = 2;  ///< seconds

protected:
    /// Drops what the load has made. Engine assets are destroyed, but not in development runs.
    virtual void ReleaseAssets() {}

    ResInfoPtr m_resInfo;
    std::string m_strFullUrl;
    StreamPtr m_dataStream;
    engine::Handle<engine::AssetBundle> m_assetBundle;
    engine::Handle<engine::Node> m_templateNode;  ///< of kinds whose instances are copies of a tree
    ResDependencies m_dependencies;
    int m_nInstanceCount = 0;
    bool m_bReloading = false;

private:
    void CountBytes(std::int64_t length);
    void CountLocked(std::int64_t length);

    std::vector<ResLoadedCallback> onLoaded_, onFailed_;
    ResLoadState loadState_ = ResLoadState::eNone;
    int uses_ = 1;  ///< the first one is the manager's
    int preloads_ = 0;
    float progress_ = 0, unloadDelay_ = 30;
    double bundleTime_ = 0, failureTime_ = 0;
    std::int64_t dataLength_ = 0, lockedLength_ = 0;
    bool isLocked_ = false, isBundlePending_ = false, isBundleHeld_ = false, isDestroyed_ = false;
    bool isInWorker_ = false, endsAfterWork_ = false, hasBrokenAssets_ = false;

    static inline std::map<int, int> s_instanceCounts;
};

}  // namespace resource
