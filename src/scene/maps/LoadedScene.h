#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/maths/Vector.h"
#include "resource/items/ResourceRef.h"
#include "scene/maps/SceneBgmPlayer.h"
#include "scene/maps/SceneMap.h"
#include "scene/paths/BlockDrawing.h"
#include "scene/paths/ScenePathFinder.h"

namespace engine {
class Texture;
}
namespace object {
class DisplayObject;
}
namespace resource {
class ResPreloader;
}

namespace scene {

class SceneDataFile;

/// A map, from the moment that somebody wants to go there to its end: loads its package and what comes with it, then
/// has its SceneMap built, and answers for its ground.
///
/// LoadedScene3D and LoadedScene2D are its two kinds; both say what file they read and what they build. As it stands,
/// this class is the map of a client that has none open: 0, false or none for everything.
///
/// Positions are x and z on the ground, from 0 to the map's width and height. Main thread only.
class LoadedScene {
public:
    LoadedScene();
    /// All that the map has brought goes with it.
    virtual ~LoadedScene();
    LoadedScene(const LoadedScene&) = delete;
    LoadedScene& operator=(const LoadedScene&) = delete;

    // ---- Life, for the SceneEngine ----

    /// Once. The preloader is the caller's and may hold things that the map has to wait for. False where the table
    /// names no package for the map, or lacks what MapInfo tells of flat ones.
    bool LoadScene(std::shared_ptr<const MapInfo> map, std::shared_ptr<resource::ResPreloader> preloader,
                   engine::Vector3 position);
    /// It will never open: what it waits for goes, so that the caller can use the preloader anew.
    void StopLoading();
    /// Once a frame.
    void Tick(float deltaTime);
    /// After the cameras have moved.
    void LateTick();

    enum class State { eLoading, eLoaded, eFailed };
    /// eFailed says that the package is missing or broken; the log has the reason.
    State GetState() const { return state_; }
    bool IsLoaded() const { return state_ == State::eLoaded; }
    /// 0 to 1. Kind 1 tells of the map's things, any other of what has to be there before the map opens: from then on,
    /// three more calls bring the bar to its end.
    float GetLoadProgress(int kind);

    // ---- What the table says ----

    int GetMapId() const { return info_ ? info_->mapId : 0; }
    /// Null without a map.
    const MapInfo* GetMapInfo() const { return info_.get(); }
    int GetMapSizeW() const { return info_ ? info_->width : 0; }
    int GetMapSizeH() const { return info_ ? info_->height : 0; }
    int GetMapOption() const { return info_ ? info_->option : 0; }
    bool IsFlag14Set() const { return info_ && info_->flag14 == 1; }
    bool IsFlag15Set() const { return info_ && info_->flag15 == 1; }

    // ---- What one sees ----

    /// What the picture follows. Half the size of an orthographic view keeps it away from the map's edges.
    virtual void SetFocus(engine::Vector3 focus);
    engine::Vector3 GetFocusPosition() const { return focus_; }
    void SetFocusOffset(engine::Vector3 offset) { focusOffset_ = offset; }
    /// Where the focus would be for a place: (x, z) of a 3D map, (x, y) of a flat one.
    virtual void ClampFocus(float x, float z, engine::Vector3& focus) const;
    void OnQualityLevelChanged();
    /// Its music ends, and begins anew when that is taken back.
    void SetMusicStopped(bool isStopped);

    /// The ground under a place on the screen.
    virtual bool RayMap(float /*screenX*/, float /*screenY*/, engine::Vector3& /*point*/) const { return false; }
    float GetHeight(float x, float z) const { return map_ ? map_->GetHeight(x, z) : 0; }
    /// Loaded for the first who asks, who gets none until then.
    virtual engine::Handle<engine::Texture> GetHeightMapTexture() { return {}; }
    /// The small light that goes with a figure, where the map has one.
    virtual void ApplySceneLight(object::DisplayObject& /*figure*/, bool /*isOn*/) const {}
    /// Null until the map is loaded.
    SceneMap* GetMap() const { return map_.get(); }

    // ---- Where one can go ----

    /// All ways on the map: `if (ScenePathFinder* ways = scene.GetWays())`. Null until it is loaded.
    ScenePathFinder* GetWays() { return ways_ ? &ways_->finder : nullptr; }
    /// Its walls, and the gates that scripts close. Null until it is loaded.
    PathGrid* GetGrid() const { return ways_ ? &ways_->grid : nullptr; }
    /// For developers. Null until it is loaded.
    BlockDrawing* GetDrawing() { return ways_ ? &ways_->drawing : nullptr; }
    bool CanArrive(float x, float z) const { return ways_ && ways_->grid.IsWalkable({x, z}); }

    // ---- The ground's kinds and areas ----

    int GetTerrainType(float x, float z) const;
    /// One of the ground's flags, by its number; the second gives all of them.
    bool GetTerrainExtend(int x, int z, int flag) const;
    std::uint32_t GetTerrainExtendType(int x, int z) const;
    /// 0 for none.
    int GetTerrainAreaIndex(float x, float z) const;
    virtual int GetTerrainAreaCount() const { return 0; }
    /// The whole ground, a number for each unit of it, as TerrainTypeData has them.
    std::span<const std::uint32_t> GetTerrainAreaIds() const;

protected:
    /// An empty file of the map's kind.
    virtual std::shared_ptr<SceneDataFile> MakeFile(const MapInfo& /*map*/) const { return nullptr; }
    /// The package is there, and so are the ways: applies what the file says of the picture, and gives the map, built.
    /// What it throws fails the map.
    virtual std::unique_ptr<SceneMap> Open(std::shared_ptr<const MapInfo> /*map*/, const SceneDataFile& /*file*/) {
        return nullptr;
    }

    /// So far from the map's edges that one doesn't see beyond them; its middle where it is smaller than the view.
    static float StayInside(float place, int size, float halfView);
    void StoreFocus(engine::Vector3 focus) { focus_ = focus; }
    engine::Vector3 GetFocusOffset() const { return focusOffset_; }

private:
    /// The quality falls where frames take long, but not while a map loads.
    class SteadyQuality {
    public:
        SteadyQuality();
        ~SteadyQuality();
        SteadyQuality(const SteadyQuality&) = delete;
        SteadyQuality& operator=(const SteadyQuality&) = delete;
    };

    struct Ways {
        Ways(const SceneDataFile& file, const MapInfo& map);
        PathGrid grid;
        ScenePathFinder finder;
        BlockDrawing drawing{grid};
    };

    void UpdateLoading();
    void Finish();
    void StartMusic();
    void Fail(const std::string& why);

    State state_ = State::eLoading;
    std::shared_ptr<const MapInfo> info_;
    std::shared_ptr<resource::ResPreloader> preloader_;
    resource::ResourceRef package_;
    std::shared_ptr<SceneDataFile> file_;
    std::unique_ptr<Ways> ways_;
    std::unique_ptr<SceneMap> map_;
    std::optional<SteadyQuality> steadyQuality_;
    std::optional<SceneBgmPlayer> music_;  ///< once it is loaded, unless it is stopped
    bool isMusicStopped_ = false;
    int lastSteps_ = 0;  ///< of the bar
    engine::Vector3 focus_, focusOffset_;
};

}  // namespace scene
