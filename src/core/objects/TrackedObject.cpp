#include "core/objects/TrackedObject.h"

#include "core/log/Errors.h"

namespace core {

ENGINE_DEFINE(TrackedObject, engine::Record, "Tessark.CommonSystem.Core.TrackedObject") {
    type.Member("hideFlags", &TrackedObject::hideFlags);
}

std::shared_ptr<TrackedObject> TrackedObject::NewInstance() const {
    throw AbstractMethodError();
}

void TrackedObject::CopyTo(TrackedObject* target, bool) const {
    if (!target) return;
    target->clone_ = true;
    target->SetName(name_);
}

std::shared_ptr<TrackedObject> TrackedObject::Clone(bool copyFlag) const {
    std::shared_ptr<TrackedObject> copy = NewInstance();
    CopyTo(copy.get(), copyFlag);
    return copy;
}

std::string TrackedObject::DumpAlive() {
    return "All alive tracker : \n";
}

}  // namespace core
