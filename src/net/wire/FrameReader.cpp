/*
 * Gathers received bytes in one buffer and cuts whole frames out of it; MakeFrame builds the same
 * form. The pending bytes lie between start_ and end_: Space moves them to the front and offers
 * the room behind them, Add extends them, and Next measures the first frame. Drop relies on the
 * size that Next stored, so it belongs after a Next that gave content.
 */
#include "net/wire/FrameReader.h"

#include <algorithm>

#include "engine/log/Error.h"
#include "net/wire/ByteBuffer.h"

namespace net {
namespace {

constexpr std::size_t kHeadSize = 4;
/// The reserved value and the message id.
constexpr int kShortest = 3;
/// What fits into the head.
constexpr int kLongest = (1 << 27) - 1;

}  // namespace

std::span<std::uint8_t> FrameReader::Space() {
    // The first call makes 131072 bytes. With 100000 pending in those, only 31072 are left, so the
    // buffer grows to 200000.
    constexpr std::size_t kLeast = 65536;
    if (start_ > 0) {
        std::copy(bytes_.begin() + static_cast<std::ptrdiff_t>(start_),
                  bytes_.begin() + static_cast<std::ptrdiff_t>(end_), bytes_.begin());
        end_ -= start_;
        start_ = 0;
    }
    // Long frames get their room as they come, not as they announce themselves.
    if (bytes_.size() - end_ < kLeast) bytes_.resize(std::max(kLeast, end_) * 2);
    return std::span(bytes_).subspan(end_);
}

std::optional<std::span<const std::uint8_t>> FrameReader::Next() {
    std::span<const std::uint8_t> rest = std::span(bytes_).subspan(start_, end_ - start_);
    // The length takes at least one byte and the content three, so waiting for four never holds
    // back a whole frame.
    if (rest.size() < kHeadSize) return std::nullopt;
    ByteReader head(rest.first(kHeadSize));
    int length = head.ReadInt();
    if (length < kShortest || length > kLongest)
        throw engine::DataError("a frame of " + std::to_string(length) + " bytes");
    auto lengthSize = static_cast<std::size_t>(head.Position());
    frameSize_ = lengthSize + static_cast<std::size_t>(length);
    if (rest.size() < frameSize_) return std::nullopt;
    return rest.subspan(lengthSize, static_cast<std::size_t>(length));
}

void FrameReader::Drop() {
    start_ += frameSize_;
}

core::Bytes MakeFrame(int messageId, std::span<const std::uint8_t> body) {
    ByteBuffer frame(static_cast<int>(body.size()) + 10, false, true);
    // The content is the body and three bytes more: one for the packed 0, two for the id.
    frame.WriteInt(static_cast<int>(body.size()) + kShortest);
    frame.WriteInt(0);
    frame.WriteShort(messageId);
    frame.WriteBytes(body);
    return {frame.Bytes().begin(), frame.Bytes().end()};
}

}  // namespace net
