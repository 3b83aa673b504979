/*
 * Gives the scripts file and folder operations on top of the standard file system and the engine's
 * files, and tells developers which Lua modules have changed. The change check compares write
 * times with the moment of the previous check, which is kept for the whole process, while the MD5
 * list reads the files anew on each call. Both name modules by their path below the source folder.
 */
#include "client/files/FileUtilBridge.h"

#include <filesystem>

#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"

namespace client {

namespace fs = std::filesystem;

namespace {

// The lowest time makes the first check report the modules it finds, unless InitAllLuaMD5 ran
// before.
fs::file_time_type lastLuaCheckTime = fs::file_time_type::min();

std::string SourceFolder() {
    const std::string& folder = FileUtilBridge::sourceFolder;
    return FileUtilBridge::CommonPathSpliter(folder.empty() ? engine::Application::DataFolder() + "/Scripts/sourcelua/"
                                                            : folder);
}

/// "ui.bag.BagView" for ui/bag/BagView.lua in the folder of the scripts.
std::string ModuleName(const std::string& path) {
    // The folder is made absolute because lexically_relative gives an empty path when only one
    // side is absolute.
    std::string name = fs::path(path).lexically_relative(fs::absolute(SourceFolder())).replace_extension();
    for (char& c : name)
        if (c == '/') c = '.';
    return name;
}

}  // namespace

std::string FileUtilBridge::CommonPathSpliter(std::string_view path) {
    return core::FileUtils::NormalizeSlashes(path);
}

bool FileUtilBridge::CreateFile(const std::string& folder, const std::string& name,
                                std::span<const std::uint8_t> bytes) {
    return engine::Guard("CreateFile", [&] { engine::File::Write(folder + name, bytes); });
}

std::string FileUtilBridge::ReadAllText(const std::string& path) {
    std::string text = engine::File::ReadText(path);
    // Cuts the three bytes of a UTF-8 byte order mark, so that they don't end up in the script's
    // text.
    return text.starts_with("\xEF\xBB\xBF") ? text.substr(3) : text;
}
void FileUtilBridge::WriteAllText(const std::string& path, const std::string& text) {
    engine::File::Write(path, text);
}

std::vector<std::string> FileUtilBridge::FindFileLua(const std::string& folder, const std::string& pattern,
                                                     int searchOption) {
    if (searchOption != 0 && searchOption != 1)
        throw engine::ArgumentError("no search option " + std::to_string(searchOption));
    return FindFile(folder, pattern, searchOption == 1);
}

std::string FileUtilBridge::EnsureDir(const std::string& path) {
    const fs::path given = path;
    // "a/b" is made whole, "a/b.txt" makes only "a", and so does a folder named "a/v1.2". A bare
    // "b.txt" has no parent, which leaves nothing to make and returns an empty text.
    const fs::path folder = given.filename().string().find('.') == std::string::npos ? given : given.parent_path();
    if (!folder.empty()) fs::create_directories(folder);
    return folder;
}

void FileUtilBridge::DeletePath(const std::string& folder) {
    engine::Log::Info("DeletePath = " + folder);
    // Throws where the folder doesn't exist, so the two functions below check for it first.
    for (const fs::directory_entry& entry : fs::directory_iterator(folder)) fs::remove_all(entry);
}
void FileUtilBridge::DeletePathAndCurr(const std::string& folder) {
    if (!fs::is_directory(folder)) return;
    DeletePath(folder);
    fs::remove(folder);
}
void FileUtilBridge::CreateEmptyPath(const std::string& folder) {
    if (fs::is_directory(folder))
        DeletePath(folder);
    else
        fs::create_directories(folder);
}

std::vector<std::string> FileUtilBridge::GetAllLuaMD5() {
    std::vector<std::string> sums;
    for (const std::string& path : FindFile(SourceFolder(), "*.lua")) {
        // Names and sums alternate in one flat list: two modules give four entries.
        sums.push_back(ModuleName(path));
        sums.push_back(GetFileMd5(path));
    }
    return sums;
}

std::vector<std::string> FileUtilBridge::GetChangedLuaFile() {
    // Copied first, because InitAllLuaMD5 overwrites the time that the files are compared with.
    const fs::file_time_type last = lastLuaCheckTime;
    InitAllLuaMD5();  // before the search, which may miss what is written meanwhile
    std::vector<std::string> changed;
    for (const std::string& path : FindFile(SourceFolder(), "*.lua"))
        if (fs::last_write_time(path) > last) changed.push_back(ModuleName(path));
    return changed;
}

void FileUtilBridge::InitAllLuaMD5() {
    lastLuaCheckTime = fs::file_time_type::clock::now();
}

}  // namespace client
