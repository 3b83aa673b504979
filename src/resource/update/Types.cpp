#include "resource/update/Types.h"

#include "resource/base/ResourceHooks.h"
#include "resource/update/ResUpdateManager.h"

namespace resource {

void RegisterUpdateTypes() {
    engine::TypeOf<ResUpdateManager>();
    ResourceHooks::GetLocalResVersion = +[] {
        return ResUpdateManager::Instance ? ResUpdateManager::Instance->LoadVersionRecord() : ReadLocalResVersion();
    };
}

}  // namespace resource
