/*
 * Finds the active sorting group of a node, and translates between the names and numbers of
 * sorting layers. Groups enter a map under their node when enabled and leave it when disabled, so
 * On is one lookup and does not walk up the tree.
 */
#include "engine/render/SortingGroup.h"

#include <iterator>
#include <unordered_map>

#include "engine/scene/Node.h"

namespace engine {
namespace {
using Groups = std::unordered_map<const Node*, const SortingGroup*>;
Groups& ActiveGroups() {
    static Groups& groups = *new Groups;
    return groups;
}
constexpr std::string_view kLayers[] = {"Far Entity", "Terrain", "Scene Entity", "Default", "Top Most"};
// The index that gets the number 0. Layers before it are negative: "Terrain" at index 1 is -2, and
// "Top Most" at index 4 is 1. The order of the names thus decides the numbers.
constexpr int kDefault = 3;
}  // namespace

ENGINE_DEFINE(SortingGroup, Component, "SortingGroup") {
    type.Stored("sortingLayer", &SortingGroup::sortingLayer)
        .Stored("sortingOrder", &SortingGroup::sortingOrder)
        .Stored("renderQueue", &SortingGroup::renderQueue);
}

const SortingGroup* SortingGroup::On(const Node& node) {
    auto found = ActiveGroups().find(&node);
    return found == ActiveGroups().end() ? nullptr : found->second;
}

std::size_t SortingGroup::ActiveCount() {
    return ActiveGroups().size();
}
void SortingGroup::OnEnable() {
    ActiveGroups()[&GetNode()] = this;
}
void SortingGroup::OnDisable() {
    ActiveGroups().erase(&GetNode());
}

int SortingLayer::Find(std::string_view name) {
    for (int i = 0; i < static_cast<int>(std::size(kLayers)); ++i)
        if (kLayers[i] == name) return i - kDefault;
    return 0;
}

std::string_view SortingLayer::Name(int layer) {
    // Undoes the shift of Find: -2 becomes index 1 again, while 2 becomes 5 and has no name.
    int index = layer + kDefault;
    return index >= 0 && index < static_cast<int>(std::size(kLayers)) ? kLayers[index] : std::string_view();
}

}  // namespace engine
