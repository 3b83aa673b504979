/*
 * Calls the display manager's script functions on figures that are there, are gone or never were,
 * and compares results, log and callbacks. A table of cases runs against one figure, so that later
 * rows see what earlier ones have set. The other tests follow figures from creation through
 * callbacks and picking to deletion. A figure loads over several frames, which is why the tests
 * step until it is shown before they rely on it.
 */
#include "bindings/manager/ManagerBindings.h"
#include "bindings/manager/ScriptedFigures.h"
#include "object/floating/FloatStringManager.h"
#include "object/photostage/PhotoStageManager.h"
#include "script/calls/LuaCallbackQueue.h"
#include "script/calls/PickResultVo.h"

namespace bindings {
namespace {

using script::LuaCallbackQueue;
using testing::HasSubstr;

// Logged by those functions that cannot do without a figure; others answer a bad handle silently
// with a default.
constexpr const char* kNoFigure = "none was used as a DisplayObject";

/// A function of the manager with its arguments behind the handle, and what it gives for a figure and for none.
struct FigureCase {
    // An empty logged is a demand too: the call must then leave the log empty for bad handles. For
    // the live figure the log must be empty in each case, whatever stands here.
    const char *name, *arguments, *live, *none, *logged = "";
};

class Display : public ScriptedFigures {
protected:
    Display() : ScriptedFigures({BindDisplay}) {
        // Answer makes calls from C++ into LuaCallBackMgr come back as notes, each with the
        // function's name and its arguments.
        Run("D = luaBridge.manager.DisplayBridgeManager Answer('LuaCallBackMgr')");
    }
    // Gives, for example, D.SetPos(H, 3, 4), or D.IsShow(H) when there are no arguments. The comma
    // depends on them because Lua does not accept one before the closing bracket.
    std::string Call(const FigureCase& it, const std::string& handle) {
        return Eval("D." + std::string(it.name) + "(" + handle + (*it.arguments ? ", " : "") + it.arguments + ")");
    }

    // The tests do not name these two managers; as members they stay alive for the length of each
    // test.
    object::FloatStringManager floating;
    object::PhotoStageManager stages;
};

TEST_F(Display, EachFunctionTakesLiveStaleAndWrongHandles) {
    // The order of the rows matters. GetPosValueXYZ gives the 1, 2, 3 of SetPosXYZ and no longer
    // the place from SetPos, GetDirection gives the 90 set just before, and the shield is taken
    // off again before the rows that follow. Without a figure a getter has a default of its own,
    // such as a height of 2 or a rate of 1. The life time 0.10000000149012 is 0.1 kept as a float
    // and printed by Lua with 14 digits.
    const FigureCase cases[] = {
        {"GetDisplayHandle", "", "1", "0"},
        {"isNullObj", "", "false", "true"},
        {"IsInited", "", "true", "", kNoFigure},
        {"IsCanBindLuaObj", "", "false", "false"},
        {"BindLua", "{}", "", ""},
        {"ShowGUI", "'', 1, 2, 3", "", ""},
        {"SetDisplayImportant", "true", "", "", "EngineBridge.SetDisplayImportant Invalid display handle = "},
        {"IsDisplayImportant", "", "true", "false", "EngineBridge.IsImportantDisplay Invalid display handle = "},

        {"IsShow", "", "true", "false"},
        {"IsShowing", "", "true", "false"},
        {"IsDisplayReallyShow", "", "true", "false"},
        {"GetDisPlayVisible", "", "true", "false"},
        {"IsVisibleAndShow", "", "true", "false"},
        {"SetShield", "true", "", ""},
        {"GetShield", "", "true", "false"},
        {"SetShield", "false", "", ""},
        {"SetVisible", "true", "", ""},
        {"SetShow", "true", "", ""},

        {"SetPos", "3, 4", "", ""},
        {"SetPosXYZ", "1, 2, 3", "", ""},
        {"GetPosValueXYZ", "nil, nil, nil", "1,2,3", "0,0,0"},
        {"SetHeightOffset", "0", "", ""},
        {"GetHeadNameHeight", "", "2", "2"},
        {"SetSize", "2", "", ""},
        {"SetDirection", "90", "", ""},
        {"GetDirection", "", "90", "0"},
        {"SetDirectionXYZ", "0, 90, 0", "", ""},
        {"SetEuler", "0, 0, 0", "", ""},
        {"RotateTo", "1, 0, 1, 0.5", "", ""},
        {"RotateByDir", "1, 0, 0, 0.5", "", ""},
        {"StopRotate", "", "", ""},
        {"SetMoveSpeed", "3", "", "", kNoFigure},
        {"StopMove", "", "", ""},
        {"IsInPathing", "", "false", "false"},

        {"SetColor", "4294967295", "", ""},
        {"SetVecColor", "1, 0, 0", "", ""},
        {"ResetColor", "", "", ""},
        {"ForceSetAlpha", "0.5", "", ""},
        {"SetCastOutline", "true, {1, 0, 0, 1}, {0, 0, 0, 1}, 2", "", ""},
        {"SetLayer", "99", "", ""},
        {"SetPropertyColor", "D.GetShaderPropertyID('_Tint'), 1, 1, 1, 1", "", ""},
        {"SetPropertyVector4", "123456789, 1, 1, 1, 1, true", "", ""},
        {"SetPropertyValue", "-5, 1", "", ""},
        {"SetMaterialProperty", "'hull', '_Tint', 1, 1, 1, 1", "", "", kNoFigure},
        {"ChangeDisplayMaterial", "99, 'festive'", "", ""},
        {"ChangeDisplayMaterialNoBone", "'festive'", "", ""},
        {"SetCastShadow", "true", "", ""},
        {"DisableShadow", "", "", "", kNoFigure},
        {"SetPhotoShadowHeight", "1", "", "", kNoFigure},

        {"ChangeEquipment", "'coat', 99", "false", "", kNoFigure},
        {"RemoveEquipment", "99", "", ""},
        {"GetDefaultEquipByBoneName", "5", "nil", "nil"},
        {"SetAttachDisplayColor", "1, 1, 1", "", ""},
        {"AddRefObject", "4000000000, 6", "", "", kNoFigure},
        {"RemoveRefObject", "4000000000", "", "", kNoFigure},

        {"PlayAnim", "2, 0, true", "", ""},
        {"SetAnimationRate", "2", "", ""},
        {"GetAnimationRate", "", "2", "1"},
        {"SetAnimationPercent", "999, 0.5", "", ""},
        {"GetAnimLifeTime", "99", "0.10000000149012", "", kNoFigure},
        {"SetAniCullingAlwaysType", "", "", ""},
        {"SetAniCullingBaseType", "", "", ""},
        {"PassEvent", "1", "", "", kNoFigure},
        {"PassEventToBone", "99, 1", "", "", kNoFigure},
        {"ReSetEvent", "", "", ""},
        {"GetCurAniEventLeaf", "", "0", "", kNoFigure},
        {"GetAnimationProcess", "", "0", "", kNoFigure},
        {"SetUseAnimationEventTree", "true, 1", "", "", "DisplayObjectTsk 为空,handleID："},
        {"SetRootAnimClip", "1", "", ""},

        {"SetPickWeight", "5", "", ""},
        {"SetCanPick", "true", "", ""},
    };
    // This is the first figure of the test, and the row for GetDisplayHandle relies on its handle
    // being 1. H stays a Lua global, so the same name serves as a stale handle after the deletion
    // below.
    Run("H = D.CreateDisplayObject(1, 0, 0, 0, 1, false, true)");
    ASSERT_TRUE(StepUntil([&] { return Eval("D.IsShowing(H)") == "true"; }));
    Step();
    for (const FigureCase& it : cases) {
        EXPECT_EQ(Call(it, "H"), it.live) << it.name;
        EXPECT_EQ(log, "") << it.name;
        // Just one figure was made, so 2 belongs to none. 5e9 lies above 4294967295, the largest
        // unsigned 32-bit number, and must not be cut down to a handle that exists.
        for (const char* handle : {"2", "0", "-1", "5e9"}) {
            EXPECT_EQ(Call(it, handle), it.none) << it.name << " " << handle;
            EXPECT_THAT(log, HasSubstr(it.logged)) << it.name << " " << handle;
            // The check before this one passes for any log when logged is empty, as each text
            // contains the empty one. This line makes the silent rows strict: the log is empty
            // exactly when no text is expected.
            EXPECT_EQ(log.empty(), !*it.logged) << it.name << " " << handle << ": " << log;
        }
        Step(0);
    }
    // Has to come after the loop, as it deletes the figure the rows work on. A second deletion by
    // the same handle is logged and does nothing else.
    Check({{"D.DeleteDisplayObject(H), D.isNullObj(H)", "nil,true"},
           {"D.DeleteDisplayObject(H)", "", "DeleteDisplay not exist"},
           {"D.DeleteDisplayObject(5e9)", "", "DeleteDisplay not exist"}});
}

TEST_F(Display, AFigureIsMadeDressedPickedAndGone) {
    // Seven arguments are enough, as the other tests show, but six are refused. An unknown kind,
    // 99, logs the handle 0.
    Check({{"D.CreateDisplayObject(1, 2, 3, 90, 1, false, true, 5, 0, 6, 7)", "1"},
           {"D.CreateDisplayObject(99, 0, 0, 0, 1, false, true)", "", "GetDisplayObject 返回空 handler = 0"},
           {"D.CreateDisplayObject(1, 2, 3, 90, 1, false)", "", "invalid arguments to method"}});
    const auto keeper = objects->GetDisplayObject(1);
    ASSERT_TRUE(StepUntil([&] { return keeper->IsShowing(); }));
    // The news that the figure is ready waits in the queue, and the notes would be empty without
    // this flush.
    LuaCallbackQueue::Flush();
    EXPECT_EQ(Notes(), "CallOnInitedDisplayObjectDic 1");

    // Its place comes back in three ways.
    Run("v = D.GetPosValue(1, 0, 0, 0) w = D.GetPosValue(2, 7, 8, 9) D.GetPosValueRef(1, w)");
    // v is the place of figure 1. There is no figure 2, so w starts as the given 7, 8, 9;
    // GetPosValueRef then writes into that same object, and its x and z turn into 2 and 3.
    Check({{"v.x, v.z, w.x, w.z", "2,3,2,3"}, {"D.GetPosValue(2, 7, 8, 9).y, D.GetDirectionXYZ(2).y", "8,0"}});

    // Things hang on it by their names.
    Check({{"D.AttachByInfo(1, 6, 'nothing', false, 1, true, 0, 0, 0, false)", "false", "nothing"},
           {"D.SetAttachVisible(1, 6, 'nothing', true)", "", "nothing"},
           {"D.DetachObject(1, 6, 'nothing')", "false", "nothing"},
           {"D.SetAttachObjectColor(1, 99, 'nothing', 1, 1, 1)", "", "nothing"},
           {"D.ResetAttachObjectColor(1, 99, 'nothing')", "", "nothing"},
           {"D.SetCastOutline(1, true, {1, 2, 3}, {0, 0, 0, 1}, 2)", "", "3"}});

    // A walk that ends is told at once, and a script that fails then costs nobody else anything.
    keeper->GetMoveCallback()({1, 2, 3}, 5, 6);
    // The script gets the last argument, 6, first and then the place; the 5 is not passed on. No
    // flush is needed here, unlike for the news of a ready figure.
    EXPECT_EQ(Notes(), "CallOnMoveEndDicWithOutDelay 6,1,2,3");
    Check({{"D.DisplayObjectMoveEndCallback({x = 4, y = 5, z = 6}, 0, 8)", ""},
           {"D.DisplayObjectMoveEndCallback({x = 4, y = 5, z = 6}, 0, 'eight')", "", "no number"},
           {"D.DisplayObjectInitedCallback(D.GetDisplayObject(1), 9, nil)", ""},
           {"D.DisplayObjectInitedCallback(nil, 9, nil)", "", kNoFigure},
           {"D.DisplayObjectDestroyCallback(nil, 9)", ""}});
    // Only the call with 8 leaves a note. The text 'eight' is refused as no number before the
    // script function is reached.
    EXPECT_EQ(Notes(), "CallOnMoveEndDicWithOutDelay 8,4,5,6");
    // From here on the Lua function raises an error. The C++ caller must return normally all the
    // same, with the failure found in the collected lines.
    Run("function LuaCallBackMgr.CallOnMoveEndDicWithOutDelay() error('no') end");
    keeper->GetMoveCallback()({1, 2, 3}, 5, 6);
    EXPECT_FALSE(lines.Take().empty());

    // Whoever picks it gets the record that it was made with.
    Check({{"D.GetPickResultVo(nil)", "nil"}, {"D.GetPickResultList()", "nil"}, {"D.GetPickResult(5, 5, 0)", "nil"}});
    // Stands in for a hit on the figure, since the same GetPickResult call gave nil just before.
    // The handler sits in a static list and holds keeper by reference, so it has to be removed
    // before this test ends, or a later pick would use a variable that is gone.
    const int finger = object::DisplayObjectService::s_extendPickResult.Add(
        [&](object::PickResult& pick) { pick.Add(keeper->GetRootNode()->GetPickResult()); });
    Run("picked = D.GetPickResult(5, 5, 0)");
    // The type 7 is the last number given to CreateDisplayObject above. The list of results counts
    // from 0, unlike a plain Lua table.
    Check({{"picked.type, picked.id, picked == D.GetPickResultVo(picked)", "7,1,true"},
           {"#D.GetPickResultList(), D.GetPickResultList()[0] == picked", "1,true"}});
    object::DisplayObjectService::s_extendPickResult.Remove(finger);
    Check({{"D.SetPickResult(3, 1, 4, 5, 6)", ""}, {"D.SetPickResult(3, -1, 4, 5, 6)", ""}});
    // The record's type was 7 and is now the 3 of the first call; the call with -1 must pass
    // silently and leave that as it is.
    EXPECT_EQ(std::dynamic_pointer_cast<script::PickResultVo>(keeper->PickResultObj().AsRecord())->type, 3);

    Check({{"D.SetFlowEffect({1, 2}, 'rise', 1, 16, 0, 0, 0)", ""},
           {"D.SetFlowEffect({1, 2}, 'rise', 77, 99, 0, 0, 0)", ""},
           {"D.SetDisplayObject(1, 1, 0)", "", "photoStage"}});

    // A script that still holds it has nothing.
    Run("held = D.GetDisplayObject(1) D.DeleteDisplayObject(1)");
    EXPECT_EQ(Eval("D.GetDisplayObject(1)"), "nil");
}

TEST_F(Display, FiguresThatCarryEachOtherEndWell) {
    Run("a = D.CreateDisplayObject(1, 0, 0, 0, 1, false, true) b = D.CreateDisplayObject(2, 0, 0, 0, 1, false, true)");
    ASSERT_TRUE(StepUntil([&] { return Eval("D.IsShowing(a), D.IsShowing(b)") == "true,true"; }));
    // Builds rings on purpose: a refers to itself, and a and b refer to each other. The settings
    // that follow are made on both, so that each has something to hand on to what it carries.
    Run(R"(
        D.AddRefObject(a, a, 6) D.AddRefObject(a, b, 6) D.AddRefObject(b, a, 6)
        for _, handle in ipairs({a, b}) do
            D.SetVisible(handle, false) D.SetAnimationRate(handle, 2) D.PassEvent(handle, 1)
            D.SetUseAnimationEventTree(handle, true, 1) D.SetVecColor(handle, 1, 0, 0)
        end)");
    Steps(3);
    // a goes while b still refers to it, and b goes after its partner is gone. Neither deletion
    // may run in circles or keep the other figure alive, so the count must reach 0.
    Run("D.DeleteDisplayObject(a)");
    Steps(3);
    Run("D.DeleteDisplayObject(b)");
    Steps(3);
    EXPECT_EQ(objects->DisplayObjectTskNums(), 0);
}

}  // namespace
}  // namespace bindings
