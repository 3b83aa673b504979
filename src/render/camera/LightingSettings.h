#pragma once

#include <vector>

#include "core/enums/ServiceTypes.h"
#include "core/objects/Service.h"
#include "engine/graphics/Texture.h"

namespace render {

enum class ShadowTechnique : int { eShadowMap = 0, ePSSM = 1, eNone = 2 };

/// One light for all, for code that asks for it. There is none: materials and the lights of scenes decide how things
/// are lit, and what is set here is ignored.
class LightingSettings : public core::Service<LightingSettings> {
    ENGINE_TYPE(LightingSettings);

public:
    LightingSettings()
        : Service(false, core::SingletonUpdateType::eShadowMapManagerSingleton, core::eShadowMapManagerSingleton) {}

    void SetLightDir(engine::Vector3) {}
    const std::vector<float>* LightDir() const { return nullptr; }
    engine::Vector3 LightDirVector3D() const { return {}; }
    ShadowTechnique ShadowMode() const { return ShadowTechnique::eShadowMap; }
    engine::Texture* ErrorTexture() const { return nullptr; }

    void InitSingleton() override {}
    void UnInitSingleton() override {}
};

}  // namespace render
