/*
 * Copies a mesh's vertices, triangles, UVs and colours to flat number lists and back, byte by
 * byte. The getters flatten the mesh's list; the setters overwrite a copy of it and hand that back
 * to the mesh, so the element count comes from the mesh.
 */
#include "data/types/MeshDataUtil.h"

#include <cstring>

#include "core/log/Errors.h"
#include "engine/graphics/Mesh.h"

namespace data::MeshDataUtil {

namespace {

// Works only for a T made of nothing but Numbers without padding.
template <class Number, class T>
std::vector<Number> Flatten(const std::vector<T>& list) {
    std::vector<Number> numbers(list.size() * sizeof(T) / sizeof(Number));
    // An empty vector may have a null data(), which memcpy must not get.
    if (!list.empty()) std::memcpy(numbers.data(), list.data(), list.size() * sizeof(T));
    return numbers;
}

/// As many elements as there are now.
template <class T, class Number>
std::vector<T> Rebuild(std::vector<T> list, std::span<const Number> numbers) {
    const std::size_t size = list.size() * sizeof(T);
    // Four UVs of two floats need 32 bytes, so 8 numbers.
    if (numbers.size_bytes() < size) throw core::OutOfRangeError("mesh data");
    if (size) std::memcpy(static_cast<void*>(list.data()), numbers.data(), size);
    return list;
}

}  // namespace

std::vector<float> GetVertices(const engine::Mesh& mesh) {
    return Flatten<float>(mesh.Vertices());
}

void SetVertices(engine::Mesh& mesh, std::span<const float> data) {
    mesh.SetVertices(Rebuild(mesh.Vertices(), data));
}

std::vector<std::uint32_t> GetIndices(const engine::Mesh& mesh) {
    return Flatten<std::uint32_t>(mesh.Triangles());
}

void SetIndices(engine::Mesh& mesh, std::span<const std::uint32_t> data) {
    mesh.SetTriangles(Rebuild(mesh.Triangles(), data));
}

std::vector<float> GetUVs(const engine::Mesh& mesh) {
    return Flatten<float>(mesh.UV());
}

void SetUVs(engine::Mesh& mesh, std::span<const float> data) {
    // The rebuilt vector is a temporary that lives until the call ends, long enough for the span.
    mesh.SetUV(0, std::span<const engine::Vector2>(Rebuild(mesh.UV(), data)));
}

std::vector<float> GetColors(const engine::Mesh& mesh) {
    return Flatten<float>(mesh.Colors());
}

void SetColors(engine::Mesh& mesh, std::span<const float> data) {
    mesh.SetColors(Rebuild(mesh.Colors(), data));
}

}  // namespace data::MeshDataUtil
