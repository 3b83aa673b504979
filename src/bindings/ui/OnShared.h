#pragma once

#include <utility>

namespace bindings {

namespace detail {

template <auto method>
struct SharedCall;
template <class T, class R, class... A, R (T::*method)(A...)>
struct SharedCall<method> {
    static R Do(A... arguments) { return (T::Inst().*method)(std::forward<A>(arguments)...); }
};
template <class T, class R, class... A, R (T::*method)(A...) const>
struct SharedCall<method> {
    static R Do(A... arguments) { return (T::Inst().*method)(std::forward<A>(arguments)...); }
};

}  // namespace detail

/// A plain function that calls the method on the one object that all scripts share:
///
///     c.fn("HideView", OnShared<&UIShowFacade::HideView>);
template <auto method>
inline constexpr auto OnShared = &detail::SharedCall<method>::Do;

}  // namespace bindings
