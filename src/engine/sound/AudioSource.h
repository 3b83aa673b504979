#pragma once

#include <memory>

#include "engine/motion/Curve.h"
#include "engine/scene/Component.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/Voice.h"

namespace engine {

/// Where the sources of the scene are heard from. The one enabled last counts; without any, sources
/// are heard from the world's origin.
class AudioListener : public Component {
    ENGINE_TYPE(AudioListener);

public:
    void OnEnable() override;
    void OnDisable() override;
};

/// Plays a clip, in space or flat. The fields take effect with each frame, also while it plays.
class AudioSource : public Component {
    ENGINE_TYPE(AudioSource);

public:
    Handle<AudioClip> clip;
    float volume = 1, pitch = 1;
    bool mute = false, loop = false;
    bool playOnAwake = true;
    float panStereo = 0;     ///< -1 left, 1 right
    float spatialBlend = 0;  ///< 0 flat, 1 heard from the node's place
    float minDistance = 1, maxDistance = 500;
    Rolloff rolloffMode = Rolloff::Logarithmic;
    std::shared_ptr<Curve> customRolloff;
    float dopplerLevel = 1;  ///< how much its way to and from the listener changes the pitch, in space

    int priority = 128;  ///< kept for those who ask; it changes nothing that is heard

    /// From the start, or from the time that was set before.
    void Play();
    void Stop();
    void Pause();
    void UnPause();
    bool IsPlaying() const { return voice_ && voice_->IsPlaying(); }
    /// Seconds.
    float Time() const { return voice_ ? static_cast<float>(voice_->Time()) : startTime_; }
    void SetTime(float seconds);

    void OnEnable() override;
    void OnDisable() override { Stop(); }

private:
    static void RefreshAll();
    void Refresh();
    float FindDoppler(float distance);

    std::unique_ptr<Voice> voice_;
    Handle<AudioClip> playing_;
    float startTime_ = 0;
    float lastDistance_ = -1;  ///< to the listener; -1 before it has played
    bool listed_ = false;
};

}  // namespace engine
