#pragma once

#include <cstdint>
#include <optional>
#include <span>

#include "core/stream/Bytes.h"

namespace net {

/// Cuts what comes from a server into frames: a length, and as many bytes of content.
///
///     std::span<std::uint8_t> space = frames.Space();
///     frames.Add(recv(socket, space.data(), space.size(), 0));
///     while (auto content = frames.Next()) { ...; frames.Drop(); }
class FrameReader {
public:
    /// Room for the next bytes, never empty.
    std::span<std::uint8_t> Space();
    void Add(std::size_t count) { end_ += count; }

    /// The content of the first frame, once all of it is there. Valid until Space or Drop. Throws DataError
    /// for a length that can't be true; nothing good follows then.
    std::optional<std::span<const std::uint8_t>> Next();
    void Drop();

private:
    core::Bytes bytes_;
    std::size_t start_ = 0, end_ = 0;
    std::size_t frameSize_ = 0;  ///< of the first frame, length included; 0 while unknown
};

/// A whole frame around a message's body.
core::Bytes MakeFrame(int messageId, std::span<const std::uint8_t> body);

}  // namespace net
