/*
 * Turns the two entity lists of a map file into one array and decides from frame to frame which of
 * its things get an object. Near things are driven by the view and the groups, far ones by a
 * waiting list. Both kinds pass through ShowEntity and ReleaseEntity, which keep the count, the
 * list of arrivals and the lights in step. Tick polls the light textures first and requests
 * nothing until they have settled.
 */
#include "scene/things/MapThings.h"

#include <algorithm>

#include "core/config/GameConfig.h"
#include "core/log/Errors.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "object/info/DisplayObjectManager.h"
#include "object/node/FastObjectFactory.h"

namespace scene {

using object::DisplayObjectManager;
using render::DisplayInfo;

MapThings::MapThings(std::shared_ptr<const MapInfo> map, const SceneDataFile3D& file)
    : map_(std::move(map)),
      file_(file),
      deviceLevel_(core::GameConfig::GetDeviceLevel()),
      root_(engine::Create<engine::Node>("SceneModels")),
      lightMaps_(std::make_shared<LightMapLoader>(*file.lightMaps)),
      merges_(MeshMergeProcess::Create(file.merges->set, lightMaps_)),
      groups_(*file.groups, {this, &MapThings::ShowEntity}, {this, &MapThings::ReleaseEntity}),
      view_(
          file.tree->root, file.entities->objects.size(),
          [this](int thing) { return ShowEntity(entities_[static_cast<std::size_t>(thing)]); },
          [this](int thing) { ReleaseEntity(entities_[static_cast<std::size_t>(thing)]); }) {
    entities_.reserve(file.entities->objects.size() + file.farEntities->objects.size());
    // An entity's number is its index in entities_, which is how callbacks find it again.
    const auto add = [this](const EntityList3D& list, const std::vector<EntityExtendRecord>& records) {
        for (std::size_t i = 0; i < list.objects.size(); ++i)
            entities_.emplace_back(static_cast<int>(entities_.size()), list.objects[i], records.at(i));
    };
    add(*file.entities, file.staticInfo->near);
    add(*file.farEntities, file.staticInfo->far);
    file.farEntities->CheckResources();
    // Pointers are taken only after both lists are in, because a growing vector could move its
    // entities. Nothing is added later, so they stay valid.
    for (SceneEntity3D& entity : entities_)
        if (!IsNear(entity.GetNumber())) waitingFar_.push_back(&entity);
}

MapThings::~MapThings() {
    groups_.HideAll();
    for (SceneEntity3D& entity : entities_) ReleaseEntity(entity);
    using core::ObjectType;
    DisplayObjectManager* objects = DisplayObjectManager::Instance;
    // Comes after the releases, so that what they leave in these caches ends with the map too.
    for (const ObjectType kind : {ObjectType::eSceneObject3D, ObjectType::eSceneObject, ObjectType::eTerrainObject})
        if (const auto factory = objects ? objects->GetFactory(kind) : nullptr) factory->ClearCache();
    engine::Destroy(root_);
}

void MapThings::Tick() {
    throttle_.Update();
    merges_->Pool().Tick();
    std::erase_if(arriving_, [](const SceneEntity3D* entity) { return entity->HasArrived(); });
    if (!isLit_ && !(isLit_ = lightMaps_->Update())) return;
    // True also comes back for things that will never be shown, so these leave the list as well.
    // The others are tried again in the next frame.
    std::erase_if(waitingFar_, [this](SceneEntity3D* entity) { return ShowEntity(*entity); });
    view_.Update();
    groups_.Update();
    lights_.Update();
    // Arrivals are struck off at the top of Tick, so a thing requested just above delays readiness
    // by a frame even if its object is there at once.
    if (!arriving_.empty()) return;
    isReady_ = true;
    // Until the camera has come to the map, there was no first view.
    if (view_.SeesAnything()) throttle_.LimitToOnePerFrame();
}

MapThings::Count MapThings::CountThings() const {
    // Far things that wait are added only before the light is there. With 30 of them this gives 0
    // of 30 at first; once all are requested and 12 are still arriving, 18 of 30.
    const int total = shown_ + (isLit_ ? 0 : static_cast<int>(waitingFar_.size()));
    return {shown_ - static_cast<int>(arriving_.size()), total};
}

SceneEntity3D& MapThings::GetNear(int index) {
    if (index < 0 || !IsNear(index)) throw core::OutOfRangeError("a near thing");
    return entities_[static_cast<std::size_t>(index)];
}

SceneEntity3D& MapThings::GetFar(int index) {
    if (index < 0 || std::cmp_greater_equal(index, file_.farEntities->objects.size()))
        throw core::OutOfRangeError("a far thing");
    return entities_[file_.entities->objects.size() + static_cast<std::size_t>(index)];
}

std::vector<engine::Handle<engine::Node>> MapThings::GetSceneObjects() const {
    std::vector<engine::Handle<engine::Node>> nodes;
    for (const SceneEntity3D& entity : entities_)
        if (entity.GetElement() && entity.GetElement()->GetNode()) nodes.push_back(entity.GetElement()->GetNode());
    return nodes;
}

// ---- One thing ----

/// Once it is asked for, or never will be, there is nothing more to do.
bool MapThings::ShowEntity(SceneEntity3D& entity) {
    // True tells the caller to stop asking, false to ask again.
    if (entity.GetRecord().minDeviceLevel > deviceLevel_) return true;
    // The throttle comes last, so that a hidden thing doesn't use up a request that another could
    // have had.
    if (!isLit_ || !entity.GetDisplayFlag() || !throttle_.Take()) return false;
    DisplayObjectManager* objects = DisplayObjectManager::Instance;
    if (!objects) return true;
    const std::shared_ptr<DisplayInfo> info = MakeInfo(entity);
    const std::uint32_t id = objects->CreateFrameworkObject({this, &MapThings::OnEntityObjectCreated}, info);
    const auto element = std::dynamic_pointer_cast<object::ObjectWrapper>(objects->GetFrameworkObject(id, true));
    if (!element) {
        engine::Log::Error("CreateSceneEntity Fail:" + std::to_string(entity.GetNumber()) + " " +
                           std::to_string(static_cast<int>(info->m_eObjectType)) + " " +
                           info->m_strResName.value_or(""));
        // A failed thing is neither counted nor tried again, or it would log the same error in
        // each frame.
        return true;
    }
    entity.SetElement(element);
    arriving_.push_back(&entity);
    ++shown_;
    return true;
}

std::shared_ptr<DisplayInfo> MapThings::MakeInfo(const SceneEntity3D& entity) const {
    std::shared_ptr<DisplayInfo> info = DisplayInfo::Take();
    entity.GetInfo().CopyTo(info.get(), false);
    // Width goes into the upper 16 bits, depth into the lower: 512 by 256 gives 33554432 + 256 =
    // 33554688. A depth of 65536 or more would spill into the width.
    info->m_nBlockKey = (map_->regionWidth << 16) + map_->regionDepth;
    info->m_eCameraLayer = core::CameraLayer::eCL_SceneModel;
    info->m_bMapFlag = true;
    info->m_bVisible = entity.GetDisplayFlag();
    info->m_nUserValue = entity.GetNumber();
    info->m_bUseAnimEventTree = info->m_eObjectType == core::ObjectType::eModelObject;
    info->m_strName = std::to_string(entity.GetNumber()) + "_" + info->m_strResName.value_or("");
    const EntityExtendRecord& record = entity.GetRecord();
    if (!record.hasMerge) return info;
    info->m_sceneKey = std::make_shared<render::SceneResKey>(record.mergeId, true, record.mergeKind);
    // A merged thing loads the texture of its merged mesh, so the id copied from the entity is
    // replaced.
    info->m_uResID = merges_->GetTextureResId({.kind = record.mergeKind, .record = record.mergeId});
    return info;
}

void MapThings::OnEntityObjectCreated(object::DisplayElement& element, int, const std::shared_ptr<engine::Record>&) {
    const engine::Handle<engine::Node> node = static_cast<object::ObjectWrapper&>(element).GetNode();
    node->GetTransform().SetParent(&root_->GetTransform(), false);
    // MakeInfo stored the number here, and it is the only link from the new object back to its
    // entity.
    const int number = element.GetInfo()->m_nUserValue;
    if (number == SceneEntity3D::kNoNumber) return;
    if (entities_[static_cast<std::size_t>(number)].GetRecord().hasMerge) {
        if (auto* merged = node->GetComponent<engine::Renderer>())
            lights_.Add(number, std::make_unique<MergeRenderItem>(*merged));
        return;
    }
    const EntityList3D& list = IsNear(number) ? *file_.entities : *file_.farEntities;
    // The far list counts from 0 again: with 100 near things, number 105 is its place 5.
    const int place = IsNear(number) ? number : number - static_cast<int>(file_.entities->objects.size());
    if (const LightMapInfo* info = list.GetLightMapInfo(place))
        lights_.Add(number, std::make_unique<MergeRenderItem>(*info, *node, *lightMaps_));
}

void MapThings::ReleaseEntity(SceneEntity3D& entity) {
    // This copy keeps the element alive after the entity lets go of it, since its id is needed at
    // the end. Without an element there is nothing to undo, so a second call does no harm.
    const std::shared_ptr<object::ObjectWrapper> element = entity.GetElement();
    if (!element) return;
    // The light goes while the object is still held, because ending it takes the property blocks
    // off the object's renderers.
    lights_.Remove(entity.GetNumber());
    entity.SetElement(nullptr);
    std::erase(arriving_, &entity);
    --shown_;
    if (DisplayObjectManager* objects = DisplayObjectManager::Instance)
        objects->ReleaseFrameworkObject(element->GetId(), true);
}

}  // namespace scene
