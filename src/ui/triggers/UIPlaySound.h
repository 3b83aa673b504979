#pragma once

#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UIEnums.h"

namespace engine {
class AudioClip;
}

namespace ui {

/// Keeps the setting for a sound. It plays none: the scripts do when they hear of a button.
class UIPlaySound : public StreamDataBehaviour {
    ENGINE_TYPE(UIPlaySound);

public:
    engine::Handle<engine::AudioClip> audioClip;
    SoundTrigger trigger = SoundTrigger::eOnClick;
    float volume = 1, pitch = 1;

    void Play() {}
    void OnHover(bool isOver);
    void OnPress(bool isPressed);
    void OnClick() {}
    void OnSelect(bool isSelected);

private:
    bool isOver_ = false;
};

}  // namespace ui
