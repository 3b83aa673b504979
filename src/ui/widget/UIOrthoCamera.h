#pragma once

#include "ui/base/StreamDataBehaviour.h"

namespace ui {

/// Has the camera on its node show as many units as the screen has pixels, for interfaces without a UIRoot. One that
/// lies below a root gives way when that starts.
class UIOrthoCamera : public StreamDataBehaviour {
    ENGINE_TYPE(UIOrthoCamera);

public:
    void Update() override;
};

}  // namespace ui
