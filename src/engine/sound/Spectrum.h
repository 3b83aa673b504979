#pragma once

#include <span>
#include <vector>

namespace engine {

/// The strength of each of `samples.size() / 2` even bands, from 0 up to half the rate; 1 is a full tone. The number
/// of samples is a power of two; they fade in and out by the window of Hann.
std::vector<float> FindSpectrum(std::span<const float> samples);

}  // namespace engine
