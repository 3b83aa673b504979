#include "object/node/Types.h"

#include "object/node/EffectObjectWrapper.h"
#include "resource/items/ResMgr.h"
#include "resource/template/TemplateResource.h"

void object::RegisterNodeTypes() {
    resource::RegisterResourceClass<resource::TemplateResource>(resource::ResType::eModel);
    resource::RegisterResourceClass<resource::TemplateResource>(resource::ResType::eEffect);
    engine::TypeOf<MoveObjectWrapper>();
    RegisterObjectFactory(core::ObjectType::eEffectObject, []() -> std::shared_ptr<FastObjectFactory> {
        return std::make_shared<EffectObjectFactory>();
    });
}
