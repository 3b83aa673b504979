#pragma once

#include <memory>
#include <string>

#include "core/objects/TrackedObject.h"
#include "resource/packs/FileDownload.h"
#include "resource/packs/VersionHandlers.h"

namespace resource {

class ResInfoTable;

/// Looks at the files of all resources, and fetches those again that are bad or gone. A bad file stays until there
/// is a better one.
///
/// It leaves alone what the package still holds in packs, what comes with an extension pack that isn't there, and
/// resources that were updated by themselves. It ends with an error where the disk takes no files, and where no server
/// answers. The owner calls Update each frame. Main thread only.
class LiteCheck : public core::TrackedObject {
public:
    enum class CheckState : int { NONE = 0, RESCHECK = 1, RESDOWN = 2, ERROR = 3, END = 4 };

    ~LiteCheck() override;

    /// Compares sums, not only sizes, which takes much longer.
    bool m_checkMd5 = false;

    /// The progress handler gets the numbers of CheckState.
    void StartCheck(const ResInfoTable& table, VersionTaskDoneHandler onDone, VersionTaskProgressHandler onProgress,
                    VersionTaskErrorHandler onError);
    /// Fetches what the last check found, without a new one.
    void StartRepair();
    void Update();
    CheckState GetState() const { return state_; }
    bool IsRunning() const { return state_ != CheckState::NONE && state_ != CheckState::ERROR; }

private:
    struct Walk;
    void OnCheckDone(Walk& walk);
    void RepairNext();
    void OnRepairDownloaded();

    CheckState state_ = CheckState::NONE;
    std::shared_ptr<Walk> walk_;
    std::size_t repairIndex_ = 0;  ///< of the bad files
    FileDownload download_;
    VersionTaskDoneHandler onDone_;
    VersionTaskProgressHandler onProgress_;
    VersionTaskErrorHandler onError_;
};

}  // namespace resource
