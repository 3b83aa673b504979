#pragma once

#include "bindings/ui/Component.h"
#include "bindings/ui/OnShared.h"
#include "bridge/engine/ServiceOf.h"

namespace bindings {

namespace detail {

template <class Service, class Method>
constexpr auto FindServiceOf(Method Service::*) {
    return &bridge::ServiceOf<Service>;
}

}  // namespace detail

/// A plain function that calls the method on the client's one such service, with vectors as loose numbers. Without the
/// service the call fails.
///
///     c.fn("SetStagePosition", OnService<&PhotoStageManager::SetStagePosition>);
template <auto method>
inline constexpr auto OnService = Loose<CallOn<detail::FindServiceOf(method), method>>;

}  // namespace bindings
