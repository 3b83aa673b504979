#pragma once

#include "startup/update/PackUpdateStep.h"

namespace startup {

/// Chooses the skin of the publisher's game, on phones with Android, and brings the table of skins up to date. Only a
/// lost network stops it: without a good table, or room for it, the start goes on with what there is.
class SkinConfigStep : public DownloadStep {
public:
    SkinConfigStep() : DownloadStep(kSkin, {kStartConfig}) {}

protected:
    void Start() override;

private:
    void CheckSkinTable();
    void OnSkinTableDownloaded(core::Bytes table);
    void OnDownloadFailed();
    void OnReady();
};

}  // namespace startup
