/*
 * Holds fixed texts as compile-time constants, inline so that all sources including them share one
 * object each, with nothing to run or set up first.
 */
#pragma once

#include <array>
#include <string_view>

/// Texts by name, for code that puts keys, paths and formats together.
namespace core {

namespace StringConsts {
using Text = std::string_view;
inline constexpr Text kThis = "this", kEmpty = "";
inline constexpr Text kFloat = "f&", kVector = "v&", kText = "t&";
inline constexpr Text kGameFolder = "game/", kDataFolder = "data/";
// The index is the digit itself, so kDigits[7] is "7"; only 0 to 9 are valid.
inline constexpr std::array<Text, 10> kDigits = {"0", "1", "2", "3", "4", "5", "6", "7", "8", "9"};
/// With one to nine decimals.
inline constexpr std::array<Text, 9> kNumberFormats = {"0.0",      "0.00",      "0.000",      "0.0000",     "0.00000",
                                                       "0.000000", "0.0000000", "0.00000000", "0.000000000"};
}  // namespace StringConsts

namespace TextHelper {
// Arrays of exactly one character without a terminating zero: never pass them where a C string is
// expected.
inline constexpr char Underscore[] = {'_'}, Dollar[] = {'$'}, Comma[] = {','}, Colon[] = {':'}, Bar[] = {'|'};
// This namespace is also the one that holds the text functions of TextHelper.h, so a constant here
// can't share a name with one of them.
inline constexpr std::string_view Slash = "/", Plus = "+", Minus = "-", Star = "*", Percent = "%", LineFeed = "\n";
inline constexpr std::string_view OneDecimal = "0.#", TwoDecimals = "0.##";

inline constexpr std::string_view A = "A", B = "B", C = "C", D = "D", E = "E", F = "F", G = "G", H = "H", I = "I",
                                  J = "J", K = "K", L = "L", M = "M", N = "N", O = "O", P = "P", Q = "Q", R = "R",
                                  S = "S", T = "T", U = "U", V = "V", W = "W", X = "X", Y = "Y", Z = "Z", a = "a",
                                  b = "b", c = "c", d = "d", e = "e", f = "f", g = "g", h = "h", i = "i", j = "j",
                                  k = "k", l = "l", m = "m", n = "n", o = "o", p = "p", q = "q", r = "r", s = "s",
                                  t = "t", u = "u", v = "v", w = "w", x = "x", y = "y", z = "z";
}  // namespace TextHelper

}  // namespace core
