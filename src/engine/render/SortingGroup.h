#pragma once

#include <string_view>

#include "engine/scene/Component.h"

namespace engine {

/// Keeps the renderers of its node and all below together: they are drawn in its place among the others,
/// and by their own sorting among themselves.
class SortingGroup : public Component {
    ENGINE_TYPE(SortingGroup);

public:
    int sortingLayer = 0;  ///< see SortingLayer
    int sortingOrder = 0;
    /// Where the group stands among things of the same order: with 3002 after those of queue 3001. 0 is
    /// before all of them.
    int renderQueue = 0;

    /// The one that is active on the node itself; null where there is none.
    static const SortingGroup* On(const Node& node);
    static std::size_t ActiveCount();

    void OnEnable() override;
    void OnDisable() override;
};

/// The sorting layers, back to front: "Far Entity", "Terrain", "Scene Entity", "Default", "Top Most".
namespace SortingLayer {
/// 0 for "Default" and for unknown names.
int Find(std::string_view name);
/// Empty for a number that no layer has.
std::string_view Name(int layer);
}  // namespace SortingLayer

}  // namespace engine
