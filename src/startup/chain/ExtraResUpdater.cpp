/*
 * Finds out at the start whether an extra pack of resources is still needed, and downloads it
 * later on request. ExtPackCheckStep puts the answer into the fields of ExtraResUpdater, where
 * isDone reads it. StartExtraUpdate keeps two callback ids and hands its handlers to the engine's
 * updater; progress goes directly to the scripts, while success and failure are queued under those
 * ids.
 */
#include "startup/chain/ExtraResUpdater.h"

#include "bridge/engine/EngineUpdates.h"
#include "client/config/BuildConfig.h"
#include "client/config/StartConfig.h"
#include "client/global/GameParts.h"
#include "client/log/CLog.h"
#include "engine/strings/Convert.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/calls/LuaCallbackQueue.h"

namespace startup {

using client::BuildConfig;
using client::CLog;
using client::StartConfig;
using script::LuaCallbackQueue;

bool ExtraResUpdater::isDone() {
    // needExtraUpdate only matters in a split build without isMicroend; in others this is true
    // whatever the field says.
    return !BuildConfig::is_split_res || BuildConfig::isMicroend || !needExtraUpdate;
}

void ExtraResUpdater::StartExtraUpdate(int successId, int errorId) {
    // Both ids are stored before the update begins, since a handler may need them at once. A
    // second call replaces them.
    successCallbackId_ = successId;
    errorCallbackId_ = errorId;
    CLog::Info("StartExtraUpdate");
    bridge::EngineUpdates::StartExtraUpdate({this, &ExtraResUpdater::OnSuccess}, {this, &ExtraResUpdater::OnProgress},
                                            {this, &ExtraResUpdater::OnError});
}

void ExtraResUpdater::OnSuccess() {
    CLog::Info("OnResUpdateSuccessHandler");
    // Cleared before the callback is queued, so the need is gone by the time a script hears of the
    // success.
    ClearNeed();
    core::Ask<client::ElementChecks>().Forget();
    LuaCallbackQueue::AddCallback(successCallbackId_);
}

void ExtraResUpdater::OnProgress(int state, float progress, int total, float speed) {
    constexpr int kUnpacking = 1;
    constexpr float kAlmostDone = 0.989f;  // it never tells of the very end
    // In this state 0.99 becomes 1, so downloadedSize reaches the total; in other states the
    // progress is passed on as it came.
    if (state == kUnpacking && progress >= kAlmostDone) progress = 1;
    // Multiplied as double, because a float can't hold every whole number above 16777216.
    downloadedSize = engine::Saturate<int>(static_cast<double>(progress) * total);
    script::CsCallLuaMgr::ExtraPackageResUpdateProgressHandler(state, progress, total, speed);
}

void ExtraResUpdater::OnError(const std::string& message) {
    CLog::Error("OnResUpdateErrHander :" + message);
    LuaCallbackQueue::AddEventCallback(errorCallbackId_, message);
}

void ExtPackCheckStep::Start() {
    // Ends without touching the need, unlike the case below, which clears it.
    if (!BuildConfig::fuhua || StartConfig::InKaoShiTime()) return Finish();
    if (BuildConfig::isMicroend || BuildConfig::DoneB || !BuildConfig::is_split_res) {
        ExtraResUpdater::ClearNeed();
        return Finish();
    }
    SendClick(100);
    // The step stays open until the answer arrives; OnChecked then calls Finish.
    bridge::EngineUpdates::DownloadResExtPack(StartConfig::resVersion, On(&ExtPackCheckStep::OnChecked),
                                              StartConfig::resVersion);
}

void ExtPackCheckStep::OnChecked(bool isNeeded, int version, int size, int downloaded) {
    CLog::InfoU(std::string("检测weibao信息返回：") + (isNeeded ? "True" : "False") + " _ " + std::to_string(version) +
                " _ " + std::to_string(size));
    // All four fields are filled before Finish, so the steps that follow find them complete.
    ExtraResUpdater::needExtraUpdate = isNeeded;
    ExtraResUpdater::extraPackVersion = version;
    ExtraResUpdater::extraPackSize = size;
    ExtraResUpdater::downloadedSize = downloaded;
    SendClick(200);
    Finish();
}

}  // namespace startup
