#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "script/binder/ScriptRef.h"

namespace script {

/// The scripts' state: LuaJIT with its standard libraries, cjson, cjson.safe, lpeg, pb, socket.core and mime.core.
///
/// Scripts are found through ScriptSource, never on the disk by themselves. References to tables and functions
/// may outlive the state. Ended inside a script's call, it closes when that call returns. Main thread only.
class LuaState {
public:
    LuaState();
    ~LuaState();
    LuaState(const LuaState&) = delete;
    LuaState& operator=(const LuaState&) = delete;

    /// Makes the tables of all classes that were declared with a Binder.
    void AddClasses();

    /// All of these run a script and give its first result. They throw ScriptError where it fails.
    engine::Value DoString(std::string_view chunk, const std::string& name = "chunk");
    /// Throws FileError where there is no such script.
    engine::Value DoFile(const std::string& name);
    /// Once for each module, like the function of that name. The module's name has dots.
    engine::Value Require(const std::string& module);

    ScriptTable Globals() const;
    /// A global table. Where there is none, that is logged.
    ScriptTable GetTable(const char* name) const;

    /// Once a frame: a step of the collector, and a look at whether all calls have left the stack as it was.
    void Step();

    /// For functions that are written for Lua itself.
    lua_State* Raw() const;

private:
    std::shared_ptr<LuaCore> core_;
};

}  // namespace script
