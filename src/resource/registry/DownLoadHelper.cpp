/*
 * Turns the file of a resource into its stream or its bundle, through a state machine that Tick
 * drives. BeginLoad picks a path and a loader, OnLoaderDone takes what came, and larger compressed
 * bytes pass through the thread pool before TakeInflated ends the load. A failed try starts again
 * until the tries are used up. Either way the resource stays with the worker until TakeFinished
 * hands it out. A second, simpler helper downloads dynamic resources over HTTP.
 */
#include "resource/registry/DownLoadHelper.h"

#include <filesystem>
#include <utility>

#include "client/config/BuildConfig.h"
#include "core/config/GameConfig.h"
#include "core/config/PlatformHolder.h"
#include "core/config/ServerConfig.h"
#include "core/files/Md5Util.h"
#include "core/log/FrameworkLog.h"
#include "core/parallel/ThreadPool.h"
#include "core/service/Provided.h"
#include "core/stream/QelmarStream.h"
#include "engine/bundle/AssetBundle.h"
#include "engine/host/Device.h"
#include "engine/log/Log.h"
#include "engine/strings/Utf8.h"
#include "resource/questions/UnpackManager.h"
#include "resource/registry/DynamicResource.h"

namespace resource {

using core::FrameworkLog;
using core::GameConfig;

namespace {

bool Exists(const std::string& path) {
    std::error_code error;
    return std::filesystem::is_regular_file(path, error);
}

bool Delete(const std::string& path) {
    std::error_code error;
    std::filesystem::remove(path, error);
    if (error) engine::Log::Error("delete file error " + path);
    return !error;
}

// Looks at the copy in the writable folder first, and at the package's file only where there is no
// such copy. `isSure` is the caller's own verdict, `stays` keeps a damaged copy in place.
void OnDamage(ResInfo& info, bool isSure, bool stays) {
    if (info.m_Type == ResType::eDynamic || ResInfo::s_writableRoot.empty()) return;
    std::string path = info.GetPackFilePath();
    // An empty sum or "0" counts as unknown, and so does the sum of a resource that was updated
    // alone.
    const bool isPackaged = !Exists(path), hasSum = !info.m_MD5.empty() && info.m_MD5 != "0" && !info.IsUpdatedAlone();
    if (isPackaged) path = info.GetFullUrl();
    if (isPackaged && (!hasSum || !Exists(path))) return;
    if (!hasSum && !isSure) return;
    const std::string sum = core::Md5Util::GetFileMd5(path);
    // A known sum overrules the caller: a bundle that failed to load stays if its file still
    // matches. An unreadable file gives an empty sum, which differs from the record, so it is
    // noted but not deleted.
    if (hasSum) isSure = engine::ToLower(sum) != engine::ToLower(info.m_MD5);
    // One that can't be read may be good all the same: the program may have too many files open.
    if (!isSure || (!isPackaged && !stays && !sum.empty() && !Delete(path))) return;
    const std::string text = "资源文件" + path + "损坏";
    FrameworkLog::Warning(text);
    UnpackManager::SetLocalFileError(text);
}

}  // namespace

void DeleteDamagedFile(ResInfo& info, bool isSure) {
    OnDamage(info, isSure, false);
}
void NoteDamagedFile(ResInfo& info) {
    OnDamage(info, false, true);
}

// One run of the thread pool. Run works on the stream alone, while End and DownLoadHelper::Clear
// both touch `owner` without a lock and so have to be on the same thread.
struct DownLoadHelper::Inflation {
    StreamPtr stream;
    std::string url;
    DownLoadHelper* owner;  ///< null when it has lost interest
    bool isGood = false;

    void Run(const engine::Value&) {
        try {
            isGood = stream->Uncompress();
        } catch (const std::exception& error) {
            // The exception ends here, and `isGood` stays false, which TakeInflated treats as a
            // failed try.
            engine::Log::Error("multithread uncompress execption : " + url + ", " + error.what());
        }
    }
    void End(int) {
        if (owner) owner->TakeInflated(*this);
    }
};

// The count includes the first try: with 1, the first failure is final.
DownLoadHelper::DownLoadHelper() : mostTries_(client::BuildConfig::isMicroend ? 5 : 1) {}

DownLoadHelper::~DownLoadHelper() {
    Clear();
}

void DownLoadHelper::Clear() {
    if (loader_) loader_->Reset();
    loader_ = nullptr;
    resource_ = nullptr;
    // A running inflation can't be called back. Without an owner its End does nothing, so it can't
    // reach a worker that has moved on or is gone.
    if (inflation_) inflation_->owner = nullptr;
    inflation_ = nullptr;
    state_ = STATE_IDLE;
}

ResourcePtr DownLoadHelper::TakeFinished() {
    // Taking the resource out is what makes the worker free. Between the end of a load and this
    // call it is neither busy nor free.
    return IsBusy() ? nullptr : std::exchange(resource_, nullptr);
}

void DownLoadHelper::StartDownload(const ResourcePtr& resource) {
    Clear();
    resource_ = resource;
    tries_ = 1;
    BeginLoad();
}

std::string DownLoadHelper::GetLoadPath() const {
    if ((GameConfig::s_bUseLocalCache || GameConfig::s_bUsePack) && !resource_->IsDynamic())
        if (std::string path = resource_->Info()->GetPackFilePath(); Exists(path)) return path;
    return resource_->FullUrl();
}

// A path on the disk gives REQ for a bundle and FS for bytes; an "http" path gives WEB for a
// bundle and EX for bytes. Bytes inside a "jar" path, or any bytes in the web player, go to WEB.
URLLoaderKind DownLoadHelper::ChooseLoaderKind(const std::string& path, bool isBundle) {
    const bool isHttp = path.starts_with("http");
    const bool isWebPlayer = core::PlatformHolder::EngineRuntimePlatform() == core::PlatformType::eWebGLEngine;
    if (isWebPlayer || isBundle || path.starts_with("jar"))
        return isHttp || !isBundle ? URLLoaderKind::LOADER_TYPE_WEB : URLLoaderKind::LOADER_TYPE_REQ;
    return isHttp ? URLLoaderKind::LOADER_TYPE_EX : URLLoaderKind::LOADER_TYPE_FS;
}

void DownLoadHelper::BeginLoad() {
    state_ = STATE_LOADING;
    path_ = GetLoadPath();
    if (path_.empty()) {
        engine::Log::Error("download failed res_url is null ");
        core::ServerConfig::s_nCurUseHttpUrl = 0;
        // Failures only set the state here. The next Step decides whether there is another try.
        state_ = STATE_FAIL;
        return;
    }
    loaderKind_ = ChooseLoaderKind(path_, resource_->IsAssetBundle());
    // The loader stays in its slot for later loads of the same kind; `loader_` only borrows it.
    std::unique_ptr<URLLoaderBase>& loader = loaders_[static_cast<std::size_t>(loaderKind_)];
    if (!loader) loader = core::Ask<LoaderFactory>().MakeLoader(loaderKind_);
    loader_ = loader.get();
    if (loader_)
        loader_->Load(path_, resource_, resource_->IsSingleAssetBundle());
    else
        state_ = STATE_FAIL;
}

void DownLoadHelper::Tick() {
    Step();
    // The second step lets go of the loader in the same frame, so that TakeFinished can give the
    // resource out at once. A failure takes longer: with one try, the first Tick sees the error,
    // the second finds no tries left, and the third reports it.
    if (state_ == STATE_OK) Step();
}

void DownLoadHelper::Step() {
    // Clear forgets the resource too, so TakeFinished returns null and nobody hears of a destroyed
    // one.
    if (resource_ && resource_->IsDestroyed()) return Clear();
    // Loading makes up the first 0.6 of the progress: a loader at 0.5 shows as 0.3.
    if (IsBusy() && loader_) resource_->SetProgress(loader_->progress() * 0.6f);
    switch (state_) {
        case STATE_LOADING:
            if (!loader_->isDone()) return;
            // Failure is assumed beforehand. Only a success or a queued inflation changes the
            // state, so early returns and exceptions in OnLoaderDone count as failed tries.
            state_ = STATE_FAIL;
            try {
                OnLoaderDone();
            } catch (const std::exception& error) {
                engine::Log::Exception(error, "loading " + path_);
                DeleteDamagedFile(*resource_->Info(), true);
            }
            return;
        case STATE_FAIL:
            if (tries_ >= mostTries_) {
                state_ = STATE_ERROR;
                return;
            }
            ClearRubbish();
            ++tries_;
            return BeginLoad();
        case STATE_ERROR:
            OnLoadFailed();
            [[fallthrough]];
        case STATE_OK:
            // The resource is kept here for TakeFinished; only the loader goes.
            if (loader_) loader_->Reset();
            loader_ = nullptr;
            state_ = STATE_IDLE;
            return;
        default:
            return;
    }
}

void DownLoadHelper::OnLoaderDone() {
    if (const std::string& error = loader_->error(); !error.empty())
        return engine::Log::Error(error + " url=" + path_ + " times=" + std::to_string(tries_) + "/" +
                                  std::to_string(mostTries_));
    if (resource_->IsAssetBundle())
        TakeBundle();
    else
        TakeBytes();
}

void DownLoadHelper::TakeBundle() {
    if (engine::AssetBundle* bundle = loader_->assetBundle()) {
        resource_->SetAssetBundle(bundle);
        resource_->ProcessAssetBundle();
        state_ = STATE_OK;
        return;
    }
    engine::Log::Error("资源加载失败 ab is null res:" + resource_->ToString() + path_ +
                       " gMem=" + std::to_string(engine::Device::GraphicsMemory()) +
                       " sMem=" + std::to_string(engine::Device::SystemMemory()));
    DeleteDamagedFile(*resource_->Info(), true);
}

void DownLoadHelper::TakeBytes() {
    resource_->SetProgress(0.6f);
    core::Bytes bytes = loader_->TakeBytes();
    // 1024 compressed bytes go to the pool, 1023 are handed over right here, as are all where
    // there is no pool.
    if (resource_->Compress() && bytes.size() >= COMPRESS_SIZE && core::ThreadPoolManager::Instance)
        return Inflate(std::move(bytes));
    resource_->SetStream(std::make_shared<core::QelmarStream>(std::move(bytes)));
    state_ = STATE_OK;
}

void DownLoadHelper::Inflate(core::Bytes bytes) {
    inflation_ =
        std::make_shared<Inflation>(std::make_shared<core::QelmarStream>(std::move(bytes)), resource_->FullUrl(), this);
    // If the pool refuses the work, the state is still STATE_FAIL from Step, and the try counts as
    // failed. Otherwise Step waits until TakeInflated changes the state.
    if (core::ThreadPoolManager::Instance->QueueWork({inflation_, &Inflation::Run}, {inflation_, &Inflation::End},
                                                     core::eWorkerLogic))
        state_ = STATE_UNCOMPRESSING_TSK;
}

void DownLoadHelper::TakeInflated(const Inflation& inflation) {
    if (resource_->IsDestroyed()) return Clear();
    state_ = STATE_FAIL;
    if (inflation.isGood) {
        // The stream is inflated already. The flag is up for this one call only, and comes down
        // after an exception too, since that is caught before the reset.
        resource_->SkipCompressOnSetStream = true;
        try {
            resource_->SetStream(inflation.stream);
            state_ = STATE_OK;
        } catch (const std::exception& error) {
            engine::Log::Exception(error, "loading " + path_);
        }
        resource_->SkipCompressOnSetStream = false;
    }
    if (state_ == STATE_FAIL) DeleteDamagedFile(*resource_->Info(), true);
}

void DownLoadHelper::OnLoadFailed() {
    ClearRubbish();
    resource_->SetProgress(0);
    resource_->SetLoadState(ResLoadState::eNoFile);
    // A texture takes another one in its place.
    if (resource_->IsAssetBundle()) resource_->OnAssetBundleFailed();
    const bool isLocal = loaderKind_ == URLLoaderKind::LOADER_TYPE_REQ || loaderKind_ == URLLoaderKind::LOADER_TYPE_FS;
    // Comes after ClearRubbish, so a copy deleted there counts as missing as well. `loader_` is
    // null where the factory made none, and then no file is blamed.
    if (loader_ && isLocal && !Exists(resource_->Info()->GetPackFilePath()))
        UnpackManager::SetLocalFileError("resloadfailed " + resource_->Info()->ToString());
}

void DownLoadHelper::ClearRubbish() {
    if (loader_) loader_->Reset();
    // With a remote file server the copy on the disk goes, or GetLoadPath could choose the same
    // bad file for the next try.
    if (!GameConfig::s_bUseRemoteFileServer) return;
    const std::string path = resource_->Info()->GetPackFilePath();
    if (!Exists(path)) return;
    FrameworkLog::Log("ClearRubbish delete " + path);
    Delete(path);
}

HttpDownLoadHelper::HttpDownLoadHelper() : loader_(core::Ask<LoaderFactory>().MakeHttpFileLoader()) {}

void HttpDownLoadHelper::StartDownload(const ResourcePtr& resource) {
    resource_ = resource;
    resource->SetProgress(0);
    if (!loader_) return;
    // The cast is unchecked: the caller has to pass a DynamicResource, as DownloadManager does
    // after asking IsDynamic and IsHttp.
    const DynamicSource& source = static_cast<const DynamicResource&>(*resource).Source();
    loader_->Reset();
    loader_->Load(*source.download, core::ServerConfig::s_nCurUseHttpUrl);
}

ResourcePtr HttpDownLoadHelper::UpdateDownload() {
    if (!resource_) return nullptr;
    // Without a loader the resource comes back at the first call, with no stream and no error.
    if (loader_) resource_->SetProgress(loader_->progress());
    if (loader_ && !loader_->isDone()) return nullptr;
    auto resource = std::static_pointer_cast<DynamicResource>(std::exchange(resource_, nullptr));
    // The next download begins with the address that this one ended on.
    if (loader_) core::ServerConfig::s_nCurUseHttpUrl = loader_->AddressInUse();
    if (loader_ && loader_->error().empty()) {
        resource->m_fileMd5 = loader_->fileMd5();
        // The content is on the disk, so an empty stream is all that the resource gets. After a
        // failure it gets none.
        resource->SetStream(std::make_shared<core::QelmarStream>(core::Bytes()));
    } else if (loader_ && loader_->isDiskError()) {
        resource->diskError = loader_->error();
    } else if (loader_) {
        resource->isGivenUp = loader_->isGivenUp();
    }
    return resource;
}

}  // namespace resource
