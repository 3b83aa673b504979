/*
 * Keeps a font resource in one of two shapes: a font asset out of a bundle, or pictures of
 * characters from which fonts are made on demand. Asset loading fills font_, Parse fills
 * cachedFonts_, and Instantiate prefers the former and otherwise makes one font for each size
 * asked for. What is made or loaded is announced to the font registry, with the resource as owner,
 * and withdrawn again in ReleaseAssets. The derived classes settle which shape a platform uses.
 */
#include "resource/kinds/FontResource.h"

#include <algorithm>

#include "core/config/GameConfig.h"
#include "core/config/PlatformHolder.h"
#include "core/log/FrameworkLog.h"
#include "core/service/Provided.h"
#include "engine/log/Log.h"
#include "engine/text/Font.h"
#include "resource/kinds/FontRegistry.h"
#include "resource/questions/ShaderRegistry.h"

namespace resource {

using core::FrameworkLog;
using core::GameConfig;
using engine::Font;

namespace {

constexpr int kFontShader = 33205;

// Accepts fonts and forgets them, so a caller that gets this registry needs no check of its own.
class NoFonts : public FontRegistry {
    void AddFont(const std::string&, int, engine::Handle<Font>, const ResourcePtr&) override {}
    void RemoveOtherFont(const ResourcePtr&) override {}
};

}  // namespace

FontRegistry& FontRegistry::Nobody() {
    static NoFonts nobody;
    return nobody;
}

ENGINE_DEFINE(FontResource, ResourceItem, "Tessark.ResourceSystem.FontResource") {}
ENGINE_DEFINE(BundleFontResource, FontResource, "Tessark.ResourceSystem.BundleFontResource") {}
ENGINE_DEFINE(WebFontResource, FontResource, "Tessark.ResourceSystem.WebFontResource") {}
ENGINE_DEFINE(WebPlayerFontResource, FontResource, "Tessark.ResourceSystem.WebPlayerFontResource") {}

// An absent or empty stream fails before a loader is made. The loader reads everything in one
// step, and the entries are shared pointers, so they outlive it.
bool FontResource::Parse() {
    if (!m_dataStream || m_dataStream->Length() == 0) return false;
    CachedFontLoader loader(name(), m_dataStream, ResID());
    loader.ParseStep(0, 0);
    cachedFonts_ = loader.Fonts();
    if (cachedFonts_.empty()) engine::Log::Error("font num is 0: " + name());
    return !cachedFonts_.empty();
}

// The first font asset wins; later ones and assets of other types are passed over. Size 0
// registers it for any size, since it draws them all.
void FontResource::OnAssetLoaded(engine::Object* asset) {
    if (font_ || !asset->GetType().Is(engine::TypeOf<Font>())) return;
    font_ = static_cast<Font*>(asset);
    core::Ask<FontRegistry>().AddFont(font_->name, 0, font_, shared_from_this());
}

engine::Value FontResource::Instantiate(core::CameraLayer layer) {
    ResourceItem::Instantiate(layer);
    if (font_) return font_;
    // A reference into the map, so the assignment below fills the entry for this size. With no
    // cached fonts an empty entry stays behind, which ReleaseAssets has to skip.
    engine::Handle<Font>& font = fontsBySize_[FontSize];
    if (font || cachedFonts_.empty()) return font;
    auto info = FontSize == 0
                    ? cachedFonts_.begin()
                    : std::ranges::find(cachedFonts_, FontSize, [](const auto& each) { return each->fontSize; });
    if (info == cachedFonts_.end()) {
        FrameworkLog::Warning(" Use defualt font because can not get font: " + name() +
                              ", size: " + std::to_string(FontSize));
        // The substitute is stored and registered under the size asked for. With sizes 20 and 30
        // cached, a request for 24 makes the font of 20 and files it under 24, so the next request
        // finds it without another warning.
        info = cachedFonts_.begin();
    }
    font = MakeFont(**info);
    core::Ask<FontRegistry>().AddFont((*info)->name(), FontSize, font, shared_from_this());
    return font;
}

// Each font gets a material of its own, while the texture is the one that the cached info refers
// to. The info's own name comes before its aliases.
Font* FontResource::MakeFont(const CachedFontInfo& info) {
    std::vector<std::string> names{info.name()};
    names.insert(names.end(), info.aliasNames.begin(), info.aliasNames.end());
    auto* material = engine::Create<engine::Material>(core::Ask<ShaderRegistry>().GetShader(kFontShader).Get());
    material->SetMainTexture(info.texture);
    return engine::Create<Font>(std::move(names), material, info.characterInfos);
}

void FontResource::ReleaseAssets() {
    DestroyAsset(font_);
    for (const auto& [size, font] : fontsBySize_) {
        if (!font) continue;
        // The material goes first because it is reached through the font.
        engine::DestroyImmediate(font->GetMaterial());
        engine::DestroyImmediate(font);
    }
    fontsBySize_.clear();
    cachedFonts_.clear();
    core::Ask<FontRegistry>().RemoveOtherFont(shared_from_this());
}

ResFormat BundleFontResource::Format() const {
    return {.file = GameConfig::UseDevelop() ? ResFormat::eBytes : ResFormat::eBundle,
            .isCompressed = false,
            .keepsBundle = true};
}

ResFormat WebFontResource::Format() const {
    return {.file = ResFormat::eBytes, .isCompressed = true};
}

// Format, Parse and IsLoaded go by the same static switch, so it has to keep its value from the
// choice of the file to the end of the load.
ResFormat WebPlayerFontResource::Format() const {
    if (s_webPlayerBundleFont) return {.file = ResFormat::eBundle, .isCompressed = false};
    return {.file = ResFormat::eBytes, .isCompressed = true};
}

ResourcePtr MakeFontResource(ResInfoPtr info) {
    if (IsWebPlatform()) return std::make_shared<WebFontResource>(std::move(info));
    if (core::PlatformHolder::EngineRuntimePlatform() == core::PlatformType::eWebGLEngine)
        return std::make_shared<WebPlayerFontResource>(std::move(info));
    return std::make_shared<BundleFontResource>(std::move(info));
}

}  // namespace resource
