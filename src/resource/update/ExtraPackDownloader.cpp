/*
 * Downloads all parts of the extension pack and then unpacks them in a single job on a worker.
 * CheckPackVersionList has to bring the item first; StartDownload then goes through the parts, and
 * OnPartDownloaded queues the job after the last one. The job checks each sum once more, since
 * files may have lain on the device for long. Packs stay on the device until Clear or
 * DeleteLeftovers removes them.
 */
#include "resource/update/ExtraPackDownloader.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <thread>

#include "core/files/Md5Util.h"
#include "core/log/FrameworkLog.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "resource/items/ResourceConfig.h"
#include "resource/packs/ResourceFiles.h"
#include "resource/questions/URLLoaderBase.h"
#include "resource/update/DiffPackUnpacker.h"

namespace resource {

namespace fs = std::filesystem;
using core::FrameworkLog;

void ExtraPackDownloader::CheckPackVersionList(VersionCheckedHandler onChecked, int packVersion,
                                               std::chrono::milliseconds patience) {
    packVersion_ = packVersion;
    thereKB_ = 0;
    // Set at the check already, so that CountDownloadedKB finds files such as diff_b_0to7_0.zip
    // before any download starts.
    SetVersions(0, packVersion);
    CheckList("version_list_b" + (packVersion == 0 ? "" : "_" + std::to_string(packVersion)) + ".txt",
              "pack_version_list.txt", std::move(onChecked), patience);
}

void ExtraPackDownloader::ReadList(const std::string& list) {
    // Only the first line counts. Without a line break, find gives npos and the whole text is
    // parsed. The exception makes OnListEnded treat the list as bad.
    item_ = VersionItem::Parse(std::string_view(list).substr(0, list.find('\n')));
    if (!item_) throw engine::DataError("the first line names no packs");
}

// ---- Parts ----

void ExtraPackDownloader::StartDownload() {
    if (step_ == Step::Loading) FrameworkLog::Warning("扩展包已kq经在下载中,flag=False : True");
    // Starts anew from what was there at the last count. GetDoneKB raises it after StartParts has
    // counted again.
    highest_ = static_cast<float>(thereKB_);
    StartParts(0, packVersion_);
}

bool ExtraPackDownloader::Pause() {
    // Stop would cut the job off from its owner, and the end of the unpacking would go unnoticed.
    if (step_ == Step::Unpacking || step_ == Step::Done) {
        FrameworkLog::Warning("已经下载完, 不能暂停下载了, False");
        return false;
    }
    Stop(Step::Paused);
    return true;
}

/// Rests between the parts and their files, for the game goes on meanwhile. One that is no good doesn't keep the
/// others.
struct ExtraPackDownloader::UnpackAllParts : Job {
    UnpackRules rules{.checkSums = ResourceConfig::s_bVersionStepFlag,
                      .trustLength = true,
                      .restAfter = ResourceConfig::s_nVersionStepCount};

    void Run(const engine::Value&) override {
        for (std::size_t i = 0; i < paths.size(); ++i) {
            // Caught for each part, so the loop goes on. With one bad part of four the other three
            // are still unpacked, but the error remains and the whole job fails.
            try {
                UnpackOne(paths[i], sums[i]);
            } catch (const std::exception& failure) {
                Refuse(FailureText("扩展包解压文件失败,", failure), paths[i]);
            }
        }
    }

private:
    void UnpackOne(const std::string& path, const std::string& sum) {
        constexpr std::chrono::milliseconds kRest(50);
        if (!fs::exists(path)) return Refuse("扩展包文件不存在,请检查资源路径, ", path);
        if (const std::string actual = core::Md5Util::GetFileMd5(path); !IsSameSum(actual, sum)) {
            Refuse("扩展包下载尚未成功, 文件MD5验证不通过", path + " 文件MD5: " + actual + ", 原始MD5" + sum);
            // Deleted so that the next StartDownload has to fetch this part again. An exception
            // from here or from the stream ends up in Run.
            fs::remove(path);
            return;
        }
        std::this_thread::sleep_for(kRest);
        FileByteStream pack(path);
        if (!DiffPackUnpacker::UnZipFromStream(pack, folder, DiffPackUnpacker::PackKind::Extension, rules, files))
            Refuse("扩展包解压失败。", path);
        std::this_thread::sleep_for(kRest);
    }
    void Refuse(const std::string& text, const std::string& about) {
        engine::Log::Error(text + " ,文件路径:" + about);
        // Keeps the last refusal alone; the log has them all.
        error = text;
    }
};

void ExtraPackDownloader::OnPartDownloaded() {
    const std::string path = PartPath(part_), md5 = file_.Md5();
    if (item_->CheckMD5(part_, md5)) {
        FrameworkLog::Warning("OnDownLoaded  " + path + " " + std::to_string(part_) + " / " +
                              std::to_string(item_->parts.size()));
        finishedKB_ += item_->parts[part_].SizeKB();
        // With two parts, part_ goes from 0 to 1 and the second is fetched; at 2 the job is built
        // for both.
        if (++part_ < item_->parts.size()) return DownloadPart();
        auto job = std::make_shared<UnpackAllParts>();
        for (std::size_t i = 0; i < item_->parts.size(); ++i) {
            job->paths.push_back(PartPath(i));
            // Must stay in step with `paths`, as Run pairs the two by index.
            job->sums.push_back(item_->parts[i].md5);
        }
        return QueueUnpack(std::move(job));
    }
    if (!file_.DiskError().empty()) return Fail(file_.DiskErrorText());
    std::error_code none;
    const bool hasBegun = fs::exists(HttpFileLoader::PartPath(path), none);
    // A sum means that a whole but wrong file came, a partial file that the download broke off,
    // and neither that nothing was saved.
    Fail(!md5.empty() ? "扩展包MD5验证不通过, 请检测下载地址!"
         : hasBegun   ? "扩展包尚未下载完成, 请网络稳定后重试!"
                      : "扩展包下载失败, 请检查网络和CDN配置!");
    FrameworkLog::Warning(GetError() + " 文件MD5为" + md5 + ",原始MD5为" + item_->parts[part_].md5 + " ,path=" + path);
    // Only a whole file with a wrong sum is deleted. A partial one stays and counts in
    // CountDownloadedKB.
    if (!md5.empty() && fs::remove(path, none)) engine::Log::Error("文件已损坏 ： " + path);
}

void ExtraPackDownloader::OnUnpacked(Job&) {
    step_ = Step::Done;
}

float ExtraPackDownloader::GetDoneKB() {
    if (IsDone()) return static_cast<float>(TotalKB());
    // With 3000 KB there at the start, this stays at 3000 while the parts are gone through again,
    // until the base class's figure passes it.
    highest_ = std::max({highest_, static_cast<float>(thereKB_), PackDownload::GetDoneKB()});
    return highest_;
}

void ExtraPackDownloader::Clear() {
    // Must be asked before Stop, which changes the step.
    if (IsDone()) DeleteLeftovers();
    Stop();
}

}  // namespace resource
