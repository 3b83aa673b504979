/*
 * Answers overlaps and rays in the world's x and y for flat shapes. Boxes and polygons supply
 * Corners in their own space; the base class moves these into the world at each query and tests
 * the edges. Circles go by center and radius instead. Enabled colliders are kept in one list.
 */
#include "engine/physics/Collider2D.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"

namespace engine {

ENGINE_DEFINE(Collider2D, Component, "Collider2D") {
    type.Stored("offset", &Collider2D::offset).Stored("isTrigger", &Collider2D::isTrigger);
}
ENGINE_DEFINE(BoxCollider2D, Collider2D, "BoxCollider2D") {
    type.Stored("size", &BoxCollider2D::size);
}
ENGINE_DEFINE(PolygonCollider2D, Collider2D, "PolygonCollider2D") {
    type.Stored("points", &PolygonCollider2D::points);
}
ENGINE_DEFINE(CircleCollider2D, Collider2D, "CircleCollider2D") {
    type.Stored("radius", &CircleCollider2D::radius);
}
ENGINE_DEFINE(Rigidbody2D, Component, "Rigidbody2D") {}

namespace {

std::vector<Collider2D*>& ActiveColliders2D() {
    static std::vector<Collider2D*>& list = *new std::vector<Collider2D*>;
    return list;
}

float Cross(Vector2 a, Vector2 b) {
    return a.x * b.y - a.y * b.x;
}

// Counts the edges that a line from the point towards larger x crosses; an odd number means
// inside. Level edges fail the first test, so the division never meets a zero.
bool Contains(const std::vector<Vector2>& corners, Vector2 point) {
    bool inside = false;
    for (std::size_t i = 0, last = corners.size() - 1; i < corners.size(); last = i++) {
        Vector2 a = corners[i], b = corners[last];
        if ((a.y > point.y) != (b.y > point.y) && point.x < a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y))
            inside = !inside;
    }
    return inside;
}

float DistanceToLine(Vector2 a, Vector2 b, Vector2 point) {
    Vector2 way = b - a;
    // The nearest point, as a part of the way from a to b, kept between the ends. Two equal
    // corners count as a single point.
    float part = way.SqrMagnitude() > 0 ? Clamp01(Dot(point - a, way) / way.SqrMagnitude()) : 0;
    return Distance(point, a + way * part);
}

}  // namespace

const std::vector<Collider2D*>& Collider2D::Active() {
    return ActiveColliders2D();
}
void Collider2D::OnEnable() {
    ActiveColliders2D().push_back(this);
}
void Collider2D::OnDisable() {
    std::erase(ActiveColliders2D(), this);
}

Vector2 Collider2D::ToWorld(Vector2 point) const {
    // The offset is added in the node's own space, so it turns and scales along.
    Vector3 world = GetTransform().TransformPoint({point.x + offset.x, point.y + offset.y, 0});
    return {world.x, world.y};
}

std::vector<Vector2> Collider2D::WorldCorners() const {
    std::vector<Vector2> corners = Corners();
    for (Vector2& corner : corners) corner = ToWorld(corner);
    return corners;
}

bool Collider2D::OverlapCircle(Vector2 center, float radius) const {
    std::vector<Vector2> corners = WorldCorners();
    if (corners.empty()) return false;
    // A circle well within the shape may touch no edge.
    if (Contains(corners, center)) return true;
    for (std::size_t i = 0, last = corners.size() - 1; i < corners.size(); last = i++)
        if (DistanceToLine(corners[last], corners[i], center) <= radius) return true;
    return false;
}

bool Collider2D::Raycast(Vector2 origin, Vector2 direction, float& distance) const {
    std::vector<Vector2> corners = WorldCorners();
    if (corners.empty()) return false;
    distance = Contains(corners, origin) ? 0 : std::numeric_limits<float>::max();
    for (std::size_t i = 0, last = corners.size() - 1; i < corners.size(); last = i++) {
        Vector2 way = corners[i] - corners[last], start = corners[last] - origin;
        float across = Cross(direction, way);
        if (across == 0) continue;
        // Solves origin + direction * along = corners[last] + way * part. From (0, 0) towards (1,
        // 0), the edge from (2, -1) to (2, 1) gives across 2, along 4 / 2 = 2 and part 1 / 2 =
        // 0.5: a hit in its middle.
        float along = Cross(start, way) / across, part = Cross(start, direction) / across;
        if (along >= 0 && part >= 0 && part <= 1) distance = std::min(distance, along);
    }
    return distance < std::numeric_limits<float>::max();
}

std::vector<Vector2> BoxCollider2D::Corners() const {
    Vector2 half = size * 0.5f;
    return {{-half.x, -half.y}, {half.x, -half.y}, {half.x, half.y}, {-half.x, half.y}};
}

float CircleCollider2D::WorldRadius() const {
    Vector3 scale = GetTransform().LossyScale();
    // It stays a circle under uneven scale and takes the largest: radius 0.5 at scale (2, 3, 1)
    // gives 1.5.
    return radius * std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
}

bool CircleCollider2D::OverlapCircle(Vector2 center, float otherRadius) const {
    return Distance(ToWorld({}), center) <= WorldRadius() + otherRadius;
}

bool CircleCollider2D::Raycast(Vector2 origin, Vector2 direction, float& distance) const {
    Vector2 start = origin - ToWorld({});
    // Needs a direction of length 1. From 5 before the center with radius 3, along is -5, outside
    // 25 - 9 = 16 and root 9, so the distance is 5 - 3 = 2.
    float along = Dot(start, direction), outside = start.SqrMagnitude() - WorldRadius() * WorldRadius();
    float root = along * along - outside;
    // From outside, a ray misses if it leads away or passes by. From inside, the distance is 0.
    if (outside > 0 && (along > 0 || root < 0)) return false;
    distance = outside > 0 ? -along - std::sqrt(root) : 0;
    return true;
}

}  // namespace engine
