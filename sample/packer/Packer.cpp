#include "packer/Packer.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <memory>
#include <ranges>
#include <set>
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

/// Another number makes a new release of the same sources: raise it when the packer writes something else for them.
constexpr const char* kFormat = "3";
/// Another number makes release 1 anew, too, and whoever has it gets no more updates: only for packages that no client
/// can read any more.
constexpr const char* kPackageFormat = "3";
constexpr bool kIs64 = sizeof(void*) == 8;
/// Who has an older release than these gets everything.
constexpr int kOfferedReleases = 10;

/// All that belongs to one release 1. The list of releases leaves first and comes last: it is never there alone.
constexpr const char* kParts[] = {"/releases", "/server", "/package", "/player"};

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

/// Lines "key=value". The client would lose what a second "=" cuts off, and doesn't start where the server has a
/// version that is no number.
std::string ReadSettings(const Sources& sources, const std::string& name) {
    static const std::set<std::string> kNumbers = {"luaVersion", "natcode_code_v", "skinVersion", "tag"};
    const std::string text = sources.ReadText(name);
    std::istringstream lines(text);
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        if (!line.empty() && std::ranges::count(line, '=') != 1)
            throw engine::DataError(name + ":" + std::to_string(number) + ": a setting has one = in its line: " + line);
        const std::size_t equals = line.find('=');
        if (name.starts_with("server/") && kNumbers.contains(line.substr(0, equals)) &&
            !engine::ParseNumber<int>(line.substr(equals + 1)))
            throw engine::DataError(name + ":" + std::to_string(number) + ": this should be a whole number: " + line);
    }
    return text;
}

/// The settings get more lines.
void CopyFiles(const Sources& sources, const std::string& from, const std::string& to, const std::string& settings,
               const std::string& more) {
    const std::string changed = from + "/" + settings, text = ReadSettings(sources, changed) + more;
    for (const std::string& name : sources.List(from))
        if (name != changed) engine::File::Copy(sources.Path(name), to + name.substr(from.size()));
    Write(to + "/" + settings, text);
}

}  // namespace

Packer::Packer(std::string game, std::string release1, std::string folder)
    : newest_(game),
      installed_(std::move(game), std::move(release1)),
      folder_(std::move(folder)),
      package_(folder_ + "/package"),
      server_(folder_ + "/server"),
      aside_(folder_ + "/aside"),
      unfinished_(folder_ + "/unfinished"),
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

void Packer::TakeIn() const {
    fs::remove_all(unfinished_);
    if (!fs::exists(folder_ + "/releases/installed.txt"))
        for (const char* part : std::views::reverse(kParts)) {
            if (!fs::exists(aside_ + part)) continue;
            fs::remove_all(folder_ + part);
            fs::rename(aside_ + part, folder_ + part);
        }
    KeepAside();  // somebody's own files may lie in it
}

void Packer::KeepAside() const {
    if (!fs::exists(aside_)) return;
    int number = 1;
    while (fs::exists(folder_ + "/former" + std::to_string(number))) ++number;
    if (fs::is_empty(aside_))
        fs::remove(aside_);
    else
        fs::rename(aside_, folder_ + "/former" + std::to_string(number));
}

std::string Packer::FindFormer(const std::string& installed) const {
    std::string found;
    int newest = -1;
    std::error_code none;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder_, none)) {
        const std::string releases = entry.path().string() + "/releases/";
        if (!entry.path().filename().string().starts_with("former") ||
            ReadIfThere(releases + "installed.txt") != installed)
            continue;
        const int release = engine::ParseNumber<int>(ReadIfThere(releases + "newest.txt")).value_or(0);
        if (release > newest) found = entry.path().string(), newest = release;
    }
    return found;
}

void Packer::ChangeRelease1(const std::string& installed) {
    const bool hasPlayers = HasKey();
    std::string next = FindFormer(installed);
    if (next.empty()) {
        next = unfinished_;
        InSource("release 1, which is game/ with the files of release1/", [&] { Install(next); });
        Write(next + "/releases/newest.txt", std::string_view("1"));
        Write(next + "/releases/installed.txt", installed);
        if (hasPlayers)
            engine::Log::Warning("The releases in " + folder_ + " begin anew with number 2: there are none for" +
                                 " release1/ as it is now. Players who have the game already get no updates from" +
                                 " them. If there are any, put release1/ back, or your copy of " + folder_ + ".");
    }
    fs::create_directories(aside_);
    for (const char* part : kParts)
        if (fs::exists(folder_ + part)) fs::rename(folder_ + part, aside_ + part);
    KeepAside();
    fs::rename(next, aside_);
    TakeIn();
}

bool Packer::Run() {
    TakeIn();
    const std::string installed = kPackageFormat + installed_.OlderSum();
    if (ReadIfThere(folder_ + "/releases/installed.txt") != installed) ChangeRelease1(installed);
    const int release = Release();
    if (release < 1 || !fs::exists(package_))
        throw engine::DataError(folder_ + " is damaged: package/ or the number in releases/newest.txt is gone. Put" +
                                " your copy of " + folder_ + " back, or delete it to begin anew.");
    CopyFiles(installed_, "package", package_, "buildconfig.txt",
              "\nupdateKey=" + core::Signature::PublicKey(SecretKey()));
    Serve();
    const std::string sum = kFormat + newest_.Sum();
    if (ReadIfThere(Remembered("sources.txt", release)) == sum && fs::exists(server_)) return false;
    Publish(release + 1);
    Write(Remembered("sources.txt", release + 1), sum);
    Write(folder_ + "/releases/newest.txt", std::to_string(release + 1));
    Serve();
    return true;
}

// ---- What players install ----

void Packer::Install(const std::string& folder) const {
    const std::string package = folder + "/package", releases = folder + "/releases";
    const std::string scripts = releases + "/1_scripts.zip";
    PackScripts(installed_, scripts);
    engine::File::Copy(scripts, package + (kIs64 ? "/origin_lua64.zip" : "/origin_lua32.zip"));

    const std::vector<Resource> resources = MakeResources(installed_, 1, releases);
    std::map<std::string, std::vector<const Resource*>> packs;
    for (const Resource& resource : resources) {
        if (resource.pack.empty())
            Write(package + "/" + resource.PackedName() + resource.Extension(), resource.file);
        else
            packs[resource.pack].push_back(&resource);
    }
    resource::PackDescription description;
    for (const auto& [name, contents] : packs) {
        resource::PackWriter pack(package + "/" + name + ".zip", resource::PACK_HEAD);
        resource::PackDescription::Pack& described = description.packs.emplace_back(name);
        for (const Resource* resource : contents) {
            pack.Add(resource->PackedName(), resource->PackedVersion(), resource->kind, resource->file);
            described.resources.push_back(resource->id);
        }
        pack.Finish();
    }
    Write(package + "/" + resource::PackDescription::PACK_DESC_NAME, description.Write());
}

void Packer::PackScripts(const Sources& sources, const std::string& path) const {
    const std::string staging = path + ".staging";
    fs::remove_all(staging);
    for (const std::string& name : sources.List("scripts")) {
        const std::string text = sources.ReadScript(name);
        CheckScript(text, name);
        if (name.find("/LuaPreload") != name.npos) CheckPreloads(sources, name);
        core::Bytes script(text.begin(), text.end());
        core::CipherUtil::XorEncrypt(script);
        Write(staging + "/Scripts" + name.substr(std::string_view("scripts").size()), script);
    }
    script::ScriptPackFile::Pack(staging, path);
    fs::remove_all(staging);
}

// ---- What the content server offers ----

void Packer::Publish(int release) const {
    const std::string server = Remembered("server", release), scripts = Remembered("scripts.zip", release);
    fs::remove_all(server);
    PackScripts(newest_, scripts);
    std::map<int, std::string> olderPacks;
    for (int older = std::max(1, release - kOfferedReleases); older < release; ++older)
        olderPacks[older] = Remembered("scripts.zip", older);
    startup::PackRelease::Scripts(release, kIs64).Publish(server, scripts, olderPacks);
    PublishResources(release, server);
    SignLists(server);

    const std::string version = std::to_string(release), reviewed = "server/ver.txt";
    if (fs::exists(newest_.Path(reviewed))) newest_.Read(reviewed);  // no client starts with an empty one
    CopyFiles(newest_, "server", server, "start_config.txt",
              "\nluaVersion=" + version + "\nresVersion=" + version + "\n");
}

void Packer::Serve() const {
    const std::string server = Remembered("server", Release());
    if (!fs::exists(server)) return;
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
