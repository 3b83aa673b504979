#pragma once

#include "media/voice/VoiceBackend.h"

namespace media {

/// Answers without microphone and service: each recording has a made-up url and text, and lasts ten seconds; each
/// message plays for three, unheard.
class SimulatedVoiceBackend : public VoiceBackend {
public:
    SimulatedVoiceBackend();
    ~SimulatedVoiceBackend() override;

    bool InitVoice(const VoiceSettings& settings, RecognitionCallback onRecognized) override;
    void Tick() override {}
    int BeginRecord(std::uint32_t& recordId) override;
    /// The callback comes in the next frame.
    int FinishRecord() override;
    int CancelRecord() override { return 0; }
    int GetVolume() override { return 50; }
    int SetMicVolume(int) override { return 0; }
    void PlayVoice(const std::string& url) override;
    int StopVoice() override;
    bool IsVoicePlaying(const std::string&) override { return false; }
    bool IsAnyVoicePlaying() override { return false; }
    std::optional<std::string> GetLastVoice() override { return last_; }
    int GetVoiceRecordTime(const std::string&) override { return 10; }
    void RemoveVoice(const std::string&) override {}
    void ClearAllData() override {}

private:
    void DeliverRecognition();
    void EndPlayback();

    const std::string token_;  ///< makes the urls of this run its own
    VoiceFiles files_;
    std::uint32_t lastId_ = 0;
    std::string lastPath_, current_;
    std::optional<std::string> last_;
    int timer_ = 0;
    RecognitionCallback onRecognized_;
};

}  // namespace media
