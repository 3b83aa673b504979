#pragma once

#include <cstdint>
#include <span>

namespace engine {

/// Where a bundle's bytes come from when that isn't a plain file. Implemented by whoever has such a
/// source; one thread at a time calls it, not always the same one. Failures are exceptions.
class ReadStream {
public:
    virtual ~ReadStream() = default;

    /// Fills `into` from the current place on. Fewer bytes mean that the end came.
    virtual std::size_t Read(std::span<std::uint8_t> into) = 0;
    /// Counted from the beginning. A bundle seeks before it reads and then reads on.
    virtual void Seek(std::int64_t position) = 0;
    /// At least as many bytes as can be read.
    virtual std::int64_t Length() = 0;
};

}  // namespace engine
