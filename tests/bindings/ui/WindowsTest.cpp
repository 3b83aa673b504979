/*
 * Lets scripts load, open, change and close windows built by Screens, and checks both the windows
 * and the answers to the scripts. The fixture binds the facades and bridges, creates the Lua
 * state, replaces LuaCallBackMgr with a recorder and provides the template shop. Loading takes
 * frames, and its answers wait in LuaCallbackQueue until Told flushes it. The tests also cover
 * addresses that lead nowhere and a facade instance taken away by a script.
 */
#include <gmock/gmock.h>

#include "bindings/ui/UIBindings.h"
#include "script/binder/Binder.h"
#include "script/binder/LuaState.h"
#include "script/calls/LuaCallbackQueue.h"
#include "script/state/LuaEngineBridge.h"
#include "ui/joystick/Joystick.h"
#include "ui/scripting/Types.h"
#include "ui/show/Screens.h"

namespace bindings {
namespace {

using engine::Node;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

/// Scripts that open windows and work in them.
class WindowsTest : public ui::Screens {
protected:
    WindowsTest() {
        ui::RegisterScriptingTypes();
        script::Binder binder;
        for (auto bind : {BindResFacade, BindShowFacade, BindUIUtil, BindPrefabBinder, BindComponents, BindGameObjects,
                          BindTransforms, BindJoystick})
            bind(binder);
        script::LuaEngineBridge::Instance = std::make_shared<script::LuaEngineBridge>();
        script::LuaEngineBridge::Instance->SetLua(std::make_shared<script::LuaState>());
        script::LuaEngineBridge::Instance->lua()->AddClasses();
        // Callbacks other than CallLoadCompleteDic are accepted and ignored. That one gets a count
        // and finds its data in the buffers: callback ids in int0, lengths in int1 and the values,
        // laid end to end, in int2. Ids 11 and 12, lengths 2 and 2 and values 1, -1, 1, 2 are
        // noted as 11:1,-1 and 12:1,2. The buffers are stored as fields, which Lua finds before
        // asking __index.
        Run(R"(
            Res, Show = luaBridge.load.UIResFacade, luaBridge.load.UIShowFacade
            Bridge, Util = luaBridge.UIBridge, luaBridge.utils.UIUtilBridge
            told, tables = {}, {}
            LuaCallBackMgr = setmetatable({}, {__index = function(_, name)
                return function(count)
                    if name ~= 'CallLoadCompleteDic' then return end
                    local ids, lengths, values = tables.int0, tables.int1, tables.int2
                    local place = 0
                    for i = 1, count do
                        told[#told + 1] = ids[i] .. ':' .. table.concat(values, ',', place + 1, place + lengths[i])
                        place = place + lengths[i]
                    end
                end
            end})
            for _, kind in ipairs({'int', 'uint', 'string', 'float', 'bool'}) do
                for i = 0, 5 do
                    tables[kind .. i] = {}
                    rawset(LuaCallBackMgr, 'CallOnTouchDic_' .. kind .. 'Buffer' .. i, tables[kind .. i])
                end
            end)");
        // Flushed and then forgotten, so that a test starts with no answers from the setup.
        script::LuaCallbackQueue::Flush();
        Run("told = {}");
        AddWindow("shop", [](Node& top) {
            top.AddComponent<ui::UIPanel>()->SetDepth(2);
            Node& item = AddNode(top, "item");
            item.GetTransform().SetLocalPosition({3, 4, 0});
            auto* binder = top.AddComponent<ui::PrefabBinder>();
            // Scripts address the item by index 1 and the panel by index 2 of the opened window.
            Bind(*binder, 1, item, "GameObject");
            Bind(*binder, 2, top, "Tessark.CommonSystem.UICommon.UI.UIPanel");
        });
        log.Take();
    }
    // The instance is global and would otherwise outlive the test.
    ~WindowsTest() override { script::LuaEngineBridge::Instance.reset(); }

    using Screens::Run;
    // This overload would hide the Run of Screens, which takes no script; the using declaration
    // above keeps both callable.
    static std::string Run(const std::string& script) {
        return script::LuaEngineBridge::Instance->lua()->DoString(script).AsText();
    }
    std::string Told() {
        script::LuaCallbackQueue::Flush();
        return Run("local text = table.concat(told, ' ') told = {} return text");
    }
};

TEST_F(WindowsTest, AScriptOpensAWindowAndWorksInIt) {
    AddWindow("lamp", [](Node&) {});
    Run("Res.LoadByPath(11, 12, false, {'shop', 'lamp'}, true, 5)");
    // The answers must come later, not from within the loading call.
    EXPECT_EQ(Told(), "");
    ASSERT_TRUE(FramesUntil([] { return ui::UIResFacade::Instance->IsResLoaded("lamp"); }));
    // The first answer may come before the second template: then it has no number yet.
    const std::string answers = Told();
    EXPECT_THAT(answers, testing::MatchesRegex("11:1,(-1|2) 12:1,2"));
    const int shop = 1;
    opened = {shop, 2};

    Run(R"(
        Show.OpenView(7, 1, Show.Alert, 0, 10, 20, true, true, 'Default', false, false, true, true, false, 0.5, -1, 0)
        Bridge.TransformBridge.SetLocalPosition(1, 1, 30, 40, 0)
        Bridge.GameObjectBridge.nameSet(1, 1, 'bell'))");
    // Frames have to pass before the view counts as seen.
    Run();
    EXPECT_TRUE(IsSeen(shop));
    EXPECT_EQ(NodeOf(shop).GetTransform().LocalPosition(), engine::Vector3(10, 20, 0));
    // The name bell is read from a copy made by InstantiateComponent, which must carry over the
    // changed name. The mask state goes through tostring because table.concat raises an error on
    // booleans.
    EXPECT_EQ(Run(R"(
        local x, y, z = Bridge.TransformBridge.GetLocalPositionXYZ(1, 1, 0, 0, 0)
        local key = Bridge.PrefabBinderBridge.InstantiateComponent(1, 1, 'GameObject', true)
        return table.concat({x, y, z, Bridge.GameObjectBridge.name(1, key), Bridge.GameObjectUtilBridge.GetPathLua(1, 1),
                             Show.inst.LayerDepth[3], Show.GetLayerMaxDepth(3), Show.GetUIParentId(1, 1, true),
                             tostring(Show.GetCurMaskState())}, ' '))"),
              "30 40 0 bell /uiroot/photohidelayer/alertlayer/shop/bell 8000 8014 1 true");
    // Matches both Error and error.
    EXPECT_THAT(log.Take(), testing::Each(testing::Not(HasSubstr("rror"))));

    // The 5 is the last argument of LoadByPath above, so this releases what that call loaded.
    Run("Show.CloseView(1) Res.DestroyObject(1) Res.DestroyResourcesByUid(5)");
    Run();
    EXPECT_EQ(Run("return tostring(Res.GetObjByFindId(1)) .. tostring(Show.GetCurMaskState())"), "nilfalse");
}

TEST_F(WindowsTest, AStaleAddressIsLoggedAndTheScriptGoesOn) {
    const int shop = Open("shop");
    opened = {shop};
    const auto tries = [&](const std::string& call) {
        log.Take();
        // If the call raised an error, the second assignment would not happen and 'unchanged'
        // would remain. A nil therefore proves that the script went on. The value is global
        // because another chunk reads it.
        Run("value = 'unchanged' value = " + call);
        const std::size_t lines = log.Take().size();
        return Run("return tostring(value)") + " " + std::to_string(lines);
    };
    EXPECT_EQ(tries("Bridge.TransformBridge.GetPosition(99, 0)"), "nil 2");
    // Asking whether something exists is a normal question, so a missing address gives false
    // without a log line.
    EXPECT_EQ(tries("Bridge.ComponentBridge.IsObjectExist(99, 0)"), "false 0");
    EXPECT_EQ(tries("Bridge.ComponentBridge.IsComponentExist(1, 9)"), "false 0");
    EXPECT_EQ(tries("Bridge.GameObjectBridge.name(1, 9)"), "nil 2");
    EXPECT_EQ(tries("Bridge.PrefabBinderBridge.GetComponent(99, 1, false, false)"), "nil 0");
    EXPECT_EQ(tries("Show.CloseView(99)"), "nil 1");
    EXPECT_EQ(tries("Show.HideView(99)"), "nil 0");
    EXPECT_EQ(tries("luaBridge.joystick.JoystickBridge.GetCurFingerId()"), "-1 0");
}

TEST_F(WindowsTest, ScriptsSeeTheLoadedTemplatesThemselves) {
    opened = {Open("shop")};
    // The joined text reads as 1, 30 and -100: shop is listed once, followed by the two constants.
    EXPECT_EQ(Run("local n = 0 for path in Res.inst.pathDic do if path == 'shop' then n = n + 1 end end return "
                  "tostring(n) .. Res.DelayToUnLoad .. Res.CSHAPE_CALL_ID"),
              "130-100");
    // Clearing the field from Lua takes the instance away from the bindings too, so the next call
    // must log its absence. The variable kept holds the same object, and putting it back brings
    // the loaded templates back with it.
    Run("kept = Res.inst Res.inst = nil");
    log.Take();
    Run("Res.IsResLoaded('shop')");
    EXPECT_THAT(log.Take(), Contains(HasSubstr("UIResFacade")));
    Run("Res.inst = kept");
    EXPECT_EQ(Run("return tostring(Res.IsResLoaded('shop'))"), "true");
}

}  // namespace
}  // namespace bindings
