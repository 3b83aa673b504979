/*
 * Keeps one registry of described classes and enumerations, and moves values between a Value and
 * raw memory by name. Describing a class adds its Type, base first, then its fields, properties
 * and methods, whose Kinds hold the functions that copy, set and get the bytes. A lookup starts at
 * the class and climbs to its bases, and SetField, GetField and Invoke run the Kind or method that
 * it finds. Two process-wide tables hold the types, by name and in order of adding, and no lock
 * guards them.
 */
#include "engine/objects/Type.h"

#include <cstdlib>
#include <optional>
#include <unordered_map>

#include <cxxabi.h>
#include <strings.h>

#include "engine/log/Error.h"
#include "engine/objects/Kinds.h"
#include "engine/objects/Object.h"
#include "engine/strings/Convert.h"

namespace engine {
namespace {

using TypesByName = std::unordered_map<std::string_view, Type*>;

// The table is on the heap and never deleted, so types can be added before main and still be found
// while other statics are destroyed. Its keys are views of the names given to Add, so those
// characters must outlive it.
TypesByName& AllTypes() {
    static TypesByName& types = *new TypesByName;
    return types;
}

std::vector<Type*>& InOrder() {
    static std::vector<Type*>& types = *new std::vector<Type*>;
    return types;
}

using OptionalText = std::optional<std::string>;

// The functions behind one C++ type. They assign instead of copying bytes, since strings own
// memory, so `to` must already hold a constructed T.
template <class T>
struct PlainKind {
    static void Copy(const Kind&, void* to, const void* from, const CloneMap&) {
        *static_cast<T*>(to) = *static_cast<const T*>(from);
    }
    // On a value of the wrong sort this returns false before it touches the target. A bool takes
    // numbers too: 0 gives false, 0.5 and 2 give true.
    static bool Set(const Kind&, void* to, const Value& value) {
        T& target = *static_cast<T*>(to);
        if constexpr (std::is_same_v<T, bool>) {
            if (!value.IsBool() && !value.IsNumber()) return false;
            target = value.IsBool() ? value.AsBool() : value.AsNumber() != 0;
        } else if constexpr (std::is_integral_v<T>) {
            if (!value.IsNumber()) return false;
            target = Saturate<T>(value.AsInteger());
        } else if constexpr (std::is_floating_point_v<T>) {
            if (!value.IsNumber()) return false;
            target = static_cast<T>(value.AsNumber());
        } else {
            // None fits text as well. For an optional text it ends as no text at all, which Get
            // gives back as an empty Value, so the difference from "" survives a round trip.
            if (!value.IsText() && !value.IsNone()) return false;
            target = value.AsText();
            if constexpr (std::is_same_v<T, OptionalText>)
                if (value.IsNone()) target.reset();
        }
        return true;
    }
    static Value Get(const Kind&, const void* from) {
        const T& source = *static_cast<const T*>(from);
        if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, std::string>)
            return source;
        else if constexpr (std::is_same_v<T, OptionalText>)
            return source ? Value(*source) : Value();
        else if constexpr (std::is_integral_v<T>)
            return Saturate<std::int64_t>(source);
        else
            return static_cast<double>(source);
    }
    static constexpr Kind Make(Kind::Code code) {
        return {code, sizeof(T), Copy, Set, Get, detail::MakeValue<T>, nullptr, nullptr, Assign()};
    }
    // Invoke reads a null here as "the value lies in the slot's own bytes". Numbers and bools do;
    // text types need a constructed object that the slot merely points to.
    static constexpr decltype(Kind::assign) Assign() {
        if constexpr (std::is_arithmetic_v<T>)
            return nullptr;
        else
            return detail::AssignValue<T>;
    }
};

// The value always travels as a Vector4, of which T takes the leading sizeof(T) bytes. T must
// therefore be trivially copyable, no larger than Vector4, and have its components in the same
// order. A vector value of any width fits.
template <class T>
struct VectorKind {
    static void Copy(const Kind&, void* to, const void* from, const CloneMap&) { std::memcpy(to, from, sizeof(T)); }
    static bool Set(const Kind&, void* to, const Value& value) {
        if (!value.IsVector()) return false;
        Vector4 vector = value.AsVector();
        std::memcpy(to, &vector, sizeof(T));
        return true;
    }
    static Value Get(const Kind&, const void* from) {
        T vector;
        std::memcpy(static_cast<void*>(&vector), from, sizeof(T));
        return vector;
    }
    static constexpr Kind kind{Kind::Code::Vector, sizeof(T), Copy, Set, Get};
};

// A Value that holds an object is re-pointed through the map, as a typed handle would be. Whatever
// else it holds goes over by plain assignment.
struct AnyKind {
    static void Copy(const Kind&, void* to, const void* from, const CloneMap& map) {
        const Value& source = *static_cast<const Value*>(from);
        *static_cast<Value*>(to) = source.IsObject() ? Value(map.Map(source.AsObject())) : source;
    }
    static bool Set(const Kind&, void* to, const Value& value) { return *static_cast<Value*>(to) = value, true; }
    static Value Get(const Kind&, const void* from) { return *static_cast<const Value*>(from); }
};

}  // namespace

// These are constants from compile time, so a description that runs in another file's static
// initialiser finds them ready. Kinds are compared by address, as AddProperty does, so one C++
// type must not get two of them.
constinit const Kind kNoneKind{Kind::Code::None, 0};
constinit const Kind kBoolKind = PlainKind<bool>::Make(Kind::Code::Bool);
constinit const Kind kInt8Kind = PlainKind<std::int8_t>::Make(Kind::Code::Int8);
constinit const Kind kUInt8Kind = PlainKind<std::uint8_t>::Make(Kind::Code::UInt8);
constinit const Kind kInt16Kind = PlainKind<std::int16_t>::Make(Kind::Code::Int16);
constinit const Kind kUInt16Kind = PlainKind<std::uint16_t>::Make(Kind::Code::UInt16);
constinit const Kind kInt32Kind = PlainKind<std::int32_t>::Make(Kind::Code::Int32);
constinit const Kind kUInt32Kind = PlainKind<std::uint32_t>::Make(Kind::Code::UInt32);
constinit const Kind kInt64Kind = PlainKind<std::int64_t>::Make(Kind::Code::Int64);
constinit const Kind kUInt64Kind = PlainKind<std::uint64_t>::Make(Kind::Code::UInt64);
constinit const Kind kFloatKind = PlainKind<float>::Make(Kind::Code::Float);
constinit const Kind kDoubleKind = PlainKind<double>::Make(Kind::Code::Double);
constinit const Kind kTextKind = PlainKind<std::string>::Make(Kind::Code::Text);
// This kind and the next have no functions, because Invoke passes Text through the slot's pointer
// and length without asking for any. A field of such a kind can't be written by name and reads as
// none.
constinit const Kind kTextViewKind{Kind::Code::Text, sizeof(std::string_view)};
constinit const Kind kLiteralKind{Kind::Code::Text, sizeof(const char*)};
constinit const Kind kOptionalTextKind = PlainKind<OptionalText>::Make(Kind::Code::Text);
constinit const Kind kVector2Kind = VectorKind<Vector2>::kind;
constinit const Kind kVector3Kind = VectorKind<Vector3>::kind;
constinit const Kind kVector4Kind = VectorKind<Vector4>::kind;
constinit const Kind kColorKind = VectorKind<Color>::kind;
constinit const Kind kRectKind = VectorKind<Rect>::kind;
constinit const Kind kAnyKind{.code = Kind::Code::Any,
                              .size = sizeof(Value),
                              .copy = AnyKind::Copy,
                              .set = AnyKind::Set,
                              .get = AnyKind::Get,
                              .make = detail::MakeValue<Value>,
                              .assign = detail::AssignValue<Value>};
// Without set and get, a bare address can't be filled in by Invoke: as an argument it doesn't fit,
// and as a result it throws.
constinit const Kind kAddressKind{Kind::Code::Pointer, sizeof(void*)};

namespace detail {

void CopyObject(const Kind&, void* to, const void* from, const CloneMap& map) {
    *static_cast<AnyHandle*>(to) = map.Map(*static_cast<const AnyHandle*>(from));
}

// None is accepted and clears the reference. The class can be checked only while the object is
// found, so a handle that finds nothing is stored whatever its class was.
bool SetObject(const Kind& kind, void* to, const Value& value) {
    if (!value.IsNone() && !value.IsObject()) return false;
    Object* object = value.AsObject().Peek();
    if (object && !object->GetType().Is(kind.type())) return false;
    *static_cast<AnyHandle*>(to) = value.AsObject();
    return true;
}

Value GetObject(const Kind&, const void* from) {
    return *static_cast<const AnyHandle*>(from);
}

// Gives a bare pointer that owns nothing, so the object or record must be kept alive by others.
// The address is passed on unshifted, which works because Object or Record is the first base.
bool SetPointer(const Kind& kind, void* to, const Value& value) {
    void* found = value.IsObject() ? static_cast<void*>(value.AsObject().Peek()) : value.AsRecord().get();
    if (found) {
        const Type& own = value.IsObject() ? value.AsObject().Peek()->GetType() : value.AsRecord()->GetType();
        if (!own.Is(kind.type())) return false;
    }
    std::memcpy(to, &found, sizeof found);
    // Null counts as fitting only if None was given. A handle whose object is gone also leaves
    // null in `to`, but returns false.
    return found || value.IsNone();
}

// A bare pointer to a record carries no share in its ownership, so only classes under Object can
// be read this way.
Value GetPointer(const Kind& kind, const void* from) {
    if (!kind.type().Is(Object::StaticType()))
        throw Error(std::string(kind.type().name) + " must come in a std::shared_ptr");
    return *static_cast<Object* const*>(from);
}

// Registers a class that has no description, as a root without base or make. Add refuses a name
// twice, so the second class called Foo becomes Foo' and the third Foo''.
const Type& AddUnbound(const std::type_info& name) {
    const std::unique_ptr<char, decltype(&std::free)> readable(
        abi::__cxa_demangle(name.name(), nullptr, nullptr, nullptr), &std::free);
    std::string unique = readable ? readable.get() : name.name();
    while (Type::Find(unique)) unique += "'";  // two files may each have a class of that name to themselves
    return Type::Add(strdup(unique.c_str()), nullptr, nullptr);  // lives as long as the program
}

// Copies by the record's real class, not the declared one, so a derived record stays whole. Fields
// that aren't Stored keep what the constructor gave them. Nothing remembers earlier copies: two
// references to one record end with a copy each.
std::shared_ptr<Record> CopyRecord(const std::shared_ptr<Record>& from, const CloneMap& map) {
    if (!from) return nullptr;
    const Type& type = from->GetType();
    if (!type.make) throw Error(std::string(type.name) + " can't be copied");
    std::shared_ptr<Record> copy(static_cast<Record*>(type.make()));
    CopyStored(type, copy.get(), from.get(), map);
    return copy;
}

// The slot is cleared first, so a kind that can't take the default leaves zeroes, a null for
// pointers. Text is not copied: the slot points at the characters given, which must live as long
// as it does.
void SetDefault(const Kind& kind, Slot& slot, const Default& value) {
    slot = {};
    if (value.is == Default::Text) {
        slot.text = {value.text, std::strlen(value.text)};
    } else if (value.is == Default::Number && kind.set) {
        kind.set(kind, slot.bytes, kind.code == Kind::Code::Bool ? Value(value.number != 0) : Value(value.number));
    }
}

// Names aren't checked for repeats; a lookup takes the first. The name's characters are kept by
// pointer and must stay.
void AddField(Type& type, const char* name, const Kind& kind, std::size_t offset, bool stored) {
    type.fields.push_back({name, &kind, static_cast<std::uint32_t>(offset), stored});
}

// What this makes lives as long as the program, like the class.
void AddProperty(Type& type, const char* name, const Method& get, const Method* set) {
    // kinds[0] is a method's result and its parameters start at 1, so this compares what the
    // setter takes with what the getter returns. A kFloatKind getter with a kDoubleKind setter
    // throws.
    if (set && set->kinds[1] != get.kinds[0])
        throw ArgumentError(std::string(name) + " is read and written as different kinds");
    // The null address sends GetField and SetField to the functions. Both methods are copied to
    // the heap, since the caller's may be locals.
    type.properties.push_back(
        {name, get.kinds[0], nullptr, new Method(get), set ? new Method(*set) : nullptr, set != nullptr});
}

Method MakeAccessor(Method shape, const void* function) {
    // `function` is the address of the function pointer, not the pointer itself. A pointer to a
    // member function is wider than a plain one, so the size depends on which it is.
    std::memcpy(shape.target, function, shape.isStatic ? sizeof(void*) : sizeof shape.target);
    return shape;
}

void AddMethod(Type& type, const char* name, Method method, const void* function, const Default* defaults, int count) {
    method.name = name;
    method.owner = &type;
    method.defaults = static_cast<std::uint8_t>(count);
    std::memcpy(method.target, function, method.isStatic ? sizeof(void*) : sizeof method.target);
    // Describing the same function twice under one name changes nothing. A different function is
    // an overload, and `last` ends as the latest one so far, to which the new one is linked.
    Method* last = nullptr;
    for (Method& other : type.methods) {
        if (std::string_view(other.name) != name) continue;
        if (std::memcmp(other.target, method.target, sizeof method.target) == 0) return;
        last = &other;
    }
    if (count) {
        Slot* values = new Slot[count];  // lives as long as the program, like the class
        // Defaults belong to the last parameters, and kinds[0] is the result. With three
        // parameters and two defaults, i = 0 gives kinds[2] and i = 1 gives kinds[3], the second
        // and third parameter.
        for (int i = 0; i < count; ++i) SetDefault(*method.kinds[1 + method.count - count + i], values[i], defaults[i]);
        method.defaultValues = values;
    }
    type.methods.push_back(method);
    // `last` is still valid after push_back because a deque doesn't move its elements when it
    // grows at the end.
    if (last) last->next = &type.methods.back();
}

}  // namespace detail

// The nearest class wins, so a derived field hides a base's of the same name. The result points
// into a vector and holds only until that class gets another field.
const Field* Type::FindField(std::string_view fieldName) const {
    for (const Type* type = this; type; type = type->base)
        for (const Field& field : type->fields)
            if (fieldName == field.name) return &field;
    return nullptr;
}

// Gives the first overload described in the nearest class that has the name; the others of that
// class follow through `next`. Overloads in the bases stay hidden.
const Method* Type::FindMethod(std::string_view methodName) const {
    for (const Type* type = this; type; type = type->base)
        for (const Method& method : type->methods)
            if (methodName == method.name) return &method;
    return nullptr;
}

const Property* Type::FindProperty(std::string_view propertyName) const {
    for (const Type* type = this; type; type = type->base)
        for (const Property& property : type->properties)
            if (propertyName == property.name) return &property;
    return nullptr;
}

const Type* Type::Find(std::string_view fullName) {
    auto found = AllTypes().find(fullName);
    return found == AllTypes().end() ? nullptr : found->second;
}

// An exact name wins before any loose match. Otherwise this walks the whole table, so "uilabel"
// finds "Some.UI.UILabel". In a name without a dot, rfind gives npos, and npos + 1 wraps to 0,
// which takes the whole name.
const Type* Type::FindLoosely(std::string_view name) {
    if (const Type* exact = Find(name)) return exact;
    auto matches = [&](std::string_view candidate) {
        return candidate.size() == name.size() && strncasecmp(candidate.data(), name.data(), name.size()) == 0;
    };
    const Type* found = nullptr;  // of several, the one that comes first by name: the table has no order
    for (const auto& [fullName, type] : AllTypes())
        if (matches(fullName) || matches(fullName.substr(fullName.rfind('.') + 1)))
            if (!found || fullName < found->name) found = type;
    return found;
}

// The base must be complete already, as its flags are copied here once and its chain is walked for
// the ancestors. DefineType sees to that by asking for the base's type first.
Type& Type::Add(const char* fullName, const Type* base, void* (*make)()) {
    Type*& place = AllTypes()[fullName];
    if (place) throw Error(std::string("two classes are named ") + fullName);
    place = new Type;  // lives as long as the program
    place->name = fullName;
    place->make = make;
    if (base) {
        place->base = base;
        place->flags = base->flags;
    }
    place->FindAncestors();
    InOrder().push_back(place);
    return *place;
}

// Puts the root first and the class itself last, at index depth_. Is can then answer with one
// comparison: a class two steps below its root has depth 2, and its direct base must stand at
// index 1.
void Type::FindAncestors() {
    ancestors_.clear();
    for (const Type* type = this; type; type = type->base) ancestors_.insert(ancestors_.begin(), type);
    depth_ = ancestors_.size() - 1;
}

void Type::SetBase(const Type& newBase) {
    // Is holds for the class itself too, so this stops a class from becoming its own base as well
    // as any longer circle, in which the walks along `base` would never end.
    if (newBase.Is(*this)) throw Error(std::string(name) + " can't derive from " + newBase.name);
    // The derived classes are gathered before anything is refreshed. If a root moved to depth 1
    // first, Is would look for it at index 1 of a child's old list, where the child itself stands,
    // and miss the child.
    std::vector<Type*> derived;
    for (Type* type : All())
        if (type->Is(*this)) derived.push_back(type);
    base = &newBase;
    for (Type* type : derived) type->FindAncestors();
}

const std::vector<Type*>& Type::All() {
    return InOrder();
}

const Type& Type::AddEnum(const char* fullName, std::vector<std::pair<const char*, std::int64_t>> members) {
    Type& type = Add(fullName, nullptr, nullptr);
    type.members = std::move(members);
    return type;
}

// Record has no make, so a bare one can't be copied by CopyRecord; a derived class brings its own.
const Type& Record::StaticType() {
    static const Type& type = Type::Add("Record", nullptr, nullptr);
    return type;
}

namespace {

/// A field, or a property of the same class, which goes first. Both are null where there is none of that name.
struct Variable {
    const Field* field = nullptr;
    const Property* property = nullptr;
};
template <class T>
const T* FindOwn(const std::vector<T>& all, std::string_view name) {
    for (const T& each : all)
        if (name == each.name) return &each;
    return nullptr;
}
// Goes class by class, property before field in each. A name described with both therefore reaches
// its functions, while a plain field in a derived class still hides a property of its base.
Variable FindVariable(const Type& asked, std::string_view name) {
    for (const Type* type = &asked; type; type = type->base) {
        if (const Property* property = FindOwn(type->properties, name)) return {nullptr, property};
        if (const Field* field = FindOwn(type->fields, name)) return {field};
    }
    return {};
}

bool Write(const Kind& kind, void* to, const Value& value) {
    return kind.set && kind.set(kind, to, value);
}
Value Read(const Kind& kind, const void* from) {
    return kind.get ? kind.get(kind, from) : Value();
}

}  // namespace

const Kind* Type::FindKind(std::string_view variable) const {
    const auto [field, property] = FindVariable(*this, variable);
    return field ? field->kind : property ? property->kind : nullptr;
}

// Looks at fields alone, so no setter runs. `self` must really be of this type: the offset is
// applied unchecked.
bool SetStored(const Type& type, void* self, std::string_view name, const Value& value) {
    const Field* field = type.FindField(name);
    return field && Write(*field->kind, static_cast<char*>(self) + field->offset, value);
}

bool SetField(const Type& type, void* self, std::string_view name, const Value& value) {
    const auto [field, property] = FindVariable(type, name);
    if (field) return Write(*field->kind, static_cast<char*>(self) + field->offset, value);
    if (!property || !property->writable) return false;
    if (property->address) return Write(*property->kind, property->address, value);
    Invoke(*property->set, self, {&value, 1});
    return true;
}

Value GetField(const Type& type, const void* self, std::string_view name) {
    const auto [field, property] = FindVariable(type, name);
    if (field) return Read(*field->kind, static_cast<const char*>(self) + field->offset);
    if (!property) return {};
    if (property->address) return Read(*property->kind, property->address);
    // Invoke takes a mutable self for setters' sake; Describe accepts only const getters, so the
    // cast lets nothing be changed through it.
    return Invoke(*property->get, const_cast<void*>(self), {});
}

// Bases go first, with the same two addresses, which is right only while each base starts where
// the object does. The kind of a Stored field must have a copy function, as it is called unasked.
void CopyStored(const Type& type, void* to, const void* from, const CloneMap& map) {
    if (type.base) CopyStored(*type.base, to, from, map);
    for (const Field& field : type.fields)
        if (field.stored)
            field.kind->copy(*field.kind, static_cast<char*>(to) + field.offset,
                             static_cast<const char*>(from) + field.offset, map);
}

// Slot 0 is for the result and argument i goes to slot i + 1, matching `kinds`. It runs exactly
// the method given and doesn't look through its overloads.
Value Invoke(const Method& method, void* self, std::span<const Value> arguments) {
    if (arguments.size() != method.count)
        throw ArgumentError(std::string(method.name) + " takes " + std::to_string(method.count) + " arguments");
    CallFrame frame;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const Kind& kind = *method.kinds[i + 1];
        Slot& slot = frame.slot[i + 1];
        bool fits;
        // Text that is only read is lent, not copied: the slot points into the argument, which
        // must outlive the call. None goes in as a null pointer. Text passed any other way needs a
        // real string, built by the next branch.
        if (kind.code == Kind::Code::Text && !(method.passes && method.passes[i + 1] != Pass::In)) {
            fits = arguments[i].IsText() || arguments[i].IsNone();
            slot.text = {arguments[i].IsText() ? arguments[i].AsText().data() : nullptr, arguments[i].AsText().size()};
        } else if (kind.assign) {
            // The object is built in the frame and the slot points to it. What the method writes
            // there stays in the frame, since the caller gets only the result.
            slot.p = kind.make(frame.kept[i + 1]);
            fits = kind.set && kind.set(kind, slot.p, arguments[i]);
        } else {
            fits = kind.set && kind.set(kind, slot.bytes, arguments[i]);
        }
        // Thrown before the call, so the method never runs with part of its arguments.
        if (!fits)
            throw ArgumentError(std::string(method.name) + ": argument " + std::to_string(i + 1) + " doesn't fit");
    }
    method.call(method, self, frame);
    const Kind& result = *method.kinds[0];
    if (result.code == Kind::Code::None) return {};
    const Slot& slot = frame.slot[0];
    // Null data means None here too, so a method can return no text as distinct from empty text.
    if (result.code == Kind::Code::Text)
        return slot.text.data ? Value(std::string_view(slot.text.data, slot.text.length)) : Value();
    if (!result.get) throw ArgumentError(std::string(method.name) + " has a result that can't be read by name");
    // Follows the same rule as the arguments: kinds with assign leave a pointer to the object,
    // others leave the value in the slot.
    return result.get(result, result.assign ? slot.p : slot.bytes);
}

}  // namespace engine
