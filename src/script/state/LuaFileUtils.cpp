#include "script/state/LuaFileUtils.h"

#include <filesystem>
#include <unordered_map>

#include "client/config/BuildConfig.h"
#include "core/files/CipherUtil.h"
#include "core/files/FileUtils.h"
#include "data/table/ConvertUtil.h"
#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "script/binder/LuaConst.h"
#include "script/state/StringCacheBridge.h"

namespace script {

using client::BuildConfig;
using core::Bytes;
using data::ConvertUtil::Replace;

namespace {

struct PackedScript {
    Bytes bytes;
    bool isPlain = false;
};
std::unordered_map<std::string, PackedScript> allLuaFile;

bool IsDeveloper() {
    return BuildConfig::IsEditor() || BuildConfig::IsInnerNetWindowsUseLocalLua();
}

std::string WithoutSuffix(const std::string& name) {
    return name.ends_with(".lua") ? name.substr(0, name.size() - 4) : name;
}

/// None where the name is no file's.
std::optional<std::string> FindOnDisk(const std::string& name) {
    std::vector<std::string> paths;
    const std::string bare = WithoutSuffix(name), file = bare + ".lua";
    if (std::filesystem::path(name).is_absolute()) {
        paths = {name, file};
    } else {
        for (const std::string& pattern : LuaFileUtils::searchPaths) paths.push_back(Replace(pattern, "?", bare));
        paths.push_back(engine::Application::DataFolder() + "/resources/Lua/" + file);
        if (IsDeveloper())
            for (const std::string& folder : {LuaConst::downloadBindingScriptDir(), LuaConst::downloadScriptDir()})
                paths.push_back(folder + "/" + file);
    }
    std::error_code none;
    for (std::string& path : paths)
        if (std::filesystem::is_regular_file(path, none)) return std::move(path);
    return std::nullopt;
}

/// Of the scripts' project on a developer's machine.
std::string ProjectFolder() {
    if (BuildConfig::IsEditor()) return engine::Application::DataFolder();
    const std::string root = Replace(BuildConfig::GetWritePath(), "/update", "");
    std::string folder = engine::File::ReadText(root + "/PathToAssets.txt");
    folder.erase(folder.find_last_not_of(" \t\r\n/\\") + 1);
    return folder;
}

class Source final : public ScriptSource {
    std::optional<ScriptFile> ReadScript(const std::string& name) override { return LuaFileUtils::ReadFile(name); }
    std::string ExplainMissing(const std::string& name) override { return LuaFileUtils::FindFileError(name); }
    std::optional<std::string> CachedText(int id) override { return StringCacheBridge::GetString(id); }

    core::Provided<ScriptSource> provided_{*this};
};

}  // namespace

void LuaFileUtils::Serve() {
    static Source source;
    searchPaths.clear();
    if (!IsDeveloper()) return;
    const std::string& data = engine::Application::DataFolder();
    for (const std::string& folder : {LuaConst::bindingScriptDir(), LuaConst::sourceScriptDir()})
        searchPaths.push_back(core::FileUtils::CombinePath(Replace(folder, data, ProjectFolder()), "?.lua"));
}

void LuaFileUtils::AddLuaFile(std::string name, Bytes bytes) {
    allLuaFile.try_emplace(std::move(name), PackedScript{std::move(bytes)});
}

std::optional<ScriptFile> LuaFileUtils::ReadFile(const std::string& name) {
    auto found = allLuaFile.find(name);
    if (found == allLuaFile.end()) found = allLuaFile.find(WithoutSuffix(name));
    if (found != allLuaFile.end()) {
        PackedScript& script = found->second;
        if (!script.isPlain && !IsDeveloper()) core::CipherUtil::XorDecrypt(script.bytes);
        script.isPlain = true;
        return ScriptFile{std::string(script.bytes.begin(), script.bytes.end())};
    }
    const std::optional<std::string> path = FindOnDisk(name);
    if (!path) return std::nullopt;
    Bytes bytes = engine::File::ReadBytes(*path);
    if (!IsDeveloper()) core::CipherUtil::XorDecrypt(bytes);
    ScriptFile script{std::string(bytes.begin(), bytes.end())};
    if (IsDeveloper() && script.bytes.starts_with("\xEF\xBB\xBF")) script.bytes.erase(0, 3);
    if (LuaConst::openDebugger) script.path = *path;
    return script;
}

std::string LuaFileUtils::FindFileError(const std::string& name) {
    if (std::filesystem::path(name).is_absolute()) return name;
    std::string text;
    for (const std::string& pattern : searchPaths) text += "\n\tno file '" + pattern + "'";
    for (const std::string& folder :
         {std::string("./Resources"), LuaConst::downloadBindingScriptDir(), LuaConst::downloadScriptDir()})
        text += "\n\tno file '" + folder + "/?.lua'";
    return Replace(text, "?", WithoutSuffix(name));
}

}  // namespace script
