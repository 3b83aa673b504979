/*
 * Loads the language configuration, then the fonts and the dictionary that the current language
 * needs. Start asks for the configuration; its answer in OnLoaded hands the entries to
 * LanguageManager and starts LoadLanguage, whose answers come back to OnLoaded too and tick off
 * items_. IsDone and Progress read the same ids and items, so they can be asked at any point
 * between.
 */
#include "core/language/LanguageLoader.h"

#include <algorithm>

#include "core/config/ConfigNames.h"
#include "core/config/GameConfig.h"
#include "core/language/LanguageJson.h"
#include "core/language/LanguageManager.h"
#include "core/language/Localization.h"
#include "core/stream/QelmarStream.h"
#include "engine/log/Log.h"
#include "engine/strings/Utf8.h"

namespace core {
namespace {

constexpr float kConfigPart = 0.1f;
constexpr int kFirstFont = static_cast<int>(DynamicResId::Font), kFontCount = 100;

// Only the list's names are put in small letters; the caller does so for lowerName.
bool Names(const std::vector<std::string>& list, const std::string& lowerName) {
    return std::ranges::any_of(list, [&](const std::string& name) { return engine::ToLower(name) == lowerName; });
}

}  // namespace

ENGINE_DEFINE(PreloadTask, TrackedObject, "Tessark.ResourceSystem.PreloadTask") {}
ENGINE_DEFINE(LanguageLoader, PreloadTask, "Tessark.CommonSystem.Language.LanguageLoader") {}

void LanguageLoader::Start() {
    if (configId_ != 0 || dictionaryId_ != 0) return engine::Log::Error("错误，须先卸载cfg资源");
    items_.clear();
    // Stored before Load, which may answer at once: OnLoaded knows the configuration by this id.
    // With 0 nothing is loaded, and the task counts as done.
    configId_ = Ask<LanguageResources>().FindResource("custom_1");
    if (configId_ != 0) Load(configId_);
}

void LanguageLoader::Load(int id) {
    Ask<LanguageResources>().Load(id, {shared_from_this(), &LanguageLoader::OnLoaded});
}

void LanguageLoader::OnLoaded(const LanguageResources::Loaded& resource) {
    if (resource.id == configId_) {
        ReadConfig(resource);
        // Released only after reading, as the stream is valid until then. A failed configuration
        // goes on to LoadLanguage too, with the entries that the manager already has.
        Ask<LanguageResources>().Release(std::exchange(configId_, 0));
        return LoadLanguage();
    }
    // No return here: the dictionary is also an item, and the loop below marks it done by the
    // resource's id. A failed load is marked as well, so it can't hold up IsDone.
    if (resource.id == dictionaryId_) {
        Localization::Instance->LoadDictionary(resource.stream);
        Ask<LanguageResources>().Release(std::exchange(dictionaryId_, 0));
    }
    for (Item& item : items_)
        if (item.id == resource.id) item.done = true;
}

void LanguageLoader::ReadConfig(const LanguageResources::Loaded& resource) {
    if (!resource.stream)
        return engine::Log::Error("加载语言配置失败！流为空 " + resource.name +
                                  " resState:" + std::to_string(resource.state));
    try {
        auto entries = LanguageJson::ReadLanguageEntries(resource.stream->ReadString());
        if (LanguageManager::Instance) LanguageManager::Instance->SetLanguageEntries(std::move(entries));
    } catch (const std::exception& error) {
        return engine::Log::Error("加载语言配置失败！" + resource.name + " " + error.what());
    }
}

void LanguageLoader::LoadLanguage() {
    const LanguageManager* languages = LanguageManager::Instance;
    const LanguageEntry* entry = languages ? languages->GetLanguageEntry() : nullptr;
    for (int id = kFirstFont; id < kFirstFont + kFontCount && !GameConfig::UseDevelop(); ++id) {
        const std::string name = engine::ToLower(Ask<LanguageResources>().FontResourceName(id));
        if (name.empty()) continue;
        // Without an entry each font found is loaded, otherwise only those that the entry names.
        if (!entry || Names(entry->fontResources, name) || Names(entry->addedFontResources, name))
            items_.push_back({id});
    }
    if (!entry) {
        engine::Log::Error("the language res don't contain :  " + (languages ? languages->GetCurrentLanguage() : ""));
    } else if (dictionaryId_ = Ask<LanguageResources>().FindResource(entry->dictionary); dictionaryId_ != 0) {
        items_.push_back({dictionaryId_});
    } else {
        engine::Log::Error("找不到翻译字典资源ID：" + entry->dictionary);
    }
    // Load may answer at once and run OnLoaded, which works on items_, so the loop walks a copy.
    for (const Item& item : std::vector(items_)) Load(item.id);
}

bool LanguageLoader::IsDone() {
    return configId_ == 0 && std::ranges::all_of(items_, &Item::done);
}

float LanguageLoader::Progress() {
    // The configuration counts for a tenth, the items share the rest equally. With two of four
    // items done and a third half loaded, this gives 0.1 + 0.9 * 2.5 / 4 = 0.6625.
    if (configId_ != 0) return kConfigPart * Ask<LanguageResources>().LoadProgress(configId_);
    if (items_.empty()) return 1;
    float sum = 0;
    for (const Item& item : items_) sum += item.done ? 1 : Ask<LanguageResources>().LoadProgress(item.id);
    return kConfigPart + (1 - kConfigPart) * sum / static_cast<float>(items_.size());
}

}  // namespace core
