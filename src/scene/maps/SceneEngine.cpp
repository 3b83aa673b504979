/*
 * Changes maps in two steps and passes questions on to the map that is open. Go and
 * UnloadCurrentScene only note what is wanted, in request_ and isClosing_; the next
 * SingletonUpdate destroys the old scene, opens the new one, ticks it and tells the listeners once
 * it is loaded. Almost all other methods forward to Scene(), which hands out an empty LoadedScene
 * while there is no map or the old one is closing, so they need no null check of their own.
 */
#include "scene/maps/SceneEngine.h"

#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/enums/ServiceTypes.h"
#include "core/log/FrameworkLog.h"
#include "engine/host/Input.h"
#include "engine/log/Log.h"
#include "render/camera/RenderSystemManager.h"
#include "resource/items/ResourceManager.h"
#include "resource/registry/ResPreloader.h"

namespace scene {

using core::FrameworkLog;
using engine::Vector3;

ENGINE_DEFINE(SceneEngine, core::Singleton, "Tessark.SceneSystem.SceneEngine") {
    type.Method("SetMusicStopped", &SceneEngine::SetMusicStopped)
        .Method("GetCurrentMapId", &SceneEngine::GetCurrentMapId)
        .Method("IsCurrentMapLoaded", &SceneEngine::IsCurrentMapLoaded)
        .Method("IsSceneLoaded", &SceneEngine::IsSceneLoaded)
        .Method("SetFocus", &SceneEngine::SetFocus)
        .Method("GetFocusPosition", &SceneEngine::GetFocusPosition)
        .Method("GetPointerWorldPosition", &SceneEngine::GetPointerWorldPosition);
}

SceneEngine::SceneEngine() : Service(true, core::SingletonUpdateType::eSceneSingleton, core::eSceneSingleton) {}
SceneEngine::~SceneEngine() = default;

void SceneEngine::InitSingleton() {
    asScene_.emplace(*this);
    asSettings_.emplace(*this);
}

// The scene closes first, so listeners of m_onSceneEnd run while asScene_ and asSettings_ are
// still set.
void SceneEngine::UnInitSingleton() {
    CloseScene();
    request_.reset();
    currentMapId_ = 0;
    asScene_.reset();
    asSettings_.reset();
}

LoadedScene& SceneEngine::Scene() const {
    static LoadedScene none;
    return scene_ && !isClosing_ ? *scene_ : none;
}

// ---- Changing maps ----

bool SceneEngine::Go(int mapId, std::shared_ptr<resource::ResPreloader> preloader, Vector3 position) {
    if (mapId == currentMapId_) return false;
    if (request_) FrameworkLog::Warning("change map so fast, please hold on!");
    // This also drops a request that hasn't been served, so the last of several calls in one frame
    // wins. It sets currentMapId_ to 0 and must therefore come before the new id is stored.
    UnloadCurrentScene();
    if (preloader) preloader->Reset();
    currentMapId_ = mapId;
    ++visit_;
    request_ = Request{std::move(preloader), position};
    return true;
}

bool SceneEngine::UnloadCurrentScene() {
    const bool isThere = currentMapId_ != 0;
    request_.reset();
    currentMapId_ = 0;
    // The scene is only marked, not destroyed, because this call may come from within its own
    // Tick.
    isClosing_ = scene_ != nullptr;
    if (scene_) scene_->StopLoading();
    return isThere;
}

void SceneEngine::SingletonUpdate(float, float deltaTime) {
    if (request_ || isClosing_) ProcessMapChange();
    if (!scene_) return;
    // Taken before Tick, so that the step from loading to loaded is seen in just one update and
    // m_onSceneInit is told once per map.
    const bool wasLoaded = scene_->IsLoaded();
    scene_->Tick(deltaTime);
    // A callback within Tick may have asked for another map; then this one is no longer announced.
    if (isClosing_ || request_ || scene_->GetState() == LoadedScene::State::eLoading || wasLoaded) return;
    // Neither loading nor loaded means that the load failed. The map stops being current now, and
    // its scene goes with the next update.
    if (!scene_->IsLoaded()) {
        UnloadCurrentScene();
        return;
    }
    // The handler may have been set before this map had a grid, so it is handed over again. The
    // parameter is a copy, which makes passing the member itself harmless.
    SetLogicCheck(logicCheck_);
    m_onSceneInit.Tell("a listener for new maps");
}

void SceneEngine::ProcessMapChange() {
    CloseScene();
    // Read after CloseScene, so a Go from an m_onSceneEnd listener still replaces the request. It
    // is emptied before opening, so a Go during OpenScene is kept for the next update.
    const std::optional<Request> request = std::exchange(request_, std::nullopt);
    if (!request) return;
    // Phones with little memory have no room for two maps.
    if (auto* resources = resource::ResourceManager::Instance) resources->CleanUpAllManagers();
    if (OpenScene(*request)) return;
    engine::Log::Error("LoadScene--" + std::to_string(currentMapId_) + " fail!");
    // LoadScene may have failed after the scene was made. With the id back at 0, Go accepts the
    // same map again instead of taking it for the current one.
    scene_.reset();
    currentMapId_ = 0;
}

// The scene is destroyed before the listeners hear of it, so Scene() already gives them the empty
// one. They are also told of a map that closes while it still loads, which m_onSceneInit never
// announced.
void SceneEngine::CloseScene() {
    isClosing_ = false;
    if (!scene_) return;
    scene_.reset();
    m_onSceneEnd.Tell("a listener for the end of maps");
    core::GameConfig::FreeMemory();
}

// False leaves the cleaning up to ProcessMapChange: without a table row no scene was made, after a
// failed LoadScene there is one.
bool SceneEngine::OpenScene(const Request& request) {
    std::shared_ptr<const MapInfo> row = MapTable::Find(currentMapId_);
    if (!row) return false;
    scene_ = MakeScene();
    if (!scene_->LoadScene(std::move(row), request.preloader, request.position)) return false;
    if (render::RenderSystemManager* cameras = render::RenderSystemManager::Instance) cameras->ApplyCameraConfig();
    return true;
}

// ---- Ways and places ----

const PathPoints& SceneEngine::GetPath(float fromX, float fromZ, float toX, float toZ) {
    // GetPath and GetLimitedAStarPath share path_, so each overwrites the other's result. Clearing
    // it first leaves it empty when there is no map.
    path_.clear();
    FindPath(fromX, fromZ, toX, toZ, path_);
    return path_;
}

const PathPoints& SceneEngine::GetLimitedAStarPath(float fromX, float fromZ, float toX, float toZ, int limit) {
    path_.clear();
    if (ScenePathFinder* ways = Scene().GetWays()) ways->FindLimitedPath({fromX, fromZ}, {toX, toZ}, limit, path_);
    return path_;
}

bool SceneEngine::FindPath(float fromX, float fromZ, float toX, float toZ, PathPoints& path) {
    ScenePathFinder* ways = Scene().GetWays();
    return ways && ways->FindPath({fromX, fromZ}, {toX, toZ}, path);
}

bool SceneEngine::FindPathFar(float fromX, float fromZ, float toX, float toZ, PathPoints& path) {
    ScenePathFinder* ways = Scene().GetWays();
    return ways && ways->FindRoadPath({fromX, fromZ}, {toX, toZ}, path);
}

bool SceneEngine::ProbeLine(float fromX, float fromZ, float toX, float toZ, Vector3& point) const {
    ScenePathFinder* ways = Scene().GetWays();
    return ways && ways->WalkStraight({fromX, fromZ}, {toX, toZ}, point);
}

// The handler is kept for later maps and given to the open grid at once, if there is one, along
// with the current value of useLogicCheck_.
void SceneEngine::SetLogicCheck(LogicCheckHandler handler) {
    logicCheck_ = std::move(handler);
    if (PathGrid* grid = Scene().GetGrid()) grid->SetLogicCheck(logicCheck_, useLogicCheck_);
}

float SceneEngine::GetHeight(core::WorldType world, float x, float z) const {
    return world == core::WorldType::eTrueWorld ? Scene().GetHeight(x, z) : 0;
}

void SceneEngine::ClampFocus(float x, float z, Vector3& focus) const {
    if (IsCurrentMapLoaded()) Scene().ClampFocus(x, z, focus);
}

void SceneEngine::SetFocus(Vector3 focus) {
    if (!IsCurrentMapLoaded()) return;
    Scene().SetFocus(focus);
    // Moving the focus puts other ground under a pointer that stands still, so its place is worked
    // out anew. The empty view has no effect, since RayMap ignores that argument.
    const engine::Vector2 pointer = engine::Input::MousePosition();
    RayMap(pointer.x, pointer.y, pointerPosition_, {});
}

void SceneEngine::SetCameraShakeOffset(float x, float y, float z) {
    constexpr float kPixels = core::ScreenConfig::PixelsPerUnit;
    // Only x and y are turned from pixels into units: an x of twice PixelsPerUnit becomes 2, while
    // z passes unchanged.
    Scene().SetFocusOffset({x / kPixels, y / kPixels, z});
}

bool SceneEngine::RayMap(float x, float y, Vector3& point, engine::Rect) const {
    return Scene().RayMap(x, y, point);
}

engine::AnyHandle SceneEngine::CaptureMiniMap() {
    return Scene().GetHeightMapTexture();
}

void SceneEngine::OnEngineQualityLevelChange(int) {
    Scene().OnQualityLevelChanged();
}

}  // namespace scene
