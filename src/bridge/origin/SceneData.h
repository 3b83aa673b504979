#pragma once

#include "engine/graphics/Material.h"
#include "engine/scene/Component.h"

namespace bridge {

/// The surroundings of an origin scene, as its author has set them. See engine::RenderSettings.
class SceneData : public engine::Component {
    ENGINE_TYPE(SceneData);

public:
    engine::Handle<engine::Material> _skybox;
    engine::Handle<engine::Texture> _cubeMap;
    bool _fog = false;
    engine::Color _ambientColor, _ambientEquatorColor, _ambientGroundColor;
    float _ambientIntensity = 1;
    engine::Color _fogColor;
    float _fogDensity = 0.01f, _fogEndDistance = 300, _fogStartDistance = 0;
    int _fogMode = 3, _ambientMode = 3;

    void CaptureRenderSettings();
    void ApplyRenderSettings() const;
};

}  // namespace bridge
