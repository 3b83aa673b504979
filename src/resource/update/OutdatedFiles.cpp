/*
 * Deletes downloaded files whose version the resources' table has passed. Find collects versioned
 * files on a worker, Choose compares them with the table's records, and a second piece of work
 * deletes the outdated ones. The Sweep carries the list from one step to the next, and the table
 * is read in Choose alone.
 */
#include "resource/update/OutdatedFiles.h"

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "core/parallel/ThreadPool.h"
#include "engine/strings/Convert.h"
#include "resource/items/ResTables.h"
#include "resource/items/ResourceManager.h"
#include "resource/packs/ResourceFiles.h"
#include "resource/registry/ResInfoResource.h"
#include "resource/update/ResUpdateManager.h"

namespace resource {

namespace fs = std::filesystem;

namespace {

constexpr std::string_view kMark = "_v";  ///< between a file's name and its version

struct Sweep {
    struct File {
        std::string path, ending;
        int version;
        bool isKnown = false, isNeeded = false;
    };
    // Copied when the sweep is made, so the worker doesn't read the static member.
    const std::string root = ResInfo::s_writableRoot;
    std::unordered_multimap<std::string, File> files;  ///< by folder and name

    void Find(const engine::Value&) {
        std::error_code none;
        // With the error code, a folder that can't be read ends the search instead of throwing.
        // What was found until then is still used.
        for (fs::recursive_directory_iterator entry(root, none), end; entry != end; entry.increment(none)) {
            std::string path = entry->path().string();
            // The last mark counts, and the first dot after it. With root "/data/",
            // "/data/ui/main_v12.ab" gives the name "ui/main", version 12 and the ending ".ab".
            const std::size_t mark = path.rfind(kMark), dot = path.find('.', mark == path.npos ? 0 : mark);
            // A mark inside the root itself is no version, and the subtraction below would
            // underflow with it.
            if (mark == path.npos || mark < root.size() || dot == path.npos || !entry->is_regular_file(none)) continue;
            const std::size_t number = mark + kMark.size();
            const auto version = engine::ParseNumber<int>(std::string_view(path).substr(number, dot - number));
            if (!version) continue;
            // Both are cut out before `path` is moved into the entry.
            std::string name = path.substr(root.size(), mark - root.size()), ending = path.substr(dot);
            files.emplace(std::move(name), File{std::move(path), std::move(ending), *version});
        }
    }

    void Choose(int) {
        // The manager may have gone while the worker searched, so it is tested again.
        const auto table = ResourceManager::Instance ? ResUpdateManager::Table() : nullptr;
        if (!table || files.empty()) return;
        for (const auto& [id, info] : table->GetRecords()) {
            // The key has to be built just as Find cuts it: folder and name, without version and
            // ending. Several versions of one file share it.
            const auto [first, last] = files.equal_range(info->m_Url + info->name());
            for (auto file = first; file != last; ++file) {
                if (file->second.ending != ResKindUtil::GetKindExtension(info->m_Type)) continue;
                file->second.isKnown = true;
                // One record that needs the file is enough to keep it. With version 14 in the
                // table, version 12 is outdated, while 14 and 15 stay. Files of ids up to
                // kLastOwnId are kept in any version.
                file->second.isNeeded |= id <= kLastOwnId || file->second.version >= info->m_Version;
            }
        }
        std::vector<std::string> outdated;
        for (auto& [name, file] : files)
            if (file.isKnown && !file.isNeeded) outdated.push_back(std::move(file.path));
        if (outdated.empty()) return;
        core::ThreadPoolManager::Instance->QueueWork(
            [outdated = std::move(outdated)](const engine::Value&) {
                std::error_code none;
                for (const std::string& path : outdated) fs::remove(path, none);
            },
            {}, core::eWorkerIO);
    }
};

}  // namespace

void DeleteOutdatedFiles() {
    const ResInfoPtr own = ResourceManager::Instance->GetResInfo(ResInfoResource::kId);
    // If the table's own pack file exists, a downloaded table is in use rather than the package's,
    // and nothing is swept.
    if (std::error_code none; !own || fs::exists(own->GetPackFilePath(), none)) return;
    auto sweep = std::make_shared<Sweep>();
    core::ThreadPoolManager::Instance->QueueWork({sweep, &Sweep::Find}, {sweep, &Sweep::Choose}, core::eWorkerIO);
}

}  // namespace resource
