#pragma once

#include <exception>
#include <string_view>

namespace engine {

class Object;

namespace detail {
void ReportFailure(const Object* who, std::string_view what, const std::exception& error);

template <class F>
bool Guard(const Object* who, std::string_view what, F& work) {
    try {
        work();
        return true;
    } catch (const std::exception& error) {
        ReportFailure(who, what, error);
        return false;
    }
}
}  // namespace detail

/// Runs a piece of work after which others must go on: an exception is logged and ends that piece only. True
/// when there was none.
template <class F>
bool Guard(std::string_view what, F&& work) {
    return detail::Guard(nullptr, what, work);
}
/// The same for something that an object does: `what` is the name of its hook.
template <class F>
bool Guard(const Object& who, std::string_view what, F&& work) {
    return detail::Guard(&who, what, work);
}

}  // namespace engine
