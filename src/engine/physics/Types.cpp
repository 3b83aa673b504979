/*
 * Asks for the type of five physics components, so that Program::Start makes them known.
 */
#include "engine/physics/Types.h"

#include "engine/physics/Physics.h"

namespace engine {

void RegisterPhysicsTypes() {
    TypeOf<BoxCollider>();
    TypeOf<BoxCollider2D>();
    TypeOf<PolygonCollider2D>();
    TypeOf<CircleCollider2D>();
    TypeOf<Rigidbody2D>();
}

}  // namespace engine
