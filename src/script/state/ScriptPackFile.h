#pragma once

#include <cstddef>
#include <memory>
#include <string>

#include "script/state/LuaUnPackThreadMgr.h"
#include "script/state/ScriptPack.h"

/// Packs folders, and unpacks script packs into a folder or into the memory that scripts are loaded from.
///
/// A pack that is missing or broken throws FileError or DataError. Main thread only.
namespace script::ScriptPackFile {

/// All files below the folder. For `level` see Lz4Codec.
void Pack(const std::string& folder, const std::string& packPath, int level = 0);

/// Replaces the files that are there already, and leaves the others. False when `threaded` and another pack is
/// being unpacked so, or when that has failed.
bool UnpackToFolder(const std::string& packPath, const std::string& folder, bool threaded);

/// Gives all files or none to LuaFileUtils. `name` is for the log; `prefix` stands before the folders.
void UnpackToMemory(const std::string& name, const std::string& packPath, const std::string& prefix = {});

}  // namespace script::ScriptPackFile

namespace script {

/// Unpacks a pack into a folder file by file, for who can't do it at one go.
class FolderUnpacking {
public:
    FolderUnpacking(const std::string& packPath, const std::string& folder, bool threaded);

    /// The next file. False when there is none left, or when it's no use to go on.
    bool Next();
    /// Waits until everything is on the disk. False when that has failed.
    bool Finish();

private:
    std::string packPath_, folder_;
    ScriptPackReader pack_;
    std::size_t next_ = 0;
    std::unique_ptr<LuaUnPackThreadMgr> threads_;
};

}  // namespace script
