/*
 * Keeps the offered languages, the current code and the entry of each language, and answers from
 * them which font to use. ParseLanguageList has to run before GetSystemLanguage, which checks
 * codes against the list and falls back to its first one. The entries come separately through
 * SetLanguageEntries; until then GetLanguageEntry gives null and fonts keep their names.
 */
#include "core/language/LanguageManager.h"

#include <algorithm>
#include <ranges>

#include "core/enums/ServiceTypes.h"
#include "core/log/FrameworkLog.h"
#include "engine/host/Application.h"
#include "engine/log/Log.h"
#include "engine/strings/Utf8.h"

namespace core {
namespace {

using Texts = std::vector<std::string>;

/// Empty parts count; an empty text has none.
Texts Split(std::string_view text, char separator) {
    Texts parts;
    // "a;" gives "a" and an empty part, so a separator at the end counts.
    for (auto part : std::views::split(text, separator)) parts.emplace_back(part.begin(), part.end());
    return parts;
}

// These codes have to match those in the language list. A language without a case gives an empty
// code, which GetSystemLanguage replaces by the default.
std::string_view CodeOf(engine::SystemLanguage language) {
    using enum engine::SystemLanguage;
    switch (language) {
        case English:
            return "english";
        case French:
            return "french";
        case German:
            return "german";
        case Japanese:
            return "japan";
        case Korean:
            return "korea";
        case Portuguese:
            return "portuguesa";
        case Russian:
            return "russia";
        case Spanish:
            return "spain";
        case Thai:
            return "thailand";
        case Turkish:
            return "turkey";
        case Vietnamese:
            return "vietnam";
        case ChineseTraditional:
            return "taiwan";
        default:
            return {};
    }
}

}  // namespace

ENGINE_DEFINE(LanguageManager, Singleton, "Tessark.CommonSystem.Language.LanguageManager") {}

LanguageManager::LanguageManager() : Service(true, SingletonUpdateType::eLanguageSingleton, eLanguageSingleton) {}

bool LanguageManager::IsListed(std::string_view code) const {
    return std::ranges::any_of(languages_, [code](const auto& language) { return language.first == code; });
}

// A malformed part ends the parsing, but the languages before it stay. The list isn't cleared
// first: a second call adds to it and takes known codes for duplicates.
void LanguageManager::ParseLanguageList(std::string_view text) {
    const std::string error = "语言配置错误！" + std::string(text);
    if (text.empty()) return engine::Log::Error(error);
    bool isFirst = true;
    for (const std::string& part : Split(text, ';')) {
        Texts pair = Split(part, '|');
        if (pair.size() != 2) return engine::Log::Error(error);
        // Taken before the pair is moved into the list below.
        if (std::exchange(isFirst, false)) default_ = pair[0];
        if (IsListed(pair[0]))
            engine::Log::Error("语言配置错误！， 重复配置" + pair[0]);
        else
            languages_.emplace_back(std::move(pair[0]), std::move(pair[1]));
    }
}

// The code isn't checked against the list; GetSystemLanguage does that. An empty one switches the
// translation of labels and images off.
void LanguageManager::SetLanguage(std::string code) {
    current_ = std::move(code);
    s_bLabelLanguage = s_bImageLanguage = !current_.empty();
}

// With "english" first in the list and "thailand" also in it, a Thai device gets "thailand" and
// one without a code gets "english". A code set earlier is kept if it is listed. This writes
// current_ directly, so the flags of SetLanguage don't change.
const std::string& LanguageManager::GetSystemLanguage() {
    auto useDefault = [this](std::string_view refused) {
        FrameworkLog::Warning("don't support language " + std::string(refused) + ", use " + default_ + "instead");
        current_ = default_;
    };
    if (current_.empty()) {
        const engine::SystemLanguage language = engine::Application::Language();
        current_ = CodeOf(language);
        if (current_.empty()) useDefault(engine::Application::LanguageName(language));
    }
    if (!IsListed(current_)) useDefault(std::string(current_));
    return current_;
}

// The pointer leads into entries_, so it must not be kept beyond the next SetLanguageEntries.
const LanguageEntry* LanguageManager::GetLanguageEntry() const {
    auto found = entries_.find(current_);
    return found != entries_.end() && !current_.empty() ? &found->second : nullptr;
}

std::string LanguageManager::MapFontName(const std::string& name) const {
    const LanguageEntry* entry = GetLanguageEntry();
    if (!entry) return name;
    // An unknown font gives the size of sourceFonts as index and so keeps its name. The smaller
    // size is the limit because the lists may differ in length: with three sources and two targets
    // the third font stays as it is.
    auto index = static_cast<std::size_t>(std::ranges::find(entry->sourceFonts, name) - entry->sourceFonts.begin());
    return index < std::min(entry->sourceFonts.size(), entry->targetFonts.size()) ? entry->targetFonts[index] : name;
}

engine::AnyHandle LanguageManager::GetFont(const std::string& name) const {
    // Small letters come after the mapping, as sourceFonts are compared with their case.
    return FindFont(engine::ToLower(MapFontName(name)), 0);
}

LanguageManager::Entries LanguageManager::ParseLanguageTable(
    int rowCount, const engine::Delegate<std::string(int row, int column)>& cell) {
    Entries entries;
    for (int row = 0; row < rowCount; ++row) {
        auto list = [&](int column) { return Split(cell(row, column), ';'); };
        LanguageEntry entry{cell(row, 0), list(1), list(2), list(3), list(4), list(5), cell(row, 6)};
        // The entry is copied, not moved, because the checks below still read it. A repeated code
        // keeps its first row.
        auto [added, isNew] = entries.emplace(entry.language, entry);
        if (!isNew) {
            engine::Log::Error("解析Language表时出现错误，重复的Key：" + entry.language);
            continue;
        }
        // Unequal lists are only logged and the entry stays, so whoever pairs them by index has to
        // check the bounds.
        if (entry.sourceFonts.size() != entry.targetFonts.size() ||
            entry.sourceFonts.size() != entry.fontResources.size())
            engine::Log::Error("解析Language表时出现错误， 原字体与新字体个数不匹配！");
        if (entry.addedFonts.size() != entry.addedFontResources.size())
            engine::Log::Error("解析Language表时出现错误， 增加字体与字体资源个数不匹配！");
    }
    return entries;
}

}  // namespace core
