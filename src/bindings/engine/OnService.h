#pragma once

#include <utility>

#include "bindings/ui/Component.h"
#include "bridge/engine/ServiceOf.h"

namespace bindings {

namespace detail {

template <auto method>
struct ServiceCall;
template <class Service, class R, class... A, R (Service::*method)(A...)>
struct ServiceCall<method> {
    static R Do(A... arguments) { return (bridge::ServiceOf<Service>().*method)(std::forward<A>(arguments)...); }
};
template <class Service, class R, class... A, R (Service::*method)(A...) const>
struct ServiceCall<method> {
    static R Do(A... arguments) { return (bridge::ServiceOf<Service>().*method)(std::forward<A>(arguments)...); }
};

}  // namespace detail

/// A plain function that calls the method on the client's one such service, with vectors as loose numbers. Without the
/// service the call fails.
///
///     c.fn("SetStagePosition", OnService<&PhotoStageManager::SetStagePosition>);
template <auto method>
inline constexpr auto OnService = Loose<&detail::ServiceCall<method>::Do>;

}  // namespace bindings
