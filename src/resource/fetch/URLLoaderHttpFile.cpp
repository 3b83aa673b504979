#include "resource/fetch/URLLoaderHttpFile.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <set>
#include <thread>
#include <utility>

#include "core/files/Md5Util.h"
#include "core/log/FrameworkLog.h"
#include "core/parallel/ThreadPool.h"
#include "engine/log/Log.h"
#include "engine/scene/Frame.h"
#include "engine/strings/Utf8.h"
#include "engine/web/BlockingDownload.h"
#include "resource/fetch/PartFile.h"
#include "resource/items/ResourceConfig.h"

namespace resource {

using core::FrameworkLog;
using engine::BlockingDownload;
using engine::WebError;
using namespace std::chrono_literals;

namespace {

constexpr std::size_t BUFFER_SIZE = 102'400;
/// A server sends so much again of what has come, to show that it still is the same file.
constexpr std::int64_t kOverlap = 64 * 1024, kLeastOverlap = 1024;
/// Each attempt after a failure waits twice as long: name servers and slow lines can need many seconds.
constexpr int kMostDoublings = 3;

}  // namespace

struct URLLoaderHttpFile::Download {
    HttpFile file;
    std::shared_ptr<std::mutex> turn;
    std::atomic<float> progress = 0;
    std::atomic<int> address = 0;
    std::atomic<int> speed = 0;  ///< bytes a second, 0 without a limit
    std::string error, md5;
    bool isDiskError = false, isGivenUp = false;
    bool isDone = false;  ///< main thread only

    void Run(const engine::Value&);
    void End(int) { isDone = true; }

    // For the main thread.
    void Stop() {
        isStopped_ = true;
        Abort();
    }
    void Abort() {
        std::lock_guard lock(mutex_);
        if (running_) running_->Abort();
    }

private:
    using Clock = std::chrono::steady_clock;

    std::string Fetch();
    /// It has come, but isn't the one that is wanted.
    bool IsAnother() const {
        return error.empty() && !file.md5.empty() && engine::ToLower(md5) != engine::ToLower(file.md5);
    }
    bool Attempt(const std::string& url, PartFile& part);
    bool Open(BlockingDownload& web, const PartFile& part);
    bool Receive(BlockingDownload& web, PartFile& part);
    /// Passes over those that had nothing new, while others do.
    void TakeNextAddress(bool hasMore);
    std::size_t Allowance(Clock::time_point start, std::int64_t received) const;
    void Wait(std::chrono::milliseconds time) const;
    bool MustStop() const { return isStopped_ || *file.stop; }
    void SetRunning(BlockingDownload* web) {
        std::lock_guard lock(mutex_);
        running_ = web;
    }

    std::atomic<bool> isStopped_ = false;
    std::mutex mutex_;
    BlockingDownload* running_ = nullptr;  ///< under the mutex
    std::int64_t length_ = 0;              ///< of the whole file
    std::int64_t overlap_ = kOverlap;      ///< a quarter of what the last attempt brought, for most has to be new
    int failures_ = 0;                     ///< since something new has come
    std::set<int> idle_;                   ///< addresses that had nothing new
    Clock::time_point lastNews_;
};

void URLLoaderHttpFile::Download::Run(const engine::Value&) {
    std::lock_guard lock(*turn);
    try {
        error = Fetch();
        for (std::size_t tries = 1; tries < file.addresses.size() && IsAnother(); ++tries) {
            FrameworkLog::Warning("文件MD5检验失败 " + file.addresses[static_cast<std::size_t>(address)]);
            std::filesystem::remove(file.path);
            progress = 0;
            md5.clear();
            address = (address + 1) % static_cast<int>(file.addresses.size());
            error = Fetch();
        }
    } catch (const engine::FileError& failure) {
        isDiskError = true;
        error = failure.what();
        FrameworkLog::Warning("URLLoaderHttp " + error);
    } catch (const std::exception& failure) {
        error = failure.what();
        FrameworkLog::Warning("URLLoaderHttp " + error);
    }
}

/// Gives the error.
std::string URLLoaderHttpFile::Download::Fetch() {
    PartFile part(PartPath(file.path));
    if (part.Length() > 0)
        FrameworkLog::Warning("file exists:" + file.path + ", 当前文件大小为" + std::to_string(part.Length()) + "字节");
    lastNews_ = Clock::now();
    idle_.clear();
    for (std::size_t refusals = 0, strangers = 0;;) {
        const std::string url = file.addresses.empty() ? "" : file.addresses[static_cast<std::size_t>(address)];
        if (url.empty()) {
            FrameworkLog::Warning("http url is null");
            return "http url is null";
        }
        const std::int64_t known = part.Length();
        std::string why;
        bool isBusy = false;
        try {
            if (Attempt(url, part)) return "";
            // The part may be right, and this server wrong. Only a sum tells in the end.
            if (file.md5.empty() || ++strangers >= file.addresses.size()) {
                part.Restart();
                continue;
            }
            why = "the server has another file than the part is of";
            refusals = 0;  // it has one
        } catch (const WebError& failure) {
            if (MustStop()) return "http stop";
            why = failure.what();
            if (failure.reason == WebError::Reason::CutShort) {
                why = "网络原因, 下载kq提前终止, 稍后自动重试: " + url;
                FrameworkLog::Warning("下载提kq前终止, 稍后重试:" + url + " , size(" + std::to_string(part.Length()) +
                                      ") / totalSize(" + std::to_string(length_) + ")");
            }
            // A server in trouble, or with too many visitors, may have it later.
            isBusy = failure.status >= 500 || failure.status == 429;
            refusals = failure.reason == WebError::Reason::Status && !isBusy ? refusals + 1 : 0;
        }
        FrameworkLog::Warning("下载失败" + url + " ,error:" + why + ", 切换CDN重试");
        const bool isRefused = refusals >= file.addresses.size();
        isGivenUp = !isRefused && file.patience > 0ms && Clock::now() - lastNews_ >= file.patience;
        if (isRefused || isGivenUp) {
            engine::Log::Error("下载失败" + url + " ,error:" + why);  // players see only which file it was
            return isRefused ? "http error" : "http timeout";
        }
        const bool hasMore = part.Length() > known;
        if (hasMore) strangers = 0;
        TakeNextAddress(hasMore);
        ++failures_;
        Wait(isBusy || failures_ > 10 ? 1000ms : failures_ % 5 == 0 ? 50ms : 1ms);
    }
}

void URLLoaderHttpFile::Download::TakeNextAddress(bool hasMore) {
    if (!hasMore) idle_.insert(address);
    if (idle_.size() >= file.addresses.size()) idle_.clear();
    do address = (address + 1) % static_cast<int>(file.addresses.size());
    while (idle_.contains(address));
}

/// True when the file is at its place, false when the part is of no use.
bool URLLoaderHttpFile::Download::Attempt(const std::string& url, PartFile& part) {
    BlockingDownload web(url);
    web.call.from = std::max<std::int64_t>(part.Length() - overlap_, 0);
    web.call.useProxy = false;
    web.call.isHttp10 = engine::ToLower(url.substr(0, 5)) == "https";
    web.responseTimeout = web.readTimeout = 2000ms * (1 << std::min(failures_, kMostDoublings));
    SetRunning(&web);
    struct End {
        Download& download;
        ~End() { download.SetRunning(nullptr); }
    } end{*this};
    if (MustStop()) throw WebError(WebError::Reason::Aborted, "http stop");

    if (!Open(web, part)) return false;
    std::error_code none;
    if (std::filesystem::file_size(file.path, none) == static_cast<std::uintmax_t>(length_)) {
        FrameworkLog::Log("资源本kq地已下载kq完成" + url);
        part.Restart();
        md5 = core::Md5Util::GetFileMd5(file.path);
    } else {
        if (!Receive(web, part)) return false;
        md5 = part.Finish(file.path);
    }
    progress = 1.01f;
    return true;
}

/// False where the server has another file than the part is of.
bool URLLoaderHttpFile::Download::Open(BlockingDownload& web, const PartFile& part) {
    try {
        web.Open();
    } catch (const WebError& failure) {
        if (web.call.from > 0 && (failure.status == 206 || failure.status == 416)) return false;
        throw;
    }
    length_ = web.FileLength();
    if (length_ > file.longest)
        throw WebError(WebError::Reason::Status, "the server has too long a file", web.Status());
    if (length_ >= part.Length()) return true;
    // A network that wants a login sends its page in place of any file. A large part mustn't be lost to it. A small one
    // may be such a page itself, and some servers call every file one.
    if (part.Length() == 0 ||
        (part.Length() > kOverlap && !file.md5.empty() && web.ContentType().starts_with("text/html")))
        throw WebError(WebError::Reason::Status, "the server tells no length, or sends a web page", web.Status());
    FrameworkLog::Warning("服务器kq拿到的kq文件大小" + std::to_string(length_) + " 比本地缓kq存的大小" +
                          std::to_string(part.Length()) + "要小，本地缓存不kq能断点续传，需要kq重新下载");
    return false;
}

/// The same, where only the bytes show it.
bool URLLoaderHttpFile::Download::Receive(BlockingDownload& web, PartFile& part) {
    const Clock::time_point start = Clock::now();
    const std::int64_t known = part.Length();
    std::int64_t position = web.BodyStart();
    core::Bytes buffer(BUFFER_SIZE);
    while (std::size_t count = web.Read({buffer.data(), Allowance(start, position - web.BodyStart())})) {
        if (position + static_cast<std::int64_t>(count) > length_)
            throw WebError(WebError::Reason::Status, "the server sends more than it has announced", web.Status());
        if (!part.Write(position, {buffer.data(), count})) return false;
        position += static_cast<std::int64_t>(count);
        overlap_ = std::clamp((position - web.BodyStart()) / 4, kLeastOverlap, kOverlap);
        progress = static_cast<float>(static_cast<double>(position) / static_cast<double>(length_));
        if (position > known) {
            failures_ = 0;
            lastNews_ = Clock::now();
        }
        if (MustStop()) throw WebError(WebError::Reason::Aborted, "http stop");
    }
    if (position != length_) throw WebError(WebError::Reason::CutShort, "another length came than was announced");
    return true;
}

/// Waits until the speed allows for more bytes, and gives their number.
std::size_t URLLoaderHttpFile::Download::Allowance(Clock::time_point start, std::int64_t received) const {
    while (speed > 0 && !MustStop()) {
        const std::chrono::duration<double> passed = Clock::now() - start;
        const auto allowed = static_cast<std::int64_t>(passed.count() * speed) - received;
        if (allowed > 0) return std::min(static_cast<std::size_t>(allowed), BUFFER_SIZE);
        std::this_thread::sleep_for(10ms);
    }
    return BUFFER_SIZE;
}

void URLLoaderHttpFile::Download::Wait(std::chrono::milliseconds time) const {
    for (const auto end = Clock::now() + time; Clock::now() < end && !MustStop();)
        std::this_thread::sleep_for(std::min(time, 10ms));
}

URLLoaderHttpFile::URLLoaderHttpFile()
    : download_(std::make_shared<Download>()),
      step_(engine::Frame::AddStep(engine::Phase::Update, {this, &URLLoaderHttpFile::Watch})) {}

URLLoaderHttpFile::~URLLoaderHttpFile() {
    engine::Frame::RemoveStep(step_);
    download_->Stop();
}

void URLLoaderHttpFile::Reset() {
    download_->Stop();
    download_ = std::make_shared<Download>();
}

void URLLoaderHttpFile::Load(HttpFile file, int firstAddress) {
    Reset();
    download_->turn = turn_;
    if (!file.addresses.empty())
        download_->address = std::max(firstAddress, 0) % static_cast<int>(file.addresses.size());
    download_->file = std::move(file);
    Watch();
    core::ThreadPoolManager* pool = core::ThreadPoolManager::Instance;
    if (pool && pool->QueueWork({download_, &Download::Run}, {download_, &Download::End}, core::eWorkerIO)) return;
    download_->error = "http stop";
    download_->isDone = true;
}

/// The worker can't read the settings, and a waiting one doesn't notice that it shall stop.
void URLLoaderHttpFile::Watch() {
    download_->speed = ResourceConfig::s_nDownloadSpeed;
    if (*download_->file.stop) download_->Abort();
}

float URLLoaderHttpFile::progress() const {
    return download_->progress;
}
bool URLLoaderHttpFile::isDone() const {
    return download_->isDone;
}
const std::string& URLLoaderHttpFile::error() const {
    return download_->error;
}
bool URLLoaderHttpFile::isDiskError() const {
    return download_->isDiskError;
}
bool URLLoaderHttpFile::isGivenUp() const {
    return download_->isGivenUp;
}
const std::string& URLLoaderHttpFile::fileMd5() const {
    return download_->md5;
}
int URLLoaderHttpFile::AddressInUse() const {
    return download_->address;
}

}  // namespace resource
