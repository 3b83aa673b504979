#pragma once

#include "engine/objects/Delegate.h"
#include "engine/objects/Kinds.h"
#include "script/binder/ScriptRef.h"

/// Lets bound functions and variables take delegates: scripts pass a function for them. Delegates made of
/// the same function are equal, so they can be removed again. What the function fails with is logged.
namespace script::detail {

/// False where the value is neither a function, nor none, nor a delegate of that kind.
bool ReadFunction(const ScriptKind& kind, lua_State* lua, int index, std::shared_ptr<LuaRef>& function,
                  const void*& delegate);

}  // namespace script::detail

template <class R, class... A>
struct engine::KindFor<engine::Delegate<R(A...)>> {
    using Function = engine::Delegate<R(A...)>;
    static bool Read(const script::ScriptKind& kind, lua_State* lua, int index, Slot& slot, Kept& kept) {
        std::shared_ptr<script::LuaRef> function;
        const void* delegate = nullptr;
        if (!script::detail::ReadFunction(kind, lua, index, function, delegate)) return false;
        Function& made = kept.Make<Function>();
        if (function) made = Function(std::move(function), &script::LuaRef::Notify<R, A...>);
        if (delegate) made = *static_cast<const Function*>(delegate);
        slot.p = &made;
        return true;
    }
    static constexpr script::ScriptKind kind{{.code = Kind::Code::Script,
                                              .size = sizeof(Function),
                                              .make = detail::MakeValue<Function>,
                                              .assign = detail::AssignValue<Function>,
                                              .share = detail::ShareValue<Function>},
                                             Read,
                                             nullptr,
                                             "function"};
};
