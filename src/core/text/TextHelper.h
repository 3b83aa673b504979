#pragma once

#include <string>
#include <string_view>
#include <vector>

/// Small operations on texts and on numbers as texts, the same in every locale.
namespace core::TextHelper {

/// The UTF-16 unit at an index that counts such units. Throws OutOfRangeError beyond the end.
char16_t CharAt(std::string_view text, int index);

/// The parts between separators, without empty ones.
std::vector<std::string> Split(std::string_view text, std::string_view separator);

/// At most `decimals` digits after the point, 0 to 2; any other number means 2.
std::string FormatNumber(double value, int decimals);
/// Exactly that many.
std::string FormatNumberFixed(double value, int decimals);
/// Up to 15 significant digits, and an exponent such as E+20 from 1E+15 on and below 0.0001.
std::string FormatGeneral(double value);

/// Cuts further decimals off, without rounding: 2.789 with 2 digits gives 2.78, and 1.15 stays 1.15.
double TruncateDecimals(double value, int digits);

}  // namespace core::TextHelper
