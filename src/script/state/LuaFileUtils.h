#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/stream/Bytes.h"
#include "script/binder/ScriptSource.h"

namespace script {

/// Finds the scripts: among the unpacked ones in memory, on the search paths, then in the package. What was
/// packed is scrambled, and is read plain from here.
///
/// Developers work on plain scripts in a folder. For them the folders of unpacked scripts count too, and nothing
/// is unscrambled. Main thread only.
class LuaFileUtils {
public:
    /// Has the scripts' state find its scripts here, and its cached texts in StringCacheBridge.
    static void Serve();

    /// "?" stands for the name without ".lua".
    static inline std::vector<std::string> searchPaths;

    /// A script in memory, as it was packed. Names have "/" and no ".lua". The first one of a name stays.
    static void AddLuaFile(std::string name, core::Bytes bytes);

    /// With or without ".lua". None where there is no such script.
    static std::optional<ScriptFile> ReadFile(const std::string& name);
    /// A line for each place where it was looked for.
    static std::string FindFileError(const std::string& name);
};

}  // namespace script
