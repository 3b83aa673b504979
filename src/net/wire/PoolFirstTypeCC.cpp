#include "net/wire/PoolFirstTypeCC.h"

#include <nlohmann/json.hpp>

namespace net {
namespace {

using Json = nlohmann::json;

std::vector<PoolFirstTypeCCAttr> ReadEntries(const Json& entries) {
    std::vector<PoolFirstTypeCCAttr> attrs;
    for (const Json& entry : entries) {
        PoolFirstTypeCCAttr& message = attrs.emplace_back();
        message.mid = entry.value("mid", 0);
        for (const Json& field : entry.value("attr", Json::array()))
            message.attr.push_back(
                {field.value("name", ""), field.value("type", 0), field.value("kt", 0), field.value("vt", 0)});
    }
    return attrs;
}

}  // namespace

PoolFirstTypeCC::PoolFirstTypeCC(std::vector<PoolFirstTypeCCAttr> attrs) {
    for (PoolFirstTypeCCAttr& message : attrs) dataDic.insert_or_assign(message.mid, std::move(message.attr));
}

std::shared_ptr<const PoolFirstTypeCC> PoolFirstTypeCC::FromJson(std::string_view text) {
    Json document = Json::parse(text, nullptr, false);
    if (!document.is_object()) return nullptr;
    Json entries = document.value("poolFirstTypeCCAttrs", Json());
    if (!entries.is_array()) return nullptr;
    try {
        return std::make_shared<PoolFirstTypeCC>(ReadEntries(entries));
    } catch (const Json::exception&) {
        return nullptr;
    }
}

}  // namespace net
