#pragma once

#include "core/service/Provided.h"

namespace platform {

/// Keeps the user interface clear of the screen's notch: `core::Ask<InterfaceAnchors>()`. Main thread only.
class InterfaceAnchors {
public:
    /// Whether the interface can be moved now. It can't while a screen opens.
    virtual bool CanOpAnchors() const = 0;
    virtual void MoveAnchors() = 0;
    /// The screen's facts were read anew.
    virtual void ResetScreenInitInfo() = 0;
    virtual void UpdateAnchorsWhenFocus() = 0;

    static InterfaceAnchors& Nobody();

protected:
    ~InterfaceAnchors() = default;
};

}  // namespace platform
