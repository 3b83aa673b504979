#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "resource/update/TableLoad.h"
#include "resource/update/UpdateRun.h"

namespace core {
class PreloadTask;
}

namespace resource {

/// The end of an update: reads the new tables, and again what was loaded by the old ones.
class ResInfoReload {
public:
    explicit ResInfoReload(UpdateRun& run) : run_(run) {}

    std::set<int> resources;  ///< that stay loaded
    std::vector<std::shared_ptr<core::PreloadTask>> processes;
    /// Called once the tables of the version are in use. It records the version, and throws where it can't.
    engine::Delegate<void(int version)> onInstalled;

    void Begin(int version);
    /// Each frame, in the states of this phase.
    void Update();

private:
    void OnTablesRead(const std::string& error);
    void ReloadNext();
    void UpdateProcesses();

    UpdateRun& run_;
    TableLoad tables_;
    int version_ = 0;
    std::vector<int> pending_;  ///< resources to read again, one in each frame
    bool areTablesIn_ = false;
    float progress_ = 0, progressBefore_ = 0;
};

}  // namespace resource
