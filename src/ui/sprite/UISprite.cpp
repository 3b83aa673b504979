/*
 * Shows one picture of an atlas, found by name. GetAtlasSprite looks it up and keeps it in
 * `sprite_`; the border, the sizes and the geometry all go through it. A new atlas, a new name or
 * a pending change at the frame update drops the kept picture, and the next use looks it up again.
 * BuildGeometry turns the picture's pixels into texture coordinates and leaves the quads to
 * FillByType.
 */
#include "ui/sprite/UISprite.h"

#include <cmath>

#include "engine/graphics/Material.h"
#include "engine/graphics/Texture.h"
#include "engine/strings/Convert.h"
#include "ui/event/UITools.h"

namespace ui {
namespace {
const engine::PropertyId kAlphaTexture("_MainTex_Alpha");
}

ENGINE_DEFINE(UISprite, UIBasicSprite, "Tessark.CommonSystem.UICommon.UI.UISprite") {
    // Without `isEmptied`, a copy of a sprite whose name was taken away would look like one that
    // never had a name, and would take the atlas's first picture.
    type.Stored("mAtlas", &UISprite::mAtlas, &UISprite::atlas, &UISprite::SetAtlas)
        .Stored("nAtlasId", &UISprite::nAtlasId)
        .Stored("mSpriteName", &UISprite::mSpriteName, &UISprite::spriteName, &UISprite::SetSpriteName)
        .Stored("mFillCenter", &UISprite::mFillCenter)
        .Stored("isEmptied", &UISprite::isEmptied_);  // for clones
}

// ---- Atlas and name ----

void UISprite::SetAtlas(UIAtlas* atlas) {
    if (mAtlas == atlas) return;
    // Comes before the new atlas is set, because material() and mainTexture() answer from `mAtlas`
    // and would give the new ones from then on.
    RemoveFromPanel();
    mAtlas = atlas;
    RefreshUVScrollFlag();
    // Both must be reset before GetAtlasSprite: a kept picture would be returned as it is, and
    // `isEmptied_` would stop a nameless sprite from taking the first one.
    sprite_.reset();
    isEmptied_ = false;
    GetAtlasSprite();  // a sprite without a name takes that of the first one
    ApplyImageLocalization();
    MarkAsChanged();
}

void UISprite::SetSpriteName(const std::string& name) {
    // An empty name on a nameless sprite changes nothing, so one that never had a name can still
    // take the first picture.
    if (name.empty() && mSpriteName.empty()) return;
    if (name != mSpriteName) {
        mSpriteName = name;
        isEmptied_ = name.empty();
        sprite_.reset();
        mChanged = true;
    }
    // Runs even when the name is the same as before.
    ApplyImageLocalization();
}

// Though const, it fills the mutable `sprite_` and, for a nameless sprite, `mSpriteName`. While
// the result is null nothing is kept, so the next call searches again.
const std::shared_ptr<UISpriteData>& UISprite::GetAtlasSprite() const {
    if (sprite_ || !mAtlas) return sprite_;
    if (!mSpriteName.empty()) return sprite_ = mAtlas->GetSprite(mSpriteName);
    const UIAtlas::Sprites& sprites = mAtlas->spriteList();
    if (isEmptied_ || sprites.empty() || !sprites[0]) return sprite_;
    // The name is written back, so later lookups find this picture by name even if the atlas
    // changes its order.
    mSpriteName = sprites[0]->name;
    return sprite_ = sprites[0];
}

void UISprite::RefreshUVScrollFlag() {
    const engine::Material* material = mAtlas ? mAtlas->spriteMaterial() : nullptr;
    const engine::Shader* shader = material ? material->GetShader() : nullptr;
    // The shader is recognised by the end of its name alone; without an atlas, material or shader
    // the flag is false.
    isUVScrollWidget = shader && shader->name.ends_with(" UV EX");
}

engine::Material* UISprite::material() const {
    // A material set on the widget itself goes before the atlas's. alphaTexture() does not follow
    // it and asks the atlas's material only.
    if (material_) return material_.Get();
    return mAtlas ? mAtlas->spriteMaterial() : nullptr;
}

engine::Texture* UISprite::mainTexture() const {
    return mAtlas ? mAtlas->texture() : nullptr;
}

engine::Texture* UISprite::alphaTexture() const {
    const engine::Material* material = mAtlas ? mAtlas->spriteMaterial() : nullptr;
    return material && material->HasProperty(kAlphaTexture) ? material->GetTexture(kAlphaTexture) : nullptr;
}

bool UISprite::GetPremultipliedAlpha() const {
    return mAtlas && mAtlas->premultipliedAlpha();
}

// ---- Size ----

engine::Vector4 UISprite::GetBorder() const {
    const UISpriteData* sprite = GetAtlasSprite().get();
    if (!sprite) return {};
    // In texture pixels, in the order left, bottom, right, top; callers multiply by
    // GetPixelSize().
    return {static_cast<float>(sprite->borderLeft), static_cast<float>(sprite->borderBottom),
            static_cast<float>(sprite->borderRight), static_cast<float>(sprite->borderTop)};
}

int UISprite::MinSize(int basic, float border, int padding) const {
    if (type_ != SpriteType::eSliced && type_ != SpriteType::eAdvanced) return basic;
    auto toUnits = [pixel = GetPixelSize()](float pixels) { return std::nearbyint(pixels * pixel); };
    // Border and padding are rounded apart and then made even together. Borders of 20 in all and a
    // padding of 3 at a pixel size of 1 give 23, hence 24, where the base class alone would ask
    // for 20.
    const int size = engine::Saturate<int>(toUnits(border) + toUnits(static_cast<float>(padding)));
    return std::max(basic, size + (size & 1));
}

int UISprite::GetMinWidth() const {
    const UISpriteData* sprite = GetAtlasSprite().get();
    const engine::Vector4 border = GetBorder();
    return MinSize(UIBasicSprite::GetMinWidth(), border.x + border.z,
                   sprite ? sprite->paddingLeft + sprite->paddingRight : 0);
}

int UISprite::GetMinHeight() const {
    const UISpriteData* sprite = GetAtlasSprite().get();
    const engine::Vector4 border = GetBorder();
    return MinSize(UIBasicSprite::GetMinHeight(), border.y + border.w,
                   sprite ? sprite->paddingBottom + sprite->paddingTop : 0);
}

engine::Vector4 UISprite::GetDrawingDimensions() const {
    const float pixel = GetPixelSize();
    const engine::Vector4 border = GetBorder() * pixel;
    Padding padding;
    engine::Vector2 fullSize;
    // A tiled sprite or one without a picture keeps the empty padding and so covers the whole
    // widget.
    if (const UISpriteData* sprite = GetAtlasSprite().get(); sprite && type_ != SpriteType::eTiled) {
        auto toUnits = [&](int pixels) {
            const float size = static_cast<float>(pixels);
            // A simple picture stays in pixels, as DrawnRectangle scales it to the widget. Sliced
            // padding is not scaled there and must be in units here: 3 pixels at 0.5 make 1.5,
            // rounded to 2.
            return type_ == SpriteType::eSimple || pixel == 1 ? size : std::nearbyint(size * pixel);
        };
        padding = {toUnits(sprite->paddingLeft), toUnits(sprite->paddingBottom), toUnits(sprite->paddingRight),
                   toUnits(sprite->paddingTop)};
        fullSize = {padding.left + padding.right + static_cast<float>(sprite->width),
                    padding.bottom + padding.top + static_cast<float>(sprite->height)};
    }
    return DrawnRectangle(padding, fullSize, {border.x + border.z, border.y + border.w});
}

void UISprite::MakePixelPerfect() {
    const UISpriteData* sprite = GetAtlasSprite().get();
    if (!sprite) return;
    UIBasicSprite::MakePixelPerfect();
    if (!mainTexture()) return;
    // The padding counts as part of the picture: 60 pixels with 2 and 3 around them make 65, which
    // TakeOwnSize raises to 66.
    TakeOwnSize(GetPixelSize() * static_cast<float>(sprite->width + sprite->paddingLeft + sprite->paddingRight),
                GetPixelSize() * static_cast<float>(sprite->height + sprite->paddingTop + sprite->paddingBottom));
}

// ---- Life ----

void UISprite::Awake() {
    UIBasicSprite::Awake();
    // SetAtlas returns early for an atlas that the sprite already holds, so the flag is worked out
    // here as well.
    RefreshUVScrollFlag();
}

void UISprite::OnInitRect() {
    if (!mFillCenter) {
        // Set back to true so that the old setting moves into `centerType` once only; a later
        // SetFillCenter(true) is then not undone by another call.
        mFillCenter = true;
        centerType = AdvancedType::eAT_Invisible;
    }
    UIBasicSprite::OnInitRect();
    ApplyImageLocalization();
}

void UISprite::OnFrameUpdate() {
    UIBasicSprite::OnFrameUpdate();
    if (mChanged) sprite_.reset();
}

void UISprite::BuildGeometry(UIGeometry& geometry) {
    const engine::Texture* texture = mainTexture();
    const UISpriteData* sprite = GetAtlasSprite().get();
    if (!texture || !sprite) return;
    // The atlas's material may have got another shader since SetAtlas.
    RefreshUVScrollFlag();

    // Pixels count from the top, texture coordinates from the bottom.
    const float width = static_cast<float>(texture->Width()), height = static_cast<float>(texture->Height());
    // Gives the left and lower edge, then width and height. In a texture of 256 by 256, a picture
    // of 64 by 32 at x 64, y 32 gives 0.25, 0.75, 0.25, 0.125.
    auto part = [&](int left, int top, int right, int bottom) {
        return engine::Rect{static_cast<float>(left) / width, 1 - static_cast<float>(bottom) / height,
                            static_cast<float>(right - left) / width, static_cast<float>(bottom - top) / height};
    };
    const UISpriteData& s = *sprite;
    const int right = s.x + s.width, bottom = s.y + s.height;
    FillByType(geometry, part(s.x, s.y, right, bottom),
               part(s.x + s.borderLeft, s.y + s.borderTop, right - s.borderRight, bottom - s.borderBottom));
}

UISprite* UITools::AddSprite(engine::Node& parent, UIAtlas* atlas, const std::string& spriteName, int depth) {
    const auto picture = atlas ? atlas->GetSprite(spriteName) : nullptr;
    auto* sprite = AddWidget<UISprite>(parent, depth);
    // Chosen once from the picture asked for; a later change of name does not change the type.
    sprite->SetSpriteType(picture && picture->hasBorder() ? SpriteType::eSliced : SpriteType::eSimple);
    // The atlas comes first: it may give the nameless sprite its first picture, which the name
    // then replaces. An empty name therefore ends with nothing shown.
    sprite->SetAtlas(atlas);
    sprite->SetSpriteName(spriteName);
    return sprite;
}

}  // namespace ui
