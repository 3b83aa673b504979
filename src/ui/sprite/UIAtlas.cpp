/*
 * Finds pictures by name in an atlas, or in the one that stands in for it. Questions about the
 * material, pixel size and sprites first go through Last() to the end of the replacement chain,
 * while sorting and indexing work on the atlas they are called on. GetSprite uses an index from
 * names to places in mSprites, which is gathered again when the list's length has changed or a
 * present name is missing from it. Changes to the chain, material or pixel size end in
 * MarkAsChanged, which makes the UISprites concerned take their atlas anew.
 */
#include "ui/sprite/UIAtlas.h"

#include <algorithm>

#include "engine/graphics/Texture.h"
#include "engine/maths/Random.h"
#include "engine/objects/Kinds.h"
#include "engine/strings/Utf8.h"
#include "ui/sprite/UISprite.h"
#include "ui/widget/UIMath.h"

namespace ui {
namespace {

/// Atlases from templates may replace each other in a ring.
constexpr int kLongestChain = 32;

UIAtlas::SpritePtr Upgrade(const UIAtlasSprite& old, bool isUV, int width, int height) {
    auto toPixels = [&](engine::Rect part) { return isUV ? UIMath::UVToPixels(part, width, height, true) : part; };
    const engine::Rect outer = toPixels(old.outer), inner = toPixels(old.inner);
    using UIMath::RoundToEven;
    auto sprite = std::make_shared<UISpriteData>();
    sprite->name = old.name;
    sprite->SetRect(RoundToEven(outer.x), RoundToEven(outer.y), RoundToEven(outer.width), RoundToEven(outer.height));
    // The old padding is a fraction of the outer size: 0.1 of a width of 50 becomes 5 pixels.
    sprite->SetPadding(RoundToEven(old.paddingLeft * outer.width), RoundToEven(old.paddingBottom * outer.height),
                       RoundToEven(old.paddingRight * outer.width), RoundToEven(old.paddingTop * outer.height));
    // The old form has its y running downwards, so the bottom border is measured at YMax and the
    // top one at y. With y 20 and height 50 outside, 23 and 40 inside, they are 70 - 63 = 7 and 23
    // - 20 = 3.
    sprite->SetBorder(RoundToEven(inner.x - outer.x), RoundToEven(outer.YMax() - inner.YMax()),
                      RoundToEven(outer.XMax() - inner.XMax()), RoundToEven(inner.y - outer.y));
    return sprite;
}

}  // namespace

ENGINE_DEFINE(UIAtlas, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.UI.UIAtlas") {
    type.Stored("material", &UIAtlas::material)
        .Stored("nMatId", &UIAtlas::nMatId)
        .Stored("mSprites", &UIAtlas::mSprites)
        .Stored("mPixelSize", &UIAtlas::mPixelSize)
        .Stored("mReplacement", &UIAtlas::mReplacement)
        .Stored("mCoordinates", &UIAtlas::mCoordinates)
        .Stored("sprites", &UIAtlas::sprites);
}

// ---- Replacements ----

UIAtlas& UIAtlas::Last() const {
    const UIAtlas* last = this;
    // The limit ends the walk in a ring, which then yields one of its members. Without a
    // replacement the atlas itself is the last.
    for (int i = 0; i < kLongestChain && last->mReplacement; ++i) last = last->mReplacement.Get();
    return const_cast<UIAtlas&>(*last);
}

// The atlas counts as the first link of its own chain, so it contains itself.
bool UIAtlas::ReplacementChainContains(const UIAtlas* atlas) const {
    const UIAtlas* link = this;
    for (int i = 0; i < kLongestChain && link; ++i, link = link->mReplacement.Get())
        if (link == atlas) return true;
    return false;
}

bool UIAtlas::AtlasReferences(const UIAtlas* a, const UIAtlas* b) {
    return a && b && (a->ReplacementChainContains(b) || b->ReplacementChainContains(a));
}

void UIAtlas::SetReplacement(UIAtlas* replacement) {
    if (replacement == this) replacement = nullptr;
    if (mReplacement == replacement) return;
    // A direct ring of two is undone here first, or the check below would refuse the replacement.
    if (replacement && replacement->mReplacement == this) replacement->SetReplacement(nullptr);
    if (replacement && replacement->ReplacementChainContains(this)) return;
    // Told while the old link still stands; afterwards AtlasReferences no longer connects this
    // atlas with sprites that show the old replacement.
    if (mReplacement) MarkAsChanged();
    mReplacement = replacement;
    if (replacement) material = nullptr;
    MarkAsChanged();
}

void UIAtlas::MarkAsChanged() {
    // Goes down the chain first, and stops where it leads back here, which would recurse without
    // end.
    if (mReplacement && !mReplacement->ReplacementChainContains(this)) mReplacement->MarkAsChanged();
    for (UISprite* sprite : engine::FindObjects<UISprite>()) {
        UIAtlas* atlas = sprite->mAtlas.Get();
        if (!AtlasReferences(this, atlas)) continue;
        // Taken away and given back, so that the setter sees a real change both times.
        sprite->SetAtlas(nullptr);
        sprite->SetAtlas(atlas);
    }
    WhenChanged.Tell("UIAtlas.WhenChanged", *this);
}

// ---- Texture ----

void UIAtlas::SetSpriteMaterial(engine::Material* newMaterial) {
    UIAtlas& last = Last();
    const bool isFirst = !last.material;
    if (!isFirst) last.MarkAsChanged();
    last.material = newMaterial;
    last.premultiplied_ = isFirst ? 0 : -1;
    if (!isFirst) last.MarkAsChanged();
}

bool UIAtlas::premultipliedAlpha() const {
    const UIAtlas& last = Last();
    // The answer is kept in the last atlas, so those in front of it share it.
    if (last.premultiplied_ == -1) {
        const engine::Shader* shader = last.material ? last.material->GetShader() : nullptr;
        last.premultiplied_ = shader && shader->name.find("Premultiplied") != std::string::npos;
    }
    return last.premultiplied_ == 1;
}

engine::Texture* UIAtlas::texture() const {
    const engine::Material* shown = spriteMaterial();
    return shown ? shown->MainTexture() : nullptr;
}

void UIAtlas::SetPixelSize(float size) {
    UIAtlas& last = Last();
    // Limited before the comparison: asking for 10 where the size is already 4 changes nothing.
    size = std::clamp(size, 0.25f, 4.0f);
    if (last.mPixelSize == size) return;
    last.mPixelSize = size;
    last.MarkAsChanged();
}

// ---- Sprites ----

const UIAtlas::Sprites& UIAtlas::spriteList() {
    UIAtlas& last = Last();
    last.UpgradeLegacySprites();
    return last.mSprites;
}

void UIAtlas::SetSpriteList(Sprites newSprites) {
    Last().mSprites = std::move(newSprites);
    // Needed at once, since GetSprite would not notice a new list of the same length.
    Last().MarkSpriteListAsChanged();
}

void UIAtlas::UpgradeLegacySprites() {
    // Waits for a material, whose texture gives the size that turns texture coordinates into
    // pixels.
    if (!mSprites.empty() || sprites.empty() || !material) return;
    const engine::Texture* picture = material->MainTexture();
    const int width = picture ? picture->Width() : 512, height = picture ? picture->Height() : 512;
    for (const auto& old : sprites)
        if (old) mSprites.push_back(Upgrade(*old, mCoordinates == AtlasCoordinates::eTexCoords, width, height));
    sprites.clear();
}

void UIAtlas::MarkSpriteListAsChanged() {
    spriteIndices_.clear();
    for (std::size_t i = 0; i < mSprites.size(); ++i)
        if (mSprites[i]) spriteIndices_[mSprites[i]->name] = static_cast<int>(i);
    // The list's length, not the map's: nulls and repeated names make the map smaller, and
    // comparing with that would gather the names again at each lookup.
    spriteIndicesCount_ = mSprites.size();
}

UIAtlas::SpritePtr UIAtlas::FindIndexed(const std::string& name) const {
    auto found = spriteIndices_.find(name);
    return found == spriteIndices_.end() ? nullptr : mSprites[static_cast<std::size_t>(found->second)];
}

UIAtlas::SpritePtr UIAtlas::GetSprite(std::string_view name) {
    if (name.empty()) return nullptr;
    UIAtlas& last = Last();
    last.UpgradeLegacySprites();
    if (last.spriteIndicesCount_ != last.mSprites.size()) last.MarkSpriteListAsChanged();
    const std::string wanted(name);
    if (SpritePtr sprite = last.FindIndexed(wanted)) return sprite;
    // Renamed since the names were gathered.
    auto isWanted = [&](const SpritePtr& sprite) { return sprite && sprite->name == wanted; };
    // Looked for in the list first, so that asking for an unknown name does not rebuild the index
    // each time.
    if (std::ranges::none_of(last.mSprites, isWanted)) return nullptr;
    last.MarkSpriteListAsChanged();
    return last.FindIndexed(wanted);
}

// An empty prefix fits all names, so the choice is then among the whole list.
std::string UIAtlas::GetRandomSprite(std::string_view prefix) {
    if (GetSprite(prefix)) return std::string(prefix);
    std::vector<std::string> names = GetListOfSprites();
    std::erase_if(names, [&](const std::string& name) { return !name.starts_with(prefix); });
    if (names.empty()) return {};
    const auto index = static_cast<std::size_t>(engine::RandomValue() * static_cast<float>(names.size()));
    // Guards against a random value of exactly 1: with 5 names that gives index 5, one too many.
    return names[std::min(index, names.size() - 1)];
}

void UIAtlas::SortAlphabetically() {
    // Nulls sort as empty names, to the front. The sort must be stable: of equal names the last
    // one is found, and it has to remain the last.
    std::ranges::stable_sort(mSprites, {}, [](const SpritePtr& sprite) { return sprite ? sprite->name : ""; });
    MarkSpriteListAsChanged();
}

std::vector<std::string> UIAtlas::GetListOfSprites() {
    std::vector<std::string> names;
    for (const SpritePtr& sprite : spriteList())
        if (sprite && !sprite->name.empty()) names.push_back(sprite->name);
    return names;
}

std::vector<std::string> UIAtlas::GetListOfSprites(std::string_view match) {
    std::vector<std::string> names = GetListOfSprites();
    const std::string wanted = engine::ToLower(match);
    if (wanted.empty()) return names;
    // The whole text is compared before it is split, so a name containing spaces can match
    // exactly.
    for (const std::string& name : names)
        if (engine::ToLower(name) == wanted) return {name};

    std::vector<std::string> words;
    for (std::size_t from = 0, to; from < wanted.size(); from = to + 1) {
        // The last word ends at the end of the text. Two spaces in a row leave an empty word,
        // which is skipped.
        to = std::min(wanted.find(' ', from), wanted.size());
        if (to > from) words.push_back(wanted.substr(from, to - from));
    }
    // The order of the words does not matter: "red big" keeps "BigRedButton". Text of spaces alone
    // has no words and keeps all names.
    std::erase_if(names, [&](const std::string& name) {
        const std::string lower = engine::ToLower(name);
        return std::ranges::any_of(words, [&](const std::string& word) { return lower.find(word) == lower.npos; });
    });
    return names;
}

}  // namespace ui
