#pragma once

#include "ui/widget/AnchorPoint.h"

namespace ui {

/// What the interface asks of cameras, the screen and colliders. Other headers add further tools to the namespace.
namespace UITools {

/// The camera that draws the layer: one of the interface's, the main camera, or any other. The first one found
/// answers for all layers, for as long as it lives. Null where there is none.
engine::Camera* FindCameraForLayer(int layer);
/// Has it looked for again: a new interface has cameras of its own.
void ForgetCamera();
/// Pixels.
engine::Vector2 GetScreenSize();

/// What the camera shows, so far in front of it: the corners, and the middles of the sides. In the world, or in the
/// space of `relativeTo`.
FourPoints GetWorldCorners(const engine::Camera& camera, float depth, const engine::Transform* relativeTo = nullptr);
FourPoints GetSides(const engine::Camera& camera, float depth, const engine::Transform* relativeTo = nullptr);
/// Half way between its near and far planes.
float MiddleDepth(const engine::Camera& camera);

/// Fits the node's collider to its widget, or else to the widgets below. The first one adds a collider where there is
/// none.
void AddWidgetCollider(engine::Node& node, bool considerInactive = false);
void UpdateWidgetCollider(engine::Node& node, bool considerInactive = false);

}  // namespace UITools
}  // namespace ui
