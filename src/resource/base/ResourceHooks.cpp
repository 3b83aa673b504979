/*
 * Supplies what two hooks do until something replaces them: destroy an asset, or read the stored
 * version.
 */
#include "resource/base/ResourceHooks.h"

#include "core/config/GameConfig.h"
#include "core/files/FileHelper.h"

namespace resource {

void DestroyAsset(engine::AnyHandle asset) {
    if (asset && !core::GameConfig::UseDevelop()) engine::DestroyImmediate(asset);
}

int ReadLocalResVersion() {
    return core::FileHelper::ReadVersionConf().resVersion;
}

}  // namespace resource
