/*
 * Answers scripts' questions about the open map and sets the look and state of its closed areas.
 * Questions go to SceneEngine or to the scene it has open, areas to the TerrainAreaEffectManager
 * service, and both are looked up on each call. Most functions are thin: they change types, drop
 * an argument or pack loose numbers into one value. The one piece of shared state is blockPos,
 * which IsLineBlock hands to the engine and scripts can read afterwards.
 */
#include "bindings/engine/OnService.h"
#include "bindings/manager/ManagerBindings.h"
#include "scene/ground/TerrainAreaEffectManager.h"
#include "scene/maps/SceneEngine.h"
#include "script/binder/ScriptManual.h"
#include "script/calls/CsCallLuaMgr.h"
#include "ui/widget/UIView.h"

namespace bindings {

namespace {

using engine::Vector3;
using scene::LoadedScene;
using scene::SceneEngine;
using scene::TerrainAreaEffectManager;

// Shortens the lookup for the setters below; none of them keeps the reference.
TerrainAreaEffectManager& Areas() {
    return bridge::ServiceOf<TerrainAreaEffectManager>();
}

/// The open map, as scripts ask for it. It has no state of its own.
struct SceneBridgeManager {
    static inline Vector3 blockPos;  ///< where the last IsLineBlock ended

    /// The look of the fog on closed areas. Its start and end are the usual ones.
    void SetEffectParams(float fogRed, float fogGreen, float fogBlue, float density, float attenuation, float height,
                         float mix, float speed1, float angle1, float scaleX1, float scaleY1, float distortion1,
                         float distortionSpeed1, float speed2, float angle2, float scaleX2, float scaleY2,
                         float distortion2, float distortionSpeed2, float cloudRed, float cloudGreen, float cloudBlue,
                         float cloud, float cloudSpeed, float cloudAngle, float cloudScaleX, float cloudScaleY,
                         float extra, float /*unused*/) {
        // Packs 28 of the 29 numbers into one value; the last is ignored but still has its place
        // in the call. Both colours get an alpha of 1, as scripts give just red, green and blue.
        // As the parameters are all float, two in the wrong order would still compile, so check an
        // edit against the field names here and the list of names in BindScene.
        Areas().SetEffectParams({.fogColor = {fogRed, fogGreen, fogBlue, 1},
                                 .fogDensity = density,
                                 .colAttenuate = attenuation,
                                 .fogHeightCoe = height,
                                 .fog12MixCoe = mix,
                                 .fog1SpeedVal = speed1,
                                 .fog1SpeedAngle = angle1,
                                 .fog1ScaleX = scaleX1,
                                 .fog1ScaleY = scaleY1,
                                 .fog1Distortion = distortion1,
                                 .fog1DistSpeed = distortionSpeed1,
                                 .fog2SpeedVal = speed2,
                                 .fog2SpeedAngle = angle2,
                                 .fog2ScaleX = scaleX2,
                                 .fog2ScaleY = scaleY2,
                                 .fog2Distortion = distortion2,
                                 .fog2DistSpeed = distortionSpeed2,
                                 .cloudColor = {cloudRed, cloudGreen, cloudBlue, 1},
                                 .cloud1Coe = cloud,
                                 .cloud1SpeedVal = cloudSpeed,
                                 .cloud1SpeedAngle = cloudAngle,
                                 .cloud1ScaleX = cloudScaleX,
                                 .cloud1ScaleY = cloudScaleY,
                                 .extraCoe = extra});
    }
};

// Callers ask for the scene each time and don't keep the reference, so they follow whichever one
// the engine holds.
LoadedScene& OpenMap() {
    return bridge::ServiceOf<SceneEngine>().Scene();
}

/// The scripts' own rule for where one can walk.
void SetLogicCheck() {
    // The lambda captures nothing and passes each question on to the scripts when the engine asks
    // it, so the answer isn't stored here.
    bridge::ServiceOf<SceneEngine>().SetLogicCheck(
        [](float x, float z) { return script::CsCallLuaMgr::SetLogicCheckCallback(x, z); });
}
// Packs two answers into one vector: x says whether the ray hit, and y, z and w hold the point. A
// hit at (3, 0, 5) comes back as (1, 3, 0, 5). The point starts as the fallback, so that is what
// scripts get with a 0 in front if the map leaves it untouched on a miss.
engine::Vector4 RayMap(float screenX, float screenY, const std::vector<float>* fallback) {
    Vector3 point = FromList<Vector3>(fallback);
    const bool isHit = OpenMap().RayMap(screenX, screenY, point);
    return {isHit ? 1.0f : 0.0f, point.x, point.y, point.z};
}
bool IsLineBlock(float fromX, float fromZ, float toX, float toZ) {
    return !bridge::ServiceOf<SceneEngine>().IsLineBlock(fromX, fromZ, toX, toZ, SceneBridgeManager::blockPos);
}
bool GetTerrainExtend(float x, float z, int flag) {
    // The casts cut towards zero: 12.9 becomes 12, and -0.5 becomes 0, not -1.
    return OpenMap().GetTerrainExtend(static_cast<int>(x), static_cast<int>(z), flag);
}

/// Words that scripts have put together bit by bit can be negative.
void SetAreaStates(std::int64_t first, std::int64_t second, std::int64_t third, std::int64_t fourth) {
    // The cast keeps the low 32 bits, so the bit pattern survives the sign: -1 becomes 4294967295
    // and -2147483648 becomes 2147483648. Taking std::int64_t lets scripts pass a word either as a
    // negative or as a large positive number. Bits above the 32nd are dropped.
    const auto word = [](std::int64_t value) { return static_cast<std::uint32_t>(value); };
    Areas().SetAreaStates({{word(first), word(second), word(third), word(fourth)}});
}
// The two flags that go with a change are packed into one value with named fields.
void SetAreaState(int area, bool isOpen, bool movesCamera, bool drifts) {
    Areas().SetAreaState(area, isOpen, {.movesCamera = movesCamera, .drifts = drifts});
}

}  // namespace

void BindScene(script::Binder& binder) {
    auto c = binder.cls<SceneBridgeManager>("luaBridge.manager.SceneBridgeManager", script::kNilIsFalse);
    c.fn("SetLogicCheck", &SetLogicCheck);
    c.fn("RayMap", &RayMap);
    c.fn("CanArrive", [](float x, float z) { return OpenMap().CanArrive(x, z); });
    // Takes a whole position but drops the height, so it gives the same answer as CanArrive for
    // the same x and z.
    c.fn("CanArriveByPos", [](float x, float, float z) { return OpenMap().CanArrive(x, z); });
    c.fn("IsLineBlock", &IsLineBlock);
    c.fn("GetHeight", OnService<&SceneEngine::GetHeight>);
    // Both names lead to the same function; the second number is z in either case.
    c.fn("GetTerrainExtendXY", &GetTerrainExtend);
    c.fn("GetTerrainExtendXZ", &GetTerrainExtend);
    c.fn("GetTerrainExtendType",
         [](float x, float z) { return OpenMap().GetTerrainExtendType(static_cast<int>(x), static_cast<int>(z)); });
    c.fn("GetTerrainType", [](float x, float z) { return OpenMap().GetTerrainType(x, z); });
    c.fn("GetTerrainAreaIndex", [](float x, float z) { return OpenMap().GetTerrainAreaIndex(x, z); });
    c.fn("GetTerrainAreaCount", [] { return OpenMap().GetTerrainAreaCount(); });
    c.fn("SetAllowTerrainAreaEffect", OnService<&TerrainAreaEffectManager::SetEnable>);
    c.fn("SetUseTerrainAreaEffect", OnService<&TerrainAreaEffectManager::SetUseTerrainAreaEffect>);
    c.fn("SetAreaStates", &SetAreaStates);
    // The default is for the last parameter: an area drifts unless a script says otherwise.
    c.fn("SetAreaState", &SetAreaState, true);
    // The one function here that is a member and not static, so it needs an object of the class,
    // which ctor below lets scripts make.
    c.fn("SetEffectParams", &SceneBridgeManager::SetEffectParams);
    // These 29 names follow the order of the parameters, with the unused last one included. Keep
    // the two lists in step.
    script::NameArguments(
        "luaBridge.manager.SceneBridgeManager.SetEffectParams",
        "fogRed fogGreen fogBlue density attenuation height mix speed1 angle1 scaleX1 scaleY1 distortion1 "
        "distortionSpeed1 speed2 angle2 scaleX2 scaleY2 distortion2 distortionSpeed2 cloudRed cloudGreen "
        "cloudBlue cloud cloudSpeed cloudAngle cloudScaleX cloudScaleY extra unused");
    c.fn("ResetTerrainAreaEffectParams", OnService<&TerrainAreaEffectManager::ResetEffectParams>);
    c.fn("Debug_TerrainArea_TestDepthOnly", OnService<&TerrainAreaEffectManager::SetTestDepthOnly>);
    c.fn("Debug_TerrainArea_EnableCustomDepth", OnService<&TerrainAreaEffectManager::SetUseCustomDepth>);
    c.fn("GetMapSizeW", [] { return OpenMap().GetMapSizeW(); });
    c.fn("GetMapSizeH", [] { return OpenMap().GetMapSizeH(); });
    c.fn("GetScreenWidth", [] { return ui::UITools::GetScreenSize().x; });
    c.fn("GetScreenHeight", [] { return ui::UITools::GetScreenSize().y; });
    // Static, so there is one for all objects of the class. The next IsLineBlock can overwrite it;
    // scripts should read it before they ask again.
    c.var("blockPos", &SceneBridgeManager::blockPos);
    c.ctor();
}

}  // namespace bindings
