/*
 * Asks the engine for the type of CombineObjectManager, which makes it known.
 */
#include "object/quads/Types.h"

#include "object/quads/CombineObjectManager.h"

void object::RegisterQuadTypes() {
    engine::TypeOf<CombineObjectManager>();
}
