/*
 * Packs a folder into one file, and unpacks a pack to the disk or into the script store in memory.
 * Packing lists, sorts and compresses the files one by one. Unpacking to a folder runs through
 * FolderUnpacking, whose Next handles one entry at a time, either writing it at once or handing it
 * to threads, and whose Finish has to be called at the end to learn whether it all went well.
 * Unpacking to memory first collects all files and then hands them over together.
 */
#include "script/state/ScriptPackFile.h"

#include <algorithm>
#include <filesystem>
#include <utility>

#include "client/log/CLog.h"
#include "core/files/FileUtils.h"
#include "engine/files/File.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"
#include "script/state/LuaFileUtils.h"
#include "script/state/Lz4Codec.h"

namespace script {

using client::CLog;

namespace {

std::string FolderPath(const std::string& path) {
    std::string folder = core::FileUtils::NormalizeSlashes(path);
    // Callers put "/" and more behind the result, or cut paths by its length, so it must not end
    // with a slash.
    if (folder.ends_with('/')) folder.pop_back();
    return folder;
}

void LogSize(const std::string& packPath, const ScriptPackReader& pack) {
    // A double, so that the sum of many 32-bit lengths can't overflow. It counts the unpacked
    // lengths from the heads.
    double size = 0;
    for (const PackEntry& entry : pack.Entries()) size += entry.rawLength;
    CLog::Info(packPath + "占据内存" + engine::ToText(size / 1024 / 1024) + "MB");
}

/// Below the folder that is unpacked to.
std::string RelativePath(const PackEntry& entry) {
    // "/Scripts/ui" with "a.lua" gives "Scripts/ui/a.lua". With an empty folder the key would be
    // "/a.lua", so the name is taken alone.
    return entry.folder.starts_with('/') ? entry.Key().substr(1) : entry.folder.empty() ? entry.name : entry.Key();
}

/// The name under which scripts ask for it.
std::string ScriptName(const std::string& folder, const std::string& name) {
    // The folder counts only below one of the two roots: "/Scripts/ui" with "a.lua" gives "ui/a",
    // while a file directly in "/Scripts" gives just "a", as that folder lacks the closing slash.
    std::string script = name;
    for (std::string_view root : {"/Vakre/", "/Scripts/"})
        if (folder.starts_with(root)) script = folder.substr(root.size()) + "/" + name;
    // Without the min, a name shorter than 4 characters would wrap the unsigned size to a huge
    // one; so it becomes empty.
    script.resize(script.size() - std::min<std::size_t>(script.size(), 4));  // ".lua"
    return script;
}

}  // namespace

void ScriptPackFile::Pack(const std::string& folder, const std::string& packPath, int level) {
    // Keys are cut off by the length of this path, so it needs the same form as the paths that
    // FindFile returns: "/data/a/b.lua" under "/data" becomes "/a/b.lua".
    const std::string root = FolderPath(std::filesystem::absolute(folder).lexically_normal());
    std::vector<std::string> keys;
    for (const std::string& path : core::FileUtils::FindFile(root, "*")) keys.push_back(path.substr(root.size()));
    // Sorting whole paths gives the order of PackEntry::Key, because each is split at its last
    // slash below and Key joins the parts with a slash again.
    std::ranges::sort(keys);

    ScriptPackWriter pack(packPath, keys.size());
    for (const std::string& key : keys) {
        const core::Bytes file = engine::File::ReadBytes(root + key);
        const std::size_t slash = key.rfind('/');
        PackEntry entry{key.substr(0, slash), key.substr(slash + 1), static_cast<std::int32_t>(file.size())};
        std::optional<core::Bytes> packed = Lz4Codec::Compress(file, level);
        // Compress gives none for an empty file too. That one is stored with both lengths 0, which
        // ReadFile turns back into an empty file.
        if (!packed && !file.empty()) throw engine::DataError("can't pack " + root + key);
        pack.Add(entry, packed.value_or(core::Bytes()));
    }
    pack.Finish();
}

bool ScriptPackFile::UnpackToFolder(const std::string& packPath, const std::string& folder, bool threaded) {
    // Asked before FolderUnpacking is made, since its constructor would create another thread
    // manager.
    if (threaded && LuaUnPackThreadMgr::IsRunning()) {
        engine::Log::Error("LuaUnPackThreadMgr IsRunning");
        return false;
    }
    FolderUnpacking unpacking(packPath, folder, threaded);
    while (unpacking.Next()) continue;
    return unpacking.Finish();
}

void ScriptPackFile::UnpackToMemory(const std::string& name, const std::string& packPath, const std::string& prefix) {
    const std::string what = " bundleName:" + name + "  zipedFile:" + packPath;
    CLog::InfoU("UnLz4LuaFile" + what);
    ScriptPackReader pack(packPath);
    // Everything is unpacked into this list first, so an entry that throws halfway leaves
    // LuaFileUtils without any file of the pack.
    std::vector<std::pair<std::string, core::Bytes>> files;
    constexpr std::size_t kMost = 512 << 20;  // far more than any scripts need
    std::size_t total = 0;
    for (const PackEntry& entry : pack.Entries()) {
        files.emplace_back(ScriptName(prefix + entry.folder, entry.name), pack.ReadFile(entry));
        // Counts the bytes really unpacked, so the list may pass the limit of 512 MiB by the last
        // file before this throws.
        total += files.back().second.size();
        if (total > kMost) throw engine::DataError("the script pack " + packPath + " holds too much");
    }
    for (auto& [script, bytes] : files) LuaFileUtils::AddLuaFile(std::move(script), std::move(bytes));
    LogSize(packPath, pack);
    CLog::InfoU("UnLz4LuaFile finish" + what);
}

FolderUnpacking::FolderUnpacking(const std::string& packPath, const std::string& folder, bool threaded)
    : packPath_(packPath), folder_(FolderPath(folder)), pack_(packPath) {
    // All paths are checked before the first file is written, so one bad entry at the end of the
    // pack still leaves the folder untouched.
    for (const PackEntry& entry : pack_.Entries())
        if (!engine::File::StaysInside(RelativePath(entry)))
            throw engine::DataError("the script pack " + packPath + " has a file outside its folder: " + entry.Key());
    if (threaded) threads_ = std::make_unique<LuaUnPackThreadMgr>();
}

bool FolderUnpacking::Next() {
    // The index moves on before the entry is read, so a call after an exception goes on with the
    // following file.
    if (next_ == pack_.Entries().size()) return false;
    const PackEntry& entry = pack_.Entries()[next_++];
    core::Bytes bytes = pack_.ReadFile(entry);
    std::string path = folder_ + "/" + RelativePath(entry);
    // A false from Enqueue ends the caller's loop just as the end of the list does; Finish is what
    // tells whether it failed.
    if (threads_) return threads_->Enqueue(std::move(path), std::move(bytes));
    engine::File::Writer file(path);
    file.Write(bytes);
    file.Finish(false);
    return true;
}

bool FolderUnpacking::Finish() {
    // The threads may still be writing when Next has run out, so the wait has to come before the
    // flush and the log.
    if (threads_ && !threads_->Wait()) return false;
    if (next_ > 0) engine::File::Flush(folder_);
    LogSize(packPath_, pack_);
    return true;
}

}  // namespace script
