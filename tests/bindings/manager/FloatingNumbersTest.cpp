/*
 * Asks a script bridge again and again for its flow effect, and checks when it answers true and
 * how often scripts are called back. The fixture puts a Lua state into the static engine bridge
 * and counts callbacks in the Lua global told. The one test goes from no window manager, through a
 * window without its file, to a window that loads.
 */
#include <gmock/gmock.h>

#include "bindings/manager/ManagerBindings.h"
#include "script/binder/Binder.h"
#include "script/binder/LuaState.h"
#include "script/calls/LuaCallbackQueue.h"
#include "script/state/LuaEngineBridge.h"
#include "ui/templates/Windows.h"

namespace bindings {
namespace {

class FloatingNumbers : public ui::Windows {
protected:
    FloatingNumbers() {
        script::Binder binder;
        BindWorld(binder);
        script::LuaEngineBridge::Instance = std::make_shared<script::LuaEngineBridge>();
        script::LuaEngineBridge::Instance->SetLua(std::make_shared<script::LuaState>());
        script::LuaEngineBridge::Instance->lua()->AddClasses();
        // The metatable answers unknown names: one with Buffer in it becomes a table that is kept,
        // so values written there stay, and others become functions that add their count to told.
        Lua("told = 0 LuaCallBackMgr = setmetatable({}, {__index = function(self, key)"
            " if key:find('Buffer') then self[key] = {} return self[key] end"
            " return function(count) told = told + count end end})");
        // Empties the queue of whatever was left in it, then resets the counter, so that the test
        // starts from 0.
        script::LuaCallbackQueue::Flush();
        Lua("told = 0");
    }
    ~FloatingNumbers() override { script::LuaEngineBridge::Instance.reset(); }
    static std::string Lua(const std::string& code) {
        return script::LuaEngineBridge::Instance->lua()->DoString(code).AsText();
    }
    static std::string Told() {
        script::LuaCallbackQueue::Flush();
        return Lua("return tostring(told)");
    }
};

TEST_F(FloatingNumbers, AreReadyOnceAndFailuresAllowAnotherTry) {
    const char* ask = "return tostring(CCore.LostHpBridgeManager.SetFlowEffect(5))";
    // Takes the manager away for one call only. That failed call must not count as a request under
    // way, so the next one still answers true.
    ui::UIResManager* windows = std::exchange(ui::UIResManager::Instance, nullptr);
    Lua("CCore.LostHpBridgeManager.SetFlowEffect(5)");  // fails
    ui::UIResManager::Instance = windows;

    AddRow("pre_fightword", 900);  // without its file
    EXPECT_EQ(Lua(ask), "true");
    EXPECT_EQ(Lua(ask), "false");
    // The answer is false while a load is running; true again means that it failed and a new one
    // has begun.
    ASSERT_TRUE(FramesUntil([&] { return Run(), Lua(ask) == "true"; }));
    EXPECT_EQ(Told(), "0");
    ASSERT_TRUE(FramesUntil([&] { return Run(), Lua(ask) == "true"; }));

    AddWindow("pre_fightword", [](engine::Node&) {});
    manager->DestroyUIByName("pre_fightword", {}, true);
    ASSERT_TRUE(FramesUntil([&] { return Run(), Lua(ask), Told() == "1"; }));
    EXPECT_EQ(Lua(ask), "false");
    // Further frames show that the callback does not come a second time.
    Run(3);
    EXPECT_EQ(Told(), "1");
}

}  // namespace
}  // namespace bindings
