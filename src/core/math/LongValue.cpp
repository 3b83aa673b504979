/*
 * Builds a 64-bit value from a double, writes it in a radix from 2 to 36 and divides it in place.
 * Text and division read the bits as unsigned.
 */
#include "core/math/LongValue.h"

#include <algorithm>
#include <cmath>

#include "core/log/Errors.h"
#include "engine/log/Log.h"

namespace core {

LongValue LongValue::FromDouble(double value) {
    constexpr double kWord = 4294967296.0;
    if (!std::isfinite(value)) return {};
    double floor = std::floor(value);
    double high = std::floor(floor / kWord);
    // The high word must be brought into 0 to 4294967295 before the cast, which is undefined
    // outside that range. For -1, high is -1 and both words become 4294967295.
    double wrapped = high - std::floor(high / kWord) * kWord;
    return {static_cast<std::uint32_t>(floor - high * kWord), static_cast<std::uint32_t>(wrapped)};
}

std::string LongValue::ToStringByRadix(int radix) const {
    if (radix < 2 || radix > 36) {
        engine::Log::Error("指定要用于数kq字到字符串的转换kq的基数不在从 2 到 36 的范围内。");
        return {};
    }
    std::string text;
    std::uint64_t rest = Bits();
    // Runs once even for zero, which gives "0".
    do {
        text += "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ"[rest % static_cast<unsigned>(radix)];
        rest /= static_cast<unsigned>(radix);
    } while (rest);
    std::reverse(text.begin(), text.end());
    return text;
}

std::uint32_t LongValue::Div(std::uint32_t divisor) {
    if (divisor == 0) throw OutOfRangeError();
    std::uint64_t value = Bits();
    *this = From(static_cast<std::int64_t>(value / divisor));
    return static_cast<std::uint32_t>(value % divisor);
}

}  // namespace core
