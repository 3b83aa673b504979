/*
 * Keeps the objects of a flat map in step with what the main camera sees. Tick lets the streamer
 * work out which near entities left or entered the view, releases or creates their display
 * objects, and creates the far ones and the background once. LateTick then fits the far plane and
 * the background to the camera. An entity's element and the total of things change together in
 * CreateEntityObject and ReleaseEntityObject alone, so the progress count is right only while all
 * creation and release goes through them.
 */
#include "scene/flat/SceneMap2D.h"

#include <algorithm>

#include "core/config/ScreenConfig.h"
#include "engine/log/Log.h"
#include "object/info/DisplayObjectManager.h"
#include "object/node/FastObjectFactory.h"
#include "render/camera/RenderSystemManager.h"
#include "scene/flat/SceneObjects2D.h"

namespace scene {

using core::ObjectType;
using core::ScreenConfig;
using object::DisplayObjectManager;
using object::ObjectWrapper;
using render::DisplayInfo;

SceneMap2D::SceneMap2D(std::shared_ptr<const MapInfo> map, const SceneConfig2D& file)
    : SceneMap(std::move(map)),
      background_{0, file.background->image, &file.background->extend},
      streamer_(file.tree->root, file.entities->objects.size()) {
    // The sprite cut has to be set before the first Tick, because terrain sprites read it when
    // they are made.
    SceneSprite2D::Configure(*file.cut);
    ApplyCamera(*file.camera);
    const auto add = [](std::vector<SceneEntity2D>& entities, const EntityList& list,
                        const std::vector<EntityExtendInfo2D>& records) {
        list.CheckResources();
        // An entity's place in its list is also its record's place, and at() throws if there are
        // fewer records than objects. For near things the streamer's numbers index this same
        // order, so it must not be sorted or filtered.
        for (std::size_t i = 0; i < list.objects.size(); ++i)
            entities.push_back({static_cast<int>(i), list.objects[i], &records.at(i)});
    };
    add(near_, *file.entities, file.staticInfo->near);
    add(far_, *file.farEntities, file.staticInfo->far);
    file.background->CheckResources();
}

// Elements are given back first, so that the factories' caches are cleared after the last release.
SceneMap2D::~SceneMap2D() {
    for (auto* entities : {&near_, &far_})
        for (SceneEntity2D& entity : *entities) ReleaseEntityObject(entity);
    ReleaseEntityObject(background_);
    DisplayObjectManager* objects = DisplayObjectManager::Instance;
    for (ObjectType kind : {ObjectType::eTerrainObject2D, ObjectType::eSceneObject2D, ObjectType::eSceneBackground2D})
        if (const auto factory = objects ? objects->GetFactory(kind) : nullptr) factory->ClearCache();
}

// ---- The view ----

/// It looks straight ahead at whatever the picture follows, and all flat maps are seen equally large.
void SceneMap2D::ApplyCamera(const CameraSetting2D& setting) {
    ScreenConfig::Orthographic = setting.orthographic;
    ScreenConfig::FarClip = setting.farClip;
    ScreenConfig::CameraDepth = ScreenConfig::OrthographicSize = ScreenConfig::CameraSize2D;
    ScreenConfig::CameraAngle = ScreenConfig::CameraRotation = 0;
    render::RenderSystemManager* cameras = render::RenderSystemManager::Instance;
    if (cameras) cameras->SetLookAtPosBias({});
    view_.Apply();
    camera_ = cameras ? cameras->GetMainCamera() : nullptr;
    // Without a main camera the streamer is never updated and LateTick does nothing, but the far
    // things and the background are still created.
    if (!camera_) return;
    camera_->clearFlags = static_cast<engine::ClearFlags>(setting.clearMode);
    cameras->PlaceCamera(setting.position, setting.rotation);
}

void SceneMap2D::Tick(engine::Vector3, float) {
    if (camera_) streamer_.Update(EntityStreamer2D::ViewOf(*camera_));
    // Things that went out of view are released before new ones are made. Creation can be asked
    // for in each frame, since it returns at once for an entity that has an element or is lost.
    for (std::uint16_t thing : streamer_.GetGone()) ReleaseEntityObject(near_[thing]);
    for (std::uint16_t thing : streamer_.GetVisible()) CreateEntityObject(near_[thing]);
    for (SceneEntity2D& entity : far_) CreateEntityObject(entity);
    CreateEntityObject(background_);
    // A failed element counts as done, or loading would never end. With a total of 10 and 3 still
    // arriving, loaded is 7.
    std::erase_if(arriving_, [](const ObjectWrapper* thing) { return thing->IsInited() || thing->HasFailed(); });
    things_.loaded = things_.total - static_cast<int>(arriving_.size());
    steps_ = {1, 1};  // an empty map is there at once
}

void SceneMap2D::LateTick() {
    if (!camera_) return;
    // The more of the map one sees, the further away the camera stands.
    constexpr float kBehindMap = 10;
    // The far plane only grows here: at a depth of 12 it becomes at least 22, and a larger value
    // from the map's setting stays.
    camera_->farClipPlane = std::max(camera_->farClipPlane, ScreenConfig::CameraDepth + kBehindMap);
    if (!background_.element) return;
    const engine::Vector3 middle = camera_->GetTransform().Position();
    // The background follows the camera in x and y only and keeps its own depth.
    background_.element->SetPosXY(middle.x, middle.y);
    if (auto* picture = dynamic_cast<BackgroundObject2D*>(background_.element.get()))
        picture->FillScreen(camera_->Aspect());
}

std::vector<engine::Handle<engine::Node>> SceneMap2D::GetSceneObjects() const {
    std::vector<engine::Handle<engine::Node>> nodes;
    for (const auto* entities : {&near_, &far_})
        for (const SceneEntity2D& entity : *entities)
            if (entity.element && entity.element->GetNode()) nodes.push_back(entity.element->GetNode());
    return nodes;
}

// ---- One thing ----

void SceneMap2D::CreateEntityObject(SceneEntity2D& entity) {
    // A lost entity is not tried again, which also keeps the error below from being logged in
    // every frame.
    if (entity.element || entity.isLost) return;
    DisplayObjectManager* objects = DisplayObjectManager::Instance;
    if (!objects || !entity.info || entity.info->m_uResID == 0) return;
    // The changes below go into this info and not into the entity's own, which is needed again
    // when the thing comes back into view.
    const std::shared_ptr<DisplayInfo> info = DisplayInfo::Take();
    entity.info->CopyTo(info.get(), false);
    // The width of a region sits above the lower 16 bits and the depth within them: 2 and 3 give
    // 131075. The two stay apart only while the depth is below 65536.
    info->m_nBlockKey = (Info().regionWidth << 16) + Info().regionDepth;
    info->m_eWorldType = core::WorldType::eTrueWorld;
    info->m_eCameraLayer = core::CameraLayer::eCL_SceneModel;
    info->m_e2DLayer = entity.record->layerKind;
    info->m_bMapFlag = entity.record->registryFlag;
    const std::uint32_t id = objects->CreateFrameworkObject({this, &SceneMap2D::OnEntityObjectLoaded}, info);
    // The flag used for this lookup has to be the one used for the release, and both come from the
    // entity's record.
    entity.element = std::dynamic_pointer_cast<ObjectWrapper>(objects->GetFrameworkObject(id, info->m_bMapFlag));
    entity.isLost = !entity.element;
    if (entity.isLost)
        return engine::Log::Error("CreateEntity Fail index:" + std::to_string(entity.index) + " " + info->m_strName);
    arriving_.push_back(entity.element.get());
    ++things_.total;
}

// Called back for an element this map asked for. The cast relies on the flat map factories making
// nothing but ObjectWrappers.
void SceneMap2D::OnEntityObjectLoaded(object::DisplayElement& element, int, const std::shared_ptr<engine::Record>&) {
    layers_.SetParent(static_cast<ObjectWrapper&>(element));
}

void SceneMap2D::ReleaseEntityObject(SceneEntity2D& entity) {
    // The entity is empty from here on, so it can be created again later, while the local pointer
    // keeps the element alive until its id has been read for the release.
    const std::shared_ptr<ObjectWrapper> element = std::exchange(entity.element, nullptr);
    if (!element) return;
    // arriving_ holds plain pointers, so the element must leave it before it can be destroyed;
    // otherwise the next Tick would ask a dead object whether it is ready.
    std::erase(arriving_, element.get());
    --things_.total;
    if (DisplayObjectManager* objects = DisplayObjectManager::Instance)
        objects->ReleaseFrameworkObject(element->GetId(), entity.record->registryFlag);
}

}  // namespace scene
