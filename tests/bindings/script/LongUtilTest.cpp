/*
 * Checks 64-bit arithmetic for scripts, whose own numbers are doubles and lose whole numbers above
 * 2^53. LongUtil therefore passes longs around as strings of eight bytes, lowest byte first, and
 * the cases build them from text, numbers or two halves, calculate, and turn them back into text.
 * A second test calls FormatNumber directly with format letters and digit patterns.
 */
#include "bindings/BindingsFixture.h"
#include "bindings/script/NumberFormat.h"
#include "bindings/script/ScriptBindings.h"
#include "engine/log/Error.h"

namespace bindings {
namespace {

TEST_F(BindingsFixture, LongUtilCountsWithEightBytes) {
    Bind({BindLongUtil});
    // S and U turn text into a signed or unsigned long, and answer nil for text that isn't a plain
    // whole number in range. Spaces around it are allowed, but '4.2', '0x10', '1,000' and, for U,
    // '-1' are not.
    state->DoString(R"(
        L = luaBridge.utils.LongUtil
        function S(text) return L.LongFromStr(text) end
        function U(text) return L.ULongFromStr(text) end
        lowest = '-9223372036854775808')");
    // This is 2^53 + 1, the first whole number a double can't hold. It enters as a native 64-bit
    // value, not as eight bytes, and the methods have to accept that form too without losing the
    // final 3.
    state->Globals().Set("long", engine::Value(std::int64_t{9007199254740993}));
    // Sums wrap around: the largest long plus 1 is the lowest one. The ToNumber forms calculate in
    // 64 bits first and round afterwards, so unsigned 0 - 1 is 2^64 - 1 and becomes 2^64 as a
    // double. Division drops the fraction, -7 / 2 being -3. Dividing the lowest long by -1 is
    // refused like a division by zero, because the result, 2^63, has no place in a signed long.
    // LongFromHighLow reads a nil or absent half as 0 and, unlike S, takes '0x10' as 16.
    Check(
        {{"L.LongFromHighLow(1, 0):byte(1, -1)", "0,0,0,0,1,0,0,0"},
         {"L.LongToHighLow(L.LongFromHighLow(-1, '-1'))", "4294967295,4294967295"},
         {"L.ToLongStr(L.LongFromHighLow(nil, '0x10')), L.ToLongStr(L.LongFromHighLow())", "16,0"},
         {"L.ToULongStr(L.LongToULong(S('-1')))", "18446744073709551615"},
         {"L.ToLongStr(S(' 42 ')), S('4.2'), S('0x10'), S('1,000'), S(''), S(), U('-1')", "42,nil,nil,nil,nil,nil,nil"},
         {"L.ToLongStr(S(42)), L.ToLongStr(L.LongFromNumber(-2.7))", "42,-2"},
         {"L.ToULongStr(L.ULongFromNumber(-1)), L.ToULongStr(L.ULongFromNumber(2^63))",
          "18446744073709551615,9223372036854775808"},
         {"L.ToLongStr(L.LongAdd(S('9223372036854775807'), S('1'))) == lowest", "true"},
         {"L.LongSubToNumber(S('9223372036854775807'), S('-1')) == -2^63", "true"},
         {"L.ULongSubToNumber(U('0'), U('1')) == 2^64", "true"},
         {"L.LongToNumber(S('9007199254740993')) == 2^53", "true"},
         {"L.ToLongStr(L.LongMul(S('-3'), S('5'))), L.ToLongStr(L.LongDiv(S('-7'), S('2')))", "-15,-3"},
         {"L.ToULongStr(L.ULongDiv(U('18446744073709551615'), U('2'))), L.LongEqual(S('2'), U('2'))",
          "9223372036854775807,true"},
         {"L.ToLongStr(L.LongSub(long, S('1'))), L.ToULongStr(long)", "9007199254740992,9007199254740993"},
         {"L.LongDiv(S(lowest), S('-1'))", "", "can't be divided"},
         {"L.ULongDiv(U('1'), U('0'))", "", "can't be divided"},
         {"L.LongToHighLow('1234567')", "", "string len not 8"},
         {"L.ToLongStrFormat(S('-1234567'), 'N0'), L.ToULongStrFormat(U('255'))", "-1,234,567,255"}});
}

// A letter with optional digits picks a standard form, and other text is a pattern of digit
// places. The digits mean different things: for D and X the least number of digits, for F, N, P
// and E the decimals, for G the significant digits.
TEST(NumberFormatTest, LettersAndPatternsChooseTheForm) {
    const struct {
        // Signed, so the edges can be tried: -1 in X shows all 64 bits as sixteen F, and the
        // lowest value needs a magnitude of 2^63, which int64_t can't hold, so negating it in that
        // type would overflow.
        std::int64_t value;
        // Some texts show a rule that is easy to break. D5 doesn't count the sign, so -42 gives
        // "-00042". Rounding 99999 to e2 carries into the exponent and gives "1.00e+005". P and %
        // multiply by 100. In "000-0000" the digits fill the places from the right around the
        // dash, and "#" shows nothing for 0 while "0" would show it.
        const char *format, *text;
    } cases[] = {
        {1234567, "", "1234567"},
        {-42, "D5", "-00042"},
        {255, "x4", "00ff"},
        {-1, "X", "FFFFFFFFFFFFFFFF"},
        {1234, "F", "1234.00"},
        {-1234567, "N1", "-1,234,567.0"},
        {999, "N0", "999"},
        {5, "P0", "500 %"},
        {1234, "E2", "1.23E+003"},
        {99999, "e2", "1.00e+005"},
        {0, "E0", "0E+000"},
        {1234, "G", "1234"},
        {12000, "G3", "1.2E+04"},
        {1234567, "#,##0", "1,234,567"},
        {0, "#,##0", "0"},
        {5, "000", "005"},
        {0, "#", ""},
        {-12, "0.0#", "-12.0"},
        {5551234, "000-0000", "555-1234"},
        {3, "0%", "300%"},
        {7, "Lv 0", "Lv 7"},
        {std::numeric_limits<std::int64_t>::min(), "N0", "-9,223,372,036,854,775,808"},
    };
    for (const auto& [value, format, text] : cases) EXPECT_EQ(FormatNumber(value, format), text) << format;
    // One letter with digits after it is read as a standard form, so an unknown letter is an
    // error. "Lv 0" above doesn't have that shape and counts as a pattern with fixed text.
    EXPECT_THROW(FormatNumber(std::int64_t{1}, "Q2"), engine::ArgumentError);
}

}  // namespace
}  // namespace bindings
