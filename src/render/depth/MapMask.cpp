/*
 * Lays fog, clouds and a ground pattern over a map in one full-screen pass. Init pulls the map's
 * size, textures and look from MapAreas and writes them to the material; OnRenderImage then adds
 * only the camera's corner rays for each picture. The public fields are the state in between:
 * ApplyParams fills them, and ApplyShaderParams sends them on. ApplyMapInfo has to run before
 * ApplyShaderParams, which multiplies the pattern scales by the map's size.
 */
#include "render/depth/MapMask.h"

#include <algorithm>
#include <cmath>

#include "core/questions/SceneProxy.h"
#include "engine/objects/Kinds.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Transform.h"

namespace render {

using engine::Vector2;
using engine::Vector3;

// The two map scales aren't stored, as ApplyMapInfo works them out from the present map.
ENGINE_DEFINE(MapMask, PostEffectsBase, "Tessark.CommonSystem.Graph.PostEffect.MapMask") {
    type.Stored("forColor", &MapMask::forColor)
        .Stored("fogStart", &MapMask::fogStart)
        .Stored("fogEnd", &MapMask::fogEnd)
        .Stored("fogDensity", &MapMask::fogDensity)
        .Stored("fog12MixCoe", &MapMask::fog12MixCoe)
        .Stored("fogHeightCoe", &MapMask::fogHeightCoe)
        .Stored("colAttenuate", &MapMask::colAttenuate)
        .Stored("testEdgeCoe", &MapMask::testEdgeCoe)
        .Stored("fog1Distortion", &MapMask::fog1Distortion)
        .Stored("fog1DistSpeedX", &MapMask::fog1DistSpeedX)
        .Stored("fog1DistSpeedY", &MapMask::fog1DistSpeedY)
        .Stored("fog2Distortion", &MapMask::fog2Distortion)
        .Stored("fog2DistSpeedX", &MapMask::fog2DistSpeedX)
        .Stored("fog2DistSpeedY", &MapMask::fog2DistSpeedY)
        .Stored("fog1SpeedAngle", &MapMask::fog1SpeedAngle)
        .Stored("fog1SpeedVal", &MapMask::fog1SpeedVal)
        .Stored("fog1ScaleX", &MapMask::fog1ScaleX)
        .Stored("fog1ScaleY", &MapMask::fog1ScaleY)
        .Stored("fog2SpeedAngle", &MapMask::fog2SpeedAngle)
        .Stored("fog2SpeedVal", &MapMask::fog2SpeedVal)
        .Stored("fog2ScaleX", &MapMask::fog2ScaleX)
        .Stored("fog2ScaleY", &MapMask::fog2ScaleY)
        .Stored("CloudColor", &MapMask::CloudColor)
        .Stored("cloud1Coe", &MapMask::cloud1Coe)
        .Stored("cloud1SpeedAngle", &MapMask::cloud1SpeedAngle)
        .Stored("cloud1SpeedVal", &MapMask::cloud1SpeedVal)
        .Stored("cloud1ScaleX", &MapMask::cloud1ScaleX)
        .Stored("cloud1ScaleY", &MapMask::cloud1ScaleY)
        .Stored("GroudColor", &MapMask::GroudColor)
        .Stored("groudCoe", &MapMask::groudCoe)
        .Stored("groudSpeedAngle", &MapMask::groudSpeedAngle)
        .Stored("groudSpeedVal", &MapMask::groudSpeedVal)
        .Stored("groudScaleX", &MapMask::groudScaleX)
        .Stored("groudScaleY", &MapMask::groudScaleY)
        .Stored("vanishDuration", &MapMask::vanishDuration)
        .Stored("fogAttenCoe", &MapMask::fogAttenCoe)
        .Stored("terrainGroundAttenCoe", &MapMask::terrainGroundAttenCoe)
        .Stored("vanishAngleTimeScale", &MapMask::vanishAngleTimeScale)
        .Stored("fog1VanishSpeedAngle", &MapMask::fog1VanishSpeedAngle)
        .Stored("fog1VanishSpeedAngleWave", &MapMask::fog1VanishSpeedAngleWave)
        .Stored("fog1VanishSpeedValBegin", &MapMask::fog1VanishSpeedValBegin)
        .Stored("fog1SpeedTimeScale", &MapMask::fog1SpeedTimeScale)
        .Stored("fog1VanishSpeedCoe", &MapMask::fog1VanishSpeedCoe)
        .Stored("fog2VanishSpeedAngle", &MapMask::fog2VanishSpeedAngle)
        .Stored("fog2VanishSpeedAngleWave", &MapMask::fog2VanishSpeedAngleWave)
        .Stored("fog2VanishSpeedValBegin", &MapMask::fog2VanishSpeedValBegin)
        .Stored("fog2SpeedTimeScale", &MapMask::fog2SpeedTimeScale)
        .Stored("fog2VanishSpeedCoe", &MapMask::fog2VanishSpeedCoe)
        .Stored("cameraDepthDelta", &MapMask::cameraDepthDelta)
        .Stored("cameraAscentPercent", &MapMask::cameraAscentPercent)
        .Stored("cameraAscentCoe", &MapMask::cameraAscentCoe)
        .Stored("cameraDeclineCoe", &MapMask::cameraDeclineCoe);
}

// Assigning a fresh object brings back the defaults written in the struct, so a field added there
// is reset without a change here.
void MapMaskParams::Reset() {
    const float kept = extraCoe;
    *this = {};
    extraCoe = kept;
}

// One stateless object, made at the first call, serves all callers. Its map size of 0 makes
// ApplyMapInfo set both scales to 0, and with that OnRenderImage passes pictures on unchanged.
MapAreas& MapAreas::Nobody() {
    struct NoMap final : MapAreas {
        Textures GetTextures() const override { return {}; }
        MapMaskParams GetParams() const override { return {}; }
        Vector2 GetMapSize() const override { return {}; }
        bool HasTransparentTerrain() const override { return false; }
    };
    static NoMap none;
    return none;
}

void MapMask::OnEnable() {
    PostEffectsBase::OnEnable();
    Init();
}

// Writes the whole material anew when the application comes back to the front. A disabled
// component can skip this, since OnEnable calls Init anyway.
void MapMask::OnApplicationFocus(bool focused) {
    if (focused && IsActiveAndEnabled()) Init();
}

void MapMask::Init() {
    PrepareResources();
    // PrepareResources may have failed; without a material there is nothing to set up.
    if (!paint_.material) return;
    // Both branches are needed: Init can run again for another map, and the keyword would
    // otherwise stay from the one before.
    if (core::Ask<MapAreas>().HasTransparentTerrain())
        paint_->EnableKeyword("TransparentTerrain");
    else
        paint_->DisableKeyword("TransparentTerrain");
    // The scales have to be known before ApplyParams, which ends in ApplyShaderParams and uses
    // them there.
    ApplyMapInfo();
    ApplyAreaTextures();
    ApplyParams(core::Ask<MapAreas>().GetParams());
}

// Overwrites the fields with the given look and sends them to the material. The fields of the
// ground pattern, testEdgeCoe and those for the vanishing aren't part of the parameters and keep
// their values.
void MapMask::ApplyParams(const MapMaskParams& params) {
    forColor = params.fogColor;
    fogStart = params.fogStart;
    fogEnd = params.fogEnd;
    fogDensity = params.fogDensity;
    colAttenuate = params.colAttenuate;
    fogHeightCoe = params.fogHeightCoe;
    fog12MixCoe = params.fog12MixCoe;
    fog1SpeedVal = params.fog1SpeedVal;
    fog1SpeedAngle = params.fog1SpeedAngle;
    fog1ScaleX = params.fog1ScaleX;
    fog1ScaleY = params.fog1ScaleY;
    fog1Distortion = params.fog1Distortion;
    fog1DistSpeedX = params.fog1DistSpeed;
    // One speed serves both axes with opposite signs: -0.02 gives -0.02 for x and 0.02 for y. The
    // second fog below uses the same sign for both.
    fog1DistSpeedY = -params.fog1DistSpeed;
    fog2SpeedVal = params.fog2SpeedVal;
    fog2SpeedAngle = params.fog2SpeedAngle;
    fog2ScaleX = params.fog2ScaleX;
    fog2ScaleY = params.fog2ScaleY;
    fog2Distortion = params.fog2Distortion;
    fog2DistSpeedX = fog2DistSpeedY = params.fog2DistSpeed;
    CloudColor = params.cloudColor;
    cloud1Coe = params.cloud1Coe;
    cloud1SpeedVal = params.cloud1SpeedVal;
    cloud1SpeedAngle = params.cloud1SpeedAngle;
    cloud1ScaleX = params.cloud1ScaleX;
    cloud1ScaleY = params.cloud1ScaleY;
    ApplyShaderParams();
}

// Takes the map's size and ground height. A caller that uses this alone after a change of size
// must call ApplyShaderParams too, or the pattern scales in the material stay those of the old
// size.
void MapMask::ApplyMapInfo() {
    if (!paint_.material) return;
    const Vector2 size = core::Ask<MapAreas>().GetMapSize();
    // A length of 0, as before a map is there, gives 0 instead of a division by zero.
    auto part = [](float length) { return length > 0 ? 1 / length : 0; };
    // The height at the world's origin stands for the ground of the whole map.
    const float ground = core::Ask<core::SceneProxy>().GetHeight(core::WorldType::eTrueWorld, 0, 0);
    paint_->SetVector("mapInfo", {part(size.x), part(size.y), ground, 0});
    // A map 512 wide gives 2, so a pattern that repeats 13.6 times on 256 units does so 27.2 times
    // across it.
    mapScaleX_ = size.x / 256;
    mapScaleY_ = size.y / 256;
}

// Replaces all four textures, including a mask that was set through SetMaskTexture before.
void MapMask::ApplyAreaTextures() {
    if (!paint_.material) return;
    const MapAreas::Textures textures = core::Ask<MapAreas>().GetTextures();
    SetMaskTexture(textures.area);
    paint_->SetTexture("_NoiseTex", textures.noise);
    paint_->SetTexture("_CloudTex", textures.cloud);
    paint_->SetTexture("_GroudTex", textures.terrain);
}

void MapMask::SetMaskTexture(engine::Handle<engine::Texture> mask) {
    if (paint_.material) paint_->SetTexture("_Mask", mask);
}

// Sends the fields to the material, several packed into one vector, so the order within each
// vector must match what the shader reads. Without a material it does nothing, and the fields wait
// for the next call.
void MapMask::ApplyShaderParams() {
    if (!paint_.material) return;
    // Turns speed and direction into a step along x and y: 0.02 at -80 degrees becomes about
    // 0.0035 and -0.0197.
    auto drift = [](float speed, float degrees) {
        const float angle = degrees * engine::kDegToRad;
        return Vector2{speed * std::cos(angle), speed * std::sin(angle)};
    };
    // Changes the field itself, so that the fog never ends before it starts: a start of 0.5 with
    // an end of 0.2 makes the end 0.5.
    fogEnd = std::max(fogEnd, fogStart);
    engine::Material& material = *paint_.material;
    material.SetFloat("_EdgeCoe", testEdgeCoe);
    material.SetVector("_DistortionWeight", {fog1Distortion, fog2Distortion, 0, 0});
    material.SetVector("_DistortionSpeed", {fog1DistSpeedX, fog1DistSpeedY, fog2DistSpeedX, fog2DistSpeedY});
    material.SetColor("_FogColor", forColor);
    material.SetVector("_Coe", {cloud1Coe, groudCoe, colAttenuate, fogDensity});
    material.SetFloat("_FogStart", fogStart);
    material.SetFloat("_FogEnd", fogEnd);
    material.SetFloat("_FogNoiseCoe", fog12MixCoe);
    material.SetFloat("_FogHeightCoe", fogHeightCoe);
    const Vector2 fog1 = drift(fog1SpeedVal, fog1SpeedAngle), fog2 = drift(fog2SpeedVal, fog2SpeedAngle);
    material.SetVector("_FogNoiseSpeed", {fog1.x, fog1.y, fog2.x, fog2.y});
    material.SetVector("_FogNoiseScale", {fog1ScaleX * mapScaleX_, fog1ScaleY * mapScaleY_, fog2ScaleX * mapScaleX_,
                                          fog2ScaleY * mapScaleY_});
    const Vector2 cloud = drift(cloud1SpeedVal, cloud1SpeedAngle), ground = drift(groudSpeedVal, groudSpeedAngle);
    material.SetColor("_CloudColor", CloudColor);
    material.SetVector("_Cloud1", {cloud.x, cloud.y, cloud1ScaleX * mapScaleX_, cloud1ScaleY * mapScaleY_});
    material.SetColor("_GroudColor", GroudColor);
    material.SetVector("_Groud", {ground.x, ground.y, groudScaleX * mapScaleX_, groudScaleY * mapScaleY_});
}

// Builds one ray per corner from the camera's axes, in world directions. The rows run lower left,
// lower right, upper left, upper right, and the shader has to pick them in this order.
engine::Matrix4x4 MapMask::FrustumCorners(const engine::Camera& camera) const {
    const engine::Transform& eye = camera.GetTransform();
    // Half the picture's height at a depth of 1: a field of view of 60 degrees gives tan(30),
    // about 0.577. Times an aspect of 16:9, half the width is about 1.026.
    const float high = std::tan(camera.fieldOfView / 2 * engine::kDegToRad);
    const Vector3 up = eye.Up() * high, right = eye.Right() * high * camera.Aspect();
    // The rays aren't normalised on purpose of scale: each reaches exactly 1 along Forward, so one
    // multiplied by a point's depth leads from the camera to that point.
    const Vector3 rays[] = {eye.Forward() - up - right, eye.Forward() - up + right, eye.Forward() + up - right,
                            eye.Forward() + up + right};
    engine::Matrix4x4 rows;
    for (int row = 0; row < 4; ++row) {
        rows(row, 0) = rays[row].x;
        rows(row, 1) = rays[row].y;
        rows(row, 2) = rays[row].z;
        rows(row, 3) = 0;
    }
    return rows;
}

void MapMask::OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) {
    const engine::Camera* camera = FindCamera();
    // A scale of 0 means that there was no map at the last ApplyMapInfo, so there is nothing to
    // cover.
    if (!PrepareResources() || !camera || mapScaleX_ <= 0) return Copy(source, destination);
    // Set for each picture, because the camera may have turned or changed its field of view since
    // the last.
    paint_->SetMatrix("_FrustumCornersRay", FrustumCorners(*camera));
    engine::Graphics::Blit(source, destination, paint_.Get());
}

}  // namespace render
