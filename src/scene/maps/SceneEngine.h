#pragma once

#include <memory>
#include <optional>

#include "client/global/GameParts.h"
#include "core/objects/Service.h"
#include "core/questions/SceneProxy.h"
#include "engine/objects/Listeners.h"
#include "scene/maps/LoadedScene.h"

namespace scene {

/// Opens maps, one at a time, and knows the one that is open:
///
///     SceneEngine::Instance->Go(mapId, preloader, position);
///     SceneEngine::Instance->Scene().GetTerrainType(x, z);       // 0 while no map is open
///
/// Maps come and go at the start of its update, never within a call: whoever asks for another map from inside a map's
/// callback is safe. SceneEngine3D and SceneEngine2D are its two kinds. Earlier floors ask it through core::SceneProxy.
/// Main thread only.
class SceneEngine : public core::Service<SceneEngine>, public core::SceneProxy, public client::SceneSettings {
    ENGINE_TYPE(SceneEngine);

public:
    SceneEngine();
    ~SceneEngine() override;

    // ---- Changing maps ----

    /// Opens a map in the next frame, in place of the current one, which is unloaded. False for the map that is current
    /// already, or on its way. The preloader is reset before it serves the new map.
    bool Go(int mapId, std::shared_ptr<resource::ResPreloader> preloader, engine::Vector3 position);
    /// False without one. It is gone for all questions at once, and from the picture in the next frame.
    bool UnloadCurrentScene();

    /// The open map, or the one that loads; the answers of a client without a map while there is none.
    LoadedScene& Scene() const;
    /// 0 for none. A map whose load has failed isn't current.
    int GetCurrentMapId() const { return currentMapId_; }
    /// A number for the stay on the current map, also while it is on its way: the same map has another one next time.
    /// 0 without a map.
    int GetVisit() const { return currentMapId_ ? visit_ : 0; }
    bool IsCurrentMapLoaded() const { return Scene().IsLoaded(); }
    bool IsSceneLoaded(int mapId) const { return mapId != 0 && Scene().GetMapId() == mapId && Scene().IsLoaded(); }
    /// 0 to 1; see LoadedScene.
    float GetLoadProgress(int kind) const { return Scene().GetLoadProgress(kind); }

    /// The open map's music ends, and begins anew when that is taken back. Scripts reach it by its name.
    void SetMusicStopped(bool isStopped) { Scene().SetMusicStopped(isStopped); }

    /// After a map was built, before its things are there.
    engine::Listeners<> m_onSceneInit;
    /// After a map has gone, before the next one comes.
    engine::Listeners<> m_onSceneEnd;

    // ---- Ways and places ----

    /// Gives a list that is valid until the next search, and empty where there is no way.
    const PathPoints& GetPath(float fromX, float fromZ, float toX, float toZ);
    const PathPoints& GetLimitedAStarPath(float fromX, float fromZ, float toX, float toZ, int limit);
    /// True where the way is free; scripts see it the other way round.
    bool IsLineBlock(float fromX, float fromZ, float toX, float toZ, engine::Vector3& point) const {
        return ProbeLine(fromX, fromZ, toX, toZ, point);
    }
    /// For the open map and all after it. None lifts it.
    void SetLogicCheck(LogicCheckHandler handler);
    const LogicCheckHandler& GetLogicCheck() const { return logicCheck_; }
    /// Whether it takes part in searches for ways, on maps that open from now on.
    bool UsesLogicCheck() const { return useLogicCheck_; }
    void UseLogicCheck(bool use) override { useLogicCheck_ = use; }
    /// Nothing to do: the fog on maps reads the camera's own depth.
    void AttachCustomDepthTexture() override {}

    /// What the picture follows, and the ground under the pointer from then on.
    void SetFocus(engine::Vector3 focus);
    engine::Vector3 GetFocusPosition() const { return Scene().GetFocusPosition(); }
    engine::Vector3 GetPointerWorldPosition() const { return pointerPosition_; }

    // ---- What earlier floors ask ----

    float GetHeight(core::WorldType world, float x, float z) const override;
    bool HasSceneHeight() const override { return IsCurrentMapLoaded(); }
    void ClampFocus(float x, float z, engine::Vector3& focus) const override;
    bool IsWalkable(float x, float z) const override { return Scene().CanArrive(x, z); }
    bool CanArriveXYZ(float x, float /*y*/, float z) const override { return Scene().CanArrive(x, z); }
    bool ProbeLine(float fromX, float fromZ, float toX, float toZ, engine::Vector3& point) const override;
    bool FindPath(float fromX, float fromZ, float toX, float toZ, PathPoints& path) override;
    bool FindPathFar(float fromX, float fromZ, float toX, float toZ, PathPoints& path) override;
    bool FindPathFor(float, float, float, float, PathPoints&, const engine::Value&) override { return false; }
    void MoveFocus(float x, float z) override { SetFocus({x, 0, z}); }
    /// Pixels.
    void SetCameraShakeOffset(float x, float y, float z) override;
    bool RayMap(float x, float y, engine::Vector3& point, engine::Rect view) const override;
    engine::AnyHandle CaptureMiniMap() override;

    // ---- Singleton ----

    void InitSingleton() override;
    void UnInitSingleton() override;
    void SingletonUpdate(float time, float deltaTime) override;
    void PrepareRender() override {
        if (scene_) scene_->LateTick();  // one sees it until it is gone
    }
    void OnEngineQualityLevelChange(int level) override;

protected:
    virtual std::unique_ptr<LoadedScene> MakeScene() = 0;

private:
    struct Request {
        std::shared_ptr<resource::ResPreloader> preloader;
        engine::Vector3 position;
    };
    void ProcessMapChange();
    void CloseScene();
    bool OpenScene(const Request& request);

    int currentMapId_ = 0, visit_ = 0;
    std::optional<Request> request_;
    std::unique_ptr<LoadedScene> scene_;
    bool isClosing_ = false;  ///< the scene counts as gone, and goes with the next update
    LogicCheckHandler logicCheck_;
    bool useLogicCheck_ = true;
    engine::Vector3 pointerPosition_;
    PathPoints path_;
    std::optional<core::Provided<core::SceneProxy>> asScene_;
    std::optional<core::Provided<client::SceneSettings>> asSettings_;
};

}  // namespace scene
