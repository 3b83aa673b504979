/*
 * Converts values that maps store more tightly than they are held in memory: packed colours,
 * hundredths and 16-bit counts. Each function builds the stored form first, passes it through the
 * stream and takes it back only as far as reading needs.
 */
#include "scene/blocks/StoredValues.h"

#include <cmath>
#include <limits>

#include "core/math/MathEx.h"

namespace scene {

void TransferPacked(QelmarStream& stream, engine::Color& color) {
    const engine::Color32 bytes(color);
    std::uint32_t packed = static_cast<std::uint32_t>(bytes.a << 24 | bytes.r << 16 | bytes.g << 8 | bytes.b);
    Transfer(stream, packed);
    if (stream.IsRead())
        color = engine::Color(engine::Color32(packed >> 16 & 255, packed >> 8 & 255, packed & 255, packed >> 24));
}

// 28.99999 hundredths become 29.00999 and give 29, but 28.98 still gives 28. The nudge takes the
// sign of the value, so negative numbers mirror this.
int ToHundredths(float value) {
    // What was read as hundredths lies up to a rounding below them.
    return core::MathEx::TruncateToInt(value * 100 + std::copysign(0.01f, value));
}

void TransferHundredths(QelmarStream& stream, float& value) {
    int hundredths = ToHundredths(value);
    Transfer(stream, hundredths);
    if (stream.IsRead()) value = static_cast<float>(hundredths) / 100;
}

void TransferShortCount(QelmarStream& stream, std::size_t& count, std::size_t bytesEach) {
    constexpr std::size_t kMost = std::numeric_limits<std::uint16_t>::max();
    // Without this, the cast below would wrap: 65536 entries would be stored as 0.
    if (!stream.IsRead() && count > kMost)
        throw engine::DataError("a list of " + std::to_string(count) + " is longer than " + std::to_string(kMost));
    auto stored = static_cast<std::uint16_t>(count);
    Transfer(stream, stored);
    count = stored;
    if (stream.IsRead() && count * bytesEach > stream.GetRemaining())
        throw engine::DataError("the data ends in a list of " + std::to_string(count));
}

}  // namespace scene
