#pragma once

#include <algorithm>
#include <bit>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <type_traits>
#include <vector>

#include "core/math/LongValue.h"
#include "core/stream/Bytes.h"
#include "net/wire/WireIntCodec.h"

namespace net {

/// Reads the values of the game server's protocol from bytes that it borrows.
///
/// Where too few bytes are left, numbers of a fixed width are 0, byte runs are empty and texts none, and
/// the position stays. Single bytes and packed integers throw OutOfRangeError there.
class ByteReader {
public:
    /// `packed` decides the form of 32-bit and 64-bit integers, `littleEndian` the byte order of all that
    /// has a fixed width.
    explicit ByteReader(std::span<const std::uint8_t> bytes, bool littleEndian = false, bool packed = true)
        : data_(bytes), length_(static_cast<int>(bytes.size())), littleEndian_(littleEndian), packed_(packed) {}

    int Length() const { return length_; }
    int Position() const { return position_; }
    /// May lie behind the end, but not before the start.
    void SetPosition(int position);
    int Remaining() const { return length_ > position_ ? length_ - position_ : 0; }
    /// Throws DataError unless that much is left. For counts too: every element takes a byte or more.
    void Require(std::int32_t count) const;
    std::span<const std::uint8_t> Rest() const { return data_.subspan(Index(), Size(Remaining())); }
    /// Does nothing where there isn't that much.
    void Skip(int count) {
        if (Remaining() >= count) SetPosition(position_ + count);
    }

    std::uint8_t ReadByte();
    /// True for 1 only.
    bool ReadBool() { return ReadByte() == 1; }
    std::uint16_t ReadRawShort() { return ReadFixed<std::uint16_t>(); }
    std::int16_t ReadShort() { return ReadFixed<std::int16_t>(); }
    std::uint32_t ReadRawInt() { return ReadFixed<std::uint32_t>(); }
    std::int32_t ReadPackedInt() { return WireIntCodec::ReadPackedInt32(data_, position_); }
    std::int32_t ReadInt() { return packed_ ? ReadPackedInt() : ReadFixed<std::int32_t>(); }
    std::int64_t ReadLong();
    /// The same value. Without packing its high word comes first, whatever the byte order.
    core::LongValue ReadQelmarLong();
    float ReadFloat() { return ReadFixed<float>(); }
    double ReadDouble() { return ReadFixed<double>(); }

    /// A negative count is an ArgumentError.
    core::Bytes ReadBytes(int count);
    /// The same, in the order of the machine: turned round where the bytes' own is the other one.
    core::Bytes ReadOrderedBytes(int count);
    /// Into `target`, all of which is turned then. False where too few are left.
    bool ReadOrderedBytesInto(std::span<std::uint8_t> target, int count);
    /// The next bytes, into `target` from `offset` on. The position stays. Throws DataError unless that much is left.
    void Read(std::span<std::uint8_t> target, int offset, int count) const;
    /// Behind their count.
    core::Bytes ReadBytesWithLength() { return ReadBytes(ReadInt()); }

    /// Texts are UTF-8 behind their count of bytes: an integer for the big form, else 16 bits. What isn't
    /// UTF-8 becomes U+FFFD, and "?" in the ASCII form. The count is consumed also where the text is none.
    std::optional<std::string> ReadBigString() { return ReadText(ReadInt()); }
    std::optional<std::string> ReadBigStringAsc();
    std::optional<std::string> ReadString() { return ReadText(ReadRawShort()); }

    /// Elements behind a 16-bit count, appended to the list. Whole numbers of 16 and unsigned ones of 32
    /// bits are never packed here.
    template <class T>
    void ReadList(std::vector<T>& list) {
        int count = ReadRawShort();
        Require(count);
        while (count-- > 0) list.push_back(ReadElement<T>());
    }

protected:
    static std::size_t Size(int count) { return static_cast<std::size_t>(count); }
    std::size_t Index() const { return std::min(Size(position_), data_.size()); }

    std::span<const std::uint8_t> data_;  ///< may hold more than the valid bytes
    int length_ = 0;
    int position_ = 0;
    bool littleEndian_, packed_;

private:
    template <class T>
    T ReadFixed() {
        if (Remaining() < static_cast<int>(sizeof(T))) return 0;
        std::uint64_t bits = 0;
        const std::uint8_t* bytes = data_.data() + position_;
        if (littleEndian_)
            for (std::size_t i = sizeof(T); i-- > 0;) bits = bits << 8 | bytes[i];
        else
            for (std::size_t i = 0; i < sizeof(T); ++i) bits = bits << 8 | bytes[i];
        position_ += static_cast<int>(sizeof(T));
        if constexpr (std::is_same_v<T, float>)
            return std::bit_cast<float>(static_cast<std::uint32_t>(bits));
        else if constexpr (std::is_same_v<T, double>)
            return std::bit_cast<double>(bits);
        else
            return static_cast<T>(bits);
    }
    template <class T>
    T ReadElement() {
        if constexpr (std::is_same_v<T, bool>)
            return ReadBool();
        else if constexpr (std::is_same_v<T, std::uint8_t>)
            return ReadByte();
        else if constexpr (std::is_same_v<T, std::int32_t>)
            return ReadInt();
        else if constexpr (std::is_integral_v<T> && sizeof(T) == 8)
            return static_cast<T>(ReadLong());
        else if constexpr (std::is_same_v<T, std::string>)
            return ReadString().value();
        else
            return ReadFixed<T>();
    }
    std::optional<std::string> ReadRawText(int count);
    std::optional<std::string> ReadText(int count);
};

}  // namespace net
