#pragma once

#include "resource/items/ResourceItem.h"
#include "resource/kinds/FontLoaders.h"

namespace resource {

/// A font: one that draws its characters in any size, or pictures of characters in a few.
class FontResource : public ResourceItem {
    ENGINE_TYPE(FontResource);

public:
    using ResourceItem::ResourceItem;

    /// Of the font that the next instance is, where the characters are pictures. 0 for the first there is.
    int FontSize = 0;

    /// Reads pictures of characters.
    bool Parse() override;
    void OnAssetLoaded(engine::Object* asset) override;
    engine::Value Instantiate(core::CameraLayer layer) override;

protected:
    void ReleaseAssets() override;

    engine::Handle<engine::Font> font_;
    CachedFonts cachedFonts_;

private:
    engine::Font* MakeFont(const CachedFontInfo& info);

    std::map<int, engine::Handle<engine::Font>> fontsBySize_;
};

/// On devices, the font itself.
class BundleFontResource : public FontResource {
    ENGINE_TYPE(BundleFontResource);

public:
    using FontResource::FontResource;
    ResFormat Format() const override;
    bool Parse() override { return true; }
    bool IsLoaded() const override { return static_cast<bool>(font_); }
};

/// In browsers, pictures of characters.
class WebFontResource : public FontResource {
    ENGINE_TYPE(WebFontResource);

public:
    using FontResource::FontResource;
    ResFormat Format() const override;
    bool IsLoaded() const override { return !cachedFonts_.empty(); }
};

/// In the web player, either of them.
class WebPlayerFontResource : public FontResource {
    ENGINE_TYPE(WebPlayerFontResource);

public:
    static inline bool s_webPlayerBundleFont = true;

    using FontResource::FontResource;
    ResFormat Format() const override;
    bool Parse() override { return s_webPlayerBundleFont || FontResource::Parse(); }
    bool IsLoaded() const override { return s_webPlayerBundleFont ? static_cast<bool>(font_) : !cachedFonts_.empty(); }
};

/// The class that this platform's fonts have.
ResourcePtr MakeFontResource(ResInfoPtr info);

}  // namespace resource
