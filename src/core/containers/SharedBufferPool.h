#pragma once

#include <cstdint>
#include <span>

namespace core {

/// A few large buffers that their users share by turns. Main thread only.
class SharedBufferPool {
public:
    static constexpr int kBufferCount = 4, kBufferSize = 512000;

    /// The index of a free buffer, to be released; -1 where none is free or large enough.
    static int Acquire(int size);
    static void Release(int index);
    static std::span<std::uint8_t> Buffer(int index);
};

}  // namespace core
