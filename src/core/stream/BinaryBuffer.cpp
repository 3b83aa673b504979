/*
 * Encodes numbers, strings and raw bytes at the end of a byte vector and decodes them from a
 * separate read position. Fixed-width numbers go through Put and Get, which turn the bytes round
 * for a big-endian buffer; the varint variant replaces ints and longs with groups of 7 bits.
 * Released buffers wait in one pool per type.
 */
#include "core/stream/BinaryBuffer.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <limits>

#include "core/log/Errors.h"
#include "core/stream/ZigZag.h"

namespace core {

void BinaryBuffer::Reserve(std::size_t size) {
    // Rounding up to a power of two keeps many small writes from reallocating each time: 33 asks
    // for 64.
    if (size > bytes_.capacity()) bytes_.reserve(std::bit_ceil(std::max<std::size_t>(size, 32)));
}

Bytes::const_iterator BinaryBuffer::Grow(std::size_t size) {
    Reserve(bytes_.size() + size);
    // Taken after Reserve, since a reallocation would invalidate an earlier iterator.
    return bytes_.end();
}

void BinaryBuffer::Reset() {
    bytes_.clear();
    position_ = 0;
}

void BinaryBuffer::SetBuffer(Bytes bytes) {
    bytes_ = std::move(bytes);
    position_ = 0;
}

template <class T>
void BinaryBuffer::Put(T value) {
    std::uint8_t bytes[sizeof(T)];
    std::memcpy(bytes, &value, sizeof(T));
    // Takes the machine itself to be little-endian: 0x0102 lies in memory as 02 01, and a
    // big-endian buffer stores 01 02.
    if (!littleEndian) std::ranges::reverse(bytes);
    WriteBytes(bytes);
}

template <class T>
T BinaryBuffer::Get() {
    std::uint8_t bytes[sizeof(T)];
    // Checked here because Take would throw instead.
    if (!Has(sizeof(T))) return 0;
    std::ranges::copy(Take(sizeof(T)), bytes);
    if (!littleEndian) std::ranges::reverse(bytes);
    T value;
    std::memcpy(&value, bytes, sizeof(T));
    return value;
}

// The header only declares Put and Get, so a type that its inline methods use needs a line here,
// or the program won't link.
template void BinaryBuffer::Put(std::uint16_t);
template void BinaryBuffer::Put(std::int16_t);
template void BinaryBuffer::Put(std::uint32_t);
template void BinaryBuffer::Put(std::int32_t);
template void BinaryBuffer::Put(std::int64_t);
template void BinaryBuffer::Put(float);
template void BinaryBuffer::Put(double);
template std::uint16_t BinaryBuffer::Get();
template std::int16_t BinaryBuffer::Get();
template std::uint32_t BinaryBuffer::Get();
template std::int32_t BinaryBuffer::Get();
template std::int64_t BinaryBuffer::Get();
template float BinaryBuffer::Get();
template double BinaryBuffer::Get();

void BinaryBuffer::WriteBytes(std::span<const std::uint8_t> bytes) {
    // The source must not lie in this buffer, as Grow may move it; WriteBuffer passes a copy for
    // that reason.
    bytes_.insert(Grow(bytes.size()), bytes.begin(), bytes.end());
}

void BinaryBuffer::WriteCount(std::size_t count) {
    if (count > std::numeric_limits<std::uint16_t>::max()) throw OutOfRangeError("count ");
    WriteUShort(static_cast<std::uint16_t>(count));
}

void BinaryBuffer::WriteString(std::string_view text) {
    WriteCount(text.size());
    WriteBytes(Bytes(text.begin(), text.end()));
}

void BinaryBuffer::WriteBigString(std::string_view text) {
    if (text.size() > std::numeric_limits<std::int32_t>::max()) throw OutOfRangeError("count ");
    // This call is virtual, so the count is itself a varint in a VarintBinaryBuffer; ReadBigString
    // matches it through ReadInt.
    WriteInt(static_cast<std::int32_t>(text.size()));
    WriteBytes(Bytes(text.begin(), text.end()));
}

std::span<const std::uint8_t> BinaryBuffer::Take(std::size_t size) {
    if (!Has(size)) throw OutOfRangeError();
    position_ += size;
    return std::span(bytes_).subspan(position_ - size, size);
}

Bytes BinaryBuffer::ReadRawBytes(std::size_t count) {
    if (!Has(count)) return {};
    std::span<const std::uint8_t> bytes = Take(count);
    return {bytes.begin(), bytes.end()};
}

Bytes BinaryBuffer::ReadBytes(std::size_t count) {
    Bytes bytes = ReadRawBytes(count);
    if (!littleEndian) std::ranges::reverse(bytes);
    return bytes;
}

bool BinaryBuffer::ReadBytesInto(std::span<std::uint8_t> target) {
    if (!Has(target.size())) return false;
    std::ranges::copy(ReadBytes(target.size()), target.begin());
    return true;
}

std::string BinaryBuffer::ReadText(std::size_t count) {
    // A count larger than what is left gives an empty text, but the count itself has been consumed
    // by then.
    Bytes bytes = ReadRawBytes(count);
    return {bytes.begin(), bytes.end()};
}

namespace {

template <class Buffer>
std::vector<std::unique_ptr<Buffer>> s_pool;

template <class Buffer>
std::unique_ptr<Buffer> Take(bool littleEndian) {
    auto& pool = s_pool<Buffer>;
    if (pool.empty()) return std::make_unique<Buffer>(littleEndian);
    std::unique_ptr<Buffer> buffer = std::move(pool.back());
    pool.pop_back();
    buffer->littleEndian = littleEndian;
    return buffer;
}

template <class Buffer>
void Keep(std::unique_ptr<Buffer> buffer) {
    if (!buffer || s_pool<Buffer>.size() >= BinaryBuffer::MaxPoolSize) return;
    // Clears the content but keeps the capacity, so the next user saves the allocation.
    buffer->Reset();
    s_pool<Buffer>.push_back(std::move(buffer));
}

}  // namespace

std::unique_ptr<BinaryBuffer> BinaryBuffer::Get(bool littleEndian) {
    // The qualifier is needed because the member Take hides the free one.
    return core::Take<BinaryBuffer>(littleEndian);
}
void BinaryBuffer::Release(std::unique_ptr<BinaryBuffer> buffer) {
    Keep(std::move(buffer));
}
std::unique_ptr<VarintBinaryBuffer> VarintBinaryBuffer::Get(bool littleEndian) {
    return core::Take<VarintBinaryBuffer>(littleEndian);
}
void VarintBinaryBuffer::Release(std::unique_ptr<VarintBinaryBuffer> buffer) {
    Keep(std::move(buffer));
}

void VarintBinaryBuffer::WriteVarint(std::uint64_t value) {
    // The lowest 7 bits go first, and a set top bit says that more follow: 300 is written as AC 02
    // and read back as 44 + 2 * 128.
    for (; value > 0x7F; value >>= 7) WriteByte(static_cast<std::uint8_t>(value | 0x80));
    WriteByte(static_cast<std::uint8_t>(value));
}

std::uint64_t VarintBinaryBuffer::ReadVarint(int longest) {
    std::uint64_t value = 0;
    for (int i = 0; i < longest; ++i) {
        std::uint8_t byte = ReadByte();
        value |= std::uint64_t{byte & 0x7Fu} << (7 * i);
        // Without such a closing byte, reading stops after the longest allowed length.
        if (byte < 0x80) break;
    }
    return value;
}

void VarintBinaryBuffer::WriteInt(std::int32_t value) {
    WriteVarint(ZigZag::ZigZag32(value));
}
void VarintBinaryBuffer::WriteLong(std::int64_t value) {
    WriteVarint(ZigZag::ZigZag64(value));
}
std::int32_t VarintBinaryBuffer::ReadInt() {
    // Five groups of 7 bits give 35, enough for 32.
    return ZigZag::ZigZagDecode32(static_cast<std::uint32_t>(ReadVarint(5)));
}
std::int64_t VarintBinaryBuffer::ReadLong() {
    return ZigZag::ZigZagDecode64(ReadRawVarint64());
}

}  // namespace core
