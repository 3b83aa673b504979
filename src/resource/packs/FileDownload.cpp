#include "resource/packs/FileDownload.h"

#include <algorithm>
#include <filesystem>
#include <utility>

#include "core/config/ServerConfig.h"
#include "resource/packs/ResourceFiles.h"
#include "resource/registry/DynamicResource.h"

namespace resource {

using core::ServerConfig;

std::vector<std::string> ServerAddresses(const std::string& file, bool withPort80) {
    const std::string& catalog = ServerConfig::s_cdnResCatalog;
    std::vector<std::string> addresses;
    for (std::size_t i = 0; i < std::min(ServerConfig::s_cdnAddressList.size(), ServerConfig::s_cdnPortList.size());
         ++i) {
        const std::string &host = ServerConfig::s_cdnAddressList[i], &port = ServerConfig::s_cdnPortList[i];
        addresses.push_back((ServerConfig::IsIPAddress(host) ? "http" : ServerConfig::s_scheme) + "://" + host +
                            (port == "80" && !withPort80 ? "" : ":" + port) + "/" +
                            (catalog.empty() ? "" : catalog + "/") + file);
    }
    return addresses;
}

/// Lives as long as the line knows of it, also when nobody listens any more.
struct FileDownload::Run : std::enable_shared_from_this<Run> {
    FileDownload* owner;
    HttpFile file;
    engine::Delegate<void()> onEnded;
    std::shared_ptr<DynamicResource> resource;  ///< none while it waits for the line

    void End(const StreamPtr&) {
        if (owner) owner->OnEnded(*this);
    }
};

FileDownload::FileDownload() = default;
FileDownload::~FileDownload() {
    Stop();
}

void FileDownload::Start(HttpFile file, engine::Delegate<void()> onEnded) {
    Stop();
    run_ = std::make_shared<Run>();
    run_->owner = this;
    run_->file = std::move(file);
    run_->onEnded = std::move(onEnded);
    ServerConfig::s_nCurUseHttpUrl = 0;
    Retry();
}

void FileDownload::Retry() {
    if (!IsWaiting()) return;
    ResourceManager& resources = *ResourceManager::Instance;
    if (resources.LoadHttpFile(run_->file, {run_, &Run::End}, 5)) run_->resource = resources.CurrentHttpRequest();
}

void FileDownload::Stop() {
    if (run_) {
        run_->owner = nullptr;
        *run_->file.stop = true;
    }
    run_ = nullptr;
    md5_.clear();
    diskError_.clear();
}

bool FileDownload::IsRunning() const {
    return run_ != nullptr;
}
bool FileDownload::IsWaiting() const {
    return run_ && !run_->resource;
}
float FileDownload::Progress() const {
    return run_ && run_->resource ? std::min(run_->resource->Progress(), 1.0f) : 0;
}

std::string FileDownload::DiskErrorText() const {
    return resource::DiskErrorText(diskError_);
}

bool FileDownload::TakePlace(const std::string& path, bool isGood) {
    std::error_code error;
    if (isGood)
        std::filesystem::rename(Beside(path), path, error);
    else
        std::filesystem::remove(Beside(path), error);
    return isGood && !error;
}

void FileDownload::OnEnded(Run& run) {
    std::shared_ptr<Run> keep = std::exchange(run_, nullptr);
    md5_ = run.resource->m_fileMd5;
    diskError_ = run.resource->diskError;
    run.onEnded();
}

}  // namespace resource
