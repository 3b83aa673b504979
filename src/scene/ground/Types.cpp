/*
 * Asks the engine for the types of two trigger classes.
 */
#include "scene/ground/Types.h"

#include "scene/ground/TriggerAreaDrawer.h"

void scene::RegisterGroundTypes() {
    engine::TypeOf<TriggerAreaDrawer>();
    engine::TypeOf<TriggerMessager>();
}
