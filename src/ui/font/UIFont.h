#pragma once

#include <string>
#include <string_view>

#include "engine/objects/Listeners.h"
#include "engine/text/Font.h"
#include "resource/components/UILoaders.h"
#include "ui/base/StreamDataBehaviour.h"
#include "ui/font/BMFont.h"

namespace ui {

/// A font that labels draw with: pictures of characters in an atlas, or a dynamic font of the engine.
///
/// It may have symbols besides, which are drawn in place of a few characters. A font may name another one as its
/// replacement. Then every question goes to the last font of that chain, unless said otherwise. Main thread only.
class UIFont : public StreamDataBehaviour, public resource::StoredFont {
    ENGINE_TYPE(UIFont);

public:
    using Symbols = std::vector<std::shared_ptr<BMSymbol>>;

    UIFont();

    engine::Handle<engine::Material> mMat;  ///< of a font without atlas
    engine::Rect mUVRect{0, 0, 1, 1};       ///< the characters' picture in its texture, cut edges included
    std::shared_ptr<BMFont> mFont = std::make_shared<BMFont>();
    engine::Handle<UIAtlas> mAtlas;
    int nAtlasId = -1, nFontId = -1;  ///< resources; -1 for none
    engine::Handle<UIFont> mReplacement;
    Symbols mSymbols;
    engine::Handle<engine::Font> mDynamicFont;
    int mDynamicFontSize = 16;
    engine::FontStyle mDynamicFontStyle = engine::FontStyle::Normal;

    BMFont* bmFont() const { return Last().mFont.get(); }
    void SetBmFont(std::shared_ptr<BMFont> font) { Last().mFont = std::move(font); }
    /// Of the picture that the characters' rectangles count in; 1 where there is none.
    int texWidth() const;
    int texHeight() const;

    UIAtlas* atlas() const;
    void SetAtlas(UIAtlas* atlas);
    engine::Material* material() const;
    void SetMaterial(engine::Material* material);
    engine::Texture* texture() const;
    /// The colours of its texture already hold their alpha.
    bool premultipliedAlphaShader() const;
    bool premultipliedAlpha() const { return premultipliedAlphaShader(); }
    /// Characters lie in single channels of the texture, and labels draw them without effects.
    bool packedFontShader() const;
    engine::Rect uvRect() const;
    /// Only for a font without a picture in an atlas.
    void SetUVRect(engine::Rect rect);
    std::string spriteName() const;
    void SetSpriteName(std::string name);
    /// The characters' picture in the atlas; none where there is none of that name.
    std::shared_ptr<UISpriteData> sprite() const;

    /// Of this font alone: it has characters of its own.
    bool isValid() const { return mDynamicFont || (mFont && mFont->isValid()); }
    int defaultSize() const;
    int size() const { return defaultSize(); }
    void SetDefaultSize(int size) { Last().mDynamicFontSize = size; }

    bool isDynamic() const { return dynamicFont() != nullptr; }
    engine::Font* dynamicFont() const { return Last().mDynamicFont.Get(); }
    void SetDynamicFont(engine::Font* font);
    engine::FontStyle dynamicFontStyle() const { return Last().mDynamicFontStyle; }
    void SetDynamicFontStyle(engine::FontStyle style);
    engine::Texture* dynamicTexture() const;

    // ---- Replacements ----

    /// The last font of the chain, itself where it has no replacement.
    UIFont& Last() const;
    UIFont* replacement() const { return mReplacement.Get(); }
    /// This font gives up its own characters. One that is replaced by this font gives that up; one that leads back
    /// here over others is refused.
    void SetReplacement(UIFont* replacement);
    /// This font is the other one, or is replaced by it.
    bool References(const UIFont* font) const;
    static bool CheckIfRelated(const UIFont* a, const UIFont* b);

    // ---- Symbols. These change this font's own list ----

    bool hasSymbols() const { return !Last().mSymbols.empty(); }
    const Symbols& symbols() const { return Last().mSymbols; }
    BMSymbol* GetSymbol(std::string_view sequence, bool createIfMissing);
    void AddSymbol(std::string_view sequence, std::string spriteName);
    void RemoveSymbol(std::string_view sequence);
    void RenameSymbolBefore(std::string_view before, std::string after);
    bool UsesSprite(std::string_view spriteName) const;
    /// The first in the list whose characters stand at `offset`; null for none.
    BMSymbol* MatchSymbol(std::u16string_view text, std::size_t offset) const;

    /// Labels with this font lay their texts out anew. Rare and slow.
    void MarkAsChanged();
    /// Hears of each font that was marked so, on the main thread.
    static inline engine::Listeners<const UIFont&> WhenChanged;
    void UpdateUVRect();

    bool ReadFrom(core::QelmarStream& stream) { return ReadRecord(stream, 0); }
    /// Takes the atlas and the dynamic font by their ids. What is missing is logged.
    void ResolveResources(const resource::RelatedResources& resources);
    bool ReadFont(core::QelmarStream& stream, const resource::RelatedResources& resources) override;

private:
    bool ReadRecord(core::QelmarStream& stream, int depth);
    bool ShaderHas(std::string_view word) const;
    void Trim();
    void ForgetSprite();
    static void OnAtlasChanged(const UIAtlas& atlas);

    mutable std::shared_ptr<UISpriteData> sprite_;  ///< as it was found last
};

}  // namespace ui
