#include "scene/things/LightMapLoader.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/render/RenderSettings.h"

namespace scene {

using resource::ResourceRef;

LightMapLoader::LightMapLoader(const LightMapData& data) : lightMaps_(data.textures.size()), mode_(data.mode) {
    for (std::size_t i = 0; i < lightMaps_.size(); ++i)
        lightMaps_[i].resource.Load({.id = data.textures[i].resourceId, .priority = 1});
}

LightMapLoader::~LightMapLoader() {
    for (const LightMap& each : lightMaps_)
        if (each.texture.WasSet() && each.resource.Get()) each.resource->ReleaseInstance(each.texture);
    if (isDone_) engine::RenderSettings::Get().lightmapsMode = 0;
}

bool LightMapLoader::Update() {
    if (isDone_) return true;
    for (const LightMap& each : lightMaps_)
        if (each.resource.GetState() == ResourceRef::State::eOnItsWay) return false;
    for (LightMap& each : lightMaps_) {
        if (!each.resource.IsThere()) continue;
        const engine::Value made = each.resource->CreateInstance();
        each.texture = dynamic_cast<engine::Texture*>(made.AsObject().Peek());
        if (each.texture) continue;
        engine::Log::Error("No texture, and so no baked light: " + each.resource->ToString());
        each.resource->ReleaseInstance(made);
    }
    engine::RenderSettings::Get().lightmapsMode = mode_;
    return isDone_ = true;
}

engine::Handle<engine::Texture> LightMapLoader::GetTexture(int index) const {
    if (index < 0 || std::cmp_greater_equal(index, lightMaps_.size())) return {};
    return lightMaps_[static_cast<std::size_t>(index)].texture;
}

}  // namespace scene
