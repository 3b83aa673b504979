#pragma once

#include <string>
#include <vector>

#include "resource/packs/VersionHandlers.h"

namespace bridge {

/// The bridge's way to resource::ResUpdateManager, which says more. In a client without it nothing is ever new.
class EngineUpdates {
public:
    /// `names` are single resources to bring along.
    static void CheckResUpdate(resource::CheckResUpdateHandler onCheck, const std::vector<std::string>& names,
                               int serverVersion, bool force, resource::ResUpdateErrorHandler onError);
    static void StartResUpdate(resource::ResUpdateSuccessHandler onSuccess,
                               resource::ResUpdateProgressHandler onProgress, resource::ResUpdateErrorHandler onError);

    /// Looks at every file and fetches the bad ones.
    static void LiteCheck(resource::VersionTaskDoneHandler onDone, resource::VersionTaskProgressHandler onProgress,
                          resource::VersionTaskErrorHandler onError);

    /// Looks whether the extension pack is needed.
    static void DownloadResExtPack(int extensionVersion, resource::CheckExtraUpdateHandler onCheck, int serverVersion);
    static void StartExtraUpdate(resource::ResUpdateSuccessHandler onSuccess,
                                 resource::ResUpdateProgressHandler onProgress,
                                 resource::ResUpdateErrorHandler onError);
    /// False with the reason in `error`.
    static bool PauseExtraUpdate(std::string& error);
    static bool RestartExtraUpdate(std::string& error);

protected:
    EngineUpdates() = default;
    ~EngineUpdates() = default;
};

}  // namespace bridge
