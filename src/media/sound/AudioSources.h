#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "core/objects/QelmarBehaviour.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Studio.h"

namespace resource {
class ResourceItem;
}

namespace media {

class SoundInfo;

/// How one sound is played.
struct SoundSourceConfig {
    std::map<std::string, float> parameters{};  ///< of an event
    float pitch = 1;
    int priority = 128;                        ///< lower ones matter more
    float minDistance = 1, maxDistance = 500;  ///< in place of the event's own
    bool allowFadeOut = true;                  ///< an event that is stopped ends in its own way

    // Clips only.
    bool loop = false;
    float spatialMix = 0;  ///< 0 flat, 1 in space
    float stereoPan = 0;
    engine::Rolloff rolloff = engine::Rolloff::Logarithmic;
    std::shared_ptr<engine::Curve> rolloffCurve{};  ///< where that is custom
    float dopplerScale = 1;

    // Nothing sets these, and the sound engine has no effects that they could change.
    bool playOnStart = true;
    float reverbLevel = 0;
    int reverbIndex = 0;
    std::uint32_t listenerMask = 0;
    bool skipEffects = true, skipListenerEffects = true, skipReverbZones = true;
    float reverbZoneLevel = 1;
    float spreadAngle = 0;  ///< degrees
};

/// Plays one sound after the other, and hides whether it is an event or a clip. The place of its node is where a sound
/// in space comes from.
class TessarkAudioSourceBase : public core::QelmarBehaviour {
    ENGINE_TYPE(TessarkAudioSourceBase);

public:
    /// Of the kind that this game needs.
    static TessarkAudioSourceBase* Add(engine::Node& node);

    /// Takes a sound, whose bank is loaded, in place of the one before. One that can't be played is logged, and is over
    /// as soon as it begins.
    virtual void ApplyConfig(const SoundInfo& sound, resource::ResourceItem& bank, const SoundSourceConfig& config) = 0;
    /// Ends the sound and forgets it.
    virtual void Clear() = 0;

    virtual void Play() = 0;
    virtual void Stop() = 0;
    virtual void Pause() = 0;
    virtual void UnPause() = 0;
    virtual bool IsPlaying() const = 0;
    /// Seconds from the start.
    virtual float Time() const = 0;
    virtual void SetTime(float seconds) = 0;
    virtual void SetVolume(float volume) = 0;
    virtual void SetMute(bool mute) = 0;
    virtual void SetPitch(float pitch) = 0;
    /// Lower ones matter more.
    virtual void SetPriority(int priority) = 0;
    virtual void UpdatePosition() {}

protected:
    void OnDismantle() override;
};

/// Clips, by a source of the engine's own on the same node.
class TessarkAudioSource : public TessarkAudioSourceBase {
    ENGINE_TYPE(TessarkAudioSource);

public:
    void Awake() override;
    void ApplyConfig(const SoundInfo& sound, resource::ResourceItem& bank, const SoundSourceConfig& config) override;
    void Clear() override;
    void Play() override { source_->Play(); }
    void Stop() override { source_->Stop(); }
    void Pause() override { source_->Pause(); }
    void UnPause() override { source_->UnPause(); }
    bool IsPlaying() const override { return source_ && source_->IsPlaying(); }
    float Time() const override { return source_->Time(); }
    void SetTime(float seconds) override { source_->SetTime(seconds); }
    void SetVolume(float volume) override { source_->volume = volume; }
    void SetMute(bool mute) override { source_->mute = mute; }
    void SetPitch(float pitch) override { source_->pitch = pitch; }
    void SetPriority(int priority) override { source_->priority = priority; }

private:
    engine::Handle<engine::AudioSource> source_;
};

/// Events of the audio engine.
class TessarkAudioSourceEvent : public TessarkAudioSourceBase {
    ENGINE_TYPE(TessarkAudioSourceEvent);

public:
    void ApplyConfig(const SoundInfo& sound, resource::ResourceItem& bank, const SoundSourceConfig& config) override;
    void Clear() override;
    void Play() override;
    void Stop() override { event_.Stop(allowFadeOut_); }
    void Pause() override { event_.SetPaused(true); }
    void UnPause() override { event_.SetPaused(false); }
    bool IsPlaying() const override;
    float Time() const override;
    void SetTime(float seconds) override { event_.SetTimelinePosition(static_cast<int>(seconds * 1000)); }
    void SetVolume(float volume) override;
    void SetMute(bool mute) override;
    void SetPitch(float pitch) override { event_.SetPitch(pitch); }
    void SetPriority(int priority) override { event_.SetPriority(priority); }
    /// Of the event. Nothing before there is one.
    void SetParameter(const std::string& name, float value) { event_.SetParameter(name, value); }
    void UpdatePosition() override;

private:
    engine::Studio::Instance event_;
    engine::Vector3 place_;
    float volume_ = 1;
    bool mute_ = false, is3D_ = false, allowFadeOut_ = true;
};

}  // namespace media
