/*
 * Turns JSON text into values and back. Decode converts the text to UTF-16, keeps it, and lets a
 * Reader walk through it once: Peek looks at the next token, and Read picks the method that
 * consumes it, calling itself for nested values. Encode goes the other way through Write, which
 * appends to one string. Each Decode replaces the kept text and error index that the LastDecode
 * and GetLastError functions use; Encode leaves them alone.
 */
#include "core/text/JsonCodec.h"

#include <algorithm>

#include "core/text/TextHelper.h"
#include "engine/log/Error.h"
#include "engine/strings/Convert.h"
#include "engine/strings/Utf8.h"

namespace core {

using engine::Value;

ENGINE_DEFINE(JsonObject, engine::Record, "Tessark.CommonSystem.JSON.JsonObject") {}

namespace {

/// How deep lists and objects may lie in each other.
constexpr int kMaxDepth = 256;

// ObjectOpen to Text stand in the order of the marks in Reader::Next, which computes the token
// from the position of the mark. Keep both in step.
enum class Token {
    None,
    ObjectOpen,
    ObjectClose,
    ArrayOpen,
    ArrayClose,
    Colon,
    Comma,
    Text,
    Number,
    True,
    False,
    Null
};

class Reader {
public:
    explicit Reader(std::u16string_view text) : text_(text) {}

    std::size_t Position() const { return at_; }

    bool Read(Value& value, int depth = 0) {
        // Bounds the recursion, so that deeply nested text fails instead of exhausting the stack.
        if (depth > kMaxDepth) return false;
        switch (Peek()) {
            case Token::ObjectOpen:
                return ReadObject(value, depth);
            case Token::ArrayOpen:
                return ReadArray(value, depth);
            case Token::Text: {
                std::string text;
                if (!ReadText(text)) return false;
                value = std::move(text);
                return true;
            }
            case Token::Number:
                value = ReadNumber();
                return true;
            case Token::True:
                // Peek left the position in front of the word, so Next is called again just to
                // pass it.
                Next(at_), value = true;
                return true;
            case Token::False:
                Next(at_), value = false;
                return true;
            case Token::Null:
                Next(at_), value = nullptr;
                return true;
            default:
                return false;
        }
    }

private:
    // Stops at the end of the text when only blanks are left, so the position stays valid for
    // substr.
    void SkipBlanks(std::size_t& at) const { at = std::min(text_.find_first_not_of(u" \t\n\r", at), text_.size()); }

    Token Peek() const {
        std::size_t at = at_;
        return Next(at);
    }

    // Moves `at` past the token, but past only the first character of a text or number. ReadText
    // and ReadNumber therefore start from the position before it, which is why Read peeks first.
    Token Next(std::size_t& at) const {
        SkipBlanks(at);
        std::u16string_view rest = text_.substr(at);
        if (rest.empty()) return Token::None;
        // A colon is found at 4, and ObjectOpen is 1, which gives 5, Colon.
        if (std::size_t mark = std::u16string_view(u"{}[]:,\"").find(rest[0]); mark != rest.npos) {
            ++at;
            return static_cast<Token>(static_cast<int>(Token::ObjectOpen) + static_cast<int>(mark));
        }
        if (rest[0] == u'-' || (rest[0] >= u'0' && rest[0] <= u'9')) return ++at, Token::Number;
        if (rest.starts_with(u"false")) return at += 5, Token::False;
        if (rest.starts_with(u"true")) return at += 4, Token::True;
        if (rest.starts_with(u"null")) return at += 4, Token::Null;
        return Token::None;
    }

    /// Passes commas over, however many. False once the list or object is closed, or the text has ended.
    bool FindItem(Token close, bool& closed) {
        Token token;
        while ((token = Peek()) == Token::Comma) Next(at_);
        // A character that starts no token also ends the loop, with `closed` false, and so makes
        // the whole list or object fail.
        closed = token == close;
        if (closed) Next(at_);
        return !closed && token != Token::None;
    }

    bool ReadObject(Value& value, int depth) {
        auto object = std::make_shared<JsonObject>();
        bool closed;
        Next(at_);
        while (FindItem(Token::ObjectClose, closed)) {
            std::string key;
            Value member;
            // The order matters, as each step moves the position: key, colon, value. The first
            // that fails leaves it near the error, for GetLastErrorIndex.
            if (!ReadText(key) || Next(at_) != Token::Colon || !Read(member, depth + 1)) return false;
            // Of equal keys the last one wins: {"a":1,"a":2} keeps 2.
            object->members.insert_or_assign(std::move(key), std::move(member));
        }
        value = std::move(object);
        return closed;
    }

    bool ReadArray(Value& value, int depth) {
        Value::List list;
        bool closed;
        Next(at_);
        while (FindItem(Token::ArrayClose, closed)) {
            Value item;
            if (!Read(item, depth + 1)) return false;
            list.push_back(std::move(item));
        }
        value = std::move(list);
        return closed;
    }

    bool ReadText(std::string& text) {
        std::u16string units;
        SkipBlanks(at_);
        for (++at_; at_ < text_.size(); ++at_) {
            if (text_[at_] == u'"') {
                ++at_;
                text = engine::ToUtf8(units);
                return true;
            }
            if (text_[at_] != u'\\') {
                units += text_[at_];
                continue;
            }
            // Steps onto the character after the backslash. An escape that is neither in the table
            // nor a u adds nothing, so both characters vanish.
            if (++at_ >= text_.size()) break;
            // Both strings run in parallel: the n found at 5 gives the line feed at 5.
            static constexpr std::u16string_view kEscapes = u"\"/\\bfnrt", kMeanings = u"\"/\\\b\f\n\r\t";
            if (std::size_t found = kEscapes.find(text_[at_]); found != kEscapes.npos) {
                units += kMeanings[found];
            } else if (text_[at_] == u'u') {
                // The u and four digits have to be there, five units in all. The digits are copied
                // without a look at what they are.
                if (text_.size() - at_ < 5) return false;
                units.append(u"&#x").append(text_.substr(at_ + 1, 4)).append(u";");
                at_ += 4;
            }
        }
        // A text without a closing quote puts the error index at the end of the whole text.
        at_ = text_.size();
        return false;
    }

    double ReadNumber() {
        SkipBlanks(at_);
        // Takes every character that can occur in a number and leaves it to ParseNumber whether
        // they form one.
        std::size_t end = std::min(text_.find_first_not_of(u"0123456789+-.eE", at_), text_.size());
        std::string digits(text_.begin() + at_, text_.begin() + end);
        // Moved before the conversion, so that after a throw the error index lies behind the
        // malformed number.
        at_ = end;
        if (auto number = engine::ParseNumber<double>(digits)) return *number;
        throw engine::DataError("not a number: " + digits);
    }

    std::u16string_view text_;
    std::size_t at_ = 0;
};

void WriteText(std::string& out, std::string_view text) {
    out += '"';
    // Goes by UTF-16 units, so a character beyond U+FFFF becomes two escapes, a surrogate pair.
    for (char16_t unit : engine::ToUtf16(text)) {
        // Parallel to the letters below: a tab is found at 3, and so is the t.
        static constexpr std::u16string_view kSpecial = u"\"\\\b\t\n\f\r";
        if (std::size_t found = kSpecial.find(unit); found != kSpecial.npos) {
            out += '\\';
            out += "\"\\btnfr"[found];
        } else if (unit >= 32 && unit <= 126) {
            out += static_cast<char>(unit);
        } else {
            out += "\\u";
            // Four hex digits, highest first: U+00E9 gives 00e9. Decode reads such an escape as
            // the text &#x00e9; and not as the character.
            for (int shift = 12; shift >= 0; shift -= 4) out += "0123456789abcdef"[unit >> shift & 15];
        }
    }
    out += '"';
}

bool Write(std::string& out, const Value& value, int depth = 0) {
    // Also stops an object that contains itself. After false, `out` holds a partial text, which
    // Encode drops.
    if (depth > kMaxDepth) return false;
    const char* separator = "";
    if (value.IsNone()) {
        out += "null";
    } else if (value.IsText()) {
        WriteText(out, value.AsText());
    } else if (value.IsBool()) {
        out += value.AsBool() ? "true" : "false";
    } else if (value.IsNumber() && std::isfinite(value.AsNumber())) {
        out += TextHelper::FormatGeneral(value.AsNumber());
    } else if (value.IsList()) {
        out += '[';
        for (const Value& item : value.AsList()) {
            out += separator;
            separator = ", ";
            if (!Write(out, item, depth + 1)) return false;
        }
        out += ']';
    } else if (auto object = std::dynamic_pointer_cast<JsonObject>(value.AsRecord())) {
        out += '{';
        // The map is sorted, so members come out in the order of their keys and not in that of a
        // text they were read from.
        for (const auto& [key, member] : object->members) {
            out += separator;
            separator = ", ";
            WriteText(out, key);
            out += ':';
            if (!Write(out, member, depth + 1)) return false;
        }
        out += '}';
    } else {
        return false;
    }
    return true;
}

// -1 also before the first Decode, which thus counts as successful.
int s_lastErrorIndex = -1;
std::u16string s_lastDecode;

}  // namespace

Value JsonCodec::Decode(std::string_view text) {
    // The Reader only views this string, so it must not change while reading; GetLastErrorSnippet
    // cuts from it later.
    s_lastDecode = engine::ToUtf16(text);
    Reader reader(s_lastDecode);
    Value value;
    bool good = false;
    // Runs on both ways out, so a malformed number that throws leaves its position behind too.
    auto note = [&] { s_lastErrorIndex = good ? -1 : static_cast<int>(reader.Position()); };
    try {
        good = reader.Read(value);
    } catch (const engine::DataError&) {
        note();
        throw;
    }
    note();
    // A value read in part is dropped. The text null also gives none, and only
    // LastDecodeSuccessful tells the two apart.
    return good ? value : Value();
}

std::optional<std::string> JsonCodec::Encode(const Value& value) {
    std::string text;
    if (!Write(text, value)) return std::nullopt;
    return text;
}

bool JsonCodec::LastDecodeSuccessful() {
    return s_lastErrorIndex == -1;
}
int JsonCodec::GetLastErrorIndex() {
    return s_lastErrorIndex;
}

std::string JsonCodec::GetLastErrorSnippet() {
    if (s_lastErrorIndex == -1) return {};
    std::size_t from = static_cast<std::size_t>(std::max(0, s_lastErrorIndex - 5));
    // Five units before the place and sixteen from it on: index 100 gives units 95 to 115, index 2
    // gives 0 to 17. substr shortens what runs past the end.
    std::size_t end = static_cast<std::size_t>(s_lastErrorIndex) + 16;
    return engine::ToUtf8(std::u16string_view(s_lastDecode).substr(std::min(from, s_lastDecode.size()), end - from));
}

}  // namespace core
