/*
 * Shares resources out among groups of workers and passes finished ones on through OnDownloaded.
 * InitSingleton makes the workers and so has to come first. TryStartDownload finds a free worker
 * or answers Busy, and then the caller has to ask again. UpdateForDestroy moves the groups on
 * within one time budget per frame, and calls OnWorkersFree last if one of their workers has
 * finished.
 */
#include "resource/registry/DownloadManager.h"

#include <algorithm>
#include <filesystem>

#include "core/config/GameConfig.h"
#include "core/enums/ServiceTypes.h"
#include "core/text/RuntimeUtil.h"
#include "resource/fetch/CacheFileCleaner.h"
#include "resource/questions/URLLoaderBase.h"
#include "resource/questions/UnpackManager.h"
#include "resource/registry/DownLoadHelper.h"
#include "resource/registry/DynamicResource.h"

namespace resource {

using core::GameConfig;

namespace {

constexpr std::size_t kExtraWorkers = 2, kMiniClientWorkers = 3;
constexpr std::size_t kMostExtraWorkers = 16;  ///< of the general ones
constexpr int kManyRequests = 10;
/// Seconds.
constexpr double kDownloadBudget = 0.006;

void Add(std::vector<std::unique_ptr<DownLoadHelper>>& workers, std::size_t count) {
    for (std::size_t i = 0; i < count; ++i) workers.push_back(std::make_unique<DownLoadHelper>());
}

}  // namespace

ENGINE_DEFINE(DownloadManager, core::Singleton, "Tessark.ResourceSystem.DownloadManager") {}

DownloadManager::DownloadManager()
    : Service(true, core::SingletonUpdateType::eDownloadSingleton, core::eDownloadSingleton) {}
// Stands here because the header only declares the workers' types, and their deletion needs the
// full ones.
DownloadManager::~DownloadManager() = default;

void DownloadManager::InitSingleton() {
    baseCount_ = generalCount_ = GameConfig::GetDeviceLevel() < 1 ? 6 : 8;
    Add(general_, baseCount_);
    if (!GameConfig::s_bIsFlash) http_ = std::make_unique<HttpDownLoadHelper>();
    if (GameConfig::s_bUseRemoteFileServer) Add(miniClient_, kMiniClientWorkers);
}

void DownloadManager::UnInitSingleton() {
    general_.clear();
    extra_.clear();
    miniClient_.clear();
    baseCount_ = generalCount_ = 0;
    http_ = nullptr;
    cache_ = nullptr;
}

DownloadManager::Answer DownloadManager::TryStartDownload(const ResourcePtr& resource) {
    if (resource->IsDynamic() && static_cast<const DynamicResource&>(*resource).IsHttp()) {
        // There is a single helper for these files, so a second one has to wait even if other
        // workers are free.
        if (!http_ || http_->IsBusy()) return Answer::Busy;
        http_->StartDownload(resource);
        return Answer::Started;
    }
    if (GameConfig::s_bUseRemoteFileServer) {
        if (!cache_) cache_ = std::make_unique<CacheFileCleaner>();
        cache_->OnResourceLoaded(*resource->Info());
        std::error_code error;
        // What isn't in the local cache goes to the workers of the remote file server, and doesn't
        // fall back on the general ones when those are busy.
        if (!GameConfig::s_bUseLocalCache || !std::filesystem::exists(resource->Info()->GetPackFilePath(), error))
            return StartOn(miniClient_, miniClient_.size(), resource);
    }
    // Packs are asked only once CreateDownloadWorkers has run, so that files without a record have
    // workers of their own by then.
    if (!extra_.empty()) {
        if (resource->IsDynamic()) return StartOn(extra_, extra_.size(), resource);
        if (UnpackManager::Instance && UnpackManager::Instance->TryLoadFromPack(*resource->Info()))
            return Answer::FromPack;
    }
    return StartOn(general_, generalCount_, resource);
}

// Only the first `count` workers get new work; those beyond it just finish what they have.
DownloadManager::Answer DownloadManager::StartOn(Workers& workers, std::size_t count, const ResourcePtr& resource) {
    for (std::size_t i = 0; i < count; ++i) {
        if (!workers[i]->IsFree()) continue;
        workers[i]->StartDownload(resource);
        return Answer::Started;
    }
    return Answer::Busy;
}

void DownloadManager::Tick(Workers& workers) {
    // The first worker of each group gets its turn even when the budget is spent, so no group
    // stands still.
    for (std::size_t i = 0; i < workers.size(); ++i) {
        // The others keep what they have until the next frame, and come first then.
        if (i > 0 && core::RuntimeUtil::RealTimer() - frameStart_ > kDownloadBudget) return;
        DownLoadHelper& worker = *workers[first_++ % workers.size()];
        worker.Tick();
        const ResourcePtr resource = worker.TakeFinished();
        if (!resource) continue;
        isFree_ = true;
        // The loop goes by index and asks for the size anew, so a handler that adds workers
        // doesn't upset it.
        OnDownloaded(resource);
    }
}

void DownloadManager::UpdateForDestroy(float, float) {
    frameStart_ = core::RuntimeUtil::RealTimer();
    isFree_ = false;
    Tick(general_);
    if (ResourcePtr resource = http_ ? http_->UpdateDownload() : nullptr) OnDownloaded(resource);
    Tick(extra_);
    if (GameConfig::s_bUseRemoteFileServer) {
        Tick(miniClient_);
        if (cache_) cache_->DeleteMarkedCacheFiles();
    }
    if (isFree_) OnWorkersFree();
}

void DownloadManager::AdjustWorkerCount(int waitingRequests) {
    if (waitingRequests > kManyRequests) {
        // With a base of 8, 11 requests give 8 + 2 = 10 workers, 100 give 8 + 5 = 13, and 400 give
        // 8 + 16 = 24.
        const auto wanted = baseCount_ + std::clamp<std::size_t>(static_cast<std::size_t>(waitingRequests) / 20,
                                                                 kExtraWorkers, kMostExtraWorkers);
        if (general_.size() < wanted) Add(general_, wanted - general_.size());
        generalCount_ = general_.size();
    } else if (waitingRequests <= 0) {
        // The surplus workers are kept and still ticked, so their loads end normally. From 1 to 10
        // requests the count stays as it is, which keeps it from swinging.
        generalCount_ = baseCount_;
    }
}

void DownloadManager::CreateDownloadWorkers() {
    if (extra_.empty()) Add(extra_, kExtraWorkers);
}

int DownloadManager::WorkerCount() const {
    return static_cast<int>(generalCount_);
}

}  // namespace resource
