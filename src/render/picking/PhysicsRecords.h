/*
 * Lets code written against contacts, ray hits and shape distances compile without a physics world
 * behind it. The records for contacts, hits and distances have no fields, so two of a kind can't
 * differ, and their answers are constants. The pointers they give are null, so a caller has to
 * test one before following it.
 */
#pragma once

#include <string>
#include <vector>

#include "core/objects/TrackedObject.h"
#include "engine/maths/Geometry.h"

namespace engine {
// A declaration is enough, since this header only returns a null pointer to it.
class Transform;
}

/// Records that code in the manner of a physics engine passes around. Nothing is simulated: they read as zero and
/// none, and ignore what is set.
namespace render {

class Collider2DEx;

struct PhysicMaterialEx : core::TrackedObject {
    using TrackedObject::TrackedObject;
};

struct PhysicsMaterial2DEx : core::TrackedObject {
    using TrackedObject::TrackedObject;
    float bounciness() const { return 0; }
    float friction() const { return 0; }
};

struct Rigidbody2DEx {};
struct RigidbodyEx {};

struct ContactPoint2DEx {
    engine::Vector2 point() const { return {}; }
    engine::Vector2 normal() const { return {}; }
    engine::Vector2 relativeVelocity() const { return {}; }
    float separation() const { return 0; }
    float normalImpulse() const { return 0; }
    float tangentImpulse() const { return 0; }
    Collider2DEx* collider() const { return nullptr; }
    Collider2DEx* otherCollider() const { return nullptr; }
    Rigidbody2DEx* rigidbody() const { return nullptr; }
    Rigidbody2DEx* otherRigidbody() const { return nullptr; }
    bool enabled() const { return false; }
};

struct RaycastHit2DEx {
    engine::Vector2 centroid() const { return {}; }
    engine::Vector2 point() const { return {}; }
    engine::Vector2 normal() const { return {}; }
    float distance() const { return 0; }
    float fraction() const { return 0; }
    Collider2DEx* collider() const { return nullptr; }
    Rigidbody2DEx* rigidbody() const { return nullptr; }
    engine::Transform* transform() const { return nullptr; }
    // Calls any two hits equal, so sorting by it can't bring nearer hits to the front.
    int CompareTo(const RaycastHit2DEx&) const { return 0; }
};

struct ColliderDistance2DEx {
    engine::Vector2 pointA() const { return {}; }
    engine::Vector2 pointB() const { return {}; }
    engine::Vector2 normal() const { return {}; }
    float distance() const { return 0; }
    bool isOverlapped() const { return false; }
    // Check this before reading distance(): the 0 there doesn't mean that two shapes touch.
    bool isValid() const { return false; }
};

struct ContactFilter2DEx {};

/// The one that keeps what it gets.
struct PolygonPathEx {
    std::vector<engine::Vector2> points;
    // Stays 1 even while points is empty, so it doesn't tell whether there are corners.
    int pathCount() const { return 1; }
    bool autoTiling() const { return true; }
};

}  // namespace render
