/*
 * Works out what a flat map shows from frame to frame. ViewOf turns the camera into a rectangle,
 * Update hands it to Collect, which walks the tree and stamps what it finds with the frame's
 * number. That stamp drops duplicates, and afterwards tells which things of the last frame were
 * not found again.
 */
#include "scene/flat/EntityStreamer2D.h"

#include <algorithm>
#include <utility>

#include "core/config/ScreenConfig.h"
#include "engine/render/Camera.h"
#include "engine/scene/Node.h"
#include "scene/blocks/TreeBlocks.h"

namespace scene {

using engine::Rect;

EntityStreamer2D::EntityStreamer2D(const QuadTreeNode2D& root, std::size_t things) : root_(root), seenAt_(things) {
    for (auto* list : {&visible_, &before_, &gone_}) list->reserve(things);
}

Rect EntityStreamer2D::ViewOf(const engine::Camera& camera) {
    const engine::Vector3 middle = camera.GetTransform().Position();
    const float size = camera.orthographicSize, height = static_cast<float>(camera.PixelHeight()),
                aspect = static_cast<float>(camera.PixelWidth()) / std::max(height, 1.0f);
    // On small windows that is less than the camera shows.
    const float reach = 0.8f * 0.2f * size * height / core::ScreenConfig::PixelsPerUnit;
    // With size 5, a height of 1000 pixels and 100 pixels per unit, reach is 8: the view goes 8
    // down and 9.6 up. At 400 pixels reach is 3.2, so size takes over with 5 both ways.
    const float before = std::max(reach, size), beyond = std::max(1.2f * reach, size);
    return {middle.x - before * aspect, middle.y - before, (before + beyond) * aspect, before + beyond};
}

void EntityStreamer2D::Update(const Rect& view) {
    view_ = view;
    // Counted up before collecting, so that the first frame is 1 and the stamps, which start at 0,
    // match nothing.
    ++frame_;
    std::swap(visible_, before_);
    visible_.clear();
    Collect(root_);
    gone_.clear();
    std::ranges::copy_if(before_, std::back_inserter(gone_),
                         [this](std::uint16_t thing) { return seenAt_[thing] != frame_; });
}

void EntityStreamer2D::Collect(const QuadTreeNode2D& node) {
    const Rect box = node.Bounds();
    if (box.x >= view_.XMax() || view_.x >= box.XMax() || box.y >= view_.YMax() || view_.y >= box.YMax()) return;
    const bool isWhole =
        view_.x <= box.x && box.XMax() <= view_.XMax() && view_.y <= box.y && box.YMax() <= view_.YMax();
    // A square partly in view is asked through its children and its own list is passed over, so a
    // thing must also be named further down. One wholly in view answers for everything below it.
    if (!isWhole && node.depth < QuadTreeNode2D::kDeepest) {
        for (const auto& child : node.children)
            if (child) Collect(*child);
        return;
    }
    for (std::uint16_t thing : node.entityIds) {
        if (seenAt_[thing] == frame_) continue;
        seenAt_[thing] = frame_;
        visible_.push_back(thing);
    }
}

}  // namespace scene
