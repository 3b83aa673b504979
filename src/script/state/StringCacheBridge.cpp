/*
 * Looks up, adds and removes texts in shared containers that scripts may swap for others, so each
 * access goes through Store, which makes an empty container where the pointer is null. The list
 * and the dictionary are separate: a text added to one isn't found in the other. AddStringToId and
 * RemoveStringToId work on the dictionary together with its reverse map.
 */
#include "script/state/StringCacheBridge.h"

#include <algorithm>

#include "engine/log/Error.h"
#include "engine/log/Log.h"

namespace script {

namespace {

// The list is as long as its highest id demands, so this bounds the memory that a single id can
// take.
constexpr int kHighestId = 1'000'000;

/// A script may have put none in its place.
template <class T>
T& Store(std::shared_ptr<T>& store) {
    if (!store) store = std::make_shared<T>();
    return *store;
}

/// The text that stays.
const std::string& AddToDictionary(int id, const std::string& text) {
    // try_emplace changes nothing if the id is taken, so this is then the older text.
    const std::string& kept = Store(StringCacheBridge::s_cacheStr).try_emplace(id, text).first->second;
    if (kept != text) engine::Log::Error("StringCacheBridge  AddString Error1 " + kept + " " + text);
    return kept;
}

}  // namespace

StringCacheBridge::Text StringCacheBridge::GetString(int id) {
    if (useStringArr) return GetStringFromArr(id);
    const auto& texts = Store(s_cacheStr);
    const auto found = texts.find(id);
    return found == texts.end() ? std::nullopt : Text(found->second);
}

StringCacheBridge::Text StringCacheBridge::GetStringFromArr(int id) {
    const auto& texts = Store(s_cacheStrArr);
    return id >= 0 && static_cast<std::size_t>(id) < texts.size() ? texts[id] : std::nullopt;
}

int StringCacheBridge::GetStringId(const std::string& text) {
    const auto& ids = Store(s_cacheStrToId);
    const auto found = ids.find(text);
    return found == ids.end() ? -1 : found->second;
}

void StringCacheBridge::AddString(int id, const std::string& text) {
    if (useStringArr)
        AddStringToArr(id, text);
    else
        AddToDictionary(id, text);
}

void StringCacheBridge::AddStringToArr(int id, const std::string& text) {
    if (id < 0 || id > kHighestId)
        throw engine::ArgumentError("StringCacheBridge: no text can have the id " + std::to_string(id));
    auto& texts = Store(s_cacheStrArr);
    // Starts at 1 at least, since doubling 0 would never end. From 4 slots, id 9 leads to 8 and
    // then 16; the highest id leads to 1048576.
    std::size_t size = std::max<std::size_t>(texts.size(), 1);
    while (size <= static_cast<std::size_t>(id)) size *= 2;
    texts.resize(size);
    texts[id] = text;
}

void StringCacheBridge::AddStringToId(int id, const std::string& text) {
    // Keyed by the text that stayed: if 7 holds "a" and "b" is added as 7, it is "a" that points
    // to 7, and "b" gets no entry.
    Store(s_cacheStrToId)[AddToDictionary(id, text)] = id;
}

void StringCacheBridge::RemoveString(int id) {
    Store(s_cacheStr).erase(id);
}

void StringCacheBridge::RemoveStringFromArr(int id) {
    auto& texts = Store(s_cacheStrArr);
    // Empties the slot but keeps it, so the texts behind it don't change their ids.
    if (id >= 0 && static_cast<std::size_t>(id) < texts.size()) texts[id].reset();
}

void StringCacheBridge::RemoveStringToId(int id) {
    auto& texts = Store(s_cacheStr);
    const auto found = texts.find(id);
    if (found == texts.end()) return;
    // The reverse entry goes first, because its key is the text that the next line destroys.
    Store(s_cacheStrToId).erase(found->second);
    texts.erase(found);
}

}  // namespace script
