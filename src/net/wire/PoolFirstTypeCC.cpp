#include "net/wire/PoolFirstTypeCC.h"

#include <nlohmann/json.hpp>

#include "engine/log/Error.h"

namespace net {
namespace {

using Json = nlohmann::json;

/// How deep an entry lies in the document, and the values of its fields' members.
constexpr int kEntry = 2, kDeepest = 5;

PoolFirstTypeCCAttr ReadEntry(const Json& entry) {
    PoolFirstTypeCCAttr message{entry.value("mid", 0), {}};
    const auto fields = entry.find("attr");
    if (fields == entry.end()) return message;
    for (const Json& field : *fields)
        message.attr.push_back(
            {field.value("name", ""), field.value("type", 0), field.value("kt", 0), field.value("vt", 0)});
    return message;
}

}  // namespace

PoolFirstTypeCC::PoolFirstTypeCC(std::vector<PoolFirstTypeCCAttr> attrs) {
    for (PoolFirstTypeCCAttr& message : attrs) messages_.insert_or_assign(message.mid, std::move(message.attr));
}

std::shared_ptr<const PoolFirstTypeCC> PoolFirstTypeCC::FromJson(std::string_view text) {
    std::vector<PoolFirstTypeCCAttr> attrs;
    // Takes each entry as it comes, so that not even a huge document costs much memory.
    const auto take = [&attrs](int depth, Json::parse_event_t event, Json& parsed) {
        if (depth > kDeepest) throw engine::DataError("definitions lie in each other too deeply");
        if (depth != kEntry || event != Json::parse_event_t::object_end) return true;
        attrs.push_back(ReadEntry(parsed));
        return false;
    };
    try {
        const Json document = Json::parse(text, take, false);
        if (!document.is_object()) return nullptr;
        const auto entries = document.find("poolFirstTypeCCAttrs");
        if (entries == document.end() || !entries->is_array() || !entries->empty()) return nullptr;
        return std::make_shared<PoolFirstTypeCC>(std::move(attrs));
    } catch (const std::exception&) {
        return nullptr;
    }
}

}  // namespace net
