#pragma once

#include "startup/update/PackDiff.h"
#include "startup/update/PackUpdateStep.h"

namespace startup {

/// Installs the scripts that the package brings, at the first start and after each update of the package.
class LuaFirstUnPackStep : public InitStep {
public:
    LuaFirstUnPackStep() : InitStep(kPackageScripts, {kBuildConfig}) {}

protected:
    void Start() override;

private:
    void OnDownloaded(std::shared_ptr<engine::WebRequest> request);
    void OnCopied();
    void OnFailed(const std::string& error);
    void OnUnpacked(bool success);

    std::string source_;
};

/// Keeps the scripts' pack at the servers' version, and has the scripts read from it.
///
/// A difference pack is merged into the local one, which must then be what the server's full pack is. Otherwise
/// the full pack is loaded.
class LuaDiffJinHuaExStep : public PackUpdateStep {
public:
    LuaDiffJinHuaExStep();

protected:
    void Start() override;

private:
    void OnVersionList() override;
    void DownloadFileList();
    void OnFileList(core::Bytes text);
    void OnFileListFailed();
    int InstalledVersion() const override;
    void OnPackage(core::Bytes pack) override;
    /// False where the packs don't give the server's one. Throws where the disk refuses.
    bool Merge();
    void DiscardLocalArchive();
    void UnpackAndFinish(int version, int successClick, int failureClick);

    PackDiff::FileKeys packageFiles_;
};

/// The same in low-memory mode: scripts lie in a folder, into which each pack is unpacked.
class LuaDiffJinHuaStep : public PackUpdateStep {
public:
    LuaDiffJinHuaStep();

protected:
    void Start() override;

private:
    int InstalledVersion() const override;
    void OnPackage(core::Bytes pack) override;
};

}  // namespace startup
