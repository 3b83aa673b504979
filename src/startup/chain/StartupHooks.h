#pragma once

#include <memory>
#include <string>

#include "core/base/Singleton.h"
#include "engine/base/Delegate.h"

namespace engine {
class Node;
}

namespace startup {

/// What the start asks of floors that stand before it but may be missing. Each fills its part when its types
/// are registered; until then the answers are those of a client without it. Main thread only.
struct StartupHooks {
    // ---- Resources and tables ----

    /// The base data. 1 when it is there, 0 when it can't be had.
    static inline engine::Delegate<void(engine::Delegate<void(int result)> onLoaded)> LoadBaseData =
        +[](engine::Delegate<void(int)> onLoaded) { onLoaded(1); };
    static inline engine::Delegate<void()> LoadAllCsv;
    static inline engine::Delegate<void()> LoadShaderIndex, LoadDropMergeRes;

    /// Whether the extension pack is needed, its version, its size, and how much of it is there.
    using ExtPackHandler = engine::Delegate<void(bool isNeeded, int version, int size, int downloaded)>;
    static inline engine::Delegate<void(int resVersion, ExtPackHandler onChecked)> DownloadResExtPack =
        +[](int, ExtPackHandler onChecked) { onChecked(false, 0, 0, 0); };
    using UpdateProgressHandler = engine::Delegate<void(int state, float progress, int total, float speed)>;
    static inline engine::Delegate<void(engine::Delegate<void()> onSuccess, UpdateProgressHandler onProgress,
                                        engine::Delegate<void(const std::string& message)> onError)>
        StartExtraUpdate = +[](engine::Delegate<void()> onSuccess, UpdateProgressHandler,
                               engine::Delegate<void(const std::string&)>) { onSuccess(); };

    /// Whether there are newer resources than those on the device, their version, and their size in KB. `force`
    /// looks for all that were ever published.
    using ResUpdateHandler = engine::Delegate<void(bool isNeeded, int version, int sizeKB)>;
    static inline engine::Delegate<void(int resVersion, bool force, ResUpdateHandler onChecked,
                                        engine::Delegate<void(const std::string& message)> onError)>
        CheckResUpdate = +[](int, bool, ResUpdateHandler onChecked, engine::Delegate<void(const std::string&)>) {
            onChecked(false, 0, 0);
        };
    /// After a check that has found some.
    static inline decltype(StartExtraUpdate) StartResUpdate = StartExtraUpdate;

    // ---- The game ----

    static inline engine::Delegate<void(bool)> UseLogicCheck;
    /// For all events of animations.
    static inline engine::Delegate<void(float value)> SetEventIdsValue;
    /// Presentations are checked again for missing resources.
    static inline engine::Delegate<void()> ForgetMissingElements;
    static inline engine::Delegate<void()> AttachCustomDepthTexture;
    static inline engine::Delegate<void(engine::Node& root)> InitOriginScene;
    static inline engine::Delegate<std::shared_ptr<core::Singleton>()> GetVoiceManager;

    // ---- The user interface ----

    /// Whether it can be moved now to fit the screen.
    static inline engine::Delegate<bool()> CanOpAnchors;
    static inline engine::Delegate<void()> UpdateAnchorsWhenFocus;

    // ---- The device ----

    static inline engine::Delegate<void(const std::string& applicationId)> StartCrashReports;
};

}  // namespace startup
