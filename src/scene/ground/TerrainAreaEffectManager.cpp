/*
 * Keeps fog on the closed areas of the open map. Start asks for the textures once the map has a
 * closed area; SingletonUpdate waits for them, then builds the mask and adds the effect to the
 * true world, and to the cut-scene world while that is in use. A change of the states goes through
 * Refresh, which builds the mask anew or stops the effect. While isShown_ is true data_ is there;
 * Stop resets both.
 */
#include "scene/ground/TerrainAreaEffectManager.h"

#include <algorithm>

#include "core/enums/ServiceTypes.h"
#include "engine/objects/Guard.h"
#include "render/camera/RenderSystemManager.h"
#include "render/depth/CustomDepthTexture.h"
#include "render/posteffect/PostEffectManager.h"
#include "scene/blocks/GroundBlocks.h"
#include "scene/maps/SceneEngine.h"
#include "script/calls/CsCallLuaMgr.h"

namespace scene {

using core::PostEffectKind;
using render::PostEffectManager;

ENGINE_DEFINE(TerrainAreaEffectManager, core::Singleton, "Tessark.SceneSystem.SceneSystem3D.TerrainAreaEffectManager") {
}

namespace {

int CurrentVisit() {
    return SceneEngine::Instance ? SceneEngine::Instance->GetVisit() : 0;
}

}  // namespace

TerrainAreaEffectManager::TerrainAreaEffectManager()
    : Service(true, core::SingletonUpdateType::eTerrainAreaEffectManager, core::eTerrainAreaEffectManager) {}
TerrainAreaEffectManager::~TerrainAreaEffectManager() = default;

void TerrainAreaEffectManager::InitSingleton() {
    asMapAreas_.emplace(*this);
    asTerrainAreas_.emplace(*this);
}

void TerrainAreaEffectManager::UnInitSingleton() {
    // Before the two below go, so that the manager still answers as MapAreas while its masks are
    // taken down.
    Clear();
    asMapAreas_.reset();
    asTerrainAreas_.reset();
}

void TerrainAreaEffectManager::SingletonUpdate(float, float deltaTime) {
    if (data_ && !isShown_ && data_->AllTexLoaded()) {
        // Comes before BuildMask, which does nothing without it, and before the Init of the masks,
        // as GetTextures gives none until then.
        isShown_ = true;
        BuildMask();
        Apply(World::eTrueWorld);
        if (isInCutScenes_) Apply(World::eCutSceneWorld);
    }
    // At the end of a vanishing, Refresh builds the mask without the mark on that area, or stops
    // the effect if no closed area is left.
    if (vanish_.IsVanishing() && !vanish_.Update(deltaTime)) Refresh();
}

// ---- Maps ----

void TerrainAreaEffectManager::BeginMap(const MapInfo& map, const TerrainTypeData3D& ground) {
    map_ = &map;
    ground_ = &ground;
    areas_ = {{0, 0, 0, 0}};
    // The top byte of a cell is its area: 0x05001234 lies in area 5. 0 stands for no area and
    // isn't entered.
    if (ground.areaCount > 0)
        for (const std::uint32_t cell : ground.cells)
            if (const int area = static_cast<int>(cell >> 24)) areas_.Set(area, true);
    visit_ = CurrentVisit();
    // States of another visit are dropped, which opens all areas. On visit 7 those of 7 stay, as
    // do those of 0, and those of 6 go.
    if (statesVisit_ != 0 && statesVisit_ != visit_) states_ = {};
    statesVisit_ = visit_;
    Start();
}

void TerrainAreaEffectManager::EndMap() {
    Stop();
    // States that scripts have set under another visit by now are kept for the map to come.
    if (statesVisit_ == visit_) states_ = {};
    map_ = nullptr;
    ground_ = nullptr;
    areas_ = {{0, 0, 0, 0}};
}

// ---- Areas ----

void TerrainAreaEffectManager::SetAreaStates(const TerrainAreaStates& states) {
    // Also where the states are the same, for they now belong to this visit, and BeginMap and
    // EndMap decide by that whether to keep them.
    statesVisit_ = CurrentVisit();
    if (states_ == states) return;
    states_ = states;
    Refresh();
}

void TerrainAreaEffectManager::SetAreaState(int area, bool isOpen, TerrainAreaVanish::Options vanish) {
    TerrainAreaStates states = states_;
    states.Set(area, isOpen);
    // Only a closed area that opens has fog to lose slowly.
    if (!isOpen || states == states_) return SetAreaStates(states);
    statesVisit_ = CurrentVisit();
    states_ = states;
    render::MapMask* mask = isShown_ ? GetMapMask(World::eTrueWorld) : nullptr;
    if (!mask) return Refresh();
    // The area is open in states_ by now, so the mask has to be told of it separately, or no fog
    // would be left to thin out. It takes one area only: another that is still vanishing loses its
    // fog at once.
    BuildMask(area);
    vanish_.Begin(*mask, vanish);
}

bool TerrainAreaEffectManager::HasFog() const {
    bool hasFog = false;
    // Areas that the map has and that aren't open: 0110 with 0010 open leaves 0100. Without a map
    // areas_ is 0, so there is no fog.
    for (std::size_t i = 0; i < areas_.words.size(); ++i) hasFog |= (areas_.words[i] & ~states_.words[i]) != 0;
    return hasFog;
}

void TerrainAreaEffectManager::Refresh() {
    if (!HasFog()) return Stop();
    Start();
    // Does nothing while the textures are loading; SingletonUpdate makes up for it.
    BuildMask();
}

bool TerrainAreaEffectManager::IsInClosedArea(float x, float z) const {
    if (!waysShunClosed_ || !ground_) return false;
    // Fractions are cut off, so 12.7 falls into cell 12.
    const int area = ground_->GetTerrainAreaIndex(static_cast<int>(x), static_cast<int>(z));
    return area != 0 && IsAreaMasked(area);
}

void TerrainAreaEffectManager::BuildMask(int vanishing) {
    if (!isShown_ || !ground_) return;
    data_->BuildMask(*ground_, states_, vanishing);
}

// ---- The effect ----

void TerrainAreaEffectManager::Start() {
    if (!data_ && isEnabled_ && isUsed_ && HasFog()) data_ = std::make_shared<TerrainAreaData>();
}

void TerrainAreaEffectManager::Stop() {
    // Has to be first, while the mask still has the material whose keyword it switches off.
    vanish_.Clear();
    RemoveFrom(World::eTrueWorld);
    RemoveFrom(World::eCutSceneWorld);
    isShown_ = false;
    data_.reset();
}

void TerrainAreaEffectManager::Clear() {
    Stop();
    states_ = {};
}

void TerrainAreaEffectManager::Apply(World world) {
    PostEffectManager* effects = PostEffectManager::Instance;
    if (!effects) return;
    const render::RenderSystemManager* cameras = render::RenderSystemManager::Instance;
    engine::Camera* camera = cameras ? cameras->GetWorldCamera(world) : nullptr;
    if (camera && hasOwnBuffers_) camera->GetNode().GetOrAddComponent<render::CustomDepthTexture>();
    effects->AddPostEffect(world, PostEffectKind::eMapMask);
    if (render::MapMask* mask = GetMapMask(world)) mask->Init();
}

void TerrainAreaEffectManager::RemoveFrom(World world) {
    if (PostEffectManager::Instance) PostEffectManager::Instance->RemovePostEffect(world, PostEffectKind::eMapMask);
    const render::RenderSystemManager* cameras = render::RenderSystemManager::Instance;
    engine::Camera* camera = cameras ? cameras->GetWorldCamera(world) : nullptr;
    if (camera && hasOwnBuffers_) engine::Destroy(camera->GetNode().GetComponent<render::CustomDepthTexture>());
}

render::MapMask* TerrainAreaEffectManager::GetMapMask(World world) {
    const PostEffectManager* effects = PostEffectManager::Instance;
    const render::PostEffect* effect = effects ? effects->GetEffect(world, PostEffectKind::eMapMask) : nullptr;
    return effect ? dynamic_cast<render::MapMask*>(effect->PostEffectScript()) : nullptr;
}

void TerrainAreaEffectManager::SetEnable(bool enabled) {
    isEnabled_ = enabled;
    if (PostEffectManager* effects = PostEffectManager::Instance)
        for (World world : {World::eTrueWorld, World::eCutSceneWorld})
            effects->SetEffectEnabled(world, PostEffectKind::eMapMask, enabled);
    // Clear forgets the states as well, so fog is back after enabling only if areas have been
    // closed since.
    if (enabled)
        Start();
    else
        Clear();
}

void TerrainAreaEffectManager::SetUseTerrainAreaEffect(bool used) {
    isUsed_ = used;
    if (!used) Clear();
}

void TerrainAreaEffectManager::SetEffectParams(const render::MapMaskParams& params) {
    // Kept for masks that come later and ask GetParams.
    params_ = params;
    if (render::MapMask* mask = GetMapMask(World::eTrueWorld)) mask->ApplyParams(params_);
}

void TerrainAreaEffectManager::ResetEffectParams() {
    params_.Reset();
    SetEffectParams(params_);
}

void TerrainAreaEffectManager::SetTestDepthOnly(bool depthOnly) {
    const render::MapMask* mask = GetMapMask(World::eTrueWorld);
    engine::Material* material = mask ? mask->GetMaterial() : nullptr;
    if (!material) return;
    if (depthOnly)
        material->EnableKeyword("TestDepthOnly");
    else
        material->DisableKeyword("TestDepthOnly");
}

void TerrainAreaEffectManager::SetUseCustomDepth(bool use) {
    // Needs the old value: RemoveFrom takes the depth component off the camera only while
    // hasOwnBuffers_ is set. Start then asks for the textures again, and SingletonUpdate puts the
    // effect back.
    Stop();
    hasOwnBuffers_ = use;
    Start();
}

// ---- Questions ----

render::MapAreas::Textures TerrainAreaEffectManager::GetTextures() const {
    return isShown_ ? data_->GetTextures() : Textures();
}

engine::Vector2 TerrainAreaEffectManager::GetMapSize() const {
    return map_ ? engine::Vector2{static_cast<float>(map_->width), static_cast<float>(map_->height)}
                : engine::Vector2();
}

bool TerrainAreaEffectManager::HasTransparentTerrain() const {
    std::vector<std::int32_t> maps;
    // Where the script fails the list stays empty, and the answer is false.
    engine::Guard("Get_MapMask_TransparentMapID", [&] { maps = script::CsCallLuaMgr::Get_MapMask_TransparentMapID(); });
    return map_ && std::ranges::count(maps, map_->mapId) > 0;
}

void TerrainAreaEffectManager::EnterCutSceneWorld() {
    // Remembered even before the textures are there, so that SingletonUpdate can add the effect
    // here too.
    isInCutScenes_ = true;
    if (isShown_) Apply(World::eCutSceneWorld);
}

void TerrainAreaEffectManager::LeaveCutSceneWorld() {
    isInCutScenes_ = false;
    RemoveFrom(World::eCutSceneWorld);
}

}  // namespace scene
