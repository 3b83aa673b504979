#include "bindings/script/ScriptBindings.h"
#include "engine/objects/Kinds.h"
#include "script/binder/Binder.h"
#include "script/binder/PinnedLuaTable.h"

namespace bindings {

namespace {

using A = script::LuaArrAccessAPI;
using Access = std::shared_ptr<script::LuaArrAccess>;

/// Scripts end the access with nil. A raw address could be anything.
void OnPin(const Access& access, void* table) {
    if (!access) throw engine::NullReferenceError("LuaArrAccess");
    if (table) throw engine::ArgumentError("PinFunction pins tables, not addresses");
    access->OnGC();
}
/// What is no table unpins, too.
void PinFunction(const engine::Value& table, const Access& access) {
    A::PinFunction(script::ScriptTable(table), access);
}

}  // namespace

void BindArrayAccess(script::Binder& binder) {
    auto c = binder.cls<script::LuaArrAccess>(script::kNilIsFalse);
    c.fn("OnPin", &OnPin);
    c.ctor();

    auto a = binder.cls<A>("stable.LuaArrAccessAPI", script::kNilIsFalse);
    a.fn("Init", &A::Init);
    a.fn("CreateLuaShareAccess", &A::CreateLuaShareAccess);
    a.fn("PinFunction", &PinFunction);
    a.ctor();
    a.var("IsLuajit", &A::IsLuajit);
}

}  // namespace bindings
