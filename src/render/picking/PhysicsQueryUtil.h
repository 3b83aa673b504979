#pragma once

#include <span>
#include <vector>

#include "engine/physics/Physics.h"
#include "render/picking/Collider2DQuick.h"

/// Questions to everything that can be picked. Each fills the caller's array as far as it has room, and gives the
/// number of results; what stands behind them is stale. Nothing is sorted. Main thread only.
namespace render {

/// All quick colliders that are enabled on active nodes, in no order.
namespace QuickColliderRegistry {
const std::vector<Collider2DQuick*>& All();
/// In place of an earlier one on the same node.
void Add(Collider2DQuick& collider);
/// Another one that took its place stays.
void Remove(Collider2DQuick& collider);
}  // namespace QuickColliderRegistry

namespace PhysicsQueryUtil {

/// The quick colliders that hold the point. The pointers are good until the next of them is destroyed.
int OverlapPointAll(engine::Vector2 point, std::span<Collider2DQuick*> results);
/// Those that the circle touches, 49 at most: more are logged. Clears the array first. Each result's
/// `colliderRadius` tells how near it is.
int OverlapPointInRadiusAll(engine::Vector2 point, float radius, std::span<Collider2DQuick*> results);
/// The engine's colliders first, up to 50, the nearest of them in front; then all quick ones, whatever their layer
/// and distance.
int RaycastNonAlloc(const engine::Ray& ray, std::span<RayHitEx> results, float maxDistance, int layerMask);

}  // namespace PhysicsQueryUtil

/// The engine's own flat colliders.
namespace PlanarPhysicsUtil {

/// The nearest; without a collider where there is none.
engine::Physics::Hit2D Raycast(engine::Vector2 origin, engine::Vector2 direction);
int RaycastNonAlloc(engine::Vector2 origin, engine::Vector2 direction);
inline constexpr auto& OverlapCircleAll = engine::Physics::OverlapCircle2D;
inline constexpr auto& gravity = engine::Physics::Gravity2D;
inline constexpr auto& SetGravity = engine::Physics::SetGravity2D;

}  // namespace PlanarPhysicsUtil

namespace RayHeightUtil {
/// Where the ray reaches a height. The origin itself for a level ray.
engine::Vector3 Raycast(float height, const engine::Ray& ray);
}  // namespace RayHeightUtil

}  // namespace render
