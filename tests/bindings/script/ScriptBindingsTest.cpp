/*
 * Runs Lua snippets against the bound script classes and compares what they print, or the error
 * they raise, with expected text. A test first binds the groups it needs, then changes values
 * through the Lua state and reads them back with Check. State carries over from one snippet to the
 * next within a test, so the order of the DoString and Check calls matters.
 */
#include "bindings/BindingsFixture.h"
#include "bindings/script/BehaviourParams.h"
#include "bindings/script/ScriptBindings.h"
#include "client/global/GameGlobal.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "script/state/LuaFileUtils.h"

namespace bindings {
namespace {

class ScriptBindingsTest : public BindingsFixture {
protected:
    ~ScriptBindingsTest() override {
        // The script globals hold scene objects, so the Lua state goes first and the frame is
        // cleared only afterwards.
        state.reset();
        engine::Frame::Clear();
    }
};

TEST_F(ScriptBindingsTest, ComponentsCarryValuesForScripts) {
    Bind({BindBehaviourParams});
    engine::Node* node = engine::Create<engine::Node>("Door");
    state->Globals().Set("door", engine::Value(node));
    state->Globals().Set("params", engine::Value(node->AddComponent<BehaviourParams>()));
    Check({{"params.p_int, params.p_bool, params.p_string, params.p_vec3.z, params.p_go, params.p_ints",
            "0,false,nil,0,nil,nil"}});
    // Values are converted to the field's type: '7' becomes 7, 300 wraps to 44 in a byte (300 -
    // 256), and 2.5 is cut to 2 in the int array. The last line assigns values of the wrong kind,
    // and the earlier ones must survive it.
    state->DoString(R"(
        params.p_int, params.p_byte, params.p_float, params.p_string = '7', 300, 0.5, 'text'
        params.p_ints, params.p_bytes, params.p_go = {1, 2.5, 3}, 'ab', door
        params.p_vec3s, params.p_gos = {{x = 1}, {y = 2}}, {door}
        params.p_colors, params.p_uobjs = {{r = 1}}, {door, params}
        params.p_int, params.p_bool, params.p_go, params.p_ints = {}, nil, params, {'x'})");
    EXPECT_EQ(log, "") << "what doesn't fit is left out silently";
    // Arrays count from 0 here, unlike Lua tables, so this replaces the 1 of {1, 2.5, 3}.
    state->DoString("params.p_ints[0] = 9");
    Check({{"params.p_int, params.p_byte, params.p_float, params.p_string, params.p_bool", "7,44,0.5,text,false"},
           {"params.p_ints[0], params.p_ints[1], params.p_bytes[1], params.p_go == door", "9,2,98,true"},
           {"params.p_vec3s[1].y, params.p_gos[0] == door, params.p_uobjs[1] == params", "2,true,true"},
           {"EditorComponents.BehaviourParams.new, EditorComponents.BehaviourParams.p_int", "nil,nil"}});

    // The array's contents are carried over, but a reference to the cloned node itself must not
    // lead back to the original.
    auto copy = node->Clone()->GetComponent<BehaviourParams>();
    EXPECT_EQ(copy->p_ints->at(0), 9);
    EXPECT_NE(copy->p_gos->at(0), node);
}

TEST_F(ScriptBindingsTest, ServicesAndTheClockAreDriven) {
    Bind({BindServices});
    client::GameGlobal::SystemTimer = std::make_shared<client::SystemTimerBridge>();
    state->DoString(
        "S, T = Tessark.CommonSystem.Core.Singleton, luaBridge.EngineBridge.SystemTimerBridge"
        " s = S.new(true, 100, 7) S.s_CurFrameState = 2.7");
    Check({{"s.SingletonType, s.SingletonUpdateType, s.FrameTimeOutTime, S.s_CurFrameState", "7,100,4,2"},
           {"s:IsAutoUpdate(false), s:IsAutoUpdate(true), S.new(true, 10, 7):IsAutoUpdate(false)", "false,true,true"},
           {"s:WaitForSync(0, 0), s:OnDeviceReCreate(nil)", "false"},
           {"s:InitSingleton()", "", "\n"},
           {"S.new(true, 10)", "", "invalid arguments to ctor method: Tessark.CommonSystem.Core.Singleton.New"},
           {"T.getTotalTime(), T.getRunTime() < 1000", "0,true"}});
    // Assigning SingletonType has no effect: the 7 given to the constructor is still read back.
    state->DoString("s.SingletonType = 1 own = T.new()");
    Check({{"s.SingletonType, own:InitSingleton()", "7"}, {"own:SingletonUpdate(1.5, 0.25)", ""}});
    Check({{"T.getTotalTime() <= T.getRunTime(), T.getTotalTime(1)", "true", "no overload"}});
    client::GameGlobal::SystemTimer.reset();
}

TEST_F(ScriptBindingsTest, TextsAndTablesAreShared) {
    Bind({BindStringCache, BindArrayAccess});
    script::LuaFileUtils::Serve();
    // The second AddString passes the id 3 instead of a text, so id 4 yields 'three' as well.
    state->DoString(
        "C, A = luaBridge.EngineBridge.StringCacheBridge, stable.LuaArrAccessAPI C.AddString(3, 'three')"
        " C.AddString(4, 3) C.AddStringToId(9, 'x') t = {5, 6} A.Init(true) a = A.CreateLuaShareAccess()");
    Check({{"C.GetString(4), C.GetString(5), C.s_cacheStrArr.Length, C.GetStringId('x'), C.GetStringId('y')",
            "three,nil,8,9,-1"},
           {"C.s_cacheStr[9], C.s_cacheStrToId.x, C.useStringArr", "x,9,true"},
           {"C.AddString(-1, 'x')", "", "no text can have the id -1"},
           {"a:IsValid(), a:GetInt(1), A.IsLuajit, a:ToString()", "false,0,true,LuaJitTablePin 0"}});
    // Before the pin, GetInt(1) gave 0; now writes reach t itself, and GetInt(2) cuts the stored
    // 2.5 to 2.
    state->DoString("A.PinFunction(t, a) a:SetDouble(2, 2.5)");
    Check(
        {{"t[2], a:GetInt(2), a:GetArrayCapacity()", "2.5,2,2"},
         {"a:GetInt(3)", "", "index error 3 2"},
         {"a:OnPin(t)", "", "IntPtr expected"},
         {"a:OnPin(nil), a:IsValid(), A.Init(false)", "nil,false"},
         {"stable.LuaArrAccess.new():GetUInt(1), tostring(stable.LuaArrAccess.new())", "0,LuaArrAccess Unknown Type"}});
}

}  // namespace
}  // namespace bindings
