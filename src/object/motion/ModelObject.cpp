/*
 * Plays clips on the engine's animation player for models, either one at a time or as a queue, and
 * supplies the factory that makes such models. Both ways look up the state of an animation number,
 * scale the fade by the state's speed, and report the start through OnClipStarted. A number
 * without a state is passed over.
 */
#include "object/motion/ModelObject.h"

#include <cmath>

#include "object/info/ObjectConfig.h"
#include "resource/kinds/AnimationCsv.h"

namespace object {

using engine::Animation;
using resource::AnimationCsv;

ENGINE_DEFINE(ModelObject, AnimObjectWrapper, "Tessark.ObjectSystem.Object3D.ModelObject") {}

ModelObject::ModelObject(std::uint32_t id, std::shared_ptr<render::DisplayInfo> info, core::ObjectType kind,
                         DisplayCreateCallback onCreated)
    : AnimObjectWrapper(id, std::move(info), kind, std::move(onCreated)) {
    collectsParts_ = true;
}

void ModelObject::PlayClip(int animation, float fade, float startTime) {
    const State state = StateOf(animation);
    if (!state) return;
    // With a speed of 2, a fade of 0.3 becomes 0.6; below 0.001 there is none.
    Animation& player = *GetAnimation();
    // Fades are as long as the clip makes them.
    const float seconds = fade < 0.001f ? 0 : fade * state->speed;
    // Without a fade, a clip that is already running is stopped first, so that it begins afresh.
    if (state->enabled && seconds == 0) player.Stop(state->name);
    player.CrossFade(state->name, seconds, Animation::PlayMode::StopAll);
    const float length = state->Length();
    // Set after the cross fade, so that this position is the one that stays. A start of 5.5 in a
    // clip of 2 seconds gives 1.5; a length of 0 would make fmod return NaN.
    state->time = length > 0 ? std::fmod(startTime, length) : 0;
    OnClipStarted(animation);
}

void ModelObject::PlayClipQueue(const std::vector<int>& animations, float fade) {
    Animation& player = *GetAnimation();
    bool isFirst = true;
    for (int animation : animations) {
        const State state = StateOf(animation);
        if (!state) continue;
        const float seconds = fade < 0.001f ? 0 : fade * state->speed;
        // The first animation that has a state replaces what plays, and the others line up behind
        // it. If 5 has no state, {5, 7, 9} starts 7 and queues 9. Only 7 is reported as started.
        if (std::exchange(isFirst, false)) {
            player.Stop(state->name);
            player.CrossFade(state->name, seconds, Animation::PlayMode::StopAll);
            OnClipStarted(animation);
        } else {
            player.PlayQueued(state->name, seconds);
        }
    }
}

ModelObjectFactory::ModelObjectFactory() : FastObjectFactory(core::ObjectType::eModelObject, "skeletionobj") {
    SetCacheMax(ObjectConfig::s_bCacheModel ? ObjectConfig::s_nModelCacheMax : 0);
}

std::shared_ptr<DisplayElement> ModelObjectFactory::NewObject(std::uint32_t id,
                                                              std::shared_ptr<render::DisplayInfo> info,
                                                              const DisplayCreateCallback& onCreated) {
    constexpr int kModelQueue = 3;
    // Must come before the move below, which leaves `info` empty.
    info->m_nLoadQueue = kModelQueue;
    return std::make_shared<ModelObject>(id, std::move(info), GetObjectType(), onCreated);
}

}  // namespace object
