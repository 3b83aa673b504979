/*
 * Makes VoiceManager known to the engine through one call.
 */
#include "media/voice/Types.h"

#include "media/voice/VoiceManager.h"

void media::RegisterVoiceTypes() {
    engine::TypeOf<VoiceManager>();
}
