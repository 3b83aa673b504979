/*
 * Translates pointer and selection messages into one message of a chosen name. Each handler maps
 * what happened to a trigger value, SendFor compares that with the stored trigger, and Send
 * delivers to the target. Selecting and enabling are told as hovers, so they share the two mouse
 * triggers.
 */
#include "ui/controls/UIButtonMessage.h"

#include "engine/objects/Value.h"
#include "ui/input/UICamera.h"

namespace ui {

ENGINE_DEFINE(UIButtonMessage, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Interaction.UIButtonMessage") {
    type.Stored("target", &UIButtonMessage::target)
        .Stored("functionName", &UIButtonMessage::functionName)
        .Stored("trigger", &UIButtonMessage::trigger)
        .Stored("includeChildren", &UIButtonMessage::includeChildren)
        .Method("OnHover", &UIButtonMessage::OnHover)
        .Method("OnPress", &UIButtonMessage::OnPress)
        .Method("OnSelect", &UIButtonMessage::OnSelect)
        .Method("OnClick", &UIButtonMessage::OnClick)
        .Method("OnDoubleClick", &UIButtonMessage::OnDoubleClick);
}

void UIButtonMessage::Send() {
    if (functionName.empty()) return;
    if (!target) target = &GetNode();
    const engine::Value self = engine::Handle<engine::Node>(&GetNode());
    // A copy, since a receiver may destroy this component while the message runs.
    const std::string message = functionName;
    if (includeChildren)
        target->BroadcastMessage(message, self);
    else
        target->SendMessage(message, self);
}

void UIButtonMessage::SendFor(ButtonMessageTrigger happened) {
    if (IsEnabled() && trigger == happened) Send();
}

void UIButtonMessage::OnHover(bool isOver) {
    SendFor(isOver ? ButtonMessageTrigger::eOnMouseOver : ButtonMessageTrigger::eOnMouseOut);
}
void UIButtonMessage::OnPress(bool isPressed) {
    SendFor(isPressed ? ButtonMessageTrigger::eOnPress : ButtonMessageTrigger::eOnRelease);
}
void UIButtonMessage::OnSelect(bool isSelected) {
    // Losing the selection counts under every scheme, gaining it only with a controller.
    if (!isSelected || UICamera::currentScheme() == ControlScheme::eController) OnHover(isSelected);
}
void UIButtonMessage::OnClick() {
    SendFor(ButtonMessageTrigger::eOnClick);
}
void UIButtonMessage::OnDoubleClick() {
    SendFor(ButtonMessageTrigger::eOnDoubleClick);
}
void UIButtonMessage::OnEnable() {
    // Skipped the first time, which comes before Start. Later a node that isn't hovered sends for
    // eOnMouseOut.
    if (hasStarted_) OnHover(UICamera::IsHovered(&GetNode()));
}

}  // namespace ui
