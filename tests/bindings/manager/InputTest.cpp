/*
 * Plays pointer events into the drag, rotate, touch and camera bridges, and compares what moves,
 * what scripts are told and what is logged. The fixture starts an engine host, adds a UI camera
 * and makes two nodes, which scripts address as 7, 2 and 7, 3. A pointer move is an input event
 * followed by one frame, so its effects can be read when MoveTo returns. Drags are ended or
 * cleared before the host stops.
 */
#include "bindings/manager/ManagerBindings.h"
#include "bindings/ui/Parts.h"
#include "bridge/input/RotateBridgeManagers.h"
#include "bridge/input/Types.h"
#include "core/input/TouchManager.h"
#include "engine/host/Host.h"
#include "engine/host/Input.h"
#include "script/calls/CsCallLuaMgr.h"
#include "ui/event/UIEventListener.h"
#include "ui/input/UICamera.h"

namespace bindings {
namespace {

using engine::InputEvent;
using engine::Transform;
using engine::Vector2;
using testing::HasSubstr;

/// A handle with the index 2 and what it moves or turns, 3, in a window of 80 by 60 units, a pixel each.
class Gestures : public Parts {
protected:
    Gestures() : Parts({BindInput}) {
        bridge::RegisterInputTypes();
        engine::Host::Start();
        camera->GetNode().AddComponent<ui::UICamera>();
        // The order of these two Add calls gives the nodes their indices: the handle gets 2 and
        // the target 3.
        handle = &Add<Transform>().GetNode();
        target = &Add<Transform>();
        Run("M = luaBridge.manager");
        // Starts the pointer in the middle of the window, so later moves are measured from there.
        MoveTo({40, 30});
    }
    ~Gestures() override {
        Run("M.DragBridgeManager.Clear() M.RoundRotateBridgeManager.Clear() "
            "M.RoleRotateBridgeManager.DoEndDragHandler()");
        engine::Host::Stop();
    }
    /// Pixels.
    void MoveTo(Vector2 place) {
        engine::Input::Play({InputEvent::MouseMove, 0, place});
        engine::Frame::Run();
    }
    // Calls the press handler of the handle directly, so no press event has to find the node under
    // the pointer.
    void Press() { ui::UIEventListener::Get(*handle).CallOnPress(handle, true); }
    /// Places are whole units.
    void ExpectAt(Vector2 place) {
        EXPECT_NEAR(target->LocalPosition().x, place.x, 1);
        EXPECT_NEAR(target->LocalPosition().y, place.y, 1);
        // Depth is compared exactly: a drag must bring the target to z = 0, even where a test had
        // put it at 5.
        EXPECT_EQ(target->LocalPosition().z, 0);
    }
    // Hides the base version and passes the same 7 and 2 with each call.
    std::string Eval(const std::string& call) { return Parts::Eval(call, 7, 2); }

    engine::Node* handle;
    Transform* target;
};

TEST_F(Gestures, AThingFollowsThePointerAtAnyScale) {
    for (float scale : {1.0f, 0.5f}) {
        // The scale is halved in the second round while all expected places stay the same, so the
        // result must not depend on it.
        target->SetLocalScale(engine::kOne * scale);
        target->SetLocalPosition({0, 0, 5});
        MoveTo({40, 30});
        // The second table holds the lowest x and y and then the highest, so x may not rise above
        // 12.
        const std::string drag = "M.DragBridgeManager.RegDrag({7, 2, 7, 3, 21, 22}, {-100, -100, 12, 100})";
        const std::string index = Eval(drag);
        Press();
        MoveTo({44, 30});
        EXPECT_EQ(target->LocalPosition().x, 0) << "within ten units nothing moves";
        EXPECT_EQ(Told(), "");
        // The pointer is now 20 to the right of the press and 10 below it; x is held at 12, y
        // follows to -10.
        MoveTo({60, 20});
        ExpectAt({12, -10});  // no further than the limit
        EXPECT_THAT(Told(), HasSubstr("CallOnDragingNotification"));
        MoveTo({30, 20});
        // The way counts from the press at 40 and not from the limited place: 30 - 40 = -10,
        // whereas 12 - 30 would have given -18.
        ExpectAt({-10, -10});  // it stays under the pointer
        Run("M.DragBridgeManager.UnregDrag(" + index + ")");
        MoveTo({70, 50});
        EXPECT_EQ(target->LocalPosition().x, -10);
        EXPECT_EQ(Eval("M.DragBridgeManager.currentDragIdx, M.DragBridgeManager.loopId"), "0,0");
        // Throws away what the last moves told, or the second round would not start with empty
        // notes.
        Told();
    }
}

TEST_F(Gestures, AGoneTargetFreesTheOthers) {
    Run("first = M.DragBridgeManager.RegDrag({7, 2, 7, 3, 0, 0}, {0, 0, 0, 0}) M.DragBridgeManager.StartDrag(7, 2)");
    EXPECT_EQ(Eval("M.DragBridgeManager.currentDragIdx == first"), "true");
    // The target goes in the middle of a drag. One frame later no drag may be current, and
    // starting and clearing again must log nothing.
    engine::DestroyImmediate(&target->GetNode());
    engine::Frame::Run();
    EXPECT_EQ(Eval("M.DragBridgeManager.currentDragIdx"), "0");
    Run("M.DragBridgeManager.StartDrag(7, 2) M.DragBridgeManager.Clear()");
    engine::Frame::Run();
    EXPECT_EQ(TakeLogged(), "");
}

TEST_F(Gestures, NonsenseIsRefused) {
    // Each row holds a call, the text of its result and a part of the log; an empty last field
    // demands that nothing is logged.
    const struct {
        const char *call, *result, *logged;
    } cases[] = {
        {"M.DragBridgeManager.RegDrag({8, 2, 7, 3, 0, 0}, {0, 0, 0, 0})", "0", ""},
        {"M.DragBridgeManager.RegDrag({7, 99, 7, 3, 0, 0}, {0, 0, 0, 0})", "", "none was used as a Node"},
        {"M.DragBridgeManager.RegDrag({7, 2, 8, 3, 0, 0}, {0, 0, 0, 0})", "", "none was used as a Node"},
        {"M.DragBridgeManager.RegDrag({7, 2}, {0, 0, 0, 0})", "", "six ids"},
        {"M.DragBridgeManager.UpdateDragDic(5, nil)", "", "none was used as"},
        {"M.DragBridgeManager.UnregDrag(99)", "", ""},
        {"M.DragBridgeManager.DoEndDragHandler()", "", ""},
        {"M.DragBridgeManager.EqualToZero({x = 0, y = 0, z = 0, w = 1})", "false", ""},
        {"M.RoundRotateBridgeManager.RegDrag(8, 2, 7, 3, 100, true)", "0", ""},
        {"M.RoundRotateBridgeManager.UnregDrag(99)", "", "99"},
        {"M.RoundRotateBridgeManager.UpdateDragDic(5, nil)", "", "none was used as"},
        {"M.RoleRotateBridgeManager.RegDrag(8, 2, 0)", "", "none was used as a Node"},
        {"M.RoleRotateBridgeManager.UnregDrag(99)", "", ""},
        {"M.TouchBridgeManager.GetFingerIDkPathPots(10)", "", "TouchManager"},
        {"M.UICameraBridgeManager.CheckHoveredObjectIs(8, 2)", "false", "8"},
        {"M.UICameraBridgeManager.WorldToScreenPoint2(0, 0, 0)", "", "none was used as a Camera"},
        {"M.UICameraBridgeManager.WorldToScreenPoint2XYZ(0, 0, 0)", "", "none was used as a Camera"},
        {"M.UICameraBridgeManager.ScreenToWorldPoint2(0, 0, 0)", "", "none was used as a Camera"},
        {"M.UICameraBridgeManager.ScreenToWorldPoint2XYZ(0, 0, 0)", "", "none was used as a Camera"},
    };
    for (const auto& [call, result, logged] : cases) {
        EXPECT_EQ(Eval(call), std::string("") + result) << call;
        // Taking the log also empties it, so it is kept in a variable for both checks and the next
        // row sees only its own text.
        const std::string log = TakeLogged();
        EXPECT_THAT(log, HasSubstr(logged)) << call;
        EXPECT_TRUE(*logged || log.empty()) << call << ": " << log;
    }
}

TEST_F(Gestures, ADialTurnsByTheWayOfThePointer) {
    using bridge::RoundRotateBridgeManager;
    // The angles fit an arcsine of way over size: 50 / 100 gives 30 and 100 / 100 gives 90. Beyond
    // the size the rest is added on top, so 150 gives 90 + 30 = 120. The angle stops at 180, and
    // negative ways mirror positive ones.
    const std::pair<float, float> cases[] = {{50, 30}, {-50, -30}, {100, 90}, {150, 120}, {-150, -120}, {250, 180}};
    for (const auto& [way, angle] : cases)
        EXPECT_NEAR(RoundRotateBridgeManager::AngleFor(way, 100), angle, 0.01f) << way;
    Run("dial = M.RoundRotateBridgeManager.RegDrag(7, 2, 7, 3, 20, false, 31, 32, 33)");
    ui::UIEventListener::Get(*handle).OnDrag({1, 0});
    MoveTo({50, 33});
    // The pointer went 10 sideways on a dial of size 20, and the arcsine of 0.5 is 30 degrees.
    // Callback 32 tells the start, 31 the angle and 33, below, the end.
    EXPECT_EQ(Told(), "CallVoidDelegateList 32 0 0 | CallFloat2DelegateDic 31 30 0");
    MoveTo({50, 33});
    EXPECT_EQ(Told(), "") << "the pointer rests";
    Run("M.RoundRotateBridgeManager.UnregDrag(dial)");
    EXPECT_EQ(Told(), "CallVoidDelegateList 33 0 0");
    // The dial is no longer registered, so a drag on its handle must not become the current one.
    ui::UIEventListener::Get(*handle).OnDrag({1, 0});
    EXPECT_EQ(Eval("M.RoundRotateBridgeManager.currentDragIdx"), "0");
}

TEST_F(Gestures, AFigureTurnsUnderThePointer) {
    Run("CallTimer = {SingletonUpdate = print} RoleRotateMgr = {GetDirection = function() return 30 end,"
        " InstRotate = function(index, angle) turned = index .. ' ' .. angle end}"
        " area = M.RoleRotateBridgeManager.RegDrag(7, 2, 12)");
    script::CsCallLuaMgr::InitLuaTable();
    Press();
    MoveTo({15, 30});
    // The figure starts at the 30 that GetDirection returns. The pointer moves from 40 to 15, and
    // those 25 pixels to the left are added: 30 + 25 = 55.
    EXPECT_EQ(Eval("turned == area .. ' 55', M.RoleRotateBridgeManager.startAngle"), "true,30");
    Run("M.RoleRotateBridgeManager.DoEndDragHandler() turned = nil");
    MoveTo({25, 30});
    // Ending a drag stops the turning but keeps the registration, which lasts until UnregDrag.
    EXPECT_EQ(Eval("turned, M.RoleRotateBridgeManager.DragDic[area].idx == area"), "nil,true");
    EXPECT_EQ(Eval("M.RoleRotateBridgeManager.curData.idx == area"), "true");
    Run("M.RoleRotateBridgeManager.UnregDrag(area)");
}

TEST_F(Gestures, FingersAndCamerasAnswer) {
    // Finger queries need this object: without one, the same GetFingerIDkPathPots function only
    // logs a text that names TouchManager.
    core::TouchManager touches;
    // Builds the names of 15 functions from five kinds and three verbs, such as
    // AddMutilTouchEndHandler, so that each is called once. Add and Remove get the number 5, Clear
    // gets nil.
    Run(R"(
        for _, kind in ipairs({'', 'End', 'OneEnd', 'Move', 'Stationary'}) do
            for _, what in ipairs({'Add', 'Remove', 'Clear'}) do
                M.TouchBridgeManager[what .. 'MutilTouch' .. kind .. 'Handler'](what ~= 'Clear' and 5 or nil)
            end
        end
        State, Camera = M.TouchStateBridgeManager, M.UICameraBridgeManager
        id = State.AutoRegTouchState(7, 3, 'tap'))");
    TakeLogged();
    // Ids are given out one after another, so the second registration lies 1 above the first;
    // asking by id gives back the 7 it was registered with.
    EXPECT_EQ(Eval("State.GetCallbackIdByHandleId(id), State.AutoRegTouchState(8, 1, 'down', -1) - id"), "7,1");
    EXPECT_EQ(Eval("State.UnRegTouchState(id)"), "");
    EXPECT_EQ(Eval("State.UnRegTouchState(-1)"), "");
    EXPECT_EQ(Eval("State.GetCallbackIdByHandleId(id)"), "0");
    EXPECT_EQ(Eval("M.TouchBridgeManager.GetFingerIDkPathPots(0).Length"), "0");
    EXPECT_EQ(TakeLogged(), "");
    // The kind 6 is not accepted: the call returns nothing and the number appears in the log.
    EXPECT_EQ(Eval("State.AutoRegTouchState(7, 6, 'twice', 0)"), "");
    EXPECT_THAT(TakeLogged(), HasSubstr("6"));

    EXPECT_EQ(Eval("Camera.IsOverUI(), Camera.IsOverUIFinger(-1), Camera.ExistCurrentTouch()"), "false,false,false");
    EXPECT_EQ(Eval("Camera.LastEventPosition().z, Camera.LastWorldPosition().z, Camera.CurrentTouchID()"), "0,0,-100");
    EXPECT_EQ(Eval("Camera.GetHoveredObjectName()"), "nil");
    // The world's origin lies in the middle of the 80 by 60 window. Its depth comes out as
    // negative zero, which Lua prints as -0.
    EXPECT_EQ(Eval("Camera.WorldToScreenPointXYZ(0, 0, 0)"), "40,30,-0");
    EXPECT_EQ(Eval("Camera.ScreenToWorldPointXYZ(40, 30, 0)"), "0,0,0");
    EXPECT_EQ(Eval("Camera.WorldToScreenPoint(0, 0, 0).x, Camera.ScreenToWorldPoint(40, 30, 10).x"), "40,0");
    EXPECT_EQ(TakeLogged(), "");
}

}  // namespace
}  // namespace bindings
