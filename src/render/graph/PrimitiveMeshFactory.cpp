/*
 * Translates between stored mesh types, their names and the engine's primitives by searching one
 * table, and fetches the shared mesh for a type. What has no row comes back as an empty name, as
 * eNormalMesh or as a null mesh.
 */
#include "render/graph/PrimitiveMeshFactory.h"

#include <algorithm>
#include <iterator>

#include "engine/log/Log.h"

namespace render {
namespace {

using engine::Primitive;

struct PrimitiveRow {
    MeshType type;
    std::string_view name;
    Primitive primitive;
};
/// In the order of the engine's own numbers.
constexpr PrimitiveRow kPrimitives[] = {
    {MeshType::ePrimitiveSphere, "Sphere", Primitive::Sphere},
    {MeshType::ePrimitiveCapsule, "Capsule", Primitive::Capsule},
    {MeshType::ePrimitiveCylinder, "Cylinder", Primitive::Cylinder},
    {MeshType::ePrimitiveCube, "Cube", Primitive::Cube},
    {MeshType::ePrimitivePlane, "Plane", Primitive::Plane},
    {MeshType::ePrimitiveQuad, "Quad", Primitive::Quad},
};

}  // namespace

std::string_view MeshTypeHelper::GetName(MeshType type) {
    const auto* row = std::ranges::find(kPrimitives, type, &PrimitiveRow::type);
    return row == std::end(kPrimitives) ? std::string_view() : row->name;
}

MeshType MeshTypeHelper::Parse(std::string_view name) {
    const auto* row = std::ranges::find(kPrimitives, name, &PrimitiveRow::name);
    return row == std::end(kPrimitives) ? MeshType::eNormalMesh : row->type;
}

// The number is a position in the table, not a MeshType value: 3 gives ePrimitiveCube, whose own
// value is 1. Reordering the rows would change what such numbers mean.
MeshType MeshTypeHelper::FromEnginePrimitive(int number) {
    return number >= 0 && number < std::ssize(kPrimitives) ? kPrimitives[number].type : MeshType::eNormalMesh;
}

// The returned meshes are dropped on purpose; asking for each is what gets it made.
void PrimitiveMeshFactory::BuildTable() {
    for (const PrimitiveRow& row : kPrimitives) engine::SharedPrimitive(row.primitive);
}

// Both eNormalMesh and eUndefine have no row, so they end in the error and a null pointer that
// callers must expect.
engine::Mesh* PrimitiveMeshFactory::GetMesh(MeshType type) {
    const auto* row = std::ranges::find(kPrimitives, type, &PrimitiveRow::type);
    if (row != std::end(kPrimitives)) return engine::SharedPrimitive(row->primitive);
    engine::Log::Error("Normal Mesh should not use Primitive Factory");
    return nullptr;
}

}  // namespace render
