/*
 * Registers the two resource kinds for animation events and accompanying events, both with the
 * unload delay kForGood, and the factory for model objects.
 */
#include "object/motion/Types.h"

#include "object/motion/AnimationEventRes.h"
#include "object/motion/Concomitants.h"
#include "object/motion/ModelObject.h"
#include "resource/items/ResMgr.h"

void object::RegisterMotionTypes() {
    using resource::ResType;
    constexpr float kForGood = resource::ResMgr::kForGood;
    resource::RegisterKind<AnimationEventRes>({.kind = ResType::eAnimEvent, .unloadDelay = kForGood});
    resource::RegisterKind<ConcomitantRes>({.kind = ResType::eConcomitant, .unloadDelay = kForGood});
    engine::TypeOf<ModelObject>();
    // The factory is made when the function is called, not here.
    RegisterObjectFactory(core::ObjectType::eModelObject, []() -> std::shared_ptr<FastObjectFactory> {
        return std::make_shared<ModelObjectFactory>();
    });
}
