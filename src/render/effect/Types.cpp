#include "render/effect/Types.h"

#include "render/effect/ChainBehaviour.h"
#include "render/effect/CombinedBillBoard.h"
#include "render/effect/CutEffect.h"
#include "render/effect/EffectLODCollect.h"
#include "render/effect/EffectRendererComponent.h"

void render::RegisterEffectTypes() {
    engine::TypeOf<ChainBehaviour>();
    engine::TypeOf<CombinedBillBoard>();
    engine::TypeOf<CutEffect>();
    engine::TypeOf<EffectDelayDataHandler>();
    engine::TypeOf<EffectLODCollect>();
    engine::TypeOf<EffectRendererComponent>();
}
