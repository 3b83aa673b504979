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
    bool NeedUpdate() const { return m_totalBytes > 0; }
    int GetTotalKB() const { return static_cast<int>(m_totalBytes / 1024); }
    /// Of the table of resources.
    int GetResInfoVersion() const { return m_resInfoVersion; }
    const std::map<int, int>& GetResVersions() const { return m_resVersions; }

    void StartUpdate();
    void Retry() { download_.Retry(); }
    bool IsDone() const { return m_isDone; }
    bool HasError() const { return m_hasError; }
    const std::string& GetError() const { return m_errorText; }
    int GetDoneKB() const;
    /// KB a second since the start.
    float GetSpeed() const;

    /// The versions stay, to be recorded.
    void Clear();
    void Destroy() override { Clear(); }

private:
    void DownloadRes();
    void OnResDownloaded();

    std::vector<ResInfoPtr> m_resList;
    std::map<int, int> m_resVersions;
    std::int64_t m_totalBytes = 0;
    int m_doneKB = 0;
    std::size_t m_index = 0;
    int m_resInfoVersion = 0;
    double m_startTime = 0;
    std::string m_curRelPath, m_curLocalPath;
    FileDownload download_;
    bool m_isDone = false, m_hasError = false;
    std::string m_errorText;
};

}  // namespace resource
