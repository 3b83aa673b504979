/*
 * Owns a Lua state, runs C++ code in it and keeps track of references to its values. Start makes
 * the state and puts the core into its registry, where FindCore gets it back, from a coroutine
 * too. A caller holds a StackGuard and calls Run, which goes through RunBody under lua_pcall, so
 * that a Lua error comes out as a C++ exception. The last guard to go ends the state if `ending`
 * was set meanwhile.
 */
#include "script/binder/LuaCore.h"

#include "engine/log/Error.h"
#include "engine/log/Log.h"

namespace script {

namespace {

// Start fills this place before its first luaL_ref, which then hands out 2 and up.
constexpr int kCorePlace = 1;  // in the registry, before all references

struct Request {
    LuaCore* core;
    LuaCore::Body body;
    void* data;
    std::exception_ptr thrown = nullptr;
};

// Keeps what was thrown in the request, for Run to throw again once lua_pcall is left.
int RunBody(lua_State* lua) {
    Request& request = *static_cast<Request*>(lua_touserdata(lua, 1));
    lua_settop(lua, 0);
    try {
        request.body(*request.core, lua, request.data);
    } catch (const std::exception&) {
        request.thrown = std::current_exception();
        lua_settop(lua, 0);
    }
    return lua_gettop(lua);
}

/// Pushes what an error says that isn't a text: its own words, or the plain fields of a table.
void DescribeError(lua_State* lua) {
    if (luaL_callmeta(lua, 1, "__tostring")) return;
    lua_pushstring(lua, luaL_typename(lua, 1));
    if (!lua_istable(lua, 1)) return;
    const int text = lua_gettop(lua);
    int count = 0;
    lua_pushnil(lua);
    while (lua_next(lua, 1)) {
        // Keys that are numbers are passed over: lua_tostring would change them in place and
        // confuse lua_next. {code = 5} gives "table code=5".
        if (lua_type(lua, -2) == LUA_TSTRING && lua_isstring(lua, -1) && ++count <= 8) {
            lua_pushfstring(lua, "%s %s=%s", lua_tostring(lua, text), lua_tostring(lua, -2), lua_tostring(lua, -1));
            lua_replace(lua, text);
        }
        lua_pop(lua, 1);
    }
}

int Explain(lua_State* lua) {
    if (!lua_isstring(lua, 1)) DescribeError(lua);
    const char* text = lua_tostring(lua, -1);
    // The handler runs before the stack unwinds, so the failing calls still show; level 1 leaves
    // out Explain itself.
    luaL_traceback(lua, lua, text ? text : "an error without a text", 1);
    return 1;
}

}  // namespace

Frame* Frame::current = new Frame;  // for good: a state may end after all statics

LuaCore& FindCore(lua_State* lua) {
    lua_rawgeti(lua, LUA_REGISTRYINDEX, kCorePlace);
    LuaCore* core = static_cast<LuaCore*>(lua_touserdata(lua, -1));
    lua_pop(lua, 1);
    // A coroutine never matches here, so CoreOf comes back to the registry for it.
    if (core->lua == lua) LuaCore::latest = core;
    return *core;
}

void LuaCore::Start() {
    lua = luaL_newstate();
    if (!lua) throw engine::Error("there is no memory for the scripts' state");
    lua_pushlightuserdata(lua, this);
    lua_rawseti(lua, LUA_REGISTRYINDEX, kCorePlace);
    auto keep = [this] { return luaL_ref(lua, LUA_REGISTRYINDEX); };
    lua_pushcfunction(lua, RunBody);
    runner = keep();
    lua_pushcfunction(lua, Explain);
    explain = keep();
}

void LuaCore::End() {
    latest = nullptr;
    // The member is null before the finalizers run, so a Release from one of them returns early.
    lua_close(std::exchange(lua, nullptr));
}

void LuaCore::Run(lua_State* on, int results, Body body, void* data) {
    if (!on) on = lua;
    Request request{this, body, data};
    lua_rawgeti(on, LUA_REGISTRYINDEX, explain);
    const int handler = lua_gettop(on);
    lua_rawgeti(on, LUA_REGISTRYINDEX, runner);
    lua_pushlightuserdata(on, &request);
    const bool failed = lua_pcall(on, 1, results, handler) != 0;
    // Asked first, because lua_pcall reports success after a caught exception.
    if (request.thrown) std::rethrow_exception(request.thrown);
    if (failed) {
        const char* message = lua_tostring(on, -1);
        throw ScriptError(message ? message : "the scripts' state has no memory left");
    }
}

std::shared_ptr<LuaRef> LuaCore::Refer(lua_State* from, int index) {
    ReleaseWaiting();
    const void* identity = lua_topointer(from, index);
    if (auto found = refs_.find(identity); found != refs_.end())
        if (std::shared_ptr<LuaRef> ref = found->second.lock()) return ref;
    lua_pushvalue(from, index);
    const int type = lua_type(from, index);
    auto made = std::make_shared<LuaRef>(shared_from_this(), luaL_ref(from, LUA_REGISTRYINDEX), identity, type);
    refs_[identity] = made;
    return made;
}

void LuaCore::Release(int ref, const void* identity) {
    if (!engine::Log::IsMainThread()) {
        std::lock_guard lock(mutex_);
        waiting_.emplace_back(ref, identity);
        return;
    }
    if (!lua) return;
    luaL_unref(lua, LUA_REGISTRYINDEX, ref);
    // If the value was referred to anew in the meantime, the entry belongs to the new reference
    // and stays.
    if (auto found = refs_.find(identity); found != refs_.end() && found->second.expired()) refs_.erase(found);
}

void LuaCore::ReleaseWaiting() {
    std::vector<std::pair<int, const void*>> waiting;
    {
        std::lock_guard lock(mutex_);
        waiting.swap(waiting_);
    }
    // Done without the lock, as Release may take it again.
    for (const auto& [ref, identity] : waiting) Release(ref, identity);
}

StackGuard::StackGuard(LuaCore& core, lua_State* lua)
    : core_(core.shared_from_this()), lua_(lua ? lua : core.lua), frame_(Frame::current) {
    // Thrown before the count goes up, since no destructor would bring it down again.
    if (!core.lua) throw engine::NullReferenceError("script state");
    top_ = lua_gettop(lua_);
    ++core.running;
}

StackGuard::~StackGuard() {
    lua_settop(lua_, top_);
    Frame::current = frame_;
    if (--core_->running == 0 && core_->ending) core_->End();
}

}  // namespace script
