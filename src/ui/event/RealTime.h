#pragma once

#include "engine/scene/Time.h"
#include "ui/base/StreamDataBehaviour.h"

namespace ui {

/// The interface's clock, which goes on while the game stands still.
class RealTime : public StreamDataBehaviour {
    ENGINE_TYPE(RealTime);

public:
    /// Seconds since start, the same through the whole frame.
    static double time() { return engine::Time::UnscaledNow(); }
    static float deltaTime() { return engine::Time::UnscaledDeltaTime(); }
};

}  // namespace ui
