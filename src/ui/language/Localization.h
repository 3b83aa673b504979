#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/objects/Delegate.h"

namespace ui {

/// The texts of interfaces that bring their own translations, by key. The client's languages are core::Localization.
///
/// They come from one table with a column for each language, or from one list for each. The language is remembered
/// between runs; choosing one sends "OnLocalize" to all nodes of the interface. Main thread only.
class Localization {
public:
    using Texts = std::map<std::string, std::string>;
    /// Rows by key, with a text for each of the known languages.
    using Table = std::map<std::string, std::vector<std::string>>;

    /// Gives the bytes of a named text: "Localization" is the table, a language's name its list. Empty where there is
    /// none.
    static inline engine::Delegate<std::string(const std::string& name)> loadFunction;
    static inline engine::Delegate<void()> onLocalize;

    /// The key itself where there is no text. For fingers and for game controllers a text of its own goes first, if
    /// there is one: "key Mobile" and "key Controller".
    static std::string Get(const std::string& key);
    static bool Exists(const std::string& key);

    static constexpr bool isActive = true;
    static const std::string& language();
    static void SetLanguage(const std::string& name) { SelectLanguage(name); }
    static const std::vector<std::string>& knownLanguages();
    /// False for an unknown one: the texts stay as they are.
    static bool SelectLanguage(const std::string& name);

    static const Table& dictionary();
    /// False for a text that is no table. Merged, it adds to the rows and languages that are there.
    static bool LoadCsv(const std::string& bytes, bool merge = false);
    static void Load(const std::string& name, const std::string& bytes);
    static void Set(const std::string& languageName, Texts texts);
    /// Into the table; an unknown language becomes its last column.
    static void SetValue(const std::string& languageName, const std::string& key, const std::string& value);
    static void SetSingleValue(const std::string& key, const std::string& value) { s_single[key] = value; }
    /// Goes before all other texts; an empty value takes it away.
    static void SetReplacement(const std::string& key, const std::string& value);
    static void ClearReplacements() { s_replacements.clear(); }

private:
    static void EnsureData();
    static bool LoadDictionary(std::string name);
    static bool SelectColumn(const std::string& name);
    static int FindColumn(const std::string& name);
    static void AddLanguage(const std::string& name);
    static const std::string* Find(const std::string& key);
    static void Tell();

    static inline Table s_table;
    static inline Texts s_single, s_replacements;
    static inline std::vector<std::string> s_languages;
    static inline std::string s_current;
    static inline int s_column = -1;
    static inline bool s_loaded = false, s_isList = false, s_tells = false;
};

}  // namespace ui
