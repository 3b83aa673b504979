/*
 * Registers Font and a loader that builds a dynamic font from a copy of an asset's bytes.
 */
#include "engine/text/Types.h"

#include "engine/bundle/AssetBundle.h"
#include "engine/text/Font.h"

namespace engine {

void RegisterTextTypes() {
    TypeOf<Font>();
    RegisterAssetLoader("font", [](const StoredAsset& asset) -> Object* {
        return Create<Font>(std::vector<std::uint8_t>(asset.bytes.begin(), asset.bytes.end()));
    });
}

}  // namespace engine
