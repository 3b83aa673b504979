#pragma once

#include "engine/graphics/Mesh.h"

namespace engine {

enum class Primitive { Cube, Sphere, Capsule, Cylinder, Plane, Quad };

/// One mesh for all who ask, owned by the engine layer. It is named after its kind.
Mesh* SharedPrimitive(Primitive kind);
/// A mesh of the caller's own.
Mesh* CreatePrimitive(Primitive kind);

}  // namespace engine
