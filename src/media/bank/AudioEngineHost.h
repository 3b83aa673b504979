#pragma once

#include <cstdint>
#include <string_view>

#include "engine/sound/Studio.h"
#include "media/bank/SoundCollection.h"
#include "media/bank/VoiceRecorder.h"

namespace media {

/// The sounds of a game with banks full of events, as engine::Studio plays them. Voices go through "bus:/Record".
class AudioEngineHost : public SoundCollection {
public:
    /// Start and end the audio engine itself. It works without a device too, unheard; where it can't start, that is
    /// logged, and the game goes on without sounds.
    static void Initialize();
    /// So many sounds are heard at once, 256 at most; Initialize reads it.
    static inline int s_nMaxChannels = 64;
    /// What other audio engines want to know at their start. This one mixes in its own way, whatever they say.
    static inline int s_nSampleRate = 48000, s_nRealChannels = 128, s_eSpeakerMode = 0, s_eOutputType = 0;
    static inline bool s_bAudioLiveUpdate = true;
    static inline std::uint16_t s_nAudioPort = 9264;
    static void Release();
    static bool initializated() { return engine::Studio::IsStarted(); }
    /// Logs a failed call of the audio engine. True for a good one.
    static bool CheckResult(int result, std::string_view call);

    ~AudioEngineHost() override;

    void Load(core::QelmarStream& stream) override;
    void UpdateFrame() override;

    void RecordVoice(int seconds, int rate) override { recorder_.Start(seconds, rate); }
    /// In whole blocks of 320 samples, as voices are sent.
    std::vector<float> StopRecordVoice() override;
    float GetRecordVolume() override { return recorder_.Level(); }
    /// The volume stays with the bus.
    bool PlayVoice(std::span<const float> samples, const VoiceFormat& format, VoiceStopCallback onStop) override;
    void StopPlayVoice() override;

private:
    engine::Studio::Bank masterBank_, masterStringsBank_;
    VoiceRecorder recorder_;
    engine::Studio::Instance voice_;
    VoiceStopCallback onVoiceStopped_;
};

}  // namespace media
