/*
 * Lets scripts reach a method, field or property of a type by text alone, with arguments fitted to
 * what the member declares. The four bound functions differ in how they get their target: two work
 * on the class, one first obtains an instance from a member of the class, and one is handed the
 * object. All end in UseMember, which looks for a method, then a field, then a property. The
 * helpers may throw, because Try turns an exception into a log entry and a text result. No state
 * is kept between calls.
 */
#include <limits>

#include "bindings/common/CommonBridge.h"
#include "core/device/CommonUtil.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/objects/Type.h"
#include "engine/strings/Convert.h"
#include "script/binder/ScriptRef.h"

/// Calls of members by their names, for whatever has no binding. Whatever fails comes back as a text.
namespace bindings {

namespace {

using engine::Type;
using engine::Value;
using Values = std::vector<Value>;

/// A text counts as the number that it reads as.
double ToNumber(const Value& value) {
    if (value.IsNumber()) return value.AsNumber();
    if (value.IsBool()) return value.AsBool();
    // Only text is parsed. Any other value that is neither number nor bool ends in the same error
    // as text that doesn't read as a number.
    const std::optional<double> number = value.IsText() ? engine::ParseNumber<double>(value.AsText()) : std::nullopt;
    if (!number) throw engine::ArgumentError("a number is needed");
    return *number;
}

/// Whole numbers are rounded, exact halves to the even neighbour. A table is a list where one is wanted.
Value ConvertFor(const engine::Kind& kind, const Value& value) {
    if (value.IsNone()) return value;
    if (const script::ScriptTable table(value); table && kind.code == engine::Kind::Code::List) {
        // Script tables count from 1, so the loop includes the length itself. Each entry is
        // converted by the kind of the list's elements, so lists within lists work by recursion.
        Values list;
        for (int i = 1, length = table.Length(); i <= length; ++i)
            list.push_back(ConvertFor(*kind.element, table.Get<Value>(i)));
        return list;
    }
    // The detour through float drops digits that the member couldn't hold: 0.1 goes on as about
    // 0.100000001.
    if (kind.code == engine::Kind::Code::Float) return static_cast<double>(static_cast<float>(ToNumber(value)));
    if (kind.code != engine::Kind::Code::Int32) return value;
    const double whole = core::CommonUtil::RoundHalfEven(ToNumber(value), 0);
    using Limits = std::numeric_limits<std::int32_t>;
    // The negated form also refuses NaN, for which both comparisons are false; the cast below is
    // undefined outside the range. The test follows the rounding, so 2147483647.4 passes and
    // 2147483647.5, rounded to 2147483648, doesn't.
    if (!(whole >= Limits::min() && whole <= Limits::max()))
        throw engine::ArgumentError("the number is too large for a whole one");
    return static_cast<std::int32_t>(whole);
}

/// `self` is null for what belongs to the class.
Value UseMember(const Type& type, void* self, const std::string& name, const Values& arguments) {
    if (const engine::Method* method = type.FindMethod(name)) {
        if (name == "new") throw engine::ArgumentError("nobody would end the object");
        // `next` links a further form of the same name. Nothing here picks a form by its
        // arguments, so such names are refused.
        if (method->next) throw engine::ArgumentError(name + " has several forms");
        if (!method->isStatic && !self) throw engine::ArgumentError(name + " needs an object");
        Values fitting;
        // Argument i is matched with kinds[i + 1]. If the method takes two, a third argument is
        // dropped, and a single one is passed on alone.
        for (std::size_t i = 0; i < std::min<std::size_t>(method->count, arguments.size()); ++i)
            fitting.push_back(ConvertFor(*method->kinds[i + 1], arguments[i]));
        return engine::Invoke(*method, method->isStatic ? nullptr : self, fitting);
    }
    const engine::Field* field = type.FindField(name);
    const engine::Property* property = field ? nullptr : type.FindProperty(name);
    if (!field && !property) throw engine::NullReferenceError((type.name + ("." + name)).c_str());
    // A property gets past this without an object, so one that belongs to the class can be used
    // through CallStatic.
    if (field && !self) throw engine::ArgumentError(name + " needs an object");
    // The number of arguments decides: none reads the member, one or more writes the first and
    // ignores the rest.
    if (arguments.empty()) return engine::GetField(type, self, name);
    const Value value = property ? ConvertFor(*property->kind, arguments[0]) : arguments[0];
    if (!engine::SetField(type, self, name, value)) throw engine::ArgumentError(name + " can't take the value");
    return {};
}

Value UseMemberOf(const Value& object, const char* function, const std::string& name, const Values& arguments) {
    if (object.IsNone()) throw engine::ArgumentError(std::string(function) + " instObj null");
    if (object.IsObject()) {
        engine::Object* self = object.AsObject().Peek();
        return UseMember(self->GetType(), self, name, arguments);
    }
    // The shared pointer keeps the record alive until the member has returned.
    const std::shared_ptr<engine::Record> record = object.AsRecord();
    if (!record) throw engine::NullReferenceError(name.c_str());
    return UseMember(record->GetType(), record.get(), name, arguments);
}

template <class F>
Value Try(const char* function, const std::string& what, F&& work) {
    try {
        return work();
    } catch (const std::exception& error) {
        engine::Log::Error(std::string(function) + " Error " + what + "\n" + error.what());
        // A script tells failure from a result by this prefix, so its spelling is part of the
        // interface.
        return "error:___" + std::string(error.what());
    }
}

Value CallStatic(const char* function, const std::string& typeName, const std::string& name, const Values& arguments) {
    return Try(function, typeName + "." + name, [&] {
        const Type* type = Type::Find(typeName);
        if (!type) throw engine::NullReferenceError(typeName.c_str());
        return UseMember(*type, nullptr, name, arguments);
    });
}

Value ReflectCall(const std::string& typeName, const std::string& name, const script::Rest& arguments) {
    return CallStatic("ReflectCall", typeName, name, arguments.values);
}

Value ReflectCallArgsArr(const std::string& typeName, const std::string& name, const Values& arguments) {
    return CallStatic("ReflectCallArgsArr", typeName, name, arguments);
}

Value ReflectCallInst(const std::string& typeName, const std::string& instance, const Values& instanceArguments,
                      const std::string& name, const script::Rest& arguments) {
    // This call has a Try of its own, so a failure in it is logged under ReflectCallArgsArr.
    // `instance` has to be a static method or property, as no object exists yet.
    const Value object = ReflectCallArgsArr(typeName, instance, instanceArguments);
    return Try("ReflectCallInst", typeName + "." + name,
               [&] { return UseMemberOf(object, "ReflectCallInst", name, arguments.values); });
}

Value ReflectCallInstObj(const Value& object, const std::string& name, const script::Rest& arguments) {
    return Try("ReflectCallInstObj", name,
               [&] { return UseMemberOf(object, "ReflectCallInstObj", name, arguments.values); });
}

}  // namespace

void AddReflection(CommonClass& c) {
    c.fn("ReflectCall", &ReflectCall);
    c.fn("ReflectCallArgsArr", &ReflectCallArgsArr);
    c.fn("ReflectCallInst", &ReflectCallInst);
    c.fn("ReflectCallInstObj", &ReflectCallInstObj);
}

}  // namespace bindings
