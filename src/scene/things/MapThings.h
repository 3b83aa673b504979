#pragma once

#include <memory>
#include <vector>

#include "scene/package/SceneDataFile3D.h"
#include "scene/tables/MapTable.h"
#include "scene/things/BlockObjectProcess.h"
#include "scene/things/LightMapLoader.h"
#include "scene/things/MergeRenderItem.h"
#include "scene/things/MeshMergeProcess.h"
#include "scene/things/ObjectGroupProcess.h"
#include "scene/things/SceneEntity3D.h"

namespace scene {

/// All that stands on an open 3D map. Near things come and go with what the camera sees, far ones stay.
///
///     MapThings things_;                  // in the map: MapThings(info, file)
///     things_.Tick();                     // once a frame, in any order with the camera
///     things_.GetNear(action.nearIndex).SetDisplayFlag(false);
///
/// Things are asked for once the textures with their baked light have come. Until all that is in view is there, a
/// frame asks for as many as it likes, then for one. Things of the kind eModelObject play animation events, by the tree
/// with the id 0.
///
/// Nothing of it is left when it ends: things, lights, merged meshes, and what sleeps for their next use, but for
/// models, which sleep among those of figures. Main thread only.
class MapThings {
public:
    /// The file outlives it.
    MapThings(std::shared_ptr<const MapInfo> map, const SceneDataFile3D& file);
    ~MapThings();
    MapThings(const MapThings&) = delete;
    MapThings& operator=(const MapThings&) = delete;

    void Tick();

    // ---- How much of it is there. What can't be loaded counts as loaded. ----

    struct Count {
        int loaded = 0, total = 0;
    };
    /// All far things, and the near ones in view.
    Count CountThings() const;
    /// What comes before them: the textures with baked light.
    Count CountSteps() const { return {isLit_ ? 1 : 0, 1}; }
    /// For the first time all that is in view was there. It stays so.
    bool IsReady() const { return isReady_; }

    // ---- The things themselves, which keep their places in memory ----

    /// By their places in the file's two lists. Other places throw core::OutOfRangeError.
    SceneEntity3D& GetNear(int index);
    SceneEntity3D& GetFar(int index);
    /// Of those whose objects are there.
    std::vector<engine::Handle<engine::Node>> GetSceneObjects() const;
    /// Things that are shown group by group.
    ObjectGroupProcess& Groups() { return groups_; }

private:
    bool ShowEntity(SceneEntity3D& entity);
    void ReleaseEntity(SceneEntity3D& entity);
    void OnEntityObjectCreated(object::DisplayElement& element, int displayId,
                               const std::shared_ptr<engine::Record>& modelInfo);
    std::shared_ptr<render::DisplayInfo> MakeInfo(const SceneEntity3D& entity) const;
    bool IsNear(int number) const { return std::cmp_less(number, file_.entities->objects.size()); }

    std::shared_ptr<const MapInfo> map_;
    const SceneDataFile3D& file_;
    int deviceLevel_;
    bool isLit_ = false, isReady_ = false;
    engine::Handle<engine::Node> root_;  ///< of all things that are shown
    std::shared_ptr<LightMapLoader> lightMaps_;
    std::shared_ptr<MeshMergeProcess> merges_;
    MergeRenderItemList lights_;
    std::vector<SceneEntity3D> entities_;     ///< the near ones, then the far ones
    std::vector<SceneEntity3D*> waitingFar_;  ///< far ones that were never shown
    int shown_ = 0;                           ///< things that were asked for
    std::vector<SceneEntity3D*> arriving_;    ///< those of them that aren't there yet
    ObjectCreateThrottle throttle_;
    ObjectGroupProcess groups_;
    BlockObjectProcess view_;
};

}  // namespace scene
