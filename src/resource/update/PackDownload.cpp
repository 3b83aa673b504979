/*
 * Carries the steps that all pack downloads share: fetching a version list, downloading numbered
 * parts and unpacking them on a worker. CheckList ends in OnListEnded, which hands the text to
 * ReadList and then tells the caller. StartParts needs the item from that list; DownloadPart leads
 * to OnPartDownloaded, and QueueUnpack through Job::End to OnUnpacked. The derived classes
 * override these three and move part_ and finishedKB_ forward. step_ says where the download
 * stands, and Stop ends it from any step.
 */
#include "resource/update/PackDownload.h"

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <utility>

#include "core/config/ServerConfig.h"
#include "core/files/ClientLog.h"
#include "core/log/FrameworkLog.h"
#include "core/parallel/ThreadPool.h"
#include "core/text/RuntimeUtil.h"
#include "engine/files/File.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"
#include "resource/questions/URLLoaderBase.h"

namespace resource {

namespace fs = std::filesystem;
using core::FrameworkLog;

namespace {

/// Bytes. A part may differ a little from what its list says: its sum counts.
constexpr std::int64_t kLongestList = 16 << 20, kSpare = 1 << 20;

std::string Join(const std::vector<std::string>& texts) {
    std::string joined;
    for (const std::string& text : texts) joined += (joined.empty() ? "" : " , ") + text;
    return joined;
}

std::string Now() {
    return " " + engine::ToText(core::RuntimeUtil::RealTimer());
}

/// Takes the digits at the beginning. -1 without any.
int TakeNumber(std::string_view& text) {
    // From "12to15_0.zip" this takes 12 and leaves "to15_0.zip". The digits are removed even if
    // ParseNumber refuses them, and the result is then -1.
    const std::size_t length =
        std::ranges::find_if_not(text, [](unsigned char c) { return std::isdigit(c); }) - text.begin();
    const auto number = engine::ParseNumber<int>(text.substr(0, length));
    text.remove_prefix(length);
    return number.value_or(-1);
}

bool TakeWord(std::string_view& text, std::string_view word) {
    // On false the text is unchanged, so the caller can try something else.
    if (!text.starts_with(word)) return false;
    text.remove_prefix(word.size());
    return true;
}

}  // namespace

PackDownload::~PackDownload() {
    // Cuts a job that is still running off from this object, so that its End doesn't touch it.
    Stop();
}

void PackDownload::Stop(Step step) {
    file_.Stop();
    // A job on a worker can't be called back. The queue keeps it alive, and without an owner its
    // End does nothing.
    if (job_) job_->owner = nullptr;
    job_ = nullptr;
    step_ = step;
    error_.clear();
}

void PackDownload::Fail(std::string error) {
    // Comes before the text is stored, since Stop clears error_.
    Stop(Step::Failed);
    error_ = std::move(error);
}

void PackDownload::Retry() {
    if (!file_.IsWaiting()) return;
    file_.Retry();
    // Asked again because Retry may have got the download going; only then is the start logged.
    if (IsChecking() && !file_.IsWaiting()) FrameworkLog::Log("start download2 " + list_.path + Now());
}

// ---- The list ----

void PackDownload::CheckList(const std::string& remoteName, const std::string& localName,
                             VersionCheckedHandler onChecked, std::chrono::milliseconds patience) {
    Stop(Step::Checking);
    // The old item must not outlive a new check: if that fails, Item() has to show that there is
    // none.
    item_.reset();
    onChecked_ = std::move(onChecked);
    remoteList_ = remoteName;
    list_ = {.path = folder_ + localName,
             .addresses = ServerAddresses(remoteName),
             .longest = kLongestList,
             .patience = patience};
    badLists_ = 0;
    FrameworkLog::Warning("DownHttpDyResource: " + Join(list_.addresses));
    DownloadList();
}

void PackDownload::DownloadList() {
    std::error_code none;
    // An earlier list under the same name has to go, so that only what this download brings can be
    // read.
    fs::remove(list_.path, none);
    file_.StartSigned(list_, remoteList_, {this, &PackDownload::OnListEnded});
}

void PackDownload::OnListEnded() {
    // A sum is there only if the file has come as a whole. ReadList may still refuse the text by
    // throwing.
    bool isGood = !file_.Md5().empty();
    const bool hasCome = isGood || file_.IsUnsigned();
    try {
        if (isGood) {
            const std::string list = engine::File::ReadText(list_.path);
            FrameworkLog::Log("version list:" + list + Now());
            ReadList(list);
        }
    } catch (const std::exception& error) {
        engine::Log::Exception(error, "the version list " + list_.path);
        isGood = false;
    }
    FrameworkLog::Warning(std::string("cur_res_version is OnVersionListDownLoaded: ") + (isGood ? "False" : "True"));
    if (!isGood && hasCome) {
        core::ServerConfig::NextServerAddress();
        // A bad list moves on to the next server, as often as there are addresses: with three, the
        // third bad one is the last. If nothing came at all, this isn't tried.
        if (++badLists_ < list_.addresses.size()) return DownloadList();
    }
    if (isGood)
        step_ = Step::Idle;
    else
        Fail(file_.DiskError().empty() ? "version list" : file_.DiskErrorText());
    if (!onChecked_) FrameworkLog::Warning("检测热kq更传入的回调函数为Null");
    // The step is already set and the handler taken out, so it may start another check or the
    // download from inside the call.
    std::exchange(onChecked_, {})(!isGood);
}

// ---- The packs ----

std::string PackDownload::PartName(std::size_t index) const {
    // With the stem "diff_a_" and versions 3 and 5, the first part is diff_a_3to5_0.zip.
    // DeletePacks reads this form, so the two must change together.
    return stem_ + versions_ + "_" + std::to_string(index) + ".zip";
}

void PackDownload::SetVersions(int source, int destination) {
    versions_ = std::to_string(source) + "to" + std::to_string(destination);
}

int PackDownload::CountDownloadedKB() {
    std::uintmax_t bytes = 0;
    // Counts whole and partial files, and needs the versions to be set. Bytes are added up before
    // the division: 1500 and 700 make 2 KB, where rounding each would give 1.
    for (std::size_t i = 0; item_ && i < item_->parts.size(); ++i)
        for (const std::string& path : {PartPath(i), HttpFileLoader::PartPath(PartPath(i))}) {
            std::error_code none;
            if (const std::uintmax_t size = fs::file_size(path, none); !none) bytes += size;
        }
    return thereKB_ = static_cast<int>(bytes / 1024);
}

void PackDownload::StartParts(int sourceVersion, int destinationVersion) {
    Stop(Step::Loading);
    SetVersions(sourceVersion, destinationVersion);
    part_ = 0;
    finishedKB_ = 0;
    // Needs the new versions for the file names. GetSpeed later subtracts what was there at this
    // moment.
    CountDownloadedKB();
    startTime_ = core::RuntimeUtil::RealTimer();
    if (item_ && !item_->parts.empty())
        DownloadPart();
    else
        step_ = Step::Done;
}

void PackDownload::DownloadPart() {
    step_ = Step::Loading;
    std::vector<std::string> addresses = ServerAddresses(PartName(part_));
    core::ClientLog::Info("文件下载开始：  " + Join(addresses) + " " + PartPath(part_) + Now());
    const VersionItem::Part& part = item_->parts[part_];
    // The size limit leaves room for a part that is slightly larger than listed. If the loader is
    // busy, the file waits until Retry.
    file_.Start(
        {.path = PartPath(part_), .addresses = std::move(addresses), .md5 = part.md5, .longest = part.size + kSpare},
        {this, &PackDownload::OnPartDownloaded});
    if (file_.IsWaiting()) FrameworkLog::Log("当前kq动态资源通道kq忙碌, 稍后再尝试下载kq更新", 1);
}

void PackDownload::QueueUnpack(std::shared_ptr<Job> job) {
    step_ = Step::Unpacking;
    job_ = std::move(job);
    job_->owner = this;
    // The job gets its own copy of the folder, so Run needs nothing from the owner.
    job_->folder = folder_;
    core::ThreadPoolManager::Instance->QueueWork({job_, &Job::Run}, {job_, &Job::End}, core::eWorkerIO);
}

void PackDownload::Job::End(int) {
    if (!owner) return;
    // Taken out of the owner first, so that OnUnpacked can queue another job and Stop finds none.
    // `keep` holds this one alive until the return.
    std::shared_ptr<Job> keep = std::exchange(owner->job_, nullptr);
    if (error.empty()) return owner->OnUnpacked(*this);
    engine::Log::Error(error);
    owner->Fail(std::move(error));
}

float PackDownload::GetDoneKB() {
    if (step_ != Step::Loading || !file_.IsRunning()) return static_cast<float>(finishedKB_);
    // Capped at 0.99, so a part counts in full only after its sum was checked. With 1000 KB
    // finished and a part of 2000, it shows 2980 at most.
    return static_cast<float>(finishedKB_) +
           std::min(file_.Progress(), 0.99f) * static_cast<float>(item_->parts[part_].SizeKB());
}

float PackDownload::GetSpeed() {
    // Leaves out what was there at the start: 5000 KB done with 2000 there, after 10 on the timer,
    // give 300. The lower bound avoids a division by zero in the first moment.
    return std::max(GetDoneKB() - static_cast<float>(thereKB_), 0.0f) /
           static_cast<float>(std::max(core::RuntimeUtil::RealTimer() - startTime_, 0.01));
}

void PackDownload::DeletePacks(bool fromZero, bool fromOthers) const {
    std::error_code none;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder_, none)) {
        const std::string file = entry.path().filename().string();
        std::string_view name = file;
        // The stem "diff_" also begins "diff_a_3to5_0.zip", but no digit follows it there, so
        // TakeNumber gives -1 and the other group's pack stays.
        if (!TakeWord(name, stem_)) continue;
        const int source = TakeNumber(name);
        if (source < 0 || !(source == 0 ? fromZero : fromOthers)) continue;
        if (!TakeWord(name, "to") || TakeNumber(name) < 0 || !TakeWord(name, "_") || TakeNumber(name) < 0) continue;
        // The rest must match exactly, as a whole or a partial pack. Other files in the folder
        // stay.
        if (name == ".zip" || name == HttpFileLoader::PartPath(".zip")) fs::remove(entry.path(), none);
    }
}

}  // namespace resource
