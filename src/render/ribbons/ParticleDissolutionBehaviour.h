#pragma once

#include "core/objects/QelmarBehaviour.h"
#include "engine/particles/ParticleSystem.h"

namespace render {

/// Tells the shader of the particles on its node how much of each is gone, as they grow old, fade, or both.
class ParticleDissolutionBehaviour : public core::QelmarBehaviour {
    ENGINE_TYPE(ParticleDissolutionBehaviour);

public:
    enum class DissolveMode { eLifeTime = 0, eAlpha = 1, eLifeTimeMultiAlpha = 2 };
    DissolveMode mConrtolMode = DissolveMode::eLifeTime;

    void CloneTo(QelmarBehaviour* target) const override;
    void Start() override;
    void LateUpdate() override;

private:
    float Gone(const engine::Particle& particle) const;

    engine::Handle<engine::ParticleSystem> system_;
};

}  // namespace render
