#pragma once

#include <algorithm>
#include <cstddef>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/stream/Bytes.h"

namespace core {

/// Bytes that are written at the end and read from a position of their own.
///
/// It shares most layouts with QelmarStream, but counts are unsigned, 64-bit numbers are plain ones,
/// and a number that isn't whole reads as 0 and stays. Single bytes and varints past the end throw
/// OutOfRangeError, as does writing more than a count can hold.
class BinaryBuffer {
public:
    explicit BinaryBuffer(bool littleEndian, std::size_t capacity = 32) : littleEndian(littleEndian) {
        bytes_.reserve(capacity);
    }
    BinaryBuffer(Bytes bytes, bool littleEndian) : littleEndian(littleEndian), bytes_(std::move(bytes)) {}
    virtual ~BinaryBuffer() = default;

    bool littleEndian;

    std::size_t Length() const { return bytes_.size(); }
    /// What is new holds zeros.
    void SetLength(std::size_t length) { bytes_.resize(length); }
    std::size_t Position() const { return position_; }
    void Seek(std::size_t position) { position_ = position; }
    std::size_t GetCapacity() const { return bytes_.capacity(); }
    /// At least; the next power of two.
    void Reserve(std::size_t size);
    void Reset();
    void SetBuffer(Bytes bytes);
    const Bytes& GetBuffer() const { return bytes_; }
    /// A copy of the first ones, wherever the reader stands.
    Bytes GetBytes(std::size_t count) const { return {bytes_.begin(), bytes_.begin() + std::min(count, Length())}; }

    void WriteByte(std::uint8_t value) { bytes_.insert(Grow(1), value); }
    void WriteBool(bool value) { WriteByte(value); }
    void WriteUShort(std::uint16_t value) { Put(value); }
    void WriteShort(std::int16_t value) { Put(value); }
    void WriteUInt(std::uint32_t value) { Put(value); }
    virtual void WriteInt(std::int32_t value) { Put(value); }
    virtual void WriteLong(std::int64_t value) { Put(value); }
    void WriteULong(std::uint64_t value) { WriteLong(static_cast<std::int64_t>(value)); }
    void WriteFloat(float value) { Put(value); }
    void WriteDouble(double value) { Put(value); }
    void WriteBytes(std::span<const std::uint8_t> bytes);
    void WriteBuffer(const BinaryBuffer& other) { WriteBytes(Bytes(other.bytes_)); }
    /// Behind a count of bytes, 16 bits or an int.
    void WriteString(std::string_view text);
    void WriteBigString(std::string_view text);

    std::uint8_t ReadByte() { return Take(1)[0]; }
    /// Only 1 is true.
    bool ReadBool() { return ReadByte() == 1; }
    std::uint16_t ReadUShort() { return Get<std::uint16_t>(); }
    std::int16_t ReadShort() { return Get<std::int16_t>(); }
    std::uint32_t ReadUInt() { return Get<std::uint32_t>(); }
    virtual std::int32_t ReadInt() { return Get<std::int32_t>(); }
    virtual std::int64_t ReadLong() { return Get<std::int64_t>(); }
    std::uint64_t ReadULong() { return static_cast<std::uint64_t>(ReadLong()); }
    float ReadFloat() { return Get<float>(); }
    double ReadDouble() { return Get<double>(); }
    /// These read all or nothing. ReadBytes turns the bytes round in a big-endian buffer.
    Bytes ReadBytes(std::size_t count);
    Bytes ReadRawBytes(std::size_t count);
    /// From the start on; what was read already is no longer there to give, and zeros stand for all.
    Bytes ReadAllBytes() { return position_ == 0 ? ReadBytes(Length()) : Bytes(Length()); }
    /// Fills the target, or leaves it and gives false.
    bool ReadBytesInto(std::span<std::uint8_t> target);
    std::string ReadString() { return ReadText(ReadUShort()); }
    std::string ReadBigString() { return ReadText(static_cast<std::size_t>(ReadInt())); }

    /// A list stands behind a 16-bit count. `write` and `read` are those of its elements:
    ///
    ///     buffer.WriteList(ids, &BinaryBuffer::WriteInt);
    ///     buffer.ReadList(ids, &BinaryBuffer::ReadInt);  // adds to what is there
    template <class T, class Write>
    void WriteList(const std::vector<T>& list, Write write) {
        WriteCount(list.size());
        for (const T& element : list) (this->*write)(element);
    }
    template <class T, class Read>
    void ReadList(std::vector<T>& list, Read read) {
        for (int count = ReadUShort(); count > 0; --count) list.push_back((this->*read)());
    }

    /// Buffers to use again, emptied. Main thread only.
    static std::unique_ptr<BinaryBuffer> Get(bool littleEndian);
    static void Release(std::unique_ptr<BinaryBuffer> buffer);
    static constexpr std::size_t MaxPoolSize = 10;

private:
    template <class T>
    void Put(T value);
    template <class T>
    T Get();
    bool Has(std::size_t size) const { return position_ <= Length() && size <= Length() - position_; }
    Bytes::const_iterator Grow(std::size_t size);
    std::span<const std::uint8_t> Take(std::size_t size);
    std::string ReadText(std::size_t count);
    void WriteCount(std::size_t count);

    Bytes bytes_;
    std::size_t position_ = 0;
};

/// Writes ints and longs in one to ten bytes, small ones of either sign in few.
class VarintBinaryBuffer : public BinaryBuffer {
public:
    explicit VarintBinaryBuffer(bool littleEndian = false) : BinaryBuffer(littleEndian) {}

    void WriteInt(std::int32_t value) override;
    void WriteLong(std::int64_t value) override;
    std::int32_t ReadInt() override;
    std::int64_t ReadLong() override;
    /// Without the sign's place in the lowest bit.
    std::uint64_t ReadRawVarint64() { return ReadVarint(10); }

    /// A pool of its own.
    static std::unique_ptr<VarintBinaryBuffer> Get(bool littleEndian);
    static void Release(std::unique_ptr<VarintBinaryBuffer> buffer);

private:
    void WriteVarint(std::uint64_t value);
    std::uint64_t ReadVarint(int longest);
};

}  // namespace core
