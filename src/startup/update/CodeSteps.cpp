#include "startup/update/CodeSteps.h"

#include <filesystem>

#include "client/config/BuildConfig.h"
#include "client/config/StartConfig.h"
#include "client/log/CLog.h"
#include "core/device/CodePatchBootstrap.h"
#include "core/files/FileUtils.h"
#include "core/files/Md5Util.h"
#include "core/web/HttpUtils.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/web/WebRequest.h"
#include "script/state/ScriptPackFile.h"

namespace startup {

namespace fs = std::filesystem;
namespace CodePatchBootstrap = core::CodePatchBootstrap;
using client::BuildConfig;
using client::CLog;
using client::StartConfig;

// ---- Managed code

void DllFuHuaStep::Start() {
    if (!BuildConfig::fuhua || BuildConfig::isNatcpp || BuildConfig::codeVersion() >= StartConfig::codeVersion)
        return Finish();
    url_ = BuildConfig::CdnUrl + "/Game-Code_" + std::to_string(StartConfig::codeVersion) + ".dll";
    SendClick(100);
    Screen().ShowLoading("炼金术士正在研读新的配方...", 0, 2);
    AskSize();
}

void DllFuHuaStep::AskSize() {
    sizeTries_ = 0;
    AskServerForSize();
}

void DllFuHuaStep::AskServerForSize() {
    engine::Log::Info("第" + std::to_string(sizeTries_) + "次请求DLL头信息");
    if (sizeTries_ > 0) url_ = BuildConfig::ReplaceNextResUrl(url_);
    engine::WebCall call = core::HttpUtils::CreateHttpWebRequest(url_);
    call.method = "HEAD";
    auto request = std::make_shared<engine::WebRequest>(std::move(call));
    request->timeout = 1;
    request->Send(On(&DllFuHuaStep::OnSize));
}

void DllFuHuaStep::OnSize(std::shared_ptr<engine::WebRequest> request) {
    constexpr int kTries = 3;
    if (request->Status() == 200 && request->ErrorText().empty()) {
        size_ = request->ContentLength();
        return Screen().AskForDownload(size_, On(&DllFuHuaStep::DownloadLibrary));
    }
    const bool hasFailed = !request->ErrorText().empty();
    engine::Log::Error(
        "请求DLL文件头信息失败！ url:" + url_ +
        (hasFailed ? "  error:" + request->ErrorText() : "  StatusCode:" + std::to_string(request->Status())));
    if (hasFailed && ++sizeTries_ < kTries) return AskServerForSize();
    Screen().ShowNetworkAlert("1001", On(&DllFuHuaStep::AskSize));
}

void DllFuHuaStep::DownloadLibrary() {
    if (downloads_++ == 0) SendClick(200);
    Screen().ShowLoading("炼金术士正在调配新的药剂...", 0, 4);
    DownloadSigned(url_, 0, On(&DllFuHuaStep::OnLibrary), On(&DllFuHuaStep::OnLibraryFailed));
}

void DllFuHuaStep::OnLibraryFailed() {
    if (!isNetworkLost_) url_ = BuildConfig::ReplaceNextResUrl(url_);  // its copy is no good
    Screen().ShowNetworkAlert("1002", On(&DllFuHuaStep::DownloadLibrary));
}

void DllFuHuaStep::OnLibrary(core::Bytes library) {
    if (size_ >= 0 && std::cmp_not_equal(library.size(), size_)) {
        engine::Log::Error("下载DLL失败！！" + url_ + " has " + std::to_string(library.size()) + " bytes, not " +
                           std::to_string(size_));
        return OnLibraryFailed();
    }
    const std::string path = BuildConfig::GetDllPath(), secondPath = BuildConfig::GetDllPath2();
    // Only phones have the second place.
    const bool isSaved =
        core::FileUtils::CreateFile(path, "", library) &&
        (!BuildConfig::IsAndroid() || core::FileUtils::CreateFile(secondPath, "", library)) &&
        engine::Guard("code version", [] { BuildConfig::CacheNewCodeViersion(StartConfig::codeVersion); });
    if (!isSaved) {
        engine::Log::Error("保存DLL失败" + path + "  DllSaveResult:False");
        return Screen().ShowSaveFailedAlert("1003");
    }
    engine::Log::Info("保存DLL成功：" + path);
    Screen().RestartSoon(On(&DllFuHuaStep::OnRestart));
}

void DllFuHuaStep::OnRestart() {
    SendClick(300);
    CLog::Info("DllFuHuaStep Finish");
}

// ---- Native code

namespace {

constexpr PackUpdateStep::Texts kNativeTexts = {
    .pack = "natcode zip",
    .listLoaded = "OnNatcodeVersionListDownloadComplete",
    .listText = "version_list_natcode \n",
    .packLoaded = "OnDownloadNatcodeComplete",
    .packSaved = "save succ _natcodeDiffFileName = ",
    .packNotSaved = "save failed _natcodeDiffFileName = ",
};

}  // namespace

NatcppDiffJinHuaStep::NatcppDiffJinHuaStep()
    : PackUpdateStep(kNativeCode, {kStartConfig, kVersionConfig, kPackageScripts}, kNativeTexts, {.pack = 200}) {}

void NatcppDiffJinHuaStep::Start() {
    const int installed = BuildConfig::natcodeVersion(), announced = StartConfig::natcodeVersion;
    CLog::Info("NatcppDiffJinHuaStep start ver local:" + std::to_string(installed) +
               " server:" + std::to_string(announced));
    if (!BuildConfig::isNatcpp || !BuildConfig::fuhua || installed >= announced || announced <= 0) return Finish();
    if (!CodePatchBootstrap::IsThere()) {
        CLog::Warn("native code can't be updated on this device");
        return Finish();
    }
    release_ = PackRelease::NativeCode(announced, CodePatchBootstrap::get_arch_abi());
    SendClick(100);
    DownloadVersionList();
}

int NatcppDiffJinHuaStep::InstalledVersion() const {
    return fs::exists(CodePatchBootstrap::DataDir()) ? BuildConfig::natcodeVersion() : 0;
}

void NatcppDiffJinHuaStep::OnPackage(core::Bytes pack) {
    if (!IsListed(fromVersion_, core::Md5Util::GetBytesMd5(pack))) return OnBadPackage();
    const std::string name = release_->PackName(fromVersion_);
    if (!Save(name, pack)) return;
    if (!engine::Guard("natcode", [&] { Install(WritePath(name)); })) return Screen().ShowUnpackFailedAlert();

    const std::string error = CodePatchBootstrap::use_data_dir(CodePatchBootstrap::DataDir(), "");
    if (!error.empty()) {
        engine::Log::Error("use_data_dir return error:" + error);
        return Screen().ShowAlert("patch失败，请重启游戏！" + error, On(&NatcppDiffJinHuaStep::OnRestart), {}, "重启");
    }
    engine::Guard("natcode",
                  [] { core::FileUtils::DeletePathAndCurr(BuildConfig::CachePersistentDataPath + "/natcode"); });
    // Without the record each start would update and restart again.
    if (!engine::Guard("natcode version", [&] { BuildConfig::CacheNewNatcodeViersion(release_->Version()); }))
        return Screen().ShowSaveFailedAlert("4003");
    SendClick(300);
    RemoveFile(name);
    Screen().RestartSoon();
}

void NatcppDiffJinHuaStep::Install(const std::string& pack) {
    // The client may be running from the folder, and must never find half an update there: it changes as a whole.
    std::string folder = CodePatchBootstrap::DataDir();
    folder.pop_back();
    const std::string next = folder + "_next", last = folder + "_last";
    fs::remove_all(next);
    if (fromVersion_ != 0) fs::copy(folder, next, fs::copy_options::recursive);
    if (!script::ScriptPackFile::UnpackToFolder(pack, next, true)) throw engine::FileError("can't unpack " + pack);
    fs::remove_all(last);
    if (fs::exists(folder)) fs::rename(folder, last);
    fs::rename(next, folder);
    fs::remove_all(last);
}

void NatcppDiffJinHuaStep::OnRestart() {
    SendClick(400);
    Screen().RestartSoon();
}

}  // namespace startup
