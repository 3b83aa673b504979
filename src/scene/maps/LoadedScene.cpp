/*
 * Takes a map from its table entry to a running SceneMap and answers questions about its ground.
 * LoadScene starts the package and the preloads; Tick then waits for both, and Finish reads the
 * file, builds the ways and has the subclass open the map. From then on Tick drives map and music.
 * Any failure on the way goes through Fail, which ends the loading for good. Queries may come at
 * any time, and give 0, false or nothing while what they need isn't there.
 */
#include "scene/maps/LoadedScene.h"

#include <algorithm>
#include <cmath>

#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "core/service/QualityLevel.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"
#include "resource/registry/ResPreloader.h"
#include "scene/blocks/GroundBlocks.h"
#include "scene/blocks/PathBlocks.h"
#include "scene/package/SceneCfgResource.h"
#include "scene/package/SceneDataFile.h"

namespace scene {

using core::ScreenConfig;
using engine::Vector3;

namespace {

/// The ground's kinds stand in cells of one unit.
int CellOf(float place) {
    // Rounds down instead of towards zero, so that -0.5 falls into cell -1 and not into cell 0.
    return engine::Saturate<int>(std::floor(place));
}

/// Half of what an orthographic camera sees. Others see to the horizon: their focus may go up to the map's edges.
engine::Vector2 HalfView() {
    if (!ScreenConfig::Orthographic) return {};
    constexpr float kPixels = 2 * ScreenConfig::PixelsPerUnit;
    // Pixels divided by twice the pixels per unit: with 100 to a unit, a screen 1280 wide gives
    // half a view of 6.4 units.
    return {static_cast<float>(ScreenConfig::Width()) / kPixels, static_cast<float>(ScreenConfig::Height()) / kPixels};
}

}  // namespace

// Held from LoadScene until Finish or Fail. If the scene goes earlier, the optional's end switches
// the automatic quality on again.
LoadedScene::SteadyQuality::SteadyQuality() {
    core::QualityLevel::SetEnableAutoQLevel(false);
}
LoadedScene::SteadyQuality::~SteadyQuality() {
    core::QualityLevel::SetEnableAutoQLevel(true);
}

LoadedScene::LoadedScene() = default;
LoadedScene::~LoadedScene() {
    // The preloader is shared with the caller and may outlive the scene, so its work has to be
    // stopped here.
    StopLoading();
}

// ---- Loading ----

bool LoadedScene::LoadScene(std::shared_ptr<const MapInfo> map, std::shared_ptr<resource::ResPreloader> preloader,
                            Vector3 position) {
    // Kept even where false is returned, so the getters for the table's values answer all the
    // same. SetFocus below needs it too, and would do nothing without it.
    info_ = std::move(map);
    if (info_->sceneConfigId == 0 || (!core::GameConfig::Is3DGame() && info_->value5 == 0)) return false;
    steadyQuality_.emplace();
    preloader_ = preloader ? std::move(preloader) : std::make_shared<resource::ResPreloader>();
    preloader_->PassOverFailed();
    SetFocus(position);
    package_.Load({.id = info_->sceneConfigId});
    // package_ loads the same resource for itself; the entry here makes it count in the progress.
    // Of the preloads, ids of 0 or less are skipped.
    preloader_->AddResource(info_->sceneConfigId, 2, false, {}, "加载地图配置信息");
    for (int id : info_->preloadIds)
        if (id > 0) preloader_->AddResource(id, 1, false, {}, "进去场景预加载资源");
    return true;
}

void LoadedScene::StopLoading() {
    // Empties the member before the reset, so a second call does nothing. Without a preloader
    // UpdateLoading never gets to Finish.
    if (const auto preloader = std::exchange(preloader_, nullptr)) preloader->Reset();
}

void LoadedScene::Tick(float deltaTime) {
    if (state_ == State::eLoading) return UpdateLoading();
    if (state_ == State::eFailed) return;
    map_->Tick(focus_, deltaTime);
    if (music_) music_->Update(deltaTime);
}

void LoadedScene::UpdateLoading() {
    const resource::ResourceRef::State package = package_.GetState();
    // Neither there nor on its way means that it won't come, so the map fails at once without
    // waiting for the preloads.
    if (package != resource::ResourceRef::State::eThere && package != resource::ResourceRef::State::eOnItsWay)
        return Fail("there is no package " + std::to_string(info_->sceneConfigId));
    if (!preloader_) return;
    preloader_->Progress();
    // Both are needed: the preloader may have more to load than the package, and Finish reads the
    // package itself.
    if (package_.IsThere() && preloader_->IsDone()) Finish();
}

// The order counts: the file is read and checked before the ways are built from it, and the ways
// exist before Open, which may use GetGrid. Whatever standard exception one of these steps throws
// ends in Fail.
void LoadedScene::Finish() {
    try {
        file_ = MakeFile(*info_);
        const auto package = std::dynamic_pointer_cast<SceneCfgResource>(package_.Shared());
        if (!package) return Fail("resource " + std::to_string(info_->sceneConfigId) + " is no package of a map");
        package->ReadSceneFile(*file_);
        if (file_->LoadFailed())
            return Fail((info_->kind == MapKind::eDefault2D) == core::GameConfig::Is3DGame()
                            ? "one of them is flat, the map or the game"
                            : "its package is broken");
        ways_ = std::make_unique<Ways>(*file_, *info_);
        map_ = Open(info_, *file_);
    } catch (const std::exception& error) {
        return Fail(error.what());
    }
    // Must come before StartMusic, which does nothing until the scene is loaded. The preloader is
    // released only after Open has built the map.
    state_ = State::eLoaded;
    StartMusic();
    if (const auto preloader = std::exchange(preloader_, nullptr)) preloader->ReleaseAll();
    steadyQuality_.reset();
}

// The grid is declared first, as finder and drawing are built on it. The finder gets null where
// the file has no table of road points.
LoadedScene::Ways::Ways(const SceneDataFile& file, const MapInfo& map)
    : grid({.mapId = map.mapId,
            .width = file.blocked->width,
            .depth = file.blocked->height,
            .cellSize = {map.cellWidth, map.cellDepth},
            .mapSize = {static_cast<float>(map.width), static_cast<float>(map.height)},
            .isFlat = !core::GameConfig::Is3DGame(),
            .isUpright = core::GameConfig::Is2DGame()},
           file.blocked->cells, file.dynamicBlocks->records),
      finder(grid, file.roads->points, file.roadPointOfCell->hasTable ? &file.roadPointOfCell->table : nullptr) {
    file.roadPointOfCell->table.BuildIndex(file.blocked->width);
}

void LoadedScene::Fail(const std::string& why) {
    engine::Log::Error("Map " + std::to_string(GetMapId()) + " can't be opened: " + why);
    state_ = State::eFailed;
    // The map won't load any further, so the quality may adapt again.
    steadyQuality_.reset();
}

float LoadedScene::GetLoadProgress(int kind) {
    if (kind == 1) return map_ ? map_->GetLoadProgress() : 0;
    constexpr float kBeforeLast = 0.97f;
    constexpr int kLastSteps = 3;
    if (preloader_) return preloader_->Progress() * kBeforeLast;
    if (!IsLoaded()) return 0;
    // Once the preloader is gone, three calls give 0.97, 0.98 and 0.99, and those after them 1.
    // Each call counts, so asking twice in a frame moves the bar by two steps.
    return lastSteps_ < kLastSteps ? kBeforeLast + static_cast<float>(lastSteps_++) * 0.01f : 1;
}

void LoadedScene::StartMusic() {
    // Called both when loading ends and when the stop is taken back, so it checks both conditions:
    // music stopped during loading doesn't start with the map.
    if (IsLoaded() && !isMusicStopped_) music_.emplace(info_->soundIds, info_->soundInterval, info_->soundDelay);
}

void LoadedScene::SetMusicStopped(bool isStopped) {
    // Without a change the music plays on; otherwise a repeated call would start it anew.
    if (std::exchange(isMusicStopped_, isStopped) == isStopped) return;
    music_.reset();
    StartMusic();
}

void LoadedScene::LateTick() {
    // May be called while the map still loads, when there is nothing to move.
    if (map_) map_->LateTick();
}

void LoadedScene::OnQualityLevelChanged() {
    if (map_) map_->OnQualityLevelChanged();
}

// ---- The ground ----

int LoadedScene::GetTerrainType(float x, float z) const {
    // Asks for ways_ and not file_, here and in the getters below: file_ is set before the package
    // is read into it, while ways_ exists only once that has succeeded.
    return ways_ ? static_cast<int>(file_->terrain->GetTerrainType(CellOf(x), CellOf(z))) : 0;
}
bool LoadedScene::GetTerrainExtend(int x, int z, int flag) const {
    return ways_ && file_->terrain->GetTerrainFlag(x, z, flag);
}
std::uint32_t LoadedScene::GetTerrainExtendType(int x, int z) const {
    return ways_ ? static_cast<std::uint32_t>(file_->terrain->GetTerrainExtendType(x, z)) : 0;
}
int LoadedScene::GetTerrainAreaIndex(float x, float z) const {
    return ways_ ? file_->terrain->GetTerrainAreaIndex(CellOf(x), CellOf(z)) : 0;
}
std::span<const std::uint32_t> LoadedScene::GetTerrainAreaIds() const {
    // A view into the file's own cells, so it mustn't be kept longer than the scene.
    return ways_ ? std::span<const std::uint32_t>(file_->terrain->cells) : std::span<const std::uint32_t>();
}

// ---- The focus ----

void LoadedScene::ClampFocus(float x, float z, Vector3& focus) const {
    // Takes the place as it is, without keeping it inside the map, and leaves y alone.
    focus.x = x;
    focus.z = z;
}

float LoadedScene::StayInside(float place, int size, float halfView) {
    const auto edge = static_cast<float>(size);
    // With half a view of 6.4 on a map of 100, place 2 becomes 6.4 and 99 becomes 93.6. A map of
    // 10 is smaller than the view of 12.8 and gives its middle, 5; std::clamp would get a lower
    // bound above the upper one there.
    return edge < 2 * halfView ? edge / 2 : std::clamp(place, halfView, edge - halfView);
}

void LoadedScene::SetFocus(Vector3 focus) {
    // The map's size is needed, so a focus set before LoadScene is dropped. The height y passes
    // unchanged, and the map sees the new focus at the next Tick.
    if (!info_) return;
    const engine::Vector2 half = HalfView();
    focus_ = {StayInside(focus.x, info_->width, half.x), focus.y, StayInside(focus.z, info_->height, half.y)};
}

}  // namespace scene
