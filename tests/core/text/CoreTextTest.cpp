/*
 * Checks the JSON codec, the number and text helpers, and the access to members by name. The codec
 * tests mostly decode a text and encode the result again, so one expected string covers both
 * directions. The codec keeps the outcome of its last decode in static state, which has to be
 * asked for before the next decode. Lamp and Torch are registered with the engine's type system so
 * that TypeUtil has fields, methods and a base class to find.
 */
#include <gtest/gtest.h>

#include "core/log/Errors.h"
#include "core/text/JsonCodec.h"
#include "core/text/TextHelper.h"
#include "core/text/TypeUtil.h"
#include "engine/log/Error.h"
#include "engine/objects/Object.h"

namespace core {

// Brightness and SetBrightness form a pair over one field: setting 30 stores a power of 15, and
// reading gives 30 again.
class Lamp : public engine::Record {
    ENGINE_TYPE(Lamp);

public:
    double power = 5;
    double Brightness() { return power * 2; }
    void SetBrightness(double value) { power = value / 2; }
    static double Sum(double a, double b) { return a + b; }
};
ENGINE_DEFINE(Lamp, engine::Record, "Test.Lights.Lamp") {
    type.Stored("power", &Lamp::power)
        .Method("Brightness", &Lamp::Brightness)
        .Method("SetBrightness", &Lamp::SetBrightness)
        .Static("Sum", &Lamp::Sum);
}
// Declares a second power, of another type, beside the inherited one, so that a lookup by name has
// to choose between them.
class Torch : public Lamp {
    ENGINE_TYPE(Torch);

public:
    std::string power = "battery";
};
ENGINE_DEFINE(Torch, Lamp, "Test.Lights.Torch") {
    type.Stored("power", &Torch::power);
}

namespace {

using engine::Value;

// Returns "failed" when decoding fails and "?" when the decoded value cannot be encoded, so the
// two failures stay apart in a test's output.
std::string Again(std::string_view text) {
    Value value = JsonCodec::Decode(text);
    return JsonCodec::LastDecodeSuccessful() ? JsonCodec::Encode(value).value_or("?") : "failed";
}

TEST(JsonCodec, ReadsLeniently) {
    struct Case {
        const char *text, *written;
    };
    // Missing or surplus commas are tolerated, members come back sorted by key, the later of two
    // equal keys wins, and text after the value is ignored. An unknown escape such as \x
    // disappears, and characters outside ASCII are written as UTF-16 escapes, so the emoji takes
    // two. Unclosed or wrongly closed input fails.
    for (Case c : {
             Case{R"({"b" : [true, null], "a":1})", R"({"a":1, "b":[true, null]})"},
             Case{"[,1,,2,]", "[1, 2]"},
             Case{"[1 2]", "[1, 2]"},
             Case{R"({"a":1 "a":2}rest)", R"({"a":2})"},
             Case{R"("\u0041\n\/\x")", R"("&#x0041;\n/")"},
             Case{R"("é😀")", R"("\u00e9\ud83d\ude00")"},
             Case{"-1.5e2", "-150"},
             Case{"1e20", "1E+20"},
             Case{"0.1", "0.1"},
             Case{"", "failed"},
             Case{"[1", "failed"},
             Case{"[1}", "failed"},
             Case{R"("a\)", "failed"},
             Case{R"("\u41")", "failed"},
             Case{"True", "failed"},
         })
        EXPECT_EQ(Again(c.text), c.written) << c.text;
    // A malformed number throws instead of just failing, and the success flag is false afterwards
    // too.
    EXPECT_THROW(JsonCodec::Decode("[1-2]"), engine::DataError);
    EXPECT_FALSE(JsonCodec::LastDecodeSuccessful());
}

TEST(JsonCodec, TellsWhereItStopped) {
    JsonCodec::Decode("");
    EXPECT_EQ(JsonCodec::GetLastErrorIndex(), 0);
    EXPECT_EQ(JsonCodec::GetLastErrorSnippet(), "");
    JsonCodec::Decode(R"({"中文中文" 17, "b":"0123456789"})");
    // The index counts characters, not UTF-8 bytes: the 7 is at 9, though its byte offset is 17.
    // The snippet runs from five characters before it to fifteen after it.
    EXPECT_EQ(JsonCodec::GetLastErrorIndex(), 9);
    EXPECT_EQ(JsonCodec::GetLastErrorSnippet(), "中文\" 17, \"b\":\"01234567");
    JsonCodec::Decode("1");
    // A successful decode resets the index to -1.
    EXPECT_EQ(JsonCodec::GetLastErrorIndex(), -1);
}

TEST(JsonCodec, LimitsTheDepth) {
    EXPECT_EQ(Again(std::string(200, '[') + std::string(200, ']')).size(), 400u);
    // Such nesting has to be refused by a depth limit, since unlimited recursion would exhaust the
    // stack.
    EXPECT_EQ(Again(std::string(1000000, '[')), "failed");
    auto endless = std::make_shared<JsonObject>();
    endless->members["self"] = Value(endless);
    EXPECT_FALSE(JsonCodec::Encode(endless));
    // Breaks the cycle of shared pointers, which would otherwise keep the object alive for good.
    endless->members.clear();
    EXPECT_FALSE(JsonCodec::Encode(Value::List{std::make_shared<Lamp>()}));
    EXPECT_FALSE(JsonCodec::Encode(INFINITY));
}

TEST(TextHelper, FormatsNumbers) {
    struct Case {
        double value;
        int index;
        const char *shortest, *fixed;
    };
    // Halves are rounded away from zero, as 2.25 to 2.3 and -0.125 to -0.13. The indexes -1 and 7
    // both give two decimals.
    for (Case c : {Case{2, 1, "2", "2.0"}, Case{2.25, 1, "2.3", "2.3"}, Case{10, 0, "10", "10"}, Case{2.5, 0, "3", "3"},
                   Case{1.999, -1, "2", "2.00"}, Case{-0.125, 7, "-0.13", "-0.13"}, Case{0, 2, "0", "0.00"}}) {
        EXPECT_EQ(TextHelper::FormatNumber(c.value, c.index), c.shortest);
        EXPECT_EQ(TextHelper::FormatNumberFixed(c.value, c.index), c.fixed);
    }
    EXPECT_EQ(TextHelper::TruncateDecimals(2.789, 2), 2.78);
    // 1.15 * 100 is slightly below 115 in binary, so plain truncation would give 1.14.
    EXPECT_EQ(TextHelper::TruncateDecimals(1.15, 2), 1.15);
    // Scaled by 100 this exceeds a 64-bit integer, and the value has to come back unchanged.
    EXPECT_EQ(TextHelper::TruncateDecimals(-1.5e20, 2), -1.5e20);
}

TEST(TextHelper, TakesTextsApart) {
    // Empty pieces are dropped, and the single bar at the end is no separator.
    EXPECT_EQ(TextHelper::Split("||a||b|", "||"), (std::vector<std::string>{"a", "b|"}));
    EXPECT_EQ(TextHelper::Split("ab", ""), (std::vector<std::string>{"ab"}));
    EXPECT_TRUE(TextHelper::Split("", ",").empty());
    EXPECT_EQ(TextHelper::CharAt("a中b", 2), u'b');
    EXPECT_THROW(TextHelper::CharAt("中", 1), OutOfRangeError);
}

TEST(TypeUtil, ReachesMembersByName) {
    engine::TypeOf<Lamp>();
    const engine::Type& torch = engine::TypeOf<Torch>();
    EXPECT_EQ(TypeUtil::GetType("Torch"), &torch);
    EXPECT_EQ(TypeUtil::GetType("Torch", true), nullptr);
    EXPECT_TRUE(TypeUtil::InheritsFromTypeName(torch, "Test.Lights.Lamp", false));
    EXPECT_FALSE(TypeUtil::InheritsFromTypeName(torch, "Test.Lights.Torch", false));
    EXPECT_FALSE(TypeUtil::IsSubclassOf(torch, torch, false));

    Value target = TypeUtil::CreateInstance(&torch);
    // Torch's own power hides the inherited one; asking through Lamp's type reaches the other
    // field of the same object.
    EXPECT_EQ(TypeUtil::GetMemberValue(target, "power"), Value("battery"));
    EXPECT_EQ(TypeUtil::GetFieldValue(engine::TypeOf<Lamp>(), "power", target), Value(5));
    EXPECT_TRUE(TypeUtil::SetMemberValue(target, "Brightness", 30));
    EXPECT_EQ(TypeUtil::GetMemberValue(target, "Brightness"), Value(30));
    EXPECT_FALSE(TypeUtil::SetMemberValue(target, "Colour", 1));
    EXPECT_EQ(TypeUtil::GetMemberValue(Value(), "power"), Value());

    const Value numbers[] = {1, 2};
    EXPECT_EQ(TypeUtil::InvokeStaticByTypeName("Test.Lights.Lamp", "Sum", {}, numbers), Value(3));
    EXPECT_EQ(TypeUtil::InvokeMethod(torch, "Shine", target), Value());
    // An unknown method gives an empty value, but a known one without a target throws.
    EXPECT_THROW(TypeUtil::InvokeMethod(torch, "Brightness", {}), engine::NullReferenceError);
    EXPECT_THROW(TypeUtil::GetFieldValue(torch, "power", std::make_shared<Lamp>()), engine::ArgumentError);
}

TEST(TypeUtil, ParsesEnumerations) {
    const engine::Type& type = engine::Type::AddEnum("Test.Side", {{"Left", 1}, {"Right", 2}});
    EXPECT_TRUE(TypeUtil::IsEnumType(type));
    EXPECT_EQ(TypeUtil::ParseEnum(&type, "Right"), 2);
    // A number is accepted even if no enumerator has that value.
    EXPECT_EQ(TypeUtil::ParseEnum(&type, "7"), 7);
    EXPECT_EQ(TypeUtil::ParseEnum(nullptr, "Right"), std::nullopt);
    EXPECT_THROW(TypeUtil::ParseEnum(&type, "Up"), engine::ArgumentError);
}

}  // namespace
}  // namespace core
