/*
 * Reads and writes a member of a component that is known only by its name, and copies one such
 * member to another. A PropertyReference looks up its field, getter and setter on first use and
 * keeps them until Set or Reset makes it look again. A PropertyBinding holds two references and
 * moves a value between them with Get and Set, where Convert fits the value to the kind of the
 * receiving member. Start and the three frame methods all lead to UpdateTarget, which does the
 * copy.
 */
#include "ui/event/PropertyBinding.h"

#include <cctype>
#include <cmath>
#include <optional>

#include "core/stream/QelmarStream.h"
#include "engine/log/Log.h"
#include "engine/objects/Kinds.h"
#include "engine/strings/Convert.h"
#include "ui/event/UITools.h"

namespace ui {
namespace {

using engine::Kind;
using engine::Value;

bool IsWhole(const Kind& kind) {
    return kind.code >= Kind::Code::Int8 && kind.code <= Kind::Code::UInt64;
}
bool IsFraction(const Kind& kind) {
    return kind.code == Kind::Code::Float || kind.code == Kind::Code::Double;
}

/// None where the value can't become one of that kind. What neither is a text nor a number passes as it is.
std::optional<Value> Convert(const Value& value, const Kind& kind) {
    // None becomes the empty value of the kind: "" for a text, 0 for a number, false for a bool.
    // This has to come before ToText, which would write "null" instead.
    if (value.IsNone()) {
        if (kind.code == Kind::Code::Text) return Value("");
        return IsWhole(kind) || IsFraction(kind) ? Value(0) : kind.code == Kind::Code::Bool ? Value(false) : value;
    }
    if (kind.code == Kind::Code::Text) return UITools::ToText(value);
    if (IsWhole(kind)) {
        // Halves go to the even neighbour in the default rounding mode, so 2.5 gives 2 and 3.5
        // gives 4. A text has to fit 32 bits, even where the member holds 64.
        if (value.IsNumber()) return std::nearbyint(value.AsNumber());
        if (const auto number = engine::ParseNumber<std::int32_t>(value.AsText())) return *number;
        return std::nullopt;
    }
    if (IsFraction(kind)) {
        if (value.IsNumber()) return value;
        if (const auto number = engine::ParseNumber<double>(value.AsText())) return *number;
        return std::nullopt;
    }
    return value;
}

const char* NameOf(const Value& value) {
    return value.IsText()     ? "text"
           : value.IsBool()   ? "bool"
           : value.IsNumber() ? "number"
           : value.IsVector() ? "vector"
           : value.IsNone()   ? "none"
                              : "object";
}
const char* NameOf(const Kind& kind) {
    return IsWhole(kind) ? "whole number" : IsFraction(kind) ? "number" : "another kind";
}

}  // namespace

// ---- References ----

ENGINE_DEFINE(PropertyReference, core::UIDataObject, "Tessark.CommonSystem.UICommon.Internal.PropertyReference") {
    type.Stored("targetIdTsk", &PropertyReference::targetIdTsk)
        .Stored("mTarget", &PropertyReference::mTarget)
        .Stored("mName", &PropertyReference::mName);
}

void PropertyReference::Set(engine::Component* target, std::string name) {
    mTarget = target;
    mName = std::move(name);
    known_ = false;
}

// Has to succeed before the three pointers are used. A setter alone isn't enough: without a field
// or a getter the member counts as missing, for writing too.
bool PropertyReference::Find() {
    if (!isValid()) {
        known_ = false;
        return false;
    }
    if (!known_) {
        const engine::Type& type = mTarget->GetType();
        // The name "width" leads to the setter "SetWidth". isValid has ruled out an empty name, so
        // index 3 is its first letter.
        std::string setter = "Set" + mName;
        setter[3] = static_cast<char>(std::toupper(static_cast<unsigned char>(setter[3])));
        field_ = type.FindField(mName);
        getter_ = type.FindMethod(mName);
        setter_ = type.FindMethod(setter);
        // kinds[0] is what a method returns, and its arguments follow. A getter takes none and
        // returns something, a setter takes exactly one; a method of another shape is dropped.
        if (getter_ && (getter_->count != 0 || getter_->kinds[0]->code == Kind::Code::None)) getter_ = nullptr;
        if (setter_ && setter_->count != 1) setter_ = nullptr;
        known_ = true;
    }
    return field_ || getter_;
}

const Kind* PropertyReference::GetPropertyType() {
    if (!Find()) return nullptr;
    // Reading prefers the getter to a field of the same name, while Set prefers the field to the
    // setter.
    return getter_ ? getter_->kinds[0] : field_->kind;
}

Value PropertyReference::Get() {
    if (!Find()) return {};
    if (getter_) return engine::Invoke(*getter_, mTarget.Get(), {});
    return engine::GetField(mTarget->GetType(), mTarget.Get(), mName);
}

bool PropertyReference::Set(const Value& value) {
    if (!Find() || (!field_ && !setter_)) return false;
    const Kind& kind = field_ ? *field_->kind : *setter_->kinds[1];
    std::optional<Value> converted = Convert(value, kind);
    // A field that refuses the value ends at the error below, like a failed conversion; the setter
    // isn't tried in its place.
    if (converted && field_ && engine::SetField(mTarget->GetType(), mTarget.Get(), mName, *converted)) return true;
    if (converted && !field_) {
        engine::Invoke(*setter_, mTarget.Get(), {&*converted, 1});
        return true;
    }
    engine::Log::Error(std::string("Unable to convert ") + NameOf(value) + " to " + NameOf(kind));
    return false;
}

bool PropertyReference::Equals(const PropertyReference* other) const {
    // Null equals a reference that has no target or no name.
    return other ? mTarget == other->mTarget && mName == other->mName : !isValid();
}

std::string PropertyReference::ToString() const {
    if (!mTarget) return {};
    const std::string type = mTarget->GetType().name;
    return type.substr(type.rfind('.') + 1) + "." + (mName.empty() ? "[property]" : mName);
}

bool PropertyReference::ReadFrom(core::QelmarStream& stream) {
    // The stream has only the number of the target. ResolveReferences turns it into mTarget later.
    targetIdTsk = stream.ReadInt();
    mName = stream.ReadString();
    Reset();
    return true;
}

bool PropertyReference::ResolveReferences(const std::unordered_map<int, engine::AnyHandle>& objects) {
    const auto found = objects.find(targetIdTsk);
    // An object that isn't a component makes the cast null and so clears the target. A number that
    // isn't found leaves mTarget as it was.
    if (targetIdTsk != -1 && found != objects.end()) Set(dynamic_cast<engine::Component*>(found->second.Peek()), mName);
    return true;
}

void PropertyReference::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    if (auto* reference = dynamic_cast<PropertyReference*>(target)) {
        reference->targetIdTsk = targetIdTsk;
        // Goes through Set so that the copy forgets the members it had looked up for its former
        // target.
        reference->Set(mTarget.Get(), mName);
    }
    UIDataObject::CopyTo(target, copyFlag);
}

// ---- Bindings ----

ENGINE_DEFINE(PropertyBinding, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Internal.PropertyBinding") {
    type.Stored("source", &PropertyBinding::source)
        .Stored("target", &PropertyBinding::target)
        .Stored("direction", &PropertyBinding::direction)
        .Stored("update", &PropertyBinding::update)
        .Stored("editMode", &PropertyBinding::editMode)
        .Method("UpdateTarget", &PropertyBinding::UpdateTarget);
}

void PropertyBinding::UpdateTarget() {
    if (!source || !target || !source->isValid() || !target->isValid()) return;
    if (direction == BindingDirection::eSourceUpdatesTarget) {
        target->Set(source->Get());
    } else if (direction == BindingDirection::eTargetUpdatesSource) {
        source->Set(target->Get());
    } else if (source->GetPropertyType() == target->GetPropertyType()) {
        // Without a last value the source is copied. With a last value of 5, a source of 5 and a
        // target of 7, the roles swap and the source becomes 7; with a source of 6 and a target of
        // 7, the target becomes 6.
        PropertyReference *from = source.get(), *to = target.get();
        if (hasLastValue_ && from->Get() == lastValue_) std::swap(from, to);
        Value value = from->Get();
        // Reached with an equal value only after a swap, so neither side has changed.
        if (hasLastValue_ && value == lastValue_) return;
        to->Set(value);
        lastValue_ = std::move(value);
        hasLastValue_ = true;
    }
}

void PropertyBinding::Start() {
    // Copies once whatever `update` says. With eOnStart it is the only copy that the component
    // makes by itself.
    UpdateTarget();
    if (update == BindingUpdate::eOnStart) SetEnabled(false);
}
void PropertyBinding::Update() {
    if (update == BindingUpdate::eOnUpdate) UpdateTarget();
}
void PropertyBinding::LateUpdate() {
    if (update == BindingUpdate::eOnLateUpdate) UpdateTarget();
}
void PropertyBinding::FixedUpdate() {
    if (update == BindingUpdate::eOnFixedUpdate) UpdateTarget();
}

}  // namespace ui
