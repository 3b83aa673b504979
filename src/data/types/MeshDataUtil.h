#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace engine {
class Mesh;
}

/// A mesh's lists as plain numbers, one vertex after the other.
///
/// The setters keep the length of the mesh's list and ignore further numbers. Too few throw
/// OutOfRangeError and change nothing.
namespace data::MeshDataUtil {

std::vector<float> GetVertices(const engine::Mesh& mesh);
void SetVertices(engine::Mesh& mesh, std::span<const float> data);
std::vector<std::uint32_t> GetIndices(const engine::Mesh& mesh);
void SetIndices(engine::Mesh& mesh, std::span<const std::uint32_t> data);
/// Of the first channel.
std::vector<float> GetUVs(const engine::Mesh& mesh);
void SetUVs(engine::Mesh& mesh, std::span<const float> data);
std::vector<float> GetColors(const engine::Mesh& mesh);
void SetColors(engine::Mesh& mesh, std::span<const float> data);

}  // namespace data::MeshDataUtil
