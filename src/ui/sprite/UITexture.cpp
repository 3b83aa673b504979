/*
 * Shows a single texture on a widget, drawn with a material or a shader. The setters store a new
 * value, then either hand it to the draw call, if the widget is alone in it, or leave the panel so
 * that another is built. Changes of shape only mark the widget, and BuildGeometry works out the
 * texture coordinates. Each texture is held twice, as drawn and as a saved 2D texture: the setters
 * keep both in step, and Awake fills in the one that a template lacks.
 */
#include "ui/sprite/UITexture.h"

#include "engine/graphics/Material.h"
#include "engine/graphics/RenderTexture.h"
#include "ui/draw/UIDefaultAssets.h"
#include "ui/panel/UIDrawCall.h"

namespace ui {
namespace {

// Null for no texture and for any other kind, so a picture that isn't a Texture2D leaves the saved
// handle empty.
engine::Texture2D* AsTexture2D(engine::Texture* texture) {
    return dynamic_cast<engine::Texture2D*>(texture);
}

/// Templates store one of the two.
void Restore(engine::Handle<engine::Texture>& texture, engine::Handle<engine::Texture2D>& saved) {
    if (!saved)
        saved = AsTexture2D(texture.Get());
    else if (!texture)
        texture = saved.Get();
}

}  // namespace

ENGINE_DEFINE(UITexture, UIBasicSprite, "Tessark.CommonSystem.UICommon.UI.UITexture") {
    type.Stored("mRect", &UITexture::mRect, &UITexture::uvRect, &UITexture::SetUvRect)
        .Stored("mTexture", &UITexture::mTexture)
        .Stored("msaveTexture2D", &UITexture::msaveTexture2D)
        .Stored("mAlphaTexture", &UITexture::mAlphaTexture)
        .Stored("msaveAlphaTexture2D", &UITexture::msaveAlphaTexture2D)
        .Stored("mShader", &UITexture::mShader)
        .Stored("mBorder", &UITexture::mBorder)
        .Stored("mFixedAspect", &UITexture::mFixedAspect, &UITexture::fixedAspect, &UITexture::SetFixedAspect);
}
ENGINE_DEFINE(UIPhotoTexture, UITexture, "Tessark.CommonSystem.UICommon.UI.UIPhotoTexture") {}

// ---- What it shows ----

template <class T>
void UITexture::Swap(engine::Handle<T>& kept, T* value, void (UIDrawCall::*setter)(T*)) {
    if (kept == value) return;
    kept = value;
    premultiplied_ = -1;
    UIDrawCall* own = drawCall.Get();
    // In a shared draw call the setter would change the other widgets as well, so there this one
    // leaves and is drawn anew.
    if (own && own->widgetCount == 1 && !material_) return (own->*setter)(value);
    RemoveFromPanel();
    MarkAsChanged();
}

engine::Texture* UITexture::mainTexture() const {
    if (mTexture) return mTexture.Get();
    return material_ ? material_->MainTexture() : nullptr;
}

void UITexture::SetMainTexture(engine::Texture* texture) {
    const engine::Texture* before = mTexture.Get();
    const bool isGone = mTexture.WasSet() && !before;  // and still drawn
    // Without isGone, setting null after the texture was destroyed would return here and change
    // nothing.
    if (before == texture && !isGone) return;
    // The quads depend on the texture's size: a border of 10 pixels is 0.1 of a texture 100 wide,
    // but 0.05 of one 200 wide. They can stay only if both sizes are equal.
    const bool fitsQuads =
        before && texture && before->Width() == texture->Width() && before->Height() == texture->Height();
    Swap(mTexture, texture, &UIDrawCall::SetMainTexture);
    if (!fitsQuads) MarkAsChanged();
    msaveTexture2D = AsTexture2D(texture);
    ApplyImageLocalization();
}

void UITexture::SetAlphaTexture(engine::Texture* texture) {
    Swap(mAlphaTexture, texture, &UIDrawCall::SetAlphaTexture);
    msaveAlphaTexture2D = AsTexture2D(texture);
}

void UITexture::SetTexture(engine::Texture* texture, engine::Texture* alphaTexture) {
    SetMainTexture(texture);
    SetAlphaTexture(alphaTexture);
}

void UITexture::SetPhotoTexture(engine::RenderTexture* texture) {
    SetMainTexture(texture);
    // Goes past SetShader, which would take a material away.
    Swap(mShader, UIDefaultAssets::DefaultPhotoShader(), &UIDrawCall::SetShader);
}

void UITexture::SetMaterial(engine::Material* material) {
    if (material_ == material) return;
    RemoveFromPanel();
    material_ = material;
    mShader = nullptr;
    premultiplied_ = -1;
    MarkAsChanged();
}

engine::Shader* UITexture::shader() const {
    if (material_) return material_->GetShader();
    return mShader ? mShader.Get() : UIDefaultAssets::DefaultShader();
}

void UITexture::SetShader(engine::Shader* shader) {
    if (material_) {
        // SetMaterial clears mShader, so the new shader has to be stored after it.
        SetMaterial(nullptr);
        mShader = shader;
    } else {
        Swap(mShader, shader, &UIDrawCall::SetShader);
    }
}

bool UITexture::GetPremultipliedAlpha() const {
    // Kept until Swap or SetMaterial puts it back to -1. Only a material's shader is looked at;
    // without a material the answer is false.
    if (premultiplied_ == -1) {
        const engine::Shader* shader = material_ ? material_->GetShader() : nullptr;
        premultiplied_ = shader && shader->name.find("Premultiplied") != std::string::npos;
    }
    return premultiplied_ == 1;
}

// ---- Which part, and where ----

void UITexture::SetUvRect(engine::Rect rect) {
    if (mRect == rect) return;
    mRect = rect;
    MarkAsChanged();
}

void UITexture::SetFixedAspect(bool fixed) {
    if (mFixedAspect == fixed) return;
    mFixedAspect = fixed;
    // Back to the whole widget, so that no region from the earlier setting remains.
    drawRegion_ = {0, 0, 1, 1};
    MarkAsChanged();
}

void UITexture::SetBorder(engine::Vector4 border) {
    if (mBorder == border) return;
    mBorder = border;
    MarkAsChanged();
}

engine::Vector4 UITexture::GetDrawingDimensions() const {
    engine::Vector2 fullSize;
    if (mTexture && type_ != SpriteType::eTiled)
        fullSize = {static_cast<float>(mTexture->Width()), static_cast<float>(mTexture->Height())};
    engine::Vector2 border;
    if (!mFixedAspect) border = {mBorder.x + mBorder.z, mBorder.y + mBorder.w};
    return DrawnRectangle({}, fullSize, border);
}

void UITexture::MakePixelPerfect() {
    UIBasicSprite::MakePixelPerfect();
    if (const engine::Texture* texture = mainTexture())
        TakeOwnSize(static_cast<float>(texture->Width()), static_cast<float>(texture->Height()));
}

// ---- Life ----

void UITexture::Awake() {
    UIBasicSprite::Awake();
    Restore(mTexture, msaveTexture2D);
    Restore(mAlphaTexture, msaveAlphaTexture2D);
}

void UITexture::OnInitRect() {
    UIBasicSprite::OnInitRect();
    ApplyImageLocalization();
}

void UITexture::OnFrameUpdate() {
    UIBasicSprite::OnFrameUpdate();
    const engine::Texture* texture = mFixedAspect ? mainTexture() : nullptr;
    if (!texture) return;
    // Odd sizes count as one pixel more: 101 by 50 gives 102 / 50 = 2.04.
    auto even = [](int size) { return static_cast<float>(size + (size & 1)); };
    KeepAspect(even(texture->Width()) / even(texture->Height()));
}

void UITexture::BuildGeometry(UIGeometry& geometry) {
    const engine::Texture* texture = mainTexture();
    if (!texture) return;
    const float width = static_cast<float>(texture->Width()), height = static_cast<float>(texture->Height());
    // Pixels become parts of the whole texture, whatever part of it mRect shows. With a texture
    // 100 wide, mRect from 0 to 0.5 and borders of 10 left and right, the inner rectangle starts
    // at 0.1 and is 0.3 wide.
    const engine::Vector4 border{mBorder.x / width, mBorder.y / height, mBorder.z / width, mBorder.w / height};
    FillByType(geometry, mRect,
               {mRect.x + border.x, mRect.y + border.y, mRect.width - border.x - border.z,
                mRect.height - border.y - border.w});
}

}  // namespace ui
