#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/objects/Service.h"
#include "media/sound/EngineSound.h"

namespace render {
class DisplayInfo;
}

namespace media {

/// Plays all sounds of the client: flat ones for the interface and music, and those in space.
///
///     SoundSingleton::Instance->Play2DSound(*request);     // see SoundParam
///
/// Sounds are known by names, in whatever letters, once the sound configuration has brought a collection. Each playing
/// one has a handle from 1 on, which is never used again. A handle whose sound is over does nothing, with a warning.
///
/// Each group has a volume and a mute. With the audio engine they act on the volume group that the scripts name for it;
/// a group without one passes them on to the sounds that begin from then on. Main thread only.
class SoundSingleton : public core::Service<SoundSingleton> {
    ENGINE_TYPE(SoundSingleton);

public:
    SoundSingleton();

    // ---- The sounds that there are ----

    /// The sound configuration gives its collection, also again after an update. What plays goes on.
    void InitSoundBank(std::shared_ptr<SoundCollection> sounds);
    void ReleaseSoundBank();

    /// None where there is no such sound, and before the collection has come.
    std::shared_ptr<SoundInfo> FindSound(const std::string& name) const;
    /// By name; null before the collection has come.
    const SoundCollection::Sounds* GetSoundTable() const { return sounds_ ? &sounds_->SoundMap : nullptr; }
    /// The resource that has to be there for it; -1 for an unknown name.
    int CheckSound(const std::string& name) const;
    /// Brings its bank ahead, and keeps it until it is unloaded. False for an unknown name.
    bool PreloadSound(const std::string& name);
    bool UnloadSound(const std::string& name);
    /// For an object in the scene that sounds. None for an unknown name.
    std::shared_ptr<render::DisplayInfo> CreateSoundInfo(const std::string& name) const;

    // ---- Playing ----

    /// Its handle. -1 before the collection has come, 0 for an unknown name; then no callback comes.
    int Play2DSound(const SoundRequest& request);
    /// A sound in space, in eSG_UnGroup and without a callback. The caller places it and says what it plays.
    std::shared_ptr<EngineSound3D> CreateUngroupedSound(const SoundRequest& request);
    /// None for a sound that is over.
    std::shared_ptr<EngineSound> FindPlayingSound(int handle, bool warn = true) const;

    void Pause(int handle);
    void ResumeSound(int handle);
    /// With the audio engine, events fade in their own way. A sound that isn't released stays silent until ResumeSound
    /// or DestroySound.
    void Stop(int handle, float fadeOutSeconds = 0, bool release = true);
    void DestroySound(int handle);
    float GetVolume(int handle) const;
    void SetVolume(int handle, float volume);
    void SetSoundTime(int handle, float seconds);
    void ChangeSoundGroup(int handle, SoundGroup group);

    // ---- Groups. They throw core::OutOfRangeError for a number that is no group's. ----

    bool GetGroupMute(SoundGroup group) const { return Find(group).mute; }
    void SetGroupMute(SoundGroup group, bool mute);
    float GetGroupVolume(SoundGroup group) const { return Find(group).volume; }
    void SetGroupVolume(SoundGroup group, float volume);
    /// "Music" for the volume group "vca:/Music" of the audio engine.
    void SetSoundGroupVCAPath(SoundGroup group, const std::string& path);

    // ---- The whole mix, with the audio engine ----

    /// "Menu" for "snapshot:/Menu", which changes volumes while it is active.
    void ActiveSnapshot(const std::string& name);
    void DeactiveSnapshot(const std::string& name);
    void PauseAllSounds();
    void ResumeAllSounds();
    /// How loud all of it is together right now, and how that spreads over 1024 even bands up to 24 kHz. 1 is a full
    /// tone.
    static float GetSoundLevel() { return engine::Studio::Level(); }
    static std::vector<float> GetSoundSpectrum() { return engine::Studio::Spectrum(); }
    /// The node hears from now on, if it didn't.
    static void EnsureListener(engine::Node& node);

    // ---- The player's voice: see SoundCollection ----

    void RecordVoice(int seconds, int rate);
    std::vector<float> GetRecordedVoice();
    float GetRecordLevel() const;
    bool PlayVoice(std::span<const float> samples, const VoiceFormat& format, VoiceStopCallback onStop);
    void StopPlayVoice();

    void InitSingleton() override;
    bool UnInitOnQuit() const override { return false; }
    void UnInitSingleton() override;
    void SingletonUpdate(float time, float deltaTime) override;
    void PauseSingleton(bool paused) override { paused ? PauseAllSounds() : ResumeAllSounds(); }

private:
    struct Group {
        float volume = 1;
        bool mute = false;
        std::string vca;
    };
    const Group& Find(SoundGroup group) const;
    Group& Find(SoundGroup group) { return const_cast<Group&>(std::as_const(*this).Find(group)); }
    /// The group's volume and mute go to its volume group. False where it has none.
    bool ApplyToVCA(const Group& group) const;
    void Add(const std::shared_ptr<EngineSound>& sound);
    /// It takes the group's volume and mute, unless a volume group has them.
    void JoinGroup(EngineSound& sound, SoundGroup group);
    /// Runs it on all sounds of the group.
    void ForEach(SoundGroup group, auto change);
    engine::Handle<TessarkAudioSourceBase> TakeSource();

    std::shared_ptr<SoundCollection> sounds_;
    std::map<int, std::shared_ptr<EngineSound>> playing_;
    int nextHandle_ = 1;
    std::array<Group, static_cast<std::size_t>(SoundGroup::eSG_Max)> groups_;
    std::map<std::string, engine::Studio::Instance> snapshots_;

    engine::Handle<engine::Node> player_;  ///< carries the sources of flat sounds
    std::vector<engine::Handle<TessarkAudioSourceBase>> freeSources_;
};

}  // namespace media
