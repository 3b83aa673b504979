#pragma once

#include <memory>
#include <vector>

#include "core/objects/Service.h"
#include "resource/items/ResourceItem.h"

namespace resource {

class CacheFileCleaner;
class DownLoadHelper;
class HttpDownLoadHelper;

/// Gives resources to workers that fetch their files, and finished ones back to the resource manager.
///
/// The number of workers grows while many requests wait. In a frame they hand over as much as it has time for. Main
/// thread only.
class DownloadManager : public core::Service<DownloadManager> {
    ENGINE_TYPE(DownloadManager);

public:
    DownloadManager();
    ~DownloadManager() override;

    enum class Answer {
        Started,
        Busy,      ///< no worker is free for it
        FromPack,  ///< it comes out of a pack by itself
    };
    /// Never waits.
    Answer TryStartDownload(const ResourcePtr& resource);
    /// Gets each resource that a worker is done with, well or not.
    static inline engine::Delegate<void(const ResourcePtr&)> OnDownloaded;
    /// After that, when some of the workers are free again.
    static inline engine::Delegate<void()> OnWorkersFree;
    /// Files without a record get workers of their own from now on, so that packs and resources don't wait for
    /// each other.
    void CreateDownloadWorkers();
    void AdjustWorkerCount(int waitingRequests);
    int WorkerCount() const;

    void InitSingleton() override;
    void UnInitSingleton() override;
    void UpdateForDestroy(float time, float deltaTime) override;

private:
    using Workers = std::vector<std::unique_ptr<DownLoadHelper>>;

    static Answer StartOn(Workers& workers, std::size_t count, const ResourcePtr& resource);
    void Tick(Workers& workers);

    Workers general_, extra_, miniClient_;
    std::size_t generalCount_ = 0, baseCount_ = 0;  ///< in use, of the general ones
    double frameStart_ = 0;
    std::size_t first_ = 0;  ///< whose turn it is
    bool isFree_ = false;    ///< a worker is, since this frame began
    std::unique_ptr<HttpDownLoadHelper> http_;
    std::unique_ptr<CacheFileCleaner> cache_;  ///< from the first request of a remote file server on
};

}  // namespace resource
