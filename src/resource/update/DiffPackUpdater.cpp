/*
 * Updates one group of resources by diff packs, unpacking each part before the next is downloaded.
 * CheckVersionList lets the base class fetch the list, ReadList picks the item and decides whether
 * there is anything to do, and StartUpdate begins with the first part. OnPartDownloaded and
 * OnUnpacked then take turns, moving part_ forward until the step is Done. Files that a part
 * supersedes are gathered in replaced_; Clear deletes them if the resources' table has moved on by
 * then.
 */
#include "resource/update/DiffPackUpdater.h"

#include <algorithm>
#include <filesystem>
#include <utility>

#include "core/files/ClientLog.h"
#include "core/log/FrameworkLog.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "resource/items/ResourceManager.h"
#include "resource/packs/ResourceFiles.h"
#include "resource/update/DiffPackUnpacker.h"

namespace resource {

namespace fs = std::filesystem;
using core::FrameworkLog;

namespace {

/// What this kind's names have behind "version_list" and before "diff".
std::string NamePart(UpdateBranchKind kind, const std::string& branch) {
    // The kind eUpdateA leads to "version_list_a" and "diff_a_", a branch to its own name, and
    // eAll to the bare "version_list" and "diff_".
    switch (kind) {
        case UpdateBranchKind::eUpdateA:
            return "a";
        case UpdateBranchKind::eUpdateB:
            return "b";
        case UpdateBranchKind::eBranch:
            return branch;
        default:
            return "";
    }
}

std::string ListName(const std::string& part) {
    return part.empty() ? "version_list" : "version_list_" + part;
}
std::string PackStem(const std::string& part) {
    return part.empty() ? "diff_" : "diff_" + part + "_";
}

}  // namespace

DiffPackUpdater::DiffPackUpdater(std::string folder, UpdateBranchKind kind, const std::string& branch)
    : PackDownload(std::move(folder), PackStem(NamePart(kind, branch))),
      isExtra_(kind == UpdateBranchKind::eUpdateB),
      listName_(ListName(NamePart(kind, branch))) {}

void DiffPackUpdater::CheckVersionList(int version, VersionCheckedHandler onChecked, int listNumber,
                                       std::chrono::milliseconds patience) {
    // Comes first, since it wipes the last check's result. Until a list names something newer, the
    // destination equals the version on the device.
    Reset();
    version_ = m_nDestVersion = version;
    announced_ = listNumber;
    // For number 7 and eUpdateA this asks for version_list_a_7.txt but saves it as
    // version_list_a.txt, whatever the number.
    CheckList(listName_ + (listNumber == 0 ? "" : "_" + std::to_string(listNumber)) + ".txt", listName_ + ".txt",
              std::move(onChecked), patience);
}

void DiffPackUpdater::ReadList(const std::string& list) {
    FrameworkLog::Log("item_lines.len = " + std::to_string(std::ranges::count(list, '\n') + 1));
    FrameworkLog::Warning("cur_res_version is " + std::to_string(version_));
    item_ = VersionItem::Choose(list, version_);
    // Whatever else came in its place, such as the login page of some network, must not pass for "nothing new".
    if (!item_ && announced_ > version_)
        throw engine::DataError("it names no packs for version " + std::to_string(announced_));
    // Stays false after the throw above, so Clear doesn't take a bad list for "nothing to do" and
    // delete packs.
    isChecked_ = true;
    // With version 3 on the device and an item that leads to 5 in two parts, an update is needed.
    // An item without parts asks for none.
    needsUpdate_ = item_ && version_ < item_->m_destVersion && !item_->parts.empty();
    if (needsUpdate_) m_nDestVersion = item_->m_destVersion;
    FrameworkLog::Warning("m_nDestVersion = cur_res_version " + std::to_string(version_) +
                          (needsUpdate_ ? "True" : "False"));
}

void DiffPackUpdater::StartUpdate() {
    replaced_.clear();
    StartParts(item_ ? item_->m_srcVersion : 0, m_nDestVersion);
}

// Works on the job's own copies, as the updater may be gone before it ends. A text in `error`
// makes Job::End call Fail; an empty one leads to OnUnpacked.
struct DiffPackUpdater::UnpackPart : Job {
    void Run(const engine::Value&) override {
        const std::string& path = paths[0];
        std::error_code none;
        if (!fs::exists(path, none)) {
            error = "差异化更新失败,文件下载失败,请检查配置是否正确 : " + path;
            return;
        }
        try {
            FileByteStream pack(path);
            engine::Log::Info("开始解压 " + path);
            if (!DiffPackUnpacker::UnZipFromStream(pack, folder, DiffPackUnpacker::PackKind::Difference,
                                                   {.trustLength = true}, files))
                error = "更新解压文件失败,请检查配置是否正确 ：" + folder;
        } catch (const std::exception& failure) {
            error = FailureText("更新解压文件失败：" + folder + ":", failure);
        }
    }
};

void DiffPackUpdater::OnPartDownloaded() {
    // Copied before Fail stops file_, as the log and the deletion below still need them.
    const std::string path = PartPath(part_), md5 = file_.Md5();
    core::ClientLog::Info("文件下载结束：  " + path);
    if (!file_.DiskError().empty()) return Fail(file_.DiskErrorText());
    if (!item_->CheckMD5(part_, md5)) {
        Fail(PartName(part_) + "下载尚未成功, 文件MD5验证不通过, 请网络稳定后重试 ");
        engine::Log::Error(GetError() + " , 所下载文件" + path + "的MD5为" + md5);
        // Without a sum no whole file has come. One with a wrong sum is deleted, so that another
        // try has to fetch it anew.
        if (md5.empty()) return;
        std::error_code none;
        fs::remove(path, none);
        return engine::Log::Error("文件MD5检验失败 " + path);
    }
    // Added before the unpacking, because GetDoneKB returns just this sum once the step has left
    // Loading.
    finishedKB_ += item_->parts[part_].SizeKB();
    auto job = std::make_shared<UnpackPart>();
    job->paths = {path};
    QueueUnpack(std::move(job));
}

void DiffPackUpdater::OnUnpacked(Job& job) {
    for (const PackedFile& file : job.files) {
        // The old path is noted while the record still names the old version. After the table has
        // changed, it could no longer be asked for.
        ResInfoPtr info = file.id > kLastOwnId ? ResourceManager::Instance->GetResInfo(file.id) : nullptr;
        if (info && StaysInFolder(*info) && info->m_Version != file.version &&
            info->GetShortPath().find(file.name) != std::string::npos)
            replaced_.push_back({file.id, info->GetPackFilePath()});
    }
    ++part_;
    engine::Log::Info("解压完成 " + std::to_string(part_) + "/" + std::to_string(item_->parts.size()));
    if (part_ < item_->parts.size())
        DownloadPart();
    else
        step_ = Step::Done;
}

/// Some may be in use all the same: the resources' table changes only with the main packs.
void DiffPackUpdater::DeleteReplacedPacks() {
    for (const Replaced& file : std::exchange(replaced_, {})) {
        ResInfoPtr info = ResourceManager::Instance ? ResourceManager::Instance->GetResInfo(file.id) : nullptr;
        std::error_code none;
        // A file that the record still names is in use and stays. The error code is new in each
        // round, so a skipped file logs nothing.
        if (info && info->GetPackFilePath() != file.path) fs::remove(file.path, none);
        if (none) FrameworkLog::Warning("清理无用kq文件 " + file.path + " " + none.message());
    }
}

void DiffPackUpdater::Clear() {
    if (IsDone() || (isChecked_ && !needsUpdate_)) {
        DeleteReplacedPacks();
        std::error_code none;
        for (std::size_t i = 0; item_ && i < item_->parts.size(); ++i) fs::remove(PartPath(i), none);
        // The kind eUpdateB shares the stem "diff_b_" with ExtraPackDownloader, whose packs start
        // from version 0. Those are spared here, as they belong to the extension pack.
        DeletePacks(!isExtra_, true);
    }
    Reset();
}

void DiffPackUpdater::Reset() {
    Stop();
    replaced_.clear();
    // m_nDestVersion keeps its old value, so NeedsUpdate has to be asked before it is used, as
    // ExtraPackControl::Version does.
    needsUpdate_ = isChecked_ = false;
}

}  // namespace resource
