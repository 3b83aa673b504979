/*
 * Keeps callback numbers under the instance id of their node, and sweeps out ended nodes as the
 * table grows.
 */
#include "ui/base/StreamDataBehaviour.h"

#include <algorithm>

#include "engine/scene/Node.h"

namespace ui {

ENGINE_DEFINE(StreamDataBehaviour, engine::Component, "Tessark.CommonSystem.UICommon.StreamDataBehaviour") {}

int CallbackIds::Key(const engine::Node& node) {
    return node.GetInstanceID();
}

int CallbackIds::Find(const engine::Node& node) const {
    auto found = entries_.find(Key(node));
    return found == entries_.end() ? 0 : found->second.id;
}

void CallbackIds::Set(const engine::Node& node, int id) {
    // Sweeping waits for a doubled size, which keeps it rare: with 100 entries left the next comes
    // at 200, and never below 64.
    if (entries_.size() >= nextSweep_) {
        std::erase_if(entries_, [](const auto& entry) { return !entry.second.node; });
        nextSweep_ = std::max<std::size_t>(64, entries_.size() * 2);
    }
    entries_.insert_or_assign(Key(node), Entry{&node, id});
}

}  // namespace ui
