#include "packer/Packer.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <memory>
#include <sstream>
#include <utility>

#include <lua.hpp>
#include <sys/stat.h>

#include "client/config/SignedFiles.h"
#include "core/config/GameConfig.h"
#include "core/config/PlatformHolder.h"
#include "core/files/CipherUtil.h"
#include "core/files/Md5Util.h"
#include "core/files/Signature.h"
#include "data/table/ConvertUtil.h"
#include "engine/files/File.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"
#include "packer/Names.h"
#include "packer/Resources.h"
#include "resource/kinds/Types.h"
#include "resource/packs/PackDescription.h"
#include "resource/packs/PackFile.h"
#include "resource/update/VersionItem.h"
#include "script/state/ScriptPackFile.h"
#include "startup/update/PackRelease.h"

namespace sample {

namespace fs = std::filesystem;
using engine::File::Write;

namespace {

/// Another number makes everything anew: raise it when the packer writes something else for the same sources.
constexpr const char* kFormat = "3";
constexpr bool kIs64 = sizeof(void*) == 8;
/// Who has an older release than these gets everything.
constexpr int kOfferedReleases = 10;

void CopyFiles(const Sources& sources, const std::string& from, const std::string& to) {
    for (const std::string& name : sources.List(from))
        engine::File::Copy(sources.Path(name), to + name.substr(from.size()));
}

std::string ReadIfThere(const std::string& path) {
    return fs::exists(path) ? engine::File::ReadText(path) : "";
}

std::string BesideFolder(const std::string& folder, const std::string& ending) {
    const fs::path path = fs::absolute(folder).lexically_normal();
    return (path.has_filename() ? path : path.parent_path()).string() + ending;
}

/// For the one who runs the program alone.
void WriteKey(const std::string& path, const std::string& key) {
    const struct Private {
        const mode_t usual = umask(077);
        ~Private() { umask(usual); }
    } rights;
    Write(path, key);
}

/// Throws engine::DataError, with the line, for a script that can't be read.
void CheckScript(const std::string& script, const std::string& name) {
    const std::unique_ptr<lua_State, decltype(&lua_close)> lua(luaL_newstate(), &lua_close);
    if (luaL_loadbuffer(lua.get(), script.data(), script.size(), ("@" + name).c_str()) != 0)
        throw engine::DataError(lua_tostring(lua.get(), -1));
}

/// The lists of scripts that the client begins with. One that is missing would leave the game without it.
void CheckPreloads(const Sources& sources, const std::string& name) {
    std::istringstream lines(sources.ReadText(name));
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        const std::size_t begin = line.find_first_of("\"'"), end = line.find_first_of("\"'", begin + 1);
        if (!line.starts_with("require") || begin == line.npos || end == line.npos) continue;
        const std::string script =
            "scripts/" + data::ConvertUtil::Replace(line.substr(begin + 1, end - begin - 1), ".", "/") + ".lua";
        if (!fs::exists(sources.Path(script)))
            throw engine::DataError(name + ":" + std::to_string(number) + ": there is no " + script);
    }
}

/// Lines "key=value". The client would lose what a second "=" cuts off.
std::string ReadSettings(const Sources& sources, const std::string& name) {
    const std::string text = sources.ReadText(name);
    std::istringstream lines(text);
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        if (!line.empty() && std::ranges::count(line, '=') != 1)
            throw engine::DataError(name + ":" + std::to_string(number) + ": a setting has one = in its line: " + line);
    }
    return text;
}

}  // namespace

Packer::Packer(std::string game, std::string release1, std::string folder)
    : newest_(game),
      installed_(std::move(game), std::move(release1)),
      folder_(std::move(folder)),
      package_(folder_ + "/package"),
      server_(folder_ + "/server"),
      aside_(folder_ + "/aside"),
      key_(BesideFolder(folder_, ".key")) {
    resource::RegisterKindTypes();
    core::GameConfig::SetUseDevelop(false);
    core::PlatformHolder::SetEngineRuntimePlatform(core::PlatformType::eWindows);
    resource::ResKindUtil::Init();
}

std::string Packer::Remembered(const std::string& what, int release) const {
    return folder_ + "/releases/" + std::to_string(release) + "_" + what;
}

int Packer::Release() const {
    return engine::ParseNumber<int>(ReadIfThere(folder_ + "/releases/newest.txt")).value_or(0);
}

bool Packer::HasKey() const {
    if (fs::exists(key_)) return true;
    const std::string before = folder_ + "/releases/secret_key.txt";  // installed packages may have its other half
    if (fs::exists(before)) {
        WriteKey(key_, engine::File::ReadText(before));
        fs::remove(before);
        return true;
    }
    if (ReadIfThere(package_ + "/buildconfig.txt").find("\nupdateKey=") != std::string::npos)
        throw engine::DataError(key_ + " is gone, and installed games take updates with no other key. Put it back," +
                                " or delete " + folder_ + " to begin anew.");
    return false;
}

std::string Packer::SecretKey() const {
    if (!HasKey()) WriteKey(key_, core::Signature::MakeKey());
    return engine::File::ReadText(key_);
}

// The list of releases goes first and comes back last, so that both can end anywhere and be repeated.
void Packer::PutAside() const {
    fs::create_directories(aside_);
    for (const std::string& each : {folder_ + "/releases", server_, package_})
        if (fs::exists(each)) fs::rename(each, aside_ + each.substr(folder_.size()));
}

void Packer::TakeBack() const {
    for (const std::string& each : {package_, server_, folder_ + "/releases"}) {
        const std::string former = aside_ + each.substr(folder_.size());
        if (!fs::exists(former)) continue;
        fs::remove_all(each);
        fs::rename(former, each);
    }
    fs::remove(aside_);
}

bool Packer::Run() {
    TakeBack();  // a slip that is mended changes nothing, nor does a run that was cut off
    const std::string installed = kFormat + installed_.OlderSum(),
                      before = ReadIfThere(folder_ + "/releases/installed.txt");
    if (before != installed) {
        const bool hasPlayers = HasKey();
        std::string former;
        if (hasPlayers && !before.empty()) {
            for (int number = 1; former.empty() || fs::exists(former); ++number)
                former = folder_ + "/former" + std::to_string(number);
            PutAside();
        }
        for (const std::string& each : {package_, server_, folder_ + "/releases"}) fs::remove_all(each);
        InSource("release 1, which is game/ with the files of release1/", [this] { Install(); });
        fs::remove_all(PlayerFolder());
        Write(folder_ + "/releases/newest.txt", std::string_view("1"));
        Write(folder_ + "/releases/installed.txt", installed);
        if (hasPlayers)
            engine::Log::Warning("The releases in " + folder_ + " begin anew with number 2, because " +
                                 (former.empty() ? "those that were made with " + key_ + " are gone"
                                                 : "the installed game has changed, see release1/") +
                                 ". Players who have the game already get no updates from them. If there are any, put" +
                                 " release1/ and " +
                                 (former.empty() ? "your copy of that folder" : "all that lies in " + former) +
                                 " back.");
        if (!former.empty()) fs::rename(aside_, former);
    }
    const std::string publicKey = core::Signature::PublicKey(SecretKey());
    CopyFiles(installed_, "package", package_);
    Write(package_ + "/buildconfig.txt",
          ReadSettings(installed_, "package/buildconfig.txt") + "\nupdateKey=" + publicKey);
    const int release = Release();
    const std::string sum = newest_.Sum();
    if (ReadIfThere(Remembered("sources.txt", release)) == sum) return false;
    Publish(release + 1);
    Write(Remembered("sources.txt", release + 1), sum);
    Write(folder_ + "/releases/newest.txt", std::to_string(release + 1));
    return true;
}

// ---- What players install ----

void Packer::Install() {
    PackScripts(installed_, 1);
    engine::File::Copy(Remembered("scripts.zip", 1), package_ + (kIs64 ? "/origin_lua64.zip" : "/origin_lua32.zip"));

    const std::vector<Resource> resources = MakeResources(installed_, 1, folder_ + "/releases");
    std::map<std::string, std::vector<const Resource*>> packs;
    for (const Resource& resource : resources) {
        if (resource.pack.empty())
            Write(package_ + "/" + resource.PackedName() + resource.Extension(), resource.file);
        else
            packs[resource.pack].push_back(&resource);
    }
    resource::PackDescription description;
    for (const auto& [name, contents] : packs) {
        resource::PackWriter pack(package_ + "/" + name + ".zip", resource::PACK_HEAD);
        resource::PackDescription::Pack& described = description.packs.emplace_back(name);
        for (const Resource* resource : contents) {
            pack.Add(resource->PackedName(), resource->PackedVersion(), resource->kind, resource->file);
            described.resources.push_back(resource->id);
        }
        pack.Finish();
    }
    Write(package_ + "/" + resource::PackDescription::PACK_DESC_NAME, description.Write());
}

void Packer::PackScripts(const Sources& sources, int release) const {
    const std::string staging = folder_ + "/releases/staging";
    for (const std::string& name : sources.List("scripts")) {
        const std::string text = sources.ReadScript(name);
        CheckScript(text, name);
        if (name.find("/LuaPreload") != name.npos) CheckPreloads(sources, name);
        core::Bytes script(text.begin(), text.end());
        core::CipherUtil::XorEncrypt(script);
        Write(staging + "/Scripts" + name.substr(std::string_view("scripts").size()), script);
    }
    script::ScriptPackFile::Pack(staging, Remembered("scripts.zip", release));
    fs::remove_all(staging);
}

// ---- What the content server offers ----

void Packer::Publish(int release) {
    // The release before stays until this one is whole.
    const std::string server = folder_ + "/releases/server";
    fs::remove_all(server);
    PackScripts(newest_, release);
    std::map<int, std::string> olderPacks;
    for (int older = std::max(1, release - kOfferedReleases); older < release; ++older)
        olderPacks[older] = Remembered("scripts.zip", older);
    startup::PackRelease::Scripts(release, kIs64).Publish(server, Remembered("scripts.zip", release), olderPacks);
    PublishResources(release, server);
    SignLists(server);

    CopyFiles(newest_, "server", server);
    const std::string version = std::to_string(release);
    Write(server + "/start_config.txt", ReadSettings(newest_, "server/start_config.txt") + "luaVersion=" + version +
                                            "\nresVersion=" + version + "\n");
    fs::remove_all(server_);
    fs::rename(server, server_);
}

void Packer::SignLists(const std::string& server) const {
    for (const fs::directory_entry& entry : fs::directory_iterator(server))
        if (const std::string name = entry.path().filename(); name.starts_with("version_list"))
            Write(entry.path().string() + client::SignedFiles::kEnding,
                  core::Signature::Sign(SecretKey(), name, engine::File::ReadBytes(entry.path())));
}

void Packer::PublishResources(int release, const std::string& server) const {
    std::vector<Resource> resources = MakeResources(newest_, release, folder_ + "/releases");
    resources.push_back({.name = "pack_desc",
                         .kind = resource::ResType::eCustom,
                         .version = release,
                         .file = resource::PackDescription().Write()});

    std::vector<int> offered = {0};
    for (int older = std::max(1, release - kOfferedReleases); older < release; ++older) offered.push_back(older);
    std::string list;
    for (int older : offered) {
        const std::string path = server + "/diff_" + std::to_string(older) + "to" + std::to_string(release) + "_0.zip";
        resource::PackWriter pack(path, resource::VERSION_DIFF_TAG);
        for (const Resource& resource : resources)
            if (resource.version > older)
                pack.Add(resource.PackedName(), resource.PackedVersion(), resource.kind, resource.file, resource.id);
        pack.Finish();
        const auto size = static_cast<std::int64_t>(fs::file_size(path));
        list += resource::VersionItem{older, release, size, {{core::Md5Util::GetFileMd5(path), size}}}.Write() + "\n";
    }
    Write(server + "/version_list_" + std::to_string(release) + ".txt", list);

    // Single files, for repairs.
    for (const Resource& resource : resources) {
        const std::string sum = core::Md5Util::GetBytesMd5(resource.file);
        Write(server + "/StreamingAssets/" + resource.PackedName() + "_" + sum.substr(0, 4) +
                  sum.substr(sum.size() - 4) + resource.Extension(),
              resource.file);
    }
}

}  // namespace sample
