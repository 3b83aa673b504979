#include "bindings/engine/OnService.h"
#include "bindings/manager/ManagerBindings.h"
#include "scene/maps/SceneEngine.h"
#include "script/calls/CsCallLuaMgr.h"
#include "ui/widget/UIView.h"

namespace bindings {

namespace {

using engine::Vector3;
using scene::LoadedScene;
using scene::SceneEngine;

/// The open map, as scripts ask for it. It has no state of its own.
struct SceneBridgeManager {
    static inline Vector3 blockPos;  ///< where the last IsLineBlock ended
};

LoadedScene& OpenMap() {
    return bridge::ServiceOf<SceneEngine>().Scene();
}

/// The scripts' own rule for where one can walk.
void SetLogicCheck() {
    bridge::ServiceOf<SceneEngine>().SetLogicCheck(
        [](float x, float z) { return script::CsCallLuaMgr::SetLogicCheckCallback(x, z); });
}
engine::Vector4 RayMap(float screenX, float screenY, const std::vector<float>* fallback) {
    Vector3 point = FromList<Vector3>(fallback);
    const bool isHit = OpenMap().RayMap(screenX, screenY, point);
    return {isHit ? 1.0f : 0.0f, point.x, point.y, point.z};
}
bool IsLineBlock(float fromX, float fromZ, float toX, float toZ) {
    return !bridge::ServiceOf<SceneEngine>().IsLineBlock(fromX, fromZ, toX, toZ, SceneBridgeManager::blockPos);
}
bool GetTerrainExtend(float x, float z, int flag) {
    return OpenMap().GetTerrainExtend(static_cast<int>(x), static_cast<int>(z), flag);
}

}  // namespace

void BindScene(script::Binder& binder) {
    auto c = binder.cls<SceneBridgeManager>("luaBridge.manager.SceneBridgeManager");
    c.fn("SetLogicCheck", &SetLogicCheck);
    c.fn("RayMap", &RayMap);
    c.fn("CanArrive", [](float x, float z) { return OpenMap().CanArrive(x, z); });
    c.fn("CanArriveByPos", [](float x, float, float z) { return OpenMap().CanArrive(x, z); });
    c.fn("IsLineBlock", &IsLineBlock);
    c.fn("GetHeight", OnService<&SceneEngine::GetHeight>);
    c.fn("GetTerrainExtendXY", &GetTerrainExtend);
    c.fn("GetTerrainExtendXZ", &GetTerrainExtend);
    c.fn("GetTerrainExtendType",
         [](float x, float z) { return OpenMap().GetTerrainExtendType(static_cast<int>(x), static_cast<int>(z)); });
    c.fn("GetTerrainType", [](float x, float z) { return OpenMap().GetTerrainType(x, z); });
    c.fn("GetTerrainAreaIndex", [](float x, float z) { return OpenMap().GetTerrainAreaIndex(x, z); });
    c.fn("GetTerrainAreaCount", [] { return OpenMap().GetTerrainAreaCount(); });
    c.fn("GetMapSizeW", [] { return OpenMap().GetMapSizeW(); });
    c.fn("GetMapSizeH", [] { return OpenMap().GetMapSizeH(); });
    c.fn("GetScreenWidth", [] { return ui::UITools::GetScreenSize().x; });
    c.fn("GetScreenHeight", [] { return ui::UITools::GetScreenSize().y; });
    c.var("blockPos", &SceneBridgeManager::blockPos);
    c.ctor();
}

}  // namespace bindings
