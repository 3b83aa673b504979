#pragma once

#include <string>

#include "core/objects/OnDemand.h"
#include "startup/chain/InitStep.h"

namespace startup {

/// The resources that a small package leaves out. They come as an extension pack, which scripts have loaded
/// once the player is in the game. Main thread only.
class ExtraResUpdater {
public:
    static constexpr core::OnDemand<ExtraResUpdater> Instance{};

    // What the start has found out.
    static inline bool needExtraUpdate = false;
    static inline int extraPackVersion = 0, extraPackSize = 0;
    /// Follows the download.
    static inline int downloadedSize = 0;

    static bool isDone();
    static void ClearNeed() { needExtraUpdate = false; }
    /// Scripts get the end under one of these ids. A failure comes with its text.
    void StartExtraUpdate(int successCallbackId, int errorCallbackId);

private:
    void OnSuccess();
    void OnProgress(int state, float progress, int total, float speed);
    void OnError(const std::string& message);

    int successCallbackId_ = 0, errorCallbackId_ = 0;
};

/// Finds out whether the extension pack is needed.
class ExtPackCheckStep : public InitStep {
public:
    ExtPackCheckStep() : InitStep(kExtensionPack, {kResources}) {}

protected:
    void Start() override;

private:
    void OnChecked(bool isNeeded, int version, int size, int downloaded);
};

}  // namespace startup
