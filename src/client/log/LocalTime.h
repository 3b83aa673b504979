#pragma once

#include <chrono>
#include <string>

namespace client {

/// A moment as people here read it, in the form of strftime. Any thread.
///
/// `decimals` of the second, cut off and not rounded, are added at the end: "%H:%M:%S." and 3.
std::string LocalTime(const char* format, int decimals = 0,
                      std::chrono::system_clock::time_point moment = std::chrono::system_clock::now());

}  // namespace client
