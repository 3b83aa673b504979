// uses: script/binder script/state script/calls
#include <benchmark/benchmark.h>

#include "script/binder/LuaState.h"
#include "script/calls/LuaCallbackQueue.h"
#include "script/state/LuaEngineBridge.h"

namespace {

/// A frame in which 10,000 events of one kind wait for the scripts, which look each callback up and call it.
void HandOverCallbacks(benchmark::State& state) {
    using script::LuaEngineBridge;
    // The queue's functions take no state as an argument, so the shared bridge is given one before
    // the first callback is added.
    LuaEngineBridge::Instance = std::make_shared<LuaEngineBridge>();
    LuaEngineBridge::Instance->SetLua(std::make_shared<script::LuaState>());
    // Makes 30 tables, six for each of five kinds, and keeps three of them in locals. There are
    // 100 callbacks, each with its own i: for the id 5 and the values 205 and 1, the callback adds
    // 205 * 5 + 1 = 1026.
    LuaEngineBridge::Instance->lua()->DoString(R"(
        LuaCallBackMgr = {}
        for _, kind in pairs({'int', 'uint', 'string', 'float', 'bool'}) do
            for i = 0, 5 do LuaCallBackMgr['CallOnTouchDic_' .. kind .. 'Buffer' .. i] = {} end
        end
        local ids, first, second = LuaCallBackMgr.CallOnTouchDic_intBuffer0, LuaCallBackMgr.CallOnTouchDic_intBuffer1,
            LuaCallBackMgr.CallOnTouchDic_intBuffer2
        local sum, callbacks = 0, {}
        for i = 0, 99 do callbacks[i] = function(a, b) sum = sum + a * i + b end end
        function LuaCallBackMgr.CallVoidDelegateList(count)
            for i = 1, count do
                local callback = callbacks[ids[i]]
                if callback then callback(first[i], second[i]) end
            end
        end)");
    for (auto _ : state) {
        // The remainder stays within 0 to 99, the ids that the script has callbacks for.
        for (int i = 0; i < 10'000; ++i) script::LuaCallbackQueue::AddIntIntCallback(i % 100, i, 1);
        script::LuaCallbackQueue::Flush();
    }
    state.SetItemsProcessed(state.iterations() * 10'000);
    // Instance is static and would otherwise keep the Lua state alive after the benchmark.
    LuaEngineBridge::Instance.reset();
}
BENCHMARK(HandOverCallbacks)->Unit(benchmark::kMicrosecond);

}  // namespace
