#pragma once

#include <algorithm>
#include <array>

namespace bridge {

/// Counters of what a frame has done, for whoever measures. The client itself counts nothing here.
struct FrameStatistics {
    static inline std::array<int, 16> Counters = {};
    /// Of the first half, which counts single frames.
    static void Reset() { std::fill_n(Counters.begin(), 8, 0); }
};

/// The same, to hand on.
using FrameCounters = std::array<unsigned, 18>;

}  // namespace bridge
