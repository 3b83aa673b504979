#pragma once

#include <string>

namespace script {

/// Where scripts lie, and what the scripts' state opens at its start. The folders are known once the
/// program is set up.
struct LuaConst {
    static const std::string& sourceScriptDir();
    static const std::string& bindingScriptDir();
    /// Unpacked scripts; a 32-bit program has its own.
    static const std::string& downloadScriptDir();
    static const std::string& downloadBindingScriptDir();
    /// The remote debugger.
    static const std::string& zbsDir();

    static inline bool openSocketLibs = true;
    static inline bool openDebugger = false;
};

}  // namespace script
