#pragma once

#include <cstdint>
#include <cstring>
#include <span>
#include <string_view>
#include <type_traits>
#include <vector>

#include "net/wire/ByteReader.h"

namespace net {

/// A growing run of bytes in the forms that ByteReader reads: writes append at its end, reads go on from
/// its position.
///
/// One thread at a time. Its storage doubles as needed and never shrinks.
class ByteBuffer : public ByteReader {
public:
    ByteBuffer(bool littleEndian, bool packed) : ByteBuffer(32, littleEndian, packed) {}
    ByteBuffer(int capacity, bool littleEndian, bool packed)
        : ByteBuffer(core::Bytes(Size(capacity)), 0, littleEndian, packed) {}
    /// Takes the bytes as its storage; the first `length` of them are valid.
    ByteBuffer(core::Bytes storage, int length, bool littleEndian, bool packed) : ByteReader({}, littleEndian, packed) {
        SetBuffer(std::move(storage), length);
    }
    ByteBuffer(const ByteBuffer&) = delete;
    ByteBuffer& operator=(const ByteBuffer&) = delete;

    int Capacity() const { return static_cast<int>(storage_.size()); }
    /// The valid bytes.
    std::span<const std::uint8_t> Bytes() const { return std::span(storage_).first(Size(length_)); }
    void SetBuffer(core::Bytes storage, int length);
    /// New bytes at the end are what the storage held.
    void SetLength(int length);
    /// `fresh` also clears the storage.
    void Reset(bool fresh = false);
    /// Gives the storage up. Later writes throw OutOfRangeError.
    void Close();
    /// The first `count` bytes of the storage, or all that it has.
    core::Bytes CopyHead(int count) const;

    void WriteByte(std::uint8_t value) { WriteBytes({&value, 1}); }
    void WriteBool(bool value) { WriteByte(value); }
    /// The low 16 bits.
    void WriteShort(std::int32_t value) { WriteFixed(static_cast<std::uint16_t>(value)); }
    void WriteRawInt(std::uint32_t value) { WriteFixed(value); }
    void WritePackedInt(std::int32_t value) { WriteVarint64(WireIntCodec::ZigZag32(value)); }
    void WriteInt(std::int32_t value) { packed_ ? WritePackedInt(value) : WriteFixed(value); }
    void WritePackedLong(std::int64_t value) { WriteVarint64(WireIntCodec::ZigZag64(value)); }
    void WriteLong(std::int64_t value) { packed_ ? WritePackedLong(value) : WriteFixed(value); }
    /// Up to 10 bytes, not folded. Readers take 9: from 2^62 on, signed values don't come through.
    void WriteVarint64(std::uint64_t value);
    void WriteQelmarLong(std::uint32_t low, std::uint32_t high);
    void WriteFloat(float value) { WriteFixed(value); }
    void WriteDouble(double value) { WriteFixed(value); }

    void WriteBytes(std::span<const std::uint8_t> bytes);
    /// The text's bytes as they are.
    void WriteBigString(std::string_view text);
    /// "?" for each character that isn't ASCII.
    void WriteBigStringAsc(std::string_view text);
    /// Its count has 16 bits: longer texts, and longer lists below, throw ArgumentError.
    void WriteString(std::string_view text);
    template <class T>
    void WriteList(const std::vector<T>& list) {
        WriteCount(list.size());
        for (const T& element : list) {
            if constexpr (std::is_same_v<T, std::string>)
                WriteString(element);
            else if constexpr (std::is_same_v<T, std::int32_t>)
                WriteInt(element);
            else if constexpr (std::is_integral_v<T> && sizeof(T) == 8)
                WriteLong(static_cast<std::int64_t>(element));
            else
                WriteFixed(element);
        }
    }

private:
    template <class T>
    void WriteFixed(T value) {
        std::uint8_t bytes[sizeof(T)];
        std::memcpy(bytes, &value, sizeof(T));
        if (!littleEndian_) std::reverse(bytes, bytes + sizeof(T));
        WriteBytes(bytes);
    }
    void WriteText(std::string_view text) {
        WriteBytes({reinterpret_cast<const std::uint8_t*>(text.data()), text.size()});
    }
    void WriteCount(std::size_t count);
    void Reserve(std::size_t length);

    core::Bytes storage_;
    bool isClosed_ = false;
};

}  // namespace net
