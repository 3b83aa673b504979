#pragma once

#include "engine/scene/Component.h"

namespace engine {

enum class LightType { Spot = 0, Directional = 1, Point = 2, Area = 3 };

/// Of all lights that are on, the brightest directional one lights what cameras draw. The others are
/// kept as they are set.
class Light : public Component {
    ENGINE_TYPE(Light);

public:
    LightType type = LightType::Directional;
    Color color = kWhite;
    float intensity = 1, bounceIntensity = 1, range = 10, spotAngle = 30;
    int cullingMask = -1;
    int shadows = 0;
    float shadowStrength = 1;

    /// The one that lights layers of the mask; null where there is none.
    static Light* Find(int layers);

    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace engine
