/*
 * Records the microphone into one clip, whose handle also tells whether a recording is there.
 * Start fills it, Position and Level look at it while it runs, and Stop copies the samples out
 * before it drops the clip.
 */
#include "media/bank/VoiceRecorder.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/sound/Microphone.h"

namespace media {

bool VoiceRecorder::Start(int seconds, int rate) {
    constexpr int kMaxSamples = 1 << 28;
    Drop();
    // Dividing avoids the overflow that seconds * rate could have, and rate is known to be
    // positive by then. At 16000 samples a second, 268435456 / 16000 allows 16777 seconds.
    if (seconds <= 0 || rate <= 0 || seconds > kMaxSamples / rate) {
        engine::Log::Error("No voice can be recorded for " + std::to_string(seconds) + " seconds at " +
                           std::to_string(rate) + " samples");
        return false;
    }
    if (!engine::Microphone::Devices().empty()) clip_ = engine::Microphone::Start(seconds, rate);
    if (clip_ && engine::Microphone::IsHearing()) return true;
    engine::Log::Error("没有录kq音设备，无法语音");
    Drop();
    return false;
}

int VoiceRecorder::Position() const {
    return clip_ ? engine::Microphone::Position() : 0;
}

float VoiceRecorder::Level() const {
    if (!clip_) return 0;
    constexpr int kWindow = 128;
    float samples[kWindow];
    clip_->GetData(samples, Position() - kWindow);
    // The highest sample counts, not the average: a peak of 0.5 gives 49.5, and a window with
    // nothing above zero gives 0.
    return 99 * std::max(0.0f, *std::ranges::max_element(samples));
}

std::vector<float> VoiceRecorder::Stop(int count) {
    if (!clip_) return {};
    Position();  // takes what has come by now
    // A negative count gives an empty result, but the recording still ends.
    std::vector<float> samples(static_cast<std::size_t>(std::max(count, 0)));
    clip_->GetData(samples);
    Drop();
    return samples;
}

void VoiceRecorder::Drop() {
    if (clip_) engine::DestroyImmediate(clip_);  // which ends the recording, but never somebody else's
}

}  // namespace media
