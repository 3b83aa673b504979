/*
 * Watches in which trigger areas the player stands and acts only when that changes. Update
 * compares the position with each area's remembered state, and on a crossing Find looks up the
 * thing of each action and Act sends it an event, shows or hides it, or does both.
 */
#include "scene/ground/EventTriggerProcess.h"

#include "object/motion/AnimEventData.h"

namespace scene {
namespace {

// A negative number stands for no event. An event for a thing whose element isn't there is dropped
// and not sent later.
void Send(const SceneEntity3D& entity, int event, int value, int parameter) {
    if (!entity.GetElement() || event < 0) return;
    const auto data = object::AnimEventData::Take();
    data->EventId = event;
    data->IntParam = value;
    data->Param = parameter;
    entity.GetElement()->PassEvent(data);
}

}  // namespace

EventTriggerProcess::EventTriggerProcess(const SceneDataFile3D& file, MapThings& things)
    : file_(file), things_(things) {
    for (const TriggerArea& area : file.triggers->areas) areas_.push_back({area});
}

void EventTriggerProcess::Update(float x, float z) {
    // States stay untouched until then, so a player who starts inside an area still gets its enter
    // actions at the first update after loading.
    if (!things_.IsReady()) return;
    for (Area& area : areas_) {
        if (area.area.Contains(x, z) == area.isInside) continue;
        area.isInside = !area.isInside;
        // Noted on entry only. Leaving then uses the parameter that matches the entry, even if the
        // player walks out over other ground.
        if (area.isInside) area.cameOnCarpet = IsCarpet(x, z);
        for (const TriggerAction& action : area.area.actions)
            if (SceneEntity3D* entity = Find(action)) Act(*entity, action, area);
    }
}

void EventTriggerProcess::Act(SceneEntity3D& entity, const TriggerAction& action, const Area& area) {
    const TriggerAnimEventInfo& event = action.event;
    const bool isCarpet = event.hasCarpet && area.cameOnCarpet;
    if (action.hasEvent && area.isInside)
        Send(entity, event.enterEvent, event.enterValue, isCarpet ? event.carpetEnterParameter : event.enterParameter);
    else if (action.hasEvent)
        Send(entity, event.leaveEvent, event.leaveValue, isCarpet ? event.carpetLeaveParameter : event.leaveParameter);
    if (action.visibility != TriggerAction::Visibility::eNone)
        entity.SetDisplayFlag((action.visibility == TriggerAction::Visibility::eShowInside) == area.isInside);
}

bool EventTriggerProcess::IsCarpet(float x, float z) const {
    return file_.terrain->GetTerrainType(static_cast<int>(x), static_cast<int>(z)) == TerrainTypeId::eTT_Carpet;
}

SceneEntity3D* EventTriggerProcess::Find(const TriggerAction& action) const {
    // -1 means unset, and the near index wins if both are set.
    if (action.nearIndex != -1) return &things_.GetNear(action.nearIndex);
    return action.farIndex != -1 ? &things_.GetFar(action.farIndex) : nullptr;
}

}  // namespace scene
