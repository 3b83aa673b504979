/*
 * Touches the type of DisplayObject, whose result isn't needed, and registers AttachFeature.
 */
#include "object/display/Types.h"

#include "object/display/AttachFeature.h"

void object::RegisterDisplayTypes() {
    engine::TypeOf<DisplayObject>();
    RegisterFeature<AttachFeature>();
}
