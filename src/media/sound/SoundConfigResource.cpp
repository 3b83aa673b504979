/*
 * Reads the sound configuration into the kind of collection that fits the audio engine setting,
 * and gives it to the player after a load or a reload. Parse only fills the collection;
 * OnLoadFinished and the end of a reload pass it on through GiveToPlayer, which does nothing in
 * development runs.
 */
#include "media/sound/SoundConfigResource.h"

#include "core/config/GameConfig.h"
#include "core/stream/QelmarStream.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "media/bank/AudioEngineHost.h"
#include "media/bank/EngineAudioCollection.h"
#include "media/sound/SoundSingleton.h"

namespace media {

using core::GameConfig;

bool SoundConfigResource::Parse() {
    if (!Stream() || Stream()->Length() == 0) return false;
    std::shared_ptr<SoundCollection> sounds;
    if (GameConfig::s_bUseAudioEngine)
        sounds = std::make_shared<AudioEngineHost>();
    else
        sounds = std::make_shared<EngineAudioCollection>();
    try {
        sounds->Load(*Stream());
    } catch (const engine::Error& error) {
        engine::Log::Error(std::string("The sound configuration is broken: ") + error.what());
        return false;
    }
    // Only a collection that has loaded without an error replaces the old one; a throw above
    // leaves sounds_ as it was.
    sounds_ = std::move(sounds);
    return true;
}

void SoundConfigResource::OnLoadFinished() {
    ResourceItem::OnLoadFinished();
    GiveToPlayer();
}

bool SoundConfigResource::IsLoaded() const {
    return sounds_ || GameConfig::UseDevelop();
}

void SoundConfigResource::SetReloading(bool reloading) {
    ResourceItem::SetReloading(reloading);
    if (reloading) return;
    SetStream(nullptr);
    GiveToPlayer();
}

void SoundConfigResource::GiveToPlayer() {
    if (sounds_ && !GameConfig::UseDevelop() && SoundSingleton::Instance)
        SoundSingleton::Instance->InitSoundBank(sounds_);
}

}  // namespace media
