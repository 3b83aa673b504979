/*
 * Shared s_ear picks which listener of index 0 reports its position each frame; another one takes
 * over once the holder is gone or no longer active and enabled.
 */
#include "media/sound/StudioListener.h"

#include "engine/scene/Transform.h"
#include "engine/sound/Studio.h"

namespace media {

ENGINE_DEFINE(StudioListener, engine::Component, "Tessark.ObjectSystem.SoundSystem.StudioListener") {
    type.Stored("cameraIndex", &StudioListener::cameraIndex);
}

void StudioListener::LateUpdate() {
    if (cameraIndex != 0) return;
    if (!s_ear || !s_ear->IsActiveAndEnabled()) s_ear = this;
    if (s_ear == this) engine::Studio::SetListener(GetTransform().Position(), engine::kForward, engine::kUp);
}

}  // namespace media
