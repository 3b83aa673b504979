/*
 * Passes questions about script classes and objects on to one Lua module. Each function fetches
 * that module through Module() and calls the script function of its own name there, so no handle
 * to it is kept between calls. Outside play, Module() runs the scripts' start first.
 */
#include "script/calls/LuaReflection.h"

#include "engine/host/Application.h"
#include "engine/log/Error.h"
#include "engine/objects/Kinds.h"
#include "script/binder/LuaState.h"
#include "script/calls/CsCallLuaMgr.h"
#include "script/state/LuaEngineBridge.h"

namespace script::LuaReflection {

namespace {

ScriptTable Module() {
    if (!engine::Application::IsPlaying()) {
        // A bridge left by an earlier call is used again, but the steps below run each time.
        if (!LuaEngineBridge::Instance) LuaEngineBridge::Instance = std::make_shared<LuaEngineBridge>();
        LuaEngineBridge::Instance->BeginAddSingleton();
        CsCallLuaMgr::InitLuaTable();
        CsCallLuaMgr::LuaGlobalinit();
        LuaEngineBridge::Instance->EndAddSingleton();
    }
    const LuaEngineBridge* bridge = LuaEngineBridge::Instance.get();
    if (!bridge || !bridge->lua()) throw engine::NullReferenceError("script state");
    return ScriptTable(bridge->lua()->Require("GameSystem.Util.LuaReflectionUtil"));
}

}  // namespace

ScriptTable CreateInstance(const std::string& typeName) {
    return Module().Call<ScriptTable>("CreateInstance", typeName);
}
ScriptTable GetType(const std::string& typeName) {
    return Module().Call<ScriptTable>("GetType", typeName);
}
std::string GetObjTypeName(const ScriptTable& object, bool flag) {
    return Module().Call<std::string>("GetObjTypeName", object, flag);
}
std::vector<std::string> GetTableKeys(const ScriptTable& table, bool first, bool second, bool third) {
    return Module().Call<std::vector<std::string>>("GetTableKeys", table, first, second, third);
}

std::optional<std::int64_t> ToLong(const ScriptTable& table) {
    const auto words = Module().Call<std::vector<std::uint32_t>>("ToLong", table);
    if (words.size() < 3 || words[0] == 0) return std::nullopt;
    // The script answers with a flag, the high word and the low word: {1, 1, 5} gives 4294967301.
    // Without widening before the shift, the high word would be lost.
    return static_cast<std::int64_t>(std::uint64_t{words[1]} << 32 | words[2]);
}

}  // namespace script::LuaReflection
