#include "object/motion/Types.h"

#include "object/motion/AnimationEventRes.h"
#include "object/motion/Concomitants.h"
#include "object/motion/ModelObject.h"
#include "resource/items/ResMgr.h"

void object::RegisterMotionTypes() {
    resource::RegisterResourceClass<AnimationEventRes>(resource::ResType::eAnimEvent);
    resource::RegisterResourceClass<ConcomitantRes>(resource::ResType::eConcomitant);
    engine::TypeOf<ModelObject>();
    RegisterObjectFactory(core::ObjectType::eModelObject, []() -> std::shared_ptr<FastObjectFactory> {
        return std::make_shared<ModelObjectFactory>();
    });
}
