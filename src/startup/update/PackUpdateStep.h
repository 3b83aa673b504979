#pragma once

#include <optional>

#include "core/stream/Bytes.h"
#include "startup/chain/InitStep.h"
#include "startup/update/PackRelease.h"

namespace startup {

/// A step that loads files from the content servers.
class DownloadStep : public InitStep {
protected:
    using InitStep::InitStep;

    /// Calls one of the two, with the loader free again. A failure is logged; isNetworkLost_ tells its sort.
    void Download(const std::string& url, int timeout, engine::Delegate<void(core::Bytes)> onLoaded,
                  engine::Delegate<void()> onFailed);
    /// The same for a file that decides what is installed. It has failed when no server has one with the
    /// publisher's signature; `badOnes` of them were asked already.
    void DownloadSigned(const std::string& url, int timeout, engine::Delegate<void(core::Bytes)> onLoaded,
                        engine::Delegate<void()> onFailed, std::size_t badOnes = 0);

    bool isNetworkLost_ = false;  ///< else the servers haven't the file, or one without a good signature

private:
    std::string loadedUrl_;  ///< of the last file that came, on the server that had it
};

/// Brings something packed up to the version that the servers announce: reads which packs lead there, and loads
/// the one from the installed version, or else the full one.
///
/// The player can try a failed download again. A pack that the list doesn't have, or that isn't what the list
/// says, counts as one when no server has a better one. The list is loaded anew each time.
class PackUpdateStep : public DownloadStep {
public:
    /// What the log is told, and which milestones are reported; 0 for none.
    struct Texts {
        const char *pack, *listLoaded, *listText, *packLoaded, *packSaved, *packNotSaved;
    };
    struct Milestones {
        int listFailed = 0, listLoaded = 0, pack = 0, packFailed = 0, packLoaded = 0;
    };

protected:
    PackUpdateStep(int stepId, std::vector<int> dependsOn, const Texts& texts, const Milestones& milestones)
        : DownloadStep(stepId, std::move(dependsOn)), texts_(texts), milestones_(milestones) {}
    static const Texts kScriptTexts;

    /// Once `release_` is set.
    void DownloadVersionList();
    virtual void OnVersionList() { DownloadPackage(); }
    void DownloadPackage();
    virtual void OnPackage(core::Bytes pack) = 0;

    /// Which a difference pack could start from; 0 for none.
    virtual int InstalledVersion() const = 0;
    /// By the sum of a pack from that version.
    bool IsListed(int fromVersion, const std::string& md5) const;
    void OnBadPackage();
    /// Into the write folder. False when it has told the player that it can't.
    bool Save(const std::string& name, const core::Bytes& pack);
    void Report(int milestone) const;

    std::optional<PackRelease> release_;
    VersionList versionList_;
    int fromVersion_ = 0;  ///< of the pack that is loaded

private:
    void OnListLoaded(core::Bytes text);
    void OnListFailed();
    void OnPackageLoaded(core::Bytes pack);
    void OnPackageFailed();

    std::size_t badPackages_ = 0;  ///< since the player was asked
    const Texts& texts_;
    const Milestones milestones_;
};

/// Of a file in the write folder.
std::string WritePath(const std::string& name);
/// Whether it's there or not.
void RemoveFile(const std::string& name);

}  // namespace startup
