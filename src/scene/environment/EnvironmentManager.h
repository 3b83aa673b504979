#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/objects/Service.h"
#include "resource/items/ResourceRef.h"
#include "scene/environment/CameraEnvironmentController.h"
#include "scene/environment/ScreenWeatherController.h"
#include "scene/environment/WorldWeatherController.h"

namespace scene {

/// Gives each place on a map its weather: particles around the camera, textures over the picture, another view.
///
/// The game's weather is one resource: records by their names, and for each map the areas where they hold. When the
/// picture's focus comes into another area, its records take the place of the last ones. All of it begins when a map
/// is there and is gone before the map is. Main thread only.
class EnvironmentManager : public core::Service<EnvironmentManager> {
    ENGINE_TYPE(EnvironmentManager);

public:
    EnvironmentManager();
    ~EnvironmentManager() override;

    /// In place of all weather before, also on an open map. False for a broken file, which is logged.
    bool Load(core::QelmarStream& stream);

    /// The map's own is selected by itself, and scripts may select another one. Without any of that name, all weather
    /// ends at once.
    void SelectAreaMap(const std::string& name);
    /// Does nothing for a map that the game's table doesn't have.
    void SelectAreaMapByMapId(int mapId);
    /// In place of what is there, until the focus comes into another area. Scripts reach it by its name.
    void ApplyEnvironments(const std::vector<std::string>& names);

    WorldEffectPositionsCallback OnWorldEffectPositions;

    void InitSingleton() override {}
    void OnEngineInitedAndProLoadResLoaded() override;
    void UnInitSingleton() override;
    void SingletonUpdate(float time, float deltaTime) override;

private:
    void FollowMap();
    int FindArea() const;
    void Clear();

    EnvironmentData data_;
    resource::ResourceRef resource_;
    int visit_ = 0;         ///< to the open map, see SceneEngine
    std::string selected_;  ///< empty for none
    int area_ = kNotAsked;  ///< whose records hold
    static constexpr int kNotAsked = -2;

    struct Controller {
        EnvironmentKind kind;
        EnvironmentControllerBase& shows;
    };
    WorldWeatherController worldWeather_{OnWorldEffectPositions};
    ScreenWeatherController screenWeather_;
    CameraEnvironmentController camera_;
    const std::array<Controller, 3> controllers_{{{EnvironmentKind::eWorldWeather, worldWeather_},
                                                  {EnvironmentKind::eScreenWeather, screenWeather_},
                                                  {EnvironmentKind::eCamera, camera_}}};
};

}  // namespace scene
