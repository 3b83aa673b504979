#pragma once

#include "engine/motion/Timeline.h"
#include "ui/base/UICallbacks.h"

namespace engine {
class Renderer;
}

/// What moves in an interface without a script: clips for timelines, and components that change a sprite.
namespace ui {

class MyUISlider;
class TweenPosition;
class UIBasicSprite;
class UISprite;
class UISpriteAnimation;

/// A clip that starts a tween, which then runs by itself.
class TweenPosAsset : public engine::TimelineClip {
    ENGINE_TYPE(TweenPosAsset);

public:
    engine::Handle<TweenPosition> tp;

    std::unique_ptr<engine::TimelineBehaviour> CreateBehaviour() const override;
};

/// A clip that plays the pictures of a sprite for as long as it lasts.
class UISpriteAnimAsset : public engine::TimelineClip {
    ENGINE_TYPE(UISpriteAnimAsset);

public:
    engine::Handle<UISpriteAnimation> anim;

    std::unique_ptr<engine::TimelineBehaviour> CreateBehaviour() const override;
};

/// A clip that fills a bar again and again, and leaves it full.
class MyUISliderAsset : public engine::TimelineClip {
    ENGINE_TYPE(MyUISliderAsset);

public:
    engine::Handle<MyUISlider> tp;

    std::unique_ptr<engine::TimelineBehaviour> CreateBehaviour() const override;
};

/// Fills the filled sprite on its node, or empties it, once from its start.
class SpriteFill : public engine::Component {
    ENGINE_TYPE(SpriteFill);

public:
    float V_StartAmount = 1, V_EndAmount = 0;
    float V_ChangeSpeed = 0.01f;  ///< goes off in each frame; negative ones fill up

    void Start() override;
    void Update() override;

private:
    engine::Handle<UISprite> sprite_;  ///< none while it doesn't run
};

/// Moves what the sprite on its node shows of the atlas. All sprites with the same picture move along.
class SpriteUV : public engine::Component {
    ENGINE_TYPE(SpriteUV);

public:
    int V_XMoveSpeed = 1, V_YMoveSpeed = 1;  ///< pixels of the atlas in each frame

    void Start() override;
    void Update() override;

private:
    engine::Handle<UISprite> sprite_;
};

/// Draws meshes and particles below its node right in front of a sprite: the nearest one above, unless another was set.
class UILayer : public engine::Component {
    ENGINE_TYPE(UILayer);

public:
    /// After something was added below.
    void Refresh();
    void SetTarget(UIBasicSprite* sprite);

    void Start() override;
    void OnDestroy() override { SetTarget(nullptr); }

private:
    void Collect(const engine::Node& node);
    void OnTargetRender(engine::Material* material);

    std::vector<engine::Handle<engine::Material>> materials_;
    engine::Handle<UIBasicSprite> target_;
    RenderCallback before_;  ///< whom the sprite told until now, and tells still
};

}  // namespace ui
