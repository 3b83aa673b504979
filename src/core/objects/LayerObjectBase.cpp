/*
 * Registers the base class, whose CreateInstance only throws: derived classes must override it.
 */
#include "core/objects/LayerObjectBase.h"

#include "core/log/Errors.h"

namespace core {

ENGINE_DEFINE(LayerObjectBase, TrackedObject, "Tessark.CommonSystem.Core.LayerObjectBase") {}

engine::Value LayerObjectBase::CreateInstance(CameraLayer) {
    throw AbstractMethodError();
}

}  // namespace core
