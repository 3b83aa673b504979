/*
 * Writes into the first custom data of each particle, once a frame, a number that is 0 for whole
 * and 1 for gone. Start keeps the system only if it is there with a material; otherwise it logs an
 * error and LateUpdate does nothing.
 */
#include "render/ribbons/ParticleDissolutionBehaviour.h"

#include "engine/log/Log.h"
#include "engine/particles/ParticleSystemRenderer.h"
#include "engine/scene/Node.h"

namespace render {

ENGINE_DEFINE(ParticleDissolutionBehaviour, core::QelmarBehaviour,
              "Tessark.RenderSystem.SpeEffect.ParticleDissolutionBehaviour") {
    type.Stored("mConrtolMode", &ParticleDissolutionBehaviour::mConrtolMode);
}

void ParticleDissolutionBehaviour::CloneTo(QelmarBehaviour* target) const {
    dynamic_cast<ParticleDissolutionBehaviour&>(*target).mConrtolMode = mConrtolMode;
    QelmarBehaviour::CloneTo(target);
}

void ParticleDissolutionBehaviour::Start() {
    auto* system = GetNode().GetComponent<engine::ParticleSystem>();
    if (!system) return engine::Log::Error("ParticleDissolution Behaviour 找不到 ParticleSystem！");
    if (!system->GetRenderer().SharedMaterial())
        return engine::Log::Error("ParticleDissolution Behaviour ParticleSystem 还没有设置材质！");
    system_ = system;
}

void ParticleDissolutionBehaviour::LateUpdate() {
    if (!system_) return;
    for (engine::Particle& particle : system_->Particles()) particle.customData[0] = {Gone(particle), 0, 0, 0};
}

float ParticleDissolutionBehaviour::Gone(const engine::Particle& particle) const {
    // With 1 of 4 seconds left life is 0.25, and with an alpha of 0.5 the modes give 0.75, 0.5 and
    // 0.875. A start lifetime of 0 counts as no life left, and isn't divided by.
    const float life = particle.startLifetime > 0 ? particle.remainingLifetime / particle.startLifetime : 0;
    const float alpha = system_->CurrentColor(particle).a;
    switch (mConrtolMode) {
        case DissolveMode::eLifeTime:
            return 1 - life;
        case DissolveMode::eAlpha:
            return 1 - alpha;
        case DissolveMode::eLifeTimeMultiAlpha:
            return 1 - alpha * life;
    }
    // A mode outside the three leaves the number as it was.
    return particle.customData[0].x;
}

}  // namespace render
