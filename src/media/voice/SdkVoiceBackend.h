#pragma once

#include <map>
#include <set>

#include "media/voice/VoiceBackend.h"
#include "media/voice/VoiceChatSdk.h"

namespace media {

/// Voice messages through the SDK of the voice-chat service, if there is one.
///
/// The build configuration names the game's account there: "voice_app_id" and "voice_auth_key".
class SdkVoiceBackend : public VoiceBackend, private VoiceChatSdk::Events {
public:
    bool InitVoice(const VoiceSettings& settings, RecognitionCallback onRecognized) override;
    void Tick() override { Sdk().Poll(*this); }

    int BeginRecord(std::uint32_t& recordId) override;
    int FinishRecord() override;
    int CancelRecord() override;
    int GetVolume() override { return Sdk().MicrophoneLevel(); }
    int SetMicVolume(int volume) override { return Sdk().SetMicrophoneVolume(volume); }
    void SetVoicePaused(int paused) override { Sdk().SetPaused(paused == 1); }

    void PlayVoice(const std::string& url) override;
    int StopVoice() override;
    bool IsVoicePlaying(const std::string& url) override { return !url.empty() && url == current_; }
    bool IsAnyVoicePlaying() override { return !current_.empty(); }
    std::optional<std::string> GetLastVoice() override { return last_; }
    int GetVoiceRecordTime(const std::string& url) override;

    void RemoveVoice(const std::string& url) override { records_.erase(url); }
    void ClearAllData() override;

private:
    struct VoiceRecord {
        std::string filePath;
        int seconds = 0;
        std::string translation;  ///< what was said
    };
    static VoiceChatSdk& Sdk() { return core::Ask<VoiceChatSdk>(); }
    void Keep(const std::string& url, const std::string& file, const std::string& text);

    /// A recording that has an address, but no text yet.
    void RequestText(const std::string& url, const std::string& file);
    void Tell(const Recognition& recognition) { onRecognized_(recognition); }

    void PlayFile(const std::string& file);
    void EndCurrent();

    void OnRecognized(int code, const std::string& url, const std::string& file, const std::string& text) override;
    void OnUploaded(int code, const std::string& file, const std::string& url) override;
    void OnDownloaded(int code, const std::string& file, const std::string& url) override;
    void OnPlayed(int code, const std::string& file) override;
    void OnTextConverted(int code, const std::string& url, const std::string& text) override;

    VoiceFiles files_;
    VoiceChatSdk::Languages languages_{"cmn-Hans-CN", "cmn-Hans-CN"};
    RecognitionCallback onRecognized_;
    bool isStarted_ = false;
    std::map<std::string, VoiceRecord> records_;  ///< by url
    std::set<std::string> downloads_;             ///< urls that are being fetched
    std::map<std::string, std::string> texts_;    ///< urls whose text was asked for, with their files
    std::string current_;                         ///< url
    std::optional<std::string> last_;             ///< url
    std::string playing_;                         ///< the file of the current one
};

}  // namespace media
