/*
 * Keeps the texts by key and answers with the one for the current language and control scheme. The
 * first question loads the table or, failing that, the stored language's list; choosing a language
 * then only moves s_column, while Set replaces the list in s_single. Get falls back step by step:
 * the text for the device, the plain one, the first language's, the key. Changes of language are
 * saved and told to onLocalize first, then to the nodes, with s_tells marking that listeners are
 * running.
 */
#include "ui/language/Localization.h"

#include <algorithm>

#include "engine/host/Preferences.h"
#include "engine/log/Log.h"
#include "ui/base/UIQuestions.h"
#include "ui/language/ByteLineReader.h"
#include "ui/widget/UIRoot.h"

namespace ui {
namespace {

constexpr const char* kSetting = "Language";

std::string StoredLanguage(const std::string& fallback = "English") {
    return engine::Preferences::GetText(kSetting, fallback);
}

}  // namespace

void Localization::Tell() {
    if (s_tells) return;  // whoever is told adds texts
    s_tells = true;
    onLocalize();
    // Cleared before the broadcast, so a language chosen by a node that hears OnLocalize is told
    // in its turn.
    s_tells = false;
    UIRoot::Broadcast("OnLocalize");
}

void Localization::EnsureData() {
    if (!s_loaded) LoadDictionary(StoredLanguage());
}

bool Localization::LoadDictionary(std::string name) {
    // The flag goes up before loading, so the table is asked for once, even if that fails, and a
    // question from within the load doesn't start another. Later calls go straight to the list of
    // the named language.
    if (!std::exchange(s_loaded, true) && LoadCsv(loadFunction("Localization"))) return true;
    if (name.empty()) name = s_current;
    std::string bytes = name.empty() ? "" : loadFunction(name);
    if (bytes.empty()) return false;
    Load(name, bytes);
    return true;
}

void Localization::Load(const std::string& name, const std::string& bytes) {
    Set(name, ByteLineReader(bytes).ReadKeyValueTable());
}

void Localization::Set(const std::string& languageName, Texts texts) {
    s_current = languageName;
    engine::Preferences::SetText(kSetting, languageName);
    s_single = std::move(texts);
    s_loaded = s_isList = true;
    // Get looks the column up anew once it is negative.
    s_column = -1;
    s_languages = {languageName};
    Tell();
}

// ---- Languages ----

const Localization::Table& Localization::dictionary() {
    EnsureData();
    return s_table;
}

const std::vector<std::string>& Localization::knownLanguages() {
    EnsureData();
    return s_languages;
}

const std::string& Localization::language() {
    if (s_current.empty()) {
        std::string stored = StoredLanguage();
        SelectLanguage(stored);
        // With nothing loaded the stored name still becomes the current one, so the load isn't
        // tried again at each call.
        if (s_current.empty()) s_current = stored;
    }
    return s_current;
}

int Localization::FindColumn(const std::string& name) {
    auto found = std::find(s_languages.begin(), s_languages.end(), name);
    return found == s_languages.end() ? -1 : static_cast<int>(found - s_languages.begin());
}

bool Localization::SelectLanguage(const std::string& name) {
    if (name.empty()) return !s_single.empty();
    if (s_table.empty() && !LoadDictionary(name)) return false;
    // Where a list was loaded there is no table and SelectColumn fails; the name that Set has made
    // current then tells success.
    return SelectColumn(name) || name == s_current;
}

bool Localization::SelectColumn(const std::string& name) {
    int column = FindColumn(name);
    if (s_table.empty() || column < 0) return false;
    s_single.clear();
    s_column = column;
    s_current = name;
    engine::Preferences::SetText(kSetting, name);
    Tell();
    return true;
}

void Localization::AddLanguage(const std::string& name) {
    s_languages.push_back(name);
    for (auto& [key, texts] : s_table) {
        // Rows get the first language's text in the new column: {"Yes", "Ja"} becomes {"Yes",
        // "Ja", "Yes"}.
        std::string first = texts.empty() ? "" : texts.front();
        texts.resize(s_languages.size(), first);
    }
}

// ---- Texts ----

bool Localization::LoadCsv(const std::string& bytes, bool merge) {
    ByteLineReader reader(bytes);
    std::optional<std::vector<std::string>> header = reader.ReadCsvRow();
    if (!header || header->size() < 2) return false;
    header->erase(header->begin());

    // A table loaded by a listener of onLocalize is merged even when not asked for, or it would
    // wipe out what other listeners have just added.
    bool merges = s_loaded && (merge || s_tells) && !s_languages.empty();
    if (merges) {
        for (const std::string& name : *header)
            if (FindColumn(name) < 0) AddLanguage(name);
    } else {
        s_isList = false;
        s_table.clear();
        s_languages = *header;
        if (s_current.empty()) s_current = StoredLanguage(header->front());
        s_loaded = true;
        s_column = FindColumn(s_current);
    }
    while (std::optional<std::vector<std::string>> row = reader.ReadCsvRow()) {
        if (row->size() < 2 || row->front().empty()) continue;
        auto [place, isNew] = s_table.try_emplace(row->front());
        if (!isNew && !merges) engine::Log::Warning("Localization key " + row->front() + " isalready present");
        // A repeated key in a fresh table starts blank again, so the last row wins as a whole. A
        // merged row keeps its texts in languages that the new header doesn't name.
        if (isNew || !merges) place->second.assign(s_languages.size(), "");
        for (std::size_t i = 0; i < header->size() && i + 1 < row->size(); ++i)
            place->second[static_cast<std::size_t>(FindColumn((*header)[i]))] = (*row)[i + 1];
    }
    if (!s_tells) {
        s_tells = true;
        onLocalize();
        s_tells = false;
    }
    return true;
}

void Localization::SetValue(const std::string& languageName, const std::string& key, const std::string& value) {
    if (FindColumn(languageName) < 0) AddLanguage(languageName);
    std::vector<std::string>& texts = s_table[key];
    texts.resize(s_languages.size());
    texts[static_cast<std::size_t>(FindColumn(languageName))] = value;
}

void Localization::SetReplacement(const std::string& key, const std::string& value) {
    value.empty() ? void(s_replacements.erase(key)) : void(s_replacements[key] = value);
}

/// Null where there is none in this language.
const std::string* Localization::Find(const std::string& key) {
    if (auto found = s_replacements.find(key); found != s_replacements.end()) return &found->second;
    // A language's own list goes before a table that was made for others.
    if (auto found = s_single.find(key); s_isList && found != s_single.end()) return &found->second;
    // A column of -1 turns into the largest number and so fails the check of the row's size.
    auto column = static_cast<std::size_t>(s_column);
    if (auto row = s_table.find(key); row != s_table.end() && column < row->second.size()) return &row->second[column];
    auto found = s_single.find(key);
    return found != s_single.end() ? &found->second : nullptr;
}

std::string Localization::Get(const std::string& key) {
    if (key.empty()) return {};
    EnsureData();
    if (s_languages.empty()) {
        engine::Log::Error("No localization data present");
        return key;
    }
    if (s_column < 0) s_column = FindColumn(language());
    if (s_column < 0) {
        engine::Log::Warning("Language not found: " + s_current);
        // The first language stands in from here on, so the warning comes once. It isn't saved:
        // the stored choice survives for the next run.
        s_column = 0;
        s_current = s_languages.front();
    }
    ControlScheme scheme = core::Ask<UICameras>().Scheme();
    if (scheme != ControlScheme::eMouse)
        if (const std::string* text = Find(key + (scheme == ControlScheme::eTouch ? " Mobile" : " Controller")))
            return *text;
    const std::string* text = Find(key);
    if (text && !text->empty()) return *text;
    auto row = s_table.find(key);
    // For a blank translation the first language steps in: {"Yes", ""} gives "Yes" in column 1.
    // The key is shown only if no text was found at all.
    return row != s_table.end() && !row->second.empty() ? row->second.front() : text ? *text : key;
}

bool Localization::Exists(const std::string& key) {
    EnsureData();
    // A row counts even if its text in the current language is blank.
    for (const std::string& name : {key + " Mobile", key})
        if (s_table.contains(name) || s_single.contains(name)) return true;
    return false;
}

}  // namespace ui
