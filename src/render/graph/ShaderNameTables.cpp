/*
 * Finds out by name which kind of mergeable shader an object uses, and gives the shaders that
 * belong to a kind. A kind is nothing but a row number in one of two tables, so the same number
 * means different things for static objects and for particles. Lookups by name give -1 where there
 * is no row, and lookups by kind turn that into an empty name. The property numbers are separate
 * from this and need one call of InitPropertyIds before use.
 */
#include "render/graph/ShaderNameTables.h"

#include <algorithm>
#include <span>

#include "data/types/MaterialKindUtil.h"
#include "engine/graphics/Material.h"

namespace render {
namespace {

using engine::Handle;
using engine::Shader;

struct MergeRow {
    std::string_view source, merged, billboard = {};
};

// Row numbers are used directly elsewhere: 8 for kSpark, 5 and 6 in GetShadowBranchShaderName. New
// rows belong at the end, and the count in the header has to follow.
constexpr MergeRow kStatic[] = {
    {"Mobile/Diffuse", "Hidden/merge/static/diffuse"},
    {"Legacy Shaders/Transparent/Cutout/Diffuse", "Hidden/merge/static/cutout"},
    {"tessark/3d/normal/opaque/texture", "Hidden/merge/static/opaque/texture"},
    {"tessark/3d/normal/transparent/texture", "Hidden/merge/static/transparent/texture"},
    {"tessark/particle/particle_uv_add", "tessark/particle/particle_uv_add"},
    {"Hidden/tessark/scenelight/shadow_branch_opaque", "Hidden/merge/scenelight/shadow_branch_opaque"},
    {"Hidden/tessark/scenelight/shadow_branch_transparent", "Hidden/merge/scenelight/shadow_branch_transparent"},
    {"tessark/surface/diffuse", "Hidden/merge/scene_light/sl_lightmap_diffuse"},
    {"tessark/surface/cutoff", "Hidden/merge/scene_light/sl_lightmap_cutout"},
    {"tessark/surface/transparent", "Hidden/merge/scene_light/sl_lightmap_transparent"},
};
constexpr std::string_view kSpark = "tessark/scenelight/surface_cutout_spark";  // merged like kind 8

// "vectex" is how the merged shaders of kinds 2 and 3 are called.
constexpr MergeRow kParticles[] = {
    {"tessark/particle/particle_add_color_vertex_colored", "Hidden/merge/particle/particle_add_vertex_colored",
     "Hidden/merge/particle/merge_static_add_vertex_billboard"},
    {"tessark/particle/particle_alpha_color_vertex_colored", "Hidden/merge/particle/particle_alpha_vertex_colored"},
    {"tessark/particle/particle_uv_add_vertex_colored", "Hidden/merge/particle/particle_uv_add_vectex_colored"},
    {"tessark/particle/particle_uv_alpha_vertex_colored", "Hidden/merge/particle/particle_uv_alpha_vectex_colored"},
    {"tessark/particle/particle_add_color", "Hidden/merge/particle/particle_add_color",
     "Hidden/merge/particle/merge_static_add_color_billboard"},
    {"tessark/particle/particle_alpha_color", "Hidden/merge/particle/particle_alpha_color"},
    {"tessark/particle/particle_uv_add", "Hidden/merge/particle/particle_uv_add"},
    {"tessark/particle/particle_uv_alpha", "Hidden/merge/particle/particle_uv_alpha"},
};

// The column is a member pointer, so one search serves source and merged names alike. If a name
// stood in two rows, the first would win.
int FindKind(std::span<const MergeRow> rows, std::string_view MergeRow::*column, std::string_view name) {
    const auto row = std::ranges::find(rows, name, column);
    return row == rows.end() ? -1 : static_cast<int>(row - rows.begin());
}

// Kind 4 with the billboard column of kParticles gives the name of the colour billboard shader,
// while kind 1 gives an empty name because its row leaves that column out.
std::string_view NameOf(std::span<const MergeRow> rows, std::string_view MergeRow::*column, int kind) {
    return kind >= 0 && kind < static_cast<int>(rows.size()) ? rows[kind].*column : std::string_view();
}

}  // namespace

// kSpark has no row of its own and is tested first. Its kind 8 then leads GetMergeShaderName to
// the lightmap cutout shader.
int ShaderNameTables::GetStaticShaderIndex(std::string_view name) {
    return name == kSpark ? 8 : FindKind(kStatic, &MergeRow::source, name);
}
int ShaderNameTables::GetParticleShaderIndex(std::string_view name) {
    return FindKind(kParticles, &MergeRow::source, name);
}
// The search covers only source names, so the merged name of row 2 is compared separately. For an
// unknown name the kind passed on is -1.
bool ShaderNameTables::IsUvParticleShader(std::string_view name) {
    return IsUvParticleKind(GetParticleShaderIndex(name)) || name == kParticles[2].merged;
}
bool ShaderNameTables::IsUvParticleKind(int kind) {
    return data::MaterialKindUtil::HasSecondLayer(kind);
}

std::string_view ShaderNameTables::GetMergeShaderName(int kind) {
    return NameOf(kStatic, &MergeRow::merged, kind);
}
// "tessark/particle/particle_uv_add" is both source and merged name of row 4, so it counts as a
// merge shader although it also draws single objects.
bool ShaderNameTables::IsMergeShader(std::string_view name) {
    return FindKind(kStatic, &MergeRow::merged, name) >= 0;
}
Handle<Shader> ShaderNameTables::FindMergeShader(int kind) {
    return Shader::Find(GetMergeShaderName(kind));
}
Handle<Shader> ShaderNameTables::FindMergeParticleShader(int kind) {
    return Shader::Find(NameOf(kParticles, &MergeRow::merged, kind));
}
// Only kinds 0 and 4 have a billboard name; with `billboard` the other kinds search for an empty
// one.
Handle<Shader> ShaderNameTables::FindParticleShader(int kind, bool billboard) {
    return Shader::Find(NameOf(kParticles, billboard ? &MergeRow::billboard : &MergeRow::source, kind));
}

// Writes through pointers into the header's inline variables, which the whole program shares. A
// new property needs its variable there and a pair here.
void ShaderNameTables::InitPropertyIds() {
    const std::pair<int*, const char*> ids[] = {
        {&TintColorArrId, "_TintColorArr"}, {&ScrollArrId, "_ScrollArr"},           {&UVFrame1Id, "_UVFrame1"},
        {&UVFrame2Id, "_UVFrame2"},         {&MMultiplierArrId, "_MMultiplierArr"}, {&TransMatrixId, "_TransMatrix"},
        {&TransRow0Id, "_TransRow0"},       {&TransRow1Id, "_TransRow1"},           {&TransRow2Id, "_TransRow2"}};
    for (const auto& [id, name] : ids) *id = engine::PropertyId(name).Number();
}

// Gives a source name from kStatic, not a merged one, so that GetStaticShaderIndex can take it: a
// nonzero "_transparent" leads to kind 6, zero to kind 5. A null material, or one without a
// shader, gives an empty name.
std::string_view ShaderNameTables::GetShadowBranchShaderName(const engine::Material* material) {
    const Shader* shader = material ? material->GetShader() : nullptr;
    if (!shader || shader->name != "tessark/scenelight/surface_cutout_spark_dark") return {};
    return kStatic[material->GetFloat("_transparent") != 0 ? 6 : 5].source;
}

}  // namespace render
