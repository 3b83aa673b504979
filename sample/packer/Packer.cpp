/*
 * Builds the package that players install and the releases that the content server offers. Run
 * first tidies up after a run that was cut off, then swaps the whole set of folders if release 1
 * has changed, and publishes another release if the newest sources have. The state lives on disk
 * in `folder_`, with the key beside it, and steps are ordered so that the next run can finish or
 * repeat a broken one: a release counts once releases/newest.txt names it, and Serve then moves it
 * into place. Install and Publish share PackScripts and MakeResources.
 */
#include "packer/Packer.h"

#include <algorithm>
#include <cstdlib>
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
#include "data/table/TextEncoding.h"
#include "engine/files/File.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"
#include "engine/strings/Utf8.h"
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
constexpr const char* kFormat = "4";
/// Another number makes release 1 anew, too, and whoever has it gets no more updates: only for packages that no client
/// can read any more.
constexpr const char* kPackageFormat = "3";
// The width of the packer itself decides for which clients it packs scripts.
constexpr bool kIs64 = sizeof(void*) == 8;
/// Who has an older release than these gets everything.
constexpr int kOfferedReleases = 10;

/// All that belongs to one release 1. The list of releases leaves first and comes last: it is never there alone.
constexpr const char* kParts[] = {"/releases", "/server", "/package", "/player"};

// A missing file reads like an empty one, so callers can compare or parse the text without asking
// first.
std::string ReadIfThere(const std::string& path) {
    return fs::exists(path) ? engine::File::ReadText(path) : "";
}

// "out" and "out/" give the same file: a path that ends in a slash has no filename, and its parent
// is the folder itself. Standing beside the folder, the file outlives it when the folder is
// deleted.
std::string BesideFolder(const std::string& folder, const std::string& ending) {
    const fs::path path = fs::absolute(folder).lexically_normal();
    return (path.has_filename() ? path : path.parent_path()).string() + ending;
}

/// For the one who runs the program alone.
void WriteKey(const std::string& path, const std::string& key) {
    // The mask takes all rights from group and others for files made from here on, and the
    // destructor puts the usual one back, also when Write throws. It holds for the whole process,
    // and doesn't change the rights of a file that exists already.
    const struct Private {
        const mode_t usual = umask(077);
        ~Private() { umask(usual); }
    } rights;
    Write(path, key);
}

/// Throws engine::DataError, with the line, for a script that can't be read.
void CheckScript(const std::string& script, const std::string& name) {
    // Lua takes “Harbour” for the name of something that isn't there, and says nothing. It refuses a "?".
    std::string strict;
    // Compiled Lua begins with an escape character. Its bytes aren't text, so they are checked as
    // they are.
    const bool isCompiled = script.starts_with('\x1B');
    for (std::size_t end = 0; end < script.size();) {
        // A character of several bytes that has a lookalike becomes a "?". In strings and comments
        // that does no harm, since this copy is just compiled here and the script is packed as it
        // was. Line ends stay, so the numbers of lines fit both.
        const std::size_t start = end;
        engine::NextCharacter(script, end);
        const std::string_view letter = std::string_view(script).substr(start, end - start);
        strict += isCompiled || letter.size() == 1 || Lookalike(letter).empty() ? letter : "?";
    }
    const std::unique_ptr<lua_State, decltype(&lua_close)> lua(luaL_newstate(), &lua_close);
    // Compiles the script without running it. The "@" makes Lua begin its message with the name
    // and the line, as in "scripts/a.lua:12: ...".
    if (luaL_loadbuffer(lua.get(), strict.data(), strict.size(), ("@" + name).c_str()) == 0) return;
    const std::string error = lua_tostring(lua.get(), -1);
    const std::vector<std::string> lines = data::ConvertUtil::Split(script, '\n');
    // Reads the number behind the first colon. Where there is none this gives 0, and the message
    // goes without a hint.
    const auto line = std::strtoul(error.c_str() + error.find(':') + 1, nullptr, 10);
    const std::string hint = line > 0 && line <= lines.size() ? Lookalike(lines[line - 1]) : "";
    // The "?" was put in above, so the part about it is cut off when a hint says more. If that
    // part isn't there, find gives npos and the message stays whole.
    throw engine::DataError(error.substr(0, hint.empty() ? error.npos : error.find(" near '?'")) + hint);
}

/// The lists of scripts that the client begins with. One that is missing would leave the game without it.
void CheckPreloads(const Sources& sources, const std::string& name) {
    std::istringstream lines(sources.ReadText(name));
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        // `require "ui.Menu"` asks for scripts/ui/Menu.lua. Without a quote `begin` is npos and
        // the second search starts at 0 again, which the next line sorts out.
        const std::size_t begin = line.find_first_of("\"'"), end = line.find_first_of("\"'", begin + 1);
        if (!line.starts_with("require") || begin == line.npos || end == line.npos) continue;
        const std::string script =
            "scripts/" + data::ConvertUtil::Replace(line.substr(begin + 1, end - begin - 1), ".", "/") + ".lua";
        if (!fs::exists(sources.Path(script)))
            throw engine::DataError(name + ":" + std::to_string(number) + ": there is no " + script);
    }
}

/// Lines "key=value", here without the blanks around both, which the client takes for a part of them. It would lose
/// what a second "=" cuts off, and doesn't start where the server has a version that is no number.
std::string ReadSettings(const Sources& sources, const std::string& name) {
    static const std::set<std::string_view> kNumbers = {"luaVersion", "natcode_code_v", "skinVersion", "tag"};
    // For a text of blanks the first search gives npos, which std::min turns into its length, and
    // the second gives npos, which the + 1 turns into 0: what is left is empty.
    const auto trim = [](std::string_view text) {
        text.remove_prefix(std::min(text.find_first_not_of(" \t"), text.size()));
        return text.substr(0, text.find_last_not_of(" \t") + 1);
    };
    std::istringstream lines(sources.ReadText(name));
    std::string text;
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        const auto fail = [&](const char* what) {
            throw engine::DataError(name + ":" + std::to_string(number) + ": " + what + ": " + line + Lookalike(line));
        };
        if (trim(line).empty()) continue;
        // Refuses remarks as well, as they have no "=". Below, `equals` is therefore a place in
        // the line.
        if (std::ranges::count(line, '=') != 1) fail("a setting has one = in its line");
        const std::size_t equals = line.find('=');
        // `all` is a view so that its parts are views into `line`. substr of the string itself
        // would make temporaries, and `key` and `value` would outlast them.
        const std::string_view all = line, key = trim(all.substr(0, equals)), value = trim(all.substr(equals + 1));
        if (name.starts_with("server/") && kNumbers.contains(key) && !engine::ParseNumber<int>(value))
            fail("this should be a whole number");
        // Hidden characters and odd blanks are refused here, while a long dash passes, since one
        // can see it.
        if ((key.ends_with("Url") || key.ends_with("Address")) && !Lookalike(value, true).empty())
            fail("nobody finds this address");
        text.append(key).append("=").append(value).append("\n");
    }
    return text;
}

/// Clients take ver.txt by the letter: with ends of lines from Windows, an empty second line keeps them from starting.
std::string ReadReviewed(const Sources& sources, const std::string& name) {
    const std::string text = data::ConvertUtil::Replace(data::DecodeText(sources.Read(name)), "\r", "");
    // lines[1] is read below without a look at the count, so a text of one line gets another line
    // end for it.
    const std::vector<std::string> lines = data::ConvertUtil::Split(text + "\n", '\n');
    // Fewer semicolons in the second line than in the first mean that a group is missing there;
    // more are let through.
    if (lines[0].starts_with('<') ||
        (!lines[1].empty() && std::ranges::count(lines[1], ';') < std::ranges::count(lines[0], ';')))
        throw engine::DataError(name + ": the first line has versions and the second one as many groups of addresses," +
                                " or nothing; notes stand below them");
    return text;
}

/// The settings get more lines.
void CopyFiles(const Sources& sources, const std::string& from, const std::string& to, const std::string& settings,
               const std::string& more) {
    // The settings are read and checked before the first file is copied, so a bad line leaves `to`
    // as it was.
    const std::string changed = from + "/" + settings, text = ReadSettings(sources, changed) + more;
    // "package/a/b.txt" goes to `to` + "/a/b.txt": the part behind `from` keeps its subfolders.
    for (const std::string& name : sources.List(from))
        if (name != changed) engine::File::Copy(sources.Path(name), to + name.substr(from.size()));
    Write(to + "/" + settings, text);
}

}  // namespace

// Members are made in the order in which the class declares them. `newest_` has to come before
// `installed_`, which moves `game` away, and `folder_` before the paths that are built on it.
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

// Release 7 keeps its scripts as releases/7_scripts.zip.
std::string Packer::Remembered(const std::string& what, int release) const {
    return folder_ + "/releases/" + std::to_string(release) + "_" + what;
}

// 0 stands for a number that is missing or can't be read; Run refuses to go on with it.
int Packer::Release() const {
    return engine::ParseNumber<int>(ReadIfThere(folder_ + "/releases/newest.txt")).value_or(0);
}

// More than a question: it moves a key from its former place inside `folder_`, and throws if the
// package has been given out with a key that is gone. False means that a new key may be made.
bool Packer::HasKey() const {
    if (fs::exists(key_)) return true;
    const std::string before = folder_ + "/releases/secret_key.txt";  // installed packages may have its other half
    if (fs::exists(before)) {
        // Written to the new place before the old file goes, so a run that is cut off in between
        // still has a key.
        WriteKey(key_, engine::File::ReadText(before));
        fs::remove(before);
        return true;
    }
    // Run puts a "\n" before updateKey, so this finds it also where no other setting stands above.
    if (ReadIfThere(package_ + "/buildconfig.txt").find("\nupdateKey=") != std::string::npos)
        throw engine::DataError(key_ + " is gone, and installed games take updates with no other key. Put it back," +
                                " or delete " + folder_ + " to begin anew.");
    return false;
}

// Makes the key when it is first needed, and reads it back from the file in either case.
std::string Packer::SecretKey() const {
    if (!HasKey()) WriteKey(key_, core::Signature::MakeKey());
    return engine::File::ReadText(key_);
}

// Brings `folder_` into order before a run, and is also the last step of ChangeRelease1, which
// leaves the new set in `aside_` for it.
void Packer::TakeIn() const {
    fs::remove_all(unfinished_);
    // With an error code, a package folder that isn't there yet makes an empty loop instead of an
    // exception.
    std::error_code none;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(package_, none))
        if (entry.path().extension() == ".tmp") fs::remove(entry);  // a copy that was cut off
    // releases/ leaves first and comes back last, so without its installed.txt the set isn't
    // complete and what lies aside belongs here. The other parts return before it; if that is cut
    // off, the next run gets here again and goes on.
    if (!fs::exists(folder_ + "/releases/installed.txt"))
        for (const char* part : std::views::reverse(kParts)) {
            if (!fs::exists(aside_ + part)) continue;
            // A rename can't replace a folder that has something in it.
            fs::remove_all(folder_ + part);
            fs::rename(aside_ + part, folder_ + part);
        }
    KeepAside();  // somebody's own files may lie in it
}

// Frees the name `aside_`. What lies there gets the first free number: with former1 and former2 it
// becomes former3.
void Packer::KeepAside() const {
    if (!fs::exists(aside_)) return;
    int number = 1;
    while (fs::exists(folder_ + "/former" + std::to_string(number))) ++number;
    if (fs::is_empty(aside_))
        fs::remove(aside_);
    else
        fs::rename(aside_, folder_ + "/former" + std::to_string(number));
}

// One match of the three is enough. A missing file reads as empty and matches none, since each sum
// has kPackageFormat before it; another format therefore makes them all fail.
bool Packer::IsOfRelease1(const std::string& folder) const {
    const std::string bytes = ReadIfThere(folder + "/releases/installed.txt");
    return ReadIfThere(folder + "/releases/release1.txt") == kPackageFormat + installed_.OlderSum() ||
           bytes == kPackageFormat + installed_.OlderByteSum(false) ||
           bytes == kPackageFormat + installed_.OlderByteSum(true);
}

// Run calls this also after a match, so that both files have today's sums even if just one of them
// fitted.
void Packer::RememberRelease1(const std::string& folder) const {
    Write(folder + "/releases/release1.txt", kPackageFormat + installed_.OlderSum());
    Write(folder + "/releases/installed.txt", kPackageFormat + installed_.OlderByteSum(false));
}

// Looks among the sets put aside for one of the present release 1, and takes the one that got
// furthest. A set without a readable number counts as 0, which still beats the -1 at the start.
std::string Packer::FindFormer() const {
    std::string found;
    int newest = -1;
    std::error_code none;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder_, none)) {
        if (!entry.path().filename().string().starts_with("former") || !IsOfRelease1(entry.path())) continue;
        const std::string number = ReadIfThere(entry.path().string() + "/releases/newest.txt");
        const int release = engine::ParseNumber<int>(number).value_or(0);
        if (release > newest) found = entry.path().string(), newest = release;
    }
    return found;
}

void Packer::ChangeRelease1() {
    // Asked before anything moves, since HasKey looks into releases/ and package/, which go aside
    // below.
    const bool hasPlayers = HasKey();
    // If release1/ is put back as it once was, its former set returns with its releases, and the
    // numbers go on from there.
    std::string next = FindFormer();
    if (next.empty()) {
        next = unfinished_;
        // Built in a folder of its own while the present set is still in place, so a mistake in
        // the sources leaves that one untouched.
        InSource("release 1, which is game/ with the files of release1/", [&] { Install(next); });
        Write(next + "/releases/newest.txt", std::string_view("1"));
        RememberRelease1(next);
        if (hasPlayers)
            engine::Log::Warning("The releases in " + folder_ + " begin anew with number 2: there are none for" +
                                 " release1/ as it is now. Players who have the game already get no updates from" +
                                 " them. If there are any, put release1/ back, or your copy of " + folder_ + ".");
    }
    fs::create_directories(aside_);
    for (const char* part : kParts)
        if (fs::exists(folder_ + part)) fs::rename(folder_ + part, aside_ + part);
    // The old set becomes a former one, which frees `aside_` for the new set.
    KeepAside();
    // From here on TakeIn can finish the swap, in this run or the next. It begins by deleting
    // `unfinished_`, so the new set must have left that folder.
    fs::rename(next, aside_);
    TakeIn();
}

// True if there is a new release, false if the sources are those of the newest one and the
// server's folder is there.
bool Packer::Run() {
    TakeIn();
    if (!IsOfRelease1(folder_)) ChangeRelease1();
    RememberRelease1(folder_);
    const int release = Release();
    if (release < 1 || !fs::exists(package_))
        throw engine::DataError(folder_ + " is damaged: package/ or the number in releases/newest.txt is gone. Put" +
                                " your copy of " + folder_ + " back, or delete it to begin anew.");
    CopyFiles(installed_, "package", package_, "buildconfig.txt",
              "\nupdateKey=" + core::Signature::PublicKey(SecretKey()));
    // Finishes a run that was cut off after newest.txt was written but before its server folder
    // was moved.
    Serve();
    const std::string sum = kFormat + newest_.Sum();
    if (ReadIfThere(Remembered("sources.txt", release)) == sum && fs::exists(server_)) return false;
    // With 4 as the newest, this builds release 5, remembers its sum, and then writes 5 into
    // newest.txt. Cut off before that last step, the next run still finds 4 and builds 5 again
    // from the start; cut off after it, Serve above moves the folder.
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
    // This copy stays in releases/, because Publish hands the scripts of older releases, 1 among
    // them, to PackRelease.
    PackScripts(installed_, scripts);
    engine::File::Copy(scripts, package + (kIs64 ? "/origin_lua64.zip" : "/origin_lua32.zip"));

    const std::vector<Resource> resources = MakeResources(installed_, 1, releases);
    // Points into `resources`, which is const and stays as it is until the packs are written.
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
        // Used for this pack alone: the next emplace_back may move the entries.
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
    // Stands beside the pack, and is emptied first, as a run that was cut off may have left
    // scripts in it.
    const std::string staging = path + ".staging";
    fs::remove_all(staging);
    for (const std::string& name : sources.List("scripts")) {
        const std::string text = sources.ReadScript(name);
        // Checks the plain text, which is encrypted further down.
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
    // Clears what an earlier try at the same number has left.
    fs::remove_all(server);
    PackScripts(newest_, scripts);
    std::map<int, std::string> olderPacks;
    // Release 14 takes the packs of 4 to 13, release 3 those of 1 and 2.
    for (int older = std::max(1, release - kOfferedReleases); older < release; ++older)
        olderPacks[older] = Remembered("scripts.zip", older);
    startup::PackRelease::Scripts(release, kIs64).Publish(server, scripts, olderPacks);
    PublishResources(release, server);
    // Has to follow PublishResources, which writes a list that gets signed here.
    SignLists(server);

    const std::string version = std::to_string(release), reviewed = "server/ver.txt";
    CopyFiles(newest_, "server", server, "start_config.txt",
              "luaVersion=" + version + "\nresVersion=" + version + "\n");
    // Comes after CopyFiles, which may have copied the same file as it was; the checked text
    // without "\r" replaces it.
    if (fs::exists(newest_.Path(reviewed))) Write(server + "/ver.txt", ReadReviewed(newest_, reviewed));
}

// Moves the newest release into `server_`. If its folder is gone, that has been done. When the run
// is cut off between the two steps there is no `server_`, but the next call finds the folder still
// waiting.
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
    // An empty description of packs. With this release as its version it is newer than each
    // release in `offered`, so all the diffs contain it.
    resources.push_back({.name = "pack_desc",
                         .kind = resource::ResType::eCustom,
                         .version = release,
                         .file = resource::PackDescription().Write()});

    // 0 is older than any release, so its diff has all resources, for those who are too far
    // behind. Release 14 offers diffs from 0 and from 4 to 13.
    std::vector<int> offered = {0};
    for (int older = std::max(1, release - kOfferedReleases); older < release; ++older) offered.push_back(older);
    std::string list;
    for (int older : offered) {
        const std::string path = server + "/diff_" + std::to_string(older) + "to" + std::to_string(release) + "_0.zip";
        resource::PackWriter pack(path, resource::VERSION_DIFF_TAG);
        // A resource of version 5 goes into the diffs from 0 to 4, while those who have release 5
        // don't get it again.
        for (const Resource& resource : resources)
            if (resource.version > older)
                pack.Add(resource.PackedName(), resource.PackedVersion(), resource.kind, resource.file, resource.id);
        pack.Finish();
        // Size and checksum go into the list, so they are taken once Finish has completed the
        // file.
        const auto size = static_cast<std::int64_t>(fs::file_size(path));
        list += resource::VersionItem{older, release, size, {{core::Md5Util::GetFileMd5(path), size}}}.Write() + "\n";
    }
    Write(server + "/version_list_" + std::to_string(release) + ".txt", list);

    // Single files, for repairs.
    for (const Resource& resource : resources) {
        // The first and last four digits of the checksum go into the name: "a1b2...c3d4" gives
        // "_a1b2c3d4". Changed contents thus get another name.
        const std::string sum = core::Md5Util::GetBytesMd5(resource.file);
        Write(server + "/StreamingAssets/" + resource.PackedName() + "_" + sum.substr(0, 4) +
                  sum.substr(sum.size() - 4) + resource.Extension(),
              resource.file);
    }
}

}  // namespace sample
