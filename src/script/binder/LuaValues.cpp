/*
 * Reads Lua values into slots and moves slots to and from C++ memory, each time guided by a Kind.
 * Read is the centre: plain numbers and booleans go straight into the slot, while most things that
 * need storage are made in a Kept, with the slot pointing at them. A slot is therefore good only
 * as long as its Kept, and for strings as long as Lua holds the string. Lists and dictionaries
 * call Read again for their elements and store each with ToMemory. Indexes must be counted from
 * the bottom of the stack, since the helpers push values while they use them.
 */
#include <algorithm>

#include "engine/log/Error.h"
#include "engine/objects/Object.h"
#include "engine/strings/Convert.h"
#include "script/binder/LuaCore.h"

namespace script {

using engine::Kept;
using engine::Kind;
using engine::Shared;
using engine::Slot;
using engine::Value;
using Bytes = std::vector<std::uint8_t>;

namespace {

// Takes strings that look like numbers too, as lua_isnumber does: "12" reads as 12. The narrow
// kinds share the 32-bit cases, so 300 read for an Int8 is still 300 in `slot.i`.
bool ReadNumber(lua_State* lua, int index, Kind::Code code, Slot& slot) {
    if (!lua_isnumber(lua, index)) return false;
    const double number = lua_tonumber(lua, index);
    switch (code) {
        case Kind::Code::Int8:
        case Kind::Code::Int16:
        case Kind::Code::Int32:
            slot.i = engine::Saturate<std::int32_t>(number);
            break;
        case Kind::Code::UInt8:
        case Kind::Code::UInt16:
        case Kind::Code::UInt32:
            slot.u = engine::SaturateBits(number);
            break;
        case Kind::Code::Float:
            slot.f = static_cast<float>(number);
            break;
        default:
            slot.d = number;
    }
    return true;
}

bool ReadText(lua_State* lua, int index, Slot& slot, Kept& kept) {
    switch (lua_type(lua, index)) {
        case LUA_TSTRING:
            // No copy is made: the slot points into Lua's string, which must stay reachable from
            // Lua while the slot is in use. The length is kept, so zero bytes inside survive.
            slot.text.data = lua_tolstring(lua, index, &slot.text.length);
            return true;
        case LUA_TNUMBER: {
            using Text = std::optional<std::string>;
            // A number is the id of a cached text and not text to be spelled out. The result is
            // kept in `kept`, because the slot only refers to it.
            const int id = static_cast<int>(lua_tointeger(lua, index));
            engine::detail::StoreText(slot, kept.Make<Text>(core::Ask<ScriptSource>().CachedText(id)));
            return true;
        }
        case LUA_TNIL:
            // nil leaves a null pointer, which ToMemory tells apart from an empty string.
            slot.text = {};
            return true;
        default:
            return false;
    }
}

// Can't fail: anything but a table gives zeros, and so does a field that is missing or not a
// number. The size counts floats, so a kind of 12 bytes reads 12 / 4 = 3 fields. Raw access keeps
// metamethods from running.
void ReadVector(lua_State* lua, int index, const Kind& kind, Slot& slot) {
    const int* letters = CoreOf(lua).LettersOf(kind);
    const bool isTable = lua_istable(lua, index);
    for (int i = 0; i < kind.size / 4; ++i) {
        slot.v[i] = 0;
        if (!isTable) continue;
        lua_rawgeti(lua, LUA_REGISTRYINDEX, letters[i]);
        lua_rawget(lua, index);
        slot.v[i] = static_cast<float>(lua_tonumber(lua, -1));
        lua_pop(lua, 1);
    }
}

/// The kind of vector whose fields the table has and no others, or null.
const Kind* FindVectorKind(lua_State* lua, int index) {
    // The place of a name is its bit in `known`, so the cases below depend on this order.
    static constexpr std::string_view kNames[] = {"x", "y", "z", "w", "r", "g", "b", "a", "width", "height"};
    int known = 0;
    lua_pushnil(lua);
    while (lua_next(lua, index)) {
        // The type is checked first because lua_tostring would change a number key in place, and
        // lua_next would then lose its way.
        const std::string_view key = lua_type(lua, -2) == LUA_TSTRING ? lua_tostring(lua, -2) : "";
        const bool isNumber = lua_type(lua, -1) == LUA_TNUMBER;
        lua_pop(lua, 1);
        const auto* name = std::ranges::find(kNames, key);
        if (name == std::end(kNames) || !isNumber) {
            // The value is gone already; this removes the key, which lua_next would have taken had
            // the loop gone on.
            lua_pop(lua, 1);
            return nullptr;
        }
        // For x, y, width and height the bits are 0x1, 0x2, 0x100 and 0x200, together 0x303. A
        // table with r, g and b but no a gives 0x70, which matches no case, and an empty one gives
        // 0.
        known |= 1 << (name - kNames);
    }
    switch (known) {
        case 0x3:
            return &engine::kVector2Kind;
        case 0x7:
            return &engine::kVector3Kind;
        case 0xF:
            return &engine::kVector4Kind;
        case 0xF0:
            return &engine::kColorKind;
        case 0x303:
            return &engine::kRectKind;
        default:
            return nullptr;
    }
}

// Turns a value into the closest engine value. What has none, such as a function or an ordinary
// table, ends at the last line as a reference to the Lua value itself.
Value ReadAny(lua_State* lua, int index) {
    switch (lua_type(lua, index)) {
        case LUA_TNONE:
        case LUA_TNIL:
            return {};
        case LUA_TBOOLEAN:
            return lua_toboolean(lua, index) != 0;
        case LUA_TNUMBER:
            return lua_tonumber(lua, index);
        case LUA_TSTRING: {
            std::size_t length;
            const char* text = lua_tolstring(lua, index, &length);
            return std::string_view(text, length);
        }
        case LUA_TTABLE:
            // A table like {x = 1, y = 2} becomes a vector by value, so later changes to the table
            // don't show in it. One more field, say a name, and it stays a table.
            if (const Kind* vector = FindVectorKind(lua, index)) {
                Slot slot;
                ReadVector(lua, index, *vector, slot);
                return vector->get(*vector, slot.bytes);
            }
            break;
        case LUA_TUSERDATA:
            if (const std::int64_t* number = ToLong(lua, index)) return *number;
            if (Box* box = ToBox(lua, index)) {
                // A box whose content is gone reads as none, just like nil.
                if (!box->Get()) return {};
                if (box->object.WasSet()) return box->object;
                if (box->type && box->type->Is(engine::Record::StaticType()))
                    return std::static_pointer_cast<engine::Record>(box->Share().pointer);
                // Where this conversion gives none, the box is passed on as a reference.
                if (box->kind && box->kind->get)
                    if (Value value = box->kind->get(*box->kind, box->address); !value.IsNone()) return value;
            }
    }
    return Value(CoreOf(lua).Refer(lua, index));
}

/// A dictionary of its own, made from all pairs of a table.
bool ReadDictionary(lua_State* lua, int index, const Kind& kind, void* dictionary) {
    if (!lua_istable(lua, index)) return false;
    // Key and value are in use at the same moment, so each has storage of its own.
    Kept kept, keptKey;
    Slot slot, key;
    lua_pushnil(lua);
    while (lua_next(lua, index)) {
        const int value = lua_gettop(lua);
        // IsKey comes before Read, which is more lenient: it would take the string "1" for the
        // number 1, and a number for the id of a text.
        const bool fits = IsKey(lua, value - 1, *kind.items->key) &&
                          Read(lua, value - 1, *kind.items->key, key, keptKey) &&
                          Read(lua, value, *kind.element, slot, kept);
        if (fits) ToMemory(*kind.element, kind.items->add(dictionary, key), slot);
        // After a pair that fits, the key has to stay for lua_next. After a failure both go, so
        // the stack is as it was, while pairs added earlier remain in the dictionary.
        lua_pop(lua, fits ? 1 : 2);
        if (!fits) return false;
    }
    return true;
}

/// A list of its own, made from a table's places 1 to its length.
bool ReadList(lua_State* lua, int index, const Kind& kind, void* list) {
    // Bytes come only from a Lua string and are copied out of it; a table of numbers is refused.
    if (kind.element->code == Kind::Code::UInt8) {
        if (lua_type(lua, index) != LUA_TSTRING) return false;
        std::size_t length;
        const char* bytes = lua_tolstring(lua, index, &length);
        static_cast<Bytes*>(list)->assign(bytes, bytes + length);
        return true;
    }
    if (!lua_istable(lua, index)) return false;
    Kept kept;
    Slot slot;
    const int length = static_cast<int>(lua_objlen(lua, index));
    for (int i = 1; i <= length; ++i) {
        lua_rawgeti(lua, index, i);
        // Text elements must be real strings. Read alone would accept nil, and would look a number
        // up as an id.
        const bool fits = (kind.element->code != Kind::Code::Text || lua_type(lua, -1) == LUA_TSTRING) &&
                          Read(lua, lua_gettop(lua), *kind.element, slot, kept);
        // Lua's place 1 is place 0 here. The element is stored before the next round, which reuses
        // both `slot` and `kept`.
        if (fits) SetElement(kind, list, i - 1, kind.items->add(list, slot), slot);
        lua_pop(lua, 1);
        if (!fits) return false;
    }
    return true;
}

bool ReadItems(lua_State* lua, int index, const Kind& kind, void* items) {
    if (kind.code == Kind::Code::Dictionary) return ReadDictionary(lua, index, kind, items);
    return kind.code == Kind::Code::List && ReadList(lua, index, kind, items);
}

/// An object, or none. False for one of another class.
bool ReadObject(lua_State* lua, int index, const engine::Type& type, Box*& box) {
    box = nullptr;
    if (lua_type(lua, index) == LUA_TNIL) return true;
    box = ToBox(lua, index);
    if (!box || !box->type || !box->type->Is(type)) return false;
    if (!box->Get()) box = nullptr;
    return true;
}

bool ReadPointer(lua_State* lua, int index, const Kind& kind, Slot& slot, Kept& kept) {
    slot.p = nullptr;
    if (kind.element) {  // to a list or dictionary
        if (lua_type(lua, index) == LUA_TNIL) return true;
        return Read(lua, index, *kind.element, slot, kept);
    }
    if (!kind.type) {
        slot.p = lua_type(lua, index) == LUA_TLIGHTUSERDATA ? lua_touserdata(lua, index) : nullptr;
        // nil is how a script passes a null address. A light userdata that holds null is refused.
        return slot.p || lua_type(lua, index) == LUA_TNIL;
    }
    Box* box;
    if (!ReadObject(lua, index, kind.type(), box)) return false;
    if (box) slot.p = box->Get();
    return true;
}

std::string Expected(const Kind& kind) {
    if (kind.code == Kind::Code::Bool) return "boolean";
    // Relies on the order of the codes, in which the numbers come before Text. Int64 is left out,
    // so it goes by its own name, "long".
    if (kind.code < Kind::Code::Text && kind.code != Kind::Code::Int64) return "number";
    // Pointers and shared holders are described by the list they lead to, since that is what a
    // script has to pass.
    const Kind& list = kind.code != Kind::Code::List && kind.element ? *kind.element : kind;
    if (list.code == Kind::Code::List && list.element->code == Kind::Code::UInt8) return "string or byte[]";
    return NameOf(kind);
}

}  // namespace

std::string NameOf(const Kind& kind) {
    // Indexed by the code itself, so the names must stay in the order of the codes from None to
    // Text.
    static constexpr const char* kPlain[] = {"nil",  "bool", "sbyte", "byte",  "short",  "ushort", "int",
                                             "uint", "long", "ulong", "float", "double", "string"};
    if (kind.code <= Kind::Code::Text) return kPlain[static_cast<int>(kind.code)];
    // Comes before the Vector case, which goes by size alone and would call four floats "Vector4".
    if (&kind == &engine::kColorKind) return "Color";
    if (kind.code == Kind::Code::Vector) return "Vector" + std::to_string(kind.size / 4);
    if (kind.code == Kind::Code::Any) return "object";
    if (kind.code == Kind::Code::Script) return static_cast<const ScriptKind&>(kind).expected;
    // Built from the inside out: a list of lists of Int32 is "int[][]".
    if (kind.code == Kind::Code::List) return NameOf(*kind.element) + "[]";
    if (kind.code == Kind::Code::Dictionary) return "dictionary of " + NameOf(*kind.element);
    if (kind.element) return NameOf(*kind.element);
    return kind.type ? kind.type().name : "IntPtr";
}

namespace {
std::string NameOfArgument(lua_State* lua, int index) {
    const Box* box = ToBox(lua, index);
    if (!box) return lua_typename(lua, lua_type(lua, index));
    // A box without a type must have a kind, which is followed here without a check.
    return box->type ? box->type->name : NameOf(*box->kind);
}
}  // namespace

std::string Mismatch(lua_State* lua, int index, const Kind& kind) {
    // For a plain kind the message names Lua's type, as in "number expected, got userdata". For
    // other kinds it gives the class of a boxed object.
    const bool isPlain = kind.code < Kind::Code::Text;
    return Expected(kind) + " expected, got " +
           (isPlain ? lua_typename(lua, lua_type(lua, index)) : NameOfArgument(lua, index));
}

std::string MismatchClass(lua_State* lua, int index, const engine::Type& type) {
    return std::string(type.name) + " expected, got " + NameOfArgument(lua, index);
}

// False means that the value doesn't fit. The slot may have been written even so, and must not be
// used then.
bool Read(lua_State* lua, int index, const Kind& kind, Slot& slot, Kept& kept) {
    switch (kind.code) {
        case Kind::Code::Bool:
            slot.b = lua_toboolean(lua, index);
            // Strict on purpose of the type: nil and numbers are refused, although lua_toboolean
            // has an answer for them.
            return lua_type(lua, index) == LUA_TBOOLEAN;
        case Kind::Code::Int8:
        case Kind::Code::UInt8:
        case Kind::Code::Int16:
        case Kind::Code::UInt16:
        case Kind::Code::Int32:
        case Kind::Code::UInt32:
        case Kind::Code::Float:
        case Kind::Code::Double:
            return ReadNumber(lua, index, kind.code, slot);
        case Kind::Code::Int64:
        case Kind::Code::UInt64:
            // ToLong is tried first because a Lua number is a double, exact for whole numbers only
            // up to 2^53. An unsigned result is kept as the same bits in the signed field, so the
            // largest UInt64 is stored as -1.
            if (const std::int64_t* number = ToLong(lua, index))
                slot.l = *number;
            else if (!lua_isnumber(lua, index))
                return false;
            else if (kind.code == Kind::Code::Int64)
                slot.l = engine::Saturate<std::int64_t>(lua_tonumber(lua, index));
            else
                slot.l = static_cast<std::int64_t>(engine::Saturate<std::uint64_t>(lua_tonumber(lua, index)));
            return true;
        case Kind::Code::Text:
            return ReadText(lua, index, slot, kept);
        case Kind::Code::Vector:
            ReadVector(lua, index, kind, slot);
            return true;
        case Kind::Code::Any:
            slot.p = &kept.Make<Value>(ReadAny(lua, index));
            return true;
        case Kind::Code::Pointer:
            return ReadPointer(lua, index, kind, slot, kept);
        case Kind::Code::Script: {
            const auto& own = static_cast<const ScriptKind&>(kind);
            // A kind without a read function accepts nothing.
            return own.read && own.read(own, lua, index, slot, kept);
        }
        case Kind::Code::Object: {
            Box* box;
            if (!ReadObject(lua, index, kind.type(), box)) return false;
            // nil and a vanished object both give an empty handle. The handle's bytes are copied
            // because the slot is raw storage.
            const engine::AnyHandle object = box ? box->object : engine::AnyHandle();
            std::memcpy(slot.bytes, static_cast<const void*>(&object), sizeof object);
            return true;
        }
        case Kind::Code::Record: {
            Box* box;
            // The holder is made before the check, so nil leaves a valid but empty one behind the
            // slot.
            slot.p = kind.make(kept);
            if (!ReadObject(lua, index, kind.type(), box)) return false;
            if (box) kind.hold(slot.p, box->Share());
            return true;
        }
        case Kind::Code::List:
        case Kind::Code::Dictionary:
            // A box of this very kind, compared by address, lends the container itself, so changes
            // made in C++ reach the script's object. A table is read into a new container in
            // `kept`, and changes to that don't come back.
            if (Box* box = ToBox(lua, index); box && box->kind == &kind) {
                slot.p = box->Get();
                if (!slot.p) slot.p = kind.make(kept);
                return true;
            }
            slot.p = kind.make(kept);
            // nil gives an empty container here, and never a null pointer.
            return lua_type(lua, index) == LUA_TNIL || ReadItems(lua, index, kind, slot.p);
        case Kind::Code::Shared: {
            slot.p = kind.make(kept);
            if (lua_type(lua, index) == LUA_TNIL) return true;
            Shared shared;
            if (Box* box = ToBox(lua, index); box && box->kind == kind.element) {
                shared = box->Share();
                // A box can hold a container that has no shared owner yet; `share` then fills in
                // `shared` from its address.
                if (!shared.pointer && box->Get()) kind.element->share(box->address, shared);
                kind.hold(slot.p, shared);
                return true;
            }
            // `list` ends with this case, so the container made in it can't be handed out; the
            // holder gets `shared` instead.
            Kept list;
            void* made = kind.element->make(list);
            if (!ReadItems(lua, index, *kind.element, made)) return false;
            kind.element->share(made, shared);
            kind.hold(slot.p, shared);
            return true;
        }
        case Kind::Code::None:
        case Kind::Code::Other:
            break;
    }
    return false;
}

// Checks the exact type, without Lua's conversions between strings and numbers.
bool IsKey(lua_State* lua, int index, const Kind& kind) {
    return lua_type(lua, index) == (kind.code == Kind::Code::Text ? LUA_TSTRING : LUA_TNUMBER);
}

// Lists with `setBit` are written by place and `element` is ignored; for others the address counts
// and `place` is ignored.
void SetElement(const Kind& list, void* items, std::int32_t place, void* element, const Slot& value) {
    if (list.items->setBit)
        list.items->setBit(items, place, value.b);
    else
        ToMemory(*list.element, element, value);
}

// The text kinds are told apart by address, because each has a different C++ type in memory. Kinds
// with `assign` aren't copied: the slot points at the original, which must outlive it. For the
// rest only `kind.size` bytes of the slot are written.
void FromMemory(const Kind& kind, const void* from, Slot& to) {
    if (&kind == &engine::kTextKind)
        engine::detail::StoreText(to, *static_cast<const std::string*>(from));
    else if (&kind == &engine::kOptionalTextKind)
        engine::detail::StoreText(to, *static_cast<const std::optional<std::string>*>(from));
    else if (&kind == &engine::kTextViewKind)
        engine::detail::StoreText(to, *static_cast<const std::string_view*>(from));
    else if (&kind == &engine::kLiteralKind)
        engine::detail::StoreText(to, *static_cast<const char* const*>(from));
    else if (kind.assign)
        to.p = const_cast<void*>(from);
    else
        std::memcpy(to.bytes, from, kind.size);
}

void ToMemory(const Kind& kind, void* to, const Slot& from) {
    if (kind.code == Kind::Code::Text) {
        // Missing text becomes an empty std::string, or an optional without a value. Text kinds
        // other than kTextKind are written as optionals, so views and literals must not be a
        // target here.
        const std::string_view text(from.text.data ? from.text.data : "", from.text.length);
        if (&kind == &engine::kTextKind)
            *static_cast<std::string*>(to) = text;
        else if (from.text.data)
            *static_cast<std::optional<std::string>*>(to) = text;
        else
            static_cast<std::optional<std::string>*>(to)->reset();
    } else if (kind.assign) {
        kind.assign(to, from.p);
    } else {
        // Only the first `kind.size` bytes are taken, so a one-byte kind gets one byte of the
        // slot, the lowest on a little-endian machine.
        std::memcpy(to, from.bytes, kind.size);
    }
}

}  // namespace script
