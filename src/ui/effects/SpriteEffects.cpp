/*
 * Drives sprites, bars and tweens from timeline clips, and changes sprites or the draw order of
 * meshes from components. A clip asset only holds a handle; CreateBehaviour passes it to a new
 * behaviour, which the timeline then tells to play, prepare a frame or pause. The components look
 * up their sprite in Start, and without one their Update does nothing. UILayer instead hooks into
 * the render callback of a sprite and adjusts its materials from there.
 */
#include "ui/effects/SpriteEffects.h"

#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "ui/bars/MyUISlider.h"
#include "ui/sprite/UISpriteAnimation.h"
#include "ui/tween/Tweens.h"

namespace ui {

// ---- Clips ----

namespace {

class TweenPosPlayable : public engine::TimelineBehaviour {
public:
    explicit TweenPosPlayable(engine::Handle<TweenPosition> tween) : tween_(tween) {}
    // Goes back to the beginning first, so that each play of the clip shows the whole tween.
    // Pausing isn't handled, which lets the tween run on past the clip.
    void OnPlay() override {
        if (!tween_) return;
        tween_->ResetToBeginning();
        tween_->PlayForward();
    }

private:
    engine::Handle<TweenPosition> tween_;
};

class UISpriteAnimPlayable : public engine::TimelineBehaviour {
public:
    explicit UISpriteAnimPlayable(engine::Handle<UISpriteAnimation> animation) : animation_(animation) {}
    void OnPlay() override {
        if (animation_) animation_->Play();
    }
    // The timeline's frames move the pictures on, between the Play and the Pause of the clip.
    void PrepareFrame() override {
        if (animation_) animation_->Advance();
    }
    void OnPause() override {
        if (animation_) animation_->Pause();
    }

private:
    engine::Handle<UISpriteAnimation> animation_;
};

// Refills a bar in a loop while its clip runs. A filled sprite is measured by its fill, from 0 to
// 1, any other by its width, which is full at m_W1.
class MyUISliderPlayable : public engine::TimelineBehaviour {
public:
    explicit MyUISliderPlayable(engine::Handle<MyUISlider> slider) : slider_(slider) {}
    void OnPlay() override {
        if (HasBar()) Refill(IsFilled() ? 100 : slider_->V_ImgBaseWidth());
    }
    // The bar has reached its end, so it starts over from 0.
    void PrepareFrame() override {
        if (HasBar() && Amount() >= (IsFilled() ? 1 : slider_->m_W1)) Refill(100);
    }
    void OnPause() override {
        if (!HasBar()) return;
        const double most = IsFilled() ? Amount() : slider_->m_W1;
        slider_->F_SetValueEx(most, most);
    }

private:
    // Has to be true before IsFilled, Amount or Refill is called, as these use the slider and its
    // m_FG unchecked.
    bool HasBar() const { return slider_ && slider_->m_FG; }
    bool IsFilled() const { return slider_->m_FG->spriteType() == SpriteType::eFilled; }
    /// A part of 1, or a width.
    float Amount() const { return IsFilled() ? slider_->GetFillVal() : static_cast<float>(slider_->m_FG->width()); }
    // Sets the value to 0 first, so that the following call has the full way to go.
    void Refill(double max) {
        slider_->F_SetValueEx(0, max);
        slider_->F_SetValue(max, max);
    }

    engine::Handle<MyUISlider> slider_;
};

}  // namespace

ENGINE_DEFINE(TweenPosAsset, engine::TimelineClip, "TweenPosAsset") {
    type.Stored("tp", &TweenPosAsset::tp);
}

std::unique_ptr<engine::TimelineBehaviour> TweenPosAsset::CreateBehaviour() const {
    return std::make_unique<TweenPosPlayable>(tp);
}

ENGINE_DEFINE(UISpriteAnimAsset, engine::TimelineClip, "UISpriteAnimAsset") {
    type.Stored("anim", &UISpriteAnimAsset::anim);
}

std::unique_ptr<engine::TimelineBehaviour> UISpriteAnimAsset::CreateBehaviour() const {
    return std::make_unique<UISpriteAnimPlayable>(anim);
}

ENGINE_DEFINE(MyUISliderAsset, engine::TimelineClip, "MyUISliderAsset") {
    type.Stored("tp", &MyUISliderAsset::tp);
}

std::unique_ptr<engine::TimelineBehaviour> MyUISliderAsset::CreateBehaviour() const {
    return std::make_unique<MyUISliderPlayable>(tp);
}

// ---- Sprites ----

ENGINE_DEFINE(SpriteFill, engine::Component, "SpriteFill") {
    type.Stored("V_StartAmount", &SpriteFill::V_StartAmount)
        .Stored("V_EndAmount", &SpriteFill::V_EndAmount)
        .Stored("V_ChangeSpeed", &SpriteFill::V_ChangeSpeed);
}

// Forgets a sprite of another type, and with it Update has nothing to do.
void SpriteFill::Start() {
    sprite_ = GetNode().GetComponent<UISprite>();
    if (!sprite_) return;
    if (sprite_->spriteType() == SpriteType::eFilled)
        sprite_->SetFillAmount(V_StartAmount);
    else
        sprite_ = nullptr;
}

// Steps by frames, not by time. From 1 to an end of 0.5 at a speed of 0.2 the fill goes 0.8, 0.6,
// and then 0.4 is past the end, so it is set to 0.5 and the run is over. Reaching 0 or 1 ends it
// too, whatever V_EndAmount is.
void SpriteFill::Update() {
    if (!sprite_) return;
    float amount = sprite_->fillAmount() - V_ChangeSpeed;
    const bool isPastEnd = (V_ChangeSpeed > 0 && amount < V_EndAmount) || (V_ChangeSpeed < 0 && amount > V_EndAmount);
    const bool isOver = amount <= 0 || amount >= 1 || isPastEnd;
    if (isPastEnd) amount = V_EndAmount;
    sprite_->SetFillAmount(engine::Clamp01(amount));
    // Dropping the handle is what stops the run, so it must come after the last amount was set.
    if (isOver) sprite_ = nullptr;
}

ENGINE_DEFINE(SpriteUV, engine::Component, "SpriteUV") {
    type.Stored("V_XMoveSpeed", &SpriteUV::V_XMoveSpeed).Stored("V_YMoveSpeed", &SpriteUV::V_YMoveSpeed);
}

void SpriteUV::Start() {
    sprite_ = GetNode().GetComponent<UISprite>();
}

void SpriteUV::Update() {
    const auto picture = sprite_ ? sprite_->GetAtlasSprite() : nullptr;
    if (!picture) return;
    picture->x += V_XMoveSpeed;
    picture->y += V_YMoveSpeed;
    // The picture was changed directly in the atlas data, so the sprite has to be told to show it.
    sprite_->MarkAsChanged();
}

// ---- Meshes among sprites ----

ENGINE_DEFINE(UILayer, engine::Component, "UILayer") {}

void UILayer::Start() {
    Refresh();
    // The search begins at the parent, so a sprite on the layer's own node isn't taken.
    const engine::Transform* above = GetTransform().Parent();
    if (!target_ && above) SetTarget(above->GetNode().GetComponentInParent<UIBasicSprite>(true));
}

// Hooks the layer into the sprite's callback and keeps the former one in before_. The old hook is
// undone first: setting the same sprite twice would otherwise store the layer's own callback, and
// OnTargetRender would call itself without end. If somebody else has set a callback since, it is
// left alone, as putting before_ back would drop theirs.
void UILayer::SetTarget(UIBasicSprite* sprite) {
    const RenderCallback own{this, &UILayer::OnTargetRender};
    if (target_ && target_->onRender() == own) target_->SetOnRender(before_);
    target_ = sprite;
    if (!sprite) return;
    before_ = sprite->onRender();
    sprite->SetOnRender(own);
}

void UILayer::Refresh() {
    materials_.clear();
    Collect(GetNode());
}

// Gives each material a fixed queue for the time until the target reports its own. After a Refresh
// this holds again until the sprite is next drawn.
void UILayer::Collect(const engine::Node& node) {
    constexpr int kInFrontOfPanels = 3500;
    for (engine::Renderer* renderer : node.GetComponents<engine::Renderer>()) {
        engine::Material* material = renderer->SharedMaterial() ? renderer->GetMaterial() : nullptr;
        if (!material) continue;
        material->SetRenderQueue(kInFrontOfPanels);
        materials_.emplace_back(material);
    }
    for (const engine::Transform* child : node.GetTransform().Children()) Collect(child->GetNode());
}

// Passes the call on first, even without a material, so that the former listener misses nothing. A
// sprite drawn in queue 3004 puts the layer's materials in 3005.
void UILayer::OnTargetRender(engine::Material* material) {
    before_(material);
    if (!material) return;
    for (const auto& drawn : materials_)
        if (drawn) drawn->SetRenderQueue(material->RenderQueue() + 1);
}

}  // namespace ui
