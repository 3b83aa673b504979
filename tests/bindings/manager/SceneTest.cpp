/*
 * Asks the scene bridge about the ground while no map is loaded, then opens and closes terrain
 * areas from Lua and reads the outcome from the C++ manager. Maps owns the scene engine and the
 * area manager, so both last as long as a test, and the calls of one test build on each other's
 * area states.
 */
#include "bindings/engine/EngineBindings.h"
#include "bindings/manager/ManagerBindings.h"
#include "bindings/manager/ScriptedFigures.h"
#include "scene/ground/TerrainAreaEffectManager.h"
#include "scene/land/SceneEngine3D.h"

namespace bindings {
namespace {

class Maps : public ScriptedFigures {
protected:
    Maps() : ScriptedFigures({BindScene, BindEngineBridge}) {
        Run("S = luaBridge.manager.SceneBridgeManager E = luaBridge.EngineBridge.EngineBridgeManager");
    }

    scene::SceneEngine3D scenes;
    scene::TerrainAreaEffectManager areas;
};

TEST_F(Maps, WithoutAMapThereIsNothing) {
    // Without a map the ground counts as closed: no point can be reached and a line is blocked.
    // RayMap wants a list of three numbers and refuses two.
    Check({{"S.GetMapSizeW(), S.GetTerrainType(1, 1), S.GetTerrainExtendType(1, 1), S.GetHeight(0, 1, 1)", "0,0,0,0"},
           {"S.CanArrive(1, 1), S.IsLineBlock(0, 0, 1, 1), S.GetTerrainExtendXZ(1, 1, 0)", "false,true,false"},
           {"E.GetLastArrivalX(), E.GetLastArrivalY()", "-1,-1"},
           {"S.RayMap(5, 5, {1, 2, 3}).x, S.RayMap(5, 5, {1, 2, 3}).w", "0,3"},
           {"S.RayMap(5, 5, {1, 2})", "", "3"}});
}

TEST_F(Maps, ScriptsOpenAndCloseAreas) {
    // Four words of 32 bits, where a set bit opens an area. -1 opens 0 to 31, 0 keeps 32 to 63
    // masked, and 2147483648 is bit 31 of the third word: 2 * 32 + 31 = 95 is open, 94 is not.
    Check({{"S.SetAreaStates(-1, 0, 2147483648, 0)", ""}});
    EXPECT_FALSE(areas.IsAreaMasked(31) || areas.IsAreaMasked(95));
    EXPECT_TRUE(areas.IsAreaMasked(32) && areas.IsAreaMasked(94));
    Check({{"S.SetAreaState(32, true, false)", ""},
           {"S.SetAreaState(31, false, false, false)", ""},
           {"S.SetAreaState(33, true)", "", "invalid arguments to method: luaBridge.manager.SceneBridgeManager"}});
    EXPECT_TRUE(areas.IsAreaMasked(31) && areas.IsAreaMasked(33));
    EXPECT_FALSE(areas.IsAreaMasked(32));

    // Every number equals its place in the call, so a field tells which argument it took:
    // fogDensity the 4th, cloud1ScaleY the 27th.
    Run("numbers = {} for i = 1, 29 do numbers[i] = i end S.new():SetEffectParams(unpack(numbers))");
    EXPECT_EQ(areas.GetParams().fogDensity, 4);
    EXPECT_EQ(areas.GetParams().cloud1ScaleY, 27);
    Check({{"S.ResetTerrainAreaEffectParams()", ""}, {"S.SetUseTerrainAreaEffect(false)", ""}});
    EXPECT_EQ(areas.GetParams().fogDensity, render::MapMaskParams().fogDensity);
    // Area 33 was not opened by the calls above, yet it no longer counts as masked once the effect
    // is off.
    EXPECT_FALSE(areas.IsAreaMasked(33));
}

}  // namespace
}  // namespace bindings
