#pragma once

#include "object/features/FeatureSlots.h"

namespace object {

/// Finds ways in the scene and walks them, on the ground.
class FindPathFeature : public PathSlot {
    ENGINE_TYPE(FindPathFeature);

public:
    using PathSlot::PathSlot;
    Path Go(engine::Vector3 target, float speed, float turnTime) override;
    /// Walks the points as they are.
    Path GotoPath(const Path& path, float speed, float turnTime) override;
};

/// The same in flat scenes, where x and y count. Near targets are looked for on another way than far ones, and in the
/// game of round colliders the size of the figure counts.
class FindPath2DFeature : public FindPathFeature {
    ENGINE_TYPE(FindPath2DFeature);

public:
    using FindPathFeature::FindPathFeature;
    Path Go(engine::Vector3 target, float speed, float turnTime) override;

private:
    Path GoNearFar(engine::Vector3 target, float speed, float turnTime);
    Path GoSized(engine::Vector3 target, float speed, float turnTime);
};

}  // namespace object
