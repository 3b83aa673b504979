/*
 * Builds a text report of the loaded resources and writes it to the log. It walks through the
 * resource kinds, adds up the sizes of their loaded items, and lists them beside the counts of
 * live instances, largest first. Without a resource manager the totals are 0 and both lists are
 * empty.
 */
#include "tools/panels/ArrayTrackHook.h"

#include <algorithm>
#include <cstdint>
#include <vector>

#include "client/log/CLog.h"
#include "resource/items/ResourceManager.h"

namespace tools {
namespace {

using Tags = std::vector<std::pair<std::int64_t, std::string>>;

void AddTags(std::string& text, Tags tags) {
    // The sort is stable, so equal amounts keep their order: 5:a, 9:b, 5:c becomes 9:b, 5:a, 5:c.
    std::ranges::stable_sort(tags, std::greater{}, &Tags::value_type::first);
    for (const auto& [amount, tag] : tags) text += std::to_string(amount) + ":" + tag + "\n";
}

}  // namespace

std::string ArrayTrackHook::Describe() {
    std::int64_t bytes = 0, count = 0;
    Tags sizes, instances;
    if (resource::ResourceManager* resources = resource::ResourceManager::Instance) {
        for (int i = 0; i < static_cast<int>(resource::ResType::eMaxResTypeNum); ++i) {
            const auto kind = static_cast<resource::ResType>(i);
            const resource::ResMgr* manager = resources->GetManager(kind);
            // Kinds with nothing loaded get no line.
            if (!manager || manager->GetLoadedCount() == 0) continue;
            // Sums are kept in 64 bits, as sizes in bytes can pass the 2 GB limit of an int.
            std::int64_t size = 0;
            for (const auto& [id, item] : manager->GetLoadedResources()) size += resources->GetResSize(id);
            sizes.emplace_back(size, resource::ResTypeName(kind));
            bytes += size;
            count += manager->GetLoadedCount();
        }
        for (const auto& [id, number] : resource::ResourceItem::InstanceCounts())
            if (number > 0) instances.emplace_back(number, resources->GetResName(id));
    }
    std::string text = "bytes allSize:" + std::to_string(bytes) + " count:" + std::to_string(count) + "\nbytesSizes:\n";
    AddTags(text, std::move(sizes));
    text += "\n" + std::string(46, '-') + "\ninstanceCounts:\n";
    AddTags(text, std::move(instances));
    return text;
}

void ArrayTrackHook::Report() {
    client::CLog::Info(Describe());
}

}  // namespace tools
