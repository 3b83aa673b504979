#include "resource/registry/DownloadManager.h"

#include <algorithm>
#include <filesystem>

#include "core/config/GameConfig.h"
#include "core/types/ServiceTypes.h"
#include "resource/base/URLLoaderBase.h"
#include "resource/base/UnpackManager.h"
#include "resource/registry/DownLoadHelper.h"

namespace resource {

using core::GameConfig;

namespace {

constexpr std::size_t kExtraWorkers = 2, kMiniClientWorkers = 3;
constexpr int kManyRequests = 10;

void Add(std::vector<std::unique_ptr<DownLoadHelper>>& workers, std::size_t count) {
    for (std::size_t i = 0; i < count; ++i) workers.push_back(std::make_unique<DownLoadHelper>());
}

}  // namespace

ENGINE_DEFINE(DownloadManager, core::Singleton, "Tessark.ResourceSystem.DownloadManager") {}

DownloadManager::DownloadManager()
    : Singleton(true, core::SingletonUpdateType::eDownloadSingleton, core::eDownloadSingleton) {
    Instance = this;
}

DownloadManager::~DownloadManager() {
    if (Instance == this) Instance = nullptr;
}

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
    FetchHooks::CloseCache();
}

DownloadManager::Answer DownloadManager::TryStartDownload(const ResourcePtr& resource) {
    if (resource->IsHttp()) {
        if (!http_ || http_->IsBusy()) return Answer::Busy;
        http_->StartDownload(resource);
        return Answer::Started;
    }
    if (GameConfig::s_bUseRemoteFileServer) {
        FetchHooks::OnResourceLoaded(*resource->Info());
        std::error_code error;
        if (!GameConfig::s_bUseLocalCache || !std::filesystem::exists(resource->Info()->GetPackFilePath(), error))
            return StartOn(miniClient_, miniClient_.size(), resource);
    }
    if (!extra_.empty()) {
        if (resource->IsDynamic()) return StartOn(extra_, extra_.size(), resource);
        if (UnpackManager::Instance && UnpackManager::Instance->TryLoadFromPack(*resource->Info()))
            return Answer::FromPack;
    }
    return StartOn(general_, generalCount_, resource);
}

DownloadManager::Answer DownloadManager::StartOn(Workers& workers, std::size_t count, const ResourcePtr& resource) {
    for (std::size_t i = 0; i < count; ++i) {
        if (!workers[i]->IsFree()) continue;
        workers[i]->StartDownload(resource);
        return Answer::Started;
    }
    return Answer::Busy;
}

void DownloadManager::Tick(Workers& workers) {
    for (std::size_t i = 0; i < workers.size(); ++i) {
        workers[i]->Tick();
        if (ResourcePtr resource = workers[i]->TakeFinished()) OnDownloaded(resource);
    }
}

void DownloadManager::UpdateForDestroy(float, float) {
    Tick(general_);
    if (ResourcePtr resource = http_ ? http_->UpdateDownload() : nullptr) OnDownloaded(resource);
    Tick(extra_);
    if (!GameConfig::s_bUseRemoteFileServer) return;
    Tick(miniClient_);
    FetchHooks::DeleteMarkedCacheFiles();
}

void DownloadManager::AdjustWorkerCount(int waitingRequests) {
    if (waitingRequests > kManyRequests) {
        if (general_.size() == baseCount_) Add(general_, kExtraWorkers);
        generalCount_ = general_.size();
    } else if (waitingRequests <= 0) {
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
