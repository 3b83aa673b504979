/*
 * Grows grass meshes for each layer, spread over many frames. The constructor asks for the
 * textures and prepares Grow; Update runs it in small portions once no texture is on its way, and
 * tells the materials where the player is. Nodes hang below root_, while meshes and materials are
 * kept in lists, because the destructor has to destroy them separately.
 */
#include "scene/ground/TerrainDetailProcess.h"

#include <algorithm>

#include "core/enums/WorldTypes.h"
#include "core/service/Provided.h"
#include "core/text/RuntimeUtil.h"
#include "engine/objects/Guard.h"
#include "engine/render/MeshRenderer.h"
#include "render/option/GameObjectOption.h"
#include "resource/questions/ShaderRegistry.h"
#include "scene/ground/GrassSower.h"

namespace scene {

using engine::Handle;
using engine::Material;
using engine::Node;

namespace {

// The second is for grass whose baked texture could be loaded.
constexpr int kGrassShader = 19005, kBakedGrassShader = 19010;
constexpr float kSecondsEachFrame = 0.003f;

Node& AddNode(const std::string& name, Node& parent) {
    auto* node = engine::Create<Node>(name);
    node->layer = static_cast<int>(core::CameraLayer::eCL_SceneModel);
    node->GetTransform().SetParent(&parent.GetTransform(), false);
    return *node;
}

}  // namespace

TerrainDetailProcess::TerrainDetailProcess(const PlantData& plants, engine::Vector2 mapSize)
    : data_(plants.detail), mapSize_(mapSize), root_(engine::Create<Node>("GrassModels")) {
    // root_ exists even without grass, so SetVisible and the destructor need no check. IsReady is
    // true at once then, as work_ stays empty.
    if (!plants.enabled || !plants.IsStored()) return;
    for (const TerrainGrassLayer& layer : data_.terrain.layers) textures_.emplace_back(layer.textureResourceId);
    // Has to be the last one: MakeMaterial finds it with back(), and the others by the number of
    // their layer.
    textures_.emplace_back(data_.textureResourceId);
    work_.emplace(Grow());
}

TerrainDetailProcess::~TerrainDetailProcess() {
    engine::DestroyImmediate(root_);  // its textures may be gone before this frame is drawn
    for (const Handle<engine::Mesh>& mesh : meshes_) engine::Destroy(mesh);
    for (const Handle<Material>& material : materials_) engine::Destroy(material);
}

void TerrainDetailProcess::Update(float x, float z) {
    if (work_ && HasTextures()) {
        bool isDone = true;  // also where it throws
        // Run can stop only where Grow pauses, which is after a whole mesh, so a big one may take
        // longer than the 3 milliseconds.
        engine::Guard("the grass of a map",
                      [&] { isDone = work_->Run(core::RuntimeUtil::RealTimer(), kSecondsEachFrame); });
        if (isDone) work_.reset();
    }
    // The distance is passed squared: 80 becomes 6400. This comes after the growing, so a material
    // made in this call has its values at once.
    const auto seen = static_cast<float>(data_.detailDistance);
    for (const Handle<Material>& material : materials_) material->SetVector("_Posit", {x, z, seen * seen, 0});
}

bool TerrainDetailProcess::HasTextures() const {
    // A texture that failed no longer counts as on its way, so it can't hold up the rest.
    return std::ranges::none_of(textures_, &resource::LoadedAsset<engine::Texture>::IsOnItsWay);
}

resource::Steps TerrainDetailProcess::Grow() {
    for (std::size_t layer = 0; layer < data_.terrain.layers.size(); ++layer) {
        const std::string number = std::to_string(layer);
        Node& parent = AddNode("Grass_Layer" + number, *root_);
        Material& material = MakeMaterial(layer);
        GrassSower sower(data_, layer, mapSize_);
        // The sower keeps its place across the pauses and returns null when the layer is done.
        for (int i = 0; engine::Mesh* mesh = sower.MakeMesh(); ++i) {
            mesh->name = "GrassMesh" + std::to_string(i);
            // Noted before the pause, so the destructor finds it even if the growing never gets
            // further.
            meshes_.push_back(mesh);
            Node& node = AddNode("Grass_" + number + "_" + std::to_string(i), parent);
            node.AddComponent<engine::MeshFilter>()->SetSharedMesh(mesh);
            node.AddComponent<engine::MeshRenderer>()->SetSharedMaterial(&material);
            co_await resource::Pause();
        }
        // Only after the last mesh, when the parent has all its nodes.
        auto* option = parent.AddComponent<render::GameObjectOption>();
        option->BuildNodes(parent.GetTransform());
        option->CompactNodes();
    }
}

Material& TerrainDetailProcess::MakeMaterial(std::size_t layer) {
    const Handle<engine::Texture> baked = textures_.back().Get();
    const auto shader = core::Ask<resource::ShaderRegistry>().GetShader(baked ? kBakedGrassShader : kGrassShader);
    auto* material = engine::Create<Material>(shader.Get());
    // All meshes of a layer share this one, so Update reaches them through a single entry. The
    // reference that Grow holds is to the material itself and stays valid when the list grows.
    materials_.push_back(material);
    material->SetMainTexture(textures_[layer].Get());
    if (baked) {
        material->SetTexture("_Texture2", baked);
        material->SetTextureScale("_Texture2", data_.textureScale);
        material->SetTextureOffset("_Texture2", data_.textureOffset);
    }
    material->SetVector("_Wavex", {0.012f, 0.02f, 0.06f, 0.024f});
    material->SetVector("_Wavez", {0.006f, 0.02f, 0.02f, 0.05f});
    material->SetVector("_Wave", {0.6f, 1, 0.8f, 2.4f});
    const TerrainDataInfo& terrain = data_.terrain;
    material->SetVector("_Wind", {0.5f, terrain.wavingGrassSpeed, terrain.wavingGrassAmount * 2, 1});
    return *material;
}

}  // namespace scene
