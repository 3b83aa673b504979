/*
 * Copies a Lua table into a protobuf message through reflection and checks the values strictly.
 * Fill walks the table's keys and hands each value to SetField, which sends it to Set, or for
 * repeated fields to SetList or SetMap; Set calls Fill again for messages within. The value at
 * hand is on top of the Lua stack, and a step that succeeds leaves the stack as it found it. A
 * chain of Place objects in the callers' frames records the way there, which Refuse turns into the
 * path of an error.
 */
#include <charconv>
#include <cmath>
#include <cstring>
#include <limits>
#include <type_traits>
#include <utility>

#include "engine/log/Error.h"
#include "script/protobuf/Tables.h"

namespace script {

using google::protobuf::EnumValueDescriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::Reflection;

namespace {

constexpr int kDeepest = 100;  // as far as receivers read

/// Where a value lies, for errors.
struct Place {
    // Points into a caller's frame, so a Place mustn't outlive the call that it was made for. Null
    // marks the whole message.
    const Place* around = nullptr;
    const FieldDescriptor* field = nullptr;
    int key = 0;    ///< of an item in a list or map: where its key is on the stack
    int depth = 0;  ///< how many messages lie around it
};

/// Reads the values on top of the stack.
class Filler {
public:
    Filler(lua_State* lua, const ProtobufNeeds& needs, const Message& whole)
        : lua_(lua), needs_(needs), whole_(whole) {}

    void Fill(Message& message, const Place& place) {
        // The whole message has depth 0, so depth 100 still passes and 101 doesn't. A table that
        // contains itself ends here too.
        if (place.depth > kDeepest) Refuse(place, "lies too deep, or within itself");
        // Each level leaves its keys and values on the stack while the next one works, and Lua
        // grants a C function only 20 slots by itself.
        luaL_checkstack(lua_, 16, "too many messages within each other");
        const int table = lua_gettop(lua_);
        lua_pushnil(lua_);
        while (lua_next(lua_, table)) {
            // The type is checked first, as lua_tostring would turn a number key into a string in
            // place and confuse lua_next.
            const bool isName = lua_type(lua_, -2) == LUA_TSTRING;
            const FieldDescriptor* field =
                isName ? message.GetDescriptor()->FindFieldByName(lua_tostring(lua_, -2)) : nullptr;
            if (!field) Refuse(place, "has no field " + Describe(-2));
            SetField(message, *field, {&place, field, 0, place.depth});
            lua_pop(lua_, 1);
        }
        if (const FieldDescriptor* field = FindMissing(message)) Refuse(place, "lacks " + std::string(field->name()));
    }

private:
    void SetField(Message& message, const FieldDescriptor& field, const Place& place) {
        const auto* oneof = field.real_containing_oneof();
        // Lua gives keys in no fixed order, so without this, chance would decide which of two
        // members stays.
        if (oneof && message.GetReflection()->HasOneof(message, oneof))
            Refuse(place, "can't be there beside another one of " + std::string(oneof->name()));
        if (!field.is_repeated()) return Set(message, field, place);
        if (!lua_istable(lua_, -1)) Expect(place, field.is_map() ? "a table" : "a list");
        field.is_map() ? SetMap(message, field, place) : SetList(message, field, place);
    }

    void SetList(Message& message, const FieldDescriptor& field, const Place& place) {
        const int list = lua_gettop(lua_);
        int count = 0;
        for (lua_pushnil(lua_); lua_next(lua_, list); lua_pop(lua_, 1)) ++count;  // of all keys: any others leave a gap
        // {"a", x = "b"} counts 2, and item 2 is then nil, which Set refuses.
        for (int i = 1; i <= count; ++i) {
            // The key lies at list + 1 only so that errors can name it.
            lua_pushinteger(lua_, i);
            lua_rawgeti(lua_, list, i);
            Set(message, field, {&place, nullptr, list + 1, place.depth});
            lua_pop(lua_, 2);
        }
    }

    void SetMap(Message& message, const FieldDescriptor& field, const Place& place) {
        const int map = lua_gettop(lua_);
        const Place item{&place, nullptr, map + 1, place.depth + 1};  // an entry is a message too
        const FieldDescriptor &key = *field.message_type()->map_key(), &value = *field.message_type()->map_value();
        lua_pushnil(lua_);
        while (lua_next(lua_, map)) {
            Message& entry = *message.GetReflection()->AddMessage(&message, &field);
            // The value is on top now, so it goes first. The key follows as a copy, and the
            // original stays for the next lua_next.
            Set(entry, value, item);
            lua_pop(lua_, 1);
            lua_pushvalue(lua_, -1);
            // An error in a key reads like Message.scores["a"].key. The depth can be 0, as keys
            // hold no messages.
            Set(entry, key, {&item, &key, 0, 0});
            lua_pop(lua_, 1);
        }
    }

    /// The field itself, or one more item of its list.
    void Set(Message& message, const FieldDescriptor& field, const Place& place) {
        switch (field.cpp_type()) {
            case FieldDescriptor::CPPTYPE_INT32:
                return SetWhole(message, field, place, &Reflection::SetInt32, &Reflection::AddInt32);
            case FieldDescriptor::CPPTYPE_INT64:
                return SetWhole(message, field, place, &Reflection::SetInt64, &Reflection::AddInt64);
            case FieldDescriptor::CPPTYPE_UINT32:
                return SetWhole(message, field, place, &Reflection::SetUInt32, &Reflection::AddUInt32);
            case FieldDescriptor::CPPTYPE_UINT64:
                return SetWhole(message, field, place, &Reflection::SetUInt64, &Reflection::AddUInt64);
            case FieldDescriptor::CPPTYPE_DOUBLE:
                if (lua_type(lua_, -1) != LUA_TNUMBER) Expect(place, "a number");
                return Put(message, field, &Reflection::SetDouble, &Reflection::AddDouble, lua_tonumber(lua_, -1));
            case FieldDescriptor::CPPTYPE_FLOAT: {
                const double number = lua_tonumber(lua_, -1);
                // Infinities and NaN pass as they are, while 1e39 is refused rather than turned
                // into infinity.
                const bool fits = std::abs(number) <= std::numeric_limits<float>::max() || !std::isfinite(number);
                if (lua_type(lua_, -1) != LUA_TNUMBER || !fits) Expect(place, "a number of 32 bits");
                return Put(message, field, &Reflection::SetFloat, &Reflection::AddFloat, static_cast<float>(number));
            }
            case FieldDescriptor::CPPTYPE_BOOL:
                if (!lua_isboolean(lua_, -1)) Expect(place, "true or false");
                return Put(message, field, &Reflection::SetBool, &Reflection::AddBool, lua_toboolean(lua_, -1) != 0);
            case FieldDescriptor::CPPTYPE_ENUM:
                return Put(message, field, &Reflection::SetEnumValue, &Reflection::AddEnumValue,
                           ReadEnum(message, field, place));
            case FieldDescriptor::CPPTYPE_STRING: {
                const bool isText = lua_type(lua_, -1) == LUA_TSTRING;
                const bool isBytes = field.type() == FieldDescriptor::TYPE_BYTES;
                if (!isText || !(isBytes || needs_.isUtf8(Text(-1)))) Expect(place, isBytes ? "bytes" : "a UTF-8 text");
                return Put(message, field, &Reflection::SetString, &Reflection::AddString, std::string(Text(-1)));
            }
            case FieldDescriptor::CPPTYPE_MESSAGE: {
                if (!lua_istable(lua_, -1)) Expect(place, "a table");
                const Reflection& reflection = *message.GetReflection();
                // Even an empty table makes the field present, or adds an item.
                Message& part = field.is_repeated() ? *reflection.AddMessage(&message, &field)
                                                    : *reflection.MutableMessage(&message, &field);
                return Fill(part, {&place, nullptr, 0, place.depth + 1});
            }
        }
    }

    template <class T>
    using Setter = void (Reflection::*)(Message*, const FieldDescriptor*, T) const;

    template <class T>
    static void Put(Message& message, const FieldDescriptor& field, Setter<T> set, Setter<T> add,
                    std::type_identity_t<T> value) {
        (message.GetReflection()->*(field.is_repeated() ? add : set))(&message, &field, std::move(value));
    }

    template <class T>
    void SetWhole(Message& message, const FieldDescriptor& field, const Place& place, Setter<T> set, Setter<T> add) {
        T value;
        if (!ReadWhole(value))
            Expect(place, "a whole number from " + std::to_string(std::numeric_limits<T>::min()) + " to " +
                              std::to_string(std::numeric_limits<T>::max()));
        Put(message, field, set, add, value);
    }

    /// 64 bits come in each form that scripts have for them. Their sign doesn't matter then.
    template <class T>
    bool ReadWhole(T& value) const {
        constexpr bool isLong = sizeof(T) == sizeof(std::int64_t);
        if (const std::int64_t* number = needs_.toLong(lua_, -1)) {
            // For 64 bits only the bits count: the long -1 fills a uint64 with
            // 18446744073709551615. 32 bits must hold the number itself, so the long 4294967296 is
            // refused.
            value = static_cast<T>(*number);
            return isLong || std::in_range<T>(*number);
        }
        // Eight digits are no such bytes, but what a player has typed.
        if (isLong && lua_type(lua_, -1) == LUA_TSTRING && lua_objlen(lua_, -1) == sizeof value &&
            Text(-1).find_first_not_of("0123456789") != std::string_view::npos) {
            // The eight bytes are taken in the machine's own order. A text such as "12345678" goes
            // on to the checks below and fails there, since its Lua type is no number.
            std::memcpy(&value, lua_tostring(lua_, -1), sizeof value);
            return true;
        }
        // The bound is a power of two, which a double holds exactly: 2147483648 for int32, itself
        // excluded. The largest int64 would round up to 2^63 as a double and let that through.
        const double number = lua_tonumber(lua_, -1), end = std::ldexp(1.0, std::numeric_limits<T>::digits);
        const bool fits = number >= (std::is_signed_v<T> ? -end : 0) && number < end && number == std::trunc(number);
        // Casting a double that is out of range would be undefined. NaN fails the comparisons
        // above.
        if (fits) value = static_cast<T>(number);
        // lua_tonumber also reads texts, so "5" gets this far and is refused here.
        return fits && lua_type(lua_, -1) == LUA_TNUMBER;
    }

    int ReadEnum(const Message& message, const FieldDescriptor& field, const Place& place) const {
        const auto& type = *field.enum_type();
        const EnumValueDescriptor* found = nullptr;
        int number = 0;
        // A text must be a known name. A number without a name passes only where the message keeps
        // unknown values, as in proto 3.
        if (lua_type(lua_, -1) == LUA_TSTRING)
            found = type.FindValueByName(lua_tostring(lua_, -1));
        else if (ReadWhole(number) && !(found = type.FindValueByNumber(number)) &&
                 message.GetReflection()->SupportsUnknownEnumValues())
            return number;
        if (!found) Expect(place, "a name of " + std::string(type.full_name()));
        return found->number();
    }

    std::string_view Text(int index) const {
        // The length comes from Lua, so zero bytes within a text survive.
        std::size_t length;
        const char* text = lua_tolstring(lua_, index, &length);
        return {text, length};
    }

    // ---- Errors ----

    [[noreturn]] void Refuse(const Place& place, const std::string& why) const {
        std::string path = PathOf(place);
        // Keeps the first 100 and the last 50 characters: a path of 300 becomes 153 with the dots.
        if (path.size() > 200) path.replace(100, path.size() - 150, "...");
        throw engine::ArgumentError(path + ' ' + why);
    }
    [[noreturn]] void Expect(const Place& place, const std::string& wanted) const {
        const char* kind = needs_.toLong(lua_, -1) ? "the long " : "";
        Refuse(place, "wants " + wanted + " and got " + kind + Describe(-1));
    }

    std::string PathOf(const Place& place) const {
        // Builds from the outside in: the places of a list, its second item and a field there give
        // Team.members[2].name. Keys are read from the stack only now, so they must still lie
        // there.
        if (!place.around) return std::string(whole_.GetDescriptor()->full_name());
        std::string path = PathOf(*place.around);
        if (place.field) path += '.' + std::string(place.field->name());
        if (place.key) path += '[' + Describe(place.key) + ']';
        return path;
    }

    std::string Describe(int index) const {
        char digits[32];
        // Asked first, since the Lua type alone wouldn't show a long's number.
        if (const std::int64_t* number = needs_.toLong(lua_, index)) return std::to_string(*number);
        if (lua_type(lua_, index) == LUA_TNUMBER)
            return {digits, std::to_chars(digits, digits + sizeof digits, lua_tonumber(lua_, index)).ptr};
        if (lua_type(lua_, index) == LUA_TBOOLEAN) return lua_toboolean(lua_, index) ? "true" : "false";
        if (lua_type(lua_, index) != LUA_TSTRING) return luaL_typename(lua_, index);
        const std::string_view text = Text(index);
        return '"' + std::string(text.substr(0, 40)) + (text.size() > 40 ? "..." : "") + '"';
    }

    lua_State* lua_;
    const ProtobufNeeds& needs_;
    const Message& whole_;
};

}  // namespace

void FillMessage(lua_State* lua, const ProtobufNeeds& needs, Message& message) {
    // The table is read from the top of the stack and stays there. After an error the message may
    // be partly filled.
    Filler(lua, needs, message).Fill(message, {});
}

}  // namespace script
