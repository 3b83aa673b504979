#pragma once

#include <string>

#include "packer/Sources.h"

namespace sample {

/// Makes everything that the client reads out of the game's sources.
///
/// The package is the game as players have installed it, release 1. Each change of the sources since then is a
/// release of its own, which the content server offers to whoever has an older one.
///
///     <folder>/package    the program's package folder
///     <folder>/server     the root of the content server
///     <folder>/releases   what the packer remembers of each release
///     <folder>/player     for what the client writes
///     <folder>.key        the publisher's secret key, for its owner alone
///
/// A change of release 1 itself is another installation, with which all folders begin anew, and a warning says so.
/// The former ones come back once it is as it was. The key stays: what players have installed takes updates from no
/// other. Main thread only.
class Packer {
public:
    /// `release1` holds the files that were different in the installed release.
    Packer(std::string game, std::string release1, std::string folder);

    /// Packs what is new. False where nothing is. Throws engine::DataError and names the source that is wrong.
    bool Run();

    const std::string& PackageFolder() const { return package_; }
    const std::string& ServerFolder() const { return server_; }
    std::string PlayerFolder() const { return folder_ + "/player"; }
    /// The newest release.
    int Release() const;

private:
    /// All that belongs to another release 1 lies in a folder `former…` and comes back with it. What is on its way
    /// there or back is in the folder `aside`, out of which TakeIn goes on after a run that was cut off.
    void ChangeRelease1();
    void TakeIn() const;
    void KeepAside() const;
    /// The one with the newest release of this release 1. Empty where there is none.
    std::string FindFormer() const;
    /// The releases in that folder are of this release 1: by its sum, or by one that older packers know, too.
    bool IsOfRelease1(const std::string& folder) const;
    void RememberRelease1(const std::string& folder) const;
    void Install(const std::string& folder) const;
    void Publish(int release) const;
    /// Players see a release once it has its number, so that no other one ever gets the same.
    void Serve() const;
    void PublishResources(int release, const std::string& server) const;
    void PackScripts(const Sources& sources, const std::string& path) const;
    /// Players' clients take only what the lists name, and only lists with a signature.
    void SignLists(const std::string& server) const;
    /// False before the first release. Throws engine::DataError where installed games need one that is gone.
    bool HasKey() const;
    /// Made where there is none.
    std::string SecretKey() const;
    std::string Remembered(const std::string& what, int release) const;

    Sources newest_, installed_;
    std::string folder_, package_, server_, aside_, unfinished_, key_;
};

}  // namespace sample
