/*
 * Maps a path inside a skin to a versioned one through the version table, and from there to a file
 * in the write folder or to an address on the content server. What is downloaded is stored under
 * that same versioned path, so a later request finds it locally, and a new version in the table
 * leads to a new name and a new download. Until init has set the key and read the table, the
 * lookups answer none.
 */
#include "startup/update/ResSkinManager.h"

#include <filesystem>

#include "client/config/BuildConfig.h"
#include "client/log/CLog.h"
#include "core/files/FileUtils.h"
#include "core/web/HttpUtils.h"
#include "engine/objects/Guard.h"
#include "media/movie/MoviePlayHelper.h"

namespace startup {

using client::BuildConfig;

namespace {

constexpr const char* kFolder = "/qdres/";

std::string StoredPath(const std::string& versionedPath) {
    return BuildConfig::GetWritePath() + kFolder + versionedPath;
}

}  // namespace

std::string ResSkinManager::SkinTablePath() {
    return BuildConfig::CachePersistentDataPath + "/skin.bytes";
}

void ResSkinManager::init(const std::string& newKey) {
    engine::Guard("skin init", [&] {
        // The old folder and entries are copied first, because the new key and the cleared table
        // would leave nothing to compare with.
        const std::string oldFolder = GetSkinName().value_or("");
        const auto oldEntries = table_.Entries();
        skinKey_ = newKey;
        table_.clear();
        table_.Parse(SkinTablePath(), newKey);
        core::FileUtils::EnsureDirectory(StoredPath(""));
        // Without a folder in the new table, for example when its file is gone, no entries are
        // there either, and every old file would count as outdated. So nothing is deleted unless
        // both tables know the skin.
        if (!oldFolder.empty() && !GetSkinName().value_or("").empty()) DeleteOutdatedSkinFiles(oldEntries);
    });
}

void ResSkinManager::DeleteOutdatedSkinFiles(const std::map<std::string, SkinResEntry>& oldEntries) const {
    for (const auto& [key, old] : oldEntries) {
        const auto now = table_.Entries().find(key);
        // With old version 3, a file stays if the new table also says 3. If the table says 4, or
        // has dropped the file, "a/b_3.png" is deleted.
        if (now != table_.Entries().end() && old.version >= now->second.version) continue;
        // Each file has its own guard, so that one which can't be deleted doesn't keep the others
        // from going.
        engine::Guard("skin file",
                      [&] { core::FileUtils::DeleteFile(StoredPath(table_.VersionedPath(key, old.version))); });
    }
}

ResSkinManager::Location ResSkinManager::ResolveSkinPath(const std::string& relativePath) const {
    const auto path = GetResSkinPath(relativePath);
    if (!path) return {};
    if (std::filesystem::exists(StoredPath(*path))) return {StoredPath(*path), std::nullopt};
    return {std::nullopt, BuildConfig::CdnUrl + kFolder + *path};
}

std::optional<std::string> ResSkinManager::GetResSkinPathLocalOrUrl(const std::string& relativePath) const {
    const Location location = ResolveSkinPath(relativePath);
    return location.localPath ? location.localPath : location.url;
}

bool ResSkinManager::LoadSkinTexture(const std::string& relativePath,
                                     engine::Delegate<void(const std::string&, engine::Texture2D*)> onLoaded) {
    const auto path = GetResSkinPathLocalOrUrl(relativePath);
    if (!path) return false;
    // There is a value to dereference here, since the path above was built from the same lookup.
    const std::string stored = StoredPath(*GetResSkinPath(relativePath));
    core::HttpUtils::Instance->DownloadTexture(BuildConfig::ToUrlPath(*path), std::move(onLoaded),
                                               *path == stored ? "" : stored);
    return true;
}

bool ResSkinManager::FetchSkinVideo(const std::string& relativePath,
                                    engine::Delegate<void(bool, const std::string&)> onFetched) {
    const Location location = ResolveSkinPath(relativePath);
    if (location.localPath) {
        // For a stored file the callback runs before this method returns, so the caller must be
        // ready for it by then.
        onFetched(true, *location.localPath);
        return true;
    }
    if (!location.url) return false;
    const std::string stored = StoredPath(*GetResSkinPath(relativePath));
    // Captures by value, as the download can end after this method's locals are gone.
    auto onDone = [=](core::HttpUtils::Request request) {
        const bool success = request->ErrorText().empty();
        onFetched(success, success ? stored : "error:networkerror");
    };
    core::HttpUtils::Instance->DownloadFile(*location.url, stored, onDone, true);
    return true;
}

void ResSkinManager::PlaySkinVideo(int findId, int index, const std::string& relativePath) {
    FetchSkinVideo(relativePath, [=](bool success, const std::string& path) {
        if (!success) return;
        client::CLog::Info("SkinPlayVideo True " + path);
        media::MoviePlayHelper::Instance->PlayUIVideoFullPath(findId, index, path);
    });
}

}  // namespace startup
