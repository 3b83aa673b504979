#pragma once

#include <string>

#include "core/service/Provided.h"

namespace engine {
class Value;
}

namespace client {

/// What the scripts do for the floors before them: `core::Ask<ScriptProxy>()`. Main thread only.
class ScriptProxy {
public:
    /// Raises one of the scripts' own events: by its name alone, or with a bool, a whole number or a text.
    virtual void RaiseEvent(const std::string& event, const engine::Value& value) = 0;
    /// Runs the due timers. The game's time, and what of it has passed since the last call; seconds.
    virtual void CallTimers(float time, float deltaTime) = 0;
    /// One message of a stored conversation.
    virtual void AddPrivateByJson(const std::string& json) = 0;

    /// Warns of events that are lost.
    static ScriptProxy& Nobody();

protected:
    ~ScriptProxy() = default;
};

}  // namespace client
