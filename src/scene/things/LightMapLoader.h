#pragma once

#include <vector>

#include "engine/graphics/Texture.h"
#include "resource/items/LoadedAsset.h"
#include "scene/blocks/LightMapBlocks.h"

namespace scene {

/// The textures with the baked light of a map, while it lives. Main thread only.
class LightMapLoader {
public:
    /// Asks for all of them.
    explicit LightMapLoader(const LightMapData& data);
    ~LightMapLoader();
    LightMapLoader(const LightMapLoader&) = delete;
    LightMapLoader& operator=(const LightMapLoader&) = delete;

    /// True when none is on its way any more. What can't be had is left out.
    bool Update();
    /// By its place in LightMapData. None where it isn't there, or not yet.
    engine::Handle<engine::Texture> GetTexture(int index) const;

private:
    std::vector<resource::LoadedAsset<engine::Texture>> textures_;
    int mode_;
    bool isDone_ = false;
};

}  // namespace scene
