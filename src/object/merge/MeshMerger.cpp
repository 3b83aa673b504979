/*
 * Builds new meshes out of still ones that look alike. Merge collects the renderers below each
 * root as pieces, groups the pieces of all roots together and hands each group to MergeGroup,
 * which joins the vertices and writes the number of their piece into the third UV set. FillValues
 * keeps what differs between pieces in lists of the same order, so number and list position must
 * stay in step. A root is merged as a whole or not at all.
 */
#include "object/merge/MeshMerger.h"

#include <algorithm>
#include <set>
#include <tuple>

#include "core/log/FrameworkLog.h"
#include "engine/graphics/Shader.h"
#include "engine/graphics/Texture.h"
#include "engine/log/Log.h"
#include "engine/motion/Animation.h"
#include "engine/motion/Animator.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "object/model/MergeMeshInfo.h"
#include "render/graph/ShaderNameTables.h"
#include "render/scenery/SceneLights.h"

namespace object {

using engine::Material;
using engine::MeshRenderer;
using engine::Node;
using engine::Vector4;
namespace Tables = render::ShaderNameTables;

namespace {

enum Kind { eOpaque = 2, eTransparent = 3, eParticles = 4, eShadowOpaque = 5, eShadowTransparent = 6 };

bool IsColored(int kind) {
    return kind == eOpaque || kind == eTransparent;
}
bool IsLit(int kind) {
    return kind == eShadowOpaque || kind == eShadowTransparent;
}

/// -1 also for a kind whose merged shader is missing.
int KindOf(const Material* look) {
    if (!look || !look->GetShader()) return -1;
    std::string_view name = Tables::GetShadowBranchShaderName(look);
    // The shader's own name counts only when there is no shadow branch name.
    if (name.empty()) name = look->GetShader()->name;
    const int kind = Tables::GetStaticShaderIndex(name);
    // Kinds without a merge shader are dropped here, so MakeMaterial can rely on finding one.
    if (kind < 0 || Tables::FindMergeShader(kind)) return kind;
    core::FrameworkLog::Warning("Merge Shader Missing");
    return -1;
}

// Merged vertices are fixed in world space and couldn't follow a motion, so one Animator or
// Animation below a root keeps the whole root out.
bool IsAnimated(const Node& root) {
    return root.GetComponentInChildren<engine::Animator>(true) || root.GetComponentInChildren<engine::Animation>(true);
}

template <class T, class F>
std::vector<T> ListOf(const std::vector<MergeMeshInfo>& pieces, F read) {
    std::vector<T> list;
    for (const MergeMeshInfo& piece : pieces) list.push_back(read(piece));
    return list;
}
Vector4 AsVector(engine::Color color) {
    return {color.r, color.g, color.b, color.a};
}

// Each channel of the merged mesh needs one entry per vertex. A short list is filled up with
// default values and a long one is cut: a piece with 4 vertices and no UVs still adds 4 points, so
// the pieces after it stay aligned.
template <class T>
void AddAll(std::vector<T>& to, std::vector<T> from, int count) {
    from.resize(static_cast<std::size_t>(count));
    to.insert(to.end(), from.begin(), from.end());
}

}  // namespace

// ---- What can be merged ----

MeshMerger::Group MeshMerger::CollectPieces(Node& node, std::size_t root, Nodes& others) {
    // Goes depth first, parent before children. A node without a renderer lands in others, but its
    // children are still visited. Each piece keeps the number of its root, because Merge decides
    // for whole roots.
    Group pieces;
    if (auto* renderer = node.GetComponent<MeshRenderer>()) {
        const Material* look = renderer->SharedMaterial();
        pieces.push_back({&node, root, KindOf(look), renderer->lightmapIndex, look ? look->MainTexture() : nullptr});
    } else {
        others.emplace_back(&node);
    }
    for (const engine::Transform* child : node.GetTransform().Children())
        std::ranges::move(CollectPieces(child->GetNode(), root, others), std::back_inserter(pieces));
    return pieces;
}

/// By kind, lightmap and picture; particles by name.
std::vector<MeshMerger::Group> MeshMerger::MakeGroups(Group pieces) {
    // Particles compare by kind and name alone, so their lightmap and picture count as 0. The
    // minus sign puts higher lightmap numbers first.
    auto order = [](const Piece& piece) {
        const bool byName = piece.kind == eParticles;
        return std::tuple(piece.kind, byName ? 0 : -piece.lightmap,
                          byName          ? 0
                          : piece.picture ? piece.picture->GetInstanceID()
                                          : 0,
                          byName ? piece.node->name : std::string());
    };
    // Equal keys must lie side by side, since the loop compares a piece only with the first one of
    // the last group. With groups of ten, 23 pieces that look alike give 10, 10 and 3.
    std::ranges::stable_sort(pieces, {}, order);
    std::vector<Group> groups;
    for (const Piece& piece : pieces) {
        if (groups.empty() || groups.back().size() == Tables::MergeGroupSize ||
            order(groups.back()[0]) != order(piece)) {
            groups.emplace_back();
            // Logged once for the group, which is made all the same.
            if (!piece.picture) engine::Log::Error("物体找不到主贴图，合并错误");
        }
        groups.back().push_back(piece);
    }
    return groups;
}

MeshMerger::Result MeshMerger::Merge(const Nodes& roots) {
    Result result;
    Group all;
    std::vector<bool> isOpen(roots.size());  // it may be merged
    for (std::size_t i = 0; i < roots.size(); ++i) {
        if (!roots[i]) continue;
        if (IsAnimated(*roots[i])) {
            result.unmergedRoots.push_back(roots[i]);
            continue;
        }
        const Group pieces = CollectPieces(*roots[i], i, result.leftoverObjects);
        // Without renderers there is nothing to merge, and all nodes of this root are in
        // leftoverObjects by now.
        if (pieces.empty()) continue;
        // A single piece without a kind closes the whole root.
        isOpen[i] = std::ranges::none_of(pieces, [](const Piece& piece) { return piece.kind < 0; });
        if (isOpen[i]) {
            std::ranges::copy(pieces, std::back_inserter(all));
            continue;
        }
        result.unmergedRoots.push_back(roots[i]);
        for (const Piece& piece : pieces) result.leftoverObjects.emplace_back(piece.node);
    }

    // A root is merged if one of its pieces has a partner.
    const std::vector<Group> groups = MakeGroups(std::move(all));
    // Say root 0 has pieces with pictures P and Q, and root 1 has one with P. The two P pieces are
    // partners and mark both roots, so the lone Q piece needs a merged mesh too, or it would
    // vanish once root 0 is hidden.
    std::set<std::size_t> merged;
    for (const Group& group : groups)
        if (group.size() > 1)
            for (const Piece& piece : group) merged.insert(piece.root);
    for (std::size_t i = 0; i < roots.size(); ++i)
        if (isOpen[i] && !merged.contains(i)) result.unmergedRoots.push_back(roots[i]);
    // The first piece can speak for its group: in a group of two or more every root is marked, and
    // a group of one has no other root.
    for (const Group& group : groups)
        if (merged.contains(group[0].root)) result.mergedObjects.emplace_back(MergeGroup(group));
    return result;
}

// ---- One mesh ----

Material* MeshMerger::MakeMaterial(int kind, std::vector<MergeMeshInfo>& pieces) {
    Material* material = engine::Create<Material>(Tables::FindMergeShader(kind).Get());
    // Textures, cutoff and particle values come from the first piece alone. A value that may
    // differ within a group has to go through PlacedUV or FillValues instead.
    MergeMeshInfo& first = pieces[0];
    first.ReadMainTexture();
    if (first.mainTexture) material->SetMainTexture(first.mainTexture);
    const engine::Renderer& look = *first.renderer;
    // Lightmaps are textures like others.
    engine::Texture* lightmap = look.PropertyBlock().GetTexture("_LightMap");
    // A lightmap in the renderer's property block goes before the one in its material.
    if (!lightmap) lightmap = look.SharedMaterial()->GetTexture("_LightMap");
    if (lightmap) material->SetTexture("_LightMap", lightmap);
    if (kind == eParticles) {
        first.ReadSecondTexture();
        if (first.secondTexture) material->SetTexture("_Texture2", first.secondTexture);
        for (const char* name : {"_Scroll_X_Y_2X_2Y", "_Color"})
            material->SetVector(name, first.GetMaterialVector(name));
        material->SetFloat("_MMultiplier", first.GetMaterialFloat("_MMultiplier"));
    } else if (look.SharedMaterial()->HasProperty("_Cutoff")) {
        material->SetFloat("_Cutoff", first.GetMaterialFloat("_Cutoff"));
    }
    return material;
}

namespace {

/// What each piece had of its own.
void FillValues(render::SceneCombinedObjectColorSet& values, int kind, std::vector<MergeMeshInfo>& pieces) {
    values.m_nShaderType = kind;
    if (IsColored(kind)) {
        for (MergeMeshInfo& piece : pieces) piece.ReadMaterialColor();
        values.m_arrColor = ListOf<Vector4>(pieces, [](const auto& piece) { return AsVector(piece.materialColor); });
    } else if (IsLit(kind)) {
        for (MergeMeshInfo& piece : pieces) piece.ReadLightingParams();
        values.m_arrColor = ListOf<Vector4>(pieces, [](const auto& piece) { return piece.lightingColor; });
        values.m_arrShadowColor = ListOf<Vector4>(pieces, [](const auto& piece) { return piece.shadowColor; });
        values.m_arrRotX = ListOf<Vector4>(pieces, [](const auto& piece) { return piece.rotX; });
        values.m_arrShadowIntensity =
            ListOf<float>(pieces, [](const auto& piece) { return piece.shadowColorIntensity; });
        values.m_arrAmbientIntensity =
            ListOf<float>(pieces, [](const auto& piece) { return piece.ambientColorIntensity; });
    } else if (kind == eParticles) {
        // Particles get no lists: the offsets of the first piece hold for the whole group, which
        // is why PlacedUV leaves their points alone.
        values.m_mainUvOffset = pieces[0].GetMaterialVector("_MainTex_ST");
        values.m_secondUvOffset = pieces[0].GetMaterialVector("_Texture2_ST");
    }
    values.Apply();
}

/// As each piece shows its picture; particles move theirs.
std::vector<engine::Vector2> PlacedUV(const MergeMeshInfo& piece, int kind) {
    // Pieces with the same picture may tile it differently, yet they end up with one material, so
    // the tiling goes into the points: with st (2, 2, 0.5, 0) the point (0.25, 0.5) becomes (1,
    // 1).
    std::vector<engine::Vector2> uv = piece.uv;
    const Vector4 st = piece.GetMaterialVector("_MainTex_ST");
    if (kind != eParticles)
        for (engine::Vector2& point : uv) point = {point.x * st.x + st.z, point.y * st.y + st.w};
    return uv;
}

}  // namespace

Node* MeshMerger::MergeGroup(const Group& group) {
    const int kind = group[0].kind;
    std::vector<MergeMeshInfo> pieces;
    std::vector<engine::Vector3> vertices, normals;
    std::vector<engine::Vector2> uv, uv2, uv3;
    std::vector<int> triangles;
    for (const Piece& each : group) {
        // Both numbers are taken before the piece is added, so they count only what precedes it.
        // After a first piece with 24 vertices the second gets index 1 and base 24, and its corner
        // 3 becomes 27. A piece without a mesh adds no vertices but still uses up an index, which
        // keeps the lists of FillValues in step.
        const MergePlace place{static_cast<int>(pieces.size()), static_cast<int>(vertices.size())};
        const MergeMeshInfo& piece = pieces.emplace_back(*each.node, place, false, true);
        const int count = piece.VertexCount();
        AddAll(vertices, piece.vertices, count);
        AddAll(normals, piece.normals, count);
        AddAll(uv, PlacedUV(piece, kind), count);
        AddAll(uv2, piece.lightmapUV, count);
        AddAll(uv3, piece.mergeIndexUV, count);
        triangles.insert(triangles.end(), piece.triangles.begin(), piece.triangles.end());
    }
    auto* mesh = engine::Create<engine::Mesh>();
    mesh->name = "newMesh";
    mesh->SetVertices(vertices);
    mesh->SetNormals(normals);
    mesh->SetTriangles(triangles);
    mesh->SetUV(0, uv);
    mesh->SetUV(1, uv2);
    mesh->SetUV(2, uv3);

    Node* node = engine::Create<Node>("merger");
    node->layer = group[0].node->layer;
    node->AddComponent<engine::MeshFilter>()->SetSharedMesh(mesh);
    auto* renderer = node->AddComponent<MeshRenderer>();
    renderer->SetSharedMaterial(MakeMaterial(kind, pieces));
    // Scale and offset are already worked into uv2, so only the lightmap's number is left to set.
    renderer->lightmapIndex = pieces[0].lightmapIndex;
    FillValues(*node->AddComponent<render::SceneCombinedObjectColorSet>(), kind, pieces);
    return node;
}

}  // namespace object
