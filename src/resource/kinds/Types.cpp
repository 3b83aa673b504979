#include "resource/kinds/Types.h"

#include <algorithm>

#include "resource/items/ResMgr.h"
#include "resource/items/ResTables.h"
#include "resource/kinds/AnimationCsv.h"
#include "resource/kinds/AssetKinds.h"
#include "resource/kinds/DataResources.h"
#include "resource/kinds/FontResource.h"
#include "resource/kinds/MaterialResources.h"
#include "resource/kinds/ModelResources.h"
#include "resource/kinds/UIResources.h"

namespace resource {

void RegisterKindTypes() {
    RegisterResourceClass<BoneResource>(ResType::eBone);
    RegisterResourceClass<MeshResource>(ResType::eMesh);
    RegisterResourceClass<AnimResource>(ResType::eAnim);
    RegisterResourceClass<MaterialResource>(ResType::eMaterial);
    RegisterResourceClass<ShaderResource>(ResType::eShader);
    RegisterResourceClass<UIAtlasResource>(ResType::eUIAtlas);
    RegisterResourceClass<UIFontResource>(ResType::eUIFont);
    RegisterResourceClass(ResType::eFont, &MakeFontResource);
    RegisterResourceClass<FontConfigResource>(ResType::eFontConfig);
    RegisterResourceClass<CustomResource>(ResType::eCustom);
    RegisterResourceClass<CsvListResource>(ResType::eCsvList);
    RegisterResourceClass<VideoResource>(ResType::eVideo);
    RegisterResourceClass<MergerResource>(ResType::eMerger);

    if (std::ranges::find(s_resourceTables, core::CsvKind::eAnimation, &ResourceTable::kind) == s_resourceTables.end())
        s_resourceTables.push_back({core::CsvKind::eAnimation, "animation", &AnimationCsv::Create});
    RegisterAssetKinds();
}

}  // namespace resource
