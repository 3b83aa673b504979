#include "media/sound/StudioListener.h"

#include "engine/scene/Transform.h"
#include "engine/sound/Studio.h"

namespace media {

ENGINE_DEFINE(StudioListener, engine::Component, "Tessark.ObjectSystem.SoundSystem.StudioListener") {}

void StudioListener::LateUpdate() {
    if (!s_ear || !s_ear->IsActiveAndEnabled()) s_ear = this;
    if (s_ear == this) engine::Studio::SetListener(GetTransform().Position(), engine::kForward, engine::kUp);
}

}  // namespace media
