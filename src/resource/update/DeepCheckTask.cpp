/*
 * Runs a repair as a chain of callbacks, each of which starts the next stage. Once the servers
 * answer, a worker deletes the downloaded files; then the versions are reset, the packaged
 * resource table is read, and the first pack and, where there is one, the extension pack are
 * updated. Callbacks only change step_ and progress_. Tick passes these to the caller's handlers,
 * so the caller hears of progress, errors and the end from Tick alone.
 */
#include "resource/update/DeepCheckTask.h"

#include <algorithm>
#include <filesystem>
#include <utility>

#include "client/config/BuildConfig.h"
#include "client/config/StartConfig.h"
#include "core/config/GameConfig.h"
#include "core/log/FrameworkLog.h"
#include "core/parallel/ThreadPool.h"
#include "engine/objects/Guard.h"
#include "engine/strings/Convert.h"
#include "resource/items/ResTables.h"
#include "resource/items/ResourceConfig.h"
#include "resource/packs/PackService.h"
#include "resource/packs/ResourceFiles.h"
#include "resource/update/ResUpdateManager.h"

namespace resource {

using client::BuildConfig;
using client::StartConfig;
using core::FrameworkLog;
using core::GameConfig;

/// The record of versions goes first: without it the next start doesn't count on any of the files.
struct DeepCheckTask::Deletion {
    DeepCheckTask* owner;  ///< null when it is gone
    std::vector<std::string> paths;
    std::atomic<std::size_t> done = 0;

    void Run(const engine::Value&) {
        for (const std::string& path : paths) {
            // With an error code exists doesn't throw, and a path that can't be examined counts as
            // absent.
            if (std::error_code none; std::filesystem::exists(path, none))
                DeleteFileFirmly(path, "DeepCheck 删除旧文件");
            // Absent files count as well, so that done reaches the number of paths.
            ++done;
        }
    }
    void End(int) {
        if (owner) owner->OnOldFilesDeleted();
    }
};

DeepCheckTask::~DeepCheckTask() {
    // The queued work shares ownership of the Deletion and may outlive the task. Without an owner
    // its End does nothing.
    if (deletion_) deletion_->owner = nullptr;
}

void DeepCheckTask::Enter(DeepCheckStep step) {
    step_ = step;
    progress_ = 0;
}

void DeepCheckTask::Fail(const std::string& what, const std::string& error) {
    // Only noted here; the next Tick ends the run and calls onError_.
    errorMsg_ = what + "， " + error;
    step_ = DeepCheckStep::ERROR;
}

void DeepCheckTask::Run(VersionTaskDoneHandler onDone, VersionTaskProgressHandler onProgress,
                        VersionTaskErrorHandler onError) {
    onDone_ = std::move(onDone);
    onProgress_ = std::move(onProgress);
    onError_ = std::move(onError);
    // Set before the servers answer. Until deletion_ exists, Tick reports this step with progress
    // 0.
    Enter(DeepCheckStep::DELETE_OLD_FILE);
    manager_.CheckResUpdate({this, &DeepCheckTask::OnServersAnswered}, {}, StartConfig::resVersion, true,
                            {this, &DeepCheckTask::OnCheckError});
}

// ---- Back to the package ----

void DeepCheckTask::OnServersAnswered(bool, int, int) {
    // The answer's values don't matter, only that one came. A failed check goes to OnCheckError
    // instead, with the files untouched.
    deletion_ = std::make_shared<Deletion>(this);
    // This entry also means that paths is never empty, which the division in Tick needs.
    deletion_->paths.push_back(ResInfo::VersionRecordPath());
    for (const auto& [id, info] : manager_.Table()->GetRecords())
        if (StaysInFolder(*info)) deletion_->paths.push_back(info->GetPackFilePath());
    core::ThreadPoolManager::Instance->QueueWork({deletion_, &Deletion::Run}, {deletion_, &Deletion::End},
                                                 core::eWorkerIO);
}

void DeepCheckTask::OnOldFilesDeleted() {
    deletion_ = nullptr;
    // The flag is cleared but its old value kept, because OnFirstPackUpdated needs it to decide
    // whether the extension pack has to be brought back.
    hadExtraPack_ = std::exchange(GameConfig::s_bExtraPackDownloaded, false);
    GameConfig::s_nResVersion = GameConfig::s_nExtraPackVersion = 0;
    GameConfig::s_dicSingleResVersion.reset();
    if (auto* packs = dynamic_cast<PackService*>(UnpackManager::Instance)) packs->ForgetUnpacked();
    // Entered before Start, so that a callback that came at once wouldn't have its step
    // overwritten.
    Enter(DeepCheckStep::eWaitResinfo);
    ResInfo packaged("resinfo", "bytes/", 0, ResType::eResInfo, 0, 1);
    tables_.Start(packaged.GetFullUrl(), {this, &DeepCheckTask::OnResInfoRead});
}

void DeepCheckTask::OnResInfoRead(const std::string& error) {
    if (!error.empty()) return Fail("更新首包失败", error);
    // The version now comes from the table just read, and has to be set before the check for
    // updates.
    GameConfig::s_nResVersion = manager_.TableVersion();
    Enter(DeepCheckStep::UPDATE_DIFFA);
    manager_.CheckResUpdate({this, &DeepCheckTask::OnCheckResUpdate}, {}, StartConfig::resVersion, false,
                            {this, &DeepCheckTask::OnCheckError});
}

// ---- The first pack ----

void DeepCheckTask::OnCheckError(const std::string& error) {
    Fail("检查资源更新失败", error);
}

void DeepCheckTask::OnCheckResUpdate(bool needUpdate, int version, int) {
    newVersion_ = version;
    // Having nothing to update isn't the end: the extension pack still has its turn.
    if (!needUpdate) return OnFirstPackUpdated();
    manager_.StartResUpdate({this, &DeepCheckTask::OnFirstPackUpdated}, {this, &DeepCheckTask::OnProgress},
                            {this, &DeepCheckTask::OnFirstPackError});
}

void DeepCheckTask::OnProgress(int, float progress, int, float) {
    progress_ = progress;
}

void DeepCheckTask::OnFirstPackError(const std::string& error) {
    Fail("更新首包失败", error);
}

void DeepCheckTask::OnFirstPackUpdated() {
    engine::Guard("csv version", [&] {
        if (BuildConfig::csv() < StartConfig::csvVersion) BuildConfig::CacheNewCSVViersion(StartConfig::csvVersion);
    });
    // If the check gave 0 and the start configuration says 120, 120 is stored.
    BuildConfig::CacheNewResVersion(std::max(newVersion_, StartConfig::resVersion));  // a release may bring nothing
    FrameworkLog::Log("DeepCheck 更新首kq包完成，开始检查是否需kq要下载或kq更新weibao");
    Enter(DeepCheckStep::DOWNLOAD_B);
    // Skipped only if no extension pack is configured and none had been downloaded before the
    // reset.
    if (!ResourceConfig::s_bHasExtraPack && !hadExtraPack_) return OnExtraUpdated();
    // A version that isn't a number counts as 0.
    manager_.CheckExtraUpdate(engine::ParseNumber<int>(BuildConfig::oriResVersion).value_or(0),
                              {this, &DeepCheckTask::OnCheckExtraUpdate}, StartConfig::resVersion);
}

// ---- The extension pack ----

void DeepCheckTask::OnCheckExtraUpdate(bool needUpdate, int version, int totalKB, int) {
    FrameworkLog::Log(std::string("检测weibao信息返回：") + (needUpdate ? "True" : "False") + " _ " +
                      std::to_string(version) + " _ " + std::to_string(totalKB));
    if (!needUpdate) return OnExtraUpdated();
    manager_.StartExtraUpdate({this, &DeepCheckTask::OnExtraUpdated}, {this, &DeepCheckTask::OnExtraProgress},
                              {this, &DeepCheckTask::OnExtraError});
}

void DeepCheckTask::OnExtraProgress(int, float progress, int, float) {
    // The stage changes during the same update, once the pack is marked finished. The test of
    // step_ lets Enter run just once.
    if (ResourceConfig::s_bExtraPackFinished && step_ != DeepCheckStep::UPDATE_DIFFB)
        Enter(DeepCheckStep::UPDATE_DIFFB);
    progress_ = progress;
}

void DeepCheckTask::OnExtraUpdated() {
    progress_ = 1;
    step_ = DeepCheckStep::DONE;
}

void DeepCheckTask::OnExtraError(const std::string& error) {
    Fail("更新扩展包失败", error);
}

/// A check that found nothing to do mustn't keep the next repair from starting.
void DeepCheckTask::End() {
    step_ = DeepCheckStep::NONE;
    if (run_.state == ResUpdateState::eReadyUpdate || run_.state == ResUpdateState::eReadyExtra)
        run_.state = ResUpdateState::eDone;
}

void DeepCheckTask::Tick() {
    switch (step_) {
        case DeepCheckStep::NONE:
            return;
        case DeepCheckStep::eWaitResinfo:
            // Waiting reports no progress. Once Retry returns true, the new step falls to the
            // default case, which does.
            if (tables_.Retry()) step_ = DeepCheckStep::eUpdateResinfo;
            return;
        case DeepCheckStep::ERROR:
            // End comes before the handler, here and below, so that IsRunning is already false and
            // the handler can start another run.
            End();
            return onError_(errorMsg_);
        case DeepCheckStep::DONE:
            End();
            return onDone_();
        default:
            if (deletion_)
                progress_ = static_cast<float>(deletion_->done) / static_cast<float>(deletion_->paths.size());
            // The handler gets the step as a number, so the values of DeepCheckStep matter outside
            // this class.
            return onProgress_(static_cast<int>(step_), progress_, 0, 0);
    }
}

}  // namespace resource
