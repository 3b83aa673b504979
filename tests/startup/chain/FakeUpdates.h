#pragma once

#include <functional>
#include <string>
#include <utility>

#include <gtest/gtest.h>

#include "resource/questions/UnpackManager.h"
#include "resource/update/ResUpdateManager.h"

namespace startup {

/// Updates that come at once. They answer while they live.
class FakeUpdates : public resource::ResUpdateManager {
public:
    int sizeKB = 0, extraSizeKB = 0, downloadedKB = 0;
    std::string checks;  ///< the versions that were asked for
    std::string error;   ///< how the next updates and repairs end; empty for well
    std::function<void(const resource::ResUpdateProgressHandler&)> tellProgress = [](auto&) {};

    void CheckResUpdate(resource::CheckResUpdateHandler onCheck, const std::vector<std::string>&, int version,
                        bool force, resource::ResUpdateErrorHandler) override {
        checks += std::to_string(version) + (force ? " all " : " new ");
        onCheck(sizeKB > 0, version, sizeKB);
    }
    void StartResUpdate(resource::ResUpdateSuccessHandler onSuccess, resource::ResUpdateProgressHandler onProgress,
                        resource::ResUpdateErrorHandler onError) override {
        tellProgress(onProgress);
        error.empty() ? onSuccess() : onError(error);
    }
    void LiteCheck(resource::VersionTaskDoneHandler onDone, resource::VersionTaskProgressHandler,
                   resource::VersionTaskErrorHandler onError) override {
        EXPECT_TRUE(resource::UnpackManager::NeedsRepair()) << "the program may be killed now";
        checks += "files ";
        error.empty() ? onDone() : onError(error);
    }
    void CheckExtraUpdate(int version, resource::CheckExtraUpdateHandler onCheck, int) override {
        onCheck(extraSizeKB > 0, version, extraSizeKB, downloadedKB);
    }
    void StartExtraUpdate(resource::ResUpdateSuccessHandler onSuccess, resource::ResUpdateProgressHandler onProgress,
                          resource::ResUpdateErrorHandler onError) override {
        StartResUpdate(std::move(onSuccess), std::move(onProgress), std::move(onError));
    }
};

}  // namespace startup
