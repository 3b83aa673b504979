#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace bindings {

/// A whole number as a format says, the same in every locale.
///
/// A letter and a number of digits: D (decimal), X (hexadecimal), F (fixed point), N (with groups), E (exponent),
/// G (general), P (percent). Anything else is a pattern of "0" and "#" for digits, with "." and "," among them
/// and other characters around. No format gives plain digits. Throws engine::ArgumentError for an unknown letter.
std::string FormatNumber(std::int64_t value, std::string_view format);
std::string FormatNumber(std::uint64_t value, std::string_view format);

}  // namespace bindings
