/*
 * Turns five skinned pieces into one node with one mesh and one material. The constructor copies
 * meshes, textures, colours, bones and bounds out of the engine's objects; MergeGeometry then
 * joins plain arrays, and Finish makes engine objects from them. The parallel arrays hold it
 * together: vertex data by vertex, bones_ and bind poses by bone, flowLight_ by property and
 * piece. MergeGeometry and Finish are for a merger whose CanCombine is true, in that order and
 * once each, because the geometry is appended to.
 */
#include "object/merge/EquipMerger.h"

#include <algorithm>
#include <map>

#include "core/log/FrameworkLog.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/log/Log.h"
#include "engine/render/Graphics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "render/graph/GraphManager.h"
#include "render/graph/TextureManager.h"

namespace object {

using core::FrameworkLog;
using engine::Handle;
using engine::Material;
using engine::SkinnedMeshRenderer;
using engine::Texture;
using engine::Vector4;
using render::GraphManager;
using render::TextureManager;

namespace {

constexpr int kMergeShader = 22017, kAtlasShader = 12025, kAtlasSize = 512;
constexpr std::string_view kPartShader = "tessark/specific/zr/player_flow_light_phone";
constexpr std::size_t kFlowLights = 10;
// The order here is the first index of flowLight_, whose size in the header is a 10 of its own:
// both must change together. Being local, the ids are made at the first call and not at program
// start.
const std::array<engine::PropertyId, kFlowLights>& FlowLight() {
    static const std::array<engine::PropertyId, kFlowLights> ids{
        "_FlowLightColor", "_ColorReinforce", "_FlowLightColor2", "_FlowLightColor3",  "_FlowLight1",
        "_FlowLight2",     "_FlowLight3",     "_Tiling",          "_ReflectFlowLight", "_Reflection"};
    return ids;
}
constexpr const char* kPlaces[] = {"_UVPos1", "_UVPos2", "_UVPos3"};
// Indexed by Layout, so the rows must keep the order of that enum. The atlas and the merged
// material get the same row: a picture must be painted where the merged material looks for it.
constexpr Vector4 kLayouts[][3] = {
    {{0.390625f, 0.390625f, 0.390625f, 0.390625f}, {0.640625f, 0.296875f, 1, 0.43359375f}, {0.43359375f, 0, 0, 0}},
    {{0.511667f, 0.456667f, 0.511667f, 0.456667f}, {0.527778f, 0.263333f, 0.527778f, 0}, {1, 0.527778f, 0, 0}}};

// A texture that isn't a Texture2D counts as none.
Handle<Texture> FlatPicture(const Material& look, const char* name) {
    Texture* texture = look.GetTexture(name);
    return texture && texture->GetType().Is(engine::TypeOf<engine::Texture2D>()) ? texture : nullptr;
}

/// Appends it, or as many empty values where the piece has none.
template <class T>
void Append(std::vector<T>& to, const std::vector<T>& from, std::size_t count) {
    // The result grows by exactly `count`, so all arrays stay in step with the vertices. With 100
    // values there, an empty `from` and a count of 40, it ends with 140; 50 values for a count of
    // 40 are cut to 140 as well.
    to.insert(to.end(), from.begin(), from.end());
    to.resize(to.size() - from.size() + count);
}

void SetLayout(Material& material, const Vector4 (&layout)[3]) {
    for (int i = 0; i < 3; ++i) material.SetVector(kPlaces[i], layout[i]);
}

}  // namespace

// The map holds weak pointers, so a reading lives only as long as some merger uses it, and each
// call clears out the dead entries. While one lives, later changes to the mesh aren't seen. The
// map has no lock, so calls must come from one thread.
std::shared_ptr<const EquipPartMesh> EquipPartMesh::Of(engine::Mesh& mesh) {
    // Ids are never used twice.
    static std::map<int, std::weak_ptr<const EquipPartMesh>> known;
    std::erase_if(known, [](const auto& entry) { return entry.second.expired(); });
    std::weak_ptr<const EquipPartMesh>& entry = known[mesh.GetInstanceID()];
    if (auto read = entry.lock()) return read;
    auto read = std::make_shared<EquipPartMesh>(EquipPartMesh{.vertices = mesh.Vertices(),
                                                              .normals = mesh.Normals(),
                                                              .uv = mesh.UV(),
                                                              .uv1 = mesh.UV(1),
                                                              .triangles = mesh.Triangles(),
                                                              .boneWeights = mesh.BoneWeights(),
                                                              .bindPoses = mesh.BindPoses()});
    entry = read;
    return read;
}

// ---- Reading the pieces ----

EquipMerger::EquipMerger(const Parts& parts, const SceneObjectUtil::BoneNodes& bones, Layout layout) : layout_(layout) {
    canCombine_ = Read(parts, bones);
}

// Stops at the first piece that doesn't fit and leaves the later parts_ without a mesh, which
// MergeGeometry would dereference.
bool EquipMerger::Read(const Parts& parts, const SceneObjectUtil::BoneNodes& bones) {
    for (int place = 0; place < kPartCount; ++place) {
        const Handle<engine::Node>& node = parts[static_cast<std::size_t>(place)];
        if (!node) return false;
        auto* piece = node->GetComponent<SkinnedMeshRenderer>();
        if (!piece || !piece->SharedMesh() || piece->SharedMesh()->VertexCount() == 0) {
            FrameworkLog::Warning("the mesh is null , gameObject.name = " + node->name);
            return false;
        }
        const Material* look = piece->SharedMaterial();
        // No material or no shader gives an empty name, which fails the same test.
        const std::string shader = look && look->GetShader() ? look->GetShader()->name : "";
        if (!shader.starts_with(kPartShader)) {  // what follows the name are looks of a moment
            engine::Log::Error("combine wrong shader + " + shader + " , require " + std::string(kPartShader));
            return false;
        }
        Part& part = parts_[static_cast<std::size_t>(place)];
        part.mesh = EquipPartMesh::Of(*piece->SharedMesh());
        // One weight per vertex and one bind pose per bone: MergeGeometry shifts bone numbers by
        // the count of bind poses, while bones_ grows by the count of bones. If these differed,
        // all later pieces would hang on wrong bones.
        if (part.mesh->boneWeights.size() != part.mesh->vertices.size() ||
            part.mesh->bindPoses.size() != piece->Bones().size()) {
            engine::Log::Error("a mesh without bones can't be merged: " + node->name);
            return false;
        }
        // Must be set before ReadBounds, which knows the first piece by it.
        if (place == 0) first_ = piece;
        part.colors = EquipPartColor::Of(*piece);
        ReadLook(*look, place);
        ReadBounds(*piece);
        // Each bone is swapped for the character's bone of the same name; one that isn't found
        // stays the piece's own. Empty and repeated bones keep their entries too, because the
        // weights refer to bones by position.
        for (const Handle<engine::Transform>& bone : piece->Bones()) {
            const auto own = bone ? bones.find(bone->Name()) : bones.end();
            bones_.push_back(own == bones.end() ? bone : own->second);
        }
    }
    return true;
}

void EquipMerger::ReadLook(const Material& look, int place) {
    const auto index = static_cast<std::size_t>(place);
    parts_[index].mainTexture = FlatPicture(look, "_MainTex");
    parts_[index].thirdTexture = FlatPicture(look, "_Texture3");
    for (std::size_t i = 0; i < kFlowLights; ++i) flowLight_[i][index] = look.GetVector(FlowLight()[i]);
}

void EquipMerger::ReadBounds(const SkinnedMeshRenderer& piece) {
    // A renderer without a root bone has its bounds around its own transform.
    const engine::Transform& center = piece.rootBone ? *piece.rootBone : piece.GetTransform();
    if (&piece == first_.Get()) {
        rootBone_ = &center;
        bounds_ = piece.LocalBounds();
    } else {
        // Goes from the piece's centre to the world and from there into the space of the first
        // piece's root bone, so the result depends on the pose at this moment.
        bounds_.Encapsulate(
            piece.LocalBounds().Transformed(rootBone_->WorldToLocalMatrix() * center.LocalToWorldMatrix()));
    }
}

// ---- One mesh ----

void EquipMerger::MergeGeometry() {
    Geometry& all = geometry_;
    for (int place = 0; place < kPartCount; ++place) {
        const EquipPartMesh& piece = *parts_[static_cast<std::size_t>(place)].mesh;
        // Both counts are taken before anything is appended. After a first piece with 100 vertices
        // and 20 bones, the second one's vertex 3 becomes 103 and its bone 2 becomes 22.
        const int firstVertex = static_cast<int>(all.vertices.size()),
                  firstBone = static_cast<int>(all.bindPoses.size());
        const std::size_t count = piece.vertices.size();
        Append(all.vertices, piece.vertices, count);
        Append(all.normals, piece.normals, count);
        Append(all.uv, piece.uv, count);
        Append(all.uv1, piece.uv1, count);
        // The number of the piece, 0 to 4, in both coordinates. It is the same index as in the
        // vector arrays of MakeMaterial.
        all.uv2.resize(all.uv2.size() + count, {static_cast<float>(place), static_cast<float>(place)});
        Append(all.bindPoses, piece.bindPoses, piece.bindPoses.size());
        for (int vertex : piece.triangles) all.triangles.push_back(vertex + firstVertex);
        // A copy, because the mesh data is shared with other mergers and mustn't be shifted.
        for (engine::BoneWeight weight : piece.boneWeights) {
            for (int& bone : weight.boneIndex) bone += firstBone;
            all.boneWeights.push_back(weight);
        }
    }
}

// ---- One material ----

/// None where no piece has such a picture.
engine::RenderTexture* EquipMerger::MakeAtlas(Handle<Texture> Part::*texture) const {
    if (std::ranges::none_of(parts_, [texture](const Part& part) { return static_cast<bool>(part.*texture); }))
        return nullptr;
    // Tested before a render texture is taken, so that none is left over. The managers themselves
    // aren't tested: Finish calls MakeMaterial first, which has done that.
    const Handle<engine::Shader> shader = GraphManager::Instance->GetShader(kAtlasShader);
    if (!shader) return nullptr;
    engine::RenderTexture* atlas = TextureManager::Instance->GetTemporaryRenderTexture(kAtlasSize, kAtlasSize);
    Material* blit = engine::Create<Material>(shader.Get());
    SetLayout(*blit, kLayouts[layout_]);
    // Piece 0 goes to _Texture1 and piece 4 to _Texture5. The pictures reach the shader through
    // these and not as the source of the blit.
    for (std::size_t i = 0; i < kPartCount; ++i)
        blit->SetTexture("_Texture" + std::to_string(i + 1), parts_[i].*texture);
    engine::Graphics::Blit(atlas, atlas, blit);
    engine::DestroyImmediate(blit);
    return atlas;
}

Material* EquipMerger::MakeMaterial() const {
    const Handle<engine::Shader> shader =
        GraphManager::Instance ? GraphManager::Instance->GetShader(kMergeShader) : nullptr;
    if (!shader || !TextureManager::Instance) {
        FrameworkLog::Warning("Merge Shader Missing");
        return nullptr;
    }
    Material* material = engine::Create<Material>(shader.Get());
    material->name = "combinedMat";
    // Comes before the other values, which would be overwritten by the first piece's own. This is
    // read now, not in the constructor; if the piece or its material is gone, the step is left
    // out.
    if (first_ && first_->SharedMaterial()) material->CopyPropertiesFrom(*first_->SharedMaterial());
    SetLayout(*material, kLayouts[layout_]);
    material->SetFloatArray("_FlashCol", std::array<float, kPartCount>{});
    // One array per property, with the five pieces' values in the order of their numbers.
    for (std::size_t i = 0; i < kFlowLights; ++i) material->SetVectorArray(FlowLight()[i], flowLight_[i]);
    return material;
}

engine::Node* EquipMerger::Finish() {
    PlayerColorScript::Made made;
    made.material = MakeMaterial();
    // Leaves before a mesh, atlas or node exists, so there is nothing to clean up.
    if (!made.material) return nullptr;
    made.mainAtlas = MakeAtlas(&Part::mainTexture);
    made.thirdAtlas = MakeAtlas(&Part::thirdTexture);
    if (made.thirdAtlas) made.thirdAtlas->wrapMode = engine::WrapMode::Repeat;
    made.material->SetMainTexture(made.mainAtlas);
    made.material->SetTexture("_Texture3", made.thirdAtlas);

    engine::Mesh& mesh = *engine::Create<engine::Mesh>();
    made.mesh = &mesh;
    mesh.name = "newMesh";
    mesh.SetTriangles(geometry_.triangles);  // while it has no vertices, which would be measured: the bounds are known
    mesh.SetVertices(geometry_.vertices);
    mesh.bounds = bounds_;
    mesh.SetNormals(geometry_.normals);
    mesh.SetUV(0, geometry_.uv);
    mesh.SetUV(1, geometry_.uv1);
    mesh.SetUV(2, geometry_.uv2);
    mesh.SetBindPoses(geometry_.bindPoses);
    mesh.SetBoneWeights(geometry_.boneWeights);

    engine::Node* node = engine::Create<engine::Node>("MergerEquip");
    auto* renderer = node->AddComponent<SkinnedMeshRenderer>();
    renderer->SetSharedMesh(&mesh);
    // In the same order as the bind poses, which the shifted bone numbers rely on.
    renderer->SetBones(bones_);
    renderer->rootBone = rootBone_;
    renderer->SetLocalBounds(bounds_);
    renderer->SetMaterial(made.material);
    // The colours are listed one by one, so another kPartCount needs a change here too.
    node->AddComponent<PlayerColorScript>()->init(
        {parts_[0].colors, parts_[1].colors, parts_[2].colors, parts_[3].colors, parts_[4].colors}, made);
    return node;
}

}  // namespace object
