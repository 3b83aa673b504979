/*
 * Turns calls that name a figure, sound or animation event into calls on the services that own
 * them. Figures are looked up by handle on each call and held only for its length, and an unknown
 * handle is never followed.
 */
#include "bridge/engine/EngineObjects.h"

#include "bridge/engine/ServiceOf.h"
#include "engine/log/Log.h"
#include "media/sound/SoundSingleton.h"
#include "object/info/ObjectConfig.h"
#include "object/motion/AnimationEvents.h"
#include "object/registry/DisplayObjectService.h"
#include "resource/items/ResourceManager.h"
#include "resource/kinds/AnimationCsv.h"

namespace bridge {

using object::AnimationEventDef;
using object::DisplayObjectService;

void EngineObjects::ForceShowDisplay(std::uint32_t handle) {
    const auto object = ServiceOf<DisplayObjectService>().GetDisplayObject(handle);
    if (!object)
        return engine::Log::Error("EngineBridge.ForceDisplayShow Invalid display handle = " + std::to_string(handle));
    object->SetShow(true);
    object->SetVisible(true);
    object->ForceShow();
}

bool EngineObjects::IsDisplayReallyShow(std::uint32_t handle, bool ignoreVisible) {
    const auto object = ServiceOf<DisplayObjectService>().GetDisplayObject(handle);
    return object && object->IsDisplayReallyShow(ignoreVisible);
}

void EngineObjects::SetShadowInfo(bool on, engine::Vector4 param) {
    // Kept in the configuration as well as passed on to the figures' service with the whole vector
    // below.
    object::ObjectConfig::s_fShadowHeight = param.w;
    ServiceOf<DisplayObjectService>().SetShadowInfo(param, on);
}

bool EngineObjects::CheckSound(const std::string& name) {
    // A number below 1 stands for no resource, so the resource manager is asked only from 1 on.
    const int resource = ServiceOf<media::SoundSingleton>().CheckSound(name);
    return resource >= 1 && ServiceOf<resource::ResourceManager>().HasResource(resource);
}

void EngineObjects::SetEventAnimValue(int eventId, float value) {
    // An unknown event changes nothing, which lets SetEventIdsValue run through numbers that have
    // gaps.
    if (const auto event = AnimationEventDef::Find(eventId))
        for (int animation : event->AnimIds) resource::AnimationCsv::SetAnimValue(animation, value);
}

// Tries each id from 0 to kMostIds - 1. An animation that belongs to several events is set several
// times, to the same value.
void EngineObjects::SetEventIdsValue(float value) {
    for (int id = 0; id < AnimationEventDef::kMostIds; ++id) SetEventAnimValue(id, value);
}

}  // namespace bridge
