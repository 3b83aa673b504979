#pragma once

#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace script {

/// Texts that scripts keep under small numbers, and may pass as a number wherever a text is asked for.
///
/// There are two stores, a list and a dictionary; the operations without a store in their name use the one
/// that `useStringArr` chooses. Scripts see and replace both whole. Main thread only.
class StringCacheBridge {
public:
    using Text = std::optional<std::string>;

    static inline auto s_cacheStr = std::make_shared<std::unordered_map<int, std::string>>();
    static inline auto s_cacheStrArr = std::make_shared<std::vector<Text>>(4);
    static inline auto s_cacheStrToId = std::make_shared<std::unordered_map<std::string, int>>();
    static inline bool useStringArr = true;

    /// None where the id has no text.
    static Text GetString(int id);
    static Text GetStringFromArr(int id);
    /// -1 for a text that AddStringToId hasn't got.
    static int GetStringId(const std::string& text);

    /// In the dictionary the first text of an id stays; another one is logged. For the list see AddStringToArr.
    static void AddString(int id, const std::string& text);
    /// Throws engine::ArgumentError for ids below 0 or above a million.
    static void AddStringToArr(int id, const std::string& text);
    /// To the dictionary, and the other way round.
    static void AddStringToId(int id, const std::string& text);

    static void RemoveString(int id);  ///< from the dictionary
    static void RemoveStringFromArr(int id);
    static void RemoveStringToId(int id);
    static void TestStr(const std::string&) {}
};

}  // namespace script
