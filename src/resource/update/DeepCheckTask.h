#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <vector>

#include "resource/packs/VersionHandlers.h"
#include "resource/update/TableLoad.h"
#include "resource/update/UpdateRun.h"

namespace resource {

class ResUpdateManager;

enum class DeepCheckStep : int {
    NONE = 0,
    DELETE_OLD_FILE = 1,
    UPDATE_DIFFA = 2,
    DOWNLOAD_B = 3,
    UPDATE_DIFFB = 4,
    eUpdateResinfo = 5,
    eWaitResinfo = 6,
    ERROR = 7,
    DONE = 8,
};

/// Brings everything anew: goes back to what the package brought, and updates from there.
///
/// Nothing is deleted before the content servers have answered. A client that is killed meanwhile finds itself at
/// the package's version, and its start updates it. Main thread only; a worker deletes.
class DeepCheckTask {
public:
    DeepCheckTask(ResUpdateManager& manager, UpdateRun& run) : manager_(manager), run_(run) {}
    ~DeepCheckTask();

    void Run(VersionTaskDoneHandler onDone, VersionTaskProgressHandler onProgress, VersionTaskErrorHandler onError);
    /// Each frame.
    void Tick();
    bool IsRunning() const { return step_ != DeepCheckStep::NONE; }

private:
    struct Deletion;
    void OnServersAnswered(bool, int, int);
    void OnOldFilesDeleted();
    void OnResInfoRead(const std::string& error);

    void OnCheckResUpdate(bool needUpdate, int version, int);
    void OnFirstPackUpdated();
    void OnProgress(int, float progress, int, float);
    void OnCheckError(const std::string& error);
    void OnFirstPackError(const std::string& error);

    void OnCheckExtraUpdate(bool needUpdate, int version, int totalKB, int);
    void OnExtraUpdated();
    void OnExtraProgress(int, float progress, int, float);
    void OnExtraError(const std::string& error);

    void Enter(DeepCheckStep step);
    void Fail(const std::string& what, const std::string& error);
    void End();

    ResUpdateManager& manager_;
    UpdateRun& run_;
    DeepCheckStep step_ = DeepCheckStep::NONE;
    float progress_ = 0;
    std::string errorMsg_;
    int newVersion_ = 0;
    bool hadExtraPack_ = false;
    std::shared_ptr<Deletion> deletion_;
    TableLoad tables_;
    VersionTaskDoneHandler onDone_;
    VersionTaskProgressHandler onProgress_;
    VersionTaskErrorHandler onError_;
};

}  // namespace resource
