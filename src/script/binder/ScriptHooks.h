#pragma once

#include <optional>
#include <string>

#include "engine/base/Delegate.h"

namespace script {

/// A script as it was found. The path, where there is one, names it in tracebacks.
struct ScriptFile {
    std::string bytes;
    std::string path = {};
};

/// What the scripts' state asks of those that come later.
struct ScriptHooks {
    /// Finds the script of that name for `require`, `dofile` and LuaState::DoFile. `require` has turned the
    /// dots of a module's name to "/".
    static inline engine::Delegate<std::optional<ScriptFile>(const std::string& name)> ReadScript;
    /// Where ReadScript has looked in vain: a line for each place, each after a line break.
    static inline engine::Delegate<std::string(const std::string& name)> ExplainMissing;
    /// The text that scripts have stored under a number, for texts that they pass by number.
    static inline engine::Delegate<std::optional<std::string>(int id)> CachedText;
};

}  // namespace script
