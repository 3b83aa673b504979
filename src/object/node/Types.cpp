/*
 * Registers models and effects as template resources, each kind with its own cache switch, and
 * installs the factory that makes wrappers' effect objects known.
 */
#include "object/node/Types.h"

#include "object/info/ObjectConfig.h"
#include "object/node/EffectObjectWrapper.h"
#include "resource/items/ResMgr.h"
#include "resource/template/TemplateResource.h"

void object::RegisterNodeTypes() {
    using resource::ResType;
    using resource::TemplateResource;
    // What is handed over is the address of the switch, not its present value.
    resource::RegisterKind<TemplateResource>({.kind = ResType::eModel, .isCached = &ObjectConfig::s_bCacheModel});
    resource::RegisterKind<TemplateResource>({.kind = ResType::eEffect, .isCached = &ObjectConfig::s_bCacheEffect});
    engine::TypeOf<MoveObjectWrapper>();
    RegisterObjectFactory(core::ObjectType::eEffectObject, []() -> std::shared_ptr<FastObjectFactory> {
        return std::make_shared<EffectObjectFactory>();
    });
}
