#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/objects/Delegate.h"
#include "script/state/ScriptPackFile.h"

namespace script {

/// Unpacks a pack into a folder over several frames, so that the screen goes on moving.
class LuaUnpackTask : public std::enable_shared_from_this<LuaUnpackTask> {
public:
    using DoneHandler = engine::Delegate<void(bool success)>;

    /// `onDone` is called once, in a later frame; at once where another pack is being unpacked on threads.
    static void Schedule(const std::string& packPath, const std::string& folder, DoneHandler onDone);

private:
    void Run();
    /// The end's success; none while there is more to do.
    std::optional<bool> Unpack();

    std::string packPath_, folder_;
    DoneHandler onDone_;
    std::unique_ptr<FolderUnpacking> unpacking_;
};

}  // namespace script
