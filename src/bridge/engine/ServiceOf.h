#pragma once

#include <cstring>

#include "engine/log/Error.h"
#include "engine/objects/Type.h"

namespace bridge {

/// A service that has to be there: before the start and after the end the call fails, which is logged.
template <class Service>
Service& ServiceOf() {
    if (!Service::Instance) throw engine::NullReferenceError(std::strrchr(engine::TypeOf<Service>().name, '.') + 1);
    return *Service::Instance;
}

}  // namespace bridge
