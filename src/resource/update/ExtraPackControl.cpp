/*
 * Leads the extension pack from the check through download, pause and restart to the call of
 * onPackDone_. The check may wait for two lists, the pack's and the updater's, and answers once
 * neither is being checked. From then on run_.state decides what a call may do, and Update, called
 * each frame, turns the downloader's state into progress, failure or completion. run_ and updater_
 * belong to others and must outlive this object.
 */
#include "resource/update/ExtraPackControl.h"

#include <utility>

#include "core/config/GameConfig.h"
#include "core/log/FrameworkLog.h"
#include "engine/log/Log.h"
#include "resource/items/ResourceConfig.h"

namespace resource {

using core::FrameworkLog;
using core::GameConfig;

void ExtraPackControl::CheckExtraUpdate(int extensionVersion, CheckExtraUpdateHandler onCheck, int serverVersion) {
    if (GameConfig::s_bExtraPackDownloaded) {
        FrameworkLog::Warning("已下载过kq资源扩展包");
        pack_.DeleteLeftovers();
        return onCheck(false, extensionVersion, 0, 0);
    }
    if (!ResourceConfig::s_bHasExtraPack) FrameworkLog::Warning("引擎没有资源kq扩展包信息");
    onCheck_ = std::move(onCheck);
    run_.state = ResUpdateState::eReadyExtra;
    run_.doneKB = 0;
    extraVersion_ = extensionVersion;
    // Without this, an update found by an earlier check would still count in Version and the total
    // when the versions are equal and no new list is asked for.
    updater_.Reset();
    const VersionCheckedHandler onList(this, &ExtraPackControl::FinishExtraCheck);
    // The start waits for it. StartExtraUpdate asks for a missing list again.
    pack_.CheckPackVersionList(onList, extensionVersion, FileDownload::Patience);
    if (extensionVersion != serverVersion)
        updater_.CheckVersionList(extensionVersion, onList, serverVersion, FileDownload::Patience);
}

void ExtraPackControl::FinishExtraCheck(bool) {
    // Both lists end here, and the first to end returns while the other is still being checked.
    // The flag is ignored: the check answers even if a list has failed.
    if (pack_.IsChecking() || updater_.IsChecking()) return;
    run_.totalKB = pack_.TotalKB() + (updater_.NeedsUpdate() ? updater_.TotalKB() : 0);
    if (!onCheck_) FrameworkLog::Log("m_onCheckEtraUpdate is null");
    const int version = Version(), downloadedKB = pack_.CountDownloadedKB();
    // The handler is taken out before it runs, so a new check that it starts can store its own.
    std::exchange(onCheck_, {})(true, version, run_.totalKB, downloadedKB);
    run_.events.m_onCheckExtraUpdate.Tell("a check of the extension", true, version, run_.totalKB, downloadedKB);
}

void ExtraPackControl::StartExtraUpdate(ResUpdateSuccessHandler onSuccess, ResUpdateProgressHandler onProgress,
                                        ResUpdateErrorHandler onError) {
    FrameworkLog::Log("StartExtraUpdate");
    // Refused before run_.Listen, so the error goes to this caller's handler and the listeners in
    // run_ stay as they were.
    if (extraVersion_ == 0) {
        const char* refusal = "jinhua模kq块传入的扩展包版本号是0,请检查jinhua参数和kq配置是否正确";
        engine::Log::Error(refusal);
        return onError(refusal);
    }
    if (!ResourceConfig::s_bHasExtraPack) FrameworkLog::Warning("引擎没kq有资源扩展包kq的信息");
    run_.Listen(std::move(onSuccess), std::move(onProgress), std::move(onError));
    run_.doneKB = 0;
    ResourceConfig::s_bExtraPackFinished = false;
    Download();
}

// Shared by the start and the restart. The state is set first, because Update reports nothing of
// the pack in other states.
void ExtraPackControl::Download() {
    run_.state = ResUpdateState::eDownloadExtra;
    // The check may have failed on the list, long ago.
    if (pack_.Item()) return pack_.StartDownload();
    pack_.CheckPackVersionList({this, &ExtraPackControl::OnMissingList}, extraVersion_);
}

void ExtraPackControl::OnMissingList(bool failed) {
    if (failed) return run_.Fail("weibao的version_list下载失败，请检查cdn配置");
    // The size is known only now, so it joins the total late. Later restarts find the item and
    // don't come through here again.
    run_.totalKB += pack_.TotalKB();
    pack_.StartDownload();
}

bool ExtraPackControl::PauseExtraUpdate(std::string& error) {
    FrameworkLog::Log("PauseExtraUpdate");
    if (run_.state != ResUpdateState::eDownloadExtra)
        error = "暂停失败,资源扩展包不在下载中, state=" + std::string(ResUpdateStateName(run_.state));
    else if (!pack_.Pause())
        error = "暂停失败,资源扩展包可能已经下载完毕!";
    else
        error.clear();
    if (!error.empty()) {
        engine::Log::Error(error);
        return false;
    }
    run_.state = ResUpdateState::ePauseExtra;
    return true;
}

bool ExtraPackControl::RestartExtraUpdate(std::string& error) {
    FrameworkLog::Log("RestartExtraUpdate");
    error.clear();
    if (run_.state != ResUpdateState::ePauseExtra) {
        error = "恢复下载失败,资源扩展包不在暂停下载中, state=" + std::string(ResUpdateStateName(run_.state));
        return false;
    }
    Download();
    return true;
}

void ExtraPackControl::Update() {
    // Runs in each state, as both a list and a part may be waiting for their turn.
    pack_.Retry();
    if (run_.state == ResUpdateState::eReadyExtra) return updater_.Retry();
    if (run_.state != ResUpdateState::eDownloadExtra) return;
    // An error goes before completion, and both return, so no progress is reported after the end.
    if (pack_.HasError()) return run_.Fail(pack_.GetError());
    if (pack_.IsDone()) return onPackDone_();
    const float done = static_cast<float>(run_.doneKB) + pack_.GetDoneKB();
    run_.ReportDownload(pack_.IsUnpacking(), run_.Ratio(done), pack_.GetSpeed());
}

}  // namespace resource
