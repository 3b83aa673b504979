/*
 * Plays sounds through one interface, either as clips on an engine source or as events of the
 * audio engine. Add picks the class by the game's configuration. ApplyConfig then readies a sound
 * from its loaded bank, Play starts it, and Clear ends it and lets go of it. The event class keeps
 * its own volume, mute state and last place, so that it only passes on changes.
 */
#include "media/sound/AudioSources.h"

#include "core/config/GameConfig.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "media/bank/SoundCollection.h"
#include "resource/items/ResourceItem.h"

namespace media {

namespace Studio = engine::Studio;

ENGINE_DEFINE(TessarkAudioSourceBase, core::QelmarBehaviour,
              "Tessark.ObjectSystem.SoundSystem.TessarkAudioSourceBase") {}
ENGINE_DEFINE(TessarkAudioSource, TessarkAudioSourceBase, "Tessark.ObjectSystem.SoundSystem.TessarkAudioSource") {}
ENGINE_DEFINE(TessarkAudioSourceEvent, TessarkAudioSourceBase,
              "Tessark.ObjectSystem.SoundSystem.TessarkAudioSourceEvent") {}

TessarkAudioSourceBase* TessarkAudioSourceBase::Add(engine::Node& node) {
    if (core::GameConfig::s_bUseAudioEngine) return node.AddComponent<TessarkAudioSourceEvent>();
    return node.AddComponent<TessarkAudioSource>();
}

void TessarkAudioSourceBase::OnDismantle() {
    // Ends the sound while the derived class still has its source or event, before the base class
    // dismantles the rest.
    Clear();
    QelmarBehaviour::OnDismantle();
}

// ---- Clips ----

void TessarkAudioSource::Awake() {
    source_ = GetNode().AddComponent<engine::AudioSource>();
    source_->playOnAwake = false;
}

void TessarkAudioSource::ApplyConfig(const SoundInfo&, resource::ResourceItem& bank, const SoundSourceConfig& config) {
    const engine::Value clip = bank.CreateInstance();
    bank.ReleaseInstance(clip);  // it lasts as long as its resource
    // An instance that isn't an AudioClip becomes null here, and the source is left without a
    // clip.
    source_->clip = dynamic_cast<engine::AudioClip*>(clip.AsObject().Peek());
    source_->loop = config.loop;
    SetPitch(config.pitch);
    SetPriority(config.priority);
    source_->panStereo = config.stereoPan;
    source_->spatialBlend = config.spatialMix;
    source_->rolloffMode = config.rolloff;
    source_->customRolloff = config.rolloffCurve;
    source_->dopplerLevel = config.dopplerScale;
    source_->minDistance = config.minDistance;
    source_->maxDistance = config.maxDistance;
}

void TessarkAudioSource::Clear() {
    // There is no source until Awake has run, and Clear may be called before that.
    if (!source_) return;
    source_->Stop();
    source_->clip = {};
}

// ---- Events ----

void TessarkAudioSourceEvent::ApplyConfig(const SoundInfo& sound, resource::ResourceItem& bank,
                                          const SoundSourceConfig& config) {
    // Must come before allowFadeOut_ changes below: the old event has to stop in the way its own
    // configuration asked for.
    Clear();
    Studio::Event event;
    int result = Studio::FindEvent(sound.EventPath, event);
    if (result == Studio::kOk) result = event.CreateInstance(event_);
    // Either step may have failed, the search for the event or the making of its instance;
    // `result` holds the first failure.
    if (result != Studio::kOk)
        return engine::Log::Error(std::string("加载事kq件描述时出错: ") + Studio::ResultName(result) +
                                  " event path:" + sound.EventPath + " bank资源id:" + std::to_string(bank.ResID()));
    // Whether it sounds in space is the event's own property; spatialMix of the configuration is
    // for clips only.
    event.Is3D(is3D_);
    allowFadeOut_ = config.allowFadeOut;
    for (const auto& [name, value] : config.parameters) event_.SetParameter(name, value);
    SetPitch(config.pitch);
    SetPriority(config.priority);
    if (is3D_) event_.SetDistances(config.minDistance, config.maxDistance);
}

void TessarkAudioSourceEvent::Clear() {
    if (!event_) return;
    event_.Stop(allowFadeOut_);
    event_.Release();  // a fade-out goes on by itself
    event_ = {};
    // These must match a fresh instance, because the setters skip equal values. If 0.5 were kept
    // from the last sound, SetVolume(0.5) would return early and the new event would play at full
    // volume.
    volume_ = 1;
    mute_ = false;
}

void TessarkAudioSourceEvent::Play() {
    // The place is set before the start, so that the sound doesn't begin somewhere else. place_
    // remembers it for UpdatePosition.
    if (is3D_) event_.SetPlace(place_ = GetTransform().Position());
    event_.Start();
}

bool TessarkAudioSourceEvent::IsPlaying() const {
    // Every state but Stopped counts as playing.
    return event_.PlaybackState() != Studio::Instance::State::Stopped;
}

float TessarkAudioSourceEvent::Time() const {
    // Stays 0 where no position is written. The division as float keeps the fraction: 1500
    // milliseconds give 1.5.
    int milliseconds = 0;
    event_.TimelinePosition(milliseconds);
    return static_cast<float>(milliseconds) / 1000;
}

void TessarkAudioSourceEvent::SetVolume(float volume) {
    if (volume == volume_) return;
    volume_ = volume;
    // While muted, the new volume is only remembered and the event stays at 0; SetMute(false) then
    // brings it out.
    event_.SetVolume(mute_ ? 0 : volume_);
}

void TessarkAudioSourceEvent::SetMute(bool mute) {
    if (mute == mute_) return;
    mute_ = mute;
    event_.SetVolume(mute_ ? 0 : volume_);
}

void TessarkAudioSourceEvent::UpdatePosition() {
    if (!is3D_) return;
    const engine::Vector3 place = GetTransform().Position();
    // Passes the place on only when the node has moved since the last call or since Play.
    if (place != place_) event_.SetPlace(place_ = place);
}

}  // namespace media
