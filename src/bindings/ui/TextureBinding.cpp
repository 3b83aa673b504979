/*
 * Gives scripts access to pictures that show a whole texture: size, border, aspect, UV rectangle
 * and the texture itself. Scripts name a picture by two numbers, findId and index, which
 * Component<ui::UITexture> resolves before the call goes on. Work that takes more than one step on
 * the picture is done by the functions in the unnamed namespace, and BindTexture registers these
 * beside the plain members under one script class.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "engine/graphics/Texture.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "object/photostage/PhotoStageManager.h"
#include "script/binder/Nilable.h"
#include "ui/sprite/UITexture.h"
#include "ui/templates/UIResFacade.h"

namespace bindings {

namespace {

using Picture = Component<ui::UITexture>;

void SetPictureSize(int findId, int index, int width, int height) {
    auto* widget = Picture::At(findId, index).GetNode().GetComponent<ui::UIWidget>();
    widget->SetWidth(width);
    widget->SetHeight(height);
}

// Measures the main texture, not the widget, so a size given to setSize does not come back from
// here: a 256 by 128 texture yields {256, 128} however large it is drawn.
engine::Vector2 GetTextureSize(int findId, int index) {
    const engine::Handle<engine::Texture> texture = Picture::At(findId, index).mainTexture();
    return {static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
}

void ShowPhoto(int findId, int index, int stage) {
    ui::UITexture* picture = Picture::Find(findId, index, kQuietWithoutBinder);
    // The photo manager is asked for only once a picture is found, so a null picture ends the call
    // without needing a manager.
    if (picture) picture->SetPhotoTexture(script::Need(object::PhotoStageManager::Instance).GetTarget(stage));
}

void ShowTexture(int findId, int index, int textureFindId, int alphaFindId, bool withAlpha) {
    ui::UITexture* picture = Picture::Find(findId, index, kQuietWithoutBinder);
    if (!picture) return;
    const ui::UIResFacade& templates = *ui::UIResFacade::Instance;
    engine::Texture* texture = templates.GetTextureByFindId(textureFindId);
    // With alpha, a find id of 0 clears the alpha texture. Without it, an alpha texture already on
    // the picture is logged as an error and stays there, and the main texture is still changed
    // below.
    if (withAlpha)
        picture->SetAlphaTexture(alphaFindId ? templates.GetTextureByFindId(alphaFindId) : nullptr);
    else if (const engine::Texture* alpha = picture->alphaTexture())
        engine::Log::Error("不允许把有alpha通道的Texture切换成非alpha通道的！！！" + picture->GetNode().name +
                           "  UITex.GetAlphaTexture():" + alpha->name);
    picture->SetMainTexture(texture);
}

}  // namespace

void BindTexture(script::Binder& binder) {
    using ui::UITexture;
    using Texture = Component<UITexture>;
    auto c = binder.cls<Texture>("luaBridge.UIBridge.UITextureBridge");
    c.ctor();
    c.fn("GetPremultipliedAlpha", Texture::Call<&UITexture::GetPremultipliedAlpha>);
    c.fn("GetBorder", Texture::Call<&UITexture::GetBorder>).fn("SetBorder", Texture::Call<&UITexture::SetBorder>);
    c.fn("GetDrawingDimensions", Texture::Call<&UITexture::GetDrawingDimensions>);
    c.fn("fixedAspect", Texture::Call<&UITexture::fixedAspect>);
    c.fn("setSize", &SetPictureSize).fn("GetSize", &GetTextureSize);
    c.fn("fixedAspectSet", Texture::Call<&UITexture::SetFixedAspect>);
    c.fn("MakePixelPerfect", Texture::Call<&UITexture::MakePixelPerfect>);
    c.fn("SetMainTextureByPhoto", &ShowPhoto);
    c.fn("SetMainTexture", &ShowTexture);
    c.fn("SetUVRect", Texture::Call<&UITexture::SetUvRect, kQuietWithoutBinder>);
}

}  // namespace bindings
