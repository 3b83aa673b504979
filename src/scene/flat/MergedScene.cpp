/*
 * Puts a flat scene together from merged backgrounds, single sprites and entities, and owns them
 * until it ends. Sprites of one texture share a material from the cache, while entities come from
 * the DisplayObjectManager and have to be given back to it. Backgrounds and loaded entities go
 * below the layers' nodes, sprites below the one for others, as they carry a sorting group
 * themselves. The scene's members are declared so that sprites end before the materials they show.
 */
#include "scene/flat/MergedScene.h"

#include <algorithm>

#include "core/config/ScreenConfig.h"
#include "engine/graphics/Texture.h"
#include "engine/log/Log.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SortingGroup.h"
#include "object/info/DisplayObjectManager.h"

namespace scene {

using engine::Material;
using engine::Vector2;
using engine::Vector3;
using object::DisplayObjectManager;
using object::ObjectWrapper;

// ---- Pictures by themselves ----

MergedMaterialCache::~MergedMaterialCache() {
    for (const auto& [texture, material] : materials_) engine::DestroyImmediate(material);
}

Material* MergedMaterialCache::GetMaterial(engine::Texture& texture) {
    // The first question about a texture leaves an empty handle here, which is filled below.
    engine::Handle<Material>& material = materials_[texture.GetInstanceID()];
    if (!material) {
        // The same look as a background has by default, so alpha works alike in both.
        material = MergedQuadFactory().CreateMaterial();
        material->SetMainTexture(&texture);
        material->name = texture.name;
    }
    return material.Get();
}

MergedSprite::MergedSprite(engine::Texture& texture, const engine::Rect& part, Material* material)
    : node_(engine::Create<engine::Node>("MergedSprite")), mesh_(engine::Create<engine::Mesh>()), texture_(&texture) {
    node_->AddComponent<engine::MeshFilter>()->SetSharedMesh(mesh_);
    // Shared with other sprites of the texture, so the destructor leaves the material alone.
    node_->AddComponent<engine::MeshRenderer>()->SetSharedMaterial(material);
    node_->AddComponent<engine::SortingGroup>();
    // Gives the mesh its four vertices, which the alphas and normals after it belong to.
    SetUVRect(part);
    SetAlpha(1);
    mesh_->SetNormals(std::vector(4, Vector3{0, 0, -1}));
}

MergedSprite::~MergedSprite() {
    engine::DestroyImmediate(node_);
    engine::DestroyImmediate(mesh_);
}

void MergedSprite::SetUVRect(const engine::Rect& part) {
    // As in MergedQuad, the picture lies around its middle: 200 pixels at 100 per unit reach from
    // -1 to 1. Place, scale and turn come from the node instead of the vertices, so moving a
    // sprite doesn't touch its mesh.
    halfSize_ = Vector2{part.width, part.height} * (0.5f / core::ScreenConfig::PixelsPerUnit);
    std::vector<Vector3> vertices;
    for (Vector2 corner : CornersOf({-halfSize_.x, -halfSize_.y, 2 * halfSize_.x, 2 * halfSize_.y}))
        vertices.push_back({corner.x, corner.y, 0});
    // The texture has to be alive here, as its size is needed.
    const auto width = static_cast<float>(texture_->Width()), height = static_cast<float>(texture_->Height());
    mesh_->SetVertices(vertices);
    mesh_->SetUV(0, std::span<const Vector2>(
                        CornersOf({part.x / width, part.y / height, part.width / width, part.height / height})));
    mesh_->SetTriangles(kQuadTriangles);
}

void MergedSprite::SetAlpha(float alpha) {
    mesh_->SetUV(1, std::span<const Vector2>(std::vector(4, Vector2{std::clamp(alpha, 0.0f, 1.0f), 0})));
}
void MergedSprite::SetLayer(core::SceneLayer2DKind layer) {
    // Sets the sorting layer alone; the node stays below the same parent.
    SceneLayer2D::GetByKind(layer).Apply(*node_->GetComponent<engine::SortingGroup>());
}
void MergedSprite::SetOrder(int order) {
    node_->GetComponent<engine::SortingGroup>()->sortingOrder = order;
}

engine::Bounds MergedSprite::GetBounds() const {
    const engine::Transform& place = node_->GetTransform();
    // Middle and half size, both as the parent sees them.
    return {place.LocalPosition(), engine::Scale(place.LocalScale(), {halfSize_.x, halfSize_.y, 0})};
}

// ---- The scene ----

int MergedScene::AddBackground(int width, int height, std::shared_ptr<MergedQuadFactory> factory) {
    // Numbers run from 0 to 4, and the sixth background is refused. Since none is ever removed, a
    // number stays good as long as the scene.
    if (BackgroundCount() == kMostBackgrounds) return -1;
    backgrounds_.push_back(std::make_unique<MergedBackground>(width, height, std::move(factory)));
    layers_.SetParent(backgrounds_.back()->GetNode(), core::SceneLayer2DKind::eDefault);
    return BackgroundCount() - 1;
}

void MergedScene::UpdateBackgrounds() {
    for (const auto& background : backgrounds_) background->UploadMesh();
}

MergedSprite& MergedScene::AddSprite(engine::Texture& texture, const engine::Rect& part) {
    // Held by pointer, so the reference returned stays good when the list grows. It ends with
    // DestroySprite or ClearAll.
    sprites_.push_back(std::make_unique<MergedSprite>(texture, part, materials_.GetMaterial(texture)));
    layers_.AttachToOthers(sprites_.back()->InnerObject());
    return *sprites_.back();
}

void MergedScene::DestroySprite(const MergedSprite& sprite) {
    // Found by address; a sprite of another scene changes nothing.
    std::erase_if(sprites_, [&](const auto& each) { return each.get() == &sprite; });
}

std::shared_ptr<ObjectWrapper> MergedScene::CreateEntity(const render::DisplayInfo& info) {
    DisplayObjectManager* objects = DisplayObjectManager::Instance;
    if (!objects || info.m_uResID == 0) return nullptr;
    const auto own = render::DisplayInfo::Take();
    // The caller's info stays as it is: the object type is changed in a copy.
    info.CopyTo(own.get(), false);
    own->m_eObjectType = core::ObjectType::eSceneObject2D;
    // The manager reports back to OnEntityObjectLoaded, which puts the thing below its layer. The
    // caller can get the entity before that.
    const std::uint32_t id = objects->CreateFrameworkObject({this, &MergedScene::OnEntityObjectLoaded}, own);
    const auto entity = std::dynamic_pointer_cast<ObjectWrapper>(objects->GetFrameworkObject(id, own->m_bMapFlag));
    // Null both when the manager has nothing under this id and when it is no ObjectWrapper.
    if (!entity) {
        engine::Log::Error("CreateEntity Fail " + own->m_strName);
        return nullptr;
    }
    entities_.push_back(entity);
    return entity;
}

void MergedScene::OnEntityObjectLoaded(object::DisplayElement& element, int, const std::shared_ptr<engine::Record>&) {
    layers_.SetParent(static_cast<ObjectWrapper&>(element));
}

void MergedScene::ReleaseEntity(const std::shared_ptr<ObjectWrapper>& entity) {
    // A copy, because the argument may be an element of entities_ itself, as in ReleaseEntities.
    // Erasing would pull it away before its id is read below.
    const std::shared_ptr<ObjectWrapper> gone = entity;
    // Null, a second release and things of another scene all end here, so the manager is asked
    // once for each entity.
    if (std::erase(entities_, gone) == 0) return;
    // Without a manager the entity is merely forgotten.
    if (DisplayObjectManager* objects = DisplayObjectManager::Instance)
        objects->ReleaseFrameworkObject(gone->GetId(), gone->GetInfo()->m_bMapFlag);
}

// Terminates because the last element is always found and erased.
void MergedScene::ReleaseEntities() {
    while (!entities_.empty()) ReleaseEntity(entities_.back());
}

void MergedScene::ClearAll() {
    // The pictures vanish from the screen with the next UpdateBackgrounds.
    for (const auto& background : backgrounds_) background->Clear();
    sprites_.clear();
    ReleaseEntities();
}

}  // namespace scene
