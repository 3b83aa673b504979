/*
 * Keeps a limit and a running tally for each registered key. IsVisible adds to the tally, so
 * ResetFrameCounts has to run between frames.
 */
#include "core/service/RenderObjectVisiableMask.h"

#include <string>
#include <unordered_map>

#include "engine/log/Log.h"

namespace core {
namespace {

struct Count {
    std::uint32_t limit = 0, shown = 0;
};
std::unordered_map<std::uint32_t, Count> s_counts;

}  // namespace

void RenderObjectVisiableMask::SetROVCount(std::uint32_t key, std::uint32_t limit) {
    if (key)
        s_counts[key].limit = limit;
    else
        engine::Log::Warning("RenderObjectVisiableMask.SetROVCount rovVal = 0!");
}

void RenderObjectVisiableMask::DelROVCount(std::uint32_t key) {
    if (!s_counts.erase(key))
        engine::Log::Warning("RenderObjectVisiableMask.DelROVCount rov 不存在，rovVla = " + std::to_string(key));
}

void RenderObjectVisiableMask::ResetFrameCounts() {
    for (auto& [key, count] : s_counts) count.shown = 0;
}

bool RenderObjectVisiableMask::IsVisible(std::uint32_t key, bool shown) {
    if (key & mask_) return false;
    auto found = s_counts.find(key);
    // The order matters: a key without a limit and an object that isn't shown leave the tally
    // alone. With a limit of 2, the third object is refused.
    return found == s_counts.end() || !shown || ++found->second.shown <= found->second.limit;
}

}  // namespace core
