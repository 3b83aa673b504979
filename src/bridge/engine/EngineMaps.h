#pragma once

#include <cstdint>
#include <memory>

#include "engine/maths/Vector.h"

namespace resource {
class ResPreloader;
}

namespace bridge {

/// What the bridge adds to scene::SceneEngine, which opens the maps.
class EngineMaps {
public:
    /// Moves the camera there, too, also for the map that is open. Gives what the map waits for as it loads.
    std::shared_ptr<resource::ResPreloader> GoToMap(int mapId, engine::Vector3 position);
    /// The map's package is here. False for an unknown map.
    static bool HasResourceBySceneId(int mapId);
    /// The small light that a 3D map has for a figure.
    static void SetOverheadLight(std::uint32_t handle, bool isOn);

protected:
    EngineMaps() = default;
    ~EngineMaps() = default;

private:
    std::shared_ptr<resource::ResPreloader> mapPreloader_;
};

}  // namespace bridge
