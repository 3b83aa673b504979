/*
 * Asks for a map's light textures when constructed, then is polled until none of them is pending.
 * Only then does it set the global lightmap mode.
 */
#include "scene/things/LightMapLoader.h"

#include <algorithm>

#include "engine/render/RenderSettings.h"

namespace scene {

LightMapLoader::LightMapLoader(const LightMapData& data) : mode_(data.mode) {
    for (const LightMapData::Texture& texture : data.textures) textures_.emplace_back(texture.resourceId);
}

LightMapLoader::~LightMapLoader() {
    // A loader that ends before it was done never set the mode, so it leaves the setting alone.
    if (isDone_) engine::RenderSettings::Get().lightmapsMode = 0;
}

bool LightMapLoader::Update() {
    if (isDone_) return true;
    if (std::ranges::any_of(textures_, &resource::LoadedAsset<engine::Texture>::IsOnItsWay)) return false;
    engine::RenderSettings::Get().lightmapsMode = mode_;
    return isDone_ = true;
}

engine::Handle<engine::Texture> LightMapLoader::GetTexture(int index) const {
    if (index < 0 || std::cmp_greater_equal(index, textures_.size())) return {};
    return textures_[static_cast<std::size_t>(index)].Get();
}

}  // namespace scene
