/*
 * Makes the ribbon and link components known to the engine by asking for their types, then
 * registers the constructors that templates use, each class under a different number.
 */
#include "render/ribbons/Types.h"

#include "render/ribbons/ChainBehaviour.h"
#include "render/ribbons/LinkBehaviourBase.h"
#include "render/ribbons/LinkLines.h"
#include "render/ribbons/ParticleDissolutionBehaviour.h"
#include "render/ribbons/RibbonConstructors.h"
#include "render/ribbons/TrailBehaviour.h"

void render::RegisterRibbonTypes() {
    engine::TypeOf<TrailBehaviour>();
    engine::TypeOf<SmokeTrailBehaviour>();
    engine::TypeOf<LightingBoltBehaviour>();
    engine::TypeOf<LinkTargetBehaviour>();
    engine::TypeOf<ChainBehaviour>();
    engine::TypeOf<LinkBehaviourBase>();
    engine::TypeOf<ParticleDissolutionBehaviour>();

    using namespace resource::ComponentConstructors;
    // LinkLinesConstructor has no entry, as it only holds what the bolt and target constructors
    // share.
    Register<EffectMaterilBehaviourConstructor>(544);
    Register<TrailBehaviourConstructor>(546);
    Register<LightingBoltBehaviourConstructor>(547);
    Register<LinkTargetBehaviourConstructor>(548);
    Register<ChainBehaviourConstructor>(550);
    Register<SmokeTrailBehaviourConstructor>(551);
}
