/*
 * Puts a 3D map's look into the global render settings, the main camera, the light manager and the
 * image effects, and takes it back at the end. The constructor applies the parts that the file has
 * stored, after its members have noted what was there before. The destructor's body undoes point
 * lights, shadows and effect parameters; the two directional lights and the view are given back by
 * their own destructors, which run afterwards. The sky may arrive later, through a callback.
 * Managers are looked up anew at each use, as they may be missing at either end.
 */
#include "scene/land/MapPicture.h"

#include <algorithm>
#include <ranges>

#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/enums/WorldTypes.h"
#include "engine/objects/Guard.h"
#include "engine/scene/Node.h"
#include "object/features/FeatureSlots.h"
#include "object/registry/DisplayObjectService.h"
#include "render/camera/RenderSystemManager.h"
#include "render/graph/LightManager.h"
#include "render/posteffect/PostEffectManager.h"

namespace scene {

using core::ScreenConfig;
using engine::RenderSettings;
using object::DisplayObjectService;
using object::ShadowSlot;

namespace {

engine::Camera* MainCamera() {
    render::RenderSystemManager* cameras = render::RenderSystemManager::Instance;
    return cameras ? cameras->GetMainCamera() : nullptr;
}

// Takes a pointer to the getter, so that both lights share the check for a missing manager.
engine::Light* FindLight(engine::Light* (render::LightManager::*light)() const) {
    const render::LightManager* lights = render::LightManager::Instance;
    return lights ? (lights->*light)() : nullptr;
}

constexpr int kScenery = 1 << static_cast<int>(core::CameraLayer::eCL_SceneModel);

/// With a light of its own, scenery doesn't get that of the figures.
int LayersOfFigures(const SceneDataFile3D& file) {
    // Clearing the scenery's bit keeps scenery from being lit twice. With scenery on layer 3, the
    // mask would lose the value 8; without a stored scenery light the figures' light keeps that
    // layer and lights both.
    const int all = core::LayerMaskUtil::FromWorld(core::WorldType::eTrueWorld);
    return file.sceneryLight->IsStored() ? all & ~kScenery : all;
}

}  // namespace

// Members are built in the order of their declaration, whatever the list says. So view_ has noted
// the camera's settings, and shadowsBefore_ and hadShadows_ the shadows', before the body changes
// them.
MapPicture::MapPicture(const MapInfo& map, const SceneDataFile3D& file)
    : shadowsBefore_(ShadowSlot::s_defaultParam),
      hadShadows_(ShadowSlot::s_shadowFlag),
      figureLight_(FindLight(&render::LightManager::GetModelLight), *file.figureLight, LayersOfFigures(file)),
      sceneryLight_(FindLight(&render::LightManager::GetSceneLight), *file.sceneryLight, kScenery) {
    if (file.rendering->IsStored()) ApplyRendering(*file.rendering);
    if (file.camera->IsStored()) ApplyCamera(*file.camera);
    if (file.sky->IsStored()) ApplySky(*file.sky);
    ApplyPointLights(*file.pointLights);
    for (const ExtendInfoList& effect : file.postEffects->effects)
        engine::Guard("a map's image effect", [&] { ApplyEffect(effect); });
    // The shadow's direction is applied without asking whether it is stored, unlike the parts
    // above. Shadows are on only for maps whose option is 0.
    if (DisplayObjectService* objects = DisplayObjectService::Instance)
        objects->SetShadowInfo(file.shadow->direction, map.option == 0);
}

MapPicture::~MapPicture() {
    // pointLights_ counts just those that ApplyPointLights switched on, so this does nothing where
    // it returned early.
    for (int i = 0; i < pointLights_; ++i)
        if (render::LightManager* lights = render::LightManager::Instance) lights->SetPointLightActive(i, false);
    if (DisplayObjectService* objects = DisplayObjectService::Instance)
        objects->SetShadowInfo(shadowsBefore_, hadShadows_);
    // Backwards, because two lists may set the same parameter. If it was 1 and they made it 2 and
    // then 3, the entries hold (1, 2) and (2, 3): the last one turns 3 into 2, the first one 2
    // into 1. Forwards, the first would find 3 instead of 2, skip, and the value would end at 2. A
    // value that is no longer the map's belongs to somebody else and stays.
    for (const auto& [effect, name, before, ofMap] : std::views::reverse(effects_))
        if (effect && engine::GetField(effect->GetType(), effect.Get(), name) == ofMap)
            engine::SetField(effect->GetType(), effect.Get(), name, before);
}

// ---- Lights ----

MapPicture::BorrowedLight::BorrowedLight(engine::Light* light, const DirectionalLightData& data, int layers) {
    // light_ stays empty here, which tells the destructor that there is nothing to give back.
    if (!light || !data.IsStored()) return;
    light_ = light;
    wasOn_ = light->GetNode().ActiveSelf();
    // Each exchange keeps the old value and sets the map's in one step. The node's state and the
    // rotation have no such call, so they are read before they are set.
    color_ = std::exchange(light->color, data.light.color);
    intensity_ = std::exchange(light->intensity, data.light.intensity);
    layers_ = std::exchange(light->cullingMask, layers);
    rotation_ = light->GetTransform().Rotation();
    light->GetTransform().SetEulerAngles(data.direction);
    light->GetNode().SetActive(true);
}

// Writes the old values back without comparing: what others did to the light while the map had it
// is lost, unlike with the effect parameters.
MapPicture::BorrowedLight::~BorrowedLight() {
    if (!light_) return;
    light_->color = color_;
    light_->intensity = intensity_;
    light_->cullingMask = layers_;
    light_->GetTransform().SetRotation(rotation_);
    light_->GetNode().SetActive(wasOn_);
}

/// They only show developers where the lamps stand that the scenery was baked with.
void MapPicture::ApplyPointLights(const PointLightSet& set) {
    render::LightManager* lights = render::LightManager::Instance;
    if (!lights || !core::GameConfig::UseDevelop()) return;
    // Lamps beyond the manager's number are left out. The count is kept for the destructor, which
    // switches the same indices off.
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

// ---- Surroundings ----

void MapPicture::ApplyRendering(const RenderSetting& setting) {
    // Overwrites the global settings field by field; nothing is kept here, so surroundings_ has to
    // exist before this runs.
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
    // Three cases: no sky empties the skybox at once, the default one leaves it as it is, and any
    // other name loads the map's own, with the former skybox showing until OnSkyLoaded. The
    // camera's clear mode is set in all three; view_ has the old one.
    if (data.name == SkyBoxData::kNoSky)
        RenderSettings::Get().skybox = {};
    else if (data.name != SkyBoxData::kDefaultSky)
        sky_.Load(data.resourceId, {this, &MapPicture::OnSkyLoaded});
    if (engine::Camera* camera = MainCamera()) camera->clearFlags = static_cast<engine::ClearFlags>(data.clearMode);
}

void MapPicture::OnSkyLoaded() {
    // If the asset gives nothing, the skybox in use stays.
    if (const auto sky = sky_.Get()) RenderSettings::Get().skybox = sky;
}

void MapPicture::ApplyEffect(const ExtendInfoList& list) {
    const auto world = core::WorldTypeConvert::MapWorldType(list.worldType);
    const auto kind = static_cast<core::PostEffectKind>(list.effectKind);
    const render::PostEffectManager* effects = render::PostEffectManager::Instance;
    const render::PostEffect* effect = effects ? effects->GetEffect(world, kind) : nullptr;
    render::PostEffectsBase* script = effect ? effect->PostEffectScript() : nullptr;
    // The old values must be read before list.Apply below changes them. Without a script nothing
    // is noted, but the list is applied all the same.
    for (const ExtendInfoItem& item : list.items)
        if (script)
            effects_.push_back({script, item.name, engine::GetField(script->GetType(), script, item.name), item.value});
    list.Apply();
}

// ---- The view ----

void MapPicture::ApplyCamera(const CameraData& data) {
    // Angle and rotation also become the defaults. The rotation changes its sign: a stored y of 30
    // gives -30.
    ScreenConfig::CameraAngle = ScreenConfig::DefaultCameraAngle = data.rotation.x;
    ScreenConfig::CameraRotation = ScreenConfig::DefaultCameraRotation = -data.rotation.y;
    // The other way round than above: the package has no depth, so the current one becomes the
    // default.
    ScreenConfig::DefaultCameraDepth = ScreenConfig::CameraDepth;
    ScreenConfig::NearClip = data.nearClip;
    ScreenConfig::FarClip = data.farClip;
    ScreenConfig::FieldOfView = data.fieldOfView;
    ScreenConfig::Orthographic = data.orthographic;
    ScreenConfig::OrthographicSize = data.orthographicSize;
    // Has to follow the assignments above: it claims these numbers as the map's, so that they are
    // taken back at the end, and hands them to the camera. Without a camera the numbers are set
    // all the same, and only the rest is left out.
    view_.Apply();
    engine::Camera* camera = MainCamera();
    if (!camera) return;
    // Needs no check, since MainCamera gives a camera only where the manager exists.
    render::RenderSystemManager& cameras = *render::RenderSystemManager::Instance;
    cameras.GetOwnSettings()->background = data.background;
    cameras.PlaceCamera(data.position, engine::Quaternion::Euler(data.rotation));
    camera->allowHDR = true;
    camera->allowMSAA = false;
}

}  // namespace scene
