/*
 * Calls TypeOf once for the clip, listener and source types.
 */
#include "engine/sound/Types.h"

#include "engine/sound/AudioSource.h"

namespace engine {

void RegisterSoundTypes() {
    TypeOf<AudioClip>();
    TypeOf<AudioListener>();
    TypeOf<AudioSource>();
}

}  // namespace engine
