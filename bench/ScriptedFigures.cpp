// uses: bindings/manager object/registry render/scenery resource/registry resource/template script/state
//
// 1,000 figures that scripts move, beside the same loop in C++ and 1,000 bound calls that do nothing.
#include <benchmark/benchmark.h>

#include "World.h"
#include "bindings/manager/ManagerBindings.h"
#include "engine/graphics/Primitives.h"
#include "resource/template/TemplateWriter.h"
#include "script/binder/Binder.h"
#include "script/binder/LuaState.h"

namespace {

// Moves a thousand display objects once for each iteration, from Lua or from C++, and also times
// bound calls with an empty body. World makes the figures and the script functions before any
// clock runs. Figures are addressed by handle, and the loops in both languages expect the handles
// 1 to 1000.
constexpr int kModel = 401, kFigures = 1000;

struct Nothing {};

class World : public bench::World {
public:
    World() {
        resource::TemplateWriter writer;
        writer.AddRenderer(writer.AddNode({.name = "figure"}), {.primitive = engine::Primitive::Cube});
        // The model is stored under the number that the row below names, so a request for display
        // 1 leads through the row to this cube.
        Add(kModel, resource::ResType::eModel, 0, writer.Write());
        auto row = std::make_shared<object::ModelResInfo>();
        row->displayId = 1;
        row->modelResId = kModel;
        object::TableOf<object::DisplayConfigTable>()->AddInfo(row);
        object::DisplayRequest request;
        request.m_nDisplayId = 1;
        for (int i = 0; i < kFigures; ++i) objects.CreateDisplayObject(request);
        while (!objects.GetDisplayObject(kFigures)->IsInited()) Frame();

        // The classes must be bound and added before the script runs, since it fetches both
        // functions into locals as it loads. The locals also spare the loops a table look-up for
        // each call.
        script::Binder binder;
        bindings::BindDisplay(binder);
        // Takes the same arguments as the moving call, so it shows the cost of the crossing alone.
        binder.cls<Nothing>("Nothing").fn(
            "Do", +[](std::uint32_t, float, float, float) {});
        state.AddClasses();
        state.DoString(R"(
            local nothing, move = Nothing.Do, luaBridge.manager.DisplayBridgeManager.SetPosXYZ
            function CallNothing(x) for handle = 1, 1000 do nothing(handle, x, 2, 3) end end
            function MoveAll(x) for handle = 1, 1000 do move(handle, x, 2, 3) end end)");
    }

    script::LuaState state;
};

// Each iteration enters Lua once, and the thousand calls back into C++ happen inside that
// function. The value grows each time, so every move has a new target.
void InLua(benchmark::State& state, const char* function) {
    World world;
    const auto call = world.state.Globals().Get<script::ScriptFn>(function);
    double x = 0;
    for (auto _ : state) call.Call<void>(x += 0.5);
}
void EmptyCalls(benchmark::State& state) {
    InLua(state, "CallNothing");
}
void MovedFromLua(benchmark::State& state) {
    InLua(state, "MoveAll");
}
void MovedFromCpp(benchmark::State& state) {
    World world;
    float x = 0;
    for (auto _ : state) {
        x += 0.5f;
        for (std::uint32_t handle = 1; handle <= kFigures; ++handle)
            object::DisplayObjectManager::Instance->GetDisplayObject(handle)->SetPosXYZ({x, 2, 3});
    }
}
BENCHMARK(EmptyCalls)->Unit(benchmark::kMicrosecond);
BENCHMARK(MovedFromCpp)->Unit(benchmark::kMicrosecond);
BENCHMARK(MovedFromLua)->Unit(benchmark::kMicrosecond);

}  // namespace
