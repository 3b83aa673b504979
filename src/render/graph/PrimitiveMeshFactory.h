#pragma once

#include <string_view>

#include "engine/graphics/Primitives.h"

namespace render {

/// How stored data names the built-in meshes.
enum class MeshType : int {
    eNormalMesh = 0,  ///< none of them
    ePrimitiveCube = 1,
    ePrimitiveSphere = 2,
    ePrimitiveCapsule = 3,
    ePrimitiveCylinder = 4,
    ePrimitivePlane = 5,
    ePrimitiveQuad = 6,
    eUndefine = 7,
};

namespace MeshTypeHelper {
/// "Cube", "Sphere" and so on; empty for what is no primitive.
std::string_view GetName(MeshType type);
/// Exact spelling. eNormalMesh for all other names.
MeshType Parse(std::string_view name);
/// By the numbers that the engine's own files use.
MeshType FromEnginePrimitive(int number);
}  // namespace MeshTypeHelper

namespace PrimitiveMeshFactory {
/// All at once. Otherwise each is made when it is first asked for.
void BuildTable();
/// The one mesh for all who ask. What is no primitive is logged and gives none.
engine::Mesh* GetMesh(MeshType type);
}  // namespace PrimitiveMeshFactory

}  // namespace render
