#pragma once

#include <string>
#include <vector>

#include "resource/update/PackDownload.h"

namespace resource {

enum class UpdateBranchKind : int { eAll = 0, eUpdateA = 1, eUpdateB = 2, eBranch = 3 };

/// Brings one group of resources from the version on the device to the newest one, with packs of what has changed.
class DiffPackUpdater : public PackDownload {
public:
    DiffPackUpdater(std::string folder, UpdateBranchKind kind, const std::string& branch = {});

    /// The list's name ends with the number, unless that is 0. It is the version that the servers announce: for a
    /// newer one than the device has, a list without a good line is a failure. So is one of which nothing comes for
    /// as long as `patience`, unless that is 0.
    void CheckVersionList(int version, VersionCheckedHandler onChecked, int listNumber,
                          std::chrono::milliseconds patience = {});
    /// As the latest check has found, until Clear.
    bool NeedsUpdate() const { return needsUpdate_; }
    int m_nDestVersion = 0;

    void StartUpdate();
    /// Ends the update. What has been installed leaves no packs behind, nor files that it has replaced; packs of
    /// an update that isn't over stay.
    void Clear();
    /// Ends it and leaves all files alone.
    void Reset();

private:
    struct UnpackPart;
    struct Replaced {
        int id;
        std::string path;
    };
    void ReadList(const std::string& list) override;
    void OnPartDownloaded() override;
    void OnUnpacked(Job& job) override;
    void DeleteReplacedPacks();

    const bool isExtra_;
    const std::string listName_;
    int version_ = 0, announced_ = 0;
    bool needsUpdate_ = false, isChecked_ = false;
    std::vector<Replaced> replaced_;
};

}  // namespace resource
