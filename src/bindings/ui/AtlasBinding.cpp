/*
 * Declares atlases and fonts to scripts, both named by findId and index. An atlas can be reached
 * in two ways, through a sprite that uses it or directly, so its functions share one lookup
 * instead of the Component templates that the fonts use. Empty results are turned into nil on the
 * way out.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "ui/font/UIFont.h"
#include "ui/sprite/UISprite.h"

namespace bindings {

namespace {

/// The atlas of a sprite, or the one that is bound itself.
ui::UIAtlas* GetAtlas(int findId, int index) {
    // The lookup uses the base type because two different types are accepted below. The type test
    // before each static_cast decides which one it is.
    engine::Object* bound = Component<engine::Component>::Find(findId, index, kQuietWithoutComponent);
    if (!bound) return nullptr;
    // The result is whatever atlas the sprite has at this moment, so it can change between two
    // calls with the same numbers. Any other type ends in null.
    if (bound->GetType().Is(engine::TypeOf<ui::UISprite>())) return static_cast<ui::UISprite*>(bound)->atlas();
    return bound->GetType().Is(engine::TypeOf<ui::UIAtlas>()) ? static_cast<ui::UIAtlas*>(bound) : nullptr;
}

// For functions that need an atlas. GetAtlas may give null, so the pointer passes through
// engine::Handle before it becomes a reference.
ui::UIAtlas& AtlasAt(int findId, int index) {
    return *engine::Handle<ui::UIAtlas>(GetAtlas(findId, index));
}

/// Scripts get nil for an empty list.
std::shared_ptr<std::vector<std::string>> NilIfEmpty(std::vector<std::string> names) {
    // A script must test the result before it loops over it. The list is moved, so the names
    // aren't copied.
    return names.empty() ? nullptr : std::make_shared<std::vector<std::string>>(std::move(names));
}

void BindAtlas(script::Binder& binder) {
    using ui::UIAtlas;
    using Atlas = Component<UIAtlas>;
    auto c = binder.cls<Atlas>("luaBridge.UIBridge.UIAtlasBridge", script::kNilIsFalse);
    c.ctor();
    c.fn("GetAtlas", &GetAtlas);
    // These lambdas go through AtlasAt so that the numbers may also name a sprite; a change then
    // lands on the atlas of that sprite, which other sprites may share.
    c.fn("premultipliedAlpha", [](int findId, int index) { return AtlasAt(findId, index).premultipliedAlpha(); });
    c.fn("pixelSize", [](int findId, int index) { return AtlasAt(findId, index).pixelSize(); });
    c.fn("pixelSizeSet", [](int findId, int index, float size) { AtlasAt(findId, index).SetPixelSize(size); });
    c.fn("GetRandomSprite", [](int findId, int index, const std::string& prefix) -> std::optional<std::string> {
        std::string name = AtlasAt(findId, index).GetRandomSprite(prefix);
        // No match comes as an empty name, which scripts get as nothing, in line with the lists
        // below.
        if (name.empty()) return {};
        return name;
    });
    c.fn("MarkSpriteListAsChanged", [](int findId, int index) { AtlasAt(findId, index).MarkSpriteListAsChanged(); });
    c.fn("SortAlphabetically", [](int findId, int index) { AtlasAt(findId, index).SortAlphabetically(); });
    c.fn("GetListOfSprites",
         [](int findId, int index) { return NilIfEmpty(AtlasAt(findId, index).GetListOfSprites()); });
    // Scripts get a name of its own for the overload with a search text, and again nil when
    // nothing matches.
    c.fn("GetListOfSpritesMatch", [](int findId, int index, const std::string& match) {
        return NilIfEmpty(AtlasAt(findId, index).GetListOfSprites(match));
    });
    c.fn("MarkAsChanged", [](int findId, int index) { AtlasAt(findId, index).MarkAsChanged(); });
}

void BindFont(script::Binder& binder) {
    using ui::UIFont;
    using Font = Component<UIFont>;
    auto c = binder.cls<Font>("luaBridge.UIBridge.UIFontBridge", script::kNilIsFalse);
    c.ctor();
    c.fn("texWidth", Font::Call<&UIFont::texWidth>);
    // Writes to the BMFont behind the font. A font without one ignores the call, so a script can't
    // tell from it whether the width was stored.
    c.fn("texWidthSet", [](int findId, int index, int width) {
        if (ui::BMFont* characters = Font::At(findId, index).bmFont()) characters->mWidth = width;
    });
    c.fn("texHeight", Font::Call<&UIFont::texHeight>);
    // Follows the same rule as the width: without a BMFont nothing happens.
    c.fn("texHeightSet", [](int findId, int index, int height) {
        if (ui::BMFont* characters = Font::At(findId, index).bmFont()) characters->mHeight = height;
    });
    c.fn("hasSymbols", Font::Call<&UIFont::hasSymbols>);
    c.fn("premultipliedAlphaShader", Font::Call<&UIFont::premultipliedAlphaShader>);
    c.fn("packedFontShader", Font::Call<&UIFont::packedFontShader>);
    c.fn("spriteName", Font::Call<&UIFont::spriteName>).fn("spriteNameSet", Font::Call<&UIFont::SetSpriteName>);
    c.fn("isValid", Font::Call<&UIFont::isValid>);
    // Size and sprite name are set through methods of the font, not by writing a field, so the
    // font's own code runs on each change.
    c.fn("defaultSize", Font::Call<&UIFont::defaultSize>).fn("defaultSizeSet", Font::Call<&UIFont::SetDefaultSize>);
    c.fn("isDynamic", Font::Call<&UIFont::isDynamic>);
    c.fn("MarkAsChanged", Font::Call<&UIFont::MarkAsChanged>);
    c.fn("UpdateUVRect", Font::Call<&UIFont::UpdateUVRect>);
    c.fn("AddSymbol", Font::Call<&UIFont::AddSymbol>);
    c.fn("RemoveSymbol", Font::Call<&UIFont::RemoveSymbol>);
    c.fn("RenameSymbolBefore", Font::Call<&UIFont::RenameSymbolBefore>);
    c.fn("UsesSprite", Font::Call<&UIFont::UsesSprite>);
}

}  // namespace

void BindAtlases(script::Binder& binder) {
    // Only BindAtlases is visible outside, so a further binding function in this file has to be
    // added to this list.
    for (auto bind : {BindAtlas, BindFont}) bind(binder);
}

}  // namespace bindings
