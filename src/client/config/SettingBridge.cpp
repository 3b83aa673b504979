#include "client/config/SettingBridge.h"

#include <optional>
#include <unordered_map>

#include "client/config/ConfigLines.h"
#include "client/config/LoginBridge.h"
#include "data/table/ConvertUtil.h"
#include "engine/log/Log.h"
#include "engine/objects/Guard.h"

namespace client {
namespace {

constexpr const char* kFile = "zrstg.a";
constexpr int kOverwriteLimit = 1000;

struct Settings {
    std::vector<std::pair<std::string, std::string>> entries;
    std::unordered_map<std::string, std::size_t> places;
    int overwriteCount = 0;

    /// True where the key had a value.
    bool Set(const std::string& key, const std::string& value) {
        auto [place, isNew] = places.try_emplace(key, entries.size());
        if (isNew)
            entries.emplace_back(key, value);
        else
            entries[place->second].second = value;
        return !isNew;
    }
};

std::optional<Settings>& Store() {
    static std::optional<Settings>& store = *new std::optional<Settings>;
    return store;
}

std::string Record(const std::string& key, const std::string& value) {
    return key + "\t" + value + "\n";
}

void RewriteFile(const Settings& settings) {
    std::string text;
    for (const auto& [key, value] : settings.entries) text += Record(key, value);
    LoginBridge::SaveInfo(kFile, text);
}

Settings& Load() {
    std::optional<Settings>& store = Store();
    if (store) return *store;
    const std::string text = LoginBridge::LoadSavedInfo(kFile).value_or("");
    store.emplace();
    int duplicates = 0;
    for (const std::string& line : data::ConvertUtil::Split(text, '\n')) {
        const std::vector<std::string> pieces = data::ConvertUtil::Split(line, '\t');
        if (pieces.size() == 2) duplicates += store->Set(pieces[0], pieces[1]);
    }
    // Shorter is nicer, but a full disk mustn't keep anybody from his settings.
    if (duplicates > kOverwriteLimit) engine::Guard("settings", [&] { RewriteFile(*store); });
    return *store;
}

bool IsStorable(const std::string& text, const char* label) {
    for (auto [character, name] : {std::pair('\t', "\\t"), std::pair('\n', "\\n")}) {
        if (text.find(character) == text.npos) continue;
        engine::Log::Error(std::string("保存本地变量，含有非法字符") + name + label + text);
        return false;
    }
    return true;
}

}  // namespace

std::string SettingBridge::ReadValue(const std::string& key) {
    const Settings& settings = Load();
    auto place = settings.places.find(key);
    return place == settings.places.end() ? "" : settings.entries[place->second].second;
}

void SettingBridge::SetValue(const std::string& key, const std::string& value) {
    if (!IsStorable(key, "， key:") || !IsStorable(value, ", value:")) return;
    Settings& settings = Load();
    if (settings.Set(key, value) && ++settings.overwriteCount >= kOverwriteLimit) {
        settings.overwriteCount = 0;
        return RewriteFile(settings);
    }
    const bool isCut = EndsInsideLine(LoginBridge::SettingFolder() + kFile);
    LoginBridge::AppendInfo(kFile, (isCut ? "\n" : "") + Record(key, value));
}

const std::vector<std::pair<std::string, std::string>>& SettingBridge::keyvalue() {
    return Load().entries;
}

void SettingBridge::Forget() {
    Store().reset();
}

}  // namespace client
