/*
 * Answers for a voice service that isn't there. Since Start already fails with kNoService,
 * SdkVoiceBackend::InitVoice returns false and goes no further.
 */
#include "media/voice/VoiceChatSdk.h"

namespace media {

VoiceChatSdk& VoiceChatSdk::Nobody() {
    // Made at the first call and shared by all callers; it has no state of its own, so they can't
    // disturb each other.
    static class : public VoiceChatSdk {
        int Start(const std::string&, const std::string&) override { return kNoService; }
        int Authorize(const std::string&, const std::string&, const std::string&) override { return kNoService; }
        int End() override { return kNoService; }
        // No request is accepted, so there is no event to deliver.
        void Poll(Events&) override {}
        int SetMaxLength(int) override { return kNoService; }
        int StartRecording(const std::string&, const Languages&) override { return kNoService; }
        int StopRecording() override { return kNoService; }
        int CancelRecording() override { return kNoService; }
        int Upload(const std::string&) override { return kNoService; }
        int Download(const std::string&, const std::string&) override { return kNoService; }
        int ConvertToText(const std::string&, const Languages&) override { return kNoService; }
        int Play(const std::string&) override { return kNoService; }
        int StopPlaying() override { return kNoService; }
        // This and the microphone level are amounts, not codes: nothing is 0 here, where
        // kNoService would be read as a negative amount.
        int Milliseconds(const std::string&) override { return 0; }
        int MicrophoneLevel() override { return 0; }
        int SetMicrophoneVolume(int) override { return kNoService; }
        int SetPaused(bool) override { return kNoService; }
    } nobody;
    return nobody;
}

}  // namespace media
