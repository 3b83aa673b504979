#pragma once

#include <algorithm>
#include <array>
#include <string>

#include "core/objects/TrackedObject.h"

namespace bridge {

/// Counters of what frames have done, and a text about it, for whoever measures. The client itself counts nothing here.
class FrameStatistics : public core::TrackedObject {
public:
    static inline std::array<int, 16> Counters = {};
    static inline std::string Text;
    /// Of the first half, which counts single frames.
    static void Reset() { std::fill_n(Counters.begin(), 8, 0); }
};

/// More of them, to hand on.
using FrameCounters = std::array<unsigned, 18>;

}  // namespace bridge
