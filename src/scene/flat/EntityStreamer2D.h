#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/maths/Vector.h"

namespace engine {
class Camera;
}

namespace scene {

struct QuadTreeNode2D;

/// Tells which things of a flat map the camera sees, by the map's tree:
///
///     view.Update(EntityStreamer2D::ViewOf(camera));
///     for (int thing : view.GetGone()) Release(thing);
///     for (int thing : view.GetVisible()) Show(thing);
///
/// Things are named by their places in the map's list. The view is as coarse as the tree's smallest squares, and nobody
/// asks a thing's own box: it can show more than that. A frame allocates nothing.
class EntityStreamer2D {
public:
    /// The tree outlives it, and names none but so many things.
    EntityStreamer2D(const QuadTreeNode2D& root, std::size_t things);

    /// What the camera shows and what lies around it, mostly to the right and above.
    static engine::Rect ViewOf(const engine::Camera& camera);
    /// Once a frame.
    void Update(const engine::Rect& view);

    std::span<const std::uint16_t> GetVisible() const { return visible_; }
    /// What one could see before this frame, and can't any more.
    std::span<const std::uint16_t> GetGone() const { return gone_; }

private:
    void Collect(const QuadTreeNode2D& node);

    const QuadTreeNode2D& root_;
    engine::Rect view_;
    std::vector<std::uint16_t> visible_, before_, gone_;
    std::vector<std::uint32_t> seenAt_;  ///< of each thing: the latest frame in which it was visible
    std::uint32_t frame_ = 0;
};

}  // namespace scene
