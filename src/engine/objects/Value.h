#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/maths/Vector.h"
#include "engine/objects/Handle.h"

namespace engine {

class Record;

/// Anything that a script, a message or a template can pass: none, a bool, a number, a text, a
/// vector (also a quaternion or a colour), an engine object, a shared record, or a list of these.
class Value {
public:
    using List = std::vector<Value>;
    /// What a vector was made from: scripts get a colour back as a colour.
    enum class Form : std::uint8_t { Vector4, Vector3, Vector2, Color, Rect };

    Value() = default;
    Value(std::nullptr_t) {}
    Value(bool value) : data_(value) {}
    Value(int value) : data_(std::int64_t{value}) {}
    Value(std::int64_t value) : data_(value) {}
    Value(std::uint32_t value) : data_(std::int64_t{value}) {}
    Value(double value) : data_(value) {}
    Value(const char* text) : data_(std::string(text)) {}
    Value(std::string text) : data_(std::move(text)) {}
    Value(std::string_view text) : data_(std::string(text)) {}
    Value(Vector4 v) : data_(Numbers{v, Form::Vector4}) {}
    Value(Vector3 v) : data_(Numbers{{v.x, v.y, v.z, 0}, Form::Vector3}) {}
    Value(Vector2 v) : data_(Numbers{{v.x, v.y, 0, 0}, Form::Vector2}) {}
    Value(Color c) : data_(Numbers{{c.r, c.g, c.b, c.a}, Form::Color}) {}
    Value(Rect r) : data_(Numbers{{r.x, r.y, r.width, r.height}, Form::Rect}) {}
    Value(AnyHandle object) : data_(object) {}
    Value(const Object* object) : data_(AnyHandle(object)) {}
    Value(List list) : data_(std::move(list)) {}
    template <class T>
        requires std::is_base_of_v<Record, T>
    Value(std::shared_ptr<T> record) : data_(std::shared_ptr<Record>(std::move(record))) {}

    /// True also for an object that was destroyed and for an empty record.
    bool IsNone() const;
    bool IsBool() const { return Holds<bool>(); }
    bool IsNumber() const { return Holds<std::int64_t>() || Holds<double>(); }
    /// True for numbers that were made from whole ones.
    bool IsInteger() const { return Holds<std::int64_t>(); }
    bool IsText() const { return Holds<std::string>(); }
    bool IsVector() const { return Holds<Numbers>(); }
    bool IsObject() const { return Holds<AnyHandle>(); }
    bool IsRecord() const { return Holds<std::shared_ptr<Record>>(); }
    bool IsList() const { return Holds<List>(); }

    /// Each gives the fallback where the value is of another kind.
    bool AsBool(bool fallback = false) const { return Or(fallback); }
    double AsNumber(double fallback = 0) const;
    std::int64_t AsInteger(std::int64_t fallback = 0) const;
    const std::string& AsText() const;
    Vector4 AsVector() const { return Or(Numbers{}).vector; }
    Form VectorForm() const { return Or(Numbers{}).form; }
    AnyHandle AsObject() const { return Or(AnyHandle{}); }
    std::shared_ptr<Record> AsRecord() const { return Or(std::shared_ptr<Record>()); }
    const List& AsList() const;

    /// Numbers and vectors are equal by value, whatever they were made from.
    friend bool operator==(const Value& a, const Value& b);

private:
    struct Numbers {
        Vector4 vector;
        Form form = Form::Vector4;
        friend bool operator==(const Numbers& a, const Numbers& b) { return a.vector == b.vector; }
    };

    template <class T>
    bool Holds() const {
        return std::holds_alternative<T>(data_);
    }
    template <class T>
    T Or(T fallback) const {
        const T* value = std::get_if<T>(&data_);
        return value ? *value : fallback;
    }

    std::variant<std::monostate, bool, std::int64_t, double, std::string, Numbers, AnyHandle, std::shared_ptr<Record>,
                 List>
        data_;
};

}  // namespace engine
