#pragma once

#include <memory>
#include <vector>

#include "engine/maths/Vector.h"
#include "engine/objects/Handle.h"
#include "scene/tables/MapTable.h"

namespace engine {
class Node;
}

namespace scene {

class SceneDataFile;

/// What stands on an open map: its lights, things, grass and triggers. SceneMap3D and SceneMap2D are its two kinds.
///
/// Its LoadedScene makes it once the package is there, and ends it with the map. It goes on loading while one walks.
/// What it made goes in its destructor. Main thread only.
class SceneMap {
public:
    explicit SceneMap(std::shared_ptr<const MapInfo> map) : info_(std::move(map)) {}
    virtual ~SceneMap() = default;
    SceneMap(const SceneMap&) = delete;
    SceneMap& operator=(const SceneMap&) = delete;

    /// Once. The file outlives the map. Throws for a package without what a map can't do without.
    virtual void Build(const SceneDataFile& file) = 0;
    /// Once a frame. `focus` is what the picture follows.
    virtual void Tick(engine::Vector3 focus, float deltaTime) = 0;
    /// After the cameras have moved.
    virtual void LateTick() {}
    virtual void OnQualityLevelChanged() {}

    /// Of the ground.
    virtual float GetHeight(float /*x*/, float /*z*/) const { return info_->baseHeight; }
    /// The things whose objects are there.
    virtual std::vector<engine::Handle<engine::Node>> GetSceneObjects() const { return {}; }
    int GetObjectCount() const { return things_.loaded; }
    bool HasLoadedObjects() const { return things_.loaded > 0; }

    /// 0 to 1: how much of what can be seen from the first place is there.
    float GetLoadProgress();

protected:
    /// Things that are shown, and steps like the light maps. What can't be loaded counts as loaded.
    struct Count {
        int loaded = 0, total = 0;
    };

    const MapInfo& Info() const { return *info_; }

    Count things_, steps_;

private:
    void CheckPlayer() const;

    std::shared_ptr<const MapInfo> info_;
    int emptyFrames_ = 0;
};

}  // namespace scene
