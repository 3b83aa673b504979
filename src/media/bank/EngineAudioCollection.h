#pragma once

#include "engine/sound/AudioSource.h"
#include "media/bank/SoundCollection.h"
#include "media/bank/VoiceRecorder.h"

namespace media {

/// The sounds of a game whose banks are plain clips. It has no voice.
class LegacySoundCollection : public SoundCollection {
public:
    void Load(core::QelmarStream& stream) override;
};

/// The same with voice, which plays from a source on the player's node.
class EngineAudioCollection : public LegacySoundCollection {
public:
    ~EngineAudioCollection() override;

    void Initialization(engine::Node& player) override;
    void UpdateFrame() override;

    void RecordVoice(int seconds, int rate) override { recorder_.Start(seconds, rate); }
    /// As long as the recording could have been: silence follows what was recorded.
    std::vector<float> StopRecordVoice() override { return recorder_.Stop(recorder_.Room()); }
    float GetRecordVolume() override { return recorder_.Level(); }
    bool PlayVoice(std::span<const float> samples, const VoiceFormat& format, VoiceStopCallback onStop) override;
    void StopPlayVoice() override;

private:
    void StopSource();

    VoiceRecorder recorder_;
    engine::Handle<engine::AudioSource> source_;
    VoiceStopCallback onVoiceStopped_;
};

}  // namespace media
