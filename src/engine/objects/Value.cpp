/*
 * Reads the variant behind a value: a kind that doesn't match gives the fallback, but whole and
 * fractional numbers convert to each other.
 */
#include "engine/objects/Value.h"

#include "engine/objects/Type.h"
#include "engine/strings/Convert.h"

namespace engine {

bool Value::IsNone() const {
    if (const AnyHandle* object = std::get_if<AnyHandle>(&data_)) return !*object;
    if (const auto* record = std::get_if<std::shared_ptr<Record>>(&data_)) return !*record;
    return Holds<std::monostate>();
}

double Value::AsNumber(double fallback) const {
    if (const auto* integer = std::get_if<std::int64_t>(&data_)) return static_cast<double>(*integer);
    return Or(fallback);
}

std::int64_t Value::AsInteger(std::int64_t fallback) const {
    if (const double* number = std::get_if<double>(&data_)) return Saturate<std::int64_t>(*number);
    return Or(fallback);
}

const std::string& Value::AsText() const {
    // Not freed, so that the reference outlives the teardown of statics.
    static const std::string& empty = *new std::string;
    const std::string* text = std::get_if<std::string>(&data_);
    return text ? *text : empty;
}

const Value::List& Value::AsList() const {
    static const List& empty = *new List;
    const List* list = std::get_if<List>(&data_);
    return list ? *list : empty;
}

bool operator==(const Value& a, const Value& b) {
    // Whole numbers are compared as such, since doubles can't tell 2^53 from 2^53 + 1. A mixed
    // pair, as 2 and 2.0, is equal as doubles.
    if (a.IsNumber() && b.IsNumber())
        return a.Holds<std::int64_t>() && b.Holds<std::int64_t>() ? a.AsInteger() == b.AsInteger()
                                                                  : a.AsNumber() == b.AsNumber();
    // So a destroyed object, an empty record and none all equal each other.
    if (a.IsNone() || b.IsNone()) return a.IsNone() == b.IsNone();
    return a.data_ == b.data_;
}

}  // namespace engine
