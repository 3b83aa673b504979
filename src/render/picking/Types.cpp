/*
 * Asks the engine for the types of nine colliders and drops the answers, so the asking itself is
 * what counts; a collider not listed isn't asked for here.
 */
#include "render/picking/Types.h"

#include "render/picking/Collider2DEx.h"
#include "render/picking/Collider2DQuick.h"
#include "render/picking/ColliderEx.h"

void render::RegisterPickingTypes() {
    engine::TypeOf<BoxCollider2DQuick>();
    engine::TypeOf<PolygonCollider2DQuick>();
    engine::TypeOf<BoxCollider2DEx>();
    engine::TypeOf<CircleCollider2DEx>();
    engine::TypeOf<CompositeCollider2DEx>();
    engine::TypeOf<BoxCollider2DQuickEx>();
    engine::TypeOf<PolygonCollider2DQuickEx>();
    engine::TypeOf<BoxColliderEx>();
    engine::TypeOf<SphereColliderEx>();
}
