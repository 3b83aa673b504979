/*
 * Finds fonts by name and size or by resource name, and passes requests to load and unload them to
 * the resource manager. Loading adds nothing by itself: a font can be found once AddFont has been
 * called for it. Between InitSingleton and UnInitSingleton, LanguageManager finds its fonts here
 * too.
 */
#include "ui/font/FontRegistry.h"

#include "core/language/LanguageManager.h"
#include "engine/strings/Utf8.h"

namespace ui {
namespace {

constexpr int kFirstFont = 61, kLastFont = 159;  ///< the resources that are fonts

}  // namespace

ENGINE_DEFINE(FontRegistry, core::Singleton, "Tessark.CommonSystem.TskFont.FontRegistry") {
    type.Method("GetFont", &FontRegistry::GetFont)
        .Method("GetFontByResourceName", &FontRegistry::GetFontByResourceName)
        .Method("FindFontResourceId", &FontRegistry::FindFontResourceId)
        .Method("IsFontName", &FontRegistry::IsFontName)
        .Method("RemoveFont", &FontRegistry::RemoveFont);
}

FontRegistry::FontRegistry() : Service(true, 11, core::eCustomFontManager) {}

void FontRegistry::InitSingleton() {
    core::LanguageManager::FindFont = [this](const std::string& name, int size) -> engine::AnyHandle {
        return GetFont(name, size);
    };
}

void FontRegistry::UnInitSingleton() {
    // The function holds this registry's address and must not outlive it.
    core::LanguageManager::FindFont = nullptr;
}

// An exact size wins over size 0. With fonts for 0 and 24, asking for 24 gives its own and 30
// gives the one for 0; with 24 alone, 30 gives null.
engine::Font* FontEntry::GetFont(int size) const {
    auto found = fontsBySize.find(size);
    if (found == fontsBySize.end()) found = fontsBySize.find(0);
    return found == fontsBySize.end() ? nullptr : found->second.Get();
}

void FontRegistry::AddFont(const std::string& name, int size, engine::Handle<engine::Font> font,
                           const resource::ResourcePtr& owner) {
    FontEntry& entry = fonts_[engine::ToLower(name)];
    entry.fontsBySize[size] = font;
    // The first owner stays, even if a later size comes from another resource. Removal goes by
    // this owner.
    if (!entry.FontResource) entry.FontResource = owner;
}

engine::Font* FontRegistry::GetFont(const std::string& name, int size) const {
    auto found = fonts_.find(engine::ToLower(name));
    return found == fonts_.end() ? nullptr : found->second.GetFont(size);
}

engine::Font* FontRegistry::GetFontByResourceName(const std::string& resourceName, int size) const {
    // Stops at the first name whose resource matches, even if that entry has no font of the size
    // and the result is null.
    for (const auto& [name, entry] : fonts_)
        if (entry.FontResource && entry.FontResource->name() == resourceName) return entry.GetFont(size);
    return nullptr;
}

int FontRegistry::FindFontResourceId(const std::string& name) const {
    resource::ResourceManager* resources = resource::ResourceManager::Instance;
    std::string wanted = engine::ToLower(name);
    // Each call walks the range, both ends included, until a name matches. Without a resource
    // manager the loop doesn't start and the result is 0.
    for (int id = kFirstFont; resources && id <= kLastFont; ++id)
        if (engine::ToLower(resources->GetResName(id)) == wanted) return id;
    return 0;
}

bool FontRegistry::LoadFont(const std::string& name, const resource::ResLoadedCallback& callback) {
    int id = FindFontResourceId(name);
    return id > 0 && LoadFontById(id, callback);
}

bool FontRegistry::LoadFontById(int id, const resource::ResLoadedCallback& callback) {
    resource::ResourceManager* resources = resource::ResourceManager::Instance;
    return resources && resources->LoadResourceById(id, callback);
}

void FontRegistry::RemoveFont(const std::string& name) {
    auto found = fonts_.find(name);
    if (found == fonts_.end()) return;
    // Copied first, because erasing the entry destroys its own pointer to the resource.
    resource::ResourcePtr owner = found->second.FontResource;
    fonts_.erase(found);
    if (owner && resource::ResourceManager::Instance) resource::ResourceManager::Instance->UnloadResource(owner);
}

void FontRegistry::RemoveOtherFont(const resource::ResourcePtr& owner) {
    // One resource may own several names, and all of them go.
    std::erase_if(fonts_, [&](const auto& font) { return font.second.FontResource == owner; });
}

}  // namespace ui
