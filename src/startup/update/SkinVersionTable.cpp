/*
 * Reads and writes the binary skin table and answers lookups in it. A lookup goes in two stages:
 * the key gives a folder, and the folder with the relative path gives the file's entry and
 * version. Reading depends on the same order, since the folders are needed to pick the files that
 * belong to the key. Lookups that find nothing answer none or 0 and don't throw.
 */
#include "startup/update/SkinVersionTable.h"

#include "core/files/FileUtils.h"
#include "core/stream/QelmarStream.h"
#include "data/table/ConvertUtil.h"
#include "engine/files/File.h"
#include "engine/log/Log.h"

namespace startup {

void SkinVersionTable::Parse(const std::string& path, const std::string& filterKey) {
    try {
        // Read fills the maps as it goes, so entries taken before an exception remain.
        if (auto bytes = core::FileUtils::ReadFile(path)) Read(std::move(*bytes), filterKey);
    } catch (const std::exception& error) {
        engine::Log::Error(std::string("SkinVersionData Parse Error ") + error.what());
    }
}

void SkinVersionTable::Read(core::Bytes bytes, const std::string& filterKey) {
    core::QelmarStream stream(std::move(bytes));
    // The stream has no offsets to jump by, so both values must be read to get to the count.
    stream.ReadString();
    stream.ReadInt();
    for (int left = stream.ReadInt(); left > 0; --left) {
        std::string key = stream.ReadString(), folder = stream.ReadString();
        // A filter of "12" keeps the keys "12" and "a_12", though GetSkinFolder then finds only
        // the exact one. Of equal keys the first wins.
        if (key.ends_with(filterKey)) folders_.try_emplace(std::move(key), std::move(folder));
    }
    std::string prefix;
    // Without a folder for the key, "NAN" stands in as the prefix. An empty prefix would let the
    // files of all skins through.
    if (!filterKey.empty()) prefix = GetSkinFolder(filterKey).value_or("NAN");
    for (int left = stream.ReadInt(); left > 0; --left) {
        std::string key = stream.ReadString(), path = stream.ReadString();
        const int version = stream.ReadInt();
        if (!key.starts_with(prefix)) continue;
        // Keys become paths at which files are stored and deleted, so one that leads out of the
        // folder is skipped, and reading goes on with the next.
        if (engine::File::StaysInside(key))
            entries_.try_emplace(std::move(key), SkinResEntry{std::move(path), version});
        else
            engine::Log::Error("a skin has a file outside its folder: " + key);
    }
}

// Must keep the order and types that Read expects; the first two values are mere placeholders.
core::Bytes SkinVersionTable::Write(const std::map<std::string, std::string>& folders,
                                    const std::map<std::string, SkinResEntry>& files) {
    core::QelmarStream stream;
    stream.WriteString("");
    stream.WriteInt(0);
    stream.WriteInt(static_cast<int>(folders.size()));
    for (const auto& [key, folder] : folders) {
        stream.WriteString(key);
        stream.WriteString(folder);
    }
    stream.WriteInt(static_cast<int>(files.size()));
    for (const auto& [key, file] : files) {
        stream.WriteString(key);
        stream.WriteString(file.path);
        stream.WriteInt(file.version);
    }
    return *stream.DetachMemoryStream();
}

std::optional<std::string> SkinVersionTable::GetSkinFolder(const std::optional<std::string>& key) const {
    if (!key) return std::nullopt;
    const auto folder = folders_.find(*key);
    if (folder != folders_.end()) return folder->second;
    engine::Log::Warning("gid：" + *key + "映射不到皮肤");
    return std::nullopt;
}

std::optional<std::string> SkinVersionTable::GetVersionedPath(const std::optional<std::string>& key,
                                                              const std::string& relativePath) const {
    const auto folder = GetSkinFolder(key);
    if (!folder) return std::nullopt;
    // Folder "s1" and path "ui/a.png" give the key "s1/ui/a.png", which with version 7 becomes
    // "s1/ui/a_7.png".
    const std::string resourceKey = *folder + "/" + relativePath;
    const auto entry = entries_.find(resourceKey);
    if (entry != entries_.end()) return VersionedPath(resourceKey, entry->second.version);
    engine::Log::Warning("gid：" + *key + " relpath:" + relativePath + "获取不到皮肤资源");
    return std::nullopt;
}

int SkinVersionTable::GetVersion(const std::optional<std::string>& key, const std::string& relativePath) const {
    const auto folder = GetSkinFolder(key);
    // A missing folder is treated like a missing file, so both give 0.
    const auto entry = folder ? entries_.find(*folder + "/" + relativePath) : entries_.end();
    return entry == entries_.end() ? 0 : entry->second.version;
}

std::string SkinVersionTable::VersionedPath(const std::string& resourceKey, int version) {
    return data::ConvertUtil::InsertBeforeExtension(resourceKey, "_" + std::to_string(version));
}

}  // namespace startup
