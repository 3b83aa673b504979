/*
 * Answers whether shapes are in view, in two separate ways. MainCameraFrustum keeps one camera and
 * a copy of its six planes, which stay as they are until Rebind or Recompute. OrthoViewTest keeps
 * nothing and measures the given camera's rectangle anew in each call.
 */
#include "render/camera/ViewTests.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/scene/Transform.h"

namespace render {

using engine::Camera;
using engine::Plane;
using engine::Vector2;
using engine::Vector3;

namespace {

engine::Handle<Camera> s_camera;
std::array<Plane, 6> s_sides;  // with normals to the inside
bool s_isKnown = false;

/// The middle and half the size of what it shows.
struct View {
    // Measured from the camera to its upper right corner, which holds for a camera that isn't
    // turned. One at (10, 5) with its corner at (18, 9) gives a half of (8, 4).
    explicit View(const Camera& camera) {
        const Vector3 place = camera.GetTransform().Position(), corner = camera.ViewportToWorldPoint({1, 1, 0});
        center = {place.x, place.y};
        half = {corner.x - place.x, corner.y - place.y};
    }
    Vector2 center, half;
};

}  // namespace

void MainCameraFrustum::Rebind(engine::Handle<Camera> camera) {
    s_camera = camera;
    Recompute();
}

void MainCameraFrustum::Recompute() {
    // Without a camera the old planes stay in s_sides, and this flag keeps the tests from using
    // them.
    s_isKnown = static_cast<bool>(s_camera);
    if (s_isKnown) std::ranges::copy(s_camera->FrustumPlanes(), s_sides.begin());
}

bool MainCameraFrustum::TestBox(Vector3 center, Vector3 extents) {
    return !s_isKnown || std::ranges::all_of(s_sides, [&](const Plane& side) {
        const Vector3 n = side.normal;
        // How far the box reaches along the normal. Extents (5, 10, 1) and normal (0.6, 0.8, 0)
        // give 3 + 8 = 11, so its center may lie up to 11 outside.
        const float reach = std::abs(n.x) * extents.x + std::abs(n.y) * extents.y + std::abs(n.z) * extents.z;
        return side.GetDistanceToPoint(center) + reach >= 0;
    });
}

bool MainCameraFrustum::TestSphereInside(Vector3 center, Vector3 radii) {
    const float radius = std::max({radii.x, radii.y, radii.z});
    return !s_isKnown ||
           std::ranges::all_of(s_sides, [&](const Plane& side) { return side.GetDistanceToPoint(center) > radius; });
}

ViewTestResult OrthoViewTest::TestPoint(const Camera& camera, float x, float y) {
    const View view(camera);
    const bool inside = std::abs(x - view.center.x) < view.half.x && std::abs(y - view.center.y) < view.half.y;
    return inside ? ViewTestResult::Full : ViewTestResult::None;
}

ViewTestResult OrthoViewTest::TestRect(const Camera& camera, Vector2 center, Vector2 halfSize) {
    const View view(camera);
    const float x = std::abs(center.x - view.center.x), y = std::abs(center.y - view.center.y);
    if (x >= view.half.x + halfSize.x || y >= view.half.y + halfSize.y) return ViewTestResult::None;
    const bool inside = x + halfSize.x <= view.half.x && y + halfSize.y <= view.half.y;
    return inside ? ViewTestResult::Full : ViewTestResult::Intersect;
}

ViewTestResult OrthoViewTest::TestCircle(const Camera& camera, Vector2 center, float radius) {
    const View view(camera);
    // Here x and y tell how far the center lies beyond the border, negative inside. With a half of
    // (8, 4), a circle 10 to the right has x = 2 and y = -4: radius 3 intersects, as 4 < 9, but
    // radius 2 only touches and gives None.
    const float x = std::abs(center.x - view.center.x) - view.half.x;
    const float y = std::abs(center.y - view.center.y) - view.half.y;
    if (x < -radius && y < -radius) return ViewTestResult::Full;
    const float distance = Vector2{std::max(x, 0.0f), std::max(y, 0.0f)}.SqrMagnitude();
    return distance < radius * radius ? ViewTestResult::Intersect : ViewTestResult::None;
}

}  // namespace render
