#pragma once

#include <cstddef>
#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/objects/Object.h"

namespace engine {

/// A function and what it is called on, as one value that can be compared and found again.
///
/// An engine object is held weakly: once it is gone, calls do nothing and return an empty result.
/// A shared record is held strongly, a service plainly. Two delegates are equal when target and
/// function are; a lambda is equal only to copies of the delegate that was made from it.
///
///     Delegate<void(int)> onClick(this, &ShopView::OnClick);
template <class Signature>
class Delegate;

template <class R, class... A>
class Delegate<R(A...)> {
public:
    Delegate() = default;
    Delegate(std::nullptr_t) {}

    template <class T, class C>
    requires std::is_base_of_v<C, T> Delegate(T* target, R (C::*method)(A...)) {
        SetMethod<T>(method);
        target_ = target;
        if constexpr (std::is_base_of_v<Object, T>) {
            object_ = target;
            isObject_ = true;
        }
    }
    template <class T, class C>
    requires std::is_base_of_v<C, T> Delegate(std::shared_ptr<T> target, R (C::*method)(A...)) {
        SetMethod<T>(method);
        target_ = target.get();
        owner_ = std::move(target);
    }
    template <class T, class C>
    requires std::is_base_of_v<C, T> Delegate(T* target, R (C::*method)(A...) const)
        : Delegate(target, reinterpret_cast<R (C::*)(A...)>(method)) {}

    /// A plain function, a lambda, or any other thing that can be called.
    template <class F>
    requires(std::is_invocable_r_v<R, F&, A...> && !std::is_same_v<std::remove_cvref_t<F>, Delegate>)
        Delegate(F&& function) {
        using Function = std::decay_t<F>;
        if constexpr (std::is_pointer_v<Function>) {
            const Function pointer = function;
            if (!pointer) return;
            std::memcpy(method_, &pointer, sizeof pointer);
            call_ = [](const Delegate& self, A... a) -> R {
                Function f;
                std::memcpy(&f, self.method_, sizeof f);
                return f(std::forward<A>(a)...);
            };
        } else {
            auto owned = std::make_shared<Function>(std::forward<F>(function));
            target_ = owned.get();
            owner_ = std::move(owned);
            call_ = [](const Delegate& self, A... a) -> R {
                return (*static_cast<Function*>(self.target_))(std::forward<A>(a)...);
            };
        }
    }

    /// True when there is something to call.
    explicit operator bool() const { return call_ && (!isObject_ || object_.Peek()); }

    R operator()(A... a) const {
        if (!*this) return R();
        Delegate keep(*this);  // the call may replace or remove the delegate that it came from
        return keep.call_(keep, std::forward<A>(a)...);
    }

    friend bool operator==(const Delegate& a, const Delegate& b) {
        return a.call_ == b.call_ && a.target_ == b.target_ && std::memcmp(a.method_, b.method_, sizeof a.method_) == 0;
    }

    /// For tables of delegates: std::unordered_map<Callback, V, Callback::Hash>.
    struct Hash {
        std::size_t operator()(const Delegate& delegate) const {
            std::size_t function;
            std::memcpy(&function, delegate.method_, sizeof function);
            return std::hash<const void*>()(delegate.target_) * 31 + function;
        }
    };

private:
    template <class T, class C>
    void SetMethod(R (C::*method)(A...)) {
        R (T::*own)(A...) = method;
        std::memcpy(method_, &own, sizeof own);
        call_ = [](const Delegate& self, A... a) -> R {
            R (T::*m)(A...);
            std::memcpy(&m, self.method_, sizeof m);
            return (static_cast<T*>(self.target_)->*m)(std::forward<A>(a)...);
        };
    }

    R (*call_)(const Delegate&, A...) = nullptr;
    void* target_ = nullptr;
    std::shared_ptr<void> owner_;
    AnyHandle object_;
    bool isObject_ = false;
    unsigned char method_[16] = {};
};

}  // namespace engine
