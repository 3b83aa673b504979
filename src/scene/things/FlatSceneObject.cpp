/*
 * Draws the things of a flat map as textured panes placed relative to the view, and converts
 * between screen, ground and view. A thing shows its own picture once MakeCopy gets it, or else a
 * part of the ground's picture. TerrainViewObject shares that picture and its size through
 * TerrainSource, and things without a pane look there again on each FollowView. The ground's own
 * FollowView sets view_, on which the conversions rest, so it has to run before them.
 */
#include "scene/things/FlatSceneObject.h"

#include <algorithm>

#include "core/config/ScreenConfig.h"
#include "core/service/Provided.h"
#include "engine/graphics/Texture.h"
#include "engine/render/MeshRenderer.h"
#include "resource/questions/ShaderRegistry.h"

namespace scene {

using core::ScreenConfig;
using engine::Vector2;
using engine::Vector3;

Vector2 TerrainSource::SizeOf(const render::DisplayInfo& info) {
    // The width is in the upper 16 bits and the height in the lower: 0x02000100 is 512 by 256.
    const auto size = static_cast<std::uint32_t>(info.m_nBlockKey);
    return {static_cast<float>(size >> 16), static_cast<float>(size & 0xFFFF)};
}

// ---- Things on the ground ----

FlatSceneObject::FlatSceneObject(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info,
                                 object::DisplayCreateCallback onCreated, core::ObjectType kind)
    : SceneObjectWrapper(id, std::move(info), kind, std::move(onCreated)) {
    isSimple_ = true;
    if (kind == core::ObjectType::eSceneObject) ShowGround();
}

void FlatSceneObject::ShowGround() {
    // The ground may not be there yet; FollowView then tries again.
    if (!TerrainSource::TerrainRes || !TerrainSource::ObjectInfo) return;
    const Vector2 map = TerrainSource::SizeOf(*TerrainSource::ObjectInfo), own = TerrainSource::SizeOf(*m_ObjectInfo);
    if (map.x <= 0 || map.y <= 0) return;
    const Vector3 place = m_ObjectInfo->m_pos;
    // Scale first, then offset, as fractions of the map. A thing of 128 by 64 at (256, 128) on a
    // map of 512 by 512 gives 0.25, 0.125, 0.5, 0.25.
    Show(TerrainSource::TerrainRes, {own.x / map.x, own.y / map.y, place.x / map.x, place.z / map.y});
}

void FlatSceneObject::Show(resource::ResourcePtr picture, engine::Vector4 part) {
    // The old copy has to go back to the resource it came from, so this must happen before shown_
    // changes.
    if (shown_) shown_->ReleaseInstance(picture_);
    shown_ = std::move(picture);
    picture_ = shown_->CreateInstance().AsObject();
    // Node and material are made once; a later picture only changes the texture and its part.
    if (!pane_) {
        constexpr int kShader = 40;
        material_ = engine::Create<engine::Material>(core::Ask<resource::ShaderRegistry>().GetShader(kShader).Get());
        pane_ = engine::Create<engine::Node>("sceneobject");
        pane_->AddComponent<engine::MeshFilter>()->SetSharedMesh(quad_.Mesh());
        pane_->AddComponent<engine::MeshRenderer>()->SetSharedMaterial(material_);
    }
    material_->SetMainTexture(dynamic_cast<engine::Texture*>(picture_.Peek()));
    material_->SetTextureScale("_MainTex", {part.x, part.y});
    material_->SetTextureOffset("_MainTex", {part.z, part.w});
}

void FlatSceneObject::FollowView(Vector2 middle, Vector2 halfSize) {
    // A pane made by this call gets its position with the next one.
    if (!pane_) return ShowGround();
    const Vector2 size = TerrainSource::SizeOf(*m_ObjectInfo);
    // Positions count in half views from the middle: with the middle at 20 and a half width of 10,
    // x 30 becomes 1. The second axis is turned round, so a larger z gives a smaller value.
    quad_.SetPosition((m_ObjectInfo->m_pos.x - middle.x) / halfSize.x, (middle.y - m_ObjectInfo->m_pos.z) / halfSize.y);
    quad_.SetSize(size.x / halfSize.x, size.y / halfSize.y);
    material_->SetVector("_PosOffset", quad_.GetRect());
}

void FlatSceneObject::MakeCopy(resource::ResourceItem& picture) {
    // Scale 1 and offset 0 show the whole picture.
    Show(picture.shared_from_this(), {1, 1, 0, 0});
    Bind(pane_.Get());
}

void FlatSceneObject::ReturnCopy(resource::ResourceItem&, const engine::Handle<engine::Node>& copy) {
    engine::DestroyImmediate(copy);
    EndPane();
}

void FlatSceneObject::EndPane() {
    if (shown_) shown_->ReleaseInstance(picture_);
    // Cleared so that a second EndPane doesn't release the same copy again.
    shown_ = nullptr;
    engine::DestroyImmediate(pane_);
    engine::DestroyImmediate(material_);
}

void FlatSceneObject::Destroy() {
    if (IsDestroyed()) return;
    SceneObjectWrapper::Destroy();
    EndPane();
}

// ---- The ground ----

void TerrainViewObject::MakeCopy(resource::ResourceItem& picture) {
    TerrainSource::TerrainRes = picture.shared_from_this();
    TerrainSource::ObjectInfo = m_ObjectInfo;
    Bind(engine::Create<engine::Node>("terrain"));
}

void TerrainViewObject::ReturnCopy(resource::ResourceItem& picture, const engine::Handle<engine::Node>& copy) {
    // Things that already show the ground hold their own reference in shown_ and keep the picture.
    TerrainSource::TerrainRes = nullptr;
    TerrainSource::ObjectInfo = nullptr;
    FlatSceneObject::ReturnCopy(picture, copy);
}

void TerrainViewObject::FollowView(Vector2 middle, Vector2 halfSize) {
    const Vector2 map = TerrainSource::SizeOf(*m_ObjectInfo);
    view_.width = 2 * halfSize.x;
    // Negative, because view_.y is the edge with the largest z and the view extends from there
    // towards smaller z.
    view_.height = -2 * halfSize.y;
    // Keeps the view within the map's width: on a map 512 wide, a half width of 100 and a middle
    // of 450 give 312 instead of 350.
    view_.x = std::min(map.x - view_.width, std::max(0.0f, middle.x - halfSize.x));
    view_.y = std::min(map.y, std::max(0.0f, middle.y + halfSize.y));
}

Vector2 TerrainViewObject::ScreenToViewPlane(float x, float y) const {
    const auto width = static_cast<float>(ScreenConfig::Width()), height = static_cast<float>(ScreenConfig::Height());
    // Screen y 0 gives view_.y, and the full screen height gives view_.y + view_.height. With
    // view_.y 300, height -200 and a screen 600 high, y 150 gives 250.
    return {view_.width * (x / width) + view_.x, -view_.height * ((height - y) / height) + view_.y + view_.height};
}

bool TerrainViewObject::ScreenToGround(float x, float y, Vector3& ground) const {
    if (x < 0 || x > static_cast<float>(ScreenConfig::Width()) || y < 0 ||
        y > static_cast<float>(ScreenConfig::Height()))
        return false;
    const Vector2 place = ScreenToViewPlane(x, y);
    // The plane's second coordinate is the world's z; the ground's height is always 0 here.
    ground = {place.x, 0, place.y};
    return true;
}

Vector2 TerrainViewObject::WorldToView(float x, float z) const {
    const Vector2 half{view_.width / 2, -view_.height / 2};
    // Both results run from -1 to 1 across the view: z equal to view_.y gives 1, the opposite edge
    // -1. The view must have a size other than 0.
    return {(x - view_.x) / half.x - 1, (z - view_.y) / half.y + 1};
}

}  // namespace scene
