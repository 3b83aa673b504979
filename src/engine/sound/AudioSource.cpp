/*
 * Plays clips through voices and keeps those voices in step with the scene. Play makes a voice and
 * lists the source; from then on a step in each frame's late update passes on its fields and its
 * place relative to the listener, and takes it off the list once it has ended. The lists of
 * listeners and sources are shared by the whole program and hold handles, which are tested before
 * use.
 */
#include "engine/sound/AudioSource.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/objects/Kinds.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"
#include "engine/sound/Device.h"

namespace engine {

ENGINE_DEFINE(AudioListener, Component, "AudioListener") {}
ENGINE_DEFINE(AudioSource, Component, "AudioSource") {
    type.Stored("clip", &AudioSource::clip)
        .Stored("volume", &AudioSource::volume)
        .Stored("pitch", &AudioSource::pitch)
        .Stored("mute", &AudioSource::mute)
        .Stored("loop", &AudioSource::loop)
        .Stored("playOnAwake", &AudioSource::playOnAwake)
        .Stored("panStereo", &AudioSource::panStereo)
        .Stored("spatialBlend", &AudioSource::spatialBlend)
        .Stored("minDistance", &AudioSource::minDistance)
        .Stored("maxDistance", &AudioSource::maxDistance)
        .Stored("rolloffMode", &AudioSource::rolloffMode)
        .Stored("customRolloff", &AudioSource::customRolloff)
        .Stored("dopplerLevel", &AudioSource::dopplerLevel)
        .Stored("priority", &AudioSource::priority)
        .Method("Play", &AudioSource::Play)
        .Method("Stop", &AudioSource::Stop);
}

namespace {

// Never destroyed, so a listener that is disabled while the program ends still finds the list.
std::vector<Handle<AudioListener>>& Listeners() {
    static auto& listeners = *new std::vector<Handle<AudioListener>>;
    return listeners;
}

std::vector<Handle<AudioSource>>& Sources() {
    static auto& sources = *new std::vector<Handle<AudioSource>>;
    return sources;
}

Ear GetEar() {
    if (Listeners().empty() || !Listeners().back()) return {};
    const Transform& place = Listeners().back()->GetTransform();
    return {place.Position(), place.Forward(), place.Up()};
}

}  // namespace

void AudioListener::OnEnable() {
    Listeners().emplace_back(this);
}
void AudioListener::OnDisable() {
    std::erase(Listeners(), Handle<AudioListener>(this));
}

void AudioSource::OnEnable() {
    if (playOnAwake && clip) Play();
}

void AudioSource::Play() {
    SoundDevice::Run();
    // Being static, the step is added once, by the first source that plays.
    [[maybe_unused]] static const int s_step = Frame::AddStep(Phase::LateUpdate, &RefreshAll);
    voice_ = nullptr;
    playing_ = clip;
    // Forgets the distance of the last playing, so that the first Refresh finds no movement and
    // leaves the pitch as it is.
    lastDistance_ = -1;
    if (!clip || !IsActiveAndEnabled()) return;
    voice_ = std::make_unique<Voice>(clip->Buffer());
    // The time set beforehand counts for one playing only; the next starts at 0 again.
    voice_->SetTime(std::exchange(startTime_, 0.0f));
    // Before the voice starts, so that its first moment already has the right volume, pitch and
    // place.
    Refresh();
    voice_->Play();
    // After Stop and Play within one frame the source is still listed, and the flag keeps it from
    // being entered twice.
    if (!std::exchange(listed_, true)) Sources().emplace_back(this);
}

void AudioSource::Stop() {
    voice_ = nullptr;
    startTime_ = 0;
}

void AudioSource::Pause() {
    if (voice_) voice_->Pause();
}

void AudioSource::UnPause() {
    if (voice_ && voice_->IsPaused()) voice_->Play();
}

void AudioSource::SetTime(float seconds) {
    if (voice_)
        voice_->SetTime(seconds);
    else
        startTime_ = seconds;
}

// Gives the factor for the pitch from the change in distance since the last call. Going from 10 to
// 11 in 0.1 seconds at level 1 is 10 a second away, so 343 / 353, about 0.97: lower.
float AudioSource::FindDoppler(float distance) {
    constexpr float kSpeedOfSound = 343;
    const float last = std::exchange(lastDistance_, distance), seconds = Time::DeltaTime();
    if (last < 0 || seconds <= 0) return 1;
    const float away = (distance - last) / seconds * dopplerLevel;
    // Nothing moves so fast: somebody was put elsewhere.
    return std::abs(away) < kSpeedOfSound / 2 ? kSpeedOfSound / (kSpeedOfSound + away) : 1;
}

void AudioSource::Refresh() {
    const Ear ear = GetEar();
    const Vector3 position = GetTransform().Position();
    const float distance = Distance(position, ear.position), spatial = Clamp01(spatialBlend);
    const float arriving = Attenuate(rolloffMode, distance, minDistance, maxDistance, customRolloff.get());
    voice_->SetVolume(mute ? 0 : volume * Lerp(1.0f, arriving, spatial));
    // FindDoppler runs for flat sources too, which keeps the last distance current in case they
    // are blended into space while playing.
    voice_->SetPitch(pitch * Lerp(1.0f, FindDoppler(distance), spatial));
    voice_->SetLoop(loop);
    if (spatialBlend > 0)
        voice_->SetPlace(ear, position, spatialBlend);
    else
        voice_->SetPan(panStereo);
}

void AudioSource::RefreshAll() {
    std::erase_if(Sources(), [](const Handle<AudioSource>& handle) {
        AudioSource* source = handle.Get();
        if (!source) return true;
        // Changing the clip ends the playing of the old one. A paused voice isn't playing either
        // but has to stay, so that UnPause can go on with it.
        bool ended = !source->voice_ || !source->clip || source->clip != source->playing_ ||
                     (!source->voice_->IsPlaying() && !source->voice_->IsPaused());
        if (ended) {
            source->voice_ = nullptr;
            source->listed_ = false;
        } else {
            source->Refresh();
        }
        return ended;
    });
}

}  // namespace engine
