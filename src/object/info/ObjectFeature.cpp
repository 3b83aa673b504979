/*
 * Holds what features share: binding to another model's node, and copying.
 */
#include "object/info/ObjectFeature.h"

namespace object {

ENGINE_DEFINE(ObjectFeature, core::TrackedObject, "Tessark.ObjectSystem.CoreObject.Features.ObjectFeature") {}

void ObjectFeature::SetHandle(std::shared_ptr<MoveObjectWrapper> handle, std::shared_ptr<ModelResInfo> model) {
    // Object and watcher stay as they are; only what belongs to the model is replaced.
    owner_.handle = std::move(handle);
    owner_.model = std::move(model);
}

void ObjectFeature::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    TrackedObject::CopyTo(target, copyFlag);
    if (auto* other = dynamic_cast<ObjectFeature*>(target)) other->Important = Important;
}

}  // namespace object
