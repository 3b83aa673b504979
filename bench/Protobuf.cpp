// uses: script/binder
#include <benchmark/benchmark.h>

#include "script/binder/LuaState.h"

namespace {

/// The same fifty things as protocol buffers and as JSON.
void Run(benchmark::State& state, const char* function) {
    // Each benchmark gets a state of its own, so garbage from one doesn't burden the next.
    script::LuaState lua;
    // The data and both encoded forms are made once, before the clock starts, and the four
    // functions keep them as upvalues. They are global so that they can be looked up by name from
    // outside. Thing 3, for example, has the slots 0, 3, 6, 9, the weight 4.5 and isn't bound.
    lua.DoString(R"lua(
        local pb, json = require "pb", require "cjson"
        pb.load [[
            syntax = "proto3";
            message Item {
                int32 id = 1; uint32 count = 2; string name = 3;
                repeated int32 slots = 4; float weight = 5; bool bound = 6;
            }
            message Hero { int32 id = 1; string name = 2; repeated Item items = 3; map<string, int32> skills = 4; }
        ]]
        local hero = { id = 77, name = "Wilhelmina", items = {}, skills = { strength = 5, luck = 7 } }
        for i = 1, 50 do
            hero.items[i] = { id = 1000 + i, count = i, name = "a thing called " .. i, slots = { 0, i, 2 * i, 3 * i },
                              weight = 1.5 * i, bound = i % 2 == 0 }
        end
        local bytes, text = pb.encode("Hero", hero), json.encode(hero)
        function EncodePb() pb.encode("Hero", hero) end
        function EncodeJson() json.encode(hero) end
        function DecodePb() pb.decode("Hero", bytes) end
        function DecodeJson() json.decode(text) end)lua");
    // Looked up once, so the loop times the call and not the search for the name.
    const auto run = lua.Globals().Get<script::ScriptFn>(function);
    for (auto _ : state) run.Call();
}
BENCHMARK_CAPTURE(Run, EncodePb, "EncodePb");
BENCHMARK_CAPTURE(Run, EncodeJson, "EncodeJson");
BENCHMARK_CAPTURE(Run, DecodePb, "DecodePb");
BENCHMARK_CAPTURE(Run, DecodeJson, "DecodeJson");

}  // namespace
