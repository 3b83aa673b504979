/*
 * Runs one download at a time through the resource manager's shared HTTP line. Start and
 * StartSigned create a Run and try to get the line; Retry repeats that until it is free. When the
 * Run ends, OnEnded takes over the results and either tells the owner or first fetches the
 * signature as a second download, which OnSignature checks. The owner hears of both as one.
 */
#include "resource/packs/FileDownload.h"

#include <algorithm>
#include <filesystem>
#include <utility>

#include "client/config/SignedFiles.h"
#include "core/config/ServerConfig.h"
#include "engine/files/File.h"
#include "resource/packs/ResourceFiles.h"
#include "resource/registry/DynamicResource.h"

namespace resource {

using core::ServerConfig;
namespace SignedFiles = client::SignedFiles;

std::vector<std::string> ServerAddresses(const std::string& file, bool withPort80) {
    const std::string& catalog = ServerConfig::s_cdnResCatalog;
    std::vector<std::string> addresses;
    // Hosts and ports belong together by index; entries beyond the shorter list are ignored.
    for (std::size_t i = 0; i < std::min(ServerConfig::s_cdnAddressList.size(), ServerConfig::s_cdnPortList.size());
         ++i) {
        const std::string &host = ServerConfig::s_cdnAddressList[i], &port = ServerConfig::s_cdnPortList[i];
        // An IP host gets http whatever the configured scheme is. With port 8080, catalog "res"
        // and file "a.bin", ":8080/res/a.bin" follows the host; with port 80 normally just
        // "/res/a.bin".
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
    /// Of a file that needs a signature: its name there, and once it has come, its place and its sum.
    std::string signedName, signedPath, signedMd5;

    void End(const StreamPtr&) {
        // Stop clears the owner, so the late end of an abandoned run changes nothing.
        if (owner) owner->OnEnded(*this);
    }
};

FileDownload::FileDownload() = default;
FileDownload::~FileDownload() {
    Stop();
}

void FileDownload::Start(HttpFile file, engine::Delegate<void()> onEnded) {
    StartSigned(std::move(file), "", std::move(onEnded));
}

void FileDownload::StartSigned(HttpFile file, std::string name, engine::Delegate<void()> onEnded) {
    Stop();
    run_ = std::make_shared<Run>();
    run_->owner = this;
    run_->file = std::move(file);
    run_->onEnded = std::move(onEnded);
    // Without a name, OnEnded treats the file as a plain download.
    if (SignedFiles::NeedSignatures()) run_->signedName = std::move(name);
    Retry();
}

void FileDownload::Retry() {
    if (!IsWaiting()) return;
    ResourceManager& resources = *ResourceManager::Instance;
    // Where the line is taken, the resource stays empty, and IsWaiting lets the next Retry ask
    // again.
    if (resources.LoadHttpFile(run_->file, {run_, &Run::End}, 5)) run_->resource = resources.CurrentHttpRequest();
}

void FileDownload::Stop() {
    if (run_) {
        // Detached before the stop flag is set, so this run can't report to an owner that has
        // moved on or is gone.
        run_->owner = nullptr;
        *run_->file.stop = true;
    }
    run_ = nullptr;
    md5_.clear();
    diskError_.clear();
    isUnsigned_ = isGivenUp_ = false;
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
    // The error code keeps a failed rename or removal from throwing. Dropping the file returns
    // false even when the removal works.
    std::error_code error;
    if (isGood)
        std::filesystem::rename(Beside(path), path, error);
    else
        std::filesystem::remove(Beside(path), error);
    return isGood && !error;
}

void FileDownload::OnEnded(Run& run) {
    // Empties run_ so that the callback can start another download, while keep holds the Run that
    // the reference points to.
    std::shared_ptr<Run> keep = std::exchange(run_, nullptr);
    md5_ = run.resource->m_fileMd5;
    diskError_ = run.resource->diskError;
    isGivenUp_ = run.resource->isGivenUp;
    if (!run.signedPath.empty()) OnSignature(run);
    // Nothing more to fetch after a failure, for a file without a signature name, or when this run
    // was the signature itself. The callback comes last, since it may change this object.
    if (md5_.empty() || run.signedName.empty() || !run.signedPath.empty()) return run.onEnded();

    constexpr std::int64_t kLongest = 1024;
    HttpFile signature{.path = run.file.path + SignedFiles::kEnding,
                       .addresses = run.file.addresses,
                       .longest = kLongest,
                       .patience = run.file.patience};
    for (std::string& address : signature.addresses) address += SignedFiles::kEnding;
    std::error_code none;
    std::filesystem::remove(signature.path, none);  // an older one may be as long
    // Copied because StartSigned calls Stop, which clears md5_.
    const std::string md5 = md5_;
    StartSigned(std::move(signature), run.signedName, run.onEnded);
    // Marks the new run as the signature's, which is how OnEnded tells the two stages apart.
    run_->signedPath = run.file.path;
    run_->signedMd5 = md5;
}

void FileDownload::OnSignature(const Run& run) {
    using engine::File::ReadBytes;
    std::error_code none;
    const bool hasCome = !md5_.empty();
    // Both files are read only if the signature arrived. At this point md5_ is the sum of the
    // signature file, so it is replaced by the one saved for the real file.
    const bool isGood = hasCome && SignedFiles::IsGood(run.signedName, ReadBytes(run.signedPath),
                                                       engine::File::ReadText(run.file.path));
    md5_ = isGood ? run.signedMd5 : "";
    // A signature that couldn't be fetched is an ordinary failure; only one that came and doesn't
    // fit sets this.
    isUnsigned_ = hasCome && !isGood;
    std::filesystem::remove(run.file.path, none);
    // The signature file goes in either case, the downloaded file unless the check succeeded. So
    // it is also removed when its signature never came.
    if (!isGood) std::filesystem::remove(run.signedPath, none);
}

}  // namespace resource
