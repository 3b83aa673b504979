#pragma once

#include "engine/graphics/Texture.h"
#include "ui/sprite/UIBasicSprite.h"

namespace engine {
class RenderTexture;
}

namespace ui {

/// Shows a texture that belongs to no atlas, whole or in part.
///
/// It draws with its own material, or else with a shader. Alone in its draw call, it changes texture and shader
/// without anything being built anew.
class UITexture : public UIBasicSprite {
    ENGINE_TYPE(UITexture);

public:
    engine::Rect mRect{0, 0, 1, 1};  ///< what is shown of the texture, from its lower left
    engine::Handle<engine::Texture> mTexture, mAlphaTexture;
    /// The same as 2D textures, from which templates bring them back.
    engine::Handle<engine::Texture2D> msaveTexture2D, msaveAlphaTexture2D;
    engine::Handle<engine::Shader> mShader;  ///< the default one where there is none
    engine::Vector4 mBorder;                 ///< pixels
    bool mFixedAspect = false;               ///< the texture keeps its shape inside the widget

    engine::Rect uvRect() const { return mRect; }
    void SetUvRect(engine::Rect rect);
    bool fixedAspect() const { return mFixedAspect; }
    void SetFixedAspect(bool fixed);
    void SetTexture(engine::Texture* texture, engine::Texture* alphaTexture);
    /// What a camera draws.
    void SetPhotoTexture(engine::RenderTexture* texture);

    /// Its own, or else that of the material.
    engine::Texture* mainTexture() const override;
    void SetMainTexture(engine::Texture* texture) override;
    engine::Texture* alphaTexture() const override { return mAlphaTexture.Get(); }
    void SetAlphaTexture(engine::Texture* texture) override;
    void SetMaterial(engine::Material* material) override;
    engine::Shader* shader() const override;
    /// Takes the material away.
    void SetShader(engine::Shader* shader) override;
    bool CanMerge() const override { return false; }
    bool GetPremultipliedAlpha() const override;
    engine::Vector4 GetBorder() const override { return mBorder; }
    void SetBorder(engine::Vector4 border) override;
    engine::Vector4 GetDrawingDimensions() const override;
    /// Also takes the texture's size, unless it is sliced or tiled.
    void MakePixelPerfect() override;

    void Awake() override;

protected:
    void OnInitRect() override;
    void OnFrameUpdate() override;
    void BuildGeometry(UIGeometry& geometry) override;

private:
    /// The draw call takes the value over, or the panel builds another one.
    template <class T>
    void Swap(engine::Handle<T>& kept, T* value, void (UIDrawCall::*setter)(T*));

    mutable int premultiplied_ = -1;  ///< -1 until someone asked
};

/// The same, as templates name it where a camera's picture is to show.
class UIPhotoTexture : public UITexture {
    ENGINE_TYPE(UIPhotoTexture);
};

}  // namespace ui
