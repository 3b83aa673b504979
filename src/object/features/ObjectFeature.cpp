/*
 * Holds what features share and a table with one maker function for each slot. RegisterFeature
 * fills an entry and MakeFeature calls it, so a type has to be registered before it is asked for.
 */
#include "object/features/ObjectFeature.h"

#include <array>

namespace object {

ENGINE_DEFINE(ObjectFeature, core::TrackedObject, "Tessark.ObjectSystem.CoreObject.Features.ObjectFeature") {}

void ObjectFeature::SetHandle(std::shared_ptr<MoveObjectWrapper> handle, std::shared_ptr<ModelResInfo> model) {
    // Only handle and model are renewed; the object and the watcher stay for the feature's whole
    // life.
    owner_.handle = std::move(handle);
    owner_.model = std::move(model);
}

void ObjectFeature::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    TrackedObject::CopyTo(target, copyFlag);
    if (auto* other = dynamic_cast<ObjectFeature*>(target)) other->Important = Important;
}

namespace {
std::array<FeatureMaker, static_cast<std::size_t>(FeatureType::eFT_Max)> s_featureMakers{};
}

void RegisterFeature(FeatureType slot, FeatureMaker make) {
    // A second registration replaces the first. A slot number of eFT_Max or above makes at()
    // throw.
    s_featureMakers.at(static_cast<std::size_t>(slot)) = make;
}

std::unique_ptr<ObjectFeature> MakeFeature(FeatureType slot, ObjectFeature::Owner owner) {
    const FeatureMaker make = s_featureMakers.at(static_cast<std::size_t>(slot));
    return make ? make(std::move(owner)) : nullptr;
}

}  // namespace object
