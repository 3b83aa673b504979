#pragma once

#include "core/config/ScreenConfig.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderSettings.h"
#include "resource/items/ResourceRef.h"
#include "scene/blocks/SceneDataFile3D.h"

namespace scene {

/// How a 3D map looks: its sky, fog and lights, and the camera's view of it. What the package doesn't say stays as it
/// is; when the map ends, all is as it was before.
class MapPicture {
public:
    explicit MapPicture(const SceneDataFile3D& file);
    ~MapPicture();
    MapPicture(const MapPicture&) = delete;
    MapPicture& operator=(const MapPicture&) = delete;

private:
    void ApplyRendering(const RenderSetting& setting);
    void ApplyCamera(const CameraData& data);
    void ApplySky(const SkyBoxData& data);
    void OnSkyLoaded();
    void ApplyPointLights(const PointLightSet& set);

    /// Of the true world's camera.
    struct View {
        float depth, angle, rotation, defaultDepth, defaultAngle, defaultRotation;
        float nearClip, farClip, fieldOfView, size;
        bool orthographic;
        static View Get();
        void Set() const;
    };

    const engine::RenderSettings settingsBefore_;
    const View viewBefore_;
    engine::Color backgroundBefore_;
    engine::ClearFlags clearingBefore_ = engine::ClearFlags::Skybox;
    resource::ResourceRef sky_;
    engine::Value skyMaterial_;
    int pointLights_ = 0;
};

}  // namespace scene
