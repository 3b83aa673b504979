/*
 * Hands out pooled animation events and copies them; while there is no pool singleton, Take makes
 * a plain one.
 */
#include "object/motion/AnimEventData.h"

#include "core/containers/PoolSingleton.h"

namespace object {

using core::PoolObjectType;

ENGINE_DEFINE(AnimEventData, core::PooledObject, "Tessark.ObjectSystem.AnimationEvent.AnimationEventData") {}

AnimEventData::AnimEventData() : PooledObject(PoolObjectType::eEventData, "eventdata") {}

std::shared_ptr<AnimEventData> AnimEventData::Take() {
    if (!core::PoolSingleton::Instance) return std::make_shared<AnimEventData>();
    return core::PoolSingleton::Instance->CreateObject<AnimEventData>(PoolObjectType::eEventData);
}

void AnimEventData::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    if (!target) return;
    PooledObject::CopyTo(target, copyFlag);
    auto& other = dynamic_cast<AnimEventData&>(*target);
    // Copies the fields whole, then clears the callbacks, so one event isn't reported twice. A
    // target of another type has already thrown std::bad_cast above.
    static_cast<AnimEventFields&>(other) = *this;
    other.Callback = {};
    other.DoneCallback = {};
    other.CallbackObject = -1;
}

}  // namespace object
