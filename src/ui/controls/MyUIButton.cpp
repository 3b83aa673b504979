/*
 * Restyles a button's caption and background with its state. InitFromTarget records how both look
 * in the template; SetState then asks StyleOf for the changes of the new state and applies them to
 * those recorded values, not to the current ones. So the recording has to come before the first
 * change of state, and going back to normal needs no undoing. UpdateDefaultTextColor replaces the
 * recorded caption colour later on.
 */
#include "ui/controls/MyUIButton.h"

#include "engine/scene/Node.h"
#include "ui/label/UILabel.h"
#include "ui/sprite/UISprite.h"

namespace ui {

ENGINE_DEFINE(MyUIButton, UIButton, "UIExtend.List.MyUIButton") {
    type.Stored("text", &MyUIButton::text)
        .Stored("bgSprite", &MyUIButton::bgSprite)
        .Stored("extraSprite", &MyUIButton::extraSprite)
        .Stored("isHideBg", &MyUIButton::isHideBg)
        .Stored("hoverChange", &MyUIButton::hoverChange)
        .Stored("pressChange", &MyUIButton::pressChange)
        .Stored("disabledChange", &MyUIButton::disabledChange)
        .Stored("hoverBgChange", &MyUIButton::hoverBgChange)
        .Stored("pressBgChange", &MyUIButton::pressBgChange)
        .Stored("disabledBgChange", &MyUIButton::disabledBgChange)
        .Stored("textHover", &MyUIButton::textHover)
        .Stored("textPressed", &MyUIButton::textPressed)
        .Stored("textDisabled", &MyUIButton::textDisabled)
        .Stored("textHoverOffsetX", &MyUIButton::textHoverOffsetX)
        .Stored("textPressedOffsetX", &MyUIButton::textPressedOffsetX)
        .Stored("textDisabledOffsetX", &MyUIButton::textDisabledOffsetX)
        .Stored("textHoverOffsetY", &MyUIButton::textHoverOffsetY)
        .Stored("textPressedOffsetY", &MyUIButton::textPressedOffsetY)
        .Stored("textDisabledOffsetY", &MyUIButton::textDisabledOffsetY)
        .Stored("bgHoverOffsetX", &MyUIButton::bgHoverOffsetX)
        .Stored("bgPressedOffsetX", &MyUIButton::bgPressedOffsetX)
        .Stored("bgDisabledOffsetX", &MyUIButton::bgDisabledOffsetX)
        .Stored("bgHoverOffsetY", &MyUIButton::bgHoverOffsetY)
        .Stored("bgPressedOffsetY", &MyUIButton::bgPressedOffsetY)
        .Stored("bgDisabledOffsetY", &MyUIButton::bgDisabledOffsetY)
        .Stored("textEffectColorHover", &MyUIButton::textEffectColorHover)
        .Stored("textEffectColorPressed", &MyUIButton::textEffectColorPressed)
        .Stored("textEffectColorDisabled", &MyUIButton::textEffectColorDisabled)
        .Stored("textEffectXHover", &MyUIButton::textEffectXHover)
        .Stored("textEffectYHover", &MyUIButton::textEffectYHover)
        .Stored("textEffectXPressed", &MyUIButton::textEffectXPressed)
        .Stored("textEffectYPressed", &MyUIButton::textEffectYPressed)
        .Stored("textEffectXDisabled", &MyUIButton::textEffectXDisabled)
        .Stored("textEffectYDisabled", &MyUIButton::textEffectYDisabled)
        .Stored("defaultTextColor", &MyUIButton::defaultTextColor);
}

void MyUIButton::InitFromTarget() {
    UIButton::InitFromTarget();
    if (text) {
        // The caption's colour in the template wins over a stored defaultTextColor.
        defaultTextColor = text->color();
        defaultTextPos_ = text->GetTransform().LocalPosition();
        defaultTextEffectColor_ = text->effectColor();
    }
    if (bgSprite) {
        defaultBgPos_ = bgSprite->GetTransform().LocalPosition();
        // Hidden already here, because the first SetState leaves the background's visibility
        // alone.
        bgSprite->GetNode().SetActive(!isHideBg);
    }
    if (extraSprite) extraSprite->GetNode().SetActive(false);
}

void MyUIButton::SetText(const std::string& caption) {
    if (text) text->SetText(caption);
}

void MyUIButton::UpdateDefaultTextColor(Color color) {
    if (!text) return;
    // If InitFromTarget ran after this, it would overwrite the new colour with the caption's own,
    // so the button is prepared first.
    Prepare();
    defaultTextColor = color;
    if (defaultTextPos_ == engine::Vector3{}) defaultTextPos_ = text->GetTransform().LocalPosition();
    // In the other states the colour is only kept, so that a pressed caption doesn't lose its
    // look; it shows with the next change of state that uses the normal colour.
    if (state() == ButtonState::eNormal) ApplyText(StyleOf(ButtonState::eNormal));
}

MyUIButton::Style MyUIButton::StyleOf(ButtonState state) const {
    switch (state) {
        case ButtonState::eHover:
            // The values fill Style by position: the two flags, the caption's offset, the
            // background's offset, then colour and effect. Two swapped offsets would still
            // compile, so a change to Style's order has to be repeated in all three cases.
            return {hoverChange,    hoverBgChange,  textHoverOffsetX, textHoverOffsetY,
                    bgHoverOffsetX, bgHoverOffsetY, textHover,        textEffectColorHover};
        case ButtonState::ePressed:
            return {pressChange,      pressBgChange,    textPressedOffsetX, textPressedOffsetY,
                    bgPressedOffsetX, bgPressedOffsetY, textPressed,        textEffectColorPressed};
        case ButtonState::eDisabled:
            return {disabledChange,    disabledBgChange,  textDisabledOffsetX, textDisabledOffsetY,
                    bgDisabledOffsetX, bgDisabledOffsetY, textDisabled,        textEffectColorDisabled};
        case ButtonState::eNormal:
            break;
    }
    // The normal state has both flags off, which makes the callers use the recorded values; the
    // zero colours in it are never shown.
    return {};
}

void MyUIButton::ApplyText(const Style& style) {
    if (!text) return;
    const engine::Vector3 offset{static_cast<float>(style.textX), static_cast<float>(style.textY), 0};
    // Counting from the recorded place keeps offsets from adding up: a caption at (10, 0) with a
    // pressed offset of -2 in y goes to (10, -2), and back to (10, 0) on release. If the state's
    // flag is off, its offset, colour and effect are all ignored.
    const engine::Vector3 place = style.changesText ? defaultTextPos_ + offset : defaultTextPos_;
    // The depth is set to 0 in every state, whatever the template had; the background is treated
    // alike.
    text->GetTransform().SetLocalPosition({place.x, place.y, 0});
    text->SetColor(style.changesText ? style.color : defaultTextColor);
    text->SetEffectColor(style.changesText ? style.effect : defaultTextEffectColor_);
}

void MyUIButton::SetState(ButtonState state, bool instant) {
    // The base class changes state first, and the caption and background follow.
    UIButton::SetState(state, instant);
    const Style style = StyleOf(state);
    ApplyText(style);
    // This comes before the check for a background, so that buttons without one show their extra
    // sprite too.
    if (extraSprite) extraSprite->GetNode().SetActive(state == ButtonState::eDisabled);
    if (!bgSprite) return;
    const engine::Vector3 offset{static_cast<float>(style.backgroundX), static_cast<float>(style.backgroundY), 0};
    const engine::Vector3 place = style.changesBackground ? defaultBgPos_ + offset : defaultBgPos_;
    bgSprite->GetTransform().SetLocalPosition({place.x, place.y, 0});
    // The first call that finds a background only places it, and its visibility stays as
    // InitFromTarget set it. From the second call on the state decides.
    if (std::exchange(isFirstChange_, false)) return;
    // With isHideBg on, normal and hover hide the background; with it off, it shows in every
    // state.
    bgSprite->GetNode().SetActive(!isHideBg || state == ButtonState::ePressed || state == ButtonState::eDisabled);
}

}  // namespace ui
