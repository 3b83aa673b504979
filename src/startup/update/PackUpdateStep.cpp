#include "startup/update/PackUpdateStep.h"

#include <filesystem>

#include "client/config/BuildConfig.h"
#include "client/config/SignedFiles.h"
#include "client/log/CLog.h"
#include "core/files/FileUtils.h"
#include "engine/log/Log.h"
#include "engine/strings/Utf8.h"
#include "engine/web/WebRequest.h"

namespace startup {

using client::BuildConfig;
using client::CLog;

std::string WritePath(const std::string& name) {
    return BuildConfig::GetWritePath() + "/" + name;
}
void RemoveFile(const std::string& name) {
    std::error_code ignored;
    std::filesystem::remove(WritePath(name), ignored);
}

namespace {

/// The next files are asked of the server that had this one: those before it may be out of reach, and each file would
/// wait for them again.
void StayWithServerOf(const std::string& url) {
    for (std::size_t i = 0; i < BuildConfig::cdnIpAddressList.size() && !url.starts_with(BuildConfig::CdnUrl); ++i)
        BuildConfig::CdnUrl = BuildConfig::ReplaceNextResUrl(BuildConfig::CdnUrl);
}

}  // namespace

void DownloadStep::Download(const std::string& url, int timeout, engine::Delegate<void(core::Bytes)> onLoaded,
                            engine::Delegate<void()> onFailed) {
    auto onDone = [=, self = shared_from_this(), this](std::shared_ptr<engine::WebRequest> request) {
        const std::string error = request->ErrorText();
        isNetworkLost_ = request->HasNetworkError();
        core::Bytes file = request->TakeBytes();
        Screen().StopLoader();
        if (error.empty()) {
            loadedUrl_ = request->call.url;
            StayWithServerOf(loadedUrl_);
            return onLoaded(std::move(file));
        }
        engine::Log::Error("下载" + url + "失败！！" + error);
        onFailed();
    };
    Screen().StartLoader(url, onDone, timeout, false);
}

void DownloadStep::DownloadSigned(const std::string& url, int timeout, engine::Delegate<void(core::Bytes)> onLoaded,
                                  engine::Delegate<void()> onFailed, std::size_t badOnes) {
    if (!client::SignedFiles::NeedSignatures()) return Download(url, timeout, onLoaded, onFailed);
    auto onFile = [=, self = shared_from_this(), this](core::Bytes file) {
        auto onSignature = [=, this, fileUrl = loadedUrl_, file = std::move(file)](core::Bytes signature) {
            const std::string name = url.substr(url.rfind('/') + 1);
            if (client::SignedFiles::IsGood(name, file, std::string(signature.begin(), signature.end())))
                return onLoaded(file);
            if (badOnes + 1 >= BuildConfig::cdnIpAddressList.size()) return onFailed();
            DownloadSigned(BuildConfig::ReplaceNextResUrl(fileUrl), timeout, onLoaded, onFailed, badOnes + 1);
        };
        Download(loadedUrl_ + client::SignedFiles::kEnding, timeout, onSignature, onFailed);
    };
    Download(url, timeout, onFile, onFailed);
}

const PackUpdateStep::Texts PackUpdateStep::kScriptTexts = {
    .pack = "lua zip",
    .listLoaded = "OnVersionListDownloadComplete",
    .listText = "version_list_lua \n",
    .packLoaded = "OnDownloadLuaComplete",
    .packSaved = "save lua succ _luaFileName = ",
    .packNotSaved = "save lua failed _luaFileName = ",
};

void PackUpdateStep::Report(int milestone) const {
    if (milestone != 0) SendClick(milestone);
}

// ---- The list

void PackUpdateStep::DownloadVersionList() {
    Screen().ShowLoading("信使正快马加鞭赶来...", 0, 2);
    DownloadSigned(BuildConfig::CdnUrl + "/" + release_->VersionListName(), 3, On(&PackUpdateStep::OnListLoaded),
                   On(&PackUpdateStep::OnListFailed));
}

void PackUpdateStep::OnListFailed() {
    Report(milestones_.listFailed);
    Screen().ShowNetworkAlert("4001", On(&PackUpdateStep::DownloadVersionList));
}

void PackUpdateStep::OnListLoaded(core::Bytes bytes) {
    Report(milestones_.listLoaded);
    CLog::InfoU(texts_.listLoaded + std::to_string(release_->Version()));
    const std::string text(bytes.begin(), bytes.end());
    engine::Log::Info(texts_.listText + text);
    versionList_ = ParseVersionList(text);
    for (auto& [from, entry] : versionList_) entry.target = release_->Version();
    OnVersionList();
}

// ---- The pack

void PackUpdateStep::DownloadPackage() {
    const int installed = InstalledVersion();
    fromVersion_ = versionList_.contains(installed) ? installed : 0;
    Report(milestones_.pack);
    if (!versionList_.contains(fromVersion_)) {
        engine::Log::Error(release_->VersionListName() + " has no full pack");
        return OnBadPackage();
    }
    Screen().ShowLoading("商队正满载宝物穿越山谷...", 0, 2);
    Download(BuildConfig::CdnUrl + "/" + release_->PackName(fromVersion_), 0, On(&PackUpdateStep::OnPackageLoaded),
             On(&PackUpdateStep::OnPackageFailed));
}

void PackUpdateStep::OnPackageFailed() {
    Report(milestones_.packFailed);
    Screen().ShowNetworkAlert("4002", On(&PackUpdateStep::DownloadPackage));
}

void PackUpdateStep::OnPackageLoaded(core::Bytes pack) {
    CLog::InfoU(texts_.packLoaded + std::to_string(release_->Version()));
    Report(milestones_.packLoaded);
    OnPackage(std::move(pack));
}

bool PackUpdateStep::IsListed(int version, const std::string& md5) const {
    const auto entry = versionList_.find(version);
    const std::string local = engine::ToLower(md5), listed = entry == versionList_.end() ? "" : entry->second.md5;
    CLog::Debug(std::string(texts_.pack) + " md5 校验 local:" + local + " server:" + listed);
    return !local.empty() && local == listed;
}

void PackUpdateStep::OnBadPackage() {
    BuildConfig::CdnUrl = BuildConfig::ReplaceNextResUrl(BuildConfig::CdnUrl);  // its copy may be the damaged one
    if (++badPackages_ < BuildConfig::cdnIpAddressList.size()) return DownloadVersionList();
    badPackages_ = 0;
    Screen().ShowNetworkAlert("4002", On(&PackUpdateStep::DownloadVersionList));
}

bool PackUpdateStep::Save(const std::string& name, const core::Bytes& pack) {
    if (core::FileUtils::CreateFile(WritePath(""), name, pack)) {
        CLog::InfoU(texts_.packSaved + name + " Path = " + BuildConfig::GetWritePath());
        return true;
    }
    engine::Log::Error(texts_.packNotSaved + name + " persistentDataPath = " + BuildConfig::CachePersistentDataPath);
    Screen().ShowSaveFailedAlert("4003");
    return false;
}

}  // namespace startup
