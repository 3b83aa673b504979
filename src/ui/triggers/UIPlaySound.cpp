/*
 * Keeps isOver_ in step with the hover or press state that the trigger names, and plays nothing.
 */
#include "ui/triggers/UIPlaySound.h"

#include "engine/sound/AudioClip.h"

namespace ui {

ENGINE_DEFINE(UIPlaySound, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Interaction.UIPlaySound") {
    type.Stored("audioClip", &UIPlaySound::audioClip)
        .Stored("trigger", &UIPlaySound::trigger)
        .Stored("volume", &UIPlaySound::volume)
        .Stored("pitch", &UIPlaySound::pitch);
}

void UIPlaySound::OnHover(bool isOver) {
    if (trigger == SoundTrigger::eOnMouseOver) isOver_ = isOver;
}
void UIPlaySound::OnPress(bool isPressed) {
    if (trigger == SoundTrigger::eOnPress) isOver_ = isPressed;
}
void UIPlaySound::OnSelect(bool isSelected) {
    // Being selected counts as being hovered, so this has an effect under eOnMouseOver only.
    OnHover(isSelected);
}

}  // namespace ui
