/*
 * Calls engine::TypeOf for the graph, light and texture managers and drops the results.
 */
#include "render/graph/Types.h"

#include "render/graph/GraphManager.h"
#include "render/graph/LightManager.h"
#include "render/graph/TextureManager.h"

void render::RegisterGraphTypes() {
    engine::TypeOf<GraphManager>();
    engine::TypeOf<LightManager>();
    engine::TypeOf<TextureManager>();
}
