/*
 * Finds out which weather records hold at the picture's focus and passes them to the controllers
 * that show them. A frame first checks whether a map has been opened or left, then looks for the
 * area under the focus, and applies that area's names when it isn't area_ any more. A pass hands a
 * record to the controllers of its kind and then ends for all of them, so that they can drop what
 * wasn't named again. Selecting a map leaves its records to the next update.
 */
#include "scene/environment/EnvironmentManager.h"

#include <algorithm>

#include "core/config/GameConfig.h"
#include "core/enums/ServiceTypes.h"
#include "core/stream/QelmarStream.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"
#include "engine/objects/Kinds.h"
#include "render/camera/RenderSystemManager.h"
#include "resource/items/OptionalResource.h"
#include "scene/environment/EnvironmentResource.h"
#include "scene/maps/SceneEngine.h"
#include "scene/tables/MapTable.h"

namespace scene {
namespace {

engine::Vector2 FocusOnMap() {
    const SceneEngine* maps = SceneEngine::Instance;
    const engine::Vector3 focus = maps ? maps->GetFocusPosition() : engine::Vector3();
    return {focus.x, core::GameConfig::Is2DTerrain() ? focus.y : focus.z};
}

}  // namespace

ENGINE_DEFINE(EnvironmentManager, core::Singleton, "Tessark.SceneSystem.Environment.EnvironmentManager") {
    type.Method("SelectAreaMap", &EnvironmentManager::SelectAreaMap)
        .Method("SelectAreaMapByMapId", &EnvironmentManager::SelectAreaMapByMapId)
        .Method("ApplyEnvironments", &EnvironmentManager::ApplyEnvironments);
}

EnvironmentManager::EnvironmentManager()
    : Service(true, core::SingletonUpdateType::eEnvironmentSingleton, core::eEnvironmentSingleton) {}
EnvironmentManager::~EnvironmentManager() = default;

void EnvironmentManager::OnEngineInitedAndProLoadResLoaded() {
    resource::LoadIfKnown(resource_, EnvironmentResource::kId, resource::ResType::eEnvironment);
}

void EnvironmentManager::UnInitSingleton() {
    Clear();
    resource_.Reset();
}

// ---- The weather's data ----

bool EnvironmentManager::Load(core::QelmarStream& stream) {
    data_ = {};
    const bool isWhole = engine::Guard("reading the weather", [&] { data_.Transfer(stream); });
    // Needs a copy, as SelectAreaMap may call Clear(), which empties selected_ while the name is
    // still to be used. Selecting anew also gets the new data applied where the focus stands
    // still.
    if (!selected_.empty()) SelectAreaMap(std::string(selected_));
    return isWhole;
}

void EnvironmentManager::SelectAreaMap(const std::string& name) {
    FollowMap();  // else the new map's own would come in its place
    // With a known name the old effects stay for now, so that the next pass can lead over from
    // them.
    if (!data_.areaMaps.contains(name)) Clear();
    selected_ = name;
    area_ = kNotAsked;
}

void EnvironmentManager::SelectAreaMapByMapId(int mapId) {
    if (const auto map = MapTable::Find(mapId)) SelectAreaMap(map->name);
}

// ---- What is shown ----

int EnvironmentManager::FindArea() const {
    const auto map = data_.areaMaps.find(selected_);
    // Without a selected map the answer is area_ itself. SingletonUpdate then sees no change and
    // doesn't get to its at(), which would throw for an unknown name.
    return map == data_.areaMaps.end() ? area_ : map->second.FindArea(FocusOnMap());
}

void EnvironmentManager::ApplyEnvironments(const std::vector<std::string>& names) {
    FollowMap();
    area_ = FindArea();  // what is applied now stays until one comes to another
    for (const std::string& name : names) {
        const auto record = data_.records.find(name);
        if (record == data_.records.end()) {
            engine::Log::Error("没有找到名为" + name + "环境效果");
            continue;
        }
        for (const Controller& controller : controllers_)
            if (controller.kind == record->second->EnvironmentType()) controller.shows.Apply(record->second);
    }
    // Also after an empty list: this is how controllers learn that nothing was applied to them.
    for (const Controller& controller : controllers_) controller.shows.EndPass();
}

void EnvironmentManager::Clear() {
    for (const Controller& controller : controllers_) controller.shows.Clear();
    selected_.clear();
}

void EnvironmentManager::FollowMap() {
    const SceneEngine* maps = SceneEngine::Instance;
    const int visit = maps && maps->IsSceneLoaded(maps->GetCurrentMapId()) ? maps->GetVisit() : 0;
    if (visit == visit_) return;
    // Has to be set before the selection below: SelectAreaMap calls FollowMap again, and that call
    // must return at the comparison above.
    visit_ = visit;
    Clear();
    if (visit_ == 0) return;
    resource::LoadIfKnown(resource_, EnvironmentResource::kId, resource::ResType::eEnvironment);
    SelectAreaMapByMapId(maps->GetCurrentMapId());
}

void EnvironmentManager::SingletonUpdate(float, float deltaTime) {
    FollowMap();
    render::RenderSystemManager* cameras = render::RenderSystemManager::Instance;
    const EnvironmentFrame frame{
        .focus = FocusOnMap(),
        .cameraHeight = cameras ? cameras->GetCameraLocalPosition(core::WorldType::eTrueWorld).y : 0,
        .time = core::GameConfig::Time(),
        .deltaTime = deltaTime};

    if (const int area = FindArea(); area != area_) {
        area_ = area;
        ApplyEnvironments(data_.areaMaps.at(selected_).GetNames(area));
    }
    for (const Controller& controller : controllers_) controller.shows.Update(frame);
}

}  // namespace scene
