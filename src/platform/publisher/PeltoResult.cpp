/*
 * Parses a JSON text once and reads typed values from the resulting tree. Each PeltoJson is a view
 * of one node that shares ownership of the whole tree, and a value's kind is checked only when it
 * is read. PeltoUnconsumedResult reads its own members at once, so a bad answer throws in its
 * constructor.
 */
#include "platform/publisher/PeltoResult.h"

#include <cstdint>
#include <utility>

#include <nlohmann/json.hpp>

#include "engine/log/Error.h"

namespace platform {
namespace {

/// The value itself where it is what the caller needs.
const nlohmann::ordered_json& Check(const nlohmann::ordered_json& value, bool fits) {
    if (!fits) throw engine::DataError(std::string("the publisher's answer has something else: ") + value.type_name());
    return value;
}

}  // namespace

PeltoJson::PeltoJson(const std::string& text) {
    try {
        value_ = std::make_shared<const Json>(Json::parse(text));
    } catch (const Json::exception& error) {
        throw engine::DataError(error.what());
    }
}

PeltoJson PeltoJson::operator[](std::string_view member) const {
    // On anything but an object find gives end() as well, so asking a null or an array for a
    // member throws the same error.
    const auto found = value_->find(std::string(member));
    if (found == value_->end()) throw engine::DataError("the publisher's answer lacks " + std::string(member));
    // The aliasing shared_ptr points at the member but owns the whole tree, so the result may
    // outlive this PeltoJson.
    return {std::shared_ptr<const Json>(value_, &*found)};
}

std::vector<PeltoJson> PeltoJson::Elements() const {
    std::vector<PeltoJson> elements;
    for (const Json& element : Check(*value_, value_->is_array()))
        elements.push_back(PeltoJson(std::shared_ptr<const Json>(value_, &element)));
    return elements;
}

int PeltoJson::ToInt() const {
    const Json& value = Check(*value_, value_->is_number_integer());
    // Must come before get<int>, which narrows silently: 4294967297 would come out as 1. Unsigned
    // values are compared as uint64_t because the largest ones would turn negative as int64_t.
    Check(value, value.is_number_unsigned() ? std::in_range<int>(value.get<std::uint64_t>())
                                            : std::in_range<int>(value.get<std::int64_t>()));
    return value.get<int>();
}

bool PeltoJson::ToBool() const {
    return Check(*value_, value_->is_boolean()).get<bool>();
}

double PeltoJson::ToNumber() const {
    return value_->is_number_float() ? value_->get<double>() : ToInt();
}

std::string PeltoJson::ToStringOrEmpty() const {
    return value_->is_null() ? "" : Check(*value_, value_->is_string()).get<std::string>();
}

std::string PeltoJson::ToJsonText() const {
    return value_->dump();
}

int PeltoResult::ReturnCode() const {
    try {
        return Response()["return_code"].ToInt();
    } catch (const engine::DataError&) {
        return 0;
    }
}

PeltoUnconsumedResult::PeltoUnconsumedResult(const std::string& text) {
    const PeltoJson json(text);
    ResultCode = json["result_code"].ToInt();
    ErrorDescription = json["error_description"].ToStringOrEmpty();
    // The products keep the tree alive themselves, after the local json is gone.
    for (PeltoJson& product : json["unconsumed_list"].Elements()) UnconsumedProducts.emplace_back(std::move(product));
}

}  // namespace platform
