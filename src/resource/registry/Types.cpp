#include "resource/registry/Types.h"

#include "resource/registry/DownloadManager.h"
#include "resource/registry/DynamicResource.h"
#include "resource/registry/ResInfoResource.h"
#include "resource/registry/ResPreloader.h"

namespace resource {

void RegisterRegistryTypes() {
    engine::TypeOf<DownloadManager>();
    engine::TypeOf<ResPreloader>();
    RegisterResourceClass<DynamicResource>(ResType::eDynamic);
    RegisterResourceClass<ResInfoResource>(ResType::eResInfo);
}

}  // namespace resource
