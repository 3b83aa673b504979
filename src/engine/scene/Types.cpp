/*
 * Asks for the types of Node and Transform, which registers them.
 */
#include "engine/scene/Types.h"

#include "engine/scene/Node.h"

namespace engine {

void RegisterSceneTypes() {
    TypeOf<Node>();
    TypeOf<Transform>();
}

}  // namespace engine
