#pragma once

#include <memory>

#include "core/containers/ObjectPool.h"
#include "engine/objects/Delegate.h"
#include "engine/objects/Value.h"

namespace object {

/// Both get the event's CallbackObject and IntParam.
using EventCallback = engine::Delegate<void(const engine::Value& object, int value)>;
using EventDoneCallback = EventCallback;

struct AnimEventFields {
    int EventId = 0;      ///< 0 begins the model's state anew
    int State = 0;        ///< of the model's tree; the model sets it
    engine::Value Param;  ///< for whoever chooses the animation
    int IntParam = 0;
    EventCallback Callback;  ///< the event has played out
    engine::Value CallbackObject = -1;
    EventDoneCallback DoneCallback;  ///< another one has taken its place
    float StartTime = -1;
    float SampleTime = 0;  ///< above 0, the model freezes at the end of an event that nothing follows; no other effect
};

/// An event for a model: see AnimationEventDef. It goes back to its pool when the last holder lets go.
struct AnimEventData : public core::PooledObject, public AnimEventFields {
    ENGINE_TYPE(AnimEventData);

public:
    AnimEventData();
    static std::shared_ptr<AnimEventData> Take();
    void Initialize() override { static_cast<AnimEventFields&>(*this) = {}; }
    /// Without the callbacks.
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;
    std::shared_ptr<core::TrackedObject> NewInstance() const override { return Take(); }
};

}  // namespace object
