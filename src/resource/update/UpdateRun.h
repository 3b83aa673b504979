#pragma once

#include <string>
#include <string_view>

#include "engine/objects/Listeners.h"
#include "resource/packs/VersionHandlers.h"

namespace resource {

/// How far the resource manager for updates has come.
enum class ResUpdateState : int {
    eNone = 0,
    eReadyUpdate = 1,         ///< a check runs, or has ended and its update may start
    eReadyExtra = 2,          ///< the same for the extension pack
    eDownloadJinHua = 3,      ///< single resources
    eDownloadDiffA = 4,       ///< the main resources
    eDownloadDiffB = 5,       ///< those of the extension pack
    eDownloadDiffBranch = 6,  ///< those of a branch of the game
    eDownloadExtra = 7,       ///< the extension pack itself
    ePauseExtra = 8,
    eParsing = 9,                ///< never entered
    eWaitResinfo = 10,           ///< the new tables can't be read yet
    eUpdateResinfo = 11,         ///< they are being read
    eUpdatePreloadProcess = 12,  ///< what depends on them is loaded again
    eUpdated = 13,               ///< success is told in the next frame
    eError = 14,                 ///< failure is told in the next frame
    eDone = 15,                  ///< repairs may start
};
std::string_view ResUpdateStateName(ResUpdateState state);

/// For those who didn't start the check or update. They hear of each, after whoever did.
struct UpdateEvents {
    engine::Listeners<bool, int, int> m_onCheckResUpdate;
    engine::Listeners<bool, int, int, int> m_onCheckExtraUpdate;
    engine::Listeners<const std::string&> m_onCheckError;
    engine::Listeners<> m_onResUpdateSuccess;
    engine::Listeners<const std::string&> m_onResUpdateError;
    engine::Listeners<int, float, int, float> m_onResUpdateProgress;
};

/// One update: its state, its size, and those who want to hear of it. What they throw is logged and changes
/// nothing. The manager and its helpers share it.
class UpdateRun {
public:
    ResUpdateState state = ResUpdateState::eNone;
    int doneKB = 0;  ///< of the steps that are over
    int totalKB = 0;
    UpdateEvents events;

    /// Takes the place of earlier listeners.
    void Listen(ResUpdateSuccessHandler onSuccess, ResUpdateProgressHandler onProgress, ResUpdateErrorHandler onError);
    /// Of the whole update, while a part of it is downloaded or unpacked.
    void ReportDownload(bool isUnpacking, float progress, float speed) const {
        Report(isUnpacking ? 1 : 0, progress, totalKB, speed);
    }
    /// Of the new tables, and of what depends on them.
    void ReportTables(float progress) const { Report(2, progress, 0, 0); }
    /// What so many KB are of the whole: below 1, which is for the end.
    float Ratio(float doneKB) const;

    void Fail(std::string error);
    /// In eUpdated and eError: tells the listeners, who may start the next update at once.
    void TellEnd();

private:
    void Report(int kind, float progress, int total, float speed) const;

    ResUpdateSuccessHandler onSuccess_;
    ResUpdateProgressHandler onProgress_;
    ResUpdateErrorHandler onError_;
    std::string error_;
};

}  // namespace resource
