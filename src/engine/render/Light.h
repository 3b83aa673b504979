#pragma once

#include "engine/scene/Component.h"

namespace engine {

enum class LightType { Spot = 0, Directional = 1, Point = 2, Area = 3 };

/// Each thing is lit by the brightest directional light whose mask has its layer: a map brings one for figures and
/// one for scenery. All other lights are kept as they are set.
class Light : public Component {
    ENGINE_TYPE(Light);

public:
    LightType type = LightType::Directional;
    Color color = kWhite;
    float intensity = 1, bounceIntensity = 1, range = 10, spotAngle = 30;
    int cullingMask = -1;
    int shadows = 0;
    float shadowStrength = 1;

    /// The one that lights things of the layer; null where there is none.
    static const Light* Find(int layer);

    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace engine
