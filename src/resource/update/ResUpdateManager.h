#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/objects/Service.h"
#include "resource/packs/VersionHandlers.h"
#include "resource/update/UpdateRun.h"

namespace core {
class PreloadTask;
}

namespace resource {

class DeepCheckTask;
class DiffPackUpdater;
class ExtraPackControl;
class LiteCheck;
class ResInfoReload;
class ResInfoTable;
class SingleResUpdateTask;

/// Brings the resources on the device up to date, and repairs them.
///
///     updates->CheckResUpdate(onChecked, {}, StartConfig::resVersion, false, onError);
///     updates->StartResUpdate(onSuccess, onProgress, onError);    // once the check has found something
///
/// Answers come in later frames, well or not exactly once. Whatever ends the client meanwhile, the next check
/// goes on with what has come. Main thread only.
class ResUpdateManager : public core::Service<ResUpdateManager> {
    ENGINE_TYPE(ResUpdateManager);

public:
    ResUpdateManager();
    ~ResUpdateManager() override;

    ResUpdateState State() const { return run_.state; }
    void SetState(ResUpdateState state) { run_.state = state; }
    UpdateEvents& Events() { return run_.events; }

    // ---- Updates ----

    /// Asks the content servers what is newer than the resources on the device. `names` are single resources to
    /// bring along, such as "2_3004": id and version. `force` looks for everything since version 0.
    virtual void CheckResUpdate(CheckResUpdateHandler onCheck, const std::vector<std::string>& names, int serverVersion,
                                bool force, ResUpdateErrorHandler onError);
    virtual void StartResUpdate(ResUpdateSuccessHandler onSuccess, ResUpdateProgressHandler onProgress,
                                ResUpdateErrorHandler onError);

    // ---- The extension pack: what the package leaves out ----

    virtual void CheckExtraUpdate(int extensionVersion, CheckExtraUpdateHandler onCheck, int serverVersion);
    virtual void StartExtraUpdate(ResUpdateSuccessHandler onSuccess, ResUpdateProgressHandler onProgress,
                                  ResUpdateErrorHandler onError);
    /// False with the reason in `error`.
    bool PauseExtraUpdate(std::string& error);
    bool RestartExtraUpdate(std::string& error);

    // ---- Repairs: not while there is an update to do ----

    /// Looks at every file and fetches the bad ones.
    virtual void LiteCheck(VersionTaskDoneHandler onDone, VersionTaskProgressHandler onProgress,
                           VersionTaskErrorHandler onError);
    /// Fetches everything again. Progress tells the numbers of DeepCheckStep.
    void DeepCheck(VersionTaskDoneHandler onDone, VersionTaskProgressHandler onProgress,
                   VersionTaskErrorHandler onError);

    // ---- What an update loads again ----

    /// A resource that stays loaded, so that it has to be read again where the update has brought a new file.
    void AddReloadResource(int id);
    /// Told with OnResInfoUpdated; the update ends when all of them are done.
    virtual void AddPreloadProcess(std::shared_ptr<core::PreloadTask> task);

    // ---- The record of installed versions ----

    /// Takes it over into GameConfig, and gives the version of the resources.
    int LoadVersionRecord();
    /// Throws where it can't be written.
    void SaveVersionRecord();

    /// The table of resources in use, and its version. None and 0 before it is loaded.
    static std::shared_ptr<ResInfoTable> Table();
    static int TableVersion();

    /// The engine doesn't support it, and says so.
    void CheckJiZai(const FeatureCheckHandler& onCheck);

    bool IsAutoUpdate(bool force) const override;
    void InitSingleton() override;
    void UnInitSingleton() override;
    void UpdateForCreate(float time, float deltaTime) override;

private:
    void OnListLoaded(const char* name, const std::string& failure, bool failed);
    void FinishCheck();
    bool IsChecking() const;
    bool HasUpdate() const;
    void NextStep();
    void UpdateSingle();
    void UpdatePacks();
    void OnPacksUpdated();
    void OnExtraPackDone();
    void RecordExtension(int version, bool isThere);
    void OnTablesInstalled(int version);
    void EndUpdate();
    bool CanRepair(const VersionTaskErrorHandler& onError, const char* refusal) const;

    UpdateRun run_;
    std::unique_ptr<SingleResUpdateTask> single_;
    std::unique_ptr<DiffPackUpdater> main_, extra_, branch_;  ///< no branch in most games
    DiffPackUpdater* running_ = nullptr;
    std::unique_ptr<ExtraPackControl> extraPack_;
    std::unique_ptr<ResInfoReload> reload_;
    std::unique_ptr<resource::LiteCheck> liteCheck_;
    std::unique_ptr<DeepCheckTask> deepCheck_;

    int targetVersion_ = 0;
    std::string listError_;  ///< of the check; empty when all lists have come
    CheckResUpdateHandler onCheck_;
    ResUpdateErrorHandler onCheckError_;
};

}  // namespace resource
