#pragma once

#include <array>

#include "engine/maths/Geometry.h"
#include "scene/blocks/SceneDataBlock.h"

namespace scene {

/// A box on a map that can be tapped, though nothing needs to be seen there.
struct InteractiveItem {
    int itemId = 0;  ///< what scripts know it by
    engine::Vector3 position{};
    engine::Quaternion rotation{};
    engine::Vector3 boxCenter{}, boxSize{1, 1, 1};
    engine::Quaternion boxRotation{};
    int pickWeight = 20;  ///< of all that a tap hits, the highest wins

    bool IsHit(const engine::Ray& ray) const;
    void Transfer(core::QelmarStream& stream);
};

class InteractiveData : public SceneDataBlock {
public:
    explicit InteractiveData(data::DataBlockId id) : SceneDataBlock(std::move(id), {.others = 1}) {}

    std::vector<InteractiveItem> items;

    /// The first in the list that the ray hits, wherever it stands. Null for none.
    const InteractiveItem* RaycastItem(const engine::Ray& ray) const;

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// The animation events that a thing gets as somebody enters an area and leaves it. Values become the event's IntParam,
/// parameters its Param.
struct TriggerAnimEventInfo {
    int enterEvent = -1, enterValue = 0, enterParameter = 0;
    int leaveEvent = -1, leaveValue = 0, leaveParameter = 0;
    bool hasCarpet = false;  ///< on carpet, these parameters take the place of the others
    int carpetEnterParameter = 0, carpetLeaveParameter = 0;

    void Transfer(core::QelmarStream& stream);
};

/// What happens to one thing.
struct TriggerAction {
    enum class Visibility { eNone = 0, eHideInside = 1, eShowInside = 2 };

    int nearIndex = -1, farIndex = -1;  ///< in the list of near or else of far things; -1 for none
    bool hasEvent = false;
    TriggerAnimEventInfo event{};
    Visibility visibility = Visibility::eNone;

    /// An event without a number is logged.
    void Transfer(core::QelmarStream& stream);
};

/// A piece of ground with four corners, where things happen as the player comes and goes.
struct TriggerArea {
    std::array<engine::Vector2, 4> corners{};  ///< x and z; two triangles: 0, 1, 2 and 1, 2, 3
    engine::Vector2 min{}, max{};
    std::vector<TriggerAction> actions{};

    /// Also along its edges.
    bool Contains(float x, float z) const;
    /// Sets `min` and `max`.
    void FitCorners();
    void Transfer(core::QelmarStream& stream);
};

/// The areas alone: who is inside is known to whoever watches them.
class EventTrigger : public SceneDataBlock {
public:
    explicit EventTrigger(data::DataBlockId id) : SceneDataBlock(std::move(id), {.others = 1}) {}

    std::vector<TriggerArea> areas;

private:
    void Transfer(core::QelmarStream& stream, int version) override;
};

}  // namespace scene
