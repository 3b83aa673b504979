#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace engine {

/// Sound as numbers from -1 to 1, the channels of each moment side by side.
struct Pcm {
    int channels = 0, rate = 0;
    std::vector<float> samples;

    double Seconds() const { return channels && rate ? static_cast<double>(samples.size()) / channels / rate : 0; }
};

/// The sound of a sound or video file, in one or two channels; empty where there is none that can be read. May be
/// called on any thread.
Pcm DecodeSound(std::span<const std::uint8_t> file);

}  // namespace engine
