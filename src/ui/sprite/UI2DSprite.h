#pragma once

#include "engine/graphics/Sprite.h"
#include "ui/sprite/UIBasicSprite.h"

namespace engine {
class SpriteRenderer;
}

namespace ui {

/// Shows a 2D sprite, which is a part of a texture with edges of its own.
class UI2DSprite : public UIBasicSprite {
    ENGINE_TYPE(UI2DSprite);

public:
    engine::Handle<engine::Sprite> mSprite;
    engine::Handle<engine::Shader> mShader;  ///< the default one where there is none
    engine::Vector4 mBorder;                 ///< pixels: left, bottom, right, top
    bool mFixedAspect = false;               ///< the sprite keeps its shape inside the widget
    float mPixelSize = 1;
    engine::Handle<engine::Sprite> nextSprite;  ///< taken over in the next Update

    engine::Sprite* sprite2D() const { return mSprite.Get(); }
    void SetSprite2D(engine::Sprite* sprite);
    bool fixedAspect() const { return mFixedAspect; }
    void SetFixedAspect(bool fixed);

    engine::Texture* mainTexture() const override;
    void SetMaterial(engine::Material* material) override;
    engine::Shader* shader() const override;
    void SetShader(engine::Shader* shader) override;
    bool GetPremultipliedAlpha() const override;
    float GetPixelSize() const override { return mPixelSize; }
    engine::Vector4 GetBorder() const override { return mBorder; }
    void SetBorder(engine::Vector4 border) override;
    engine::Vector4 GetDrawingDimensions() const override;
    /// Also takes the sprite's own size, unless it is sliced or tiled.
    void MakePixelPerfect() override;

protected:
    void OnFrameUpdate() override;
    void BuildGeometry(UIGeometry& geometry) override;

private:
    Padding SpritePadding() const;

    mutable int premultiplied_ = -1;  ///< -1 until someone asked
};

/// Shows 2D sprites one after the other while it is enabled: on the sprite renderer of its node, or else on its
/// UI2DSprite.
class UI2DSpriteAnimation : public StreamDataBehaviour {
    ENGINE_TYPE(UI2DSpriteAnimation);

public:
    int frameIndex = 0;
    int framerate = 20;  ///< frames a second; negative ones play backwards, 0 stands
    bool ignoreTimeScale = true;
    bool loop = true;  ///< off, it disables itself behind its last frame
    std::vector<engine::Handle<engine::Sprite>> frames;

    bool isPlaying() const { return IsEnabled(); }
    int framesPerSecond() const { return framerate; }
    void SetFramesPerSecond(int frames) { framerate = frames; }
    /// From the start again where it had come to its end.
    void Play();
    void Pause() { SetEnabled(false); }
    void ResetToBeginning();

    void Start() override { Play(); }
    void Update() override;

private:
    int Step() const { return framerate > 0 ? 1 : -1; }
    bool HasFrame(int index) const { return index >= 0 && static_cast<std::size_t>(index) < frames.size(); }
    void GoToFirst();
    double Now() const;
    void ShowCurrentFrame();

    engine::Handle<engine::SpriteRenderer> engineSprite_;
    engine::Handle<UI2DSprite> widgetSprite_;
    double update_ = 0;  ///< when the next frame is due
};

}  // namespace ui
