#pragma once

#include <string_view>
#include <unordered_map>

#include "engine/graphics/Material.h"
#include "engine/objects/Listeners.h"
#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UIEnums.h"
#include "ui/sprite/UISpriteData.h"

namespace ui {

/// Many small pictures in one texture, found by name.
///
/// An atlas may name another one as its replacement. Then every question goes to the last atlas of that chain, so
/// that one write changes the pictures of a whole interface. Main thread only.
class UIAtlas : public StreamDataBehaviour {
    ENGINE_TYPE(UIAtlas);

public:
    using Sprites = std::vector<std::shared_ptr<UISpriteData>>;
    using SpritePtr = std::shared_ptr<UISpriteData>;

    /// Its main texture holds the pictures.
    engine::Handle<engine::Material> material;
    int nMatId = -1;
    Sprites mSprites;
    float mPixelSize = 1;
    engine::Handle<UIAtlas> mReplacement;
    /// Of `sprites`, the older form, which is converted when a sprite is first looked for.
    AtlasCoordinates mCoordinates = AtlasCoordinates::ePixels;
    std::vector<std::shared_ptr<UIAtlasSprite>> sprites;

    // ---- Of the last atlas of the chain ----

    engine::Material* spriteMaterial() const { return Last().material.Get(); }
    void SetSpriteMaterial(engine::Material* material);
    /// The colours of its texture already hold their alpha.
    bool premultipliedAlpha() const;
    const Sprites& spriteList();
    void SetSpriteList(Sprites sprites);
    /// Null without a material.
    engine::Texture* texture() const;
    /// Interface units for each pixel, 0.25 to 4.
    float pixelSize() const { return Last().mPixelSize; }
    void SetPixelSize(float size);
    /// None where there is no such sprite. Of several with the same name, the last one.
    SpritePtr GetSprite(std::string_view name);
    /// One whose name starts so, unless there is one of exactly that name. Empty where there is none.
    std::string GetRandomSprite(std::string_view prefix);
    std::vector<std::string> GetListOfSprites();
    /// Those whose names hold all words, in any case; only the one that is named so, if there is one.
    std::vector<std::string> GetListOfSprites(std::string_view match);
    std::vector<std::string> GetListOfSpritesMatch(std::string_view match) { return GetListOfSprites(match); }

    // ---- Of this atlas ----

    UIAtlas* replacement() const { return mReplacement.Get(); }
    /// Drops this atlas's own material. One that is replaced by this atlas gives that up; one that leads back here
    /// over others is refused.
    void SetReplacement(UIAtlas* replacement);
    /// After names or places in the list were changed.
    void MarkSpriteListAsChanged();
    void SortAlphabetically();
    /// Everything in the scene that shows the atlas looks its sprites up again. Rare and slow.
    void MarkAsChanged();
    /// Hears of each atlas that was marked so, on the main thread.
    static inline engine::Listeners<const UIAtlas&> WhenChanged;
    /// One is the other, or is replaced by it.
    static bool AtlasReferences(const UIAtlas* a, const UIAtlas* b);

private:
    UIAtlas& Last() const;
    bool ReplacementChainContains(const UIAtlas* atlas) const;
    void UpgradeLegacySprites();
    SpritePtr FindIndexed(const std::string& name) const;

    mutable int premultiplied_ = -1;  ///< -1 until someone asked
    std::unordered_map<std::string, int> spriteIndices_;
    std::size_t spriteIndicesCount_ = 0;
};

}  // namespace ui
