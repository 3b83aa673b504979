#pragma once

#include <functional>
#include <utility>

namespace bindings {

namespace detail {

template <auto find, auto method>
struct Call;
template <auto find, class T, class R, class... A, R (T::*method)(A...)>
struct Call<find, method> {
    static R Do(A... arguments) { return std::invoke(method, find(), std::forward<A>(arguments)...); }
};
template <auto find, class T, class R, class... A, R (T::*method)(A...) const>
struct Call<find, method> {
    static R Do(A... arguments) { return std::invoke(method, find(), std::forward<A>(arguments)...); }
};

template <class T, class Method>
constexpr auto InstOf(Method T::*) {
    return &T::Inst;
}

}  // namespace detail

/// A plain function that calls the method on the object that `find` gives:
///
///     c.fn("InitVideo", CallOn<&MoviePlayHelper::Instance, &MoviePlayHelper::InitVideo>);
template <auto find, auto method>
inline constexpr auto CallOn = &detail::Call<find, method>::Do;

/// The same for a class with one object, which its Inst gives:
///
///     c.fn("HideView", OnShared<&UIShowFacade::HideView>);
template <auto method>
inline constexpr auto OnShared = CallOn<detail::InstOf(method), method>;

}  // namespace bindings
