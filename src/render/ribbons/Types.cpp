#include "render/ribbons/Types.h"

#include "render/ribbons/ChainBehaviour.h"
#include "render/ribbons/LinkBehaviourBase.h"
#include "render/ribbons/LinkLines.h"
#include "render/ribbons/ParticleDissolutionBehaviour.h"
#include "render/ribbons/TrailBehaviour.h"

void render::RegisterRibbonTypes() {
    engine::TypeOf<TrailBehaviour>();
    engine::TypeOf<SmokeTrailBehaviour>();
    engine::TypeOf<LightingBoltBehaviour>();
    engine::TypeOf<LinkTargetBehaviour>();
    engine::TypeOf<ChainBehaviour>();
    engine::TypeOf<LinkBehaviourBase>();
    engine::TypeOf<ParticleDissolutionBehaviour>();
}
