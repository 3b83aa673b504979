/*
 * Touches the types of the downloader and the preloader, then ties two kinds to their managers:
 * eDynamic with no unload delay, eResInfo to be kept for good.
 */
#include "resource/registry/Types.h"

#include "resource/registry/DownloadManager.h"
#include "resource/registry/DynamicResource.h"
#include "resource/registry/ResInfoResource.h"
#include "resource/registry/ResPreloader.h"

namespace resource {

void RegisterRegistryTypes() {
    engine::TypeOf<DownloadManager>();
    engine::TypeOf<ResPreloader>();
    RegisterKind<DynamicResource, DynamicResMgr>({.kind = ResType::eDynamic, .unloadDelay = 0});
    RegisterKind<ResInfoResource, ResInfoResMgr>({.kind = ResType::eResInfo, .unloadDelay = ResMgr::kForGood});
}

}  // namespace resource
