#pragma once

#include <memory>
#include <type_traits>

namespace core {

/// The `Instance` of a class whose one object is there whenever somebody asks:
///
///     static constexpr core::OnDemand<CallTimer> Instance{};           // made by the first who asks, for good
///     static constexpr core::OnDemand<HttpUtils, &Find> Instance{};    // `Find` makes it, finds it or throws
///
///     CallTimer::Instance->RemoveTimer(key);
template <class T, auto find = nullptr>
struct OnDemand {
    T& operator*() const {
        if constexpr (std::is_null_pointer_v<decltype(find)>)
            return Make();
        else
            return find();
    }
    T* operator->() const { return std::addressof(**this); }

private:
    /// Statics may end before what the object holds, so it stays.
    static T& Make() {
        if constexpr (requires(T & object) { object.shared_from_this(); }) {
            static const auto& one = *new auto(std::make_shared<T>());
            return *one;
        } else {
            static T& one = *new T;
            return one;
        }
    }
};

}  // namespace core
