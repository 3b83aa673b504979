/*
 * Gives CreateInstance a base version that throws, so a class that offers instances must override
 * it.
 */
#include "core/proxy/LayerObjectBase.h"

#include "core/base/Errors.h"

namespace core {

ENGINE_DEFINE(LayerObjectBase, TrackedObject, "Tessark.CommonSystem.Core.LayerObjectBase") {}

engine::Value LayerObjectBase::CreateInstance(CameraLayer) {
    throw AbstractMethodError();
}

}  // namespace core
