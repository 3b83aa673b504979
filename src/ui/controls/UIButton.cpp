/*
 * Adds pictures, a collider switch and click callbacks to the colour states of UIButtonColor.
 * State changes pass through SetState, which lets the base set the colour and then swaps the
 * sprite by name or by 2D sprite. Being enabled depends on both the component and a collider of
 * its node, and the handlers for hover, press, drag and click ask GetIsEnabled first. The normal
 * picture is read from the target on first use, so its accessors call Prepare.
 */
#include "ui/controls/UIButton.h"

#include "engine/objects/Kinds.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collider2D.h"
#include "render/picking/Collider2DQuick.h"
#include "ui/base/UIConfig.h"
#include "ui/controls/ButtonPressEvents.h"
#include "ui/input/EventCalls.h"
#include "ui/input/UICamera.h"
#include "ui/sprite/UI2DSprite.h"
#include "ui/sprite/UISprite.h"

namespace ui {

ENGINE_DEFINE(UIButton, UIButtonColor, "Tessark.CommonSystem.UICommon.Interaction.UIButton") {
    type.Stored("dragHighlight", &UIButton::dragHighlight)
        .Stored("hoverSprite", &UIButton::hoverSprite)
        .Stored("pressedSprite", &UIButton::pressedSprite)
        .Stored("disabledSprite", &UIButton::disabledSprite)
        .Stored("hoverSprite2D", &UIButton::hoverSprite2D)
        .Stored("pressedSprite2D", &UIButton::pressedSprite2D)
        .Stored("disabledSprite2D", &UIButton::disabledSprite2D)
        .Stored("pixelSnap", &UIButton::pixelSnap)
        .Stored("onClick", &UIButton::onClick)
        .Method("OnClick", &UIButton::OnClick);
}

// ---- Pictures ----

void UIButton::InitFromTarget() {
    UIButtonColor::InitFromTarget();
    sprite_ = dynamic_cast<UISprite*>(TargetWidget());
    sprite2D_ = dynamic_cast<UI2DSprite*>(TargetWidget());
    // What the target shows now becomes the normal picture, so this has to run before a state puts
    // another one there.
    if (sprite_) normalSprite_ = sprite_->spriteName();
    if (sprite2D_) normalSprite2D_ = sprite2D_->sprite2D();
}

void UIButton::SetState(ButtonState state, bool instant) {
    // The base goes first because it calls Prepare, which fills `sprite_` and `sprite2D_`. It
    // returns early when the state is unchanged, but the picture below is still checked.
    UIButtonColor::SetState(state, instant);
    // Only hover falls back to the normal picture. With a hover picture and an empty
    // `pressedSprite`, a press from hover passes an empty name to SetSprite, and the hover picture
    // stays.
    auto pick = [&](const auto& normal, const auto& hovered, const auto& pressed, const auto& disabled) {
        return state == ButtonState::eHover      ? hovered
               : state == ButtonState::ePressed  ? pressed
               : state == ButtonState::eDisabled ? disabled
                                                 : normal;
    };
    if (sprite_)
        SetSprite(
            pick(normalSprite_, hoverSprite.empty() ? normalSprite_ : hoverSprite, pressedSprite, disabledSprite));
    else if (sprite2D_)
        SetSprite2D(
            pick(normalSprite2D_, hoverSprite2D ? hoverSprite2D : normalSprite2D_, pressedSprite2D, disabledSprite2D)
                .Get());
}

void UIButton::SetSprite(const std::string& name) {
    // An equal name ends here too, so a size set since then isn't overwritten by MakePixelPerfect.
    if (!sprite_ || name.empty() || sprite_->spriteName() == name) return;
    sprite_->SetSpriteName(name);
    if (pixelSnap) sprite_->MakePixelPerfect();
}

void UIButton::SetSprite2D(engine::Sprite* sprite) {
    if (!sprite2D_ || !sprite || sprite2D_->sprite2D() == sprite) return;
    sprite2D_->SetSprite2D(sprite);
    if (pixelSnap) sprite2D_->MakePixelPerfect();
}

const std::string& UIButton::normalSprite() {
    Prepare();
    return normalSprite_;
}

void UIButton::SetNormalSprite(const std::string& name) {
    Prepare();
    // Must be asked before the name is overwritten. It catches a state without a picture of its
    // own: a pressed button that still shows the normal picture takes the new one at once.
    const bool isShown = sprite_ && !normalSprite_.empty() && normalSprite_ == sprite_->spriteName();
    normalSprite_ = name;
    if (isShown || state() == ButtonState::eNormal) SetSprite(name);
}

engine::Sprite* UIButton::normalSprite2D() {
    Prepare();
    return normalSprite2D_.Get();
}

void UIButton::SetNormalSprite2D(engine::Sprite* sprite) {
    Prepare();
    // As with the names, this compares with the old normal sprite, so it precedes the assignment.
    const bool isShown = sprite2D_ && normalSprite2D_ && normalSprite2D_ == sprite2D_->sprite2D();
    normalSprite2D_ = sprite;
    if (isShown || state() == ButtonState::eNormal) SetSprite2D(sprite);
}

// ---- Enabled by its collider ----

bool UIButton::GetIsEnabled() const {
    if (!IsEnabled()) return false;
    // One enabled collider of the three kinds is enough; a node with none counts as disabled.
    auto isOn = [](const engine::Component* collider) { return collider && collider->IsEnabled(); };
    const Node& node = GetNode();
    return (UIConfig::s_bUseColliderProxy && isOn(node.GetComponent<render::Collider2DQuick>())) ||
           isOn(node.GetComponent<engine::Collider>()) || isOn(node.GetComponent<engine::Collider2D>());
}

void UIButton::SetIsEnabled(bool enabled) {
    if (GetIsEnabled() == enabled) return;
    const Node& node = GetNode();
    // Just the first collider found is switched, in the order quick one, 3D, 2D.
    engine::Component* collider =
        UIConfig::s_bUseColliderProxy ? node.GetComponent<render::Collider2DQuick>() : nullptr;
    if (!collider) collider = node.GetComponent<engine::Collider>();
    if (!collider) collider = node.GetComponent<engine::Collider2D>();
    if (!collider) return SetEnabled(enabled);
    collider->SetEnabled(enabled);
    // Buttons on one node share the collider, so each of them has to show the new state.
    for (UIButton* button : node.GetComponents<UIButton>())
        button->SetState(enabled ? ButtonState::eNormal : ButtonState::eDisabled, false);
}

// Replaces the base's version without calling it, so a touch in progress isn't looked at here. An
// enabled button that isn't prepared yet is left alone.
void UIButton::OnEnable() {
    if (!GetIsEnabled())
        SetState(ButtonState::eDisabled, true);
    else if (IsPrepared())
        OnHover(UICamera::hoveredObject() == &GetNode());
}

// ---- Messages ----

void UIButton::OnClick() {
    const bool isOtherButton = UICamera::currentTouchID == -2 || UICamera::currentTouchID == -3;
    // `current` is shared by all buttons: while one runs its callbacks, a click on any button
    // returns here.
    if (current || isOtherButton || !GetIsEnabled()) return;
    // Raised before `current` is set, so listeners don't find this button there.
    ButtonPressEvents::Raise(this);
    const Scoped<engine::Handle<UIButton>> running(current, this);
    EventDelegate::ExecuteAll(onClick);
}

bool UIButton::FollowsDrag() const {
    // Without `dragHighlight`, the drag counts only if its press began on this node.
    return dragHighlight || (UICamera::currentTouch && UICamera::currentTouch->pressedObject == &GetNode());
}

void UIButton::OnDragOver() {
    if (FollowsDrag()) UIButtonColor::OnDragOver();
}

void UIButton::OnDragOut() {
    if (FollowsDrag()) UIButtonColor::OnDragOut();
}

}  // namespace ui
