#pragma once

#include <span>
#include <vector>

#include "engine/physics/Collider.h"
#include "engine/physics/Collider2D.h"

/// Questions to all enabled colliders, triggers included.
namespace engine::Physics {

struct Hit {
    Handle<Collider> collider;
    float distance = 0;
    Vector3 point;
};
/// Fills `hits` with the nearest ones, by distance, and gives their number. A collider counts where
/// `layerMask` has the bit of its node's layer.
int Raycast(const Ray& ray, std::span<Hit> hits, float maxDistance, int layerMask = -1);

struct Hit2D {
    Handle<Collider2D> collider;
    float distance = 0;
    Vector2 point;
};
int Raycast2D(Vector2 origin, Vector2 direction, std::span<Hit2D> hits);
std::vector<Collider2D*> OverlapCircle2D(Vector2 center, float radius);

/// Kept for those who ask: nothing falls.
Vector2 Gravity2D();
void SetGravity2D(Vector2 gravity);

}  // namespace engine::Physics
