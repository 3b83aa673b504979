/*
 * Runs the engine bridge's script functions as Lua expressions and compares the text of their
 * results and of what they log. The fixture binds the bridge and keeps it in the Lua global E,
 * through which the rows reach it. The first test runs before it has set up a manager, the second
 * with a local render manager, the third against limits that live in static C++ fields. Rows share
 * one Lua state and run in order, so a getter sees what a row above it has set.
 */
#include "bindings/BindingsFixture.h"
#include "bindings/engine/EngineBindings.h"
#include "core/config/ScreenConfig.h"
#include "core/service/QualityLevel.h"
#include "object/info/ObjectConfig.h"
#include "render/camera/RenderSystemManager.h"

namespace bindings {
namespace {

using core::QualityLevel;
using core::ScreenConfig;

class EngineBridge : public BindingsFixture {
protected:
    EngineBridge() {
        Bind({BindEngineBridge});
        state->DoString("E = luaBridge.EngineBridge.EngineBridgeManager");
    }
};

TEST_F(EngineBridge, AnswersScriptsBeforeThereIsAnything) {
    // A call followed by another value counts in Lua as exactly one value, so a setter without a
    // result shows up as nil. The 0 behind it tells that 7 was not taken over as the quality.
    Check({{"E.SetGameQuality(7), E.GetGameQuality()", "nil,0"},
           {"#E.PauseExtraUpdate() > 0, #E.RestartExtraUpdate() > 0, E.GetExtraPackageSize()", "true,true,0"},
           {"E.ExtraPackageIsDone(), E.GetCurrDownExtraPackageSize()", "true,0"},
           {"E.HasResource(5)", "", "none was used as a ResourceManager"},
           {"E.HasAttachName('lamp')", "", "none was used as a ResourceManager"},
           {"E.GetResIDByAttachName('lamp')", "", "none was used as a ResourceManager"},
           {"E.CheckSound('bell')", "", "none was used as a SoundSingleton"},
           {"E.GetPreLoadProgress()", "", "none was used as a value"},
           {"E.IsDisplayReallyShow(1, true)", "", "none was used as a ObjectSingleton"},
           {"E.GetCameraFar(0)", "", "none was used as a RenderSystemManager"},
           {"E.GetTime() >= 0, E.GetFps() >= 0, E.GetDeviceLevel() >= 0, #E.GetSystemInfo() > 0", "true,true,true,true",
            "unknowed graphic device"},
           {"E.GetScreenWidth() > 0, E.GetScreenHeight() > 0, E.GetScreenSize(1, 2).x == E.GetScreenWidth()",
            "true,true,true"},
           {"E.HasResourceByPath('nowhere')", "false"},
           {"E.StartExtraUpdate(1, 2)", "", "StartExtraUpdate"},
           {"E.BeginSample('x')", ""},
           {"E.EndSample()", ""},
           {"E.gc()", ""}});
}

TEST_F(EngineBridge, MovesTheCamera) {
    render::RenderSystemManager cameras;
    // Registers the local object as the manager that the camera functions look up; without one,
    // GetCameraFar(0) only logs a text. The object has to live until the last expectation, which
    // reads its bias.
    cameras.InitSingleton();
    // GetCameraFar(0) reads the distance set before, 20 comes back as itself, and 300 and -1 are
    // refused. Setting 0 does not leave a distance of 0. GetLookAtPosBias needs three nils as
    // places for the values it hands back; without them no overload fits.
    Check({{"E.SetCameraFar(300, 0), E.GetCameraFar(0)", "nil,300"},
           {"E.SetCameraFar(0, 0), E.GetCameraFar(0) > 0", "nil,true"},
           {"E.GetCameraFar(20)", "20"},
           {"E.GetCameraFar(300)", "", "超出允许的范围"},
           {"E.GetCameraFar(-1)", "", "超出允许的范围"},
           {"E.GetCameraRotation(0).z", "0"},
           {"E.SetFov(30)", ""},
           {"E.SetCameraLookAtDistance(12), E.GetCameraLookAtDistance()", "nil,12"},
           {"E.SetCameraLookAtAngle(50), E.GetCameraLookAtAngle()", "nil,50"},
           {"E.SetCameraRotateAngle(5), E.GetCameraRotateAngle()", "nil,5"},
           {"E.SetCameraBias({1, 2, 3})", ""},
           {"E.SetCameraBias({1, 2})", "", "3"},
           {"E.SetLookAtPosBias(1, 2, 3)", ""},
           {"E.GetLookAtPosBias(nil, nil, nil)", "1,2,3"},
           {"E.GetLookAtPosBias()", "", "no overload for method takes '0' arguments"},
           {"E.SetLookAtHeightBias(4), E.GetLookAtHeightBias()", "nil,4"},
           {"E.CloseRender()", ""},
           {"E.OpenRender()", ""}});
    EXPECT_EQ(ScreenConfig::FieldOfView, 30);
    EXPECT_EQ(ScreenConfig::DefaultCameraDepth, 12);
    // The table {1, 2} was refused for want of a third number, so the bias is still 1, 2, 3.
    EXPECT_EQ(cameras.GetCameraBias(), (engine::Vector3{1, 2, 3}));
}

TEST_F(EngineBridge, LimitsWhatIsShown) {
    // This static limit is changed by the rows below. It is saved here and put back at the end, or
    // tests that run later in the same process would work under the changed value.
    const auto before = QualityLevel::MaxShowComplexObjectNum;
    // Refused and accepted calls both log, and the text tells them apart. 3, 2, 2 repeats a
    // number, 3, 2, 0 holds a zero and 1, 2, 3 rises, so these are refused, while the falling 30,
    // 20, 10 is echoed. The debug setters refuse negative numbers but take 0. Debug_SetCacheModel
    // logs only a change: the second false in a row is silent.
    Check({{"E.SetMaxTrailBehaviour(3, 2, 2)", "", "数据异常"},
           {"E.SetMaxTrailBehaviour(30, 20, 10)", "", "SetMaxTrailBehaviour: 30 , 20 , 10"},
           {"E.SetMaxShowComplexObjectNum(9, 8, 7)", "", "SetMaxShowComplexObjectNum: 9 , 8 , 7"},
           {"E.SetMaxSameTimeElementCombineNums(3, 2, 0)", "", "数据异常"},
           {"E.SetMaxSameTimeCreatedEleNums(1, 2, 3)", "", "数据异常"},
           {"E.Debug_SetMaxShowComplexObjectNum(-1)", "", "数据异常：-1"},
           {"E.Debug_SetMaxShowComplexObjectNum(0)", "", "Debug_SetMaxShowComplexObjectNum: 0"},
           {"E.MaxShowComplexObjectNums()", "0"},
           {"E.Debug_SetMaxShowElementNums(-2)", "", "数据异常：-2"},
           {"E.SetInstObjectLimit(0)", ""},
           {"E.SetDefaultShadowHeight(2)", ""},
           {"E.SetDisplayAutoUnShield(true)", ""},
           {"E.SetDisplayUseShieldStrategy(true)", ""},
           {"E.Debug_SetCacheModel(false)", "", "Debug_SetCache Model False"},
           {"E.Debug_SetCacheModel(false)", ""},
           {"E.Debug_SetCacheModel(true)", "", "Debug_SetCache Model True"},
           {"E.Debug_SetCacheEffect(true)", ""}});
    // The limit of 0 given to SetInstObjectLimit is expected to end as a budget of 1.
    EXPECT_EQ(QualityLevel::InstantiationBudget, 1);
    EXPECT_EQ(object::ObjectConfig::s_fShadowHeight, 2);
    object::ObjectConfig::s_fShadowHeight = 0;
    QualityLevel::MaxShowComplexObjectNum = before;
}

}  // namespace
}  // namespace bindings
