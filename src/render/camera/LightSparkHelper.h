#pragma once

#include <vector>

#include "core/objects/QelmarBehaviour.h"
#include "engine/graphics/Material.h"

namespace render {

/// Tells all materials below its node where a moving light stands, as the vector "_LightDir" towards it.
class LightSparkHelper : public core::QelmarBehaviour {
    ENGINE_TYPE(LightSparkHelper);

public:
    engine::Handle<engine::Node> LightObj;  ///< the light; without one nothing is told
    bool UseFront = true;                   ///< w is 0, else 1

    /// Notes the materials; what comes later isn't told.
    void Start() override;
    void Update() override;

private:
    std::vector<engine::Handle<engine::Material>> materials_;
};

}  // namespace render
