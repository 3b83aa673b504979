#pragma once

#include <optional>

#include "core/enums/WorldTypes.h"
#include "core/objects/Service.h"
#include "core/questions/TerrainAreas.h"
#include "scene/ground/TerrainAreaData.h"
#include "scene/ground/TerrainAreaVanish.h"

namespace scene {

class TerrainTypeData3D;
struct MapInfo;

/// Covers the areas of a 3D map with fog that the player hasn't opened yet.
///
///     auto& areas = *TerrainAreaEffectManager::Instance;
///     areas.SetAreaStates({{0, 0, 0, 0}});       // all closed
///     areas.SetAreaState(5, true);               // its fog vanishes
///
/// Scripts can say which are open before the map is there. That holds until the map ends; then all are open.
/// Main thread only.
class TerrainAreaEffectManager : public core::Service<TerrainAreaEffectManager>,
                                 public render::MapAreas,
                                 public core::TerrainAreas {
    ENGINE_TYPE(TerrainAreaEffectManager);

public:
    TerrainAreaEffectManager();
    ~TerrainAreaEffectManager() override;

    // ---- For the open map, which outlives its End ----

    void BeginMap(const MapInfo& map, const TerrainTypeData3D& ground);
    void EndMap();

    // ---- Which areas are open ----

    void SetAreaStates(const TerrainAreaStates& states);
    /// Fog comes at once, and takes some seconds to go.
    void SetAreaState(int area, bool isOpen, TerrainAreaVanish::Options vanish = {});
    bool IsAreaMasked(int area) const { return !states_.IsOpen(area); }
    /// On the open map. Ways shun such places, unless somebody has switched that off.
    bool IsInClosedArea(float x, float z) const;
    void SetAreaCheck(bool isOn) { waysShunClosed_ = isOn; }

    // ---- How it looks ----

    bool Enable() const { return isEnabled_; }
    /// Switching it off opens all areas. So does the next one.
    void SetEnable(bool enabled);
    bool UseTerrainAreaEffect() const { return isUsed_; }
    void SetUseTerrainAreaEffect(bool used);
    void SetEffectParams(const render::MapMaskParams& params);
    void ResetEffectParams();

    // For developers.
    void SetTestDepthOnly(bool depthOnly);
    /// Whether the camera draws into buffers of its own meanwhile. It looks the same.
    void SetUseCustomDepth(bool use);

    // ---- What MapMask and cut-scenes ask ----

    Textures GetTextures() const override;
    render::MapMaskParams GetParams() const override { return params_; }
    engine::Vector2 GetMapSize() const override;
    bool HasTransparentTerrain() const override;
    void EnterCutSceneWorld() override;
    void LeaveCutSceneWorld() override;

    void InitSingleton() override;
    void UnInitSingleton() override;
    void SingletonUpdate(float time, float deltaTime) override;

private:
    using World = core::WorldType;
    /// Some area of the open map is closed. Else the effect is off, and costs nothing.
    bool HasFog() const;
    /// After a change of the states.
    void Refresh();
    void Start();
    void Stop();
    /// Stops and opens all areas.
    void Clear();
    void Apply(World world);
    void RemoveFrom(World world);
    void BuildMask(int vanishing = 0);
    static render::MapMask* GetMapMask(World world);

    const MapInfo* map_ = nullptr;  ///< null without an open map, like the next
    const TerrainTypeData3D* ground_ = nullptr;
    TerrainAreaStates areas_{{0, 0, 0, 0}};  ///< which ones it has
    int visit_ = 0;                          ///< of that map, see SceneEngine

    TerrainAreaStates states_;
    int statesVisit_ = 0;  ///< to which map they belong; 0 for the next one
    render::MapMaskParams params_;
    bool isEnabled_ = true, isUsed_ = true, hasOwnBuffers_ = false, waysShunClosed_ = true;

    std::shared_ptr<TerrainAreaData> data_;  ///< while there is fog
    bool isShown_ = false, isInCutScenes_ = false;
    TerrainAreaVanish vanish_;
    std::optional<core::Provided<render::MapAreas>> asMapAreas_;
    std::optional<core::Provided<core::TerrainAreas>> asTerrainAreas_;
};

}  // namespace scene
