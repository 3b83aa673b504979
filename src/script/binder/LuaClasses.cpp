/*
 * Makes Lua tables and metatables from the type registry and runs what scripts do with them.
 * ClassFor builds a class on first use, its bases before it; from then on Lua enters through
 * CallMember, CallRaw or a short call for functions, and through GetMember and SetMember for
 * variables. Most of these work in a Frame, whose slots carry arguments and results between Lua
 * and C++ and whose kept places hold what the slots point at. C++ exceptions are caught before
 * control goes back to Lua, and a failed call gives no results.
 */
#include <cstring>

#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/strings/Convert.h"
#include "script/binder/Binder.h"
#include "script/binder/LuaCore.h"

namespace script {

using engine::Kept;
using engine::Kind;
using engine::Method;
using engine::Pass;
using engine::Slot;
using engine::Type;

namespace {

/// Runs what Lua has called, in a frame of its own. A failure gives no results.
template <class F>
int InFrame(lua_State* lua, bool logFailure, F body) {
    // Frames form a chain, one for each depth of nested calls. A frame is made when its depth is
    // first reached and used again afterwards, so a script that calls C++ that calls a script
    // doesn't overwrite the outer call's slots.
    Frame* outer = Frame::current;
    Frame* frame = outer->inner.get();
    int results = 0;
    try {
        if (!frame) frame = (outer->inner = std::make_unique<Frame>()).get();
        Frame::current = frame;
        // Counts the places in `kept` that must be dropped at the end. Bodies raise it before they
        // fill a place, so that a throw halfway through still drops what was made.
        frame->keeps = 0;
        results = body(*frame);
    } catch (const std::exception& error) {
        if (logFailure) LogFailure(lua, error);
        // Without a frame the allocation itself has failed, and Frame::current was not changed
        // yet, so there is nothing to undo.
        if (!frame) return 0;
    }
    // Comes after the body has pushed its results, because until then the slots may point into
    // these places.
    for (int i = 0; i < frame->keeps; ++i) frame->kept[i].Drop();
    Frame::current = outer;
    return results;
}

// ---- Functions ----

template <class T>
const T& Upvalue(lua_State* lua) {
    return *static_cast<const T*>(lua_touserdata(lua, lua_upvalueindex(1)));
}

bool TakesRest(const Method& method) {
    // kinds[0] is the result and the parameters start at 1, so kinds[count] is the last parameter.
    // Without the check of count, the result would be taken for one.
    return method.count && method.kinds[method.count] == &engine::KindOf<Rest>();
}

bool TakesCount(const Method& method, int given) {
    // The object counts as an argument too. A method with two parameters, one of them with a
    // default, has most = 3 and takes 2 or 3 arguments.
    const int most = method.count + !method.isStatic;
    return (given <= most && given >= most - method.defaults) || (method.owner->scriptFlags & kAnyCount) ||
           TakesRest(method);
}

[[noreturn, gnu::cold]] void ThrowCount(const Method& method, int given) {
    const std::string name = method.owner->name;
    if (std::strcmp(method.name, "new") == 0)
        throw engine::ArgumentError("invalid arguments to ctor method: " + name + ".New");
    // Where several counts may be right, the message doesn't blame the count. The number is given
    // only for a single form without defaults.
    if (method.next || method.defaults)
        throw engine::ArgumentError("invalid arguments to method: " + name + "." + method.name);
    throw engine::ArgumentError("no overload for method takes '" + std::to_string(given) + "' arguments");
}

[[noreturn, gnu::cold]] void ThrowArgument(lua_State* lua, const Method& method, int index) {
    // Lua's index counts the object. For a method of objects, index 1 gives parameter 0, which
    // means that the object itself is of the wrong class; for a static function, index 1 is
    // parameter 1.
    const int parameter = index - !method.isStatic;
    const std::string mismatch =
        parameter ? Mismatch(lua, index, *method.kinds[parameter]) : MismatchClass(lua, index, *method.owner);
    throw engine::ArgumentError("bad argument #" + std::to_string(index) + " to '" + method.name + "' (" + mismatch +
                                ")");
}

bool ReadArgument(lua_State* lua, int index, const Type& type, const Kind& kind, Slot& slot, Kept& kept) {
    // ReadNew comes through here as well, so kNilIsFalse holds for variables that are set, not
    // only for parameters.
    return Read(lua, index, kind, slot, kept) ||
           (kind.code == Kind::Code::Bool && lua_isnil(lua, index) && (type.scriptFlags & kNilIsFalse));
}

/// A text that the function may change.
void KeepText(const Kind& kind, Slot& slot, Kept& kept) {
    std::optional<std::string> text;  // what the slot points at may be kept where its successor goes
    // The text takes a detour: it is copied to the local string, the slot is pointed at that copy,
    // and only then does `make` build the new object in `kept`. The optional lets a missing text
    // stay missing.
    ToMemory(engine::kOptionalTextKind, &text, slot);
    FromMemory(engine::kOptionalTextKind, &text, slot);
    void* made = kind.make(kept);
    ToMemory(kind, made, slot);
    slot.p = made;
}

/// Fills the slot of parameter `i`.
bool ReadParameter(lua_State* lua, int index, const Method& form, int i, Frame& frame) {
    const Kind& kind = *form.kinds[i];
    const Pass pass = form.passes ? form.passes[i] : Pass::In;
    const int needed = form.count - form.defaults;
    Slot& slot = frame.slot[i];
    Kept& kept = frame.kept[i];
    // Set before anything is made, so that InFrame drops this place even if reading fails. The + 1
    // takes in place 0, which belongs to the result.
    frame.keeps = i + 1;
    // Defaults count from the first parameter that has one: with three parameters and one default,
    // needed is 2 and a missing third takes defaultValues[0]. A nil that the script passes
    // explicitly is an argument and doesn't bring in the default.
    if (index > lua_gettop(lua) && i > needed) {
        slot = form.defaultValues[i - 1 - needed];
        // These kinds are used through a pointer, so each call gets a new object of its own in
        // place of the recorded default.
        if (kind.assign && kind.code != Kind::Code::Text) slot.p = kind.make(kept);
    } else if (pass == Pass::Out) {
        // Whatever the script passed at this place is not read, though the place is used up. The
        // function gets something new to fill.
        slot = {};
        if (kind.assign) slot.p = kind.make(kept);
    } else if (!ReadArgument(lua, index, *form.owner, kind, slot, kept)) {
        return false;
    } else if (pass == Pass::Ref && kind.code == Kind::Code::Text) {
        KeepText(kind, slot, kept);
    }
    return true;
}

/// The place of the first argument that doesn't fit, or 0.
int ReadArguments(lua_State* lua, const Method& form, Frame& frame, void*& self) {
    int index = 0;
    if (!form.isStatic) {
        const Box* box = ToBox(lua, ++index);
        // Nil, and an object that is already gone, pass with a null self. CallMember then reports
        // a null reference rather than a bad argument.
        if (box ? !box->type || !box->type->Is(*form.owner) : !lua_isnil(lua, index)) return index;
        self = box ? box->Get() : nullptr;
    }
    for (int i = 1; i <= form.count; ++i)
        if (!ReadParameter(lua, ++index, form, i, frame)) return index;
    // Free to mean success, because Lua's places start at 1.
    return 0;
}

/// Pushes what came back in the parameters.
int PushChanged(lua_State* lua, const Method& form, Frame& frame) {
    int results = 0;
    for (int i = 1; i <= form.count; ++i) {
        const Kind& kind = *form.kinds[i];
        const Pass pass = form.passes[i];
        Slot& slot = frame.slot[i];
        const int index = i + !form.isStatic;
        if (pass == Pass::Ref && kind.code == Kind::Code::Vector) {
            // A vector goes back into the very table that the script passed and adds no result. If
            // the argument was no table, there is nothing to write to.
            if (lua_istable(lua, index)) SetVector(lua, index, kind, slot.v);
        } else if (pass == Pass::Out || (pass == Pass::Ref && (!kind.assign || kind.code == Kind::Code::Text))) {
            // Kinds with `assign` were changed in the object behind slot.p and must be read back
            // into the slot. Plain numbers and flags were changed in the slot itself.
            if (kind.assign) FromMemory(kind, slot.p, slot);
            Push(lua, kind, slot);
            ++results;
        }
    }
    return results;
}

int PushResults(lua_State* lua, const Method& form, Frame& frame) {
    const Kind& result = *form.kinds[0];
    // Kinds are compared by address. A constructor's result becomes an object of the class that
    // owns the form, together with the function that ends it, which is null for engine objects.
    if (&result == &engine::KindOf<detail::Made>()) {
        const auto& made = *reinterpret_cast<const detail::Made*>(frame.slot[0].bytes);
        PushMade(lua, *form.owner, made.object, made.end);
    } else if (result.code != Kind::Code::None) {
        // A function without parameters leaves keeps at 0, yet its result may need place 0. This
        // makes InFrame drop that too.
        if (!frame.keeps) frame.keeps = 1;
        Push(lua, result, frame.slot[0]);
    }
    // The result itself comes first, then the changed parameters in their order. A function that
    // returns a bool and takes two `float&` gives three values.
    return (result.code != Kind::Code::None) + (form.passes ? PushChanged(lua, form, frame) : 0);
}

}  // namespace

int detail::CallMember(lua_State* lua) {
    return InFrame(lua, true, [lua](Frame& frame) {
        const Method& first = Upvalue<Method>(lua);
        const int given = lua_gettop(lua);
        const Method *form = &first, *refused = nullptr;
        int wrong = 0;
        void* self = nullptr;
        // Forms are tried in the order of the chain, and the first one whose count and parameters
        // fit is called. A form that is refused by its count leaves no trace, while one refused by
        // an argument is remembered for the message.
        for (; form; form = form->next) {
            if (!TakesCount(*form, given)) continue;
            wrong = ReadArguments(lua, *form, frame, self);
            if (!wrong) break;
            refused = form;
        }
        // If several forms took the count, the message speaks of the last of them, to which
        // `wrong` belongs.
        if (!form) refused ? ThrowArgument(lua, *refused, wrong) : ThrowCount(first, given);
        // Checked after the arguments, so a bad argument is reported before a null object.
        if (!form->isStatic && !self) throw engine::NullReferenceError(form->owner->name);
        form->call(*form, self, frame);
        return PushResults(lua, *form, frame);
    });
}

void* detail::FindSelf(lua_State* lua, const Method& method) {
    const Box* box = ToBox(lua, 1);
    // Null stands for three cases alike: no object at 1, one of another class, and one that is
    // gone.
    return box && box->type && box->type->Is(*method.owner) ? box->Get() : nullptr;
}

bool detail::PushResult(lua_State* lua, const Kind& kind, void (*call)(void* data, engine::CallFrame&), void* data) {
    const int results = InFrame(lua, true, [&](Frame& frame) {
        frame.keeps = 1;
        call(data, frame);
        Push(lua, kind, frame.slot[0]);
        return 1;
    });
    // The body gives 1 and a throw gives 0, so this tells whether a value lies on the stack.
    return results != 0;
}

namespace {

/// A function that is written for Lua itself.
int CallRaw(lua_State* lua) {
    lua_CFunction function;
    std::memcpy(&function, Upvalue<Method>(lua).target, sizeof function);
    // Takes no Frame, because the function reads its arguments from Lua and pushes its results by
    // itself.
    return Guard(lua, [&] { return function(lua); });
}

/// How Lua calls functions, by the caller of their signature.
std::unordered_map<decltype(Method::call), lua_CFunction>& Calls() {
    // RefuseRaw is entered from the start, so that raw functions are found like short calls. The
    // map is never destroyed.
    static auto& calls = *new std::unordered_map<decltype(Method::call), lua_CFunction>{{detail::RefuseRaw, CallRaw}};
    return calls;
}

}  // namespace

void detail::AddShortCall(const Method& signature, lua_CFunction function) {
    // Functions of the same signature share one caller, so later calls for it change nothing.
    // AddFunction looks here while it makes a class; a signature that isn't entered by then goes
    // through CallMember.
    Calls().emplace(signature.call, function);
}

namespace {

// ---- Variables ----

/// The object at 1, for a member of that class; null for any other.
void* FindSelf(lua_State* lua, const Type& type) {
    const Box* box = ToBox(lua, 1);
    return box && box->type && box->type->Is(type) ? box->Get() : nullptr;
}
void* Self(lua_State* lua, const Type& type) {
    void* self = FindSelf(lua, type);
    if (!self) throw engine::NullReferenceError(type.name);
    return self;
}

/// Pushes what a variable holds. `holder` is the object that it lies in.
void PushVariable(lua_State* lua, const Kind& kind, void* address, const Box* holder, bool writable, Frame& frame) {
    // A writable collection is pushed as the live one, so that changes by scripts reach the
    // variable. A read-only one goes through the slot like other values.
    if (kind.items && writable) return PushInside(lua, kind, address, holder);
    FromMemory(kind, address, frame.slot[0]);
    Push(lua, kind, frame.slot[0]);
}

int ReadField(lua_State* lua, const Type& type, const engine::Field& field) {
    // Rests on the order of Kind::Code: what comes before Text must be plain bytes that need no
    // kept place, as no Frame is entered here.
    if (field.kind->code < Kind::Code::Text) {  // a number or flag, which can't fail
        const void* self = FindSelf(lua, type);
        // A missing object reads as nil without a log entry. The slower way below does the same:
        // Self throws, and InFrame swallows it because its logFailure is false.
        if (!self) return 0;
        Slot slot;
        std::memcpy(slot.bytes, static_cast<const char*>(self) + field.offset, field.kind->size);
        Push(lua, *field.kind, slot);
        return 1;
    }
    return InFrame(lua, false, [&](Frame& frame) {
        void* address = static_cast<char*>(Self(lua, type)) + field.offset;
        PushVariable(lua, *field.kind, address, ToBox(lua, 1), true, frame);
        return 1;
    });
}

int ReadProperty(lua_State* lua, const Type& type, const engine::Property& property) {
    // Failures are logged for variables of the class, but not for those that need an object.
    return InFrame(lua, !property.get || property.get->isStatic, [&](Frame& frame) {
        frame.keeps = 1;
        if (!property.get) {
            PushVariable(lua, *property.kind, property.address, nullptr, property.writable, frame);
        } else {
            property.get->call(*property.get, property.get->isStatic ? nullptr : Self(lua, type), frame);
            Push(lua, *property.kind, frame.slot[0]);
        }
        return 1;
    });
}

/// The new value at 3.
Slot& ReadNew(lua_State* lua, const Type& type, const char* name, const Kind& kind, Frame& frame) {
    // Place 0 is the result's and place 1 the new value's. A setter finds its first parameter in
    // slot 1, just as in a call by CallMember.
    frame.keeps = 2;
    if (!ReadArgument(lua, 3, type, kind, frame.slot[1], frame.kept[1]))
        throw engine::ArgumentError(std::string(type.name) + "." + name + ": " + Mismatch(lua, 3, kind));
    return frame.slot[1];
}

int WriteField(lua_State* lua, const Type& type, const engine::Field& field) {
    return InFrame(lua, false, [&](Frame& frame) {
        // A value that doesn't fit ends the write here, before the object is touched, and nothing
        // is logged.
        const Slot& value = ReadNew(lua, type, field.name, *field.kind, frame);
        ToMemory(*field.kind, static_cast<char*>(Self(lua, type)) + field.offset, value);
        return 0;
    });
}

int WriteProperty(lua_State* lua, const Type& type, const engine::Property& property) {
    // True without a setter as well, so writing a read-only property is logged even when it is
    // tried on an object.
    const bool ofClass = !property.set || property.set->isStatic;
    return InFrame(lua, ofClass, [&](Frame& frame) {
        if (!property.writable)
            throw engine::ArgumentError(std::string(type.name) + "." + property.name + " is read-only");
        const Slot& value = ReadNew(lua, type, property.name, *property.kind, frame);
        if (property.set)
            property.set->call(*property.set, ofClass ? nullptr : Self(lua, type), frame);
        else
            ToMemory(*property.kind, property.address, value);
        return 0;
    });
}

/// Pushes what a class's functions or variables have for the key at 2. Those of the class that was asked lie in the
/// running function itself.
enum class Members { Functions = 2, Variables = 3 };
void PushFrom(lua_State* lua, Members members, const LuaClass& found, const LuaClass& asked) {
    const bool isOwn = &found == &asked;
    // The asked class's tables are upvalues 2 and 3 of the running function, the numbers that
    // Members holds, which saves the way through the registry. Those of a base must be fetched.
    if (!isOwn) lua_rawgeti(lua, LUA_REGISTRYINDEX, members == Members::Functions ? found.functions : found.variables);
    lua_pushvalue(lua, 2);
    // The raw access matters: a class's function table has GetMember as its own __index, so a
    // normal one would come back here.
    lua_rawget(lua, isOwn ? lua_upvalueindex(static_cast<int>(members)) : -2);
}

/// The place of the variable that the key at 2 names, or 0.
int FindVariable(lua_State* lua, const LuaClass& found, const LuaClass& asked) {
    PushFrom(lua, Members::Variables, found, asked);
    // Nil converts to 0, which no variable has as its place. What was pushed stays on the stack,
    // and Lua discards it when the running function returns.
    return static_cast<int>(lua_tointeger(lua, -1));
}

/// What a class or object doesn't have itself: variables, and what comes from its bases.
int GetMember(lua_State* lua) {
    const LuaClass* own = &Upvalue<LuaClass>(lua);
    // The search goes from the class to its bases, and in each one variables come before
    // functions. A function of a derived class therefore hides a variable of that name in a base.
    for (const LuaClass* found = own; found; found = found->base) {
        const int place = FindVariable(lua, *found, *own);
        if (place > 0) return ReadField(lua, *found->type, found->type->fields[place - 1]);
        if (place < 0) return ReadProperty(lua, *found->type, found->type->properties[-place - 1]);
        if (found == own && !lua_isuserdata(lua, 1)) continue;  // a class's table was asked itself
        PushFrom(lua, Members::Functions, *found, *own);
        if (!lua_isnil(lua, -1)) return 1;
    }
    // Reading an unknown name quietly gives nil, whereas SetMember throws for one.
    return 0;
}

int SetMember(lua_State* lua) {
    const LuaClass* own = &Upvalue<LuaClass>(lua);
    // Only variables are searched, so a function can't be replaced through an object. On a class's
    // table Lua calls this just for keys that the table lacks.
    for (const LuaClass* found = own; found; found = found->base) {
        const int place = FindVariable(lua, *found, *own);
        if (place > 0) return WriteField(lua, *found->type, found->type->fields[place - 1]);
        if (place < 0) return WriteProperty(lua, *found->type, found->type->properties[-place - 1]);
    }
    return Guard(lua, [&]() -> int {
        // Only a key that is a string is quoted. Any other is named by its type, so `object[5] =
        // 1` complains about "number".
        const char* name = lua_type(lua, 2) == LUA_TSTRING ? lua_tostring(lua, 2) : lua_typename(lua, lua_type(lua, 2));
        throw engine::ArgumentError(std::string(own->type->name) + " has no variable " + name);
    });
}

// ---- Classes ----

int NameObject(lua_State* lua) {
    const Box* box = ToBox(lua, 1);
    if (box && box->type)
        lua_pushstring(lua, box->type->name);
    else
        lua_pushnil(lua);
    return 1;
}

/// Engine objects are equal when they are the same, and when both are gone.
int CompareObjects(lua_State* lua) {
    return Guard(lua, [&] {
        const Box *a = ToBox(lua, 1), *b = ToBox(lua, 2);
        if ((!a && !lua_isnil(lua, 1)) || (!b && !lua_isnil(lua, 2)))
            throw engine::ArgumentError("only engine objects can be compared");
        // Lua by itself compares userdata by identity, so two boxes of one object would differ.
        // Nil takes part as an empty handle.
        lua_pushboolean(lua, (a ? a->object : engine::AnyHandle()) == (b ? b->object : engine::AnyHandle()));
        return 1;
    });
}

/// Pushes the table at that path from the globals down, and makes what is missing.
void PushPath(lua_State* lua, const char* path) {
    lua_pushvalue(lua, LUA_GLOBALSINDEX);
    while (*path) {
        // Takes one name at a time: "luaBridge.UIBridge" first gives the 9 letters of "luaBridge",
        // then "UIBridge". An empty path leaves the globals themselves on the stack.
        const std::size_t length = std::strcspn(path, ".");
        lua_pushlstring(lua, path, length);
        // The lookup uses up its key, so a copy is spent and the first one stays for storing a new
        // table.
        lua_pushvalue(lua, -1);
        lua_rawget(lua, -3);
        if (lua_isnil(lua, -1)) {
            lua_pop(lua, 1);
            lua_newtable(lua);
            lua_pushvalue(lua, -2);
            lua_pushvalue(lua, -2);
            lua_rawset(lua, -5);
        }
        // A value that isn't a table already has this name, and it is not overwritten.
        if (!lua_istable(lua, -1)) throw engine::Error("create table " + std::string(path, length) + " fail");
        // The found table takes the place of its parent. After the pop, just one table is on the
        // stack again, ready for the next name.
        lua_replace(lua, -3);
        lua_pop(lua, 1);
        path += length + (path[length] == '.');
    }
}

/// Sets a function in the table on top of the stack.
void AddFunction(lua_State* lua, const Method& method, const char* name) {
    const auto call = Calls().find(method.call);
    // Lua keeps only the address, so the Method must stay where it is for as long as scripts can
    // call it.
    lua_pushlightuserdata(lua, const_cast<Method*>(&method));
    lua_pushcclosure(lua, call == Calls().end() ? detail::CallMember : call->second, 1);
    lua_setfield(lua, -2, name);
}

void AddVariables(lua_State* lua, const Type& type) {
    auto add = [&](const char* name, std::ptrdiff_t place) {
        lua_pushinteger(lua, place);
        lua_setfield(lua, -2, name);
    };
    // Fields get places 1, 2 and so on, properties -1, -2 and so on, and 0 is left for "not
    // found". GetMember and SetMember turn them back into indexes, so the order of both lists must
    // not change once the class is made.
    for (std::size_t i = 0; i < type.fields.size(); ++i) add(type.fields[i].name, static_cast<std::ptrdiff_t>(i) + 1);
    for (std::size_t i = 0; i < type.properties.size(); ++i)
        add(type.properties[i].name, -static_cast<std::ptrdiff_t>(i) - 1);
}

/// Whether an object's variables need the object, not only its class.
bool HasOwnVariables(const Type& type) {
    bool has = !type.fields.empty();
    // Variables of the class don't count, since objects reach them through the functions table and
    // its own metatable.
    for (const engine::Property& property : type.properties) has |= property.get && !property.get->isStatic;
    return has || (type.base && HasOwnVariables(*type.base));
}

void AddMetamethod(lua_State* lua, const char* name, lua_CFunction function, LuaClass& own) {
    // The order is fixed: Upvalue reads the class at 1, and Members names the functions at 2 and
    // the variables at 3. Both references must exist before this is called.
    lua_pushlightuserdata(lua, &own);
    lua_rawgeti(lua, LUA_REGISTRYINDEX, own.functions);
    lua_rawgeti(lua, LUA_REGISTRYINDEX, own.variables);
    lua_pushcclosure(lua, function, 3);
    lua_setfield(lua, -2, name);
}

/// Sets the text form in the metatable on top of the stack: the class's own, or else its name.
void AddTextForm(lua_State* lua, const Type& type) {
    const Method* own = type.FindMethod("ToString");
    // Only a ToString that needs nothing but the object will do, since Lua calls it with no
    // arguments of use to it.
    if (own && !own->isStatic && !own->count) return AddFunction(lua, *own, "__tostring");
    lua_pushcfunction(lua, NameObject);
    lua_setfield(lua, -2, "__tostring");
}

void MakeClass(lua_State* lua, LuaClass& made) {
    const Type& type = *made.type;
    // Only classes that a binding has declared appear among the globals. For others the table is
    // reachable through the registry and their objects.
    if (type.scriptFlags & detail::kBound)
        PushPath(lua, type.name);
    else
        lua_newtable(lua);
    // Each form overwrites the one set before it, so going backwards leaves the first. CallMember
    // reaches the rest through `next`.
    for (std::size_t i = type.methods.size(); i-- > 0;)  // of several forms, the first one stays
        AddFunction(lua, type.methods[i], type.methods[i].name);
    // luaL_ref takes the value off the stack, and the table is still needed below.
    lua_pushvalue(lua, -1);
    made.functions = luaL_ref(lua, LUA_REGISTRYINDEX);

    lua_newtable(lua);
    AddVariables(lua, type);
    made.variables = luaL_ref(lua, LUA_REGISTRYINDEX);

    lua_newtable(lua);  // the objects' metatable
    AddTextForm(lua, type);
    if (!(type.scriptFlags & detail::kLibrary)) {
        lua_getfield(lua, -1, "__tostring");
        lua_setfield(lua, -3, "__tostring");
    }
    if (HasOwnVariables(type)) {
        AddMetamethod(lua, "__index", GetMember, made);
    } else {
        // With no variables that need the object, Lua can look in the functions table directly,
        // without a call to C++ for each method.
        lua_pushvalue(lua, -2);
        lua_setfield(lua, -2, "__index");
    }
    AddMetamethod(lua, "__newindex", SetMember, made);
    AddMetamethod(lua, "__gc", EndBox, made);
    if (type.Is(engine::Object::StaticType())) AddMetamethod(lua, "__eq", CompareObjects, made);

    lua_newtable(lua);  // the class's own metatable
    // Lets scripts reach variables and inherited functions through the class's own table, which
    // holds just the functions declared for that class.
    AddMetamethod(lua, "__index", GetMember, made);
    AddMetamethod(lua, "__newindex", SetMember, made);
    lua_setmetatable(lua, -3);
    // Set last on purpose: ClassFor takes a class with `objects` for finished.
    made.objects = luaL_ref(lua, LUA_REGISTRYINDEX);
    lua_pop(lua, 1);
}

}  // namespace

LuaClass& ClassFor(lua_State* lua, const Type& type) {
    std::unique_ptr<LuaClass>& place = CoreOf(lua).classes[&type];
    if (!place) place.reset(new LuaClass{&type, nullptr});
    // Refers to the LuaClass itself, not to its place in the map, so it stays good while the call
    // for the base adds entries. Metamethods hold this address too.
    LuaClass& found = *place;
    if (found.objects) return found;
    // The base must be complete first, since GetMember and SetMember follow this pointer into its
    // tables. If making a class throws, `objects` stays unset and the next request tries again.
    if (type.base) found.base = &ClassFor(lua, *type.base);
    MakeClass(lua, found);
    return found;
}

void LogFailure(lua_State* lua, const std::exception& error) {
    // Such a message already carries the trace of the inner call, and a second one would only
    // repeat the outer part.
    if (std::strstr(error.what(), "stack traceback:")) return engine::Log::Exception(error);  // from a nested call
    const std::string message = error.what();
    std::string trace;
    try {
        LuaCore& core = CoreOf(lua);
        StackGuard guard(core, lua);
        // Level 2 leaves out this function and its direct caller, so the trace starts nearer to
        // the script.
        core.Run(
            lua, 1, [](LuaCore&, lua_State* inner, void*) { luaL_traceback(inner, inner, nullptr, 2); }, nullptr);
        // Copied before the guard's scope ends, as the text belongs to Lua's stack.
        trace = lua_tostring(lua, -1);
    } catch (const std::exception&) {
        // Failing to get a trace must not hide the first error, which is still logged below.
        trace = "no traceback";
    }
    engine::Log::Exception(engine::Error(message + "\n" + trace));
}

}  // namespace script
