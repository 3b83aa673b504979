/*
 * The calls to TypeOf matter for their effect alone, as their results are dropped; the sound
 * configuration is registered as a resource kind instead.
 */
#include "media/sound/Types.h"

#include "media/sound/SoundConfigResource.h"
#include "media/sound/SoundSingleton.h"
#include "media/sound/StudioListener.h"
#include "resource/items/ResMgr.h"

void media::RegisterSoundTypes() {
    resource::RegisterKind<SoundConfigResource>({.kind = resource::ResType::eSoundConfig});
    engine::TypeOf<SoundSingleton>();
    engine::TypeOf<StudioListener>();
    engine::TypeOf<TessarkAudioSource>();
    engine::TypeOf<TessarkAudioSourceEvent>();
}
