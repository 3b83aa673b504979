#include "net/wire/PoolFirstTypeCC.h"

#include <nlohmann/json.hpp>

#include "engine/log/Error.h"

namespace net {
namespace {

using Json = nlohmann::json;

/// How deep an entry lies in the document, and the values of its fields' members.
constexpr int kEntry = 2, kDeepest = 5;

/// What isn't there may also be given as null.
template <class T>
T Read(const Json& entry, const char* name) {
    if (!entry.is_object()) throw engine::DataError("a definition is no object");
    const auto found = entry.find(name);
    return found == entry.end() || found->is_null() ? T() : found->get<T>();
}

PoolFirstTypeCCAttr ReadEntry(const Json& entry) {
    PoolFirstTypeCCAttr message{Read<int>(entry, "mid"), {}};
    const auto fields = entry.find("attr");
    if (fields == entry.end()) return message;
    for (const Json& field : *fields)
        message.attr.push_back({Read<std::string>(field, "name"), Read<int>(field, "type"), Read<int>(field, "kt"),
                                Read<int>(field, "vt")});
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
