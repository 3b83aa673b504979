/*
 * Puts the package's script pack into the write folder and then brings the scripts to the version
 * the servers announce. The two update steps depend on the package's step, and share with it the
 * version on record, while the pack file links it with the first of them. That one goes from the
 * version list to the file list and then to the pack, which it checks by MD5 and merges or
 * replaces. The other one serves the folder of scripts, and unpacks each pack straight into it.
 * Where a pack proves wrong, the local one and its list are dropped and the round begins again
 * with a full pack.
 */
#include "startup/update/ScriptSteps.h"

#include <algorithm>
#include <filesystem>

#include "client/config/BuildConfig.h"
#include "client/config/ResNameEncoder.h"
#include "client/config/StartConfig.h"
#include "client/global/GameGlobal.h"
#include "client/log/CLog.h"
#include "core/files/FileUtils.h"
#include "core/files/Md5Util.h"
#include "core/web/HttpUtils.h"
#include "engine/files/File.h"
#include "engine/host/Application.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/web/WebRequest.h"
#include "script/state/LuaCodeUnpacker.h"

namespace startup {

namespace fs = std::filesystem;
namespace LuaCodeUnpacker = script::LuaCodeUnpacker;
using client::BuildConfig;
using client::CLog;
using client::StartConfig;
using core::Md5Util::GetFileMd5;

namespace {

constexpr const char *kPack = "origin_lua.zip", *kDifference = "diff_lua.zip", *kMerged = "patch_lua.zip",
                     *kVersionList = "version_list_lua.txt";

/// Has the scripts read from that pack. Where only the record of their version can't be written, the next start
/// does the update again.
bool Unpack(const std::string& name, int version) {
    // Starts as true, so that an exception caught by the guard doesn't count as a failed
    // unpacking. Only a false from UnpackSync does.
    bool success = true;
    engine::Guard("lua version", [&] { success = LuaCodeUnpacker::UnpackSync(name, version); });
    return success;
}

void SetUnpackStatus(const char* status) {
    engine::Guard("lua status", [&] { BuildConfig::SetLuaCodeUnPackStatus(status); });
}

}  // namespace

// ---- The package's own scripts

void LuaFirstUnPackStep::Start() {
    if (!BuildConfig::isMicroend) {
        if (BuildConfig::IsInnerNetWindowsUseLocalLua()) return Finish();
        Screen().ShowLoading("尘封的卷轴正缓缓展开...", 0, 12);
        SendClick(100);
    }
    // From here on a micro client takes the same way as others. It has only skipped the loading
    // text, the first click and the check for local scripts.
    core::FileUtils::LogUnitPath();
    source_ = engine::Application::PackageFolder() +
              client::ResNameEncoder::GetEncodeUrl(BuildConfig::Is64() ? "/origin_lua64.zip" : "/origin_lua32.zip");
    const std::string destination = WritePath(kPack), paths = destination + " " + source_;
    if (BuildConfig::IsLuaCodeUnpack()) {
        if (!BuildConfig::IsInnerNetWindows()) {
            CLog::Info("FirstUnPack IsLuaCodeUnpack " + destination);
            return Finish();
        }
        // Developers change the package's scripts without a new version.
        if (fs::exists(destination) && GetFileMd5(destination) == GetFileMd5(source_)) {
            CLog::Info("FirstUnPack origin_lua.zip not change");
            return Finish();
        }
    }
    SendClick(200);
    // A source that isn't a plain file on disk is fetched through HttpUtils further down, by its
    // URL form.
    if (fs::is_regular_file(source_)) {
        CLog::Info("FirstUnPack FileCopy " + paths);
        return core::FileUtils::CopyFile(source_, destination, true) ? OnCopied() : OnFailed("can't copy the file");
    }
    // Ends without a pack and without touching the version or the status.
    if (BuildConfig::isMicroend && !BuildConfig::IsWindows()) {
        CLog::Info("FirstUnPack Micro " + paths);
        return Finish();
    }
    CLog::Info((BuildConfig::isMicroend ? "FirstUnPack PC " : "FirstUnPack DownloadFile ") + paths);
    core::HttpUtils::Instance->DownloadFile(BuildConfig::ToUrlPath(source_), destination,
                                            On(&LuaFirstUnPackStep::OnDownloaded), false);
}

void LuaFirstUnPackStep::OnDownloaded(std::shared_ptr<engine::WebRequest> request) {
    const std::string& error = request->ErrorText();
    error.empty() ? OnCopied() : OnFailed(error);
}

// A failure here doesn't stop the start. Version 0 goes on record, so an update step that compares
// it with an announced version of, say, 12 sees old scripts and loads new ones.
void LuaFirstUnPackStep::OnFailed(const std::string& error) {
    SendClick(300);
    const std::string text = "lua firstUnPack error: = " + error + "  url = " + source_;
    if (BuildConfig::IsWindows() || BuildConfig::isMicroend) {
        CLog::Info("PC " + text);
    } else {
        engine::Log::Error(text);
        CLog::Error(text);
    }
    engine::Guard("lua version", [] { BuildConfig::CacheNewLuaCodeViersion(0); });
    Finish();
}

void LuaFirstUnPackStep::OnCopied() {
    SendClick(300);
    // Not the installed version: an update may have brought a newer one than the pack that is there now.
    engine::Guard("lua version", [] { BuildConfig::CacheNewLuaCodeViersion(BuildConfig::_luaVersion); });
    // In low-memory mode the scripts must still be unpacked, and the step ends in OnUnpacked.
    // Otherwise they are read from the copied pack itself, so the status can be set at once.
    if (client::BuildConfig::LowMemMode()) {
        Pass();
        return LuaCodeUnpacker::Unpack(On(&LuaFirstUnPackStep::OnUnpacked));
    }
    SetUnpackStatus("1");
    Finish();
}

void LuaFirstUnPackStep::OnUnpacked(bool success) {
    SendClick(success ? 400 : 500);
    // After a failure the step isn't finished here, and the alert is what the player gets.
    success ? Finish() : Screen().ShowUnpackFailedAlert();
}

// ---- The pack that scripts are read from

LuaDiffJinHuaExStep::LuaDiffJinHuaExStep()
    : PackUpdateStep(kScriptPack, {kPackageScripts, kStartConfig, kVersionConfig}, kScriptTexts,
                     {.listFailed = 700, .listLoaded = 800, .pack = 1200, .packFailed = 1300, .packLoaded = 1400}) {}

void LuaDiffJinHuaExStep::Start() {
    const int installed = BuildConfig::luaVersion(), announced = StartConfig::luaVersion;
    // This way makes no use of the servers and reads the pack that is there. As release_ stays
    // unset, a failed unpacking ends at the alert and doesn't start a download.
    if (!BuildConfig::fuhua || StartConfig::InKaoShiTime()) {
        if (BuildConfig::IsInnerNetWindowsUseLocalLua()) return Finish();
        SendClick(2000);
        return UnpackAndFinish(installed, 2100, 2200);
    }
    release_ = PackRelease::Scripts(announced, BuildConfig::Is64());
    // The number alone isn't enough: with version 7 both on record and announced, a pack that has
    // gone from the disk must still be loaded.
    if (installed < announced || !fs::exists(WritePath(kPack))) {
        engine::Log::Info("LuaDiffJinHuaExStep: BuildConfig.luaVersion < StartConfig.luaVersion delete local lua zip");
        SendClick(100);
        DownloadVersionList();
        return Pass();
    }
    if (fs::exists(WritePath(kVersionList))) {
        SendClick(200);
        versionList_ = ParseVersionList(engine::File::ReadText(WritePath(kVersionList)));
        // The number of the installed version may be wrong; the list is of the pack that lies beside it.
        if (!IsListed(0, GetFileMd5(WritePath(kPack))) || versionList_.at(0).target < announced) {
            SendClick(300);
            return DiscardLocalArchive();
        }
    } else if (BuildConfig::_luaVersion < announced) {
        // Without a list it is the package's own pack, whatever number is on record.
        SendClick(300);
        return DiscardLocalArchive();
    }
    // Both the installed version and a listed target are at least the announced one by now, so
    // their minimum is too. With 7 installed, a target of 900 gives 7.
    SendClick(400);
    // Older clients kept lists as the servers wrote them, where the target can be any number.
    UnpackAndFinish(versionList_.empty() ? announced : std::min(versionList_.at(0).target, installed), 1500, 1600);
}

// The list is kept for the next start, which checks the pack beside it. If it can't be written,
// the update goes on all the same.
void LuaDiffJinHuaExStep::OnVersionList() {
    engine::Guard("lua version list",
                  [&] { engine::File::Write(WritePath(kVersionList), WriteVersionList(versionList_)); });
    DownloadFileList();
}

void LuaDiffJinHuaExStep::DownloadFileList() {
    Screen().ShowLoading("书记官正清点每一页卷宗...", 0, 2);
    SendClick(1000);
    Download(BuildConfig::CdnUrl + "/" + release_->FileListName(), 3, On(&LuaDiffJinHuaExStep::OnFileList),
             On(&LuaDiffJinHuaExStep::OnFileListFailed));
}
void LuaDiffJinHuaExStep::OnFileListFailed() {
    SendClick(1100);
    Screen().ShowNetworkAlert("4003", On(&LuaDiffJinHuaExStep::DownloadFileList));
}
void LuaDiffJinHuaExStep::OnFileList(core::Bytes text) {
    // Merge needs these keys to put the new pack together. They are loaded before it is known here
    // whether a difference or the full pack will come.
    packageFiles_ = PackDiff::ParseFileList(std::string(text.begin(), text.end()));
    DownloadPackage();
}

// A difference needs a local pack to be merged into. Without one the answer is 0, the source
// version of a full pack, whatever number is on record.
int LuaDiffJinHuaExStep::InstalledVersion() const {
    return fs::exists(WritePath(kPack)) ? BuildConfig::luaVersion() : 0;
}

void LuaDiffJinHuaExStep::OnPackage(core::Bytes pack) {
    bool isRight = true;
    if (fromVersion_ == 0) {
        // The full pack is checked in memory, before Save replaces the local one, so a damaged
        // download leaves the old pack as it was.
        if (!IsListed(0, core::Md5Util::GetBytesMd5(pack))) return OnBadPackage();
        if (!Save(kPack, pack)) return;
        SetUnpackStatus("1");
    } else {
        // The difference itself isn't compared with the list; Merge checks its result instead.
        // There are two kinds of failure: an exception out of Merge leads to the alert about
        // saving, while a false means wrong data and leads to a full pack. The two temporary files
        // are removed in both cases.
        if (!Save(kDifference, pack)) return;
        const bool isWritten = engine::Guard("lua merge", [&] { isRight = Merge(); });
        RemoveFile(kDifference);
        RemoveFile(kMerged);
        if (!isWritten) return Screen().ShowSaveFailedAlert("4003");
    }
    isRight ? UnpackAndFinish(release_->Version(), 1500, 1600) : DiscardLocalArchive();
}

bool LuaDiffJinHuaExStep::Merge() {
    const std::string merged = WritePath(kMerged);
    // Only bad data is turned into false here. Other exceptions go on to the guard in OnPackage,
    // which takes them for a failure to write.
    try {
        PackDiff::Apply(WritePath(kPack), WritePath(kDifference), packageFiles_, merged);
    } catch (const engine::DataError& error) {
        engine::Log::Exception(error, "lua merge");
        return false;
    }
    // Entry 0 holds the sum of the full pack, so the merged file must equal it byte for byte. The
    // local pack is replaced only afterwards, by a rename, and stays whole if anything before that
    // fails.
    if (!IsListed(0, GetFileMd5(merged))) return false;
    fs::rename(merged, WritePath(kPack));
    return true;
}

// With the pack gone InstalledVersion answers 0, so the next round asks for a full pack and not
// for another difference.
void LuaDiffJinHuaExStep::DiscardLocalArchive() {
    RemoveFile(kPack);
    RemoveFile(kVersionList);
    // A list that is no longer the server's would call each new pack wrong too.
    DownloadVersionList();
}

void LuaDiffJinHuaExStep::UnpackAndFinish(int version, int successClick, int failureClick) {
    const bool success = Unpack(kPack, version);
    SendClick(success ? successClick : failureClick);
    if (success) return Finish();
    // Once a list is there, the pack has been checked against it, and loading the same one again
    // wouldn't help. So a failure after a download ends at the alert and not in a loop.
    SetUnpackStatus("0");  // the next start takes the package's scripts
    // Without a list it was them, so only the servers have better ones.
    if (release_ && versionList_.empty()) return DiscardLocalArchive();
    Screen().ShowUnpackFailedAlert();
}

// ---- The folder that scripts are read from

LuaDiffJinHuaStep::LuaDiffJinHuaStep()
    : PackUpdateStep(kScriptFolder, {kPackageScripts, kStartConfig, kVersionConfig}, kScriptTexts, {}) {}

void LuaDiffJinHuaStep::Start() {
    // Only the number is compared here, as no pack is kept beside the folder that could be
    // checked.
    if (!BuildConfig::fuhua || BuildConfig::luaVersion() >= StartConfig::luaVersion) return Finish();
    release_ = PackRelease::Scripts(StartConfig::luaVersion, BuildConfig::Is64());
    DownloadVersionList();
    Pass();
}

int LuaDiffJinHuaStep::InstalledVersion() const {
    return BuildConfig::luaVersion();
}

void LuaDiffJinHuaStep::OnPackage(core::Bytes pack) {
    // Here a difference is checked too, by the entry for the version it starts from, because it is
    // unpacked as it is and no merged pack exists to check.
    if (!IsListed(fromVersion_, core::Md5Util::GetBytesMd5(pack))) return OnBadPackage();
    const std::string name = release_->PackName(fromVersion_);
    if (!Save(name, pack)) return;
    // The pack must stay on disk until it is unpacked, so it is removed only after that.
    if (!Unpack(name, release_->Version())) return Screen().ShowUnpackFailedAlert();
    // Only a full pack sets the status. A difference builds on scripts that are there already and
    // leaves it alone.
    if (fromVersion_ == 0) SetUnpackStatus("1");
    RemoveFile(name);
    Finish();
}

}  // namespace startup
