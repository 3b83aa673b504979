/*
 * Checks how script calls reach bound C++ functions: how arguments are converted, how their number
 * picks a form, and how results, ref and out values come back. BindEcho exposes Echo, largely
 * through Same, which turns a conversion into a round trip. The tests evaluate short expressions
 * and compare the joined result text and the logged message. Echo's variables are static, so the
 * test that reads them sets them first.
 */
#include <gmock/gmock.h>

#include "engine/log/Error.h"
#include "engine/objects/Kinds.h"
#include "script/binder/ScriptDelegate.h"
#include "script/binder/ScriptFixture.h"
#include "script/binder/ScriptSource.h"

using testing::HasSubstr;

namespace script {
namespace {

// Returning the argument makes one binding test both directions, from the script value to T and
// from T back to the script.
template <class T>
T Same(T value) {
    return value;
}
using Strings = std::vector<std::string>;

struct Echo {
    static int Sum(int a, int b, int c) { return a + 10 * b + 100 * c; }
    static std::string Join(int id, const std::string& text) { return std::to_string(id) + text; }
    static std::string Join5(int, int, int, int, int) { return "five"; }
    static double Total(const std::vector<float>& list) {
        double sum = 0;
        for (float value : list) sum += value;
        return sum;
    }
    static int RefAndOut(int a, int& b, engine::Out<float> c, std::string& d) {
        c = 0.5f;
        d += "!";
        // The post-increment keeps the old b in the result: 1 and 2 return 3 and leave b at 3.
        return a + b++;
    }
    static bool Halve(int& whole, float& part, engine::Out<double> sum) {
        whole /= 2, part /= 2, sum = static_cast<double>(part) + whole;
        return whole > 0;
    }
    static void Move(engine::Vector3& position) { position.y += 1; }
    static std::string Kinds(const std::string& first, const Rest& rest) {
        return first + std::to_string(rest.values.size());
    }
    static std::string Raw(RawBytes bytes) { return std::string(bytes.data, bytes.length); }
    static void Fail() { throw engine::Error("no such screen"); }
    static inline int count = 0;
    static inline std::optional<std::string> title;
    static inline const int version = 3;
    static int Twice() { return 2 * count; }
    static void SetTwice(int value) { count = value / 2; }
};

struct Lenient {};

/// As many parameters as a bound function can have.
template <int>
using Number = int;
// Each index of the sequence is mapped to an int, which gives the lambda 37 numbers and a text at
// the end. Called with 1 to 37 the sum is 703, and 703 - 666 = 37 shows that the numbers arrived
// ahead of the text.
template <int... I>
void BindLast(Class<Echo>& c, std::integer_sequence<int, I...>) {
    c.fn("Last", [](Number<I>... numbers, const std::string& text) {
        return std::to_string((numbers + ...) - 37 * 18) + text;
    });
}

int Choose(lua_State*) {
    throw engine::Error("raw failure");
}

void BindEcho(Binder& b) {
    auto c = b.cls<Echo>("luaTest.deep.Echo");
    c.fn("Int", &Same<std::int32_t>).fn("UInt", &Same<std::uint32_t>).fn("Byte", &Same<std::uint8_t>);
    c.fn("Short", &Same<std::int16_t>).fn("Float", &Same<float>).fn("Double", &Same<double>).fn("Bool", &Same<bool>);
    c.fn("Text", &Same<std::optional<std::string>>).fn("Long", &Same<Long8>).fn("Long64", &Same<std::int64_t>);
    c.fn("Vector", &Same<engine::Vector3>).fn("Color", &Same<engine::Color>).fn("Any", &Same<engine::Value>);
    c.fn("Rect", &Same<engine::Rect>).fn("Flags", &Same<std::shared_ptr<std::vector<bool>>>);
    BindLast(c, std::make_integer_sequence<int, 37>());
    c.fn("Strings", &Same<std::shared_ptr<Strings>>).fn("Table", &Same<ScriptTable>).fn("Function", &Same<ScriptFn>);
    c.fn("Total", &Echo::Total).fn("Address", &Same<void*>).fn("Bytes", &Same<std::vector<std::uint8_t>>);
    // The trailing 2 and 3 are defaults for b and c: Sum(1) is 1 + 20 + 300 = 321, and Sum(1, 1)
    // is 1 + 10 + 300 = 311.
    c.fn("Sum", &Echo::Sum, 2, 3).fn("Join", &Echo::Join, "none").alt("Join", &Echo::Join5);
    c.fn("RefAndOut", &Echo::RefAndOut).fn("Move", &Echo::Move).fn("Kinds", &Echo::Kinds).fn("Raw", &Echo::Raw);
    c.fn("Halve", &Echo::Halve).fn("Fail", &Echo::Fail).raw("Choose", &Choose).ctor();
    c.var("count", &Echo::count).var("title", &Echo::title).var("version", &Echo::version).num("Max", 50);
    c.prop("twice", &Echo::Twice, &Echo::SetTwice).prop("half", [] { return Echo::count / 2.0; });
    b.cls<Lenient>("luaTest.Lenient", kNilIsFalse).fn("Bool", &Same<bool>);
    b.lib("luaTest.Library", kAnyCount).fn("Raw", &Echo::Raw).fn("Long", &Same<Long8>);
}

class BinderTest : public ScriptFixture {
protected:
    BinderTest() {
        Binder binder;
        BindEcho(binder);
        BindEcho(binder);  // as for a second state
        state->AddClasses();
        state->DoString("E = luaTest.deep.Echo");
    }

    struct Texts : NoScripts {
        // E.Text and E.RefAndOut take a number in place of a text as an id to look up: 5 gives
        // five, while 6 is unknown and gives nil.
        std::optional<std::string> CachedText(int id) override {
            return id == 5 ? std::optional<std::string>("five") : std::nullopt;
        }
    } texts;
    core::Provided<ScriptSource> provided{texts};
};

// A refused argument gives no values, which Eval shows as an empty text, and a message in the log.
// Lists handed back count from 0: E.Bytes('ab')[1] is 98, the byte of b, and E.Flags({true, false,
// true})[2] is the third flag.
TEST_F(BinderTest, ArgumentsAreConvertedOrRefused) {
    // Int drops the fraction and stops at the range's end, so 1e12 becomes 2147483647, and 0/0
    // becomes 0. UInt(-3e9) stops at -2147483648 and is read as unsigned 2147483648, while values
    // above the top stop at 4294967295. Byte and Short keep the low bits instead: 300 - 256 = 44
    // and 65537 - 65536 = 1.
    const struct {
        const char *call, *result, *logged;
    } cases[] = {
        {"E.Int(2.9)", "2", ""},
        {"E.Int(-2.9)", "-2", ""},
        {"E.Int(1e12)", "2147483647", ""},
        {"E.Int(0/0)", "0", ""},
        {"E.Int('12')", "12", ""},
        {"E.Int('abc')", "", "bad argument #1 to 'Int' (number expected, got string)"},
        {"E.Int(nil)", "", "number expected, got nil"},
        {"E.UInt(-1)", "4294967295", ""},
        {"E.UInt(-3e9)", "2147483648", ""},
        {"E.UInt(2^32 + 5)", "4294967295", ""},
        {"E.Byte(300)", "44", ""},
        {"E.Byte(-1)", "255", ""},
        {"E.Short(65537)", "1", ""},
        {"E.Float(0.1) == 0.1, E.Float(0.5)", "false,0.5", ""},
        {"E.Double(0.1) == 0.1", "true", ""},
        {"E.Bool(nil)", "", "boolean expected, got nil"},
        {"E.Bool(1)", "", "boolean expected, got number"},
        {"luaTest.Lenient.Bool(nil)", "false", ""},
        {"luaTest.Lenient.Bool(1)", "", "boolean expected, got number"},
        {"E.Text('\\0a'):byte(1, -1)", "0,97", ""},
        {"E.Text(''), E.Text(nil), E.Text(5), E.Text(6)", ",nil,five,nil", ""},
        {"E.Text({})", "", "string expected, got table"},
        {"E.Text(E.new())", "", "string expected, got luaTest.deep.Echo"},
        {"E.Long('\\1\\0\\0\\0\\0\\0\\0\\0'):byte()", "1", ""},
        {"E.Long('1234567')", "", "string len not 8 expected, got string"},
        {"E.Long64(2^40) + 1", "1099511627777", ""},
        {"E.Long64(7) / E.Long64(0)", "nil", "can't be divided"},
        {"E.Long64(7) % 4 == E.Long64(3), E.Long64(1) < E.Long64(2), -E.Long64(1)", "true,true,-1", ""},
        {"E.Vector({x = 1, y = 2}).y, E.Vector(nil).z", "2,0", ""},
        {"E.Color({r = 1, a = 0.5}).a", "0.5", ""},
        {"E.Any({x = 1, y = 2}).y, E.Any('t'), E.Any(nil), E.Any(print) == print", "2,t,nil,true", ""},
        {"E.Any({x = 1, y = 2}).z, E.Any({r = 1, g = 2, b = 3, a = 4}).b", "nil,3", ""},
        {"E.Any({x = 1, y = 2, width = 3, height = 4}).height, E.Rect({width = 5}).width", "4,5", ""},
        {"E.Flags({true, false, true})[2], #E.Flags({}), E.Flags(nil)", "true,0,nil", ""},
        {"E.Flags({1})", "", "bool[] expected, got table"},
        {"E.Last(1,2,3,4,5,6,7,8,9,10,11,12,13,14,15,16,17,18,19,20,21,22,23,24,25,26,27,28,29,30,31,32,33,34,35,36,37,"
         "'z')",
         "37z", ""},
        {"E.Total({1, 2.5, '3'})", "6.5", ""},
        {"E.Total({1, {}})", "", "float[] expected, got table"},
        {"E.Strings({'a', 5})", "", "string[] expected, got table"},
        {"E.Bytes({1})", "", "string or byte[] expected, got table"},
        {"E.Bytes('ab')[1], #E.Bytes('ab'), #E.Bytes(nil)", "98,2,0", ""},
        {"E.Table(E) == E, E.Table(nil)", "true,nil", ""},
        {"E.Table(1)", "", "table expected, got number"},
        {"E.Function(E.Int) == E.Int", "true", ""},
        {"E.Address({})", "", "IntPtr expected, got table"},
        {"E.Raw(1.5), E.Raw({}), E.Raw('\\0b'):len()", "1.5,,2", ""},
        {"luaTest.Library.Raw()", "", ""},
        {"luaTest.Library.Raw('a', 'b')", "a", ""},
        {"luaTest.Library.Long()", "", "string len not 8 expected, got no value"},
    };
    for (const auto& [call, result, logged] : cases) {
        EXPECT_EQ(Eval(call), result) << call;
        // A row without a message demands an empty log, so Eval has to start with a fresh one
        // after a refused row.
        if (*logged)
            EXPECT_THAT(log, HasSubstr(logged)) << call;
        else
            EXPECT_EQ(log, "") << call;
    }
}

// Trailing nils count as arguments: Kinds('a', nil, nil) has two values in rest. The colon in
// E:Int(1) passes E itself too, which makes two arguments.
TEST_F(BinderTest, TheCountChoosesTheForm) {
    const struct {
        const char *call, *result, *logged;
    } cases[] = {
        {"E.Sum(1), E.Sum(1, 1), E.Sum(1, 1, 1)", "321,311,111", ""},
        {"E.Sum()", "", "invalid arguments to method: luaTest.deep.Echo.Sum"},
        {"E.Join(1), E.Join(1, 'a'), E.Join(1, 2, 3, 4, 5)", "1none,1a,five", ""},
        {"E.Join(1, 2, 3)", "", "invalid arguments to method: luaTest.deep.Echo.Join"},
        {"E.Int(1, 2)", "", "no overload for method takes '2' arguments"},
        {"E:Int(1)", "", "no overload for method takes '2' arguments"},
        {"E.new(1)", "", "invalid arguments to ctor method: luaTest.deep.Echo.New"},
        {"E.new()", "luaTest.deep.Echo", ""},
        {"E.new() == E.new()", "false", ""},
        {"E.Kinds('a'), E.Kinds('a', nil, nil)", "a0,a2", ""},
        {"E.Kinds()", "", "string expected, got no value"},
        {"E.Fail()", "", "no such screen"},
        {"E.Choose()", "", "raw failure"},
    };
    for (const auto& [call, result, logged] : cases) {
        EXPECT_EQ(Eval(call), result) << call;
        EXPECT_THAT(log, HasSubstr(logged)) << call;
        // Every text contains the empty one, so the check above can't tell that a quiet row logged
        // nothing; this one does.
        EXPECT_EQ(log.empty(), !*logged) << log;
    }
    // The parentheses prevent a tail call, which would drop ask from the stack, and with it the
    // position game/shop:1. They also turn the refused call's missing value into one nil.
    state->DoString("function ask() return (E.Int()) end", "@game/shop");
    EXPECT_EQ(Eval("ask()"), "nil");
    EXPECT_THAT(log, HasSubstr("game/shop:1"));
}

TEST_F(BinderTest, RefAndOutValuesFollowTheResult) {
    EXPECT_EQ(Eval("E.RefAndOut(1, 2, nil, 'd')"), "3,3,0.5,d!");
    EXPECT_EQ(Eval("E.RefAndOut(1, 2, nil, 5)"), "3,3,0.5,five!");
    // An out parameter still takes a place in the call, so three arguments don't fit the four
    // parameters.
    EXPECT_EQ(Eval("E.RefAndOut(1, 2, 'd')"), "");
    EXPECT_EQ(Eval("E.Halve(7, 5, nil)"), "true,3,2.5,5.5");
    // 2^40 stops at 2147483647 before it is halved to 1073741823; the sum is a double and keeps
    // the .5.
    EXPECT_EQ(Eval("E.Halve(2^40, '5', {})"), "true,1073741823,2.5,1073741825.5");
    state->DoString("p = {x = 1, y = 2, z = 3, kept = true}");
    // Move returns nothing: the new y of 3 is written back into the table p, whose other keys
    // stay.
    EXPECT_EQ(Eval("E.Move(p)"), "");
    EXPECT_EQ(Eval("p.x, p.y, p.z, p.kept"), "1,3,3,true");
}

TEST_F(BinderTest, VariablesAreLive) {
    Echo::count = 4;
    Echo::title = std::nullopt;
    EXPECT_EQ(Eval("E.count, E.twice, E.half, E.version, E.Max, E.title, E.unknown"), "4,8,2,3,50,nil,nil");
    state->DoString("E.count = 2.7 E.title = 'shop'");
    EXPECT_EQ(Echo::count, 2);
    EXPECT_EQ(Echo::title, "shop");
    state->DoString("E.twice = 20 E.title = nil");
    EXPECT_EQ(Echo::count, 10);
    EXPECT_EQ(Echo::title, std::nullopt);
    for (const char* refused : {"E.count = {}", "E.version = 1", "E.Max = 1", "E.half = 1", "E.unknown = 1"}) {
        // DoString adds to the log, so the last refusal has to be cleared away first.
        log.clear();
        state->DoString(refused);
        EXPECT_NE(log, "") << refused;
    }
    EXPECT_EQ(Eval("E.count, E.version, E.Max, E.unknown, E.new().count"), "10,3,50,nil,10");

    const engine::Type& type = *engine::Type::Find("luaTest.deep.Echo");  // the same members, by name from C++
    // A null instance is enough for static members. The setter makes count 8 / 2 = 4, from which
    // half gives 2.
    EXPECT_TRUE(engine::SetField(type, nullptr, "twice", 8));
    EXPECT_FALSE(engine::SetField(type, nullptr, "Max", 1));
    EXPECT_EQ(engine::GetField(type, nullptr, "count"), engine::Value(4));
    EXPECT_EQ(engine::GetField(type, nullptr, "half"), engine::Value(2));
}

}  // namespace
}  // namespace script
