#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/config/GameConfig.h"
#include "core/math/LongValue.h"
#include "core/text/TypeUtil.h"
#include "engine/scene/Time.h"

/// Clocks, and classes by name.
namespace core::RuntimeUtil {

/// Seconds since the start, read at the call. Any thread. The second form is in whole milliseconds.
inline double RealTimer() {
    return engine::Time::RealSeconds();
}
inline std::int64_t RealtimeSinceStartup() {
    return static_cast<std::int64_t>(RealTimer() * 1000);
}
/// The same at the start of this frame, 0 before the first one.
inline double Timer() {
    return GameConfig::Time();
}
inline std::int64_t MTimer() {
    return static_cast<std::int64_t>(GameConfig::Time_Ms());
}

/// Of a 64-bit value that travels as a double.
inline std::uint32_t HighWordOf(double value) {
    return LongValue::FromDouble(value).high;
}

/// Without `throwOnError` an unknown name gives null; with it, engine::ArgumentError.
const engine::Type* GetType(std::string_view fullName, bool throwOnError, bool ignoreCase);
/// The class of an object or record, or the kind of another value.
std::string GetTypeFullName(const engine::Value& value);
using TypeUtil::CreateInstance;

}  // namespace core::RuntimeUtil
