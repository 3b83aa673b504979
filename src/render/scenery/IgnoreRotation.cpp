/*
 * Sets the rotation back in each LateUpdate, so turns made during Update don't last.
 */
#include "render/scenery/IgnoreRotation.h"

#include "engine/scene/Transform.h"

namespace render {

ENGINE_DEFINE(IgnoreRotation, core::QelmarBehaviour, "Tessark.CommonSystem.Proxy.IgnoreRotation") {}

void IgnoreRotation::LateUpdate() {
    GetTransform().SetRotation({});
}

}  // namespace render
