#pragma once

#include "engine/maths/Vector.h"
#include "scene/blocks/SceneDataBlock.h"

namespace scene {

/// Ambient light and fog of a map. Modes are those of engine::RenderSettings.
class RenderSetting : public SceneDataBlock {
public:
    explicit RenderSetting(data::DataBlockId id) : SceneDataBlock(std::move(id), {.others = 1}) {}

    int terrainLightMap = 0;
    engine::Color ambientLight, ambientEquator, ambientGround;
    float ambientIntensity = 0.6f;
    int ambientMode = 3;
    bool fog = false;
    int fogMode = 1;
    engine::Color fogColor;
    float fogDensity = 0.02f, fogStart = 0.1f, fogEnd = 300;

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

class SkyBoxData : public SceneDataBlock {
public:
    explicit SkyBoxData(data::DataBlockId id) : SceneDataBlock(std::move(id), {.written = 2, .others = 1}) {}

    static constexpr const char* kDefaultSky = "Default-Skybox";  ///< leaves the sky as it is
    static constexpr const char* kNoSky = "none";

    int resourceId = 0;  ///< a material
    std::string name = kDefaultSky;
    int clearMode = 1;  ///< what the camera draws first, as engine::ClearFlags

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// How the main camera looks at a map.
class CameraData : public SceneDataBlock {
public:
    explicit CameraData(data::DataBlockId id) : SceneDataBlock(std::move(id), {.written = 2, .others = 2}) {}

    float fieldOfView = 45, nearClip = 60, farClip = 60;
    engine::Color background = engine::kBlack;
    bool orthographic = false;
    float orthographicSize = 6;
    engine::Vector3 rotation;  ///< angles in degrees
    engine::Vector3 position;

    /// Settings of the tools that write maps, in the order of the file.
    struct {
        int a = 0;
        float b = 1.5f, c = 0.5f, d = 1, e = 0.5f;
        int f = 2;
        bool g = false, h = true, i = true;
        float j = 1, k = 2;
        bool l = true, m = false;
        float n = 0;
        bool o = false, p = false;
    } kept;

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// From where shadows fall. w is the height of the ground on which they lie: the map's, whatever is stored.
class ShadowSetting : public SceneDataBlock {
public:
    ShadowSetting(data::DataBlockId id, float groundHeight)
        : SceneDataBlock(std::move(id), {}), direction{0, -1, 0, 0}, groundHeight_(groundHeight) {}

    engine::Vector4 direction;

private:
    void Transfer(core::QelmarStream& stream, int version) override;

    float groundHeight_;
};

struct ExtendInfoItem {
    std::string name{};
    float value = 0;

    void Transfer(core::QelmarStream& stream);
};

/// Parameters of one image effect of one world, with the numbers that core::PostEffects takes.
struct ExtendInfoList {
    int worldType = 0, effectKind = 1;
    std::vector<ExtendInfoItem> items{};

    /// Hands them to the effect. Unknown numbers throw.
    void Apply() const;
    void Transfer(core::QelmarStream& stream);
};

class PostEffectData : public SceneDataBlock {
public:
    explicit PostEffectData(data::DataBlockId id) : SceneDataBlock(std::move(id), {}) {}

    std::vector<ExtendInfoList> effects;

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

}  // namespace scene
