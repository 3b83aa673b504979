/*
 * Holds the state of one update and passes its news on. Progress and the end go first to the
 * handlers given to Listen, then to the shared events. Fail only notes the error and the state;
 * the telling is left to TellEnd, which also lets go of the handlers.
 */
#include "resource/update/UpdateRun.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "core/log/FrameworkLog.h"
#include "engine/objects/Guard.h"

namespace resource {

constexpr const char* kListener = "a listener of the update";

std::string_view ResUpdateStateName(ResUpdateState state) {
    constexpr std::string_view kNames[] = {
        "eNone",          "eReadyUpdate",        "eReadyExtra",           "eDownloadJinHua", "eDownloadDiffA",
        "eDownloadDiffB", "eDownloadDiffBranch", "eDownloadExtra",        "ePauseExtra",     "eParsing",
        "eWaitResinfo",   "eUpdateResinfo",      "eUpdatePreloadProcess", "eUpdated",        "eError",
        "eDone"};
    // The state is the index, so a new state needs its name at the same place in the list.
    return kNames[static_cast<std::size_t>(state)];
}

void UpdateRun::Listen(ResUpdateSuccessHandler onSuccess, ResUpdateProgressHandler onProgress,
                       ResUpdateErrorHandler onError) {
    onSuccess_ = std::move(onSuccess);
    onProgress_ = std::move(onProgress);
    onError_ = std::move(onError);
}

void UpdateRun::Report(int kind, float progress, int total, float speed) const {
    engine::Guard(kListener, [&] { onProgress_(kind, progress, total, speed); });
    events.m_onResUpdateProgress.Tell(kListener, kind, progress, total, speed);
}

float UpdateRun::Ratio(float doneKB) const {
    constexpr float kMost = 0.99f;  // the rest comes when all is over
    // With a total of 200, 50 gives 0.25 and 200 gives 0.99. A total of 0 gives 0.99 too, instead
    // of a division by zero.
    return totalKB > 0 ? std::min(doneKB / static_cast<float>(totalKB), kMost) : kMost;
}

void UpdateRun::Fail(std::string error) {
    error_ = std::move(error);
    state = ResUpdateState::eError;
}

void UpdateRun::TellEnd() {
    const bool isGood = state == ResUpdateState::eUpdated;
    state = ResUpdateState::eDone;
    // The handlers and the error are moved out before anyone is called, so a listener that calls
    // Listen for the next update doesn't lose its new handlers here.
    const auto onSuccess = std::exchange(onSuccess_, {});
    const auto onError = std::exchange(onError_, {});
    onProgress_ = nullptr;
    if (isGood && !onSuccess) core::FrameworkLog::Warning("jinhua结束kq回调函数为空");
    const std::string error = std::exchange(error_, {});
    engine::Guard(kListener, [&] { isGood ? onSuccess() : onError(error); });
    isGood ? events.m_onResUpdateSuccess.Tell(kListener) : events.m_onResUpdateError.Tell(kListener, error);
}

}  // namespace resource
