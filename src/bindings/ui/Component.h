#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

#include "engine/objects/Kinds.h"
#include "script/binder/Binder.h"
#include "ui/event/EventDelegate.h"
#include "ui/templates/PartRules.h"

namespace engine {
class Node;
}

/// What scripts do with the components of the interface: a line for each function.
///
/// Scripts name a component by two numbers, the find-id of a template's instance and the component's index in it.
/// Everything here makes a plain function that takes these two first, finds the component and reads, writes or
/// calls one of its members. A file for a widget's class then looks like this:
///
///     void BindSlider(script::Binder& binder) {
///         using ui::UISlider;
///         using Slider = Component<UISlider>;
///         auto c = binder.cls<Slider>("luaBridge.UIBridge.UISliderBridge");
///         c.ctor();
///         Slider::Field<&UISlider::value>(c, "GetValue", "SetValue");
///         c.fn("SetPosition", Slider::Set<&UISlider::position>);           // find-id, index, x, y, z
///         c.fn("OnPan", Slider::Call<&UISlider::OnPan>);
///         c.fn("Set", Slider::Call<&UISlider::Set>, true);                 // a default for the last argument
///         c.fn("SetIcon", Slider::Set<&UISlider::icon, kQuiet>);           // nothing happens where it is missing
///         c.fn("AddEventHandler", Slider::AddHandler<&UISlider::onChange>);
///         c.fn("GetWidth", [](int findId, int index) { return Slider::At(findId, index).Size().x; });
///     }
///
/// Values go out as they are. They come in so:
/// - vectors, quaternions and rectangles as loose numbers
/// - a colour as a list of at least four numbers; a shorter one is refused before the component is looked up
/// - all others as the binder takes them, enumerations as whole numbers
///
/// What isn't so is a function of its own, with At or Find for the component, and ui::FindPart for a node. Where
/// several bound classes work on one widget, a name tells them apart: `Component<ui::UIButton, struct PlainButton>`.
namespace bindings {

/// What happens where a component is missing or of another class. Normally the call fails, which is logged, and
/// scripts get nil. Where it is quiet, nothing happens, and scripts get 0, false, nil or "". An index under which
/// nothing or something else is bound is logged in any case.
enum Missing {
    kFails = 0,
    kQuietWithoutBinder = 1,     ///< only where the find-id names no instance with a binder
    kQuietWithoutComponent = 2,  ///< only where the instance is there
    kQuiet = 3,
};

/// The first numbers of a list. Throws where there are fewer, or no list.
template <class T>
T FromList(const std::vector<float>* list);

namespace detail {

engine::Object* FindComponent(int findId, int index, const engine::Type& type, Missing missing);
const float* Numbers(const std::vector<float>* list, std::size_t count);
/// Hands the event to the scripts' callback of that id.
void QueueEvent(int callback);

template <class... T>
struct Pack {
    static constexpr std::size_t count = sizeof...(T);
};

/// How a parameter comes from scripts: as `Types`, of which `Make` makes it.
template <class T>
struct Arrival {
    static constexpr bool isPlain = true;
    using Types = Pack<T>;
    static T&& Make(std::remove_reference_t<T>& value) { return static_cast<T&&>(value); }
};
template <class T, class... Numbers>
struct LooseArrival {
    static constexpr bool isPlain = false;
    using Types = Pack<Numbers...>;
    static T Make(Numbers... numbers) { return T{numbers...}; }
};
template <>
struct Arrival<engine::Vector2> : LooseArrival<engine::Vector2, float, float> {};
template <>
struct Arrival<engine::Vector3> : LooseArrival<engine::Vector3, float, float, float> {};
template <>
struct Arrival<engine::Vector4> : LooseArrival<engine::Vector4, float, float, float, float> {};
template <>
struct Arrival<engine::Quaternion> : LooseArrival<engine::Quaternion, float, float, float, float> {};
template <>
struct Arrival<engine::Rect> : LooseArrival<engine::Rect, float, float, float, float> {};
template <>
struct Arrival<engine::Color> {
    static constexpr bool isPlain = false;
    using Types = Pack<const std::vector<float>*>;
    static engine::Color Make(const std::vector<float>* list) { return FromList<engine::Color>(list); }
};
template <>
struct Arrival<std::string_view> {
    static constexpr bool isPlain = false;
    using Types = Pack<const std::string&>;
    static std::string_view Make(const std::string& text) { return text; }
};
template <class T>
struct Arrival<const T&> : Arrival<T> {};

template <class A, class B>
struct Joined;
template <class... A, class... B>
struct Joined<Pack<A...>, Pack<B...>> {
    using Types = Pack<A..., B...>;
};
template <class... T>
struct Flat {
    using Types = Pack<>;
};
template <class T, class... More>
struct Flat<T, More...> : Joined<typename Arrival<T>::Types, typename Flat<More...>::Types> {};

/// Where each parameter starts among all that scripts pass.
template <class... P>
constexpr auto Places() {
    std::array<std::size_t, sizeof...(P)> places{};
    std::size_t i = 0, next = 0;
    ((places[i++] = next, next += Arrival<P>::Types::count), ...);
    return places;
}

template <auto function, class Signature, class Raw>
struct Assembler;
template <auto function, class R, class... P, class... Raw>
struct Assembler<function, R(P...), Pack<Raw...>> {
    static R Do(Raw... raw) {
        std::tuple<Raw...> all(static_cast<Raw&&>(raw)...);
        return Call(all, std::index_sequence_for<P...>());
    }

private:
    static constexpr auto places = Places<P...>();
    template <std::size_t... i>
    static R Call(std::tuple<Raw...>& all, std::index_sequence<i...>) {
        return function(Take<P, places[i]>(all, std::make_index_sequence<Arrival<P>::Types::count>())...);
    }
    template <class Parameter, std::size_t place, std::size_t... i>
    static decltype(auto) Take(std::tuple<Raw...>& all, std::index_sequence<i...>) {
        return Arrival<Parameter>::Make(std::get<place + i>(all)...);
    }
};

template <auto function, class R, class... P>
constexpr auto Loosen(R (*)(P...)) {
    if constexpr ((Arrival<P>::isPlain && ...))
        return function;
    else
        return &Assembler<function, R(P...), typename Flat<P...>::Types>::Do;
}

/// How a result goes to scripts: an array as a list, all others as they are.
template <class T>
struct Departure {
    using Type = T;
};
template <class T, std::size_t count>
struct Departure<std::array<T, count>> {
    using Type = std::vector<T>;
};

/// What scripts do with a member of a component of class W.
template <class W, auto member, Missing missing>
struct Member;
template <class W, class T, class C, T C::*member, Missing missing>
requires(!std::is_function_v<T>) struct Member<W, member, missing> {
    static T Read(int findId, int index) {
        W* component = static_cast<W*>(FindComponent(findId, index, engine::TypeOf<W>(), missing));
        return component ? component->*member : T();
    }
    static void Use(int findId, int index, T value) {
        W* component = static_cast<W*>(FindComponent(findId, index, engine::TypeOf<W>(), missing));
        if (component) component->*member = static_cast<T&&>(value);
    }
};
template <class W, auto method, Missing missing, class R, class... P>
struct Method {
    using Result = typename Departure<std::remove_cvref_t<R>>::Type;
    static Result Use(int findId, int index, P... values) {
        W* component = static_cast<W*>(FindComponent(findId, index, engine::TypeOf<W>(), missing));
        if (!component) return Result();
        if constexpr (std::is_same_v<Result, std::remove_cvref_t<R>>) {
            return (component->*method)(static_cast<P&&>(values)...);
        } else {
            const auto& all = (component->*method)(static_cast<P&&>(values)...);
            return Result(all.begin(), all.end());
        }
    }
};
template <class W, class C, class R, class... P, R (C::*method)(P...), Missing missing>
struct Member<W, method, missing> : Method<W, method, missing, R, P...> {};
template <class W, class C, class R, class... P, R (C::*method)(P...) const, Missing missing>
struct Member<W, method, missing> : Method<W, method, missing, R, P...> {};

}  // namespace detail

template <class T>
T FromList(const std::vector<float>* list) {
    T value;
    std::memcpy(static_cast<void*>(&value), detail::Numbers(list, sizeof(T) / sizeof(float)), sizeof(T));
    return value;
}

/// A function of yours whose vectors and colours come from scripts as described above:
///
///     void Drag(int findId, int index, engine::Vector3 by);
///     c.fn("Drag", Loose<&Drag>);    // find-id, index, x, y, z
template <auto function>
inline constexpr auto Loose = detail::Loosen<function>(function);

/// Starts a tween on a node, or on the root for an index below 1: find-id, index, duration, from, to, delay. Where the
/// node is missing, nothing happens.
///
///     c.fn("Begin", Loose<&BeginTween<ui::TweenPosition>>);
template <class Tween>
void BeginTween(int findId, int index, float duration, decltype(Tween::from) from, decltype(Tween::to) to,
                float delay) {
    engine::Node* node = ui::FindPart(findId, index, ui::PartRules::kTween);
    if (!node) return;
    Tween* tween = Tween::Begin(*node, duration, to);
    tween->from = from;
    tween->to = to;
    tween->delay = delay;
}

/// The functions that scripts get for the components of class W. As a class of its own it has no state.
template <class W, class Name = void>
struct Component {
    /// Fails where it is missing or of another class.
    static W& At(int findId, int index) { return *Find(findId, index, kFails); }
    /// Null where `missing` keeps quiet about it.
    static W* Find(int findId, int index, Missing missing = kQuiet) {
        return static_cast<W*>(detail::FindComponent(findId, index, engine::TypeOf<W>(), missing));
    }

    /// A variable's value.
    template <auto member, Missing missing = kFails>
    static constexpr auto Get = &detail::Member<W, member, missing>::Read;
    /// A text's variable or getter. Scripts get nil where it is empty.
    template <auto member>
    static std::optional<std::string> GetText(int findId, int index) {
        std::string text = std::invoke(member, At(findId, index));
        if (text.empty()) return {};
        return text;
    }
    /// Writes a variable.
    template <auto member, Missing missing = kFails>
    static constexpr auto Set = Loose<&detail::Member<W, member, missing>::Use>;
    /// Both functions of a variable.
    template <auto member>
    static void Field(auto& boundClass, const char* getter, const char* setter) {
        boundClass.fn(getter, Get<member>).fn(setter, Set<member>);
    }
    /// Any method, those that read or write a value included.
    template <auto method, Missing missing = kFails>
    static constexpr auto Call = Loose<&detail::Member<W, method, missing>::Use>;

    /// The scripts' callback of an id for a list of event handlers: find-id, index, callback id. A list has one
    /// callback of each bound class: a second one is ignored until the first is removed.
    template <auto list>
    static void AddHandler(int findId, int index, int callback) {
        ui::EventDelegate::AddCallback(At(findId, index).*list, &Forward, callback);
    }
    template <auto list>
    static void RemoveHandler(int findId, int index, int /*callback*/) {
        DropHandler<list>(findId, index);
    }
    /// For those that aren't told the callback again.
    template <auto list>
    static void DropHandler(int findId, int index) {
        ui::EventDelegate::Remove(At(findId, index).*list, ui::EventCallback(&Forward));
    }

private:
    static void Forward(int callback) { detail::QueueEvent(callback); }
};

}  // namespace bindings
