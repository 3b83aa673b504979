/*
 * Registers feature classes by type, so a new class of this folder needs its own line here and the
 * header that declares it. The flat features are missing on purpose of use: the flat figures make
 * those directly with make_unique.
 */
#include "object/features/Types.h"

#include "object/features/AfterImageFeature.h"
#include "object/features/AnimationEventFeature.h"
#include "object/features/FindPathFeature.h"
#include "object/features/LookFeatures.h"
#include "object/features/PickFeature.h"
#include "object/features/PointObjectFeature.h"
#include "object/features/ShadowFeature.h"

void object::RegisterFeatureTypes() {
    RegisterFeature<PickFeature>();
    RegisterFeature<OptionNotifyFeature>();
    RegisterFeature<AnimationEventFeature>();
    RegisterFeature<XRayFeature>();
    RegisterFeature<GrayFeature>();
    RegisterFeature<DistortionFeature>();
    RegisterFeature<OutlineFeature>();
    RegisterFeature<ColorfulFeature>();
    RegisterFeature<AfterImageFeature>();
    RegisterFeature<FindPathFeature>();
    RegisterFeature<PointObjectFeature>();
    RegisterFeature<ShadowFeature>();
}
