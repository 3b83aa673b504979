/*
 * Compares the resources' files with their records on a worker thread, then downloads the bad ones
 * one after another. StartCheck copies what the worker needs into a shared Walk, Run collects the
 * failures there, and End hands the Walk to OnCheckDone, which goes straight on to the repair.
 * From then on RepairNext starts a download and OnRepairDownloaded moves to the next index, until
 * the list is used up. Errors reach the owner at once, but the end is told by the next Update.
 */
#include "resource/packs/LiteCheck.h"

#include <algorithm>
#include <atomic>
#include <filesystem>
#include <map>
#include <set>
#include <utility>
#include <vector>

#include "client/config/BuildConfig.h"
#include "core/config/GameConfig.h"
#include "core/files/FileHelper.h"
#include "core/files/Md5Util.h"
#include "core/parallel/ThreadPool.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "resource/items/ResTables.h"
#include "resource/packs/PackFile.h"
#include "resource/packs/PackService.h"
#include "resource/packs/ResourceFiles.h"

namespace resource {

namespace fs = std::filesystem;
using core::GameConfig;

namespace {

/// The device needn't have it: it is on a server, or left to the extension pack.
bool ComesWhenNeeded(const ResInfo& info) {
    if (GameConfig::s_bUseRemoteFileServer || client::BuildConfig::isMicroend) return true;
    // Without an UnpackManager nobody can say that the resource is left out, so it counts as one
    // that has to be there.
    return !GameConfig::s_bExtraPackDownloaded && UnpackManager::Instance &&
           !UnpackManager::Instance->IsResourceAvailable(info);
}

/// A resource that was updated alone, and whose new file is gone, goes back to the one that its record knows: nobody
/// else would fetch it.
void ForgetLostUpdates(const ResInfoTable& table) {
    auto& versions = GameConfig::s_dicSingleResVersion;
    if (!versions) return;
    // An update goes only if the table knows its id, the record says it was updated alone, and the
    // file isn't found. Ids that the table doesn't know stay in the map.
    const std::size_t lost = std::erase_if(*versions, [&](const auto& update) {
        const ResInfoPtr info = table.GetResInfo(update.first);
        std::error_code none;
        return info && info->IsUpdatedAlone() && !fs::exists(info->GetPackFilePath(), none);
    });
    if (lost == 0) return;
    engine::Guard("LiteCheck", [&] { core::FileHelper::SaveVersion(ResInfo::VersionRecordPath(), versions); });
}

}  // namespace

/// What the worker looks at. The main thread has taken it out of the records.
struct LiteCheck::Walk {
    struct File {
        ResInfoPtr info;             ///< for the main thread
        std::string name, path;      ///< in the writable folder
        std::string packaged, pack;  ///< where it comes from otherwise; empty for what can't be looked at
        std::int64_t size;
        std::string md5;
        bool comesWhenNeeded;
    };
    // Read and written without a lock, so End has to run on the thread that destroys the LiteCheck
    // or starts the next check.
    LiteCheck* owner;  ///< null when it is gone
    bool checkMd5;
    std::vector<File> files;

    const std::string root = ResInfo::s_writableRoot;
    std::map<std::string, std::set<std::string>> packs;  ///< the files in each, once somebody has looked

    // Atomic because Update reads it while the worker counts. The two below need no such care as
    // long as nobody reads them before the walk has ended.
    std::atomic<int> checked = 0;
    // Points into files, which therefore mustn't change once the walk has begun.
    std::vector<const File*> failed;
    std::string error;

    void Run(const engine::Value&) {
        try {
            for (const File& file : files) {
                // Counts skipped files too, so that the progress reaches the full number.
                ++checked;
                if (file.md5.empty() || file.md5 == "0")
                    engine::Log::Info("LiteCheck md5为空, 跳过检查此资源： " + file.name);
                else if (!IsGood(file))
                    failed.push_back(&file);
            }
        } catch (const std::exception& failure) {
            // One exception ends the whole walk, and OnCheckDone then starts no repair, even for
            // failures that were already found.
            error = failure.what();
            engine::Log::Error("LiteCheck error: " + error);
        }
    }
    void End(int) {
        if (owner) owner->OnCheckDone(*this);
    }

private:
    /// A bad file goes at once only where its resource has another one. The package's may be of an earlier version.
    bool IsGood(const File& file) {
        std::error_code none;
        const bool isOurs = !file.path.empty() && fs::exists(file.path, none);
        // With no file of ours and no package folder to look into, there is nothing to compare,
        // and the file passes.
        if (isOurs ? Matches(file.path, file, checkMd5) : file.packaged.empty()) return true;
        // The cheap questions come first, and the sum of the package's file last. If our own file
        // is bad, that sum is needed even without checkMd5: an earlier version may happen to have
        // the same size, and ours would be deleted in its favour.
        if (!file.comesWhenNeeded && !IsPacked(file) && !Matches(file.packaged, file, isOurs || checkMd5)) return false;
        if (isOurs) DeleteFileFirmly(file.path, "LiteCheck 删除验证不通过文件");
        return true;
    }
    /// The pack has it in the version of its record.
    bool IsPacked(const File& file) {
        if (file.pack.empty()) return false;
        // The empty set goes in before the pack is read. A pack that turns out cut off or bad thus
        // stays known as empty, and isn't opened again for its other resources.
        auto [known, isNew] = packs.try_emplace(file.pack);
        if (isNew)
            engine::Guard("LiteCheck", [&] {
                FileByteStream pack(file.pack);
                const PackContent content = ReadPack(pack, PACK_HEAD);
                if (!content.IsWhole()) return;
                std::set<std::string> names;
                for (const PackedFile& packed : content.files) {
                    // One bad file, and nothing comes out of it.
                    if (checkMd5 && !packed.md5.empty() && !IsSameSum(SumOf(pack, packed), packed.md5)) return;
                    names.insert(packed.Path());
                }
                // Filled in only at the end, so that a pack given up halfway leaves no names
                // behind.
                known->second = std::move(names);
            });
        // Expects path to begin with root. The rest has the version in it: a record that wants
        // "ui/a_v3" finds nothing in a pack that holds "ui/a_v2".
        return known->second.contains(file.path.substr(root.size()));
    }
    static std::string SumOf(FileByteStream& pack, const PackedFile& file) {
        core::Md5 sum;
        core::Bytes buffer(256 * 1024);
        pack.Seek(static_cast<std::size_t>(file.position));
        // Reads in pieces, so a large file never lies in memory as a whole: 600 KiB take two
        // rounds of 256 KiB and one of 88.
        for (std::int64_t left = file.length; left > 0;) {
            const auto count = static_cast<int>(std::min<std::int64_t>(left, std::ssize(buffer)));
            pack.ReadBytes(buffer, count);
            sum.Add(std::span(buffer.data(), static_cast<std::size_t>(count)));
            left -= count;
        }
        return sum.Text();
    }
    static bool Matches(const std::string& path, const File& file, bool withSum) {
        std::error_code error;
        const std::uintmax_t size = fs::file_size(path, error);
        // A missing file sets the error and doesn't match. The size is compared first because the
        // sum has to read the whole file.
        return !error && std::cmp_equal(size, file.size) &&
               (!withSum || IsSameSum(core::Md5Util::GetFileMd5(path), file.md5));
    }
};

LiteCheck::~LiteCheck() {
    // Queued work may still hold the Walk. Without an owner its End does nothing.
    if (walk_) walk_->owner = nullptr;
}

void LiteCheck::StartCheck(const ResInfoTable& table, VersionTaskDoneHandler onDone,
                           VersionTaskProgressHandler onProgress, VersionTaskErrorHandler onError) {
    onDone_ = std::move(onDone);
    onProgress_ = std::move(onProgress);
    onError_ = std::move(onError);
    // The result of an earlier check that is still running is dropped.
    if (walk_) walk_->owner = nullptr;
    walk_ = std::make_shared<Walk>(this, m_checkMd5);

    const bool usesWritable = GameConfig::s_bUseLocalCache || GameConfig::s_bUsePack;
    // Has to come before the loop, which leaves out what IsUpdatedAlone claims.
    if (usesWritable) ForgetLostUpdates(table);
    // A root with "://" in it is an address inside an archive or the like, which the file system
    // can't open. Then packaged and pack stay empty.
    const bool isPackageFolder = ResInfo::s_packageRoot.find("://") == std::string::npos;
    const auto* packs = isPackageFolder ? dynamic_cast<PackService*>(UnpackManager::Instance) : nullptr;
    for (const auto& [id, info] : table.GetRecords())
        if (StaysInFolder(*info) && !info->IsUpdatedAlone())
            walk_->files.push_back({info, info->m_OrgName, usesWritable ? info->GetPackFilePath() : "",
                                    isPackageFolder ? ResInfo::s_packageRoot + info->GetChangedShortPath() : "",
                                    packs && usesWritable ? packs->PackOf(id) : "", info->m_Size, info->m_MD5,
                                    ComesWhenNeeded(*info)});
    // Set before the work is queued, so that it can't overwrite what OnCheckDone sets.
    state_ = CheckState::RESCHECK;
    core::ThreadPoolManager::Instance->QueueWork({walk_, &Walk::Run}, {walk_, &Walk::End}, core::eWorkerIO);
}

void LiteCheck::OnCheckDone(Walk& walk) {
    if (!walk.error.empty()) {
        state_ = CheckState::ERROR;
        return onError_(walk.error);
    }
    engine::Log::Error("检查结束，总共有 " + std::to_string(walk.failed.size()) + " 个资源验证kq不通过");
    StartRepair();
}

void LiteCheck::StartRepair() {
    // The failures stay in the Walk, so a repair can be repeated, and then begins again with the
    // first one. Not to be called during a check, while the worker still writes the list.
    if (!walk_) return;
    state_ = CheckState::RESDOWN;
    repairIndex_ = 0;
    RepairNext();
}

void LiteCheck::RepairNext() {
    if (repairIndex_ >= walk_->failed.size()) {
        state_ = CheckState::END;
        return;
    }
    ResInfo& info = *walk_->failed[repairIndex_]->info;
    // The server's names carry the first and last four characters of the sum: "0123456789abcdef"
    // gives "0123cdef". Shorter sums are taken whole, as there aren't four to cut at each end.
    const std::string sum =
        info.m_MD5.size() < 8 ? info.m_MD5 : info.m_MD5.substr(0, 4) + info.m_MD5.substr(info.m_MD5.size() - 4);
    download_.Start({.path = FileDownload::Beside(info.GetPackFilePath()),
                     .addresses = ServerAddresses("StreamingAssets/" + info.m_Url + info.m_OrgName + "_" + sum +
                                                  ResKindUtil::GetKindExtension(info.m_Type)),
                     .md5 = info.m_MD5,
                     .longest = std::max<std::int64_t>(info.m_Size, 1),
                     .patience = FileDownload::Patience},
                    {this, &LiteCheck::OnRepairDownloaded});
}

void LiteCheck::OnRepairDownloaded() {
    ResInfo& info = *walk_->failed[repairIndex_]->info;
    if (!download_.DiskError().empty() || download_.IsGivenUp()) {
        state_ = CheckState::ERROR;
        return onError_(download_.IsGivenUp() ? "no server answers" : download_.DiskErrorText());
    }
    // A download with the wrong sum is logged and passed over, so the repair can reach END with
    // files that are still bad.
    const bool isGood = FileDownload::TakePlace(info.GetPackFilePath(), IsSameSum(download_.Md5(), info.m_MD5));
    engine::Log::Error((isGood ? "LiteCheck error: 资源下载成功-" : "LiteCheck error: 资源下载失败-") + info.m_OrgName);
    ++repairIndex_;
    RepairNext();
}

void LiteCheck::Update() {
    if (!IsRunning()) return;
    download_.Retry();
    const bool isWalking = state_ == CheckState::RESCHECK;
    const auto total = static_cast<int>(isWalking ? walk_->files.size() : walk_->failed.size());
    // With three failures and index 1 this is 2 of 3. After the last one the index is 3, and the
    // limit keeps it from saying 4 of 3.
    const int current = isWalking ? walk_->checked.load() : std::min(static_cast<int>(repairIndex_) + 1, total);
    const CheckState state = state_;
    // Reset before the handlers run, so that END is told once and a handler may start a new check
    // without its state being overwritten. The copy still says what to report.
    if (state == CheckState::END) state_ = CheckState::NONE;
    onProgress_(static_cast<int>(state), total == 0 ? 1 : static_cast<float>(current) / static_cast<float>(total),
                current, total);
    if (state == CheckState::END) onDone_();
}

}  // namespace resource
