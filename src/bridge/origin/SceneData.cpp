/*
 * Copies the engine's global render settings into a component and back, and registers the
 * component's fields by name. The definition, the capture and the apply step list the same
 * thirteen values, so a new setting needs a line in each of the three, or it gets lost on the way.
 */
#include "bridge/origin/SceneData.h"

#include "engine/graphics/Texture.h"
#include "engine/render/RenderSettings.h"

namespace bridge {

using engine::RenderSettings;

ENGINE_DEFINE(SceneData, engine::Component, "OriginLoad.SceneData") {
    type.Stored("_skybox", &SceneData::_skybox).Stored("_cubeMap", &SceneData::_cubeMap);
    type.Stored("_fog", &SceneData::_fog).Stored("_ambientColor", &SceneData::_ambientColor);
    type.Stored("_ambientEquatorColor", &SceneData::_ambientEquatorColor);
    type.Stored("_ambientGroundColor", &SceneData::_ambientGroundColor);
    type.Stored("_ambientIntensity", &SceneData::_ambientIntensity).Stored("_fogColor", &SceneData::_fogColor);
    type.Stored("_fogDensity", &SceneData::_fogDensity).Stored("_fogEndDistance", &SceneData::_fogEndDistance);
    type.Stored("_fogStartDistance", &SceneData::_fogStartDistance).Stored("_fogMode", &SceneData::_fogMode);
    type.Stored("_ambientMode", &SceneData::_ambientMode);
    type.Method("ApplyRenderSettings", &SceneData::ApplyRenderSettings);
}

void SceneData::CaptureRenderSettings() {
    // Skybox and reflection are taken as handles: the component then refers to the same material
    // and texture, not to copies of them.
    const RenderSettings& now = RenderSettings::Get();
    _skybox = now.skybox;
    _cubeMap = now.customReflection;
    _fog = now.fog;
    _ambientColor = now.ambientLight;
    _ambientEquatorColor = now.ambientEquatorColor;
    _ambientGroundColor = now.ambientGroundColor;
    _ambientIntensity = now.ambientIntensity;
    _fogColor = now.fogColor;
    _fogDensity = now.fogDensity;
    _fogEndDistance = now.fogEndDistance;
    _fogStartDistance = now.fogStartDistance;
    _fogMode = now.fogMode;
    _ambientMode = now.ambientMode;
}

void SceneData::ApplyRenderSettings() const {
    // This overwrites the global settings in place and keeps nothing of the old ones, so a caller
    // who wants them back has to save them first. The component itself stays unchanged and can be
    // applied again.
    RenderSettings& now = RenderSettings::Get();
    now.skybox = _skybox;
    now.customReflection = _cubeMap;
    now.fog = _fog;
    now.ambientLight = _ambientColor;
    now.ambientEquatorColor = _ambientEquatorColor;
    now.ambientGroundColor = _ambientGroundColor;
    now.ambientIntensity = _ambientIntensity;
    now.fogColor = _fogColor;
    now.fogDensity = _fogDensity;
    now.fogEndDistance = _fogEndDistance;
    now.fogStartDistance = _fogStartDistance;
    now.fogMode = _fogMode;
    now.ambientMode = _ambientMode;
}

}  // namespace bridge
