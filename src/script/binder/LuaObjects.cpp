/*
 * Turns C++ values into Lua values and lets scripts work with those that stay in C++. Push sends
 * plain kinds across as numbers, texts or tables and wraps others in a Box, which PushBox makes,
 * its caller fills and Remember enters in the registry's `boxes` table. Where an address may have
 * been pushed before, PushKnown looks there first, so that scripts keep one userdata for it.
 * Lists, dictionaries and 64-bit values answer scripts through metamethods, so AddValueMetatables
 * has to run before any of them is pushed.
 */
#include <charconv>

#include "core/objects/Singleton.h"
#include "engine/log/Error.h"
#include "engine/objects/Object.h"
#include "engine/strings/Convert.h"
#include "script/binder/Binder.h"
#include "script/binder/LuaCore.h"

namespace script {

using engine::Kept;
using engine::Kind;
using engine::Shared;
using engine::Slot;
using engine::Type;
using engine::Value;

namespace {

// Holds nothing that needs ending, so its metatable has no __gc.
struct Long {
    const void* mark;
    std::int64_t value;
};

// Their addresses tell our userdata from those of libraries.
const char kBoxMark = 1, kLongMark = 2;

template <class T>
T* Marked(lua_State* lua, int index, const void* mark) {
    // The size is compared before the mark is read, as a foreign userdata may be too small to have
    // one. A light userdata has length 0 and drops out there too.
    T* found = static_cast<T*>(lua_touserdata(lua, index));
    return found && lua_objlen(lua, index) == sizeof(T) && found->mark == mark ? found : nullptr;
}

/// Pushes the userdata that scripts have for the address already, or nothing. It may have outlived what was there.
template <class F>
bool PushKnown(lua_State* lua, const void* address, F isIt) {
    lua_rawgeti(lua, LUA_REGISTRYINDEX, CoreOf(lua).boxes);
    lua_pushlightuserdata(lua, const_cast<void*>(address));
    lua_rawget(lua, -2);
    const Box* box = static_cast<const Box*>(lua_touserdata(lua, -1));
    // The cast needs no check of the mark, because only Remember writes under light userdata keys.
    // Get is null once the thing has gone, so a new object at an old address isn't given the old
    // userdata.
    const bool found = box && box->Get() == address && isIt(*box);
    // The box takes the table's place, so one value is left; otherwise both go and the stack is as
    // before.
    if (found)
        lua_replace(lua, -2);
    else
        lua_pop(lua, 2);
    return found;
}

// The box comes back without an address or owner: the caller fills them in and then calls
// Remember.
Box& PushBox(lua_State* lua, const Type* type, const Kind* kind) {
    const int metatable = type ? ClassFor(lua, *type).objects : CoreOf(lua).lists;
    Box* box = new (lua_newuserdata(lua, sizeof(Box))) Box{&kBoxMark, type, kind, nullptr, nullptr, {}, {}, {}};
    // The metatable goes on after the constructor has run, so __gc never meets raw memory.
    lua_rawgeti(lua, LUA_REGISTRYINDEX, metatable);
    lua_setmetatable(lua, -2);
    return *box;
}

/// Lets PushKnown find the box on top of the stack.
void Remember(lua_State* lua, const Box& box) {
    lua_rawgeti(lua, LUA_REGISTRYINDEX, CoreOf(lua).boxes);
    lua_pushlightuserdata(lua, box.address);
    lua_pushvalue(lua, -3);
    // Replaces the entry of a dead box that had the same address.
    lua_rawset(lua, -3);
    lua_pop(lua, 1);
}

void PushObject(lua_State* lua, engine::Object* object) {
    if (!object) return lua_pushnil(lua);
    // A list inside an object has its handle set too, but no type, so it isn't taken for the
    // object itself.
    if (PushKnown(lua, object, [](const Box& box) { return box.type && box.object.WasSet(); })) return;
    Box& box = PushBox(lua, &object->GetType(), nullptr);
    box.object = object;
    box.address = object;
    Remember(lua, box);
}

/// Services, and classes that were bound so.
bool IsHeldWeakly(const Type& type) {
    if (type.Is(engine::TypeOf<core::Singleton>())) return true;
    // The flag counts for derived classes as well, so the whole chain of bases is searched.
    for (const Type* own = &type; own; own = own->base)
        if (own->scriptFlags & kHeldWeakly) return true;
    return false;
}

/// `share` gives the pointer to what is at the address.
template <class F>
void PushShared(lua_State* lua, void* address, const Type* type, const Kind* kind, F share) {
    if (!address) return lua_pushnil(lua);
    // A record is pushed as the class it really has. This comes before PushKnown, which compares
    // that type with the box's.
    if (type && type->Is(engine::Record::StaticType())) type = &static_cast<engine::Record*>(address)->GetType();
    // A reference to a Lua value gives the value itself, not a box around it.
    if (type == &engine::TypeOf<LuaRef>()) return static_cast<LuaRef*>(address)->Push(lua);
    if (PushKnown(lua, address, [=](const Box& box) { return box.type == type && box.kind == kind; })) return;
    Box& box = PushBox(lua, type, kind);
    // The owner is written straight into the userdata, where __gc will end it. A Lua error in
    // PushBox comes before there is anything to end.
    share(box.owner);
    box.address = address;
    if (type && IsHeldWeakly(*type)) {
        // Only the weak pointer stays, so a script that keeps the box doesn't keep the service
        // alive; Get gives null after its end.
        box.service = box.owner.pointer;
        box.owner.pointer.reset();
    }
    Remember(lua, box);
}

/// Where a std::shared_ptr of any type points. It begins with the plain pointer.
void* AddressIn(const void* pointer) {
    static_assert(sizeof(std::shared_ptr<void>) == 2 * sizeof(void*));
    void* address;
    // Copies the bytes without taking a reference. An empty pointer gives null, which PushShared
    // turns into nil.
    std::memcpy(&address, pointer, sizeof address);
    return address;
}

engine::Object* ObjectIn(const Kind& kind, const Slot& pointer) {
    return kind.get(kind, pointer.bytes).AsObject().Peek();
}

void PushCopy(lua_State* lua, const Kind& kind, const void* value) {
    Box& box = PushBox(lua, nullptr, &kind);
    // No known box is looked for: the address is settled only when share has filled the owner.
    kind.share(value, box.owner);
    box.address = box.owner.pointer.get();
    Remember(lua, box);
}

void PushVector(lua_State* lua, const Value& value) {
    // Indexed by VectorForm, so the order must be that of its values.
    static constexpr const Kind* kForms[] = {&engine::kVector4Kind, &engine::kVector3Kind, &engine::kVector2Kind,
                                             &engine::kColorKind, &engine::kRectKind};
    const engine::Vector4 vector = value.AsVector();
    Slot slot;
    // The slot gets all four numbers, and the narrower kinds then push only the first of them.
    FromMemory(engine::kVector4Kind, &vector, slot);
    Push(lua, *kForms[static_cast<int>(value.VectorForm())], slot);
}

/// Beyond 2^53, a number can't hold every whole one.
bool FitsNumber(std::int64_t value) {
    constexpr std::int64_t most = std::int64_t{1} << 53;
    // The ends belong to it: 9007199254740992 is 2^53 and still exact, but the next one up would
    // be rounded back to it.
    return value >= -most && value <= most;
}

void PushAny(lua_State* lua, const Value& value) {
    if (value.IsNone()) return lua_pushnil(lua);
    if (value.IsBool()) return lua_pushboolean(lua, value.AsBool());
    if (value.IsNumber()) {
        // A fraction counts as 0 here, so it passes the test and goes on as a number: 2.5 stays
        // 2.5, while the whole number 2^53 + 1 becomes a 64-bit userdata.
        const std::int64_t whole = value.IsInteger() ? value.AsInteger() : 0;
        if (!FitsNumber(whole)) return PushLong(lua, whole);
        return lua_pushnumber(lua, value.AsNumber());
    }
    if (value.IsText()) return lua_pushlstring(lua, value.AsText().data(), value.AsText().size());
    if (value.IsObject()) return PushObject(lua, value.AsObject().Peek());
    if (value.IsList()) return PushCopy(lua, engine::KindOf<Value::List>(), &value.AsList());
    if (value.IsRecord()) {
        void* address = value.AsRecord().get();
        return PushShared(lua, address, &engine::Record::StaticType(), nullptr,
                          [&](Shared& owner) { owner.pointer = value.AsRecord(); });
    }
    PushVector(lua, value);
}

// ---- Lists, dictionaries and delegates ----

/// The list or dictionary at 1, or null.
const Box* ToList(lua_State* lua) {
    const Box* box = ToBox(lua, 1);
    // Delegates have a kind but no items, and a list that has gone has no address; both count as
    // no list.
    return box && box->kind && box->kind->items && box->Get() ? box : nullptr;
}

/// The element that the key at 2 means, or null.
void* FindElement(lua_State* lua, const Box& list) {
    const engine::Items& items = *list.kind->items;
    // Without a key kind it is a list, whose places are whole numbers from 0 up.
    const Kind& kind = items.key ? *items.key : engine::kInt32Kind;
    Slot key;
    Kept kept;
    return IsKey(lua, 2, kind) && Read(lua, 2, kind, key, kept) ? items.find(list.address, key) : nullptr;
}

int CountElements(lua_State* lua) {
    const Box* list = ToList(lua);
    // A list that has gone has length 0 rather than failing.
    lua_pushinteger(lua, list ? list->kind->items->count(list->address) : 0);
    return 1;
}

int GetElement(lua_State* lua) {
    return Guard(lua, [&] {
        const Box* list = ToList(lua);
        if (!list) return 0;
        if (void* element = FindElement(lua, *list)) {
            Slot slot;
            FromMemory(*list->kind->element, element, slot);
            Push(lua, *list->kind->element, slot);
            return 1;
        }
        // Asked only after the elements, so a dictionary's own entry "Count" wins over its size. A
        // key that is neither found nor one of the two names gives nothing, which a script sees as
        // nil.
        const char* name = lua_type(lua, 2) == LUA_TSTRING ? lua_tostring(lua, 2) : "";
        return std::strcmp(name, "Length") == 0 || std::strcmp(name, "Count") == 0 ? CountElements(lua) : 0;
    });
}

void WriteElement(lua_State* lua, const Box& list) {
    const Kind& kind = *list.kind->element;
    Slot slot;
    Kept kept;
    if (!Read(lua, 3, kind, slot, kept)) throw engine::ArgumentError(Mismatch(lua, 3, kind));
    void* element = FindElement(lua, list);
    // A list doesn't grow by writing: with 3 elements, place 3 is refused.
    if (!element) throw engine::ArgumentError("index error: " + NameOf(*list.kind) + " has no such place");
    SetElement(*list.kind, list.address, static_cast<std::int32_t>(lua_tointeger(lua, 2)), element, slot);
}

/// As in a table, nil takes the key out.
void WriteEntry(lua_State* lua, const Box& dictionary) {
    const engine::Items& items = *dictionary.kind->items;
    const Kind& kind = *dictionary.kind->element;
    Slot slot, key;
    Kept kept, keptKey;
    if (!IsKey(lua, 2, *items.key) || !Read(lua, 2, *items.key, key, keptKey))
        throw engine::ArgumentError("index error: " + Mismatch(lua, 2, *items.key));
    // Comes before the value is read, so nil takes the entry out even where the value's kind would
    // refuse it.
    if (lua_isnil(lua, 3)) return items.remove(dictionary.address, key);
    // Checked before items.add, so a value that doesn't fit leaves no new entry behind.
    if (!Read(lua, 3, kind, slot, kept)) throw engine::ArgumentError(Mismatch(lua, 3, kind));
    ToMemory(kind, items.add(dictionary.address, key), slot);
}

int SetItem(lua_State* lua) {
    // Guard logs what is thrown here, and the script goes on after the failed write.
    return Guard(lua, [&] {
        const Box* list = ToList(lua);
        if (!list) throw engine::ArgumentError("it has no places to write to");
        list->kind->items->key ? WriteEntry(lua, *list) : WriteElement(lua, *list);
        return 0;
    });
}

/// Pushes the place or key that follows the one at 3. False at the end.
bool PushNextKey(lua_State* lua, const Box& list) {
    const engine::Items& items = *list.kind->items;
    if (!items.key) {
        // With 2 elements, nil gives 0, then 0 gives 1, and 1 gives 2, which is the end. A
        // negative place turns into a huge one in the cast below and ends the loop too.
        const lua_Integer place = lua_isnil(lua, 3) ? 0 : lua_tointeger(lua, 3) + 1;
        lua_pushinteger(lua, place);
        return static_cast<std::size_t>(place) < items.count(list.address);
    }
    Slot key;
    Kept kept;
    const bool isFirst = lua_isnil(lua, 3);
    // A control value that can't be a key ends the loop quietly.
    if (!isFirst && !Read(lua, 3, *items.key, key, kept)) return false;
    const void* next = items.next(list.address, isFirst ? nullptr : &key);
    if (!next) return false;
    FromMemory(*items.key, next, key);
    Push(lua, *items.key, key);
    return true;
}

/// A list is its own iterator: `for place, value in list do`.
int NextItem(lua_State* lua) {
    return Guard(lua, [&] {
        const Box* list = ToList(lua);
        // Lua calls the list with itself at 1, the loop's unused state at 2 and the last place or
        // key at 3. Missing ones become nil, which starts from the beginning.
        lua_settop(lua, 3);
        if (!list || !PushNextKey(lua, *list)) return 0;
        // The new key goes to 2, because FindElement reads it there.
        lua_replace(lua, 2);
        Slot slot;
        FromMemory(*list->kind->element, FindElement(lua, *list), slot);
        lua_pushvalue(lua, 2);
        Push(lua, *list->kind->element, slot);
        return 2;
    });
}

int NameList(lua_State* lua) {
    const Box* box = ToBox(lua, 1);
    if (!box || !box->kind) return 0;
    // The text lies in the core and not in a local string, since lua_pushlstring may raise an
    // error that skips destructors.
    std::string& text = CoreOf(lua).text;
    text = NameOf(*box->kind);
    lua_pushlstring(lua, text.data(), text.size());
    return 1;
}

// ---- 64-bit values ----

std::int64_t Operand(lua_State* lua, int index) {
    Slot slot;
    Kept kept;
    // Thrown inside the operators' Guard, so a wrong operand is logged and the expression gives
    // nil.
    if (!Read(lua, index, engine::kInt64Kind, slot, kept))
        throw engine::ArgumentError(Mismatch(lua, index, engine::kInt64Kind));
    return slot.l;
}

std::int64_t Computed(char operation, std::int64_t a, std::int64_t b) {
    const auto x = static_cast<std::uint64_t>(a), y = static_cast<std::uint64_t>(b);  // these may run over
    // Unsigned sums wrap around where signed ones would be undefined: the greatest value plus 1
    // gives the smallest.
    if (operation == '+') return static_cast<std::int64_t>(x + y);
    if (operation == '-') return static_cast<std::int64_t>(x - y);
    if (operation == '*') return static_cast<std::int64_t>(x * y);
    // The smallest value divided by -1 would be 2^63, one more than fits; the remainder is
    // undefined for the same pair.
    if (b == 0 || (b == -1 && a == std::numeric_limits<std::int64_t>::min()))
        throw engine::ArgumentError("a 64-bit value can't be divided so");
    // Rounds towards zero as in C++: -7 / 2 is -3 and -7 % 2 is -1, where Lua's own numbers give
    // -3.5 and 1.
    return operation == '/' ? a / b : a % b;
}

int Calculate(lua_State* lua) {
    return Guard(lua, [&] {
        const char operation = *lua_tostring(lua, lua_upvalueindex(1));
        // The result stays a 64-bit userdata even when a number could hold it, so longer
        // calculations remain exact.
        PushLong(lua, Computed(operation, Operand(lua, 1), Operand(lua, 2)));
        return 1;
    });
}

int Negate(lua_State* lua) {
    return Guard(lua, [&] {
        // The smallest value has no positive counterpart and comes out unchanged.
        PushLong(lua, Computed('-', 0, Operand(lua, 1)));
        return 1;
    });
}

/// Whether the order of the two is among those that the upvalue names.
int Compare(lua_State* lua) {
    return Guard(lua, [&] {
        const std::int64_t a = Operand(lua, 1), b = Operand(lua, 2);
        // For "<=", 3 and 3 give '=', which is among its characters, so true; 4 and 3 give '>',
        // which isn't, so false.
        const char order = a < b ? '<' : a > b ? '>' : '=';
        lua_pushboolean(lua, std::strchr(lua_tostring(lua, lua_upvalueindex(1)), order) != nullptr);
        return 1;
    });
}

int WriteLong(lua_State* lua) {
    const std::int64_t* value = ToLong(lua, 1);
    if (!value) return 0;
    // The longest, -9223372036854775808, has 20 characters. No closing zero is written, so the
    // length goes along.
    char text[24];
    lua_pushlstring(lua, text, std::to_chars(text, text + sizeof text, *value).ptr - text);
    return 1;
}

void AddMetamethods(lua_State* lua, std::initializer_list<std::pair<const char*, lua_CFunction>> functions) {
    for (const auto& [name, function] : functions) {
        lua_pushcfunction(lua, function);
        lua_setfield(lua, -2, name);
    }
}

}  // namespace

int EndBox(lua_State* lua) {
    if (Box* box = ToBox(lua, 1)) {
        // Without its mark the userdata is no box to ToBox any more, so a second call does nothing
        // and later uses find no object.
        box->mark = nullptr;
        box->~Box();
    }
    return 0;
}

Box* ToBox(lua_State* lua, int index) {
    return Marked<Box>(lua, index, &kBoxMark);
}

// The pointer leads into the userdata, so it holds only while Lua keeps that alive.
const std::int64_t* ToLong(lua_State* lua, int index) {
    const Long* found = Marked<Long>(lua, index, &kLongMark);
    return found ? &found->value : nullptr;
}

void PushLong(lua_State* lua, std::int64_t value) {
    const LuaCore& core = CoreOf(lua);
    lua_rawgeti(lua, LUA_REGISTRYINDEX, core.boxes);
    // The key is the number itself or, where rounding would merge neighbours, its 8 raw bytes.
    // Neither can meet the light userdata keys of the boxes in the same table.
    if (FitsNumber(value))
        lua_pushnumber(lua, static_cast<lua_Number>(value));  // several times as fast as a text
    else
        lua_pushlstring(lua, reinterpret_cast<const char*>(&value), sizeof value);
    // lua_rawget uses up the key, and a copy is still needed to store a new userdata.
    lua_pushvalue(lua, -1);
    lua_rawget(lua, -3);
    if (lua_isnil(lua, -1)) {
        lua_pop(lua, 1);
        new (lua_newuserdata(lua, sizeof(Long))) Long{&kLongMark, value};
        lua_rawgeti(lua, LUA_REGISTRYINDEX, core.longs);
        lua_setmetatable(lua, -2);
        lua_pushvalue(lua, -2);
        lua_pushvalue(lua, -2);
        // From the top lie value, key, userdata, key and table, so the table is at -5.
        lua_rawset(lua, -5);
    }
    // The userdata takes the table's place and the key is dropped, which leaves one value.
    lua_replace(lua, -3);
    lua_pop(lua, 1);
}

void PushInside(lua_State* lua, const Kind& kind, void* address, const Box* holder) {
    // The kind is compared because a holder and its first field can share an address.
    if (PushKnown(lua, address, [&](const Box& box) { return box.kind == &kind; })) return;
    Box& box = PushBox(lua, nullptr, &kind);
    box.address = address;
    if (!holder) {
        // Points to the list but owns nothing: Get finds it for good, which suits a variable of a
        // class.
        box.owner.pointer = {std::shared_ptr<void>(), address};
    } else if (holder->object.WasSet()) {
        box.object = holder->object;
    } else {
        // Points to the list but shares the holder's count, so the list keeps its holder alive, or
        // is weak where the holder is weak. This local has ended before Remember, which may raise
        // a Lua error.
        const std::shared_ptr<void> inside(holder->Share().pointer, address);
        if (holder->owner.pointer)
            box.owner.pointer = inside;
        else
            box.service = inside;
    }
    Remember(lua, box);
}

void SetVector(lua_State* lua, int index, const Kind& kind, const float* values) {
    // The names lie ready in the registry, which saves making their texts for each vector.
    const int* letters = CoreOf(lua).LettersOf(kind);
    // Each number takes 4 bytes, so a kind of 12 bytes writes 3. `index` must count from the
    // stack's start, as the pushes would shift a negative one.
    for (int i = 0; i < kind.size / 4; ++i) {
        lua_rawgeti(lua, LUA_REGISTRYINDEX, letters[i]);
        lua_pushnumber(lua, values[i]);
        lua_rawset(lua, index);
    }
}

void Push(lua_State* lua, const Kind& kind, const Slot& slot) {
    switch (kind.code) {
        case Kind::Code::Bool:
            return lua_pushboolean(lua, slot.b);
        case Kind::Code::Int8:
            // The cast brings the sign back: the byte 255 is -1 here and 255 in the next case.
            return lua_pushinteger(lua, static_cast<std::int8_t>(slot.bytes[0]));
        case Kind::Code::UInt8:
            return lua_pushinteger(lua, slot.bytes[0]);
        case Kind::Code::Int16:
            return lua_pushinteger(lua, static_cast<std::int16_t>(slot.u));
        case Kind::Code::UInt16:
            return lua_pushinteger(lua, static_cast<std::uint16_t>(slot.u));
        case Kind::Code::Int32:
            return lua_pushinteger(lua, slot.i);
        case Kind::Code::UInt32:
            // Not as an integer, since lua_Integer can be as narrow as a pointer, and with 32 bits
            // 4294967295 would turn negative.
            return lua_pushnumber(lua, slot.u);
        case Kind::Code::Float:
            return lua_pushnumber(lua, slot.f);
        case Kind::Code::Double:
            return lua_pushnumber(lua, slot.d);
        case Kind::Code::Int64:
            return PushLong(lua, slot.l);
        case Kind::Code::UInt64:  // how C++ counts things
            // Above 2^53 this rounds, unlike Int64, but scripts get a plain number to count with.
            return lua_pushnumber(lua, static_cast<double>(static_cast<std::uint64_t>(slot.l)));
        case Kind::Code::Text:
            // Null data means no text and becomes nil; an empty text with data stays a text.
            return slot.text.data ? lua_pushlstring(lua, slot.text.data, slot.text.length) : lua_pushnil(lua);
        case Kind::Code::Vector:
            lua_createtable(lua, 0, kind.size / 4);
            return SetVector(lua, lua_gettop(lua), kind, slot.v);
        case Kind::Code::Object:
            return PushObject(lua, reinterpret_cast<const engine::AnyHandle*>(slot.bytes)->Peek());
        case Kind::Code::Any:
            return PushAny(lua, *static_cast<const Value*>(slot.p));
        case Kind::Code::Pointer:
            if (!slot.p) return lua_pushnil(lua);
            // A pointer to another kind is pushed as that kind, from the same slot. Without an
            // element or a type it crosses as a bare address.
            if (kind.element) return Push(lua, *kind.element, slot);
            if (!kind.type) return lua_pushlightuserdata(lua, slot.p);
            return PushObject(lua, ObjectIn(kind, slot));
        case Kind::Code::Record:
        case Kind::Code::Shared: {
            void* address = AddressIn(slot.p);
            // The short way for a pointer that was pushed as this kind before: it skips the look
            // at the type and at the owner.
            if (PushKnown(lua, address, [&](const Box& box) { return box.pushedAs == &kind; })) return;
            PushShared(lua, address, kind.type ? &kind.type() : nullptr, kind.element,
                       [&](Shared& owner) { kind.share(slot.p, owner); });
            // What was pushed may be nil or the value of a LuaRef, and then there may be no box to
            // mark.
            if (Box* box = ToBox(lua, -1)) box->pushedAs = &kind;
            return;
        }
        case Kind::Code::Script:
            if (const auto& own = static_cast<const ScriptKind&>(kind); own.push) return own.push(lua, slot);
            [[fallthrough]];
        case Kind::Code::List:
        case Kind::Code::Dictionary:
            return PushCopy(lua, kind, slot.p);
        case Kind::Code::None:
        case Kind::Code::Other:
            lua_pushnil(lua);
    }
}

void PushMade(lua_State* lua, const Type& type, void* object, void (*end)(void*)) {
    // Without an `end` it is an engine object, which the box holds only weakly. Otherwise the box
    // owns it, and `end` runs when the last owner goes.
    if (!end) return PushObject(lua, static_cast<engine::Object*>(object));
    Box& box = PushBox(lua, &type, nullptr);
    box.owner.pointer.reset(object, end);
    box.address = object;
    Remember(lua, box);
}

void AddValueMetatables(LuaCore& core, lua_State* lua) {
    lua_newtable(lua);
    AddMetamethods(lua, {{"__gc", EndBox},
                         {"__index", GetElement},
                         {"__newindex", SetItem},
                         {"__call", NextItem},
                         {"__len", CountElements},
                         {"__tostring", NameList}});
    core.lists = luaL_ref(lua, LUA_REGISTRYINDEX);

    lua_newtable(lua);
    AddMetamethods(lua, {{"__tostring", WriteLong}});
    struct Operator {
        const char* name;
        lua_CFunction function;
        const char* which;
    };
    for (const Operator& entry : {Operator{"__add", Calculate, "+"},
                                  {"__sub", Calculate, "-"},
                                  {"__mul", Calculate, "*"},
                                  {"__div", Calculate, "/"},
                                  {"__mod", Calculate, "%"},
                                  {"__unm", Negate, ""},
                                  {"__eq", Compare, "="},
                                  {"__lt", Compare, "<"},
                                  {"__le", Compare, "<="}}) {
        // The text becomes the function's first upvalue, so one function serves several operators.
        // Lua turns a > b into b < a, so no entry is needed for that.
        lua_pushstring(lua, entry.which);
        lua_pushcclosure(lua, entry.function, 1);
        lua_setfield(lua, -2, entry.name);
    }
    core.longs = luaL_ref(lua, LUA_REGISTRYINDEX);
}

}  // namespace script
