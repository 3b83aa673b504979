#pragma once

#include <string>
#include <vector>

#include "engine/render/BorrowedSettings.h"
#include "engine/render/Light.h"
#include "render/posteffect/PostEffectsBase.h"
#include "resource/items/LoadedAsset.h"
#include "scene/maps/BorrowedView.h"
#include "scene/package/SceneDataFile3D.h"
#include "scene/tables/MapTable.h"

namespace scene {

/// How a 3D map looks: its sky, fog, lights, shadows and image effects, and the camera's view of it.
///
/// What the package doesn't say stays as it is. When the map ends, all is as it was before, but for what somebody else
/// has changed meanwhile, such as a script the view.
class MapPicture {
public:
    MapPicture(const MapInfo& map, const SceneDataFile3D& file);
    ~MapPicture();
    MapPicture(const MapPicture&) = delete;
    MapPicture& operator=(const MapPicture&) = delete;

private:
    /// One of the light manager's two, while the map uses it.
    class BorrowedLight {
    public:
        /// None leaves the light alone.
        BorrowedLight(engine::Light* light, const DirectionalLightData& data, int layers);
        ~BorrowedLight();
        BorrowedLight(const BorrowedLight&) = delete;
        BorrowedLight& operator=(const BorrowedLight&) = delete;

    private:
        engine::Handle<engine::Light> light_;
        bool wasOn_ = false;
        engine::Color color_;
        float intensity_ = 0;
        int layers_ = 0;
        engine::Quaternion rotation_;
    };
    /// What the map sets about an image effect.
    struct EffectParameter {
        engine::Handle<render::PostEffectsBase> effect;
        std::string name;
        engine::Value before, ofMap;
    };

    void ApplyRendering(const RenderSetting& setting);
    void ApplyCamera(const CameraData& data);
    void ApplySky(const SkyBoxData& data);
    void OnSkyLoaded();
    void ApplyPointLights(const PointLightSet& set);
    void ApplyEffect(const ExtendInfoList& list);

    engine::BorrowedSettings surroundings_;
    BorrowedView view_;
    const engine::Vector4 shadowsBefore_;
    const bool hadShadows_;
    BorrowedLight figureLight_, sceneryLight_;
    resource::LoadedAsset<engine::Material> sky_;
    int pointLights_ = 0;
    std::vector<EffectParameter> effects_;
};

}  // namespace scene
