/*
 * Answers what labels ask of a font, whether its characters are pictures in an atlas or come from
 * a dynamic font. Getters and setters that go through Last() work on the end of the replacement
 * chain, while symbol edits and MarkAsChanged start at the font itself. A setter defined here that
 * changes something ends in MarkAsChanged, which drops the found sprite and tells WhenChanged;
 * sprite() looks the picture up again at the next question and refreshes mUVRect. Loading takes
 * two steps in a fixed order: ReadRecord reads data and ids, then ResolveResources turns the ids
 * into an atlas and a dynamic font.
 */
#include "ui/font/UIFont.h"

#include <algorithm>

#include "core/stream/QelmarStream.h"
#include "engine/log/Log.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"
#include "ui/sprite/UIAtlas.h"
#include "ui/widget/UIMath.h"

namespace ui {

// sprite_ is left out, since sprite() finds it again from the atlas and the sprite's name.
ENGINE_DEFINE(UIFont, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.UI.UIFont") {
    type.Stored("mMat", &UIFont::mMat)
        .Stored("mUVRect", &UIFont::mUVRect)
        .Stored("mFont", &UIFont::mFont)
        .Stored("mAtlas", &UIFont::mAtlas)
        .Stored("nAtlasId", &UIFont::nAtlasId)
        .Stored("mReplacement", &UIFont::mReplacement)
        .Stored("mSymbols", &UIFont::mSymbols)
        .Stored("mDynamicFont", &UIFont::mDynamicFont)
        .Stored("nFontId", &UIFont::nFontId)
        .Stored("mDynamicFontSize", &UIFont::mDynamicFontSize)
        .Stored("mDynamicFontStyle", &UIFont::mDynamicFontStyle);
}

UIFont::UIFont() {
    // A function's static is set up once, so the first font adds the one listener, and
    // OnAtlasChanged then goes through the fonts for all of them.
    [[maybe_unused]] static const int isListening = UIAtlas::WhenChanged.Add(&OnAtlasChanged);
}

// ---- Replacements ----

UIFont& UIFont::Last() const {
    // The constness is cast away at the end because const getters also fill caches in the last
    // font, such as sprite_ and mUVRect.
    const UIFont* font = this;
    // A ring can only come from stored fields.
    for (int steps = 0; font->mReplacement && steps < 16; ++steps) font = font->mReplacement.Get();
    return const_cast<UIFont&>(*font);
}

// Looks at up to 16 fonts, this one included, so a font references itself and a ring ends the
// search.
bool UIFont::References(const UIFont* font) const {
    if (!font) return false;
    const UIFont* other = this;
    for (int steps = 0; other && steps < 16; ++steps) {
        if (other == font) return true;
        other = other->mReplacement.Get();
    }
    return false;
}

// Fonts are related when their dynamic fonts share the first family name or when one chain leads
// to the other. An empty family never counts, or else two fonts without a dynamic one would match.
bool UIFont::CheckIfRelated(const UIFont* a, const UIFont* b) {
    if (!a || !b) return false;
    auto family = [](const UIFont& font) -> std::string {
        const engine::Font* own = font.dynamicFont();
        return own && !own->FamilyNames().empty() ? own->FamilyNames().front() : "";
    };
    return (!family(*a).empty() && family(*a) == family(*b)) || a->References(b) || b->References(a);
}

void UIFont::SetReplacement(UIFont* font) {
    if (font == this) font = nullptr;
    if (font == mReplacement.Get()) return;
    // With B replaced by A, A.SetReplacement(B) first frees B. A longer way back, B to C to A,
    // passes this line and is refused by the next one.
    if (font && font->mReplacement.Get() == this) font->SetReplacement(nullptr);
    if (font && font->References(this)) return;
    // MarkAsChanged passes the word on to the replacement, so the old one has to be marked while
    // it is still linked.
    if (mReplacement) MarkAsChanged();
    mReplacement = font;
    if (font) {
        // From here on mFont may be null, even after the replacement is taken away again, so code
        // that uses it must test it.
        mMat = nullptr;
        mFont = nullptr;
        mDynamicFont = nullptr;
    }
    MarkAsChanged();
}

// ---- Pictures ----

int UIFont::texWidth() const {
    // At least 1 even for an empty picture, so a caller can divide by it.
    return bmFont() ? std::max(bmFont()->mWidth, 1) : 1;
}
int UIFont::texHeight() const {
    return bmFont() ? std::max(bmFont()->mHeight, 1) : 1;
}

UIAtlas* UIFont::atlas() const {
    return Last().mAtlas.Get();
}

void UIFont::SetAtlas(UIAtlas* atlas) {
    UIFont& font = Last();
    if (font.mAtlas.Get() == atlas) return;
    // sprite() returns what it has found without a look at the atlas, so the old atlas's sprite
    // must go before the new atlas comes.
    font.ForgetSprite();
    font.mAtlas = atlas;
    if (atlas) {
        font.mMat = atlas->spriteMaterial();
        // uvRect() calls sprite(), which looks in the new atlas and works out mUVRect on the way;
        // without a sprite the whole texture is taken. With a null atlas the material and the
        // rectangle stay as they were.
        font.mUVRect = font.uvRect();
    }
    font.MarkAsChanged();
}

void UIFont::OnAtlasChanged(const UIAtlas& changed) {
    for (UIFont* font : engine::FindObjects<UIFont>()) {
        UIAtlas* atlas = font->mAtlas.Get();
        if (!UIAtlas::AtlasReferences(&changed, atlas)) continue;
        // SetAtlas does nothing for the atlas that is already set. Going through null first makes
        // the second call fetch the material and the rectangle anew.
        font->SetAtlas(nullptr);
        font->SetAtlas(atlas);
    }
}

// The atlas's material comes first, then the font's own, then that of the dynamic font. An own
// material beside a dynamic font is given that font's present texture whenever somebody asks.
engine::Material* UIFont::material() const {
    UIFont& font = Last();
    if (font.mAtlas) return font.mAtlas->spriteMaterial();
    engine::Font* dynamic = font.mDynamicFont.Get();
    if (!font.mMat) return dynamic ? dynamic->GetMaterial() : nullptr;
    if (dynamic && font.mMat->MainTexture() != dynamic->MainTexture())
        font.mMat->SetMainTexture(dynamic->MainTexture());
    return font.mMat.Get();
}

void UIFont::SetMaterial(engine::Material* material) {
    UIFont& font = Last();
    if (font.mMat.Get() == material) return;
    font.mMat = material;
    font.MarkAsChanged();
}

engine::Texture* UIFont::texture() const {
    engine::Material* own = material();
    return own ? own->MainTexture() : nullptr;
}

// Judges by a part of the shader's name, so renaming a shader can change the answer. Without a
// material or shader it is false.
bool UIFont::ShaderHas(std::string_view word) const {
    engine::Material* own = material();
    return own && own->GetShader() && own->GetShader()->name.find(word) != std::string::npos;
}

bool UIFont::premultipliedAlphaShader() const {
    UIAtlas* own = atlas();
    return own ? own->premultipliedAlpha() : ShaderHas("Premultiplied");
}

bool UIFont::packedFontShader() const {
    return !atlas() && ShaderHas("Packed");
}

engine::Rect UIFont::uvRect() const {
    UIFont& font = Last();
    // The order counts: sprite() may only now find the picture and set mUVRect, which is read
    // after it.
    return font.mAtlas && font.sprite() ? font.mUVRect : engine::Rect{0, 0, 1, 1};
}

void UIFont::SetUVRect(engine::Rect rect) {
    UIFont& font = Last();
    if (font.sprite() || font.mUVRect == rect) return;
    font.mUVRect = rect;
    font.MarkAsChanged();
}

std::string UIFont::spriteName() const {
    return bmFont() ? bmFont()->mSpriteName : "";
}

void UIFont::SetSpriteName(std::string name) {
    UIFont& font = Last();
    if (!font.mFont || font.mFont->mSpriteName == name) return;
    font.mFont->mSpriteName = std::move(name);
    // This also drops sprite_, without which the picture of the old name would stay in use.
    font.MarkAsChanged();
}

std::shared_ptr<UISpriteData> UIFont::sprite() const {
    UIFont& font = Last();
    // Whatever was found before is returned at once; without an atlas or a name, that is null
    // unless a sprite is still held.
    if (font.sprite_ || !font.mAtlas || !font.mFont || font.mFont->mSpriteName.empty()) return font.sprite_;
    font.sprite_ = font.mAtlas->GetSprite(font.mFont->mSpriteName);
    // A name that the atlas lacks gets a second chance with the name of the font's node.
    if (!font.sprite_) font.sprite_ = font.mAtlas->GetSprite(font.GetNode().name);
    if (font.sprite_)
        font.UpdateUVRect();
    else
        font.mFont->mSpriteName.clear();  // so that nobody looks again
    // Symbols are marked on either outcome of the search, but not when the sprite was already
    // there.
    for (const auto& symbol : font.mSymbols) symbol->MarkAsChanged();
    return font.sprite_;
}

// Puts the cut edges back around the sprite before turning pixels into texture coordinates. A
// sprite at 10, 20 of 30 by 40 with padding left 2, top 3, right 4 and bottom 5 gives the
// rectangle 8, 17 of 36 by 48. Without a texture or a sprite the old rectangle stays.
void UIFont::UpdateUVRect() {
    engine::Texture* sheet = mAtlas ? mAtlas->texture() : nullptr;
    if (!sheet || !sprite_) return;
    auto rect = [](int x, int y, int width, int height) -> engine::Rect {
        return {static_cast<float>(x), static_cast<float>(y), static_cast<float>(width), static_cast<float>(height)};
    };
    const UISpriteData& data = *sprite_;
    mUVRect = UIMath::PixelsToUV(
        rect(data.x - data.paddingLeft, data.y - data.paddingTop, data.width + data.paddingLeft + data.paddingRight,
             data.height + data.paddingTop + data.paddingBottom),
        sheet->Width(), sheet->Height());
    if (data.hasPadding()) Trim();
}

/// The packer cut transparent edges off the picture, and characters may have lain partly there.
void UIFont::Trim() {
    // The bounds count from the corner of the uncut picture. Padding left 2 and top 3 around 30 by
    // 40 pixels gives 2, 3, 32, 43. sprite_ must be set, which UpdateUVRect has tested.
    const UISpriteData& data = *sprite_;
    int left = data.paddingLeft, top = data.paddingTop;
    if (mFont) mFont->Trim(left, top, left + data.width, top + data.height);
}

void UIFont::ForgetSprite() {
    sprite_ = nullptr;
    for (const auto& symbol : mSymbols) symbol->MarkAsChanged();
}

// ---- The dynamic font ----

int UIFont::defaultSize() const {
    // SetDefaultSize writes mDynamicFontSize alone, so a font with an mFont and no dynamic font
    // goes on answering with mFont's size.
    const UIFont& font = Last();
    return font.mDynamicFont || !font.mFont ? font.mDynamicFontSize : font.mFont->mSize;
}

void UIFont::SetDynamicFont(engine::Font* dynamic) {
    UIFont& font = Last();
    if (font.mDynamicFont.Get() == dynamic) return;
    // When one dynamic font follows another, the own material goes too, and material() falls back
    // to the new font's. A first dynamic font leaves the material alone.
    if (font.mDynamicFont) font.SetMaterial(nullptr);
    font.mDynamicFont = dynamic;
    font.MarkAsChanged();
}

void UIFont::SetDynamicFontStyle(engine::FontStyle style) {
    UIFont& font = Last();
    if (font.mDynamicFontStyle == style) return;
    font.mDynamicFontStyle = style;
    font.MarkAsChanged();
}

engine::Texture* UIFont::dynamicTexture() const {
    engine::Font* dynamic = dynamicFont();
    return dynamic ? dynamic->MainTexture() : nullptr;
}

// ---- Symbols ----

BMSymbol* UIFont::GetSymbol(std::string_view sequence, bool createIfMissing) {
    for (const auto& symbol : mSymbols)
        if (symbol->sequence == sequence) return symbol.get();
    if (!createIfMissing) return nullptr;
    mSymbols.push_back(std::make_shared<BMSymbol>());
    mSymbols.back()->sequence = sequence;
    return mSymbols.back().get();
}

void UIFont::AddSymbol(std::string_view sequence, std::string spriteName) {
    // A sequence that is already listed gets the new sprite in its old place, not a second entry.
    GetSymbol(sequence, true)->spriteName = std::move(spriteName);
    MarkAsChanged();
}

void UIFont::RemoveSymbol(std::string_view sequence) {
    auto found =
        std::find_if(mSymbols.begin(), mSymbols.end(), [&](auto& symbol) { return symbol->sequence == sequence; });
    if (found != mSymbols.end()) mSymbols.erase(found);
    MarkAsChanged();
}

void UIFont::RenameSymbolBefore(std::string_view before, std::string after) {
    // The symbol keeps its place in the list and its sprite. Users are told even if nothing was
    // found.
    if (BMSymbol* symbol = GetSymbol(before, false)) symbol->sequence = std::move(after);
    MarkAsChanged();
}

bool UIFont::UsesSprite(std::string_view name) const {
    // A font without a picture has an empty sprite name, which an empty question would match.
    if (name.empty()) return false;
    return name == spriteName() ||
           std::any_of(symbols().begin(), symbols().end(), [&](auto& symbol) { return symbol->spriteName == name; });
}

// List order decides: with ":)" listed before ":))", the text ":))" gives the first if both are
// valid. An offset at the end of the text gives null; one beyond it makes substr throw.
BMSymbol* UIFont::MatchSymbol(std::u16string_view text, std::size_t offset) const {
    const UIFont& font = Last();
    std::u16string_view rest = text.substr(offset);
    for (const auto& symbol : font.mSymbols)
        if (symbol->length() > 0 && rest.starts_with(symbol->Units()) && symbol->Validate(font.mAtlas.Get()))
            return symbol.get();
    return nullptr;
}

// ---- Users ----

void UIFont::MarkAsChanged() {
    // The chain is marked from its far end, so listeners hear of the replacement before they hear
    // of this font.
    if (mReplacement) mReplacement->MarkAsChanged();
    // Comes before the listeners, so that one who asks for the sprite gets a fresh search.
    ForgetSprite();
    WhenChanged.Tell("UIFont.WhenChanged", *this);
    // These are the last font's symbols, whereas ForgetSprite marked this font's own.
    for (const auto& symbol : symbols()) symbol->MarkAsChanged();
}

// ---- Loading ----

bool UIFont::ReadRecord(core::QelmarStream& stream, int depth) {
    constexpr int kDeepest = 16;
    constexpr std::size_t kSmallestSymbol = 2 * sizeof(std::uint16_t);
    if (depth > kDeepest) return false;
    mUVRect = stream.ReadRect();
    mFont = std::make_shared<BMFont>();
    mFont->ReadFrom(stream);
    nAtlasId = stream.ReadInt();
    if (stream.ReadBool()) {
        // The replacement lives on a child node of its own, so it has another transform than this
        // font.
        auto* node = engine::Create<engine::Node>("replacement");
        node->GetTransform().SetParent(&GetTransform());
        auto* font = node->AddComponent<UIFont>();
        if (!font->ReadRecord(stream, depth + 1)) return false;
        // Linked only after its record was read to the end.
        mReplacement = font;
    }
    mSymbols.clear();
    for (int left = resource::ReadCount(stream, kSmallestSymbol); left > 0; --left) {
        mSymbols.push_back(std::make_shared<BMSymbol>());
        mSymbols.back()->ReadFrom(stream);
    }
    mDynamicFontSize = stream.ReadInt();
    nFontId = stream.ReadInt();
    // Read and dropped, so that the stream stands behind the record for whatever is read next.
    stream.ReadInt();
    return true;
}

// Resolves the replacement first, then this font. An id that cannot be loaded is logged and the
// rest goes on.
void UIFont::ResolveResources(const resource::RelatedResources& resources) {
    if (mReplacement && &mReplacement->GetTransform() != &GetTransform()) mReplacement->ResolveResources(resources);
    auto take = [&](int id, const char* kind) -> engine::AnyHandle {
        if (id == -1) return {};
        auto found = resources.find(id);
        if (found != resources.end() && found->second)
            return found->second->CreateInstance(core::CameraLayer{}).AsObject();
        engine::Log::Error("fail to load " + std::string(kind) + " resource " + std::to_string(id));
        return {};
    };
    // If nothing was loaded, or something other than a node, atlas and material stay as they were.
    // A node without a UIAtlas clears both.
    if (auto* node = dynamic_cast<engine::Node*>(take(nAtlasId, "atlas").Peek())) {
        mAtlas = node->GetComponent<UIAtlas>();
        mMat = mAtlas ? mAtlas->spriteMaterial() : nullptr;
    }
    // Unlike the atlas, a font that fails to load sets the field to null; only -1 leaves it alone.
    if (nFontId != -1) mDynamicFont = dynamic_cast<engine::Font*>(take(nFontId, "font").Peek());
}

// False only when ReadRecord refuses the nesting. Missing resources still give true.
bool UIFont::ReadFont(core::QelmarStream& stream, const resource::RelatedResources& resources) {
    if (!ReadFrom(stream)) return false;
    ResolveResources(resources);
    return true;
}

}  // namespace ui
