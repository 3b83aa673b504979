#pragma once

#include <cstdint>
#include <string>

namespace core {

/// A 64-bit value that arrives and leaves as two words.
struct LongValue {
    std::uint32_t low = 0, high = 0;

    LongValue() = default;
    constexpr LongValue(std::uint32_t low, std::uint32_t high = 0) : low(low), high(high) {}

    static constexpr std::int64_t Combine(std::uint32_t low, std::uint32_t high) {
        return static_cast<std::int64_t>(std::uint64_t{high} << 32 | low);
    }
    static constexpr LongValue From(std::int64_t value) {
        return {static_cast<std::uint32_t>(value), static_cast<std::uint32_t>(static_cast<std::uint64_t>(value) >> 32)};
    }
    /// Rounds towards minus infinity and keeps the low 64 bits.
    static LongValue FromDouble(double value);

    std::int64_t ToLong() const { return Combine(low, high); }
    double ToDouble() const { return static_cast<double>(ToLong()); }
    /// The unsigned value, with capital letters. A radix outside 2 to 36 is logged and gives an empty text.
    std::string ToStringByRadix(int radix = 10) const;
    std::uint8_t LowByte() const { return static_cast<std::uint8_t>(low); }

    /// Both in place, keeping the low 64 bits. Div returns the remainder.
    std::uint32_t Div(std::uint32_t divisor);
    void Mul(std::uint32_t factor) { *this = From(static_cast<std::int64_t>(Bits() * factor)); }
    void AddWord(std::uint32_t addend) { *this = From(static_cast<std::int64_t>(Bits() + addend)); }
    void Not() { low = ~low, high = ~high; }

    /// The name notwithstanding, a bitwise AND.
    LongValue Add(LongValue other) const { return {low & other.low, high & other.high}; }
    LongValue Or(LongValue other) const { return {low | other.low, high | other.high}; }
    LongValue Xor(LongValue other) const { return {low ^ other.low, high ^ other.high}; }

    friend bool operator==(LongValue, LongValue) = default;

private:
    std::uint64_t Bits() const { return static_cast<std::uint64_t>(ToLong()); }
};
using LongValueBase = LongValue;

}  // namespace core
