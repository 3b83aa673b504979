/*
 * Asks once for the type of each class here, and registers a "text" loader that copies stored
 * bytes into a new TextAsset.
 */
#include "engine/bundle/Types.h"

#include "engine/bundle/AssetBundle.h"
#include "engine/bundle/TextAsset.h"

namespace engine {

void RegisterBundleTypes() {
    TypeOf<AssetBundle>();
    TypeOf<TextAsset>();
    RegisterAssetLoader("text", [](const StoredAsset& asset) -> Object* {
        return Create<TextAsset>(std::vector<std::uint8_t>(asset.bytes.begin(), asset.bytes.end()));
    });
}

}  // namespace engine
