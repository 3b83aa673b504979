#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/RectTransform.h"

namespace startup {

/// Keeps a rectangle clear of notches and round corners, and a background as large as the screen.
class SafeAreaPanel : public engine::Component {
    ENGINE_TYPE(SafeAreaPanel);

public:
    /// None is the node's own.
    engine::Handle<engine::RectTransform> target;
    /// Its canvas counts in pixels. It covers this size without being scaled.
    engine::Handle<engine::Image> bg;
    int refWidth = 1440, refHeight = 720;

    void Awake() override;
    void Update() override;
};

}  // namespace startup
