#include "startup/update/PackRelease.h"

#include <filesystem>

#include "core/files/Md5Util.h"
#include "data/table/ConvertUtil.h"
#include "engine/files/File.h"
#include "engine/log/Log.h"
#include "engine/strings/Utf8.h"
#include "startup/update/PackDiff.h"

namespace startup {

VersionList ParseVersionList(std::string_view text) {
    VersionList list;
    int index = 0;
    for (std::string line : data::ConvertUtil::Split(text, '\n')) {
        if (line.ends_with('\r')) line.pop_back();
        if (!line.empty()) {
            const std::vector<std::string> fields = data::ConvertUtil::Split(line, ' ');
            const auto version = engine::ParseNumber<std::int32_t>(fields[0]);
            const auto size = fields.size() == 4 ? engine::ParseNumber<std::int64_t>(fields[2]) : std::nullopt;
            if (version && size)
                list[*version] = {engine::ParseNumber<std::int32_t>(fields[1]).value_or(0), *size,
                                  engine::ToLower(fields[3])};
            else
                engine::Log::Error("lua version list bad format, line = " + std::to_string(index) + " text=" + line);
        }
        ++index;
    }
    return list;
}

std::string WriteVersionList(const VersionList& list) {
    std::string text;
    for (const auto& [version, entry] : list)
        text += std::to_string(version) + " " + std::to_string(entry.target) + " " + std::to_string(entry.size) + " " +
                entry.md5 + "\n";
    return text;
}

PackRelease PackRelease::Scripts(int version, bool is64) {
    const std::string width = is64 ? "64" : "32", to = std::to_string(version);
    return {version, "version_list_" + width + "_" + to + ".txt", "LuaDiff" + width + "_", "to" + to};
}
PackRelease PackRelease::NativeCode(int version, const std::string& abi) {
    const std::string to = std::to_string(version) + "_" + abi;
    return {version, "version_list_" + to + ".txt", "natcodeDiff_", "to" + to};
}

std::string PackRelease::PackName(int fromVersion) const {
    return start_ + std::to_string(fromVersion) + end_ + ".zip";
}
std::string PackRelease::FileListName() const {
    return start_ + "0" + end_ + ".txt";
}

void PackRelease::Publish(const std::string& folder, const std::string& pack,
                          const std::map<int, std::string>& olderPacks) const {
    const std::string root = folder + "/";
    engine::File::Copy(pack, root + PackName(0));
    engine::File::Write(root + FileListName(), PackDiff::WriteFileList(pack));
    VersionList list;
    auto add = [&](int fromVersion) {
        const std::string path = root + PackName(fromVersion);
        list[fromVersion] = {version_, static_cast<std::int64_t>(std::filesystem::file_size(path)),
                             engine::ToLower(core::Md5Util::GetFileMd5(path))};
    };
    add(0);
    for (const auto& [version, olderPack] : olderPacks) {
        PackDiff::Make(olderPack, pack, root + PackName(version));
        add(version);
    }
    // Clients begin with this one, so it comes when all others are there.
    engine::File::Write(root + versionListName_, WriteVersionList(list));
}

}  // namespace startup
