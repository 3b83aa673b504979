/*
 * Calls engine::TypeOf once for each class and drops the results.
 */
#include "render/lod/Types.h"

#include "render/lod/EffectLODCollect.h"
#include "render/lod/EffectLODCollectExt.h"

namespace render {

void RegisterLodTypes() {
    engine::TypeOf<EffectLODCollect>();
    engine::TypeOf<EffectLODCollectExt>();
}

}  // namespace render
