#pragma once

#include <map>

#include "core/objects/Service.h"
#include "core/service/Provided.h"
#include "engine/text/Font.h"
#include "resource/items/ResourceManager.h"
#include "resource/kinds/FontRegistry.h"

namespace ui {

/// The fonts of one name.
struct FontEntry {
    std::map<int, engine::Handle<engine::Font>> fontsBySize;  ///< 0 stands for any
    resource::ResourcePtr FontResource;

    /// Null where there is none of that size.
    engine::Font* GetFont(int size) const;
    /// Of the smallest size.
    engine::Font* FirstFont() const { return fontsBySize.empty() ? nullptr : fontsBySize.begin()->second.Get(); }
};

/// The fonts that labels find by name, whatever its capitals: one for all sizes, or one for each.
///
/// Fonts enter when their resource is loaded, and leave with it. Main thread only.
class FontRegistry : public core::Service<FontRegistry>, public resource::FontRegistry {
    ENGINE_TYPE(FontRegistry);

public:
    FontRegistry();

    /// Size 0 stands for any.
    void AddFont(const std::string& name, int size, engine::Handle<engine::Font> font,
                 const resource::ResourcePtr& owner) override;
    /// By their names in small letters.
    const std::map<std::string, FontEntry>& fonts() const { return fonts_; }
    /// None where there is none of that size.
    engine::Font* GetFont(const std::string& name, int size) const;
    engine::Font* GetFontByResourceName(const std::string& resourceName, int size) const;

    /// The resource of a font by the font's name; 0 where there is none.
    int FindFontResourceId(const std::string& name) const;
    bool IsFontName(const std::string& name) const { return FindFontResourceId(name) > 0; }
    /// False for a name that no font has.
    bool LoadFont(const std::string& name, const resource::ResLoadedCallback& callback);
    bool LoadFontById(int id, const resource::ResLoadedCallback& callback);

    /// Gives the resource back. The name has to be in small letters.
    void RemoveFont(const std::string& name);
    /// Forgets the fonts of a resource that goes.
    void RemoveOtherFont(const resource::ResourcePtr& owner) override;

    /// Languages and their styles find fonts here from now on.
    void InitSingleton() override;
    void UnInitSingleton() override;

private:
    std::map<std::string, FontEntry> fonts_;
    core::Provided<resource::FontRegistry> provided_{*this};
};

}  // namespace ui
