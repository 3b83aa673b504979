/*
 * Asking for the type of a class is what makes it known by name.
 */
#include "render/effect/Types.h"

#include "render/effect/CutEffect.h"
#include "render/effect/EffectRendererComponent.h"

void render::RegisterEffectTypes() {
    engine::TypeOf<CutEffect>();
    engine::TypeOf<EffectDelayDataHandler>();
    engine::TypeOf<EffectRendererComponent>();
}
