/*
 * Answers ray and circle questions by trying the enabled colliders one after another, so the cost
 * grows with their number. Both ray casts gather what they meet and hand it to Report, which sorts
 * it and fills the caller's span. The 2D gravity is a stored value that no query here reads.
 */
#include "engine/physics/Physics.h"

#include <algorithm>

#include "engine/scene/Node.h"

namespace engine::Physics {
namespace {

Vector2 s_gravity{0, -9.81f};

template <class Hit>
int Report(std::vector<Hit>& found, std::span<Hit> hits) {
    // Sorted before the cut, so a short span gets the nearest: 5 found with room for 3 writes and
    // returns 3. Equal distances keep the order of the active list.
    std::stable_sort(found.begin(), found.end(), [](const Hit& a, const Hit& b) { return a.distance < b.distance; });
    std::size_t count = std::min(found.size(), hits.size());
    std::copy_n(found.begin(), count, hits.begin());
    return static_cast<int>(count);
}

}  // namespace

int Raycast(const Ray& ray, std::span<Hit> hits, float maxDistance, int layerMask) {
    std::vector<Hit> found;
    for (const Collider* collider : Collider::Active()) {
        float distance;
        if (!(static_cast<unsigned>(layerMask) >> collider->GetNode().layer & 1)) continue;
        if (collider->Raycast(ray, distance) && distance <= maxDistance)
            found.push_back({collider, distance, ray.GetPoint(distance)});
    }
    return Report(found, hits);
}

int Raycast2D(Vector2 origin, Vector2 direction, std::span<Hit2D> hits) {
    // Collider2D::Raycast expects length 1, and the point below is worked out with the same
    // length.
    direction = direction.Normalized();
    std::vector<Hit2D> found;
    for (const Collider2D* collider : Collider2D::Active()) {
        float distance;
        if (collider->Raycast(origin, direction, distance))
            found.push_back({collider, distance, origin + direction * distance});
    }
    return Report(found, hits);
}

std::vector<Collider2D*> OverlapCircle2D(Vector2 center, float radius) {
    std::vector<Collider2D*> found;
    for (Collider2D* collider : Collider2D::Active())
        if (collider->OverlapCircle(center, radius)) found.push_back(collider);
    return found;
}

Vector2 Gravity2D() {
    return s_gravity;
}
void SetGravity2D(Vector2 gravity) {
    s_gravity = gravity;
}

}  // namespace engine::Physics
