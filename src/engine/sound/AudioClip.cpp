/*
 * Holds a sound's samples in memory and lets them be replaced, read and written by frame. The
 * buffer made from them for playing is kept between calls, so whatever changes the samples must
 * drop it, and the next call of Buffer then makes a new one.
 */
#include "engine/sound/AudioClip.h"

#include <algorithm>

#include "engine/log/Error.h"
#include "engine/sound/Voice.h"

namespace engine {

ENGINE_DEFINE(AudioClip, Object, "AudioClip") {
    type.Method("Length", &AudioClip::Length);
}

AudioClip::AudioClip(std::string clipName, int frames, int channels, int rate) {
    if (frames < 0 || channels < 1 || channels > 2 || rate < 1) throw ArgumentError("no sound can be like that");
    name = std::move(clipName);
    pcm_ = {channels, rate, std::vector<float>(static_cast<std::size_t>(frames) * static_cast<std::size_t>(channels))};
}

bool AudioClip::LoadFile(std::span<const std::uint8_t> file) {
    Pcm pcm = DecodeSound(file);
    // Checked before Set, so a file without sound leaves the old samples and buffer alone.
    if (pcm.samples.empty()) return false;
    Set(std::move(pcm));
    return true;
}

void AudioClip::Set(Pcm pcm) {
    pcm_ = std::move(pcm);
    buffer_ = nullptr;
}

void AudioClip::GetData(std::span<float> into, int firstFrame) const {
    std::int64_t first = std::int64_t{firstFrame} * pcm_.channels, size = std::ssize(pcm_.samples);
    for (std::int64_t i = 0; i < std::ssize(into); ++i) {
        std::int64_t place = first + i;
        into[static_cast<std::size_t>(i)] =
            place >= 0 && place < size ? pcm_.samples[static_cast<std::size_t>(place)] : 0;
    }
}

void AudioClip::SetData(std::span<const float> samples, int firstFrame) {
    std::int64_t first = std::int64_t{firstFrame} * pcm_.channels, size = std::ssize(pcm_.samples);
    // Skips what would land before the clip or after its end. In stereo, firstFrame -2 gives first
    // -4, so samples[4] is the first one written, to place 0.
    for (std::int64_t i = std::max<std::int64_t>(-first, 0); i < std::min(std::ssize(samples), size - first); ++i)
        pcm_.samples[static_cast<std::size_t>(first + i)] = samples[static_cast<std::size_t>(i)];
    buffer_ = nullptr;
}

std::shared_ptr<const SoundBuffer> AudioClip::Buffer() {
    if (!buffer_) buffer_ = std::make_shared<SoundBuffer>(pcm_);
    return buffer_;
}

}  // namespace engine
