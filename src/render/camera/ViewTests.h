#pragma once

#include "engine/maths/Geometry.h"
#include "engine/render/Camera.h"

namespace render {

enum class ViewTestResult : int { None = 0, Intersect = 1, Full = 2 };
/// None for an unknown number.
constexpr ViewTestResult ToViewTestResult(int value) {
    return value == 1 || value == 2 ? static_cast<ViewTestResult>(value) : ViewTestResult::None;
}

/// What the player's camera sees, as it stood at this frame's start. Main thread only.
namespace MainCameraFrustum {

/// None sees everything.
void Rebind(engine::Handle<engine::Camera> camera);
void Recompute();

/// False only for a box that lies outside of one side as a whole.
bool TestBox(engine::Vector3 center, engine::Vector3 extents);
/// Whether a ball as large as the largest of the radii lies inside, off all sides.
bool TestSphereInside(engine::Vector3 center, engine::Vector3 radii);

}  // namespace MainCameraFrustum

/// What a camera without perspective sees, in the plane of x and y. Of what only touches the border nothing is seen.
namespace OrthoViewTest {

ViewTestResult TestPoint(const engine::Camera& camera, float x, float y);
ViewTestResult TestRect(const engine::Camera& camera, engine::Vector2 center, engine::Vector2 halfSize);
ViewTestResult TestCircle(const engine::Camera& camera, engine::Vector2 center, float radius);

}  // namespace OrthoViewTest

}  // namespace render
