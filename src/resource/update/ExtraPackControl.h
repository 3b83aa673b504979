#pragma once

#include <string>

#include "resource/update/DiffPackUpdater.h"
#include "resource/update/ExtraPackDownloader.h"
#include "resource/update/UpdateRun.h"

namespace resource {

/// Everything about the extension pack: whether it is needed, its download, pauses, and what is recorded of it.
/// The manager owns it and says what the functions mean.
class ExtraPackControl {
public:
    /// `updater` brings what is newer than the pack itself.
    ExtraPackControl(UpdateRun& run, DiffPackUpdater& updater, std::string folder, engine::Delegate<void()> onPackDone)
        : run_(run), updater_(updater), pack_(std::move(folder)), onPackDone_(std::move(onPackDone)) {}

    void CheckExtraUpdate(int extensionVersion, CheckExtraUpdateHandler onCheck, int serverVersion);
    void StartExtraUpdate(ResUpdateSuccessHandler onSuccess, ResUpdateProgressHandler onProgress,
                          ResUpdateErrorHandler onError);
    bool PauseExtraUpdate(std::string& error);
    bool RestartExtraUpdate(std::string& error);
    /// Each frame, in the states of the extension pack.
    void Update();

    /// The version on the device once all is done.
    int Version() const { return updater_.NeedsUpdate() ? updater_.m_nDestVersion : extraVersion_; }
    ExtraPackDownloader& Pack() { return pack_; }

private:
    void FinishExtraCheck(bool);
    void Download();
    void OnMissingList(bool failed);

    UpdateRun& run_;
    DiffPackUpdater& updater_;
    ExtraPackDownloader pack_;
    engine::Delegate<void()> onPackDone_;
    CheckExtraUpdateHandler onCheck_;
    int extraVersion_ = 0;
};

}  // namespace resource
