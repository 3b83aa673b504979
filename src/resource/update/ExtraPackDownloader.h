#pragma once

#include <string>

#include "resource/update/PackDownload.h"

namespace resource {

/// Brings the extension pack: the resources that the package leaves out. Its parts are unpacked once all are there.
class ExtraPackDownloader : public PackDownload {
public:
    explicit ExtraPackDownloader(std::string folder) : PackDownload(std::move(folder), "diff_b_") {}

    /// Gives up after as long a silence as `patience`, unless that is 0.
    void CheckPackVersionList(VersionCheckedHandler onChecked, int packVersion,
                              std::chrono::milliseconds patience = {});
    using PackDownload::CountDownloadedKB;

    /// From the first part on; those that are there aren't fetched again.
    void StartDownload();
    /// False once all parts are there. StartDownload goes on.
    bool Pause();
    /// Never less than before, nor less than what was there at the check.
    float GetDoneKB() override;

    /// Ends the download. Parts that were installed are deleted.
    void Clear();
    /// For a pack that is installed: what a killed client couldn't delete any more.
    void DeleteLeftovers() const { DeletePacks(true, false); }

private:
    struct UnpackAllParts;
    void ReadList(const std::string& list) override;
    void OnPartDownloaded() override;
    void OnUnpacked(Job& job) override;

    int packVersion_ = 0;
    float highest_ = 0;
};

}  // namespace resource
