#pragma once

#include <map>
#include <memory>
#include <utility>
#include <vector>

#include "core/enums/ModelParts.h"
#include "core/enums/WorldTypes.h"
#include "engine/maths/Geometry.h"

namespace object {
class DisplayObject;
}

namespace cutscene {

class ObjectCutSceneData;

/// How a player's figure was before a cut-scene has borrowed it.
///
/// It goes on living meanwhile: the game may move it, dress it, give it another model, or end it. What the game has
/// done stays; what the role's keys have changed is taken back.
class DynBindOriginInfo {
public:
    /// Takes it into the cut-scene's world, without events and picking.
    DynBindOriginInfo(const std::shared_ptr<object::DisplayObject>& display, const ObjectCutSceneData& role,
                      core::WorldType world);
    DynBindOriginInfo(const DynBindOriginInfo&) = delete;
    /// Gives it back.
    ~DynBindOriginInfo();

private:
    using Part = core::eBoneName;
    using Things = std::vector<std::pair<Part, int>>;
    static Things ThingsOf(const object::DisplayObject& display);
    static Things ChangesOf(const ObjectCutSceneData& role);
    void DressAgain(object::DisplayObject& display) const;

    std::weak_ptr<object::DisplayObject> display_;
    core::WorldType world_;
    core::CameraLayer layer_;
    bool isVisible_, hasPhysics_, isInAir_;
    int eventTree_, animation_;
    engine::Quaternion rotation_;  ///< of its node
    std::map<Part, int> clothes_;  ///< 0 is the model's own
    Things things_;                ///< that hang on it
    Things changes_;               ///< by the keys; 0 is what they take off
};

}  // namespace cutscene
