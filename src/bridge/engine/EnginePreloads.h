#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/objects/Delegate.h"
#include "engine/objects/Value.h"

namespace resource {
class ResPreloader;
}

namespace bridge {

using PreloadDoneHandler = engine::Delegate<void(const engine::Value& userData)>;

/// The bridge's loads ahead of time.
class EnginePreloads {
public:
    /// For the next map: figures by display id, with all that hangs on them at first, sounds by name, and what skills
    /// show. What isn't here is logged. Locked ones stay until UnLockResource.
    void PreLoadResource(std::span<const int> displayIds, bool locked, std::span<const std::string> sounds = {},
                         std::span<const int> elementIds = {});
    /// 0 to 1; 1 where nothing was asked for.
    float GetPreLoadProgress();
    /// Gives back all that PreLoadResource has brought, and unlocks it. `handles` are figures that have what they need
    /// locked too.
    void UnLockResource(std::span<const std::uint32_t> handles, std::span<const int> displayIds,
                        std::span<const int> elementIds = {});
    /// Each may go when nobody needs it.
    static void UnlockResourceList(std::span<const int> resIds);
    /// The model is here, and all that hangs on it at first.
    static bool HasResourceByDisplayID(int displayId);

    /// Of skills, without their sounds.
    static std::vector<int> GetElementResIds(std::span<const int> elementIds);
    /// For skill presentations. `onDone` comes in the frame in which all is there or can't be had, for an empty list
    /// at once. A later call takes the place of this one, whose handler then never comes.
    void PreloadResourceIds(std::span<const int> resIds, bool locked, PreloadDoneHandler onDone,
                            const engine::Value& userData = {});

protected:
    EnginePreloads() = default;
    ~EnginePreloads() = default;
    void UpdateElementPreload();

private:
    std::shared_ptr<resource::ResPreloader> preloader_, elementPreloader_;
    engine::Delegate<void()> onElementsDone_;  ///< none when nothing is awaited
};

}  // namespace bridge
