#include "scene/land/MapPicture.h"

#include "core/config/GameConfig.h"
#include "engine/scene/Node.h"
#include "render/camera/RenderSystemManager.h"
#include "render/graph/LightManager.h"

namespace scene {

using core::ScreenConfig;
using engine::RenderSettings;

namespace {

engine::Camera* MainCamera() {
    render::RenderSystemManager* cameras = render::RenderSystemManager::Instance;
    return cameras ? cameras->GetMainCamera() : nullptr;
}

void SwitchLight(engine::Light* light, const DirectionalLightData* data) {
    if (!light) return;
    if (data) {
        light->color = data->light.color;
        light->intensity = data->light.intensity;
        light->GetTransform().SetEulerAngles(data->direction);
    }
    light->GetNode().SetActive(data != nullptr);
}

void SwitchLights(const SceneDataFile3D* file) {
    const render::LightManager* lights = render::LightManager::Instance;
    if (!lights) return;
    auto stored = [&](auto& block) { return file && block->IsStored() ? block.get() : nullptr; };
    SwitchLight(lights->GetModelLight(), file ? stored(file->figureLight) : nullptr);
    SwitchLight(lights->GetSceneLight(), file ? stored(file->sceneryLight) : nullptr);
}

}  // namespace

MapPicture::MapPicture(const SceneDataFile3D& file) : settingsBefore_(RenderSettings::Get()), viewBefore_(View::Get()) {
    if (const engine::Camera* camera = MainCamera()) {
        backgroundBefore_ = camera->background;
        clearingBefore_ = camera->clearFlags;
    }
    if (file.rendering->IsStored()) ApplyRendering(*file.rendering);
    if (file.camera->IsStored()) ApplyCamera(*file.camera);
    if (file.sky->IsStored()) ApplySky(*file.sky);
    SwitchLights(&file);
    ApplyPointLights(*file.pointLights);
}

MapPicture::~MapPicture() {
    for (int i = 0; i < pointLights_; ++i)
        if (render::LightManager* lights = render::LightManager::Instance) lights->SetPointLightActive(i, false);
    SwitchLights(nullptr);
    RenderSettings::Get() = settingsBefore_;
    if (sky_.Get()) sky_->ReleaseInstance(skyMaterial_);
    viewBefore_.Set();
    if (engine::Camera* camera = MainCamera()) {
        camera->background = backgroundBefore_;
        camera->clearFlags = clearingBefore_;
        render::RenderSystemManager::Instance->ApplyCameraConfig();
    }
}

// ---- Surroundings ----

void MapPicture::ApplyRendering(const RenderSetting& setting) {
    RenderSettings& settings = RenderSettings::Get();
    settings.fog = setting.fog;
    settings.fogMode = setting.fogMode;
    settings.fogColor = setting.fogColor;
    settings.fogDensity = setting.fogDensity;
    settings.fogStartDistance = setting.fogStart;
    settings.fogEndDistance = setting.fogEnd;
    settings.ambientMode = setting.ambientMode;
    settings.ambientLight = setting.ambientLight;
    settings.ambientEquatorColor = setting.ambientEquator;
    settings.ambientGroundColor = setting.ambientGround;
    settings.ambientIntensity = setting.ambientIntensity;
}

void MapPicture::ApplySky(const SkyBoxData& data) {
    if (data.name == SkyBoxData::kNoSky)
        RenderSettings::Get().skybox = {};
    else if (data.name != SkyBoxData::kDefaultSky)
        sky_.Load({.id = data.resourceId, .priority = 1}, {this, &MapPicture::OnSkyLoaded});
    if (engine::Camera* camera = MainCamera()) camera->clearFlags = static_cast<engine::ClearFlags>(data.clearMode);
}

void MapPicture::OnSkyLoaded() {
    if (!sky_.IsThere()) return;
    skyMaterial_ = sky_->CreateInstance();
    if (auto* material = dynamic_cast<engine::Material*>(skyMaterial_.AsObject().Peek()))
        RenderSettings::Get().skybox = material;
}

/// They only show developers where the lamps stand that the scenery was baked with.
void MapPicture::ApplyPointLights(const PointLightSet& set) {
    render::LightManager* lights = render::LightManager::Instance;
    if (!lights || !core::GameConfig::UseDevelop()) return;
    pointLights_ = std::min(static_cast<int>(set.lights.size()), render::LightManager::kPointLights);
    for (int i = 0; i < pointLights_; ++i) {
        const PointLightData& data = set.lights[static_cast<std::size_t>(i)];
        lights->SetPointLightActive(i, true);
        lights->SetPointLight(i, data.position, data.range, data.light.intensity, data.light.color);
        engine::Light* light = lights->GetPointLight(i);
        light->bounceIntensity = 0;
        light->cullingMask = data.light.cullingMask;
    }
}

// ---- The view ----

MapPicture::View MapPicture::View::Get() {
    return {ScreenConfig::CameraDepth,        ScreenConfig::CameraAngle,
            ScreenConfig::CameraRotation,     ScreenConfig::DefaultCameraDepth,
            ScreenConfig::DefaultCameraAngle, ScreenConfig::DefaultCameraRotation,
            ScreenConfig::NearClip,           ScreenConfig::FarClip,
            ScreenConfig::FieldOfView,        ScreenConfig::OrthographicSize,
            ScreenConfig::Orthographic};
}

void MapPicture::View::Set() const {
    ScreenConfig::CameraDepth = depth;
    ScreenConfig::CameraAngle = angle;
    ScreenConfig::CameraRotation = rotation;
    ScreenConfig::DefaultCameraDepth = defaultDepth;
    ScreenConfig::DefaultCameraAngle = defaultAngle;
    ScreenConfig::DefaultCameraRotation = defaultRotation;
    ScreenConfig::NearClip = nearClip;
    ScreenConfig::FarClip = farClip;
    ScreenConfig::FieldOfView = fieldOfView;
    ScreenConfig::OrthographicSize = size;
    ScreenConfig::Orthographic = orthographic;
}

void MapPicture::ApplyCamera(const CameraData& data) {
    View view = View::Get();
    view.angle = view.defaultAngle = data.rotation.x;
    view.rotation = view.defaultRotation = -data.rotation.y;
    view.defaultDepth = view.depth;
    view.nearClip = data.nearClip;
    view.farClip = data.farClip;
    view.fieldOfView = data.fieldOfView;
    view.orthographic = data.orthographic;
    view.size = data.orthographicSize;
    view.Set();
    engine::Camera* camera = MainCamera();
    if (!camera) return;
    camera->background = data.background;
    camera->GetTransform().SetEulerAngles(data.rotation);
    camera->GetTransform().SetPosition(data.position);
    camera->allowHDR = true;
    camera->allowMSAA = false;
    render::RenderSystemManager::Instance->ApplyCameraConfig();
}

}  // namespace scene
