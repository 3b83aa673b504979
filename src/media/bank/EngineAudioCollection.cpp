/*
 * Loads sounds from plain-clip configs and plays voices through an AudioSource. Initialization
 * must come before PlayVoice, which wraps the samples in a temporary clip; that clip marks a voice
 * as active until StopSource destroys it.
 */
#include "media/bank/EngineAudioCollection.h"

#include <utility>

#include "engine/scene/Node.h"
#include "media/bank/SoundConfig.h"

namespace media {

void LegacySoundCollection::Load(core::QelmarStream& stream) {
    SoundConfig config;
    config.Transfer(stream, false);
    Add(config);
}

EngineAudioCollection::~EngineAudioCollection() {
    StopSource();
    if (source_) engine::Destroy(source_);
}

void EngineAudioCollection::Initialization(engine::Node& player) {
    if (!source_) source_ = player.AddComponent<engine::AudioSource>();
    source_->playOnAwake = false;
}

void EngineAudioCollection::UpdateFrame() {
    // A clip that is set but no longer playing means the voice ran to its end.
    if (source_ && source_->clip && !source_->IsPlaying()) StopPlayVoice();
}

bool EngineAudioCollection::PlayVoice(std::span<const float> samples, const VoiceFormat& format,
                                      VoiceStopCallback onStop) {
    // Happens before the checks, so even a refused call silences the current voice and drops its
    // callback.
    StopSource();
    onVoiceStopped_ = {};
    if (!source_ || samples.empty() || format.channels < 1 || format.channels > 2 || format.rate < 1) return false;
    // The length is per channel: 960 stereo samples make 480.
    source_->clip = engine::Create<engine::AudioClip>("VoiceClip", static_cast<int>(samples.size()) / format.channels,
                                                      format.channels, format.rate);
    source_->clip->SetData(samples);
    source_->volume = format.volume;
    source_->Play();
    onVoiceStopped_ = std::move(onStop);
    return true;
}

void EngineAudioCollection::StopPlayVoice() {
    StopSource();
    // It may start the next voice.
    if (const VoiceStopCallback onStop = std::exchange(onVoiceStopped_, {})) onStop();
}

void EngineAudioCollection::StopSource() {
    if (!source_ || !source_->clip) return;
    source_->Stop();
    engine::DestroyImmediate(std::exchange(source_->clip, {}));
}

}  // namespace media
