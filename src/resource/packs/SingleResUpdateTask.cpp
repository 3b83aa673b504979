/*
 * Downloads a given list of resources one after another, each in a chosen version. Init parses the
 * list and adds up the sizes, and StartUpdate then resets the progress and begins with the first
 * one. Each finished download moves index_ on and starts the next from its own callback, so there
 * is never more than one running. The first failure breaks this chain and leaves its text for the
 * owner.
 */
#include "resource/packs/SingleResUpdateTask.h"

#include <algorithm>
#include <filesystem>

#include "core/log/FrameworkLog.h"
#include "core/text/RuntimeUtil.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"
#include "resource/items/ResourceManager.h"
#include "resource/packs/ResourceFiles.h"

namespace resource {

using core::FrameworkLog;

// Added to four times the table's size as the upper limit of a download: 10 MiB in the table allow
// 104 MiB. It also leaves room where the table's size is tiny or zero.
constexpr std::int64_t kSpare = 64 << 20;

void SingleResUpdateTask::Init(const std::vector<std::string>& args) {
    Clear();
    resVersions_.clear();
    if (args.empty()) return;
    ResourceManager& resources = *ResourceManager::Instance;
    if (ResInfoPtr table = resources.GetResInfo(1)) resInfoVersion_ = table->m_Version;
    for (const std::string& text : args) {
        const std::size_t mark = text.find('_');
        // "2_3004" gives id 2 and version 3004. Without a mark, substr takes the whole text as the
        // id, and the version becomes 0, which later selects the table's own path.
        const auto id = engine::ParseNumber<int>(std::string_view(text).substr(0, mark));
        const auto version = mark == text.npos ? 0 : engine::ParseNumber<int>(std::string_view(text).substr(mark + 1));
        if (!id || !version) {
            engine::Log::Error(version ? "单独热kq更传入的参数" + text + "格式不对,正确kq格式例如:资源ID_版本号,请检查!"
                                       : "单独jinhua传kq入的参数" + text + "格式不对,正确格kq式例如:2_3004,请检查!");
            hasError_ = true;
            return;
        }
        ResInfoPtr info = resources.GetResInfo(*id);
        if (!info || !StaysInFolder(*info)) {
            FrameworkLog::Warning("单独热kq更传入资源ID和版本号找不到相kq应配置,请检查参kq数是否正常:" + text);
            continue;
        }
        // Only a positive version is compared, so 0 always passes. An equal version passes too and
        // is downloaded again.
        if (*version > 0 && *version < info->m_Version) {
            FrameworkLog::Warning("the device has a newer file than " + text);
            continue;
        }
        // An id that comes twice is downloaded and counted once, and the last version wins: after
        // "2_3004" and "2_3005" it is 3005.
        if (!resVersions_.contains(*id)) {
            resources_.push_back(info);
            totalBytes_ += info->m_Size;
        }
        resVersions_[*id] = *version;
        FrameworkLog::Log("jinhua res " + info->m_OrgName + " resIDAndVersion=" + text);
    }
}

void SingleResUpdateTask::StartUpdate() {
    index_ = 0;
    doneKB_ = 0;
    startTime_ = core::RuntimeUtil::RealTimer();
    hasError_ = false;
    // An empty list is done at once; DownloadRes needs a valid index_.
    isDone_ = resources_.empty();
    if (!isDone_) DownloadRes();
}

void SingleResUpdateTask::DownloadRes() {
    ResInfo& info = *resources_[index_];
    const int version = resVersions_[info.m_ResID];
    // Below version 1 the path comes from the resource itself; otherwise the version is put
    // between the name and the extension, as in name_3004.
    curRelPath_ = version < 1 ? info.GetShortPath()
                              : info.m_Url + info.name() + "_" + std::to_string(version) +
                                    ResKindUtil::GetKindExtension(info.m_Type);
    curLocalPath_ = info.GetPackFilePathForVersion(version);
    // The table knows another version's size.
    download_.StartSigned({.path = FileDownload::Beside(curLocalPath_),
                           .addresses = ServerAddresses(curRelPath_, true),
                           .longest = 4 * info.m_Size + kSpare},
                          curRelPath_, {this, &SingleResUpdateTask::OnResDownloaded});
}

// Runs when a download has ended, well or not. A good one needs both a sum and a file that isn't
// empty. TakePlace hears of a bad one too, and its refusal ends the update here, as nothing starts
// the next download.
void SingleResUpdateTask::OnResDownloaded() {
    std::error_code none;
    const bool isGood =
        !download_.Md5().empty() && !std::filesystem::is_empty(FileDownload::Beside(curLocalPath_), none);
    if (!FileDownload::TakePlace(curLocalPath_, isGood)) {
        hasError_ = true;
        errorText_ = download_.DiskError().empty() ? "单独jinhua下载失败,请检查服务器配置是否正确: " + curRelPath_
                                                   : download_.DiskErrorText();
        return FrameworkLog::Warning(errorText_);
    }
    // Each file is rounded down by itself, so the sum can fall short of the total: two files of
    // 1536 bytes give 1 + 1 KB, while the total is 3 KB. GetDoneKB therefore answers with the
    // total once everything is done.
    doneKB_ += static_cast<int>(resources_[index_]->m_Size / 1024);
    ++index_;
    FrameworkLog::Log("jinhua download ok " + curLocalPath_ + " " + std::to_string(index_) + " / " +
                      std::to_string(resources_.size()));
    isDone_ = index_ == resources_.size();
    if (!isDone_) DownloadRes();
}

int SingleResUpdateTask::GetDoneKB() const {
    if (isDone_) return GetTotalKB();
    if (!download_.IsRunning()) return doneKB_;
    const auto size = static_cast<double>(resources_[index_]->m_Size);
    // A file counts in full only after it has taken its place. Until then it stops at 99 percent:
    // 1000 KB count as 990 at most.
    return doneKB_ + static_cast<int>(std::min(download_.Progress(), 0.99f) * size / 1024);
}

float SingleResUpdateTask::GetSpeed() const {
    // The lower bound of 0.01 s avoids a division by zero right after the start.
    return static_cast<float>(GetDoneKB() / std::max(core::RuntimeUtil::RealTimer() - startTime_, 0.01));
}

void SingleResUpdateTask::Clear() {
    // The download stops before the list is emptied, because its callback indexes into resources_.
    download_.Stop();
    resources_.clear();
    totalBytes_ = 0;
    isDone_ = hasError_ = false;
    errorText_.clear();
}

}  // namespace resource
