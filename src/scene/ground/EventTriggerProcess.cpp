#include "scene/ground/EventTriggerProcess.h"

#include <cmath>

#include "object/motion/AnimEventData.h"

namespace scene {
namespace {

void Send(const SceneEntity3D& entity, int event, int value, int parameter) {
    if (!entity.GetElement() || event < 0) return;
    const auto data = object::AnimEventData::Take();
    data->EventId = event;
    data->IntParam = value;
    data->Param = parameter;
    entity.GetElement()->PassEvent(data);
}

void Show(SceneEntity3D& entity, TriggerAction::Visibility visibility, bool isInside) {
    if (visibility != TriggerAction::Visibility::eNone)
        entity.SetDisplayFlag((visibility == TriggerAction::Visibility::eShowInside) == isInside);
}

}  // namespace

EventTriggerProcess::EventTriggerProcess(const SceneDataFile3D& file, MapThings& things)
    : file_(file), things_(things) {
    for (const TriggerArea& area : file.triggers->areas) areas_.push_back({area});
}

void EventTriggerProcess::Update(float x, float z) {
    if (!things_.IsReady()) return;
    for (Area& area : areas_) {
        if (area.area.Contains(x, z) == area.isInside) continue;
        area.isInside = !area.isInside;
        if (area.isInside)
            Enter(area, x, z);
        else
            Leave(area);
    }
}

void EventTriggerProcess::Enter(Area& area, float x, float z) {
    const auto cell = [](float place) { return static_cast<int>(std::floor(place)); };
    area.cameOnCarpet = file_.terrain->GetTerrainType(cell(x), cell(z)) == TerrainTypeId::eTT_Carpet;
    for (const TriggerAction& action : area.area.actions) {
        SceneEntity3D* entity = Find(action);
        if (!entity) continue;
        const TriggerAnimEventInfo& event = action.event;
        const bool isCarpet = event.hasCarpet && area.cameOnCarpet;
        if (action.hasEvent)
            Send(*entity, event.enterEvent, event.enterValue,
                 isCarpet ? event.carpetEnterParameter : event.enterParameter);
        Show(*entity, action.visibility, true);
    }
}

void EventTriggerProcess::Leave(const Area& area) {
    for (const TriggerAction& action : area.area.actions) {
        SceneEntity3D* entity = Find(action);
        if (!entity) continue;
        const TriggerAnimEventInfo& event = action.event;
        const bool isCarpet = event.hasCarpet && area.cameOnCarpet;
        if (action.hasEvent)
            Send(*entity, event.leaveEvent, event.leaveValue,
                 isCarpet ? event.carpetLeaveParameter : event.leaveParameter);
        Show(*entity, action.visibility, false);
    }
}

SceneEntity3D* EventTriggerProcess::Find(const TriggerAction& action) const {
    if (action.nearIndex != -1) return &things_.GetNear(action.nearIndex);
    return action.farIndex != -1 ? &things_.GetFar(action.farIndex) : nullptr;
}

}  // namespace scene
