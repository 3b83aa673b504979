/*
 * Appends encoded values to a storage that grows, and lets the ByteReader beneath read them back.
 * The writes of all forms end in WriteBytes, which has Reserve make room before it copies. data_
 * refers to the bytes of storage_, so code that replaces or resizes the storage has to set data_
 * again.
 */
#include "net/wire/ByteBuffer.h"

#include <bit>
#include <limits>

#include "core/log/Errors.h"
#include "engine/strings/Utf8.h"

namespace net {

void ByteBuffer::SetBuffer(core::Bytes storage, int length) {
    // Checked before the move, so a wrong length leaves the buffer as it was.
    if (length < 0 || Size(length) > storage.size()) throw core::OutOfRangeError();
    storage_ = std::move(storage);
    data_ = storage_;
    length_ = length;
    position_ = 0;
    isClosed_ = false;
}

void ByteBuffer::SetLength(int length) {
    if (length < 0) throw core::OutOfRangeError();
    Reserve(Size(length));
    length_ = length;
}

void ByteBuffer::Reset(bool fresh) {
    length_ = position_ = 0;
    if (fresh) std::ranges::fill(storage_, std::uint8_t{0});
}

// The flag is set last because SetBuffer clears it, which is also how a closed buffer comes back
// into use.
void ByteBuffer::Close() {
    SetBuffer({}, 0);
    isClosed_ = true;
}

// Goes by the storage, not by the valid length, so bytes after the valid ones can be included. A
// negative count gives none.
core::Bytes ByteBuffer::CopyHead(int count) const {
    const auto head = std::span(storage_).first(std::min(Size(std::max(count, 0)), storage_.size()));
    return {head.begin(), head.end()};
}

void ByteBuffer::Reserve(std::size_t length) {
    if (length <= storage_.size()) return;
    // A closed buffer has no storage, so any write of at least one byte gets here and throws. The
    // limit of 2^30 keeps lengths within an int.
    if (isClosed_ || length > std::size_t{1} << 30) throw core::OutOfRangeError();
    // Rounded up to a power of two, at least 32: a need of 33 bytes gives 64. Many small writes
    // thus cause few moves.
    storage_.resize(std::bit_ceil(std::max<std::size_t>(length, 32)));
    data_ = storage_;
}

void ByteBuffer::WriteBytes(std::span<const std::uint8_t> bytes) {
    Reserve(Size(length_) + bytes.size());
    std::copy(bytes.begin(), bytes.end(), storage_.begin() + length_);
    length_ += static_cast<int>(bytes.size());
}

// Seven bits at a time, lowest first, with the top bit set while more follow: 300 becomes 0xAC
// 0x02. 64 bits need at most 10 bytes.
void ByteBuffer::WriteVarint64(std::uint64_t value) {
    std::uint8_t bytes[10];
    std::size_t count = 0;
    for (; value >= 0x80; value >>= 7) bytes[count++] = static_cast<std::uint8_t>(value | 0x80);
    bytes[count++] = static_cast<std::uint8_t>(value);
    WriteBytes({bytes, count});
}

// Unpacked, the high half goes first in either byte order, so in a little-endian buffer the bytes
// differ from those of WriteLong.
void ByteBuffer::WriteQelmarLong(std::uint32_t low, std::uint32_t high) {
    if (packed_) return WritePackedLong(core::LongValue::Combine(low, high));
    WriteRawInt(high);
    WriteRawInt(low);
}

void ByteBuffer::WriteBigString(std::string_view text) {
    // Before the cast, which would cut off a larger size.
    if (text.size() > std::size_t{1} << 30) throw core::OutOfRangeError();
    WriteInt(static_cast<std::int32_t>(text.size()));
    WriteText(text);
}

void ByteBuffer::WriteBigStringAsc(std::string_view text) {
    std::string ascii;
    for (std::size_t i = 0; i < text.size();) {
        // Moves i past the character, which is why the loop has no step of its own.
        char32_t character = engine::NextCharacter(text, i);
        ascii += character < 0x80 ? static_cast<char>(character) : '?';
    }
    WriteBigString(ascii);
}

void ByteBuffer::WriteString(std::string_view text) {
    WriteCount(text.size());
    WriteText(text);
}

void ByteBuffer::WriteCount(std::size_t count) {
    // WriteShort keeps the low 16 bits only, so 65536 would be written as 0. Thrown before the
    // count is written, so the failing call adds no part of its text or list head.
    if (count > 0xFFFF) throw engine::ArgumentError("too long for a 16-bit count: " + std::to_string(count));
    WriteShort(static_cast<std::int32_t>(count));
}

}  // namespace net
