/*
 * Packs flags and numbers into 32-bit words. SetSize fixes the range, and Validate checks each
 * place against it before SetValue, GetValue and SetBit touch a word.
 */
#include "data/types/BitSet.h"

#include <algorithm>

#include "core/log/Errors.h"
#include "engine/log/Log.h"

namespace data {

void BitSet::SetSize(int maxBitIndex) {
    if (maxBitIndex < 0) throw core::OutOfRangeError("BitSet");
    maxBitIndex_ = maxBitIndex;
    // Highest bit 127 gives 127 / 32 + 1 = 4 words, all set to 0.
    words_.assign(static_cast<std::size_t>(WordIndex(maxBitIndex)) + 1, 0);
}

void BitSet::Clear() {
    std::fill(words_.begin(), words_.end(), 0);
}

bool BitSet::Validate(std::uint32_t value, int offset, int width) const {
    // Width 32 is left out because shifting a 32-bit value by 32 is undefined, and any value fits
    // anyway.
    if (width < 32 && width > 0 && value >> width) engine::Log::Warning("value越界");
    // Subtracting on this side avoids an overflow of offset + width. With highest bit 63 and width
    // 8, the last offset is 56.
    if (offset >= 0 && width > 0 && width <= 32 && offset <= maxBitIndex_ - width + 1) return true;
    engine::Log::Warning("越界");
    return false;
}

void BitSet::SetValue(std::uint32_t value, int offset, int width) {
    if (!Validate(value, offset, width)) return;
    value = KeepLowBits(value, 32 - width);
    const int shift = BitInWord(offset);
    std::uint32_t* word = &words_[static_cast<std::size_t>(WordIndex(offset))];
    word[0] |= value << shift;
    // Offset 30 and width 5 put two bits into this word and three into the next. The condition
    // also rules out shift 0, where 32 - shift would be an undefined shift.
    if (shift + width > 32) word[1] |= value >> (32 - shift);
}

std::uint32_t BitSet::GetValue(int offset, int width) const {
    if (!Validate(0, offset, width)) return 0;
    const int shift = BitInWord(offset);
    const std::uint32_t* word = &words_[static_cast<std::size_t>(WordIndex(offset))];
    std::uint32_t value = word[0] >> shift;
    if (shift + width > 32) value |= word[1] << (32 - shift);
    return KeepLowBits(value, 32 - width);
}

void BitSet::SetBit(int bit, bool on) {
    if (!Validate(1, bit, 1)) return;
    std::uint32_t& word = words_[static_cast<std::size_t>(WordIndex(bit))];
    word = on ? word | BitMask(bit) : word & ~BitMask(bit);
}

bool BitSet::TestBit(int bit) const {
    return bit >= 0 && bit <= maxBitIndex_ && words_[static_cast<std::size_t>(WordIndex(bit))] & BitMask(bit);
}

bool BitSet::ContainsAll(const BitSet& other) const {
    // The size check comes first, as std::equal reads as many of our words as the other set has.
    return other.maxBitIndex_ <= maxBitIndex_ &&
           std::equal(other.words_.begin(), other.words_.end(), words_.begin(),
                      [](std::uint32_t theirs, std::uint32_t ours) { return (theirs & ours) == theirs; });
}

}  // namespace data
