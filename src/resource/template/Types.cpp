/*
 * Ties four kinds of resource to the classes that load them, along with their unload delays and
 * cache flags.
 */
#include "resource/template/Types.h"

#include "core/config/GameConfig.h"
#include "resource/items/ResMgr.h"
#include "resource/items/ResourceConfig.h"
#include "resource/template/TextureResource.h"
#include "resource/template/UIDataResource.h"
#include "resource/template/UIWidgetResource.h"

namespace resource {

void RegisterTemplateTypes() {
    using Config = ResourceConfig;
    // The flag is passed by address, and both texture kinds share it.
    RegisterKind<TextureResource>({.kind = ResType::eTex, .unloadDelay = 60, .isCached = &Config::s_bCacheUITex});
    RegisterKind<UITextureResource>({.kind = ResType::eUITex, .unloadDelay = 60, .isCached = &Config::s_bCacheUITex});
    RegisterKind<UIDataResource>({.kind = ResType::eUIData, .unloadDelay = 10});
    RegisterKind({.kind = ResType::eUIPanelResource, .manager = "uiPanelResource"}, [](ResInfoPtr info) -> ResourcePtr {
        // Decided for each resource as it is made, not at registration. The web class has no file
        // of its own and takes its tree from the UIDataResource.
        if (IsWebPlatform() && !core::GameConfig::UseDevelop())
            return std::make_shared<UIDataWidgetResource>(std::move(info));
        return std::make_shared<UIWidgetResource>(std::move(info));
    });
}

}  // namespace resource
