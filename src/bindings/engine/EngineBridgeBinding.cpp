/*
 * Puts one class in front of scripts that reaches figures, maps, resources, cameras, skills and
 * quality settings. BindEngineBridge creates the script class and hands it to one Bind function
 * for each of these areas. A call goes to a service found by ServiceOf, to the engine object found
 * by Engine, or to static functions and settings. The helpers in between turn script values into
 * engine types and decide what a script gets when a figure, map part or skill isn't there. Nothing
 * is cached here: services and the engine are looked up at each call.
 */
#include "bindings/engine/EngineBindings.h"
#include "bindings/engine/OnService.h"
#include "bridge/element/ElementBridgeManager.h"
#include "bridge/engine/EngineBridge.h"
#include "client/global/GameGlobal.h"
#include "core/config/GameConfig.h"
#include "core/service/QualityLevel.h"
#include "object/info/ObjectConfig.h"
#include "object/registry/DisplayObjectService.h"
#include "object/registry/EmptyDisplayObject.h"
#include "render/camera/RenderSystemManager.h"
#include "resource/items/ResourceManager.h"
#include "scene/maps/SceneEngine.h"
#include "script/binder/Nilable.h"
#include "script/calls/LuaCallbackQueue.h"
#include "script/state/LuaEngineBridge.h"
#include "startup/chain/ExtraResUpdater.h"
#include "ui/templates/UIResFacade.h"
#include "ui/widget/UIView.h"

namespace bindings {

namespace {

using bridge::EngineBridge;
using bridge::ServiceOf;
using core::GameConfig;
using core::QualityLevel;
using element::ElementAnimationInfo;
using element::ElementCombineManager;
using engine::Out;
using engine::Vector2;
using engine::Vector3;
using object::DisplayObjectManager;
using object::DisplayObjectService;
using render::RenderSystemManager;
using resource::ResourceManager;
using scene::LoadedScene;
using scene::SceneEngine;
using script::Need;
using startup::ExtraResUpdater;

// Has no members and no state; it only gives the binder a type to hang the functions on.
struct EngineBridgeManager {};
// A pointer, so that a list can also be absent. GivePath returns null for that, and functions that
// take such a list pass it through Need before use.
template <class T>
using List = std::shared_ptr<std::vector<T>>;
using Floats = const std::vector<float>*;

// For calls that can't do without the engine. SetGameQuality tests the pointer first, because it
// has another way when there is none.
EngineBridge& Engine() {
    return Need(client::GameGlobal::Engine);
}

// ---- Figures and their ways ----

using Path = std::vector<Vector3>;

/// Nil for a way without points.
List<Vector3> GivePath(Path path) {
    return path.empty() ? nullptr : std::make_shared<Path>(std::move(path));
}
// Throws for an unknown handle, so Go and GetMovePath fail loudly where GotoPath does nothing. The
// local pointer ends with this function; the reference is good only as long as the registry has
// the figure, so use it at once and don't store it.
object::DisplayObject& Figure(std::uint32_t handle) {
    const auto object = ServiceOf<DisplayObjectService>().GetDisplayObject(handle);
    if (!object) throw engine::NullReferenceError("DisplayObject");
    return *object;  // the registry keeps it
}
// Starts the walk and returns its points in one call. Nil means that the way came back without
// points, not that the handle was unknown.
List<Vector3> Go(std::uint32_t handle, Vector3 target, float speed, float turnTime) {
    return GivePath(Figure(handle).Go(target, speed, turnTime));
}
List<Vector3> GetMovePath(std::uint32_t handle) {
    return GivePath(Figure(handle).GetMovePath());
}
// A figure that is already gone is passed over in silence, so scripts may send a path without
// checking the handle first.
void GotoPath(std::uint32_t handle, const Path& path, float speed, float turnTime) {
    if (const auto object = ServiceOf<DisplayObjectService>().GetDisplayObject(handle))
        object->GotoPath(path, speed, turnTime);
}
std::uint32_t CreateEmptyDisplayObject(core::WorldType world, Floats position, Floats angles, float size) {
    // The angles go in as `direction`. Both lists become vectors through FromList, while world and
    // size are handed on unchanged.
    return ServiceOf<DisplayObjectService>().CreateEmptyDisplayObject({.world = world,
                                                                       .position = FromList<Vector3>(position),
                                                                       .direction = FromList<Vector3>(angles),
                                                                       .size = size});
}

void BindFigures(script::Class<EngineBridgeManager>& c) {
    c.fn("SetVIPObject", OnService<&DisplayObjectService::SetVIPObject>);
    c.fn("SetMousePos", OnService<&DisplayObjectService::SetMousePos>);
    c.fn("GetMousePos", OnService<&DisplayObjectService::GetMousePos>);
    c.fn("Go", Loose<&Go>);
    c.fn("GotoPath", &GotoPath);
    c.fn("GetMovePath", &GetMovePath);
    c.fn("CreateEmptyDisplayObject", &CreateEmptyDisplayObject);
    c.fn("GetEmptyDisplayObject", OnService<&DisplayObjectService::GetEmptyDisplayObject>);
    c.fn("DeleteEmptyDisplayObject", OnService<&DisplayObjectService::DeleteEmptyDisplayObject>);
    c.fn("IsDisplayReallyShow", &EngineBridge::IsDisplayReallyShow);
    c.fn("ForceShowDisplay", &EngineBridge::ForceShowDisplay);
    c.fn("DisplayObjectTskNums", OnService<&DisplayObjectService::DisplayObjectTskNums>);
    // This and the two shield switches below write static settings, so they need no service and no
    // figure.
    c.fn("SetDefaultShadowHeight", [](float height) { object::ObjectConfig::s_fShadowHeight = height; });
    c.fn("SetShadowInfo", &EngineBridge::SetShadowInfo);
    c.fn("SetDisplayAutoUnShield", [](bool on) { DisplayObjectManager::s_bAutoUnshield = on; });
    c.fn("SetDisplayUseShieldStrategy", [](bool on) { DisplayObjectManager::s_bUseShieldStrategy = on; });
}

// ---- Maps ----

LoadedScene& Map() {
    // Looked up at each call, so callers shouldn't keep the reference. The path finder, grid and
    // drawing that it gives can each be null, and the functions below check for that.
    return ServiceOf<SceneEngine>().Scene();
}
// The cell (-1, -1) stands for a map without a path finder. GetLastArrivalX and GetLastArrivalY
// each ask anew, so a script should read both without starting another search in between.
scene::GridCell LastCell() {
    const scene::ScenePathFinder* ways = Map().GetWays();
    return ways ? ways->LastCell() : scene::GridCell{-1, -1};
}
bool ConnectedWithBlockLevel(Vector2 from, Vector2 to, std::uint32_t level) {
    scene::ScenePathFinder* ways = Map().GetWays();
    // The level is narrowed to a byte, so it has to be within 0 to 255; 256 would arrive as 0.
    // Without a path finder the answer is false.
    return ways && ways->ConnectedWithBlockLevel(from, to, static_cast<std::uint8_t>(level));
}
void ToggleDrawBlock() {
    scene::BlockDrawing* drawing = Map().GetDrawing();
    if (!drawing) return;
    // Fixed and dynamic blocks are two separate switches, and each is flipped from where it
    // stands. They change together here but need not show the same state.
    drawing->ToggleDrawBlock();
    drawing->ToggleDrawDynamicBlock();
}

void BindMaps(script::Class<EngineBridgeManager>& c) {
    c.fn("GoToMap", [](int mapId, float x, float y, float z) { Engine().GoToMap(mapId, {x, y, z}); });
    c.fn("UnloadCurrentScene", [] { ServiceOf<SceneEngine>().UnloadCurrentScene(); });
    // The engine takes a number where scripts pass a bool: 1 for true, 0 for false.
    c.fn("GetLoadProgress", [](bool ofThings) { return Map().GetLoadProgress(ofThings ? 1 : 0); });
    c.fn("HasResourceBySceneId", &EngineBridge::HasResourceBySceneId);
    c.fn("GetPath", [](float fromX, float fromZ, float toX, float toZ) {
        return GivePath(ServiceOf<SceneEngine>().GetPath(fromX, fromZ, toX, toZ));
    });
    c.fn("GetLimitedAStarPath", [](float fromX, float fromZ, float toX, float toZ, int limit) {
        // Scripts learn only whether a way exists within the limit; its points are dropped.
        // GetPath is the call that returns points.
        return !ServiceOf<SceneEngine>().GetLimitedAStarPath(fromX, fromZ, toX, toZ, limit).empty();
    });
    c.fn(
        "UseLogicCheck", [](bool use) { ServiceOf<SceneEngine>().UseLogicCheck(use); }, true);
    c.fn("UseDynamicBlock", [](int id) {
        // Without a grid the call does nothing, and the id isn't remembered for a grid that comes
        // later.
        if (scene::PathGrid* grid = Map().GetGrid()) grid->UseDynamicBlock(id);
    });
    c.fn("ClearDynamicBlock", [] {
        if (scene::PathGrid* grid = Map().GetGrid()) grid->ClearDynamicBlock();
    });
    c.fn("ConnectedWithBlockLevel", Loose<&ConnectedWithBlockLevel>);
    c.fn("GetLastArrivalX", [] { return LastCell().x; });
    // What scripts call Y is the cell's z, as the map's ground lies in x and z.
    c.fn("GetLastArrivalY", [] { return LastCell().z; });
    c.fn("ToggleDrawBlock", &ToggleDrawBlock);
}

// ---- Resources ----

bool HasAttachName(const std::string& name) {
    auto& resources = ServiceOf<ResourceManager>();
    return resources.HasResource(resources.GetResIDByAttachName(name));
}
// The handles are accepted but not used; their place keeps the other arguments in position.
// UnLockResource does pass its handles on. Both id lists go through Need, so a script without ids
// should give an empty table, not nil.
void PreLoadResource(const std::vector<std::uint32_t>& /*handles*/, const List<int>& displayIds,
                     const List<int>& elementIds, bool locked, const std::vector<std::string>& sounds) {
    // The engine's order differs from the script's: the element ids come last, after the lock flag
    // and the sounds.
    Engine().PreLoadResource(Need(displayIds), locked, sounds, Need(elementIds));
}
void UnLockResource(const std::vector<std::uint32_t>& handles, const List<int>& displayIds,
                    const List<int>& elementIds) {
    Engine().UnLockResource(handles, Need(displayIds), Need(elementIds));
}
void StartExtraUpdate(int successCallback, int errorCallback) {
    ExtraResUpdater::Instance->StartExtraUpdate(successCallback, errorCallback);
}
/// Empty when it has worked, else the reason why not.
template <bool (*action)(std::string& error)>
std::string Reason() {
    // Three outcomes: true gives an empty text whatever `error` holds, false with a reason gives
    // that reason, and false without one gives the fixed sentence. So a failure can't be mistaken
    // for success. The action is a template argument, which makes each use a plain function that
    // can be bound.
    std::string error;
    if (action(error)) return "";
    return error.empty() ? "there are no updates here" : error;
}

void BindResources(script::Class<EngineBridgeManager>& c) {
    c.fn("HasResource", OnService<&ResourceManager::HasResource>);
    c.fn("GetResIDByAttachName", OnService<&ResourceManager::GetResIDByAttachName>);
    c.fn("HasAttachName", &HasAttachName);
    c.fn("HasResourceByPath", &ui::UIResFacade::HasResByPath, true);
    c.fn("HasResourceByDisplayID", &EngineBridge::HasResourceByDisplayID);
    c.fn("CheckSound", &EngineBridge::CheckSound);
    c.fn("PreLoadResource", &PreLoadResource, true, nullptr);
    c.fn("UnLockResource", &UnLockResource);
    c.fn("GetPreLoadProgress", [] { return Engine().GetPreLoadProgress(); });

    c.fn("StartExtraUpdate", &StartExtraUpdate);
    c.fn("PauseExtraUpdate", &Reason<&EngineBridge::PauseExtraUpdate>);
    c.fn("RestartExtraUpdate", &Reason<&EngineBridge::RestartExtraUpdate>);
    c.fn("ExtraPackageIsDone", &ExtraResUpdater::isDone);
    // Read inside a function, so scripts get the size as it is at the call and not as it was when
    // the class was bound. The same goes for the downloaded size below.
    c.fn("GetExtraPackageSize", [] { return ExtraResUpdater::extraPackSize; });
    c.fn("GetCurrDownExtraPackageSize", [] { return ExtraResUpdater::downloadedSize; });
}

// ---- Cameras and the screen ----

void GetLookAtPosBias(Out<float> x, Out<float> y, Out<float> z) {
    // Read once into a local, so the three numbers belong to the same moment.
    const Vector3 bias = ServiceOf<RenderSystemManager>().GetLookAtPosBias();
    x = bias.x, y = bias.y, z = bias.z;
}

void BindView(script::Class<EngineBridgeManager>& c) {
    c.fn("CloseRender", OnService<&RenderSystemManager::CloseRender>);
    c.fn("OpenRender", OnService<&RenderSystemManager::OpenRender>);
    c.fn("GetCameraRotation", OnService<&RenderSystemManager::GetCameraEulerAngles>);
    c.fn("GetCameraFar", &EngineBridge::GetCameraFar);
    // Scripts give the distance first and the world second, the engine the other way round.
    // Binding the function directly would mix them up.
    c.fn("SetCameraFar", [](float distance, core::WorldType world) { EngineBridge::SetCameraFar(world, distance); });
    c.fn("SetFov", &EngineBridge::SetFov);
    c.fn("SetCameraLookAtDistance", &EngineBridge::SetCameraLookAtDistance);
    c.fn("GetCameraLookAtDistance", &EngineBridge::GetCameraLookAtDistance);
    c.fn("SetCameraLookAtAngle", &EngineBridge::SetCameraLookAtAngle);
    c.fn("GetCameraLookAtAngle", &EngineBridge::GetCameraLookAtAngle);
    c.fn("SetCameraRotateAngle", &EngineBridge::SetCameraRotateAngle);
    c.fn("GetCameraRotateAngle", &EngineBridge::GetCameraRotateAngle);
    c.fn("SetCameraBias", [](Floats bias) { ServiceOf<RenderSystemManager>().SetCameraBias(FromList<Vector3>(bias)); });
    c.fn("SetLookAtHeightBias", OnService<&RenderSystemManager::SetLookAtHeightBias>);
    c.fn("GetLookAtHeightBias", OnService<&RenderSystemManager::GetLookAtHeightBias>);
    c.fn("SetLookAtPosBias", OnService<&RenderSystemManager::SetLookAtPosBias>);
    c.fn("GetLookAtPosBias", &GetLookAtPosBias);

    c.fn("GetScreenWidth", [] { return ui::UITools::GetScreenSize().x; });
    c.fn("GetScreenHeight", [] { return ui::UITools::GetScreenSize().y; });
    // The two numbers are taken and ignored; the result is the same whatever a script passes.
    c.fn("GetScreenSize", [](float, float) { return ui::UITools::GetScreenSize(); });
}

// ---- Skills, which the client calls elements ----

ElementAnimationInfo AnimationOf(int elementId) {
    ElementAnimationInfo info;
    // After a failed lookup the listed figures are set to 0, whatever `info` held.
    // GetElementAttackTime and GetElementAnim therefore give 0 for an unknown skill, and
    // HasElementAnimationInfo tells that from a real 0.
    if (!ServiceOf<ElementCombineManager>().GetElementAnimationInfo(elementId, info))
        info = {.StartTime = 0, .AttackTime = 0, .ActionId = 0, .SecondActionId = 0};
    return info;
}
/// The figures are 0 where there is nobody.
bool CanCreateElement(int elementId, std::uint32_t source, std::uint32_t target) {
    const auto settings = ServiceOf<ElementCombineManager>().GetElementSettings(elementId);
    // A skill without settings may be created. Otherwise each required side must have a figure: if
    // a target is required, source 7 with target 0 gives false, and source 0 with target 9 gives
    // true as long as no source is required.
    return !settings || ((source != 0 || !settings->RequiresSource) && (target != 0 || !settings->RequiresTarget));
}
float GetElementMinBlankTime(int elementId) {
    const auto settings = ServiceOf<ElementCombineManager>().GetElementSettings(elementId);
    // An unknown skill gives 0, the same as one whose settings say 0.
    return settings ? settings->MinBlankTime : 0;
}
void PreLoadElementsResource(const List<int>& elementIds, bool locked, int callback) {
    // Skills are first turned into the ids of the resources that they use, and those are loaded.
    // The value handed to the callback is ignored, so the script hears that the loading has ended
    // but nothing about how.
    Engine().PreloadResourceIds(EngineBridge::GetElementResIds(Need(elementIds)), locked,
                                [callback](const engine::Value&) {
                                    // 0 means that no script waits. The call is put in the queue,
                                    // not made from inside the loader.
                                    if (callback != 0) script::LuaCallbackQueue::AddCallback(callback);
                                });
}

void BindElementFunctions(script::Class<EngineBridgeManager>& c) {
    c.fn("HasElementAnimationInfo", [](int elementId) {
        ElementAnimationInfo info;
        return ServiceOf<ElementCombineManager>().GetElementAnimationInfo(elementId, info);
    });
    c.fn("GetElementAttackTime", [](int elementId) { return AnimationOf(elementId).AttackTime; });
    c.fn("GetElementAnim", [](int elementId) { return AnimationOf(elementId).ActionId; });
    c.fn("CanCreateElement", &CanCreateElement);
    c.fn("PreLoadElementsResource", &PreLoadElementsResource, true, 0);
    c.fn("GetElementUseInfoString", &bridge::ElementBridgeManager::GetElementUseInfoString);
    c.fn("ClearAllElementCombine", [] { ServiceOf<ElementCombineManager>().ClearAllCombines(false, true); });
    c.fn("GetElementMinBlankTime", &GetElementMinBlankTime);
}

// ---- Quality and limits ----

void SetGameQuality(int level) {
    // Every unknown number falls back to low quality, so a bad value from a script can't reach the
    // engine.
    if (level != QualityLevel::eMidQuality && level != QualityLevel::eHighQuality) level = QualityLevel::eLowQuality;
    // Scripts may set the quality before there is an engine. Engine() isn't meant for that case,
    // so the level then goes to QualityLevel directly.
    if (client::GameGlobal::Engine)
        Engine().SetGameQuality(level);
    else
        QualityLevel::SetQLevel(level);
}
void CollectGarbage() {
    // Both the bridge and its Lua state can be absent, and then nothing is done. Two passes are
    // needed because Lua only runs the finalizers of dead objects after the first; their memory is
    // freed by the next.
    if (const auto& scripts = script::LuaEngineBridge::Instance; scripts && scripts->lua())
        scripts->lua()->DoString("collectgarbage() collectgarbage()");
}

void BindQuality(script::Class<EngineBridgeManager>& c) {
    c.fn("SetGameQuality", &SetGameQuality);
    c.fn("GetGameQuality", &QualityLevel::QLevel);
    c.fn("GetDeviceLevel", &GameConfig::GetDeviceLevel);
    c.fn("MaxShowComplexObjectNums", &EngineBridge::MaxShowComplexObjectNums);
    c.fn("SetMaxShowComplexObjectNum", &EngineBridge::SetMaxShowComplexObjectNum);
    c.fn("SetMaxSameTimeElementCombineNums", &EngineBridge::SetMaxSameTimeElementCombineNums);
    c.fn("SetMaxSameTimeCreatedEleNums", &EngineBridge::SetMaxSameTimeCreatedEleNums);
    c.fn("SetMaxTrailBehaviour", &EngineBridge::SetMaxTrailBehaviour);
    c.fn("SetInstObjectLimit", &EngineBridge::SetInstObjectLimit);
    c.fn("Debug_SetMaxShowComplexObjectNum", &EngineBridge::Debug_SetMaxShowComplexObjectNum);
    c.fn("Debug_SetMaxShowElementNums", &EngineBridge::Debug_SetMaxShowElementNums);
    c.fn("Debug_SetCacheModel", &EngineBridge::Debug_SetCacheModel);
    c.fn("Debug_SetCacheEffect", &EngineBridge::Debug_SetCacheEffect);

    c.fn("GetTime", &GameConfig::Time);
    c.fn("GetFps", &GameConfig::GetFps);
    c.fn("GetSystemInfo", &GameConfig::GetSystemInfo);
    // This and EndSample do nothing, but the names must exist: a script that calls a missing
    // function stops with an error.
    c.fn("BeginSample", [](const std::string&) {});
    c.fn("EndSample", [] {});
    c.fn("gc", &CollectGarbage);
}

}  // namespace

// All groups add to the same script class, so a name should be used in only one of them. To add a
// function, put it in the Bind function of its area; a new group also has to be called here.
void BindEngineBridge(script::Binder& binder) {
    auto c = binder.cls<EngineBridgeManager>("luaBridge.EngineBridge.EngineBridgeManager");
    BindMaps(c);
    BindFigures(c);
    BindResources(c);
    BindView(c);
    BindElementFunctions(c);
    BindQuality(c);
    c.ctor();
}

}  // namespace bindings
