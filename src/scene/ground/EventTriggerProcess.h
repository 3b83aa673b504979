#pragma once

#include <vector>

#include "scene/package/SceneDataFile3D.h"
#include "scene/things/MapThings.h"

namespace scene {

/// Lets things of a map get events, appear and go as the player comes into an area and leaves it.
class EventTriggerProcess {
public:
    /// Both outlive it.
    EventTriggerProcess(const SceneDataFile3D& file, MapThings& things);

    /// Where the player is now, who can be in several areas at once. Nothing happens until the things in the first view
    /// are there.
    void Update(float x, float z);

private:
    struct Area {
        const TriggerArea& area;
        bool isInside = false;
        bool cameOnCarpet = false;  ///< the last time
    };
    static void Act(SceneEntity3D& entity, const TriggerAction& action, const Area& area);
    bool IsCarpet(float x, float z) const;
    /// Null for an action that is about nothing.
    SceneEntity3D* Find(const TriggerAction& action) const;

    const SceneDataFile3D& file_;
    MapThings& things_;
    std::vector<Area> areas_;
};

}  // namespace scene
