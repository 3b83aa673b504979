/*
 * Calls TypeOf once for the particle system and once for its renderer.
 */
#include "engine/particles/Types.h"

#include "engine/particles/ParticleSystem.h"
#include "engine/particles/ParticleSystemRenderer.h"

namespace engine {

void RegisterParticleTypes() {
    TypeOf<ParticleSystem>();
    TypeOf<ParticleSystemRenderer>();
}

}  // namespace engine
