// uses: script/binder engine/scene
//
// What the standing benchmark of the binder leaves out: zeros, floats, texts, methods, variables and objects, each
// beside a Lua C function with the same checks, and the bare loop that both contain.
#include <benchmark/benchmark.h>
#include <lua.hpp>

#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"
#include "script/binder/Binder.h"
#include "script/binder/LuaState.h"

namespace {

// Has one small member for each kind of call, so that the passage between Lua and C++ outweighs
// the work done.
struct Thing {
    float x = 1, y = 2, z = 3;
    int count = 7;
    std::string title = "a lighthouse";
    void Place(float a, float b, float c) { x = a, y = b, z = c; }
    float Height() const { return z; }
    int GetCount() const { return count; }
    void SetCount(int value) { count = value; }
    static float Depth() { return 8.5f; }
    static int Price(int item, int many) { return item * 3 + many; }
    static int Length(const std::string& text) { return static_cast<int>(text.size()); }
    static std::string Title() { return "a lighthouse"; }
    static bool IsOpen(int, bool open) { return open; }
};
// The one object of both sides: Find gives it to the bound class, and AddByHand puts a copy of the
// pointer into its userdata. Run must therefore fill it before either is used.
std::shared_ptr<Thing> s_thing;
std::shared_ptr<Thing> Find() {
    return s_thing;
}

// ---- By hand ----

void Count(lua_State* lua, int wanted) {
    // luaL_error leaves the calling function too, so what follows a Count can rely on the number
    // of arguments.
    if (lua_gettop(lua) != wanted) luaL_error(lua, "%d arguments are needed", wanted);
}
// luaL_checkudata accepts only a userdata whose metatable is the one registered as "Thing";
// AddByHand registers it. The reference is good as long as something still holds the object.
Thing& Self(lua_State* lua) {
    auto* box = static_cast<std::shared_ptr<Thing>*>(luaL_checkudata(lua, 1, "Thing"));
    if (!*box) luaL_error(lua, "it is gone");
    return **box;
}
int Int(lua_State* lua, int at) {
    // Lua's own check also takes a text that reads as a number, such as "7".
    return static_cast<int>(luaL_checkinteger(lua, at));
}
float Float(lua_State* lua, int at) {
    return static_cast<float>(luaL_checknumber(lua, at));
}

int HandDepth(lua_State* lua) {
    Count(lua, 0);
    lua_pushnumber(lua, Thing::Depth());
    return 1;
}
int HandPrice(lua_State* lua) {
    Count(lua, 2);
    lua_pushinteger(lua, Thing::Price(Int(lua, 1), Int(lua, 2)));
    return 1;
}
int HandLength(lua_State* lua) {
    Count(lua, 1);
    std::size_t length;
    // Checked before any C++ object exists here, as an error of Lua may jump past destructors.
    const char* text = luaL_checklstring(lua, 1, &length);
    int result;
    {
        // The function wants a std::string, so the text is copied, by its length, which keeps zero
        // bytes within it. The block ends the copy's life before Lua is used again.
        const std::string copy(text, length);
        result = Thing::Length(copy);
    }
    lua_pushinteger(lua, result);
    return 1;
}
int HandTitle(lua_State* lua) {
    Count(lua, 0);
    const std::string title = Thing::Title();  // an error for want of memory aside
    lua_pushlstring(lua, title.data(), title.size());
    return 1;
}
int HandIsOpen(lua_State* lua) {
    Count(lua, 2);
    // Needed because lua_toboolean takes any value: nil would count as false and the number 0 as
    // true.
    luaL_checktype(lua, 2, LUA_TBOOLEAN);
    lua_pushboolean(lua, Thing::IsOpen(Int(lua, 1), lua_toboolean(lua, 2)));
    return 1;
}
int HandPlace(lua_State* lua) {
    // The object itself is the first argument of o:Place(1, 2.5, 0), so three floats make four.
    Count(lua, 4);
    Self(lua).Place(Float(lua, 2), Float(lua, 3), Float(lua, 4));
    return 0;
}
int HandHeight(lua_State* lua) {
    Count(lua, 1);
    lua_pushnumber(lua, Self(lua).Height());
    return 1;
}
/// Properties: the key's name decides, looked up in a table of numbers as a careful hand would.
int HandIndex(lua_State* lua) {
    Thing& self = Self(lua);
    // lua_rawget replaces the key on top with what it finds, so it gets a copy, and the key stays
    // at index 2 for the second search.
    lua_pushvalue(lua, 2);
    lua_rawget(lua, lua_upvalueindex(1));
    // A name that isn't in the table gives nil, which reads as 0 and fits neither variable. So o.x
    // finds 2 and returns the float, while o.Place finds 0 and goes on to the methods.
    const auto which = lua_tointeger(lua, -1);
    // The comma pushes the value first and then returns 1, the number of results.
    if (which == 1) return lua_pushinteger(lua, self.count), 1;
    if (which == 2) return lua_pushnumber(lua, self.x), 1;
    lua_pushvalue(lua, 2);
    // A name that isn't here either gives nil to the script.
    lua_rawget(lua, lua_upvalueindex(2));  // the methods
    return 1;
}
int HandNewIndex(lua_State* lua) {
    Thing& self = Self(lua);
    lua_pushvalue(lua, 2);
    // Lua passes the object, the key and the new value as 1, 2 and 3. Only the table of names is
    // bound to this function, so assigning to a method's name ends in the error below.
    lua_rawget(lua, lua_upvalueindex(1));
    const auto which = lua_tointeger(lua, -1);
    if (which == 1)
        self.count = Int(lua, 3);
    else if (which == 2)
        self.x = Float(lua, 3);
    else
        return luaL_error(lua, "no such variable");
    return 0;
}
/// An object: the userdata that scripts have already, by its address.
int HandFind(lua_State* lua) {
    Count(lua, 0);
    const std::shared_ptr<Thing> found = Find();
    // The address is the key under which AddByHand stored the userdata, so the script gets that
    // same one back and none is made for the call. An unknown address would give nil.
    lua_pushlightuserdata(lua, found.get());
    lua_rawget(lua, lua_upvalueindex(1));
    return 1;
}

void AddByHand(lua_State* lua) {
    lua_register(lua, "HandDepth", HandDepth);
    lua_register(lua, "HandPrice", HandPrice);
    lua_register(lua, "HandLength", HandLength);
    lua_register(lua, "HandTitle", HandTitle);
    lua_register(lua, "HandIsOpen", HandIsOpen);
    luaL_newmetatable(lua, "Thing");
    // Counted from the bottom, so it still points at the metatable when more is pushed; the
    // negative indices below shift with each push.
    const int meta = lua_gettop(lua);
    lua_newtable(lua);  // names
    lua_pushinteger(lua, 1), lua_setfield(lua, -2, "count");
    lua_pushinteger(lua, 2), lua_setfield(lua, -2, "x");
    lua_newtable(lua);  // methods
    lua_pushcfunction(lua, HandPlace), lua_setfield(lua, -2, "Place");
    lua_pushcfunction(lua, HandHeight), lua_setfield(lua, -2, "Height");
    // The stack holds metatable, names, methods. The first copy takes the names; with that on top,
    // -2 means the methods, so the second copy takes those. They become upvalues 1 and 2 of
    // HandIndex, and the originals stay for the next line.
    lua_pushvalue(lua, -2), lua_pushvalue(lua, -2);
    lua_pushcclosure(lua, HandIndex, 2), lua_setfield(lua, meta, "__index");
    // Here -2 is the table of names again, the only upvalue that HandNewIndex needs.
    lua_pushvalue(lua, -2), lua_pushcclosure(lua, HandNewIndex, 1), lua_setfield(lua, meta, "__newindex");
    // Builds the pointer inside memory that Lua owns, as the very type that Self reads back from
    // it.
    new (lua_newuserdata(lua, sizeof(std::shared_ptr<Thing>))) std::shared_ptr<Thing>(s_thing);
    lua_pushvalue(lua, meta), lua_setmetatable(lua, -2);
    lua_pushvalue(lua, -1), lua_setglobal(lua, "hand");
    lua_newtable(lua);  // known objects
    // With the address pushed, -3 is the userdata below the new table; after its copy is pushed,
    // -3 is the table itself, which takes the pair.
    lua_pushlightuserdata(lua, s_thing.get()), lua_pushvalue(lua, -3), lua_rawset(lua, -3);
    lua_pushcclosure(lua, HandFind, 1), lua_setglobal(lua, "HandFind");
    lua_settop(lua, 0);
}

void Run(benchmark::State& state, const char* set, const char* body) {
    // Comes first, because AddByHand stores its address and the script below calls Find.
    s_thing = std::make_shared<Thing>();
    script::LuaState lua;
    script::Binder b;
    auto c = b.cls<Thing>("bench.Thing");
    c.fn("Price", &Thing::Price).fn("Length", &Thing::Length).fn("Title", &Thing::Title).fn("IsOpen", &Thing::IsOpen);
    c.fn("Depth", &Thing::Depth).fn("Place", &Thing::Place).fn("Height", &Thing::Height).fn("Find", &Find);
    c.var("x", &Thing::x).prop("count", &Thing::GetCount, &Thing::SetCount);
    lua.AddClasses();
    AddByHand(lua.Raw());
    // TwoInts becomes "local f, o = bench.Thing.Price, thing function Run() for i = 1, 1000 do
    // f(i, 2) end end". The global thing must be set ahead of that, since o is read from it at
    // once. Only the loop is timed, with f and o as locals.
    lua.DoString(std::string("thing = bench.Thing.Find() ") + set + " function Run() for i = 1, 1000 do " + body +
                 " end end");
    const auto run = lua.Globals().Get<script::ScriptFn>("Run");
    for (auto _ : state) run.Call<void>();
    state.SetItemsProcessed(state.iterations() * 1000);
}

// Makes a pair of benchmarks with the same loop body, differing only in what f and o are. Where
// the body uses just o, f is nil on both sides.
#define CALLS(name, bound, hand, body)                                           \
    BENCHMARK_CAPTURE(Run, name##_Bound, "local f, o = " bound ", thing", body); \
    BENCHMARK_CAPTURE(Run, name##_ByHand, "local f, o = " hand ", hand", body)

// The loop runs interpreted, as loops with calls into C do.
BENCHMARK_CAPTURE(Run, EmptyLoop, "jit.off() local f, o = bench.Thing.Price", "");
CALLS(Getter, "bench.Thing.Depth", "HandDepth", "local d = f()");
CALLS(TwoInts, "bench.Thing.Price", "HandPrice", "f(i, 2)");
// Differs from TwoInts by the constant 0 alone, so the two show what a zero changes.
CALLS(TwoIntsOneZero, "bench.Thing.Price", "HandPrice", "f(i, 0)");
CALLS(IntAndBool, "bench.Thing.IsOpen", "HandIsOpen", "f(i, true)");
CALLS(TextIn, "bench.Thing.Length", "HandLength", "f('sounds/steps/gravel_03.ogg')");
CALLS(TextOut, "bench.Thing.Title", "HandTitle", "f()");
CALLS(MethodThreeFloats, "nil", "nil", "o:Place(i, 2.5, 0)");
CALLS(MethodFloatOut, "nil", "nil", "local h = o:Height()");
CALLS(ReadField, "nil", "nil", "local h = o.x");
CALLS(ReadProperty, "nil", "nil", "local h = o.count");
CALLS(WriteField, "nil", "nil", "o.x = i");
CALLS(WriteProperty, "nil", "nil", "o.count = i");
CALLS(FindObject, "bench.Thing.Find", "HandFind", "local t = f()");

/// The same function found by its name, as reflection calls it.
void CallByName(benchmark::State& state) {
    script::Binder b;
    b.cls<Thing>("bench.Thing").fn("Price", &Thing::Price);
    // The search by name happens once, outside the timed loop.
    const engine::Method& price = *engine::Type::Find("bench.Thing")->FindMethod("Price");
    const engine::Value arguments[] = {7, 2};
    // Price is static, so there is no object to pass; the result is 7 * 3 + 2 = 23.
    for (auto _ : state) benchmark::DoNotOptimize(engine::Invoke(price, nullptr, arguments));
}
BENCHMARK(CallByName);

// ---- From C++ into a script ----

void CallScriptBound(benchmark::State& state) {
    script::LuaState lua;
    lua.DoString("function Add(a, b) return a + b end");
    const auto add = lua.Globals().Get<script::ScriptFn>("Add");
    for (auto _ : state) benchmark::DoNotOptimize(add.Call<int>(1, 2));
}
BENCHMARK(CallScriptBound);

// Handler for a failed call: it gets the error at index 1 and returns it with a traceback. Level 1
// leaves the handler itself out.
int Explain(lua_State* lua) {
    luaL_traceback(lua, lua, lua_tostring(lua, 1), 1);
    return 1;
}
void CallScriptByHand(benchmark::State& state) {
    script::LuaState owner;
    lua_State* lua = owner.Raw();
    owner.DoString("function Add(a, b) return a + b end");
    lua_getglobal(lua, "Add");
    // Takes the function off the stack and keeps it in the registry under a number, where the
    // collector leaves it alone and no name has to be looked up.
    const int add = luaL_ref(lua, LUA_REGISTRYINDEX);
    for (auto _ : state) {
        // The handler has to lie at index 1, as the last argument of lua_pcall says, so each round
        // must begin with an empty stack.
        lua_pushcfunction(lua, Explain);
        lua_rawgeti(lua, LUA_REGISTRYINDEX, add);
        lua_pushinteger(lua, 1);
        lua_pushinteger(lua, 2);
        // The top is the error's text if the call failed and the result if not; a failure ends the
        // program, so no wrong timing is reported.
        if (lua_pcall(lua, 2, 1, 1) != 0 || !lua_isnumber(lua, -1)) std::abort();
        benchmark::DoNotOptimize(static_cast<int>(lua_tointeger(lua, -1)));
        // Removes the handler and the result, which makes index 1 free for the next round.
        lua_settop(lua, 0);
    }
}
BENCHMARK(CallScriptByHand);

}  // namespace
