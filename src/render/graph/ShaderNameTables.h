#pragma once

#include <string_view>

#include "engine/objects/Handle.h"

namespace engine {
class Material;
class Shader;
}  // namespace engine

/// Which shaders draw many objects that were merged into one mesh, and which objects can be merged at all.
///
/// Shaders belong to kinds: ten for what stands in scenes, eight for particles. -1 is no kind.
namespace render::ShaderNameTables {

inline constexpr int StaticShaderCount = 10, ParticleShaderCount = 8;
/// So many objects of one kind go into a mesh.
inline constexpr int MergeGroupSize = 10;

/// By the name of the shader that draws a single object.
int GetStaticShaderIndex(std::string_view name);
int GetParticleShaderIndex(std::string_view name);
/// Particles with two scrolling textures.
bool IsUvParticleShader(std::string_view name);
bool IsUvParticleKind(int kind);

/// The shader of the merged mesh. No name for no kind, and none where the engine has no such shader.
std::string_view GetMergeShaderName(int kind);
bool IsMergeShader(std::string_view name);
engine::Handle<engine::Shader> FindMergeShader(int kind);
engine::Handle<engine::Shader> FindMergeParticleShader(int kind);
/// The one for single particles, or with `billboard` for merged ones that face the camera, which two kinds have.
engine::Handle<engine::Shader> FindParticleShader(int kind, bool billboard);

/// Numbers of the properties that such shaders take lists for, -1 until InitPropertyIds.
inline int TintColorArrId = -1, ScrollArrId = -1, UVFrame1Id = -1, UVFrame2Id = -1, MMultiplierArrId = -1;
inline int TransMatrixId = -1, TransRow0Id = -1, TransRow1Id = -1, TransRow2Id = -1;
void InitPropertyIds();

/// Objects that sparkle in the dark are merged as if they had this shader. No name for all others.
std::string_view GetShadowBranchShaderName(const engine::Material* material);

}  // namespace render::ShaderNameTables
