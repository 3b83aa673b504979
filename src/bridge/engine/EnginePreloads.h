#pragma once

#include <memory>
#include <span>

#include "engine/base/Delegate.h"
#include "engine/base/Value.h"

namespace resource {
class ResPreloader;
}

namespace bridge {

using PreloadDoneHandler = engine::Delegate<void(const engine::Value& userData)>;

/// The bridge's loads ahead of time.
class EnginePreloads {
public:
    /// For skill presentations. `onDone` comes in the frame in which all is there, for an empty list at once. A
    /// later call takes the place of this one, whose handler then never comes.
    void PreloadResourceIds(std::span<const int> resIds, bool locked, PreloadDoneHandler onDone,
                            const engine::Value& userData = {});

protected:
    EnginePreloads() = default;
    ~EnginePreloads() = default;
    void UpdateElementPreload();

private:
    std::shared_ptr<resource::ResPreloader> elementPreloader_;
    engine::Delegate<void()> onElementsDone_;  ///< none when nothing is awaited
};

}  // namespace bridge
