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

}  // namespace detail

/// The one object of the class. It has to be there.
template <class T>
T& TheOne() {
    return *T::Instance;
}

namespace detail {
template <class T, class Method>
constexpr auto OneOf(Method T::*) {
    return &TheOne<T>;
}
}  // namespace detail

/// A plain function that calls the method on the object that `find` gives:
///
///     c.fn("InitVideo", CallOn<&TheOne<MoviePlayHelper>, &MoviePlayHelper::InitVideo>);
template <auto find, auto method>
inline constexpr auto CallOn = &detail::Call<find, method>::Do;

/// The same for a method of a class with one object:
///
///     c.fn("IsResLoaded", OnShared<&UIResFacade::IsResLoaded>);
template <auto method>
inline constexpr auto OnShared = CallOn<detail::OneOf(method), method>;

}  // namespace bindings
