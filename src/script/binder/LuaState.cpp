/*
 * Sets up a LuaJIT state held by a LuaCore, runs scripts in it and gives their first results back
 * as engine values. Script files come from the ScriptSource: Find leaves one in `core.script`,
 * then Compile turns it into a Lua function and empties that place again. Chunks run inside
 * `core_->Run`, whose bodies are plain functions without captures, so their data travels through a
 * `void*`. Where Lua itself asks for a file, exceptions are caught and their message goes through
 * `core.text` into a Lua result or error.
 */
#include "script/binder/LuaState.h"

#include <algorithm>

#include "engine/files/Module.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/strings/Utf8.h"
#include "script/binder/Binder.h"
#include "script/binder/LuaConst.h"
#include "script/binder/LuaCore.h"
#include "script/binder/ProtobufModule.h"

extern "C" {
int luaopen_cjson(lua_State*);
int luaopen_cjson_safe(lua_State*);
int luaopen_lpeg(lua_State*);
int luaopen_socket_core(lua_State*);
int luaopen_mime_core(lua_State*);
}

namespace script {

// One shared object, made at the first call and kept until the program ends. Callers get a
// reference and own nothing.
ScriptSource& ScriptSource::Nobody() {
    static NoScripts none;
    return none;
}

using engine::Value;

namespace {

/// Puts the script into the core, where it outlives whatever Lua does. False where there is none.
bool Find(LuaCore& core, const std::string& name) {
    core.script = core::Ask<ScriptSource>().ReadScript(name);
    if (!core.script) return false;
    std::string& path = core.script->path;
    path = "@" + (path.empty() ? name : path);  // how Lua knows a file's name
    return true;
}

/// The same for a call from Lua, which gets no exceptions. What went wrong is the core's text.
bool FindQuietly(LuaCore& core, const char* name, bool isModule) {
    try {
        std::string file = name;
        // Only module names are changed: `ui.main` becomes `ui/main`, while `loadfile` and
        // `dofile` keep the dots of a name such as `main.lua`.
        if (isModule) std::ranges::replace(file, '.', '/');
        if (Find(core, file)) return true;
        core.text = core::Ask<ScriptSource>().ExplainMissing(file);
        // The line break and tab fit the way `require` strings its loaders' answers together into
        // one message.
        if (core.text.empty()) core.text = "\n\tno script '" + file + "'";
    } catch (const std::exception& error) {
        core.text = std::string("\n\t") + error.what();
    }
    return false;
}

/// Pushes the core's script as a function. Raises a Lua error where it isn't one.
void Compile(LuaCore& core, lua_State* lua) {
    const ScriptFile& script = *core.script;
    const bool failed = luaL_loadbuffer(lua, script.bytes.data(), script.bytes.size(), script.path.c_str()) != 0;
    // lua_error doesn't return, so the script is let go first. By then Lua has its own compiled
    // function or message on the stack, and `script` must not be used any more.
    core.script.reset();
    if (failed) lua_error(lua);
}

// A loader in the sense of `package.loaders`: it returns a function where the module was found, or
// a string saying why not, which `require` adds to its message. A script that doesn't compile
// raises an error instead, so `require` stops there.
int LoadModule(lua_State* lua) {
    LuaCore& core = CoreOf(lua);
    if (FindQuietly(core, luaL_checkstring(lua, 1), true))
        Compile(core, lua);
    else
        lua_pushlstring(lua, core.text.data(), core.text.size());
    return 1;
}

// Unlike Lua's own `loadfile`, this raises an error for a missing or broken file and doesn't
// return nil and a message.
int LoadFile(lua_State* lua) {
    LuaCore& core = CoreOf(lua);
    const char* name = luaL_checkstring(lua, 1);
    if (!FindQuietly(core, name, false)) return luaL_error(lua, "cannot open %s:%s", name, core.text.c_str());
    Compile(core, lua);
    return 1;
}

// LoadFile leaves the function on top, and the call replaces it with all its results. With the
// name alone at place 1, three results make a top of 4, and 4 - 1 = 3 are returned.
int DoFileInLua(lua_State* lua) {
    LoadFile(lua);
    lua_call(lua, 0, LUA_MULTRET);
    return lua_gettop(lua) - 1;
}

/// A fence against slips, not a cage: no script runs other programs or reaches any memory by accident. Signatures keep
/// strangers' scripts out.
void CloseSystem(lua_State* lua) {
    // The libraries must be open already, since setting a field of a missing global table would
    // raise an error.
    constexpr const char* kClosed[][2] = {{"os", "execute"}, {"io", "popen"}, {"package", "loadlib"}};
    for (const auto& [library, function] : kClosed) {
        lua_getglobal(lua, library);
        lua_pushnil(lua);
        lua_setfield(lua, -2, function);
        lua_pop(lua, 1);
    }
    // A number such as 1LL would open the library later, and leave it where `require` finds it. Such numbers go on
    // using the environments of these two functions.
    lua_pushcfunction(lua, luaopen_ffi);
    lua_call(lua, 0, 1);
    for (const char* function : {"gc", "metatype"}) {
        lua_getfield(lua, -1, function);
        lua_getfenv(lua, -1);
        // luaL_ref takes the environment off the stack and keeps it from the collector. Its number
        // isn't stored, so the reference lasts as long as the state.
        luaL_ref(lua, LUA_REGISTRYINDEX);
        lua_pop(lua, 1);
    }
    lua_pop(lua, 1);
    // Both tables matter: `require` returns at once what is in _LOADED, and opens what it finds in
    // _PRELOAD.
    for (const char* table : {"_LOADED", "_PRELOAD"}) {
        lua_getfield(lua, LUA_REGISTRYINDEX, table);
        for (const char* library : {"ffi", "string.buffer"}) {  // buffers hand out pointers
            lua_pushnil(lua);
            lua_setfield(lua, -2, library);
        }
        lua_pop(lua, 1);
    }
}

/// What the first `require "pb"` calls: most starts do without the library.
int OpenProtobufModule(lua_State* lua) {
    static constexpr ProtobufNeeds kNeeds{PushLong, ToLong, engine::IsUtf8};
    LuaCore& core = CoreOf(lua);
    OpenProtobufFunction* open = nullptr;
    // The message is copied out and raised only after the handler has ended, so lua_error never
    // leaves from inside a catch block.
    try {
        open = engine::Module::Find<OpenProtobufFunction>("protobuf", "OpenProtobuf");
    } catch (const std::exception& error) {
        core.text = error.what();
    }
    return open ? open(lua, kNeeds) : luaL_error(lua, "%s", core.text.c_str());
}

void OpenLibraries(LuaCore& core, lua_State* lua, void*) {
    luaL_openlibs(lua);
    CloseSystem(lua);
    lua_getfield(lua, LUA_REGISTRYINDEX, "_LOADED");
    // Expects the _LOADED table on top of the stack. The library's result lands above it, which
    // makes the table place -2, and `require` then finds the library without asking a loader.
    auto open = [lua](const char* name, lua_CFunction library) {
        lua_pushcfunction(lua, library);
        lua_call(lua, 0, 1);
        lua_setfield(lua, -2, name);
    };
    open("cjson", luaopen_cjson);
    open("cjson.safe", luaopen_cjson_safe);
    open("lpeg", luaopen_lpeg);
    if (LuaConst::openSocketLibs) {
        open("socket.core", luaopen_socket_core);
        open("mime.core", luaopen_mime_core);
    }

    lua_getglobal(lua, "package");
    lua_getfield(lua, -1, "preload");
    lua_pushcfunction(lua, OpenProtobufModule);
    lua_setfield(lua, -2, "pb");
    lua_pop(lua, 1);
    lua_getfield(lua, -1, "loaders");
    // Lua's usual four loaders look in `package.preload`, for Lua files, and twice for native
    // libraries. Places 4 and 3 are emptied and place 2 becomes LoadModule, so `require` no longer
    // searches the disk. Place 1 stays, as `pb` depends on it.
    for (int i = static_cast<int>(lua_objlen(lua, -1)); i > 2; --i) {
        lua_pushnil(lua);
        lua_rawseti(lua, -2, i);
    }
    lua_pushcfunction(lua, LoadModule);
    lua_rawseti(lua, -2, 2);
    lua_register(lua, "loadfile", LoadFile);
    lua_register(lua, "dofile", DoFileInLua);

    static constexpr const char* kLetters[] = {"x", "y", "z", "w", "r", "g", "b", "a", "x", "y", "width", "height"};
    // Three rows of four names, kept as registry references so that reading a vector needs no new
    // strings. For i = 6 the name is "b", and it goes to row 6 / 4 = 1, column 6 % 4 = 2.
    for (int i = 0; i < 12; ++i) {
        lua_pushstring(lua, kLetters[i]);
        core.letters[i / 4][i % 4] = luaL_ref(lua, LUA_REGISTRYINDEX);
    }
    // The first table becomes `core.boxes`, the second its metatable. Mode "v" makes the values
    // weak, so an entry here doesn't keep its value from being collected.
    lua_newtable(lua);
    lua_newtable(lua);
    lua_pushliteral(lua, "v");
    lua_setfield(lua, -2, "__mode");
    lua_setmetatable(lua, -2);
    core.boxes = luaL_ref(lua, LUA_REGISTRYINDEX);
    AddValueMetatables(core, lua);
    lua_settop(lua, 0);
}

struct Chunk {
    std::string_view text;
    const char* name;
};

// Runs a body that must leave exactly one value; `lua_call` with one result makes that nil where a
// script returns nothing. Read puts a Value into `kept` and its address into `slot`, so it is
// copied out before `kept` ends. The index is the real top and not -1, because reading pushes
// further values.
Value RunForValue(LuaCore& core, LuaCore::Body body, void* data) {
    StackGuard guard(core);
    core.Run(nullptr, 1, body, data);
    engine::Slot slot;
    engine::Kept kept;
    Read(core.lua, lua_gettop(core.lua), engine::kAnyKind, slot, kept);
    return *static_cast<Value*>(slot.p);
}

}  // namespace

LuaState::LuaState() : core_(std::make_shared<LuaCore>()) {
    core_->Start();
    StackGuard guard(*core_);
    core_->Run(nullptr, 0, OpenLibraries, nullptr);
}

// Closing Lua beneath a call that is still running would take away the stack it stands on, so in
// that case only the flag is set.
LuaState::~LuaState() {
    core_->ending = true;
    if (!core_->running) core_->End();
}

void LuaState::AddClasses() {
    StackGuard guard(*core_);
    core_->Run(
        nullptr, 0,
        [](LuaCore&, lua_State* lua, void*) {
            const std::vector<engine::Type*>& types = engine::Type::All();
            // The size is asked for in each round and the place is an index, because iterators
            // would not survive the vector's growth.
            for (std::size_t i = 0; i < types.size(); ++i)  // making one may add others
                if (types[i]->scriptFlags & detail::kBound) ClassFor(lua, *types[i]);
        },
        nullptr);
}

Value LuaState::DoString(std::string_view chunk, const std::string& name) {
    // Borrows both the text and the name, which is enough because Run returns before DoString
    // does. A name without "@" shows up in Lua's messages as [string "chunk"].
    Chunk data{chunk, name.c_str()};
    return RunForValue(
        *core_,
        [](LuaCore&, lua_State* lua, void* data) {
            const Chunk& chunk = *static_cast<Chunk*>(data);
            if (luaL_loadbuffer(lua, chunk.text.data(), chunk.text.size(), chunk.name) != 0) lua_error(lua);
            lua_call(lua, 0, 1);
        },
        &data);
}

Value LuaState::DoFile(const std::string& name) {
    // The search happens before any Lua code runs, so exceptions from the source reach the caller
    // directly. The name is used as it is, without the change of dots that Require's names get.
    if (!Find(*core_, name))
        throw engine::FileError("there is no script " + name + core::Ask<ScriptSource>().ExplainMissing(name));
    return RunForValue(
        *core_,
        [](LuaCore& core, lua_State* lua, void*) {
            Compile(core, lua);
            lua_call(lua, 0, 1);
        },
        nullptr);
}

Value LuaState::Require(const std::string& module) {
    return RunForValue(
        *core_,
        [](LuaCore&, lua_State* lua, void* name) {
            // Looks up the global anew each time, so a script that replaces `require` changes this
            // call too.
            lua_getglobal(lua, "require");
            lua_pushstring(lua, static_cast<const char*>(name));
            lua_call(lua, 1, 1);
        },
        const_cast<char*>(module.c_str()));
}

ScriptTable LuaState::Globals() const {
    StackGuard guard(*core_);
    return ScriptTable(core_->Refer(core_->lua, LUA_GLOBALSINDEX));
}

ScriptTable LuaState::GetTable(const char* name) const {
    ScriptTable found(Globals().Get<Value>(name));
    if (!found) engine::Log::Error(std::string("the scripts have no table ") + name);
    return found;
}

void LuaState::Step() {
    core_->ReleaseWaiting();
    {
        StackGuard guard(*core_);
        core_->Run(
            nullptr, 0, [](LuaCore&, lua_State* lua, void*) { lua_gc(lua, LUA_GCSTEP, 0); }, nullptr);
    }
    // Outside of any call the stack should be empty; inside one, its values belong to that call
    // and are left alone. Clearing it means that three forgotten values are logged once and not
    // again in every frame.
    const int left = lua_gettop(core_->lua);
    if (core_->running || !left) return;
    engine::Log::Error("the scripts' stack holds " + std::to_string(left) + " values too many");
    lua_settop(core_->lua, 0);
}

lua_State* LuaState::Raw() const {
    return core_->lua;
}

}  // namespace script
