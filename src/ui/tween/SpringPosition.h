#pragma once

#include "engine/objects/Delegate.h"
#include "engine/scene/Node.h"
#include "ui/base/StreamDataBehaviour.h"

namespace ui {

/// Draws its node towards a place, fast at first, and disables itself there.
class SpringPosition : public StreamDataBehaviour {
    ENGINE_TYPE(SpringPosition);

public:
    engine::Vector3 target;
    float strength = 10;
    bool worldSpace = false;
    bool ignoreTimeScale = false;
    bool updateScrollView = false;  ///< the scroll bars around it follow
    engine::Delegate<void()> onFinished;
    engine::Handle<engine::Node> evtReceiver;
    std::string callWhenFinished;  ///< a message to `evtReceiver`

    /// The one whose end is being told.
    static inline engine::Handle<SpringPosition> current;

    /// The node's spring, made when it is missing. One that is under way goes on to the new place.
    static SpringPosition* Begin(engine::Node& object, engine::Vector3 position, float strength);

    void Update() override;

private:
    void Finish();

    float threshold_ = 0;  ///< of the squared distance, from which it is there; 0 before the first step
};

}  // namespace ui
