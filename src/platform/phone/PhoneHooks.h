#pragma once

#include "engine/base/Delegate.h"

namespace platform {

/// What this floor asks of the user interface and of the root behaviours. Without them nothing happens.
struct PhoneHooks {
    /// Keeps the interface clear of the notch: in the next frame that allows it, or at once after the
    /// screen's facts were read anew.
    static inline engine::Delegate<void()> NeedMoveAnchor, ResetScreenInitInfo, MoveAnchors;
};

}  // namespace platform
