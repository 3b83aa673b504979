// uses: script/binder
#include "script/binder/Binder.h"

#include <benchmark/benchmark.h>
#include <lua.hpp>

#include "script/binder/LuaState.h"

namespace {

// So little work that the time measured is nearly all that of the call.
struct Shop {
    static int Price(int item, int count) { return item * 3 + count; }
};

// Checks the number of arguments and then each one's type, to be a fair match for a bound
// function. luaL_error doesn't return; the return before it only satisfies the compiler.
int PriceByHand(lua_State* lua) {
    if (lua_gettop(lua) != 2) return luaL_error(lua, "two arguments are needed");
    const int item = static_cast<int>(luaL_checkinteger(lua, 1)), count = static_cast<int>(luaL_checkinteger(lua, 2));
    lua_pushinteger(lua, Shop::Price(item, count));
    return 1;
}

/// A thousand calls in a loop; `which` names the function.
void CallFromScript(benchmark::State& state, const char* which) {
    script::LuaState lua;
    script::Binder b;
    b.cls<Shop>("bench.Shop").fn("Price", &Shop::Price);
    // The class is described before this, and the script that names it runs after, because "local
    // f =" looks the function up as soon as the text is run.
    lua.AddClasses();
    lua_register(lua.Raw(), "PriceByHand", PriceByHand);
    // The function sits in a local, so the search for its name isn't timed. The sum uses each
    // result: 3 * 500500 + 2000 = 1503500.
    lua.DoString(std::string("local f = ") + which +
                 " function Run() local sum = 0 for i = 1, 1000 do sum = sum + f(i, 2) end return sum end");
    const auto run = lua.Globals().Get<script::ScriptFn>("Run");
    for (auto _ : state) benchmark::DoNotOptimize(run.Call<double>());
    state.SetItemsProcessed(state.iterations() * 1000);
}
BENCHMARK_CAPTURE(CallFromScript, Bound, "bench.Shop.Price");
BENCHMARK_CAPTURE(CallFromScript, ByHand, "PriceByHand");

void CallScript(benchmark::State& state) {
    script::LuaState lua;
    lua.DoString("function Add(a, b) return a + b end");
    // Looked up once, so the rounds time the call alone.
    const auto add = lua.Globals().Get<script::ScriptFn>("Add");
    for (auto _ : state) benchmark::DoNotOptimize(add.Call<int>(1, 2));
}
BENCHMARK(CallScript);

void WriteList(benchmark::State& state) {
    script::LuaState lua;
    const script::ScriptTable list(lua.DoString("return {}"));
    const std::vector<int> numbers(100'000, 7);
    // One table serves all rounds, so its growth to 100,000 elements isn't paid anew in each.
    for (auto _ : state) list.Write(1, numbers);
    state.SetItemsProcessed(state.iterations() * numbers.size());
}
BENCHMARK(WriteList)->Unit(benchmark::kMicrosecond);

}  // namespace
