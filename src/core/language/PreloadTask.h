#pragma once

#include "core/objects/TrackedObject.h"

namespace core {

/// Something beside plain resources that has to be loaded before the client, or a scene, may start.
/// A preloader starts it and asks each frame.
class PreloadTask : public TrackedObject {
    ENGINE_TYPE(PreloadTask);

public:
    virtual void Start() {}
    /// The table of resources has changed.
    virtual void OnResInfoUpdated() {}
    virtual bool IsDone() { return true; }
    virtual float Progress() { return 1; }
};

}  // namespace core
