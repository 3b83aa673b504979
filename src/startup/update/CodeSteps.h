#pragma once

#include "startup/update/PackUpdateStep.h"

namespace startup {

/// Replaces the library of managed code where the package runs such code. This client has none of its own, so
/// the step has nothing to do unless the build configuration says otherwise.
class DllFuHuaStep : public DownloadStep {
public:
    DllFuHuaStep() : DownloadStep(kManagedCode, {kStartConfig}) {}

protected:
    void Start() override;

private:
    void AskSize();
    void AskServerForSize();
    void OnSize(std::shared_ptr<engine::WebRequest> request);
    void DownloadLibrary();
    void OnLibrary(core::Bytes library);
    void OnLibraryFailed();
    void OnRestart();

    std::string url_;
    std::int64_t size_ = 0;  ///< -1 where the server doesn't tell
    int sizeTries_ = 0, downloads_ = 0;
};

/// Brings the device's native code up to date, and restarts the client with it.
class NatcppDiffJinHuaStep : public PackUpdateStep {
public:
    NatcppDiffJinHuaStep();

protected:
    void Start() override;

private:
    int InstalledVersion() const override;
    void OnPackage(core::Bytes pack) override;
    void Install(const std::string& pack);
    void OnRestart();
};

}  // namespace startup
