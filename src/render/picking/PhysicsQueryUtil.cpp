/*
 * Keeps the list of quick colliders and answers point, circle and ray questions by going through
 * all of it, so the cost grows with its length. Colliders enter and leave through Add and Remove,
 * and the queries only read the list. Ray queries also use the engine's physics, with one hit
 * buffer shared between calls. The flat raycasts go to the engine alone.
 */
#include "render/picking/PhysicsQueryUtil.h"

#include <algorithm>
#include <array>

#include "core/log/FrameworkLog.h"
#include "engine/scene/Node.h"

namespace render {

namespace Physics = engine::Physics;
using engine::Vector2;

namespace {

// Not owned: a collider has to be removed before it is destroyed, or queries would follow a dead
// pointer.
std::vector<Collider2DQuick*> s_colliders;
std::array<Physics::Hit, 50> s_hits;

}  // namespace

// This is the live list, so adding or removing while going through it breaks the loop.
const std::vector<Collider2DQuick*>& QuickColliderRegistry::All() {
    return s_colliders;
}

// Doesn't check whether this very collider is listed already, so each Add needs its Remove before
// the next.
void QuickColliderRegistry::Add(Collider2DQuick& collider) {
    // A node has few components, the registry thousands.
    for (engine::Component* other : collider.GetNode().Components()) {
        if (other == &collider || !other->GetType().Is(engine::TypeOf<Collider2DQuick>())) continue;
        const auto place = std::ranges::find(s_colliders, other);
        // A quick collider on the node that isn't listed is passed over, and the search goes on.
        if (place != s_colliders.end()) {
            *place = &collider;
            return;
        }
    }
    s_colliders.push_back(&collider);
}

void QuickColliderRegistry::Remove(Collider2DQuick& collider) {
    const auto place = std::ranges::find(s_colliders, &collider);
    // Normal for one whose place was taken in Add. Otherwise the last entry fills the gap, which
    // saves moving the rest but changes the order.
    if (place == s_colliders.end()) return;
    *place = s_colliders.back();
    s_colliders.pop_back();
}

int PhysicsQueryUtil::OverlapPointAll(Vector2 point, std::span<Collider2DQuick*> results) {
    std::size_t count = 0;
    for (Collider2DQuick* collider : s_colliders) {
        if (!collider->OverlapPoint(point)) continue;
        if (count == results.size()) break;
        results[count++] = collider;
    }
    return static_cast<int>(count);
}

int PhysicsQueryUtil::OverlapPointInRadiusAll(Vector2 point, float radius, std::span<Collider2DQuick*> results) {
    constexpr std::size_t kMost = 49;
    std::ranges::fill(results, nullptr);
    std::size_t count = 0;
    for (Collider2DQuick* collider : s_colliders) {
        if (!collider->OverlapCircle(point, radius)) continue;
        if (count == results.size()) break;
        results[count++] = collider;
        // The warning comes with the 49th result itself, whether or not more would follow. An
        // array with less room ends the loop earlier, without one.
        if (count < kMost) continue;
        core::FrameworkLog::Warning("UI拾取包围kq盒过多，请适当缩kq小包围盒大小或kq者拾取半径！！！");
        break;
    }
    return static_cast<int>(count);
}

int PhysicsQueryUtil::RaycastNonAlloc(const engine::Ray& ray, std::span<RayHitEx> results, float maxDistance,
                                      int layerMask) {
    // Never asks for more hits than either the buffer or the caller's array can hold.
    const std::size_t room = std::min(results.size(), s_hits.size());
    const int hits = Physics::Raycast(ray, std::span(s_hits).first(room), maxDistance, layerMask);
    std::size_t count = 0;
    for (const Physics::Hit& hit : std::span(s_hits).first(static_cast<std::size_t>(hits)))
        results[count++] = {&hit.collider->GetNode(), hit.distance, hit.point};
    // Quick colliders get what room is left: with 60 places and 50 engine hits, 10. The room is
    // checked first because PickRay writes straight into the next place, which counts only if it
    // returns true.
    for (Collider2DQuick* collider : s_colliders)
        if (count < results.size() && collider->PickRay(ray, results[count])) ++count;
    return static_cast<int>(count);
}

Physics::Hit2D PlanarPhysicsUtil::Raycast(Vector2 origin, Vector2 direction) {
    Physics::Hit2D nearest;
    Physics::Raycast2D(origin, direction, {&nearest, 1});
    return nearest;
}

int PlanarPhysicsUtil::RaycastNonAlloc(Vector2 origin, Vector2 direction) {
    // Dropped on return; only the count comes back, with room for 50.
    std::array<Physics::Hit2D, 50> hits;
    return Physics::Raycast2D(origin, direction, hits);
}

engine::Vector3 RayHeightUtil::Raycast(float height, const engine::Ray& ray) {
    // From y 10 with a direction of y -2, height 4 lies 3 directions along. A ray that leads away
    // from the height gets a negative number, so a point behind its origin.
    return ray.direction.y == 0 ? ray.origin : ray.GetPoint((height - ray.origin.y) / ray.direction.y);
}

}  // namespace render
