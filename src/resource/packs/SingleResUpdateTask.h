#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "core/objects/TrackedObject.h"
#include "resource/items/ResInfo.h"
#include "resource/packs/FileDownload.h"

namespace resource {

/// Brings single resources to a version of their own, without an update of everything.
///
/// The owner calls Retry each frame until it is done or has failed, and then records GetResVersions. Main thread
/// only.
class SingleResUpdateTask : public core::TrackedObject {
public:
    /// Each text is an id and a version, such as "2_3004". One that is something else is an error and ends the
    /// list; an unknown id is left out.
    void Init(const std::vector<std::string>& args);
    bool NeedUpdate() const { return totalBytes_ > 0; }
    int GetTotalKB() const { return static_cast<int>(totalBytes_ / 1024); }
    /// Of the table of resources.
    int GetResInfoVersion() const { return resInfoVersion_; }
    const std::map<int, int>& GetResVersions() const { return resVersions_; }

    void StartUpdate();
    void Retry() { download_.Retry(); }
    bool IsDone() const { return isDone_; }
    bool HasError() const { return hasError_; }
    const std::string& GetError() const { return errorText_; }
    int GetDoneKB() const;
    /// KB a second since the start.
    float GetSpeed() const;

    /// The versions stay, to be recorded.
    void Clear();
    void Destroy() override { Clear(); }

private:
    void DownloadRes();
    void OnResDownloaded();

    std::vector<ResInfoPtr> resources_;
    std::map<int, int> resVersions_;
    std::int64_t totalBytes_ = 0;
    int doneKB_ = 0;
    std::size_t index_ = 0;
    int resInfoVersion_ = 0;
    double startTime_ = 0;
    std::string curRelPath_, curLocalPath_;
    FileDownload download_;
    bool isDone_ = false, hasError_ = false;
    std::string errorText_;
};

}  // namespace resource
