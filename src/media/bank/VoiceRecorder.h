#pragma once

#include <string_view>
#include <vector>

#include "engine/sound/AudioClip.h"

namespace media {

/// Records the player's voice from the usual microphone, in one channel. Main thread only.
class VoiceRecorder {
public:
    VoiceRecorder() = default;
    VoiceRecorder(const VoiceRecorder&) = delete;
    ~VoiceRecorder() { Drop(); }

    /// In place of a running recording. False, with a line in the log, where nothing can be recorded.
    bool Start(int seconds, int rate);
    bool IsThere() const { return static_cast<bool>(clip_); }
    /// Samples that the whole recording has room for.
    int Room() const { return clip_ ? clip_->Frames() : 0; }
    int Position() const;
    /// Of the last moment, 0 to 99.
    float Level() const;
    /// Ends it and gives so many samples: what was recorded, then silence.
    std::vector<float> Stop(int count);
    void Drop();

private:
    engine::Handle<engine::AudioClip> clip_;
};

}  // namespace media
