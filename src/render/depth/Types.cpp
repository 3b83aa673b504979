/*
 * Touches the type of each component declared in the headers above, Bloom before Glow, which
 * derives from it.
 */
#include "render/depth/Types.h"

#include "render/depth/CustomDepthTexture.h"
#include "render/depth/DepthDistortion.h"
#include "render/depth/Glow.h"
#include "render/depth/MapMask.h"

void render::RegisterDepthTypes() {
    engine::TypeOf<Bloom>();
    engine::TypeOf<Glow>();
    engine::TypeOf<CustomDepthTexture>();
    engine::TypeOf<DepthDistortionEffect>();
    engine::TypeOf<MapMask>();
}
