#pragma once

#include <cstdint>
#include <memory>
#include <utility>

#include "bindings/ui/Component.h"
#include "engine/log/Error.h"
#include "object/display/DisplayObject.h"

/// What scripts do with figures, which they know by their handles:
///
///     c.fn("IsShow", IfThere<&DisplayObject::IsShow>);                         // false where there is none
///     c.fn("GetAnimationRate", IfThere<&DisplayObject::GetAnimationRate, 1>);  // 1 where there is none
///     c.fn("SetMoveSpeed", Must<&DisplayObject::SetMoveSpeed>);                // fails there, which is logged
///     c.fn("Salute", IfThere<&Salute>);                                        // void Salute(DisplayObject&, int)
///
/// Vectors come as loose numbers.
namespace bindings {

/// None for a handle that names none.
std::shared_ptr<object::DisplayObject> FindFigure(std::uint32_t handle);
/// The same for the time of a call: the registry keeps figures that are deleted until the frame's end.
object::DisplayObject* PeekFigure(std::uint32_t handle);

namespace detail {

template <auto action, int otherwise, bool must, class R, class... A>
struct FigureCall {
    using Result = std::remove_cvref_t<R>;
    static Result Do(std::uint32_t handle, A... arguments) {
        object::DisplayObject* object = PeekFigure(handle);
        if (must && !object) throw engine::NullReferenceError("DisplayObject");
        if (object) return std::invoke(action, *object, std::forward<A>(arguments)...);
        if constexpr (std::is_arithmetic_v<Result>)
            return static_cast<Result>(otherwise);
        else
            return Result();
    }
};

template <auto action, int otherwise, bool must>
struct Figure;
template <class R, class... A, R (object::DisplayObject::*action)(A...), int otherwise, bool must>
struct Figure<action, otherwise, must> : FigureCall<action, otherwise, must, R, A...> {};
template <class R, class... A, R (object::DisplayObject::*action)(A...) const, int otherwise, bool must>
struct Figure<action, otherwise, must> : FigureCall<action, otherwise, must, R, A...> {};
template <class R, class... A, R (*action)(object::DisplayObject&, A...), int otherwise, bool must>
struct Figure<action, otherwise, must> : FigureCall<action, otherwise, must, R, A...> {};

}  // namespace detail

template <auto action, int otherwise = 0>
inline constexpr auto IfThere = Loose<&detail::Figure<action, otherwise, false>::Do>;
template <auto action>
inline constexpr auto Must = Loose<&detail::Figure<action, 0, true>::Do>;

}  // namespace bindings
