#pragma once

#include <optional>
#include <string>

#include "core/service/Provided.h"

namespace script {

/// A script as it was found. The path, where there is one, names it in tracebacks.
struct ScriptFile {
    std::string bytes;
    std::string path = {};
};

/// Where the scripts' state finds scripts and texts.
class ScriptSource {
public:
    /// The script of that name for `require`, `dofile` and LuaState::DoFile. `require` has turned the dots of a
    /// module's name to "/".
    virtual std::optional<ScriptFile> ReadScript(const std::string& name) = 0;
    /// Where ReadScript has looked in vain: a line for each place, each after a line break.
    virtual std::string ExplainMissing(const std::string& name) = 0;
    /// The text that scripts have stored under a number, for texts that they pass by number.
    virtual std::optional<std::string> CachedText(int id) = 0;

    static ScriptSource& Nobody();

protected:
    ~ScriptSource() = default;
};

/// The answers while there are no scripts. A test's source derives from it.
class NoScripts : public ScriptSource {
public:
    std::optional<ScriptFile> ReadScript(const std::string&) override { return std::nullopt; }
    std::string ExplainMissing(const std::string&) override { return {}; }
    std::optional<std::string> CachedText(int) override { return std::nullopt; }
};

}  // namespace script
