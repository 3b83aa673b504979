#pragma once

#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/language/LanguageEntry.h"
#include "core/objects/Service.h"
#include "engine/objects/Delegate.h"

namespace core {

/// Knows the languages that the client offers, the chosen one, and the fonts that it needs.
///
/// The build configuration brings the list of languages, the LanguageLoader what belongs to each.
/// Main thread only.
class LanguageManager : public Service<LanguageManager> {
    ENGINE_TYPE(LanguageManager);

public:
    using Entries = std::map<std::string, LanguageEntry>;

    LanguageManager();

    /// Labels and images are translated: a language has been set.
    static inline bool s_bLabelLanguage = false, s_bImageLanguage = false;

    /// "code|name;code|name"; the first one is the default language. Errors are logged.
    void ParseLanguageList(std::string_view text);
    /// Codes and names, in the order of the list.
    const std::vector<std::pair<std::string, std::string>>& GetLanguageList() const { return languages_; }

    void SetLanguage(std::string code);
    const std::string& GetCurrentLanguage() const { return current_; }
    /// Chooses the device's language where none is set yet, or else the default one.
    const std::string& GetSystemLanguage();

    void SetLanguageEntries(Entries entries) { entries_ = std::move(entries); }
    /// Of the current language; null without one.
    const LanguageEntry* GetLanguageEntry() const;

    /// The font that the current language uses in place of this one.
    std::string MapFontName(const std::string& name) const;
    engine::AnyHandle GetFont(const std::string& name) const;
    /// Answers GetFont: a font by its name in small letters.
    static inline engine::Delegate<engine::AnyHandle(const std::string& name, int size)> FindFont;

    /// One language a row: the fields of LanguageEntry in their order, lists parted by ";".
    static Entries ParseLanguageTable(int rowCount, const engine::Delegate<std::string(int row, int column)>& cell);

    void InitSingleton() override {}
    void UnInitSingleton() override {}

private:
    bool IsListed(std::string_view code) const;

    std::vector<std::pair<std::string, std::string>> languages_;
    std::string default_, current_;
    Entries entries_;
};

}  // namespace core
