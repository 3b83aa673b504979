/*
 * Asks the engine for the type of five scene tool components in turn; a further component needs
 * its own line here.
 */
#include "tools/scene/Types.h"

#include "tools/scene/EffectMake.h"
#include "tools/scene/TessarkCameraHelper.h"
#include "tools/scene/TestBrightness.h"

namespace tools {

void RegisterSceneToolTypes() {
    engine::TypeOf<TessarkCameraHelper>();
    engine::TypeOf<TestBrightness>();
    engine::TypeOf<TskCompare>();
    engine::TypeOf<TskOrderLoad>();
    engine::TypeOf<TskShow>();
}

}  // namespace tools
