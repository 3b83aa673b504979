#pragma once

#include "engine/scene/Component.h"

namespace media {

/// From its node's place the audio engine hears the sounds in space. It always looks along z, however the node is
/// turned. The one enabled last counts.
class StudioListener : public engine::Component {
    ENGINE_TYPE(StudioListener);

public:
    /// Which ear it is. There is only ear 0: those of other numbers hear nothing.
    int cameraIndex = 0;

    void OnEnable() override {
        if (cameraIndex == 0) s_ear = this;
    }
    void LateUpdate() override;

private:
    static inline engine::Handle<StudioListener> s_ear;
};

}  // namespace media
