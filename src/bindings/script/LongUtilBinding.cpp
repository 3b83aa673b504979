/*
 * Gives scripts 64-bit arithmetic, which Lua numbers held as doubles can't do exactly. Values
 * arrive as Long8 or ULong8, are worked on as unsigned bits so that overflow wraps, and leave in
 * the same form, as a double or as text. One set of templates serves both types, and the binding
 * at the end instantiates each for its Long and ULong name.
 */
#include <lua.hpp>

#include "bindings/script/NumberFormat.h"
#include "bindings/script/ScriptBindings.h"
#include "engine/log/Error.h"
#include "engine/strings/Convert.h"
#include "script/binder/Binder.h"
#include "script/binder/ScriptKinds.h"

namespace bindings {

using script::Long8;
using script::RawBytes;
using script::ULong8;

namespace {

/// A number as Lua understands it, and 0 for all else.
struct AnyNumber {
    double value = 0;
};

// Never refuses an argument. By Lua's own rules the text "12" reads as 12, while nil or a table
// reads as 0, so a script's mistake shows up as a zero and not as an error.
bool ReadAnyNumber(const script::ScriptKind&, lua_State* lua, int index, engine::Slot& slot, engine::Kept&) {
    slot.d = lua_tonumber(lua, index);
    return true;
}

}  // namespace

}  // namespace bindings

// Must stand in the engine namespace and ahead of the first binding that uses AnyNumber, which is
// why the bindings namespace is closed and opened again around it.
template <>
struct engine::KindFor<bindings::AnyNumber> {
    static constexpr script::ScriptKind kind{
        {.code = Kind::Code::Script, .size = sizeof(bindings::AnyNumber)}, bindings::ReadAnyNumber, nullptr, "number"};
};

namespace bindings {

namespace {

// Unsigned arithmetic wraps by definition, while signed overflow is undefined. -1 becomes 2^64 -
// 1, and FromBits turns it back.
template <class L>
std::uint64_t Bits(L value) {
    return static_cast<std::uint64_t>(value.value);
}
template <class L>
L FromBits(std::uint64_t bits) {
    return {static_cast<decltype(L::value)>(bits)};
}

/// Signed or not, it's the same bytes.
Long8 Same(Long8 value) {
    return value;
}

template <class L>
L FromHighLow(AnyNumber high, AnyNumber low) {
    // Widened to 64 bits before the shift, since shifting a 32-bit value by 32 is undefined.
    // Halves of 1 and 2 give 4294967298.
    return FromBits<L>(std::uint64_t{engine::SaturateBits(high.value)} << 32 | engine::SaturateBits(low.value));
}
template <class L>
double ToHighLow(L value, engine::Out<double> low) {
    // Each half fits a double exactly. For -1 both halves are 4294967295.
    low = static_cast<std::uint32_t>(Bits(value));
    return static_cast<std::uint32_t>(Bits(value) >> 32);
}

template <class L>
L FromNumber(AnyNumber number) {
    // Negative numbers take the signed route for both types, so -1 as ULong8 becomes 2^64 - 1 and
    // isn't cut to 0.
    if (number.value < 0) return FromBits<L>(static_cast<std::uint64_t>(engine::Saturate<std::int64_t>(number.value)));
    return {engine::Saturate<decltype(L::value)>(number.value)};
}
template <class L>
double ToNumber(L value) {
    // Exact only up to 2^53: 9007199254740993 comes out as 9007199254740992.
    return static_cast<double>(value.value);
}

/// The eight bytes, or nil.
template <class L>
std::optional<std::string> FromStr(RawBytes text) {
    const auto value = engine::ParseNumber<decltype(L::value)>({text.data, text.length});
    if (!value) return std::nullopt;
    // Copies the value's memory in the machine's byte order, not its digits. The explicit size
    // keeps zero bytes from ending the text.
    return std::string(reinterpret_cast<const char*>(&*value), sizeof *value);
}
template <class L>
std::string ToStr(L value) {
    return std::to_string(value.value);
}
template <class L>
std::string ToStrFormat(L value, RawBytes format) {
    return FormatNumber(value.value, {format.data, format.length});
}

template <class L>
L Add(L a, L b) {
    return FromBits<L>(Bits(a) + Bits(b));
}
template <class L>
L Sub(L a, L b) {
    return FromBits<L>(Bits(a) - Bits(b));
}
template <class L>
double SubToNumber(L a, L b) {
    // Subtracts before converting, so 9007199254740993 - 9007199254740992 gives 1; converted
    // first, both would be equal. An unsigned 3 - 5 wraps to a huge number.
    return ToNumber(Sub(a, b));
}
template <class L>
L Mul(L a, L b) {
    return FromBits<L>(Bits(a) * Bits(b));
}
template <class L>
L Div(L a, L b) {
    // The lowest signed value divided by -1 would be 2^63, one more than Long8 holds. For ULong8
    // the same bits divide normally, hence the type test.
    const bool runsOver = std::is_same_v<L, Long8> && Bits(a) == std::uint64_t{1} << 63 && ~Bits(b) == 0;
    if (b.value == 0 || runsOver) throw engine::ArgumentError("a 64-bit value can't be divided so");
    return {a.value / b.value};
}
template <class L>
bool Equal(L a, L b) {
    return a.value == b.value;
}

}  // namespace

void BindLongUtil(script::Binder& binder) {
    auto c = binder.lib("luaBridge.utils.LongUtil", script::kAnyCount);
    // One function serves both directions, as only the reading of the bits differs.
    c.fn("LongToULong", &Same).fn("ULongToLong", &Same);
    c.fn("LongFromHighLow", &FromHighLow<Long8>).fn("ULongFromHighLow", &FromHighLow<ULong8>);
    c.fn("LongToHighLow", &ToHighLow<Long8>).fn("ULongToHighLow", &ToHighLow<ULong8>);
    c.fn("LongFromNumber", &FromNumber<Long8>).fn("ULongFromNumber", &FromNumber<ULong8>);
    c.fn("LongToNumber", &ToNumber<Long8>).fn("ULongToNumber", &ToNumber<ULong8>);
    c.fn("LongFromStr", &FromStr<Long8>).fn("ULongFromStr", &FromStr<ULong8>);
    c.fn("ToLongStr", &ToStr<Long8>).fn("ToULongStr", &ToStr<ULong8>);
    c.fn("ToLongStrFormat", &ToStrFormat<Long8>).fn("ToULongStrFormat", &ToStrFormat<ULong8>);
    c.fn("LongAdd", &Add<Long8>).fn("ULongAdd", &Add<ULong8>);
    c.fn("LongSub", &Sub<Long8>).fn("ULongSub", &Sub<ULong8>);
    c.fn("LongSubToNumber", &SubToNumber<Long8>).fn("ULongSubToNumber", &SubToNumber<ULong8>);
    c.fn("LongMul", &Mul<Long8>).fn("ULongMul", &Mul<ULong8>);
    c.fn("LongDiv", &Div<Long8>).fn("ULongDiv", &Div<ULong8>);
    c.fn("LongEqual", &Equal<Long8>).fn("ULongEqual", &Equal<ULong8>);
}

}  // namespace bindings
