#pragma once

#include <span>
#include <string>
#include <string_view>

#include "core/files/FileUtils.h"

namespace core {

/// Texts for addresses and labels, and what the device can do. Main thread, where the device is asked.
namespace CommonUtil {

using FileUtils::CombinePath;
using FileUtils::NormalizeSlashes;

/// A large number in units of ten thousand or of a hundred million: 1.2万, 1.5亿. The first has
/// `decimals` only when `exactTenThousands` is set. Empty for NaN.
std::string FormatLargeNumber(double value, int decimals, bool exactTenThousands);
/// Exact halves go to the even neighbour.
double RoundHalfEven(double value, int decimals);
/// Puts the values in place of {0}, {1} and so on.
std::string FillPlaceholders(std::string text, std::span<const std::string> values);

void RequestStoragePermissions();
/// Such as "30002" for OpenGL ES 3.2; "0" while there is no window.
std::string GetOpenGLVer();
/// A "1" or "0" each for ASTC with blocks of 4, 6 and 8 pixels, and for ETC2 with alpha.
std::string GetSupportFormat();
/// The same for depth pictures.
std::string GetSupportsRenderTextureFormat();

}  // namespace CommonUtil

namespace TextLengthUtil {
/// What limits on names count: 2 for Latin and other short characters, 3 for most Chinese ones, 6 for
/// those outside the basic plane, such as emoji.
int GetWeightedByteLength(std::string_view text);
}  // namespace TextLengthUtil

}  // namespace core
