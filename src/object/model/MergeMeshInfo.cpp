/*
 * Reads one node's mesh and material into plain lists that a merger can append to its own. The
 * protected constructor only finds renderer and mesh; the two public ones build on it, for scenery
 * or skinned pieces and for effects. Unskinned triangles are shifted by the vertex base, and each
 * vertex gets the index of its piece. Scenery pieces read material values when asked, while
 * effects read theirs during construction.
 */
#include "object/model/MergeMeshInfo.h"

#include <algorithm>

#include "engine/graphics/Texture.h"
#include "engine/log/Log.h"
#include "engine/render/MeshRenderer.h"

namespace object {

using engine::Handle;
using engine::Material;
using engine::PropertyId;
using engine::Texture;
using engine::Vector3;

// Reads no geometry yet, so that each public constructor can choose its own space and channels.
MergeMeshInfo::MergeMeshInfo(engine::Node& node, MergePlace place)
    : name(node.name), place(place), isSkinned(false), transform(&node.GetTransform()) {
    renderer = node.GetComponent<engine::MeshRenderer>();
    if (const auto* filter = node.GetComponent<engine::MeshFilter>()) mesh = filter->SharedMesh();
}

MergeMeshInfo::MergeMeshInfo(engine::Node& node, MergePlace place, bool skinned, bool readsLightmap)
    : MergeMeshInfo(node, place) {
    isSkinned = skinned;
    // A skinned piece has another kind of renderer, so what the first constructor found is
    // replaced. Without that renderer both handles become null and the piece stays empty.
    if (skinned) {
        auto* skin = node.GetComponent<engine::SkinnedMeshRenderer>();
        renderer = skin;
        mesh = skin ? skin->SharedMesh() : nullptr;
    }
    if (!HasMesh()) return;
    if (readsLightmap && renderer) {
        lightmapScaleOffset = renderer->lightmapScaleOffset;
        lightmapIndex = renderer->lightmapIndex;
    }
    CollectGeometry();
}

bool MergeMeshInfo::HasMesh() const {
    if (!mesh) engine::Log::Error("the mesh is null , gameObject.name = " + name);
    return static_cast<bool>(mesh);
}

void MergeMeshInfo::CollectGeometry() {
    uv = mesh->UV();
    lightmapUV = mesh->UV(1);
    // Skinned pieces stay in mesh space and get neither a vertex base nor a merge index, so
    // whoever joins them has to shift their triangles.
    if (isSkinned) {
        vertices = mesh->Vertices();
        normals = mesh->Normals();
        triangles = mesh->Triangles();
        boneWeights = mesh->BoneWeights();
        bindPoses = mesh->BindPoses();
        return;
    }
    vertices = WorldVertices();
    // One normal for each vertex, even if the mesh has fewer; the rest keep their default value.
    normals.resize(vertices.size());
    const engine::Matrix4x4& world = transform->LocalToWorldMatrix();
    for (std::size_t i = 0; i < std::min(normals.size(), mesh->Normals().size()); ++i)
        normals[i] = world.MultiplyVector(mesh->Normals()[i]);
    FillTriangles();
    FillMergeIndex();
    // Lightmap points count only if there is one for each vertex. A shorter list is cleared first,
    // because resize alone would keep its few points among default ones. With st (0.5, 0.5, 0.25,
    // 0) the point (1, 1) becomes (0.75, 0.5).
    const bool hasLightmap = !lightmapUV.empty() && lightmapUV.size() >= vertices.size();
    if (!hasLightmap) lightmapUV.clear();
    lightmapUV.resize(vertices.size());
    const engine::Vector4& st = lightmapScaleOffset;
    if (hasLightmap)
        for (engine::Vector2& point : lightmapUV) point = {point.x * st.x + st.z, point.y * st.y + st.w};
}

std::vector<Vector3> MergeMeshInfo::WorldVertices() const {
    std::vector<Vector3> moved = mesh->Vertices();
    const engine::Matrix4x4& world = transform->LocalToWorldMatrix();
    for (Vector3& vertex : moved) vertex = world.MultiplyPoint3x4(vertex);
    return moved;
}

void MergeMeshInfo::FillTriangles() {
    triangles = mesh->Triangles();
    for (int& vertex : triangles) vertex += place.vertexBase;
}

// Takes its length from vertices, so those must be filled before.
void MergeMeshInfo::FillMergeIndex() {
    const auto index = static_cast<float>(place.index);
    mergeIndexUV.assign(vertices.size(), {index, index});
}

// ---- The material ----

Material* MergeMeshInfo::FindMaterial() const {
    return renderer ? renderer->SharedMaterial() : nullptr;
}

// Gives null without a material, and for a texture that isn't a Texture2D.
Handle<Texture> MergeMeshInfo::FindTexture(PropertyId property) const {
    const Material* material = FindMaterial();
    Texture* texture = material ? material->GetTexture(property) : nullptr;
    return texture && texture->GetType().Is(engine::TypeOf<engine::Texture2D>()) ? texture : nullptr;
}

// Without a material the result is a default vector, so callers needn't check first.
engine::Vector4 MergeMeshInfo::GetMaterialVector(PropertyId property) const {
    const Material* material = FindMaterial();
    return material ? material->GetVector(property) : engine::Vector4();
}
float MergeMeshInfo::GetMaterialFloat(PropertyId property) const {
    const Material* material = FindMaterial();
    return material ? material->GetFloat(property) : 0;
}

void MergeMeshInfo::ReadMaterialColor() {
    if (const Material* material = FindMaterial()) materialColor = material->MainColor();
}

void MergeMeshInfo::ReadLightingParams() {
    if (!FindMaterial()) return;
    lightingColor = GetMaterialVector("_lightingColor");
    shadowColor = GetMaterialVector("_shadowColor");
    rotX = GetMaterialVector("_rotX");
    shadowColorIntensity = GetMaterialFloat("_shadowColorIntensity");
    ambientColorIntensity = GetMaterialFloat("_ambientColorIntensity");
}

void MergeMeshInfo::ReadBoneNames() {
    boneNames.clear();
    // The cast below relies on this: for a skinned piece the constructor stored either a
    // SkinnedMeshRenderer or null.
    if (!isSkinned || !renderer) return;
    // A lost bone still gets an empty name, so that positions keep matching the renderer's list of
    // bones.
    for (const auto& bone : static_cast<engine::SkinnedMeshRenderer&>(*renderer).Bones())
        boneNames.push_back(bone ? bone->Name() : "");
}

// ---- Effects ----

EffectMergeMeshInfo::EffectMergeMeshInfo(engine::Node& node, MergePlace at, Options options) : MergeMeshInfo(node, at) {
    visible = node.ActiveInHierarchy() && renderer && renderer->IsEnabled();
    // The local values are read before the rotation may be reset below, so they keep the node's
    // former rotation.
    localPosition = transform->LocalPosition();
    localRotation = transform->LocalRotation();
    localEulerAngles = transform->LocalEulerAngles();
    localScale = transform->LocalScale();
    localMatrix = engine::Matrix4x4::TRS(localPosition, localRotation, localScale);
    // Comes before the check for a mesh, so material values are there even for a piece without
    // geometry.
    ReadMaterial();
    if (!HasMesh()) return;
    // Has to happen before WorldVertices, which would otherwise bake the rotation in. Without
    // bakesToWorld the option does nothing.
    if (options.bakesToWorld && options.resetsRotation) transform->SetLocalRotation({});
    vertices = options.bakesToWorld ? WorldVertices() : mesh->Vertices();
    uv = mesh->UV();
    lightmapUV = mesh->UV(1);
    colors = mesh->Colors();
    FillTriangles();
    FillMergeIndex();
}

void EffectMergeMeshInfo::ReadMaterial() {
    const Material* material = FindMaterial();
    // Without a material the defaults of the fields stay, such as multiplier 2 and queue 3000.
    if (!material) return;
    mainTextureST = material->GetVector("_MainTex_ST");
    // Tells whether the material has the property, not whether a picture is set: secondTexture may
    // still be null.
    hasSecondTexture_ = material->HasProperty("_Texture2");
    if (hasSecondTexture_) secondTextureST = material->GetVector("_Texture2_ST");
    tint = material->GetColor(material->HasProperty("_TintColor") ? "_TintColor" : "_Color");
    if (material->HasProperty("_Scroll_X_Y_2X_2Y")) {
        const engine::Vector4 speeds = material->GetVector("_Scroll_X_Y_2X_2Y");
        // Only three of the four components are kept; w is dropped.
        scroll = {speeds.x, speeds.y, speeds.z};
    }
    if (material->HasProperty("_MMultiplier")) multiplier = material->GetFloat("_MMultiplier");
    renderQueue = material->RenderQueue();
    ReadMainTexture();
    if (hasSecondTexture_) ReadSecondTexture();
}

}  // namespace object
