#pragma once

#include <string>

#include "core/service/Provided.h"
#include "render/posteffect/PostEffectsBase.h"

namespace render {

/// The look of the fog and the clouds, as scripts set it.
struct MapMaskParams {
    engine::Color fogColor{0.58431375f, 0.79215693f, 0.42352945f, 1};
    float fogStart = -0.2f, fogEnd = 1.5f, fogDensity = 0.6f, colAttenuate = 0.8f, fogHeightCoe = 1.6f;
    float fog12MixCoe = 0.36f;
    float fog1SpeedVal = 0.02f, fog1SpeedAngle = -80, fog1ScaleX = 13.6f, fog1ScaleY = 13.6f;
    float fog1Distortion = 0.05f, fog1DistSpeed = -0.02f;
    float fog2SpeedVal = 0.025f, fog2SpeedAngle = 65, fog2ScaleX = 16, fog2ScaleY = 12;
    float fog2Distortion = 0.05f, fog2DistSpeed = 0.02f;
    engine::Color cloudColor{0.2901961f, 0.5529412f, 0.7843138f, 1};
    float cloud1Coe = 0.25f, cloud1SpeedVal = 0.05f, cloud1SpeedAngle = 90, cloud1ScaleX = 16, cloud1ScaleY = 12;
    float extraCoe = 0;  ///< only kept

    /// All but extraCoe.
    void Reset();
};

/// What a MapMask asks of the scene: `core::Ask<MapAreas>()`.
class MapAreas {
public:
    struct Textures {
        /// Red where the map is covered, green where its cover vanishes right now.
        engine::Handle<engine::Texture> area;
        engine::Handle<engine::Texture> noise, cloud, terrain;
    };
    virtual Textures GetTextures() const = 0;
    virtual MapMaskParams GetParams() const = 0;
    /// Width and depth in the world; 0 before a map is there.
    virtual engine::Vector2 GetMapSize() const = 0;
    /// The ground of this map isn't in the scene's depth.
    virtual bool HasTransparentTerrain() const = 0;

    /// No map.
    static MapAreas& Nobody();

protected:
    ~MapAreas() = default;
};

/// Covers the parts of a map that the player hasn't opened yet, with fog, drifting clouds and a pattern.
///
/// It takes all from core::Ask<MapAreas>() when it is enabled, and again with Init. The picture and depth that it works
/// with are always those of its camera, also where that has buffers of its own, or is captured.
class MapMask : public PostEffectsBase {
    ENGINE_TYPE(MapMask);

public:
    engine::Color forColor{0.58431375f, 0.79215693f, 0.42352945f, 1};  ///< of the fog
    float fogStart = -0.2f, fogEnd = 1.5f, fogDensity = 0.6f, fog12MixCoe = 0.36f, fogHeightCoe = 1.6f;
    float colAttenuate = 0.8f, testEdgeCoe = 1;
    float fog1Distortion = 0.05f, fog1DistSpeedX = -0.02f, fog1DistSpeedY = 0.02f;
    float fog2Distortion = 0.05f, fog2DistSpeedX = 0.02f, fog2DistSpeedY = 0.02f;
    // Each layer drifts at a speed into a direction in degrees, and repeats so often on 256 units of the map.
    float fog1SpeedAngle = -80, fog1SpeedVal = 0.02f, fog1ScaleX = 13.6f, fog1ScaleY = 13.6f;
    float fog2SpeedAngle = 65, fog2SpeedVal = 0.025f, fog2ScaleX = 16, fog2ScaleY = 12;
    engine::Color CloudColor{0.2901961f, 0.5529412f, 0.7843138f, 1};
    float cloud1Coe = 0.25f, cloud1SpeedAngle = 90, cloud1SpeedVal = 0.05f, cloud1ScaleX = 16, cloud1ScaleY = 12;
    engine::Color GroudColor{1, 0, 0, 1};
    float groudCoe = 0, groudSpeedAngle = -120, groudSpeedVal = 0.04f, groudScaleX = 45, groudScaleY = 45;

    // For the animation with which a cover vanishes.
    float vanishDuration = 3, fogAttenCoe = 1.2f, terrainGroundAttenCoe = 1.2f, vanishAngleTimeScale = 60;
    float fog1VanishSpeedAngle = -41, fog1VanishSpeedAngleWave = 29, fog1VanishSpeedValBegin = 0.24f,
          fog1SpeedTimeScale = 0, fog1VanishSpeedCoe = 0.01f;
    float fog2VanishSpeedAngle = 0, fog2VanishSpeedAngleWave = 0, fog2VanishSpeedValBegin = 0, fog2SpeedTimeScale = 0,
          fog2VanishSpeedCoe = 0.01f;
    float cameraDepthDelta = 4.2f, cameraAscentPercent = 0.315f, cameraAscentCoe = 0.55f, cameraDeclineCoe = 2;

    /// Takes everything anew.
    void Init();
    void ApplyParams(const MapMaskParams& params);
    void ApplyMapInfo();
    void ApplyAreaTextures();
    /// After a change of the fields above.
    void ApplyShaderParams();
    void SetMaskTexture(engine::Handle<engine::Texture> mask);
    /// For the keywords "Vanish_Effect" and "TestDepthOnly", with "_VanishCoe" and "_FogVanishUVPos". Null while the
    /// component is disabled.
    engine::Material* GetMaterial() const { return paint_.Get(); }

    bool PrepareResources() override { return Prepare({&paint_}); }
    void OnRenderImage(engine::RenderTexture* source, engine::RenderTexture* destination) override;
    void OnEnable() override;
    void OnDisable() override { Release(paint_); }
    void OnApplicationFocus(bool focused) override;

private:
    /// How a point of the picture lies from the camera, one unit deep.
    engine::Matrix4x4 FrustumCorners(const engine::Camera& camera) const;

    Paint paint_{"tessark/imageeffect/map_mask"};
    float mapScaleX_ = 0, mapScaleY_ = 0;  ///< in 256 units
};

}  // namespace render
