/*
 * Sets up the skin manager with the phone's game id, then downloads the skin table if the
 * announced version differs from the one on record or the file is missing. After a new table is
 * stored the manager is initialised again, and the ways that end the step load the background
 * before they finish it, except off Android.
 */
#include "startup/update/SkinConfigStep.h"

#include <filesystem>

#include "client/config/BuildConfig.h"
#include "client/config/StartConfig.h"
#include "engine/files/File.h"
#include "engine/objects/Guard.h"
#include "platform/phone/PhoneHelper.h"
#include "startup/update/ResSkinManager.h"

namespace startup {

using client::BuildConfig;
using client::StartConfig;

void SkinConfigStep::Start() {
    if (!BuildConfig::IsAndroid()) return Finish();
    ResSkinManager::Instance->init(platform::PhoneHelper::GetGid());
    CheckSkinTable();
}

void SkinConfigStep::CheckSkinTable() {
    const int version = StartConfig::skinVersion;
    const bool isCurrent =
        version == BuildConfig::skinVersion() && std::filesystem::exists(ResSkinManager::SkinTablePath());
    if (version < 1 || isCurrent) return OnReady();
    SendClick(100);
    DownloadSigned(BuildConfig::CdnUrl + "/qdres/skin_" + std::to_string(version) + ".bytes", 3,
                   On(&SkinConfigStep::OnSkinTableDownloaded), On(&SkinConfigStep::OnDownloadFailed));
}

void SkinConfigStep::OnDownloadFailed() {
    SendClick(300);
    if (!isNetworkLost_) return OnReady();
    Screen().ShowNetworkAlert("4003_1", On(&SkinConfigStep::CheckSkinTable));
}

void SkinConfigStep::OnSkinTableDownloaded(core::Bytes table) {
    SendClick(200);
    const bool isStored = engine::Guard("skin table", [&] {
        // A trial read into a temporary table throws on broken data before the good file is
        // overwritten. The version is recorded last, so a failed write leaves the old number and
        // the download is repeated.
        SkinVersionTable().Read(table, "");
        engine::File::Write(ResSkinManager::SkinTablePath(), table);
        BuildConfig::CacheNewSkinViersion(StartConfig::skinVersion);
    });
    if (!isStored) return OnDownloadFailed();  // the next start tries again
    auto& skins = *ResSkinManager::Instance;
    // The same key is used again, so that the manager reads the new table and drops files it has
    // outdated.
    skins.init(skins.SkinKey().value_or(""));
    OnReady();
}

void SkinConfigStep::OnReady() {
    Screen().LoadDefaultBackground();
    Finish();
}

}  // namespace startup
