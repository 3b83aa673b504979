#pragma once

#include <memory>

#include "engine/maths/Vector.h"
#include "media/bank/SoundCollection.h"
#include "media/sound/AudioSources.h"
#include "media/sound/SoundParam.h"

namespace media {

/// One sound that was asked for, from the request to its end. The SoundSingleton makes it, knows it by its handle,
/// gives it its frames and destroys it.
///
/// It begins as soon as its bank is there. What is set before, also a pause, counts from then on. However it ends, the
/// end callback comes once.
class EngineSound : public core::TrackedObject {
public:
    EngineSound(int handle, const SoundRequest& request);
    ~EngineSound() override;

    int Handle() const { return handle_; }
    SoundGroup Group() const { return group_; }
    void SetGroup(SoundGroup group) { group_ = group; }
    bool Loop() const { return config_.loop; }
    /// Of what it plays; "none" before SetSound.
    std::string name() const override { return sound_ ? sound_->name() : TrackedObject::name(); }

    /// Where it plays. The source is the caller's, and empty again after Destroy.
    void SetAudioSource(engine::Handle<TessarkAudioSourceBase> source) { source_ = source; }
    engine::Handle<TessarkAudioSourceBase> AudioSource() const { return source_; }
    /// Plays it, in place of the one before. None is logged, and over at once.
    void SetSound(std::shared_ptr<const SoundInfo> sound);

    // ---- The player calls these. Times of fades are seconds. ----

    /// From the start.
    void BeginPlay(float fadeIn = 0);
    void Pause();
    /// A sound that was stopped begins anew.
    void Resume();
    /// False: nothing is left to do, and it wants to be destroyed, as `release` says. A fade-out does so at its end.
    [[nodiscard]] bool Stop(float fadeOut, bool release);
    /// `frameTime` in milliseconds. False: it is over and wants to be destroyed.
    [[nodiscard]] virtual bool FrameUpdate(float frameTime);
    void Destroy() override;

    // ---- How it sounds: as loud as both volumes and the fade together ----

    float VolumeOrigin() const { return volumeOrigin_; }
    void SetVolumeOrigin(float volume);
    /// The group's part.
    float VolumeScale() const { return volumeScale_; }
    void SetVolumeScale(float volume);
    bool Mute() const { return mute_; }
    void SetMute(bool mute);
    float AutoFadeInValue = 0;  ///< seconds, when it begins by itself

    /// Milliseconds from the start.
    int SoundTimeLine() const;
    void SetSoundTimeLine(int time);

protected:
    SoundSourceConfig config_;

private:
    enum class State {
        eWaiting,  ///< for its bank
        ePlaying,  ///< also while it is paused
        eFadingOut,
        eStopped,  ///< and may begin again
        eOver,     ///< and its end wasn't told yet
    };
    void OnBankEnded();
    void Refresh();
    void TellEnd();

    const int handle_, userValue_;
    SoundGroup group_;
    const bool autoRelease_;
    SoundEndCallback endCallback_;
    std::shared_ptr<const SoundInfo> sound_;
    resource::ResourceRef bank_;
    engine::Handle<TessarkAudioSourceBase> source_;
    State state_ = State::eWaiting;
    bool paused_ = false, mute_ = false, releaseOnStop_ = false;
    float volumeOrigin_, volumeScale_ = 1;
    float fade_ = 1, fadeRate_ = 0;  ///< the part that is heard, and its change in a millisecond
};

/// A sound in space. It comes from its node, which is there from the start and goes with it.
class EngineSound3D : public EngineSound {
public:
    EngineSound3D(int handle, const SoundRequest& request);

    /// None once somebody else has destroyed it, which ends the sound.
    engine::Node* Object() const;
    /// Of the node, in the world.
    engine::Vector3 SoundVector() const;
    void SetSoundVector(engine::Vector3 position);
    /// It was destroyed, for whoever shows it in a scene.
    engine::Delegate<void()> onDestroyed;

    bool FrameUpdate(float frameTime) override;
    void Destroy() override;

private:
    engine::Handle<engine::Node> node_;
};

}  // namespace media
