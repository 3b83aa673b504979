#include "resource/template/Types.h"

#include "resource/items/ResMgr.h"
#include "resource/template/TextureResource.h"
#include "resource/template/UIDataResource.h"
#include "resource/template/UIWidgetResource.h"

namespace resource {

void RegisterTemplateTypes() {
    RegisterResourceClass<TextureResource>(ResType::eTex);
    RegisterResourceClass<UITextureResource>(ResType::eUITex);
    RegisterResourceClass<UIDataResource>(ResType::eUIData);
    RegisterResourceClass<UIWidgetResource>(ResType::eUIPanelResource);
}

}  // namespace resource
