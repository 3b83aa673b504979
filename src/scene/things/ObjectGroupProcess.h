#pragma once

#include <memory>
#include <vector>

#include "engine/objects/Delegate.h"
#include "scene/things/SceneEntity3D.h"

namespace scene {

/// Shows one group of a map's things at a time.
class ObjectGroupProcess {
public:
    /// False where it can't be shown yet.
    using EntityShowCallback = engine::Delegate<bool(SceneEntity3D&)>;
    using EntityReleaseCallback = engine::Delegate<void(SceneEntity3D&)>;

    /// The block outlives it. Of groups with the same id the last one counts.
    ObjectGroupProcess(const SceneGroupData& groups, EntityShowCallback show, EntityReleaseCallback release);

    /// In place of the other one. An unknown id is logged, and shows nothing.
    void ShowGroup(int groupId);
    void HideAll();
    /// Once a frame: shows those that couldn't be shown before.
    void Update();

private:
    const SceneGroupData& groups_;
    std::vector<std::unique_ptr<SceneEntity3D>> entities_;
    std::vector<SceneEntity3D*> waiting_;  ///< those of them that can't be shown yet
    EntityShowCallback show_;
    EntityReleaseCallback release_;
};

}  // namespace scene
