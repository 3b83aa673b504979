#pragma once

#include <bit>
#include <cstdint>
#include <vector>

#include "core/containers/ObjectPool.h"

namespace data {

/// Flags, and numbers of 1 to 32 bits at any place, in a row of 32-bit words. Bit 0 is the lowest one
/// of the first word.
///
/// What lies outside reads 0 and is not written; both are logged. BitSetFactory hands them out.
class BitSet : public core::PooledObject {
public:
    int maxBitIndex() const { return maxBitIndex_; }
    const std::vector<std::uint32_t>& AllValue() const { return words_; }

    void Initialize() override { Clear(); }
    void Clear();
    /// Only adds bits: the place must be empty before. A larger value is cut to `width` bits.
    void SetValue(std::uint32_t value, int offset, int width);
    std::uint32_t GetValue(int offset, int width) const;
    void SetBit(int bit, bool on);
    bool TestBit(int bit) const;
    /// Whether the place lies inside. A value that doesn't fit it is only logged.
    bool Validate(std::uint32_t value, int offset, int width) const;

    bool IsEqual(const BitSet& other) const { return maxBitIndex_ == other.maxBitIndex_ && SameBits(other); }
    /// Sets of different kinds never have the same bits.
    bool SameBits(const BitSet& other) const { return TypeValue() == other.TypeValue() && words_ == other.words_; }
    bool ContainsAll(const BitSet& other) const;

    static std::uint32_t BitMask(int bit) { return 1u << (bit & 31); }
    static int BitInWord(int bit) { return bit % 32; }
    static int WordIndex(int bit) { return bit / 32; }
    /// The number of bits up to the highest one that is set.
    static int GetLength(std::int32_t value) { return std::bit_width(static_cast<std::uint32_t>(value)); }
    static std::uint32_t ShiftRightLogical(std::uint32_t value, int n) { return value >> (n & 31); }
    /// Clears the highest n bits.
    static std::uint32_t KeepLowBits(std::uint32_t value, int n) { return value << (n & 31) >> (n & 31); }
    static std::uint32_t ClearLowBits(std::uint32_t value, int n) { return value >> (n & 31) << (n & 31); }

protected:
    explicit BitSet(core::PoolObjectType kind) : PooledObject(kind) {}
    void SetSize(int maxBitIndex);

private:
    int maxBitIndex_ = -1;
    std::vector<std::uint32_t> words_;
};

template <core::PoolObjectType kind, int bits>
class BitSetOf : public BitSet {
public:
    BitSetOf() : BitSet(kind) { SetSize(bits - 1); }
};
using BitSet32 = BitSetOf<core::PoolObjectType::eBit32, 32>;
using BitSet64 = BitSetOf<core::PoolObjectType::eBit64, 64>;
using BitSet128 = BitSetOf<core::PoolObjectType::eBit128, 128>;

/// Holds nothing before Reset.
class BitSetAny : public BitSet {
public:
    BitSetAny() : BitSet(core::PoolObjectType::eBitAny) {}
    /// All bits from 0 to n, cleared.
    void Reset(int n) { SetSize(n); }
};

}  // namespace data
