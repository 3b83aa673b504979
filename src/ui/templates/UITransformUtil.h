#pragma once

#include <string>

#include "engine/scene/Node.h"

namespace ui {

/// Which edges of the screen something keeps to.
enum AnchorMode : int {
    AnchorNone = 0,
    AnchorCenter = 1,
    AnchorLeft = 2,
    AnchorTop = 3,
    AnchorRight = 4,
    AnchorBottom = 5,
    AnchorTopLeft = 6,
    AnchorTopRight = 7,
    AnchorBottomLeft = 8,
    AnchorBottomRight = 9,
};

/// Puts things of the interface below others, and at the screen's edges. Main thread only.
namespace UITransformUtil {

/// No turn and scale 1; the local position becomes zero if `resetPosition` says so.
void ResetTransform(engine::Transform& transform, bool resetPosition);
/// It keeps its place in the world, unless that is reset, and takes the parent's layer.
void SetParent(engine::Transform& child, engine::Transform& parent, bool resetPosition);
void SetParentObject(engine::Node& child, engine::Node& parent, bool resetPosition);
/// Gives it the layer of the other, with all below it.
void MatchLayer(engine::Node& object, const engine::Node& parent);
/// With all below it. Nothing for none.
void SetLayer(engine::Node* object, int layer);
/// Switches the node's parent, where it has one.
void SetParentActive(engine::Node& object, bool active);

/// The names from the scene's root on, with a "/" before each.
std::string GetPath(const engine::Transform& transform);

struct Anchor {
    int mode = AnchorNone;
    float x = 0, y = 0;    ///< inwards from the edges; without a mode the place itself
    bool isLocal = false;  ///< without a mode: the place counts from the parent. At an edge it always does.
};
/// Whole units of the interface at an edge. A panel on the node tells its size.
engine::Vector3 GetAnchorPosition(engine::Transform& transform, const Anchor& anchor, bool apply = false);

}  // namespace UITransformUtil
}  // namespace ui
