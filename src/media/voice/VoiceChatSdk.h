#pragma once

#include <string>

#include "core/service/Provided.h"

namespace media {

/// The SDK of a voice-chat service: it records, sends and plays voice messages, and turns them into text.
///
/// Each call answers at once with a code of the service, 0 for success. What takes longer ends later, in an event.
/// Main thread only.
class VoiceChatSdk {
public:
    /// They come from within Poll, each with its code.
    class Events {
    public:
        virtual void OnRecognized(int code, const std::string& url, const std::string& file,
                                  const std::string& text) = 0;
        virtual void OnUploaded(int code, const std::string& file, const std::string& url) = 0;
        virtual void OnDownloaded(int code, const std::string& file, const std::string& url) = 0;
        virtual void OnPlayed(int code, const std::string& file) = 0;
        virtual void OnTextConverted(int code, const std::string& url, const std::string& text) = 0;

    protected:
        ~Events() = default;
    };

    static constexpr int kDone = 0, kNoService = -1;
    /// The recording is fine, but has no text yet.
    static constexpr int kNoText = 32775, kNoTextButUploaded = 32777, kNoStreamedText = 50012;

    struct Languages {
        std::string speech, text;
    };

    virtual int Start(const std::string& appId, const std::string& userId) = 0;
    virtual int Authorize(const std::string& appId, const std::string& userId, const std::string& authKey) = 0;
    virtual int End() = 0;
    virtual void Poll(Events& events) = 0;

    virtual int SetMaxLength(int milliseconds) = 0;
    /// Into a file. Its text and address come in OnRecognized after StopRecording.
    virtual int StartRecording(const std::string& file, const Languages& languages) = 0;
    virtual int StopRecording() = 0;
    virtual int CancelRecording() = 0;
    virtual int Upload(const std::string& file) = 0;
    virtual int Download(const std::string& url, const std::string& file) = 0;
    virtual int ConvertToText(const std::string& url, const Languages& languages) = 0;
    virtual int Play(const std::string& file) = 0;
    virtual int StopPlaying() = 0;
    virtual int Milliseconds(const std::string& file) = 0;
    /// 0 to 99.
    virtual int MicrophoneLevel() = 0;
    virtual int SetMicrophoneVolume(int volume) = 0;
    /// All of it, while the player is elsewhere.
    virtual int SetPaused(bool paused) = 0;

    /// Every call fails with kNoService.
    static VoiceChatSdk& Nobody();

protected:
    ~VoiceChatSdk() = default;
};

}  // namespace media
