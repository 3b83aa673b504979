/*
 * Ties each resource kind to the class or function that makes its resources, along with its unload
 * delay and cache flag where it has them. The animation table is then added to the shared list of
 * tables, and the asset kinds register last. Other code finds these classes through the
 * registrations, so this has to run before the first resource is asked for.
 */
#include "resource/kinds/Types.h"

#include <algorithm>

#include "resource/items/ResMgr.h"
#include "resource/items/ResTables.h"
#include "resource/items/ResourceConfig.h"
#include "resource/kinds/AnimationCsv.h"
#include "resource/kinds/AssetKinds.h"
#include "resource/kinds/DataResources.h"
#include "resource/kinds/FontResource.h"
#include "resource/kinds/MaterialResources.h"
#include "resource/kinds/ModelResources.h"
#include "resource/kinds/UIResources.h"

namespace resource {

void RegisterKindTypes() {
    using Config = ResourceConfig;
    constexpr float kForGood = ResMgr::kForGood;
    // A field that a row leaves out keeps the default of the options struct, so bones state
    // neither a delay nor a cache flag.
    RegisterKind<BoneResource>({.kind = ResType::eBone});
    RegisterKind<MeshResource>({.kind = ResType::eMesh, .manager = "nfm"});
    // Takes the address of the setting, not the value it has during registration.
    RegisterKind<AnimResource>({.kind = ResType::eAnim, .isCached = &Config::s_bCacheAnim});
    RegisterKind<MaterialResource>({.kind = ResType::eMaterial, .isCached = &Config::s_bCacheMaterial});
    RegisterKind<ShaderResource>({.kind = ResType::eShader, .unloadDelay = kForGood});
    RegisterKind<UIAtlasResource>({.kind = ResType::eUIAtlas});
    RegisterKind<UIFontResource>({.kind = ResType::eUIFont});
    // Fonts come from a function instead of a constructor, so no class is named here.
    RegisterKind({.kind = ResType::eFont, .unloadDelay = kForGood}, &MakeFontResource);
    RegisterKind<FontConfigResource>({.kind = ResType::eFontConfig, .unloadDelay = 100});
    RegisterKind<CustomResource>({.kind = ResType::eCustom, .unloadDelay = 0});
    RegisterKind<CsvListResource>({.kind = ResType::eCsvList, .unloadDelay = kForGood});
    RegisterKind<VideoResource>({.kind = ResType::eVideo, .unloadDelay = 5});
    RegisterKind<MergerResource>({.kind = ResType::eMerger, .unloadDelay = 60, .isCached = &Config::s_bCacheMerger});

    // Only the kind is compared: an animation table that is already listed stays as it is, and a
    // second call adds no duplicate.
    if (std::ranges::find(s_resourceTables, core::CsvKind::eAnimation, &ResourceTable::kind) == s_resourceTables.end())
        s_resourceTables.push_back({core::CsvKind::eAnimation, "animation", &AnimationCsv::Create});
    RegisterAssetKinds();
}

}  // namespace resource
