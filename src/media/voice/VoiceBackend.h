#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/objects/Delegate.h"

namespace media {

/// How a recording ended. With code 0 it lies at the url for everyone, and has its text.
struct Recognition {
    int code = 0;
    std::string url{};
    std::string filePath{};
    std::string text{};
};
using RecognitionCallback = engine::Delegate<void(const Recognition&)>;

struct VoiceSettings {
    std::string openId{};
    int maxRecordLength = 10'000;  ///< milliseconds
    /// Such as "cmn-Hans-CN". Empty ones keep what was set before.
    std::string speechLanguage{}, textLanguage{};
};

/// Records and plays the voice messages of a chat. Messages are known by their urls.
///
/// Calls answer with codes, 0 for success. Around each message that is heard come the global events "PlayVoiceSuccess"
/// and "StopPlayVoice", with its url. Main thread only.
class VoiceBackend {
public:
    virtual ~VoiceBackend() = default;

    /// Also ends and forgets all that was before.
    virtual bool InitVoice(const VoiceSettings& settings, RecognitionCallback onRecognized) = 0;
    /// Each frame.
    virtual void Tick() = 0;

    /// The file is named after the id, which is used up also where the start fails.
    virtual int BeginRecord(std::uint32_t& recordId) = 0;
    /// With code 0 the callback follows, whether or not all goes well.
    virtual int FinishRecord() = 0;
    virtual int CancelRecord() = 0;
    /// 0 to 99.
    virtual int GetVolume() = 0;
    virtual int SetMicVolume(int volume) = 0;
    /// 1 pauses the service, anything else lets it go on.
    virtual void SetVoicePaused(int /*paused*/) {}

    /// In place of the one before. It is fetched first where it has to be.
    virtual void PlayVoice(const std::string& url) = 0;
    virtual int StopVoice() = 0;
    /// Plays, or will once it is fetched.
    virtual bool IsVoicePlaying(const std::string& url) = 0;
    virtual bool IsAnyVoicePlaying() = 0;
    /// The one that stopped last; none before one has stopped, and empty after ClearAllData.
    virtual std::optional<std::string> GetLastVoice() = 0;
    /// Whole seconds; 0 for an unknown one.
    virtual int GetVoiceRecordTime(const std::string& url) = 0;

    virtual void RemoveVoice(const std::string& url) = 0;
    /// Deletes the files too.
    virtual void ClearAllData() = 0;

protected:
    /// Global events with the url of a message.
    static void RaiseStarted(const std::string& url);
    static void RaiseStopped(const std::string& url);
};

/// The files of voice messages: "<write path>/voice/<id>.silk". No id is used twice, since what was said can be
/// recognised long after.
class VoiceFiles {
public:
    static std::string Folder();
    /// Of the next message. Ids count from 1.
    std::string Next(std::uint32_t& id);
    /// The id in a file's name; 0 where it has none.
    static std::uint32_t IdOf(const std::string& path);

private:
    std::uint32_t last_ = 0;
};

}  // namespace media
