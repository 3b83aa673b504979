/*
 * Registers four script classes for buttons, whose functions take a find-id and an index and then
 * work on the component found there. The lookup is made anew on each call through the Component
 * templates, so nothing is kept here between calls. BindButtons is the way in and runs the four
 * binding functions in turn. Plain members are bound straight from the widget classes; the
 * functions written out here serve calls that reach past the component to another object.
 */
#include "bindings/ui/Component.h"
#include "bindings/ui/UIBindings.h"
#include "render/picking/Collider2DQuick.h"
#include "ui/controls/MyUIButton.h"
#include "ui/controls/UIButtonScale.h"
#include "ui/label/UILabel.h"
#include "ui/sprite/UISprite.h"
#include "ui/widget/UIWidget.h"

namespace bindings {

namespace {

/// Of what the button colours, and of its collider.
void SetButtonSize(int findId, int index, int width, int height) {
    // A wrong index or class throws here, while a button without a tween target is passed over
    // quietly by the next line.
    ui::UIButtonColor& button = Component<ui::UIButtonColor>::At(findId, index);
    // This return comes before the collider is reached, so without a target the collider keeps its
    // size too, although it belongs to the button's own node.
    if (!button.tweenTarget) return;
    // The target may have no widget; then only the collider is resized.
    if (auto* widget = button.tweenTarget->GetComponent<ui::UIWidget>()) {
        widget->SetWidth(width);
        widget->SetHeight(height);
    }
    // The collider is looked up on the button's node, not on the target, as the two can be
    // different nodes. A call with 120 and 40 makes the widget 120 by 40 and the collider {120.0f,
    // 40.0f}; the casts are needed because braces refuse to narrow an int to a float.
    if (auto* collider = button.GetNode().GetComponent<render::BoxCollider2DQuick>())
        collider->size = {static_cast<float>(width), static_cast<float>(height)};
}

void BindButton(script::Binder& binder) {
    using ui::UIButton;
    using Button = Component<UIButton>;
    auto c = binder.cls<Button>("luaBridge.UIBridge.UIButtonBridge");
    c.ctor();
    Button::Field<&UIButton::dragHighlight>(c, "dragHighlight", "dragHighlightSet");
    // GetText turns an empty name into nil, so scripts must test for nil and not for "". A Field
    // getter would hand out the empty string as it is.
    c.fn("hoverSprite", Button::GetText<&UIButton::hoverSprite>)
        .fn("hoverSpriteSet", Button::Set<&UIButton::hoverSprite>);
    c.fn("pressedSprite", Button::GetText<&UIButton::pressedSprite>)
        .fn("pressedSpriteSet", Button::Set<&UIButton::pressedSprite>);
    c.fn("disabledSprite", Button::GetText<&UIButton::disabledSprite>)
        .fn("disabledSpriteSet", Button::Set<&UIButton::disabledSprite>);
    Button::Field<&UIButton::pixelSnap>(c, "pixelSnap", "pixelSnapSet");
    c.fn("GetIsEnabled", Button::Call<&UIButton::GetIsEnabled>)
        .fn("SetIsEnabled", Button::Call<&UIButton::SetIsEnabled>);
    // Unlike the three sprites above, whose setters only store the name, this one goes through
    // SetNormalSprite. Binding it with Set would skip whatever that method does beyond the
    // assignment.
    c.fn("normalSprite", Button::GetText<&UIButton::normalSprite>)
        .fn("normalSpriteSet", Button::Call<&UIButton::SetNormalSprite>);
    c.fn("OnDragOver", Button::Call<&UIButton::OnDragOver>);
    c.fn("OnDragOut", Button::Call<&UIButton::OnDragOut>);
    c.fn("OnClick", Button::Call<&UIButton::OnClick>);
    c.fn("SetState", Button::Call<&UIButton::SetState>);
}

void BindButtonColor(script::Binder& binder) {
    using ui::UIButtonColor;
    using ButtonColor = Component<UIButtonColor>;
    auto c = binder.cls<ButtonColor>("luaBridge.UIBridge.UIButtonColorBridge");
    c.ctor();
    c.fn("GetIsEnabled", ButtonColor::Call<&UIButtonColor::GetIsEnabled>)
        .fn("SetIsEnabled", ButtonColor::Call<&UIButtonColor::SetIsEnabled>);
    c.fn("ResetDefaultColor", ButtonColor::Call<&UIButtonColor::ResetDefaultColor>);
    c.fn("CacheDefaultColor", ButtonColor::Call<&UIButtonColor::CacheDefaultColor>);
    c.fn("SetState", ButtonColor::Call<&UIButtonColor::SetState>);
    c.fn("UpdateColor", ButtonColor::Call<&UIButtonColor::UpdateColor>);
    // Bound without Loose, as its four parameters are plain whole numbers and there is no vector
    // or colour to take apart.
    c.fn("SetSize", &SetButtonSize);
}

void BindButtonScale(script::Binder& binder) {
    using ui::UIButtonScale;
    using ButtonScale = Component<UIButtonScale>;
    auto c = binder.cls<ButtonScale>("luaBridge.UIBridge.UIButtonScaleBridge");
    c.ctor();
    // The script names say Pos, but the variables behind them are the scale component's hover and
    // pressed. A Field getter returns its value whole, while the setter takes a vector as loose
    // numbers, so such a value can't be handed straight back.
    ButtonScale::Field<&UIButtonScale::hover>(c, "GetHoverPos", "SetHoverPos");
    ButtonScale::Field<&UIButtonScale::pressed>(c, "GetPressedPos", "SetPressedPos");
    ButtonScale::Field<&UIButtonScale::duration>(c, "GetDuration", "SetDuration");
}

// Hover, pressed and disabled have their own variables for each thing that changes. Field binds
// them in pairs, and its setters store the value without calling a method of the button.
void BindStyledButton(script::Binder& binder) {
    using ui::MyUIButton;
    using StyledButton = Component<MyUIButton>;
    auto c = binder.cls<StyledButton>("luaBridge.UIBridge.MyUIButtonBridge");
    c.ctor();
    // A lambda is needed because the method belongs to the button's extraSprite, and Call reaches
    // only methods of the component itself.
    c.fn("SetExtraSprite", [](int findId, int index, const std::string& name) {
        StyledButton::At(findId, index).extraSprite->SetSpriteName(name);
    });
    StyledButton::Field<&MyUIButton::hoverChange>(c, "GetHoverChange", "SetHoverChange");
    StyledButton::Field<&MyUIButton::pressChange>(c, "GetPressChange", "SetPressChange");
    StyledButton::Field<&MyUIButton::disabledChange>(c, "GetDisabledChange", "SetDisabledChange");
    StyledButton::Field<&MyUIButton::hoverBgChange>(c, "GetHoverBgChange", "SetHoverBgChange");
    StyledButton::Field<&MyUIButton::pressBgChange>(c, "GetPressBgChange", "SetPressBgChange");
    StyledButton::Field<&MyUIButton::disabledBgChange>(c, "GetDisabledBgChange", "SetDisabledBgChange");
    // This stores defaultTextColor and runs no method; UpdateDefaultTextColor is a separate call
    // that scripts make themselves.
    c.fn("SetTextColor", StyledButton::Set<&MyUIButton::defaultTextColor>);
    c.fn("UpdateDefaultTextColor", StyledButton::Call<&MyUIButton::UpdateDefaultTextColor>);
    StyledButton::Field<&MyUIButton::textHover>(c, "GetTextHover", "SetTextHover");
    // Scripts say Press where the variable says Pressed. The strings are what scripts call, so
    // they have to stay even if the variables are renamed.
    StyledButton::Field<&MyUIButton::textPressed>(c, "GetTextPress", "SetTextPress");
    StyledButton::Field<&MyUIButton::textDisabled>(c, "GetTextDisabled", "SetTextDisabled");
    StyledButton::Field<&MyUIButton::textEffectColorHover>(c, "GetTextEffectColorHover", "SetTextEffectColorHover");
    StyledButton::Field<&MyUIButton::textEffectColorPressed>(c, "GetTextEffectColorPress", "SetTextEffectColorPress");
    StyledButton::Field<&MyUIButton::textEffectColorDisabled>(c, "GetTextEffectColorDisabled",
                                                              "SetTextEffectColorDisabled");
    // X and Y are separate variables, so a script can move one axis and leave the other: three
    // states by two axes make six pairs.
    StyledButton::Field<&MyUIButton::textHoverOffsetX>(c, "GetTextHoverOffsetX", "SetTextHoverOffsetX");
    StyledButton::Field<&MyUIButton::textPressedOffsetX>(c, "GetTextPressOffsetX", "SetTextPressOffsetX");
    StyledButton::Field<&MyUIButton::textDisabledOffsetX>(c, "GetTextDisabledOffsetX", "SetTextDisabledOffsetX");
    StyledButton::Field<&MyUIButton::textHoverOffsetY>(c, "GetTextHoverOffsetY", "SetTextHoverOffsetY");
    StyledButton::Field<&MyUIButton::textPressedOffsetY>(c, "GetTextPressOffsetY", "SetTextPressOffsetY");
    StyledButton::Field<&MyUIButton::textDisabledOffsetY>(c, "GetTextDisabledOffsetY", "SetTextDisabledOffsetY");
    StyledButton::Field<&MyUIButton::textEffectXHover>(c, "GetTextEffectXHover", "SetTextEffectXHover");
    StyledButton::Field<&MyUIButton::textEffectXPressed>(c, "GetTextEffectXPress", "SetTextEffectXPress");
    StyledButton::Field<&MyUIButton::textEffectXDisabled>(c, "GetTextEffectXDisabled", "SetTextEffectXDisabled");
    StyledButton::Field<&MyUIButton::textEffectYHover>(c, "GetTextEffectYHover", "SetTextEffectYHover");
    StyledButton::Field<&MyUIButton::textEffectYPressed>(c, "GetTextEffectYPress", "SetTextEffectYPress");
    StyledButton::Field<&MyUIButton::textEffectYDisabled>(c, "GetTextEffectYDisabled", "SetTextEffectYDisabled");
    c.fn("SetText", StyledButton::Call<&MyUIButton::SetText>);
    c.fn("SetState", StyledButton::Call<&MyUIButton::SetState>);
}

}  // namespace

void BindButtons(script::Binder& binder) {
    // The list works only while all the functions have the same signature. A new binding function
    // has to be added here, or its class is never registered.
    for (auto bind : {BindButton, BindButtonColor, BindButtonScale, BindStyledButton}) bind(binder);
}

}  // namespace bindings
